namespace Vorna.LocalServer;

/// <summary>While somebody is in a room, every few minutes a great gift is given in another one, or a lucky one pays back, so that all rooms have something to talk about.</summary>
sealed class GiftNews(Rooms rooms, RoomGifts gifts, GoodsCatalogue goods, ServerOptions options, ServerClock clock)
{
    const int GiftsPerWin = 4;

    static readonly int[] counts = [1, 1, 1, 3, 10];

    readonly Lazy<Good[]> great = new(() =>
        [.. goods.Of(GoodsKind.RoomGifts).Where(gift => gift.Gift is { Club: 0, IsPrize: false, IsBox: false } && gift.Royal == 0 && RoomGifts.IsFamous(gift, 1))]);

    /// <summary>The dearest lucky gift: all rooms hear of whatever it brings back.</summary>
    readonly Lazy<Good?> lucky = new(() => goods.Of(GoodsKind.RoomGifts).Where(static gift => gift.Gift?.Label == RoomGifts.Lucky).MaxBy(static gift => gift.Coins));

    bool isAwake;

    [Hears]
    void Begin(SeesRoom happening)
    {
        if (isAwake || options.QuietHouse)
            return;
        isAwake = true;
        Wait(30, 90);
    }

    void Wait(int least, int most) => clock.After(TimeSpan.FromSeconds(Random.Shared.Next(least, most)), () =>
    {
        isAwake = rooms.All.Any(room => room.IsWatched);
        if (!isAwake)
            return;
        Give();
        Wait(120, 240);
    });

    void Give()
    {
        var others = rooms.All.Where(room => !room.IsWatched && room.Guests.Count(guest => guest.Person.IsComputer) > 1).ToArray();
        if (others.Length == 0 || great.Value.Length == 0)
            return;
        var guests = Random.Shared.GetItems(others, 1)[0].Guests.Where(guest => guest.Person.IsComputer).ToArray();
        Random.Shared.Shuffle(guests);
        if (lucky.Value is { } gift && Random.Shared.Next(GiftsPerWin) == 0)
            gifts.Win(guests[0], guests[1], gift);
        else
            gifts.Give(guests[0], guests[1], Random.Shared.GetItems(great.Value, 1)[0], Random.Shared.GetItems(counts, 1)[0]);
    }
}
