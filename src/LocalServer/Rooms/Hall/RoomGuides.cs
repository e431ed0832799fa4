using Web;

namespace Vorna.LocalServer;

/// <summary>Leads people into rooms where they understand the others, once a day with presents, and has those greeted who are new there.</summary>
sealed class RoomGuides(Rooms rooms, RoomBook book, RoomLists lists, RoomWardrobe things, Purse purse, GoodsCatalogue goods, SkinFiles files, Accounts accounts, GuestTalk talk, ServerClock clock)
{
    static readonly Amount[] gifts = [new(GoodsKind.RoomGifts, 80_001, 3), new(GoodsKind.RoomGifts, 80_009, 2)];

    /// <summary>The first of which he still lacks some lies beside them; in the end words that fly.</summary>
    static readonly Amount[] parts =
        [new(GoodsKind.RoomPieces, 88_001), new(GoodsKind.RoomPieces, 88_002), new(GoodsKind.RoomPieces, 88_004), new(GoodsKind.RoomPieces, 88_003), new(GoodsKind.FlyingMessages)];

    /// <summary>The room from which somebody has come last: he need not be invited there again.</summary>
    readonly Dictionary<int, long> left = [];

    [Hears]
    void Remember(LeftRoom happening)
    {
        if (!happening.Guest.Person.IsComputer)
            left[happening.Guest.Person.Id] = happening.Guest.Room.Id;
    }

    string KeyOfToday => $"presents in a room {clock.Today}";

    static readonly Words part = new() { ["en"] = "Part: {0}", ["ar"] = "جزء: {0}", ["es"] = "Parte: {0}", ["pt"] = "Parte: {0}" };

    static string NameOf(Good good, int language) =>
        good.Kind == GoodsKind.RoomPieces ? part.In(language).Replace("{0}", good.Name.In(language), StringComparison.Ordinal) : good.Name.In(language);

    Amount[] PresentsFor(int player) => [.. gifts, parts.First(part => IsOfUse(player, part))];

    bool IsOfUse(int player, Amount part) =>
        goods.Find(part.Kind, part.Id)?.Makes is not { } makes || !things.HasForEver(player, makes) && purse.CountOf(player, part.Kind, part.Id) < makes.Pieces;

    List<GoodsItem> Describe(Amount[] presents, int player) => [.. presents.Select(present => (present.Count, Good: goods.Find(present.Kind, present.Id)!)).Select(present => new GoodsItem
    {
        GoodsId = present.Good.Id,
        Num = present.Count,
        Name = NameOf(present.Good, accounts.LanguageOf(player)),
        ImgUrl = files.PictureOf(present.Good),
    })];

    [RoomApi(RoomApiProtocal.guide)]
    public RespRoomGuide Lead(int player, ReqRoomGuide request)
    {
        // Whoever has a room of his own open has guests there.
        if (rooms.OwnedBy(player) is { Count: > 0 })
            return new RespRoomGuide();
        var language = accounts.LanguageOf(player);
        var fullest = rooms.All.Where(room => room.Owner != player && room.Id != left.GetValueOrDefault(player) && book.MayEnter(player, room)).MaxBy(room => (talk.NumberOf(room) == language && room.Count > 0, room.Count));
        if (rooms.GuestOf(player) != null || fullest == null)
            return new RespRoomGuide();
        if (purse.Has(player, KeyOfToday))
            return new RespRoomGuide { Type = RoomGuideType.GuideTypeInvite, Id = 1, Room = lists.ViewOf(fullest, player) };
        var presents = PresentsFor(player);
        return new RespRoomGuide
        {
            Type = RoomGuideType.GuideTypeGoods,
            Id = 1,
            Room = lists.ViewOf(fullest, player),
            Value = (int)presents.Sum(present => present.Count * goods.Find(present.Kind, present.Id)!.Coins),
            PropLists = [.. Describe(presents, player)],
        };
    }

    /// <summary>Once a day.</summary>
    [RoomApi(RoomApiProtocal.guide_enter_room)]
    public RespRoomGuideEnter Give(int player, ReqRoomGuideEnter request)
    {
        things.Welcome(player);
        var presents = PresentsFor(player);
        var hasCome = request.Type == RoomGuideType.GuideTypeGoods && purse.Give(player, KeyOfToday, Reason.RoomGuide, presents);
        return new RespRoomGuideEnter { PropLists = hasCome ? [.. Describe(presents, player)] : [] };
    }

    [Hears]
    static void Introduce(GaveInRoom gave) => gave.Giver.Introduce();
}
