namespace Vorna.Engine;

/// <summary>Assets that do not lie in their folder but come packed. They go before those of the folder.</summary>
public static class PackedAssets
{
    static readonly AppStatic<State> state = new(static () => new State());

    /// <summary>Gives the source of a template by its path.</summary>
    public static Func<string, string?>? Template
    {
        get => state.Value.Template;
        set => state.Value.Template = value;
    }

    /// <summary>Gives a picture by its path.</summary>
    public static Func<string, Sprite?>? Picture
    {
        get => state.Value.Picture;
        set => state.Value.Picture = value;
    }

    sealed class State
    {
        public Func<string, string?>? Template;
        public Func<string, Sprite?>? Picture;
    }
}
