using System.Text.Json;
using VornaSwagger;

namespace Vorna.LocalServer.Travel;

/// <summary>All travellers by their stars.</summary>
sealed class StarRanks(Rivals rivals, GuestTravellers guests, Championships championships, PlayerCards cards, Friendships friendships, Database database, ServerClock clock)
{
    const int World = 1, Friends = 2, Group = 3, First = 3, Shown = 1000;

    static readonly TimeSpan looksAgain = TimeSpan.FromSeconds(20);

    (TimeSpan Until, List<(int Player, int Stars)> Places) known;

    /// <summary>Everybody who has some. Of two with as many the one who had them first is ahead.</summary>
    List<(int Player, int Stars)> Everybody()
    {
        if (known.Places == null || clock.Elapsed > known.Until)
            known = (clock.Elapsed + looksAgain,
            [
                .. database.Read($"""
                    SELECT player, count, (SELECT max(time) FROM goods_changes WHERE player = goods.player AND kind = {GoodsKind.TravelStars})
                    FROM goods WHERE kind = {GoodsKind.TravelStars} AND player IN (SELECT player FROM travellers)
                    """, static row => (Player: row.GetInt32(0), Stars: row.GetInt32(1), Since: row.GetInt64(2)))
                    .Concat(ComputerPlayers.Everybody.Where(guests.IsOnTheRoad).Select(guest => (Player: guest, Stars: guests.StarsOf(guest), Since: long.MaxValue)))
                    .OrderByDescending(static place => place.Stars).ThenBy(static place => place.Since).Select(static place => (place.Player, place.Stars)),
            ]);
        return known.Places!;
    }

    [Post(VornaSwaggerProtocal.GetTravelFunRankModels)]
    public List<RankChartResultModel> List(RankChartOrderParamModel request, ApiCall call) =>
    [
        Chart(World, Everybody().Take(First).Select(static place => place.Player)),
        Chart(Friends, FriendsOf(call.PlayerId).Take(First).Select(static place => place.Player)),
        Chart(Group, championships.FirstOf(call.PlayerId, First)),
    ];

    RankChartResultModel Chart(int id, IEnumerable<int> first) => new() { rankId = id, rankOrderIndex = id, rankModels = RankCharts.Lines(cards.Of(first)) };

    /// <summary>Friends who travel, and whoever asks.</summary>
    IEnumerable<(int Player, int Stars)> FriendsOf(int player) => friendships.FriendsOf(player).Append(player).Select(rivals.Find).OfType<Rival>()
        .Select(static rival => (Player: rival.Id, rival.Stars)).OrderByDescending(static place => place.Stars).ThenBy(static place => place.Player);

    [Post(VornaSwaggerProtocal.GetTravelFunFriendRank)]
    public List<TravelFunRankInfoModel> TellFriends(ApiCall call) => [.. FriendsOf(call.PlayerId).Select((place, index) => Line(place.Player, index + 1, place.Stars)).OfType<TravelFunRankInfoModel>()];

    [Post(VornaSwaggerProtocal.GetTravelFunGlobalRank)]
    public TravelFunGlobalRankInfoModel TellWorld(ApiCall call)
    {
        var own = TellOwn(call);
        var list = Everybody().Take(Shown).Select((place, index) => Line(place.Player, index + 1, place.Stars)).OfType<TravelFunRankInfoModel>().ToList();
        // The client looks for him there.
        if (own is { rankNo: 0 or > Shown })
            list.Add(own);
        return new() { rankData = Convert.ToBase64String(Messages.Pack(JsonSerializer.SerializeToUtf8Bytes(list, ApiRouter.Json))), accountInfo = own };
    }

    [Post(VornaSwaggerProtocal.GetTravelFunRankAccountInfo)]
    public TravelFunRankInfoModel? TellOwn(ApiCall call)
    {
        var place = Everybody().FindIndex(place => place.Player == call.PlayerId);
        // Whoever has no star yet comes after all who have one.
        return Line(call.PlayerId, place < 0 ? Math.Max(Shown, Everybody().Count) + 1 : place + 1, place < 0 ? 0 : Everybody()[place].Stars);
    }

    TravelFunRankInfoModel? Line(int player, int place, int stars) => cards.AtTable(player) is not { } person ? null : new()
    {
        rankNo = place,
        accountId = person.Id,
        prettyId = person.Id,
        name = person.Name,
        levelId = person.Level,
        headerUrl = person.FaceUrl,
        avatarFrameId = person.Look.Frame,
        vipId = person.VipLevel,
        nicknameStatus = person.Look.NameStatus,
        nationalityID = person.Country,
        starNum = stars,
    };
}
