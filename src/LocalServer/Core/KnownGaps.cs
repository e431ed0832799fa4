namespace Vorna.LocalServer;

/// <summary>
/// What the client asks and nobody answers yet. Everything else without an answer is an error in the log. Whoever builds a feature takes its lines
/// out of here; a test fails for lines that are answered.
/// </summary>
public static class KnownGaps
{
    /// <summary>Commands by the feature that will answer them.</summary>
    public static IReadOnlyDictionary<string, Enum[]> Commands { get; } = new Dictionary<string, Enum[]>
    {
    };

    /// <summary>Paths of both web services by the feature that will answer them.</summary>
    public static IReadOnlyDictionary<string, string[]> Paths { get; } = new Dictionary<string, string[]>
    {
    };

    static readonly HashSet<Enum> commands = [.. Commands.Values.SelectMany(list => list)];
    static readonly HashSet<string> paths = [.. Paths.Values.SelectMany(list => list)];

    public static bool Has(Enum command) => commands.Contains(command);

    public static bool Has(string path) => paths.Contains(path);
}
