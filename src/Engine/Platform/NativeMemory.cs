using System.Runtime.InteropServices;

namespace Vorna.Engine;

/// <summary>
/// Drawn pictures come and go on many threads. Left alone, Linux keeps a pool for each thread and large blocks in all of them, so that a
/// client grows with every game; with few pools and large blocks of their own it stays as small as it was.
/// </summary>
static partial class NativeMemory
{
    const int SpareOption = -1, LargeBlockOption = -3, PoolsOption = -8;

    /// <summary>Memory that is new to the program takes many times as long to fill, so smaller blocks are used again and some stay in reserve.</summary>
    const int LargeBlock = 512 << 10, Spare = 4 << 20, Pools = 2;

    const int LargePage = 2 << 20, InLargePages = 14;

    public static void StaySmall()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(PoolsOption, Pools);
            _ = SetOption(LargeBlockOption, LargeBlock);
            _ = SetOption(SpareOption, Spare);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries than the usual one have neither the habit nor the options.
        }
    }

    /// <summary>Returns what lies free between the blocks in use.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // See above.
        }
    }

    /// <summary>Room for many pixels at once. New pages are dear, and Linux gives out large ones where it is asked to: 4 MB then take no longer than a tenth of them did.</summary>
    public static unsafe nint Take(int bytes)
    {
        var start = (nint)System.Runtime.InteropServices.NativeMemory.AlignedAlloc((nuint)bytes, LargePage);
        if (OperatingSystem.IsLinux())
            _ = Advise(start, bytes / LargePage * LargePage, InLargePages);
        return start;
    }

    public static unsafe void Free(nint start) => System.Runtime.InteropServices.NativeMemory.AlignedFree((void*)start);

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint start, nint length, int advice);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint left);
}
