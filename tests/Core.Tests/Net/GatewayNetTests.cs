using System.Net.WebSockets;
using Gateway;
using Vorna.Engine;
using Task = System.Threading.Tasks.Task;

namespace Vorna.Tests;

public sealed class GatewayNetTests : IDisposable
{
    readonly List<MessageTypeV2> late = [];
    readonly Peer peer;
    GatewayOuterRequest? last;

    public GatewayNetTests()
    {
        TestApp.Start();
        peer = Peer.ForSockets(Answer);
        DeploymentSettings.Current = new DeploymentSettings { GatewaySocket = peer.Socket };
        PlayerData.Inst.SetPlayerID(1);
        var isTold = false;
        EventManager.Inst.GatewayConnected += () => isTold = true;
        GatewayNet.Inst.StartConnect(new GatewayOwner { Timeout = late.Add });
        TestApp.Until(() => isTold);
    }

    public void Dispose()
    {
        GatewayNet.Inst.Disconnet();
        Scene.Current.Quit();
        peer.Dispose();
    }

    /// <summary>Answers a login with the end of a game, and nothing else.</summary>
    async Task Answer(WebSocket socket)
    {
        while (await socket.Hear() is { } message)
        {
            var request = Messages.Decode<GatewayOuterRequest>(message.AsSpan(4));
            last = request;
            if (request.messageTypeV2 == MessageTypeV2.Login)
                await socket.Say(FrameCodec.Frame(4, Messages.Encode(new GatewayOuterResponse { messageTypeV2 = MessageTypeV2.Gameresult, messageData = [], Idx = 1 })));
        }
    }

    [Fact]
    public void A_request_without_an_answer_is_noticed_after_six_seconds()
    {
        var arrived = 0;
        void Count(string fault) => arrived++;
        Wiring.Found += Count;
        GatewayNet.Inst.SendMsg(MessageTypeV2.Login, new GatewayHeartRequest(), ServerTypeEnum.ServerTypeMiniBet, 7);
        TestApp.Until(() => arrived == 1, TestApp.Standstill);
        Assert.Equal((1, 7, (int)ServerTypeEnum.ServerTypeMiniBet, 32), (last!.Idx, last.toInnerServerId, last.serverType, last.Uuid.Length));
        GatewayNet.Inst.SendMsg(MessageTypeV2.Gameoperate, new GatewayHeartRequest(), ServerTypeEnum.ServerTypeNone, 0);
        TestApp.Until(() => last.messageTypeV2 == MessageTypeV2.Gameoperate, TestApp.Standstill);
        // Once the second answer is there, the first has counted.
        GatewayNet.Inst.SendMsg(MessageTypeV2.Login, new GatewayHeartRequest(), ServerTypeEnum.ServerTypeMiniBet, 7);
        TestApp.Until(() => arrived == 2, TestApp.Standstill);
        Wiring.Found -= Count;
        TestApp.Run(5.5);
        Assert.Empty(late);
        TestApp.Run(1);
        Assert.Equal([MessageTypeV2.Gameoperate], late);
        Assert.Equal("Gameresult (20004) arrived, but no method of the client is marked [GatewayMessageBody] with it", Assert.Single(WiringCheckAttribute.Take().Distinct()));
    }

    [Fact]
    public void One_game_owns_the_line_and_the_one_before_it_hears_nothing_more()
    {
        var told = new List<string>();
        GatewayOwner Game(string name) => new() { Connected = () => told.Add($"{name} connected"), DisConnected = () => told.Add($"{name} lost") };
        var (cards, bingo) = (Game("cards"), Game("bingo"));
        GatewayNet.Inst.StartConnect(cards);
        TestApp.Until(() => told.Count == 1);
        GatewayNet.Inst.StartConnect(cards);
        TestApp.Until(() => told.Count == 2);
        GatewayNet.Inst.StartConnect(bingo);
        TestApp.Until(() => told.Count == 3);
        GatewayNet.Inst.Disconnet(cards);
        Assert.True(GatewayNet.Inst.IsConnected);
        GatewayNet.Inst.Disconnet(bingo);
        TestApp.Run(0.1);
        Assert.True(GatewayNet.Inst.IsDispose);
        Assert.Equal(["cards connected", "cards connected", "bingo connected"], told);
    }
}
