using VornaSwagger;

namespace Vorna;

/// <summary>How far a player is with his daily gifts.</summary>
public sealed class PlayerSignInfo
{
    public List<SignInAccumulateRewardModel>? accumulateRewardInfos;
    public List<SignInRewardInfoModel>? rewardInfos;
    public SignType SignType = SignType.SIGN_14;

    /// <summary>Today's gift is still there.</summary>
    public bool IsSignAvaliable;

    public int AdResignLimit;
    public int DiamondResignLimit;
    public int DiamondResignNum;

    /// <summary>The number of today's gift; 0 when today lies in no calendar.</summary>
    public int CurSignDay;

    /// <summary>Gifts taken so far, also those that were taken late.</summary>
    public int SignDays;

    public int AdResignedDays;
    public int ResignedDays;

    public int DiamondResignedDays => ResignedDays - AdResignedDays;

    public int ResignLimit => AdResignLimit + DiamondResignLimit;

    public int LeftResignTimes => ResignLimit - ResignedDays;

    public bool CanAdResign => AdResignedDays < AdResignLimit;

    public bool CanDiamondResign => DiamondResignedDays < DiamondResignLimit;

    public bool CanResign => LeftResignTimes > 0;

    /// <summary>A present for so many gifts together waits.</summary>
    public bool HasCumulation => accumulateRewardInfos?.Exists(step => !step.isReceived && step.dayNum <= SignDays) == true;

    public bool IsMissed(SignInRewardInfoModel day) => !day.isSignIn && day.dayCount < CurSignDay;
}
