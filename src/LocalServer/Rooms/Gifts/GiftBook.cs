using System.Runtime.CompilerServices;

namespace Vorna.LocalServer;

/// <summary>What somebody has given somebody in a room on one day.</summary>
sealed record Given(long Room, int Giver, int Receiver, long Diamonds, long Coins)
{
    /// <summary>What a diamond counts, in points; a coin is one.</summary>
    public const int PointsOfDiamond = 10;

    public long Points => Diamonds * PointsOfDiamond + Coins;

    /// <summary>Where it was a single one.</summary>
    public int Gift { get; init; }
}

/// <summary>Who has given whom how much, where and when. All ranks by gifts are counted from it.</summary>
[Service]
sealed class GiftBook(Database database, ServerClock clock, GuestsAmongThemselves guests)
{
    /// <summary>A month is the longest time that is ranked.</summary>
    const int DaysKept = 31;

    /// <summary>Reckoned from the last day on which anybody gave something: the machine's clock may be far ahead.</summary>
    [Begins]
    void ForgetOld() => database.Execute($"DELETE FROM gift_days WHERE day < (SELECT max(day) FROM gift_days WHERE day < {clock.Today.DayNumber}) - {DaysKept}");

    [Hears]
    void Forget(DeletedPlayer gone) => ForgetReceiver(database, $"receiver = {gone.Player}");

    /// <summary>Who had given something before it was noted to whom keeps his place.</summary>
    [SchemaStep(32, "gifts by day")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE gift_days (
            day INTEGER NOT NULL, room INTEGER NOT NULL, player INTEGER NOT NULL, receiver INTEGER NOT NULL, diamonds INTEGER NOT NULL, coins INTEGER NOT NULL,
            PRIMARY KEY (day, room, player, receiver)) WITHOUT ROWID;
        INSERT INTO gift_days SELECT day, room, player, 0, sum(iif(source = 3, amount, 0)), sum(iif(source = 4, amount, 0)) FROM room_points
            WHERE source IN (3, 4) GROUP BY day, room, player;
        """);

    [SchemaStep(36, "gifts to those who have gone")]
    static void ForgetGone(Database database) => ForgetReceiver(database, $"receiver IN (SELECT id FROM players WHERE name = '')");

    /// <summary>Who has given it keeps his place.</summary>
    static void ForgetReceiver(Database database, FormattableString gone)
    {
        database.Execute(FormattableStringFactory.Create($"""
            INSERT INTO gift_days SELECT day, room, player, 0, sum(diamonds), sum(coins) FROM gift_days WHERE {gone.Format} GROUP BY day, room, player
            ON CONFLICT DO UPDATE SET diamonds = diamonds + excluded.diamonds, coins = coins + excluded.coins
            """, gone.GetArguments()));
        database.Execute(FormattableStringFactory.Create($"DELETE FROM gift_days WHERE {gone.Format}", gone.GetArguments()));
    }

    /// <summary>What grows by itself counts nothing.</summary>
    [Hears]
    void Count(GaveInRoom happening)
    {
        var (gift, count) = (happening.Gift, (long)happening.Count);
        if (gift.Gift!.Most > 0)
            return;
        foreach (var receiver in happening.Receivers)
            database.Execute($"""
                INSERT INTO gift_days VALUES ({clock.Today.DayNumber}, {happening.Giver.Room.Id}, {happening.Giver.Person.Id}, {receiver.Person.Id}, {count * gift.Diamonds}, {count * gift.Coins})
                ON CONFLICT DO UPDATE SET diamonds = diamonds + excluded.diamonds, coins = coins + excluded.coins
                """);
    }

    public IEnumerable<Given> Since(GameDay day) => Between(day, clock.Today);

    public IEnumerable<Given> Between(GameDay first, GameDay last) => database.Read(
        $"SELECT room, player, receiver, sum(diamonds), sum(coins) FROM gift_days WHERE day BETWEEN {first.DayNumber} AND {last.DayNumber} GROUP BY room, player, receiver",
        static row => new Given(row.GetInt64(0), row.GetInt32(1), row.GetInt32(2), row.GetInt64(3), row.GetInt64(4))).Concat(guests.Between(first, last));

    /// <summary>The greatest first. Of two who are equal the one who has been here longer goes before.</summary>
    public static IEnumerable<(long Who, long Sum)> Rank(IEnumerable<Given> gifts, Func<Given, long> who, Func<Given, long> worth) =>
        gifts.GroupBy(who).Select(group => (Who: group.Key, Sum: group.Sum(worth))).Where(place => place is { Who: not 0, Sum: > 0 }).OrderByDescending(place => place.Sum).ThenBy(place => place.Who);
}
