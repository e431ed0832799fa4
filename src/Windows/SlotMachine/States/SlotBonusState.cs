using System.Collections;
using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>Extra spins. All of them came with the answer to the spin that brought them, so they need no line to the server.</summary>
public abstract class SlotBonusState(SlotMachineController controller) : SlotSpinState(controller)
{
    const float ShortestRun = 0.1f, LongestRun = 0.3f;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Stop];

    public override SlotMachineState[] NextStates => [SlotMachineState.Idle];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState)
    {
        Window.ActiveDisableSlotFuncMask(true);
        Window.EnableSlotButton(false);
        Window.StartButton.SetStartBtnFree();
        Window.StartButton.SetSlotBtnAutoDisable(true);
        Window.StartButton.PressSlotBtn(true);
        Begin(Play());
    }

    public override void OnUpdate(float deltaTime) => MoveReels(deltaTime);

    protected override void OnExit(BaseStateMachine<SlotMachineState>? nextState)
    {
        StopRoutines();
        HideWins();
        Window.ShowFreeSpin(false);
        Window.Win.HideSpineNormalWin();
        Window.StartButton.SyncStartBtn();
        Window.Effects.HideAllCellBroken();
        Window.Effects.HideRateFreezes();
        Window.StartButton.SetSlotBtnAutoDisable(false);
        foreach (var box in (UIData[])[UIDataMgr.UISlotMachineFreeSlotStart, UIDataMgr.UISlotMachineBaseReward, UIDataMgr.UISlotMachineOtherReward])
            UIManager.Inst.CloseUIForms(box);
        Window.EnableSlotButton(true);
        Window.ActiveDisableSlotFuncMask(false);
        StopRollSound();
        if (Controller.AutoState is null or SlotAutoMachineState.Closed)
            Window.StartButton.PressSlotBtn(false);
    }

    protected abstract IEnumerator Play();

    /// <summary>One more turn of the reels.</summary>
    protected IEnumerator Turn(IReadOnlyList<Xclient.SlotColumn> reels, int left)
    {
        Window.StartButton.SetFreeNum(left);
        Window.LockSlotBtn(true);
        ResetReels();
        yield return Run();
        yield return Wait.Seconds(ShortestRun + Random.Shared.NextSingle() * (LongestRun - ShortestRun));
        yield return StopReels(reels);
    }
}
