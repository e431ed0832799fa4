using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The computer's clock goes with the frames, as the server's does: on a busy machine it would else run ahead of both.</summary>
sealed class FrameTime : MovedTime
{
    readonly DateTimeOffset begun = System.GetUtcNow();

    public override DateTimeOffset GetUtcNow() => begun.AddSeconds(Clock.RealTime);
}
