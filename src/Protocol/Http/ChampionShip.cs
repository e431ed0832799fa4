namespace VornaSwagger;

public class ChampionShipConfigModel
{
    public int configId;
    public long groupId;
    public string? backgroundImageUrl, propUrl;
    public int unLockRankCount;
    public List<ChampionShipProcessModel>? processModels;
    public List<ChampionShipRankRewardModel>? rankRewardModels;
    public List<ChampionShipPopUrlModel>? popUrlModels;
    public long beginTimeSpan, endTimeSpan, showEndTimeSpan;
}

public class ChampionShipEnterModel
{
    public long groupId;
    public string? enterImageUrl, propUrl;
    public long currentPropNum;
    public bool isShowRedPoint;
    public long beginTimeSpan, endTimeSpan, showEndTimeSpan;
}

public class ChampionShipPopUrlModel { public int languageId; public string? imageUrl; }

public class ChampionShipProcessModel
{
    public int groupNo, propCount, boxImgId;
    public string? boxImgUrl;
    public List<ChampionShipRewardModel>? rewards;
    public bool isReceived;
    public int sort;
}

public class ChampionShipRankInfoModel
{
    public int rankNo;
    public long accountId, prettyId;
    public string? name, headerUrl;
    public long propNum;
}

public class ChampionShipRankModel
{
    public ChampionShipConfigModel? championShipConfig;
    public List<ChampionShipRankInfoModel>? championShipRankInfo;
    public long currentPropNum;
}

public class ChampionShipRankRewardModel
{
    public List<ChampionShipRewardModel>? rewards;
    public int minRank, maxRank;
}

public class ChampionShipRewardModel
{
    public int rewardType, propType, limitTime, tagImageId;
    public string? tagImageUrl;
    public int imageId, rewardValue;
    public string? rewardUrl;
    public long count;
    public int rewardSort;
    public List<GiftBoxRewardModel>? giftBoxRewards;
}

public class ChampionShipRewardResultModel
{
    public bool hasReward;
    public int rankNo;
    public List<TravelFunRewardResultModel>? rewardModels;
}

public class GiftBoxRewardModel
{
    public int propType, rewardValue, count, limitTime, imageId, tagImageId, rewardSort;
    public string? imageUrl, tagImageUrl;
}

public class ChampionShipRankParamModel { public string? version; }

public class ChampionShipReceiveRewardParamModel { public long groupId; public int propCount; }
