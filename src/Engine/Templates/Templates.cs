namespace Vorna.Engine;

/// <summary>The templates that windows, rows and effects are made from: one .blueprint file each, by path without ending.</summary>
public static class Templates
{
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>The folder that holds Blueprints, Textures and the other assets.</summary>
    public static string Root
    {
        get => state.Value.Root;
        set => state.Value.Root = value;
    }

    /// <summary>The sleeping prototype of a template, or null when there is none.</summary>
    public static Node? Load(string path) => state.Value.Loaded.GetValueOrDefault(path);

    /// <summary>A live copy of a template under a parent.</summary>
    public static Node? Create(string path, Node? parent) => Load(path)?.Copy(parent);

    sealed class State
    {
        public string Root = "assets";
        public readonly Dictionary<string, Node> Loaded = new(StringComparer.OrdinalIgnoreCase);
    }
}
