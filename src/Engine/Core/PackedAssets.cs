namespace Vorna.Engine;

/// <summary>Assets that do not lie in their folder but come packed. They go before those of the folder.</summary>
public static class PackedAssets
{
    static readonly AppStatic<List<Source>> sources = new(static () => []);

    /// <param name="template">Gives the source of a template by its path.</param>
    /// <param name="picture">Gives a picture by its path.</param>
    public static void Add(Func<string, string?> template, Func<string, Sprite?> picture) => sources.Value.Add(new Source(template, picture));

    internal static string? Template(string path) => Find(path, static (source, path) => source.Template(path));

    internal static Sprite? Picture(string path) => Find(path, static (source, path) => source.Picture(path));

    static T? Find<T>(string path, Func<Source, string, T?> find) where T : class
    {
        foreach (var source in sources.Value)
        {
            if (find(source, path) is { } found)
                return found;
        }
        return null;
    }

    sealed record Source(Func<string, string?> Template, Func<string, Sprite?> Picture);
}
