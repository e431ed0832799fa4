using Common;
using Net.Message;
using TravelFunGame;

namespace Vorna;

// What the travel server tells. Each handler brings the data up to date; whoever shows it hears the event of the command afterwards.
public sealed partial class VornaTravelLogic
{
    const float RewardTime = 10;
    const string AttackNotice = "Blueprints/UI/TopNotice/TravelAttackMessage";

    void Take(IEnumerable<ItemInfo> items, PowerInfo? power)
    {
        foreach (var item in items)
            LogicData.UpdateProp(item);
        FillEnergy(power);
    }

    public void FillEnergy(PowerInfo? power) => LogicData.TravelEnergy.Fill(power);

    // The beginning of a visit

    [GatewayMessageBody(MessageTypeV2.LoginTravelFun, "travel login", true)]
    void OnTravelLogin(LoginResponse reply)
    {
        if (reply.Result == OperateResult.Success)
        {
            Loom.QueueOnMainThread(() =>
            {
                LogicData.SetAndCheckTravelVersion(reply.travelFunCacheId);
                PlayerPrefsUtil.SetBoolWithID(PPDefine.JOIN_TRAVEL, true, "_");
                LogicData.Clear();
            });
            return;
        }
        Loom.QueueOnMainThread(() => UIManager.Inst.ToastSocketError(reply.Code));
        if (reply.Code == ErrorCode.OtherLogin)
            Disconnect();
    }

    [GatewayMessageBody(MessageTypeV2.PlayerInfoCmd, "who travels")]
    void OnTravelPlayerInfoRes(PlayerInfoResponse news)
    {
        LogicData.playerInfo = news;
        if (!news.isCompleteBeginner)
            (LogicData.ServerTopSlotRate.Value, LogicData.SlotRateIndex.Value) = (1, 0);
        LogicData.DailyInvitePopTimes = news.popUpTimes;
    }

    [GatewayMessageBody(MessageTypeV2.SpotConfig, "the stops")]
    void WorldMapConfigRes(SpotConfigResponse news) => LogicData.SpotConfigs = [.. news.spotConfigs.OrderBy(static spot => spot.spotId)];

    [GatewayMessageBody(MessageTypeV2.SlotMachineItemConfig, "the reels")]
    void SlotMachineItemConfigResponse(SlotMachineItemConfigResponse news) => LogicData.SlotMachine.RowConfigs = news.slotMachineRowConfigs;

    [GatewayMessageBody(MessageTypeV2.CurrentCompletedConditionRateCmd, "the rates")]
    void CurrentUnlockRateResponse(CurrentCompletedConditionRateResponse news) => LogicData.TakeRates(news);

    /// <summary>Which one is chosen, this device knows best.</summary>
    [GatewayMessageBody(MessageTypeV2.CurrentSlotMachineSelectedRateCmd, "the chosen rate")]
    static void CurrentSotMachineRateResponse(CurrentSlotMachineSelectedRateResponse news)
    {
    }

    [GatewayMessageBody(MessageTypeV2.TravelFunCarConfigCmd, "the cars")]
    void CurrentTravelFunCarConfigResponse(TravelFunCarConfigResponse news) => LogicData.TakeCars(news);

    [GatewayMessageBody(MessageTypeV2.PlayerProperty, "what the player has")]
    void CurrentPlayerPropertyResponse(PlayerPropertyResponse news)
    {
        LogicData.PlayerPropertyReceiveCount++;
        if (news.Result != OperateResult.Success || news.itemInfoes.Count == 0)
            return;
        Take(news.itemInfoes, news.powerInfo);
        LogicData.shieldMax = news.maxShieldNum;
    }

    [GatewayMessageBody(MessageTypeV2.OtherGamePowerTipsCmd, "energy won elsewhere")]
    void OtherGamePowerTipsRes(OtherGamePowerTipsResponse news) => LogicData.OtherGameAddPower = news.addPower;

    /// <summary>The screen leaves for the hall.</summary>
    [GatewayMessageBody(MessageTypeV2.SystemKickedOffline, "the visit is ended")]
    static void SystemKickedOfflineRes(KickedOffLineResponse news)
    {
    }

