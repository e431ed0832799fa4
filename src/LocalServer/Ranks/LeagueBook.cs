namespace Vorna.LocalServer;

/// <summary>Somebody plays in another league from now on, or has more stars.</summary>
public sealed record ChangedLeague(int Player);

/// <summary>In which league everybody plays, from 1 to 6, and the stars of the legends.</summary>
[Service]
public sealed class LeagueBook(Database database, Crowd crowd, ServerClock clock)
{
    [SchemaStep(42, "leagues")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE leagues (player INTEGER PRIMARY KEY, league INTEGER NOT NULL, stars INTEGER NOT NULL, since INTEGER NOT NULL);
        CREATE INDEX legends ON leagues (league, stars DESC, since);
        """);

    public (int League, int Stars) Of(int player) => player >= Winnings.FirstComputer
        ? (crowd.LeagueOf(player), crowd.StarsOf(player))
        : database.Read($"SELECT league, stars FROM leagues WHERE player = {player}", static row => (row.GetInt32(0), row.GetInt32(1))) is [var known] ? known : (1, 0);

    public void Set(int player, int league, int stars) => database.Execute($"INSERT OR REPLACE INTO leagues VALUES ({player}, {league}, {stars}, {clock.Milliseconds})");

    /// <summary>Legends by their stars. Who had them first stands higher.</summary>
    public List<(int Player, int Stars)> Legends(int count) =>
    [
        .. database.Read($"SELECT player, stars FROM leagues WHERE league = {Crowd.Leagues} AND stars > 0 ORDER BY stars DESC, since LIMIT {count}", static row => (Player: row.GetInt32(0), Stars: row.GetInt32(1)))
            .Concat(ComputerPlayers.Everybody.Select(person => (Player: person, Stars: crowd.StarsOf(person))).Where(static legend => legend.Stars > 0))
            .OrderByDescending(static legend => legend.Stars).Take(count),
    ];
}
