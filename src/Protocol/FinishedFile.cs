namespace Vorna;

/// <summary>Files that are written beside their place, so that a crash leaves the old one or the new one there, never half of one.</summary>
public static class FinishedFile
{
    const int Tries = 20;

    /// <param name="isForOwnerOnly">Nobody else on this computer may read it.</param>
    public static void Write(string place, byte[] content, bool isForOwnerOnly = false)
    {
        var beside = $"{place}.{Guid.NewGuid():N}.tmp";
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (isForOwnerOnly && !OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var file = new FileStream(beside, options))
                file.Write(content);
            Put(beside, place);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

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
}
