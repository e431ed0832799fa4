using Web;

namespace Vorna.LocalServer;

/// <summary>Who gives and gets most diamonds, and in which rooms, each day, week and month. A new one begins with the server's clock.</summary>
sealed class DiamondRanks(GiftBook book, Rooms rooms, HouseRooms house, PlayerCards cards, ServerClock clock)
{
    const int OfRooms = 1, Month = 1, Week = 2, Day = 3;

    const int MostTold = 100;

    /// <summary>The place of who has nothing yet.</summary>
    const int Nowhere = -1;

    [RoomApi(RoomApiProtocal.RoomDiamondRank)]
    public RespRank? Tell(int player, ReqRank request)
    {
        if (SpanOf(request.RankTime) is not var (first, next) || WhoIn(request.RankType) is not { } who)
            return null;
        var answer = new RespRank
        {
            RankType = request.RankType,
            RankTime = request.RankTime,
            beginAt = first.Start.ToUnixTimeSeconds(),
            endAt = next.Start.ToUnixTimeSeconds(),
        };
        var places = GiftBook.Rank(book.Since(first), who, gift => gift.Diamonds).Where(place => request.RankType == OfRooms ? rooms.Find(place.Who) != null : cards.Of((int)place.Who) != null).ToList();
        if (request.RankType == OfRooms)
        {
            answer.Rooms.AddRange(places.Take(MostTold).Select((place, index) => Describe(rooms.Find(place.Who)!, place.Sum, index + 1)));
            if ((rooms.GuestOf(player)?.Room ?? rooms.OwnedBy(player)) is { } own)
                answer.MyRoom = Describe(own, SumOf(own.Id), PlaceOf(own.Id));
        }
        else
        {
            answer.Users.AddRange(places.Take(MostTold).Select((place, index) => Describe((int)place.Who, place.Sum, index + 1)));
            answer.Myself = Describe(player, SumOf(player), PlaceOf(player));
        }
        return answer;

        long SumOf(long id) => places.Find(place => place.Who == id).Sum;

        int PlaceOf(long id) => places.FindIndex(place => place.Who == id) is >= 0 and var index ? index + 1 : Nowhere;
    }

    /// <summary>The first day, and the one on which the next ranks begin.</summary>
    (GameDay First, GameDay Next)? SpanOf(int time) => (time, clock.Today) switch
    {
        (Month, var today) => (today.Month, today.Month.AddMonths(1)),
        (Week, var today) => (today.Week, today.Week.AddDays(7)),
        (Day, var today) => (today, today.Next),
        _ => null,
    };

    /// <summary>Two numbers mean the same people: an older client asked otherwise.</summary>
    static Func<Given, long>? WhoIn(int type) => type switch
    {
        OfRooms => gift => gift.Room,
        2 or 5 => gift => gift.Giver,
        3 or 4 => gift => gift.Receiver,
        _ => null,
    };

    DiamondRankRoom Describe(Room room, long diamonds, int place) => new()
    {
        RoomId = room.Id,
        Name = room.Name,
        Img = house.AddressOf(room.Cover),
        Country = room.Country,
        Diamond = diamonds,
        Rank = place,
    };

    DiamondRankUser Describe(int player, long diamonds, int place)
    {
        var card = cards.Of(player)!;
        return new DiamondRankUser
        {
            UserId = player,
            Name = card.nikeName,
            Img = card.faceUrl,
            Vip = card.vipLevel2,
            SkinId = card.faceId,
            Diamond = diamonds,
            Rank = place,
            nicknameStatus = card.nicknameStatus,
            Noble = card.nobleLevel,
            dynamicHeaderUrl = card.dynamicHeaderUrl,
            ColorfulNickname = card.useSkinProto?.colorfulNickname ?? 0,
        };
    }
}
