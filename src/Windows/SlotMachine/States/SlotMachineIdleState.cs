using System.Collections;
using Vorna;
using Xclient;

namespace SlotMachine;

/// <summary>Waits for the next spin, and shows again and again what the last one won.</summary>
public sealed class SlotMachineIdleState(SlotMachineController controller) : SlotSpinState(controller)
{
    const float Pause = 0.5f, Before = 1, Shown = 2, LinesTime = 1;

    public override SlotMachineState SelfState => SlotMachineState.Idle;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Disable, SlotMachineState.None];

    public override SlotMachineState[] NextStates => [SlotMachineState.Request, SlotMachineState.Disable];

    /// <summary>The player has seen what was won, so the next spin may begin by itself.</summary>
    public bool CanGoAuto { get; private set; }

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState)
    {
        Window.LockSlotBtn(false);
        Window.StartButton.SetSlotBtnDisable(false);
        Window.OnRefreshCoin();
        if (Data.SlotMachineLastResult is { } last)
            Window.Reels.RefreshSlotShow(last);
        Begin(CoShowLine());
        FadeMusic();
    }

    protected override void OnExit(BaseStateMachine<SlotMachineState>? nextState)
    {
        StopRoutines();
        HideWins();
        Window.Effects.LineBlink(false);
        Window.Win.HideSpineNormalWin();
    }

    public void GoRequest() => GoTo(SlotMachineState.Request);

    public void GoDisable() => GoTo(SlotMachineState.Disable);

    static bool IsInGame => SlotMachineLogic.Inst.IsInSlotMachine;

    IEnumerator CoShowLine()
    {
        var spin = Data.CurrentSlotRes;
        var isFrozen = spin?.Scatter2?.Count > 0;
        CanGoAuto = !isFrozen && (spin == null || spin.Scatter?.Count > 0 || spin.Base is { Total: < 1 });
        if (isFrozen)
            yield return BlinkFrozenSigns();
        else if (!CanGoAuto)
            yield return ShowWin(spin!.Base?.Total ?? 0, spin, LinesTime);
        CanGoAuto = true;
        yield return Yielders.WaitForSeconds(Before);
        if (Data.SlotMachineLastResult is not { } last || last.GetLineShow() is not { Count: > 0 } lines)
            yield break;
        while (IsInGame)
        {
            yield return WhilePaused();
            yield return Yielders.WaitForSeconds(Pause);
            foreach (var line in lines)
                yield return ShowAlone(line, last);
            if (last.GetScatterShow() is { Count: > 0 } balloons)
                yield return ShowBalloons(balloons);
            yield return ShowTogether(lines, last);
        }
    }

    IEnumerator BlinkFrozenSigns()
    {
        while (IsInGame)
        {
            yield return WhilePaused();
            ShowFrozenSigns(Data.SlotMachineLastResult?.GetReels() ?? []);
            yield return Yielders.WaitForSeconds(Shown);
            Window.Effects.HideScatter2Effects();
            CanGoAuto = true;
            yield return Yielders.WaitForSeconds(Pause);
        }
    }

    void Mark(IEnumerable<SlotPosition> places, ISlotMachineResultEffectShow result)
    {
        Window.Effects.HideOutlineEffects();
        Window.Effects.HideWilds();
        foreach (var place in places)
        {
            if (result.GetSymbolInPos(place) == SlotSymbol.SymWild)
                Window.Effects.ShowWild(place, false);
            else
                Window.Effects.ShowOutlineEffect(place.Col, place.Row);
        }
    }

    void Unmark()
    {
        Window.Effects.HideLines();
        Window.Effects.HideWilds();
        Window.Effects.HideOutlineEffects();
        Window.Effects.LineBlink(false);
    }

    IEnumerator ShowAlone(SymbolReward line, ISlotMachineResultEffectShow result)
    {
        Play(SoundDefine.SlotMachineLineAppear);
        Window.Effects.LineBlink(true);
        Window.Effects.ShowLine(line.patternId);
        Mark(line.Paths, result);
        yield return Yielders.WaitForSeconds(Shown);
        Unmark();
        yield return Yielders.WaitForSeconds(Pause);
    }

    IEnumerator ShowBalloons(List<SlotPosition> balloons)
    {
        Window.Effects.HideScatters();
        balloons.ForEach(place => Window.Effects.ShowScatterAni(place.Col, place.Row));
        yield return Yielders.WaitForSeconds(Shown);
        Window.Effects.HideScatters();
        yield return Yielders.WaitForSeconds(Pause);
    }

    IEnumerator ShowTogether(List<SymbolReward> lines, ISlotMachineResultEffectShow result)
    {
        Play(SoundDefine.SlotMachineHasReward);
        Window.Effects.ShowLines(lines);
        Window.Effects.LineBlink(true);
        Mark(PlacesOf(lines), result);
        yield return Yielders.WaitForSeconds(Shown);
        Unmark();
    }
}
