namespace Vorna.Engine;

/// <summary>A row of a <see cref="List"/>, made from one of its named templates and used again for other indexes.</summary>
public sealed class ListItem : Component
{
    public int Index { get; internal set; }

    public string Template { get; internal set; } = "";

    public List List { get; internal set; } = null!;

    /// <summary>Height in a vertical list, width in a horizontal one. Setting it moves the rows behind.</summary>
    public float Length
    {
        get => Node.Size[List.Axis];
        set
        {
            var size = Node.Size;
            size[List.Axis] = value;
            Node.Size = size;
        }
    }

    /// <summary>Where it begins in the list, and how long it was when it was put there.</summary>
    internal float Start, Taken;

    internal object? Subject;

    internal float End => Start + Taken;
}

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

    /// <summary>Shows the state in the row. Without it the list has no such tip.</summary>
    public Action<ListItem>? Update { get; set; }

    /// <summary>Asks the owner to load; the owner calls the given action when it is done.</summary>
    public Action<Action<int>>? Request { get; set; }

    /// <summary>Loads as soon as the row is seen, without a pull.</summary>
    public bool LoadsWhenSeen { get; set; }
}
