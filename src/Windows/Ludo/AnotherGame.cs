using GameHall;

namespace Vorna;

/// <summary>Leads back to a game like the last one: with the same rules and the same stake, or to a table of one's own.</summary>
static class AnotherGame
{
    const int MostPlayers = 2;

    /// <summary>False when he may not host any more; then he reads why.</summary>
    public static bool Open()
    {
        var last = LDGameManager.Inst.RoomInfo;
        return LDGameManager.Inst.lastGameId != GameID.BINGO ? Open(new LastGame(last.playerNum, last.roomType, last.bet, last.gameMode))
            : BingoLogic.Inst.LogicData.RoomData?.roomType == BingoGame.RoomType.Vip ? Host(UIDataMgr.UIVipBingoRoom, UIDataMgr.UIVipBingoCreatRoom)
            : Choose(UIDataMgr.UIBingoMatching);
    }

    public static bool Open(LastGame last)
    {
        if (last.gameMode is LDRoomInfo.VipMode or LDRoomInfo.VipTeamMode)
            return Host(UIDataMgr.UIVipRoom, UIDataMgr.UIVipCreatRoom);
        // Before the first game there is no stake to take over, and perhaps no choice to go back to.
        if (last.bet == 0 && MatchLogic.Inst.matchData == null)
        {
            HallManager.Inst.OnGameModeDown(GameMode.PELMARI_1v1, -1);
            return true;
        }
        var isTeam = last.gameMode == LDRoomInfo.TeamMode;
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, last.bet == 0 ? null : new SelectLudoData(false, Math.Min(last.playerNum, MostPlayers), last.bet,
            isTeam ? GameMode.PELMARI_TEAM : GameMode.PELMARI_1v1, 0, 0, (GameType)last.roomType, isTeam ? SelectLudoType.TEAMUP : SelectLudoType.PUBLIC));
        return true;
    }

    static bool Host(UIData lobby, UIData table)
    {
        if (!HostedRight.Check())
            return false;
        UIManager.Inst.ShowUIForms(lobby);
        return Choose(table);
    }

    static bool Choose(UIData window)
    {
        UIManager.Inst.ShowUIForms(window);
        return true;
    }
}
