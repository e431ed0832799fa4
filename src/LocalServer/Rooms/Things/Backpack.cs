using Web;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>What a player keeps for rooms: gifts, cards, and pieces of which some make a thing.</summary>
sealed class Backpack(Rooms rooms, RoomWardrobe things, RoomGifts gifts, FlyingWords words, Purse purse, GoodsCatalogue goods, SkinFiles files, Accounts accounts, RoomDeeds deeds, RoomProgress progress, SeatLights lights, ServerClock clock)
{
    // The kinds of things, as clients know them
    const int Gift = 1000, ClubCard = 2001, GreatClubCard = 2002, RoomCard = 2006, Card = 2010, PiecesOfCar = 3000, PiecesOfHeadFrame = 3001, PiecesOfRipple = 3002, PiecesOfRoomFrame = 3003;

    /// <summary>Clients put the time of a thing's end before its number, in steps of some hours.</summary>
    const long KeyStep = 100_000;

    const int Success = 1, HasItAlready = 2, MostAtOnce = 199;

    /// <summary>Marks what the whole room sees: clients use it over the room's line.</summary>
    const int ByRoom = 1;

    /// <summary>So many points make a card for the club a great one.</summary>
    const int Great = 100;

    public static int TypeOf(Good good) => (good.Kind, good.Makes?.Kind) switch
    {
        (GoodsKind.RoomGifts, _) => Gift,
        (GoodsKind.FlyingMessages, _) => FlyingWords.CardType,
        (GoodsKind.RoomCards, GoodsKind.ClubPoints) => good.Makes!.Worth < Great ? ClubCard : GreatClubCard,
        (GoodsKind.RoomCards, GoodsKind.RoomProgress) => RoomCard,
        (GoodsKind.RoomCards, _) => Card,
        (_, GoodsKind.RoomCars) => PiecesOfCar,
        (_, GoodsKind.Frames) => PiecesOfHeadFrame,
        (_, GoodsKind.MicRipples) => PiecesOfRipple,
        (_, GoodsKind.RoomFrames) => PiecesOfRoomFrame,
        _ => throw new ArgumentOutOfRangeException(nameof(good), $"{good.Kind} {good.Id} has no place in the bag"),
    };

    /// <summary>Gifts that grow by themselves lie in the panel of gifts.</summary>
    static bool LiesInBag(Good good) => good.Kind is GoodsKind.RoomPieces or GoodsKind.RoomCards || good is { Kind: GoodsKind.RoomGifts, Gift.Most: 0 };

    /// <summary>Pieces of a thing that he has made.</summary>
    bool IsLeftOver(Good good, int player) => good is { Kind: GoodsKind.RoomPieces, Makes: { } makes } && things.HasForEver(player, makes);

    [RoomApi(RoomApiProtocal.RequestBackpack)]
    public RespBackpack Tell(int player, ReqBackpack request)
    {
        things.Welcome(player);
        var answer = new RespBackpack { Timestamp = clock.Now.ToUnixTimeSeconds() };
        var own = ((GoodsKind[])[GoodsKind.RoomGifts, GoodsKind.RoomCards, GoodsKind.RoomPieces]).SelectMany(kind => purse.ListOf(player, kind));
        answer.PropLists.AddRange(own.Select(owned => (Owned: owned, Good: goods.Find(owned.Kind, owned.Id)))
            .Where(item => item.Good != null && LiesInBag(item.Good) && !IsLeftOver(item.Good, player)).Select(item => Describe(item.Owned, item.Good!, player)));
        if (words.CardsIn(player) is { } cards)
            answer.PropLists.Add(cards);
        return answer;
    }

    GoodsItem Describe(Owned owned, Good good, int player)
    {
        var language = accounts.LanguageOf(player);
        return new()
        {
            GoodsId = good.Id,
            BackpackId = good.Id,
            GoodsType = TypeOf(good),
            Num = owned.Count,
            Name = good.Name.In(language),
            Desc = (good.Gift?.About ?? good.About).In(language),
            ImgUrl = files.PictureOf(good),
            Protocol = good.Id == SeatLights.Card || TypeOf(good) is ClubCard or GreatClubCard or RoomCard ? ByRoom : 0,
            ExpireAt = owned.Until?.ToUnixTimeSeconds() ?? 0,
            NeedCount = good.Makes?.Pieces ?? 0,
            BaseValue = good.Makes?.Worth ?? 0,
            PropConf = good.Gift == null ? null : gifts.Describe(good, player, language),
        };
    }

    [RoomApi(RoomApiProtocal.BagUseItem)]
    public RespBackpackItemsUse Use(int player, ReqBackpackGoodsUse request) =>
        request.GoodsType == FlyingWords.CardType ? words.Use(player, request) : Use(player, request.GoodsId, request.GoodsType, request.Num);

