using Vorna.Engine;

namespace Vorna;

/// <summary>Pages are turned by a swipe across it.</summary>
public sealed class SwipeArea : Component, IDrag, IEndDrag
{
    const float Least = 70;

    /// <summary>+1 for the next page.</summary>
    public Action<int>? OnSwipe { get; set; }

    public void OnDrag(PointerEvent pointer)
    {
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        if (MathF.Abs(way.X) < Least || MathF.Abs(way.X) < MathF.Abs(way.Y))
            return;
        OnSwipe?.Invoke(way.X < 0 == Direction.RightToLeft ? -1 : 1);
    }
}
