using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Who is in the room, who runs it, and what he changes.</summary>
public sealed class RoomOperateHandler : IBaseHandler
{
    static RoomData Room => RoomLogic.Inst.LogicData;

    // People

    [RoomMessageBody(Pck.RoomLoadList)]
    void OnLoadUserList(LoadUserListRes res)
    {
        if (RoomToast.IsDone(res.Code))
            Room.OnLoadUserListResponse(res);
        EventManager.Inst.OnlineUserLoadMore.Invoke(res.Code == (int)Code.Succ, Room.userOnlineList.Value!);
    }

    [RoomMessageBody(Pck.RoomRefreshList)]
    void OnRefreshUserList(RefreshUserListRes res)
    {
        if (RoomToast.IsDone(res.Code))
            Room.OnRefreshUserListResponse(res.LType, res.Users, res.Online, res.DeckCnt);
        EventManager.Inst.OnlineUserRefresh.Invoke(res.Code == (int)Code.Succ, Room.userOnlineList.Value!);
    }

    [RoomMessageBody(Pck.RoomNoticeLogin)]
    void OnNoticeUserLog(NoticeUserLog notice) => Room.OnNoticeUserLog(notice);

    [RoomAnswer(Pck.RoomSilence)]
    void OnRoomUserSlience(RoomUserSilenceRes res) => Room.SetSilenced(res.userId, res.Enable);

    [RoomMessageBody(Pck.RoomNoticeSilence)]
    void OnNoticeRoomUserSlience(NotifyRoomUserSilence notice) => Room.OnNoticeRoomUserSlience(notice);

    [RoomAnswer(Pck.RoomKick)]
    void OnRoomKick(RoomUserKickRes res)
    {
        Room.OnRoomKick(res.userId);
        EventManager.Inst.RoomKick.Invoke();
        if (res.isLimit)
            BlacklistLogic.OnFull();
        else if (res.Ban)
            BlacklistLogic.Inst.OnBlocked();
    }

    [RoomMessageBody(Pck.RoomNoticeKick)]
    void OnNoticeRoomKick(NotifyRoomUserKick notice) => Room.OnNoticeRoomKick(notice);

    // Roles

    /// <summary>An answer to somebody who runs the room.</summary>
    static void Managed(Action apply)
    {
        apply();
        UIHelper.Toast("cr_operatesuc");
    }

    [RoomAnswer(Pck.RoomManagerDown)]
    void OnRoomManagerDown(RoomManagerDownRes res) => Managed(() => Room.OnRoomManagerDown(res.userId));

    [RoomMessageBody(Pck.RoomNoticeManagerDown)]
    void OnNoticeManagerDown(NotifyRoomManagerDown notice) => Room.OnRoomManagerDown(notice.userId);

    [RoomAnswer(Pck.RoomManagerRemove)]
    void OnRoomManagerRemove(RoomManagerRemoveRes res) => Managed(() => Room.OnRoomMemberRemove(res.userId));

    [RoomMessageBody(Pck.RoomNoticeManagerRemove)]
    void OnNoticeManagerRemove(NotifyRoomManagerRemove notice) => Room.OnRoomMemberRemove(notice.userId);

    [RoomAnswer(Pck.RoomMemberUp)]
    void OnRoomMemberUp(RoomMemberUpRes res) => Managed(() => Room.OnRoomMemberUp(new ClientUserTinyModel(res.User)));

    [RoomMessageBody(Pck.RoomNoticeMemberUp)]
    void OnNoticeRoomMemberUp(NotifyRoomMemberUp notice) => Room.OnRoomMemberUp(new ClientUserTinyModel(notice.User));

    [RoomAnswer(Pck.RoomMemberInvite)]
    void OnRoomMemberInvite(RoomMemberInviteRes res) => UIHelper.Toast("cr_inviteseatsent");

    [RoomMessageBody(Pck.RoomNoticeMemberInvite)]
    void OnNoticeMemberInvite(NotifyRoomMemberInvite notice) => Room.OnNoticeMemberInvite(notice.User);

    [RoomAnswer(Pck.RoomMemberRemove)]
    void OnRoomMemberRemove(RoomMemberRemoveRes res) => Managed(() => Room.OnRoomMemberRemove(res.userId));

    [RoomMessageBody(Pck.RoomNoticeMemberRemove)]
    void OnNoticeRoomMemberRemove(NotifyRoomMemberRemove notice) => Room.OnRoomMemberRemove(notice.userId);

    [RoomAnswer(Pck.RoomJoin)]
    void OnRoomJoin(RoomMemberJoinRes res)
    {
        Room.OnRoomJoin(res);
        EventManager.Inst.OnRoomJoin.Invoke();
    }

    [RoomMessageBody(Pck.RoomNoticeJoin)]
    void OnNoticeRoomJoin(NotifyRoomMemberJoin notice) => Room.OnNoticeRoomJoin(notice.User);

