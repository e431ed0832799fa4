using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>One background after the other, large. It can be tried on behind empty seats, and bought.</summary>
public sealed class Panel_Preview : Component
{
    [Bind] readonly BackgroundGoodsProviewItem item = null!;
    [Bind] readonly Button bg_close = null!;
    [Bind] readonly Button btn_shut = null!;
    [Bind] readonly Button btn_left = null!;
    [Bind] readonly Button btn_right = null!;
    [Bind] readonly Button Panel_test_equipment = null!;
    [Bind] readonly Image img_TestEquipment = null!;
    [Bind("testFilm")] readonly MediaPlayerDisplay testFilm = null!;
    [Bind] readonly Node seats = null!;
    [Bind] readonly Node Settlement = null!;

    static ChatBackgroundData Data => BackgroundLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        bg_close.onClick.Add(Close);
        btn_shut.onClick.Add(Close);
        btn_left.onClick.Add(() => ImageMoveNext(false));
        btn_right.onClick.Add(() => ImageMoveNext(true));
        Panel_test_equipment.onClick.Add(() => WindowMotion.Show(Panel_test_equipment.Node, false));
        seats.ShowRows(Enumerable.Range(1, 8).ToList(), static (_, _) => { });
        (item.OnPurchase, item.OnTestEquipment) = (Purchase, TestEquipment);
    }

    protected override void OnEnabled()
    {
        Settlement.SetActive(false);
        Panel_test_equipment.Node.SetActive(false);
        Show();
    }

    public void Close() => WindowMotion.Show(Node, false);

    void Show()
    {
        btn_left.Node.SetActive(!Data.IsStart);
        btn_right.Node.SetActive(!Data.IsEnd);
        item.Refresh(Data.Current);
    }

    void ImageMoveNext(bool next)
    {
        if (next ? Data.MoveNext() : Data.MoveLast())
            Show();
    }

    void TestEquipment(Sprite? picture, ChatBackgroundSkinGoods goods)
    {
        img_TestEquipment.Sprite = picture;
        testFilm.Node.SetActive(goods.isAnimation);
        WindowMotion.Show(Panel_test_equipment.Node, true);
        if (goods.isAnimation)
            testFilm.Play($"10{goods.id}");
    }

    /// <summary>Asks for it once more: its price may be another one by now.</summary>
    void Purchase(ChatBackgroundSkinGoods goods) => BackgroundLogic.Inst.RequestBackgroundShop(goods.id, this.WhileOpen<bool>(_ =>
    {
        if (Data.Get(goods.id) is not { availableOverdue: false, isDeal: true } now)
        {
            UIHelper.ShowUIConfirmSelect("bg_not_available", Close, MsgValueFrom.Normal);
            BackgroundLogic.Inst.RequestBackgroundShop(0);
            return;
        }
        PlayerData.Inst.wallet.Pay(now, () =>
        {
            if (!now.availableOverdue)
            {
                Pay(now);
                return;
            }
            // The sale has ended while he thought about it.
            PlayerData.Inst.wallet.Forget(now.id);
            Purchase(now);
        }, null);
    }));

    void Pay(ChatBackgroundSkinGoods goods)
    {
        Settlement.SetActive(true);
        BackgroundLogic.BuyRoomBackground(goods.id, reply =>
        {
            if (reply?.Succ == BackgroundLogic.Done)
                PlayerData.Inst.wallet.SettleAccounts(goods.id);
            else
                PlayerData.Inst.wallet.Forget(goods.id);
            if (!IsDestroyed)
                Settlement.SetActive(false);
            EventManager.Inst.OnBuyBackgroundCallBack.Invoke(reply!);
        });
    }
}

/// <summary>The one that is shown, and what can be done with it.</summary>
public sealed class BackgroundGoodsProviewItem : Component
{
    /// <summary>Before the shop is asked again.</summary>
    const float Moment = 0.1f;

    [Bind] readonly Image small = null!;
    [Bind] readonly Image img_icon = null!;
    [Bind] readonly MediaPlayerDisplay mediaPlayerDisplay = null!;
    [Bind] readonly Node img_tag_time = null!;
    [Bind("img_tag_time/days")] readonly Text days = null!;
    [Bind] readonly Text text_name = null!;
    [Bind] readonly Node TimeLimint = null!;
    [Bind("TimeLimint/Text")] readonly Text left = null!;
    [Bind] readonly Button btn_equipment = null!;
    [Bind] readonly Button btn_buy = null!;
    [Bind] readonly Button btn_viewAcquisition = null!;
    [Bind] readonly Button btn_notAvailable = null!;
    [Bind] readonly MoneyComponent price = null!;
    [Bind] readonly StoreTags tags = null!;

