using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>What the player asks for on the seats. The answers change <see cref="RoomMicData"/>.</summary>
public sealed class RoomMicLogic : SingletonLogic<RoomMicLogic, RoomMicData>
{
    /// <summary>The seats belong to the room, and are empty as soon as he has left it.</summary>
    protected override RoomMicData ForNextPlayer(RoomMicData last) => last;

    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    /// <param name="operatorId">Who has invited him, or himself.</param>
    public static void RequestMicUp(long operatorId, int mic) => CheckNeedPermission(mic, () => Send(Pck.RoomMicUp, new MicUpReq { operatorId = operatorId, micOrder = mic }));

    public static void RequestInviteMic(long inviteeId, int micOrder, Action<int>? refused = null) =>
        RoomNet.Inst.SendMsg<InviteMicReq, InviteMicRes>(Pck.RoomMicInvite, new InviteMicReq { Invitee = inviteeId, micOrder = micOrder }, null, refused);

    public static void RequestMicDown() => Send(Pck.RoomMicDown, new MicDownReq());

    public void RequestKickMic(long userId)
    {
        if (LogicData.GetUserModelByUid(userId) is { } user)
            Send(Pck.RoomMicKick, new KickMicReq { Userid = userId, micOrder = user.GetMicOrder() });
        else
            RoomToast.ShowRoomToast((int)Code.MicAlreadyoff);
    }

    public static void RequestChangeMicOrder(int mic) => CheckNeedPermission(mic, () => Send(Pck.RoomMicChangePos, new ChangeMicOrderReq { micOrder = mic }));

    public static void RequestMicLock(int mic) => Send(Pck.RoomMicLock, new MicLockReq { micOrder = mic });

    public static void RequestMicUnLocked(int mic) => Send(Pck.RoomMicUnlock, new MicUnLockReq { micOrder = mic });

    public static void RequestMicAllowGuest(bool allow) => Send(Pck.RoomMicAllow, new MicAllowAllLiveReq { Enable = allow });

    public static void RequestUserMicForbidden(long userId, int mic, bool forbidden) =>
        Send(Pck.RoomMicFofbidden, new UserMicForbiddenReq { userId = userId, micOrder = mic, Enable = forbidden });

    public static void RequestMicUnLockAndUp(int mic) => CheckNeedPermission(mic, () => Send(Pck.RoomMicUnlockUp, new MicUnlockAndUpReq { micOrder = mic }));

    /// <summary>Whether the player looks at the game or at something else.</summary>
    public void RequestChangeAppStatus(bool active)
    {
        if (LogicData.GetMyUserModel()?.GetMicVideo() == true)
            Send(Pck.RoomChangeAppStatus, new ChangeAppStatusReq { Active = active });
    }

    public static void RequestMicEmoji(int id) => Send(Pck.RoomSendMicSticker, new SendMicStickerReq { sId = id });

    /// <summary>Switches the player's camera, where the seats have pictures.</summary>
    public static void RequestChangeMicVideo(bool video) => CheckVideoPermission(() =>
    {
        if (RoomLogic.IsVideoMode())
            Send(Pck.RoomMicVideoChange, new ChangeMicVideoReq { Video = video });
    });

    /// <summary>Whoever has taken the large seat is seen there.</summary>
    public static void ShowOnStage(int mic)
    {
        if (MicOperateHelper.isVideoUp(mic))
            RequestChangeMicVideo(true);
    }

    /// <summary>The player switches his own microphone off or on, and the others see it.</summary>
    public static void MuteSelfMic(bool mute) => Send(Pck.RoomMicMute, new MicMuteReq { Mute = mute });

    public static void RequestSwapMic(long fromUserId, int fromOrder, long toUserId, int toOrder) => Send(Pck.ROOMMICSwap, new SwapMicOrderReq
    {
        fromSeat = new UserMicSeat { userId = fromUserId, micOrder = fromOrder },
        toSeat = new UserMicSeat { userId = toUserId, micOrder = toOrder },
    });

    /// <summary>On every seat he can speak. On the large one everybody sees him too, which he has to know before.</summary>
    static void CheckNeedPermission(int mic, Action success)
    {
        if (MicOperateHelper.isVideoUp(mic))
            MicOperateHelper.VideoUpTips(_ => CheckMicPermission(() => CheckVideoPermission(success)));
        else
            CheckMicPermission(success);
    }

    static void CheckMicPermission(Action success) => Utils.CheckMicrophone(new AuthTipData { Type = AuthTipType.MICRO, OnPermissionGranted = success });

    static void CheckVideoPermission(Action success) => Utils.CheckCamera(new AuthTipData { Type = AuthTipType.CAMERA, OnPermissionGranted = success });
}
