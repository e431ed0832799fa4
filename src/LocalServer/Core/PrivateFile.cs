namespace Vorna.LocalServer;

/// <summary>Writes a file beside its place and then moves it there; only the owner may read it.</summary>
static class PrivateFile
{
    public static void Write(string file, string text)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        var beside = file + ".new";
        using (var writer = new StreamWriter(beside, options))
            writer.Write(text);
        File.Move(beside, file, overwrite: true);
    }
}
