using GameHall;
using Vorna;

namespace ChatRoom;

/// <summary>What the page of a room is told.</summary>
public static class ChatRoomInfoOp
{
    public static readonly UIMessage<ChatRoomInfoType> UpdateTab = new();
    public static readonly UIMessage<int> RequestMemeberShowInfo = new();
    public static readonly UIMessage<int, PlayerShowInfo> GetMemeberShowInfo = new();
    public static readonly UIMessage<long, RoomEnum.UserRoleEnum> UpdateP2List = new();
}

public enum ChatRoomInfoType { Profile = 0, Member = 1 }
