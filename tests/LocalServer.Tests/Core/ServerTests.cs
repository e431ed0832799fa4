namespace Vorna.LocalServer.Tests;

/// <summary>Each test has a server and a folder of its own.</summary>
public abstract class ServerTests : IAsyncLifetime
{
    protected readonly TestFolder folder = new();
    protected ServerHost host = null!;

    /// <summary>The server's time stands until a test moves it: on a busy machine an answer can take longer than what runs out meanwhile.</summary>
    protected virtual ServerOptions Options => folder.Options with { Speed = 0 };

    public virtual async ValueTask InitializeAsync() => host = await ServerHost.StartAsync(Options);

    public virtual async ValueTask DisposeAsync()
    {
        await host.DisposeAsync();
        folder.Dispose();
    }
}

/// <summary>Two players are in the hall.</summary>
public abstract class TwoPlayersTests : ServerTests
{
    protected TestClient ann = null!;
    protected TestClient ben = null!;

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        (ann, _) = await TestClient.InHall(host, "device A");
        (ben, _) = await TestClient.InHall(host, "device B");
    }

    public override async ValueTask DisposeAsync()
    {
        ann.Dispose();
        ben.Dispose();
        await base.DisposeAsync();
    }
}