    // On the road

    [GatewayMessageBody(MessageTypeV2.FlushCurrentTravel, "the journey")]
    void OnTravelInfoRes(FlushCurrentTravelResponse news)
    {
        if (news.Result != OperateResult.Success)
            return;
        LogicData.TravelInfo.Update(news, LogicData.SpotConfigs.Count, LogicData.TravelState == TravelState.Arriving);
        LogicData.TravelCarLv = news.currentCarConfigId;
        LogicData.carFaultLevel = news.carFaultLevel;
    }

    [GatewayAnswer(MessageTypeV2.ClockIn, "checked in")]
    void OnTravelClockRes(ClockInResponse reply) => Take(reply.itemInfoes, reply.powerInfo);

    [GatewayAnswer(MessageTypeV2.TurnSlotMachine, "a spin")]
    void TurnSlotMachineResponse(TurnSlotMachineResponse reply)
    {
        Take(reply.itemInfoes, reply.powerInfo);
        if (reply.itemInfoes.Exists(static item => item.slotMachineItemType == SlotMachineItemType.ActivityProps) && !LogicData.HasRunningActivity)
            RequestTravelFunActivity();
    }

    [GatewayMessageBody(MessageTypeV2.RestoreStrength, "energy")]
    void RestoreStrengthResponse(RestoreStrengthResponse reply)
    {
        FillEnergy(reply.powerInfo);
        LogicData.CheckUpLocalTopRate();
    }

    // The car

    [GatewayAnswer(MessageTypeV2.UpdateCar, "the next car")]
    void UpgradeCarRes(UpdateCarResponse reply)
    {
        LogicData.TravelProps[SlotMachineItemType.Crystal] = reply.curGold;
        Take(reply.itemInfoes, reply.powerInfo);
        LogicData.TravelCarLv = reply.newCarConfigId;
        LogicData.shieldMax = reply.curMaxShieldNum;
    }

    [GatewayAnswer(MessageTypeV2.RepairCarCmd, "the car is mended")]
    void TravelFunCurrentCarStarRes(TravelFunRepairCarResponse reply)
    {
        LogicData.TravelProps[SlotMachineItemType.Star] = reply.curStar;
        Take(reply.itemInfoes, null);
        LogicData.carFaultLevel = 0;
        LogicData.TravelCarLv = reply.curCarId;
    }

    [GatewayMessageBody(MessageTypeV2.TravelFunClaimCarRewardsCmd, "rewards of a car")]
    void CarRewardRes(TravelFunClaimCarRewardsResponse reply)
    {
        if (reply.Result == OperateResult.Success && reply.rewardedCarConfigIds is { Length: > 0 } cars)
            LogicData.RewardedCarId = cars[^1];
    }

    // Raids

    [GatewayMessageBody(MessageTypeV2.RevengeListCmd, "who has raided the player")]
    void RevengeListRes(RevengeListResponse reply) => LogicData.RevengeListResponse = reply;

    [GatewayMessageBody(MessageTypeV2.AttackFriendListCmd, "friends within reach")]
    static void AttackFriendListRes(AttackFriendListResponse reply)
    {
    }

    [GatewayMessageBody(MessageTypeV2.UseBomb, "a bomb was thrown")]
    void UseBombRes(UseBombResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            LogicData.UpdateProp(reply.itemInfo);
    }

    [GatewayMessageBody(MessageTypeV2.UseMascot, "a theft")]
    void UseMascotRes(UseMascotResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            LogicData.UpdateProp(reply.itemInfo);
    }

    [GatewayAnswer(MessageTypeV2.CancelMascotOrBombCmd, "a raid was given up")]
    void CancelMascotOrBombRes(CancelMascotOrBombResponse reply)
    {
        FillEnergy(reply.powerInfo);
        LogicData.CheckUpLocalTopRate();
    }

    [GatewayMessageBody(MessageTypeV2.BombAndMascotListCmd, "raids on the player")]
    static void BombAndMascotList(BombAndMascotListResponse reply)
    {
    }

