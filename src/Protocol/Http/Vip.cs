/*
 * Describes VIP membership and the rewards of subscriptions as JSON of the web services.
 * AccountVipModel holds the state of an account, while the two config models describe a period
 * with its rewards in nested lists. Nothing here computes or checks: times stand both as text and
 * as number, and whoever fills one has to fill the other.
 */
namespace VornaSwagger;

public class AccountExperienceAddModel
{
    public bool isExpired;
    public string? expireTime;
    public long expireTimeSpan;
}

public class AccountVipModel
{
    public bool isVip, isIos;
    public int vipId;
    public string? expireTime;
    public long expireTimeSpan;
    public bool isReceived;
    public int subscribeType;
    public double skinChestSpeed;

    /// <summary>It goes on by itself after this month.</summary>
    public bool isRenewing;
}

public class SkinSubscribeConfigModel
{
    public int id, golds, diamonds;

    /// <summary>Hours of double experience, and experience.</summary>
    public int Exption, Exp;

    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public List<SkinSubscribeSkinConfigModel>? skinConfigModels;
}

public class SkinSubscribeSkinConfigModel
{
    public int id, skinId, fragmentCount;
    public string? fragmentImageUrl;
    public int rewardSourceId;
    public double rewardRaiseCost;
    /// <summary>
    /// Stays raw text: no property here parses it, as Languages does for the languageConfig of
    /// SkinInfoModel.
    /// </summary>
    public string? rewardLanguageConfig;
    public int rewardRaiseType;
}

/// <summary>
/// Rewards hang below it, and a reward can have a skin pool of its own; both lists may be null.
/// </summary>
public class VipSubscriptionConfigModel
{
    public int id, vipId, vipVersion;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public List<VipSubscriptionRewardConfigModel>? rewardModels;
}

public class VipSubscriptionRewardConfigModel
{
    public int packId, rewardType, rewardValue, rewardCount;
    public string? rewardUrl;
    public List<VipSubscriptionSkinPoolConfigModel>? skinPoolModels;
    public int sort;
}

public class VipSubscriptionSkinPoolConfigModel
{
    public int skinId, weight;
    public string? fragmentImageUrl;
    public int sort;
}

public class VipRenewalParamModel { public bool isRenewing; }

public class VipRewardReceivedParamModel { public int vipId; }
