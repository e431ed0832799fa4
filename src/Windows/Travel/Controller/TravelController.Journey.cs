using Common;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

// The way from stop to stop.
public sealed partial class TravelController
{
    const int EnergyFrames = 20, EnergyPause = 10_000, PhotoEvery = 5;
    const float PhotoTime = 20, RewardTime = 10, LeastPause = 1;

    float GetCurrentTravelMaxMoveSpeed() => TravelDefine.GetCurrentMoveSpeedMax(Math.Max(0, Data.CarLevel)) * Data.CurrentCarSpeedPercent;

    public void MoveSpeedChange()
    {
        if (Data.TravelInfo.IsReachTop)
        {
            moveSpeed = 0;
            return;
        }
        if (travelState != TravelState.Traveling)
            return;
        var hasStood = moveSpeed == 0;
        moveSpeed = GetCurrentTravelMaxMoveSpeed();
        if (hasStood || moveSpeed == 0)
            uiTravel.Me.InitMePlayerSkeleton();
    }

    void ContinueTravel()
    {
        if (travelState != TravelState.Traveling)
            return;
        if (Data.TravelInfo is { CurrentSpeed: not 0, IsReachTop: false })
        {
            moveSpeed = GetCurrentTravelMaxMoveSpeed();
            uiTravel.CheckIn.HideCheckIn();
            uiTravel.Me.PlayAnimation(TravelPlayerAnimationEnum.Run);
            return;
        }
        moveSpeed = 0;
        uiTravel.Me.PlayAnimation(TravelPlayerAnimationEnum.Idle);
    }

    public void OnRefreshTravelRes(FlushCurrentTravelResponse news)
    {
        if (news.Result != OperateResult.Success)
            return;
        var journey = Data.TravelInfo;
        var isLogin = news.flushType == FlushTravelType.LoginTf;
        uiTravel.Progress.UpdateTravelInfo(journey.InferProgress, news.currentDistance, journey, isLogin, isLogin || news.flushType == FlushTravelType.Clockin);
        uiTravel.Me.UpdateCarState();
        if (isLogin)
        {
            uiTravel.Me.CheckCarResFirstTime();
            PreloadNearLvRes();
        }
        if (journey.IsReachTop)
        {
            travelState = TravelState.Traveling;
            uiTravel.Road.ReachTop();
            return;
        }
        if (news.currentDistance < news.endDistance && !news.Arriving)
        {
            if (isLogin)
            {
                travelState = TravelState.Traveling;
                ContinueTravel();
            }
            TravelRoad.LoadSpotCheckRawImg(null, -1);
        }
        else if (isLogin)
            uiTravel.Road.LoginSetToTravelDestination();
        else
        {
            isServerCheckCanCheckIn = true;
            uiTravel.Road.OnArriveTravelDestination();
        }
    }

    /// <summary>Only when the car must have arrived by now is the server asked.</summary>
    void InferTravelProgress()
    {
        var journey = Data.TravelInfo;
        if (travelState != TravelState.Traveling || journey.IsServeArriving || journey.IsReachTop || Clock.RealTime - journey.LastUpdateTime <= LeastPause || !journey.IsReachActualDistance)
            return;
        journey.LastUpdateTime = Clock.RealTime;
        Logic.RequestTravelInfo();
    }

    static void UpdateEnergy(int frameCount)
    {
        var (energy, now) = (Data.TravelEnergy, TimeHelper.ServerMilliseconds);
        if (frameCount % EnergyFrames != 0 || energy.current >= energy.limit || now <= energy.nextRequest)
            return;
        energy.nextRequest = now + EnergyPause;
        Logic.RequestRestoreStrength();
    }

    public void OnRestoreEnergyRes(RestoreStrengthResponse reply) => uiTravel.Energy.OnRefreshEnergy();

    // Checking in

