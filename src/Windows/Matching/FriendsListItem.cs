using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A friend with the button that invites him.</summary>
public sealed class FriendsListItem : Component
{
    [Bind] readonly PlayerDataShow line = null!;
    [Bind("line/end/Invite")] readonly Button invite = null!;
    [Bind("line/end/done")] readonly Node done = null!;

    PlayerShowInfo? friend;
    FriendListData room;
    Action? onInvited;

    protected override void OnCreated() => invite.onClick.Add(OnInviteDown);

    public void SetFriendBasicInfo(PlayerShowInfo info, FriendListData data, bool isInvite, Action invited)
    {
        (friend, room, onInvited) = (info, data, invited);
        line.Show(info, LocalizationManager.GetLocalizationData(info.placeId switch
        {
            -1 => "friend_away",
            > 0 => "friend_playing",
            _ => "friend_in_hall",
        }));
        ShowInvited(!isInvite);
    }

    void ShowInvited(bool isInvited)
    {
        invite.Node.SetActive(!isInvited);
        done.SetActive(isInvited);
    }

    void OnInviteDown()
    {
        if (friend == null)
            return;
        ShowInvited(true);
        onInvited?.Invoke();
        if (room.inviteType == InviteType.TEAM)
            MatchLogic.Inst.InviteFriendsToTeam(PlayerData.Inst.id, friend.Idx, GameData.Inst.m_teamCode, room.gamePay, room.gameType, room.teamType);
        else
            HallNet.Inst.OnMessageInviteGame(friend.Idx, room.roomID, (int)room.gameID, room.gameType, room.gameGroup);
    }
}
