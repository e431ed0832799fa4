using System.Numerics;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// The hall: the upper edge with player and money, and the tabs below it. Tabs are never destroyed while the hall lives; those that are
/// not shown lie far away.
/// </summary>
public sealed partial class UIMain : MainUIBase, IOpensWith<MainType?>
{
    static readonly Vector2 farAway = new(10_000, 10_000);

    /// <summary>The page of each tab; the games' own page is a part of the hall.</summary>
    static readonly Dictionary<MainType, UIData> pages = new()
    {
        [MainType.EVENTS] = UIDataMgr.UIEvents,
        [MainType.CHAT] = UIDataMgr.UIChatHall,
        [MainType.SOCIAL] = UIDataMgr.UISocial,
    };

    [Bind("UIEventsNode")] readonly AlphaGroup m_eventCanvas = null!;
    [Bind("UIBattleNode")] readonly AlphaGroup m_battleCanvas = null!;
    [Bind("UIChatNode")] readonly AlphaGroup m_chatCanvas = null!;
    [Bind("UISocialNode")] readonly AlphaGroup m_socialCanvas = null!;

    readonly Dictionary<MainType, Node> opened = [];
    MainType correctTab = MainType.NONE;

    /// <summary>The press with which he has come.</summary>
    long cause;

    public UIMain() => NotHideNav = true;

    public MainType CurrentTab { get; private set; } = MainType.NONE;

    /// <summary>Whether the games' tab is what the player sees.</summary>
    public bool IsBattleActive => m_battleCanvas.Alpha == 1;

    protected override void InitComponent()
    {
        BindTop();
        if (!PlayerData.Inst.IsOldPlayer())
            GuideManager.Inst.StartGuide(GuideType.WEAK_GUIDE_1V1, 1);
        UIManager.Inst.PreloadUIAsync(UIDataMgr.UILudo);
    }

