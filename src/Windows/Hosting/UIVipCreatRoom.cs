using System.Globalization;
using GameHall;
using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>A table to host: its rules, who plays, the stake, and what is allowed. The last choice comes back.</summary>
public sealed class UIVipCreatRoom : HostingPage
{
    enum VipRoomType
    {
        player2 = 0,
        player4 = 1,
        team = 2,
    }

    [Bind] readonly Button Question = null!;
    [Bind] readonly Toggle toggleSpanish = null!;
    [Bind] readonly Toggle toggleClassic = null!;
    [Bind] readonly Toggle toggleMagic = null!;
    [Bind] readonly Toggle toggleQuick = null!;
    [Bind] readonly Toggle toggleGank = null!;
    [Bind("toggleGank/grey")] readonly Button btnGankGrey = null!;
    [Bind] readonly Toggle togglePlayer2 = null!;
    [Bind] readonly Toggle togglePlayer4 = null!;
    [Bind] readonly Toggle toggleTeam = null!;
    [Bind("toggleTeam/grey")] readonly Button btnTeamGrey = null!;
    [Bind("Bets/Add")] readonly Button m_add = null!;
    [Bind("Bets/Reduce")] readonly Button m_reduce = null!;
    [Bind("Bets/Golds")] readonly RollingMoney m_bets = null!;
    [Bind("Golds/sum")] readonly Node sum = null!;
    [Bind("Bets/LdActivityTip")] readonly Node activityTip = null!;
    [Bind("LdActivityTip/Text")] readonly Text activityText = null!;
    [Bind("LdActivityTip/RawImage")] readonly Image activityIcon = null!;
    [Bind("watch/switch")] readonly Toggle toggleWatch = null!;
    [Bind("undo/switch")] readonly Toggle toggleUndo = null!;
    [Bind("block/switch")] readonly Toggle toggleBlock = null!;
    [Bind("block")] readonly AlphaGroup blockRow = null!;
    [Bind("undo/rules")] readonly Button _undoblockRules = null!;

    readonly Dictionary<GameType, Toggle> toggleHash = [];
    GameType gameType = GameType.Master;
    VipRoomType kind;
    int degree, gameBet;

    static int[] Stakes => HallData.Inst.vipRoomBet;

    int Players => kind == VipRoomType.player4 ? 4 : 2;

