using Vorna;
using Web;

namespace ChatRoom;

// The club of the room's members.
public sealed partial class RoomLogic
{
    public void RequestMemberGroupInfo(Action<RespMemberGroupInfo>? success) =>
        RoomApi.RequestMemberGroupInfo(new ReqMemberGroupInfo { roomId = LogicData.roomId }).Then(WhileHere(success));

    public void RequestMemberRanking(Action<RespMGMemberRanking>? success) =>
        RoomApi.RequestMemberRanking(new ReqMGMemberRanking { roomId = LogicData.roomId }).Then(WhileHere(success));

    /// <summary>These answers don't say of which room they are.</summary>
    Action<T> WhileHere<T>(Action<T>? success)
    {
        var room = LogicData.roomId;
        return reply =>
        {
            if (room == LogicData.roomId)
                success?.Invoke(reply);
        };
    }

    /// <summary>The player has seen that his club has reached this level.</summary>
    public void NoticedLevelUp(int level, Action<RespMGNoticedLevelUp>? success) =>
        RoomApi.NoticedLevelUp(new ReqMGNoticedLevelUp { roomId = LogicData.roomId, noticedLevel = level }).Then(success);

    public void RequestMGGlobalRanking(Action<RespMGGlobalRanking>? success, Action? failure = null) =>
        RoomApi.GlobalRoomContribRank(new ReqMGGlobalRanking { roomId = LogicData.roomId }).Then(reply =>
        {
            LogicData.roomGlobalRoomView.ForceValue = new ClientGlobalRoomControl(reply);
            success?.Invoke(reply);
        }).Catch(_ => failure?.Invoke());

    public static void RequestRoomTask(long roomId, Action<RespMgRoomTask?> callback) =>
        Ask<ReqMgRoomTask, RespMgRoomTask>(RoomApiProtocal.mg_room_task, new ReqMgRoomTask { RoomId = roomId }).Then(callback).Catch(_ => callback(null));

    public static void RequestRoomTaskAward(long roomId, int taskType, int stageId, Action<RespMgRoomTaskAward?> callback) =>
        Ask<ReqMgRoomTaskAward, RespMgRoomTaskAward>(RoomApiProtocal.mg_room_task_award, new ReqMgRoomTaskAward { RoomId = roomId, TaskType = taskType, StageId = stageId })
            .Then(callback).Catch(_ => callback(null));

    public void RequestPersonalTask() =>
        Ask<ReqRoomPersonalTask, RespRoomPersonalTask>(RoomApiProtocal.MgPersonalTask, new ReqRoomPersonalTask { RoomId = LogicData.roomId }).Then(reply =>
        {
            if (reply.RoomId == LogicData.roomId)
                MemberTeamLogic.Inst.LogicData.taskProgress.Value = reply.Progresses;
        });

    public void RequestRoomMGEvents() =>
        Ask<ReqRoomMGEvents, RespRoomMGEvents>(RoomApiProtocal.mg_room_events, new ReqRoomMGEvents { RoomId = LogicData.roomId }).Then(reply =>
        {
            if (reply.RoomId == LogicData.roomId)
                MemberTeamLogic.Inst.LogicData.roomMGEvents.Value = reply.Events;
        });

    public void RequestRoomMGEventDetail(int id) =>
        Ask<ReqRoomMGEventDetail, RespRoomMGEventDetail>(RoomApiProtocal.mg_room_event_detail, new ReqRoomMGEventDetail { RoomId = LogicData.roomId, Id = id }).Then(reply =>
        {
            if (reply.RoomId == LogicData.roomId)
                MemberTeamLogic.Inst.LogicData.roomMGEventDetail.Value = reply;
        });
}
