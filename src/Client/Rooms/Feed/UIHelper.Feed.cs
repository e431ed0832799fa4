using Vorna;

namespace ChatRoom;

// Rooms that are looked into from the feed.
public static partial class UIHelper
{
    /// <summary>Looks into a room. The one before is left, and the server knows it from that.</summary>
    public static void WaterfallPreEnterRoom(long roomId)
    {
        ExitChatRoom(true, false, false, false, LeaveRoomReason.Null);
        Room.roomId = roomId;
        MusicManager.Inst.MuteMusicTemp();
        LoginChatRoom();
    }

    /// <summary>Opens a window of the room. Where the player only looks in, he goes in first.</summary>
    public static void ShowInRoom(UIOpening window)
    {
        if (Room.IsWaterfallPreEnter())
            EventManager.Inst.WaterfallEnterRoomAction.Invoke(new WaterfallDelayAction(() => UIManager.Inst.ShowUIForms(window)));
        else
            UIManager.Inst.ShowUIForms(window);
    }

    /// <summary>The player turns away from the feed, or something else takes its place on the screen.</summary>
    public static void ExitWaterfall()
    {
        if (!Room.IsWaterfallPreEnter())
            return;
        ExitChatRoom(false, true, false, false, LeaveRoomReason.Null);
        Room.SetRoomPhase(RoomPhaseEnum.None);
        Room.SetRoomContainer(RoomContainerEnum.None);
        MusicManager.Inst.UnmuteMusicTemp();
    }
}
