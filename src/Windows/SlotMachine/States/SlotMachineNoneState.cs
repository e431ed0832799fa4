namespace SlotMachine;

/// <summary>The machine is made ready.</summary>
public sealed class SlotMachineNoneState(SlotMachineController controller) : SlotSpinState(controller)
{
    public override SlotMachineState SelfState => SlotMachineState.None;

    public override SlotMachineState[] NextStates => [SlotMachineState.Idle, SlotMachineState.Disable];

    protected override void OnEnter(Vorna.BaseStateMachine<SlotMachineState>? preState)
    {
        Window.ActiveMachineMask(false);
        Window.ActiveOpMachineMask(true);
        Window.Reels.RefreshSlotShow(Data.SlotMachineLastResult ?? Data.GetDefaultReels());
        Window.EnableSlotButton(true);
    }

    protected override void OnExit(Vorna.BaseStateMachine<SlotMachineState>? nextState) => Window.ActiveOpMachineMask(false);

    public void SetFinished(bool toDisable) => GoTo(toDisable ? SlotMachineState.Disable : SlotMachineState.Idle);
}

/// <summary>Nothing can be spun now.</summary>
public sealed class SlotMachineDisableState(SlotMachineController controller) : SlotSpinState(controller)
{
    public override SlotMachineState SelfState => SlotMachineState.Disable;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Idle, SlotMachineState.None];

    public override SlotMachineState[] NextStates => [SlotMachineState.Idle];

    protected override void OnEnter(Vorna.BaseStateMachine<SlotMachineState>? preState) => Window.ActiveDisableSlotFuncMask(true);

    protected override void OnExit(Vorna.BaseStateMachine<SlotMachineState>? nextState) => Window.ActiveDisableSlotFuncMask(false);

    public void SetFinished() => GoTo(SlotMachineState.Idle);
}

/// <summary>A spin has failed and is undone.</summary>
public sealed class SlotMachineErrorState(SlotMachineController controller) : SlotSpinState(controller)
{
    public override SlotMachineState SelfState => SlotMachineState.Error;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Request];

    public override SlotMachineState[] NextStates => [SlotMachineState.Idle];

    protected override void OnEnter(Vorna.BaseStateMachine<SlotMachineState>? preState)
    {
        Window.Reels.RefreshSlotShow(Data.GetDefaultReels());
        Window.LockSlotBtn(false);
        Controller.SetStopLoopSlotNext();
        Window.OnRefreshCoin();
        Window.StartButton.SetSlotBtnDisable(false);
        StopRollSound();
        FadeMusic();
        GoTo(SlotMachineState.Idle);
    }
}
