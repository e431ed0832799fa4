namespace ChatRoom;

public sealed class ClientUserMicModel
{
}
