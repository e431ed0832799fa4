namespace ChatRoom;

/// <summary>What the page of a room is told.</summary>
public enum ChatRoomInfoOp
{
    UpdateTab = 0,
    RequestMemeberShowInfo = 1,
    GetMemeberShowInfo = 2,
    UpdateP2List = 3,
}

public enum ChatRoomInfoType { Profile = 0, Member = 1 }
