using Vorna;

namespace SlotMachine;

/// <summary>The player begins each spin himself.</summary>
public sealed class SlotMachineAutoClosedState(SlotMachineController controller) : BaseStateMachine<SlotAutoMachineState>
{
    const float MusicFade = 2.5f;

    public override SlotAutoMachineState SelfState => SlotAutoMachineState.Closed;

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.Auto];

    protected override void OnEnter(BaseStateMachine<SlotAutoMachineState>? preState)
    {
        controller.Window.StartButton.PressSlotBtn(false);
        controller.Window.StartButton.SyncStartBtn();
        controller.Window.Stake.SlotBetBtnEnable(true);
        if (controller.State == SlotMachineState.Idle)
            MusicManager.Inst.FadeOutMusic(MusicFade);
    }

    /// <summary>Whoever can't pay even for the next spin is told so at once.</summary>
    public void GoAuto()
    {
        if (controller is { State: SlotMachineState.Idle, CanPay: false })
        {
            controller.StartSlot(isAuto: false);
            return;
        }
        CurrentNextState = SlotAutoMachineState.Auto;
        SwitchToNext();
    }
}

/// <summary>One spin follows the other as soon as the player has seen what came.</summary>
public sealed class SlotMachineAutoState(SlotMachineController controller) : BaseStateMachine<SlotAutoMachineState>
{
    const float StartDuration = 1;

    float _time;

    public override SlotAutoMachineState SelfState => SlotAutoMachineState.Auto;

    public override SlotAutoMachineState[] PreviewStates => [SlotAutoMachineState.AutoDisable, SlotAutoMachineState.Closed, SlotAutoMachineState.AutoPause];

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.AutoDisable, SlotAutoMachineState.NextClose, SlotAutoMachineState.AutoPause];

    protected override void OnEnter(BaseStateMachine<SlotAutoMachineState>? preState)
    {
        _time = StartDuration;
        controller.Window.StartButton.PressSlotBtn(true);
        controller.Window.StartButton.SyncStartBtn();
        controller.Window.Stake.SlotBetBtnEnable(false);
    }

    public override void OnUpdate(float deltaTime)
    {
        _time += deltaTime;
        // Whoever reads a box over the machine, or is in the store, doesn't see what he stakes.
        if (_time < StartDuration || UIManager.Inst.HasOpenedPopup || SlotMachineLogic.Inst.LogicData.IsPauseSlotPopup)
            return;
        _time = 0;
        if (controller.StartSlot(isAuto: true))
            GoNextClose();
    }

    void GoTo(SlotAutoMachineState next)
    {
        CurrentNextState = next;
        SwitchToNext();
    }

    public void GoNextClose() => GoTo(SlotAutoMachineState.NextClose);

    public void GoClosed() => GoTo(SlotAutoMachineState.Closed);

    public void GoPause() => GoTo(SlotAutoMachineState.AutoPause);

    public void GoDisable() => GoTo(SlotAutoMachineState.AutoDisable);
}

/// <summary>Ends when the spin that runs has ended.</summary>
public sealed class SlotMachineAutoNextCloseState(SlotMachineController controller) : BaseStateMachine<SlotAutoMachineState>
{
    public override SlotAutoMachineState SelfState => SlotAutoMachineState.NextClose;

    public override SlotAutoMachineState[] PreviewStates => [SlotAutoMachineState.AutoPause, SlotAutoMachineState.Auto];

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.Closed];

    protected override void OnEnter(BaseStateMachine<SlotAutoMachineState>? preState) => CloseWhenIdle();

    public override void OnUpdate(float deltaTime) => CloseWhenIdle();

    /// <summary>His next tap begins a spin, also while he still sees what this one has won.</summary>
    void CloseWhenIdle()
    {
        if (controller.State == SlotMachineState.Idle)
            SetClosed();
    }

    public void SetClosed()
    {
        CurrentNextState = SlotAutoMachineState.Closed;
        SwitchToNext();
    }
}

/// <summary>Waits with the next spin.</summary>
public sealed class SlotMachineAutoPauseState(SlotMachineController controller) : BaseStateMachine<SlotAutoMachineState>
{
    public override SlotAutoMachineState SelfState => SlotAutoMachineState.AutoPause;

    public override SlotAutoMachineState[] PreviewStates => [SlotAutoMachineState.Auto];

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.AutoDisable, SlotAutoMachineState.NextClose, SlotAutoMachineState.Auto];

    protected override void OnEnter(BaseStateMachine<SlotAutoMachineState>? preState) => controller.Window.StartButton.PressSlotBtn(true);

    void GoTo(SlotAutoMachineState next)
    {
        CurrentNextState = next;
        SwitchToNext();
    }

    public void GoNextClose() => GoTo(SlotAutoMachineState.NextClose);

    public void GoResume() => GoTo(SlotAutoMachineState.Auto);

    public void GoClosed() => GoTo(SlotAutoMachineState.Closed);

    public void GoDisable() => GoTo(SlotAutoMachineState.AutoDisable);
}

/// <summary>Can't spin by itself for a while, and then goes on as before.</summary>
public sealed class SlotMachineAutoDisableState : BaseStateMachine<SlotAutoMachineState>
{
    public override SlotAutoMachineState SelfState => SlotAutoMachineState.AutoDisable;

    public override SlotAutoMachineState[] PreviewStates => [SlotAutoMachineState.AutoPause, SlotAutoMachineState.Auto];

    public override SlotAutoMachineState[] NextStates => [SlotAutoMachineState.AutoPause, SlotAutoMachineState.Auto];

    public void SetPaused() => CurrentPreviewState = SlotAutoMachineState.AutoPause;

    public void SetResumePause() => CurrentPreviewState = SlotAutoMachineState.Auto;

    public void SetFinish()
    {
        CurrentNextState = CurrentPreviewState == SlotAutoMachineState.Auto ? SlotAutoMachineState.Auto : SlotAutoMachineState.AutoPause;
        SwitchToNext();
    }

    public void GoClosed()
    {
        CurrentNextState = SlotAutoMachineState.Closed;
        SwitchToNext();
    }
}
