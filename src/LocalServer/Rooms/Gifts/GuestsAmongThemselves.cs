namespace Vorna.LocalServer;

/// <summary>
/// The server's own players give each other something every day, also in rooms into which nobody looks. What it is hangs on the room and the day alone,
/// so that everybody who asks hears the same.
/// </summary>
[Service]
sealed class GuestsAmongThemselves(HouseRooms house, ComputerPlayers computers, GoodsCatalogue goods, ServerClock clock)
{
    /// <summary>So many people are at home in a room.</summary>
    const int Friends = 7;

    const int MostADay = 5;

    /// <summary>In diamonds. Whoever gives one great thing is before them.</summary>
    const int Dearest = 150;

    int[] People => field ??= [.. computers.All().Select(person => person.Id)];

    (long Id, int Host)[] Rooms => field ??=
        [.. house.Rooms.Select((room, place) => (HouseRooms.First + place, computers.All().FirstOrDefault(person => person.Name == room.Host)?.Id ?? 0)).Where(room => room.Item2 != 0)];

    Good[] Gifts => field ??= [.. goods.Of(GoodsKind.RoomGifts).Where(gift => gift is { Royal: 0, Diamonds: > 0 and <= Dearest, Gift: { Club: 0, IsPrize: false } })];

    /// <summary>What one of them has got since a day.</summary>
    public IEnumerable<Given> To(long player, GameDay first) => People.Any(person => person == player) ? Between(first, clock.Today).Where(given => given.Receiver == player) : [];

    public IEnumerable<Given> Between(GameDay first, GameDay last)
    {
        var days = Gifts.Length == 0 ? 0 : last.DayNumber - first.DayNumber + 1;
        return Enumerable.Range(first.DayNumber, days).Select(static day => new GameDay(day)).SelectMany(day => Rooms.SelectMany(room => On(day, room.Id, room.Host)));
    }

    IEnumerable<Given> On(GameDay day, long room, int host)
    {
        var lot = new Random(day.DayNumber * 1009 + (int)room);
        for (var left = lot.Next(1, MostADay + 1); left > 0; left--)
        {
            var (hour, giver, receiver, gift) = (lot.NextDouble() * 24, FriendOf(room, lot), lot.Next(2) == 0 ? host : FriendOf(room, lot), Gifts[lot.Next(Gifts.Length)]);
            if (giver != receiver && day.Start.AddHours(hour) <= clock.Now)
                yield return new Given(room, giver, receiver, gift.Diamonds, 0) { Gift = gift.Id };
        }
    }

    int FriendOf(long room, Random lot) => People[(int)((room * Friends + lot.Next(Friends)) % People.Length)];
}
