using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The computer's clock goes with the server's, so that what is shown by the clock moves with the frames of a test.</summary>
public sealed class ServerTime : MovedTime
{
    readonly TestClient client;

    (ServerHost Host, ServerClock Clock) followed;

    ServerTime(TestClient client) => followed = Look((this.client = client).Server);

    public override DateTimeOffset GetUtcNow()
    {
        // The next server begins where the last one has ended.
        if (followed.Host != client.Server)
            followed = Look(client.Server);
        return followed.Clock.Now;
    }

    static (ServerHost, ServerClock) Look(ServerHost host) => (host, host.Play((ServerClock clock) => clock));

    public static void Follow(TestClient client)
    {
        Device.Clock = new ServerTime(client);
        TimeHelper.SyncServerTime(TimeHelper.NowTimeStampMillisecond);
    }
}
