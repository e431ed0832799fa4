using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Places on the screen.</summary>
public static class RectTransformExtensions
{
    public static Rect GetWorldRect(this Node rect)
    {
        var corners = rect.WorldCorners();
        return new Rect(corners[0].X, corners[0].Y, corners[2].X - corners[0].X, corners[2].Y - corners[0].Y);
    }

    /// <summary>Touching edges do not count.</summary>
    public static bool Overlaps(this Node a, Node b)
    {
        var (first, second) = (a.GetWorldRect(), b.GetWorldRect());
        return first.Min.X < second.Max.X && second.Min.X < first.Max.X && first.Min.Y < second.Max.Y && second.Min.Y < first.Max.Y;
    }

    /// <summary>Moves a node back inside its parent; one that is larger lies at the parent's left and lower edges.</summary>
    public static void ClampToParent(this Node? child)
    {
        if (child.Alive()?.Parent is not { } parent)
            return;
        var (inner, outer) = (child!.GetWorldRect(), parent.GetWorldRect());
        var shift = new Vector2(Shift(inner.Min.X, inner.Max.X, outer.Min.X, outer.Max.X), Shift(inner.Min.Y, inner.Max.Y, outer.Min.Y, outer.Max.Y));
        if (shift.LengthSquared() >= 1e-10f)
            child!.Position += shift;

        static float Shift(float from, float to, float first, float last) => from < first ? first - from : to > last ? last - to : 0;
    }

    public static void SetAnchoredPositionX(this Node rect, float value) => rect.AnchoredPosition = rect.AnchoredPosition with { X = value };

    public static void SetAnchoredPositionY(this Node rect, float value) => rect.AnchoredPosition = rect.AnchoredPosition with { Y = value };
}
