namespace Vorna;

/// <summary>Files that are written beside their place, so that a crash leaves the old one or the new one there, never half of one.</summary>
public static class FinishedFile
{
    const int Tries = 20;

    /// <summary>
    /// Windows refuses while somebody reads the former file, or looks for viruses in the new one. That is over in a moment. Elsewhere a refusal is for good.
    /// </summary>
    public static void Put(string beside, string place) => Insist(() => File.Move(beside, place, overwrite: true));

    /// <summary>Takes a file away that somebody may be reading.</summary>
    public static void Remove(string file) => Insist(() => File.Delete(file));

    static void Insist(Action act)
    {
        for (var left = OperatingSystem.IsWindows() ? Tries : 0; ; left--)
        {
            try
            {
                act();
                return;
            }
            catch (Exception refusal) when (left > 0 && refusal is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(10);
            }
        }
    }
}
