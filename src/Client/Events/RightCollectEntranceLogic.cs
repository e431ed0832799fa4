using VornaSwagger;

namespace Vorna;

/// <summary>What the hall offers at its end side: films for coins, and campaigns for inviting others.</summary>
public sealed class RightCollectEntranceLogic : SingletonLogic<RightCollectEntranceLogic, CollectEntranceData>
{
    const int AdInterval = 60;

    public void RequestInvite() => VornaSwaggerApi.AccountAcquisitionInfo(new AccountAcquisitionInfoParamModel { version = GameConfigs.InsideVersion }).Then(info =>
    {
        LogicData.InviteData = info;
        LogicData.AddEntranceData(info);
        PlayerData.Inst.m_inviteCodeID = info?.inviteCode ?? "";
    });

    /// <param name="hasEnteredCode">The welcome gift is shown at once; what else there is to tell waits until the player is back in the hall.</param>
    public void RequestPullNew(bool hasEnteredCode = false)
    {
        var data = GameData.Inst;
        VornaSwaggerApi.AccountRecruitNewShowInfo(new RecruitNewShowParamModel
        {
            version = GameConfigs.InsideVersion,
            plate = (int)data.m_deviceType,
            shuzilmId = data.ShuzilmDeviceId,
            shuzilmOAID = data.ShuzilmOAID,
            deviceId = data.m_deviceId,
            tidefinData = data.TidefinInfo,
        }).Then(info =>
        {
            if (info == null)
                return;
            LogicData.NewPullNewData = info;
            LogicData.AddEntranceData(info);
            var data = PullNewUsersLogic.Inst.LogicData;
            (data.isNewAccount, data.newRewardList) = (info.isNewAccount, info.newRewardList);
            ShowNews(info, hasEnteredCode);
        });
    }

    /// <summary>What has happened since he was here last: he has a friend now, and his goal is reached or missed.</summary>
    static void ShowNews(RecruitNewAccountShowInfoModel info, bool hasEnteredCode)
    {
        if (info.isNewReward)
        {
            var welcome = UIDataMgr.UIPullNewUsersAward.With(new UIPullNewUsersAwardData(info.newRewardList)
            {
                titleType = UIPullNewUsersAwardData.TitleType.Welcome,
                content = TextFormat.Fill(LocalizationManager.GetLocalizationData("pn_tips14"), info.newLinkAccount?.name ?? ""),
            });
            if (hasEnteredCode)
                UIManager.Inst.ShowUIForms(welcome);
            else
                Queue(welcome);
        }
        if (info.isFailure)
            Queue(UIDataMgr.UIPullNewUsersFail.With("not_completed_keep_trying"));
        // The page shows it too, and asks where play money shall go.
        if (info.isComplete && !UIManager.Inst.ExistUI(UIDataMgr.UIPullNewUsers))
            Queue(UIDataMgr.UIPullNewUsers);
        if (info.isShowTask)
            Queue(UIDataMgr.UIPullNewUsersSelect);
    }

    static void Queue(UIOpening window) => UIManager.Inst.AddLoginPopList(window, PopIndex.PullNewPlayers, null, true);

    /// <param name="force">Ask even when the answer is less than a minute old.</param>
    public void RequestAd(bool force)
    {
        var now = TimeHelper.ServerSeconds;
        if (!force && now - LogicData.AdAsked <= AdInterval)
            return;
        LogicData.AdAsked = now;
        VornaSwaggerApi.AccountAdShopV2().Then(films =>
        {
            LogicData.AdShopData = films;
            LogicData.AddEntranceData(films);
            if (films != null)
                EventManager.Inst.OnAdMallRes.Invoke(films);
        });
    }
}
