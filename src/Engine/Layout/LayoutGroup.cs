using System.Numerics;

namespace Vorna.Engine;

/// <summary>Arranges the children of its node.</summary>
public abstract class LayoutGroup : Component
{
    [Bind] float gap;
    [Bind] Padding padding;
    [Bind] string align = "";
    (string Align, float? Across, float? Up) sides = ("", null, null);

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

    /// <summary>Words of "left", "center", "right" and "top", "middle", "bottom". The screen turns sides round for right to left.</summary>
    public string Align
    {
        get => align;
        set => Set(ref align, value);
    }

    /// <summary>What the children together need along an axis (0 across, 1 upwards), padding included.</summary>
    internal abstract Wish Measure(int axis);

    /// <summary>Gives the children their size and place along an axis.</summary>
    internal abstract void Arrange(int axis);

    /// <summary>The part of the free room that lies before the children: from the left, or from the top.</summary>
    protected float FreeBefore(int axis, float standard)
    {
        if (sides.Align != align)
            sides = (align, Side(0), Side(1));
        return (axis == 0 ? sides.Across : sides.Up) ?? standard;
    }

    float? Side(int axis)
    {
        float? result = null;
        foreach (var word in align.Split(' ', '-'))
        {
            result = (word, axis) switch
            {
                ("left" or "start", 0) or ("top", 1) => 0,
                ("center", 0) or ("middle", 1) => 0.5f,
                ("right" or "end", 0) or ("bottom", 1) => 1,
                _ => result,
            };
        }
        return result;
    }

    /// <summary>On its way to another height, the children have the sizes of that one already.</summary>
    protected float SizeOf(int axis) => axis == 1 && Node.GetComponent<Fitter>()?.Aim is { } aim ? aim : Node.Size[axis];

    protected static bool Counts(Node child) => child.ActiveSelf && child.GetComponent<LayoutElement>() is not { Ignore: true };

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Node.Report(Changes.Layout);
    }

    /// <summary>Puts a child at a distance from the left or the upper edge.</summary>
    protected void Put(Node child, int axis, float distance)
    {
        var corner = child.Corner;
        if (axis == 0)
            corner.X = distance;
        else
            corner.Y = Node.Size.Y - distance - child.Size.Y;
        child.CornerByLayout(corner);
    }
}

/// <summary>Children one after another along an axis.</summary>
public abstract class LineGroup(int main) : LayoutGroup
{
    readonly List<(Node Node, Wish Wish)> line = [];

    internal override Wish Measure(int axis)
    {
        Collect(axis, Wish.Of);
        var room = axis == 0 ? Padding.Width : Padding.Height;
        var total = axis == main
            ? new Wish(Sum(static wish => wish.Min), Sum(static wish => wish.Preferred), 0) + Gap * Math.Max(0, line.Count - 1)
            : new Wish(Largest(static wish => wish.Min), Largest(static wish => wish.Preferred), 0);
        return total + room;
    }

    internal override void Arrange(int axis)
    {
        Collect(axis, Wish.OfShare);
        var before = axis == 0 ? Padding.Left : Padding.Top;
        var room = SizeOf(axis) - (axis == 0 ? Padding.Width : Padding.Height);
        if (axis != main)
        {
            foreach (var (child, wish) in line)
            {
                var size = wish.Flexible > 0 ? Math.Max(wish.Min, room) : Math.Min(wish.Preferred, Math.Max(wish.Min, room));
                LayoutRebuilder.Resize(child, axis, size);
                Put(child, axis, before + (room - size) * FreeBefore(axis, 0.5f));
            }
            return;
        }

        room -= Gap * Math.Max(0, line.Count - 1);
        var left = room - Sum(static wish => wish.Preferred);
        var flexible = Sum(static wish => wish.Flexible);
        var yielding = Sum(static wish => wish.Preferred - wish.Min);
        var first = before + (left > 0 && flexible == 0 ? left * FreeBefore(axis, 0) : 0);
        var at = first;
        foreach (var (child, wish) in line)
        {
            var size = wish.Preferred;
            if (left > 0 && flexible > 0)
                size += left * wish.Flexible / flexible;
            else if (left < 0 && yielding > 0)
                size += Math.Max(left, -yielding) * (wish.Preferred - wish.Min) / yielding;
            LayoutRebuilder.Resize(child, axis, size);
            Put(child, axis, at);
            at += size + Gap;
        }
        if (SizeOf(axis) != Node.Size[axis] && line.Count > 1)
            KeepInside(first);
    }

