using System.Diagnostics;
using System.Globalization;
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

    /// <summary>Milliseconds that all threads of this program together have waited for a processor since it began; 0 where the system doesn't tell.</summary>
    public static double Waited => OperatingSystem.IsLinux() ? Directory.EnumerateDirectories("/proc/self/task").Sum(WaitedBy) / 1e6 : 0;

    static long WaitedBy(string thread)
    {
        try
        {
            return long.Parse(File.ReadAllText(Path.Combine(thread, "schedstat")).Split(' ')[1], CultureInfo.InvariantCulture);
        }
        catch (IOException)
        {
            // It has just ended, or this system doesn't count.
            return 0;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);

    struct Time
    {
        public nint Seconds, Nanoseconds;
    }
}
