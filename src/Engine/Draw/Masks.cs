using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Cuts everything below its node off at the node's rectangle.</summary>
public class RectMask : Component
{
    [Bind] float radius;

    Corners? round;
    SKRoundRect? shape;
    Corners? shapeCorners;

    /// <summary>Rounds the corners.</summary>
    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            round = null;
            Node.Report(Changes.Place);
        }
    }

    protected virtual Corners Corners => round ??= new Corners(radius, radius, radius, radius);

    /// <summary>The outline in the coordinates of a graphic on the same node, or null for the plain rectangle.</summary>
    internal SKRoundRect? Shape(SKSize size)
    {
        var corners = Corners;
        if (corners.IsSharp)
            return null;
        if (shape == null || shapeCorners != corners || shape.Rect.Size != size)
        {
            shape?.Dispose();
            shape = corners.Outline(SKRect.Create(size));
            shapeCorners = corners;
        }
        return shape;
    }

    protected internal override void OnEnabled() => Node.Report(Changes.Place);

    protected internal override void OnDisabled() => Node.Report(Changes.Place);
}

/// <summary>Cuts everything below its node off at the shape of the node's image: its rounded corners, or the ellipse of the radius "oval".</summary>
public sealed class ShapeMask : RectMask
{
    protected override Corners Corners => GetComponent<Image>()?.Box.Corners ?? base.Corners;
}
