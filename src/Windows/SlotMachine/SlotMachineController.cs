using System.Collections;
using Vorna;
using Xclient;

namespace SlotMachine;

/// <summary>What the machine does, from the press of its button to the end of what was won.</summary>
public enum SlotMachineState
{
    None = 0,
    Idle = 1,
    Request = 2,
    Error = 3,
    Stop = 4,
    Disable = 5,
    FreeSlot = 6,
    RateFreeze = 7,
}

/// <summary>Whether it begins its spins by itself.</summary>
public enum SlotAutoMachineState
{
    None = 0,
    Closed = 1,
    Auto = 2,
    AutoDisable = 3,
    AutoPause = 4,
    NextClose = 5,
}

/// <summary>Set when something that a routine waits for has happened.</summary>
public sealed class WaitHandler
{
    public bool IsCompleted { get; private set; }

    public void SetCompleted() => IsCompleted = true;

    public void Reset() => IsCompleted = false;
}

/// <summary>Drives the spins. The server decides them; here they are asked for, awaited and revealed.</summary>
public sealed class SlotMachineController
{
    const float PauseStep = 0.1f, CoinTime = 1;

    readonly WaitHandler _currentWaitHandler = new();

    public SlotMachineController(UISlotMachine ui)
    {
        Window = ui;
        foreach (var state in (BaseStateMachine<SlotAutoMachineState>[])[new SlotMachineAutoClosedState(this), new SlotMachineAutoState(this), new SlotMachineAutoDisableState(), new SlotMachineAutoNextCloseState(this), new SlotMachineAutoPauseState(this)])
            slotAutoStateMachine.AddState(state);
        foreach (var state in (BaseStateMachine<SlotMachineState>[])[
            new SlotMachineNoneState(this), new SlotMachineIdleState(this), new SlotMachineDisableState(this), new SlotMachineErrorState(this), new SlotMachineRequestState(this),
            new SlotMachineStopState(this), new SlotMachineFreeSlotState(this), new SlotMachineRateFreezeState(this)])
            slotStateMachine.AddState(state);
    }

    public UISlotMachine Window { get; }

    public StateMachineController<SlotMachineState> slotStateMachine { get; } = new();

    public StateMachineController<SlotAutoMachineState> slotAutoStateMachine { get; } = new();

    public WebsocketRequestManager WebsocketRequestManager { get; } = new();

    /// <summary>The spin has failed.</summary>
    public bool SlotError { get; set; }

    public SlotMachineState? State => slotStateMachine.GetCurrentState()?.SelfState;

    public SlotAutoMachineState? AutoState => slotAutoStateMachine.GetCurrentState()?.SelfState;

    public bool IsAuto => AutoState == SlotAutoMachineState.Auto;

    /// <summary>What the server has decided is being shown, and needs no line any more.</summary>
    public bool ShowsResult => State is SlotMachineState.Stop or SlotMachineState.FreeSlot or SlotMachineState.RateFreeze || State == SlotMachineState.Request && Data.CurrentSlotRes != null;

    static SlotMachineData Data => SlotMachineLogic.Inst.LogicData;

    public void OnUpdate(float deltaTime)
    {
        if (!SlotMachineLogic.Inst.IsInSlotMachine)
            return;
        slotStateMachine.OnUpdate(deltaTime);
        slotAutoStateMachine.OnUpdate(deltaTime);
        WebsocketRequestManager.Process(deltaTime);
    }

    public void Begin()
    {
        slotAutoStateMachine.Init();
        slotAutoStateMachine.SwitchTo(SlotAutoMachineState.Closed);
        slotStateMachine.Init();
        slotStateMachine.SwitchTo(SlotMachineState.Idle);
        WebsocketRequestManager.Clear();
    }

    public void Clear()
    {
        slotStateMachine.Clear();
        slotAutoStateMachine.Clear();
        WebsocketRequestManager.Clear();
    }

    // What the player wants

    public bool CanPay => PlayerData.Inst.IsMoneyEnough(MoneyType.GOLD, Data.CurrentBet);

    /// <returns>True only when he can't pay.</returns>
    public bool StartSlot(bool isAuto)
    {
        if (slotStateMachine.GetCurrentState() is not SlotMachineIdleState idle || isAuto && !idle.CanGoAuto)
            return false;
        if (slotAutoStateMachine.GetCurrentState() is SlotMachineAutoNextCloseState ending)
        {
            ending.SetClosed();
            return false;
        }
        if (Data.CurrentBet < 1)
            return false;
        if (!PlayerData.Inst.CostMoney(MoneyType.GOLD, Data.CurrentBet))
            return true;
        idle.GoRequest();
        Window.OnRefreshCoin(PlayerData.Inst.gold - Data.CurrentBet, false);
        return false;
    }

