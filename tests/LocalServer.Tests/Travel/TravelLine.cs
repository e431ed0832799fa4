using System.Globalization;
using Gateway;

namespace Vorna.LocalServer.Tests.Travel;

/// <summary>A player in the hall with a line to the journey.</summary>
sealed class TravelLine : IDisposable
{
    readonly TestClient hall;
    TestClient line = null!;

    public TravelLine(TestClient hall) => this.hall = hall;

    public int Id => hall.Id;

    public TestClient Hall => hall;

    /// <summary>What was on offer when he came.</summary>
    public List<TravelFunGame.GiftInfo> Packs { get; private set; } = [];

    public static async Task<TravelLine> Enter(ServerHost host, string device) => await Enter(host, await TestClient.Guest(host, device));

    public static async Task<TravelLine> Enter(ServerHost host, TestClient player)
    {
        await player.EnterHall(host);
        var traveller = new TravelLine(player);
        await traveller.Connect(host);
        return traveller;
    }

    /// <summary>Opens the journey (again), up to the last message that the client waits for.</summary>
    /// <param name="watch">Looks at what comes first.</param>
    public async Task<TravelFunGame.PlayerPropertyResponse> Connect(ServerHost host, Func<TestClient, Task>? watch = null)
    {
        await Call(host);
        Send(Login(host));
        if (watch != null)
            await watch(line);
        Packs = (await Next<TravelFunGame.PushGiftInfoResponse>()).giftInfoes;
        return await Next<TravelFunGame.PlayerPropertyResponse>();
    }

    /// <summary>A line on which he has yet to log in.</summary>
    public async Task Call(ServerHost host)
    {
        line?.Dispose();
        line = new TestClient(host.Settings);
        await line.Connect(host.Settings.GatewaySocket);
    }

    public void HangUp() => line.Dispose();

    /// <param name="age">How long ago he signed it.</param>
    public TravelFunGame.LoginRequest Login(ServerHost host, TimeSpan age = default)
    {
        var time = (host.Play((ServerClock clock) => clock.Now) - age).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        return new() { Idx = Id, Time = time, Sign = hall.Sign(time) };
    }

    public void Send(object message, string? envelope = null, int? type = null) => line.SendBytes(FrameCodec.Frame((int)CommandV2.PackageOuterMessageGatewayReq, Messages.Encode(new GatewayOuterRequest
    {
        messageTypeV2 = (MessageTypeV2)(type ?? MessageCommand.Of(message).Number),
        messageData = Messages.Encode(message),
        Idx = Id,
        deviceId = hall.Device,
        Uuid = envelope ?? "",
    })));

    public Task<T> Next<T>() where T : class, new() => line.Next<T>();

    public Task<bool> IsEnded() => line.IsEnded();

    public Task<T> Ask<T>(object message) where T : class, new()
    {
        Send(message);
        return Next<T>();
    }

    public void Dispose()
    {
        line?.Dispose();
        hall.Dispose();
    }
}
