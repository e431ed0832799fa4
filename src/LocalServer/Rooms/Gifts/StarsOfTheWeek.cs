namespace Vorna.LocalServer;

/// <summary>
/// Who has given most in rooms this week, and who was given most. Their names come into the chat in a way of their own. Gifts of people are counted. The
/// players whom the server plays give and get through the whole week, some little and some much, so that there is always somebody to overtake.
/// </summary>
[Service]
sealed class StarsOfTheWeek(Database database, ComputerPlayers computers, ServerClock clock)
{
    const int Places = 5, DaysInWeek = 7;

    /// <summary>What one of the server's own players gives in a week, in diamonds.</summary>
    const double Least = 10, Most = 1_000;

    /// <summary>The ways in which names can come: with hearts, with coins, and with a crown for the first.</summary>
    const int Hearts = 1, Coins = 2, Crown = 3;

    static readonly TimeSpan looksAgain = TimeSpan.FromHours(1);

    (TimeSpan Until, Dictionary<int, int> Charming, Dictionary<int, int> Givers) places = (TimeSpan.MinValue, [], []);

    [SchemaStep(33, "gifts of the week")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE week_gifts (player INTEGER NOT NULL, week INTEGER NOT NULL, given INTEGER NOT NULL, received INTEGER NOT NULL, PRIMARY KEY (week, player)) WITHOUT ROWID
        """);

    int Week => clock.Week.DayNumber;

    public (int Charm, int Giver) EntranceOf(int player)
    {
        if (clock.Elapsed >= places.Until)
            places = (clock.Elapsed + looksAgain, BestBy(static gifts => gifts.Received, Hearts), BestBy(static gifts => gifts.Given, Coins));
        return (places.Charming.GetValueOrDefault(player), places.Givers.GetValueOrDefault(player));
    }

    /// <summary>A new place is seen with the next words.</summary>
    [Hears]
    void Count(GaveInRoom happening)
    {
        var worth = (long)RoomGifts.WorthOf(happening.Gift) * happening.Count;
        database.Execute($"DELETE FROM week_gifts WHERE week < {Week}");
        Add(happening.Giver, given: worth * happening.Receivers.Count, received: 0);
        foreach (var receiver in happening.Receivers)
            Add(receiver, given: 0, received: worth);
        places.Until = TimeSpan.MinValue;
        foreach (var guest in happening.Receivers.Append(happening.Giver))
            guest.Things = guest.Things with { Entrance = EntranceOf(guest.Person.Id) };
    }

    void Add(RoomGuest guest, long given, long received)
    {
        if (!guest.Person.IsComputer)
            database.Execute($"""
                INSERT INTO week_gifts VALUES ({guest.Person.Id}, {Week}, {given}, {received})
                ON CONFLICT DO UPDATE SET given = given + excluded.given, received = received + excluded.received
                """);
    }

    /// <summary>The first has a crown.</summary>
    Dictionary<int, int> BestBy(Func<(int Player, long Given, long Received), long> worth, int entrance) =>
        database.Read($"SELECT player, given, received FROM week_gifts WHERE week = {Week}", static row => (Player: row.GetInt32(0), Given: row.GetInt64(1), Received: row.GetInt64(2)))
            .Concat(computers.All().Select(computer => (Player: computer.Id, Given: OfComputer(computer.Id, Coins), Received: OfComputer(computer.Id, Hearts))))
            .Where(gifts => worth(gifts) > 0).OrderByDescending(worth).Take(Places)
            .Select((gifts, place) => (gifts.Player, Entrance: place == 0 ? Crown : entrance)).ToDictionary(static star => star.Player, static star => star.Entrance);

    long OfComputer(int player, int kind)
    {
        var begun = (clock.Now - ServerClock.StartOf(clock.Week)) / TimeSpan.FromDays(DaysInWeek);
        return (long)(begun * Least * Math.Pow(Most / Least, new Random(player * 31 + Week * 7 + kind).NextDouble()));
    }
}
