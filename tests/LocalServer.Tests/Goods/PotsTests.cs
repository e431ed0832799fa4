namespace Vorna.LocalServer.Tests;

public sealed class PotsTests
{
    [Fact]
    public void Whoever_has_his_prize_gets_no_stake_back_when_the_server_ends_before_his_table()
    {
        using var database = new Database(":memory:");
        var clock = new ServerClock();
        var purse = new Purse(database, clock);
        var accounts = new Accounts(database, clock);
        int[] players = [.. Enumerable.Range(0, 3).Select(_ => accounts.Create("", "", 81, 0).Id)];
        foreach (var player in players)
            purse.Change(player, "welcome", Reason.Welcome, Amount.Coins(1000));
        var pots = new Pots(database, purse, accounts);
        var table = pots.Open(100, players)!.Value;
        pots.Settle(table, players[0], 180, hasWon: true);
        pots.Settle(table, players[1], 0, hasWon: false);

        pots = new Pots(database, purse, accounts);
        pots.Settle(table, players[0], 180, hasWon: true);

        Assert.Equal([1080, 900, 1000], players.Select(player => purse.BalanceOf(player).Coins));
        Assert.Equal([1, 1, 0], players.Select(player => accounts.Find(player)!.Games));
    }
}
