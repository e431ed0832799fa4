using System.Globalization;
using System.Numerics;
using GameHall;
using PelmarStore;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// The hall: the upper edge with player and money, and the tabs below it. Tabs are never destroyed while the hall lives; those that are
/// not shown lie far away.
/// </summary>
public sealed partial class UIMain : MainUIBase
{
    static readonly Vector2 farAway = new(10_000, 10_000);

    /// <summary>The page of each tab; the games' own page is a part of the hall.</summary>
    static readonly Dictionary<MainType, UIData> pages = new()
    {
        [MainType.EVENTS] = UIDataMgr.UIEvents,
        [MainType.CHAT] = UIDataMgr.UIChatHall,
        [MainType.SOCIAL] = UIDataMgr.UISocial,
    };

    [Bind("Top")] readonly Node m_top = null!;
    [Bind("Top/Head")] readonly Button m_head = null!;
    [Bind("Top/avatar")] readonly CircleImage avatar = null!;
    [Bind("Top/level/text")] readonly Text level = null!;
    [Bind("Gold")] readonly RollingMoney m_txtGold = null!;
    [Bind("Diamond")] readonly RollingMoney m_txtDiamond = null!;
    [Bind("Gold/btn_add")] readonly Button m_gold = null!;
    [Bind("Diamond/btn_add")] readonly Button m_diamond = null!;
    [Bind("Setting")] readonly Button m_set = null!;
    [Bind("btn_pack")] readonly Button m_btnPack = null!;
    [Bind("ValidExp")] readonly Button m_validExp = null!;
    [Bind("UIEventsNode")] readonly AlphaGroup m_eventCanvas = null!;
    [Bind("UIBattleNode")] readonly AlphaGroup m_battleCanvas = null!;
    [Bind("UIChatNode")] readonly AlphaGroup m_chatCanvas = null!;
    [Bind("UISocialNode")] readonly AlphaGroup m_socialCanvas = null!;

    readonly Dictionary<MainType, Node> opened = [];
    MainType correctTab = MainType.NONE;

    public UIMain() => NotHideNav = true;

    public MainType CurrentTab { get; private set; } = MainType.NONE;

    /// <summary>Whether the games' tab is what the player sees.</summary>
    public bool IsBattleActive => m_battleCanvas.Alpha == 1;

    /// <summary>Whether a tab has something to show.</summary>
    public static bool HasTab(MainType tab) => tab == MainType.BATTLE || pages.TryGetValue(tab, out var page) && UIManager.HasTemplate(page);

    protected override void InitComponent()
    {
        Bind(m_head, OnHeadDown);
        Bind(m_gold, () => OnMoneyDown(MoneyType.GOLD));
        Bind(m_diamond, () => OnMoneyDown(MoneyType.DIAMOND));
        Bind(m_set, OnSettingDown);
        Bind(m_btnPack, OnSkinPackDown);
        Bind(m_validExp, OnBoostDown);
        UIManager.Inst.PreloadUIAsync(UIDataMgr.UILudo);
    }

    protected override void RegisterEvents()
    {
        AddEvent<MainType>(EventEnum.UIMainTabChange, UpdateTab);
        AddEvent<LoginResponse>(EventEnum.HallLoginSuccess, OnLoginRes);
        AddEvent<RoomDataResponse>(MessageTypeV2.RoomData, OnRelinkRes);
        var events = EventManager.Inst;
        events.moneyChanged += SetMoney;
        events.expChanged += SetLevel;
        events.headChanged += ShowHead;
        events.onApplicationResume += OnResume;
        AddEvent<BackgroundImageModel>("/VornaGame/Activity/BackgroundImageConfig", _ => UpdateBackground());
        events.HallNetConnectError += UIManager.Inst.HideBigLoading;
        events.OnGatewayConnectError += UIManager.Inst.HideBigLoading;
    }

    protected override void RemoveEvents()
    {
        var events = EventManager.Inst;
        events.moneyChanged -= SetMoney;
        events.expChanged -= SetLevel;
        events.headChanged -= ShowHead;
        events.onApplicationResume -= OnResume;
        events.HallNetConnectError -= UIManager.Inst.HideBigLoading;
        events.OnGatewayConnectError -= UIManager.Inst.HideBigLoading;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        EventManager.Invoke(EventEnum.NewModuelUpdate);
        AskForNews();
        ShowPlayer();
        PlayMusic();
    }

    protected override void OnStarted()
    {
        GameData.Inst.CheckPrivateVersion();
        HallNet.Inst.RequestSegRank();
        RemindGuest();
        if (GameData.Inst.inviteResponse is { } invitation)
            HallNet.Inst.OnMessageInviteGame(invitation);
    }

    /// <summary>What can have changed while another window was open.</summary>
    static void AskForNews()
    {
        var hall = HallNet.Inst;
        hall.SendFlushCurrency();
        hall.SendFriendList(false);
        hall.SendFriendAdds();
        hall.SendGetRecentList();
        hall.SendWinRateList(PlayerData.Inst.id);
        hall.SendLikesListReddotReq();
        foreach (var skins in (RedDotType[])[RedDotType.ThemeAllChange, RedDotType.ThemeBingoAllChange, RedDotType.ThemeEntryEffectAllChange, RedDotType.PlayerInfoAllChange])
            RedDotManager.Instance.NotifyAll(skins, null, 1);
        ActivityLogic.Inst.GetGameEntranceNew();
    }

