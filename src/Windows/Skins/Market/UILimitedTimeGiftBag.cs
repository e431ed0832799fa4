using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Packs with parts of skins, of which the buyer chooses some.</summary>
public sealed class UILimitedTimeGiftBag : FixedUIBase
{
    [Bind("Gold")] readonly RollingMoney gold = null!;
    [Bind("Diamond")] readonly RollingMoney diamond = null!;
    [Bind("Gold/btn_add")] readonly Button moreGold = null!;
    [Bind("Diamond/btn_add")] readonly Button moreDiamonds = null!;
    [Bind("clock/time")] readonly Text m_txtTime = null!;
    [Bind] readonly List packs = null!;

    static TimeLimitedActivitiesData Data => TimeLimitedActivitiesLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        Bind(moreGold, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(MoneyType.GOLD)));
        Bind(moreDiamonds, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null));
        packs.Rows(static () => Data.Packs, static pack => pack.id, static (FragmentGiftBagItem row, SkinGiftPackInfoModel pack, int place) => row.SetInfo(pack, place));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
        Hear(EventManager.Inst.OnShowActivity, ShowPacks);
        Hear(EventManager.Inst.OnItemChange, ShowChoice);
        Hear(EventEnum.IapUpdate, packs.Refresh);
        EachSecond(CountDown);
    }

    protected override void Ask() => TimeLimitedActivitiesLogic.Inst.SendSkinGiftPackConfing();

    public override void Display()
    {
        base.Display();
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        ShowPacks();
        packs.MoveTo(0);
    }

    protected override void RedisplayOnce() => ShowPacks();

    protected override void OnCloseBtnDown()
    {
        Data.ForgetChoices();
        base.OnCloseBtnDown();
    }

    void ShowMoney(long coins, long diamonds)
    {
        gold.Show(coins);
        diamond.Show(diamonds);
    }

    void ShowPacks()
    {
        packs.Refresh();
    }

    void ShowChoice(int pack, int index) => packs.Refresh();

    void CountDown() => m_txtTime.Content = Data.Market is { } market && market.endTimeSpan > TimeHelper.ServerSeconds
        ? TextFormat.Fill(LocalizationManager.GetLocalizationData("end_in_f"), TimeHelper.Timebackward(market.endTimeSpan, false, true, "0"))
        : LocalizationManager.GetLocalizationData(IDSUIDefine.EXPIRED);
}

/// <summary>One of the packs.</summary>
public sealed class FragmentGiftBagItem : BaseBehaviour
{
    const int Free = 0, Coins = 1, Money = 9;

    static readonly string[] styles = ["btn pink", "btn blue", "btn lagoon", "btn purple"];

    [Bind] readonly Text title = null!;
    [Bind] readonly Text limit = null!;
    [Bind] readonly Node skins = null!;
    [Bind] readonly Node about = null!;
    [Bind] readonly Button swap = null!;
    [Bind] readonly Button buy = null!;
    [Bind("buy/row/picture")] readonly Image money = null!;
    [Bind("buy/row/price")] readonly Text price = null!;

    SkinGiftPackInfoModel? m_skin;
    int m_index;

    static TimeLimitedActivitiesLogic Logic => TimeLimitedActivitiesLogic.Inst;

    protected override void OnCreated()
    {
        Bind(buy, OnBuyFragment);
        Bind(swap, () => UIManager.Inst.ShowUIForms(UIDataMgr.UISelectMore, (m_skin!, m_index)));
    }

    public void SetInfo(SkinGiftPackInfoModel pack, int index)
    {
        (m_skin!, m_index) = (pack, index);
        GetComponent<Image>()!.Style = styles[index % styles.Length];
        title.Key = $"piece_pack_{pack.id}";
        buy.About = pack.id;
        limit.Content = pack.limitNum < 1 ? "" : TextFormat.Fill(LocalizationManager.GetLocalizationData(pack.isDaily ? "gift_info8" : "gift_info4"), pack.limitNum - pack.buyNum, pack.limitNum);
        skins.ShowRows(Logic.LogicData.ChoiceOf(pack), static (cell, skin) => FragmentItem.Show(cell, skin));
        about.SetActive(pack.spentType == Free);
        swap.Node.SetActive(pack.detailConfig?.Count > pack.choiceNum);
        buy.Interactable = pack.canBuy;
        buy.GetComponent<Image>()!.Style = !pack.canBuy ? "btn grey" : pack.spentType switch { Free => "btn saffron", Money => "btn green", _ => "btn white" };
        money.Node.SetActive(pack.spentType is not (Free or Money));
        money.Sprite = Pictures.Load(pack.spentType == Coins ? "Textures/Look/coin" : "Textures/Look/gem");
        price.Content = pack.spentType switch
        {
            Free => LocalizationManager.GetLocalizationData("gift_free"),
            Money => StoreLogic.Inst.GetStoreItem(pack.productId)?.GetPrice() ?? "…",
            _ => pack.spentAmount.ToString("N0", CultureInfo.InvariantCulture),
        };
    }

    void OnBuyFragment()
    {
        if (m_skin is not { canBuy: true } pack)
            return;
        switch (pack.spentType)
        {
            case Free:
                Logic.SendGetGiftPack(pack);
                break;
            case Money:
                Logic.Buy(pack);
                break;
            default:
                var isGold = pack.spentType == Coins;
                if (!PlayerData.Inst.CostMoney(isGold ? MoneyType.GOLD : MoneyType.DIAMOND, (long)pack.spentAmount))
                    return;
                UIManager.Inst.ShowMsgBox(new MsgBoxInfo
                {
                    TextValue = isGold ? "onebuystore_gold" : "onebuystore_dia",
                    Params = [pack.spentAmount],
                    FuncOK = () => Logic.SendGetGiftPack(pack),
                });
                break;
        }
    }
}

/// <summary>Parts of a skin in a pack.</summary>
static class FragmentItem
{
    public static void Show(Node cell, SkinGiftPackDetailModel skin)
    {
        cell.Find<Image>("back")!.Fill = $"quality-{Math.Clamp(skin.skinQuality, 1, 4)}";
        cell.Find<Image>("icon")!.LoadUrl(skin.fragmentImageUrl);
        cell.Find<Text>("count")!.Content = string.Create(CultureInfo.InvariantCulture, $"×{skin.fragmentCount}");
    }
}
