using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A friend with the button that invites him.</summary>
public sealed class FriendsListItem : Component
{
    [Bind] readonly PlayerDataShow line = null!;
    [Bind("line/presence")] readonly Image presence = null!;
    [Bind("line/end/Invite")] readonly Button invite = null!;
    [Bind("line/end/done")] readonly Node done = null!;
    [Bind("line/end/done/what")] readonly Text what = null!;

    PlayerShowInfo? friend;
    FriendListData room;
    Action? onInvited;

    protected override void OnCreated() => invite.onClick.Add(OnInviteDown);

    /// <param name="isHere">He has taken up an invitation already.</param>
    public void SetFriendBasicInfo(PlayerShowInfo info, FriendListData data, bool isInvite, bool isHere, Action invited)
    {
        (friend, room, onInvited) = (info, data, invited);
        Presence.Show(line, presence, info);
        what.Key = isHere ? "friend_here" : "friend_invited";
        ShowInvited(isHere || !isInvite);
    }

    void ShowInvited(bool isInvited)
    {
        invite.Node.SetActive(!isInvited);
        done.SetActive(isInvited);
    }

    void OnInviteDown()
    {
        if (friend == null || !MatchLogic.IsHallThere())
            return;
        ShowInvited(true);
        onInvited?.Invoke();
        ChatMsgManager.WriteTo(GameData.Inst.ConvertHallPlayerToMessagePlayer(friend), Write);
        switch (room.inviteType)
        {
            case InviteType.VIP:
                HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Invite, new VipRoomRequestData { idx2 = friend.Idx, roomid = room.roomID }, room.gameID == GameID.BINGO);
                break;
            case InviteType.TEAM:
                MatchLogic.Inst.InviteFriendsToTeam(PlayerData.Inst.id, friend.Idx, GameData.Inst.m_teamCode, room.gamePay, room.gameType, room.teamType);
                break;
            default:
                HallNet.Inst.OnMessageInviteGame(friend.Idx, room.roomID, (int)room.gameID, room.gameType, room.gameGroup);
                break;
        }
        TrackEventManager.Tag("1000024", "button_click", "game_invite_friends", 1, "btn_name", "btn_invite", "btn_id", "100335", "invitee_id", $"{friend.Idx}",
            "btn_type", room.inviteType switch { InviteType.TEAM => "TEAM-UP", InviteType.VIP => "VIP ROOM", _ => "PRIVATE" });
    }

    /// <summary>The invitation also stands in the conversation of the two, for whoever misses the question.</summary>
    void Write()
    {
        var chats = ChatMsgManager.Inst;
        if (room.inviteType == InviteType.TEAM)
            chats.SendMessageTeamInvite(room.gamePay, (int)room.gameType, (int)room.roomID, GameData.Inst.m_teamCode, room.teamType);
        else if (room.inviteType != InviteType.VIP)
            chats.SendMessagePrivateInvite(room.gamePay, (int)room.gameType);
        else if (room.gameID == GameID.BINGO)
            chats.SendMessageVipInvite(room.roomID, room.degree, (int)room.gameID, "0|0");
        else
            chats.SendMessageVipInvite(room.roomID, (int)room.gameType, (int)room.gameID, room.exInfo);
    }
}
