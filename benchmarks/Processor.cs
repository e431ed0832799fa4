using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vorna.Benchmarks;

/// <summary>How long the processor has worked for this thread. On a busy machine that stays the same, while the clock on the wall runs on.</summary>
static partial class Processor
{
    const int ThisThread = 3, ThisThreadOnMac = 16;

    public static double Milliseconds
    {
        get
        {
            if (OperatingSystem.IsWindows())
                return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
            _ = GetTime(OperatingSystem.IsMacOS() ? ThisThreadOnMac : ThisThread, out var time);
            return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);

    struct Time
    {
        public nint Seconds, Nanoseconds;
    }
}
