namespace ChatRoom;

public static class RoomViewHelper
{
    /// <summary>Shows again what could not be shown while the app was paused.</summary>
    public static void RecoveryDirtyView()
    {
    }
}
