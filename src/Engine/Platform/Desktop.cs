namespace Vorna.Engine;

/// <summary>What is handed to other programs: pages to the browser, folders to the file manager.</summary>
public static class Desktop
{
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>Gives an address to the program that opens it. A window brings it along; a test can listen in its place.</summary>
    public static Func<Uri, bool>? Opener
    {
        get => state.Value.Opener;
        set => state.Value.Opener = value;
    }

    /// <summary>Opens a page in the browser; other kinds of address are refused.</summary>
    public static bool OpenPage(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is "http" or "https" && Opener?.Invoke(page) == true;

    public static bool ShowFolder(string path) => Directory.Exists(path) && Opener?.Invoke(new Uri(Path.GetFullPath(path))) == true;

    sealed class State
    {
        public Func<Uri, bool>? Opener;
    }
}
