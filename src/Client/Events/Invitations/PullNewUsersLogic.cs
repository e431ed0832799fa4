using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

/// <summary>The programme in which somebody chooses a prize and reaches it by what his friends do. The server counts, and says what there is to show.</summary>
public sealed class PullNewUsersLogic : SingletonLogic<PullNewUsersLogic, PullNewUsersData>
{
    /// <summary>What the player has seen: a goal that he reached, a missed one, the same in the hall, and the end of the programme.</summary>
    public const int SawReached = 1, SawMissed = 3, SawReachedInHall = 4, SawEnd = 5;

    public void RewardList() => VornaSwaggerApi.RewardList(RecruitNewParamModel.New()).Then(goals => LogicData.rewards = goals);

    public void AccountRecruitNewInfo() => VornaSwaggerApi.AccountRecruitNewInfo(RecruitNewParamModel.New());

    public void GetAwardInformations() => VornaSwaggerApi.GetAwardInformations(RecruitNewParamModel.New());

    public void AccountTaskRecord() => VornaSwaggerApi.AccountTaskRecord(RecruitNewParamModel.New());

    public void RecruitNewMoreReward() => VornaSwaggerApi.RecruitNewMoreReward(RecruitNewParamModel.New());

    public void GetEmailAndCurrencyType() => VornaSwaggerApi.GetEmailAndCurrencyType(RecruitNewParamModel.New()).Then(where => LogicData.emailAndCurrencyType = where);

    public void UpdateCurrencyType(int currency) =>
        VornaSwaggerApi.UpdateCurrencyType(new() { version = GameConfigs.InsideVersion, plate = GameData.Inst.DeviceType, deviceId = GameData.Inst.m_deviceId, currencyType = currency })
            .Then(_ => CheckOK(SawReached, false));

    /// <summary>Enters a friend's code; what it brings is shown at once.</summary>
    public Promise<bool, Exception> WriteInvitationCode(string code)
    {
        var installation = RecruitNewParamModel.New();
        return VornaSwaggerApi.WriteInvitationCode(new()
        {
            version = installation.version,
            plate = (int)GameData.Inst.m_downloadChaneId,
            shuzilmId = installation.shuzilmId,
            shuzilmOAID = installation.shuzilmOAID,
            deviceId = installation.deviceId,
            tidefinData = installation.tidefinData,
            recruitNewCode = code,
        }).Then(_ =>
        {
            LogicData.isNewAccount = false;
            RightCollectEntranceLogic.Inst.RequestPullNew(hasEnteredCode: true);
            HallNet.Inst.SendFlushCurrency();
            SkinLogic.Inst.RequestThings();
        });
    }

    /// <summary>Tells the server that something has been seen; a prize comes then.</summary>
    public void CheckOK(int type, bool isRequest) => VornaSwaggerApi.AccountRecruitNewShowTaskIsOk(RecruitNewTipParamModel.New(type)).Then(_ =>
    {
        HallNet.Inst.SendFlushCurrency();
        SkinLogic.Inst.RequestThings();
        if (!isRequest || type is not (SawReached or SawMissed))
            return;
        AccountTaskRecord();
        AccountRecruitNewInfo();
    });
}

public sealed class PullNewUsersData
{
    const string key = "PullNewUsersSelect";

    /// <summary>The goals that can be chosen.</summary>
    public List<RecruitNewRewardModel>? rewards;

    /// <summary>He can still enter a friend's code.</summary>
    public bool isNewAccount;

    /// <summary>What that brings.</summary>
    public List<RewardInfo>? newRewardList;

    public EmailAndCurrencyType? emailAndCurrencyType;

    /// <summary>The goal that is marked.</summary>
    public RecruitNewRewardModel? selectReward;

    public void LoadSelectCache()
    {
        if (PlayerPrefsUtil.HasKeyWithID(key, "_"))
            selectReward = rewards?.Find(static goal => goal.rewardKey == PlayerPrefsUtil.GetStringWithID(key, "", "_"));
    }

    public void Select(RecruitNewRewardModel goal)
    {
        selectReward = goal;
        PlayerPrefsUtil.SetStringWithID(key, goal.rewardKey ?? "", "_");
    }
}
