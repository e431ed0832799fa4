namespace Vorna.LocalServer;

/// <summary>
/// A player is deleted. Rows in which a column "player" names him go by themselves; whoever keeps anything else of him forgets it now.
/// </summary>
public sealed record DeletedPlayer(int Player) : IAllOrNothing;

/// <summary>Accounts whose players want to leave. For a while they can call them back; then nothing of them stays.</summary>
[Service]
public sealed class StoppedAccounts(Database database, Accounts accounts, Tokens tokens, Happenings happenings, ServerClock clock)
{
    public const int Days = 7;
    static readonly TimeSpan Glance = TimeSpan.FromMinutes(15);

    [SchemaStep(1, "stopped accounts")]
    static void CreateTable(Database database) =>
        database.Execute($"CREATE TABLE IF NOT EXISTS stopped_accounts (player INTEGER PRIMARY KEY, time INTEGER NOT NULL)");

    [SchemaStep(62, "stopped accounts that are overdue")]
    static void KnowOverdue(Database database) => database.Execute($"ALTER TABLE stopped_accounts ADD COLUMN overdue_since INTEGER");

    /// <summary>Unix seconds; null for an account in use.</summary>
    public long? Since(int player) => database.Number($"SELECT time FROM stopped_accounts WHERE player = {player}") is var since and not 0 ? since : null;

    public void Stop(int player)
    {
        database.Execute($"INSERT OR IGNORE INTO stopped_accounts (player, time) VALUES ({player}, {clock.Seconds})");
        tokens.EndAll(player);
    }

    public void Resume(int player) => database.Execute($"DELETE FROM stopped_accounts WHERE player = {player}");

    /// <summary>
    /// Deletes those who have not come back in time. The machine's clock can be wrong for a moment, so it is looked twice: the second time may come days later,
    /// since the server of somebody who plays alone ends with his game.
    /// </summary>
    [Begins]
    void DeleteOverdue()
    {
        clock.After(Glance, DeleteOverdue);
        var (now, lastCall) = (clock.Seconds, clock.Now.AddDays(-Days).ToUnixTimeSeconds());
        database.Execute($"""
            UPDATE stopped_accounts SET overdue_since = CASE WHEN time < {lastCall} THEN min(coalesce(overdue_since, {now}), {now}) END
            """);
        foreach (var player in database.Read($"SELECT player FROM stopped_accounts WHERE overdue_since <= {now - (long)Glance.TotalSeconds}", row => row.GetInt32(0)))
            database.Transaction(() =>
            {
                happenings.Tell(new DeletedPlayer(player));
                accounts.ForgetPerson(player);
                database.DeleteRowsOf(player);
            });
    }
}
