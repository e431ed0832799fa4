using Vorna;
using Web;

namespace ChatRoom;

// The club of the room's members.
public sealed partial class RoomLogic
{
    static MemberTeamData Club => MemberTeamLogic.Inst.LogicData;

    public void RequestMemberGroupInfo(Action<RespMemberGroupInfo>? success) =>
        RoomApi.RequestMemberGroupInfo(new ReqMemberGroupInfo { roomId = LogicData.roomId }).Then(success);

    public void RequestMemberRanking(Action<RespMGMemberRanking>? success) =>
        RoomApi.RequestMemberRanking(new ReqMGMemberRanking { roomId = LogicData.roomId }).Then(success);

    /// <summary>The player has seen that his club has reached this level.</summary>
    public void NoticedLevelUp(int level, Action<RespMGNoticedLevelUp>? success) =>
        RoomApi.NoticedLevelUp(new ReqMGNoticedLevelUp { roomId = LogicData.roomId, noticedLevel = level }).Then(success);

    public void RequestMGGlobalRanking(Action<RespMGGlobalRanking>? success, Action? failure = null) =>
        RoomApi.GlobalRoomContribRank(new ReqMGGlobalRanking { roomId = LogicData.roomId }).Then(reply =>
        {
            LogicData.roomGlobalRoomView.ForceValue = new ClientGlobalRoomControl(reply);
            success?.Invoke(reply);
        }).Catch(_ => failure?.Invoke());

    public void RequestRoomTask() =>
        Ask<ReqMgRoomTask, RespMgRoomTask>(RoomApiProtocal.mg_room_task, new ReqMgRoomTask { RoomId = LogicData.roomId }).Then(static reply => Club.roomTaskList.Value = reply.Lists);

    public static void RequestRoomTaskAward(long roomId, int taskType, int stageId, Action<RespMgRoomTaskAward?> callback) =>
        AskForAnywhere<ReqMgRoomTaskAward, RespMgRoomTaskAward>(RoomApiProtocal.mg_room_task_award, new ReqMgRoomTaskAward { RoomId = roomId, TaskType = taskType, StageId = stageId })
            .Then(callback).Catch(_ => callback(null));

    public void RequestPersonalTask() =>
        Ask<ReqRoomPersonalTask, RespRoomPersonalTask>(RoomApiProtocal.MgPersonalTask, new ReqRoomPersonalTask { RoomId = LogicData.roomId }).Then(static reply => Club.taskProgress.Value = reply.Progresses);

    public void RequestRoomMGEvents() =>
        Ask<ReqRoomMGEvents, RespRoomMGEvents>(RoomApiProtocal.mg_room_events, new ReqRoomMGEvents { RoomId = LogicData.roomId }).Then(static reply => Club.roomMGEvents.Value = reply.Events);

    public void RequestRoomMGEventDetail(int id) =>
        Ask<ReqRoomMGEventDetail, RespRoomMGEventDetail>(RoomApiProtocal.mg_room_event_detail, new ReqRoomMGEventDetail { RoomId = LogicData.roomId, Id = id })
            .Then(static reply => Club.roomMGEventDetail.Value = reply);
}
