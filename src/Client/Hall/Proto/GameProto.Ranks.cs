using System.Globalization;
using System.Text.Json.Nodes;
using GameHall;
using Vorna;
using VornaSwagger;

namespace Game.Proto;

// Who is first.
public static partial class GameProto
{
    const int MostFriends = 100, MostLeagueStars = 100, FriendsBoard = 2, ShownFriends = 3;

    public static readonly Entry GET_UI_DATA_SUPERSTAR = Ask<SupernovaRankRequest, SupernovaRankResponse>(2005, MessageTypeV2.SupernovaRank,
        static _ => new SupernovaRankRequest { Idx = OwnId }) with
    { Convert = static answer => RankSuperStars((answer as SupernovaRankResponse)?.supernovaRankItems) };

    public static readonly Entry GET_UI_DATA_RANKENTER = Ask(2000,
        static _ => VornaSwaggerApi.GetRankChartModels(new RankChartOrderParamModel { version = GameConfigs.InsideVersion })) with
    { Convert = AddFriends };

    /// <summary>The answers of this one and the next come in pieces, which <see cref="RankHandler"/> puts together.</summary>
    public static readonly Entry GET_UI_DATA_GLOBAL = new(2001, static _ => HallNet.Inst.OnGlobalRankRequest(), static answer =>
    {
        if (answer is not (GlobalRankResponseV3 reply, List<RankItem> items))
            return null;
        (PlayerData.Inst.m_globalRank, PlayerData.Inst.globalWinMoney) = (reply.myRank, reply.winMoney);
        return (reply.seasonEndTime, reply.nextSeasonBeginTime, reply.lastHead3?.Players, items);
    }, OutlivesLine: true);

    public static readonly Entry GET_UI_DATA_ZUZIRAZE = new(2002, static _ => HallNet.Inst.OnZuzIrazeRankRequest(), static answer =>
    {
        if (answer is not (PropRankResponse reply, List<RankItem> items))
            return null;
        (PlayerData.Inst.m_myPropRank, PlayerData.Inst.m_propWinMoney) = (reply.myRank, reply.winMoney);
        return (reply.seasonEndTime, reply.nextSeasonBeginTime, reply.lastHead3?.Players, items);
    }, OutlivesLine: true);

    public static readonly Entry GET_UI_DATA_LEAGUESTAR = new(2003, static _ => PlazaHttpRequest.Inst.GetLeagueStarList(), static answer => RankLeagueStars(answer as JsonObject), OutlivesLine: true);

    /// <summary>The friends are known, so it answers at once.</summary>
    public static readonly Entry GET_UI_DATA_FRIEND = new(2004, static _ => Matcher.Response(2004, 1, true), static isKnown => isKnown is true ? RankFriends() : null);

    public static readonly Entry GET_UI_DATA_ACTIVITY = Ask(2009, static _ => VornaSwaggerApi.GetActivitySeasonRank()) with { Convert = RankSeason };

    public static readonly Entry GET_UI_DATA_ACTIVITY_INFO = Ask(2010, static _ => VornaSwaggerApi.GetActivitySeasonInfo());

    public static readonly Entry GET_UI_DATA_ACTIVITY_REWARD_INFO = Ask(2011, static _ => VornaSwaggerApi.ActivitySeasonRewardReceived());

    public static readonly Entry GET_UI_DATA_ACTIVITY_PLAYER_INFO = Ask(2012, static _ => VornaSwaggerApi.ActivitySeasonRankAccountInfo());

    /// <summary>The richest first, and of equals the older account.</summary>
    static IEnumerable<PlayerShowInfo> FriendsAndSelf() => GameData.Inst.friendList.gameFriends
        .Concat(new[] { PlayerData.Inst.m_playershowInfo }.OfType<PlayerShowInfo>())
        .OrderByDescending(static player => player.winMoney).ThenBy(static player => player.Idx);

    static List<RankItem> RankFriends()
    {
        var all = FriendsAndSelf().Take(MostFriends).Select(static (player, place) => new RankItem { Player = player, Rank = place + 1, winMoneyNew = player.winMoney }).ToList();
        PlayerData.Inst.m_friendRank = all.Find(static item => item.Player.Idx == OwnId)?.Rank ?? 0;
        return all;
    }

