using TravelFunGame;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A chain of packs on the journey: each opens the next one.</summary>
public sealed class UILinkPack : TravelPackBase, IOpensWith<PackPopInfo>
{
    const float Patience = 3;

    [Bind] readonly TravelLinkPackWidget widget = null!;
    [Bind] readonly Text title = null!;

    GiftInfo giftInfo = new();

    protected override (long Id, int Count) GetExposeInfo => (giftInfo.giftKpId, 1);

    public void Display(PackPopInfo pop)
    {
        giftInfo = pop.Pack;
        Open(pop.PopSeason, pop.CloseAction);
        title.Content = giftInfo.Title;
        m_close!.Node.SetActive(false);
        After(Patience, ShowClose);
        widget.Display(giftInfo, () => GetClickBuyDuration, ShowClose);
    }

    void ShowClose() => m_close!.Node.SetActive(true);
}

/// <summary>The chain itself. It is shown as those of the hall are.</summary>
public sealed class TravelLinkPackWidget : LinkPackWidget
{
    GiftInfo? pack;
    Func<long> thought = static () => 0;

    protected override AccountLinkGiftPackModel? Pack => pack == null ? null : new()
    {
        giftPackId = pack.giftKpId,
        configId = pack.giftConfigId,
        endTime = pack.endTime / 1000,
        giftPackLinkModels = [.. pack.giftInfoLinks.Select(static link => new AccountLinkGiftPackLinkModel
        {
            giftPackLinkId = link.giftLinkKpId,
            giftPackLinkConfigId = link.giftLinkConfigId,
            status = (int)link.Status,
            productId = link.productId,
            free = link.Free,
            rewardModels = [.. (link.Rewards ?? []).Select(static box => new LinkGiftPackLinkBoxModel
            {
                showBox = box.showBox ? 1 : 0,
                boxImgUrl = box.boxImgUrl,
                rewards = [.. (box.rewards ?? []).Select(static reward => new LinkGiftPackLinkRewardModel { type = reward.type, imgUrl = reward.imgUrl, value = reward.value, count = (int)reward.count })],
            })],
        })],
    };

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<TravelPackPayRes?>(EventEnum.TravelLinkPackPay, paid =>
        {
            if (paid?.giftPackId == pack?.giftKpId)
                Expect();
        });
        Hear<TravelPackPayRes?>(EventEnum.TravelLinkRewardShow, paid =>
        {
            if (paid != null && paid.giftPackId == pack?.giftKpId)
                PlayAnimation(paid.giftLinkId);
        });
        Hear<TravelFunOrderRewardModel?>(VornaSwaggerProtocal.TravelFunGiftLinkReceived, taken =>
        {
            if (taken != null && taken.giftPackId == pack?.giftKpId)
                ShowFree(taken);
        });
        Hear<FindGiftInfoResponse>(MessageTypeV2.FindGiftInfoCmd, reply =>
        {
            if (reply.giftInfo == null || reply.giftInfo.giftKpId != pack?.giftKpId)
                return;
            pack = reply.giftInfo;
            Refresh();
        });
    }

    /// <param name="duration">How long the player has looked at it.</param>
    /// <param name="onLoaded">Called once the chain is there to be seen.</param>
    public void Display(GiftInfo chain, Func<long> duration, Action onLoaded)
    {
        (pack, thought) = (chain, duration);
        Begin(onLoaded);
    }

    protected override void Looked(AccountLinkGiftPackLinkModel link) => TravelSellingPoints.ClickPackDetailView($"{pack?.giftKpId}_{link.giftPackLinkConfigId}");

    protected override void Buy(AccountLinkGiftPackLinkModel link)
    {
        if (pack == null)
            return;
        var goods = StoreLogic.Inst.GetStoreItem(link.productId);
        if (link.free)
            TravelPayLogic.Inst.RequestTravelLinkPayFree(pack.giftKpId, link.giftPackLinkConfigId);
        else
            TravelPayLogic.Inst.StartPayOrder(goods, pack.giftKpId, link.giftPackLinkConfigId);
        TravelSellingPoints.ClickPackBuy($"{pack.giftKpId}_{link.giftPackLinkConfigId}", link.free ? 0 : goods?.goods.Price ?? 0,
            TravelPackPrice.CurrencyOf(link.free ? TravelPayType.Free : TravelPayType.Cash), thought());
    }
}
