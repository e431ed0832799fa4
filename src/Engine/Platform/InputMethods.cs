using System.Runtime.InteropServices;

namespace Vorna.Engine;

/// <summary>Input methods can hand over words that aren't finished, so that they stand in the field itself.</summary>
static partial class InputMethods
{
    const int Letters = 0;

    /// <summary>Before the first window. On Linux such words come in the player's encoding; a program that only knows English letters would read the first other one for ever.</summary>
    public static bool ShowWords()
    {
        if (!OperatingSystem.IsLinux())
            return true;
        var encoding = Marshal.PtrToStringUTF8(SetLocale(Letters, ""))?.Replace("-", "") ?? "";
        // Whatever his language makes of an "i", the libraries read their own names as always.
        _ = SetLocale(Letters, "C.UTF-8");
        return encoding.Contains("utf8", StringComparison.OrdinalIgnoreCase);
    }

    [LibraryImport("libc", EntryPoint = "setlocale", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint SetLocale(int category, string locale);
}
