using System.Net;

namespace Vorna.LocalServer.Tests;

public sealed class ApiTests : ServerTests
{
    const string Refresh = "/VornaGame/V2/AccountRelation/RefreshAccountToken";

    protected override ServerOptions Options => folder.Options with { Start = null };

    [Fact]
    public async Task The_start_screen_gets_addresses_and_the_true_time()
    {
        using var client = new TestClient(host.Settings);
        var asked = DateTimeOffset.UtcNow;
        var reply = await client.Get("/VornaGame/AccountRelation/GetGatewayModels");
        Assert.Equal(200, reply["resultCode"]!.GetValue<int>());
        Assert.Equal(host.Settings.HallSocket, reply["data"]!["serverNode"]![0]!["host"]!.GetValue<string>());
        var time = DateTimeOffset.FromUnixTimeMilliseconds(reply["data"]!["serviceCurrentTime"]!.GetValue<long>());
        Assert.InRange(time, asked.AddSeconds(-1), DateTimeOffset.UtcNow.AddSeconds(1));
    }

    [Fact]
    public async Task A_body_counts_only_with_the_right_signature_and_a_living_token()
    {
        using var client = await TestClient.Guest(host, "device A");
        Assert.Equal(500, (await client.Post(Refresh, [], proof: "wrong"))["resultCode"]!.GetValue<int>());
        Assert.NotEmpty((await client.Post(Refresh, []))["data"]!["token"]!.GetValue<string>());
        Assert.Equal(207, (await client.Post(Refresh, []))["resultCode"]!.GetValue<int>());
    }

    [Fact]
    public async Task Faces_come_from_the_assets_and_nothing_else_does()
    {
        using var http = new HttpClient();
        var stop = TestContext.Current.CancellationToken;
        var face = await File.ReadAllBytesAsync(Path.Combine(Options.AssetsFolder, "Textures", "Emoji", "face-fox.webp"), stop);
        Assert.Equal(face, await http.GetByteArrayAsync($"{host.Settings.PictureUrl}/faces/face-fox", stop));
        using var outside = await http.GetAsync($"{host.Settings.PictureUrl}/faces/..%2Frest.key", stop);
        Assert.Equal(HttpStatusCode.NotFound, outside.StatusCode);
    }
}
