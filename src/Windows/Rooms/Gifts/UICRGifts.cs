using System.Numerics;
using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>The gifts of a room: what, to whom, and how many. Here one chooses; <see cref="GiftSending"/> gives.</summary>
public sealed class UICRGifts : MovePopup, IOpensWith<CRGiftsOpening?>
{
    /// <summary>How far the banners of the room stand above the lower edge while this window is open: over the labels that stick out of it.</summary>
    internal const float BannersAt = 1084;

    /// <summary>The tabs end before the bag, however long their words are.</summary>
    const float TabsRoom = 852;

    const string Guided = RoomKey.GIFT_GUIDE, Separator = "_";

    [Bind] readonly NewGiftGuide newGiftGuide = null!;
    [Bind] readonly TabGroup2 tabGroup = null!;
    [Bind] readonly HorizontalPageScroller horizontalPageScroller = null!;
    [Bind] readonly Node[] pages = [];
    [Bind("bottomMenuActive")] readonly GiftAccess access = null!;
    [Bind("selectUserActive")] readonly GiftReceiver receiver = null!;
    [Bind("controls")] readonly GiftSending sending = null!;
    [Bind] readonly Node receiveUserListNode = null!;
    [Bind] readonly Node numSelectNode = null!;
    [Bind] readonly Button btn_select_num = null!;
    [Bind] readonly Text text_select_num = null!;
    [Bind] readonly Node total = null!;
    [Bind] readonly Image total_money = null!;
    [Bind] readonly Text text_total = null!;
    [Bind] readonly Button btn_bag = null!;
    [Bind] readonly Button btn_charge = null!;
    [Bind] readonly Button m_star = null!;
    [Bind("m_star/Text")] readonly Text starText = null!;
    [Bind] readonly CrowdFundingFocusProgress together = null!;

    /// <summary>What the player sees as his choice.</summary>
    Prop? chosen;

    /// <summary>Begins with the first gifts that come: from then on he chooses.</summary>
    Action? begin;

    /// <summary>Whom another window last wanted to give something.</summary>
    public static ClientUserModel? SendTargetUser { get => target.Value.User; set => target.Value.User = value; }

    static readonly AppStatic<Target> target = new(static () => new Target());

    sealed class Target
    {
        public ClientUserModel? User;
    }

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    static RoomData Room => RoomLogic.Inst.LogicData;

    public GiftReceiver Receiver => receiver;

    public SendGiftType SendType { get; private set; }

