namespace ChatRoom;

public sealed class ClientUserModel
{
}
