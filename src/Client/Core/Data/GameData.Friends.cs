namespace Vorna;

public sealed partial class GameData
{
    public FriendCache friendList { get; } = new();

    public int m_friendMAxLimit = 200;
}
