using System.Collections;
using Vorna;

namespace SlotMachine;

/// <summary>The reels run while the server draws.</summary>
public sealed class SlotMachineRequestState(SlotMachineController controller) : SlotSpinState(controller)
{
    const float MusicFade = 0.5f;

    public override SlotMachineState SelfState => SlotMachineState.Request;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Idle];

    public override SlotMachineState[] NextStates => [SlotMachineState.Stop, SlotMachineState.Idle];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState)
    {
        Window.Win.ShowGoodLuck();
        Window.Win.SetRewardNum(0);
        Window.LockSlotBtn(true);
        Window.StartButton.SetSlotBtnDisable(true);
        Begin(CoStartSlot());
    }

    public override void OnUpdate(float deltaTime) => MoveReels(deltaTime);

    protected override void OnClear() => StopRoutines();

    IEnumerator CoStartSlot()
    {
        MusicManager.Inst.FadeInMusic(MusicFade, 1);
        ResetReels();
        SlotMachineLogic.Inst.RequestTurnSlot();
        yield return Run();
        while (Data.CurrentSlotRes == null && !Controller.SlotError)
            yield return null;
        GoTo(Controller.SlotError ? SlotMachineState.Error : SlotMachineState.Stop);
    }
}
