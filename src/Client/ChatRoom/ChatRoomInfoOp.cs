namespace ChatRoom;

public enum ChatRoomInfoOp
{
    GetMemeberShowInfo = 2,
}
