namespace Vorna.LocalServer.Bingo;

/// <summary>Whoever was away when his round ended reads what his cards have won when he is in the hall again.</summary>
sealed class MissedRounds(Database database, OnlinePlayers online, ReturnNews news)
{
    [SchemaStep(56, "missed rounds of bingo")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE missed_bingo (player INTEGER PRIMARY KEY, coins INTEGER NOT NULL)");

    [Hears]
    void Keep(BingoEnded round)
    {
        if (!online.Has(round.Player))
            database.Execute($"INSERT OR REPLACE INTO missed_bingo VALUES ({round.Player}, {round.Prize})");
    }

    [Hears]
    void Tell(CameOnline arrival)
    {
        foreach (var coins in database.Read($"DELETE FROM missed_bingo WHERE player = {arrival.Player} RETURNING coins", static row => row.GetInt64(0)))
            news.Tell(arrival.Player, coins > 0 ? "bingo won" : "bingo", coins);
    }
}
