using System.Text.Json;

namespace Vorna.LocalServer;

/// <summary>
/// What goes on in rooms and is more than a pastime, since people have given something for it. It stands in the database, and when a server ends in the middle, the next one
/// goes on with it.
/// </summary>
[Service]
sealed class KeptPlay(Database database, ServerClock clock)
{
    [SchemaStep(52, "what goes on in rooms")]
    static void CreateTable(Database database) =>
        database.Execute($"CREATE TABLE kept_play (game TEXT NOT NULL, room INTEGER NOT NULL, id TEXT NOT NULL, state TEXT NOT NULL, PRIMARY KEY (game, room, id)) WITHOUT ROWID");

    /// <summary>Several games call it Kept.</summary>
    static string NameOf<T>() => typeof(T).DeclaringType?.Name ?? typeof(T).Name;

    /// <summary>Writes down how it stands now. Whoever has just paid for it does so in the same transaction.</summary>
    public void Keep<T>(Room room, string id, T state) =>
        database.Execute($"INSERT OR REPLACE INTO kept_play VALUES ({NameOf<T>()}, {room.Id}, {id}, {JsonSerializer.Serialize(state)})");

    /// <summary>It is over. On a full disk that is written down later, and whoever waits for the result hears it all the same.</summary>
    public void Drop<T>(long room, string id)
    {
        try
        {
            database.Execute($"DELETE FROM kept_play WHERE game = {NameOf<T>()} AND room = {room} AND id = {id}");
        }
        catch (DiskFullException) when (!database.IsInTransaction)
        {
            clock.After(Pots.UntilThereIsRoom, () => Drop<T>(room, id));
        }
    }

    /// <summary>What the last server has left, for whoever hears that this one <see cref="ServerBegins"/>.</summary>
    public IReadOnlyList<(long Room, string Id, T State)> Left<T>() => database.Read($"SELECT room, id, state FROM kept_play WHERE game = {NameOf<T>()}",
        static row => (row.GetInt64(0), row.GetString(1), JsonSerializer.Deserialize<T>(row.GetString(2))!));
}

/// <summary>Everything is ready, and nobody is here yet.</summary>
sealed record ServerBegins;
