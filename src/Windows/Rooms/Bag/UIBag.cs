using System.Numerics;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>The player's backpack in rooms: gifts are given from it, cards are used, and enough pieces become one thing. "Guide" shows him around first.</summary>
public sealed class UIBag : MovePopup, IOpensWith<string?>
{
    const string Guide = "Guide", Opened = "open_bag_", Separator = "_";

    /// <summary>The step of the guide that leaves the backpack.</summary>
    const int LastStep = 10504;

    /// <summary>The name by which the guide finds the thing that it begins with.</summary>
    const string GuideName = "guide";

    const int NotYet = 0;

    /// <summary>How long pieces whirl until they are one.</summary>
    const float CompoundTime = 2;

    const float Minute = 60;

    [Bind] readonly SelectGiftTips selectGiftTips = null!;
    [Bind] readonly List view = null!;
    [Bind] readonly ActiveSceneNodeByIndex m_OperationType = null!;
    [Bind] readonly Node m_Empty = null!;
    [Bind] readonly Node m_Content = null!;
    [Bind] readonly Button btn_Gifts = null!;
    [Bind] readonly Button btn_Help = null!;
    [Bind] readonly CRGiftsCountPanel counts = null!;
    [Bind] readonly Button m_SendDropdown = null!;
    [Bind("m_SendDropdown/number/count")] readonly Text sendCount = null!;
    [Bind] readonly Node total = null!;
    [Bind] readonly Text text_total = null!;
    [Bind] readonly Button m_UseDropdown = null!;
    [Bind("m_UseDropdown/count")] readonly Text useCount = null!;
    [Bind] readonly Button btn_Compound = null!;
    [Bind] readonly Image pieceIcon = null!;
    [Bind] readonly Text pieceCount = null!;
    [Bind] readonly Image pieceBar = null!;
    [Bind] readonly Button btn_Use = null!;
    [Bind] readonly Button btn_UseOne = null!;
    [Bind] readonly Button btn_NotUse = null!;
    [Bind] readonly Button btn_CompoundMask = null!;
    [Bind] readonly ComboWidget comboWidget = null!;
    [Bind] readonly Button btn_Select = null!;
    [Bind] readonly HeadInfo avatar = null!;
    [Bind("send_all")] readonly Node all = null!;
    [Bind] readonly EmojiText.EmojiText text_name = null!;
    [Bind] readonly CRGiftsGuysPanel m_CRGiftsGuysPanel = null!;

    int sendOnceCount = 1, useOnceCount = 1;
    long focusID = -1;
    bool m_FirstOrientation, isPlayingCompoundEffect;
    BagObjectShow? currentBagObjectShow;

    /// <summary>The thing with which the guide begins; -1 without one.</summary>
    long guided = -1;
    Action? compoundResult;

    static BagData Bag => BagLogic.Inst.LogicData;

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    static GoodsItem? Chosen => Bag.currentSelectItem;

    int Pieces => sendOnceCount * Gifts.Receivers;

    const int InRow = 4;

