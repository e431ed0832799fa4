using ChessGame;
using Vorna.Engine;

namespace Vorna;

// The result of a bingo game: the places of the finished cards, and what was found on them.
public sealed partial class UIDominoEndWin
{
    [Bind] readonly BingoResult bingo = null!;

    const int MostCards = 4;

    bool isAskingBingo;

    static bool IsVipBingo => BingoLogic.Inst.LogicData.RoomData?.roomType == BingoGame.RoomType.Vip;

    void SetBingoGameResults(GameResults result)
    {
        var (places, prizes) = (result.winsInBingoGame ?? [], result.rewardsInBingoGame ?? []);
        var isWin = places.Length + prizes.Count > 0;
        PlayerData.Inst.LastWinMoney = (int)(places.Sum(UIEndBingoRankItem.PrizeOf) + prizes.Where(static prize => prize.Enum == BingoGame.RewardEnum.Coin).Sum(static prize => prize.Num));
        ShowEnd(isWin, places.Length > 0 ? $"bingo_won_{Math.Min(places.Length, MostCards)}" : isWin ? "ids_ui_result_good_game" : "ids_ui_result_over", goesBack: false);

        heads.Clear();
        rows.SetActive(false);
        vip_again.SetActive(false);
        bingo.Show(places, prizes);
        // Whoever still marks his cards when the round is over taps into its result.
        HoldExits();

        ShowGains(
            result.skinBoxInBingoGame is { } chest ? new SkinBox { Id = chest.Id, Index = chest.Index, isFirstAdd = chest.isFirstAdd } : null,
            result.bingoChatRoomProps?.ConvertAll(static prop => new ChatRoomProp { propPicUrl = prop.propPicUrl, Num = prop.Num }),
            result.coinBox is BingoGame.CoinBox box ? new CoinBox { limitNum = box.limitNum, beforeNum = box.beforeNum, currentNum = box.currentNum, addNum = box.addNum } : null,
            result.TFPower);
    }

    // Again

    void PlayBingoAgain()
    {
        // A hosted table waits for him, and hears of him when the hall is back.
        if (Intel.NetworkReachability == NetworkReachability.None || !IsVipBingo && !HallNet.Inst.IsPlusConnected())
        {
            UIManager.Inst.ToastByID("ids_toast_noNetError", ToastDelayType.ShortDelay);
        }
        else if (IsVipBingo)
        {
            CancelReturn();
            OnCloseBtnDown();
            UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
            // His seat is kept for a while.
            HallNet.Inst.SendVipRoomRequest(VipRoomOperation.PlayAgain, new VipRoomRequestData(), true);
            LeaveGame();
            SceneLoader.Inst.LoadPlaza(static () => HallManager.Inst.OnGameModeDown(GameMode.BINGO_VIP, -1), true, MainType.BATTLE);
        }
        else if (!isAskingBingo)
        {
            isAskingBingo = true;
            BingoLogic.Inst.SendBingoGameBack(() => !IsDestroyed && Node.ActiveInHierarchy);
        }
    }

    void OnBingoPlayAgainRes(bool success)
    {
        isAskingBingo = false;
        if (!canExit)
            return;
        CancelReturn();
        OnCloseBtnDown();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        LeaveGame();
        SceneLoader.Inst.LoadPlaza(success ? OpenBingo : null, success, MainType.BATTLE);

        static void OpenBingo()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
            UIDataMgr.UIBingoMatching.Tell(BingoMatchingOP.MATCHGAMESUCESS);
        }
    }
}