    [RoomMessageBody(Pck.RoomUnjoin)]
    void OnRoomUnJoin(RoomMemberUnJoinRes res)
    {
        if (RoomToast.IsDone(res.Code))
            Room.OnRoomUnJoin(res.unFollowed);
        EventManager.Inst.OnCrTagEdit.Invoke(res.Code == (int)Code.Succ);
    }

    [RoomMessageBody(Pck.RoomNoticeUnjoin)]
    void OnNoticeRoomUnJoin(NotifyRoomMemberUnJoin notice) => Room.OnNoticeRoomUnJoin(notice.User);

    // The room itself

    [RoomMessageBody(Pck.RoomRoomNotice)]
    void OnChangeRoomNotice(ChangeRoomNoticeRes res)
    {
        if (RoomToast.IsDone(res.Code))
            Room.OnChangeRoomNotice(res.Context);
        EventManager.Inst.OnCrInfoEdit.Invoke(res.Code == (int)Code.Succ, null!);
    }

    [RoomMessageBody(Pck.RoomNoticeRoomNotice)]
    void OnNoticeRoomNotice(NotifyRoomNotice notice) => Room.OnChangeRoomNotice(notice.Context);

    [RoomMessageBody(Pck.RoomNoticeRoominfo)]
    void OnNoticeRoomInfoChange(NotifyRoomInfoChange notice)
    {
        if (notice.roomId == Room.roomId)
            Room.OnNoticeRoomInfoChange(notice);
    }

    [RoomAnswer(Pck.RoomRoomDues)]
    void OnChangeRoomDues(ChangeRoomDuesRes res) => Room.OnChangeRoomDues(res.Dues);

    [RoomMessageBody(Pck.RoomNoticeRoomDues)]
    void OnNoticeRoomDues(NotifyChangeRoomDues notice) => Room.OnChangeRoomDues(notice.Dues);

    [RoomMessageBody(Pck.RoomChangeMode)]
    void OnChangeMode(ChangeRoomModeRes res)
    {
        switch ((Code)res.Code)
        {
            case Code.Changed:
                break;
            case Code.ChangeModeLimit:
                UIHelper.Toast("roommode");
                break;
            case var code when RoomToast.IsDone((int)code):
                var type = (RoomMicType)res.Mode;
                if (type == RoomMicType.Rebroadcast)
                    RoomLogic.Inst.RequestGameLiveCmd(Web.GameLiveCMD.LiveNext, 0, 0);
                RoomMicLogic.Inst.LogicData.SetRoomMicType(type, false);
                break;
        }
    }

    [RoomMessageBody(Pck.RoomNoticeChangeMode)]
    void OnNoticeChangeMode(NotifyChangeRoomMode notice) => RoomMicLogic.Inst.LogicData.SetRoomMicType((RoomMicType)notice.Mode, false);

    [RoomMessageBody(Pck.RoomGoto)]
    void OnJumpRoom(JumpRoomRes res)
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        // Whoever wanted to go on just as his line came back has asked twice, and is there.
        if (Room.nextRoom == 0 && res.Code == (int)Code.Succ && res.Room.Roomid == Room.roomId)
            return;
        Room.nextRoom = 0;
        // Whoever was sent out of the last room meanwhile has no screen for the next one.
        if (res.Code == (int)Code.Succ && Room.roomId == 0)
            RoomNet.Inst.SendMsg(Pck.RoomLogout, new LogOutReq());
        else if (res.Code == (int)Code.Succ)
        {
            UIHelper.CloseWays();
            Room.OnJumpRoom(res);
            UIManager.Inst.BringBack(UIDataMgr.UIChatRoom);
        }
        else
        {
            RoomMessageLogic.Inst.SayAgain();
            if (res.banNotice != null)
                RoomMessageData.OnNoticeRoomBanSimple(res.banNotice);
            else
                RoomToast.ShowRoomToast(res.Code);
        }
    }

    [RoomMessageBody(Pck.ROOMNOTICECrowdGiftPopup)]
    static void OnNotifyCrowdFundGiftPopupWind(NotifyCrowdFundGiftPopupWind notice) => CrowdFundingLogic.Inst.UpdateItem(notice.Ball);

    [RoomAnswer(Pck.RoomRenewChannelToken)]
    void OnRenewChannelToken(RenewChannelKeyRes res) => Room.OnRenewChannelToken(res.channelKey);

    [RoomAnswer(Pck.RoomChangeAppStatus)]
    static void OnRoomChangeAppStatus(ChangeAppStatusRes res)
    {
    }

    [RoomMessageBody(Pck.RoomNoticeChangeAppStatus)]
    static void OnNotifyChangeAppStatus(NotifyAppStatus notice) => RoomMicLogic.Inst.LogicData.GetUserModelByUid(notice.Uid)?.SetBackend(!notice.Active);
}
