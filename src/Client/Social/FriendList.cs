using GameHall;

namespace Vorna;

public sealed class FriendCache : TimelyData<FriendList>;

public sealed class FriendList
{
    public List<PlayerShowInfo> gameFriends = [];

    public void Update(PlayerShowInfo player)
    {
    }
}
