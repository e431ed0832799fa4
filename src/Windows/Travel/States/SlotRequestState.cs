using System.Collections;
using TravelFunGame;
using Vorna.Engine;
using VornaTravel;

namespace Vorna;

/// <summary>The reels set off one after the other while the server draws.</summary>
public sealed class SlotRequestState : SlotState
{
    const float SlotSpeed = -5000, SlotStartTime = 0.1f, Pause = 0.02f;

    Routine? starting;

    public override SlotMachineState SelfState => SlotMachineState.Request;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Idle];

    public override SlotMachineState[] NextStates => [SlotMachineState.Stop, SlotMachineState.Idle];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState)
    {
        Screen.Machine.LockSlotBtn(true);
        Screen.Energy.ShowFakeEnergy();
        Controller.EmptySlotRes();
        foreach (var line in Screen.Reels.nodeLines)
            line.Rest();
        MusicManager.Inst.PlayLoopSound(SoundDefine.TRAVEL_SLOT_SCROLL, Screen.Node);
        starting = Screen.StartRoutine(CoStartSlot());
    }

    public override void OnUpdate(float deltaTime) => MoveReels(deltaTime);

    protected override void OnClear() => starting?.Stop();

    IEnumerator CoStartSlot()
    {
        if (Screen.WantedItems.Count > 0)
            VornaTravelLogic.Inst.RequestTurnSlotTest(true, Screen.WantedItems, [SlotMachineItemType.Crystal]);
        else
            VornaTravelLogic.Inst.RequestTurnSlot();
        foreach (var line in Screen.Reels.nodeLines)
        {
            for (var time = 0f; time < SlotStartTime; time += Clock.FrameTime)
            {
                line.speed = SlotSpeed * Math.Clamp(time / SlotStartTime, 0, 1);
                yield return null;
            }
            line.speed = SlotSpeed;
            yield return Yielders.WaitForSeconds(Pause);
        }
        yield return Screen.Await(TravelWait.Spin);
        SetFinish();
    }

    public void SetFinish()
    {
        IsFinished = true;
        GoTo(Controller.SlotError ? SlotMachineState.Error : SlotMachineState.Stop);
    }
}
