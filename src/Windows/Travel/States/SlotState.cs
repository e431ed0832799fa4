using VornaTravel;

namespace Vorna;

/// <summary>What the states of the reels share. They work on the screen that is open.</summary>
public abstract class SlotState : BaseStateMachine<SlotMachineState>
{
    const float CheckSlotLoadDeltaTime = 0.1f;

    float checkSlotLoadTime;

    protected static UITravel Screen => UITravel.Current!;

    protected static TravelController Controller => Screen.Controller;

    protected void GoTo(SlotMachineState next)
    {
        CurrentNextState = next;
        SwitchToNext();
    }

    /// <summary>Signs that come into view are made now and then, not in each frame.</summary>
    protected void MoveReels(float deltaTime)
    {
        Screen.Reels.SlotUpdateBySpeed();
        checkSlotLoadTime += deltaTime;
        if (checkSlotLoadTime <= CheckSlotLoadDeltaTime)
            return;
        checkSlotLoadTime = 0;
        Screen.Reels.UpdateSlot(true);
    }

    protected static void StopScrollSound() => MusicManager.Inst.StopLoopSound(SoundDefine.TRAVEL_SLOT_SCROLL);

    public override string ToString() => $"Type:{GetType().Name}, {base.ToString()}";
}

/// <summary>Until the server has told what the player has.</summary>
public sealed class SlotNoneState : SlotState
{
    static readonly int[] DefaultResult = new int[SlotLineInfo.Count];

    public override SlotMachineState SelfState => SlotMachineState.None;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.None];

    public override SlotMachineState[] NextStates => [SlotMachineState.Idle, SlotMachineState.Disable];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState)
    {
        Screen.Machine.ActiveMachineMask(false);
        Screen.Machine.ActiveOpMachineMask(true);
        Screen.Reels.Settle(Controller.GetSlotResults() ?? DefaultResult);
        Screen.Machine.EnableSlotButton(true);
        Screen.Machine.Reminder.PlayRemind();
        StopScrollSound();
    }

    protected override void OnExit(BaseStateMachine<SlotMachineState>? nextState) => Screen.Machine.ActiveOpMachineMask(false);

    /// <param name="toDisable">Energy that was won elsewhere flies in first.</param>
    public void SetFinished(bool toDisable) => GoTo(toDisable ? SlotMachineState.Disable : SlotMachineState.Idle);
}

public sealed class SlotIdleState : SlotState
{
    public override SlotMachineState SelfState => SlotMachineState.Idle;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Disable, SlotMachineState.None, SlotMachineState.DisplayTop];

    public override SlotMachineState[] NextStates => [SlotMachineState.Request, SlotMachineState.Disable];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState)
    {
        StopScrollSound();
        Screen.Machine.LockSlotBtn(false);
        if (Controller.IsSlotAutoToDisable)
        {
            GoDisable();
            return;
        }
        if (CurrentPreviewState is SlotMachineState.DisplayTop or SlotMachineState.None)
            return;
        Controller.RecordAndCheckLongPressTutorial();
        Controller.CheckPointController.AddToSequence((int)CheckPointGroup.TurnSlotSuc);
        Controller.CheckPointController.StartSequence();
    }

    public void GoRequest() => GoTo(SlotMachineState.Request);

    public void GoDisable() => GoTo(SlotMachineState.Disable);
}

/// <summary>The spin came to nothing; nothing was paid either.</summary>
public sealed class SlotErrorState : SlotState
{
    static readonly int[] DefaultResult = new int[SlotLineInfo.Count];

    public override SlotMachineState SelfState => SlotMachineState.Error;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Request];

    public override SlotMachineState[] NextStates => [SlotMachineState.Idle];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState)
    {
        StopScrollSound();
        Screen.Reels.RefreshMachine(DefaultResult);
        Screen.Machine.LockSlotBtn(false);
        Screen.Energy.OnRefreshEnergy();
        GoTo(SlotMachineState.Idle);
    }
}

/// <summary>Nothing on the screen can be touched.</summary>
public sealed class SlotDisableState : SlotState
{
    public override SlotMachineState SelfState => SlotMachineState.Disable;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Idle, SlotMachineState.None];

    public override SlotMachineState[] NextStates => [SlotMachineState.Idle];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState) => Screen.ActiveDisableAllMask(true);

    protected override void OnExit(BaseStateMachine<SlotMachineState>? nextState) => Screen.ActiveDisableAllMask(false);

    public void SetFinished() => GoTo(SlotMachineState.Idle);
}

/// <summary>A raid is on.</summary>
public sealed class SlotDisplayTopState : SlotState
{
    public override SlotMachineState SelfState => SlotMachineState.DisplayTop;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Stop];

    public override SlotMachineState[] NextStates => [SlotMachineState.Idle];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState)
    {
        Screen.Machine.ActiveMachineMask(true);
        Screen.Machine.EnableSlotButton(false);
    }

    protected override void OnExit(BaseStateMachine<SlotMachineState>? nextState)
    {
        Screen.Machine.ActiveMachineMask(false);
        Screen.Machine.ActiveOpMachineMask(false);
        Screen.Machine.EnableSlotButton(true);
    }

    public void SetFinished() => GoTo(SlotMachineState.Idle);
}
