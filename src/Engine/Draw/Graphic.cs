using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Something that can be seen and touched. It draws into its node's rectangle, whose upper left corner is (0, 0), with y down.</summary>
public abstract class Graphic : Component
{
    [Bind] SKColor? color;
    [Bind] bool touch = true;
    [Bind] bool masked = true;

    /// <summary>Tints pictures, colours plain areas and letters.</summary>
    public SKColor Color
    {
        get => color ?? OwnColor;
        set => Set(ref color, value);
    }

    /// <summary>The colour while nobody has set one.</summary>
    protected virtual SKColor OwnColor => SKColors.White;

    /// <summary>Whether touches stop here.</summary>
    public bool Touchable
    {
        get => touch;
        set => touch = value;
    }

    /// <summary>Whether the masks above cut it off.</summary>
    public bool Masked
    {
        get => masked;
        set => Set(ref masked, value);
    }

    public float Alpha
    {
        get => Color.Alpha / 255f;
        set => Color = Color.WithAlpha((byte)Math.Clamp(value * 255 + 0.5f, 0, 255));
    }

    /// <summary>The size it would like to have.</summary>
    public virtual Vector2 PreferredSize => Vector2.Zero;

    /// <summary>How far shadows and outlines reach beyond the rectangle: left, top, right, bottom.</summary>
    public virtual SKRect Overhang => SKRect.Empty;

    /// <summary>Draws; alpha is what the groups above leave of it.</summary>
    public abstract void Paint(SKCanvas canvas, SKSize size, float alpha);

    /// <summary>Whether a point in the node's own coordinates (y up) touches it.</summary>
    public virtual bool Hits(Vector2 point) => Node.Rect.Contains(point);

    /// <summary>Takes over a value and has the graphic drawn again when it is another one.</summary>
    protected void Set<T>(ref T field, T value, Changes changes = Changes.Look)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Node?.Report(changes);
    }

    protected internal override void OnEnabled() => Node.Report(Changes.Look | Changes.Layout);

    protected internal override void OnDisabled() => Node.Report(Changes.Look | Changes.Layout);
}
