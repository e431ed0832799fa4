namespace Vorna;

/// <summary>Files that are written beside their place, so that a crash leaves the old one or the new one there, never half of one.</summary>
public static class FinishedFile
{
    const int Tries = 20;

    /// <summary>
    /// Windows refuses while somebody reads the former file, or looks for viruses in the new one. That is over in a moment. Elsewhere a refusal is for good.
    /// </summary>
    public static void Put(string beside, string place)
    {
        for (var left = OperatingSystem.IsWindows() ? Tries : 0; ; left--)
        {
            try
            {
                File.Move(beside, place, overwrite: true);
                return;
            }
            catch (Exception refusal) when (left > 0 && refusal is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(10);
            }
        }
    }

    /// <summary>Reads a file, as in <c>Read(path, File.ReadAllText)</c>. On Windows programs that look for viruses or make copies keep it to themselves for a moment.</summary>
    public static T Read<T>(string path, Func<string, T> read)
    {
        const int most = 50;
        for (var tries = 1; ; tries++)
        {
            try
            {
                return read(path);
            }
            catch (IOException x) when (IsHeld(x) && tries < most)
            {
                Thread.Sleep(10);
            }
        }
    }

    /// <summary>Another program has the file, by the numbers of Windows (32, 33), Linux (11) and macOS (35). A disk that can't be written is something else.</summary>
    public static bool IsHeld(Exception failure) => failure is IOException && (failure.HResult & 0xFFFF) is 32 or 33 or 11 or 35;
}
