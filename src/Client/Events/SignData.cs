using VornaSwagger;

namespace Vorna;

/// <summary>The daily gifts of the player.</summary>
public sealed class SignData
{
    const int Late = 2, UsualPrice = 30, SecondsOfDay = 86_400;

    public SignInfoCache Answer { get; } = new();

    public PlayerSignInfo? PlayerInfos { get; private set; }

    public SignType SignType => PlayerInfos?.SignType ?? SignType.SIGN_14;

    public void SetSignInfoNew(AccountSignInInfoModel? infos)
    {
        var own = PlayerInfos = new PlayerSignInfo
        {
            accumulateRewardInfos = infos?.accumulateRewardInfos,
            rewardInfos = infos?.rewardInfos,
            SignType = (SignType)(infos?.signInType ?? 0),
            DiamondResignLimit = infos?.retroactiveTimes ?? 0,
            DiamondResignNum = infos?.retroactiveSpend ?? UsualPrice,
            AdResignLimit = infos?.adLimitNum ?? 0,
            AdResignedDays = infos?.adReceiveNum ?? 0,
        };
        var now = TimeHelper.ServerSeconds;
        foreach (var day in own.rewardInfos ?? [])
        {
            own.SignDays += day.daySignInType > 0 ? 1 : 0;
            own.ResignedDays += day.daySignInType == Late ? 1 : 0;
            if (now < day.dayTimeSpan || now >= day.dayTimeSpan + SecondsOfDay)
                continue;
            own.CurSignDay = day.dayCount;
            own.IsSignAvaliable |= !day.isSignIn;
        }
        if (infos == null || own.CurSignDay > 1 || !own.IsSignAvaliable)
            PlayerPrefsUtil.SetBoolWithID(PPDefine.NewPlayerSignShow, true, "_");
    }
}

/// <summary>The calendar as it came last.</summary>
public sealed class SignInfoCache : IUserData<AccountSignInInfoModel>;
