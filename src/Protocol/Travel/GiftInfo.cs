using Vorna;

namespace TravelFunGame;

public partial class GiftInfo : IComparable<GiftInfo>
{
    const int WithoutPay = 0;

    public bool IsInTime => endTime >= MessageHost.ServerMilliseconds();

    public bool CanBuy => Status != GiftStatus.Refunded && (IsChain ? NextStep != null : LeftTimes > 0);

    public bool Active => IsInTime && CanBuy;

    /// <summary>The time of the offer starts only when the player first sees it.</summary>
    public bool NeedResetTime => giftPackType == GiftPackType.ActivityType && !resetTime;

    public int LeftTimes => maxBuyCount - buyCount;

    public bool IsFree => Status != GiftStatus.Refunded && (IsChain ? NextStep is { Free: true } : payType == WithoutPay);

    /// <summary>The pictures, one entry for each language.</summary>
    public List<GiftMultiImageUrl>? MultiImageUrls => JsonText.Read<List<GiftMultiImageUrl>>(imgConfigJson);

    public List<GiftPackRewardConfig>? Rewards => JsonText.Read<List<GiftPackRewardConfig>>(rewardJson);

    public GiftPackPopConfig? PopConfig => JsonText.Read<GiftPackPopConfig>(popConfigJson);

    bool IsChain => giftPackType == GiftPackType.LinkType;

    GiftInfoLink? NextStep => giftInfoLinks.Find(step => step.Status == GiftStatus.NotPurchased);

    /// <summary>What ends first comes first.</summary>
    public int CompareTo(GiftInfo? other) => other == null ? 1 : (endTime, Sort).CompareTo((other.endTime, other.Sort));
}

public partial class GiftInfoLink
{
    public List<GiftPackRewardConfig>? Rewards => JsonText.Read<List<GiftPackRewardConfig>>(rewardJson);
}
