using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using GameHall;
using Vorna;
using MatchType = Vorna.MatchType;

namespace Net.Message.Handle.Hall;

/// <summary>The ways into a board game. Here the search for players, and the way to the table that it has found.</summary>
public sealed partial class MatchHandler : IBaseHandler
{
    [HallMessageBody(Command.MatchGame, "match asked")]
    void OnGetMatchGameResponse(MatchGameResponse reply)
    {
        MatchLogic.Inst.AwaitsAnswer = false;
        var isSuccess = reply.Result == OperateResult.Success;
        if (!isSuccess)
        {
            ReportNoMatch(reply);
            CLogPost.Inst.PostLog(HttpLogLevel.Info, JsonSerializer.Serialize(reply, Utils.JsonSerializerOptions), LogTag.MatchFail);
            MatchLogic.Inst.StopWatch(0, (int)reply.Code);
        }
        EventManager.Inst.MatchGameResponse.Invoke(isSuccess);
    }

    static void ReportNoMatch(MatchGameResponse reply)
    {
        if (reply.Code == ErrorCode.NoMoney)
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMatching);
            UIManager.Inst.AskToStore(MoneyType.GOLD);
            return;
        }
        if (UIManager.Inst.ExistUI(UIDataMgr.UIMatching))
            UIDataMgr.UIMatching.Tell(MatchOP.MATCHFAIL, reply.Code, reply.customToast);
        else if (reply.customToast != null)
            UIManager.Inst.MakeToast(reply.customToast, ToastDelayType.ShortDelay);
        else if (reply.Code is ErrorCode.MatchGameFaildInmatch or ErrorCode.AccountBeFrozen)
            HallToast.Show(reply.Code);
        else
            UIManager.Inst.ToastByID("ids_toast_matchFail", ToastDelayType.ShortDelay);
        HallNet.Inst.SendFlushCurrency();
    }

    [HallMessageBody(Command.MatchGameStart, "players found")]
    void OnGetmatchGameStartResponse(MatchGameStartResponse reply)
    {
        ChatRoom.RebroadcastLogic.Inst.GiveWay();
        if (reply.isPrivate != 1)
            UIManager.Inst.BringBack(UIDataMgr.UIMatching);
        var game = LDGameManager.Inst;
        game.TicketToken = reply.Token;
        NetConfig.SettGameIP(reply.Host);
        NetConfig.SettGameIP(reply.hostExtra);
        if (reply.gameId == (int)GameID.LUDO)
        {
            game.RoomInfo.roomId = reply.Roomid;
            game.RoomInfo.MatchType = reply.isPrivate == 1 ? MatchType.PRIVATE : MatchType.PUBLIC;
            if (reply.isPrivate == 1)
                GameNet.Inst.StartConnect(reply.Host, reply.hostExtra);
        }
        if (MatchLogic.Inst.matchData is { } choice)
            ReportMatch(game.RoomInfo, choice.gameType);
    }

    static void ReportMatch(LDRoomInfo room, GameType gameType) =>
        TrackEventManager.PostEventImmediatelyLimitWin("battle_pelmar_match_success", "1000002", true, BattleType.Pelmar,
        [
            "btn_type", room.playerNum == 2 ? "1_on_1" : "4Players",
            "btn_select_rule", gameType is GameType.Master or GameType.Quick or GameType.Prop ? ((int)gameType).ToString(CultureInfo.InvariantCulture) : "0",
            "btn_entry_free", Util.ToKMString(room.bet),
        ]);

    [HallAnswer(Command.MatchCancel, "match cancelled")]
    void OnGetMatchCancelResponse(MatchGameCancelResponse reply)
    {
        if (reply.isPrivate != 1 && !MatchLogic.Inst.AwaitsAnswer)
            MatchLogic.Inst.OnMatchCancel();
    }

    [HallMessageBody(Command.MatchRegame, "back into the game")]
    void OnGetMatchReGame(MatchReGameResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            return;
        UIManager.Inst.ToastByID("ids_toast_gamefinish", ToastDelayType.ShortDelay);
        UIManager.Inst.HideBigLoading();
    }

    // What the hall says in words

    [HallMessageBody(Command.LowClientVersion, "too old for this")]
    void OnLowClientVersionNotice(LowClientVsersionResponse reply) => HallToast.Show(reply.Code);

    [HallMessageBody(MessageTypeV2.QuitGamePunishTimeToast, "punished for leaving")]
    void OnQuitGamePunish(QuitGamePunishTimeToastResponse reply)
    {
        EventManager.Inst.GamePunishedRes.Invoke(reply.punishEndTime);
        UIManager.Inst.ToastByID("leave_game_punished", ToastDelayType.ShortDelay, TimeHelper.ConvertTimeStampToTimeSpan(reply.punishEndTime, "00:00", false));
    }

    [HallMessageBody(MessageTypeV2.CustomToast, "words of the server")]
    void OnCustomToastRes(CustomToastResponse reply)
    {
        if (string.IsNullOrEmpty(reply.customToast) || JsonNode.Parse(reply.customToast) is not JsonArray texts)
            return;
        var own = texts.OfType<JsonObject>().FirstOrDefault(text =>
            text.ContainsKey("Content") && int.TryParse(text["LanguageId"]?.ToString(), out var language) && language == LanguageManager.Inst.LangID);
        if (own != null)
            UIManager.Inst.MakeToast(own["Content"]?.ToString() ?? "", ToastDelayType.ShortDelay);
    }
}
