namespace ChatRoom;

/// <summary>Where the chat rooms are served.</summary>
public static class RoomDefine
{
    public static void Init()
    {
    }
}
