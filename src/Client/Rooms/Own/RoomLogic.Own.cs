using Enums;
using Vorna;
using Web;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// What the owner of a room changes, and what its pages ask.
public sealed partial class RoomLogic
{
    const int Unchanged = -1, On = 1;
    const string ClearResult = "ClearResult";

    public void RequestRoomTypeInfo(Action<RespRoomTypeInfo>? success = null) => RoomApi.RoomTypeInfo(new ReqRoomTypeInfo()).Then(reply =>
    {
        success?.Invoke(reply);
        LogicData.roomTypeInfo.ForceValue = reply;
    });

    public void RequestRoomExpInfos(Action<RespRoomExpInfo>? success = null) => RoomApi.RoomExpInfo(new ReqRoomExpInfo { RoomIdx = LogicData.roomId }).Then(reply =>
    {
        success?.Invoke(reply);
        LogicData.roomExpInfos.Value = reply;
    });

    public void RequestRoomWageInfo(Action<RespRoomWageInfo>? success = null) => RoomApi.RoomWageInfo(new ReqRoomWageInfo()).Then(reply =>
    {
        success?.Invoke(reply);
        LogicData.roomWageInfo.Value = reply;
    });

    // Members

    public void RequestRoomMembersByPage(int page, Action<int>? done) =>
        RoomApi.RoomMembers(new ReqRoomMemberList { RoomIdx = LogicData.roomId, Page = page }).Then(reply => LogicData.roomMembers.Value?.SetMembers(reply)).Finally(done);

    public static void RequestRoomMemberSearch(long roomId, long memId, Action<RoomMember?> succs, Action fail) =>
        RoomApi.RoomMemberSearch(new ReqRoomMemberSearch { RoomIdx = roomId, MemberUserId = memId }).Then(reply => succs(reply.Member)).Catch(_ => fail());

    /// <param name="type">1 asks for it; 0 asks what has come of it.</param>
    public void ClearMemberList(int type, Action<RespClearRoomMemberList>? success)
    {
        if (type == 0 && LogicData.userModel.Value?.GetUserRole() != UserRoleEnum.Owner)
            return;
        Ask<ReqClearRoomMemberList, RespClearRoomMemberList>(RoomApiProtocal.clear_member_list, new ReqClearRoomMemberList { ReqType = type }).Then(reply =>
        {
            TellCleared(type, reply);
            success?.Invoke(reply);
        });
    }

