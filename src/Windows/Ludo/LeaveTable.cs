using System.Globalization;
using ChessGame;

namespace Vorna;

/// <summary>The way out of a running game: a question first, which says what leaving costs.</summary>
public static class LeaveTable
{
    static LDGameManager Game => LDGameManager.Inst;

    public static void Ask()
    {
        if (SceneLoader.Inst.GetSceneName() != SceneStateType.LUDO)
            return;
        if (Game.IsWatching)
            GameNet.Inst.SendQuitRoom();
        else if (Game.IsFinish(PlayerData.Inst.id) && (Game.RoomInfo.roomType != RoomType.Gank || Game.EarlyDrop != null))
            AskToTakePrize();
        else if (Game.RoomInfo.matchType is MatchType.PUBLIC or MatchType.TEAM)
            GameNet.Inst.AskQuitPunish(answer => AskToLose(Messages.Decode<QuitGamePunishTimeResponse>(answer).punishTime));
        else if (Game.RoomInfo.matchType == MatchType.PRIVATE)
            Show("ids_toast_leavegame");
        else
            AskToLose(0);
    }

    static void AskToTakePrize()
    {
        var place = Game.RoomInfo.matchType == MatchType.PRIVATE ? 0 : Game.playerWinStatus.GetValueOrDefault(PlayerData.Inst.id);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = place is 1 or 2 ? $"ids_toast_earlyleave{place}" : "ids_toast_earlyleave",
            FuncOK = () => EventManager.Invoke(EventEnum.PelmarEarlySettle),
        });
    }

    static void AskToLose(long punishSeconds)
    {
        if (!UIManager.Inst.ExistUI(UIDataMgr.UILudo) || Game.GameState == GameState.None)
            return;
        if (punishSeconds > 0)
            Show("ids_toast_leave_game_punish", $"{punishSeconds / 60:00}:{punishSeconds % 60:00}");
        else
            Show("ids_toast_exit1", Game.RoomInfo.cost.ToString("N0", CultureInfo.InvariantCulture));
    }

    static void Show(string text, params object[] values) => UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBoxStyle2, new MsgBoxInfo
    {
        MsgValueFrom = MsgValueFrom.Toast,
        TextTitle = "ids_ui_table_leave_title",
        TextValue = text,
        Params = values,
        TextOK = "ids_ui_table_leave",
        TextCancel = "ids_ui_table_stay",
        FuncOK = Leave,
    });

    static void Leave()
    {
        if (Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode)
            MatchLogic.Inst.OnPrivateGameBackRequest(false);
        GameNet.Inst.SendQuitRoom();
    }
}
