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
        Assert.Equal("friend", UIManager.Inst.GetUI(UIDataMgr.UIDeletAccResult)!.Node.FindBelow("friends")!.FindBelow("of")!.GetComponent<Text>()!.Content);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Ones_own_frame_is_back_round_the_head_at_once()
    {
        TestClient.LogIn();
        TestApp.Until(static () => GameData.Inst.GetFrameList()?.Count > 1);
        var me = PlayerData.Inst.id;
        Assert.True(client.Server.Play((Purse purse) => purse.Give(me, "own", Reason.Welcome, new Amount(GoodsKind.Frames, Own))));
        Assert.True(client.Server.Play((Purse purse) => purse.Give(me, "lent", Reason.Welcome, new Amount(GoodsKind.Frames, Lent, For: TimeSpan.FromHours(3)))));
        foreach (var frame in (int[])[Own, Lent])
        {
            SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Wear, frame);
            // Its answer comes before the list that has the frame.
            HallNet.Inst.SendFlushCurrency();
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

    [Fact]
    public void At_the_weekend_a_frame_costs_less()
    {
        TestClient.LogIn();
        TestApp.Until(static () => GameData.Inst.GetFrameList()?.Count > 1);
        Assert.DoesNotContain(GameData.Inst.GetFrameList()!, static frame => frame.IsDisccount);
        client.Server.Advance(TimeSpan.FromDays(3));
        LoginHttpRequest.Inst.SyncTime(true);
        TestApp.Until(static () => GameData.Inst.GetFrameList()!.Exists(static frame => frame.IsDisccount));
        var offer = Assert.Single(GameData.Inst.GetFrameList()!, static frame => frame.IsDisccount);
        var me = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Welcome, Amount.Coins(1_000_000), Amount.Diamonds(10_000)));
        (long Coins, long Diamonds) Balance() => client.Server.Play((Purse purse) => (purse.BalanceOf(me).Coins, purse.BalanceOf(me).Diamonds));
        var before = Balance();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHead);
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UIHead)?.Node.GetComponentsInChildren<FrameItem>().Any() == true);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIHead)!.Node.GetComponentsInChildren<FrameItem>().First(item => item.Frame?.FId == offer.FId).Node);
        Hand.See(UIDataMgr.UIHead, "buy");
        SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Buy, offer.FId);
        TestApp.Until(() => GameData.Inst.IsFrameOwned(offer.FId));
        var after = Balance();
        Assert.Equal(offer.salePrice, before.Coins - after.Coins + before.Diamonds - after.Diamonds);
        Assert.True(offer.salePrice < offer.FGotSpendCount);
        client.AssertNothingFailed();
    }

    /// <summary>His tap was on its way when the weekend ended.</summary>
    [Fact]
    public void Whoever_buys_a_frame_in_the_last_moment_of_its_sale_pays_what_he_has_read()
    {
        TestClient.LogIn();
        TestApp.Until(static () => GameData.Inst.GetFrameList()?.Count > 1);
        var (me, offer) = (PlayerData.Inst.id, GameData.Inst.GetFrameList()!.Single(static frame => frame.salePrice > 0));
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Welcome, Amount.Coins(1_000_000), Amount.Diamonds(10_000)));
        var before = Balance();
        client.Server.Advance(client.Server.Play((ServerClock clock) => clock.Today.Week.AddDays(7).Start - clock.Now) + TimeSpan.FromSeconds(0.5));
        SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Buy, offer.FId);
        TestApp.Until(() => GameData.Inst.IsFrameOwned(offer.FId));
        Assert.Equal(offer.salePrice, before - Balance());

        long Balance() => client.Server.Play((Purse purse) => purse.BalanceOf(me).Coins + purse.BalanceOf(me).Diamonds);
    }

    [Fact]
    public void A_frame_that_he_could_not_pay_can_be_bought_once_he_can()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHead);
        TestClient.Settle();
        var me = PlayerData.Inst.id;
        var wanted = GameData.Inst.GetFrameList()!.First(static frame => frame is { FGotWay: 1, IsGot: false, FGotSpendType: 2, FGotSpendCount: 50 });
        EventManager.Inst.OrnamentsTryOn.Invoke(wanted);
        Hand.Tap(UIDataMgr.UIHead, "buy");
        // He has spent them elsewhere meanwhile.
        var diamonds = Amount.Diamonds(PlayerData.Inst.diamond);
        client.Server.Play((Purse purse) => purse.Take(me, Reason.Shop, diamonds));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.Node.GetComponentsInChildren<Text>().Any(static text => text.Content == "Not enough diamonds") == true);
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Welcome, diamonds));
        TestApp.Until(() => PlayerData.Inst.diamond == diamonds.Count);
        Hand.Tap(UIDataMgr.UIHead, "buy");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => PlayerData.Inst.faceId == wanted.FId);
    }

    [Fact]
    public void An_offer_that_ends_while_it_is_tried_on_is_shown_at_its_price()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHead);
        TestClient.Settle();
        var offer = GameData.Inst.GetFrameList()!.Where(static frame => frame is { FGotWay: 1, IsGot: false }).Order(new FrameOrder()).Last();
        (offer.salePrice, offer.saleEndTime) = (1, TimeHelper.ServerMilliseconds + 3_600_000);
        EventManager.Inst.OrnamentsResponse.Invoke((int)FrameOp.Fetch_All, 0);
        // It stays where it stood at its price: last.
        Hand.Part(UIDataMgr.UIHead, "Frames/list")!.GetComponent<List>()!.MoveToEnd();
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIHead)!.Node.GetComponentsInChildren<FrameItem>().First(item => item.Frame == offer).Node);
        Hand.See(UIDataMgr.UIHead, "oldPrice");
        offer.saleEndTime = TimeHelper.ServerMilliseconds - 1;
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIHead, "oldPrice"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Nobody_pays_more_than_he_was_asked_for_when_an_offer_ends_meanwhile()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHead);
        TestClient.Settle();
        var me = PlayerData.Inst.id;
        var before = PlayerData.Inst.diamond;
        var offer = GameData.Inst.GetFrameList()!.First(static frame => frame is { FGotWay: 1, IsGot: false, FGotSpendType: 2, FGotSpendCount: 50 });
        (offer.salePrice, offer.saleEndTime) = (35, TimeHelper.ServerMilliseconds + 3_600_000);
        EventManager.Inst.OrnamentsTryOn.Invoke(offer);
        Hand.Tap(UIDataMgr.UIHead, "buy");
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.Contains("35", Question());
        offer.saleEndTime = TimeHelper.ServerMilliseconds - 1;
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestClient.Settle();
        Assert.Equal(before, client.Server.Play((Purse purse) => purse.BalanceOf(me).Diamonds));
        Assert.Contains("50", Question());
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => PlayerData.Inst.diamond == before - 50);

        static string Question() => Hand.Text(UIDataMgr.UIMsgBox, "txt_content");
    }
}
