using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Tells in which of the four directions its node is dragged, each at most once in a drag.</summary>
public sealed class DragDirectionListener : Component, IBeginDrag, IDrag
{
    [Bind] readonly float dragThreshold = 50;

    readonly HashSet<Vector2> told = [];
    Vector2 startPosition;

    /// <summary>A unit vector, y up.</summary>
    public Listeners<Vector2> OnDragDirectionChanged { get; } = new();

    public void OnBeginDrag(PointerEvent pointer)
    {
        told.Clear();
        startPosition = pointer.Position;
    }

    public void OnDrag(PointerEvent pointer)
    {
        var way = pointer.Position - startPosition;
        if (way.Length() < dragThreshold)
            return;
        var direction = Math.Abs(way.X) > Math.Abs(way.Y) ? new Vector2(Math.Sign(way.X), 0) : new Vector2(0, Math.Sign(way.Y));
        if (told.Add(direction))
            OnDragDirectionChanged.Invoke(direction);
    }
}