    /// <summary>No further spin begins by itself; the one that runs ends as it should.</summary>
    public void SetStopLoopSlotNext()
    {
        switch (slotAutoStateMachine.GetCurrentState())
        {
            case SlotMachineAutoState auto:
                auto.GoNextClose();
                break;
            case SlotMachineAutoPauseState pause:
                pause.GoNextClose();
                break;
            case SlotMachineAutoDisableState disabled:
                disabled.GoClosed();
                break;
        }
    }

    public void SwitchBet(bool isAdd)
    {
        if (AutoState != SlotAutoMachineState.Closed || State != SlotMachineState.Idle)
            return;
        SlotMachineLogic.Inst.SlotBetChange(isAdd);
        Window.Stake.SyncBet();
    }

    /// <summary>After the logic has taken the answer.</summary>
    public void TurnSlotRes(StartSlotGameRes? res)
    {
        var isOld = res is { Reserved: > 0 } && res.Reserved != Data.SlotSpinCount;
        if (!isOld && res?.Code != (int)Enums.Code.Succ)
            SlotError = true;
    }

    // What was won

    public static IEnumerator WhilePaused()
    {
        while (Data.IsPauseSlotPopup)
            yield return Yielders.WaitForSeconds(PauseStep);
    }

    /// <summary>Lets the player see what a turn of the reels has brought, and his coins grow.</summary>
    public IEnumerator Drops(ISlotMachineResult? result)
    {
        if (result == null)
            yield break;
        if (result.GetBaseRewardParam() is { } reward)
        {
            if (Data.CurrentBet > 0 && reward.RewardNum / Data.CurrentBet >= SlotMachineDefine.BigWinMin)
            {
                reward.CloseAction = OnCloseAutoWindow;
                yield return Shown(UIDataMgr.UISlotMachineBaseReward.With(reward));
            }
            Data.TempResultBalance += reward.RewardNum;
        }
        Window.OnRefreshCoin(Data.TempResultBalance, false);
        yield return WhilePaused();
        if (result.GetPoolRewardNum() < 1)
            yield break;
        Window.Win.ShowCoinAppear();
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.SlotMachinePoolReward);
        yield return Yielders.WaitForSeconds(CoinTime);
        yield return WhilePaused();
        yield return Shown(UIDataMgr.UISlotMachineOtherReward.With(new(SlotMachineRewardEnum.Pool, result.GetPoolRewardNum(), 0, OnCloseAutoWindow)));
        Data.TempResultBalance += result.GetPoolRewardNum();
        Window.OnRefreshCoin(Data.TempResultBalance, false);
    }

    static StartSlotGameRes? Spin => Data.CurrentSlotRes;

    public IEnumerator CoShowFreeSlotStart() => Shown(UIDataMgr.UISlotMachineFreeSlotStart.With(new(SlotMiniGameEnum.FreeSlot, Spin?.Scatter?.Count ?? 0, OnCloseAutoWindow)));

    public IEnumerator CoShowFreeSlotReward() =>
        Shown(UIDataMgr.UISlotMachineOtherReward.With(new(SlotMachineRewardEnum.FreeSlot, Spin?.Scatter?.Total ?? 0, Spin?.Scatter?.Count ?? 0, OnCloseAutoWindow)));

    public IEnumerator CoShowFreezeRateStart() => Shown(UIDataMgr.UISlotMachineFreeSlotStart.With(new(SlotMiniGameEnum.FreezeRate, Spin?.Scatter2?.Count ?? 0, OnCloseAutoWindow)));

    public IEnumerator CoShowFreezeRateReward() =>
        Shown(UIDataMgr.UISlotMachineOtherReward.With(new(SlotMachineRewardEnum.FreezeRate, Spin?.Scatter2?.Total ?? 0, Spin?.Scatter2?.Count ?? 0, OnCloseAutoWindow)));

    /// <summary>Opens a box and waits until the player, or its time, has closed it.</summary>
    IEnumerator Shown(UIOpening box)
    {
        _currentWaitHandler.Reset();
        UIManager.Inst.ShowUIForms(box);
        while (!_currentWaitHandler.IsCompleted)
            yield return null;
    }

    void OnCloseAutoWindow()
    {
        if (SlotMachineLogic.Inst.IsInSlotMachine)
            _currentWaitHandler.SetCompleted();
    }
}
