namespace VornaSwagger;

// The store logic decodes the reply of a purchase validation into it and shows the rewards.
public class BaseRewardModels { public List<RewardResultModel>? rewardModels; }

public class JsonRewardTypeModel
{
    public int rewardType, rewardTypeValue, propType;
    public string? rewardImgUrl, rewardFragmentImageUrl;
    public int rewardMinCount, rewardMaxCount, minVersion, maxVersion;
}

public class RewardResultModel
{
    public int rewardType, rewardId;
    public string? rewardImgUrl, rewardSkinFragmentImageUrl;
    public int rewardCount, rewardValueQuality, rewardValueType;

    /// <summary>Of what is lent, for how many days; 0 for ever. Of a helper at bingo, which one it is.</summary>
    public int propType;
}

public class TravelFunRewardResultModel
{
    public int rewardType, rewardId;
    public string? rewardImgUrl, rewardSkinFragmentImageUrl;
    public long rewardCount;
    public int rewardValueQuality, rewardValueType, propType;
}

public class TreasureInfoModel
{
    public int rewardType, rewardId;
    public string? rewardImgUrl, rewardSkinFragmentImageUrl;
    public int rewardCount, rewardValueQuality, rewardValueType, rewardSourceId;

    /// <inheritdoc cref="RewardResultModel.propType"/>
    public int propType;

    public string? rewardLanguageConfig;
    public int rewardRaiseType;
    public double rewardRaiseCost;
    public int adReceiveNum, adLimitNum;
}
