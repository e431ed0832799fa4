using System.Globalization;
using GameHall;

namespace Vorna;

// The ways out of the choice and into a game.
public sealed partial class UISelectLudoPublic
{
    void StartPublic()
    {
        HideRuleTips();
        if (!stakes.IsOpenTo(PlayerData.Inst.gold))
        {
            UIManager.Inst.ToastByID("ids_toast_game_pay_limit", ToastDelayType.ShortDelay);
            return;
        }
        TrackEventManager.TagClick("Game_Match_Page", "Game_Match_Page_click", "100507",
            "btn_type", playerNum == 2 ? "0" : "1", "btn_select_rule", Text((int)gameType), "btn_entry_free", Text(stakes.bet));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite, false);
        if (!PlayerData.Inst.CostMoney(MoneyType.GOLD, stakes.bet) || !MatchLogic.IsHallThere())
            return;

        ThemeManager.Inst.PreloadInUse();
        var game = LDGameManager.Inst;
        game.ShowRacing = false;
        var room = game.RoomInfo;
        (room.roomType, room.playerNum, room.MatchType, room.bet) = ((ChessGame.RoomType)gameType, playerNum, MatchType.PUBLIC, stakes.bet);
        SendPublicMatch();
    }

    void SendPublicMatch()
    {
        var request = MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, stakes.bet, playerNum, (int)gameType, 0, 1);
        var isTwo = matchData?.gameMode == GameMode.PELMARI_1v1;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMatching);
        UIDataMgr.UIMatching.Tell(MatchOP.SET_INFO, stakes.bet, request);
        MatchLogic.Inst.SendMatchGame(request);
        if (isTwo)
            GuideManager.Inst.WeakGuideFinish(GuideType.WEAK_GUIDE_1V1);
    }

    void StartPrivate()
    {
        HideRuleTips();
        if (!MatchLogic.IsHallThere())
            return;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite, false);
        m_createDown = true;
        ThemeManager.Inst.PreloadInUse();
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, PrivatePlayers, (int)gameType, 1, 1));
        TrackEventManager.PostEventImmediatelyLimitWin("battle_pelmar_2&4Players", "1000024", true, BattleType.Pelmar,
            "btn_name", "pelmar_start", "btn_id", "100314", "btn_type", playerNum == 2 ? "1_on_1" : "4Players",
            "btn_select_rule", gameType.ToString(), "btn_entry_free", Text(stakes.bet));
    }

    /// <summary>Of a public game its own window hears.</summary>
    static void OnPrivateRefusal(MatchGameResponse reply)
    {
        if (reply.isPrivate != 0)
            UIMain.OnRefused(reply.Code);
    }

    /// <summary>Where no table was made, nobody is invited.</summary>
    void OnAnswer(bool isSuccess) => m_createDown &= isSuccess;

    // Teams

    void OnQuickDown()
    {
        if (!MayTeam())
            return;
        m_btnQuick.Interactable = false;
        MatchLogic.Inst.QuickTeam(stakes.bet, gameType, playType == SelectLudoType.NewTEAMUP);
    }

    void OnCreateTeamDown()
    {
        if (!MayTeam())
            return;
        m_createDown = true;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite, false);
        MatchLogic.Inst.CreateTeam(stakes.bet, gameType, playType == SelectLudoType.NewTEAMUP);
    }

    bool MayTeam()
    {
        if (m_teaming || !PlayerData.Inst.CostMoney(MoneyType.GOLD, stakes.bet) || !MatchLogic.IsHallThere())
            return false;
        m_teaming = true;
        AfterIfSeen(TeamWait, EndTeaming);
        LDGameManager.Inst.RoomInfo.MatchType = MatchType.TEAM;
        return true;
    }

    /// <summary>Whoever was refused, or heard nothing, can ask again.</summary>
    void EndTeaming()
    {
        m_teaming = false;
        m_btnQuick.Interactable = true;
    }

    void OnTeamMatchRes(TeamResponse reply)
    {
        var isSuccess = reply.Result == OperateResult.Success;
        CancelScheduled(nameof(EndTeaming));
        OnAnswer(isSuccess);
        if (isSuccess)
            m_teaming = false;
        else
            EndTeaming();
        UIMain.OnRefused(reply.Code);
    }

    void OnJoinDown() =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(playType == SelectLudoType.PRIVATE ? UseType.Room : UseType.Team, null));

    internal static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}
