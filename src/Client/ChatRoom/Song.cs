namespace ChatRoom;

public sealed class Song
{
}
