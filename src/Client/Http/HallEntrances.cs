using Vorna;

namespace VornaSwagger;

public partial class AccountAdShopNewModel : ICollectEntrance
{
    public int GetPriority() => 0;

    public bool CheckIsActive() => homeSwitch && PlayerData.Inst.level >= homeLevelLimit;

    public int GetSecondPriority() => 0;

    /// <summary>There is one entrance of this kind.</summary>
    public override int GetHashCode() => 0;
}

public partial class AccountAcquisitionInfoModel : ICollectEntrance
{
    public int GetPriority() => 1;

    public bool CheckIsActive()
    {
        var now = TimeHelper.ServerSeconds;
        return beginTimeSpan < now && now < endTimeSpan && (isShowInvite || (isShowNew && now < showEndTimeSpan));
    }

    public int GetSecondPriority() => 0;

    /// <summary>There is one entrance of this kind.</summary>
    public override int GetHashCode() => 1;
}

public partial class RecruitNewAccountShowInfoModel : ICollectEntrance
{
    public int GetPriority() => 2;

    public bool CheckIsActive() => isJoin || isNewAccount;

    public int GetSecondPriority() => 0;

    /// <summary>There is one entrance of this kind.</summary>
    public override int GetHashCode() => 2;
}

public partial class BannerActivityInfoModel : ICollectEntrance
{
    public int GetPriority() => 1;

    public bool CheckIsActive()
    {
        var now = TimeHelper.ServerSeconds;
        return showStartTimeSpan < now && now < showEndTimeSpan
            && (minShowGold == 0 || PlayerData.Inst.gold >= minShowGold)
            && PlayerData.Inst.level >= showLevel;
    }

    public int GetSecondPriority() => sort;
}
