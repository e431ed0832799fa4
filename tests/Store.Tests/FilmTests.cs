using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

public sealed class FilmTests : IDisposable
{
    readonly TestClient client = new(start: TestClient.Night);

    public FilmTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_ladder_pays_for_a_film_that_was_watched_to_its_end()
    {
        var before = Buyer.CoinsOf(client);
        OpenLadder();
        Watch(0);
        TestApp.Run(2);
        Hand.Tap(UIDataMgr.UIFilm, "Close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIFilm));
        TestApp.Run(2);
        Assert.Equal(before, Buyer.CoinsOf(client));

        Watch(0);
        Buyer.Collect();
        Assert.Equal(before + 100, Buyer.CoinsOf(client));
        TestApp.Until(static () => Row(0).FindBelow("btnReceived")!.ActiveSelf);
        Assert.True(Row(1).FindBelow("btnPlayFake")!.ActiveSelf);
        Assert.True(Row(2).FindBelow("lockObject")!.ActiveSelf);
        Hand.See(UIDataMgr.UIAdvertisingMall, "node");
        client.AssertNothingFailed();
    }

    void WatchWhenPoor()
    {
        var id = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Take(id, "spent", Reason.Bought, Amount.Coins(purse.BalanceOf(id).Coins - 1_000)));
        AdWatchLogic.Inst.CoinAd();
        Hand.Tap(UIDataMgr.UICoinRewardAd, "btn_go");
    }

    [Fact]
    public void Whoever_is_poor_after_a_game_is_offered_coins_for_a_film()
    {
        WatchWhenPoor();
        Buyer.Collect();
        Assert.Equal(1_800, Buyer.CoinsOf(client));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_coins_are_still_offered_when_the_film_was_closed_too_early()
    {
        WatchWhenPoor();
        Hand.Tap(UIDataMgr.UIFilm, "Close");
        TestApp.Run(2);
        Hand.Tap(UIDataMgr.UICoinRewardAd, "btn_go");
        Buyer.Collect();
        Assert.Equal(1_800, Buyer.CoinsOf(client));
    }

    [Fact]
    public void A_film_brings_an_undo_for_the_table()
    {
        client.Server.Play((Database database) => database.Execute($"UPDATE players SET level = 30"));
        OpenLadder();
        Hand.Tap(UIDataMgr.UIAdvertisingMall, "adBtn");
        TestApp.Until(() => client.Server.Play((Purse purse) => purse.CountOf(PlayerData.Inst.id, GoodsKind.FilmUndos)) == 1);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_was_gone_before_he_could_read_what_the_film_brings_is_told_the_next_time()
    {
        client.Server.Play((Database database) => database.Execute($"UPDATE players SET level = 30"));
        OpenLadder();
        Hand.See(UIDataMgr.UIAdvertisingMall, "adBtn");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIAdvertisingMall);
        TestApp.Run(3);
        OpenLadder();
        Hand.See(UIDataMgr.UIAdvertisingMall, "tip");
    }

    [Fact]
    public void A_film_brings_parts_of_a_skin_until_there_are_none_for_today()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        for (var taken = 0; taken < 3; taken++)
        {
            TestApp.Until(() => Hand.Text(UIDataMgr.UISkinBoxNew, "text_countLimit") == $"{taken}/3");
            Hand.Tap(UIDataMgr.UISkinBoxNew, "btn_click");
            Buyer.Collect();
        }
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UISkinBoxNew, "btn_click"));
        Assert.Equal(5, client.Server.Play((Purse purse) => new[] { 10_003, 10_005, 10_006 }.Sum(skin => purse.CountOf(PlayerData.Inst.id, GoodsKind.SkinParts, skin))));
        client.AssertNothingFailed();
    }

    /// <summary>The page is the same one as long as the game runs.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Films_bring_parts_again_on_the_next_day(bool staysOpen)
    {
        TakeToday("film parts", 3);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UISkinBoxNew, "btn_click"));
        if (!staysOpen)
            UIManager.Inst.CloseUIForms(UIDataMgr.UISkinBoxNew);
        client.Server.Advance(TimeSpan.FromDays(1));
        if (staysOpen)
            EventManager.Inst.DayBegan.Invoke();
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        Hand.See(UIDataMgr.UISkinBoxNew, "btn_click");
        Assert.Equal("0/3", Hand.Text(UIDataMgr.UISkinBoxNew, "text_countLimit"));
    }

    [Fact]
    public void Coins_that_were_offered_before_a_day_ended_are_paid_after_it()
    {
        var id = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Take(id, "spent", Reason.Bought, Amount.Coins(purse.BalanceOf(id).Coins - 1_000)));
        TakeToday("film coins", 1);
        AdWatchLogic.Inst.CoinAd();
        Hand.See(UIDataMgr.UICoinRewardAd, "btn_go");
        client.Server.Advance(TimeSpan.FromDays(1));
        Hand.Tap(UIDataMgr.UICoinRewardAd, "btn_go");
        Buyer.Collect();
        Assert.Equal(1_800, Buyer.CoinsOf(client));
    }

    void TakeToday(string offer, int times)
    {
        var today = client.Server.Play(static (ServerClock clock) => clock.Today);
        client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, $"{offer} {today}", times));
    }

    static void OpenLadder()
    {
        AdRewardLogic.Inst.AdShopAccountRequest(true);
        TestApp.Until(static () => RightCollectEntranceLogic.Inst.LogicData.AdShopData != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAdvertisingMall, (RightCollectEntranceLogic.Inst.LogicData.AdShopData!, 2));
        Hand.See(UIDataMgr.UIAdvertisingMall, "node");
    }

    static void Watch(int place)
    {
        TestApp.Run(1);
        Pointer.Tap(Row(place));
        Hand.See(UIDataMgr.UIFilm, "left");
    }

    static Node Row(int place) => Hand.Part(UIDataMgr.UIAdvertisingMall, "node")!.Children.Where(static row => row.ActiveSelf && row.Name != "line").ElementAt(place);
}
