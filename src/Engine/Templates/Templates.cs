using System.Collections.Concurrent;

namespace Vorna.Engine;

/// <summary>
/// The templates that windows, rows and effects are made from: one .blueprint file each, found by path without ending and without regard to case.
/// </summary>
public static class Templates
{
    const string Ending = ".blueprint";

    static readonly AppStatic<State> state = new(() => new State());
    static readonly AppStatic<Action<string>?> faulty = new(static () => null);

    /// <summary>What this thread is reading now: a template that uses itself has no end.</summary>
    [ThreadStatic]
    static HashSet<string>? reading;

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

    /// <summary>Reads a template on a worker, so that no frame has to. Whoever needs it sooner reads it himself.</summary>
    public static Task Prepare(string path)
    {
        var current = state.Value;
        return current.Loaded.ContainsKey(path) ? Task.CompletedTask : Workers.Run(() =>
        {
            if (Find(current, path)?.Root is { } root)
                Scene.Prepare(root);
        });
    }

    /// <summary>A live copy of a template under a parent.</summary>
    public static Node? Create(string path, Node? parent) => Load(path)?.Copy(parent);

    /// <summary>What is wrong with a template, one line with file, line and column for each fault.</summary>
    public static IReadOnlyList<string> Errors(string path) => Find(path)?.Errors ?? [$"{path}{Ending}: there is no such template"];

    /// <summary>Drops what was read from a packed folder that is closed.</summary>
    public static void Forget(string folder)
    {
        var loaded = state.Value.Loaded;
        foreach (var path in loaded.Keys.Where(path => path.StartsWith(folder, StringComparison.OrdinalIgnoreCase)).ToArray())
            loaded.TryRemove(path, out _);
    }

    static Dictionary<string, string> Files => state.Value.Files;

    static Dictionary<string, string> FindFiles(string root)
    {
        var files = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var folder = Path.Combine(root, "Blueprints");
        if (!Directory.Exists(folder))
            return files;
        foreach (var file in Directory.EnumerateFiles(folder, "*" + Ending, SearchOption.AllDirectories))
            files[Path.ChangeExtension(Path.GetRelativePath(root, file), null).Replace('\\', '/')] = file;
        return files;
    }

    static Template? Find(string path) => Find(state.Value, path);

    static Template? Find(State current, string path)
    {
        if (path.EndsWith(Ending, StringComparison.OrdinalIgnoreCase))
            path = path[..^Ending.Length];
        if (current.Loaded.TryGetValue(path, out var known) && !(current.ReadsChanges && HasChanged(current, path, known)))
            return known;

        reading ??= new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        if (!reading.Add(path))
            return null;

        try
        {
            if (Reader(current, path) is not { } reader)
                return null;
            var template = reader.Read() with { Read = DateTime.UtcNow };
            // When two threads have read it, all copies come from the one that was ready first.
            var kept = current.Loaded.AddOrUpdate(path, template, (_, other) => other == known ? template : other);
            if (kept == template && template.Errors.Count > 0)
                Report(string.Join('\n', template.Errors));
            return kept;
        }
        finally
        {
            reading.Remove(path);
        }
    }

    static void Report(string faults)
    {
        Log.Error(faults);
        Faulty?.Invoke(faults);
    }

    static TemplateReader? Reader(State current, string path)
    {
        if (PackedAssets.Template(path) is { } packed)
            return new TemplateReader(path, () => new StringReader(packed), part => Find(current, part));

        if (!current.Files.TryGetValue(path, out var file))
        {
            if (current.ReadsChanges)
                current.Files = FindFiles(current.Root);
            if (!current.Files.TryGetValue(path, out file))
                return null;
        }
        var name = Path.ChangeExtension(Path.GetRelativePath(current.Root, file), null).Replace('\\', '/');
        return new TemplateReader(name, () => File.OpenText(file), part => Find(current, part));
    }

    static bool HasChanged(State current, string path, Template template) =>
        !current.Files.TryGetValue(path, out var file) || File.GetLastWriteTimeUtc(file) > template.Read
        || template.Parts.Any(part => !current.Loaded.TryGetValue(part, out var used) || used.Read > template.Read || HasChanged(current, part, used));

    sealed class State
    {
        public string Root = AssetFolder.Path;
        public bool ReadsChanges;
        public readonly ConcurrentDictionary<string, Template> Loaded = new(StringComparer.OrdinalIgnoreCase);

        public Dictionary<string, string> Files
        {
            get => field ??= FindFiles(Root);
            set;
        }
    }
}
