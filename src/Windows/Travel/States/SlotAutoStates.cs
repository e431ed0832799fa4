using VornaTravel;

namespace Vorna;

/// <summary>What the states of the reels share that turn by themselves.</summary>
public abstract class AutoState : BaseStateMachine<SlotAutoMachineState>
{
    protected const float StartDuration = 1;

    protected static UITravel Screen => UITravel.Current!;

    protected static TravelController Controller => Screen.Controller;

    protected void GoTo(SlotAutoMachineState next)
    {
        CurrentNextState = next;
        SwitchToNext();
    }

    public override string ToString() => $"Type:{GetType().Name}, {base.ToString()}";
}

/// <summary>The player begins each spin himself.</summary>
public sealed class SlotAutoClosedState : AutoState
{
    public override SlotAutoMachineState SelfState => SlotAutoMachineState.Closed;

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.Auto];

    protected override void OnEnter(BaseStateMachine<SlotAutoMachineState>? preState)
    {
        Screen.ActiveAutoTurnSlotMask(false);
        TravelMachine.EnableRate(Controller.slotStateMachine.GetCurrentState() is SlotIdleState);
        Screen.Machine.PressSlotBtn(false);
    }

    public void GoAuto() => GoTo(SlotAutoMachineState.Auto);
}

/// <summary>A spin is asked for each second. Whatever stands in its way then lets it through at another time.</summary>
public sealed class SlotAutoState : AutoState
{
    float time;

    public override SlotAutoMachineState SelfState => SlotAutoMachineState.Auto;

    public override SlotAutoMachineState[] PreviewStates => [SlotAutoMachineState.AutoDisable, SlotAutoMachineState.Closed, SlotAutoMachineState.AutoPause];

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.AutoDisable, SlotAutoMachineState.NextClose, SlotAutoMachineState.AutoPause];

    protected override void OnEnter(BaseStateMachine<SlotAutoMachineState>? preState)
    {
        time = StartDuration;
        Screen.ActiveAutoTurnSlotMask(true);
        Screen.Machine.PressSlotBtn(true);
    }

    public override void OnUpdate(float deltaTime)
    {
        time += deltaTime;
        if (time < StartDuration)
            return;
        time = 0;
        if (Controller.StartSlot(true))
            GoNextClose();
    }

    public void GoPause() => GoTo(SlotAutoMachineState.AutoPause);

    public void GoDisable() => GoTo(SlotAutoMachineState.AutoDisable);

    public void GoNextClose() => GoTo(SlotAutoMachineState.NextClose);

    public void GoClosed() => GoTo(SlotAutoMachineState.Closed);
}

/// <summary>Held while the player raids somebody, and then as before.</summary>
public sealed class SlotAutoDisableState : AutoState
{
    public override SlotAutoMachineState SelfState => SlotAutoMachineState.AutoDisable;

    public override SlotAutoMachineState[] PreviewStates => [SlotAutoMachineState.AutoPause, SlotAutoMachineState.Auto];

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.AutoPause, SlotAutoMachineState.Auto];

    protected override void OnEnter(BaseStateMachine<SlotAutoMachineState>? preState) => Screen.ActiveAutoTurnSlotMask(false);

    protected override void OnExit(BaseStateMachine<SlotAutoMachineState>? nextState) => Screen.ActiveAutoTurnSlotMask(true);

    public void SetPaused() => CurrentPreviewState = SlotAutoMachineState.AutoPause;

    public void SetResumePause() => CurrentPreviewState = SlotAutoMachineState.Auto;

    public void SetFinish() => GoTo(CurrentPreviewState == SlotAutoMachineState.Auto ? SlotAutoMachineState.Auto : SlotAutoMachineState.AutoPause);

    public void GoClosed() => GoTo(SlotAutoMachineState.Closed);
}

/// <summary>A prize of a contest is due first.</summary>
public sealed class SlotAutoPauseState : AutoState
{
    public override SlotAutoMachineState SelfState => SlotAutoMachineState.AutoPause;

    public override SlotAutoMachineState[] PreviewStates => [SlotAutoMachineState.Auto];

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.AutoDisable, SlotAutoMachineState.NextClose, SlotAutoMachineState.Auto];

    protected override void OnEnter(BaseStateMachine<SlotAutoMachineState>? preState)
    {
        Screen.ActiveAutoTurnSlotMask(true);
        Screen.Machine.PressSlotBtn(true);
    }

    public void GoResume() => GoTo(SlotAutoMachineState.Auto);

    public void GoDisable() => GoTo(SlotAutoMachineState.AutoDisable);

    public void GoNextClose() => GoTo(SlotAutoMachineState.NextClose);

    public void GoClosed() => GoTo(SlotAutoMachineState.Closed);
}

/// <summary>The spin under way is the last one.</summary>
public sealed class SlotAutoNextCloseState : AutoState
{
    public override SlotAutoMachineState SelfState => SlotAutoMachineState.NextClose;

    public override SlotAutoMachineState[] PreviewStates => [SlotAutoMachineState.AutoPause, SlotAutoMachineState.Auto];

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.Closed];

    protected override void OnEnter(BaseStateMachine<SlotAutoMachineState>? preState)
    {
        Screen.ActiveAutoTurnSlotMask(false);
        CloseWhenIdle();
    }

    public override void OnUpdate(float deltaTime) => CloseWhenIdle();

    /// <summary>His next tap begins a spin as soon as the reels stand.</summary>
    void CloseWhenIdle()
    {
        if (Controller.slotStateMachine.GetCurrentState() is SlotIdleState)
            SetClosed();
    }

    public void SetClosed()
    {
        GoTo(SlotAutoMachineState.Closed);
        TravelSellingPoints.ClickLongTurnEnd();
    }
}
