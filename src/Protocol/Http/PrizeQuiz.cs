using Vorna;

namespace VornaSwagger;

public class AccountPrizeQuizModel
{
    public int id, type;
    public string? spends;
    public List<PrizeQuizWagerModel>? wagerModels;
    public int limitNum, choiceNum;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan, roundId;
    public int roundNo;
    public bool isWager;
    public List<AccountWagerModel>? accountWagerModels;
    public string? roundBeginTime, roundEndTime;
    public long roundBeginTimeSpan, roundEndTimeSpan;
}

public class AccountWagerModel { public int id, wagerNum, spends; }

public class PrizeQuizBroadcastModel
{
    public long prettyId;
    public string? name;
    public int rewardType;
    public long rewardCount;
}

public class PrizeQuizDrawResultModel
{
    public List<int>? drawResult;
    public bool isWin;
    public long prizeNum, prizePool;
}

public class PrizeQuizLastResultModel
{
    public string? lastResult;
    public long lastWin, lastRound;
    public List<PrizeQuizResultDetailModel>? resultDetailModels;
}

public class PrizeQuizPrizePoolModel { public long prizePool; }

public class PrizeQuizRankAccountModel
{
    public long accountId, prettyId;
    public string? name, avatarUrl;
    public int avatarFrameId;
    public long prizeNum;
}

public class PrizeQuizRankInfoModel
{
    public long accountId, prettyId;
    public string? name, avatarUrl;
    public int avatarFrameId;
    public long prizeNum;
    public int rank;
    public string? dynamicHeader;

    GifAtlasInfo? gifAtlasInfo;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfo ??= GifAtlasInfo.Read(dynamicHeader);
}

public class PrizeQuizResultDetailModel
{
    public long roundId;
    public int wagerId;
    public string? wagerResult, result;
}

public class PrizeQuizWagerModel
{
    public int id, wagerFrom, wagerTo;
    public double wagerOdds;
    public int sort;
}

public class WagerDetailParamModel { public int wagerId, wagerNum; }

public class PrizeQuizRoundParamModel { public int seasonId; public long roundId; }

public class PrizeQuizSeasonParamModel { public int seasonId; }

public class PrizeQuizWagerParamModel
{
    public int seasonId;
    public long roundId;
    public int spends;
    public List<WagerDetailParamModel>? wagerDetails;
}
