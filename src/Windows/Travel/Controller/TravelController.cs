/*
 * Runs the travel screen through two state machines, one for the reels and one for their turning
 * by themselves, and tracks the requests that wait for an answer. Init has to come first, since it
 * sets the screen that nearly everything else here uses; BeginAnew then starts the machines.
 * OnUpdate gives them time while the player travels, and Exit and Dispose clear them. Reasons to
 * hold the reels are collected in a set and released together. Clicks on the car send a request
 * through the logic, and the matching reply method ends the wait and plays the effect or takes the
 * animation back.
 */
using Common;
using TravelFunGame;
using VornaTravel;

namespace Vorna;

/// <summary>
/// Keeps the rules of the open travel screen: when the reels may turn, what follows from a spin, and when the car drives. What is seen of it is the
/// screen's own; what the player has stands in <see cref="VornaTravelData"/> before the controller hears of it.
/// </summary>
public sealed partial class TravelController
{
    /// <summary>
    /// The first two limit the wait for an answer, the third the wait for a prize of a contest.
    /// </summary>
    const float UpgradeTimeout = 15, RepairTimeout = 15, StepRewardTimeoutDuration = 10;
    const int NearbyCars = 5;
    const string FigureOnFoot = "Travel/Vorna/2000000/config";

    /// <summary>
    /// The reels are free only when this is empty, so each reason has to be removed by whoever
    /// added it.
    /// </summary>
    readonly HashSet<AutoToSlotDisableEnum> _autoToSlotDisableSet = [];
    /// <summary>
    /// Null until Init has run.
    /// </summary>
    UITravel uiTravel = null!;
    TravelPvpState _pvpState;

    public StateMachineController<SlotMachineState> slotStateMachine { get; } = new();

    public StateMachineController<SlotAutoMachineState> slotAutoStateMachine { get; } = new();

    public WebsocketRequestManager WebsocketRequestManager { get; } = new();

    public CheckPointController CheckPointController { get; } = new();

    /// <summary>Of the car on the screen, 0 while it stands.</summary>
    public float moveSpeed { get; set; }

    /// <summary>The car has arrived, and the server says so too.</summary>
    public bool isServerCheckCanCheckIn { get; set; }

    /// <summary>Where things sit on somebody who walks.</summary>
    public TravelCarConfig noCarConfig { get; private set; } = new();

    /// <summary>
    /// Kept in the data and not here, so a change made there is seen here at once; pvpState, by
    /// contrast, belongs to the controller.
    /// </summary>
    public TravelState travelState { get => Data.TravelState; set => Data.TravelState = value; }

    public TravelPvpState pvpState { get => _pvpState; set => _pvpState = value; }

    static VornaTravelLogic Logic => VornaTravelLogic.Inst;

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    public TravelState GetTravelState() => travelState;

    public void SetTravelState(TravelState state) => travelState = state;

    public TravelPvpState GetTravelPvpState() => pvpState;

    public void SetTravelPvpState(TravelPvpState state) => pvpState = state;

    // A visit

    public void Init(UITravel ui)
    {
        uiTravel = ui;
        // If the asset can't be loaded, an empty config stands in, so that the comparisons with
        // maxCarId still work.
        noCarConfig = AssetLoader.LoadNative<TravelCarConfig>(FigureOnFoot) ?? new();
        BaseStateMachine<SlotMachineState>[] reels =
            [new SlotNoneState(), new SlotIdleState(), new SlotDisableState(), new SlotErrorState(), new SlotRequestState(), new SlotStopState(), new SlotDisplayTopState()];
        // BeginAnew initialises the machines and switches one to Closed, so the states have to be
        // added before it.
        foreach (var state in reels)
            slotStateMachine.AddState(state);
        BaseStateMachine<SlotAutoMachineState>[] autos =
            [new SlotAutoClosedState(), new SlotAutoState(), new SlotAutoDisableState(), new SlotAutoNextCloseState(), new SlotAutoPauseState()];
        foreach (var state in autos)
            slotAutoStateMachine.AddState(state);
        CheckPointController.AddAll();
        uiTravel.Reels.UpdateSlot(false);
    }