    [RoomCommand(Pck.RoomBackpackGoodsUse)]
    Answer<BackpackGoodsUseRes> Use(RoomGuest guest, BackpackGoodsUseReq request)
    {
        var (player, id) = (guest.Person.Id, (int)Math.Abs(request.goodsId % KeyStep));
        if (id != SeatLights.Card && PointsOn(id) == null)
        {
            var done = Use(player, request.goodsId, request.goodsType, request.Num);
            return done.Succ == Success ? new BackpackGoodsUseRes { goodsId = request.goodsId, Num = done.Num } : Code.PROPInsufficient;
        }
        if ((id == SeatLights.Card ? lights.Use(guest) : Collect(player, id, request.goodsType, request.Num)) is not Code.Succ and var refusal)
            return refusal;
        return new BackpackGoodsUseRes { goodsId = request.goodsId, Num = purse.CountOf(player, GoodsKind.RoomCards, id) };
    }

    Good? PointsOn(int id) => goods.Find(GoodsKind.RoomCards, id) is { Makes.Worth: > 0 } card ? card : null;

    /// <summary>A card gives its thing for some days, and enough pieces become one: all of it happens, or nothing.</summary>
    RespBackpackItemsUse Use(int player, long key, int type, int count)
    {
        var answer = new RespBackpackItemsUse { GoodsId = key };
        var id = (int)Math.Abs(key % KeyStep);
        if (PointsOn(id) != null)
        {
            answer.Succ = Collect(player, id, type, count) == Code.Succ ? Success : 0;
            answer.Num = purse.CountOf(player, GoodsKind.RoomCards, id);
            return answer;
        }
        if ((goods.Find(GoodsKind.RoomCards, id) ?? goods.Find(GoodsKind.RoomPieces, id)) is not { Makes: { } makes } good || TypeOf(good) != type || goods.Find(makes.Kind, makes.Id) is not { } made)
            return answer;
        if (count is < 1 or > MostAtOnce || makes.Days == 0 && count != 1)
            return answer;
        if (things.HasForEver(player, makes))
        {
            answer.Succ = HasItAlready;
            return answer;
        }
        TimeSpan? span = makes.Days > 0 ? TimeSpan.FromDays(makes.Days * count) : null;
        if (purse.Trade(player, Reason.Used, [new Amount(good.Kind, id, count * makes.Pieces)], new Amount(made.Kind, made.Id, 1, span)) == Payment.Done)
        {
            (answer.Succ, answer.LinkId, answer.LinkUrl) = (Success, made.Id, files.PictureOf(made));
            if (type == PiecesOfCar && rooms.GuestOf(player) is { LooksIn: false } guest)
                guest.Tell(new NoticeCar { User = guest.AsUser(), Car = made.Id, carImg = answer.LinkUrl });
        }
        answer.Num = purse.CountOf(player, good.Kind, id);
        return answer;
    }

    /// <summary>Points for auctions are his own. The others belong to the day and the room in which he uses the card, and the room hears what it or its club got.</summary>
    Code Collect(int player, int id, int type, int count)
    {
        var card = PointsOn(id)!;
        var (used, kind, points) = (new Amount(GoodsKind.RoomCards, id, count), card.Makes!.Kind, (long)count * card.Makes.Worth);
        if (type != TypeOf(card) || count is < 1 or > MostAtOnce)
            return Code.ParamErrorFail;
        if (kind == GoodsKind.RoomPoints)
            return purse.Trade(player, Reason.Used, [used], new Amount(kind, Count: points)) == Payment.Done ? Code.Succ : Code.PROPInsufficient;
        if (rooms.GuestOf(player) is not { LooksIn: false } guest || kind == GoodsKind.ClubPoints && guest.Role == RoomRole.Visitor
            || kind == GoodsKind.RoomProgress && progress.IsAtTop(guest.Room))
            return Code.PROPUseDisabled;
        if (kind == GoodsKind.RoomProgress && points > progress.LeftFor(guest.Room, player))
            return Code.PROPUseDayLimit;
        if (purse.Take(player, Reason.Used, used) != Payment.Done)
            return Code.PROPInsufficient;
        deeds.Add(guest.Room, player, kind switch { GoodsKind.ClubPoints => RoomDeed.ClubCards, GoodsKind.RoomProgress => RoomDeed.RoomCards, _ => RoomDeed.Activity }, points);
        if (kind != GoodsKind.RoomActivity)
            guest.Tell(new NoticeRoomPropUse { UserId = player, RoomId = guest.Room.Id, GoodsType = type, Params = [points], User = guest.AsTiny() });
        return Code.Succ;
    }

    /// <summary>Whoever is in a room learns at once what he has got.</summary>
    [Hears]
    void Announce(GoodsChanged change)
    {
        if (rooms.GuestOf(change.Player) is not { } guest)
            return;
        foreach (var amount in change.Amounts.Where(amount => amount.Count > 0))
            if (goods.Find(amount.Kind, amount.Id) is { } good && LiesInBag(good) && purse.Find(change.Player, amount.Kind, amount.Id) is { } owned)
                guest.Hear(new NoticePropAdd { PropId = good.Id, Num = (int)amount.Count, Total = (int)owned.Count, expireAt = owned.Until?.ToUnixTimeSeconds() ?? 0 });
    }
}
