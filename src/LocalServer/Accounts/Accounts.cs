namespace Vorna.LocalServer;

/// <summary>
/// The players and what they own. Every change of a balance has a key such as "table 58213 prize": a change whose key
/// the player already has is not made again.
/// </summary>
[Service]
public sealed class Accounts
{
    public const int FirstPlayerId = 1000;
    const int FirstTableId = 58000;

    readonly Database database;

    public Accounts(Database database)
    {
        this.database = database;
        database.Execute($"""
            CREATE TABLE IF NOT EXISTS players (
                id INTEGER PRIMARY KEY, name TEXT NOT NULL, face TEXT NOT NULL, country INTEGER NOT NULL, sex INTEGER NOT NULL,
                exp INTEGER NOT NULL DEFAULT 0, level INTEGER NOT NULL DEFAULT 1,
                vip_exp INTEGER NOT NULL DEFAULT 0, vip_level INTEGER NOT NULL DEFAULT 0,
                games INTEGER NOT NULL DEFAULT 0, wins INTEGER NOT NULL DEFAULT 0, registered INTEGER NOT NULL,
                coins INTEGER NOT NULL CHECK (coins >= 0), diamonds INTEGER NOT NULL CHECK (diamonds >= 0));
            CREATE TABLE IF NOT EXISTS balance_changes (
                player INTEGER NOT NULL, key TEXT NOT NULL, coins INTEGER NOT NULL, diamonds INTEGER NOT NULL, time INTEGER NOT NULL,
                PRIMARY KEY (player, key)) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS languages (player INTEGER PRIMARY KEY, language INTEGER NOT NULL);
            CREATE TABLE IF NOT EXISTS tables (id INTEGER PRIMARY KEY, stake INTEGER NOT NULL);
            CREATE TABLE IF NOT EXISTS table_players (table_id INTEGER NOT NULL, player INTEGER NOT NULL, PRIMARY KEY (table_id, player)) WITHOUT ROWID;
            """);
        GiveBackUnsettledStakes();
    }

