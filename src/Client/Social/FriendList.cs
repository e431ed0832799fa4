using GameHall;

namespace Vorna;

/// <summary>The player's friends, as the hall last told them; they belong to the player for whom they came.</summary>
public sealed class FriendList : IUserData<List<PlayerShowInfo>>
{
    /// <summary>Friends from the network with which the player signed in.</summary>
    public List<PlayerShowInfo> fbFriends { get; } = [];

    public List<PlayerShowInfo> gameFriends { get; } = [];

    public Dictionary<long, PlayerShowInfo> friendHash { get; } = [];

    /// <summary>Who may be invited to a VIP room.</summary>
    public HashSet<int> vipFriendHash { get; } = [];

    public bool KnowsVipFriends { get; private set; }

    public override int RequestRate => 15;

    public List<PlayerShowInfo>? vipFriends => Value?.FindAll(friend => vipFriendHash.Contains(friend.Idx));

    /// <summary>Those who are in no game and no room, also when they are not there.</summary>
    public List<PlayerShowInfo>? idleFriends => Value?.FindAll(static friend => friend.placeId < 1);

    public void Update(List<PlayerShowInfo> list)
    {
        fbFriends.Clear();
        gameFriends.Clear();
        friendHash.Clear();
        Value = list;
        foreach (var friend in list)
        {
            (friend.Ftype == 0 ? gameFriends : fbFriends).Add(friend);
            friendHash[friend.Idx] = friend;
        }
    }

    public void Add(PlayerShowInfo player)
    {
        if (!friendHash.TryAdd(player.Idx, player))
            return;
        gameFriends.Add(player);
        New().Add(player);
    }

    /// <summary>Takes newer news of a friend; false for anybody else.</summary>
    public bool Update(PlayerShowInfo player)
    {
        if (!friendHash.TryGetValue(player.Idx, out var known))
            return false;
        // Only what is said to a friend tells how close he is.
        if (player.intimacyExp == 0)
            (player.intimacyLevel, player.intimacyExp, player.intimacyLevelWarn) = (known.intimacyLevel, known.intimacyExp, known.intimacyLevelWarn);
        friendHash[player.Idx] = player;
        Replace(Value, player);
        if (!Replace(gameFriends, player))
            Replace(fbFriends, player);
        return true;
    }

    public void Remove(int id)
    {
        if (!friendHash.Remove(id))
            return;
        gameFriends.RemoveAll(friend => friend.Idx == id);
        Value?.RemoveAll(friend => friend.Idx == id);
    }

    public void UpdateVipFriends(int[]? ids)
    {
        KnowsVipFriends = true;
        vipFriendHash.Clear();
        vipFriendHash.UnionWith(ids ?? []);
    }

    static bool Replace(List<PlayerShowInfo>? list, PlayerShowInfo player)
    {
        var place = list?.FindIndex(friend => friend.Idx == player.Idx) ?? -1;
        if (place < 0)
            return false;
        list![place] = player;
        return true;
    }
}
