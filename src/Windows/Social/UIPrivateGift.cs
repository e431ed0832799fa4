using ChatRoom;
using PelmarStore;
using Vorna.Engine;
using Web;

namespace Vorna;

/// <summary>Gifts for the partner of the open conversation.</summary>
public sealed class UIPrivateGift : MovePopup
{
    const int PerRow = 4, Recent = 0, All = 1;

    [Bind] readonly Button btn_send = null!;
    [Bind] readonly Button btn_money = null!;
    [Bind] readonly Node counts = null!;
    [Bind] readonly Button tabRecent = null!;
    [Bind] readonly Button tabAll = null!;
    [Bind] readonly Image ascendingImgae = null!;
    [Bind] readonly Image descendingImgae = null!;
    [Bind("pages")] readonly ScrollPage scroll_page = null!;
    [Bind] readonly List all_gift_view = null!;
    [Bind] readonly Node common_gifts = null!;
    [Bind] readonly Node common_empty = null!;
    [Bind] readonly MoneyShow money_show = null!;
    [Bind] readonly Text text_total = null!;
    [Bind] readonly Image total_money = null!;
    [Bind] readonly SelectGiftTips tips = null!;
    [Bind("film")] readonly GiftVideoPlayer videoPlayer = null!;

    static readonly int[] numbers = [1, 9, 19, 99, 199];

    List<Prop> props = [];
    int currentGiftTabIndex = All;

    static PrivateChatGiftManager Gifts => PrivateChatGiftManager.Inst;

    protected override void InitComponent()
    {
        all_gift_view.Tiles(PerRow, () => props, static gift => gift.Id, static (GiftItem cell, Prop gift) => cell.Show(gift));
        ShowRecent([]);
        for (var place = 0; place < numbers.Length; place++)
        {
            var number = numbers[place];
            counts[place].GetComponent<Button>()!.onClick.Add(() => Gifts.SetGiftNum(number));
            counts[place].Find("Text")!.GetComponent<Text>()!.Content = $"×{number}";
        }
        AddClick(btn_send, Send);
        AddClick(btn_money, () => UIManager.Inst.GoToStore(Gifts.cur_select_prop?.GiftType == 1 ? MoneyType.GOLD : MoneyType.DIAMOND));
        AddClick(tabRecent, () => OnTab(Recent));
        AddClick(tabAll, () => OnTab(All));
        scroll_page.OnPageChanged = (_, page) =>
        {
            if (page != currentGiftTabIndex)
                ShowTab(page);
        };
    }

    protected override void RegisterEvents()
    {
        Hear<int>(EventEnum.OnPrivateGiftNumChanged, _ => ShowCost());
        Hear<Prop>(EventEnum.OnPrivateGiftSelect, OnSelect);
        Hear<List<Prop>>(EventEnum.OnPrivateGiftOrderChanged, ShowOrder);
        Hear<List<Prop>>(EventEnum.OnGetPrivatePropList, Fill);
    }

    /// <summary>It comes with what is known, on the side where it stays.</summary>
    protected override void UpdateInfo()
    {
        Gifts.BeginFor(HallData.Inst.lastPrivateChatPlayer?.idx ?? 0);
        currentGiftTabIndex = Gifts.HasSent ? Recent : All;
        Fill(Gifts.Ordered ?? []);
        // Nobody gives what he doesn't see.
        all_gift_view.Reveal(Math.Max(0, props.FindIndex(static gift => gift.Id == Gifts.cur_select_prop?.Id)) / PerRow);
        Gifts.GetPrivatePropList();
    }

    void Fill(List<Prop> list)
    {
        ShowOrder(list);
        ShowTab(Gifts.GetCommonGift() is { Count: 0 } ? All : currentGiftTabIndex);
        scroll_page.LocatePage(currentGiftTabIndex);
    }

    void ShowOrder(List<Prop> list)
    {
        props = list;
        all_gift_view.Refresh();
        ascendingImgae.Node.GetOrAddComponent<AlphaGroup>().Alpha = Gifts.Order == GiftOrderType.Ascending ? 1 : 0.45f;
        descendingImgae.Node.GetOrAddComponent<AlphaGroup>().Alpha = Gifts.Order == GiftOrderType.Descending ? 1 : 0.45f;
    }

    /// <summary>Tapping the list of all gifts again changes its order.</summary>
    void OnTab(int tab)
    {
        if (tab == All && currentGiftTabIndex == All)
        {
            Gifts.SetNextOrder();
            return;
        }
        ShowTab(tab);
        scroll_page.MoveToPage(tab);
    }

    void ShowTab(int tab)
    {
        currentGiftTabIndex = tab;
        tabRecent.GetComponent<Image>()!.Style = tab == Recent ? "chip on" : "chip";
        tabAll.GetComponent<Image>()!.Style = tab == All ? "chip on" : "chip";
        tabRecent.Node.Find("Text")!.GetComponent<Text>()!.Color = tab == Recent ? SkiaSharp.SKColors.White : SkiaSharp.SKColor.Parse("#0A2F4B");
        tabAll.Node.Find("Text")!.GetComponent<Text>()!.Color = tab == All ? SkiaSharp.SKColors.White : SkiaSharp.SKColor.Parse("#0A2F4B");
        var recent = Gifts.GetCommonGift();
        ShowRecent(recent ?? []);
        common_empty.SetActive(recent is { Count: 0 });
        SelectAgain(tab == Recent ? recent ?? [] : props);
    }