    /// <summary>After a login nothing of what was before it is still under way.</summary>
    public void BeginAnew()
    {
        // A timer left from before the login would otherwise release a hold that was set after it.
        FinishStepRewardTimeout();
        (isServerCheckCanCheckIn, moveSpeed) = (false, 0);
        ResetTempState();
        slotStateMachine.Init();
        slotAutoStateMachine.Init();
        // Only after Init; the player has to start the reels' own turning anew after each login.
        slotAutoStateMachine.SwitchTo(SlotAutoMachineState.Closed);
        WebsocketRequestManager.Clear();
    }

    public void ResetTempState()
    {
        CheckPointController.FinishAll();
        IsRequestedInviteFriend = IsDropping = IsLastDropActivityProp = false;
        DropVersion = 0;
        // Emptied directly, without the SetFinished that RemoveSlotAutoToDisable gives to held
        // reels; in BeginAnew the Init of the machine follows.
        _autoToSlotDisableSet.Clear();
        CurrentAttackTimeoutTimestamp = -1;
    }

    public void OnUpdate(float deltaTime)
    {
        // Outside the travel screen the machines stand still, and waiting requests are given no
        // time either.
        if (!Logic.IsInTravel)
            return;
        // The reels go first, so the machine for automatic turning sees the state they reached in
        // this same frame.
        slotStateMachine.OnUpdate(deltaTime);
        slotAutoStateMachine.OnUpdate(deltaTime);
        WebsocketRequestManager.Process(deltaTime);
    }

    public void OnFixedUpdate(int frameCount)
    {
        InferTravelProgress();
        UpdateEnergy(frameCount);
    }

    public void Exit() => Clear();

    /// <summary>
    /// Shared by Exit and Dispose. IsDropping, DropVersion and pvpState are left alone; the first
    /// two are reset by ResetTempState.
    /// </summary>
    void Clear()
    {
        CheckPointController.FinishAll();
        dropHash.Clear();
        _autoToSlotDisableSet.Clear();
        slotStateMachine.Clear();
        slotAutoStateMachine.Clear();
        WebsocketRequestManager.Clear();
        TravelPayLogic.Inst.ClearPack();
    }

    public void Dispose()
    {
        // Clear still works on both machines, so it has to come before they are disposed.
        Clear();
        slotStateMachine.Dispose();
        slotAutoStateMachine.Dispose();
        CheckPointController.Clear();
    }

    // Reels that turn by themselves

    public void AddSlotAutoToDisable(AutoToSlotDisableEnum reason) => _autoToSlotDisableSet.Add(reason);

    public void RemoveSlotAutoToDisable(AutoToSlotDisableEnum reason)
    {
        _autoToSlotDisableSet.Remove(reason);
        // With StepReward and TravelActivity both set, removing one leaves the reels held;
        // removing the second lets them go. If they aren't in the disabled state, only the set
        // changes.
        if (_autoToSlotDisableSet.Count == 0 && slotStateMachine.GetCurrentState() is SlotDisableState held)
            held.SetFinished();
    }

    public bool IsSlotAutoToDisable => _autoToSlotDisableSet.Count > 0;

    /// <summary>They stop after the spin that is under way.</summary>
    public void SetStopLoopSlotNext()
    {
        // A running or paused machine may finish its spin first, while a held one closes at once.
        // Closed, or already about to close, it is left as it is.
        switch (slotAutoStateMachine.GetCurrentState())
        {
            case SlotAutoState turning:
                turning.GoNextClose();
                break;
            case SlotAutoPauseState paused:
                paused.GoNextClose();
                break;
            case SlotAutoDisableState held:
                held.GoClosed();
                break;
        }
    }