    // Tabs

    public override void Display(object? arg)
    {
        var tab = arg as MainType? ?? MainType.BATTLE;
        UIManager.Inst.ShowUIForms(UIDataMgr.UINavBar, tab);
        base.Display(arg);
        UpdateTab(tab);
        UpdateBackground();
    }

    public override void Redisplay()
    {
        base.Redisplay();
        if (correctTab == MainType.NONE)
            correctTab = MainType.BATTLE;
        UpdateTab(correctTab);
        UIManager.Inst.ShowUIForms(UIDataMgr.UINavBar, correctTab);
    }

    public void UpdateTab(MainType mainType)
    {
        correctTab = mainType == MainType.SHOP ? CurrentTab : mainType;
        CurrentTab = mainType;
        GameHallData.currentMainType = mainType;
        ShowOnly(mainType);
        switch (mainType)
        {
            case MainType.BATTLE:
                m_top.AnchoredPosition = Vector2.Zero;
                AskForSeasons();
                UIManager.Inst.CheckPopList();
                TrackEventManager.TagClick("battle", "battle_click", "100008");
                break;
            case MainType.EVENTS:
                m_top.AnchoredPosition = Vector2.Zero;
                OpenPage(mainType, m_eventCanvas);
                TrackEventManager.TagClick("events", "events_click", "100007");
                break;
            case MainType.CHAT:
                m_top.AnchoredPosition = farAway;
                OpenPage(mainType, m_chatCanvas);
                UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite);
                TrackEventManager.TagClick("room", "room_click", "100010");
                break;
            case MainType.SOCIAL:
                m_top.AnchoredPosition = farAway;
                OpenPage(mainType, m_socialCanvas);
                TrackEventManager.TagClick("social", "social_click", "100009");
                break;
        }
        PlayMusic();
        if (mainType is MainType.EVENTS or MainType.BATTLE or MainType.SOCIAL)
            EventManager.Invoke(EventEnum.MoveToggle, "FullScreen", false);
        EventManager.Inst.OnMainTypeChanged.Invoke(mainType);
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

    static void AskForSeasons()
    {
        HallNet.Inst.OnPropSettleRetsRequest();
        HallNet.Inst.OnGlobalSettleRetsRequest();
        HallNet.Inst.OnSegSettleRetsRequest();
        PlazaHttpRequest.Inst.SendExperienceAdd();
        ActivityLogic.Inst.RequestHomeActivity(false);
    }

    /// <summary>A page is made at the first visit, and kept.</summary>
    void OpenPage(MainType tab, AlphaGroup place)
    {
        if (!opened.ContainsKey(tab) && SceneNodeAgent.Instantiate(place.Node, pages[tab].path, Node) is { } page)
            opened[tab] = page;
    }

    void PlayMusic() => MusicManager.Inst.PlayMusic(CurrentTab == MainType.CHAT ? SoundDefine.ChatBg : SoundDefine.HallBg);

    // The player

    void ShowPlayer()
    {
        var player = PlayerData.Inst;
        SetMoney(player.gold, player.diamond);
        ShowLevel();
        avatar.LoadDefault();
        avatar.LoadMe();
    }

    void SetMoney(long gold, long diamond)
    {
        m_txtGold.Show(gold);
        m_txtDiamond.Show(diamond);
    }

    void SetLevel(int experience, int newLevel)
    {
        ShowLevel();
        EventManager.Invoke(EventEnum.NewModuelUpdate);
    }

    void ShowLevel() => level.Content = PlayerData.Inst.level.ToString(CultureInfo.InvariantCulture);

    void ShowHead(Head head) => avatar.LoadMe();

    void OnResume(int secondsPaused)
    {
        PlazaHttpRequest.Inst.GetGoldPass();
        HallNet.Inst.SendSubscribeSkinRequest();
        HallNet.Inst.SendFlushCurrency();
        if (CurrentTab == MainType.EVENTS)
            ActivityLogic.Inst.RequestEventActivitys(false);
        else if (CurrentTab == MainType.BATTLE)
            AskForSeasons();
    }

    // The upper edge

    void OnHeadDown()
    {
        UIManager.Inst.OpenOrTell(UIDataMgr.UIPlayerInfoPage, (PlayerData.Inst.id, (object?)null));
        TrackEventManager.TagClick("homepage", "user_basci_info_click", "100001");
    }

    void OnMoneyDown(MoneyType type)
    {
        UIManager.Inst.OpenOrTell(UIDataMgr.UIStoreNew, new StoreParam(type));
        var (button, id, money) = type == MoneyType.GOLD ? ("gold_click", "100002", PlayerData.Inst.gold) : ("diamond_click", "100003", PlayerData.Inst.diamond);
        TrackEventManager.TagClick("homepage", button, id, "btn_content", money.ToString(CultureInfo.InvariantCulture));
    }

    void OnSettingDown()
    {
        UIManager.Inst.OpenOrTell(UIDataMgr.UISetting);
        TrackEventManager.TagClick("homepage", "settings_click", "100006");
    }

    void OnSkinPackDown()
    {
        UIManager.Inst.OpenOrTell(UIDataMgr.UIThemeStore);
        TrackEventManager.TagClick("homepage", "skin_shop_click", "100005");
    }

    void OnBoostDown()
    {
        UIManager.Inst.NotOpenYet();
        TrackEventManager.TagClick("homepage", "boost_alert_click", "100004");
    }
}
