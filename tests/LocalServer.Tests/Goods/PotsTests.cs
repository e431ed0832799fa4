using Microsoft.Extensions.Logging.Abstractions;

namespace Vorna.LocalServer.Tests;

public sealed class PotsTests : IDisposable
{
    readonly Database database = new(":memory:");
    readonly ServerClock clock = new(speed: 0);
    readonly Purse purse;
    readonly Accounts accounts;
    readonly int[] players;
    Pots pots;

    public PotsTests()
    {
        purse = new(database, new Happenings(NullLogger<Happenings>.Instance), clock);
        accounts = new(database, clock);
        pots = new(database, purse, accounts, clock);
        players = [.. Enumerable.Range(0, 3).Select(_ => accounts.Create("", "", 81, 0).Id)];
        foreach (var player in players)
            purse.Change(player, "welcome", Reason.Welcome, Amount.Coins(1000));
    }

    public void Dispose() => database.Dispose();

    long[] Coins => [.. players.Select(player => purse.BalanceOf(player).Coins)];

    [Fact]
    public void Whoever_has_his_prize_gets_no_stake_back_when_the_server_ends_before_his_table()
    {
        var table = pots.Open(100, players)!.Value;
        pots.Settle(table, players[0], 180, hasWon: true);
        pots.Settle(table, players[1], 0, hasWon: false);

        pots = new Pots(database, purse, accounts, clock);
        pots.Settle(table, players[0], 180, hasWon: true);

        Assert.Equal([1080, 900, 1000], Coins);
        Assert.Equal([1, 1, 0], players.Select(player => accounts.Find(player)!.Games));
    }

    [Fact]
    public void A_full_disk_keeps_the_prize_waiting_and_nothing_half_written()
    {
        var table = pots.Open(100, players)!.Value;
        FillDisk();
        var complaints = 0;
        database.DiskFull += () => complaints++;

        pots.Settle(table, players[0], 270, hasWon: true);
        Assert.Null(pots.Open(100, players));
        Assert.Equal([900, 900, 900], Coins);
        Assert.Equal((0, 2), (accounts.Find(players[0])!.Games, complaints));

        database.Execute($"PRAGMA max_page_count = 100000");
        clock.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal([1170, 900, 900], Coins);
        Assert.Equal(1, accounts.Find(players[0])!.Games);
    }

    /// <summary>No page can be added any more, and those that are there fill up.</summary>
    void FillDisk()
    {
        database.Execute($"PRAGMA max_page_count = 1");
        for (var (failures, number) = (0, 0); failures < 100; number++)
        {
            try
            {
                purse.Change(players[number % 3], $"{number * 7919 % 10007}", Reason.Welcome, Amount.Diamonds(1));
                failures = 0;
            }
            catch (DiskFullException)
            {
                failures++;
            }
        }
    }
}
