namespace Vorna.LocalServer.Bingo;

/// <summary>Whoever was away when his round ended reads what his cards have won when he is in the hall again.</summary>
sealed class MissedRounds(ReturnNews news)
{
    [SchemaStep(56, "missed rounds of bingo")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE missed_bingo (player INTEGER PRIMARY KEY, coins INTEGER NOT NULL)");

    [Hears]
    void Keep(BingoEnded round) => news.Keep(round.Player, round.Prize > 0 ? "bingo won" : "bingo", round.Prize);
}
