using System.Collections;
using Vorna.Engine;
using VornaTravel;

namespace Vorna;

/// <summary>The reels come to rest in their order, each on what the server has drawn, and what they bring flies to its place.</summary>
public sealed class SlotStopState : SlotState
{
    const float LowSpeed = -3500, Slowing = 3500, SnapTime = 0.15f, BeforeDrop = 0.1f;

    /// <summary>A reel stops hard, swings a little beyond, or creeps into its place.</summary>
    static readonly Ease[] stopCurves = [Eases.OutCubic, Eases.OutBack, Eases.OutSine];

    Routine? slowing;

    public override SlotMachineState SelfState => SlotMachineState.Stop;

    public override SlotMachineState[] PreviewStates => [SlotMachineState.Request];

    public override SlotMachineState[] NextStates => [SlotMachineState.Disable, SlotMachineState.Idle, SlotMachineState.DisplayTop];

    protected override void OnEnter(BaseStateMachine<SlotMachineState>? preState)
    {
        slowing?.Stop();
        slowing = Screen.StartRoutine(CoSlotSlowdown());
    }

    public override void OnUpdate(float deltaTime) => MoveReels(deltaTime);

    protected override void OnClear() => slowing?.Stop();

    static bool GetSlotPreRowIsFinished(int rowIdx) => rowIdx == 0 || Screen.Reels.nodeLines[rowIdx - 1].isFinish;

    IEnumerator CoSlotSlowdown()
    {
        var lines = Screen.Reels.nodeLines;
        while (!lines[^1].isFinish)
        {
            foreach (var (reel, line) in lines.Index())
                Slow(reel, line);
            yield return null;
        }
        StopScrollSound();
        Controller.IsDropping = true;
        Controller.DropVersion++;
        yield return Yielders.WaitForSeconds(BeforeDrop);
        Controller.Drops();
        GoTo(Leave());
    }

    static void Slow(int reel, SlotLineInfo line)
    {
        if (line.isAnimation)
        {
            if (!line.isFinish)
                line.Sharpen();
            return;
        }
        if (line.speed < LowSpeed)
            line.speed += Clock.FrameTime * Slowing;
        var place = (int)MathF.Round(-line.Y / TravelReels.SlotLineH);
        if (GetSlotPreRowIsFinished(reel) && line.loadTypes.TryGetValue(place + TravelReels.SlotPerStopNum, out var sign) && sign == TravelReels.SignOf(reel, Controller.GetSlotResult(reel)))
            Snap(line, place);
        else
            line.Move(Clock.FrameTime);
    }

    static void Snap(SlotLineInfo line, int place)
    {
        (line.isAnimation, line.speed) = (true, 0);
        Tweens.Value(line.Y, TravelReels.SlotLineH * (-place - 1), SnapTime, y => line.Y = y).With(stopCurves[Random.Shared.Next(stopCurves.Length)]).On(line.root).Then(() => line.isFinish = true);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_SLOT_SNAP);
        line.Sharpen();
    }

    /// <summary>A raid holds the reels, also those that turn by themselves.</summary>
    static SlotMachineState Leave()
    {
        if (Controller.pvpState == TravelPvpState.None)
            return SlotMachineState.Idle;
        switch (Controller.slotAutoStateMachine.GetCurrentState())
        {
            case SlotAutoState turning:
                turning.GoDisable();
                break;
            case SlotAutoPauseState paused:
                paused.GoDisable();
                break;
        }
        return SlotMachineState.DisplayTop;
    }
}