    /// <summary>On the way to another height the last one moves with the lower edge, and uncovers what comes above it.</summary>
    void KeepInside(float first)
    {
        var at = first;
        for (var i = 0; i < line.Count; i++)
        {
            var child = line[i].Node;
            var lowest = Math.Max(first, Node.Size.Y - Padding.Bottom - child.Size.Y);
            Put(child, 1, i == line.Count - 1 ? lowest : Math.Min(at, lowest));
            at += child.Size.Y + Gap;
        }
    }

    void Collect(int axis, Func<Node, int, Wish> wishOf)
    {
        line.Clear();
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (Counts(Node.Children[i]))
                line.Add((Node.Children[i], wishOf(Node.Children[i], axis)));
        }
    }

    float Sum(Func<Wish, float> part)
    {
        var sum = 0f;
        foreach (var (_, wish) in line)
            sum += part(wish);
        return sum;
    }

    float Largest(Func<Wish, float> part)
    {
        var largest = 0f;
        foreach (var (_, wish) in line)
            largest = Math.Max(largest, part(wish));
        return largest;
    }
}

/// <summary>Children beside each other.</summary>
public sealed class HBox() : LineGroup(0);

/// <summary>Children one below the other.</summary>
public sealed class VBox() : LineGroup(1);

/// <summary>Children in cells of one size, row by row.</summary>
public sealed class Grid : LayoutGroup
{
    [Bind] Vector2 cell = new(100, 100);
    [Bind] Vector2? gaps;
    [Bind] int columns;

    public Vector2 Cell
    {
        get => cell;
        set => Set(ref cell, value);
    }

    /// <summary>Between columns and between rows, when they are not the same.</summary>
    public Vector2 Gaps
    {
        get => gaps ?? new Vector2(Gap);
        set => Set(ref gaps, value);
    }

    /// <summary>Cells in a row; 0 takes as many as fit.</summary>
    public int Columns
    {
        get => columns;
        set => Set(ref columns, value);
    }

    internal override Wish Measure(int axis)
    {
        var count = CountCells();
        var inRow = Node.SizeFromContent && columns == 0 && axis == 0 ? count : InRow;
        var cells = axis == 0 ? Math.Min(count, inRow) : (count + inRow - 1) / inRow;
        var size = cells * cell[axis] + Math.Max(0, cells - 1) * Gaps[axis] + (axis == 0 ? Padding.Width : Padding.Height);
        return new Wish(size, size, 0);
    }

    int InRow => columns > 0 ? columns : Math.Max(1, (int)((Node.Size.X - Padding.Width + Gaps.X + 0.01f) / (cell.X + Gaps.X)));

    internal override void Arrange(int axis)
    {
        var inRow = InRow;
        var free = SizeOf(axis) - Measure(axis).Preferred;
        var first = (axis == 0 ? Padding.Left : Padding.Top) + free * FreeBefore(axis, 0);
        var place = 0;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (!Counts(Node.Children[i]))
                continue;
            LayoutRebuilder.Resize(Node.Children[i], axis, cell[axis]);
            Put(Node.Children[i], axis, first + (axis == 0 ? place % inRow : place / inRow) * (cell[axis] + Gaps[axis]));
            place++;
        }
    }

    int CountCells()
    {
        var count = 0;
        for (var i = 0; i < Node.Children.Count; i++)
            count += Counts(Node.Children[i]) ? 1 : 0;
        return count;
    }
}
