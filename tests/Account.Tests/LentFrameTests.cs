using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>A frame that was lent for some days ends while its wearer is there.</summary>
public sealed class LentFrameTests : IDisposable
{
    const int Own = 100_002, Lent = 100_014;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Ones_own_frame_is_back_round_the_head_at_once()
    {
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        Assert.True(client.Server.Play((Purse purse) => purse.Give(me, "own", Reason.Welcome, new Amount(GoodsKind.Frames, Own))));
        Assert.True(client.Server.Play((Purse purse) => purse.Give(me, "lent", Reason.Welcome, new Amount(GoodsKind.Frames, Lent, For: TimeSpan.FromHours(3)))));
        foreach (var frame in (int[])[Own, Lent])
        {
            SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Wear, frame);
            TestApp.Until(() => PlayerData.Inst.faceId == frame && GameData.Inst.IsFrameOwned(frame));
        }
        client.Server.Advance(TimeSpan.FromHours(4));
        TestApp.Until(static () => PlayerData.Inst.faceId == Own);
        TestApp.Run(1);
        Assert.Equal(Own, PlayerData.Inst.faceId);
        client.AssertNothingFailed();
    }
}