    void ShowRecent(List<Prop> recent) =>
        common_gifts.ShowRows([.. recent.Take(common_gifts.Children.Count)], static (cell, gift) => cell.GetComponent<GiftItem>()!.Show(gift));

    void SelectAgain(List<Prop> list)
    {
        if (list.Count == 0)
            return;
        Gifts.SelectProp(list.Find(static gift => gift.Id == Gifts.cur_select_prop?.Id) ?? list[0]);
    }

    void OnSelect(Prop gift)
    {
        ShowCost();
        if (CellOf(gift) is not { } cell)
            return;
        cell.PlayFilm(videoPlayer);
        if (!string.IsNullOrEmpty(gift.Desc))
            tips.RefreshTips(cell.Node, gift.Desc);
    }

    /// <summary>The page that is shown has it, unless it has been moved out of sight.</summary>
    GiftItem? CellOf(Prop gift) => (currentGiftTabIndex == Recent ? common_gifts : all_gift_view.Node).All()
        .Select(static node => node.GetComponent<GiftItem>()).FirstOrDefault(cell => cell is { Node.ActiveInHierarchy: true } && cell.GiftId == gift.Id);

    void ShowCost()
    {
        var gift = Gifts.cur_select_prop;
        btn_send.About = gift?.Id;
        money_show.Show(gift?.GiftType == 1 ? MoneyType.GOLD : MoneyType.DIAMOND);
        text_total.Content = $"{(long)(gift?.Price ?? 0) * Gifts.num:N0}";
        total_money.Sprite = Pictures.Load(gift?.GiftType == 1 ? "Textures/Look/coin" : "Textures/Look/gem");
        for (var place = 0; place < numbers.Length; place++)
        {
            var isChosen = numbers[place] == Gifts.num;
            counts[place].GetComponent<Image>()!.Style = isChosen ? "chip on" : "chip";
            counts[place].Find("Text")!.GetComponent<Text>()!.Color = isChosen ? SkiaSharp.SKColors.White : SkiaSharp.SKColor.Parse("#0A2F4B");
        }
    }

    void Send()
    {
        if (PlayerData.Inst.IsTourist)
        {
            DestroyUIForm();
            GuestWish.Inst.AskToLink(GuestWish.ToGive, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateGift));
            return;
        }
        if (Gifts.cur_select_prop is not { } gift || Gifts.num <= 0)
            return;
        if (gift.GiftType is 0 or 1 && !PlayerData.Inst.CostMoney(gift.GiftType == 1 ? MoneyType.GOLD : MoneyType.DIAMOND, (long)gift.Price * Gifts.num, LackCurrencyTip.MsgBox, DestroyUIForm))
        {
            tips.Hide();
            return;
        }
        Gifts.SendGift();
        DestroyUIForm();
    }
}

/// <summary>A gift to choose.</summary>
public sealed class GiftItem : BaseBehaviour
{
    const float Pulse = 0.8f, PulseTime = 1;

    [Bind] readonly Text gift_name = null!;
    [Bind] readonly Node img_selected = null!;
    [Bind] readonly Image icon = null!;
    [Bind] readonly Node defalut_icon = null!;
    [Bind] readonly Image money = null!;
    [Bind] readonly Text price = null!;

    Prop? prop;

    public long GiftId => prop?.Id ?? 0;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => PrivateChatGiftManager.Inst.SelectProp(prop!));

    protected override void OnEnabled()
    {
        Hear<Prop>(EventEnum.OnPrivateGiftSelect, ShowSelection);
        ShowSelection(PrivateChatGiftManager.Inst.cur_select_prop);
    }

    /// <summary>In small, over its picture.</summary>
    public void PlayFilm(GiftVideoPlayer film) => film.Play(prop!, Node, isCovered => icon.Enabled = !isCovered);

    public void Show(Prop gift)
    {
        if (gift.Id != prop?.Id)
            Node.GetComponentInChildren<GiftVideoPlayer>(true)?.Stop();
        prop = gift;
        gift_name.Content = Text.Literal(gift.Name ?? "");
        money.Sprite = Pictures.Load(gift.GiftType == 1 ? "Textures/Look/coin" : "Textures/Look/gem");
        price.Content = $"{gift.Price:N0}";
        defalut_icon.SetActive(true);
        icon.Hide();
        icon.LoadUrl(gift.Icon, onFinish: isThere => defalut_icon.SetActive(!isThere));
        ShowSelection(PrivateChatGiftManager.Inst.cur_select_prop);
    }

    void ShowSelection(Prop? chosen)
    {
        var isChosen = prop != null && chosen?.Id == prop.Id;
        if (img_selected.ActiveSelf == isChosen)
            return;
        img_selected.SetActive(isChosen);
        icon.Node.KillTweens();
        icon.Node.Scale = System.Numerics.Vector2.One;
        if (isChosen)
            icon.Node.ScaleTo(Pulse, PulseTime).With(Eases.InOutSine).Pulse();
    }
}

/// <summary>How much the player has of what the chosen gift costs.</summary>
public sealed class MoneyShow : Component
{
    [Bind] readonly Image picture = null!;
    [Bind] readonly Text text = null!;

    bool isCoin;

    protected override void OnEnabled() => Hear(EventManager.Inst.moneyChanged, (_, _) => Show());

    public void Show(MoneyType type)
    {
        isCoin = type == MoneyType.GOLD;
        Show();
    }

    void Show()
    {
        picture.Sprite = Pictures.Load(isCoin ? "Textures/Look/coin" : "Textures/Look/gem");
        text.Content = $"{(isCoin ? PlayerData.Inst.gold : PlayerData.Inst.diamond):N0}";
    }
}
