using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>
/// How well people play, as their results against computer players show: from 0, careless, to 1, sharp. Each stake counts for itself, so that nobody
/// loses cheaply in order to be underestimated where much is at stake.
/// </summary>
[Service]
public sealed class Skills(Database database)
{
    const double Newcomer = 0.4;

    /// <summary>Up after a game won, and as much down after a game lost: it comes to rest where he wins half.</summary>
    const double Step = 0.05;

    [SchemaStep(4, "skills")]
    static void CreateTable(Database database) => database.Execute(
        $"CREATE TABLE skills (player INTEGER NOT NULL, stake INTEGER NOT NULL, skill REAL NOT NULL, PRIMARY KEY (player, stake)) WITHOUT ROWID");

    /// <summary>At a stake that is new to him he is taken for as good as he is at his best.</summary>
    public double Of(int player, int stake) =>
        Read($"SELECT skill FROM skills WHERE player = {player} AND stake = {stake}") ?? Read($"SELECT max(skill) FROM skills WHERE player = {player}") ?? Newcomer;

    [Hears]
    void Learn(GameEnded game)
    {
        if (!game.Table.Players.Any(player => player.IsComputer))
            return;
        var skill = Math.Clamp(Of(game.Player, game.Table.Stake) + (game.HasWon ? Step : -Step), 0, 1);
        database.Execute($"INSERT OR REPLACE INTO skills VALUES ({game.Player}, {game.Table.Stake}, {skill})");
    }

    double? Read(FormattableString sql) => database.ReadOne<double?>(sql, row => row.IsDBNull(0) ? null : row.GetDouble(0));
}
