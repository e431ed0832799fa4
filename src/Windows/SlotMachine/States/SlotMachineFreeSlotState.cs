using System.Collections;
using Vorna;

namespace SlotMachine;

/// <summary>Free spins, which balloons have brought.</summary>
public sealed class SlotMachineFreeSlotState(SlotMachineController controller) : SlotBonusState(controller)
{
    const float Pause = 0.5f, Short = 0.1f, LinesTime = 1.5f;

    public override SlotMachineState SelfState => SlotMachineState.FreeSlot;

    protected override IEnumerator Play()
    {
        var results = Data.CurrentSlotRes!.Scatter.Results;
        var sum = 0L;
        Window.StartButton.SetFreeNum(results.Count);
        yield return WhilePaused();
        yield return Controller.CoShowFreeSlotStart();
        Window.Win.ShowGoodLuck();
        Window.Win.SetRewardNum(0);
        Window.Win.ShowRewardLight(false);
        yield return Yielders.WaitForSeconds(Pause);
        yield return Window.Reels.CoFilterSymbols();
        yield return Yielders.WaitForSeconds(Pause);
        Window.ShowFreeSpin(true);
        foreach (var (turn, result) in results.Index())
        {
            sum += result.Details?.Total ?? 0;
            yield return Turn(result.Reels, results.Count - 1 - turn);
            yield return WhilePaused();
            Data.SlotMachineLastResult = result;
            yield return Controller.Drops(result);
            yield return Yielders.WaitForSeconds(Short);
            if (result.Details is not { Total: > 0 })
                continue;
            yield return ShowWin(sum, result, LinesTime);
            yield return Yielders.WaitForSeconds(Pause);
        }
        yield return WhilePaused();
        yield return Controller.CoShowFreeSlotReward();
        FadeMusic();
        GoTo(SlotMachineState.Idle);
    }
}

/// <summary>Frozen signs stay where they are, and what they are worth adds up.</summary>
public sealed class SlotMachineRateFreezeState(SlotMachineController controller) : SlotBonusState(controller)
{
    const float Pause = 0.5f;

    public override SlotMachineState SelfState => SlotMachineState.RateFreeze;

    protected override IEnumerator Play()
    {
        var spin = Data.CurrentSlotRes!;
        var results = spin.Scatter2.Results;
        var places = new HashSet<(int Row, int Col)>();
        Window.Effects.HideRateFreezes();
        Window.Effects.HideOutlineEffects();
        var rate = AddFreezeRate(spin.Reels, places);
        Window.StartButton.SetFreeNum(results.Count);
        yield return WhilePaused();
        yield return Controller.CoShowFreezeRateStart();
        Window.Win.ShowRewardWin();
        ShowRate(rate);
        Window.Win.ShowRewardLight(false);
        Window.Reels.RefreshSlotShow(spin);
        yield return Yielders.WaitForSeconds(Pause);
        Window.ShowFreeSpin(true);
        foreach (var (turn, result) in results.Index())
        {
            yield return Turn(result.Reels, results.Count - 1 - turn);
            yield return WhilePaused();
            var more = AddFreezeRate(result.Reels, places);
            if (more == 0)
                continue;
            rate += more;
            Play(SoundDefine.SlotMachineHasReward);
            Window.Win.ShowRewardWin();
            Window.Win.ShowRewardLight(true);
            ShowRate(rate);
        }
        yield return WhilePaused();
        yield return Controller.CoShowFreezeRateReward();
        Window.Effects.HideRateFreezes();
        FadeMusic();
        Data.SlotMachineLastResult = results.LastOrDefault() ?? Data.SlotMachineLastResult;
        GoTo(SlotMachineState.Idle);
    }

    void ShowRate(int rate) => Window.Win.SetRewardNum((long)rate * (Data.CurrentBet / SlotLines.Count));

    /// <summary>Freezes what is new on the reels, and says what it is worth.</summary>
    public int AddFreezeRate(IReadOnlyList<Xclient.SlotColumn> reels, HashSet<(int Row, int Col)> places)
    {
        var sum = 0;
        foreach (var (col, column) in reels.Index())
            foreach (var (row, cell) in column.Rows.Index())
            {
                if (cell.Name != Xclient.SlotSymbol.SymScatter2 || !places.Add((row, col)))
                    continue;
                Window.Effects.ShowRateFreeze(cell.Name, cell.scatter2Multi, col, row);
                Window.Effects.ShowOutlineEffect(col, row);
                sum += cell.scatter2Multi;
            }
        return sum;
    }
}
