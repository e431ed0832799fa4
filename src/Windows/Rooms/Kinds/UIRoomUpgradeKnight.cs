using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>The palace, which is bought once, and the knight's castle, which is paid for again and again.</summary>
public sealed class UIRoomUpgradeKnight : PopupUIBase
{
    const int Palace = 4, Castle = 5;

    [Bind] readonly Image house = null!;
    [Bind] readonly Toggle btn_auto = null!;
    [Bind] readonly Text autoText = null!;
    [Bind] readonly Node renewal = null!;
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_knight_buy = null!;
    [Bind("btn_knight_buy/text_price")] readonly Text price = null!;
    [Bind("btn_knight_buy/text_time")] readonly Text time = null!;
    [Bind] readonly Text text_timer = null!;
    [Bind] readonly Button btn_upgrade = null!;
    [Bind("btn_upgrade/Diamond/Text")] readonly Text upgradePrice = null!;
    [Bind] readonly Node premierObject = null!;
    [Bind] readonly Node knightObject = null!;
    [Bind] readonly RoomKindFacts royalContent = null!;
    [Bind] readonly RoomKindFacts knightContent = null!;
    [Bind] readonly Text now = null!;
    [Bind] readonly RoomUpgradeLevel permier = null!;
    [Bind] readonly RoomUpgradeLevel knight = null!;
    [Bind] readonly ActiveSceneNodeByIndex buttonTypeActive = null!;
    [Bind] readonly Node condition = null!;
    [Bind] readonly ItemShow[] itemsShowArray = [];
    [Bind("Panel/Diamond")] readonly RollingMoney diamonds = null!;
    [Bind("Panel/Diamond/btn_add")] readonly Button more = null!;

    RespRoomTypeKnightData? data;
    long upgrade_need_diamond;

    /// <summary>The page that the player has turned to himself; no late answer turns it back.</summary>
    int? chosen;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static int CurrentKind => Room.webRoomInfo.Value?.GetRoomType() ?? 1;

    static RoomManage? Kind(int type) => Room.roomTypeInfo.Value?.RoomManageLists.ElementAtOrDefault(type - 1);

    protected override void InitComponent()
    {
        Bind(btn_rule, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightAutoPayRule));
        Bind(btn_knight_buy, Buy);
        Bind(btn_upgrade, () =>
        {
            if (Kind(Palace) is { } palace)
                UIRoomUpgrade.Ask(palace, upgrade_need_diamond, _ => RefreshPremier());
        });
        Bind(more, () => UIManager.Inst.GoToStore(MoneyType.DIAMOND));
        btn_auto.onChanged.Add(_ => AskAutoPay());
        permier.RegisterClick(_ => TurnTo(Palace));
        knight.RegisterClick(_ => TurnTo(Castle));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
        Hear(Room.roomTypeInfo, OnKinds);
    }

    protected override void Ask()
    {
        RoomLogic.Inst.RequestRoomTypeInfo();
        RequestKnight();
    }

    public override void Display()
    {
        base.Display();
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        (chosen, data) = (null, null);
        ShowPage();
    }

    void ShowMoney(long gold, long diamond) => diamonds.Show(diamond);

    void OnKinds(RespRoomTypeInfo? kinds)
    {
        if (premierObject.ActiveSelf)
            RefreshPremier();
        else
            RefreshKnight();
    }

    void RequestKnight() => RoomLogic.Inst.RequestKnight(this.WhileOpen<RespRoomTypeKnightData>(reply =>
    {
        data = reply;
        ShowPage();
    }), false);

    void TurnTo(int page)
    {
        chosen = page;
        ShowPage();
    }

    void ShowPage()
    {
        if ((chosen ?? data?.RoomType ?? CurrentKind) == Castle)
            RefreshKnight();
        else
            RefreshPremier();
    }

    void ShowPage(int kind)
    {
        premierObject.SetActive(kind == Palace);
        knightObject.SetActive(kind == Castle);
        house.Sprite = Pictures.Load($"Textures/Look/house-{kind}");
        foreach (var (tile, type) in new[] { (permier, Palace), (knight, Castle) })
        {
            tile.InitMyRoom(type, CurrentKind == type);
            tile.SelectLevel(kind == type);
        }
    }

    void RefreshPremier()
    {
        ShowPage(Palace);
        var canUpgrade = CurrentKind < Palace;
        btn_upgrade.Node.SetActive(canUpgrade);
        now.Node.SetActive(!canUpgrade);
        now.Content = UIRoomUpgrade.NameOfKind(Math.Max(Palace, CurrentKind));
        if (Kind(Palace) is not { } palace)
            return;
        upgrade_need_diamond = palace.Price - (Kind(CurrentKind)?.Price ?? 0);
        upgradePrice.Content = $"{upgrade_need_diamond:N0}";
        royalContent.Show(palace, canUpgrade ? Kind(CurrentKind) : null, palace.Rank + RoomKindFacts.RankOfRooms);
    }

    void RefreshKnight()
    {
        const int minute = 60;
        ShowPage(Castle);
        if (Kind(Castle) is { } castle)
            knightContent.Show(castle, null, castle.Rank);
        var isRunning = data != null && (data.LeftSec != 0 || CurrentKind == Castle);
        buttonTypeActive.Show(isRunning ? 1 : 0);
        renewal.SetActive(isRunning);
        condition.SetActive(CurrentKind < Palace);
        if (data == null)
            return;
        text_timer.Content = Say("kind_left", data.LeftSec > minute ? THelper.GetTimeStrig(data.LeftSec) : THelper.GetMinuteString(minute));
        price.Content = $"{data.Price:N0}";
        time.Content = LocalizationHelper.ToDayText(data.Days);
        var items = ItemsShowData.Of(data.PropLists);
        foreach (var (place, slot) in itemsShowArray.Index())
            slot.Show(items.ElementAtOrDefault(place));
        RefreshAutoPay(data.AutoPay);
    }

    void RefreshAutoPay(int autoPay)
    {
        btn_auto.SetWithoutEvent(autoPay == 1);
        autoText.Content = Say(autoPay == 1 ? "kinight_auto_on" : "kinight_auto_off");
    }

    /// <summary>The switch moves only once the answer is there.</summary>
    void AskAutoPay()
    {
        var isOn = data?.AutoPay == 1;
        RefreshAutoPay(isOn ? 1 : 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightTips, new KnightTipsData
        {
            content2 = Say(isOn ? "knight_content2" : "knight_content3"),
            buttonYesName = Say(isOn ? "confirm" : "enable"),
            buttonNoName = isOn ? Say("later2") : "",
            OnButtonYesClick = () => AutoPay(!isOn),
        });
    }

    void AutoPay(bool autoPay) => RoomLogic.KnightServiceAutoPay(autoPay, reply =>
    {
        if (IsDestroyed || data == null)
            return;
        data.AutoPay = reply.AutoPay;
        RefreshAutoPay(reply.AutoPay);
    });

    // Buying

    bool Check()
    {
        if (data == null)
            return false;
        if (CurrentKind < Palace)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightTips, new KnightTipsData
            {
                content2 = Say("knight_content7"),
                activeObject = "Error",
                buttonYesName = Say("update_now"),
                OnButtonYesClick = () => TurnTo(Palace),
            });
            return false;
        }
        if (PlayerData.Inst.diamond >= data.Price)
            return true;
        UIHelper.GoToStore(MoneyType.DIAMOND);
        return false;
    }

    void Buy()
    {
        if (!Check())
            return;
        var isAutomatic = false;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightTips, new KnightTipsData
        {
            title = Say("notification"),
            content1 = Say("knight_content8", $"{data!.Price:N0}", data.Days),
            activeObject = "AutoPay",
            activeCallback = part =>
            {
                var toggle = part.GetComponentInChildren<Toggle>(true)!;
                toggle.SetWithoutEvent(false);
                toggle.onChanged.Add(isOn => isAutomatic = isOn);
            },
            buttonYesName = Say("confirm"),
            OnButtonYesClick = () => RoomLogic.Inst.KnightSubscribe(reply =>
            {
                if (reply.Succ != 1)
                    return;
                AutoPay(isAutomatic);
                RoomLogic.ShowPayReward(reply.PropLists);
                chosen = null;
                RequestKnight();
            }),
        });
    }
}

