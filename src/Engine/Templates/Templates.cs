namespace Vorna.Engine;

/// <summary>
/// The templates that windows, rows and effects are made from: one .blueprint file each, found by path without ending and without regard to case.
/// </summary>
public static class Templates
{
    const string Ending = ".blueprint";

    static readonly AppStatic<State> state = new(() => new State());
    static readonly AppStatic<Action<string>?> faulty = new(static () => null);

    /// <summary>The folder that holds Blueprints, Textures and the other assets.</summary>
    public static string Root
    {
        get => state.Value.Root;
        set => state.Value = new State { Root = value, ReadsChanges = state.Value.ReadsChanges };
    }

    /// <summary>Whether a changed file is read again, for those who are writing templates.</summary>
    public static bool ReadsChanges
    {
        get => state.Value.ReadsChanges;
        set => state.Value.ReadsChanges = value;
    }

    /// <summary>Hears what is wrong with a template, line by line, when it is read.</summary>
    public static Action<string>? Faulty
    {
        get => faulty.Value;
        set => faulty.Value = value;
    }

    /// <summary>The paths of all templates.</summary>
    public static IEnumerable<string> All => Files.Keys.Where(path => Path.GetFileName(path) != "styles").Order(StringComparer.Ordinal);

    /// <summary>Whether there is such a template; it is not read for that.</summary>
    public static bool Exists(string path) => state.Value.Loaded.ContainsKey(path) || Files.ContainsKey(path) || PackedAssets.Template(path) != null;

    /// <summary>The sleeping prototype of a template, or null when there is none.</summary>
    public static Node? Load(string path) => Find(path)?.Root;

    /// <summary>A live copy of a template under a parent.</summary>
    public static Node? Create(string path, Node? parent) => Load(path)?.Copy(parent);

    /// <summary>What is wrong with a template, one line with file, line and column for each fault.</summary>
    public static IReadOnlyList<string> Errors(string path) => Find(path)?.Errors ?? [$"{path}{Ending}: there is no such template"];

    /// <summary>Drops what was read from a packed folder that is closed.</summary>
    public static void Forget(string folder)
    {
        var loaded = state.Value.Loaded;
        foreach (var path in loaded.Keys.Where(path => path.StartsWith(folder, StringComparison.OrdinalIgnoreCase)).ToArray())
            loaded.Remove(path);
    }

    static Dictionary<string, string> Files => state.Value.Files ??= FindFiles();

    static Dictionary<string, string> FindFiles()
    {
        var root = state.Value.Root;
        var files = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var folder = Path.Combine(root, "Blueprints");
        if (!Directory.Exists(folder))
            return files;
        foreach (var file in Directory.EnumerateFiles(folder, "*" + Ending, SearchOption.AllDirectories))
            files[Path.ChangeExtension(Path.GetRelativePath(root, file), null).Replace('\\', '/')] = file;
        return files;
    }

    static Template? Find(string path)
    {
        var current = state.Value;
        if (path.EndsWith(Ending, StringComparison.OrdinalIgnoreCase))
            path = path[..^Ending.Length];
        if (current.Loaded.TryGetValue(path, out var template) && !(current.ReadsChanges && HasChanged(path, template)))
            return template;

        if (!current.Reading.Add(path))
            return null;

        try
        {
            if (Reader(path) is not { } reader)
                return null;
            template = reader.Read() with { Read = DateTime.UtcNow };
            current.Loaded[path] = template;
            if (template.Errors.Count > 0)
                Report(string.Join('\n', template.Errors));
            return template;
        }
        finally
        {
            current.Reading.Remove(path);
        }
    }

    static void Report(string faults)
    {
        Log.Error(faults);
        Faulty?.Invoke(faults);
    }

    static TemplateReader? Reader(string path)
    {
        if (PackedAssets.Template(path) is { } packed)
            return new TemplateReader(path, () => new StringReader(packed), Find);

        var current = state.Value;
        if (!Files.TryGetValue(path, out var file))
        {
            if (current.ReadsChanges)
                current.Files = null;
            if (!Files.TryGetValue(path, out file))
                return null;
        }
        var name = Path.ChangeExtension(Path.GetRelativePath(current.Root, file), null).Replace('\\', '/');
        return new TemplateReader(name, () => File.OpenText(file), Find);
    }

    static bool HasChanged(string path, Template template) =>
        !Files.TryGetValue(path, out var file) || File.GetLastWriteTimeUtc(file) > template.Read
        || template.Parts.Any(part => !state.Value.Loaded.TryGetValue(part, out var used) || used.Read > template.Read || HasChanged(part, used));

    sealed class State
    {
        public string Root = AssetFolder.Path;
        public bool ReadsChanges;
        public Dictionary<string, string>? Files;
        public readonly Dictionary<string, Template> Loaded = new(StringComparer.OrdinalIgnoreCase);
        public readonly HashSet<string> Reading = new(StringComparer.OrdinalIgnoreCase);
    }
}
