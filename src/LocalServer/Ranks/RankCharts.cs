using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The way to the rankings: which there are now, with the first three of each.</summary>
sealed class RankCharts(Winnings winnings, LeagueBook leagues, PlayerCards cards, SuperStars stars, Challenges challenges)
{
    /// <summary>The client's numbers of the rankings. It fills that of friends itself.</summary>
    const int World = 1, Friends = 2, Legends = 3, Throws = 5, Super = 6, Challenge = 7;

    const int First = 3, LegendsShown = 100;

    [Post(VornaSwaggerProtocal.GetRankChartModels)]
    public List<RankChartResultModel> List()
    {
        List<RankChartResultModel> all =
        [
            Chart(World, winnings.Best(Ranking.All, winnings.Week, First).Select(static place => place.Player)),
            Chart(Friends, []),
            Chart(Legends, leagues.Legends(First).Select(static place => place.Player)),
            Chart(Throws, winnings.Best(Ranking.Throws, winnings.Week, First).Select(static place => place.Player)),
        ];
        if (stars.Shown is { } star)
            all.Add(Chart(Super, winnings.Best(Ranking.Experience, star.Week, First).Select(static place => place.Player), star.ShownUntil));
        if (challenges.Shown is { } challenge)
            all.Add(Chart(Challenge, winnings.Best(Ranking.Challenge, challenge.Week, First).Select(static place => place.Player), challenge.ShownUntil));
        return all;
    }

    RankChartResultModel Chart(int id, IEnumerable<int> first, DateTimeOffset? end = null) => new()
    {
        rankId = id,
        rankOrderIndex = id,
        isLimit = end != null,
        showEndTimeSpan = end?.ToUnixTimeSeconds() ?? 0,
        rankModels = Lines(cards.Of(first)),
    };

    internal static List<RankChartAccountModel> Lines(IEnumerable<PlayerShowInfo> first) =>
    [
        .. first.Select(static (card, place) => new RankChartAccountModel
        {
            accountId = card.Idx,
            name = card.nikeName,
            headerUrl = card.faceUrl,
            dynamicHeader = card.dynamicHeaderUrl,
            avatarFrameId = card.faceId,
            vipId = card.vipLevel2,
            rankNo = place + 1,
            nicknameStatus = card.nicknameStatus,
            nobleLevel = card.nobleLevel,
            colorfulNickname = card.useSkinProto?.colorfulNickname ?? 0,
        }),
    ];

    /// <summary>Whoever asks is in it in any case, with the place 0 when he is not among them.</summary>
    [Post(VornaSwaggerProtocal.GetLegendList)]
    public List<LegendInfoModel> TellLegends(ApiCall call)
    {
        var best = leagues.Legends(LegendsShown);
        var list = best.Select((place, index) => Line(cards.Of(place.Player), index + 1, place.Stars)).OfType<LegendInfoModel>().ToList();
        if (!best.Exists(place => place.Player == call.PlayerId) && Line(cards.Of(call.PlayerId), 0, leagues.Of(call.PlayerId).Stars) is { } own)
            list.Add(own);
        return list;
    }

    static LegendInfoModel? Line(PlayerShowInfo? card, int place, int stars) => card == null ? null : new()
    {
        rank = place,
        accountId = card.Idx,
        prettyId = card.prettyId,
        name = card.nikeName,
        avatar = card.faceUrl,
        dynamicHeader = card.dynamicHeaderUrl,
        avatarFrameId = card.faceId,
        startNum = stars,
        vipId = card.vipLevel2,
        levelId = card.Level,
        currentSegmentId = card.segData?.segId ?? 0,
        nationalityID = card.Country,
        sex = card.Sex,
        signature = card.Signature,
        constellationType = (int)card.constellationType,
        nicknameStatus = card.nicknameStatus,
        nobleLevel = card.nobleLevel,
        colorfulNickname = card.useSkinProto?.colorfulNickname ?? 0,
        decoration = card.useSkinProto?.Decoration ?? 0,
        playerInfoTheme = card.useSkinProto?.playerInfoTheme ?? 0,
        homeCoverId = card.useSkinProto?.Cover ?? 0,
    };
}
