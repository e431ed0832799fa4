/*
 * Measures three games in a chat room: a wheel of names, a wheel of numbers with bets, and bingo.
 * Each method enters the room through Rooms.Enter, opens the game's page and feeds it made-up
 * models or notices as if they had been sent. A callback for each frame then keeps the game or the
 * chat busy.
 */
using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna.Benchmarks;

/// <summary>What people play together in a room, with as many of them as there ever are.</summary>
static class RoomPlay
{
    const long House = 100_001;
    const int Names = 100, Players = 30, BetsASecond = 20;

    /// <summary>
    /// Ids start at 5000 here and in the sign-ups, so a guest drawn by number is one of the names
    /// on the wheel.
    /// </summary>
    static UserTinyModel Guest(int number) => new() { Userid = 5000 + number, Name = $"Guest {number}" };

    [Moving("a wheel with a hundred names turns", HasNews = true, IsLong = true)]
    static void Wheel(Stage stage)
    {
        Rooms.Enter(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRTurntable);
        stage.Wait(2);
        var now = TimeHelper.ServerSeconds;
        // Signing up ended a second ago and the game ends far in the future, so the wheel can turn
        // all the while.
        var game = new TurntableModel { Uuid = "wheel", roomId = House, ownerId = 5000, Owner = Guest(0), maxPlayers = Names, State = TurntableState.Start, signUpEndAt = now - 1, endAt = now + 100_000 };
        game.signUpUsers.AddRange(Enumerable.Range(0, Names).Select(static number => new TurntableSignUpModel { userId = 5000 + number, userName = $"Guest {number}" }));
        CRTurntableLogic.Inst.LogicData.SetTableModel(game);
        EventManager.Inst.OnCRTableView.Invoke(game);
        var next = 0.0;
        stage.EachFrame = () =>
        {
            if (Clock.Time < next)
                return;
            next = Clock.Time + LuckySpin.Turn;
            // The cast comes before the remainder: a next of 237.6 draws guest 37. As next starts
            // at 0, the first draw comes at once.
            EventManager.Inst.OnCRTableLotteryStart.Invoke(Guest((int)next % Names));
        };
    }

    [Moving("chips of thirty players fly over the wheel of numbers and a busy chat", HasNews = true, IsLong = true)]
    static void Chips(Stage stage)
    {
        Rooms.Enter(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGuessedNumber);
        stage.Until(static () => GuessedNumberLogic.Inst.LogicData.GameMode.Value != null);
        var frames = 0;
        stage.EachFrame = () =>
        {
            // 60 / 20 = 3, so a bet and a line come every third frame, which is twenty a second at
            // sixty frames.
            if (frames++ % (60 / BetsASecond) != 0)
                return;
            Rooms.Say();
            EventManager.Invoke(Enums.Pck.RecreationGuessNotifyBet, new NotifyGameBet { userId = 5000 + frames % Players, areaId = 1 + frames % GuessWheel.Areas, });
        };
    }

    [Moving("two cards of a room's bingo and a busy chat", HasNews = true, IsLong = true)]
    static void Bingo(Stage stage)
    {
        Rooms.Enter(stage);
        var data = RoomBingoLogic.Inst.LogicData;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomBingo);
        stage.Wait(2);
        var game = new BingoGameModel { bingoId = "bingo", Stage = BingoGameModel.State.Running, isEnrolled = true, Conf = new BingoGameConfig { cardMode = 1, Rate = BingoGameRate.X4, maxUser = Players }, beginAt = TimeHelper.ServerSeconds, Players = Players, Bingos = 9 };
        // 31 and 75 have no common divisor, so each number from 1 to 75 comes exactly once, but
        // scattered: 32, 63, 19 and so on.
        game.Cells.AddRange(Enumerable.Range(1, 75).Select(static number => new BingoGameCardCell { Number = number * 31 % 75 + 1 }));
        // Each run of Side cells starts 15 higher than the one before, and within it numbers go up
        // by 2. The second card is 1 higher everywhere: where the first has 1 and 3, it has 2 and
        // 4.
        game.Cards.AddRange(Enumerable.Range(0, 2).Select(static sn => BingoGameCard.Of(sn, [.. Enumerable.Range(0, BingoGameCard.Size).Select(cell => cell / BingoGameCard.Side * 15 + cell % BingoGameCard.Side * 2 + 1 + sn)])));
        data.gameModel = game;
        // The model has to be in place before the state is told.
        data.UpdateState(game.Stage);
        var frames = 0;
        stage.EachFrame = () =>
        {
            if (frames++ % 3 == 0)
                Rooms.Say();
        };
    }
}
