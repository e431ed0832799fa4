namespace Vorna.LocalServer;

/// <summary>Two have become friends.</summary>
/// <param name="Closer">Who said yes last.</param>
sealed record BecameFriends(int Closer, int Other);

/// <summary>Somebody asks another one to be his friend.</summary>
sealed record AskedForFriendship(int Asker, int Asked);

/// <summary>Who is whose friend, who would like to be, and with whom a player has played.</summary>
[Service]
public sealed class Friendships(Database database, ServerClock clock, Happenings happenings, Vips vips)
{
    public const int MostRequests = 100;
    const int MostRecent = 30;

    [Hears]
    void Forget(DeletedPlayer gone)
    {
        database.Execute($"DELETE FROM friends WHERE friend = {gone.Player}");
        database.Execute($"DELETE FROM friend_requests WHERE asker = {gone.Player}");
        database.Execute($"DELETE FROM recent_players WHERE other = {gone.Player}");
    }

    [SchemaStep(8, "friends")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE friends (player INTEGER NOT NULL, friend INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, friend)) WITHOUT ROWID;
        CREATE TABLE friend_requests (player INTEGER NOT NULL, asker INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, asker)) WITHOUT ROWID;
        CREATE TABLE recent_players (player INTEGER NOT NULL, other INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, other)) WITHOUT ROWID;
        """);

    public List<int> FriendsOf(int player) =>
        database.Read($"SELECT friend FROM friends WHERE player = {player} ORDER BY time", row => row.GetInt32(0));

    public bool AreFriends(int player, int other) => database.Number($"SELECT count(*) FROM friends WHERE player = {player} AND friend = {other}") > 0;

    public bool IsFull(int player) => database.Number($"SELECT count(*) FROM friends WHERE player = {player}") >= vips.Of(player).Friends;

    /// <summary>How many friends somebody can have, and how many with VIP 2 and without.</summary>
    public GameHall.FriendLimitResponse LimitOf(int player) => new()
    {
        friendLimit = vips.Of(player).Friends,
        noVipFriendLimit = vips.Levels[0].Friends,
        vip2FriendLimit = vips.Levels[Math.Min(2, vips.Levels.Count - 1)].Friends,
    };

    /// <summary>Who asks a player, the last one first, and since when.</summary>
    public List<(int Asker, long Time)> RequestsTo(int player) => database.Read(
        $"SELECT asker, time FROM friend_requests WHERE player = {player} ORDER BY time DESC", row => (row.GetInt32(0), row.GetInt64(1)));

    public bool HasAsked(int asker, int asked) => database.Number($"SELECT count(*) FROM friend_requests WHERE player = {asked} AND asker = {asker}") > 0;

    public void Ask(int asker, int asked)
    {
        database.Execute($"INSERT OR REPLACE INTO friend_requests VALUES ({asked}, {asker}, {clock.Milliseconds})");
        happenings.Tell(new AskedForFriendship(asker, asked));
    }

    /// <summary>False when there was none.</summary>
    public bool ForgetRequest(int asker, int asked) => database.Execute($"DELETE FROM friend_requests WHERE player = {asked} AND asker = {asker}") > 0;

    public void Join(int closer, int other)
    {
        database.Transaction(() =>
        {
            ForgetRequest(closer, other);
            ForgetRequest(other, closer);
            database.Execute($"INSERT OR IGNORE INTO friends VALUES ({closer}, {other}, {clock.Milliseconds}), ({other}, {closer}, {clock.Milliseconds})");
        });
        happenings.Tell(new BecameFriends(closer, other));
    }

    /// <summary>False when they were none.</summary>
    public bool Part(int player, int other) =>
        database.Execute($"DELETE FROM friends WHERE (player = {player} AND friend = {other}) OR (player = {other} AND friend = {player})") > 0;

    /// <summary>With whom a player has played, the last ones first.</summary>
    public List<int> RecentOf(int player) =>
        database.Read($"SELECT other FROM recent_players WHERE player = {player} ORDER BY time DESC LIMIT {MostRecent}", row => row.GetInt32(0));

    [Hears]
    void Remember(IAnyGameEnded game)
    {
        foreach (var other in game.Others)
            database.Execute($"INSERT OR REPLACE INTO recent_players VALUES ({game.Player}, {other}, {clock.Milliseconds})");
        database.Execute($"""
            DELETE FROM recent_players WHERE player = {game.Player} AND other NOT IN
                (SELECT other FROM recent_players WHERE player = {game.Player} ORDER BY time DESC LIMIT {MostRecent})
            """);
    }
}
