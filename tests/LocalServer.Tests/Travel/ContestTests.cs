using System.Text.Json.Nodes;
using TravelFunGame;
using Vorna.LocalServer.Travel;

namespace Vorna.LocalServer.Tests.Travel;

public sealed class ContestTests : ServerTests
{
    const string Path = "/VornaGame/ChampionShip/";

    protected override ServerOptions Options => base.Options with { Speed = 0 };

    void Find(TravelLine player, int pictures)
    {
        var traveller = host.Play((Travellers travellers) => travellers.Find(player.Id)!);
        host.Play((Contests contests) => { contests.Count(traveller, pictures); });
    }

    async Task<JsonNode?> Ask(TravelLine player, string what, JsonObject? body = null) => (await player.Hall.Post(Path + what, body ?? new() { ["version"] = "1" }))["data"];

    long CountOf(TravelLine player, GoodsKind kind) => host.Play((Purse purse) => purse.CountOf(player.Id, kind));

    /// <summary>The start of tests lies in the middle of one.</summary>
    void GoTo(Func<RoadContest, DateTimeOffset> moment) => host.Advance(moment(host.Play((Contests contests) => contests.Current!)) - host.Play((ServerClock clock) => clock.Now) + TimeSpan.FromMinutes(1));

    [Fact]
    public async Task Pictures_fill_bars_open_chests_and_bring_a_place_that_is_paid_once()
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        var before = CountOf(ana, GoodsKind.TravelEnergy);
        Find(ana, 25);
        Assert.Equal(before + 10, CountOf(ana, GoodsKind.TravelEnergy));
        var bar = await ana.Ask<TravelFunActivityResponse>(new TravelFunActivityRequest());
        Assert.Equal((5, 2, 40), (bar.curItemNum, bar.curStage, bar.travelFunActivity.activityStages[1].propNum));

        Find(ana, 1000);
        var entrance = (await Ask(ana, "ChampionShipEnterInfo"))!;
        var chest = new JsonObject { ["groupId"] = entrance["groupId"]!.GetValue<long>(), ["propCount"] = 150 };
        Assert.Equal(1025, entrance["currentPropNum"]!.GetValue<int>());
        Assert.Equal(300, (await Ask(ana, "ChampionShipReceiveReward", (JsonObject)chest.DeepClone()))![0]!["rewardCount"]!.GetValue<int>());
        Assert.Null(await Ask(ana, "ChampionShipReceiveReward", chest));
        var ranking = (await Ask(ana, "ChampionShipRank"))!["championShipRankInfo"]!.AsArray();
        Assert.Equal((50, ana.Id), (ranking.Count, ranking[0]!["accountId"]!.GetValue<int>()));
        Assert.Null((await Ask(ana, "CheckChampionShipReward"))!["rewardModels"]);

