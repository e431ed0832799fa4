using System.Collections;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>What the states of a spin share: how the reels run up, run, and come to rest one after another.</summary>
public abstract class SlotSpinState(SlotMachineController controller) : BaseStateMachine<SlotMachineState>
{
    const float SlotSpeed = -3000, SlotStartTime = 0.3f, FullRunTime = 0.4f, LoadInterval = 0.1f, StopSoundAhead = 0.1f, MusicFade = 2.5f;

    /// <summary>It takes a reel so many times as long to stop as it would need for the same way at full speed: that is how these curves begin.</summary>
    const float StopTimes = 3;

    static readonly Ease[] stopCurves = [Eases.OutCubic, static part => Eases.OutCubic(part) + 0.12f * MathF.Sin(part * MathF.PI) * part, static part => Eases.OutCubic(part) + 0.2f * MathF.Sin(part * MathF.PI) * part];

    readonly List<Routine?> routines = [];
    float _checkSlotLoadTime;

    protected SlotMachineController Controller => controller;

    protected UISlotMachine Window => controller.Window;

    protected static SlotMachineData Data => SlotMachineLogic.Inst.LogicData;

    protected static IEnumerator WhilePaused() => SlotMachineController.WhilePaused();

    protected static void Play(string sound) => MusicManager.Inst.PlaySoundCleverly(sound);

    /// <summary>It ends with the state.</summary>
    protected void Begin(IEnumerator steps) => routines.Add(Window.StartRoutine(steps));

    protected void StopRoutines()
    {
        routines.ForEach(static routine => routine?.Stop());
        routines.Clear();
    }

    protected void GoTo(SlotMachineState next)
    {
        CurrentNextState = next;
        SwitchToNext();
    }

    protected void FadeMusic()
    {
        if (!controller.IsAuto)
            MusicManager.Inst.FadeOutMusic(MusicFade);
    }

    protected void MoveReels(float deltaTime)
    {
        if (Data.IsPauseSlotPopup)
            return;
        Window.Reels.SlotUpdateBySpeed();
        _checkSlotLoadTime += deltaTime;
        if (_checkSlotLoadTime <= LoadInterval)
            return;
        _checkSlotLoadTime = 0;
        Window.Reels.UpdateSlot();
    }

    void SetSpeed(float speed)
    {
        foreach (var line in Window.Reels.NodeLines)
            line.Speed = speed;
    }

    protected void ResetReels()
    {
        controller.SlotError = false;
        foreach (var line in Window.Reels.NodeLines)
            line.BeginSpin();
        MusicManager.Inst.PlayLoopSound(SoundDefine.SlotMachineRoll, Window.GoLoopSound1);
    }

    protected static void StopRollSound() => MusicManager.Inst.StopLoopSound(SoundDefine.SlotMachineRoll);

    /// <summary>The reels set off, each a little after the one before it, and run for a moment.</summary>
    protected IEnumerator Run()
    {
        for (var time = 0f; time < SlotStartTime;)
        {
            foreach (var line in Window.Reels.NodeLines)
            {
                line.Speed = SlotSpeed * Math.Clamp(time / SlotStartTime, 0, 1);
                time += Clock.FrameTime;
            }
            yield return null;
            yield return WhilePaused();
        }
        SetSpeed(SlotSpeed);
        for (var left = FullRunTime; left > 0; left -= Clock.FrameTime)
        {
            yield return null;
            yield return WhilePaused();
        }
    }

    /// <summary>Each reel begins to stop when the one before it rests, on what the server has drawn.</summary>
    protected IEnumerator StopReels(IReadOnlyList<SlotColumn> columns)
    {
        var lines = Window.Reels.NodeLines;
        while (!lines[^1].IsFinish)
        {
            yield return null;
            yield return WhilePaused();
            foreach (var (reel, line) in lines.Index())
            {
                if (line.IsAnimation || reel > 0 && !lines[reel - 1].IsFinish)
                    continue;
                Window.Reels.UpdateSlot();
                if (line.TargetIndex == 0)
                    line.TargetIndex = (int)MathF.Round(-line.Y / SlotMachineReels.SlotLineH) + 2;
                if (line.TargetIndex + 1 < line.LoadIndex)
                    StopReel(line, columns.ElementAtOrDefault(reel));
            }
        }
        StopRollSound();
        Window.Reels.UpdateSlot();
    }

