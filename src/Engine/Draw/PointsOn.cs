using System.Numerics;

namespace Vorna.Engine;

/// <summary>An arrow that points on or back: it turns round when the screen is read from right to left.</summary>
public sealed class PointsOn : Component
{
    protected internal override void OnEnabled()
    {
        Direction.Changed += Turn;
        Turn();
    }

    protected internal override void OnDisabled() => Direction.Changed -= Turn;

    void Turn() => Node.Scale = new Vector2(MathF.Abs(Node.Scale.X) * (Node.IsMirrored ? -1 : 1), Node.Scale.Y);
}
