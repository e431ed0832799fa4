using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The packs at the head of the store; they turn by themselves.</summary>
public sealed class TravelStoreBanners : BasePageView<GiftInfo>
{
    const int InStore = 2;

    protected override List<GiftInfo>? GetActiveList() => TravelPayLogic.Inst.Banner.AvailableList;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<FindBannerGiftInfoResponse>(MessageTypeV2.FindBannerGiftInfoCmd, _ =>
        {
            var packs = GetActiveList();
            RefreshView(packs);
            if (packs is { Count: > 0 })
                TravelSellingPoints.ExpoPack(string.Join(", ", packs.Select(static pack => pack.giftKpId)), InStore, packs.Sum(static pack => pack.buyCount));
        });
    }

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var item = view.NewItem();
        item?.GetComponent<TravelStoreBannerItem>()?.UpdateInfo(list![(index % lenght + lenght) % lenght]);
        return item;
    }
}

/// <summary>One of them.</summary>
public sealed class TravelStoreBannerItem : BaseBehaviour
{
    [Bind] readonly Text title = null!;
    [Bind] readonly Button btnPurchase = null!;
    [Bind] readonly Text txtPrice = null!;
    [Bind] readonly Text txtLeftTimes = null!;
    [Bind] readonly Text txtBackward = null!;
    [Bind] readonly Node nodeReward = null!;
    [Bind] readonly Node goDiamond = null!;

    GiftInfo giftInfo = new();
    long _openTime;

    protected override void OnCreated() => Bind(btnPurchase, () => giftInfo.Buy(TravelPayLogic.Inst.RequestBannerPacks, TimeHelper.ServerSeconds - _openTime));

    protected override void OnEnabled()
    {
        Hear(EventEnum.IapUpdate, UpdatePrice);
        EachSecond(ShowTime);
    }

    public void UpdateInfo(GiftInfo pack)
    {
        (giftInfo, _openTime) = (pack, TimeHelper.ServerSeconds);
        title.Content = pack.Title;
        txtLeftTimes.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("pay_available_format"), pack.LeftTimes, pack.maxBuyCount);
        nodeReward.ShowRows(pack.Rewards ?? [], (cell, reward) => cell.GetComponent<TravelPackReward>()!.Show(reward, () => TravelSellingPoints.ClickPackDetailView($"{pack.giftKpId}")));
        UpdatePrice();
        ShowTime();
    }

    void UpdatePrice()
    {
        txtPrice.Content = giftInfo.Price;
        goDiamond.SetActive(giftInfo.PayType == TravelPayType.Diamond);
    }

    void ShowTime() => txtBackward.Content = TimeHelper.Timebackward(giftInfo.endTime, true, true, "");
}
