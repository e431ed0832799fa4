using System.Collections;
using Vorna;

namespace SlotMachine;

/// <summary>The reels stop on what the server has drawn, and the player sees what it brings.</summary>
public sealed class SlotMachineStopState(SlotMachineController controller) : SlotSpinState(controller)
{
    const float Pause = 0.5f, LinesTime = 1, ScatterTime = 2;

    public override SlotMachineState SelfState => SlotMachineState.Stop;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Request];

    public override SlotMachineState[] NextStates => [SlotMachineState.Disable, SlotMachineState.Idle];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState) => Begin(CoSlotSlowdown());

    public override void OnUpdate(float deltaTime) => MoveReels(deltaTime);

    protected override void OnExit(BaseStateMachine<SlotMachineState>? nextState)
    {
        StopRoutines();
        HideWins();
        UIManager.Inst.CloseUIForms(UIDataMgr.UISlotMachineBaseReward);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISlotMachineOtherReward);
        StopRollSound();
    }

    IEnumerator CoSlotSlowdown()
    {
        var spin = Data.CurrentSlotRes!;
        var (sum, isFree, isFrozen) = (spin.Base?.Total ?? 0, spin.Scatter?.Count > 0, spin.Scatter2?.Count > 0);
        yield return StopReels(spin.Reels);
        if (!isFree)
            FadeMusic();
        Window.OnRefreshCoin(Data.TempResultBalance, false);
        yield return WhilePaused();
        yield return Controller.Drops(spin);
        if (sum == 0)
            Window.Win.ShowGoodLuck();
        if (sum > 0 && (isFree || isFrozen))
        {
            yield return ShowWin(sum, spin, LinesTime);
            yield return Yielders.WaitForSeconds(Pause);
        }
        if (isFree)
        {
            Window.Effects.HideScatters();
            foreach (var place in SlotLineHelper.GetScatterPos(spin.Reels) ?? [])
            {
                Window.Effects.ShowOutlineEffect(place.Col, place.Row);
                Window.Effects.ShowScatterAni(place.Col, place.Row);
            }
            yield return Yielders.WaitForSeconds(ScatterTime);
        }
        else if (isFrozen)
        {
            ShowFrozenSigns(spin.Reels);
            yield return Yielders.WaitForSeconds(ScatterTime);
        }
        GoTo(isFree ? SlotMachineState.FreeSlot : isFrozen ? SlotMachineState.RateFreeze : SlotMachineState.Idle);
    }
}
