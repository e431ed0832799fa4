using Vorna.Engine;

namespace Vorna;

/// <summary>Something at the roadside that drifts by.</summary>
public sealed class TravelSceneSpwan : Component
{
    [Bind] readonly float speed;

    protected override void OnUpdate() => Node.LocalPosition -= new System.Numerics.Vector2(Clock.FrameTime * speed, 0);
}
