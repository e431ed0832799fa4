using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Ways in and out of the chat rooms, for every part of the game.</summary>
public static partial class UIHelper
{
    const int JumpPatience = 30;

    static RoomData Room => RoomLogic.Inst.LogicData;

    /// <summary>Goes into a room: from outside, from another room, or back into the one that is small.</summary>
    /// <param name="way">What led there, when it was no list of rooms.</param>
    public static void EnterChatRoom(long roomId, string way = "")
    {
        RoomSellingPoints.scenarioDirty = way;

        // Whoever only looks into rooms turns away from the feed.
        if (Room.IsWaterfallPreEnter())
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIChatRoomWaterfall);
        if (Room.roomId != 0)
        {
            if (Room.roomId != roomId)
            {
                JumpChatRoom(roomId, false);
                return;
            }
            CloseWays();
            CloseWindowsOfRoom();
            RecoverChatRoom();
            return;
        }
        Room.wayBack = UIManager.Inst.WayBack;
        Room.roomId = roomId;
        if (Room.CurrentRoomContainer == RoomContainerEnum.None)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoom);
            MusicManager.Inst.MuteMusicTemp();
        }
        EventManager.Inst.EnterChatRoom.Invoke();
    }

    /// <summary>He is let in. Whoever isn't is back where he was.</summary>
    /// <param name="areBehind">The room's screen lies over them already. What he has opened since then stays.</param>
    public static void CloseWays(bool areBehind = false) => UIManager.Inst.DestoryUIForms(UIKind.WayToRoom, areBehind);

    /// <summary>The room's screen is there: logs in, at once or as soon as the rooms know who the player is.</summary>
    public static void LoginChatRoom()
    {
        if (RoomNet.Inst.Authed)
            RoomLogic.Inst.RequestRoomLogin(Room.roomId, Room.IsWaterfallPreEnter());
        else
            RoomNet.Inst.StartConnect();
    }

    /// <param name="uiconfirm">Whether he is asked first.</param>
    public static void JumpChatRoom(long roomId, bool uiconfirm)
    {
        if (roomId == Room.roomId)
        {
            Toast("cr_incurrentroom");
            return;
        }
        if (uiconfirm)
            ShowUINormalSelect("cr_jump_room", Jump, null, MsgValueFrom.Toast);
        else
            Jump();

        void Jump()
        {
            GiftHeatLogic.Inst.Close();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIReconnect, new ReconnectData(ReconenctMode.RoomLoadingMode, JumpPatience, "room_opens", false, null));
            RoomLogic.Inst.RequestJumpRoom(roomId);
        }
    }

    /// <summary>The small room is large again.</summary>
    public static void RecoverChatRoom()
    {
        Room.roomIsMinify = false;
        MusicManager.Inst.MuteMusicTemp();
        UIManager.Inst.DestoryUIForms(UIKind.OverRoom);
        UIManager.Inst.ShowUIForms(Room.CurrentRoomContainer == RoomContainerEnum.Waterfall ? UIDataMgr.UIChatRoomWaterfall : UIDataMgr.UIChatRoom);
        EventManager.Inst.QuitRoomMinify.Invoke();
        EventManager.Inst.RecoveryChatRoom.Invoke();
    }

    /// <summary>The room goes on in a small widget, and its screen waits.</summary>
    public static void MinifyChatRoom()
    {
        RoomMessageLogic.Inst.LogicData.ClearBroadcastData();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMinify);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIChatRoomWaterfall);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIChatRoom);
        RoomMessageLogic.Inst.LogicData.ShowGainedFrame();
    }

    /// <summary>He is in the room again, without its screen.</summary>
    public static void ReturnToChatRoom(long roomId)
    {
        Room.roomId = roomId;
        MusicManager.Inst.MuteMusicTemp();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMinify);
        LoginChatRoom();
    }

    /// <summary>Leaves the room. Each step is taken, whatever happens to the others.</summary>
    /// <param name="reEnter">Another room is entered right after.</param>
    /// <param name="logout">The room has to be told.</param>
    /// <param name="exitUI">Its screen closes.</param>
    /// <param name="resumeMusic">The music of the game comes back.</param>
    public static void ExitChatRoom(bool reEnter, bool logout, bool exitUI, bool resumeMusic, LeaveRoomReason reason)
    {
        var wasIn = Room.roomId != 0;
        Guard.Run("what the house is told", () => Room.EndReports(reason));
        GiftHeatLogic.Inst.Close();
        if (wasIn && Room.roomIsMinify && reason != LeaveRoomReason.Null)
            Room.LeaveRoomReasonDirty = reason;
        if (logout)
            Guard.Run("leaving a room", () => RoomLogic.Inst.RequestLogout());
        if (exitUI)
            Guard.Run("closing a room", CloseAllRoomUI);
        Guard.Run("the end of a room's songs", () => RoomMusicLogic.Inst.Stop());
        Guard.Run("the end of a room's voices", VideoFactory.Inst.DestroyEngine);
        Guard.Run("forgetting a room", Room.ClearData);
        Room.roomIsMinify = false;
        Guard.Run("the end of the small room", EventManager.Inst.QuitRoomMinify.Invoke);
        if (wasIn && !reEnter && exitUI && resumeMusic)
            MusicManager.Inst.UnmuteMusicTemp();
        RebroadcastLogic.Inst.Stop(false);
        Guard.Run("a frame that came with a gift", RoomMessageLogic.Inst.LogicData.ShowGainedFrame);
    }

    /// <summary>Closes the room's screen and everything that was opened from it.</summary>
    public static void CloseAllRoomUI()
    {
        MicEmojiManager.Inst.ClearAllObj();
        CloseWindowsOfRoom();
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIChatRoom);
    }

    /// <summary>What was opened from the room's screen.</summary>
    public static void CloseWindowsOfRoom()
    {
        UIManager.Inst.DestroyFlags(nameof(UIDataMgr.UIChatRoom));
        UIManager.Inst.DestoryUIForms(UIKind.EndsWithRoom);
    }

    // Words to the player

    public static void Toast(string toastKey, string str2 = "") => UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationToastData(toastKey), str2: str2);

    public static void ToastStr(string toast, string str2 = "") => UIManager.Inst.MakeToast(toast, str2: str2);

    public static void ShowUINormalSelect(string content, Action? confirmFunc, Action? cancelFunc, MsgValueFrom msgValueFrom, string confrimTxt = "confirm", string cancelTxt = "cancel",
        params object[] parameters) => UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            TextValue = content,
            TextOK = confrimTxt,
            TextCancel = cancelTxt,
            MsgValueFrom = msgValueFrom,
            FuncOK = confirmFunc,
            FuncCancel = cancelFunc,
            Params = parameters,
        });

    public static void ShowUIConfirmSelect(string content, Action? confirmFunc, MsgValueFrom msgValueFrom, params object[] parameters) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, TextValue = content, MsgValueFrom = msgValueFrom, FuncOK = confirmFunc, Params = parameters });

    /// <summary>Somebody has too little for what he wants. Guests have to sign in before they can buy.</summary>
    public static void GoToStore(MoneyType type, Action? confirmAct = null)
    {
        if (PlayerData.Inst.IsTourist)
            GuestWish.Inst.AskToLink(GuestWish.ToBuy, () => UIManager.Inst.AskToStore(type, confirmAct));
        else
            UIManager.Inst.AskToStore(type, confirmAct);
    }

    /// <summary>Guests are asked to sign in, whatever was refused.</summary>
    public static void CROperateRejected(int code) => GuestWish.Inst.AskToLink(GuestWish.Anything);
}
