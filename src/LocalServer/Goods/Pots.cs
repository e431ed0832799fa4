namespace Vorna.LocalServer;

/// <summary>
/// The stakes of tables. Whoever has paid his stake is settled once: with his prize, or with his stake when the table ends before he does.
/// </summary>
[Service]
public sealed class Pots
{
    const int FirstTableId = 58000;
    static readonly TimeSpan UntilThereIsRoom = TimeSpan.FromSeconds(30);

    readonly Database database;
    readonly Purse purse;
    readonly Accounts accounts;
    readonly ServerClock clock;

    /// <summary>What is still open when the server starts is never played to its end.</summary>
    public Pots(Database database, Purse purse, Accounts accounts, ServerClock clock)
    {
        (this.database, this.purse, this.accounts, this.clock) = (database, purse, accounts, clock);
        foreach (var table in database.Read($"SELECT DISTINCT table_id FROM table_players", row => row.GetInt64(0)))
            Cancel(table);
    }

    [SchemaStep(1, "tables")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE IF NOT EXISTS tables (id INTEGER PRIMARY KEY, stake INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS table_players (table_id INTEGER NOT NULL, player INTEGER NOT NULL, PRIMARY KEY (table_id, player)) WITHOUT ROWID;
        """);

    /// <summary>
    /// Takes the stake from every player and returns the new table's id. When one of them owns too little, or nothing can be written down,
    /// nobody pays and the result is null. Computer players are not named here. A game that opens a table settles all its players or cancels it.
    /// </summary>
    public long? Open(int stake, params IReadOnlyCollection<int> players)
    {
        if (players.Any(player => purse.BalanceOf(player).Coins < stake))
            return null;
        try
        {
            return database.Transaction(() => TakeStakes(stake, players));
        }
        catch (DiskFullException)
        {
            return null;
        }
    }

    /// <summary>
    /// A player is done with his game, before or with the others: pays his prize, counts the game and gives its experience.
    /// Who has been settled, or has not paid, gets nothing, and the answer is false. While the disk is full, he waits for his prize.
    /// </summary>
    public bool Settle(long table, int player, long prize, bool hasWon)
    {
        if (database.Number($"SELECT count(*) FROM table_players WHERE table_id = {table} AND player = {player}") == 0)
            return false;
        try
        {
            database.Transaction(() =>
            {
                database.Execute($"DELETE FROM table_players WHERE table_id = {table} AND player = {player}");
                purse.Change(player, $"table {table} prize", Reason.TablePrize, Amount.Coins(prize));
                accounts.CountGame(player, hasWon);
            });
        }
        catch (DiskFullException)
        {
            clock.After(UntilThereIsRoom, () => Settle(table, player, prize, hasWon));
        }
        return true;
    }

    /// <summary>A table that is not played to its end gives the stakes back.</summary>
    public void Cancel(long table) => database.Transaction(() =>
    {
        var stake = database.Number($"SELECT stake FROM tables WHERE id = {table}");
        foreach (var player in database.Read($"DELETE FROM table_players WHERE table_id = {table} RETURNING player", row => row.GetInt32(0)))
            purse.Change(player, $"table {table} stake back", Reason.StakeBack, Amount.Coins(stake));
    });

    long TakeStakes(int stake, IReadOnlyCollection<int> players)
    {
        var id = Math.Max(FirstTableId, database.Number($"SELECT max(id) + 1 FROM tables"));
        database.Execute($"INSERT INTO tables (id, stake) VALUES ({id}, {stake})");
        foreach (var player in players)
        {
            database.Execute($"INSERT INTO table_players VALUES ({id}, {player})");
            purse.Change(player, $"table {id} stake", Reason.TableStake, -Amount.Coins(stake));
        }
        return id;
    }
}
