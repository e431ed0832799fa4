using System.Net;
using Gateway;

namespace Vorna.LocalServer.Tests;

public sealed class GatewayTests
{
    [Fact]
    public async Task Only_who_is_in_the_hall_is_answered_and_only_at_his_address()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options);
        var (player, _) = await TestClient.InHall(host, "device A");
        using (player)
        {
            Assert.Equal(host.Settings.GatewaySocket, (await player.Next<GameHall.GameGatewayHostResponse>()).Host);
            using var gateway = new TestClient(host.Settings);
            await gateway.Connect(host.Settings.GatewaySocket);
            gateway.SendBytes(Heart(player.Id));
            await gateway.Next<GatewayHeartResponse>();

            using var stranger = new TestClient(host.Settings);
            await stranger.Connect(host.Settings.GatewaySocket);
            stranger.SendBytes(Heart(player.Id + 1));
            Assert.True(await stranger.IsEnded());

            using var other = new TestClient(host.Settings);
            await other.Connect(host.Settings.GatewaySocket, from: IPAddress.Parse("127.0.0.2"));
            other.SendBytes(Heart(player.Id));
            Assert.True(await other.IsEnded());
        }
    }

    static byte[] Heart(int playerId) => FrameCodec.Frame((int)CommandV2.PackageOuterMessageGatewayReq, Messages.Encode(new GatewayOuterRequest
    {
        messageTypeV2 = MessageTypeV2.GatewayHeart,
        messageData = Messages.Encode(new GatewayHeartRequest()),
        Idx = playerId,
    }));
}
