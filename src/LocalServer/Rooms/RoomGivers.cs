using Xclient;

namespace Vorna.LocalServer;

/// <summary>Who has given most in a room during the last days. His place stands beside his name there.</summary>
[Service]
sealed class RoomGivers(Database database, ServerClock clock)
{
    const int Ranked = 10, Days = 7;

    readonly Dictionary<Room, long[]> told = [];

    /// <summary>What each has given, in coins; the first is the one who gave most.</summary>
    List<(long Player, long Given)> GiversOf(Room room) => database.Read($"""
        SELECT player, sum(CASE source WHEN {(int)RoomProgress.Source.Diamonds} THEN amount * {RoomWages.PointsOfDiamond} ELSE amount END) AS given FROM room_points
        WHERE room = {room.Id} AND day > {clock.Today.DayNumber - Days} AND source IN ({(int)RoomProgress.Source.Diamonds}, {(int)RoomProgress.Source.Coins})
        GROUP BY player ORDER BY given DESC, player
        """, row => (row.GetInt64(0), row.GetInt64(1)));

    public NotifyRoomContribChange PlacesIn(Room room)
    {
        var givers = GiversOf(room);
        var places = new NotifyRoomContribChange { Contrib = givers.Sum(giver => giver.Given) };
        places.topRanks.AddRange(givers.Take(Ranked).Select((giver, place) => new RoomContrib { Uid = giver.Player, Rank = place + 1 }));
        return places;
    }

    /// <summary>Somebody has given something. The room hears of it when that changes a place.</summary>
    public void TellChange(Room room)
    {
        var places = PlacesIn(room);
        long[] order = [.. places.topRanks.Select(giver => giver.Uid)];
        if (told.TryGetValue(room, out var before) && before.SequenceEqual(order))
            return;
        told[room] = order;
        room.Tell(places, by: null);
    }
}