    public void OnTravelClockRes(ClockInResponse reply)
    {
        WebsocketRequestManager.ConfirmRequest(WebsocketRequestEnum.CheckIn);
        if (reply.Result != OperateResult.Success)
        {
            if (reply.Code == ErrorCode.BingoAccountBeFrozen)
                uiTravel.Entries.CheckInUpSortingOrder();
            uiTravel.CheckIn.Reset();
            return;
        }
        if (!Data.IsCompleteBeginner)
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelEmpty);
        isServerCheckCanCheckIn = false;
        EventMarkAndExecute.AddExecute(EventMarkAndExecute.StampShown, () => ShowArrival(reply));
        uiTravel.CheckIn.ShowCheckinStar();
    }

    void ShowArrival(ClockInResponse reply)
    {
        var hasPhoto = (reply.nextSpotId - 1) % PhotoEvery == 0;
        if (hasPhoto)
            KeepPhoto(reply.nextSpotId);
        if (!Logic.IsInTravel)
        {
            UIManager.Inst.AddLoginPopList(UIDataMgr.UIGetObject.With(new UIGetObjectData(reply.Rewards)), PopIndex.JoyReward);
            return;
        }
        uiTravel.CheckIn.SetAlpha(0);
        if (!hasPhoto)
        {
            ShowClockInReward(reply);
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelAutoCloseDetailPhoto,
            new UITravelAutoCloseDetailPhotoData(Data.SpotAt(reply.nextSpotId), () => ShowClockInReward(reply), PhotoTime));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UITravelEmpty);
    }

    /// <summary>It is new in the album until he looks at it.</summary>
    static void KeepPhoto(int stop)
    {
        Data.Visits[stop] = new() { spotId = stop, signedInTime = TimeHelper.ServerMilliseconds, carLevel = Data.TravelCarLv };
        Data.PhotoUncheckListCache.Add(stop);
    }

    void ShowClockInReward(ClockInResponse reply)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UITravelEmpty);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(reply.Rewards) { time = RewardTime, ButtonOK = DriveOn });
        var before = Math.Max(reply.defaultGamePower, FindMaxDailyPower(reply.clockInSpotId));
        var now = Math.Max(reply.defaultGamePower, FindMaxDailyPower(reply.nextSpotId));
        if (before != now)
        {
            VornaTravelData.AreGamesSpent = false;
            UIManager.Inst.ShowUIForms(UIDataMgr.PowerMaxChangePanel, new PowerMaxChangeData(reply.otherGamePower, before, now));
        }
        uiTravel.CheckIn.OnCheckinResRefresh();
    }

    void DriveOn()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.PowerMaxChangePanel);
        if (!Logic.IsInTravel)
            return;
        travelState = TravelState.Traveling;
        ContinueTravel();
        // A night can lie between the stop and this tap, and then he has arrived at the next one.
        Logic.RequestTravelInfo();
        CheckPointController.AddToSequence((int)CheckPointGroup.CheckIn);
        CheckPointController.StartSequence();
        uiTravel.CheckIn.SetAlpha(1);
    }

    /// <summary>How much energy a day other games may bring: what the last stop that says so allows.</summary>
    static int FindMaxDailyPower(int currentSpot) =>
        Data.SpotConfigs.Take(Math.Max(0, currentSpot)).LastOrDefault(static spot => spot.maxGamePower > 0)?.maxGamePower ?? 0;

    // What the player has

    public void CurrentPlayerPropertyResponse(PlayerPropertyResponse news)
    {
        var isFirst = Data.PlayerPropertyReceiveCount == 1;
        if (news.Result != OperateResult.Success)
        {
            if (isFirst)
                Release(false);
            UIManager.Inst.ToastSocketError(news.Code);
            return;
        }
        uiTravel.Crystals.OnRefreshCoin();
        // The shield that stops a bomb is there until then.
        if (!uiTravel.Me.IsAboutToBeHit)
            uiTravel.Shields.OnRefreshShield();
        uiTravel.Stars.OnRefreshStar();
        if (!isFirst)
        {
            SyncLocalRate(false);
            uiTravel.Energy.OnRefreshEnergy();
            return;
        }
        if (Data.OtherGameAddPower < 1)
        {
            uiTravel.Energy.OnRefreshEnergy();
            Release(false);
        }
        else
        {
            Release(true);
            var before = news.powerInfo.Power - Data.OtherGameAddPower;
            uiTravel.Energy.UpdateEnergyUI(before, news.powerInfo.restorePowerLimit);
            uiTravel.Energy.ShowOtherEnergyEffect(before, news.powerInfo.Power, () => (slotStateMachine.GetCurrentState() as SlotDisableState)?.SetFinished());
        }
        uiTravel.OnFinishInit();
    }

    void Release(bool toDisable) => (slotStateMachine.GetCurrentState() as SlotNoneState)?.SetFinished(toDisable);
}