    public Player? Find(int playerId) => database.ReadOne(
        $"SELECT id, name, face, country, sex, exp, level, vip_exp, vip_level, games, wins, registered FROM players WHERE id = {playerId}",
        row => new Player(row.GetInt32(0), row.GetString(1), row.GetString(2), row.GetInt32(3), row.GetInt32(4), row.GetInt32(5),
            row.GetInt32(6), row.GetInt32(7), row.GetInt32(8), row.GetInt32(9), row.GetInt32(10),
            DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(11))));

    public Player Create(string name, string face, int country, int sex, Balance start) => database.Transaction(() =>
    {
        var id = (int)Math.Max(FirstPlayerId, database.Number($"SELECT max(id) + 1 FROM players"));
        database.Execute($"""
            INSERT INTO players (id, name, face, country, sex, registered, coins, diamonds)
            VALUES ({id}, {name}, {face}, {country}, {sex}, {DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()}, {start.Coins}, {start.Diamonds})
            """);
        return Find(id)!;
    });

    public void Rename(int playerId, string name) => database.Execute($"UPDATE players SET name = {name} WHERE id = {playerId}");

    public void SetFace(int playerId, string face) => database.Execute($"UPDATE players SET face = {face} WHERE id = {playerId}");

    public void SetCountry(int playerId, int country) => database.Execute($"UPDATE players SET country = {country} WHERE id = {playerId}");

    public void SetSex(int playerId, int sex) => database.Execute($"UPDATE players SET sex = {sex} WHERE id = {playerId}");

    /// <summary>What remains of a deleted account is a number that nobody else gets.</summary>
    public void ForgetPerson(int playerId) =>
        database.Execute($"UPDATE players SET name = '', face = '', sex = 0, coins = 0, diamonds = 0 WHERE id = {playerId}");

    /// <summary>The language that the player reads; 1, English, until he has said.</summary>
    public int LanguageOf(int playerId) => (int)Math.Max(1, database.Number($"SELECT language FROM languages WHERE player = {playerId}"));

    /// <summary>What is no language changes nothing.</summary>
    public void SetLanguage(int playerId, int language)
    {
        if (language is >= 1 and <= 4)
            database.Execute($"INSERT INTO languages VALUES ({playerId}, {language}) ON CONFLICT (player) DO UPDATE SET language = {language}");
    }

    public Balance BalanceOf(int playerId) =>
        database.ReadOne($"SELECT coins, diamonds FROM players WHERE id = {playerId}", row => new Balance(row.GetInt64(0), row.GetInt64(1)));

    /// <summary>
    /// Adds to the balance, or takes from it with negative numbers. False, and nothing changed, when the player owns too little.
    /// True without a change when this key was already used for this player.
    /// </summary>
    public bool Change(int playerId, string key, long coins = 0, long diamonds = 0) => database.Transaction(() =>
    {
        if (database.Number($"SELECT count(*) FROM balance_changes WHERE player = {playerId} AND key = {key}") > 0)
            return true;
        var changed = database.Execute($"""
            UPDATE players SET coins = coins + {coins}, diamonds = diamonds + {diamonds}
            WHERE id = {playerId} AND coins + {coins} >= 0 AND diamonds + {diamonds} >= 0
            """);
        if (changed == 0)
            return false;
        database.Execute($"""
            INSERT INTO balance_changes VALUES ({playerId}, {key}, {coins}, {diamonds}, {DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()})
            """);
        return true;
    });

    /// <summary>
    /// Takes the stake from every player and returns the new table's id. When one of them owns too little nobody pays,
    /// and the result is null. Computer players are not named here. A game that opens a table must settle or
    /// cancel it; what is still open when the server starts again is cancelled then.
    /// </summary>
    public long? OpenTable(int stake, params IReadOnlyCollection<int> players) => database.Transaction<long?>(() =>
    {
        if (players.Any(player => BalanceOf(player).Coins < stake))
            return null;
        var id = Math.Max(FirstTableId, database.Number($"SELECT max(id) + 1 FROM tables"));
        database.Execute($"INSERT INTO tables (id, stake) VALUES ({id}, {stake})");
        foreach (var player in players)
        {
            database.Execute($"INSERT INTO table_players VALUES ({id}, {player})");
            Change(player, $"table {id} stake", -stake);
        }
        return id;
    });

    /// <summary>
    /// Ends a table: pays the prizes in coins, counts the game and gives its experience. Settling a table again changes nothing,
    /// and who did not pay at its opening gets nothing.
    /// </summary>
    public void SettleTable(long tableId, IReadOnlyDictionary<int, long> prizes, IReadOnlyCollection<int> winners) => database.Transaction(() =>
    {
        foreach (var player in PlayersOf(tableId))
        {
            var hasWon = winners.Contains(player);
            PayPrize(tableId, player, prizes.GetValueOrDefault(player));
            AddExperience(player, hasWon ? Levels.ForWin : Levels.ForGame);
            database.Execute($"UPDATE players SET games = games + 1, wins = wins + {(hasWon ? 1 : 0)} WHERE id = {player}");
        }
        Forget(tableId);
    });

    /// <summary>Pays a player who is done before his table ends; its end does not pay him again.</summary>
    public void PayPrize(long tableId, int player, long prize) => Change(player, $"table {tableId} prize", prize);

    public void AddExperience(int playerId, int experience) => database.Transaction(() =>
    {
        database.Execute($"UPDATE players SET exp = exp + {experience} WHERE id = {playerId}");
        var level = Levels.Of((int)database.Number($"SELECT exp FROM players WHERE id = {playerId}"));
        database.Execute($"UPDATE players SET level = {level} WHERE id = {playerId}");
    });

    /// <summary>A table that was never played to its end gives the stakes back.</summary>
    public void CancelTable(long tableId) => database.Transaction(() =>
    {
        var stake = database.Number($"SELECT stake FROM tables WHERE id = {tableId}");
        foreach (var player in PlayersOf(tableId))
            Change(player, $"table {tableId} stake back", stake);
        Forget(tableId);
    });

    void GiveBackUnsettledStakes()
    {
        foreach (var table in database.Read($"SELECT DISTINCT table_id FROM table_players", row => row.GetInt64(0)))
            CancelTable(table);
    }

    List<int> PlayersOf(long tableId) =>
        database.Read($"SELECT player FROM table_players WHERE table_id = {tableId}", row => row.GetInt32(0));

    /// <summary>The table's own row stays, so that its number is never given again.</summary>
    void Forget(long tableId) => database.Execute($"DELETE FROM table_players WHERE table_id = {tableId}");
}
