using System.Net;
using System.Net.Sockets;
using Web;

namespace Vorna.LocalServer.Tests;

public sealed class LimitTests : ServerTests
{
    /// <summary>The server's time stands still, so that a busy machine does not stretch a flood.</summary>
    protected override ServerOptions Options => folder.Options with { Speed = 0 };

    /// <summary>The rooms' web service opens each question with a private key, which costs the server a thousand times what it costs to ask.</summary>
    [Fact]
    public async Task Nobody_asks_the_rooms_without_end()
    {
        using var http = new HttpClient();
        var answers = new List<HttpStatusCode>();
        for (var requests = 0; requests < 1200; requests++)
            using (var answer = await http.PostAsync($"{host.Settings.RoomApiUrl}/room/labels", new ByteArrayContent([]), TestContext.Current.CancellationToken))
                answers.Add(answer.StatusCode);
        Assert.Equal((HttpStatusCode.OK, HttpStatusCode.TooManyRequests), (answers[0], answers[^1]));
    }

    [Fact]
    public async Task What_is_sent_again_is_paid_once_whatever_others_send_meanwhile()
    {
        using var ann = await TestClient.Guest(host, "device A");
        using var ben = await TestClient.Guest(host, "device B");
        host.Play((Purse purse) => purse.Give(ann.Id, "test", Reason.Welcome, Amount.Diamonds(10_000)));
        var level = await LevelUp(ann);
        for (var number = 0; number < 1100; number++)
        {
            if (number == 600)
                host.Advance(TimeSpan.FromSeconds(11));
            await ben.Post("/VornaGame/GoldPass/AccountIsBuyPass", [], id: $"{number}");
        }
        Assert.Equal(level, await LevelUp(ann));
    }

    [Fact]
    public async Task What_is_sent_again_is_paid_once_also_when_the_server_has_begun_anew()
    {
        using var ann = await TestClient.Guest(host, "device A");
        host.Play((Purse purse) => purse.Give(ann.Id, "test", Reason.Welcome, Amount.Diamonds(10_000)));
        var level = await LevelUp(ann);
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        using var again = await TestClient.Guest(host, "device A");
        Assert.Equal(level, await LevelUp(again));
        host.Advance(TimeSpan.FromMinutes(6));
        Assert.Equal(0, host.Play((Database database) => database.Number($"SELECT count(*) FROM answered_requests")));
    }

    [Fact]
    public async Task What_is_bought_in_a_room_is_paid_once_also_when_the_server_has_begun_anew()
    {
        using var ann = await RoomClient.Open(host, "device A");
        host.Play((Purse purse) => purse.Give(ann.Id, "test", Reason.Welcome, Amount.Diamonds(10_000)));
        var left = await BuyBackground(ann);
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        using var again = new RoomClient(ann.Hall, host.Settings);
        Assert.Equal(left, await BuyBackground(again));
    }

    /// <summary>One that is there for some days can be bought again and again. Returns what he has left.</summary>
    async Task<long> BuyBackground(RoomClient player)
    {
        var answer = await player.Ask<RespBuyRoomBackground>("/room/background_buy", new ReqBuyRoomBackground { BackgroundId = 4 }, id: "background");
        Assert.Equal(1, answer?.Succ);
        return host.Play((Purse purse) => purse.BalanceOf(player.Id).Diamonds);
    }

    /// <summary>The answer, and what he has left.</summary>
    async Task<(string Answer, long Diamonds)> LevelUp(TestClient player)
    {
        var season = (await player.Post("/VornaGame/GoldPass/AccountIsBuyPass", []))["data"]!["fSeasonId"]!.GetValue<int>();
        var answer = await player.Post("/VornaGame/GoldPass/GoldPassLevelUp", new() { ["seasonId"] = season }, id: "level");
        return (answer.ToJsonString(), host.Play((Purse purse) => purse.BalanceOf(player.Id).Diamonds));
    }

    [Fact]
    public async Task Guests_are_not_made_by_the_hundred()
    {
        using var client = new TestClient(host.Settings);
        var codes = new List<int>();
        for (var number = 0; number < 61; number++)
            codes.Add(await Come($"device {number}"));
        Assert.Equal((200, 2006), (codes[59], codes[60]));
        Assert.Equal(200, await Come("device 1"));
        host.Advance(TimeSpan.FromHours(1.1));
        Assert.Equal(200, await Come("device 60"));

        async Task<int> Come(string device) =>
            (await client.Post("/VornaGame/AccountRelation/VisitorLogin", new() { ["deviceId"] = device }))["resultCode"]!.GetValue<int>();
    }

    [Fact]
    public async Task One_address_cannot_take_all_connections()
    {
        var port = new Uri(host.Settings.HallSocket).Port;
        var lines = new List<TcpClient>();
        try
        {
            while (lines.Count < 300)
            {
                lines.Add(await Connect(port));
                // Its answer says that it has been counted.
                Assert.True(await IsAnswered(lines[^1]));
            }
            Assert.True(await IsRefused(port));
        }
        finally
        {
            lines.ForEach(line => line.Dispose());
        }
        while (await IsRefused(port))
            await Task.Delay(20, TestContext.Current.CancellationToken);
    }

    static async Task<TcpClient> Connect(int port)
    {
        var line = new TcpClient();
        await line.ConnectAsync(IPAddress.Loopback, port, TestContext.Current.CancellationToken);
        return line;
    }

    static async Task<bool> IsAnswered(TcpClient line)
    {
        await line.GetStream().WriteAsync("GET / HTTP/1.1\r\nHost: here\r\n\r\n"u8.ToArray(), TestContext.Current.CancellationToken);
        return await line.GetStream().ReadAsync(new byte[1], TestContext.Current.CancellationToken) > 0;
    }

    /// <summary>A line that is let in gets an answer.</summary>
    static async Task<bool> IsRefused(int port)
    {
        try
        {
            using var line = await Connect(port);
            return !await IsAnswered(line);
        }
        catch (Exception exception) when (exception is IOException or SocketException)
        {
            return true;
        }
    }
}
