using System.Globalization;
using GameHall;
using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace PelmarStore;

/// <summary>Coins and diamonds for money.</summary>
public sealed class NodeCurrency : StoreNodeBase
{
    [Bind] readonly Toggle tabCoin = null!;
    [Bind] readonly Toggle tabDiamond = null!;
    [Bind] readonly ScrollView scroll = null!;
    [Bind] readonly Node listRoot = null!;
    [Bind] readonly Button firstPurchase = null!;
    [Bind] readonly Text firstCoins = null!;
    [Bind] readonly Text firstDiamonds = null!;
    [Bind] readonly Text firstPrice = null!;
    [Bind] readonly Text level = null!;
    [Bind] readonly Text txtDesc = null!;
    [Bind] readonly Button btnDesc = null!;

    MoneyType currentTab = MoneyType.DIAMOND;

    List<StoreItem> Shelf => currentTab == MoneyType.DIAMOND ? StoreLogic.Inst.DiamondList : StoreLogic.Inst.CoinList;

    protected override void OnCreated()
    {
        Bind(tabCoin, on => OnTab(on, MoneyType.GOLD));
        Bind(tabDiamond, on => OnTab(on, MoneyType.DIAMOND));
        Bind(firstPurchase, () => IapLogic.Inst.StartPayOrder(Shelf.FirstOrDefault()?.goods));
        Bind(btnDesc, OnClickDesc);
        Hear(EventEnum.IapPaySuccess, ShowFirstPurchase);
        Hear(EventEnum.IapUpdate, () => RefreshGoods(false));
        Hear<AccountNobleModel?>(VornaSwaggerProtocal.AccountNoble, _ => ShowRoyal());
        Hear<AccountStatusResponse>(nameof(Command.AccountStatus), _ => ShowRoyal());
    }

    protected override void Ask()
    {
        StoreLogic.Inst.RequestPayInfo();
        StoreLogic.Inst.RequestRoyalInfo(false);
    }

    public override void Display(object type)
    {
        if (type is MoneyType money)
            currentTab = money;
        tabCoin.SetWithoutEvent(currentTab == MoneyType.GOLD);
        tabDiamond.SetWithoutEvent(currentTab == MoneyType.DIAMOND);
        RefreshGoods(true);
        ShowRoyal();
    }

    void OnTab(bool on, MoneyType type)
    {
        if (!on || type == currentTab)
            return;
        currentTab = type;
        RefreshGoods(true);
        scroll.VerticalPosition = 1;
    }

    void RefreshGoods(bool logPost)
    {
        ShowFirstPurchase();
        var place = 0;
        listRoot.ShowRows(Shelf, (cell, goods) => cell.GetComponent<CurrencyWidgetItem>()!.UpdateInfo(goods, place++, Shelf[0]));
        if (logPost)
            TrackEventManager.TagExpo("3000049", "Recharge_page_show_expo", "Recharge_page_show", "page_type", currentTab == MoneyType.DIAMOND ? "4" : "3");
    }

    void ShowFirstPurchase()
    {
        firstPurchase.Node.SetActive(!PlayerData.Inst.IapRecharged && Shelf.Count > 0);
        firstCoins.Content = "+" + GameDefine.firstCoinReward.ToString("N0", CultureInfo.InvariantCulture);
        firstDiamonds.Content = "+" + GameDefine.firstDiaReward.ToString("N0", CultureInfo.InvariantCulture);
        firstPrice.Content = Shelf.FirstOrDefault()?.GetPrice() ?? "";
    }

    void ShowRoyal()
    {
        var royal = StoreLogic.Inst.RoyalInfo;
        var text = royal is not { level: > 0 } ? "to_get_pay_benefit"
            : PlayerData.Inst.AccountStatus == AccountStatusType.AccountFrozenStatus ? "royal_pay_benefit_but_frozen" : "royal_pay_benefit";
        level.Content = royal is { level: > 0 } ? $"{royal.level}" : "";
        txtDesc.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(text), royal?.level, royal?.payRatio);
        btnDesc.Node.SetActive(royal is not { level: > 0 });
    }

    static void OnClickDesc()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalPrivilege, (2, 1));
        TrackEventManager.TagClick("return_currency_description_royal", "return_currency_description_royal_click", "100512");
    }
}
