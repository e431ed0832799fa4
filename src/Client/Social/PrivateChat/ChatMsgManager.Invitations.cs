using GameHall;
using PelmarStore;

namespace Vorna;

// Invitations to a table, as messages.
public sealed partial class ChatMsgManager
{
    const int PlayersAtTable = 4;
    const int PrivateTable = 1, VipTable = 4, Team = 5;

    readonly MessageContent_Invite m_messageInvite = new();
    readonly MessageContent_Team m_messageTeamInvite = new();
    readonly MessageContent_Welfare m_messageSendWelfare = new();

    /// <summary>The chat with this player is open, and shows the invitation itself.</summary>
    public bool CanNotShowInvite(int id) => Partner?.idx == id && UIManager.Inst.ExistUI(UIDataMgr.UIPrivateChatSession);

    public void SetInviteId(long id) => m_inviteId = id;

    public void SendMessagePrivateInvite(long gamePay, int gameType)
    {
        var invitation = m_messageInvite;
        (invitation.gameId, invitation.gamePay, invitation.gameType, invitation.playerNum, invitation.group) = ((long)GameID.LUDO, gamePay, gameType, PlayersAtTable, 0);
        (invitation.roomId, invitation.isPrivate) = (PlayerData.Inst.m_prettyID, PrivateTable);
        DealSendMsg(InviteTypeOf(gameType), invitation);
    }

    public void SendMessageTeamInvite(long gamePay, int gameType, int roomid, string teamCode, int teamType)
    {
        var invitation = m_messageTeamInvite;
        (invitation.gameId, invitation.gamePay, invitation.gameType, invitation.playerNum, invitation.group) = ((long)GameID.LUDO, gamePay, gameType, PlayersAtTable, 0);
        (invitation.roomId, invitation.isPrivate, invitation.teamCode, invitation.teamType) = (roomid, Team, teamCode, teamType);
        DealSendMsg(TeamTypeOf(gameType), invitation);
    }

    public void SendMessageVipInvite(long rId, int gType, int gameID, string exterInfo)
    {
        var isBingo = (GameID)gameID == GameID.BINGO;
        if (!isBingo && (GameID)gameID != GameID.LUDO)
            return;
        var room = isBingo ? HallData.Inst.myVipBingoRoomInfo : HallData.Inst.myVipRoomInfo;
        var invitation = m_messageInvite;
        (invitation.gameId, invitation.gamePay, invitation.gameType, invitation.playerNum) = (gameID, room?.gamePay ?? 0, gType, room?.maxPlayerNum ?? 0);
        (invitation.roomId, invitation.isPrivate) = (PlayerData.Inst.id, VipTable);
        if (!isBingo)
            (invitation.group, invitation.roomKey) = (0, exterInfo);
        DealSendMsg(isBingo ? ChatMessageType.BINGO_VIP : ChatMessageType.GAMEINVITE, invitation);
    }

    public void SendMessageWelfare(long m_welfarepay, string m_welfareimg, string m_belssingwords, int m_welfareid)
    {
        var welfare = m_messageSendWelfare;
        (welfare.m_welfarepay, welfare.m_welfareimg, welfare.m_belssingwords, welfare.m_welfareid) = (m_welfarepay, m_welfareimg, m_belssingwords, m_welfareid);
        DealSendMsg(ChatMessageType.WELFARE, welfare);
    }

    static ChatMessageType InviteTypeOf(int gameType) => gameType == (int)GameType.Prop ? ChatMessageType.MAGIC_INVITE : ChatMessageType.GAMEINVITE;

    static ChatMessageType TeamTypeOf(int gameType) => gameType == (int)GameType.Prop ? ChatMessageType.TEAM_MAGIC : ChatMessageType.TEAM;

    // The table or team for which somebody waits is there

    void OnCreatRoomCallBack(PrivateMatchGameResponse info)
    {
        var (guest, invitation) = ((int)m_inviteId, m_messageInvite);
        m_inviteId = 0;
        // He can have followed somebody else meanwhile, who chooses his own guests.
        if (guest <= 0 || info.createIdx != PlayerData.Inst.id)
            return;
        (invitation.gameId, invitation.gamePay, invitation.gameType, invitation.group) = (info.gameId, info.gamePay, (int)info.gameType, (int)info.gameGroup);
        (invitation.playerNum, invitation.roomId, invitation.isPrivate) = (info.maxPlayerNum, PlayerData.Inst.m_prettyID, PrivateTable);
        HallNet.Inst.OnMessageInviteGame(guest, PlayerData.Inst.m_prettyID, (int)GameID.LUDO, info.gameType, info.gameGroup);
        Invite(guest, () => DealSendMsg(InviteTypeOf((int)info.gameType), invitation));
    }

    void OnCreatTeamCallBack(TeamResponse team)
    {
        if (m_inviteId < 1)
            return;
        var invitation = m_messageTeamInvite;
        (invitation.gameId, invitation.gamePay, invitation.gameType, invitation.group) = (team.gameId, team.gamePay, (int)team.gameType, (int)team.gameGroup);
        (invitation.playerNum, invitation.roomId, invitation.teamCode, invitation.isPrivate, invitation.teamType) = (team.playerNum, team.Idx, team.teamCode, Team, team.teamType);
        Invite((int)m_inviteId, () => DealSendMsg(TeamTypeOf((int)team.gameType), invitation));
        MatchLogic.Inst.InviteFriendsToTeam(PlayerData.Inst.id, (int)m_inviteId, GameData.Inst.m_teamCode, team.gamePay, team.gameType, team.teamType);
        m_inviteId = 0;
    }

    /// <summary>Other conversations can have been opened since he was chosen.</summary>
    public static void Invite(int guest, Action write)
    {
        if (GameData.Inst.GetGameFriendById(guest) is { } friend)
            WriteTo(GameData.Inst.ConvertHallPlayerToMessagePlayer(friend), write);
        else
            write();
    }

    // From the conversation to a new table

    public void JumpGame(InviteGameType type, int idx)
    {
        var hall = HallManager.Inst;
        switch (type)
        {
            case InviteGameType.private_ludo:
                hall.JumpPrivateRoom(idx);
                break;
            case InviteGameType.team_ludo:
                hall.JumpTeamRoom(idx);
                break;
            case InviteGameType.vip_ludo when CheckIsVipRoomCanShow:
                hall.JumpVipRoom(idx);
                break;
            case InviteGameType.vip_bingo when CheckIsVipRoomCanShow:
                hall.JumpBingoVipRoom(idx);
                break;
            case InviteGameType.vip_ludo or InviteGameType.vip_bingo:
                return;
        }
        UIDataMgr.UIPrivateChatSession.Tell(PrivateChatSessionOP.CLOSE);
    }

    /// <summary>Whoever may not host a table is shown how to become a VIP.</summary>
    public bool CheckIsVipRoomCanShow => PlayerData.Inst.MayHost || OfferVip();

    static bool OfferVip()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip2));
        return false;
    }
}
