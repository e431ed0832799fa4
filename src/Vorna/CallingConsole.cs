using System.Runtime.InteropServices;

namespace Vorna;

/// <summary>On Windows a program with a window has no console, so that none opens beside the game. Whoever calls it from one reads its answers there all the same.</summary>
static partial class CallingConsole
{
    const uint Caller = uint.MaxValue;

    /// <summary>False when the program was started by a click: nobody reads what it writes.</summary>
    public static bool IsThere => !OperatingSystem.IsWindows() || GetConsoleCP() != 0;

    public static void Attach()
    {
        if (OperatingSystem.IsWindows())
            _ = AttachConsole(Caller);
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint GetConsoleCP();

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint process);
}
