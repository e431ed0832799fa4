using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>The server's plan of the hall, and what a player sees of it.</summary>
public class HallPlanTests
{
    static bool IsSeen(string text) => Scene.FindComponent<UIBattle>() is { } hall && hall.Node.GetComponentsInChildren<Text>().Any(label => label.Content == text);

    static Node? Entrance(string name) => Scene.FindComponent<UIBattle>()?.Node.FindBelow(name);

    [Fact]
    public void What_ends_with_a_day_and_begins_anew_stays_open_for_whoever_is_in_the_hall()
    {
        using var client = new TestClient(start: TestClient.LastMinute);
        TestClient.LogIn();
        TestApp.Until(() => IsSeen("Gank") && Entrance("Travel")!.ActiveSelf);
        // The hall has looked at the day.
        TestApp.Run(11);
        var last = RaceEnd;
        client.Server.Advance(TimeSpan.FromDays(7));
        HallNet.Inst.SendTimeSync();
        TestApp.Until(() => RaceEnd > last && Entrance("Travel")!.ActiveSelf);
        Assert.True(IsSeen("Gank"));
    }

    [Fact]
    public void An_entrance_that_a_broken_line_hid_is_there_when_the_line_is_back()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        Intel.Refresh(NetworkReachability.None);
        TestApp.Until(static () => !HallNet.Inst.IsOpen() && Entrance("Travel") != null);
        TestApp.Run(1);
        Assert.False(Entrance("Travel")!.ActiveSelf);
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(static () => Entrance("Travel")!.ActiveSelf);
    }

    static long RaceEnd => GameData.Inst.gameGankInfo?.endTime ?? 0;

    [Fact]
    public void Whoever_changes_the_plan_sees_another_hall_after_the_next_login()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        TestApp.Until(() => IsSeen("Gank") && IsSeen("Free coins") && Entrance("Travel")!.ActiveSelf);

        // Banners and entrances turn by themselves, and lead somewhere.
        TestApp.Until(() => IsSeen("Play with friends") && IsSeen("Invite"));
        TestApp.Until(() => IsSeen("20 rounds, new rules"));
        Scene.FindComponent<TopScrollEntrancePageView>()!.Node.GetComponentsInChildren<H5EntranceItem>()
            .First(item => item.Node.GetComponentsInChildren<Text>().Any(label => label.Content == "20 rounds, new rules"))
            .Node.GetComponentInChildren<Button>()!.onClick.Invoke();
        TestApp.Until(() => UIManager.Inst.GetUI<UIWebAct>()?.Node.GetComponentsInChildren<Text>().Any(label => label.Content == "Choose a table") == true);

        File.WriteAllText(Path.Combine(client.ServerFolder, "hall.json"), """
            { "banners": [{ "picture": "/front/Banners/friends.html", "page": "/front/Events/friends.html", "days": 7 }], "films": { "level": 1, "multiple": 2 }, "followUs": "https://example.com", "travelDays": 0, "raceDays": 0 }
            """);
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(() => IsSeen("Play with friends") && IsSeen("200%") && IsSeen("Follow us"));
        Assert.False(Entrance("Travel")!.ActiveSelf);
        Assert.False(IsSeen("Gank"));
        Assert.Single(TopScrollEntranceLogic.Inst.LogicData.Entrances);
        Assert.True(Scene.FindComponent<H5EntranceItem>()!.Node.FindBelow("time")!.ActiveSelf);
    }

    [Fact]
    public void Only_who_has_hardly_any_coins_reads_how_more_of_them_come()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        TestApp.Until(static () => TopScrollEntranceLogic.Inst.LogicData.Entrances.Count > 0);
        Assert.False(IsTold());
        client.Server.Play(static (Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Shop, Amount.Coins(purse.BalanceOf(PlayerData.Inst.id).Coins - 900)));
        TopScrollEntranceLogic.Inst.RequestH5EntranceInfo(true);
        TestApp.Until(IsTold);

        static bool IsTold() => TopScrollEntranceLogic.Inst.LogicData.Entrances.OfType<BannerActivityInfoModel>().Any(static banner => banner.activeUrl!.EndsWith("coins.html", StringComparison.Ordinal));
    }

    /// <summary>As it is where the server is quick: the row of banners still sleeps then.</summary>
    [Fact]
    public void A_banner_that_is_there_at_once_does_not_seem_to_wait()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        TestApp.Until(static () => IsSeen("Gank"));
        HallManager.Inst.LogOut(true);
        TestApp.Until(static () => !IsSeen("Gank"));
        TopScrollEntranceLogic.Inst.LogicData.RemoveEntrance<ICollectEntrance>();
        TestClient.LogIn();
        TestApp.Run(1);
        TopScrollEntranceLogic.Inst.RequestH5EntranceInfo(true);
        TestApp.Until(static () => IsSeen("Gank"));
        TestApp.Run(0.5);
        Assert.DoesNotContain(Scene.FindComponent<TopScrollEntrancePageView>()!.Node.GetComponentsInChildren<H5EntranceItem>(), static banner => banner.Node.FindBelow("goLoading")!.ActiveSelf);
    }

    [Fact]
    public void A_banner_comes_together_with_what_it_shows()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        TestApp.Until(static () => Scene.FindComponent<H5EntranceItem>() != null);
        Assert.Equal(0, Alpha());
        TestApp.Until(static () => IsSeen("Gank") && Alpha() == 1);

        static float Alpha() => Scene.FindComponent<H5EntranceItem>()!.Node.FindBelow("btnEnter")!.GetComponent<AlphaGroup>()?.Alpha ?? 1;
    }

    [Fact]
    public void Once_a_day_the_way_to_new_players_says_what_it_is_good_for()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        client.Server.Play(static (Database database) => database.Execute($"UPDATE players SET games = 1"));
        RightCollectEntranceLogic.Inst.RequestPullNew();
        // Boxes open over the hall at first.
        TestApp.Until(static () => Entrance("tips") is { ActiveInHierarchy: true }, meanwhile: static () =>
        {
            if (UIManager.Inst.HasOpenedPopup)
                Keys.Press("Escape");
        });
        Hand.See(UIDataMgr.UIMain, "Collect/tips/text");
        Assert.True(IsSeen("Invite and win!"));
        TestApp.Until(static () => !Entrance("tips")!.ActiveSelf);
    }

    [Fact]
    public void A_season_comes_and_goes_while_the_hall_is_open()
    {
        using var client = new TestClient();
        File.WriteAllText(Path.Combine(client.ServerFolder, "hall.json"),
            $$"""{ "backgrounds": [{ "picture": 2, "icon": 2, "season": { "every": 2, "runs": 1, "from": {{client.Server.Play((ServerClock clock) => clock.Today.DayNumber)}} } }] }""");
        TestClient.LogIn();
        foreach (var isOn in (bool[])[true, false, true])
        {
            TestApp.Until(() => Scene.Current.Root.GetComponentsInChildren<SeasonPicture>().Select(static part => part.GetComponent<Image>()!) is var parts
                && parts.Count() > 1 && parts.All(part => part.OverrideSprite != null == isOn));
            Hand.See(UIDataMgr.UIMain, "Bg");
            Assert.Equal(isOn ? "Emoji/gift" : "default", IconSwitcher.GetAppIcon());
            // The hall has looked at the day.
            TestApp.Run(11);
            client.Server.Advance(TimeSpan.FromDays(1));
            HallNet.Inst.SendTimeSync();
        }
    }
}
