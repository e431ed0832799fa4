namespace ChatRoom;

/// <summary>How the seats of a room stand.</summary>
public enum RoomMicType
{
    UnKown = -1,
    VideoAndMicNum6 = 0,
    MicNum8 = 1,
    MainVideo = 2,
    Rebroadcast = 3,
    Recreation = 4,
    Eleven = 5,
}
