namespace Vorna.LocalServer;

/// <summary>Accounts whose players want to leave. For a while they can call them back; then they are gone.</summary>
[Service]
public sealed class StoppedAccounts
{
    public const int Days = 7;

    readonly Database database;
    readonly Tokens tokens;

    public StoppedAccounts(Database database, Devices devices, Contacts contacts, Accounts accounts, Profiles profiles, Tokens tokens)
    {
        (this.database, this.tokens) = (database, tokens);
        database.Execute($"CREATE TABLE IF NOT EXISTS stopped_accounts (player INTEGER PRIMARY KEY, time INTEGER NOT NULL)");
        var before = DateTimeOffset.UtcNow.AddDays(-Days).ToUnixTimeSeconds();
        foreach (var player in database.Read($"SELECT player FROM stopped_accounts WHERE time < {before}", row => row.GetInt32(0)))
            database.Transaction(() =>
            {
                devices.Forget(player);
                contacts.RemovePhone(player);
                contacts.RemoveMail(player);
                tokens.EndAll(player);
                accounts.ForgetPerson(player);
                profiles.Keep(player, new ProfileDetails());
                Resume(player);
            });
    }

    /// <summary>Unix seconds; null for an account in use.</summary>
    public long? Since(int player) => database.Number($"SELECT time FROM stopped_accounts WHERE player = {player}") is var time and not 0 ? time : null;

    public void Stop(int player)
    {
        database.Execute($"INSERT OR IGNORE INTO stopped_accounts VALUES ({player}, {DateTimeOffset.UtcNow.ToUnixTimeSeconds()})");
        tokens.EndAll(player);
    }

    public void Resume(int player) => database.Execute($"DELETE FROM stopped_accounts WHERE player = {player}");
}