    protected override void RegisterEvents()
    {
        Hear<MainType>(EventEnum.UIMainTabChange, UpdateTab);
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, OnLoginRes);
        Hear<RoomDataResponse>(MessageTypeV2.RoomData, OnRelinkRes);
        Hear<JoinGameResponse>(Command.JoinGame, static reply => OnRefused(reply.Code));
        Hear<TeamResponse>(Command.Team, static reply => OnRefused(reply.Code));
        Hear<ClientConfig>(VornaSwaggerProtocal.GetClientConfig, _ => GameData.Inst.CheckPrivateVersion());
        Hear<AccountExperienceAddModel>(VornaSwaggerProtocal.ExperienceAdd, _ => RestartUpdateProps());
        Hear<AllBingoPropResponse>(MessageTypeV2.AllBingoProp, _ => RestartUpdateProps());
        var events = EventManager.Inst;
        Hear(events.moneyChanged, SetMoney);
        Hear(events.expChanged, SetLevel);
        Hear(events.onApplicationResume, OnResume);
        Hear(events.GiftInChatRoomTip, PlayExpensiveGiftInChatRoom);
        Hear(events.OnReceivedMedalRedDot, OnMedal);
        Hear(events.DayBegan, OnDayBegan);
        Hear(events.OnJoinBingoFail, TellBingoFailed);
        Hear(events.HallNetConnectError, UIManager.Inst.HideBigLoading);
        Hear(events.OnGatewayConnectError, UIManager.Inst.HideBigLoading);
        Hear(events.ShowNewSkinUnlockBubble, ShowSkinBubble);
        Hear(events.ShowChatRoomBubbleAndTip, ShowChatRoomTip);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        EventManager.Invoke(EventEnum.NewModuelUpdate);
        ShowPlayer();
        RestartUpdateProps();
        PlayMusic();
        AskForNews();
    }

    protected override void RemoveEvents() => boosts.Alive()?.Hide();

    protected override void OnStarted()
    {
        GameData.Inst.CheckPrivateVersion();
        StartRoutine(Welcome());
        PrepareGame();
    }

    /// <summary>While the player looks round, the windows on the way to a table are drawn, one after the other.</summary>
    void PrepareGame()
    {
        var wait = 0.3f;
        foreach (var window in (UIData[])[UIDataMgr.UISelectLudoPublic, UIDataMgr.UIMatching, UIDataMgr.UILudo])
            After(wait += 0.2f, () => background.DrawAhead(window.path));
        foreach (var page in (UIData[])[UIDataMgr.UIChatRoom, UIDataMgr.UITravel])
            After(wait += 0.2f, () => Templates.Prepare(page.path));
        After(wait, static () => Workers.Run(static () => Array.ForEach([typeof(TravelController), typeof(VornaTravelLogic), typeof(VornaTravelData), typeof(TravelPayLogic)], ReadyCode.Prepare)));
    }

    // Tabs

    public void Display(MainType? arg)
    {
        cause = Surprise.Cause;
        var tab = RevertManager.Inst.m_changeToSocial ? MainType.SOCIAL : arg ?? MainType.BATTLE;
        UIManager.Inst.ShowUIForms(UIDataMgr.UINavBar, tab);
        UpdateTab(tab);
    }

    public override void Redisplay()
    {
        base.Redisplay();
        if (correctTab == MainType.NONE)
            correctTab = MainType.BATTLE;
        ActivityLogic.Inst.RequestEventActivitys(false);
        ActivityLogic.Inst.RequestHomeActivity(false);
        HallNet.Inst.SendIsBlackDevice();
        UpdateTab(correctTab);
        UIManager.Inst.ShowUIForms(UIDataMgr.UINavBar, correctTab);
    }

    public void UpdateTab(MainType mainType)
    {
        correctTab = mainType == MainType.SHOP ? CurrentTab : mainType;
        CurrentTab = mainType;
        HallData.Inst.mainTab = mainType;
        GameHallData.currentMainType = mainType;
        boosts.Alive()?.Hide();
        ShowOnly(mainType);
        switch (mainType)
        {
            case MainType.BATTLE:
                m_top.AnchoredPosition = Vector2.Zero;
                UIManager.Inst.CheckPopList();
                TrackEventManager.TagClick("battle", "battle_click", "100008");
                break;
            case MainType.EVENTS:
                m_top.AnchoredPosition = farAway;
                OpenPage(mainType, m_eventCanvas);
                TrackEventManager.TagClick("events", "events_click", "100007");
                break;
            case MainType.CHAT:
                m_top.AnchoredPosition = farAway;
                OpenPage(mainType, m_chatCanvas);
                UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite);
                TrackEventManager.TagClick("room", "room_click", "100010");
                TrackEventManager.PostGuideOfNewcomer("room", "btn_name", "room_click", "btn_id", "100328");
                break;
            case MainType.SOCIAL:
                m_top.AnchoredPosition = farAway;
                OpenPage(mainType, m_socialCanvas);
                TrackEventManager.TagClick("social", "social_click", "100009");
                break;
        }
        AskForTab();
        PlayMusic();
        if (mainType is MainType.EVENTS or MainType.BATTLE or MainType.SOCIAL)
            EventManager.Invoke(EventEnum.MoveToggle, "FullScreen", false);
        EventManager.Inst.OnMainTypeChanged.Invoke(mainType);
        Game.GameHallMgr.Inst?.GameFeedbackMgr?.Show();
        PlayMedalForward();
        PlayExpensiveGiftInChatRoom();
    }

    void ShowOnly(MainType shown)
    {
        foreach (var (tab, group) in ((MainType, AlphaGroup)[])
                 [(MainType.EVENTS, m_eventCanvas), (MainType.BATTLE, m_battleCanvas), (MainType.CHAT, m_chatCanvas), (MainType.SOCIAL, m_socialCanvas)])
        {
            group.Alpha = tab == shown ? 1 : 0;
            group.Node.AnchoredPosition = tab == shown ? Vector2.Zero : farAway;
        }
    }

    /// <summary>A page is made at the first visit, and kept.</summary>
    void OpenPage(MainType tab, AlphaGroup place)
    {
        if (opened.ContainsKey(tab) || SceneNodeAgent.Instantiate(place.Node, pages[tab].path, Node) is not { } page)
            return;
        opened[tab] = page;
        page.GetComponent<BaseUI>()?.Display();
    }

    void PlayMusic() => MusicManager.Inst.PlayMusic(CurrentTab == MainType.CHAT ? SoundDefine.ChatBg : SoundDefine.HallBg);
}
