using GameHall;
using GameHallV2;
using Net.Message;
using Net.Message.Handle;

namespace Game.Proto;

/// <summary>Hands the answers of the newer requests to whoever waits for them.</summary>
public sealed class GameProtoHandler : IBaseHandler
{
    static void Answer(int id, object reply) => GameProtoUtilsMgr.Inst.Response(id, 1, reply);

    static void Answer(int id, object reply, Common.OperateResult result, Common.ErrorCode reason) =>
        GameProtoUtilsMgr.Inst.Response(id, result == Common.OperateResult.Success ? 1 : (int)reason, reply);

    [HallMessageBody(MessageTypeV2.Vip3ExpireTime, "end of somebody's VIP level")]
    void OnVipInfo(Vip3ExpireTimeResponse reply) => Answer(1002, reply);

    [HallMessageBody(MessageTypeV2.CanGoogleComment, "whether a rating is asked for")]
    void OnCanComment(CanGoogleCommentResponse reply) => Answer(3001, reply);

    [HallMessageBody(MessageTypeV2.GoogleCommentPlayerInfoSet, "state of the rating")]
    void OnCommentState(GoogleCommentPlayerInfoResponse reply) => Answer(3002, reply, reply.Result, reply.Code);

    [HallMessageBody(MessageTypeV2.GoogleComment, "a rating has arrived")]
    void OnComment(GoogleCommentResponse reply) => Answer(3003, reply, reply.Result, reply.Code);

    [HallMessageBody(MessageTypeV2.SupernovaRank, "ranking of the super stars")]
    void OnSuperStars(SupernovaRankResponse reply) => Answer(2005, reply);

    [HallMessageBody(MessageTypeV2.SupernovaStageInfo, "own stage of the super stars")]
    void OnStage(SupernovaStageInfoResponse reply) => Answer(2006, reply);

    [HallMessageBody(MessageTypeV2.SupernovaStageConfig, "stages of the super stars")]
    void OnStages(SupernovaStageRewardConfigResponse reply) => GameProtoUtilsMgr.Inst.ResponseConfig(DynamicConfigFSMgr.SuperStarStages, 1, reply);

    [HallMessageBody(MessageTypeV2.SupernovaStageReward, "prize of a stage")]
    void OnStageReward(SupernovaStageRewardResponse reply)
    {
        var isDone = reply.Result == OperateResult.Success;
        GameProtoUtilsMgr.Inst.Response(2007, isDone ? 1 : (int)reply.Code, isDone ? reply : null);
    }
}
