namespace Vorna.Tests;

public sealed class ServerStartTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public async Task What_is_asked_while_the_server_starts_waits_for_it_and_finds_it_where_it_is()
    {
        var place = DeploymentSettings.Current;
        var announced = place with { AccountUrl = "http://127.0.0.1:1" };
        var ready = new TaskCompletionSource<DeploymentSettings>();
        ServerStart.Await(announced, ready.Task);

        var asked = HttpTransport.SendAsync(new HttpRequestMessage(HttpMethod.Get, announced.AccountUrl + "/deployment.json"), stopped: TestContext.Current.CancellationToken);
        ready.SetResult(place);
        TestApp.Until(() => asked.IsCompleted);
        Assert.Equal(200, (await asked).Status);
    }

    [Fact]
    public void A_server_that_is_found_only_after_the_start_is_the_one_that_is_called()
    {
        _ = (GameDefine.HallIpPort, GameDefine.GameIpPort, GatewayDefine.IpUrl);
        DeploymentSettings.Current = DeploymentSettings.Current with { HallSocket = "ws://hall", GameSocket = "ws://game", GatewaySocket = "ws://gateway" };
        Assert.Equal(("ws://hall", "ws://game", "ws://gateway"), (GameDefine.HallIpPort, GameDefine.GameIpPort, GatewayDefine.IpUrl));
    }
}