    static void TellCleared(int type, RespClearRoomMemberList reply)
    {
        const int accepted = 0, running = 1, done = 2;
        if (type == 1 && reply.Status is accepted or running)
        {
            UIHelper.Toast(reply.Status == accepted ? "request_clear" : "eliminating");
            return;
        }
        if (reply.Status != done || type == 0 && PlayerPrefsUtil.IsKeySameDay(ClearResult, Separator))
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData { title = Say("notification"), content = Say("knight_tips2", reply.Count), yes = Say("got_it") });
        if (type == 0)
            PlayerPrefsUtil.SetKeyTime(ClearResult, Separator);
    }

    // Settings

    public static void RequestChangeRoomMode(RoomModeType _mode) => Send(Pck.RoomChangeMode, new ChangeRoomModeReq { Mode = _mode });

    ReqRoomMicManage Right(int opType, ReqRoomMicManage.Op op) => new()
    {
        OpType = opType,
        RoomId = LogicData.roomId,
        op = op,
        MicManage = Unchanged,
        BlacklistManage = Unchanged,
        RoomModeManage = Unchanged,
    };

    /// <summary>So often he has moved the switch of each right.</summary>
    readonly Dictionary<BindProperty<bool>, int> moved = [];

    /// <summary>The switch shows again what holds, unless he has moved it since this was asked: the answer to that is still to come.</summary>
    /// <returns>Takes the answer; without one, what was known holds.</returns>
    Action<bool?> Await(BindProperty<bool> right, int opType)
    {
        var known = moved[right] = moved.GetValueOrDefault(right) + (opType == Writes ? 1 : 0);
        return isOn =>
        {
            right.SilentValue = isOn ?? right.Value;
            if (known == moved[right])
                right.ForceUpdate();
        };
    }

    /// <summary>A player who has moved a switch is told that it didn't help.</summary>
    static void Refuse(Action<bool?> take, int opType)
    {
        take(null);
        if (opType == Writes)
            UIHelper.Toast("room_setting_error");
    }

    /// <param name="opType">0 reads all that admins may do, 1 sets whether they arrange the seats.</param>
    public void RequestRoomMicManage(int opType, int micManager, Action<RespRoomMicManage>? success = null)
    {
        var request = Right(opType, ReqRoomMicManage.Op.MicManage);
        request.MicManage = micManager;
        var take = Await(LogicData.adminMicManage, opType);
        var (takeBlacklist, takeMode) = (Await(LogicData.blacklistManage, Reads), Await(LogicData.adminRoomModeManage, Reads));
        RoomApi.RoomMicManage(request).Then(reply =>
        {
            take(reply.MicManage == On);
            if (opType == Reads)
            {
                takeBlacklist(reply.BlacklistManage == On);
                takeMode(reply.RoomModeManage == On);
            }
            success?.Invoke(reply);
        }).Catch(_ => Refuse(take, opType));
    }

    /// <summary>Whether admins may lock seats and block people. Without an answer what was known holds.</summary>
    public static void RequestRoomMicManage(Action done)
    {
        var room = Inst.LogicData;
        RoomApi.RoomMicManage(new ReqRoomMicManage { OpType = Reads, RoomId = room.roomId }).Then(reply =>
        {
            room.adminMicManage.Value = reply.MicManage == 1;
            room.blacklistManage.Value = reply.BlacklistManage == 1;
            done();
        }).Catch(_ => done());
    }

    /// <param name="opType">0 reads who may change the layout, 1 sets it.</param>
    /// <param name="opCode">1 when admins may.</param>
    public void RequestRoomModeManage(int opType, int opCode, Action<RespRoomMicManage>? success)
    {
        var request = Right(opType, ReqRoomMicManage.Op.RoomMode);
        request.RoomModeManage = opCode;
        var take = Await(LogicData.adminRoomModeManage, opType);
        RoomApi.RoomMicManage(request).Then(reply =>
        {
            take(reply.RoomModeManage == On);
            success?.Invoke(reply);
        }).Catch(_ => Refuse(take, opType));
    }

    public void RequestBlacklistManage(int opType, int opCode, Action<RespRoomMicManage>? success = null)
    {
        var request = Right(opType, ReqRoomMicManage.Op.BlackList);
        request.BlacklistManage = opCode;
        var take = Await(LogicData.blacklistManage, opType);
        RoomApi.RoomMicManage(request).Then(reply =>
        {
            take(reply.BlacklistManage == On);
            success?.Invoke(reply);
        }).Catch(_ => Refuse(take, opType));
    }

    /// <summary>Names the club of the room's members. When it can't have that name, the player is told why.</summary>
    public static void UpdateClubName(string name, Action<RespMgNameUpdate>? success) =>
        RoomClient.CreatePromise<ReqMgNameUpdate, RespMgNameUpdate>(new ReqMgNameUpdate { Name = name }, RoomDefine.RoomApiUrl, RoomApiProtocal.MgNameUpdate)
            .Then(success).Catch(x =>
            {
                var told = Util.CRRoomErrorCode(x) switch { 10013 => "club_error1", 10026 => "club_error4", 10027 => "club_error3", 10029 => "club_error2", _ => "" };
                if (told.Length > 0)
                    UIHelper.Toast(told);
            });

    /// <summary>The first page replaces what is known; otherwise the next one follows.</summary>
    public void RequestKickList(long roomId, int page, Action<int> done)
    {
        if (page == 1)
            LogicData.currentPage = 1;
        var wanted = page == 1 ? 1 : LogicData.currentPage + 1;
        RoomClient.CreatePromise<ReqKickRecord, RespKickRecord>(new ReqKickRecord { RoomId = roomId, Page = wanted }, RoomDefine.RoomApiUrl, RoomApiProtocal.KickRecord).Then(reply =>
        {
            if (wanted != 1 && wanted != LogicData.currentPage + 1)
                return;
            if (wanted == 1)
                LogicData.kickRecs.Clear();
            LogicData.kickRecs.AddRange(reply.Lists.Without(LogicData.kickRecs, static kick => (kick.Kicked.UserId, kick.KickedTs)));
            if (reply.Lists.Count > 0)
                LogicData.currentPage = wanted;
        }).Finally(done);
    }

    public void RequestBlacklistAdd(long user_id, Action<RespBlacklistAdd>? success) =>
        Ask<ReqBlacklistAdd, RespBlacklistAdd>(RoomApiProtocal.black_list_add, new ReqBlacklistAdd { UserId = user_id, RoomId = LogicData.roomId }).Then(reply => success?.Invoke(reply));
}
