using Web;

namespace Vorna.LocalServer;

/// <summary>What gifts do for the room in which they are given: a day later its owner has a share of them.</summary>
[Service]
sealed class RoomWages(Rooms rooms, RoomProgress progress, Purse purse, GoodsCatalogue goods, Accounts accounts, ComputerPlayers computers, Database database, ServerClock clock)
{
    /// <summary>As many as the player can look through.</summary>
    const int MostTold = 200;

    [SchemaStep(17, "gifts in rooms")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE room_gifts (room INTEGER NOT NULL, day INTEGER NOT NULL, time INTEGER NOT NULL, gift INTEGER NOT NULL, points INTEGER NOT NULL);
        CREATE INDEX room_gifts_of_day ON room_gifts (room, day);
        CREATE TABLE room_wages (room INTEGER NOT NULL, day INTEGER NOT NULL, rate INTEGER NOT NULL, PRIMARY KEY (room, day)) WITHOUT ROWID;
        """);

    /// <summary>Of each hundred points. Rooms of a higher level give more.</summary>
    static int RateOf(int level) => level + 1;

    /// <summary>What the server's own players give costs nobody anything, and earns nothing.</summary>
    [Hears]
    void Count(GaveInRoom happening)
    {
        var (guest, gift) = (happening.Giver, happening.Gift);
        if (guest.Person.IsComputer || gift.Gift!.Most > 0 || computers.Find(guest.Room.Owner) != null)
            return;
        var count = (long)happening.Count * happening.Receivers.Count;
        var points = count * (gift.Coins > 0 ? gift.Coins : gift.Diamonds * Given.PointsOfDiamond);
        database.Execute($"INSERT INTO room_gifts VALUES ({guest.Room.Id}, {UnpaidDay(guest.Room)}, {clock.Seconds}, {gift.Id}, {points})");
    }

    static string KeyOf(Room room, int day) => $"wage {room.Id} {day}";

    /// <summary>Today, unless the machine's clock was ahead and it was paid by then: what comes still is paid with the next day.</summary>
    int UnpaidDay(Room room)
    {
        var day = clock.Today.DayNumber;
        while (purse.Has(room.Owner, KeyOf(room, day)))
            day++;
        return day;
    }

    /// <summary>The owner has it as soon as he enters any room.</summary>
    [Hears]
    void Pay(EnteredRoom happening)
    {
        if (!happening.Guest.Person.IsComputer && rooms.OwnedBy(happening.Guest.Person.Id) is { } own)
            Pay(own);
    }

    void Pay(Room room)
    {
        var today = clock.Today.DayNumber;
        database.Execute($"INSERT OR IGNORE INTO room_wages VALUES ({room.Id}, {today - 1}, {RateOf(progress.LevelOf(room))})");
        var rate = RateOfDay(room, today - 1);
        // Later than tomorrow it was given by a clock that was ahead: nobody waits for that day.
        foreach (var (day, points) in database.Read($"SELECT day, sum(points) FROM room_gifts WHERE room = {room.Id} AND day NOT BETWEEN {today} AND {today + 1} GROUP BY day", row => (row.GetInt32(0), row.GetInt64(1))))
            _ = purse.Give(room.Owner, KeyOf(room, day), Reason.RoomSalary, Amount.Coins(WageOf(points, rate)));
        database.Execute($"DELETE FROM room_gifts WHERE room = {room.Id} AND day < {today - 1}");
        database.Execute($"DELETE FROM room_wages WHERE room = {room.Id} AND day < {today - 1}");
    }

    /// <summary>It stays as it was when the day was paid, whatever the room's level is since.</summary>
    int RateOfDay(Room room, int day) => (int)database.Number($"SELECT rate FROM room_wages WHERE room = {room.Id} AND day = {day}");

    static long WageOf(long points, int rate) => points * rate / 100;

    [RoomApi(RoomApiProtocal.RoomWageInfo, For = RoomRole.Owner)]
    public RespRoomWageInfo Tell(int player, ReqRoomWageInfo request, Room room)
    {
        var answer = new RespRoomWageInfo();
        Pay(room);
        var yesterday = clock.Today.DayNumber - 1;
        var points = database.Number($"SELECT sum(points) FROM room_gifts WHERE room = {room.Id} AND day = {yesterday}");
        answer.Level = progress.LevelOf(room);
        var rate = RateOfDay(room, yesterday);
        answer.Rate = rate;
        answer.Points = (int)Math.Min(points, int.MaxValue);
        answer.Wage = (int)Math.Min(WageOf(points, rate), int.MaxValue);
        var language = accounts.LanguageOf(player);
        answer.Details.AddRange(database.Read($"SELECT time, gift, points FROM room_gifts WHERE room = {room.Id} AND day = {yesterday} ORDER BY time DESC LIMIT {MostTold}", row => new RoomWageDetail
        {
            Ts = row.GetInt64(0),
            PropId = row.GetInt32(1),
            Points = (int)Math.Min(row.GetInt64(2), int.MaxValue),
            PropName = goods.Find(GoodsKind.RoomGifts, row.GetInt32(1))?.Name.In(language) ?? "",
        }));
        return answer;
    }
}
