using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>The player comes into rooms and leaves them.</summary>
public sealed class RoomLoginHandler : IBaseHandler
{
    /// <summary>What is said when somebody comes into a room. The first room would open with a jerk if these types were looked at only then.</summary>
    static readonly Type[] first =
    [
        typeof(LogInReq), typeof(LogInRes), typeof(UserModel), typeof(RoomView), typeof(UserMicModel), typeof(UserSkinInfo), typeof(MedalInfo), typeof(RoomContrib),
        typeof(LoadUserListReq), typeof(LoadUserListRes), typeof(UserTinyModel), typeof(PullWorldChannelMsgReq), typeof(PullWorldChannelMsgRes), typeof(WorldChannelMessage),
        typeof(LogOutReq), typeof(LogOutRes), typeof(NotifySayText), typeof(NotifyRedPackView), typeof(RedPackModel), typeof(NotifyVoteView), typeof(RecVoteModel), typeof(VoteRankUser), typeof(NotifyShowTimer), typeof(TimerModel),
    ];

    /// <summary>What runs when the answer comes, and when he leaves again.</summary>
    static readonly Type[] code =
    [
        typeof(RoomLoginHandler), typeof(RoomData), typeof(RoomMicData), typeof(RoomMessageData), typeof(RoomLogic), typeof(BackgroundLogic), typeof(RoomSellingPoints), typeof(ClientRoomView),
        typeof(ClientUserModel), typeof(ClientUserMicModel), typeof(VideoFactory), typeof(VoiceChannel), typeof(VoiceLink), typeof(RoomHttpRequest), typeof(UIHelper),
    ];

    static RoomData Room => RoomLogic.Inst.LogicData;

    [RoomMessageBody(Pck.Authentication, "the rooms know the player")]
    void OnRoomAuth(AuthRes res)
    {
        switch (res.Code)
        {
            case (int)Code.Succ:
                Workers.Run(static () => Messages.Prepare(first));
                Workers.Run(static () => Array.ForEach(code, ReadyCode.Prepare));
                // How the player's songs are read, which the room's screen would learn.
                Workers.Run(static () => Utils.JDeserializeObject<MusicData>("{}"));
                RoomLogic.Inst.Return();
                if (Room.roomId == 0)
                    RoomNet.Inst.TellIfBack();
                ChatMsgManager.Inst.SendAgain();
                break;
            case RoomTicket.Old or RoomTicket.Unknown:
                HallNet.Inst.SendChatRoomAuth();
                break;
            case (int)Code.DuplicateSession:
                RoomToast.ShowRoomToast(res.Code);
                RoomNet.Inst.Disconnet();
                break;
            default:
                RoomToast.ShowRoomToast(res.Code);
                break;
        }
    }

    [RoomMessageBody(Pck.RoomLogin, "in a room")]
    void OnLoginResponse(LogInRes res)
    {
        Come(res);
        // In his room, or out of it for good.
        RoomNet.Inst.TellIfBack();
    }

    static void Come(LogInRes res)
    {
        if (res.Room != null && res.Room.Roomid != Room.roomId)
        {
            RoomLogic.Inst.SayFarewell();
            return;
        }
        if (res.Code != (int)Code.Succ)
        {
            Refuse(res);
            return;
        }
        Room.wayBack = null;
        if (!Room.reConnect && !Room.roomIsMinify)
            UIHelper.CloseWays(areBehind: true);
        Room.OnLoginResponse(res);
        UIManager.Inst.CloseUIForms(UIDataMgr.UILoading);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        Room.onlineCnt.Value = res.Online;
        RoomLogic.CheckGiftEvent();
        EventManager.Inst.OnRoomLoginSuccess.Invoke(res);
    }

    static void Refuse(LogInRes res)
    {
        Room.reConnect = false;
        UIManager.Inst.CloseUIForms(UIDataMgr.UILoading);
        UIManager.Inst.EndAwaitingLine();
        if (Room.CurrentRoomContainer == RoomContainerEnum.Waterfall)
        {
            EventManager.Inst.WaterfallRoomPreEnter.Invoke(false);
            EventManager.Inst.WaterfallGoToNextRoom.Invoke();
            return;
        }
        if (res.Code == (int)Code.DuplicateSession)
            RoomNet.Inst.Disconnet();
        // Unless he has turned to something else meanwhile.
        var back = UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) ? Room.wayBack : null;
        UIHelper.ExitChatRoom(false, false, true, true, LeaveRoomReason.Other);
        back?.Invoke();
        if (res.banNotice != null)
            RoomMessageData.OnNoticeRoomBanSimple(res.banNotice);
        else
            UIHelper.ShowUIConfirmSelect($"{res.Code}", null, MsgValueFrom.RoomSocketError, SentOut.Minutes);
    }

    [RoomMessageBody(Pck.RoomComfirmPreEnter, "stays in a room that he looked into")]
    void OnRoomConfirmEnter(ConfirmPreviewEnterRes res)
    {
        // He has turned away while he waited.
        if (!Room.IsWaterfallPreEnter())
            return;
        if (res.Code != (int)Code.Succ)
        {
            RoomToast.ShowRoomToast(res.Code);
            EventManager.Inst.WaterfallRoomEnterError.Invoke();
            return;
        }
        RoomMessageLogic.Inst.LogicData.ClearBroadcastData();
        RoomLogic.RequestRoomStatReq();
        Room.SetRoomPhase(RoomPhaseEnum.Entered);
        Room.ConfirmEnter();
        EventManager.Inst.WaterfallRoomEntered.Invoke();
    }

    [RoomAnswer(Pck.RoomLogout, "left a room")]
    void OnLogoutResponse(LogOutRes res)
    {
        var reason = Room.LeaveRoomReasonDirty == LeaveRoomReason.Null ? LeaveRoomReason.LeaveRoom : Room.LeaveRoomReasonDirty;
        Room.LeaveRoomReasonDirty = LeaveRoomReason.Null;
        EventManager.Invoke(EventEnum.ExitChatRoom, reason);
        RoomLogic.CheckGiftEvent();
    }

    [RoomMessageBody(Pck.Ack, "the socket has dealt with it")]
    static void OnRoomAckResponse(AckRes res)
    {
    }

    [RoomMessageBody(Pck.ROOMPullStat, "seats and people")]
    void OnPullRoomStatResponse(PullRoomStatRes res) => Room.SyncMicEntered(res);
}
