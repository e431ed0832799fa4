using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace PelmarStore;

/// <summary>Packs that cost less for some days, a banner each.</summary>
public sealed class DiscountPageView : BasePageView<AccountPreferentialGiftPackModel>
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(EventManager.Inst.DiscountGiftUpdate, Refresh);
    }

    void Refresh() => RefreshView(GetActiveList());

    protected override List<AccountPreferentialGiftPackModel>? GetActiveList() => DiscountGiftLogic.Inst.LogicData.GetActivePacks();

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var item = view.NewItem()!;
        item.GetComponent<DiscountPage>()!.Show(list![CaculateRealIndex(index)]);
        return item;
    }
}

/// <summary>One of them. A tap shows it large.</summary>
public sealed class DiscountPage : BaseBehaviour
{
    [Bind] readonly Button card = null!;
    [Bind] readonly RawImage pic = null!;
    [Bind] readonly Text time = null!;
    [Bind] readonly Text value = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Node rewards = null!;

    AccountPreferentialGiftPackModel? pack;

    protected override void OnCreated() => Bind(card, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIDiscountGift, pack!));

    protected override void OnEnabled()
    {
        Hear(EventEnum.IapUpdate, ShowPrice);
        EachSecond(ShowTime);
    }

    public void Show(AccountPreferentialGiftPackModel pack)
    {
        this.pack = pack;
        pic.LoadUrl(pack.imageUrl);
        value.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("value_f"), pack.discount);
        rewards.ShowRows([.. (pack.rewardConfig ?? []).OrderBy(static reward => reward.sort)], static (cell, reward) =>
            cell.GetComponent<RewardWidget>()!.Load(reward.rewardUrl, (LocalAssetType)reward.rewardType, 0, reward.rewardValue));
        ShowPrice();
        ShowTime();
    }

    void ShowPrice() => price.Content = StoreLogic.Inst.GetStoreItem(pack?.productId)?.GetPrice() ?? "";

    void ShowTime() => time.Content = pack == null ? "" : TimeHelper.Timebackward(pack.expireTimeSpan, false, true, "0");
}
