using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>One line of a room's chat.</summary>
/// <param name="msgId">A number that no other line has.</param>
/// <param name="msg">What it tells; its class follows from the kind.</param>
public sealed record RoomMessage(long msgId, ChatType chatType, object msg)
{
    /// <summary>The way in which a name appears has been played.</summary>
    public bool bIsShowNickLoadEff;
}
