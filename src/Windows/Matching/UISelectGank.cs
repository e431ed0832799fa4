using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The short way into a race: two or four players, a stake, and off.</summary>
public sealed class UISelectGank : PopupUIBase, IOpensWith<SelectLudoData?>
{
    [Bind("Panel/Start")] readonly Button m_start = null!;
    [Bind("Panel/Rule")] readonly Button m_btnRule = null!;
    [Bind("Panel/node_select_type/player2")] readonly Toggle m_player2 = null!;
    [Bind("Panel/node_select_type/player4")] readonly Toggle m_player4 = null!;
    [Bind("Panel/Bets/Reduce")] readonly Button m_btnReduce = null!;
    [Bind("Panel/Bets/Add")] readonly Button m_btnAdd = null!;
    [Bind("Panel/Bets/Golds")] readonly RollingMoney m_txtBet = null!;
    [Bind("Panel/event/dates")] readonly Node dates = null!;
    [Bind("Panel/event/dates/text")] readonly Text txtDates = null!;
    [Bind("Panel/prizes/first/text")] readonly Text first = null!;
    [Bind("Panel/prizes/second")] readonly Node second = null!;
    [Bind("Panel/prizes/second/text")] readonly Text secondText = null!;

    /// <summary>The last choice, for a rematch that opens the window again.</summary>
    static readonly AppStatic<Choice> last = new(static () => new Choice());

    readonly StakeSelection stakes = new();
    int playerNum = 4;

    sealed class Choice
    {
        public SelectLudoData? Data;
    }

    protected override void InitComponent()
    {
        Bind(m_player2, isOn => OnPlayerNumChose(isOn, 2));
        Bind(m_player4, isOn => OnPlayerNumChose(isOn, 4));
        Bind(m_start, OnStartBtnDown);
        Bind(m_btnRule, OnRuleBtnDown);
        Bind(m_btnAdd, () => OnStep(stakes.Add()));
        Bind(m_btnReduce, () => OnStep(stakes.Reduce()));
        Game.GameHallMgr.Inst?.MiniModeMgr?.UpdateLevelLudoData();
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.moneyChanged, (coins, _) => OnStep(stakes.Afford(coins)));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ChatRoom.RoomBreak.Inst.Begin();
    }

    public void Display(SelectLudoData? arg)
    {
        InitPanel(arg ?? last.Value.Data);
        if (GuideManager.Inst.GetWeakGuideStatus(GuideType.WEAK_GUIDE_GANK_MAIN_SHOW) == WeakGuideStatus.FINISH)
            return;
        OnRuleBtnDown();
        GuideManager.Inst.WeakGuideFinish(GuideType.WEAK_GUIDE_GANK_MAIN_SHOW);
    }

    void InitPanel(SelectLudoData? data)
    {
        last.Value.Data = data;
        if (data == null)
        {
            OnCloseBtnDown();
            return;
        }
        playerNum = data.gameMode == GameMode.PELMARI_1v1 ? 2 : 4;
        (playerNum == 2 ? m_player2 : m_player4).SetWithoutEvent(true);
        dates.SetActive(GameData.Inst.gameGankInfo != null);
        txtDates.Content = UIGameGankMode.DatesOf(GameData.Inst.gameGankInfo);
        stakes.Choose(data.selectType, GameType.Gank, PlayerData.Inst.gold);
        PlayerPrefsUtil.SetIntWithID(string.Format(CultureInfo.InvariantCulture, PPDefine.PelmarMode, (int)data.selectType), (int)GameType.Gank, "_");
        ShowStake(false);
    }

    void OnPlayerNumChose(bool isOn, int count)
    {
        if (!isOn || count == playerNum || last.Value.Data is not { } data)
            return;
        (playerNum, data.playerNum, data.gameMode) = (count, count, count == 2 ? GameMode.PELMARI_1v1 : GameMode.PELMARI_4P);
        PlayerPrefsUtil.SetIntWithID(PPDefine.int_pPublicModeNumber, count, "");
        ShowStake(false);
    }

    void OnStep(bool hasMoved)
    {
        if (hasMoved)
            ShowStake(true);
    }

    void ShowStake(bool animate)
    {
        m_txtBet.Show(stakes.bet);
        m_start.About = stakes.bet;
        (m_btnAdd.Interactable, m_btnReduce.Interactable) = (stakes.CanAdd, stakes.CanReduce);
        if (last.Value.Data is { } data)
            (data.gameType, data.bets) = (GameType.Gank, stakes.bet);
        var prizes = GameData.Inst.GetRankInfo(playerNum, (long)playerNum * stakes.bet);
        first.Content = RollingMoney.Write(prizes[0]);
        second.SetActive(prizes.Count > 1);
        if (prizes.Count > 1)
            secondText.Content = RollingMoney.Write(prizes[1]);
        EventManager.Inst.SwitchDegree.Invoke(GameType.Gank, stakes.bet, playerNum, animate);
    }

    static void OnRuleBtnDown() => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.GameGankRule));

    void OnStartBtnDown()
    {
        TrackEventManager.Tag("1000024", "button_click", "start_gank", 1, "admissions_price", stakes.bet.ToString(), "game_type", playerNum == 2 ? "PELMARI_1v1" : "PELMARI_4P");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite, false);
        if (!PlayerData.Inst.CostMoney(MoneyType.GOLD, stakes.bet) || !MatchLogic.IsHallThere())
            return;
        ThemeManager.Inst.PreloadInUse();
        var table = LDGameManager.Inst;
        table.ShowRacing = true;
        var room = table.RoomInfo;
        (room.roomType, room.playerNum, room.MatchType, room.bet) = (ChessGame.RoomType.Gank, playerNum, MatchType.PUBLIC, stakes.bet);
        var request = MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, stakes.bet, playerNum, (int)GameType.Gank, 0, 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMatching);
        UIDataMgr.UIMatching.Tell(MatchOP.SET_INFO, stakes.bet, request);
        MatchLogic.Inst.SendMatchGame(request);
    }
}
