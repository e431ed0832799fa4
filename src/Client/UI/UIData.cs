namespace Vorna;

/// <summary>What a window is known by: its unique name and its template. <see cref="flag"/> names the window that it goes down with.</summary>
public sealed class UIData(string name, string path, string? dependName = null, bool otherFlag = false)
{
    public string name { get; } = name;

    public string path { get; } = path;

    public string? flag { get; } = dependName;

    public bool otherFlag { get; } = otherFlag;

    public override string ToString() => name;
}
