using System.Runtime.InteropServices;

namespace Vorna;

/// <summary>On Windows a program with a window has no console, so that none opens beside the game. Whoever calls it from one reads its answers there all the same.</summary>
static partial class CallingConsole
{
    const uint Caller = uint.MaxValue;

    /// <summary>False when the program was started by a click. Without a console too another program can read what it writes, and would wait for ever at a box.</summary>
    public static bool IsRead => Console.OpenStandardError() != Stream.Null;

    public static void Attach()
    {
        if (OperatingSystem.IsWindows())
            _ = AttachConsole(Caller);
    }

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint process);
}