/// <summary>A question or some news about a knight's room. Any of its buttons ends it.</summary>
public sealed class UIKnightTips : PopupUIBase, IOpensWith<KnightTipsData>
{
    [Bind] readonly Node content = null!;
    [Bind("Panel/plate/Title")] readonly Text text_title = null!;
    [Bind] readonly Text text_content1 = null!;
    [Bind] readonly Text text_content2 = null!;
    [Bind] readonly Button btn_yes = null!;
    [Bind] readonly Button btn_no = null!;
    [Bind("btn_yes/Label/Text")] readonly Text yesName = null!;
    [Bind("btn_no/Label/Text")] readonly Text noName = null!;
    [Bind] readonly ItemShow[] items = [];
    [Bind] readonly Node itemObject = null!;

    KnightTipsData? data;

    protected override void InitComponent()
    {
        Bind(btn_yes, () => End(data?.OnButtonYesClick));
        Bind(btn_no, () => End(data?.OnButtonNoClick));
    }

    void End(Action? then)
    {
        CloseUIForm();
        then?.Invoke();
    }

    public void Display(KnightTipsData data)
    {
        this.data = data;
        text_title.Content = data.title.Length > 0 ? data.title : LocalizationManager.GetLocalizationData("notification");
        foreach (var (text, words) in new[] { (text_content1, data.content1), (text_content2, data.content2) })
        {
            text.Node.SetActive(words.Length > 0);
            text.Content = words;
        }
        foreach (var (button, text, words) in new[] { (btn_yes, yesName, data.buttonYesName), (btn_no, noName, data.buttonNoName) })
        {
            button.Node.SetActive(words.Length > 0);
            text.Content = words;
        }
        itemObject.SetActive(data.items.Count > 0);
        foreach (var (place, slot) in items.Index())
            slot.Show(data.items.ElementAtOrDefault(place));
        foreach (var part in new[] { "AutoPay", "Error" })
            content.Find(part)?.SetActive(false);
        if (data.activeObject.Length == 0 || content.Find(data.activeObject) is not { } wanted)
            return;
        wanted.SetActive(true);
        data.activeCallback?.Invoke(wanted);
    }
}

/// <summary>How a knight's room renews itself.</summary>
public sealed class UIKnightAutoPayRule : PopupUIBase;
