namespace Vorna.LocalServer.Bingo;

/// <summary>Whoever was away when his round ended reads what his cards have won when he is in the hall again.</summary>
sealed class MissedRounds(ReturnNews news, GatewayPlayers gateway)
{
    [SchemaStep(56, "missed rounds of bingo")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE missed_bingo (player INTEGER PRIMARY KEY, coins INTEGER NOT NULL)");

    [Hears]
    void Keep(BingoEnded round)
    {
        if (!round.HasLeft)
            news.Keep(round.Player, gateway.Has(round.Player, GatewayGame.Bingo), round.Prize > 0 ? "bingo won" : "bingo", round.Prize);
    }
}
