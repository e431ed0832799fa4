using GameHall;
using GameHallV2;
using Vorna;
using Vorna.Promise;
using VornaSwagger;

namespace Game.Proto;

/// <summary>The newer requests of the hall's windows: how each is sent, and what its answer becomes.</summary>
public static partial class GameProto
{
    /// <param name="Request">Sends it, with what the window gives along.</param>
    /// <param name="Convert">Makes the window's value of the answer; nothing of an odd one.</param>
    /// <param name="OutlivesLine">Its answer comes whatever becomes of the line to the hall: it has another one, or is asked again on the next.</param>
    public sealed record Entry(int Id, Action<object?>? Request, Func<object?, object?>? Convert, bool OutlivesLine = false);

    static int OwnId => PlayerData.Inst.id;

    static GameProtoUtilsMgr Matcher => GameProtoUtilsMgr.Inst;

    /// <summary>What coins or diamonds came from and went to.</summary>
    public static readonly Entry GET_UI_DATA_RECORD = Ask<ConsumeRecordRequestV2, ConsumeRecordResponseV2>(3000, MessageTypeV2.ConsumeRecordV2,
        static kind => new ConsumeRecordRequestV2 { Idx = OwnId, consumeRecordType = (ConsumeRecordType)kind! });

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

    public static readonly Entry GET_UI_DATA_SUPERSTAR_REWARDSTAGE = Ask<SupernovaStageInfoRequest, SupernovaStageInfoResponse>(2006, MessageTypeV2.SupernovaStageInfo,
        static _ => new SupernovaStageInfoRequest { Idx = OwnId });

    public static readonly Entry GET_UI_DATA_SUPERSTAR_REWARDSTAGE_REWARD = Say<SupernovaStageRewardRequest, SupernovaStageRewardResponse>(2007, MessageTypeV2.SupernovaStageReward,
        static stage => new SupernovaStageRewardRequest { Idx = OwnId, stageId = (int)stage! });

    public static readonly Entry GET_DATA_TOSS_HISTORY_RECORD = Ask(4000,
        static season => VornaSwaggerApi.PrizeQuizLastResult(new PrizeQuizSeasonParamModel { seasonId = (int)season! }), failureCounts: false);

    /// <summary>The handlers of <see cref="GameProtoHandler"/> bring the answers.</summary>
    static Entry Ask<TRequest, TAnswer>(int id, MessageTypeV2 type, Func<object?, TRequest> request) where TRequest : class where TAnswer : class =>
        new(id, parameter => HallNet.Inst.AskV2(type, request(parameter)), static answer => answer as TAnswer, OutlivesLine: true);

    /// <summary>The same for what changes something.</summary>
    static Entry Say<TRequest, TAnswer>(int id, MessageTypeV2 type, Func<object?, TRequest> request) where TRequest : class where TAnswer : class =>
        new(id, parameter => HallNet.Inst.SendMsgV2(type, request(parameter)), static answer => answer as TAnswer);

    static Entry Ask<T>(int id, Func<object?, Promise<T?>> request, bool failureCounts = true) where T : class => new(id,
        parameter => request(parameter).Then(answer => Matcher.Response(id, 1, answer)).Catch(error =>
        {
            if (failureCounts && error.Message != VornaSwaggerClient.TakenOver)
                Matcher.Response(id, 1, null);
        }),
        static answer => answer as T, OutlivesLine: true);
}
