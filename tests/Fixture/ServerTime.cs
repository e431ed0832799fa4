using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The computer's clock goes with the server's, so that what is shown by the clock moves with the frames of a test.</summary>
public sealed class ServerTime : TimeProvider
{
    readonly ServerClock clock;

    ServerTime(ServerClock clock) => this.clock = clock;

    public override DateTimeOffset GetUtcNow() => clock.Now;

    public static void Follow(TestClient client)
    {
        Device.Clock = new ServerTime(client.Server.Play((ServerClock clock) => clock));
        TimeHelper.SyncServerTime(TimeHelper.NowTimeStampMillisecond);
    }
}
