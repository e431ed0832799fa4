using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>The shop of backgrounds, and those that the owner of a room has already.</summary>
public sealed class UIBackgroundList : PopupUIBase
{
    [Bind] readonly Panel_Shop m_PanelShop = null!;
    [Bind] readonly Panel_Mine m_PanelMine = null!;
    [Bind] readonly Panel_Preview m_PanelPreview = null!;
    [Bind] readonly TabGroup tabs = null!;
    [Bind] readonly Button btn_NetworkRefresh = null!;
    [Bind] readonly Node Tips_NetworkAbnormal = null!;
    [Bind("Diamond")] readonly RollingMoney diamonds = null!;
    [Bind("Diamond/btn_add")] readonly Button more = null!;

    /// <summary>Before that its tabs only take their places.</summary>
    bool isShown;

    static BackgroundLogic Logic => BackgroundLogic.Inst;

    protected override void InitComponent()
    {
        Bind(btn_NetworkRefresh, AskAgain);
        Bind(more, () => UIManager.Inst.GoToStore(MoneyType.DIAMOND));
        tabs.OnValueChanged.Add(_ =>
        {
            if (isShown)
                AskAgain();
        });
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnBackgroundShopRefresh, Refresh);
        Hear(EventManager.Inst.OnBackgroundsRefresh, OnBackgroundsRefresh);
        Hear(EventManager.Inst.OnBuyBackgroundCallBack, OnBuyBackgroundCallBack);
        Hear(EventManager.Inst.OnBackgroundSkinItemClick, OnSkinItemClick);
        Hear(EventManager.Inst.OnReconnectBoxShow, CloseQuestion);
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
        Hear(Logic.RequestShopError, ShowFailure);
        Hear(Logic.RequestMineError, ShowFailure);
    }

    static void CloseQuestion()
    {
        MoneyBase.CloseQuestion();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMsgBox);
    }

    void ShowMoney(long gold, long diamond) => diamonds.Show(diamond);

    protected override void UpdateInfo()
    {
        isShown = true;
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
    }

    protected override void Ask()
    {
        Tips_NetworkAbnormal.SetActive(false);
        Logic.RequestMineBackground();
        Logic.RequestBackgroundShop(0);
    }

    void ShowFailure() => Tips_NetworkAbnormal.SetActive(true);

    void Refresh()
    {
        Tips_NetworkAbnormal.SetActive(false);
        m_PanelShop.Refresh();
    }

    void OnBackgroundsRefresh()
    {
        Tips_NetworkAbnormal.SetActive(false);
        m_PanelMine.Refresh();
    }

    void OnSkinItemClick(long id)
    {
        if (Logic.LogicData.SetElement(Logic.LogicData.Get(id)))
            WindowMotion.Show(m_PanelPreview.Node, true);
    }

    void OnBuyBackgroundCallBack(RespBuyRoomBackground? reply)
    {
        if (reply == null)
            return;
        if (reply.Succ != BackgroundLogic.Done)
        {
            UIManager.Inst.MakeSpecifyToast("buy_error");
            return;
        }
        m_PanelPreview.Close();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
        {
            content = "bg_buy_obtain",
            btnNameOK = "bg_set_room",
            url = Logic.LogicData.Get(reply.BackgroundId)?.smallUrl,
            ButtonOK = () => tabs.index = 1,
        });
        Logic.RequestBackgroundShop(0);
        Logic.RequestMineBackground();
    }
}

/// <summary>What is for sale, three in a row.</summary>
public sealed class Panel_Shop : Component
{
    const int rowItemNumber = 3;

    [Bind] readonly List view = null!;

    static ChatBackgroundData Data => BackgroundLogic.Inst.LogicData;

    static int Rows => (Data.count + rowItemNumber - 1) / rowItemNumber;

    protected override void OnCreated()
    {
        view.Init(0, static row => string.Join(' ', In(row).Select(static goods => goods?.id)), MakeRow);
    }

    public void Refresh()
    {
        view.Refresh(Rows + 1);
    }

    static IEnumerable<ChatBackgroundSkinGoods?> In(int row) => Enumerable.Range(row * rowItemNumber, rowItemNumber).Select(Data.Get);

    /// <summary>Behind the last ones it is said where there are more.</summary>
    static ListItem? MakeRow(List list, int row)
    {
        if (row == Rows)
            return list.NewItem("hint");
        var item = list.NewItem("BackgroundItem1");
        foreach (var (column, cell) in (item?.Node.Children ?? []).Index())
            cell.GetComponent<BackgroundSkinItem>()!.Show(Data.Get(row * rowItemNumber + column));
        return item;
    }
}

