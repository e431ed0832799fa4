namespace Vorna.Engine;

/// <summary>What a file dialog has led to. Without a dialog the file can still be dropped on the window.</summary>
public readonly record struct FileAnswer(bool HasDialog, string? Path);

/// <summary>Files that the person hands to the program: chosen in the system's dialog, or dropped on the window.</summary>
public static class GivenFiles
{
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>With the path of the file.</summary>
    public static Listeners<string> Dropped => state.Value.Dropped;

    /// <summary>Opens the system's dialog for files with certain endings. A window brings it along; a test can answer in its place.</summary>
    public static Func<string, IReadOnlyList<string>, Task<FileAnswer>>? Dialog
    {
        get => state.Value.Dialog;
        set => state.Value.Dialog = value;
    }

    /// <summary>Waits for the person to choose one file. The path is null when he chose none.</summary>
    public static Task<FileAnswer> ChooseAsync(string kind, params IReadOnlyList<string> endings) =>
        Dialog?.Invoke(kind, endings) ?? Task.FromResult(new FileAnswer(false, null));

    sealed class State
    {
        public readonly Listeners<string> Dropped = new();
        public Func<string, IReadOnlyList<string>, Task<FileAnswer>>? Dialog;
    }
}
