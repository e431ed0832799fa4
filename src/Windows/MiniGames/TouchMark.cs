using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A ring where the finger came down, which fades at once.</summary>
public sealed class TouchMark : Component
{
    const float LifeTime = 0.5f;

    [Bind] readonly AlphaGroup ring = null!;

    protected override void OnEnabled()
    {
        ring.Alpha = 0;
        Hear(Pointer.Pressed, Show);
    }

    void Show(PointerEvent pointer)
    {
        (ring.Node.Position, ring.Node.Scale, ring.Alpha) = (pointer.Position, new Vector2(0.6f), 1);
        ring.Node.ScaleTo(1, LifeTime);
        ring.FadeTo(0, LifeTime);
    }
}
