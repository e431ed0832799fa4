using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>A bomb or a thief that a traveller has, until he has aimed.</summary>
/// <param name="Energy">What the spin took; it comes back when he lets it be.</param>
/// <param name="Waits">Its victim couldn't be raided, so it comes again with the next spin.</param>
sealed record OpenRaid(int Player, AttackType Kind, int Target, int Rate, int Energy, bool Waits);

/// <summary>A raid as it happened.</summary>
/// <param name="Player">Who was raided.</param>
sealed record Raid(long Id, int Player, int Raider, AttackType Kind, long Crystals, long Time);

/// <summary>Writes down who has raided whom.</summary>
[Service]
sealed class RaidBook(Database database, ServerClock clock)
{
    const long Day = 86_400_000;
    const int Shown = 100, Grudges = 20, GrudgeDays = 30, KeptDays = 60;

    [Hears]
    void Forget(DeletedPlayer gone) => database.Execute($"DELETE FROM raids WHERE raider = {gone.Player}");

    [SchemaStep(50, "raids")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE open_raids (player INTEGER PRIMARY KEY, kind INTEGER NOT NULL, target INTEGER NOT NULL, rate INTEGER NOT NULL, energy INTEGER NOT NULL, waits INTEGER NOT NULL);
        CREATE TABLE raids (
            id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, raider INTEGER NOT NULL, kind INTEGER NOT NULL, crystals INTEGER NOT NULL,
            time INTEGER NOT NULL, is_paid_back INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX raids_on ON raids (player, time);
        """);

    public OpenRaid? OpenOf(int player) => database.ReadOne($"SELECT kind, target, rate, energy, waits FROM open_raids WHERE player = {player}",
        row => new OpenRaid(player, (AttackType)row.GetInt32(0), row.GetInt32(1), row.GetInt32(2), row.GetInt32(3), row.GetBoolean(4)));

    public void Keep(OpenRaid raid) =>
        database.Execute($"INSERT OR REPLACE INTO open_raids VALUES ({raid.Player}, {(int)raid.Kind}, {raid.Target}, {raid.Rate}, {raid.Energy}, {raid.Waits})");

    public void Close(OpenRaid raid) => database.Execute($"DELETE FROM open_raids WHERE player = {raid.Player}");

    public void Write(int victim, int raider, AttackType kind, long crystals, long time)
    {
        database.Execute($"INSERT INTO raids (player, raider, kind, crystals, time) VALUES ({victim}, {raider}, {(int)kind}, {crystals}, {time})");
        database.Execute($"DELETE FROM raids WHERE player = {victim} AND time < {clock.Milliseconds - KeptDays * Day}");
    }

    /// <summary>The newest first.</summary>
    public IReadOnlyList<Raid> On(int player) => database.Read($"SELECT id, raider, kind, crystals, time FROM raids WHERE player = {player} ORDER BY time DESC, id DESC LIMIT {Shown}",
        row => new Raid(row.GetInt64(0), player, row.GetInt32(1), (AttackType)row.GetInt32(2), row.GetInt64(3), row.GetInt64(4)));

    public int CountSince(int player, long time) => (int)database.Number($"SELECT count(*) FROM raids WHERE player = {player} AND time > {time}");

    /// <summary>Who has raided somebody and has not got it back yet.</summary>
    public IReadOnlyList<int> GrudgesOf(int player) => database.Read($"""
        SELECT raider FROM raids WHERE player = {player} AND is_paid_back = 0 AND time > {clock.Milliseconds - GrudgeDays * Day}
        GROUP BY raider ORDER BY max(time) DESC LIMIT {Grudges}
        """, static row => row.GetInt32(0));

    /// <summary>Whom somebody has raided who has not paid it back yet.</summary>
    public IReadOnlyList<int> VictimsOf(int raider) =>
        database.Read($"SELECT DISTINCT player FROM raids WHERE raider = {raider} AND is_paid_back = 0 AND time > {clock.Milliseconds - GrudgeDays * Day}", static row => row.GetInt32(0));

    public void PayBack(int player, int raider) => database.Execute($"UPDATE raids SET is_paid_back = 1 WHERE player = {player} AND raider = {raider}");
}
