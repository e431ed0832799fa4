using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vorna;

/// <summary>Time that goes on while this machine is awake: a line or a game that has slept with it is no older than before.</summary>
public static partial class AwakeTime
{
    /// <summary>Windows counts its sleep in a stopwatch; the others don't.</summary>
    public static TimeSpan Now => OperatingSystem.IsWindows() && QueryUnbiasedInterruptTime(out var ticks) ? new((long)ticks) : Stopwatch.GetElapsedTime(0);

    public static long Milliseconds => (long)Now.TotalMilliseconds;

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool QueryUnbiasedInterruptTime(out ulong ticks);
}
