using System.Diagnostics;

namespace Vorna.Engine;

/// <summary>Real time since launch, scaled game time, and the length of the current frame, all in seconds.</summary>
public static class Clock
{
    /// <summary>A frame never counts for more than this, so that nothing jumps after the computer has slept.</summary>
    const double LongestFrame = 0.25;

    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>Real time since launch; goes on while the game is paused.</summary>
    public static double RealTime => state.Value.Moved + (state.Value.ByHand ? 0 : state.Value.Watch.Elapsed.TotalSeconds);

    public static double Time => state.Value.Time;

    public static double UnscaledTime => state.Value.UnscaledTime;

    public static float FrameTime => (float)state.Value.FrameTime;

    public static float UnscaledFrameTime => (float)state.Value.UnscaledFrameTime;

    public static long Frame => state.Value.Frame;

    public static float Scale
    {
        get => (float)state.Value.Scale;
        set => state.Value.Scale = Math.Max(0, value);
    }

    /// <summary>Time stands still until something is ready, as it can in tests and pictures.</summary>
    internal static bool IsMovedByHand => state.Value.ByHand;

    /// <summary>From now on only <see cref="Advance"/> moves the clocks.</summary>
    public static void MoveByHand()
    {
        state.Value.Moved = RealTime;
        state.Value.ByHand = true;
    }

    /// <summary>Lets real time pass without a frame, as while the computer sleeps.</summary>
    public static void Advance(double seconds) => state.Value.Moved += seconds;

    internal static void NextFrame()
    {
        var current = state.Value;
        var now = RealTime;
        current.UnscaledFrameTime = Math.Clamp(now - current.LastFrame, 0, LongestFrame);
        current.FrameTime = current.UnscaledFrameTime * current.Scale;
        current.UnscaledTime += current.UnscaledFrameTime;
        current.Time += current.FrameTime;
        current.LastFrame = now;
        current.Frame++;
    }

    sealed class State
    {
        public readonly Stopwatch Watch = Stopwatch.StartNew();
        public double Moved, LastFrame, Time, UnscaledTime, FrameTime, UnscaledFrameTime;
        public double Scale = 1;
        public long Frame;
        public bool ByHand;
    }
}
