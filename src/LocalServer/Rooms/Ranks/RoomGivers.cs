using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>Who has given most in a room during the last days, and in which room most was given. His place stands beside his name there.</summary>
[Service]
sealed class RoomGivers(GiftBook book, Rooms rooms, HouseRooms house, PlayerCards cards, RoomWardrobe things, ServerClock clock)
{
    const int Marked = 10, MostTold = 50, Days = 7;

    /// <summary>What is given one after the other is told at once.</summary>
    static readonly TimeSpan Breath = TimeSpan.FromSeconds(1);

    const int Places = 3;

    static readonly TimeSpan looksAgain = TimeSpan.FromMinutes(1);

    readonly HashSet<Room> changed = [];
    (TimeSpan Until, List<long> Rooms) best = (TimeSpan.MinValue, []);

    IEnumerable<Given> Lately => book.Since(clock.Today.AddDays(1 - Days));

    List<(int Player, long Points)> GiversOf(Room room) =>
        [.. GiftBook.Rank(Lately.Where(gift => gift.Room == room.Id), gift => gift.Giver, gift => gift.Points).Select(place => ((int)place.Who, place.Sum))];

    public NotifyRoomContribChange PlacesIn(Room room)
    {
        var givers = GiversOf(room);
        return new NotifyRoomContribChange
        {
            Contrib = givers.Sum(giver => giver.Points),
            topRanks = [.. givers.Take(Marked).Select((giver, place) => new RoomContrib { Uid = giver.Player, Rank = place + 1 })],
        };
    }

    [Hears]
    void TellChange(GaveInRoom happening)
    {
        var room = happening.Giver.Room;
        if (room.IsWatched && happening.Gift.Gift!.Most == 0 && changed.Add(room))
            clock.After(Breath, () =>
            {
                changed.Remove(room);
                room.Tell(PlacesIn(room), by: null);
            });
    }

    [RoomApi(RoomApiProtocal.RoomContribRank)]
    public RespRoomContribRank? Tell(int player, ReqRoomContribRank request)
    {
        if (rooms.Find(request.RoomId) is not { } room)
            return null;
        var givers = GiversOf(room);
        var answer = new RespRoomContribRank { RoomId = room.Id, PointsSum = givers.Sum(giver => giver.Points), LastUpdateTs = clock.Seconds };
        answer.Members.AddRange(givers.Take(MostTold).Select((giver, place) => LineOf(giver.Player, giver.Points, place + 1)).OfType<RoomMemberContrib>());
        var own = givers.FindIndex(giver => giver.Player == player);
        answer.Myself = own < 0 ? LineOf(player, 0, givers.Count + 1) : LineOf(player, givers[own].Points, own + 1);
        return answer;
    }

    [RoomApi(RoomApiProtocal.RoomContribSum)]
    public RespRoomContribSum? TellSum(int player, ReqRoomContribSum request) =>
        rooms.Find(request.RoomId) is { } room ? new RespRoomContribSum { RoomId = room.Id, Points = GiversOf(room).Sum(giver => giver.Points) } : null;

    // Who gives somebody most, in whichever room

    const int LastWeek = 1, Month = 30;

    [RoomApi(RoomApiProtocal.fans_rank)]
    public RespFansRank TellFans(int player, ReqFansRank request)
    {
        var fans = GiftBook.Rank(book.Since(clock.Today.AddDays(1 - (request.RankType == LastWeek ? Days : Month))).Where(gift => gift.Receiver == request.UserId), gift => gift.Giver, gift => gift.Points).ToList();
        var own = fans.FindIndex(fan => fan.Who == player);
        return new RespFansRank
        {
            UserId = request.UserId,
            RankType = request.RankType,
            Timestamp = clock.Today.Start.ToUnixTimeSeconds(),
            Myself = LineOf(player, own < 0 ? 0 : fans[own].Sum, own + 1),
            UserLists = [.. fans.Take(MostTold).Select((fan, place) => LineOf((int)fan.Who, fan.Sum, place + 1)).OfType<RoomMemberContrib>()],
        };
    }

    [PageFacts("UITopFansRule.html")]
    static object Facts() => new { @short = Days, @long = Month, perCoin = 1, perDiamond = Given.PointsOfDiamond, minutes = 5 };

    RoomMemberContrib? LineOf(int player, long points, int place)
    {
        if (cards.Of(player) is not { } card)
            return null;
        return new RoomMemberContrib
        {
            UserId = player,
            PrettyId = player,
            SkinId = card.faceId,
            Level = card.Level,
            Gender = card.Sex,
            Points = points,
            Rank = place,
            Name = card.nikeName,
            Avatar = card.faceUrl,
            Vip = card.vipLevel2,
            Noble = card.nobleLevel,
            dynamicHeaderUrl = card.dynamicHeaderUrl,
            ColorfulNickname = card.useSkinProto?.colorfulNickname ?? 0,
            Medals = [.. things.Of(player).Medals.Select(worn => new Web.MedalInfo { medalConfigId = worn.medalConfigId, medalLevel = worn.medalLevel, Site = worn.Site })],
        };
    }

    // All rooms

    IEnumerable<(Room Room, long Points)> Ranking() => Ranking(Lately);

    /// <summary>The places of all rooms for a time that is over.</summary>
    public IEnumerable<(Room Room, int Place)> PlacesIn(GameDay first, GameDay last) => Ranking(book.Between(first, last)).Select(static (place, index) => (place.Room, index + 1));

    IEnumerable<(Room Room, long Points)> Ranking(IEnumerable<Given> given) =>
        GiftBook.Rank(given, gift => gift.Room, gift => gift.Points).Select(place => (Room: rooms.Find(place.Who)!, place.Sum)).Where(place => place.Room != null);

    /// <summary>0 for a room in which nothing was given.</summary>
    public int PlaceOf(Room room) => Ranking().Index().FirstOrDefault(place => place.Item.Room == room, (Index: -1, default)).Index + 1;

    /// <summary>1 to 3 for the rooms whose people gave most, as their cards show it; 0 for the others.</summary>
    public int BestPlaceOf(Room room)
    {
        if (clock.Elapsed >= best.Until)
            best = (clock.Elapsed + looksAgain, [.. Ranking().Take(Places).Select(place => place.Room.Id)]);
        return best.Rooms.IndexOf(room.Id) + 1;
    }

    [RoomApi(RoomApiProtocal.GlobalRoomContribRank)]
    public RespMGGlobalRanking TellRooms(int player, ReqMGGlobalRanking request) => new()
    {
        lastUpdate = clock.Seconds,
        Rankings = [.. Ranking().Take(MostTold).Select((place, index) => new MGGlobalRankingItem
        {
            Ranking = index + 1,
            Score = place.Points,
            Room = new Web.RoomView { RoomId = place.Room.Id, Name = place.Room.Name, Image = house.AddressOf(place.Room.Cover), MgName = place.Room.ClubName, Country = place.Room.Country },
        })],
    };
}
