namespace VornaSwagger;

/// <summary>The calendars of the daily gifts, by their days.</summary>
public enum SignType
{
    None = 0,
    SIGN_30 = 1,
    SIGN_7 = 2,
    SIGN_14 = 3,
}

public class AccountDaySignInInfoModel
{
    public int signInType, dayCount;
    public string? dayTime;
    public long dayTimeSpan;
    public bool isSignIn;
    public int daySignInType, retroactiveTimes, retroactiveSpend, adReceiveNum, adLimitNum;
    public List<JsonRewardTypeModel>? rewardModels;
}

public class AccountSignInInfoModel
{
    public int signInType, retroactiveTimes, retroactiveSpend, adReceiveNum, adLimitNum;
    public List<SignInRewardInfoModel>? rewardInfos;
    public List<SignInAccumulateRewardModel>? accumulateRewardInfos;
}

public class SignInAccumulateRewardModel
{
    public int dayNum;
    public bool isReceived;
    public string? rewardUrl;
    public List<JsonRewardTypeModel>? rewardModels;
}

public class SignInfoModel { public List<TreasureInfoModel>? rewardModels; public bool isSuccess; }

public class SignInRewardContentModel { public int languageId; public string? title; }

public class SignInRewardInfoModel
{
    public int dayCount;
    public string? dayTime;
    public long dayTimeSpan;
    public bool isSignIn;
    public int daySignInType;
    public string? rewardUrl;
    public List<SignInRewardContentModel>? contentModels;
    public List<JsonRewardTypeModel>? rewardModels;
}

public class AccumulateSignParamModel { public int dayNum; }

public class SignInTimeInfoParamModel { public int plate; }

public class SignV2ParamModel
{
    public int signInType, isRetroactive;
    public long retroactiveTimeSpan, signInTimeSpan;
    public bool isAd;
    public string? adUuid;
}
