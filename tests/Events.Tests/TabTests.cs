using System.Numerics;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The tab of events.</summary>
public sealed class TabTests : IDisposable
{
    readonly TestClient client = new();

    public TabTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    [Fact]
    public void It_shows_what_is_on_and_leads_there()
    {
        client.PlayGame(hasWon: true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        Hand.See(UIDataMgr.UIMain, "2022/title");
        TestClient.Settle();
        Hand.Draw("tab");
        foreach (var (entry, window) in new[] { ("2004", UIDataMgr.UIDailyTask), ("2006", UIDataMgr.UILevelReward), ("2022", UIDataMgr.UIDailyBonus_14) })
        {
            Hand.Tap(UIDataMgr.UIMain, entry);
            Hand.See(window, "plate/Title");
            Hand.Tap(window, "Panel/Close");
        }
        Assert.False(Hand.Shows(UIDataMgr.UIMain, "2003"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_sees_the_entries_come_can_tap_one_before_the_last_is_there()
    {
        client.PlayGame(hasWon: true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMain, "2004"));
        TestApp.Run(0.35);
        var entry = Hand.Part(UIDataMgr.UIMain, "2004")!;
        Pointer.Tap(entry.LocalToWorld(entry.Rect.Centre));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIDailyTask));
    }

    /// <summary>One of them is over, and those below it move up.</summary>
    [Fact]
    public void A_tap_on_an_entry_opens_none_that_has_just_come_to_its_place()
    {
        client.PlayGame(hasWon: true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        Hand.See(UIDataMgr.UIMain, "2022/title");
        TestClient.Settle();
        TestApp.Run(1);
        Assert.False(Surprise.IsAt(Hand.Part(UIDataMgr.UIMain, "2004")));
        FrameContext.Post(static () =>
        {
            ActivityLogic.Inst.LogicData.EventActivity.Value!.RemoveAll(static entry => entry.id == 2022);
            EventManager.Inst.OnGetActivityList.Invoke();
        });
        TestApp.Run(0.1);
        Assert.True(Surprise.IsAt(Hand.Part(UIDataMgr.UIMain, "2004")));
    }

    [Fact]
    public void What_is_collected_here_flies_to_the_balance_above()
    {
        client.PlayGame(hasWon: true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        Hand.Tap(UIDataMgr.UIMain, "2006");
        Hand.Tap(UIDataMgr.UILevelReward, "collectBtn");
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        var places = new List<Vector2>();
        TestApp.Until(() =>
        {
            var money = Scene.Current.Root.All().Where(static node => node.Name == "money").Select(static node => node.Position).ToArray();
            places.AddRange(money);
            return places.Count > 0 && money.Length == 0;
        });
        Assert.DoesNotContain(places, static place => !Scene.Current.Root.Rect.Contains(place));
    }

    /// <summary>His computer sleeps, or he has no line just then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_day_that_begins_while_it_is_open_brings_new_films(bool isAlone)
    {
        client.Server.Advance(TestClient.LastMinute - client.Server.Play((ServerClock clock) => clock.Now));
        HallNet.Inst.SendTimeSync();
        TestClient.Settle();
        client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, $"film rewards {TimeHelper.Today}", 100));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        TestApp.Run(40);
        RightCollectEntranceLogic.Inst.RequestAd(true);
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UIMain, "2020/collect"));
        if (isAlone)
        {
            client.StopServer();
            TestApp.Run(40);
            client.StartServer();
            client.Server.Advance(TimeSpan.FromSeconds(40));
        }
        Hand.See(UIDataMgr.UIMain, "2020/collect");
    }

    /// <summary>The hall looks every ten seconds which day it is, once just before the server's day begins.</summary>
    [Fact]
    public void Whoever_is_a_moment_ahead_gets_the_new_films_too()
    {
        const int betweenGlances = 10;
        var server = client.Server.Play((ServerClock clock) => clock);
        Device.Clock = new Ahead(server);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        TestApp.Run(betweenGlances + 1);
        for (var second = 0; second < betweenGlances; second++)
        {
            client.Server.Advance(server.Today.Next.Start.AddSeconds(-second - 0.5) - server.Now);
            client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, $"film rewards {server.Today}", 100));
            HallNet.Inst.SendTimeSync();
            RightCollectEntranceLogic.Inst.RequestAd(true);
            TestClient.Settle();
            Assert.False(Hand.Shows(UIDataMgr.UIMain, "2020/collect"));
            // The server's time would be seconds old if its answer were not awaited.
            for (var passed = 0; passed < 2 * betweenGlances; passed++)
                TestApp.Run(1);
            Assert.True(Hand.Shows(UIDataMgr.UIMain, "2020/collect"), $"{second}");
        }
    }

    sealed class Ahead(ServerClock server) : MovedTime
    {
        public override DateTimeOffset GetUtcNow() => server.Now.AddSeconds(0.9);
    }

    [Fact]
    public void What_begins_on_a_new_day_behind_another_page_is_there_when_he_comes_back()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        Hand.See(UIDataMgr.UIMain, "2022/title");
        Assert.False(Hand.Shows(UIDataMgr.UIMain, "2028"));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(11);
        client.Server.Advance(client.Server.Play(static (ServerClock clock) => clock.Today.Next.Start.AddSeconds(1) - clock.Now));
        HallNet.Inst.SendTimeSync();
        TestApp.Run(15);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Hand.See(UIDataMgr.UIMain, "2028/state/text");
    }

    [Fact]
    public void Each_entry_tells_how_long_it_is_still_there()
    {
        client.Server.Advance(TimeSpan.FromDays(1));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIMain, "2028/state/text").Length > 0);
        var before = Hand.Text(UIDataMgr.UIMain, "2028/state/text");
        TimeHelper.SyncServerTime(TimeHelper.ServerMilliseconds + 2 * 3_600_000);
        TestApp.Run(1.5);
        Assert.NotEqual(before, Hand.Text(UIDataMgr.UIMain, "2028/state/text"));
    }

    [Fact]
    public void A_full_piggy_bank_marks_the_way_to_the_events_where_it_stands_and_not_to_the_shop()
    {
        client.PlayGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.BATTLE);
        Hand.See(UIDataMgr.UINavBar, "events");
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO piggy_banks VALUES ({PlayerData.Inst.id}, 1, 20000)"));
        PiggyBankLogic.Inst.RequestPiggyBank(null);
        TestApp.Until(static () => RedDotManager.Inst.Check(RedDotType.PiggyBank).AreThere && StoreLogic.Inst.Packs.FreeAvailable);
        StoreLogic.Inst.RequestDailyDraw(StoreLogic.Inst.Packs.Value!.Find(static pack => pack is { type: 1, spentType: 1 })!.configId);
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Hand.See(UIDataMgr.UINavBar, "events/dot/dot");
        Assert.False(Hand.Shows(UIDataMgr.UINavBar, "shop/dot/dot"));
    }
}