/// <summary>A background in the shop.</summary>
public sealed class BackgroundSkinItem : Component
{
    [Bind] readonly Image img_icon = null!;
    [Bind] readonly Text text_name = null!;
    [Bind] readonly Node moves = null!;
    [Bind] readonly Node img_tag_time = null!;
    [Bind("img_tag_time/days")] readonly Text days = null!;
    [Bind] readonly Node sale = null!;
    [Bind("sale/percent")] readonly Text percent = null!;
    [Bind] readonly Node coin = null!;
    [Bind] readonly Node gem = null!;
    [Bind] readonly Text price = null!;

    ChatBackgroundSkinGoods? goods;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => EventManager.Inst.OnBackgroundSkinItemClick.Invoke(goods!.id));

    public void Show(ChatBackgroundSkinGoods? shown)
    {
        goods = shown;
        Node.SetActive(shown != null);
        if (shown == null)
            return;
        text_name.Content = shown.name;
        img_icon.Sprite = null;
        img_icon.LoadInPlace(shown.smallUrl, ResEnum.RoomPic);
        moves.SetActive(shown.isAnimation);
        img_tag_time.SetActive(shown.isTimeLimit);
        days.Content = shown.UsableTimeString;
        sale.SetActive(shown.isDiscount && !shown.owned);
        percent.Content = shown.price > 0 ? $"−{100 - 100 * shown.discountPrice / shown.price}%" : "";
        coin.SetActive(shown.isDeal && !shown.owned && shown.balnaceType == SampleCurrencyBalanceType.Coin);
        gem.SetActive(shown.isDeal && !shown.owned && shown.balnaceType == SampleCurrencyBalanceType.Diamond);
        price.Content = shown.owned ? LocalizationManager.GetLocalizationData("bg_owned") : shown.isDeal ? $"{shown.payPrice:N0}" : Royal(shown);
    }

    public static string Royal(ChatBackgroundSkinGoods goods) => TextFormat.Fill(LocalizationManager.GetLocalizationData("bg_royal"), goods.needNobleLevel);
}

/// <summary>The player's own.</summary>
public sealed class Panel_Mine : Component
{
    const int rowItemNumber = 3;

    [Bind] readonly List view = null!;

    protected override void OnCreated()
    {
        view.Tiles(rowItemNumber, static () => BackgroundLogic.Inst.LogicData.mineChatBackground, static skin => skin.data.Id,
            static (MyBackgroundSkinItem cell, ChatBackgroundSkin skin) => cell.Show(skin, Use));
    }

    protected override void OnEnabled() => Hear(EventManager.Inst.OnBackgroundSkinChanged, Draw);

    void Draw(long id) => Refresh();

    public void Refresh() => view.Refresh();

    static void Use(ChatBackgroundSkin skin)
    {
        if (!skin.isLimit || skin.UsableUntilString.Length > 0)
        {
            BackgroundLogic.Inst.UseSkin(skin.data);
            return;
        }
        if (skin.isRoyal)
            BackgroundLogic.TellRoyalLevel(skin.royalLevel);
        else
            UIHelper.Toast("room_bg_expired");
        BackgroundLogic.Inst.RequestMineBackground();
    }
}

/// <summary>One of them.</summary>
public sealed class MyBackgroundSkinItem : Component
{
    [Bind] readonly Image img_icon = null!;
    [Bind] readonly Node classic = null!;
    [Bind] readonly Text text_name = null!;
    [Bind] readonly Button btn_Use = null!;
    [Bind] readonly Node btn_Useing = null!;
    [Bind] readonly Node TimeLimit = null!;
    [Bind("TimeLimit/Text")] readonly Text until = null!;

    ChatBackgroundSkin? skin;
    Action<ChatBackgroundSkin>? OnUse;

    protected override void OnCreated() => btn_Use.onClick.Add(() => OnUse?.Invoke(skin!));

    public void Show(ChatBackgroundSkin shown, Action<ChatBackgroundSkin> onUse)
    {
        (skin, OnUse) = (shown, onUse);
        var isUsed = shown.data.Id == BackgroundLogic.Inst.LogicData.usingID;
        GetComponent<Image>()!.Style = isUsed ? "card used" : "card";
        text_name.Content = shown.data.Name;
        btn_Use.Node.SetActive(!isUsed);
        btn_Useing.SetActive(isUsed);
        until.Content = shown.UsableUntilString;
        TimeLimit.SetActive(shown.isLimit && until.Content.Length > 0);
        classic.SetActive(shown.data.Id == 0);
        img_icon.Node.SetActive(shown.data.Id != 0);
        img_icon.Sprite = null;
        if (shown.data.Id != 0)
            img_icon.LoadInPlace(shown.data.SmallUrl, ResEnum.RoomPic);
    }
}
