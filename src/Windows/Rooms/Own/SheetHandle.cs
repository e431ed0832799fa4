using System.Numerics;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>By this part a sheet can be pulled down. Let go too early, it comes back.</summary>
public sealed class SheetHandle : Component, IBeginDrag, IDrag, IEndDrag
{
    const float WayBack = 0.4f;

    Vector2 rest;
    float way;

    public Node Sheet { get; set; } = null!;
    public float WayToClose { get; set; }
    public Action? Close { get; set; }

    /// <summary>The sheet may still be on its way to where it stands.</summary>
    public void OnBeginDrag(PointerEvent pointer)
    {
        var height = Sheet.AnchoredPosition.Y;
        Sheet.KillTweens(complete: true);
        rest = Sheet.AnchoredPosition;
        way = height - rest.Y;
    }

    public void OnDrag(PointerEvent pointer)
    {
        way += pointer.Delta.Y;
        Sheet.AnchoredPosition = rest with { Y = rest.Y + Math.Min(0, way) };
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (way < -WayToClose)
            Close?.Invoke();
        else
            Sheet.MoveTo(rest, WayBack).With(Eases.OutCubic);
    }
}