    /// <summary>The spin under way is the last that began by itself. While a raid holds them they stay as they are.</summary>
    public void StopLoopSlotNext()
    {
        // The held state is left out on purpose of the condition, because SetStopLoopSlotNext
        // would close it directly.
        if (slotAutoStateMachine.GetCurrentState() is SlotAutoState or SlotAutoPauseState)
            SetStopLoopSlotNext();
    }

    public void StopLoopSlotDirect()
    {
        // Unlike SetStopLoopSlotNext this closes from each state named here at once, also from the
        // one that was only waiting for its last spin.
        switch (slotAutoStateMachine.GetCurrentState())
        {
            case SlotAutoState turning:
                turning.GoClosed();
                break;
            case SlotAutoPauseState paused:
                paused.GoClosed();
                break;
            case SlotAutoDisableState held:
                held.GoClosed();
                break;
            case SlotAutoNextCloseState ending:
                ending.SetClosed();
                break;
        }
    }

    /// <summary>A prize of a contest is due: they wait for it, but not for ever.</summary>
    public void OnTravelMachinePauseByStepReward(bool pause)
    {
        // Done for both directions, so there is one timer at most: a second pause starts the ten
        // seconds afresh, and a resume leaves none behind.
        FinishStepRewardTimeout();
        if (pause)
        {
            AddSlotAutoToDisable(AutoToSlotDisableEnum.StepReward);
            // If nobody resumes in time, the method calls itself with false, which takes the
            // reason away and wakes the machine.
            uiTravel.After(StepRewardTimeoutDuration, () => OnTravelMachinePauseByStepReward(false), nameof(StepRewardTimeoutDuration));
        }
        else
        {
            RemoveSlotAutoToDisable(AutoToSlotDisableEnum.StepReward);
        }
        // A machine held by something else isn't started or stopped, but told whether to be paused
        // afterwards. The case with the condition has to stand before the plain one, which then
        // means resume. A closed or closing machine is not touched.
        switch (slotAutoStateMachine.GetCurrentState())
        {
            case SlotAutoState turning when pause:
                turning.GoPause();
                break;
            case SlotAutoDisableState held when pause:
                held.SetPaused();
                break;
            case SlotAutoDisableState held:
                held.SetResumePause();
                break;
            case SlotAutoPauseState paused when !pause:
                paused.GoResume();
                break;
        }
    }

    /// <summary>
    /// The name is the key under which the timer was scheduled; both places must use the same one.
    /// </summary>
    void FinishStepRewardTimeout() => uiTravel.CancelScheduled(nameof(StepRewardTimeoutDuration));

    public void OnStepRewardShown(int[] stages)
    {
        // Ends only the time limit. The hold stays until OnTravelMachinePauseByStepReward is
        // called with false.
        FinishStepRewardTimeout();
        TravelSellingPoints.ExpoStepAwardGet(stages);
    }

    // The car

    public bool GetIsDriveCar(int carId) => Data.GetTargetCarResId(carId) > noCarConfig.maxCarId;

    /// <summary>
    /// Resource ids up to maxCarId are figures on foot: with a maxCarId of 3, id 3 gives Shoe and
    /// id 4 gives Car.
    /// </summary>
    public CarShape GetCarShape(int carId) => GetIsDriveCar(carId) ? CarShape.Car : CarShape.Shoe;

    /// <summary>
    /// The same comparison for the player's own current resource, without the way over a car id.
    /// </summary>
    public bool IsCurrentDriveCar => Data.TravelCarResId > noCarConfig.maxCarId;

