using Microsoft.Extensions.Logging.Abstractions;

namespace Vorna.LocalServer.Tests;

public sealed class PotsTests : IDisposable
{
    readonly TestFolder folder = new();
    readonly Database database = new(":memory:");
    ServerClock clock = new(speed: 0);
    readonly Purse purse;
    readonly Accounts accounts;
    readonly int[] players;
    Pots pots;

    public PotsTests()
    {
        var happenings = new Happenings(NullLogger<Happenings>.Instance);
        purse = new(database, happenings, clock);
        accounts = new(database, happenings, clock);
        pots = Start();
        players = [.. Enumerable.Range(0, 3).Select(_ => accounts.Create("", "", 81, 0).Id)];
        foreach (var player in players)
            purse.Give(player, "welcome", Reason.Welcome, Amount.Coins(1000));
    }

    public void Dispose()
    {
        database.Dispose();
        folder.Dispose();
    }

    Pots Start() => new(database, purse, accounts, new WaitingPrizes(folder.Options, NullLogger<WaitingPrizes>.Instance), clock);

    long[] Coins => [.. players.Select(player => purse.BalanceOf(player).Coins)];

    [Fact]
    public void Whoever_has_his_prize_gets_no_stake_back_when_the_server_ends_before_his_table()
    {
        var table = pots.Open(100, players)!.Value;
        pots.Settle(table, players[0], 180, hasWon: true);
        pots.Settle(table, players[1], 0, hasWon: false);

        pots = Start();
        pots.Settle(table, players[0], 180, hasWon: true);

        Assert.Equal([1080, 900, 1000], Coins);
        Assert.Equal([1, 1, 0], players.Select(player => accounts.Find(player)!.Games));
    }

    [Fact]
    public void Whoever_ends_the_server_with_his_own_client_has_left_the_game_and_the_others_get_their_stakes_back()
    {
        pots.Open(100, players);
        pots.RunsWith(players[1]);

        pots = Start();

        Assert.Equal([1000, 900, 1000], Coins);
        Assert.Equal([0, 1, 0], players.Select(player => accounts.Find(player)!.Games));
        Assert.Equal([new(players[0], 100, false), new(players[1], 100, true), new(players[2], 100, false)], pots.Broken);
        Assert.Empty(Start().Broken);
    }

    [Fact]
    public void Whoever_only_waits_for_a_game_has_his_stake_back_even_when_he_ends_the_server()
    {
        pots.RunsWith(players[0]);
        pots.Hold(100, players[0]);
        pots.Gather(100, [pots.Hold(100, players[1])!.Value, pots.Hold(100, players[2])!.Value]);
        Assert.Equal([900, 900, 900], Coins);

        pots = Start();

        Assert.Equal([1000, 1000, 1000], Coins);
        Assert.Equal([players[1], players[2]], pots.Broken.Select(game => game.Player));
        Start();
        Assert.Equal([1000, 1000, 1000], Coins);
    }

    [Fact]
    public void A_full_disk_keeps_the_prize_waiting_and_nothing_half_written()
    {
        var table = pots.Open(100, players)!.Value;
        FullDisk.Fill(database, purse, players[0]);
        var complaints = 0;
        database.DiskFull += _ => complaints++;

        pots.Settle(table, players[0], 270, hasWon: true);
        Assert.Null(pots.Open(100, players));
        Assert.Equal([900, 900, 900], Coins);
        Assert.Equal((0, 2), (accounts.Find(players[0])!.Games, complaints));

        FullDisk.MakeRoom(database);
        clock.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal([1170, 900, 900], Coins);
        Assert.Equal(1, accounts.Find(players[0])!.Games);
    }

    [Fact]
    public void A_server_that_ends_while_the_disk_is_full_owes_the_prizes_and_the_stakes()
    {
        var table = pots.Open(100, players)!.Value;
        FullDisk.Fill(database, purse, players[0]);
        pots.Settle(table, players[0], 270, hasWon: true);
        pots.Cancel(table);
        clock = new(speed: 0);

        pots = Start();
        Assert.Equal([900, 900, 900], Coins);
        FullDisk.MakeRoom(database);
        clock.Advance(TimeSpan.FromMinutes(1));

        Assert.Equal([1170, 1000, 1000], Coins);
        pots = Start();
        Assert.Equal([1170, 1000, 1000], Coins);
    }

    [Fact]
    public void After_more_prizes_than_their_file_holds_those_that_still_wait_are_found_again()
    {
        var waiting = Read();
        for (var table = 0; table < 1500; table++)
            waiting.Add(new(table, players[0], 270, HasWon: true));
        waiting.Pay(static prize => prize.Table != 7);
        Assert.Equal(7, Assert.Single(Read().All).Table);

        WaitingPrizes Read() => new(folder.Options, NullLogger<WaitingPrizes>.Instance);
    }
}
