using System.Globalization;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

using Vorna.Lasting;

/// <summary>The way out of a running game: a question first, which says what leaving costs.</summary>
public static class LeaveTable
{
    /// <summary>Seconds within which the question is there and the server has heard of the answer. A window whose line is dead closes all the same.</summary>
    const double Patience = 3;

    static readonly AppStatic<State> state = new(static () => new State());

    static LDGameManager Game => LDGameManager.Inst;

    /// <summary>Whoever closes the window in a game is asked what the back key asks, and the window goes with his yes.</summary>
    /// <returns>Whether it stays open until then.</returns>
    public static bool AskToClose()
    {
        var current = state.Value;
        if (SceneLoader.Inst.GetSceneName() != SceneStateType.LUDO || Game.IsWatching || Game.GameState == GameState.None)
            return false;
        // Whoever closes the window over the question means it.
        if (current.Question is { } asked && UIManager.Inst.IsAsking(asked))
            return false;
        if (Clock.RealTime - current.AskedAt > Patience)
            return false;
        current.AskedAt ??= Clock.RealTime;
        Ask();
        current.Closes = true;
        return true;
    }

    /// <summary>What was asked at the last table, or over the last line, gets no answer any more.</summary>
    public static void ForgetQuestion() => state.Value.AskedAt = null;

    /// <summary>The game has been left; when the window was to be closed, it closes now.</summary>
    static void CloseIfAsked()
    {
        if (!state.Value.Closes)
            return;
        EventManager.Inst.QuitLDRoom += static _ => GameWindow.CloseAll();
        RoutineManager.WaitForSeconds((float)Patience, GameWindow.CloseAll);
    }

    public static void Ask()
    {
        if (SceneLoader.Inst.GetSceneName() != SceneStateType.LUDO)
            return;
        state.Value.Closes = false;
        if (Game.IsWatching)
            GameNet.Inst.SendQuitRoom();
        else if (Game.IsFinish(PlayerData.Inst.id) && (Game.RoomInfo.roomType != RoomType.Gank || Game.EarlyDrop != null))
            AskToTakePrize();
        else if (Game.RoomInfo.matchType is MatchType.PUBLIC or MatchType.TEAM && GameNet.Inst.IsOpen())
            AskWhatItCosts();
        else if (Game.RoomInfo.matchType == MatchType.PRIVATE)
            AskFriend();
        else
            AskToLose(0);
    }

    static void AskFriend()
    {
        state.Value.AskedAt = null;
        Show("ids_toast_leavegame");
    }

    static void AskToTakePrize()
    {
        state.Value.AskedAt = null;
        var place = Game.RoomInfo.matchType == MatchType.PRIVATE ? 0 : Game.playerWinStatus.GetValueOrDefault(PlayerData.Inst.id);
        Show(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = place is 1 or 2 ? $"ids_toast_earlyleave{place}" : "ids_toast_earlyleave",
            FuncOK = static () =>
            {
                TakePrize();
                CloseIfAsked();
            },
        });
    }

    /// <summary>He has finished, and doesn't wait for the others.</summary>
    public static void TakePrize()
    {
        RememberLobby();
        EventManager.Invoke(EventEnum.PelmarEarlySettle);
    }

    /// <summary>A dead line brings no answer: then the question is about his stake alone.</summary>
    static void AskWhatItCosts()
    {
        // Whoever taps again meanwhile is asked once.
        if (state.Value.Waiting is not { IsOver: false })
            state.Value.Waiting = RoutineManager.WaitForSeconds((float)Patience, static () => AskToLose(0));
        GameNet.Inst.AskQuitPunish(static answer =>
        {
            if (state.Value.Waiting is not { IsOver: false } waiting)
                return;
            waiting.Stop();
            AskToLose(Messages.Decode<QuitGamePunishTimeResponse>(answer).punishTime);
        });
    }

    static void AskToLose(long punishSeconds)
    {
        state.Value.AskedAt = null;
        // The game can have ended meanwhile.
        if (GameWindow.StaysOpen == null || !UIManager.Inst.ExistUI(UIDataMgr.UILudo) || Game.GameState == GameState.None)
            return;
        if (punishSeconds > 0)
            Show("ids_toast_leave_game_punish", $"{punishSeconds / 60:00}:{punishSeconds % 60:00}");
        else
            Show("ids_toast_exit1", Game.RoomInfo.cost.ToString("N0", CultureInfo.InvariantCulture));
    }

    static void Show(string text, params object[] values) => Show(UIDataMgr.UIMsgBoxStyle2, new MsgBoxInfo
    {
        MsgValueFrom = MsgValueFrom.Toast,
        TextTitle = "ids_ui_table_leave_title",
        TextValue = text,
        Params = values,
        TextOK = "ids_ui_table_leave",
        TextCancel = "ids_ui_table_stay",
        FuncOK = Leave,
    });

    static void Show(UIData<MsgBoxInfo> box, MsgBoxInfo question)
    {
        state.Value.Question = question;
        UIManager.Inst.ShowUIForms(box, question);
    }

    static void Leave()
    {
        RememberLobby();
        if (Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode)
            MatchLogic.Inst.OnPrivateGameBackRequest(false);
        GameNet.Inst.SendQuitRoom();
        CloseIfAsked();
    }

    /// <summary>From a hosted table the way leads back to where it was found.</summary>
    static void RememberLobby() => RevertManager.Inst.m_changeToVipRoom |= Game.RoomInfo.IsVipMode;

    sealed class State
    {
        public bool Closes;

        public MsgBoxInfo? Question;

        /// <summary>Since when the question is on its way; null when it has come.</summary>
        public double? AskedAt;

        /// <summary>For what leaving costs.</summary>
        public Routine? Waiting;
    }
}
