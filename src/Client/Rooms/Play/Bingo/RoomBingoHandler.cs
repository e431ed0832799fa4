using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;
using State = Xclient.BingoGameModel.State;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Bingo in the room. Windows hear each message after it has been taken here.</summary>
public sealed class RoomBingoHandler : IBaseHandler
{
    const int BoxTime = 3;

    static RoomBingoLogic Logic => RoomBingoLogic.Inst;

    static RoomBingoData Data => RoomBingoLogic.Inst.LogicData;

    [RoomMessageBody(Pck.ROOMBINGOView)]
    static void SetSetting(BingoGameViewRes res)
    {
        (Data.gameModel, Data.isGamePlaying) = (Code)res.Code switch
        {
            Code.Succ => (res.M, false),
            Code.ROOMBINGOGAMENotExists => (null, false),
            Code.ROOMBINGOGAMENotEnrolled or Code.ROOMBINGOGAMEPlayerFinished => (null, true),
            // Any other refusal says nothing of the game.
            _ => (Data.gameModel, Data.isGamePlaying),
        };
        // Whoever only looks on can still ask who has won.
        if (res.M is { } game)
            Data.bingoId = game.bingoId;
        Data.UpdateState(Data.gameModel?.Stage ?? State.Waiting);
    }

    /// <summary>The game itself comes with the news for everybody. Somebody else can have been faster: then his is shown.</summary>
    [RoomMessageBody(Pck.ROOMBINGOConfig)]
    static void SetSetting(BingoGameConfigSubmitRes res)
    {
        if (!RoomToast.IsDone(res.Code) && (Code)res.Code == Code.ROOMBINGOGAMEStart)
            RoomBingoLogic.RequestGameView();
    }

    [RoomAnswer(Pck.ROOMBINGOReturn)]
    static void GameReturn(BingoGameConfigReturnRes res) => Data.UpdateState(State.Waiting);

    [RoomAnswer(Pck.ROOMBINGOEnroll)]
    static void GameSignUp(BingoGameEnrollRes res)
    {
        Data.bingoId = res.bingoId;
        if (Data.gameModel is not { } game)
            return;
        game.isEnrolled = true;
        game.Cards = [.. res.Cards];
        Data.UpdateState(game.Stage);
    }

    [RoomMessageBody(Pck.ROOMBINGONOTIFYEnroll)]
    static void NotifyBingoGameSignUp(NotifyBingoGameEnroll notice)
    {
        if (Data.gameModel is { } game)
            (game.Players, game.Bingos) = (notice.Players, notice.Bingos);
    }

