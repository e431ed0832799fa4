namespace Vorna.Engine;

/// <summary>Arranges the children of its node.</summary>
public abstract class LayoutGroup : Component
{
    [Bind] float gap;
    [Bind] Padding padding;
    [Bind] string align = "";

    public float Gap
    {
        get => gap;
        set => Set(ref gap, value);
    }

    public Padding Padding
    {
        get => padding;
        set => Set(ref padding, value);
    }

    /// <summary>Words like "left", "center", "right", "top", "middle", "bottom"; "start" and "end" follow the direction of reading.</summary>
    public string Align
    {
        get => align;
        set => Set(ref align, value);
    }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Node.Report(Changes.Layout);
    }
}

/// <summary>Children beside each other.</summary>
public sealed class HBox : LayoutGroup;

/// <summary>Children one below the other.</summary>
public sealed class VBox : LayoutGroup;

/// <summary>Children in cells of one size, row by row.</summary>
public sealed class Grid : LayoutGroup
{
    [Bind] System.Numerics.Vector2 cell = new(100, 100);
    [Bind] System.Numerics.Vector2 gaps;
    [Bind] int columns;

    public System.Numerics.Vector2 Cell
    {
        get => cell;
        set => Set(ref cell, value);
    }

    /// <summary>Between columns and rows, when they differ from the gap.</summary>
    public System.Numerics.Vector2 Gaps
    {
        get => gaps;
        set => Set(ref gaps, value);
    }

    /// <summary>Cells in a row; 0 takes as many as fit.</summary>
    public int Columns
    {
        get => columns;
        set => Set(ref columns, value);
    }
}

/// <summary>Makes its node as large as its content.</summary>
public sealed class Fitter : Component
{
    [Bind] bool width;
    [Bind] bool height;

    public bool Width
    {
        get => width;
        set => width = value;
    }

    public bool Height
    {
        get => height;
        set => height = value;
    }
}

/// <summary>What a node asks of the box it stands in; below 0 means no wish.</summary>
public sealed class LayoutElement : Component
{
    [Bind] float minWidth = -1;
    [Bind] float minHeight = -1;
    [Bind] float width = -1;
    [Bind] float height = -1;
    [Bind] float flexWidth = -1;
    [Bind] float flexHeight = -1;
    [Bind] bool ignore;

    public float MinWidth { get => minWidth; set => Set(ref minWidth, value); }

    public float MinHeight { get => minHeight; set => Set(ref minHeight, value); }

    public float PreferredWidth { get => width; set => Set(ref width, value); }

    public float PreferredHeight { get => height; set => Set(ref height, value); }

    /// <summary>Its share of the space that is left over.</summary>
    public float FlexibleWidth { get => flexWidth; set => Set(ref flexWidth, value); }

    public float FlexibleHeight { get => flexHeight; set => Set(ref flexHeight, value); }

    /// <summary>The box takes no notice of the node.</summary>
    public bool Ignore { get => ignore; set => Set(ref ignore, value); }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Node.Report(Changes.Layout);
    }
}

public static class LayoutRebuilder
{
    /// <summary>Lays out the node and all below it at once.</summary>
    public static void Now(Node node) => _ = node.Rect;
}
