using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The friends who can be invited to the table or team that the player has opened.</summary>
public sealed class UIFriendList : PopupUIBase, IOpensWith<FriendListData>
{
    [Bind("Panel/ScrollView")] readonly List loopView = null!;
    [Bind("Panel/NoFriend")] readonly Text txtNoFriend = null!;

    /// <summary>For the way of the invitation.</summary>
    const float Delay = 1;

    readonly HashSet<int> invited = [];
    HashSet<int> seated = [];
    List<PlayerShowInfo>? friendList;
    FriendListData m_friendsData;

    protected override void InitComponent() => loopView.Rows(() => friendList, static friend => friend.Idx, (FriendsListItem row, PlayerShowInfo friend) =>
        row.SetFriendBasicInfo(friend, m_friendsData, !invited.Contains(friend.Idx), seated.Contains(friend.Idx), () => OnInvited(friend.Idx)));

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnFriend, UpdateViews);
        Hear(EventManager.Inst.UpdatePlayerInfo, _ => AskWhoIsFree());
        // What he has said last can have got lost with the line.
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, _ => OfferAgain(null));
        Hear<MatchGameInfoResponse>(Command.MatchGameInfo, _ => UpdateViews());
        Hear<MessageInviteGameResponse>(Command.InviteGame, reply =>
        {
            if (reply.Result != OperateResult.Success)
                OfferAgain(reply.inviteIdx);
        });
        Hear<TeamResponse>(Command.Team, team =>
        {
            if (team.Result != OperateResult.Success && team.Op == (int)TeamOp.Invite)
                OfferAgain(null);
            else
                UpdateViews();
        });
        Hear<VipRoomResponse>(Command.VipRoom, hosted =>
        {
            if (hosted.Result != OperateResult.Success && hosted.Op == VipRoomOperation.Invite)
                OfferAgain(null);
            else
                UpdateViews();
        });
    }

    /// <summary>Nobody says so when he doesn't want to come, or hasn't seen the question in time.</summary>
    void OnInvited(int friend)
    {
        invited.Add(friend);
        After(UIInvite.Patience + Delay, () => OfferAgain(friend), $"{friend}");
    }

    /// <summary>Whoever doesn't come can be invited again; where the answer doesn't say who it is, all can.</summary>
    void OfferAgain(int? friend)
    {
        invited.RemoveWhere(other => friend == null || other == friend);
        UpdateViews();
    }

    /// <summary>Who sits at the table behind the list, or is in the team.</summary>
    IEnumerable<int> Seated => m_friendsData.inviteType switch
    {
        InviteType.VIP => HostedTable.OwnOf(m_friendsData.gameID == GameID.BINGO)?.Players.Select(static seat => seat.Player?.playerShowInfo?.Idx ?? 0) ?? [],
        InviteType.TEAM => GameData.Inst.Team?.Players.Select(static player => player.Idx) ?? [],
        _ => LDGameManager.Inst.PrivateRoomInfo.seated,
    };

    public void Display(FriendListData arg)
    {
        invited.Clear();
        m_friendsData = arg;
        HallNet.Inst.SendFriendList(false);
        AskWhoIsFree();
        UpdateViews();
    }

    /// <summary>Who can come to a hosted table the hall says anew when a friend is somewhere else.</summary>
    void AskWhoIsFree()
    {
        if (m_friendsData.inviteType == InviteType.VIP)
            HallNet.Inst.SendVipFriendList();
    }

    void UpdateViews()
    {
        seated = [.. Seated];
        invited.ExceptWith(seated);
        var friends = GameData.Inst.friendList;
        var isVip = m_friendsData.inviteType == InviteType.VIP;
        var isKnown = friends.Value != null && (!isVip || friends.KnowsVipFriends || friends.gameFriends.Count == 0);
        friendList = !isKnown ? null : (isVip ? friends.vipFriends : friends.idleFriends) ?? [];
        txtNoFriend.Key = isVip ? "viproom30" : "nofriend_invite";
        friendList?.Sort(KestroHelper.SortFriendList);
        loopView.Refresh();
    }
}
