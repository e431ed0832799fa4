using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Tables and bingo rooms that VIP players host.</summary>
public sealed class VipHandler : IBaseHandler
{
    /// <summary>Everybody is there, and the game begins.</summary>
    [HallMessageBody(Command.VipRoomStart, "a VIP table begins")]
    void OnVipRoomStartResponse(VipRoomStartResponse reply)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIPrivilege);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIStoreNew);
        var hall = HallData.Inst;
        (hall.myVipRoomInfo, hall.myVipBingoRoomInfo) = (null, null);
        HallNet.StartVipGameConnect(reply);
    }

    [HallMessageBody(Command.VipRoomInvite, "invitation to a VIP table")]
    void OnVipRoomInviteResponse(VipRoomInviteResponse reply)
    {
        if (reply is not { Result: OperateResult.Success, Player: { } host } || ChatMsgManager.Inst.CanNotShowInvite(host.Idx)
            || reply.inviteIdx != PlayerData.Inst.id || !HallNet.Inst.CanShowInvite())
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInvite, new InviteData(host.Idx, host, null, (GameID)reply.gameId, reply.gameType, InviteType.VIP, "", null, reply.Degree)
        {
            gamePay = reply.gamePay,
            undo = reply.Undo,
            block = reply.Block,
        });
    }

    [HallMessageBody(Command.VipRoomInviteList, "who may come to a VIP table")]
    void OnVipRoomInviteListResponse(VipRoomInviteListResponse reply)
    {
        GameData.Inst.friendList.UpdateVipFriends(reply.vip2InviteMemberIdxs);
        EventManager.Inst.OnFriend.Invoke();
    }
}
