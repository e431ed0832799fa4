namespace Vorna.LocalServer;

/// <summary>A player has learned something: so much experience more.</summary>
public sealed record GainedExperience(int Player, int Experience);

public sealed record ReachedLevel(int Player);

/// <summary>Who the players are.</summary>
[Service]
public sealed class Accounts(Database database, Happenings happenings, ServerClock clock)
{
    public const int FirstPlayerId = 1000;

    [SchemaStep(1, "players")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE IF NOT EXISTS players (
            id INTEGER PRIMARY KEY, name TEXT NOT NULL, face TEXT NOT NULL, country INTEGER NOT NULL, sex INTEGER NOT NULL,
            exp INTEGER NOT NULL DEFAULT 0, level INTEGER NOT NULL DEFAULT 1,
            vip_exp INTEGER NOT NULL DEFAULT 0, vip_level INTEGER NOT NULL DEFAULT 0,
            games INTEGER NOT NULL DEFAULT 0, wins INTEGER NOT NULL DEFAULT 0, registered INTEGER NOT NULL,
            coins INTEGER NOT NULL CHECK (coins >= 0), diamonds INTEGER NOT NULL CHECK (diamonds >= 0));
        CREATE TABLE IF NOT EXISTS languages (player INTEGER PRIMARY KEY, language INTEGER NOT NULL);
        """);

    /// <summary>By the machine's clock he has not come yet: it is years behind, as with an empty battery, and will soon be put right.</summary>
    public bool IsYetToCome(int player) => database.Number($"SELECT registered FROM players WHERE id = {player}") > clock.Milliseconds;

    /// <summary>Whoever came first by a clock that was ahead is a newcomer from when it is put right.</summary>
    [Hears]
    void SetRight(CalendarLeapt leapt) => SetRight();

    [Hears]
    void SetRight(ServerBegins begins) => SetRight();

    void SetRight()
    {
        if (!clock.IsYearsBehind)
            database.Execute($"UPDATE players SET registered = {clock.Milliseconds} WHERE registered > {clock.Milliseconds}");
    }

    public Player? Find(int playerId) => database.ReadOne(
        $"""
        SELECT id, name, face, country, sex, exp, level, vip_exp,
            (SELECT coalesce(max(goods.id), 0) FROM goods WHERE goods.player = players.id AND kind = {GoodsKind.Vip} AND until > {clock.Milliseconds}),
            games, wins, registered
        FROM players WHERE id = {playerId}
        """,
        row => new Player(row.GetInt32(0), row.GetString(1), row.GetString(2), row.GetInt32(3), row.GetInt32(4), row.GetInt32(5),
            row.GetInt32(6), row.GetInt32(7), row.GetInt32(8), row.GetInt32(9), row.GetInt32(10),
            DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(11))));

    /// <summary>Players by a part of their name, or by their whole number.</summary>
    public IEnumerable<Player> Search(string text, int most) => text.Length == 0 ? [] : database.Read(
        $"SELECT id FROM players WHERE name <> '' AND (instr(lower(name), lower({text})) > 0 OR CAST(id AS TEXT) = {Digits.Plain(text)}) ORDER BY length(name) LIMIT {most}",
        row => row.GetInt32(0)).Select(id => Find(id)!);

    public Player Create(string name, string face, int country, int sex) => database.Transaction(() =>
    {
        var id = (int)Math.Max(FirstPlayerId, database.Number($"SELECT max(id) + 1 FROM players"));
        database.Execute($"""
            INSERT INTO players (id, name, face, country, sex, registered)
            VALUES ({id}, {name}, {face}, {country}, {sex}, {clock.Milliseconds})
            """);
        return Find(id)!;
    });

    public bool IsNamed(string name) => database.Number($"SELECT EXISTS (SELECT 1 FROM players WHERE name = {name})") > 0;

    public void Rename(int playerId, string name) => database.Execute($"UPDATE players SET name = {name} WHERE id = {playerId}");

    public void SetFace(int playerId, string face) => database.Execute($"UPDATE players SET face = {face} WHERE id = {playerId}");

    public void SetCountry(int playerId, int country) => database.Execute($"UPDATE players SET country = {country} WHERE id = {playerId}");

    public void SetSex(int playerId, int sex) => database.Execute($"UPDATE players SET sex = {sex} WHERE id = {playerId}");

    /// <summary>What remains of a deleted account is a number that nobody else gets.</summary>
    public void ForgetPerson(int playerId) =>
        database.Execute($"UPDATE players SET name = '', face = '', sex = 0 WHERE id = {playerId}");

    /// <summary>The language that the player reads; 1, English, until he has said.</summary>
    public int LanguageOf(int playerId) => (int)Math.Max(1, database.Number($"SELECT language FROM languages WHERE player = {playerId}"));

    /// <summary>What is no language changes nothing.</summary>
    public void SetLanguage(int playerId, int language)
    {
        if (language is >= 1 and <= 4)
            database.Execute($"INSERT INTO languages VALUES ({playerId}, {language}) ON CONFLICT (player) DO UPDATE SET language = {language}");
    }

    public void CountGame(int playerId, bool hasWon, int told = 0) => database.Transaction(() =>
    {
        database.Execute($"UPDATE players SET games = games + 1, wins = wins + {(hasWon ? 1 : 0)} WHERE id = {playerId}");
        AddExperience(playerId, Levels.ExperienceOf(hasWon, told));
    });

    public void AddExperience(int playerId, int experience) => database.Transaction(() =>
    {
        database.Execute($"UPDATE players SET exp = exp + {experience} WHERE id = {playerId}");
        var level = Levels.Of((int)database.Number($"SELECT exp FROM players WHERE id = {playerId}"));
        if (database.Execute($"UPDATE players SET level = {level} WHERE id = {playerId} AND level <> {level}") > 0)
            happenings.Tell(new ReachedLevel(playerId));
        happenings.Tell(new GainedExperience(playerId, experience));
    });
}