    /// <summary>The game that the room watches, while the gifts are for its players.</summary>
    public CRGiftsBroadcastData? Watched { get; private set; }

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        tabGroup.OnValueChanged.Add(OnTab);
        tabGroup.OnTabButtonClick.Add(OnTabTapped);
        horizontalPageScroller.OnPageChanged = page => tabGroup.SelectTabByIndex(page);
        Bind(btn_select_num, () => WindowMotion.Show(numSelectNode, !WindowMotion.IsShown(numSelectNode)));
        Bind(btn_charge, () =>
        {
            var isGold = Gifts.GetCurTabSelProp() is { GiftType: 1 };
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(isGold ? MoneyType.GOLD : MoneyType.DIAMOND) { CloseAction = ComeBack() });
            Track(isGold ? "intoroom_gold_click" : "intoroom_diamond_click", "100055");
        });
        Bind(m_star, () =>
        {
            if (Gifts.GetCurTabSelProp()?.GetLabelUrl() is { Length: > 0 } page)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, page);
        });
        Bind(btn_bag, () =>
        {
            OnCloseBtnDown();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
            Track("backpack_click", "100091");
        });
    }

    /// <summary>Nobody plays there any more who could be given something.</summary>
    void LeaveTable()
    {
        if (Watched != null)
            OnCloseBtnDown();
    }

    static void Track(string button, string id) =>
        TrackEventManager.Tag("1000024", "button_click", "intoroom_giftwall", 1, "button_name", button, "btn_id", id, "current_page_name", "intoroom_giftwall");

    protected override void RegisterEvents()
    {
        Hear(EventEnum.OnCurrentSelectGiftChanged, RefreshAll);
        Hear(EventEnum.OnCurrentSendGiftCountChanged, RefreshSendCount);
        Hear(Gifts.countedReceivers, _ => ShowTotal());
        Hear(EventEnum.OnCurrentGiftTabTypeChanged, RefreshAll);
        Hear(EventEnum.RefreshRoomGifts, RefreshAll);
        Hear(EventManager.Inst.UpdatePropGiftNum, OnStock);
        Hear(Gifts.roomGifts, OnGifts);
        Hear<GameResults>(EventEnum.PelmarGameResult, _ => LeaveTable());
        Hear(EventEnum.PelmarSettle, LeaveTable);
    }

    /// <summary>When the room no longer has what he gives, another tap must not give the next best.</summary>
    void OnGifts(ClientGiftsInfo? gifts)
    {
        if (begin != null)
            Begin();
        else if (chosen != null && Gifts.GetCurTabSelProp()?.Id != chosen.Id)
            OnCloseBtnDown();
        else
            RefreshAll();
    }

    /// <summary>A free gift has grown or gone.</summary>
    void OnStock(long giftId, long count) => RefreshAll();

    // Opening

    public void Display(CRGiftsOpening? arg)
    {
        chosen = null;
        LayoutRebuilder.Now(tabGroup.Node);
        tabGroup.Node.Scale = Vector2.One * Math.Min(1, TabsRoom / tabGroup.Node.Size.X);
        Room.InitOnlineUserList();
        RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);
        Watched = arg as CRGiftsBroadcastData;
        SendType = Watched == null ? SendGiftType.Default : SendGiftType.Rebroadcast;
        receiver.Begin();
        var data = arg as CRGiftsData ?? Watched?.giftData;
        btn_bag.Node.SetActive(SendType == SendGiftType.Default);
        receiveUserListNode.SetActive(false);
        numSelectNode.SetActive(false);
        RoomBanners.Move(BannersAt);
        complete = Guide;
        access.Show(null);
        begin = () => OnDataPrepared(data);
        if (Gifts.roomGifts.Value is { HasData: true })
            Begin();
        else
            RoomGiftLogic.Inst.GetPropList();
        Gifts.AutoSetIfNullReceiveUser(isOpening: data is not { goesOn: true });
        if (GiftHeatLogic.Inst.LogicData.isStart)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftHeat);
    }

    protected override void BeforeHide()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UIGiftHeat))
            UIManager.Inst.CloseUIForms(UIDataMgr.UIGiftHeat);
        RoomBanners.Move(0);
        if (Watched == null)
            return;
        Watched = null;
        // Whoever was chosen before may have been in another room, or has left.
        Gifts.SetReceiveUser(SendTargetUser is { } user ? Room.GetOnlineUserModelByUid(user.GetUserId()) : null);
    }

    void Begin()
    {
        var first = begin;
        begin = null;
        first?.Invoke();
    }

    static void Guide()
    {
        PlayerPrefsUtil.SetIntWithID("open_gift_num", PlayerPrefsUtil.GetIntWithID("open_gift_num", 0, Separator) + 1, Separator);
        if (!PlayerPrefsUtil.HasKeyWithID(Guided, Separator))
            TutorialController.Inst.StartTutorial(TutorialEnum.SendGift2);
    }

    void OnDataPrepared(CRGiftsData? data)
    {
        RefreshGiftTab();
        var recent = Gifts.GetCommonGift();
        if (recent.Count > 0 && (data == null || !data.isCommonTabDisabled && recent.Exists(gift => gift.Id == data.giftId)))
            Open(GiftTabType.Common, Gifts.GetPropById(data?.giftId ?? 0));
        else if (data != null && Gifts.GetPropById(data.giftId) is { } wanted)
            Open(wanted.GetGiftTabType(), wanted);
        else
        {
            Open(GiftTabType.All);
            newGiftGuide.CheckGuide();
        }
        if (data is { userModel: { } user })
            Gifts.BeginFor(user);
        RefreshAll();
        RefreshSendCount();
    }

    /// <param name="gift">Chosen before its page is: what was chosen there would begin with another number.</param>
    void Open(GiftTabType tab, Prop? gift = null)
    {
        if (gift != null)
            Gifts.currentSelectPropDict[tab] = gift;
        // Nobody gives what he doesn't see.
        Gifts.locationGiftId = Gifts.currentSelectPropDict.GetValueOrDefault(tab)?.Id ?? 0;
        var index = Gifts.roomGifts.Value!.GetRealGiftTabIndex(tab);
        tabGroup.SetDefaultIndex(index);
        OnTab((null!, true));
        if (Gifts.GetCurTabSelProp() is { } chosen)
            Gifts.SetCurrentSelectProp(chosen);
    }

    // Tabs

    void RefreshGiftTab()
    {
        if (Gifts.roomGifts.Value is not { } gifts)
            return;
        foreach (var (name, type) in new[] { ("tab_club", GiftTabType.Club), ("tab_royal", GiftTabType.Royal), ("tab_blindBox", GiftTabType.Blingbox) })
        {
            var index = gifts.GetRealGiftTabIndex(type);
            tabGroup.SetActiveTabByIndex(name, index >= 0);
            tabGroup.ResetIndexByName(name, index);
            pages[(int)type].SetActive(index >= 0);
        }
    }

    void OnTab((TabButton2 Tab, bool IsSelected) change)
    {
        if (!change.IsSelected || Gifts.roomGifts.Value is not { } gifts || tabGroup.current_select_index < 0)
            return;
        var type = gifts.GetTabTypeByIndex(tabGroup.current_select_index);
        if (Gifts.currentTabType != type || !isShown)
            Gifts.SetGiftTab(type);
        isShown = true;
        horizontalPageScroller.ScrollToPageWithoutNotify(tabGroup.current_select_index);
    }

    bool isShown;

    /// <summary>A second tap on all gifts puts them into another order.</summary>
    void OnTabTapped(TabButton2 tab)
    {
        if (tab.index == (int)GiftTabType.All && tabGroup.current_select_index == tab.index)
            Gifts.SetNextOrder();
        TrackEventManager.TagClick("gift_shop", "shop_tab_click", "100577", "tabIndex", $"{tab.index}");
    }

    // What the chosen gift means for the rest

    void RefreshAll()
    {
        chosen = Gifts.GetCurTabSelProp();
        Gifts.CountAnew();
        access.Show(chosen);
        ShowLabel(chosen);
        together.Load(chosen);
        ShowTotal();
        sending.ResetOrRecoveryCombo();
    }

    void ShowLabel(Prop? gift)
    {
        var label = gift?.GetLableContent() ?? "";
        m_star.Node.SetActive(label.Length > 0 && gift!.GetLabelUrl().Length > 0);
        starText.Content = label;
    }

    void RefreshSendCount()
    {
        text_select_num.Content = $"×{Gifts.sendCount}";
        ShowTotal();
    }

    /// <summary>The gift tells the price of one piece for one person; here stands what he pays when it is more.</summary>
    void ShowTotal()
    {
        const int ForCoins = 1;
        var gift = Gifts.GetCurTabSelProp();
        var cost = gift == null ? 0 : Gifts.CostOf(gift);
        total.SetActive(cost > gift?.Price);
        total_money.Sprite = Pictures.Load(gift?.GiftType == ForCoins ? "Textures/Look/coin" : "Textures/Look/gem");
        text_total.Content = GiftMoneyDisplay.Sum(cost);
    }

    // The way back

    /// <summary>The store opens over the panel, which comes back with the same gift.</summary>
    protected override UIOpening AsItStands =>
        UIDataMgr.UICRGifts.With(With(Gifts.GetCurTabSelProp() is { } gift ? new CRGiftsData(Gifts.sendCount, null, gift.Id) { goesOn = true } : null));

    /// <summary>Opens the panel with this gift, and for the same players when the room watches a game.</summary>
    public CRGiftsOpening? With(CRGiftsData? gift)
    {
        if (Watched == null)
            return gift;
        Watched.giftData = gift;
        return Watched;
    }
}

/// <summary>Panels over the lower part of a room push its banners up.</summary>
static class RoomBanners
{
    /// <param name="height">0 puts them back.</param>
    public static void Move(float height) =>
        UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)?.Node.GetComponentInChildren<BroadcastGroup>(true)?.SetBroadcastLayout(height == 0, height);
}
