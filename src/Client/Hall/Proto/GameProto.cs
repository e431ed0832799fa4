using GameHall;
using GameHallV2;
using Vorna;
using Vorna.Promise;
using VornaSwagger;

namespace Game.Proto;

/// <summary>The newer requests of the hall's windows: how each is sent, and what its answer becomes.</summary>
public static class GameProto
{
    const int MostFriends = 100, FriendsBoard = 2, ShownFriends = 3;

    /// <param name="Request">Sends it, with what the window gives along.</param>
    /// <param name="Convert">Makes the window's value of the answer; nothing of an odd one.</param>
    public readonly record struct Entry(int Id, Action<object?>? Request, Func<object?, object?>? Convert);

    static int OwnId => PlayerData.Inst.id;

    static GameProtoUtilsMgr Matcher => GameProtoUtilsMgr.Inst;

    public static readonly Entry GET_UI_DATA_PLAYER_VIP_INFO = Ask<Vip3ExpireTimeRequest, Vip3ExpireTimeResponse>(1002, MessageTypeV2.Vip3ExpireTime,
        static player => new Vip3ExpireTimeRequest { Idx = (int)player! });

    public static readonly Entry GET_UI_DATA_REVIEW = Ask<CanGoogleCommentRequest, CanGoogleCommentResponse>(3001, MessageTypeV2.CanGoogleComment,
        static kind => new CanGoogleCommentRequest { Idx = OwnId, googleCommentType = (GoogleCommentType)kind! });

    public static readonly Entry GET_DATA_REVIEW_STATE = Ask<GoogleCommentPlayerInfoSetRequest, GoogleCommentPlayerInfoResponse>(3002, MessageTypeV2.GoogleCommentPlayerInfoSet,
        static state => new GoogleCommentPlayerInfoSetRequest { Idx = OwnId, googleCommentState = (int)state! });

    public static readonly Entry GET_DATA_REVIEW_COMMENT = Ask<GoogleCommentRequest, GoogleCommentResponse>(3003, MessageTypeV2.GoogleComment, static words =>
    {
        var (tags, text) = ((int[], string))words!;
        return new GoogleCommentRequest { Idx = OwnId, commentTags = tags, commentText = text };
    });

    public static readonly Entry GET_UI_DATA_SUPERSTAR = Ask<SupernovaRankRequest, SupernovaRankResponse>(2005, MessageTypeV2.SupernovaRank,
        static _ => new SupernovaRankRequest { Idx = OwnId }) with
    { Convert = static answer => (answer as SupernovaRankResponse)?.supernovaRankItems };

    public static readonly Entry GET_UI_DATA_SUPERSTAR_REWARDSTAGE = Ask<SupernovaStageInfoRequest, SupernovaStageInfoResponse>(2006, MessageTypeV2.SupernovaStageInfo,
        static _ => new SupernovaStageInfoRequest { Idx = OwnId });

    public static readonly Entry GET_UI_DATA_SUPERSTAR_REWARDSTAGE_REWARD = Ask<SupernovaStageRewardRequest, SupernovaStageRewardResponse>(2007, MessageTypeV2.SupernovaStageReward,
        static stage => new SupernovaStageRewardRequest { Idx = OwnId, stageId = (int)stage! });

    public static readonly Entry GET_DATA_TOSS_HISTORY_RECORD = Ask(4000,
        static season => VornaSwaggerApi.PrizeQuizLastResult(new PrizeQuizSeasonParamModel { seasonId = (int)season! }), failureCounts: false);

    public static readonly Entry GET_UI_DATA_RANKENTER = Ask(2000,
        static _ => VornaSwaggerApi.GetRankChartModels(new RankChartOrderParamModel { version = GameConfigs.InsideVersion })) with
    { Convert = AddFriends };

    public static readonly Entry GET_UI_DATA_LEAGUESTAR = new(2003, static _ => PlazaHttpRequest.Inst.GetLeagueStarList(), static answer => answer);

    /// <summary>The friends are known, so it answers at once.</summary>
    public static readonly Entry GET_UI_DATA_FRIEND = new(2004, static _ => Matcher.Response(2004, 1, true), static isKnown => isKnown is true ? RankFriends() : null);

    public static readonly Entry GET_UI_DATA_ACTIVITY = Ask(2009, static _ => VornaSwaggerApi.GetActivitySeasonRank()) with { Convert = RankSeason };

    public static readonly Entry GET_UI_DATA_ACTIVITY_INFO = Ask(2010, static _ => VornaSwaggerApi.GetActivitySeasonInfo());

    public static readonly Entry GET_UI_DATA_ACTIVITY_REWARD_INFO = Ask(2011, static _ => VornaSwaggerApi.ActivitySeasonRewardReceived());

    public static readonly Entry GET_UI_DATA_ACTIVITY_PLAYER_INFO = Ask(2012, static _ => VornaSwaggerApi.ActivitySeasonRankAccountInfo());

    /// <summary>The handlers of <see cref="GameProtoHandler"/> bring the answers.</summary>
    static Entry Ask<TRequest, TAnswer>(int id, MessageTypeV2 type, Func<object?, TRequest> request) where TRequest : class where TAnswer : class =>
        new(id, parameter => HallNet.Inst.SendMsgV2(type, request(parameter)), static answer => answer as TAnswer);

    static Entry Ask<T>(int id, Func<object?, Promise<T?>> request, bool failureCounts = true) where T : class => new(id,
        parameter => request(parameter).Then(answer => Matcher.Response(id, 1, answer)).Catch(_ =>
        {
            if (failureCounts)
                Matcher.Response(id, 1, null);
        }),
        static answer => answer as T);

    // Rankings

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
                nicknameStatus = player.nicknameStatus,
                nobleLevel = player.nobleLevel,
            },
        }).ToList();
        return ((int)season.endTimeSpan, (int)season.showEndTimeSpan, items, season.seasonId, season.mode, season.seasonNo);
    }
}
