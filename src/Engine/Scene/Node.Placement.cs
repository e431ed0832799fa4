using System.Numerics;

namespace Vorna.Engine;

// Where a node lies, in canvas units with y up.
public sealed partial class Node
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f);
    Vector2 anchoredPosition, sizeDelta, scale = Vector2.One;
    float angle;
    (float Down, float Scale) press = (0, 1);

    bool placeIsOld = true;
    Rect rect;
    Vector2 localPosition;
    Matrix3x2 toWorld;

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Place(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Place(ref anchorMax, value);
    }

    public Vector2 Pivot
    {
        get => pivot;
        set => Place(ref pivot, value);
    }

    /// <summary>Where the pivot lies, seen from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set => Place(ref anchoredPosition, value);
    }

    /// <summary>The size, or how much larger than the span between the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set
        {
            SizeFromContent = false;
            if (sizeDelta == value)
                return;
            Place(ref sizeDelta, value);
            Report(Changes.Layout);
        }
    }

    public Vector2 Scale
    {
        get => scale;
        set => Place(ref scale, value);
    }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Angle
    {
        get => angle;
        set
        {
            if (angle == value)
                return;
            angle = value;
            MarkMoved();
        }
    }

    /// <summary>From the lower anchors to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set
        {
            var difference = value - OffsetMin;
            SizeDelta -= difference;
            AnchoredPosition += difference * (Vector2.One - pivot);
        }
    }

    /// <summary>From the upper anchors to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            var difference = value - OffsetMax;
            SizeDelta += difference;
            AnchoredPosition += difference * pivot;
        }
    }

    /// <summary>The node's own rectangle, seen from its pivot.</summary>
    public Rect Rect
    {
        get
        {
            UpdatePlace();
            return rect;
        }
    }

    public Vector2 Size
    {
        get => Rect.Size;
        set => SizeDelta += value - Size;
    }

    /// <summary>Whether it lies on the other side of its parent, because the screen is read from right to left.</summary>
    public bool IsMirrored => Parent is { ReadsFromRight: true };

    /// <summary>Whether what is inside runs from right to left.</summary>
    public bool ReadsFromRight => Direction.RightToLeft && MirrorsInside;

    internal bool MirrorsInside => Mirrors ?? Parent?.MirrorsInside ?? true;

    /// <summary>Where the pivot lies, seen from the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            UpdatePlace();
            return localPosition;
        }
        set
        {
            var way = value - LocalPosition;
            AnchoredPosition += IsMirrored ? way with { X = -way.X } : way;
        }
    }

    /// <summary>Where the pivot lies, seen from the middle of the canvas.</summary>
    public Vector2 Position
    {
        get => Vector2.Transform(Vector2.Zero, ToWorld);
        set => LocalPosition = Parent == null ? value : Parent.WorldToLocal(value);
    }

    public Vector2 WorldScale
    {
        get => Parent == null ? scale : Parent.WorldScale * scale;
        set => Scale = Parent == null ? value : value / Parent.WorldScale;
    }

    public float WorldAngle
    {
        get => (Parent?.WorldAngle ?? 0) + angle;
        set => Angle = value - (Parent?.WorldAngle ?? 0);
    }

    /// <summary>From the node's own coordinates to those of the canvas.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            UpdatePlace();
            return toWorld;
        }
    }

    public Vector2 LocalToWorld(Vector2 point) => Vector2.Transform(point, ToWorld);

    public Vector2 WorldToLocal(Vector2 point) =>
        Matrix3x2.Invert(ToWorld, out var back) ? Vector2.Transform(point, back) : Vector2.Zero;

    /// <summary>A pressed button gives way to the eye only: where it shows now what stood at this place of the canvas before.</summary>
    internal Vector2 FollowPress(Vector2 point) => press == (0, 1) || Parent == null
        ? point
        : Parent.LocalToWorld(LocalPosition + press.Scale * (Parent.WorldToLocal(point) - LocalPosition) - new Vector2(0, press.Down));

    /// <summary>Lower left, upper left, upper right, lower right, in canvas coordinates.</summary>
    public Vector2[] WorldCorners()
    {
        var own = Rect;
        return
        [
            LocalToWorld(own.Min),
            LocalToWorld(new Vector2(own.X, own.Max.Y)),
            LocalToWorld(own.Max),
            LocalToWorld(new Vector2(own.Max.X, own.Y)),
        ];
    }

    /// <summary>A size that a layout gives, which leaves the node's own wish alone.</summary>
    internal void SizeByLayout(Vector2 size) => Place(ref sizeDelta, sizeDelta + size - Size);

    /// <summary>The lower left corner, seen from the parent's, before the screen turns sides round.</summary>
    internal Vector2 Corner => anchorMin * Parent!.Size + (anchorMax - anchorMin) * Parent.Size * pivot + anchoredPosition - pivot * Size;

    /// <summary>Puts the lower left corner at a place seen from the parent's lower left corner, whatever the anchors are.</summary>
    internal void CornerByLayout(Vector2 corner)
    {
        var around = Parent!.Size;
        Place(ref anchoredPosition, corner + pivot * Size - anchorMin * around - (anchorMax - anchorMin) * around * pivot);
    }

    internal void TakeOver(Node other)
    {
        (Tag, Layer, Mirrors, SizeFromContent) = (other.Tag, other.Layer, other.Mirrors, other.SizeFromContent);
        (anchorMin, anchorMax, pivot) = (other.anchorMin, other.anchorMax, other.pivot);
        (anchoredPosition, sizeDelta, scale, angle) = (other.anchoredPosition, other.sizeDelta, other.scale, other.angle);
        activeSelf = other.activeSelf;
    }

    void Place(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        MarkMoved();
    }

    internal void MarkMoved()
    {
        Report(Changes.Place);
        MarkPlaceOld();
    }

    void MarkPlaceOld()
    {
        if (placeIsOld)
            return;
        placeIsOld = true;
        if (arranges && ActiveInHierarchy)
            LayoutRebuilder.Check(this);
        foreach (var child in children)
            child.MarkPlaceOld();
    }

    void UpdatePlace()
    {
        if (!placeIsOld)
            return;

        var around = Parent?.Rect ?? default;
        var span = (anchorMax - anchorMin) * around.Size;
        var size = span + sizeDelta;
        var old = rect.Size;
        var place = anchorMin * around.Size + span * pivot + anchoredPosition;
        var left = pivot.X;
        if (IsMirrored)
            (place.X, left) = (around.Width - place.X, 1 - left);
        rect = new Rect(-left * size.X, -pivot.Y * size.Y, size.X, size.Y);
        localPosition = around.Min + place;

        var own = Matrix3x2.CreateScale(scale * press.Scale);
        if (angle != 0)
            own *= Matrix3x2.CreateRotation(angle * MathF.PI / 180);
        own *= Matrix3x2.CreateTranslation(localPosition - new Vector2(0, press.Down));
        toWorld = Parent == null ? own : own * Parent.ToWorld;
        placeIsOld = false;

        if (old != size)
            Report(Changes.Layout | Changes.Look);
    }
}
