namespace Vorna.LocalServer;

/// <summary>
/// The server's own players give each other something every day, also in rooms into which nobody looks. What it is hangs on the room and the day alone,
/// so that everybody who asks hears the same.
/// </summary>
[Service]
sealed class GuestsAmongThemselves(Rooms rooms, ComputerPlayers computers, GoodsCatalogue goods, ServerClock clock)
{
    /// <summary>So many people are at home in a room.</summary>
    const int Friends = 7;

    const int MostADay = 5;

    /// <summary>In diamonds. Whoever gives one great thing is before them.</summary>
    const int Dearest = 150;

    int[] People => field ??= [.. computers.All().Select(person => person.Id)];

    int[] Prices => field ??= [.. goods.Of(GoodsKind.RoomGifts).Where(gift => gift is { Royal: 0, Diamonds: > 0 and <= Dearest, Gift: { Club: 0, IsPrize: false } }).Select(gift => gift.Diamonds)];

    public IEnumerable<Given> Since(DateOnly first)
    {
        if (Prices.Length == 0)
            return [];
        var house = rooms.All.Where(room => computers.Find(room.Owner) != null).ToArray();
        return Enumerable.Range(first.DayNumber, clock.Today.DayNumber - first.DayNumber + 1).Select(DateOnly.FromDayNumber).SelectMany(day => house.SelectMany(room => On(day, room)));
    }

    IEnumerable<Given> On(DateOnly day, Room room)
    {
        var lot = new Random(day.DayNumber * 1009 + (int)room.Id);
        for (var left = lot.Next(1, MostADay + 1); left > 0; left--)
        {
            var (hour, giver, receiver, price) = (lot.NextDouble() * 24, FriendOf(room, lot), lot.Next(2) == 0 ? room.Owner : FriendOf(room, lot), Prices[lot.Next(Prices.Length)]);
            if (giver != receiver && ServerClock.StartOf(day).AddHours(hour) <= clock.Now)
                yield return new Given(room.Id, giver, receiver, price, 0);
        }
    }

    int FriendOf(Room room, Random lot) => People[(int)((room.Id * Friends + lot.Next(Friends)) % People.Length)];
}