    void StopReel(SlotMachineLineInfo line, SlotColumn? column)
    {
        (line.IsAnimation, line.Speed) = (true, 0);
        foreach (var slot in line.Slots)
        {
            var row = line.TargetIndex - slot.Index + 1;
            if (row is < 0 or >= SlotLines.Rows)
                slot.UpdateIcon(default, blur: false, useOld: true);
            else
                slot.UpdateIcon(column?.Rows.ElementAtOrDefault(row)?.Name ?? default, blur: false, rate: column?.Rows.ElementAtOrDefault(row)?.scatter2Multi ?? -1);
        }
        var target = SlotMachineReels.SlotLineH * (1 - line.TargetIndex);
        Begin(CoLineSlowDown((target - line.Y) / SlotSpeed * StopTimes, stopCurves[Random.Shared.Next(stopCurves.Length)], line, target));
    }

    static IEnumerator CoLineSlowDown(float duration, Ease curve, SlotMachineLineInfo line, float target)
    {
        var (from, isHeard) = (line.Y, false);
        for (var time = 0f; time < duration;)
        {
            time += Clock.FrameTime;
            line.Y = from + curve(Math.Clamp(time / duration, 0, 1)) * (target - from);
            if (!isHeard && time > duration - StopSoundAhead)
            {
                isHeard = true;
                Play(SoundDefine.SlotMachineStopRoll);
            }
            yield return null;
            yield return WhilePaused();
        }
        line.Y = target;
        line.IsFinish = true;
    }

    // What was won

    /// <summary>Every place of the lines, once.</summary>
    protected static IEnumerable<SlotPosition> PlacesOf(IEnumerable<SymbolReward> lines) => lines.SelectMany(static line => line.Paths).DistinctBy(static place => (place.Row, place.Col));

    /// <summary>Shows a sum with all its lines at once, and hides the lines again.</summary>
    protected IEnumerator ShowWin(long sum, ISlotMachineResultEffectShow result, float after)
    {
        const float light = 0.5f;
        Window.Win.ShowRewardWin();
        Window.Win.ShowRewardLight(true);
        Window.Win.SetRewardNum(sum);
        Play(SoundDefine.SlotMachineHasReward);
        var lines = result.GetLineShow() ?? [];
        Window.Effects.ShowLines(lines);
        Window.Effects.LineNoAni();
        Window.Effects.HideWilds();
        foreach (var place in PlacesOf(lines))
            if (result.GetSymbolInPos(place) == SlotSymbol.SymWild)
                Window.Effects.ShowWild(place, true);
        yield return Yielders.WaitForSeconds(light);
        Window.Win.ShowRewardLight(false);
        yield return Yielders.WaitForSeconds(after);
        Window.Effects.HideLines();
        Window.Effects.HideWilds();
    }

    protected void ShowFrozenSigns(IReadOnlyList<SlotColumn> reels)
    {
        Window.Effects.HideScatter2Effects();
        foreach (var (col, column) in reels.Index())
            foreach (var (row, cell) in column.Rows.Index())
                if (cell.Name == SlotSymbol.SymScatter2)
                    Window.Effects.ShowScatter2Ani(col, row, cell.scatter2Multi);
    }

    protected void HideWins()
    {
        Window.Effects.HideOutlineEffects();
        Window.Effects.HideLines();
        Window.Win.ShowRewardLight(false);
        Window.Effects.HideWilds();
        Window.Effects.HideScatters();
        Window.Effects.HideScatter2Effects();
    }
}
