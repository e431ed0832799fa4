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
    public void Whoever_deletes_his_account_sees_the_friends_and_the_skins_that_he_would_lose()
    {
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All().First().Id);
        client.Server.Play((Friendships friendships) => friendships.Join(me, friend));
        client.Server.Play((Purse purse) => purse.Give(me, "own", Reason.Welcome, new Amount(GoodsKind.Frames, Own)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccResult);
        Hand.See(UIDataMgr.UIDeletAccResult, "friends");
        Hand.See(UIDataMgr.UIDeletAccResult, "frames");
        client.AssertNothingFailed();
    }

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
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHead);
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UIHead)?.Node.GetComponentsInChildren<FrameItem>().Any(static item => item.Frame?.FId == Lent && item.Node.Find("time")?.ActiveSelf == true) == true);
        Hand.Draw("lent");
        client.Server.Advance(TimeSpan.FromHours(4));
        TestApp.Until(static () => PlayerData.Inst.faceId == Own);
        TestApp.Run(1);
        Assert.Equal(Own, PlayerData.Inst.faceId);
        client.AssertNothingFailed();
    }
}