    /// <summary>A game is open, or it is no more.</summary>
    [RoomMessageBody(Pck.ROOMBINGONOTIFYEntrance)]
    static void NotifySignUpState(NotifyBingoGameSidebarEntrance notice)
    {
        var isShown = UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo);
        Data.callingId = notice.Code == (int)Code.Succ ? notice.bingoId : "";
        if (notice.Code == (int)Code.Succ)
        {
            if (notice.Owner?.Userid == PlayerData.Inst.id)
                LookAgain();
            else
                Tell(notice);
        }
        else
        {
            // A game that ended while its window was closed is still remembered here.
            var wasIn = Data.gameModel is { isEnrolled: true } known && known.bingoId == notice.bingoId || isShown && Data.state.Value == State.Enrolling;
            if (notice.Code == (int)Code.ROOMBINGOGAMEConfReturn && wasIn && notice.Owner?.Userid != PlayerData.Inst.id)
                TellDissolved();
            if (notice.Code is (int)Code.ROOMBINGOGAMEConfReturn or (int)Code.ROOMBINGOGAMEPlayerInsufficient)
                (Data.gameModel, Data.isGamePlaying) = (null, false);
            if (notice.Code == (int)Code.ROOMBINGOGAMEPlayerInsufficient && wasIn)
                UIHelper.Toast("bingo_too_few");
            if (isShown && Data.gameModel == null)
                Data.UpdateState(State.Waiting);
        }
        Logic.ShowEntry(notice.Enable);
    }

    static void Tell(NotifyBingoGameSidebarEntrance notice)
    {
        if (IsPreparing)
            UIManager.Inst.ToastByID("bingo_opened", param: notice.Owner?.Name);
        else if (UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo))
        {
            RoomBingoLogic.RequestGameView();
            return;
        }
        UIManager.Inst.WhenInRoom(() => Invite(new BingoCall(notice.onlyMember, notice.bingoId)));
    }

    /// <summary>Whoever is about to open one himself isn't torn away from what he chooses.</summary>
    static bool IsPreparing => UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo) && Data is { gameModel: null, isGamePlaying: false } && RoomLogic.Inst.LogicData.isOwnerOrAdmin;

    /// <summary>As long as he can still sign up.</summary>
    static void Invite(BingoCall call)
    {
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo) && Data.callingId == call.BingoId)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomBingoRemindSignUp, call);
    }

    static void TellDissolved() => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
    {
        title = LocalizationManager.GetLocalizationData("note"),
        content = LocalizationManager.GetLocalizationData("dissolve_content"),
        countdown_yes = "ok_time",
        countdown = BoxTime,
        OnYes = static () =>
        {
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoomBingo);
            return true;
        },
    });

    /// <summary>The numbers are chosen now.</summary>
    [RoomMessageBody(Pck.ROOMBINGONOTIFYFillCard)]
    static void NotifyFillCard(NotifyBingoGameFillCard notice) => CallIn(notice.bingoId);

    /// <summary>Whoever has signed up can have closed the window to talk on, or turned to another page, until it begins.</summary>
    static void CallIn(string id)
    {
        GoOn();
        UIManager.Inst.WhenInRoom(() =>
        {
            if (Data is { isGameActive: true, gameModel: { isEnrolled: true } own } && own.bingoId == id && !UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo))
                UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomBingo);
        });
    }

    /// <summary>Nobody can sign up any more.</summary>
    static void GoOn()
    {
        Data.callingId = "";
        if (!IsPreparing)
            LookAgain();
    }

    /// <summary>Only whoever has the window open has a game to follow.</summary>
    static void LookAgain()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo))
            RoomBingoLogic.RequestGameView();
    }

    [RoomAnswer(Pck.ROOMBINGOFillCard)]
    static void FillCard(BingoGameFillCardRes res) => Take(res.Card);

    [RoomAnswer(Pck.ROOMBINGORandomCard)]
    static void RandomCard(BingoGameRandomCardRes res) => Take(res.Card);

    static void Take(BingoGameCard? card)
    {
        if (card == null || Data.gameModel is not { } game)
            return;
        Data.TakeCard(card);
        Data.UpdateState(game.Stage);
    }

    /// <summary>What he left empty has been filled for him.</summary>
    [RoomAnswer(Pck.ROOMBINGOFillCardReady)]
    static void GameStart(BingoGameFillReadyRes res) => RoomBingoLogic.RequestGameView();

    [RoomAnswer(Pck.ROOMBINGOStart)]
    static void GameStart(BingoGameStartRes res)
    {
    }

    [RoomMessageBody(Pck.ROOMBINGONOTIFYCountDown)]
    static void GameCountDown(NotifyBingoGameCountDown notice) => CallIn(notice.bingoId);

    [RoomMessageBody(Pck.ROOMBINGONOTIFYStart)]
    static void NotifyGameStart(NotifyBingoGameStart notice)
    {
        Data.dicLockBingo.Clear();
        GoOn();
    }

    [RoomMessageBody(Pck.ROOMBINGOShowRank)]
    static void ShowRank(BingoGameShowRankRes res)
    {
    }

    [RoomMessageBody(Pck.ROOMBINGOMatch)]
    static void NumberMatch(BingoGameMatchRes res)
    {
        if (res is { Code: (int)Code.Succ, Marked: true } && Data.GetCard(res.Card)?.AllCells.FirstOrDefault(cell => cell.Number == res.Number) is { } cell)
            cell.Marked = true;
    }

    [RoomMessageBody(Pck.ROOMBINGOBingo)]
    static void Bingo(BingoGameBingoRes res)
    {
        if (res.Code == (int)Code.Succ && Data.GetCard(res.Card) is { } card)
            (card.IsBingo, card.Rank) = (true, res.Value);
        else
            Data.dicLockBingo[res.Card] = TimeHelper.ServerSeconds + res.Value;
    }

    [RoomMessageBody(Pck.ROOMBINGONOTIFYBingo)]
    static void NotifyBingo(NotifyBingoGameBingo notice)
    {
        if (Data.gameModel is not { } game)
            return;
        (game.Bingos, game.curBingos) = (notice.totalBingos, notice.curBinggos);
        game.Users = [.. notice.Users];
    }

    /// <summary>The window shows who has won.</summary>
    [RoomMessageBody(Pck.ROOMBINGONOTIFYEnd)]
    static void GameEnd(NotifyBingoGameEnd notice)
    {
    }

    [RoomAnswer(Pck.ROOMBINGOOpeningHope)]
    static void GameOpeningHope(BingoGameOpeningHopeRes res)
    {
    }

    [RoomMessageBody(Pck.ROOMBINGONOTIFYOpeningHope)]
    static void NotifyGameOpeningHope(NotifyBingoGameOpeningHope notice) => RoomMessageLogic.Inst.LogicData.Tell(ChatType.BingoOpenHope, notice);

    [RoomMessageBody(Pck.ROOMBINGOInActive)]
    static void InActive(BingoGameInActiveRes res)
    {
    }
}
