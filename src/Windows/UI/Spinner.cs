using Vorna.Engine;

namespace Vorna;

/// <summary>Turns its node round and round.</summary>
public sealed class Spinner : Component
{
    [Bind] readonly float seconds = 1.1f;

    protected override void OnUpdate() => Node.Angle = (Node.Angle - 360 * Clock.FrameTime / seconds) % 360;
}
