using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The challenge of a season: points for each game, for one week.</summary>
[Service]
sealed class Challenges(Winnings winnings, PlayerCards cards, RankEnds ends, RankPlans plans, Weeks weeks, Database database, ServerClock clock)
{
    const int PlacesShown = 200;

    /// <summary>The games that count, as the client's pages name them.</summary>
    const string Mode = "1,2";

    RankPlan.ChallengePlan Plan => plans.Current.Challenge;

    public RankSeason? Shown => RankSeason.At(weeks.Now, clock.Now, Plan.Season, Plan.Shown);

    [Hears]
    void Settle(WeekEnded ended) => database.Transaction(() =>
    {
        if (RankSeason.Of(ended.Week, Plan.Season, Plan.Shown) == null)
            return;
        foreach (var (index, (player, _)) in winnings.Best(Ranking.Challenge, ended.Week, Plan.Prizes.Last).Index())
            if (player < Winnings.FirstComputer && Plan.Prizes.Of(index + 1) is { } gifts)
                ends.Keep(player, new RankEnd(Contest.Challenge, ended.Week, index + 1) { Gifts = gifts });
    });

    [Post(VornaSwaggerProtocal.GetActivitySeasonInfo)]
    public ActivitySeasonInfoModel? Info() => Shown is { } season
        ? new() { seasonId = season.Week, mode = Mode, endTimeSpan = season.End.ToUnixTimeSeconds(), showEndTimeSpan = season.ShownUntil.ToUnixTimeSeconds() }
        : null;

    [Post(VornaSwaggerProtocal.GetActivitySeasonRank)]
    public ActivitySeasonRankModel? Places() => Shown is not { } season ? null : new()
    {
        seasonId = season.Week,
        seasonNo = season.Number,
        mode = Mode,
        endTimeSpan = season.End.ToUnixTimeSeconds(),
        showEndTimeSpan = season.ShownUntil.ToUnixTimeSeconds(),
        rankInfos = [.. winnings.Best(Ranking.Challenge, season.Week, PlacesShown).Select((place, index) => Line(cards.Of(place.Player), index + 1, place.Sum)).OfType<ActivitySeasonRankInfoModel>()],
    };

    [Post(VornaSwaggerProtocal.ActivitySeasonRankAccountInfo)]
    public ActivitySeasonRankInfoModel? Own(ApiCall call)
    {
        if (Shown is not { } season)
            return null;
        var (place, points) = winnings.PlaceOf(call.PlayerId, Ranking.Challenge, season.Week);
        return Line(cards.Of(call.PlayerId), place, points);
    }

    static ActivitySeasonRankInfoModel? Line(PlayerShowInfo? card, int place, long points) => card == null ? null : new()
    {
        rankNo = place,
        accountId = card.Idx,
        prettyId = card.prettyId,
        name = card.nikeName,
        levelId = card.Level,
        headerUrl = card.faceUrl,
        dynamicHeader = card.dynamicHeaderUrl,
        avatarFrameId = card.faceId,
        vipId = card.vipLevel2,
        expNum = points,
        nationalityID = card.Country,
        segmentId = card.segData?.segId ?? 0,
        startNum = card.segData?.Star ?? 0,
        nicknameStatus = card.nicknameStatus,
        nobleLevel = card.nobleLevel,
        colorfulNickname = card.useSkinProto?.colorfulNickname ?? 0,
        decoration = card.useSkinProto?.Decoration ?? 0,
        playerInfoTheme = card.useSkinProto?.playerInfoTheme ?? 0,
        homeCoverId = card.useSkinProto?.Cover ?? 0,
    };

    /// <summary>Says once that there was a prize.</summary>
    [Post(VornaSwaggerProtocal.ActivitySeasonRewardReceived)]
    public ActivitySeasonRewardResultModel? TellEnd(ApiCall call) =>
        ends.Take(call.PlayerId, Contest.Challenge, out var got) is { } end ? new() { hasReward = got.Count > 0, rankNo = end.Place, rewardModels = got } : null;
}
