using Web;

namespace Vorna.LocalServer;

/// <summary>What each kind of room offers. Owners buy better ones; the best is paid for month by month.</summary>
sealed class RoomKinds(
    HouseRooms house, Accounts accounts, Rooms rooms, RoomBook book, Purse purse, Gifts gifts, OnlinePlayers online, Mailbox mailbox, Database database, LateBookings late,
    ServerClock clock)
{
    const int Palace = 4, Castle = 5, Done = 1;

    /// <summary>What clients add to the place of all rooms but a castle before they show it.</summary>
    const int AddedByClients = 100;

    const int CastlePrice = 2000, CastleDays = 30;
    static readonly TimeSpan castleTime = TimeSpan.FromDays(CastleDays);

    /// <summary>So long before the end its owner is reminded, and can pay for the next month.</summary>
    static readonly TimeSpan reminded = TimeSpan.FromDays(3);

    /// <summary>What comes with each payment for a castle.</summary>
    static readonly Gift[] brought =
    [
        new() { Kind = GoodsKind.Frames, Id = 100_021, Days = CastleDays },
        new() { Kind = GoodsKind.Dice, Id = 10_004, Days = CastleDays },
        new() { Kind = GoodsKind.Throws, Id = 40_009, Count = 20 },
        new() { Kind = GoodsKind.Throws, Id = 40_008, Count = 25 },
    ];

    [Begins]
    void AwaitEnds()
    {
        foreach (var room in rooms.All)
            AwaitEnd(room);
    }

    /// <summary>What was paid by a clock that was years behind lasts from now on: <see cref="LostYears"/> has moved it.</summary>
    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var room in rooms.All.Where(room => room.CastleUntil < ServerClock.FirstDay && clock.HasFoundTime(leapt.By)))
            Keep(room, DateTimeOffset.FromUnixTimeMilliseconds(database.Number($"SELECT castle_until FROM rooms WHERE id = {room.Id}")), room.CastleRenews);
    }

    [RoomApi(RoomApiProtocal.RoomTypeInfo)]
    public RespRoomTypeInfo Tell(int player, ReqRoomTypeInfo request) => new()
    {
        RoomManageLists = [.. house.Kinds.Index().Select(kind => new RoomManage
        {
            RoomType = kind.Index + 1,
            Name = kind.Item.Name.In(accounts.LanguageOf(player)),
            MaxLine = kind.Item.People,
            MaxManager = kind.Item.Admins,
            MaxMember = kind.Item.Members,
            Sort = kind.Index + 1,
            Price = kind.Item.Price,
            Rank = kind.Index + 1 < Castle ? kind.Item.Rank - AddedByClients : kind.Item.Rank,
        })],
    };

    /// <summary>What the room is now.</summary>
    public int TypeOf(Room room) => IsCastle(room) ? Castle : room.Kind;

    public bool IsCastle(Room room) => room.CastleUntil > clock.Now;

    void AwaitEnd(Room room)
    {
        if (room.CastleUntil is { } end && (end > clock.Now || room.CastleRenews))
            clock.At(end, () =>
            {
                if (clock.Now < end)
                    AwaitEnd(room);
                else
                    late.Book(() => End(room, end));
            });
    }

    /// <summary>
    /// When a castle's time is over it renews itself or is a palace again, and nobody has to go. While its owner is away it waits for him: nobody pays for
    /// months in which he wasn't here.
    /// </summary>
    void End(Room room, DateTimeOffset end)
    {
        if (room.CastleUntil != end || !room.CastleRenews || rooms.Find(room.Id) != room || !online.Has(room.Owner))
            return;
        // It ends before what comes with it, or its owner's frame would be off for a moment, and then for good.
        var now = clock.Now;
        var isPaid = Pay(room, now);
        Keep(room, isPaid ? now + castleTime : end, renews: isPaid);
    }

    [Hears]
    void GoOn(CameOnline arrival)
    {
        if (rooms.OwnedBy(arrival.Player) is { CastleUntil: { } end } room && end <= clock.Now)
            End(room, end);
    }

    public HouseRooms.RoomKind Of(Room room) => house.Kinds[TypeOf(room) - 1];

    /// <summary>Each month has a payment of its own, so that none is taken twice. A letter tells what has come with it, also when the castle renews itself.</summary>
    bool Pay(Room room, DateTimeOffset from)
    {
        if (purse.Trade(room.Owner, $"castle {room.Id} {from.ToUnixTimeMilliseconds()}", Reason.RoomKind, [Amount.Diamonds(CastlePrice)],
            gifts.For(room.Owner, brought).Select(static gift => gift.Amount)) != Payment.Done)
            return false;
        mailbox.Send(room.Owner, "castle paid", GameDay.Of(from).DayNumber, []);
        return true;
    }

    void Keep(Room room, DateTimeOffset? until, bool renews)
    {
        var isNew = until != room.CastleUntil;
        book.KeepKind(room, room.Kind, until, renews);
        if (isNew)
            database.Afterwards(() => AwaitEnd(room));
    }

    /// <summary>He pays what the better room costs more than his own.</summary>
    [RoomApi(RoomApiProtocal.RoomUpgrade, For = RoomRole.Owner)]
    public Answer<RespUpgradeRoom> Upgrade(int player, ReqUpgradeRoom request, Room room)
    {
        if (request.RoomType <= TypeOf(room) || request.RoomType > Palace)
            return RoomRefusal.NotFound;
        var price = house.Kinds[request.RoomType - 1].Price - house.Kinds[room.Kind - 1].Price;
        if (purse.Take(player, $"room {room.Id} kind {request.RoomType}", Reason.RoomKind, Amount.Diamonds(price)) != Payment.Done)
            return RoomRefusal.TooFewDiamonds;
        book.KeepKind(room, request.RoomType, room.CastleUntil, room.CastleRenews);
        return new RespUpgradeRoom { RoomType = request.RoomType };
    }

    [RoomApi(RoomApiProtocal.knight_data)]
    public RespRoomTypeKnightData DescribeCastle(int player, ReqRoomTypeKnightData request)
    {
        var room = rooms.OwnedBy(player);
        var answer = new RespRoomTypeKnightData { RoomType = room == null ? 1 : TypeOf(room), Days = CastleDays, Price = CastlePrice, AutoPay = room is { CastleRenews: true } ? 1 : 0 };
        answer.PropLists.AddRange(Describe(player));
        if (room?.CastleUntil is not { } end)
            return answer;
        answer.LeftSec = (int)Math.Max(0, (end - clock.Now).TotalSeconds);
        answer.ExpiredAt = answer.LeftSec > 0 ? 0 : end.ToUnixTimeSeconds();
        return answer;
    }

    [RoomApi(RoomApiProtocal.knight_subscribe, For = RoomRole.Owner)]
    public Answer<RespSubscribeRoomType> BuyCastle(int player, ReqSubscribeRoomType request, Room room)
    {
        var type = TypeOf(room);
        var from = type == Castle ? room.CastleUntil!.Value : clock.Now;
        if (type < Palace || from - clock.Now > reminded)
            return RoomRefusal.Silent;
        if (!Pay(room, from))
            return RoomRefusal.TooFewDiamonds;
        Keep(room, from + castleTime, room.CastleRenews);
        return new RespSubscribeRoomType { RoomType = Castle, Succ = Done, PropLists = [.. Describe(player)] };
    }

    [RoomApi(RoomApiProtocal.service_auto_pay, For = RoomRole.Owner)]
    public Answer<RespServiceAutoPay> RenewCastle(int player, ReqServiceAutoPay request, Room room)
    {
        if (TypeOf(room) != Castle)
            return RoomRefusal.NotHisRoom;
        Keep(room, room.CastleUntil, request.AutoPay == 1);
        return new RespServiceAutoPay { ServiceType = request.ServiceType, AutoPay = request.AutoPay };
    }

    IEnumerable<GoodsItem> Describe(int player) => gifts.For(player, brought).Select(gift => new GoodsItem
    {
        GoodsId = gift.Id,
        Num = gift.Count,
        Name = gifts.NameOf(gift).In(accounts.LanguageOf(player)),
        Desc = gifts.UseOf(gift).In(accounts.LanguageOf(player)),
        ImgUrl = gifts.PictureOf(gift) ?? "",
        ValidTimeSec = (long)(gift.Amount.For?.TotalSeconds ?? 0),
    });
}
