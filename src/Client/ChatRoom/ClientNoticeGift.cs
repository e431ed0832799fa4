namespace ChatRoom;

public sealed class ClientNoticeGift
{
}