    public void OnClickUpgrade(bool isFromList)
    {
        // A second click is ignored until the reply has confirmed the first request or its time
        // has run out.
        if (WebsocketRequestManager.HasRequest(WebsocketRequestEnum.Upgrade))
            return;
        if (!Data.GetCanUpgrade(out var error))
        {
            UIManager.Inst.MakeToast(error);
            return;
        }
        Logic.RequestCarUpgrade();
        // Registered for 15 seconds; without an answer ResetWebsocketTimeout is called on the
        // player's figure. OnCarUpgradeRes confirms it under the same key.
        WebsocketRequestManager.AddRequest(WebsocketRequestEnum.Upgrade, uiTravel.Me.ResetWebsocketTimeout, UpgradeTimeout);
        uiTravel.Me.PlayClickUpgradeAnim();
        // Reported as 0 when there is no next car.
        var next = Data.NextCarConfig?.carConfigId ?? 0;
        if (isFromList)
            TravelSellingPoints.ClickCarUpgrade(next);
        else
            TravelSellingPoints.ClickCarUpgrade2(next);
    }

    public void OnCarUpgradeRes(UpdateCarResponse reply)
    {
        // Confirmed before the result is looked at, so that a refusal also ends the wait and the
        // button works again.
        WebsocketRequestManager.ConfirmRequest(WebsocketRequestEnum.Upgrade);
        if (reply.Result != OperateResult.Success)
        {
            // The click has already started the animation; on success PlayUpgradeEffect takes over
            // instead.
            uiTravel.Me.FinishUpgradeAnim();
            return;
        }
        uiTravel.Workshop.PlayUpgradeEffect(reply);
        TravelPayLogic.Inst.RequestGoodsList(true);
        // Comes with each upgrade, because the range around the car level has moved.
        PreloadNearLvRes();
    }

    public void OnClickRepair(bool isList)
    {
        if (WebsocketRequestManager.HasRequest(WebsocketRequestEnum.Repair))
            return;
        // Stored before the request leaves, so it holds the price as it was at the click.
        Data.repairCost = Data.GetRepairCrystalNum();
        Logic.RequestTravelFunRepairCar();
        WebsocketRequestManager.AddRequest(WebsocketRequestEnum.Repair, uiTravel.Me.ResetWebsocketTimeout, RepairTimeout);
        uiTravel.Me.PlayClickRepairAnim();
        if (isList)
            TravelSellingPoints.ClickRepair(Data.CarLevel);
        else
            TravelSellingPoints.ClickRepair2(Data.CarLevel);
    }

    public void OnCarRepairRes(TravelFunRepairCarResponse reply)
    {
        // As with the upgrade, a refusal has to end the wait too.
        WebsocketRequestManager.ConfirmRequest(WebsocketRequestEnum.Repair);
        // The effect is told whether the repair also brought a star.
        if (reply.Result == OperateResult.Success)
            uiTravel.Workshop.PlayRepairEffect(reply.itemInfoes.Exists(static item => item.slotMachineItemType == SlotMachineItemType.Star));
        else
            uiTravel.Me.FinishRepairAnim();
    }

    public void OnCarRewardedRes(TravelFunClaimCarRewardsResponse reply)
    {
        if (reply.Result != OperateResult.Success)
        {
            UIManager.Inst.ToastSocketError(reply.Code);
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(reply.commonRewards));
        // Energy among the rewards is asked for anew from the server, while the crystals and the
        // car list are refreshed from what is already here.
        if (reply.commonRewards.Exists(static reward => reward.Type == ItemType.TravelFunPower))
            Logic.RequestRestoreStrength();
        uiTravel.Crystals.OnRefreshCoin();
        uiTravel.Cars.UpdateCarList();
    }

    /// <summary>So that the next car is there when it is bought, and those of others when they are met.</summary>
    void PreloadNearLvRes()
    {
        // Level 12 covers 7 to 17, level 2 covers 0 to 7: the lower end stops at 0, the upper one
        // isn't limited here.
        for (var car = Math.Max(0, Data.CarLevel - NearbyCars); car <= Data.CarLevel + NearbyCars; car++)
        {
            // Levels that are still on foot are passed over, so only resources of real cars are
            // loaded ahead.
            if (GetIsDriveCar(car))
                AssetBundleManager.Inst.PreLoadAssetBundle(Data.GetTargetCarResId(car));
        }
    }
}
