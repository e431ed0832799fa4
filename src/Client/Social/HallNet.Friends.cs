using GameHall;

namespace Vorna;

// Friends, those who want to be one, and those with whom the player has played.
public sealed partial class HallNet
{
    public void SendFriendAdds() => Ask(Command.FriendAddmsgList, new FriendAddListRequest());

    /// <summary>Asks for the friends unless the known list is fresh; answers whether it asked.</summary>
    public bool SendFriendList(bool forceUpdate)
    {
        var friends = GameData.Inst.friendList;
        if (!forceUpdate && !friends.NeedUpdate)
            return false;
        friends.SafeSet(null);
        Ask(Command.FriendList, new FriendListRequest());
        return true;
    }

    /// <param name="toid">The id that the target shows to others.</param>
    public void SendAddFriendMsgRequest(long toid) => AskForFriendship(new AddFriendMsgRequest { Fromidx = OwnId, prettyId = toid });

    /// <param name="toid">The target's account.</param>
    public void SendAddFriendMsgRequestByIdx(int toid) => AskForFriendship(new AddFriendMsgRequest { Fromidx = OwnId, Toidx = toid });

    void AskForFriendship(AddFriendMsgRequest request)
    {
        Ask(Command.FriendAddMsg, request);
        AnalyticsUtils.SendEvent("gg_add_friends");
    }

    public void AgreeAddFriend(int id, PlayerShowInfo info) => Ask(Command.FriendAdd, new AddFriendRequest { Idx = id, Player = info });

    public void RejectAddFriend(int id) => SendMsg(Command.FriendReject, new RejectFriendRequest { Idx = id });

    public void DelFriendRequest(int id, PlayerShowInfo info)
    {
        PartsFrom = id;
        SendMsg(Command.FriendDel, new DelFriendRequest { Idx = id, Player = info });
    }

    /// <summary>Whose friendship the player is ending, until the hall has answered; others end theirs with him.</summary>
    public int PartsFrom { get; set; }

    public void SendGetRecentList() => Ask(Command.PlayerRecent, new PlayerRecentRequest());
}
