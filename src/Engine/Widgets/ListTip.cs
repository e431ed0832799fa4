namespace Vorna.Engine;

public enum TipState
{
    None = 1,
    WaitRelease = 2,
    WaitLoad = 4,
    Loaded = 8,
    NoMore = 16,
    NoMoreToNone = 32,
}

/// <summary>The first or last row when it tells of refreshing or of loading more.</summary>
public sealed class ListTip
{
    public TipState State { get; set; } = TipState.None;

    /// <summary>How far the list must be pulled beyond its end.</summary>
    public float Height { get; set; } = 100;

    /// <summary>Makes a row of its own for it.</summary>
    public Func<ListItem?>? Make { get; set; }

    /// <summary>Shows the state in the row. Without it the list has no such tip.</summary>
    public Action<ListItem>? Update { get; set; }

    /// <summary>Asks the owner to load; the owner calls the given action when it is done.</summary>
    public Action<Action<int>>? Request { get; set; }

    /// <summary>Loads as soon as the row is seen, without a pull. It ends when the owner answers at once that there is nothing more.</summary>
    public bool LoadsWhenSeen { get; set; }
}
