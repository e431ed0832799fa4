using System.Text.Json.Nodes;
using Vorna.LocalServer.PrizeDice;

namespace Vorna.LocalServer.Tests.PrizeDice;

public sealed class DiceTests : IAsyncLifetime
{
    readonly TestFolder folder = new();
    ServerHost host = null!;
    TestClient ana = null!;

    public async ValueTask InitializeAsync() => await Start();

    async Task Start()
    {
        host = await ServerHost.StartAsync(folder.Options with { Speed = 0 });
        ana = (await TestClient.InHall(host, "ana")).Client;
    }

    public async ValueTask DisposeAsync()
    {
        ana.Dispose();
        await host.DisposeAsync();
        folder.Dispose();
    }

    long Coins => host.Play((Purse purse) => purse.BalanceOf(ana.Id).Coins);

    async Task<JsonNode> Ask(string what, JsonObject? body = null) => await ana.Post("/VornaGame/PrizeQuiz/" + what, body ?? []);

    static JsonObject Wager(JsonNode round, int step, params (int Field, int Chips)[] bets) => new()
    {
        ["seasonId"] = round["id"]!.GetValue<int>(),
        ["roundId"] = round["roundId"]!.GetValue<long>(),
        ["spends"] = step,
        ["wagerDetails"] = new JsonArray([.. bets.Select(static bet => (JsonNode)new JsonObject { ["wagerId"] = bet.Field, ["wagerNum"] = bet.Chips })]),
    };

    /// <summary>A round that has just begun.</summary>
    async Task<JsonNode> Begin()
    {
        var round = (await Ask("AccountPrizeQuiz"))["data"]!;
        host.Advance(TimeSpan.FromSeconds(Math.Max(0, round["roundBeginTimeSpan"]!.GetValue<long>() - host.Play((ServerClock clock) => clock.Seconds)) + 1));
        return (await Ask("AccountPrizeQuiz"))["data"]!;
    }

    static int CodeOf(JsonNode answer) => answer["resultCode"]!.GetValue<int>();

    [Fact]
    public async Task Whoever_stakes_is_paid_when_the_dice_fall_and_nobody_sees_them_before()
    {
        var round = await Begin();
        var before = Coins;
        var wager = Wager(round, 100, (4, 2), (5, 3));
        Assert.Equal(200, CodeOf(await Ask("PrizeQuizWager", wager)));
        Assert.Equal(before - 500, Coins);
        Assert.Equal(ErrorCodeDefine.NotNow, CodeOf(await Ask("PrizeQuizWager", Wager(round, 100, (4, 2)))));
        JsonObject AskFor() => new() { ["seasonId"] = round["id"]!.GetValue<int>(), ["roundId"] = round["roundId"]!.GetValue<long>() };
        Assert.Equal(ErrorCodeDefine.PrizeQuizNotHasResult, CodeOf(await Ask("PrizeQuizDrawResult", AskFor())));

        // He doesn't ask, and is paid all the same.
        host.Advance(TimeSpan.FromSeconds(31));
        var after = Coins;
        var result = (await Ask("PrizeQuizDrawResult", AskFor()))["data"]!;
        var sum = result["drawResult"]!.AsArray().Sum(static die => die!.GetValue<int>());
        Assert.Equal(sum switch { 6 => 1320, 7 => 1650, _ => 0 }, result["prizeNum"]!.GetValue<long>());
        Assert.Equal(before - 500 + result["prizeNum"]!.GetValue<long>(), after);
        Assert.Equal(round["roundId"]!.GetValue<long>() + 1, (await Ask("AccountPrizeQuiz"))["data"]!["roundId"]!.GetValue<long>());
    }

    /// <summary>It is told in the last seconds of the week before.</summary>
    [Fact]
    public async Task The_first_round_of_a_week_can_be_played()
    {
        var week = host.Play((ServerClock clock) => clock.Today.Week.AddDays(7).Start - clock.Now);
        host.Advance(week - TimeSpan.FromSeconds(5));
        var round = (await Ask("AccountPrizeQuiz"))["data"]!;
        host.Advance(TimeSpan.FromSeconds(6));
        Assert.Equal(1, round["roundNo"]!.GetValue<int>());
        Assert.True(round["endTimeSpan"]!.GetValue<long>() > host.Play((ServerClock clock) => clock.Seconds));
        Assert.Equal(200, CodeOf(await Ask("PrizeQuizWager", Wager(round, 100, (4, 2)))));
    }