    [GatewayMessageBody(MessageTypeV2.AttackedCmd, "attacked")]
    static void AttackedRes(AttackedResponse news)
    {
    }

    [GatewayMessageBody(MessageTypeV2.BombAndMascotInfoCmd, "somebody raids the player")]
    void BombAndMascotInfo(BombAndMascotInfoResponse news)
    {
        if (!IsInTravel || news.accountInfo is not { } attacker)
            return;
        (string Text, object[] Args)? notice = news.attackType switch
        {
            AttackType.AttackTypeBomb => ("travel_attack_message", [news.attackType]),
            AttackType.AttackTypeMascot => ("travel_robbed_message", [news.attackType, news.itemInfoes.FirstOrDefault()?.Add ?? 0L]),
            _ => null,
        };
        if (notice is var (text, args))
            UIManager.Inst.ShowTopNotice(new TopNoticeData
            {
                message = TextFormat.Fill(LocalizationManager.GetLocalizationData(text), attacker.Name),
                resPath = AttackNotice,
                playerInfo = attacker.ToPlayerShowInfo(),
                args = args,
            });
    }

    // Company and contests

    [GatewayMessageBody(MessageTypeV2.TravelFunFriendlistCmd, "friends on the road")]
    void InvitedFriendRes(TravelFunFriendListResponse reply) =>
        LogicData.TravelFunFriendListResponse = reply.Result == OperateResult.Success ? reply : new TravelFunFriendListResponse();

    [GatewayMessageBody(MessageTypeV2.InvitedFriendCmd, "a friend is invited")]
    void InvitedFriendRes(TravelFunInvitedFriendResponse reply)
    {
        if (reply.Result != OperateResult.Success)
        {
            // He has set out meanwhile, or is no friend any more. His row says that he is invited, until the list comes anew.
            RequestTravelFunFriendList(RequestTravelFriendParam.All);
            return;
        }
        const string Sent = "travel_invite_received";
        if (reply.commonRewards.Count == 0)
        {
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData(Sent));
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(reply.commonRewards) { content = Sent, time = RewardTime });
        // The answer doesn't say how much energy there is now.
        RequestRestoreStrength();
    }

    [GatewayMessageBody(MessageTypeV2.SpotSignedInTimeCmd, "when the player was there")]
    void SpotSignedInTimeRes(SpotSignedInTimeResponse reply)
    {
        foreach (var visit in reply.spotSignedInTimes)
            LogicData.Visits[visit.spotId] = visit;
    }

    [GatewayMessageBody(MessageTypeV2.ProgressConfig, "the contest with stages")]
    void ProgressConfig(TravelFunActivityResponse news)
    {
        if (news.Result == OperateResult.Success)
            LogicData.TakeProgress(news);
    }

    /// <summary>The prize is told once the bar has run to its end.</summary>
    [GatewayMessageBody(MessageTypeV2.ActivityRewardCmd, "a stage is full")]
    void TravelFunActivityReward(TravelFunActivityRewardResponse news)
    {
        Take(news.itemInfoes, news.powerInfo);
        LogicData.CheckUpLocalTopRate();
        EventMarkAndExecute.AddExecute(EventMarkAndExecute.StepAwardFinished, () => UIManager.Inst.WhenNotFillingIn(() =>
        {
            if (!IsInTravel)
            {
                UIManager.Inst.AddLoginPopList(UIDataMgr.UIGetObject.With(new UIGetObjectData(news.commonRewards)), PopIndex.JoyReward);
                return;
            }
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(news.commonRewards)
            {
                time = RewardTime,
                ButtonOK = () =>
                {
                    RequestTravelFunActivity();
                    EventManager.Invoke(EventEnum.TravelRefreshRes);
                    EventManager.Invoke(EventEnum.TravelMachinePauseByStepReward, false);
                },
            });
            EventManager.Inst.TravelStepRewardShown.Invoke(news.stageConfigIds ?? []);
        }));
    }
}
