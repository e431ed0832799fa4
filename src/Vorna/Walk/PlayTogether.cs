using System.Globalization;
using ChatRoom;
using Vorna.LocalServer;
using Xclient;

namespace Vorna;

/// <summary>What people play together in a room of their own.</summary>
static class PlayTogether
{
    const int Red = 7, Black = 8;

    /// <summary>From look to look at his card, and how many he takes until a picture is worth it.</summary>
    const float Turn = 0.3f;
    const int SomeBalls = 60;

    const string Joined = "I have my card!";

    static RoomBingoData Bingo => RoomBingoLogic.Inst.LogicData;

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

        await me.See(UIDataMgr.UICRJoyCenter);
        await me.Tap("btnTurntable");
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

    /// <summary>Two people play a whole bingo and bet on the same turn of the wheel. One of them speaks Arabic, and each sees his own side.</summary>
    [Way(HasCompany = true, InRealTime = true, IsLong = true)]
    public static async Task Both(Walker me)
    {
        await OwnRoom.Open(me);
        // Whoever he brings along has the next number.
        var friend = PlayerData.Inst.id + 1;
        me.BringSpeaker("ar", Friend, RoomLogic.Inst.LogicData.roomId.ToString(CultureInfo.InvariantCulture));
        await me.Until("the friend", () => RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(friend) != null);
        foreach (var player in (int[])[PlayerData.Inst.id, friend])
            me.Server!.Play((Purse purse) => purse.Give(player, "a present", Reason.Welcome, new Amount(GoodsKind.Diamonds, 0, 1_000)));

        Bingo.setting.rate = BingoGameRate.X4;
        await PlayBingo(me);
        await me.Until("the friend's card", static () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(static line => line.msg is Xclient.NotifySayText { Text: Joined }));
        await me.Tap("btn_game_start");
        await me.Tap("btn_yes");
        await PlayToTheEnd(me);
        await me.Tap("leaveWinners");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomBingo);
        await Bet(me, Red);
    }

    static async Task Friend(Walker me)
    {
        await me.Go("hall");
        UIHelper.EnterChatRoom(long.Parse(me.Words[0], CultureInfo.InvariantCulture));
        await RoomTogether.IsIn(me);
        await me.See(UIDataMgr.UIRoomBingoRemindSignUp);
        await me.Tap("btnConfirm");
        await me.See(UIDataMgr.UIRoomBingo, "his card", static () => Bingo.gameModel is { isEnrolled: true });
        RoomMessageLogic.Inst.RequestChatText(Joined, []);
        await PlayToTheEnd(me);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomBingo);
        await Bet(me, Black);
    }

    /// <summary>He marks what is called, and calls his own line.</summary>
    static async Task PlayToTheEnd(Walker me)
    {
        await me.Until("the first ball", static () => Bingo.state.Value == BingoGameModel.State.Running);
        var window = UIManager.Inst.GetUI(UIDataMgr.UIRoomBingo)!.Node;
        for (var turn = 0; window.FindBelow("winners") is not { ActiveInHierarchy: true }; turn++)
        {
            var called = window.GetComponentInChildren<BallStrip>()?.Called;
            if (window.GetComponentsInChildren<BingoGridWidget>().FirstOrDefault(cell => !cell.Info.Click && called?.Contains(cell.Info.Num) == true) is { } cell)
                BingoPlayer.Tap(cell.Node);
            else if (window.GetComponentInChildren<BingoMapWidget>() is { IsBingo: true } card)
                BingoPlayer.Tap(card.Node.FindBelow("btnBingo")!);
            if (turn == SomeBalls)
                me.Keep("bingo is played");
            await me.Pause(Turn);
        }
        await me.See("who won");
    }

    /// <summary>He bets on a colour as soon as a round begins, and waits for the wheel.</summary>
    static async Task Bet(Walker me, int field)
    {
        var data = GuessedNumberLogic.Inst.LogicData;
        await me.Until("the next round", static () => GuessWheel.PhaseAt(TimeHelper.ServerMilliseconds) is { Phase: GuessGameState.Step1, Left: > GuessWheel.BetTime - 4 });
        await Choose(me, "btnGuessedNumber");
        await me.See(UIDataMgr.UIGuessedNumber, "its fields", () => data.GameMode.Value is { Areas.Count: GuessWheel.Areas });
        // Whoever is too slow for a round bets in the next one.
        while (!HasBet())
        {
            await me.Until("open bets", static () => IsOpen);
            await me.Tap("a colour", () => UIManager.Inst.GetUI(UIDataMgr.UIGuessedNumber)!.Node.FindBelow("BetList")!.Children[field - 1]);
            await me.Tap("btn_yes", IsDone);
            await me.Until("his chip", IsDone);
        }
        var round = data.GameMode.Value!.bureauId;
        await me.See("bets lie");
        await me.Until("the wheel's number", () => data.LotteryResult.Value?.bureauId == round && TimeHelper.ServerMilliseconds >= GuessWheel.BeginOf(round) + GuessWheel.StopsAfter * GuessWheel.Second);
        await me.See("the wheel stands");

        bool HasBet() => data.GameMode.Value!.Areas[field - 1].userBetDiamond > 0;
        bool IsDone() => HasBet() || !IsOpen;
    }

    static bool IsOpen => GuessWheel.PhaseAt(TimeHelper.ServerMilliseconds).Phase == GuessGameState.Step1;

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
    }
}
