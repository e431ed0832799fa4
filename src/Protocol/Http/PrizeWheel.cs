namespace VornaSwagger;

public class AccountPrizeWheelModel { public bool isFirstReceive; public int receiveNum, ticketNum; }

public class PrizeWheelActivityConfigModel
{
    public PrizeWheelConfigModel? config;
    public List<PrizeWheelDetailConfigModel>? detailConfig;
}

public class PrizeWheelBroadcastModel
{
    public int seasonId, accountId, rewardType, rewardCount;
    public long prettyId;
    public string? name;
}

public class PrizeWheelConfigModel
{
    public int id, type, spends;
    public long initNum;
    public int oncePrize, ticketNum;
    public bool showExchange;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public class PrizeWheelDetailConfigModel
{
    public int id, seasonId, level;
    public List<PrizeWheelDetailLevelConfigModel>? configDetail;
}

public class PrizeWheelDetailLevelConfigModel
{
    public int rewardType, rewardKey, rewardValue, weight;
    public bool isMinimum, isBroadcast;
    public int sort;
}

public class PrizeWheelDrawRewardModel
{
    public int rewardType, rewardKey, rewardCount;
    public string? rewardSkinFragmentImageUrl;
    public int rewardValueQuality;
}

public class PrizeWheelExchangeSkinModel
{
    public int skinId, skinFragmentCount;
    public string? skinFragmentImageUrl;
    public int skinQuality;
}

public class PrizeWheelFiveDrawModel
{
    public List<PrizeWheelDrawRewardModel>? rewardModel;
    public List<List<PrizeWheelRewardPathModel>>? rewardPath;
}

public class PrizeWheelPrizePoolModel { public long prizePool; }

public class PrizeWheelRankAccountModel
{
    public long accountId, prettyId;
    public string? name, avatar, avatarUrl;
    public int avatarFrameId, drawNum;
    public long prizeNum;
}

public class PrizeWheelRankInfoModel
{
    public long accountId, prettyId;
    public string? name, avatar, avatarUrl;
    public int avatarFrameId, drawNum;
    public long prizeNum;
    public int rank;
}

public class PrizeWheelRewardConfigModel
{
    public int id, seasonId, minRank, maxRank;
    public string? rewardDetail;
}

public class PrizeWheelRewardModel
{
    public int rewardType, rewardKey, rewardValue, rewardCount;
    public string? rewardSkinFragmentImageUrl;
    public int rewardValueQuality;
    public bool isBroadcast;
    public List<PrizeWheelRewardPathModel>? rewardPath;
}

public class PrizeWheelRewardPathModel { public int level, sort; }

public class PrizeWheelSkinCardConfigModel
{
    public int skinId;
    public string? skinImageUrl, skinFragmentImageUrl;
    public int exchangeNum, quality, fragmentCount;
    public bool canExchange;
}

public class PrizeWheelSkinCardModel
{
    public int skinCardNum;
    public List<PrizeWheelSkinCardConfigModel>? configModel;
}

public class PrizeWheelDrawParamModel { public int seasonId; public bool isBuy; }

public class PrizeWheelExchangeSkinParamModel { public int seasonId, skinId; }

public class PrizeWheelFiveDrawParamModel { public int seasonId; public bool isBuy; public int ticketNum; }

public class PrizeWheelSeasonParamModel { public int seasonId; }
