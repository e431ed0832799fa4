namespace Vorna;

/// <summary>
/// Files that are written beside their place, so that a crash leaves the old one or the new one there, never half of one. Other programs, such as those that look
/// for viruses or make copies, can have them open: then Windows refuses to move them, or to let them be read. That is over in a moment.
/// </summary>
public static class FinishedFile
{
    const int Tries = 50;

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
            {
                file.Write(content);
                // Where the power fails Windows can have moved a file of which nothing is on the disk yet. By these it knows who plays and what he has paid.
                file.Flush(flushToDisk: isForOwnerOnly);
            }
            Put(beside, place);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    public static void Put(string beside, string place) => Patiently(() =>
    {
        File.Move(beside, place, overwrite: true);
        return true;
    });

    /// <summary>Takes a file away that somebody may be reading.</summary>
    public static void Remove(string file) => Patiently(() =>
    {
        File.Delete(file);
        return true;
    });

    /// <summary>Reads a file, as in <c>Read(path, File.ReadAllText)</c>.</summary>
    public static T Read<T>(string place, Func<string, T> read) => Patiently(() => read(place));

    static T Patiently<T>(Func<T> work)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                return work();
            }
            catch (Exception refusal) when (IsHeld(refusal) && tries < Tries)
            {
                Thread.Sleep(10);
            }
        }
    }

    /// <summary>
    /// Another program has the file, by the numbers of Windows (32, 33), Linux (11) and macOS (35). Windows also denies access to one that is just replaced. A disk
    /// that can't be written is something else.
    /// </summary>
    public static bool IsHeld(Exception failure) =>
        failure is IOException ? (failure.HResult & 0xFFFF) is 32 or 33 or 11 or 35 : failure is UnauthorizedAccessException && OperatingSystem.IsWindows();
}