    protected override void InitComponent()
    {
        base.InitComponent();
        (toggleHash[GameType.Master], toggleHash[GameType.Prop], toggleHash[GameType.Normal]) = (toggleSpanish, toggleMagic, toggleClassic);
        (toggleHash[GameType.Quick], toggleHash[GameType.Gank]) = (toggleQuick, toggleGank);
        foreach (var (type, toggle) in toggleHash)
            Bind(toggle, isOn =>
            {
                if (isOn)
                    ChooseMode(type);
            });
        Bind(togglePlayer2, isOn => OnKind(isOn, VipRoomType.player2));
        Bind(togglePlayer4, isOn => OnKind(isOn, VipRoomType.player4));
        Bind(toggleTeam, isOn => OnKind(isOn, VipRoomType.team));
        Bind(toggleWatch, static isOn => PlayerPrefsUtil.SetBoolWithID(PPDefine.PelmarVipCanWatch, isOn, "_"));
        Bind(toggleUndo, static isOn => PlayerPrefsUtil.SetBoolWithID(PPDefine.int_vipRoomUndo, isOn, "_"));
        Bind(toggleBlock, static isOn => PlayerPrefsUtil.SetBoolWithID(PPDefine.int_vipRoomBlock, isOn, "_"));
        Bind(btnTeamGrey, TellRaces);
        Bind(btnGankGrey, TellRaces);
        Bind(m_add, () => Step(1));
        Bind(m_reduce, () => Step(-1));
        Bind(Question, OnQuestionDown);
        Bind(_undoblockRules, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.VIPRoomUndoBlock) { ParamsDict = { ["mode"] = Number((int)gameType) } }));
        Game.GameHallMgr.Inst?.MiniModeMgr?.UpdateLevelLudoData();
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<GameRankConfigResponse>(MessageTypeV2.GameRankConfigCmd, ShowActivity);
        Hear<ActivityPropConfigResponse>(MessageTypeV2.ActivityPropConfigCmd, _ => ShowActivity(LdActivityLogic.Inst.ActivityConfig.Value));
        Hear<NewTeamModeConfigResponse>(MessageTypeV2.NewTeamModeConfigCmd, _ => CheckTeamRule());
        Hear(VipCreatRoomOp.GETMONEYINFO, () => ShowStake(false));
    }

    protected override void Ask()
    {
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.OpenCreatePage, null, false);
        HallNet.Inst.AskV2(MessageTypeV2.ActivityPropConfigCmd, new ActivityPropConfigRequest());
        LdActivityLogic.Inst.RequestActivityConfig();
        MatchLogic.Inst.RequestNewTeamRuleInfo();
    }

    public override void Display()
    {
        base.Display();
        degree = 0;
        gameBet = PlayerPrefsUtil.GetIntWithID(PPDefine.VipRoomFirstDegreeBet, 0, "_");
        toggleWatch.SetWithoutEvent(PlayerPrefsUtil.GetBoolWithID(PPDefine.PelmarVipCanWatch, true, "_"));
        toggleUndo.SetWithoutEvent(PlayerPrefsUtil.GetBoolWithID(PPDefine.int_vipRoomUndo, true, "_"));
        toggleBlock.SetWithoutEvent(PlayerPrefsUtil.GetBoolWithID(PPDefine.int_vipRoomBlock, true, "_"));
        gameType = (GameType)PlayerPrefsUtil.GetIntWithID(PPDefine.PelmarVipGameType, (int)GameType.Master, "_");
        if (!toggleHash.ContainsKey(gameType))
            gameType = GameType.Master;
        kind = (VipRoomType)Math.Clamp(PlayerPrefsUtil.GetIntWithID(PPDefine.PelmarVipRoomType, 0, "_"), 0, 2);
        if (gameType == GameType.Gank && kind == VipRoomType.team)
            kind = VipRoomType.player4;
        toggleHash[gameType].SetWithoutEvent(true);
        (kind switch { VipRoomType.team => toggleTeam, VipRoomType.player4 => togglePlayer4, _ => togglePlayer2 }).SetWithoutEvent(true);
        ShowStake(false);
        ShowRaces();
    }

    // Rules and players

    void ChooseMode(GameType type)
    {
        gameType = type;
        PlayerPrefsUtil.SetIntWithID(PPDefine.PelmarVipGameType, (int)type, "_");
        ShowRaces();
        CheckTeamRule();
        ShowStake(false);
    }

    void OnKind(bool isOn, VipRoomType chosen)
    {
        if (!isOn)
            return;
        kind = chosen;
        PlayerPrefsUtil.SetIntWithID(PPDefine.PelmarVipRoomType, (int)chosen, "_");
        ShowRaces();
        ShowStake(false);
    }

    /// <summary>Races know no teams, and their own rules say when two pieces block.</summary>
    void ShowRaces()
    {
        btnTeamGrey.Node.SetActive(gameType == GameType.Gank);
        btnGankGrey.Node.SetActive(kind == VipRoomType.team);
        toggleBlock.Interactable = gameType != GameType.Gank;
        blockRow.Alpha = gameType == GameType.Gank ? 0.45f : 1;
    }

    static void TellRaces() => UIManager.Inst.ToastByID("team_not_support_racing", ToastDelayType.MiddleDelay);

    void CheckTeamRule()
    {
        if (kind != VipRoomType.team || !MatchLogic.Inst.NeedShowNewTeamRule(gameType))
            return;
        PlayerPrefsUtil.SetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, true, "_");
        OnQuestionDown();
    }

    void OnQuestionDown() => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.PelmarRule)
    {
        ParamsDict =
        {
            ["mode"] = Number((int)gameType),
            ["noShow"] = "0",
            ["unblock"] = gameType == GameType.Gank || !toggleBlock.IsOn ? "1" : "0",
            ["isTeam"] = kind == VipRoomType.team ? "1" : "0",
            ["newRule"] = MatchLogic.Inst.NewTeamConfig.ToJson(),
        },
    });

    // The stake

    void Step(int by)
    {
        degree = Math.Clamp(degree + by, 0, Math.Max(0, Stakes.Length - 1));
        ShowStake(true);
    }

    /// <summary>Nobody hosts before the hall has told the stakes.</summary>
    void ShowStake(bool animate)
    {
        gameBet = Stakes.ElementAtOrDefault(degree) is > 0 and var stake ? stake : gameBet;
        if (gameBet > 0)
        {
            sum.SetActive(true);
            m_bets.Show(gameBet);
            Creat.About = gameBet;
        }
        (m_reduce.Interactable, m_add.Interactable) = (degree > 0, degree < Stakes.Length - 1);
        Creat.Interactable = Stakes.Length > 0;
        ShowActivity(LdActivityLogic.Inst.ActivityConfig.Value);
        EventManager.Inst.SwitchDegree.Invoke(gameType, gameBet, Players, animate);
    }

    void ShowActivity(GameRankConfigResponse? config)
    {
        ModeMarks.Show(toggleHash, config?.gameRankConfig, gameBet, hasEvents: true, isRace: config?.gameRankConfig?.isOpenNewTeam == false);
        activityTip.SetActive(LdActivityLogic.Inst.IsBetValid(gameBet, gameType) && config?.gameRankConfig?.isOpenNewTeam != true);
        if (!activityTip.ActiveSelf)
            return;
        activityText.Content = LdActivityLogic.Inst.GetActivityTips() ?? "";
        ModeMarks.ShowPicture(activityIcon.Node, config?.gameRankConfig?.tipsIconUrl);
    }

    protected override void OnCreatDown()
    {
        if (!HostedRight.Check() || !CanCreate(gameBet))
            return;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite);
        AwaitTable();
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Create, new VipRoomRequestData
        {
            gamepay = gameBet,
            playernum = kind == VipRoomType.player2 ? 2 : 4,
            gametype = gameType,
            isprivate = (int)(kind == VipRoomType.team ? VIPRoomGameType.vipteamup : VIPRoomGameType.vippulicgame),
            visibility = toggleWatch.IsOn ? 0 : -1,
            block = gameType != GameType.Gank && toggleBlock.IsOn ? 0 : 1,
            undo = toggleUndo.IsOn ? 0 : 1,
        }, false);
    }

    static string Number(int number) => number.ToString(CultureInfo.InvariantCulture);
}