        GoTo(static contest => contest.End);
        ranking = (await Ask(ana, "ChampionShipRank"))!["championShipRankInfo"]!.AsArray();
        Assert.InRange(ranking[24]!["propNum"]!.GetValue<int>(), 40, 120);
        var coins = CountOf(ana, GoodsKind.Coins);
        Assert.Equal(1, (await Ask(ana, "CheckChampionShipReward"))!["rankNo"]!.GetValue<int>());
        Assert.False((await Ask(ana, "CheckChampionShipReward"))!["hasReward"]!.GetValue<bool>());
        Assert.Equal(coins + 2000, CountOf(ana, GoodsKind.Coins));
    }

    [Fact]
    public async Task Of_two_with_as_many_the_one_who_had_them_first_is_ahead_and_a_chest_in_two_windows_opens_once()
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        using var ben = await TravelLine.Enter(host, "ben");
        Find(ana, 900);
        Find(ben, 1000);
        host.Advance(TimeSpan.FromMinutes(1));
        Find(ana, 100);
        var rows = (await Ask(ana, "ChampionShipRank"))!["championShipRankInfo"]!.AsArray();
        Assert.Equal([ben.Id, ana.Id], rows.Take(2).Select(static row => row!["accountId"]!.GetValue<int>()));

        var chest = new JsonObject { ["groupId"] = (await Ask(ana, "ChampionShipEnterInfo"))!["groupId"]!.GetValue<long>(), ["propCount"] = 150 };
        var coins = CountOf(ana, GoodsKind.Coins);
        var taps = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => Ask(ana, "ChampionShipReceiveReward", (JsonObject)chest.DeepClone())));
        Assert.Single(taps, static got => got != null);
        Assert.Equal(coins + 300, CountOf(ana, GoodsKind.Coins));

        // At the end both places are paid, and what somebody finds afterwards changes nothing.
        GoTo(static contest => contest.End);
        Find(ana, 500);
        Assert.Equal((1, 2), ((await Ask(ben, "CheckChampionShipReward"))!["rankNo"]!.GetValue<int>(), (await Ask(ana, "CheckChampionShipReward"))!["rankNo"]!.GetValue<int>()));

        // The next one begins from nothing, and the last one's chests are gone.
        GoTo(static contest => contest.Gone);
        var next = (await Ask(ana, "ChampionShipEnterInfo"))!;
        Assert.Equal((chest["groupId"]!.GetValue<long>() + 1, 0), (next["groupId"]!.GetValue<long>(), next["currentPropNum"]!.GetValue<int>()));
        chest["propCount"] = 300;
        Assert.Equal(ErrorCodeDefine.ContestOver, (await ana.Hall.Post(Path + "ChampionShipReceiveReward", chest))["resultCode"]!.GetValue<int>());
        Assert.Equal(0, (await ana.Ask<TravelFunActivityResponse>(new TravelFunActivityRequest())).curItemNum);
    }

    /// <summary>Whoever collects more than all bars hold still fills one, and the reels still show what he collects.</summary>
    [Fact]
    public async Task The_last_bar_is_filled_again_and_again()
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        Find(ana, 300);
        var (crystals, energy) = (CountOf(ana, GoodsKind.TravelCrystals), CountOf(ana, GoodsKind.TravelEnergy));
        Find(ana, 230);
        Assert.Equal((crystals + 2 * 130 * 50, energy), (CountOf(ana, GoodsKind.TravelCrystals), CountOf(ana, GoodsKind.TravelEnergy)));
        var bar = await ana.Ask<TravelFunActivityResponse>(new TravelFunActivityRequest());
        Assert.Equal((30, 8, 100), (bar.curItemNum, bar.curStage, bar.travelFunActivity.activityStages.Find(stage => stage.stageId == bar.curStage)!.propNum));
    }

    [Fact]
    public async Task Whoever_has_fetched_the_prize_of_his_place_still_gets_the_chests_that_he_left_closed()
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        Find(ana, 400);
        GoTo(static contest => contest.End);
        Assert.True((await Ask(ana, "CheckChampionShipReward"))!["hasReward"]!.GetValue<bool>());
        GoTo(static contest => contest.Gone);
        var letters = (await ana.Hall.Post("/VornaGame/GameMail/MailList", new() { ["languageId"] = 1, ["limitNum"] = 20 }))["data"];
        Assert.Single(letters!.AsArray(), static letter => letter!["title"]!.GetValue<string>() == "Prizes from the road" && letter["attachmentList"]!.AsArray().Count > 0);
    }

    [Fact]
    public async Task A_chest_that_came_by_letter_since_the_clock_was_weeks_ahead_is_not_opened_once_more()
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        Find(ana, 400);
        var chest = new JsonObject { ["groupId"] = (await Ask(ana, "ChampionShipEnterInfo"))!["groupId"]!.GetValue<long>(), ["propCount"] = 150 };
        foreach (var days in new[] { 33, -33 })
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            host.Advance(TimeSpan.FromMinutes(1));
        }
        Assert.Equal(chest["groupId"]!.GetValue<long>(), (await Ask(ana, "ChampionShipEnterInfo"))!["groupId"]!.GetValue<long>());
        Assert.Null(await Ask(ana, "ChampionShipReceiveReward", chest));
    }

    [Fact]
    public async Task Chests_that_he_reaches_after_a_clock_that_was_weeks_ahead_come_by_letter_too()
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        Find(ana, 160);
        foreach (var days in new[] { 33, -33 })
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            host.Advance(TimeSpan.FromMinutes(1));
        }
        Find(ana, 200);
        for (var contest = 0; contest < 2; contest++)
            GoTo(static contest => contest.Gone);
        Assert.Equal(2, host.Play((Database database) => database.Number($"SELECT count(*) FROM mail WHERE player = {ana.Id} AND letter GLOB 'contest over*'")));
    }

    /// <summary>By the wrong clock he had hardly begun when it ended: the day on which places are told had come, or all was over.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(33)]
    public async Task Whoever_goes_on_after_a_clock_that_was_ahead_gets_the_place_that_he_reaches(int ahead)
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        Find(ana, 2);
        GoTo(static contest => contest.End.AddDays(-1.5));
        foreach (var days in new[] { ahead, -ahead })
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            host.Advance(TimeSpan.FromMinutes(1));
        }
        Find(ana, 1000);
        GoTo(static contest => contest.End);
        var coins = CountOf(ana, GoodsKind.Coins);
        Assert.Equal(1, (await Ask(ana, "CheckChampionShipReward"))!["rankNo"]!.GetValue<int>());
        Assert.Equal(coins + 2000, CountOf(ana, GoodsKind.Coins));
    }

    /// <summary>It came by letter when the contest was over by the wrong clock.</summary>
    [Fact]
    public async Task The_prize_of_a_place_comes_once_though_a_contest_ends_twice()
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        Find(ana, 1000);
        foreach (var days in new[] { 33, -33 })
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            host.Advance(TimeSpan.FromMinutes(1));
        }
        Find(ana, 1);
        GoTo(static contest => contest.End);
        var coins = CountOf(ana, GoodsKind.Coins);
        Assert.Equal(1, (await Ask(ana, "CheckChampionShipReward"))!["rankNo"]!.GetValue<int>());
        GoTo(static contest => contest.Gone);
        Assert.Equal(coins, CountOf(ana, GoodsKind.Coins));
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT count(*) FROM mail WHERE player = {ana.Id} AND letter GLOB 'contest over*'")));
    }

    [Fact]
    public async Task What_a_contest_has_left_comes_as_soon_as_a_full_disk_has_room_again()
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        Find(ana, 400);
        // So many letters need more room than a page has left.
        for (var other = 0; other < 200; other++)
            host.Play((Database database) => database.Execute($"INSERT INTO contest_pictures SELECT {ana.Id + 1 + other}, contest, pictures, ranked, time, rivals, place, is_paid FROM contest_pictures WHERE player = {ana.Id}"));
        host.Advance(host.Play((Contests contests) => contests.Current!.Gone) - host.Play((ServerClock clock) => clock.Now) - TimeSpan.FromMinutes(1));
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id)));
        host.Advance(TimeSpan.FromMinutes(2));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromMinutes(1));
        var letters = (await ana.Hall.Post("/VornaGame/GameMail/MailList", new() { ["languageId"] = 1, ["limitNum"] = 20 }))["data"];
        Assert.Contains(letters!.AsArray(), static letter => letter!["title"]!.GetValue<string>() == "Prizes from the road");
    }

    [Fact]
    public async Task Whoever_is_away_at_the_end_gets_his_prize_and_his_chests_by_letter_also_when_the_server_was_off()
    {
        GoTo(static contest => contest.Gone);
        using (var ana = await TravelLine.Enter(host, "ana"))
            Find(ana, 400);
        var now = host.Play((ServerClock clock) => clock.Now);
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = now.AddDays(30) });
        host.Advance(TimeSpan.FromSeconds(1));
        using var again = (await TestClient.InHall(host, "ana")).Client;
        var letters = (await again.Post("/VornaGame/GameMail/MailList", new() { ["languageId"] = 1, ["limitNum"] = 20 }))["data"];
        Assert.Contains(letters!.AsArray(), static letter => letter!["title"]!.GetValue<string>() == "Prizes from the road" && letter["attachmentList"]!.AsArray().Count >= 4);
    }
}
