using System.Numerics;
using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>The gifts of a room: what, to whom, and how many. Some can be given again and again with one tap.</summary>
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
    [Bind] readonly ActiveSceneNodeByIndex bottomMenuActive = null!;
    [Bind] readonly ActiveSceneNodeByIndex selectUserActive = null!;
    [Bind] readonly ActiveSceneNodeByIndex notSendTipsNodeActive = null!;
    [Bind] readonly Button receiveUserNode = null!;
    [Bind] readonly HeadInfo send_avatar = null!;
    [Bind] readonly Node send_all = null!;
    [Bind] readonly EmojiText.EmojiText m_txtSendName = null!;
    [Bind] readonly CRGiftsGuysPanel receiveUserListNode = null!;
    [Bind] readonly CRGiftsCountPanel numSelectNode = null!;
    [Bind] readonly Button btn_select_num = null!;
    [Bind] readonly Text text_select_num = null!;
    [Bind] readonly Node sendNode = null!;
    [Bind] readonly Button btn_send = null!;
    [Bind] readonly Image imgSend = null!;
    [Bind] readonly Button btn_combo = null!;
    [Bind("btn_combo")] readonly GiftComboWidget comboWidget = null!;
    [Bind] readonly Button btn_bag = null!;
    [Bind("notSendTipsNodeActive/box")] readonly Button insideBox = null!;
    [Bind] readonly Button btn_charge = null!;
    [Bind] readonly Button m_star = null!;
    [Bind("m_star/Text")] readonly Text starText = null!;
    [Bind] readonly CrowdFundingFocusProgress together = null!;
    [Bind] readonly Button joinClubNode = null!;
    [Bind] readonly Button whyJoinClubNode = null!;
    [Bind("notSendTipsNodeActive/clubMemberNode")] readonly Button clubMemberNode = null!;
    [Bind("clubMemberNode/memberInfo")] readonly Text memberInfo = null!;
    [Bind] readonly Button btnBecomeRoyal = null!;
    [Bind] readonly Button myRoyal = null!;
    [Bind] readonly HeadInfo[] rebroadcast_player_head_array = [];
    [Bind] readonly Node[] rebroadcast_player_array = [];

    readonly Dictionary<int, ClientUserModel> rebroadcast_user_list = [];
    SendGiftType send_gift_type;
    CRGiftsBroadcastData? broadcast_data;

    /// <summary>What the player sees as his choice.</summary>
    Prop? chosen;

    /// <summary>Whom another window last wanted to give something.</summary>
    public static ClientUserModel? SendTargetUser { get => target.Value.User; set => target.Value.User = value; }

    static readonly AppStatic<Target> target = new(static () => new Target());

    sealed class Target
    {
        public ClientUserModel? User;
    }

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static int ClubLevel => Room.userModel.Value?.memberLevel ?? 0;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        foreach (var (side, slot) in rebroadcast_player_array.Index())
            Bind(slot.GetComponent<Button>(), () => GiveTo(broadcast_data?.playerInfos.Find(player => (int)player.MapArea == side)));
        tabGroup.OnValueChanged.Add(OnTab);
        tabGroup.OnTabButtonClick.Add(OnTabTapped);
        horizontalPageScroller.OnPageChanged = page => tabGroup.SelectTabByIndex(page);
        receiveUserListNode.OnSelect = user =>
        {
            receiveUserListNode.Node.SetActive(false);
            Gifts.SetReceiveUser(user);
        };
        Bind(receiveUserNode, ChooseReceiver);
        Bind(btn_select_num, () => numSelectNode.Node.SetActive(!numSelectNode.Node.ActiveSelf));
        Bind(btn_charge, () =>
        {
            var isGold = Gifts.GetCurTabSelProp() is { GiftType: 1 };
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(isGold ? MoneyType.GOLD : MoneyType.DIAMOND) { CloseAction = ComeBack() });
            Track(isGold ? "intoroom_gold_click" : "intoroom_diamond_click", "100055");
        });
        Bind(btn_send, () =>
        {
            SendGifts();
            TrackEventManager.TagClick("gift_shop", "send_gift_click", "100583");
        });
        Bind(btn_combo, SendGifts);
        Bind(m_star, () =>
        {
            if (Gifts.GetCurTabSelProp()?.GetLabelUrl() is { Length: > 0 } page)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, page);
        });
        Bind(insideBox, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBlindboxRule, Gifts.GetCurTabSelProp()));
        Bind(btn_bag, () =>
        {
            OnCloseBtnDown();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
            Track("backpack_click", "100091");
        });
        Bind(btnBecomeRoyal, () => OpenRoyalPage(Gifts.GetCurTabSelProp()?.NobleLevel ?? 1));
        Bind(myRoyal, () => OpenRoyalPage(PlayerData.Inst.GetRoyalLevel()));
        Bind(joinClubNode, () =>
        {
            MicOperateHelper.Join();
            TrackEventManager.TagClick("gift_shop", "into_club_click", "100581");
        });
        Bind(clubMemberNode, () =>
        {
            OnCloseBtnDown();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
        });
        Bind(whyJoinClubNode, () =>
        {
            UIFullScreenWebView.url = RuleDefine.MemberClubRule;
            UIManager.Inst.ShowUIForms(UIDataMgr.UIFullScreenWebView);
        });
    }

    void ChooseReceiver()
    {
        if (Room.UsersWithoutMe.Count == 0)
            UIHelper.Toast("cr_nogiftuser");
        else
            receiveUserListNode.Node.SetActive(!receiveUserListNode.Node.ActiveSelf);
    }

    /// <summary>Nobody plays there any more who could be given something.</summary>
    void LeaveTable()
    {
        if (broadcast_data != null)
            OnCloseBtnDown();
    }

    static void Track(string button, string id) =>
        TrackEventManager.Tag("1000024", "button_click", "intoroom_giftwall", 1, "button_name", button, "btn_id", id, "current_page_name", "intoroom_giftwall");

    protected override void RegisterEvents()
    {
        Hear(EventEnum.OnCurrentSelectGiftChanged, RefreshAll);
        Hear(EventEnum.OnCurrentSendGiftCountChanged, RefreshSendCount);
        Hear(EventEnum.OnCurrentReceiveUserChanged, RefreshReceiveUser);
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
        if (chosen != null && Gifts.GetCurTabSelProp()?.Id != chosen.Id)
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
        broadcast_data = arg as CRGiftsBroadcastData;
        send_gift_type = broadcast_data == null ? SendGiftType.Default : SendGiftType.Rebroadcast;
        if (broadcast_data != null)
            RefreshBroadcast(broadcast_data);
        var data = arg as CRGiftsData ?? broadcast_data?.giftData;
        btn_bag.Node.SetActive(send_gift_type == SendGiftType.Default);
        receiveUserListNode.Node.SetActive(false);
        numSelectNode.Node.SetActive(false);
        base.Display();
        RoomBanners.Move(BannersAt);
        complete = Guide;
        RefreshSendEnable(null);
        if (Gifts.roomGifts.Value is { HasData: true })
            OnDataPrepared(data);
        else
            RoomGiftLogic.Inst.GetPropList(this.WhileOpen<Web.RespPropList>(_ => OnDataPrepared(data)));
        Gifts.AutoSetIfNullReceiveUser(isOpening: true);
        if (GiftHeatLogic.Inst.LogicData.isStart)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftHeat);
    }

    /// <summary>A list that is open over the gifts goes first.</summary>
    public override bool GoBack()
    {
        if (Array.Find([receiveUserListNode.Node, numSelectNode.Node], static list => list.ActiveSelf) is not { } open)
            return base.GoBack();
        open.SetActive(false);
        return true;
    }

    protected override void BeforeHide()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UIGiftHeat))
            UIManager.Inst.CloseUIForms(UIDataMgr.UIGiftHeat);
        RoomBanners.Move(0);
        if (broadcast_data == null)
            return;
        // Whoever was chosen before may have been in another room, or has left.
        Gifts.SetReceiveUser(SendTargetUser is { } user ? Room.GetOnlineUserModelByUid(user.GetUserId()) : null);
        broadcast_data = null;
    }

    static void Guide()
    {
        PlayerPrefsUtil.SetIntWithID("open_gift_num", PlayerPrefsUtil.GetIntWithID("open_gift_num", 0, Separator) + 1, Separator);
        if (!PlayerPrefsUtil.HasKeyWithID(Guided, Separator))
            TutorialController.Inst.StartTutorial(TutorialEnum.SendGift2);
    }

    void RefreshBroadcast(CRGiftsBroadcastData data)
    {
        rebroadcast_user_list.Clear();
        foreach (var slot in rebroadcast_player_array)
            slot.SetActive(false);
        foreach (var player in data.playerInfos)
        {
            if (player.ShowInfo?.fPlayerInfo is not { } info)
                continue;
            rebroadcast_user_list[player.Idx] = new ClientUserModel(new UserModel { Userid = player.Idx, Name = info.SensitiveName, headPhoto = info.noBroadcasting ? "" : info.faceUrl });
            var area = (int)player.MapArea;
            rebroadcast_player_array.ElementAtOrDefault(area)?.SetActive(true);
            rebroadcast_player_head_array.ElementAtOrDefault(area)?.Show(rebroadcast_user_list[player.Idx]);
        }
        GiveTo(data.send_target);
    }

    /// <summary>One of the players whom the room watches; the others are faint.</summary>
    void GiveTo(LDPlayerInfo? player)
    {
        if (broadcast_data == null || player == null || !rebroadcast_user_list.TryGetValue(player.Idx, out var user))
            return;
        broadcast_data.send_target = player;
        Gifts.SetReceiveUser(user);
        foreach (var (side, slot) in rebroadcast_player_array.Index())
            slot.GetOrAddComponent<AlphaGroup>().Alpha = side == (int)player.MapArea ? 1 : 0.45f;
    }

    void OnDataPrepared(CRGiftsData? data)
    {
        RefreshGiftTab();
        var recent = Gifts.GetCommonGift();
        if (recent.Count > 0 && (data == null || !data.isCommonTabDisabled && recent.Exists(gift => gift.Id == data.giftId)))
        {
            Open(GiftTabType.Common);
            if (data != null)
                Gifts.SetCurrentSelectProp(data.giftId);
        }
        else if (data != null && Gifts.GetPropById(data.giftId) is { } wanted)
        {
            Gifts.locationGiftId = wanted.Id;
            Open(wanted.GetGiftTabType());
            Gifts.SetCurrentSelectProp(wanted);
        }
        else
        {
            Open(GiftTabType.All);
            newGiftGuide.CheckGuide();
        }
        if (data?.userModel != null)
            Gifts.SetReceiveUser(data.userModel);
        RefreshAll();
        RefreshSendCount();
        RefreshReceiveUser();
    }

    void Open(GiftTabType tab)
    {
        var index = Gifts.roomGifts.Value!.GetRealGiftTabIndex(tab);
        tabGroup.SetDefaultIndex(index);
        OnTab((null!, true));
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
        RefreshSendEnable(chosen);
        RefreshState(chosen);
        together.Load(chosen);
        ResetOrRecoveryCombo();
    }

    void RefreshSendEnable(Prop? gift)
    {
        const int Nothing = 0, ClubTooLow = 1, Box = 2, RoyalTooLow = 3, Member = 4;
        var isClubTooLow = gift is { IsMg: 1 } && gift.MgLevel > ClubLevel;
        var isRoyalTooLow = gift is { IsNoble: 1 } && gift.NobleLevel > PlayerData.Inst.GetRoyalLevel();
        var isAllowed = gift != null && !isClubTooLow && !isRoyalTooLow;
        notSendTipsNodeActive.Show(gift is { boxId: > 0 } ? Box : isClubTooLow && ClubLevel > 0 ? ClubTooLow : isRoyalTooLow ? RoyalTooLow : gift?.GetPropTag() == GiftTag.TagMember && ClubLevel > 0 ? Member : Nothing);
        memberInfo.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("club_level"), ClubLevel);
        imgSend.Style = isAllowed ? "btn saffron" : "btn grey";
        btn_send.Interactable = isAllowed;
    }

    void RefreshState(Prop? gift)
    {
        const int Controls = 0, JoinClub = 1, BecomeRoyal = 2;
        selectUserActive.Show((int)send_gift_type);
        var label = gift?.GetLableContent() ?? "";
        m_star.Node.SetActive(label.Length > 0 && gift!.GetLabelUrl().Length > 0);
        starText.Content = label;
        bottomMenuActive.Show(gift?.GetPropTag() switch
        {
            GiftTag.TagMember when ClubLevel < 1 => JoinClub,
            GiftTag.TagRoyal when !PlayerData.Inst.IsRoyal() => BecomeRoyal,
            _ => Controls,
        });
    }

    void RefreshSendCount()
    {
        text_select_num.Content = $"×{Gifts.sendCount}";
        ResetOrRecoveryCombo();
    }

    void RefreshReceiveUser()
    {
        var user = Gifts.m_sendToUser;
        // The lessons look for it.
        m_txtSendName.Node.Name = user == null ? "Tutorial_Condition_Not_Player" : nameof(m_txtSendName);
        CRGuysItem.Show(user, send_avatar, send_all, m_txtSendName, width: 250);
        ResetOrRecoveryCombo();
    }

    /// <summary>A row that is still running shows its button again.</summary>
    void ResetOrRecoveryCombo()
    {
        var (giftId, combo) = (Gifts.GetCurTabSelProp()?.Id ?? 0, Gifts.comboGift);
        if (Gifts.m_sendToUser is { } to && combo.isSameComboGift(Gifts.IsComboGift(giftId, Gifts.currentTabType), giftId, to.GetUserId(), Gifts.sendCount))
        {
            ShowCombo(true);
            comboWidget.RecoveryCombo(Gifts.sendCount * combo.successCombo, combo.comboTimestamp, () => ShowCombo(false));
        }
        else
            ShowCombo(false);
    }

    void ShowCombo(bool isRunning)
    {
        sendNode.SetActive(!isRunning);
        btn_combo.Node.SetActive(isRunning);
    }

    // Giving

    /// <summary>What has been sent; the player may choose something else before the answer comes.</summary>
    sealed record Sent(Prop Gift, ClientUserModel To, int Count, int Combo, bool IsCombo);

    void SendGifts()
    {
        const int Free = 2;
        if (Gifts.m_sendToUser is not { } to)
        {
            ChooseReceiver();
            return;
        }
        if (Gifts.GetCurTabSelProp() is not { } gift)
            return;
        if (PlayerData.Inst.IsTourist && gift.GiftType != Free)
        {
            var back = With(new CRGiftsData(Gifts.sendCount, to, gift.Id));
            OnCloseBtnDown();
            GuestWish.Inst.AskToLink(GuestWish.ToGive, Room.WhileHere(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, back)));
            return;
        }
        var count = Gifts.sendCount;
        if (count < 1)
            return;
        if (gift.GiftType == Free)
            SendFree(new Sent(gift, to, count, 0, false));
        else if (CanPay(gift, (long)count * gift.Price * (to.GetUserId() == RoomData.AllSeated ? RoomData.OthersSeated : 1)))
            Buy(gift, to, count);
    }

    void SendFree(Sent sent)
    {
        var close = this.WhileOpen(OnCloseBtnDown);
        if (sent.To.GetUserId() == RoomData.AllSeated)
            UIHelper.Toast("gift_free_for_one");
        else if (sent.Gift.Num < sent.Count)
            UIHelper.Toast("gift_still_growing");
        else if (send_gift_type == SendGiftType.Rebroadcast)
            RoomLogic.LiveSendGift(GetReqLiveSendGift(sent.Gift, sent.Count, 0), reply =>
            {
                close();
                EventManager.Inst.UpdatePropGiftNum.Invoke(reply.GiftId, reply.BackpackLeft);
                RoomLogic.UpdateMoney(reply.GiftType, reply.Balance);
            });
        else
            RoomMessageLogic.RequestSendAFKGift(sent.To.GetUserId(), sent.Gift.Id, sent.Count, reply =>
            {
                if (reply is not { Code: (int)Enums.Code.Succ })
                    return;
                SuccessCallBack(sent);
                close();
            });
    }

    bool CanPay(Prop gift, long cost)
    {
        const int ForCoins = 1;
        return gift.GiftType == ForCoins
            ? PlayerData.Inst.CostMoney(MoneyType.GOLD, cost, LackCurrencyTip.MsgBox, OnCloseBtnDown)
            : PlayerData.Inst.diamond >= cost || OfferDiamonds(cost);
    }

    /// <summary>Either the room's own offer, or the way to the shop.</summary>
    bool OfferDiamonds(long cost)
    {
        RoomRechargeLogic.Inst.CheckGiftBag(isShown =>
        {
            if (!isShown && !IsDestroyed)
                PlayerData.Inst.CostMoney(MoneyType.DIAMOND, cost, LackCurrencyTip.MsgBox, OnCloseBtnDown);
        });
        return false;
    }

    void Buy(Prop gift, ClientUserModel to, int count)
    {
        const int ForCoins = 1;
        var isCombo = Gifts.IsComboGift(gift.Id, Gifts.currentTabType);
        var sent = new Sent(gift, to, count, Gifts.comboGift.checkCombo(isCombo, gift.Id, to.GetUserId(), count), isCombo);
        var isLucky = gift.GetPropLabelType() == PropLabelType.Lucky;
        if (send_gift_type == SendGiftType.Rebroadcast)
        {
            Gifts.comboGift.requestCombo = sent.Combo;
            RoomLogic.LiveSendGift(GetReqLiveSendGift(gift, count, sent.Combo), reply =>
            {
                SuccessCallBack(sent);
                RoomLogic.UpdateMoney(reply.GiftType, reply.Balance);
            });
        }
        else if (to.GetUserId() == RoomData.AllSeated && gift.GiftType == ForCoins)
            RoomMessageLogic.Inst.RequestSendCoinGiftBatch(isLucky, gift.Id, count, sent.Combo, reply => Confirm(reply?.Code, sent));
        else if (to.GetUserId() == RoomData.AllSeated)
            RoomMessageLogic.Inst.RequestSendDiamondGiftBatch(isLucky, gift.Id, count, sent.Combo, reply => Confirm(reply?.Code, sent));
        else if (gift.GiftType == ForCoins)
            RoomMessageLogic.Inst.RequestSendCoinGift(isLucky, to.GetUserId(), gift.Id, count, sent.Combo, gift.GetPropTag(), reply => Confirm(reply?.Code, sent));
        else
            RoomMessageLogic.Inst.RequestSendDiamondGift(isLucky, to.GetUserId(), gift.Id, count, sent.Combo, gift.GetPropTag(), reply => Confirm(reply?.Code, sent));
        if (!isCombo)
            OnCloseBtnDown();
    }

    void Confirm(int? code, Sent sent)
    {
        if (code == (int)Enums.Code.Succ)
            SuccessCallBack(sent);
    }

    ReqLiveSendGift GetReqLiveSendGift(Prop prop, int num, int combo) => new()
    {
        RoomId = Room.roomId,
        GameId = RebroadcastLogic.Inst.LogicData.gameId,
        ToUid = broadcast_data!.send_target!.Idx,
        ToPosition = (int)broadcast_data.send_target.MapArea,
        GiftId = prop.Id,
        Amount = num,
        Src = GiftSrc.GiftBuy,
        Combo = combo,
    };

    void SuccessCallBack(Sent sent)
    {
        if (sent.IsCombo)
            Gifts.comboGift.successCombo = sent.Combo;
        Gifts.comboGift.doCombo(sent.IsCombo, sent.Gift.Id, sent.To.GetUserId(), sent.Combo, sent.Count, () => RefreshCombo(sent));
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.click);
    }

    /// <summary>Only while this is still what he has chosen.</summary>
    void RefreshCombo(Sent sent)
    {
        if (IsDestroyed || Gifts.GetCurTabSelProp()?.Id != sent.Gift.Id || Gifts.m_sendToUser?.GetUserId() != sent.To.GetUserId() || Gifts.sendCount != sent.Count)
            return;
        ShowCombo(true);
        comboWidget.RefreshCombo(sent.Combo * sent.Count, () => ShowCombo(false));
    }

    /// <summary>The store opens over the panel, which comes back with the same gift.</summary>
    Action ComeBack()
    {
        var gift = Gifts.GetCurTabSelProp();
        var back = With(gift == null ? null : new CRGiftsData(Gifts.sendCount, null, gift.Id));
        return Room.WhileHere(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, back));
    }

    /// <summary>Opens the panel with this gift, and for the same players when the room watches a game.</summary>
    CRGiftsOpening? With(CRGiftsData? gift)
    {
        if (broadcast_data == null)
            return gift;
        broadcast_data.giftData = gift;
        return broadcast_data;
    }

    void OpenRoyalPage(int jumpRoyalLevel)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(PelmarStore.PrivilegeTab.Royal, jumpRoyalLevel)
        {
            CloseAction = ComeBack(),
        });
        TrackEventManager.TagClick("chat_room_gift", "chat_room_gift_click", "100519");
    }
}

/// <summary>Panels over the lower part of a room push its banners up.</summary>
static class RoomBanners
{
    /// <param name="height">0 puts them back.</param>
    public static void Move(float height) =>
        UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)?.Node.GetComponentInChildren<BroadcastGroup>(true)?.SetBroadcastLayout(height == 0, height);
}
