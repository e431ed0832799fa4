using Vorna.Tests;

namespace Vorna.LocalServer.Tests;

/// <summary>Faults on purpose, while no other test could be blamed for them.</summary>
[CollectionDefinition(nameof(WiringTests), DisableParallelization = true)]
[Collection(nameof(WiringTests))]
public sealed class WiringTests : ServerTests
{
    [Fact]
    public async Task What_nobody_answers_is_refused_and_told()
    {
        var (player, _) = await TestClient.InHall(host, "device A");
        using var guest = new RoomClient(player, host.Settings);
        Assert.Equal(500, (await player.Post("/VornaGame/Unknown/Path", []))["resultCode"]!.GetValue<int>());
        Assert.Null(await guest.Ask<Web.RespBannerList>("/room/unknown", new Web.ReqBannerList()));
        player.SendBytes(FrameCodec.Frame((int)GameHall.Command.TeamOp, [1, 2, 3]));
        // Its answer comes after what was sent before, and never unasked.
        player.Send(new GameHall.HeartRequestAndResponse());
        await player.Next<GameHall.HeartRequestAndResponse>();
        Assert.Equal(["POST /VornaGame/Unknown/Path", "/room/unknown", "GameHall.Command.TeamOp"], WiringCheckAttribute.Take().Select(fault => fault[..fault.IndexOf(" has no answer", StringComparison.Ordinal)]));
        player.Dispose();
    }

    [Fact]
    public void A_letter_that_nobody_has_written_is_told()
    {
        host.Play((Mailbox mailbox) => mailbox.Send(1000, "frist win"));
        Assert.Contains("frist win", Assert.Single(WiringCheckAttribute.Take()));
    }
}
