using GameHall;

namespace Vorna.LocalServer.Tests;

public sealed class BadFramesTests : ServerTests
{
    /// <summary>The server's time stands still, so that a busy machine does not stretch a flood.</summary>
    protected override ServerOptions Options => folder.Options with { Speed = 0 };

    public static TheoryData<string, byte[]> BadFrames => new()
    {
        { "too short", [1, 0, 0] },
        { "garbled body", FrameCodec.Frame((int)Command.FlushCurrency, [0xFF, 0xFF, 0xFF]) },
        { "garbled envelope", FrameCodec.Frame((int)CommandV2.PackageOuterMessageHallReq, [0x1A, 0x7F]) },
        { "too long", new byte[300 * 1024] }
    };

    [Theory]
    [MemberData(nameof(BadFrames))]
    public async Task A_bad_frame_ends_its_connection_and_no_other(string reason, byte[] frame)
    {
        Assert.NotEmpty(reason);
        var (bystander, _) = await TestClient.InHall(host, "device A");
        var (sender, _) = await TestClient.InHall(host, "device B");
        using (bystander)
        using (sender)
        {
            sender.SendBytes(frame);
            Assert.True(await sender.IsEnded());
            bystander.Send(new FlushCurrencyRequest());
            await bystander.Next<FlushCurrencyResponse>();
        }
    }

    [Fact]
    public async Task Nothing_is_answered_before_the_login_and_a_flood_ends()
    {
        using var stranger = await TestClient.Guest(host, "device A");
        await stranger.Connect(host.Settings.HallSocket);
        stranger.Send(new FlushCurrencyRequest());
        Assert.True(await stranger.IsEnded());

        var (flooder, _) = await TestClient.InHall(host, "device B");
        using (flooder)
        {
            for (var frame = 0; frame < 601; frame++)
                flooder.Send(new SyncTimeRequest());
            Assert.True(await flooder.IsEnded());
        }
    }
}
