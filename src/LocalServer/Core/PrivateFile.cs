using System.Text;

namespace Vorna.LocalServer;

/// <summary>Files that only the owner may read.</summary>
static class PrivateFile
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Closes a file to others, or creates it so.</summary>
    public static void Protect(string file)
    {
        if (OperatingSystem.IsWindows())
            return;
        using (new FileStream(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, UnixCreateMode = OwnerOnly }))
            File.SetUnixFileMode(file, OwnerOnly);
    }

    /// <summary>Reads what another program may take away meanwhile: on Windows that has to be allowed.</summary>
    public static string Read(string file)
    {
        using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd();
    }

    public static void Write(string file, string text) => FinishedFile.Write(file, Encoding.UTF8.GetBytes(text), isForOwnerOnly: true);
}
