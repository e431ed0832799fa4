using System.Globalization;
using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace PelmarStore;

/// <summary>A pack on the shelf: free, for diamonds or for money.</summary>
public abstract class BasePackItem : BaseBehaviour
{
    const int Draw = 1, Free = 1, Diamonds = 2, Money = 3;
    const float SoldOut = 0.7f;

    [Bind] readonly Text title = null!;
    [Bind] readonly Node timeLeft = null!;
    [Bind] readonly Text time = null!;
    [Bind] readonly Node timesLeft = null!;
    [Bind] readonly Text leftTimes = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Node diamond = null!;
    [Bind] readonly Button buy = null!;
    [Bind] readonly RawImage background = null!;

    AlphaGroup? canvasGroup;

    protected AccountShopGiftPackModel? pack { get; private set; }

    StoreItem? storeItem => StoreLogic.Inst.GetStoreItem(pack?.productId);

    protected bool IsForSale => pack != null && pack.buyNum < pack.limitNum && !IsExpired;

    bool IsExpired => pack is { expireTimeSpan: > 0 } && TimeHelper.ServerSeconds >= pack.expireTimeSpan;

    protected override void OnCreated() => Bind(buy, OnClickPurchase);

    protected override void OnEnabled()
    {
        Hear(EventEnum.IapUpdate, UpdatePrice);
        EachSecond(Tick);
    }

    public virtual void UpdateInfo(AccountShopGiftPackModel pack)
    {
        this.pack = pack;
        buy.About = pack.packId;
        title.Content = pack.languageConfig?.Find(static name => name.languageId == LanguageManager.Inst.LangID)?.title ?? "";
        background.LoadUrl(pack.backgroundUrl);
        leftTimes.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_limit"), pack.leftNum, pack.limitNum);
        timesLeft.SetActive(pack.spentType != Money);
        timeLeft.SetActive(pack is { spentType: Money, expireTimeSpan: > 0 });
        UpdateBackward();
        UpdatePrice();
        canvasGroup ??= Node.GetOrAddComponent<AlphaGroup>();
        canvasGroup.Alpha = pack.leftNum < 1 ? SoldOut : 1;
    }

    void Tick()
    {
        if (pack is not { expireTimeSpan: > 0 })
            return;
        UpdateBackward();
        UpdatePrice();
        if (IsExpired)
            StoreLogic.Inst.RequestStoreGifts(false); // Its next season can have begun.
    }

    void UpdateBackward() => time.Content = TimeHelper.Timebackward(pack!.expireTimeSpan, false, true, "0");

    void UpdatePrice()
    {
        if (pack == null)
            return;
        var isLeft = pack.buyNum < pack.limitNum;
        buy.Interactable = IsForSale;
        diamond.SetActive(IsForSale && pack.spentType == Diamonds);
        price.Content = IsExpired ? LocalizationManager.GetLocalizationData("expired")
            : !isLeft ? LocalizationManager.GetLocalizationData("purchased")
            : pack.spentType switch
            {
                Free => LocalizationManager.GetLocalizationData("free_u"),
                Diamonds => pack.spentCount.ToString("N0", CultureInfo.InvariantCulture),
                _ => storeItem?.GetPrice() ?? "",
            };
    }

    void OnClickPurchase()
    {
        if (pack == null)
            return;
        TrackEventManager.TagClick("offer", "offer_package_click", "100469", "packageid", $"{pack.packId}");
        if (pack.type == Draw)
            StoreLogic.Inst.RequestDailyDraw(pack.configId);
        else if (pack.spentType == Money)
            IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(storeItem?.goods) { giftId = pack.packId });
        else if (pack.spentCount < 1)
            StoreLogic.Inst.RequestPayForDiamond(pack);
        else if (PlayerData.Inst.CostMoney(MoneyType.DIAMOND, pack.spentCount))
            AskForDiamonds(pack);
    }

    static void AskForDiamonds(AccountShopGiftPackModel pack) => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
    {
        title = LocalizationManager.GetLocalizationData("note"),
        content = TextFormat.Fill(LocalizationManager.GetLocalizationData("buy_gift_pack_notice"), pack.spentCount),
        yes = LocalizationManager.GetLocalizationData("confirm"),
        no = LocalizationManager.GetLocalizationData("cancel"),
        yesStyle = "btn green",
        OnYes = () =>
        {
            StoreLogic.Inst.RequestPayForDiamond(pack);
            return true;
        },
    });
}

/// <summary>A pack that shows what is in it.</summary>
public sealed class NormalPack : BasePackItem
{
    static readonly string[] styles = ["btn blue", "btn purple"];

    const int Diamonds = 2;

    [Bind] readonly Node worth = null!;
    [Bind] readonly Text value = null!;
    [Bind] readonly Node rewards = null!;
    [Bind("buy")] readonly Image buyPlate = null!;

    public override void UpdateInfo(AccountShopGiftPackModel pack)
    {
        GetComponent<Image>()!.Style = pack.spentType == Diamonds ? "btn lagoon" : styles[pack.configId % styles.Length];
        base.UpdateInfo(pack);
        buyPlate.Style = !IsForSale ? "btn grey" : pack.spentType == Diamonds ? "btn white" : "btn green";
        worth.SetActive(pack.discount > 0);
        value.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("value_f"), pack.discount);
        rewards.ShowRows(pack.rewardConfig ?? [], static (cell, reward) =>
            cell.GetComponent<RewardWidget>()!.Offer(reward.rewardImgUrl, (LocalAssetType)reward.rewardType, reward.rewardId, reward.propType, reward.rewardCount));
    }
}

/// <summary>A draw that keeps to itself what it will bring.</summary>
public sealed class DrawPackItem : BasePackItem
{
    [Bind] readonly Image icon = null!;
    [Bind] readonly Text about = null!;

    public override void UpdateInfo(AccountShopGiftPackModel pack)
    {
        base.UpdateInfo(pack);
        if (!string.IsNullOrEmpty(pack.rewardUrl))
            icon.LoadRewardIcon(pack.rewardUrl, LocalAssetType.URL);
        about.Content = pack.rewardTitle ?? "";
    }
}
