namespace VornaSwagger;

public class AccountBuyPassModel
{
    public bool isBuy;
    public int fSeasonId;
    public string? endTime;
    public long endTimeSpan;
    public int redisKeyVersion;
}

public class AccountGoldPassDetailModel
{
    public GoldPassConfigModel? goldPassConfig;
    public AccountGoldPassInfoModel? accountGoldPass;
}

public class AccountGoldPassInfoModel
{
    public int level, levelType, levelExp, experience, golds;
    public bool isBuy;
    public int totalExperience;
    public List<AccountGoldPassRewardModel>? accountRewardModels;
}

public class AccountGoldPassLevelModel { public int level, levelType, levelExp, experience; }

public class AccountGoldPassModel
{
    public int level, levelType, levelExp, experience;
    public bool isHasReward;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public GoldPassShowConfigModel? goldPassShowConfig;
}

public class AccountGoldPassRewardModel
{
    public int level, levelType, rewardType, rewardValue, rewardSourceId;
    public string? rewardUrl;
    public int propType, passRewardType, passRewardValue, passRewardSourceId;
    public string? passRewardUrl;
    public int passPropType, status, passStatus;
}

public class GoldPassConfigModel
{
    public int id, seasonNo;
    public string? seasonName, content, themeUrl, payImageUrl;
    public int maxLevel, levelExp, levelSpends, golds;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public class GoldPassNoticeContentModel { public int languageId; public string? content, imageUrl; }

public class GoldPassNoticeModel
{
    public bool isNoticeShow, isNoticeEventShow;
    public string? noticeBeginTime, noticeEndTime;
    public long noticeBeginTimeSpan, noticeEndTimeSpan;
    public List<GoldPassNoticeContentModel>? noticeContent;
}

public class GoldPassShowConfigModel
{
    public bool isShow, isCustomShowTime;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public bool isShowRedPoint, isPop;
    public int popType, popDays, popCount;
    public bool isBuyPop;
}

public class GoldPassShowRewardConfigModel { public int level, showType; public string? rewardUrl, content; }

public class GoldPassReceiveGoldsParamModel { public int seasonId, golds; }

public class GoldPassReceiveRewardParamModel { public int seasonId, rewardLevel; public bool isPass; }

public class GoldPassSeasonParamModel { public int seasonId; }
