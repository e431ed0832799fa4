using System.Globalization;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Packs of coins for the card party. They open by a tap, never by themselves.</summary>
public sealed class UIGamblingPack : PopupUIBase, IOpensWith<bool>
{
    const float Height = 950, WithoutTip = 806;

    [Bind] readonly Node packs = null!;
    [Bind] readonly Node tips = null!;
    [Bind("tips/text")] readonly Text txtTips = null!;

    protected override void RegisterEvents()
    {
        Hear<List<AccountCoinGiftPackModel>?>(VornaSwaggerProtocal.AccountCoinGiftPack, _ => Load());
        Hear<AccountCoinGiftPackRewardModel?>(EventEnum.BuyGamblingAccountCoinGiftPack, _ => Load());
    }

    protected override void Ask() => StoreLogic.Inst.RequestStoreGamblingPack(false);

    /// <param name="isFromPurse">The player wants coins, not to be the dealer.</param>
    public void Display(bool isFromPurse)
    {
        var least = GamblingLogic.Inst.GameConfig?.dealerMinMoney ?? 0;
        tips.SetActive(!isFromPurse && least > 0);
        m_panel.SizeDelta = m_panel.SizeDelta with { Y = tips.ActiveSelf ? Height : WithoutTip };
        txtTips.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("gambling_pack_tips"), UIGambling.Short(least));
        Load();
    }

    void Load()
    {
        var known = StoreLogic.Inst.StoreGamblingPacks.Value;
        WindowMotion.Show(packs, known != null);
        foreach (var (place, slot) in packs.Children.Index())
            slot.GetComponent<UIGamblingPackItem>()!.Load(known?.ElementAtOrDefault(place), place);
    }
}

/// <summary>One of the packs, or a place that is still free.</summary>
public sealed class UIGamblingPackItem : BaseBehaviour
{
    const int ForMoney = 3, FramesOfTick = 20;

    [Bind] readonly Image imgIcon = null!;
    [Bind] readonly Image back = null!;
    [Bind] readonly Node before = null!;
    [Bind] readonly Node more = null!;
    [Bind("more/value")] readonly Text txtMore = null!;
    [Bind] readonly ItemTagWidget spineTag = null!;
    [Bind] readonly Text txtGoldNum = null!;
    [Bind] readonly Text txtPackNum = null!;
    [Bind] readonly Text txtOriginPrice = null!;
    [Bind] readonly Button btnPurchase = null!;
    [Bind("btnPurchase/Label/Text")] readonly Text txtPrice = null!;
    [Bind] readonly Node goEmpty = null!;
    [Bind] readonly Node goContent = null!;

    AccountCoinGiftPackModel? _pack;
    int frames;

    StoreItem? Item => _pack == null ? null : StoreLogic.Inst.GetStoreItem(_pack.productId);

    protected override void OnCreated() => btnPurchase.onClick.Add(() =>
    {
        if (_pack is { } pack)
            StoreLogic.Inst.StartPayOrder(Item, pack.packId, 0);
    });

    protected override void OnEnabled() => Hear(EventEnum.IapUpdate, ShowPrice);

    protected override void OnUpdate()
    {
        if (_pack is { expireTimeSpan: > 0 } && ++frames % FramesOfTick == 0)
            ShowPrice();
    }

    /// <param name="place">The first heap is the smallest.</param>
    public void Load(AccountCoinGiftPackModel? pack, int place)
    {
        _pack = pack;
        goEmpty.SetActive(pack == null);
        goContent.SetActive(pack != null);
        if (pack == null)
            return;
        back.Fill = $"quality-{place + 2}";
        if (pack.rewardUrl is { Length: > 0 } url)
            imgIcon.LoadUrl(url, true, 210);
        else
            imgIcon.Sprite = Pictures.Load($"Textures/Look/coins-{place + 2}");
        spineTag.UpdateTag(pack.tagId > 0 ? (GoodsTagType)pack.tagId : null);
        txtGoldNum.Content = pack.rewardCount.ToString("N0", CultureInfo.InvariantCulture);
        txtPackNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_limit"), Math.Max(pack.limitNum - pack.buyNum, 0), pack.limitNum);
        ShowPrice();
    }

    void ShowPrice()
    {
        if (_pack is not { } pack)
            return;
        var isOver = pack.expireTimeSpan > 0 && TimeHelper.ServerSeconds >= pack.expireTimeSpan;
        btnPurchase.Interactable = !isOver && pack.buyNum < pack.limitNum;
        if (isOver)
            return;
        var isSold = pack.spentType == ForMoney;
        txtPrice.Content = pack.buyNum >= pack.limitNum ? LocalizationManager.GetLocalizationData("purchased") : isSold ? Item?.GetPrice() ?? "" : "";
        var isCheaper = pack.buyNum < pack.limitNum && pack.spentDiscount is > 0 and < 1;
        before.SetActive(isCheaper);
        more.SetActive(isCheaper);
        txtMore.Content = $"+{(1 / pack.spentDiscount - 1) * 100:0}%";
        txtOriginPrice.Content = isSold ? Item?.GetOriginPrice(pack.spentDiscount) ?? "" : "";
    }
}
