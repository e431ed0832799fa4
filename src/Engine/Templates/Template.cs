namespace Vorna.Engine;

/// <summary>One read .blueprint file: its sleeping tree, what is wrong with it, and the other templates in it.</summary>
sealed record Template(Node? Root, IReadOnlyList<string> Errors, IReadOnlyList<string> Parts)
{
    public DateTime Read { get; init; }
}
