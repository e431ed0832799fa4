using System.Text;

namespace Vorna;

/// <summary>Writes files beside their place and then renames them, so that a crash leaves the old file or the new one, never half of one.</summary>
public static class SafeFile
{
    const int Tries = 50;

    public static void WriteAllText(string path, string text, bool ownerOnly = false) => WriteAllBytes(path, Encoding.UTF8.GetBytes(text), ownerOnly);

    public static void WriteAllBytes(string path, byte[] bytes, bool ownerOnly = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var beside = $"{path}.{Guid.NewGuid():N}.tmp";
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (ownerOnly && !OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var file = new FileStream(beside, options))
                file.Write(bytes);
            FinishedFile.Put(beside, path);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>
    /// Keeps other programs that ask for the same from changing a file, until it is disposed. Whoever holds it for too long is not waited for. The lock's own file
    /// stays there, so that it can be taken on a full disk too.
    /// </summary>
    public static IDisposable? Alone(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        for (var tries = 0; tries < Tries; tries++)
        {
            try
            {
                return new FileStream($"{path}.lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException x) when (FinishedFile.IsHeld(x))
            {
                Thread.Sleep(10);
            }
        }
        return null;
    }

    /// <summary>From now on only this user of the computer opens the folder. What lies in it can open his account.</summary>
    public static string ForOwnerOnly(string folder)
    {
        Directory.CreateDirectory(folder);
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        return folder;
    }

    /// <summary>The full path of a name that lies in a folder, or null when the name would lead out of it.</summary>
    public static string? Inside(string folder, string name)
    {
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        var path = Path.GetFullPath(Path.Combine(root, name.TrimStart('/', '\\')));
        return path.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? path : null;
    }
}
