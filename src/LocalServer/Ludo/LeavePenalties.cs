namespace Vorna.LocalServer.Ludo;

/// <summary>
/// Whoever leaves others alone in a running game waits before he gets a seat among strangers again. Once a day that can happen to anybody; then he waits
/// longer each time.
/// </summary>
[Service]
public sealed class LeavePenalties(Database database, ServerClock clock)
{
    static readonly int[] seconds = [0, 60, 180, 300];

    [SchemaStep(53, "who has left games")]
    static void Create(Database database) =>
        database.Execute($"CREATE TABLE left_games (player INTEGER PRIMARY KEY, day INTEGER NOT NULL, count INTEGER NOT NULL, free_at INTEGER NOT NULL)");

    int Today => clock.Today.DayNumber;

    /// <summary>Seconds that he will have to wait if he leaves now.</summary>
    public int CostNow(int player) =>
        seconds[Math.Min(seconds.Length - 1, database.Number($"SELECT count FROM left_games WHERE player = {player} AND day = {Today}"))];

    /// <summary>The server second from which on he may play; null when he may now. One that is further off than any penalty lasts came from a wrong clock.</summary>
    public long? EndOf(int player) =>
        database.Number($"SELECT free_at FROM left_games WHERE player = {player}") is var end && end > clock.Seconds && end <= clock.Seconds + seconds[^1] ? end : null;

    [Hears]
    void Punish(AbandonedGame gone) => database.Execute($"""
        INSERT INTO left_games VALUES ({gone.Player}, {Today}, 1, {clock.Seconds + CostNow(gone.Player)})
        ON CONFLICT DO UPDATE SET count = CASE day WHEN excluded.day THEN count + 1 ELSE 1 END, day = excluded.day, free_at = excluded.free_at
        """);
}

/// <summary>A player has left a game in which strangers counted on him.</summary>
sealed record AbandonedGame(int Player);