    static object? AddFriends(object? answer)
    {
        var boards = answer as List<RankChartResultModel>;
        if (boards?.Find(static board => board.rankId == FriendsBoard) is not { } friends)
            return boards;
        (friends.rankModels ??= []).AddRange(FriendsAndSelf().Take(ShownFriends).Select(static (player, place) => new RankChartAccountModel
        {
            accountId = player.Idx,
            name = player.nikeName,
            headerUrl = player.faceUrl,
            dynamicHeader = player.dynamicHeaderUrl,
            avatarFrameId = player.faceId,
            vipId = player.Viplevel,
            rankNo = place + 1,
            nicknameStatus = player.nicknameStatus,
            nobleLevel = player.nobleLevel,
            colorfulNickname = player.useSkinProto?.colorfulNickname ?? 0,
        }));
        return boards;
    }

    static object? RankSeason(object? answer)
    {
        if (answer is not ActivitySeasonRankModel season)
            return null;
        if (season.rankInfos?.Find(static player => player.accountId == OwnId) is { } own)
            (PlayerData.Inst.m_activityRank, PlayerData.Inst.m_activityWinMoney) = (own.rankNo, own.expNum);
        var items = (season.rankInfos ?? []).OrderBy(static player => player.rankNo).Select(static player => new RankItem
        {
            Rank = player.rankNo,
            winMoneyNew = player.expNum,
            Player = new PlayerShowInfo
            {
                Idx = (int)player.accountId,
                nikeName = player.name,
                faceId = player.avatarFrameId,
                faceUrl = player.headerUrl,
                dynamicHeaderUrl = player.dynamicHeader,
                Country = Math.Max(1, player.nationalityID),
                prettyId = player.prettyId,
                Level = player.levelId,
                vipLevel2 = player.vipId,
                segData = new SegData { segId = player.segmentId, Star = player.startNum },
                nicknameStatus = player.nicknameStatus,
                nobleLevel = player.nobleLevel,
                useSkinProto = new()
                {
                    colorfulNickname = player.colorfulNickname,
                    Decoration = player.decoration,
                    playerInfoTheme = player.playerInfoTheme,
                    Cover = player.homeCoverId,
                },
            },
        }).ToList();
        return ((int)season.endTimeSpan, (int)season.showEndTimeSpan, items, season.seasonId, season.mode, season.seasonNo);
    }

    /// <summary>Without the player himself when he is not among the first hundred.</summary>
    static List<RankItem>? RankLeagueStars(JsonObject? answer)
    {
        if (answer == null)
            return null;
        var all = (answer["data"] as JsonArray ?? []).OfType<JsonObject>().Select(static star => new RankItem
        {
            Player = HallManager.SetPlayerShowInfo(star),
            Rank = (int)Number(star, "rank"),
            winMoneyNew = Number(star, "startNum"),
        }).ToList();
        PlayerData.Inst.m_leagueStarRank = all.Find(static item => item.Player.Idx == OwnId)?.Rank ?? 0;
        all.RemoveAll(static item => item.Player.Idx == OwnId && item.Rank is < 1 or > MostLeagueStars);
        return all;
    }

    static long Number(JsonObject card, string name) => long.TryParse(card[name]?.ToString(), CultureInfo.InvariantCulture, out var number) ? number : 0;

    static List<RankItem>? RankSuperStars(List<SupernovaRankItem>? stars)
    {
        if (stars == null)
            return null;
        PlayerData.Inst.m_supernovaRank = stars.FindIndex(static star => star.accountId == OwnId) + 1;
        return [.. stars.Select(static (star, place) => new RankItem
        {
            Rank = place + 1,
            winMoneyNew = star.totalExpValue,
            Player = new PlayerShowInfo
            {
                Idx = star.accountId,
                faceId = star.faceId,
                prettyId = (int)star.prettyId,
                faceUrl = star.faceUrl,
                gifUrl = star.gifUrl,
                nikeName = star.nikeName,
                vipLevel2 = star.vipLevel2,
                winMoney = star.totalExpValue,
                Country = star.nationalityID,
                Level = star.supernovaRobotFakeInfo?.fakeLevel ?? 0,
                nicknameStatus = star.nicknameStatus,
                nobleLevel = star.nobleLevel,
                dynamicHeaderUrl = star.dynamicHeaderUrl,
                segData = star.segData,
                useSkinProto = star.useSkinProto,
            },
        })];
    }
}
