using GameHall;

namespace Vorna;

// The way back into a game that still runs.
public sealed partial class UIMain
{
    const int JoinTime = 30;

    /// <summary>With less than the smallest stake the player gets free coins.</summary>
    const int SmallestStake = 500;

    /// <summary>A game that began while the line was dead has taken his stake and plays without him. Pages that hide the hall hear of it too.</summary>
    internal static void OnLoginRes(LoginResponse reply) => Relink(reply.matchInfo, reply.bingoMatchInfo);

    /// <summary>Whoever still sits in a game is asked whether he goes back to it, on whatever page he is: he may have closed the question, or left on a dead line.</summary>
    internal static void AskAboutRunningGame() => HallNet.Inst.GameRoomDataRequest(static reply =>
    {
        // The main screen hears the answer by itself.
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIMain))
            Relink(reply?.matchInfo, reply?.bingoMatchInfo);
    });

    internal static void OnRefused(ErrorCode code)
    {
        if (code == ErrorCode.MatchGameFaildInmatch)
            AskAboutRunningGame();
    }

    void OnRelinkRes(RoomDataResponse reply) => Relink(reply.matchInfo, reply.bingoMatchInfo);

    internal static void Relink(MatchInfo? match, BingoMatchInfo? bingo = null)
    {
        if (match != null)
            RelinkLudo(match);
        else if (bingo != null)
            RelinkBingo(bingo);
    }

    public static void RelinkLudo(MatchInfo match)
    {
        ThemeManager.Inst.PreloadInUse();
        Ask("ids_toast_progressGame", () => MatchLogic.Inst.GoBackToGame(match), () =>
        {
            if (PlayerData.Inst.gold < SmallestStake)
                HallNet.Inst.RequestFreeGold(1);
            MatchLogic.Inst.SendMatchReGameOp(match.Roomid, 0, null);
        });
    }

    public static void RelinkBingo(BingoMatchInfo match) => Ask("ids_toast_bingoprogressgame",
        () => MatchLogic.Inst.SendMatchReGameOp(match.Roomid, 1, answer =>
        {
            if (answer is { Op: 1, Result: OperateResult.Success })
                BingoLogic.Inst.StartBingoGame(match.Roomid, match.Token, match.serverId);
            else
            {
                UIManager.Inst.HideBigLoading();
                UIManager.Inst.MakeSpecifyToast("ids_toast_gamefinish");
            }
        }),
        () => MatchLogic.Inst.SendMatchReGameOp(match.Roomid, 0, null));

    static void Ask(string question, Action goBack, Action giveUp) => UIManager.Inst.ShowMsgBox(new MsgBoxInfo
    {
        MsgBoxType = MsgBoxType.OK_CANCEL,
        MsgValueFrom = MsgValueFrom.Toast,
        TextValue = question,
        FunckBeforeOK = UIManager.Inst.ForgetOutdatedPops,
        FuncOK = () => GoBack(goBack),
        FuncCancel = giveUp,
    });

    /// <summary>On a dead line the question comes again with the next login.</summary>
    static void GoBack(Action join)
    {
        if (!MatchLogic.IsHallThere())
            return;
        UIManager.Inst.ShowBigLoading(JoinTime);
        join();
    }
}
