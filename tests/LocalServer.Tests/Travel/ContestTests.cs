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
        Assert.Equal((5, 2, 5), (bar.curItemNum, bar.curStage, bar.travelFunActivity.activityStages.Count));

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
    public async Task Whoever_has_fetched_the_prize_of_his_place_still_gets_the_chests_that_he_left_closed()
    {
        GoTo(static contest => contest.Gone);
        using var ana = await TravelLine.Enter(host, "ana");
        Find(ana, 400);
        GoTo(static contest => contest.End);
        Assert.True((await Ask(ana, "CheckChampionShipReward"))!["hasReward"]!.GetValue<bool>());
        GoTo(static contest => contest.Gone);
        var letters = (await ana.Hall.Post("/VornaGame/GameMail/MailList", new() { ["languageId"] = 1, ["limitNum"] = 20 }))["data"];
        Assert.Single(letters!.AsArray(), static letter => letter!["title"]!.GetValue<string>() == "Your prizes from the road" && letter["attachmentList"]!.AsArray().Count > 0);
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
        Assert.Contains(letters!.AsArray(), static letter => letter!["title"]!.GetValue<string>() == "Your prizes from the road" && letter["attachmentList"]!.AsArray().Count >= 4);
    }
}
