using ChessGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>
/// How well people play, as their results against computer players show: from 0, careless, to 1, sharp. Each rule counts for itself, because they differ
/// in what can be chosen; and each stake, so that nobody loses cheaply in order to be underestimated where much is at stake.
/// </summary>
[Service]
public sealed class Skills(Database database)
{
    const double Newcomer = 0.3;

    /// <summary>Up after a game won, and as much down after a game lost: it comes to rest where he wins half.</summary>
    const double Step = 0.08;

    /// <summary>Of what was learned before rules were told apart.</summary>
    const int AnyRule = -1;

    [SchemaStep(4, "skills")]
    static void CreateTable(Database database) => database.Execute(
        $"CREATE TABLE skills (player INTEGER NOT NULL, stake INTEGER NOT NULL, skill REAL NOT NULL, PRIMARY KEY (player, stake)) WITHOUT ROWID");

    [SchemaStep(34, "skills by rule")]
    static void TellRulesApart(Database database) => database.Execute($"""
        CREATE TABLE rule_skills (
            player INTEGER NOT NULL, rule INTEGER NOT NULL, stake INTEGER NOT NULL, skill REAL NOT NULL, PRIMARY KEY (player, rule, stake)) WITHOUT ROWID;
        INSERT INTO rule_skills SELECT player, {AnyRule}, stake, skill FROM skills;
        DROP TABLE skills;
        """);

    /// <summary>
    /// At a stake that is new to him he is taken for as good as he is at his best with this rule, with a rule that is new to him for half as good as with
    /// others; and at a stake above all that he knows never for less than a newcomer.
    /// </summary>
    public double Of(int player, RoomType rule, int stake)
    {
        if (Read($"SELECT skill FROM rule_skills WHERE player = {player} AND rule = {(int)rule} AND stake = {stake}") is { } known)
            return known;
        var best = Read($"SELECT max(skill) FROM rule_skills WHERE player = {player} AND rule = {(int)rule}")
            ?? (Newcomer + (Read($"SELECT max(skill) FROM rule_skills WHERE player = {player}") ?? Newcomer)) / 2;
        var isAboveAll = database.Number($"SELECT coalesce(max(stake), 0) FROM rule_skills WHERE player = {player}") < stake;
        return isAboveAll ? Math.Max(best, Newcomer) : best;
    }

    [Hears]
    void Learn(GameEnded game)
    {
        if (!game.Table.Players.Any(player => player.IsComputer))
            return;
        var skill = Math.Clamp(Of(game.Player, game.Table.Type, game.Table.Stake) + (game.HasWon ? Step : -Step), 0, 1);
        database.Execute($"INSERT OR REPLACE INTO rule_skills VALUES ({game.Player}, {(int)game.Table.Type}, {game.Table.Stake}, {skill})");
    }

    double? Read(FormattableString sql) => database.ReadOne<double?>(sql, row => row.IsDBNull(0) ? null : row.GetDouble(0));
}