    ChatBackgroundSkinGoods? goods;

    public Action<ChatBackgroundSkinGoods>? OnPurchase { get; set; }

    public Action<Sprite?, ChatBackgroundSkinGoods>? OnTestEquipment { get; set; }

    protected override void OnCreated()
    {
        btn_buy.onClick.Add(() => OnPurchase?.Invoke(goods!));
        btn_viewAcquisition.onClick.Add(ShowWay);
        btn_equipment.onClick.Add(() =>
        {
            if (img_icon.Sprite != null)
                OnTestEquipment?.Invoke(img_icon.Sprite, goods!);
        });
    }

    public void Refresh(ChatBackgroundSkinGoods? shown)
    {
        goods = shown;
        Node.SetActive(shown != null);
        if (shown == null)
            return;
        text_name.Content = shown.name;
        ShowPicture(shown);
        mediaPlayerDisplay.Node.SetActive(shown.isAnimation);
        if (shown.isAnimation)
            mediaPlayerDisplay.Play($"10{shown.id}");
        img_tag_time.SetActive(shown.isTimeLimit);
        days.Content = shown.UsableTimeString;
        CancelScheduled(nameof(CountDown));
        TimeLimint.SetActive(shown.isBuyTimeLimit);
        if (shown.isBuyTimeLimit)
            CountDown();
        ShowButton(shown);
    }

    /// <summary>Until the large one has come, that of its card is seen.</summary>
    void ShowPicture(ChatBackgroundSkinGoods shown)
    {
        small.LoadUrl(shown.smallUrl);
        img_icon.Sprite = null;
        img_icon.Node.SetActive(false);
        AssetBundleManager.Inst.LoadAssetBundle<TextureBundle>($"{shown.bundleId}", img_icon, bundle =>
        {
            if (bundle.texture != null)
                img_icon.Show(new Sprite(bundle.texture));
        });
    }

    void CountDown()
    {
        TimeLimint.SetActive(!goods!.availableOverdue);
        left.Content = $"{LocalizationManager.GetLocalizationData("bg_time_remaining")} {goods.AvailableUtilString}";
        AfterIfSeen(goods.availableOverdue ? Moment : 1, goods.availableOverdue ? AskAnew : CountDown, nameof(CountDown));
    }

    /// <summary>The sale is over.</summary>
    void AskAnew()
    {
        var id = goods!.id;
        BackgroundLogic.Inst.RequestBackgroundShop(id, _ =>
        {
            if (IsLive && goods?.id == id)
                Refresh(BackgroundLogic.Inst.LogicData.Get(id));
        });
    }

    void ShowButton(ChatBackgroundSkinGoods shown)
    {
        var isFinal = shown.owned && !shown.isTimeLimit;
        btn_buy.Node.SetActive(shown.isDeal && !isFinal);
        btn_viewAcquisition.Node.SetActive(!shown.isDeal && !isFinal && (shown.isNoble || shown.jumpUrl.Length > 0));
        btn_notAvailable.Node.SetActive(!btn_buy.Node.ActiveSelf && !btn_viewAcquisition.Node.ActiveSelf);
        SetText(btn_viewAcquisition, BackgroundSkinItem.Royal(shown));
        SetText(btn_notAvailable, LocalizationManager.GetLocalizationData(isFinal ? "bg_owned" : "bg_not_for_sale"));
        tags.Show(shown.tags);
        if (shown.isFree)
            price.Show(SampleCurrencyBalanceType.Unknown, LocalizationManager.GetLocalizationData("free"));
        else
            price.Show(shown.balnaceType, $"{shown.payPrice:N0}{(shown.isTimeLimit ? $" / {shown.UsableTimeString}" : "")}", shown.isDiscount ? $"{shown.price:N0}" : "");
    }

    static void SetText(Button button, string text) => button.Node.FindBelow("Text")!.GetComponent<Text>()!.Content = text;

    /// <summary>How it is got: by a page that tells it, or by the royal level.</summary>
    void ShowWay()
    {
        if (Uri.TryCreate(goods!.jumpUrl, UriKind.Absolute, out var page) && page.Scheme is "http" or "https")
            UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, goods.jumpUrl);
        else if (goods.isNoble)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(PelmarStore.PrivilegeTab.Royal, goods.needNobleLevel)
            {
                CloseAction = RoomLogic.Inst.LogicData.WhileHere(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBackgroundList)),
            });
            TrackEventManager.TagClickRoom("chat_room_background_click", "100518");
        }
    }
}
