using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>What people play together in a room of their own.</summary>
static class PlayTogether
{
    /// <summary>He brings out the countdown, looks at the wheel of numbers and the next draw, puts his name on the lucky spin, and opens a bingo. The server's clock runs ahead here, so that nothing can be played by it.</summary>
    [Way]
    public static async Task InRoom(Walker me)
    {
        await OwnRoom.Open(me);
        await Choose(me, "btn_countdownTimer");
        await me.Tap("btn_start");
        await me.Until("the countdown, which runs", static () => TimerAndCounterLogic.Inst.LogicData.Of(TimerType.TimerCountdown) is { State: TimerState.TimerRunning });
        await me.See("countdown");

        await Choose(me, "btnGuessedNumber");
        await me.See(UIDataMgr.UIGuessedNumber);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGuessedNumber);

        await Choose(me, "btn_bingoLottery");
        await me.See(UIDataMgr.UIRoomBingoLottery);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomBingoLottery);

        await Choose(me, "btnTurntable");
        await me.See(UIDataMgr.UICRTurntable);
        await me.Tap("btn_comfirm");
        await me.Tap("btn_sign_up");
        await me.Until("his name on the wheel", static () => CRTurntableLogic.Inst.LogicData.IsIn);
        await me.See("on the wheel");
        CRTurntableLogic.Inst.RequestTableFinish();
        await me.Until("the end of the spin", static () => !CRTurntableLogic.Inst.LogicData.IsOnHere);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRTurntable);

        await PlayBingo(me);
    }

    static async Task Choose(Walker me, string game)
    {
        await me.Tap("games");
        await me.See(UIDataMgr.UICRJoyCenter);
        await me.Tap(game);
    }

    static async Task PlayBingo(Walker me)
    {
        await Choose(me, "btn_bingo");
        await me.See(UIDataMgr.UIRoomBingo);
        await me.Tap("btn_sign_up_start");
        await me.Tap("btn_sign_up");
        await me.Until("his card", static () => RoomBingoLogic.Inst.LogicData.gameModel is { isEnrolled: true });
        await me.See("signed up");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomBingo);
    }
}
