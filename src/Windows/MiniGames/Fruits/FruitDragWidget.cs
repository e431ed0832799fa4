using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The surface over the jar. A finger moves the fruit, and where it leaves, the fruit falls.</summary>
public sealed class FruitDragWidget : Component, IPointerDown, IPointerClick, IDrag, IEndDrag
{
    /// <summary>Points are those of the canvas.</summary>
    public Action<Vector2>? Drag { get; set; }

    public Action<Vector2>? Drop { get; set; }

    public void OnPointerDown(PointerEvent pointer) => Drag?.Invoke(pointer.Position);

    public void OnDrag(PointerEvent pointer) => Drag?.Invoke(pointer.Position);

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!pointer.IsDragging)
            Drop?.Invoke(pointer.Position);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (!pointer.IsCancelled)
            Drop?.Invoke(pointer.Position);
    }
}
