using GameHall;

namespace Vorna;

// The ways from the hall into games.
public sealed partial class HallManager
{
    /// <summary>Opens what a card of the hall leads to.</summary>
    public void OnGameModeDown(GameMode mode, long inviteId)
    {
        switch (mode)
        {
            case GameMode.PELMARI_1v1:
                SelectGame(LastPublicMode(), SelectLudoType.PUBLIC, inviteId);
                break;
            case GameMode.PELMARI_PRIVATE:
                SelectGame(mode, SelectLudoType.PRIVATE, inviteId);
                break;
            case GameMode.PELMARI_TEAM:
                SelectGame(mode, SelectLudoType.TEAMUP, inviteId);
                break;
            case GameMode.PELMARI_VIP:
                OpenLobby(UIDataMgr.UIVipRoom, inviteId);
                break;
            case GameMode.BINGO_VIP:
                OpenLobby(UIDataMgr.UIVipBingoRoom, inviteId);
                break;
        }
    }

    /// <summary>With two or four players, as last time.</summary>
    static GameMode LastPublicMode()
    {
        if (!PlayerPrefsUtil.HasKeyWithID(PPDefine.int_pPublicModeNumber, ""))
            PlayerPrefsUtil.SetIntWithID(PPDefine.int_pPublicModeNumber, PPDefine.int_savePublicMode2, "");
        return PlayerPrefsUtil.GetIntWithID(PPDefine.int_pPublicModeNumber, 0, "") == PPDefine.int_savePublicMode4 ? GameMode.PELMARI_4P : GameMode.PELMARI_1v1;
    }

    static void SelectGame(GameMode mode, SelectLudoType type, long inviteId) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, new SelectLudoData(false, 2, 0, mode, 0, 0, GameType.Master, type, inviteId));

    static void OpenLobby(UIData lobby, long inviteId)
    {
        UIManager.Inst.ShowUIForms(lobby);
        VipRoomDataCache.Inst.m_inviteId = inviteId;
    }

    // Invitations from a private chat

    public void JumpVipRoom(int userid) => OnGameModeDown(GameMode.PELMARI_VIP, userid);

    public void JumpBingoVipRoom(int userid) => OnGameModeDown(GameMode.BINGO_VIP, userid);

    public void JumpPrivateRoom(int userid) => JumpFromChat(GameMode.PELMARI_PRIVATE, userid);

    public void JumpTeamRoom(int idx) => JumpFromChat(GameMode.PELMARI_TEAM, idx);

    void JumpFromChat(GameMode mode, int userid)
    {
        ChatMsgManager.Inst.m_inviteId = userid;
        OnGameModeDown(mode, userid);
    }

    public void JoinTeamRoomByRoomId(string roomid, GameType type) => MatchLogic.Inst.JoinTeam(PlayerData.Inst.id, roomid, type, 1);

    public void JoinPrivateRoomByRoomId(long roomid, string roomKey) => HallNet.Inst.OnJoinGameRequest(roomid);

    public void JoinVipRoomByRoomId(bool isBingo, long roomId, long gamePay) =>
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Join, new VipRoomRequestData { roomid = roomId, idx2 = 1, gamepay = (int)gamePay }, isBingo);

    // A game that already runs

    /// <summary>Takes the seat at a running board game again.</summary>
    public void QuickLoginInRoomFromPlaza(MatchInfo info)
    {
        var game = LDGameManager.Inst;
        game.TicketToken = info.Token;
        var room = game.RoomInfo;
        (room.showRoomId, room.roomId, room.roomType, room.playerNum, room.bet) =
            (info.showedRoomId, info.Roomid, (ChessGame.RoomType)info.gameType, info.playerNum, info.gamePay);
        room.SetGameMode(info.isPrivate);
        if (room.MatchType == MatchType.PRIVATE)
            game.PrivateRoomInfo.roomid = info.showedRoomId;
        UIManager.Inst.ShowBigLoading(0, false);
        GameNet.Inst.StartConnect(info.Host);
    }
}
