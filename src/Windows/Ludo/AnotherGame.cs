using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The way to a game like the one that somebody played last.</summary>
static class AnotherGame
{
    public static void Open()
    {
        var last = LDGameManager.Inst.RoomInfo;
        if (LDGameManager.Inst.lastGameId == GameID.BINGO)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        else if (last.IsVipMode)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIVipRoom);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, last.bet == 0 ? null : new SelectLudoData(false, Math.Min(last.playerNum, 2), last.bet,
                last.IsTeam ? GameMode.PELMARI_TEAM : GameMode.PELMARI_1v1, 0, 0, (GameType)last.roomType, last.IsTeam ? SelectLudoType.TEAMUP : SelectLudoType.PUBLIC));
    }
}
