namespace Vorna;

/// <summary>What a page asks of the window that shows it.</summary>
/// <param name="Path">The name of the request; its case does not matter.</param>
public sealed record PageMessage(string Path, IReadOnlyDictionary<string, string> Args)
{
    public string this[string name] => Args.GetValueOrDefault(name, "");

    public bool Is(string path) => Path.Equals(path, StringComparison.OrdinalIgnoreCase);
}
