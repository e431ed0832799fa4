using Vorna;

namespace VornaSwagger;

public class AccountAcquisitionInfoModel : ICollectEntrance
{
    public int id;
    public bool isShowNew, isShowInvite;
    public string? inviteCode, commitCode;
    public int inviteNum;
    public long beginTimeSpan, endTimeSpan, showEndTimeSpan;
    public List<AcquisitionGiftPackModel>? giftPackModels;

    public int GetPriority() => 1;

    public bool CheckIsActive()
    {
        var now = MessageHost.ServerSeconds;
        return beginTimeSpan < now && now < endTimeSpan && (isShowInvite || (isShowNew && now < showEndTimeSpan));
    }

    public int GetSecondPriority() => 0;

    /// <summary>There is one entrance of this kind.</summary>
    public override int GetHashCode() => 1;
}

public class AcquisitionGiftPackModel
{
    public int type, nodeNum;
    public string? imageUrl;
    public int giftPackNum, status;
    public List<AcquisitionGiftPackRewardModel>? rewardModels;
}

public class AcquisitionGiftPackRewardModel
{
    public int rewardType, rewardValue, rewardCount;
    public string? rewardUrl;
    public int propType, rewardSort;
}

public class CurrencyTypeSelectOption { public int currencyType; public string? display; }

public class EmailAndCurrencyType
{
    public string? email;
    public int currencyType;
    public List<CurrencyTypeSelectOption>? currencyTypeSelectOptions;
}

public class LinkAccountInfo
{
    public string? name;
    public int accountId;
    public long prettyId;
    public string? headImg;
}

public class RecruitNewAccountInfoModel
{
    public bool isJoin, isBan, isShowMoreReward, isRedPoint, isHaveReward;
    public long startTimeSpan;
    public bool isInBlackList;
    public long endTimeSpan;
    public bool isComplete, isFailure;
    public long taskId;
    public string? rewardKey;
    public int rewardType;
    public bool isPhysicalReward;
    public int maxInviteCount, minInviteCount, nowInviteCount, rewardQuantity, priceDisplayUnit;
    public long rewardEndTimeSpan;
    public double rewardDemandAmount, rewardAmount, rewardAddAmount, rewardAddCount;
    public string? rewardImage, rewardNameEs, rewardNameEn;
    public List<string>? tipsEn, tipsEs;
    public string? inviteCode, inviteUrl;
}

public class RecruitNewAccountShowInfoModel : ICollectEntrance
{
    public bool isBan, isInBlackList, isJoin, isRedPoint, isShowTask, isComplete, isFailure, isNewAccount;
    public LinkAccountInfo? newLinkAccount;
    public bool isNewReward;
    public List<RewardInfo>? rewardList, newRewardList;

    public int GetPriority() => 2;

    public bool CheckIsActive() => isJoin || isNewAccount;

    public int GetSecondPriority() => 0;

    /// <summary>There is one entrance of this kind. It is made anew when it has to look different.</summary>
    public override int GetHashCode() => HashCode.Combine(2, isJoin, isNewAccount, isRedPoint);
}

public class RecruitNewMarqueeConfigModel { public string? contentPre, contentLast, imageUrl; }

public class RecruitNewMarqueeModel
{
    public int region;
    public List<RecruitNewMarqueeConfigModel>? awardInformations;
}

public class RecruitNewMoreRewardModel
{
    public int rewardType;
    public long totalCount, totalAccount, addCount, addAmount, recruitNewAccount;
    public List<RecruitNewMoreRewardRecordModel>? records;
}

public class RecruitNewMoreRewardRecordModel
{
    public long accountId;
    public string? name, headUrl;
    public int rewardType;
    public long allRewardCount;
    public int status;
    public long time;
}

public class RecruitNewRewardModel
{
    public int validityPeriod;
    public bool isPhysicalReward;
    public int rewardType;
    public string? rewardKey;
    public int rewardQuantity, priceDisplayUnit;
    public double priceDisplay;
    public int inviteCountMin, inviteCountMax;
    public string? rewardImage, rewardNameEs, rewardNameEn;
    public List<string>? tipsEn, tipsEs;
}

public class RecruitNewTaskRecordModel
{
    public string? name, headImg;
    public int type;
    public long accountId;
    public double amount;
    public long time;
}

public class RewardInfo
{
    public int rewardCount;
    public string? rewardImage;
    public bool isPhysicalReward;
    public int priceDisplayUnit;
    public double priceDisplay;
    public string? rewardNameEs, rewardNameEn;
}

public class AccountAcquisitionInfoParamModel { public string? version; }

public class AcquisitionReceiveRewardParamModel { public int configId, type, nodeNum, receiveNum; }

public class InviteCodeCommitParamModel
{
    public int configId;
    public string? inviteCode, boxId, shuzilmId, shuzilmOAID, version;
}

public class RecruitNewChooseRewardParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData, rewardKey;
}

public class RecruitNewLinkParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData, recruitNewCode;
}

public class RecruitNewParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData;
}

public class RecruitNewShowParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData;
}

public class RecruitNewTipParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData;
    public int tipType;
}

public class UpdateCurrencyTypeModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData;
    public int currencyType;
}
