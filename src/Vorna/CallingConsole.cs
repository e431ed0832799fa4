using System.Runtime.InteropServices;

namespace Vorna;

/// <summary>On Windows a program with a window has no console, so that none opens beside the game. Whoever calls it from one reads its answers there all the same.</summary>
static partial class CallingConsole
{
    const uint Caller = uint.MaxValue;

    /// <summary>While somebody closes the console, Windows holds up whoever takes the last such registration back. So one stays to the end, and the program ends in time.</summary>
    static PosixSignalRegistration? lasting;

    /// <summary>False when the program was started by a click. Without a console too another program can read what it writes, and would wait for ever at a box.</summary>
    public static bool IsRead => Console.OpenStandardError() != Stream.Null;

    public static void Attach()
    {
        if (!OperatingSystem.IsWindows())
            return;
        _ = AttachConsole(Caller);
        lasting = PosixSignalRegistration.Create(PosixSignal.SIGHUP, static _ => { });
    }

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint process);
}