    protected override void InitComponent()
    {
        view.Tiles(InRow, static () => Bag.ToValueList(), static thing => thing.id, (BagObjectShow cell, GoodsItem thing) =>
        {
            cell.Node.Name = thing.id == guided ? GuideName : nameof(BagObjectShow);
            cell.Show(thing, thing.id == focusID, IsNew(thing.id), OnCellClick);
        });
        Bind(btn_Gifts, () =>
        {
            CloseUIForm();
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        });
        Bind(btn_Help, () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Bag));
            TrackEventManager.TagClick("gift_shop", "backpack_click", "100579", Chosen == null ? [] : ["giftID", $"{Chosen.id}"]);
        });
        Bind(btn_Select, () =>
        {
            if (RoomLogic.Inst.LogicData.UsersWithoutMe.Count == 0)
                UIHelper.Toast("cr_nogiftuser");
            else
                WindowMotion.Show(m_CRGiftsGuysPanel.Node, true);
        });
        m_CRGiftsGuysPanel.OnSelect = user =>
        {
            WindowMotion.Show(m_CRGiftsGuysPanel.Node, false);
            Gifts.SetReceiveUser(user);
        };
        Bind(m_SendDropdown, () => ChooseCount(SetSendCount));
        Bind(m_UseDropdown, () => ChooseCount(SetUseCount));
        Bind(btn_Compound, Compound);
        Bind(btn_CompoundMask, SkipCompound);
        Bind(btn_Use, () => Use(useOnceCount));
        Bind(btn_UseOne, () =>
        {
            if (Chosen?.GoodsType == BagItems.BarrageCard)
                UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
            else
                Use(1);
        });
        Bind(btn_NotUse, static () => UIHelper.Toast("upgrade_version"));
        comboWidget.Check = CanSend;
        comboWidget.OnComboClick = OnCombo;
        comboWidget.OnNotComboClick = () =>
        {
            Bag.ClearComboData();
            Send();
            CloseUIForm();
        };
        comboWidget.OnTimeOut = static () => Bag.combo = 0;
    }

    protected override void RegisterEvents()
    {
        Hear(EventEnum.OnCurrentReceiveUserChanged, RefreshReceiver);
        Hear(Gifts.countedReceivers, _ => ShowTotal());
        Hear(EventManager.Inst.OnMicUp, user => GiftSending.NoteSeated(user, comboWidget.Node));
        Hear<TutorialStepConfig>(EventEnum.TutorialStepNext, step =>
        {
            if (step.Id == LastStep)
                CloseUIForm();
        });
        Hear(EventManager.Inst.OnBagGoodsRefresh, Refresh);
    }

    // Opening

    public void Display(string? arg)
    {
        (focusID, m_FirstOrientation, isPlayingCompoundEffect, compoundResult) = (-1, true, false, null);
        Bag.currentSelectItem = null;
        m_CRGiftsGuysPanel.Node.SetActive(false);
        counts.Node.SetActive(false);
        btn_CompoundMask.Node.SetActive(false);
        m_OperationType.Node.SetActive(false);
        m_Empty.SetActive(false);
        foreach (var cell in Cells)
            cell.ShowFocus(false);
        Bag.isInGuide = arg == Guide;
        complete = Bag.isInGuide ? static () => TutorialController.Inst.StartTutorial(TutorialEnum.Bag) : RememberOpening;
        Gifts.AutoSetIfNullReceiveUser(isOpening: true);
        RefreshReceiver();
        comboWidget.Init(Bag.combo, Bag.comboTimestamp, Bag.sendCount, Bag.comboKey1, Bag.comboKey2);
        BagLogic.Inst.RequestBag();
        Every(Minute, Minute, FollowTime);
    }

    /// <summary>Some things end. What has ended while he looks is no longer there, and the others say how long they last.</summary>
    void FollowTime()
    {
        if (Bag.ToValueList().Exists(static item => item.ExpireAt > 0 && item.ExpireAt <= TimeHelper.ServerSeconds))
            BagLogic.Inst.RequestBag();
        else
            Refresh();
    }

    static void RememberOpening() => PlayerPrefsUtil.SetBoolWithID($"{Opened}{PlayerData.Inst.id}", true, Separator);

    /// <summary>While pieces become one, he sees at once what it is instead; a list that is open goes first.</summary>
    public override bool GoBack()
    {
        if (isPlayingCompoundEffect)
            SkipCompound();
        else if (Array.Find([counts.Node, m_CRGiftsGuysPanel.Node], WindowMotion.IsShown) is { } open)
            WindowMotion.Show(open, false);
        else
            return base.GoBack();
        return true;
    }

    protected override void BeforeHide()
    {
        BagLogic.Inst.ClearNew();
        guided = -1;
        if (!UIManager.Inst.ExistUI(UIDataMgr.UICRGifts) && UIManager.Inst.ExistUI(UIDataMgr.UIGiftHeat))
            UIManager.Inst.CloseUIForms(UIDataMgr.UIGiftHeat);
    }

    // The things

    void Refresh()
    {
        if (isPlayingCompoundEffect)
            return;
        Gifts.AutoSetIfNullReceiveUser();
        m_Empty.SetActive(Bag.count == 0);
        m_Content.SetActive(Bag.count > 0);
        if (Bag.count == 0)
            return;
        if (Bag.isInGuide)
            focusID = guided = Bag.GetFirstGuideItem()?.id ?? -1;
        if (!m_FirstOrientation && Chosen == null)
            focusID = -1;
        var places = m_FirstOrientation ? [] : Places();
        view.Refresh();
        MoveUp(places);
        if (m_FirstOrientation)
            FocusFirst();
        else if (Chosen != null)
            ShowOperations(Chosen);
        else
            WindowMotion.Show(m_OperationType.Node, false);
    }

    IEnumerable<BagObjectShow> Cells => view.Node.GetComponentsInChildren<BagObjectShow>();

    /// <summary>Where each thing is seen now.</summary>
    Dictionary<long, Vector2> Places()
    {
        Dictionary<long, Vector2> places = [];
        foreach (var cell in Cells)
        {
            places[cell.Item!.id] = cell.Node.Position;
            cell.Node.KillTweens(complete: true);
        }
        return places;
    }

    /// <summary>When a thing is used up, those behind it glide up. Whoever comes to another row appears there, and doesn't fly over the others.</summary>
    void MoveUp(Dictionary<long, Vector2> places)
    {
        foreach (var cell in Cells)
        {
            if (!places.TryGetValue(cell.Item!.id, out var old) || old == cell.Node.Position)
                continue;
            if (Math.Abs(old.Y - cell.Node.Position.Y) > cell.Node.Size.Y / 2)
            {
                cell.Node.Scale = default;
                cell.Node.ScaleTo(1, WindowMotion.EnterTime).With(Eases.OutCubic);
                continue;
            }
            var place = cell.Node.AnchoredPosition;
            cell.Node.Position = old;
            cell.Node.MoveTo(place, WindowMotion.EnterTime).With(Eases.OutCubic);
        }
    }

    /// <summary>The row with something new in it, or else the first one.</summary>
    void FocusFirst()
    {
        m_FirstOrientation = false;
        var place = Bag.isInGuide ? Bag.IndexOf(focusID) : Bag.GetKeys.ToList().FindIndex(IsNew);
        var row = Math.Max(0, place) / InRow;
        view.MoveTo(row);
        if (view.ShownItem(row)?.Node.GetComponentsInChildren<BagObjectShow>().ToArray() is { } cells)
            OnCellClick(cells[Bag.isInGuide ? Math.Max(0, place) % InRow : 0]);
        Bag.isInGuide = false;
    }

    static bool IsNew(long id) => Bag.uncheckKeyChain.Contains(entry => entry.Id == id);

    void OnCellClick(BagObjectShow cell)
    {
        if (cell.Item is not { } item)
            return;
        (currentBagObjectShow, focusID, m_FirstOrientation) = (cell, item.id, m_FirstOrientation && Bag.isInGuide);
        BagLogic.Inst.SetCurrentSelect(item.id);
        foreach (var other in Cells)
            other.ShowFocus(other == cell);
        comboWidget.CheckState(item.id, Gifts.m_sendToUser?.GetUserId() ?? 0);
        comboWidget.canCombo = item.PropConf?.Continuation == 1;
        SetSendCount(item.Kind == BagObjectType.Gift && comboWidget.isComboing ? Bag.sendCount : 1);
        SetUseCount(1);
        ShowOperations(item);
        if (item.GoodsType == BagItems.BarrageCard && !RoomData.roomCanSendBarrage)
            UIManager.Inst.ToastByID("room_no_send_barrage", ToastDelayType.LongDelay);
        if (!string.IsNullOrEmpty(item.Desc) && !TutorialController.Inst.InTheTutorial)
            selectGiftTips.RefreshTips(cell.Node, item.Desc);
    }

    void ShowOperations(GoodsItem item)
    {
        WindowMotion.Show(m_OperationType.Node, true);
        var (isOther, operation) = BagLogic.OtherOperationType(item.GoodsType);
        m_OperationType.Show(isOther ? operation : Enum.IsDefined(item.Kind) ? (int)item.Kind : NotYet);
        if (item.Kind != BagObjectType.Piece)
            return;
        pieceIcon.LoadUrl(item.ImgUrl);
        pieceCount.Content = $"{item.Num} / {item.NeedCount}";
        pieceBar.FillAmount = item.NeedCount == 0 ? 0 : Math.Min(1, (float)item.Num / item.NeedCount);
        btn_Compound.GetComponent<Image>()!.Style = item.Num < item.NeedCount ? "btn grey" : "btn purple";
    }

    // How many

    void ChooseCount(Action<int> set)
    {
        counts.OnChoose = set;
        WindowMotion.Show(counts.Node, true);
    }

    void SetSendCount(int number)
    {
        sendOnceCount = comboWidget.comboBasicNumber = number;
        sendCount.Content = $"×{number}";
        ShowTotal();
    }

    /// <summary>Everybody on the seats gets as many, so more leave the backpack than he has chosen.</summary>
    void ShowTotal()
    {
        total.SetActive(Pieces > sendOnceCount);
        text_total.Content = $"{Pieces:N0}";
    }

    void SetUseCount(int number)
    {
        useOnceCount = number;
        useCount.Content = $"×{number}";
    }

    /// <summary>He sees nothing of it until the answer has come, and whoever taps again would use up one more.</summary>
    void Use(int number)
    {
        if (Chosen is { } item)
            BagLogic.Inst.UseItem(item.id, number, item.GoodsType, item.Protocol, btn_Use.AwaitAnswer() + btn_UseOne.AwaitAnswer());
    }

    // Giving

    void RefreshReceiver()
    {
        var user = Gifts.m_sendToUser;
        CRGuysItem.Show(user, avatar, all, text_name, width: 250);
        ShowTotal();
        if (Chosen != null)
            comboWidget.CheckState(Chosen.id, user?.GetUserId() ?? 0);
    }

    bool CanSend()
    {
        if (Chosen is not { } item || !BagLogic.Inst.CheckNum(item.id, Pieces))
            return false;
        if (Gifts.m_sendToUser == null)
        {
            UIHelper.Toast("cr_nogiftuser");
            return false;
        }
        if (!PlayerData.Inst.IsTourist)
            return true;
        CloseUIForm();
        GuestWish.Inst.AskToLink(GuestWish.ToGive, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null));
        return false;
    }

    void OnCombo(int combo, int pieces)
    {
        (Bag.combo, Bag.comboTimestamp) = (combo, TimeHelper.ServerMilliseconds);
        if (combo == 1)
        {
            comboWidget.comboKey = Bag.comboKey1 = Chosen!.id;
            comboWidget.comboKey2 = Bag.comboKey2 = Gifts.m_sendToUser!.GetUserId();
            Bag.sendCount = sendOnceCount;
        }
        Send();
    }

    void Send()
    {
        if (Chosen is { } item)
            BagLogic.Inst.SendGift(item, sendOnceCount);
    }

    // Pieces

    void Compound()
    {
        if (Chosen is not { } item || isPlayingCompoundEffect)
            return;
        if (item.Num < item.NeedCount)
        {
            UIHelper.ToastStr(TextFormat.Fill(LocalizationManager.GetLocalizationToastData("bag_compound_error_2"), item.NeedCount));
            return;
        }
        isPlayingCompoundEffect = true;
        btn_CompoundMask.Node.SetActive(true);
        currentBagObjectShow.Alive()?.PlayCompound();
        var type = item.GoodsType;
        BagLogic.Inst.Compound(item.id, 1, type, made =>
        {
            if (made is not { } thing)
            {
                StopCompound();
                return;
            }
            compoundResult = () => ShowCompondGet(thing.Id, thing.Url, type);
            if (btn_CompoundMask.Node.ActiveSelf)
                After(CompoundTime, SkipCompound);
            else
                SkipCompound();
        });
    }

    void SkipCompound()
    {
        CancelScheduled(nameof(SkipCompound));
        StopCompound();
        var show = compoundResult;
        compoundResult = null;
        show?.Invoke();
    }

    void StopCompound()
    {
        isPlayingCompoundEffect = false;
        btn_CompoundMask.Node.SetActive(false);
        Refresh();
    }

    void ShowCompondGet(long linkId, string linkUrl, int goodstype)
    {
        CloseUIForm();
        var (words, below, button, then) = goodstype switch
        {
            BagItems.CarPieces => ("bag_get_car1", "bag_get_car2", "bag_get_car3", (Action?)(() =>
            {
                RoomLogic.Inst.LogicData.SelectedCar = linkId;
                UIManager.Inst.ShowUIForms(UIDataMgr.UICRDecorateCenter, (int)UICRDecorateCenter.DecorateType.Vehicle);
            }
            )),
            BagItems.RipplePieces => ("got_mic_ripple", null, "ok", () =>
            {
                MicRippleLogic.Inst.LogicData.selectMicRipple.Value = linkId;
                UIManager.Inst.ShowUIForms(UIDataMgr.UICRDecorateCenter, (int)UICRDecorateCenter.DecorateType.MicRipple);
            }
            ),
            BagItems.RoomFramePieces => ("got_room_frame", null, "ok", () =>
            {
                RoomLogic.Inst.LogicData.SelectedFrame = linkId;
                UIManager.Inst.ShowUIForms(UIDataMgr.UICRRoomDecorateCenter, (int)UICRRoomDecorateCenter.DecorateType.RoomFrame);
            }
            ),
            _ => ("headframe_get", (string?)null, "ok", null),
        };
        var isFrame = goodstype == BagItems.HeadFramePieces;
        if (isFrame)
            SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Fetch_All, 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
        {
            content = words,
            bottom_content = below,
            btnNameOK = button,
            ButtonOK = then,
            items = [new GetObjectItem { assetType = isFrame ? LocalAssetType.HeadFrame : LocalAssetType.URL, id = (int)linkId, url = linkUrl, num = 1 }],
        });
    }
}
