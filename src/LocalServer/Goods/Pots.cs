namespace Vorna.LocalServer;

/// <summary>
/// The stakes of tables, and whatever else somebody gives for a thing that takes its time. Whoever has paid is settled once: with his prize, or with his stake when the table
/// ends before he does.
/// </summary>
[Service]
public sealed class Pots
{
    const int FirstTableId = 58000;

    /// <summary>While the disk is full, what somebody gets is tried again after this time.</summary>
    internal static readonly TimeSpan UntilThereIsRoom = TimeSpan.FromSeconds(30);

    readonly Database database;
    readonly Purse purse;
    readonly Accounts accounts;
    readonly WaitingPrizes waiting;
    readonly ServerClock clock;

    /// <summary>What is still open when the server starts is never played to its end.</summary>
    public Pots(Database database, Purse purse, Accounts accounts, WaitingPrizes waiting, ServerClock clock)
    {
        (this.database, this.purse, this.accounts, this.waiting, this.clock) = (database, purse, accounts, waiting, clock);
        PayWaiting();
        // A copy was made in the middle of the play: nobody has left the games that went on then.
        if (database.CopiedAt != null)
            database.Execute($"DELETE FROM hosts");
        Broken = database.Read($"""
            SELECT player, stake, EXISTS (SELECT 1 FROM hosts WHERE hosts.player = table_players.player) FROM table_players JOIN tables ON tables.id = table_id
            WHERE is_waiting = 0
            """, row => new BrokenGame(row.GetInt32(0), row.GetInt64(1), row.GetBoolean(2)));
        foreach (var seat in database.Read($"SELECT id FROM tables WHERE is_waiting = 1", row => row.GetInt64(0)))
            Cancel(seat);
        foreach (var table in database.Read($"SELECT DISTINCT table_id FROM table_players", row => row.GetInt64(0)))
        {
            foreach (var host in database.Read($"SELECT player FROM table_players WHERE table_id = {table} AND player IN (SELECT player FROM hosts)", row => row.GetInt32(0)))
                Settle(table, host, 0, hasWon: false);
            Cancel(table);
        }
        database.Execute($"DELETE FROM hosts");
    }

    /// <summary>The games that ended with the server before this one.</summary>
    public IReadOnlyList<BrokenGame> Broken { get; }

    [SchemaStep(35, "hosts")]
    static void CreateHosts(Database database) => database.Execute($"CREATE TABLE hosts (player INTEGER PRIMARY KEY) WITHOUT ROWID");

    /// <summary>
    /// The server runs in this player's own client and ends with it. Whoever closes or kills it in a game has left that game, as through the
    /// door: the stake of a lost game is not to be had back that way.
    /// </summary>
    public void RunsWith(int player)
    {
        database.Execute($"DELETE FROM hosts");
        database.Execute($"INSERT INTO hosts VALUES ({player})");
    }

