using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// Who runs the room, who belongs to it, and who was sent out.
public sealed partial class RoomData
{
    readonly Dictionary<long, UserRoleEnum> userRolePool = [];

    public bool isOwnerOrAdmin => userModel.Value?.HasAdminPriority() == true;

    /// <summary>The player is in his own room.</summary>
    public bool IsOwn => userModel.Value?.GetUserRole() == UserRoleEnum.Owner;

    /// <summary>The player belongs to the room.</summary>
    public bool HasJoined => userModel.Value?.GetUserRole() is UserRoleEnum.Owner or UserRoleEnum.Admin or UserRoleEnum.Member;

    /// <summary>Whoever was silenced can't, and whoever runs the room says who else.</summary>
    public bool MayWrite => userModel.Value?.GetSlienced() == false && (ChatLimit)(webRoomInfo.Value?.ChatLimitLevel ?? 0) switch
    {
        ChatLimit.MemberAndController => isOwnerOrAdmin,
        ChatLimit.Member => HasJoined,
        ChatLimit.AllMute => false,
        _ => true,
    };

    public bool isMe(long uid) => userModel.Value?.GetUserId() == uid;

    public bool GetPoolUserRole(long userId, out UserRoleEnum role) => userRolePool.TryGetValue(userId, out role);

    void UpdateUserRole(long userId, UserRoleEnum role)
    {
        userRolePool[userId] = role;
        ShowRole(userId, role);
        if (isMe(userId))
        {
            if (!isOwnerOrAdmin)
                UIManager.Inst.DestoryUIForms(UIKind.ForAdmins);
            if (!HasJoined)
                UIManager.Inst.DestoryUIForms(UIKind.ForMembers);
            EventManager.Inst.RoomRoleChanged.Invoke();
        }
        else if (GetOnlineUserModelByUid(userId) is { } known)
            EventManager.Invoke(EventEnum.UpdatePlayerInfo, known);
        RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);
    }

    void Welcome(ClientUserModel user, string text, Enums.Pck command = Enums.Pck.Heart)
    {
        Talk.AddRoomMessage(ChatType.NickText, new NickText(user, "", LocalizationManager.GetLocalizationData(text), command: command));
        View?.RefreshMessageView();
    }

    void Follow(FollowStatus status, int members)
    {
        if (webRoomInfo.Value is not { } info)
            return;
        info.SetFollow(status);
        CountMembers(members);
    }

    void CountMembers(int change)
    {
        if (change > 0)
            webRoomInfo.Value?.AddMemberCount();
        else if (change < 0)
            webRoomInfo.Value?.ReduceMemberCount();
        webRoomInfo.ForceUpdate();
    }

    /// <summary>Gifts and moving pictures of the club open and close with it.</summary>
    public void SetMemberLevel(int level)
    {
        userModel.Value?.memberLevel = level;
        EventManager.Invoke(EventEnum.RefreshRoomGifts);
    }

    public void OnRoomManagerDown(long userId) => UpdateUserRole(userId, UserRoleEnum.Member);

    /// <summary>He is neither admin nor member any more.</summary>
    public void OnRoomMemberRemove(long userId)
    {
        UpdateUserRole(userId, UserRoleEnum.Guest);
        if (!isMe(userId))
        {
            CountMembers(-1);
            return;
        }
        SetMemberLevel(0);
        Follow(FollowStatus.Followed, -1);
    }

    public void OnRoomMemberUp(ClientUserTinyModel user)
    {
        UpdateUserRole(user.GetUserId(), UserRoleEnum.Admin);
        Welcome(user.ToClientUserModel(), "cr_beenadmin");
    }

    public void OnRoomJoin(RoomMemberJoinRes res)
    {
        PlayerData.Inst.SetDiamond(res.Diamond);
        if (userModel.Value is not { } me)
            return;
        UpdateUserRole(me.GetUserId(), UserRoleEnum.Member);
        SetMemberLevel(res.memberLevel);
        Follow(FollowStatus.Joined, +1);
        UIHelper.Toast("cr_joined");
        Welcome(me, "cr_beenmember");
    }

    public void OnNoticeRoomJoin(UserTinyModel user)
    {
        UpdateUserRole(user.Userid, UserRoleEnum.Member);
        CountMembers(+1);
        Welcome(new ClientUserTinyModel(user).ToClientUserModel(), "cr_beenmember", Enums.Pck.RoomNoticeJoin);
    }

    public void OnRoomUnJoin(bool unFollowed)
    {
        if (userModel.Value is not { } me)
            return;
        UpdateUserRole(me.GetUserId(), UserRoleEnum.Guest);
        SetMemberLevel(0);
        Follow(unFollowed ? FollowStatus.UnFollowed : FollowStatus.Followed, -1);
    }

    public void OnNoticeRoomUnJoin(UserTinyModel user)
    {
        UpdateUserRole(user.Userid, UserRoleEnum.Guest);
        CountMembers(-1);
    }

    /// <summary>By the time that he can be asked he may have joined by himself.</summary>
    public void OnNoticeMemberInvite(UserTinyModel by) => UIManager.Inst.WhenNotReading(WhileHere(() =>
    {
        if (!HasJoined)
            UIHelper.ShowUINormalSelect("cr_beeinvite", WhileHere(() => RoomLogic.RequestRoomJoin(by.Userid)), null, MsgValueFrom.Toast, "room_join_now", "not_now");
    }));

    /// <summary>An answer to this room means nothing in the next one.</summary>
    public Action WhileHere(Action answer)
    {
        var room = roomId;
        return () =>
        {
            if (room == roomId)
                answer();
        };
    }

    /// <summary>Whoever is silenced loses his seat too.</summary>
    public void OnNoticeRoomUserSlience(NotifyRoomUserSilence notice)
    {
        SetSilenced(notice.User.Userid, notice.Enable);
        if (notice.Enable)
            Seats.OnSlienced(notice.User.Userid, notice.opUser?.Userid ?? 0);
        if (!isMe(notice.User.Userid))
            return;
        userModel.Value!.SetSlienced(notice.Enable);
        UIManager.Inst.ToastByID(notice.Enable ? "cr_beenbanbywho" : "cr_beenunbanbywho", param: notice.opUser?.Name);
    }

    /// <summary>Somebody has been sent out. The news that he has left, with the number of those who stay, may have come before.</summary>
    public void OnRoomKick(long userId)
    {
        var wasHere = GetOnlineUserModelByUid(userId) != null;
        Seats.OnNoticeMicDown(userId);
        Remove(userId);
        if (wasHere)
            onlineCnt.Value = Math.Max(1, onlineCnt.Value - 1);
    }

    public void OnNoticeRoomKick(NotifyRoomUserKick notice)
    {
        if (!isMe(notice.User.Userid))
        {
            OnRoomKick(notice.User.Userid);
            return;
        }
        var isFeed = CurrentRoomContainer == RoomContainerEnum.Waterfall;
        EndReports(LeaveRoomReason.ControllerKick, notice.opUser?.Userid ?? 0);
        EventManager.Inst.RoomNoticeKick.Invoke();
        if (isFeed)
        {
            OnLogout();
            EventManager.Inst.WaterfallGoToNextRoom.Invoke();
        }
        else
        {
            UIHelper.ExitChatRoom(false, false, true, true, LeaveRoomReason.ControllerKick);
            EventManager.Invoke(EventEnum.ExitChatRoom, LeaveRoomReason.ControllerKick);
        }
        UIHelper.ShowUIConfirmSelect("cr_beekickroom", null, MsgValueFrom.Toast, notice.opUser?.Name ?? "");
    }
}
