namespace Vorna.LocalServer;

/// <summary>
/// Coins that players have laid on a table where everybody plays with everybody: their stakes, and the bank of a dealer. What lies there when the server ends was
/// never played for, and goes back.
/// </summary>
[Service]
public sealed class LaidCoins
{
    readonly Database database;
    readonly Purse purse;
    readonly Claims claims;
    readonly GameFunds funds;
    readonly DayWinners winners;
    readonly LateBookings late;
    readonly WaitingRounds waiting;

    public LaidCoins(Database database, Purse purse, Claims claims, GameFunds funds, DayWinners winners, LateBookings late, WaitingRounds waiting)
    {
        (this.database, this.purse, this.claims, this.funds, this.winners, this.late, this.waiting) = (database, purse, claims, funds, winners, late, waiting);
        foreach (var round in waiting.All.ToArray())
            late.Book(() => Book(round));
        Broken = [.. database.Read($"SELECT game, player, coins FROM laid_coins", row => new BrokenGame(row.GetInt32(1), row.GetInt64(2) + waiting.LaidBy(row.GetString(0), row.GetInt32(1)), IsHis: false))
            .Where(static game => game.Stake > 0)];
        foreach (var game in database.Read($"SELECT DISTINCT game FROM laid_coins", static row => row.GetString(0)))
            ReturnAll(game);
    }

    /// <summary>What lay on the tables when the server before this one ended, and goes back.</summary>
    public IReadOnlyList<BrokenGame> Broken { get; }

    /// <summary>A game has broken off. What has been played for doesn't go back, though its round may still wait.</summary>
    public void ReturnAll(string game)
    {
        List<(int Player, long Coins)>? left = null;
        late.Book(() =>
        {
            // What somebody lays while this waits for room on the disk belongs to the next game.
            left ??= database.Read($"SELECT player, coins FROM laid_coins WHERE game = {game}", row => (row.GetInt32(0), row.GetInt64(1) + waiting.LaidBy(game, row.GetInt32(0))));
            foreach (var (player, coins) in left)
                Return(game, player, coins);
        });
    }

    [SchemaStep(47, "coins on tables")]
    static void Create(Database database) => database.Execute(
        $"CREATE TABLE laid_coins (game TEXT NOT NULL, player INTEGER NOT NULL, coins INTEGER NOT NULL, PRIMARY KEY (game, player)) WITHOUT ROWID");

    public long Of(string game, int player) => database.Number($"SELECT coalesce(sum(coins), 0) FROM laid_coins WHERE game = {game} AND player = {player}");

    /// <summary>In all games together.</summary>
    public long Of(int player) => database.Number($"SELECT coalesce(sum(coins), 0) FROM laid_coins WHERE player = {player}");

    /// <summary>False when he has too little.</summary>
    public bool Lay(string game, int player, long coins) => database.Transaction(() =>
    {
        if (purse.Take(player, Reason.Laid, Amount.Coins(coins)) != Payment.Done)
            return false;
        Change(game, player, coins);
        return true;
    });

    /// <summary>A round is over. While the disk is full it waits, also for the next server.</summary>
    public void Settle(PlayedRound round) => late.Book(() => Book(round), () => waiting.Add(round));

    void Book(PlayedRound round) => funds.Balance(() =>
    {
        database.Afterwards(() => waiting.Remove(other => other == round));
        // A server can die when a round is booked and still stands among those that wait.
        if (waiting.All.Contains(round) && claims.Add(round.Shares[0].Player, $"round {round.Id:N}") > 1)
            return;
        var lent = 0L;
        foreach (var (player, laid, gets, won) in round.Shares)
        {
            if (laid != 0)
                Change(round.Game, player, laid);
            if (gets < 0 && purse.Take(player, Reason.Laid, Amount.Coins(-gets)) != Payment.Done)
                lent -= gets;
            Pay(round.Game, player, gets);
            if (won > 0)
                winners.Count(round.Game, player, won);
        }
        funds.Add(round.Game, round.Fund + new GameFund(House: -lent));
    });

    void Change(string game, int player, long coins)
    {
        database.Execute($"INSERT INTO laid_coins VALUES ({game}, {player}, {coins}) ON CONFLICT (game, player) DO UPDATE SET coins = coins + {coins}");
        database.Execute($"DELETE FROM laid_coins WHERE game = {game} AND player = {player} AND coins = 0");
    }

    /// <summary>Gives some of it back.</summary>
    public void Return(string game, int player, long coins) => database.Transaction(() =>
    {
        Change(game, player, -coins);
        Pay(game, player, coins);
    });

    /// <summary>Gives what somebody has won. It comes from what the others have laid, or from a fund.</summary>
    void Pay(string game, int player, long coins)
    {
        if (coins > 0 && !purse.Give(player, $"{game} {claims.Add(player, $"paid by {game}")}", Reason.PickedUp, Amount.Coins(coins)))
            throw new InvalidOperationException($"{player} has no room for {coins} coins");
    }
}