    [Fact]
    public async Task What_is_not_offered_can_not_be_staked()
    {
        var round = await Begin();
        var before = Coins;
        foreach (var wager in (JsonObject[])[
            Wager(round, 123, (1, 1)), Wager(round, 100, (1, -1)), Wager(round, 100, (1, 21)), Wager(round, 100, (9, 1)), Wager(round, 100, (1, 1), (1, 1)),
            Wager(round, 100, (1, 1), (2, 1), (3, 1), (4, 1)), Wager(round, 100)])
            Assert.Equal(ErrorCodeDefine.NotNow, CodeOf(await Ask("PrizeQuizWager", wager)));
        Assert.Equal(ErrorCodeDefine.TooFewCoins, CodeOf(await Ask("PrizeQuizWager", Wager(round, 1000, (1, 20), (2, 20), (3, 20)))));
        Assert.Equal(before, Coins);
    }

    [Theory, InlineData(false), InlineData(true)]
    public async Task Dice_that_fall_on_a_full_disk_pay_as_soon_as_there_is_room(bool endsFirst)
    {
        var round = await Begin();
        var before = Coins;
        Assert.Equal(200, CodeOf(await Ask("PrizeQuizWager", Wager(round, 100, (3, 2), (4, 2), (5, 2)))));
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id)));
        host.Advance(TimeSpan.FromSeconds(31));
        var won = host.Play((DiceRounds rounds) => rounds.Now.Find(round["roundId"]!.GetValue<long>())!.Prizes[ana.Id]);
        // A game that breaks off meanwhile returns no stake that was played for.
        host.Play((LaidCoins laid) => laid.ReturnAll(DiceRounds.Game));
        if (endsFirst)
        {
            await host.DisposeAsync();
            ana.Dispose();
            await Start();
        }
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromSeconds(31));
        Assert.Equal((before - 600 + won, 0), (Coins, host.Play((LaidCoins laid) => laid.Of(DiceRounds.Game, ana.Id))));
    }

    [Fact]
    public async Task A_round_that_has_waited_is_paid_once_though_the_server_died_before_its_list_said_so()
    {
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id)));
        var before = Coins;
        host.Play((LaidCoins laid) => laid.Settle(new(DiceRounds.Game, [new(ana.Id, Laid: 0, Gets: 500, Won: 500)], new(House: -500))));
        Assert.Equal(before, Coins);
        var list = Path.Combine(folder.Path, "waiting-rounds.json");
        var waiting = await File.ReadAllBytesAsync(list, TestContext.Current.CancellationToken);
        for (var start = 0; start < 2; start++)
        {
            await host.DisposeAsync();
            ana.Dispose();
            await File.WriteAllBytesAsync(list, waiting, TestContext.Current.CancellationToken);
            await Start();
            Assert.Equal(before + 500, Coins);
        }
    }

    [Fact]
    public void Stakes_that_go_back_when_there_is_room_on_the_disk_take_none_along_that_was_laid_meanwhile()
    {
        var before = Coins;
        Assert.True(host.Play((LaidCoins laid) => laid.Lay(DiceRounds.Game, ana.Id, 600)));
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id)));
        host.Play((LaidCoins laid) => laid.ReturnAll(DiceRounds.Game));
        Assert.Equal(before - 600, Coins);
        host.Play((Database database) => FullDisk.MakeRoom(database));
        Assert.True(host.Play((LaidCoins laid) => laid.Lay(DiceRounds.Game, ana.Id, 100)));
        host.Advance(TimeSpan.FromSeconds(31));
        Assert.Equal((before - 100, 100), (Coins, host.Play((LaidCoins laid) => laid.Of(DiceRounds.Game, ana.Id))));
    }

    [Fact]
    public async Task Whoever_comes_back_reads_that_a_stake_that_was_never_played_for_is_his_again()
    {
        var before = Coins;
        await Ask("PrizeQuizWager", Wager(await Begin(), 100, (3, 2), (4, 2)));
        Assert.Equal(before - 400, Coins);
        await host.DisposeAsync();
        ana.Dispose();
        await Start();
        Assert.Equal(before, Coins);
        host.Advance(TimeSpan.FromSeconds(5));
        Assert.Contains("400 coins", (await ana.Next<GameHall.SystemMessage>()).Msgs[0].Msgs[0].Msg);
    }

    [Fact]
    public async Task Whoever_has_staked_before_his_computer_slept_for_hours_sees_his_own_dice()
    {
        var round = await Begin();
        await Ask("PrizeQuizWager", Wager(round, 100, (4, 2)));
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromHours(9)));
        Assert.Equal(200, CodeOf(await Ask("PrizeQuizDrawResult", new() { ["seasonId"] = round["id"]!.GetValue<int>(), ["roundId"] = round["roundId"]!.GetValue<long>() })));
    }

    [Fact]
    public async Task Chips_come_back_once_when_the_server_ends()
    {
        var before = Coins;
        Assert.Equal(200, CodeOf(await Ask("PrizeQuizWager", Wager(await Begin(), 100, (4, 2)))));
        for (var start = 0; start < 2; start++)
        {
            await host.DisposeAsync();
            ana.Dispose();
            await Start();
            Assert.Equal(before, Coins);
        }
    }
}
