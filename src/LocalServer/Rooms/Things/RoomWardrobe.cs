using Vorna.LocalServer.Medals;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>What people wear in rooms, and the frames that hang there.</summary>
[Service]
sealed class RoomWardrobe(MedalCase medals, Wardrobe wardrobe, Purse purse, GoodsCatalogue goods, ComputerPlayers computers, StarsOfTheWeek stars, ServerClock clock)
{
    /// <summary>A new player finds some things in his bag and among his own.</summary>
    static readonly Amount[] first =
    [
        new(GoodsKind.RoomCars, 84_001), new(GoodsKind.RoomGifts, 80_001, 12), new(GoodsKind.RoomGifts, 80_007, 2), new(GoodsKind.RoomGifts, 80_006, 1, TimeSpan.FromDays(2)),
        new(GoodsKind.RoomPieces, 88_002, 12), new(GoodsKind.RoomPieces, 88_001, 7), new(GoodsKind.RoomCards, 89_001), new(GoodsKind.RoomCards, 89_002),
    ];

    public void Welcome(int player)
    {
        Give("first things for rooms", first);
        Give("first lights", [new(GoodsKind.RoomCards, SeatLights.Card, 3)]);

        void Give(string key, Amount[] things) => _ = purse.Give(player, key, Reason.Welcome, things.Where(amount => goods.Find(amount.Kind, amount.Id) != null));
    }

    public RoomThings Of(int player) => (IsComputer(player)
        ? new RoomThings(Changing(player, GoodsKind.RoomCars, oneIn: 3), Changing(player, GoodsKind.RoomBadges, oneIn: 2), Changing(player, GoodsKind.MicRipples, oneIn: 2))
        : new RoomThings(WornBy(player, GoodsKind.RoomCars), WornBy(player, GoodsKind.RoomBadges), WornBy(player, GoodsKind.MicRipples))) with
    {
        Medals = [.. medals.WornBy(player).medalInfoes.Select(static worn => new MedalInfo { medalConfigId = worn.medalConfigId, medalLevel = worn.medalLevel, Site = worn.Site })],
        Entrance = stars.EntranceOf(player),
    };

    /// <summary>The frame that the owner has hung round the picture of his room; 0 for none.</summary>
    public int FrameOf(Room room) => IsComputer(room.Owner) ? Changing(room.Owner, GoodsKind.RoomFrames, oneIn: 2) : WornBy(room.Owner, GoodsKind.RoomFrames);

    /// <summary>Then he can't make it again.</summary>
    public bool HasForEver(int player, Making makes) => purse.Find(player, makes.Kind, makes.Id) is { Until: null };

    int WornBy(int player, GoodsKind kind) => wardrobe.WornBy(player, kind) ?? 0;

    bool IsComputer(int player) => computers.Find(player) != null;

    /// <summary>Some of the server's own people have one, and another one tomorrow.</summary>
    int Changing(int player, GoodsKind kind, int oneIn)
    {
        var all = goods.Of(kind);
        var choice = player * 31L + (int)kind * 7L;
        return all.Count == 0 || choice % oneIn != 0 ? 0 : all[(int)((choice / oneIn + clock.Today.DayNumber) % all.Count)].Id;
    }
}
