namespace Vorna.Engine;

/// <summary>There is nowhere to open a window.</summary>
/// <param name="missing">Libraries without which a display that is there can't be reached.</param>
public sealed class NoDisplayException(string reason, IReadOnlyList<string> missing) : Exception(reason)
{
    public IReadOnlyList<string> Missing { get; } = missing;
}
