using Vorna;

namespace ChatRoom;

public enum LeaveRoomReason
{
    Null = -1,
    LeaveRoom = 0,
    ControllerKick = 1,
    BackKick = 2,
    OnlyOneKick = 3,
    Other = 4,
}

/// <summary>Ways in and out of the chat rooms, for every part of the game.</summary>
public static class UIHelper
{
    public static void CROperateRejected(int code)
    {
    }

    /// <summary>The rooms open later.</summary>
    public static void EnterChatRoom(long roomId) => UIManager.Inst.NotOpenYet();

    public static void ToastStr(string text, string second) => UIManager.Inst.MakeToast(text, str2: second);

    public static void ExitChatRoom(bool reEnter, bool logout, bool exitUI, bool resumeMusic, LeaveRoomReason reason)
    {
    }
}
