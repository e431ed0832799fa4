namespace Vorna.Engine;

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

    /// <summary>Its share of the room that is left over.</summary>
    public float FlexibleWidth { get => flexWidth; set => Set(ref flexWidth, value); }

    public float FlexibleHeight { get => flexHeight; set => Set(ref flexHeight, value); }

    /// <summary>The box takes no notice of the node.</summary>
    public bool Ignore { get => ignore; set => Set(ref ignore, value); }

    /// <summary>Whether it names a size, however large its node is.</summary>
    internal bool AsksFor(int axis) => axis == 0 ? width >= 0 || minWidth >= 0 : height >= 0 || minHeight >= 0;

    internal Wish Change(Wish wish, int axis)
    {
        var (min, preferred, flexible) = axis == 0 ? (minWidth, width, flexWidth) : (minHeight, height, flexHeight);
        if (preferred >= 0)
            wish = wish with { Min = Math.Min(wish.Min, preferred), Preferred = preferred };
        if (min >= 0)
            wish = wish with { Min = min, Preferred = Math.Max(min, wish.Preferred) };
        return flexible >= 0 ? wish with { Flexible = flexible } : wish;
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Node.Report(Changes.Layout);
    }
}

/// <summary>Makes its node as large as its content.</summary>
public sealed class Fitter : Component
{
    const float GlideTime = 0.18f, ComesIn = 0.28f;

    double enabledAt;
    Tween? glide;
    float shown;

    [Bind] bool width;
    [Bind] bool height;
    [Bind] bool glides;

    public bool Width
    {
        get => width;
        set
        {
            width = value;
            Node.Report(Changes.Layout);
        }
    }

    public bool Height
    {
        get => height;
        set
        {
            height = value;
            Node.Report(Changes.Layout);
        }
    }

    /// <summary>Whoever looks at it sees it become higher or lower, once it has come.</summary>
    public bool Glides { get => glides; set => glides = value; }

    /// <summary>The height to which it glides, or has glided.</summary>
    internal float? Aim { get; private set; }

    protected internal override void OnEnabled() => enabledAt = Clock.Time;

    /// <summary>How high it is now, when its content asks for so much.</summary>
    internal float HeightFor(float wish)
    {
        if (wish == Aim)
            return shown;
        glide?.Kill();
        Aim = null;
        if (!Glides || Clock.Time < enabledAt + ComesIn || wish == Node.Size.Y)
            return wish;
        (Aim, shown) = (wish, Node.Size.Y);
        glide = Tweens.Value(shown, wish, GlideTime, Grow).With(Eases.OutCubic).On(Node);
        glide.IsIndependent = true;
        return shown;
    }

    void Grow(float to)
    {
        shown = to;
        Node.Report(Changes.Layout);
    }
}

/// <summary>How much room a node needs along an axis, would like, and its share of what is left.</summary>
readonly record struct Wish(float Min, float Preferred, float Flexible)
{
    public static Wish operator +(Wish wish, float more) => wish with { Min = wish.Min + more, Preferred = wish.Preferred + more };

    /// <summary>When room is shared out: what has grown before asks for nothing of it, so that there is enough for whoever has come since.</summary>
    public static Wish OfShare(Node node, int axis)
    {
        var wish = Of(node, axis);
        return wish.Flexible > 0 && !IsFree(node, axis) && node.GetComponent<LayoutElement>() is { } element && !element.AsksFor(axis) ? new Wish(0, 0, wish.Flexible) : wish;
    }

    public static Wish Of(Node node, int axis)
    {
        var wish = IsFree(node, axis) ? OfContent(node, axis) : new Wish(node.Size[axis], node.Size[axis], 0);
        return node.GetComponent<LayoutElement>() is { } element ? element.Change(wish, axis) : wish;
    }

    /// <summary>Whether the content decides about the size.</summary>
    public static bool IsFree(Node node, int axis) =>
        node.SizeFromContent || node.GetComponent<Fitter>() is { } fitter && (axis == 0 ? fitter.Width : fitter.Height);

    static Wish OfContent(Node node, int axis)
    {
        if (node.GetComponent<LayoutGroup>() is { } group)
            return group.Measure(axis);

        // Only letters can make do with less room.
        float size = 0, min = 0;
        for (var i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is not Graphic graphic)
                continue;
            size = Math.Max(size, MathF.Ceiling(graphic.PreferredSize[axis]));
            if (graphic is not Text)
                min = size;
        }
        return new Wish(min, size, 0);
    }
}