    [SchemaStep(1, "tables")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE IF NOT EXISTS tables (id INTEGER PRIMARY KEY, stake INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS table_players (table_id INTEGER NOT NULL, player INTEGER NOT NULL, PRIMARY KEY (table_id, player)) WITHOUT ROWID;
        """);

    [SchemaStep(42, "stakes of those who wait")]
    static void MarkWaiting(Database database) => database.Execute($"ALTER TABLE tables ADD COLUMN is_waiting INTEGER NOT NULL DEFAULT 0");

    [SchemaStep(52, "stakes of all kinds")]
    static void KnowKinds(Database database) => database.Execute($"""
        ALTER TABLE tables ADD COLUMN kind INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE tables ADD COLUMN thing INTEGER NOT NULL DEFAULT 0;
        UPDATE tables SET kind = {(int)GoodsKind.Coins};
        """);

    /// <summary>
    /// Somebody sits down where the game hasn't begun. His stake is put aside under the returned id, with which he gets it back when he leaves
    /// (<see cref="Cancel"/>) or the server ends. Null when he owns too little, or nothing can be written down.
    /// </summary>
    public long? Hold(int stake, int player) => Hold(Amount.Coins(stake), player);

    /// <summary>The same with a thing, which is used up when what he gives it for has come to its end (<see cref="Spend"/>).</summary>
    public long? Hold(Amount stake, int player) => Open(stake, [player], isWaiting: true);

    /// <summary>He has had what he gave it for. Its id stays taken: whoever pays under it once more would count as having paid.</summary>
    public void Spend(long seat) => database.Transaction(() =>
    {
        database.Execute($"DELETE FROM table_players WHERE table_id = {seat}");
        database.Execute($"UPDATE tables SET is_waiting = 0 WHERE id = {seat}");
    });

    /// <summary>What he has waited for begins.</summary>
    public void Begin(long seat) => database.Execute($"UPDATE tables SET is_waiting = 0 WHERE id = {seat}");

    /// <summary>Those who have waited begin: their stakes become those of one table, which is settled as any other.</summary>
    public long Gather(int stake, IEnumerable<long> seats) => database.Transaction(() =>
    {
        var table = TakeStakes(Amount.Coins(stake), []);
        foreach (var seat in seats)
        {
            database.Execute($"UPDATE table_players SET table_id = {table} WHERE table_id = {seat}");
            database.Execute($"DELETE FROM tables WHERE id = {seat}");
        }
        return table;
    });

    /// <summary>
    /// Takes the stake from every player and returns the new table's id. When one of them owns too little, or nothing can be written down,
    /// nobody pays and the result is null. Computer players are not named here. A game that opens a table settles all its players or cancels it.
    /// </summary>
    public long? Open(int stake, params IReadOnlyCollection<int> players) => Open(Amount.Coins(stake), players);

    long? Open(Amount stake, IReadOnlyCollection<int> players, bool isWaiting = false)
    {
        if (players.Any(player => purse.CountOf(player, stake.Kind, stake.Id) < stake.Count))
            return null;
        try
        {
            return database.Transaction(() => TakeStakes(stake, players, isWaiting));
        }
        catch (DiskFullException)
        {
            return null;
        }
    }

    /// <summary>
    /// A player is done with his game, before or with the others: pays his prize, counts the game if it was really played, and gives its experience.
    /// Who has been settled, or has not paid, gets nothing, and the answer is false. While the disk is full, he waits for his prize.
    /// </summary>
    public bool Settle(long table, int player, long prize, bool hasWon, bool counts = true, int told = 0)
    {
        if (!IsOpen(table, player) || waiting.Has(table, player))
            return false;
        var due = new WaitingPrize(table, player, prize, hasWon, counts, told);
        if (!Pay(due))
        {
            if (waiting.IsEmpty)
                clock.After(UntilThereIsRoom, PayWaiting);
            waiting.Add(due);
        }
        return true;
    }

    /// <summary>Does what else a game brings somebody who has been settled: at once, or on a full disk when he has his prize.</summary>
    public void WhenPaid(long table, int player, Action act)
    {
        if (waiting.Has(table, player))
            clock.After(UntilThereIsRoom, () => WhenPaid(table, player, act));
        else
            act();
    }

    /// <summary>A table that is not played to its end gives the stakes back to whoever has no prize. While the disk is full, they wait.</summary>
    public void Cancel(long table)
    {
        try
        {
            database.Transaction(() => GiveBack(table));
        }
        catch (DiskFullException)
        {
            clock.After(UntilThereIsRoom, () => Cancel(table));
        }
    }

    /// <summary>The coins of somebody that lie at tables, or wait for a game with him.</summary>
    public long StakesOf(int player) =>
        database.Number($"SELECT coalesce(sum(stake), 0) FROM table_players JOIN tables ON tables.id = table_id WHERE player = {player} AND kind = {(int)GoodsKind.Coins}");

    bool IsOpen(long table, int player) => database.Number($"SELECT count(*) FROM table_players WHERE table_id = {table} AND player = {player}") > 0;

    /// <summary>False when the disk is full.</summary>
    bool Pay(WaitingPrize due)
    {
        try
        {
            database.Transaction(() =>
            {
                if (database.Execute($"DELETE FROM table_players WHERE table_id = {due.Table} AND player = {due.Player}") == 0)
                    return;
                _ = purse.Give(due.Player, $"table {due.Table} prize", Reason.TablePrize, Amount.Coins(due.Prize));
                if (due.Counts)
                    accounts.CountGame(due.Player, due.HasWon, due.Told);
            });
            return true;
        }
        catch (DiskFullException)
        {
            return false;
        }
    }

    void PayWaiting()
    {
        if (!waiting.Pay(Pay))
            clock.After(UntilThereIsRoom, PayWaiting);
    }

    void GiveBack(long table)
    {
        database.Execute($"UPDATE tables SET is_waiting = 0 WHERE id = {table}");
        var stake = database.ReadOne($"SELECT kind, thing, stake FROM tables WHERE id = {table}", static row => new Amount((GoodsKind)row.GetInt32(0), row.GetInt32(1), row.GetInt64(2)))!;
        foreach (var player in database.Read($"SELECT player FROM table_players WHERE table_id = {table}", row => row.GetInt32(0)))
        {
            if (waiting.Has(table, player))
                continue;
            database.Execute($"DELETE FROM table_players WHERE table_id = {table} AND player = {player}");
            _ = purse.Give(player, $"table {table} stake back", Reason.StakeBack, [stake, .. purse.PaidAt(table, player)]);
        }
    }

    long TakeStakes(Amount stake, IReadOnlyCollection<int> players, bool isWaiting = false)
    {
        var id = Math.Max(FirstTableId, database.Number($"SELECT max(id) + 1 FROM tables"));
        database.Execute($"INSERT INTO tables (id, stake, kind, thing, is_waiting) VALUES ({id}, {stake.Count}, {(int)stake.Kind}, {stake.Id}, {isWaiting})");
        foreach (var player in players)
        {
            database.Execute($"INSERT INTO table_players VALUES ({id}, {player})");
            if (purse.Take(player, $"table {id} stake", Reason.TableStake, stake) != Payment.Done)
                throw new InvalidOperationException($"{player} can't pay for table {id}");
        }
        return id;
    }
}
