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
