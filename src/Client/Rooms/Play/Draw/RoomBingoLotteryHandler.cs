using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>The bingo draw.</summary>
public sealed class RoomBingoLotteryHandler : IBaseHandler
{
    static RoomBingoLotteryData Data => RoomBingoLotteryLogic.Inst.LogicData;

    /// <summary>Where the game has gone on meanwhile, it is looked at again. What is seen then says enough, unless he was too late to buy.</summary>
    static bool IsDone(int code)
    {
        var isOutdated = (Code)code is Code.ROOMBINGOGAMENotBingoId or Code.ROOMBINGONOTFillCard or Code.ROOMBINGONotRunningPhase or Code.ROOMBINGONoResult;
        if (isOutdated || code == (int)Code.ROOMBINGONotBetPhase)
            RoomBingoLotteryLogic.BingoView();
        return !isOutdated && code != (int)Code.ROOMBINGOBetAlready && RoomToast.IsDone(code);
    }

    [RoomMessageBody(Pck.RECREATIONBINGOView)]
    static void BingoView(BingoLotteryViewRes res)
    {
        if (res is not { Code: (int)Code.Succ, M: not null })
            return;
        // What the last draw has brought is in it: the page of the next one must not show less until that is told as well.
        if (res.M.User is { } user)
            PlayerData.Inst.SetDiamond(user.Balance);
        Data.gameModel.ForceValue = res.M;
    }

    [RoomMessageBody(Pck.RECREATIONBINGOCardSubmit)]
    static void CardSubmit(BingoLotteryCardSettingsRes res)
    {
        if (!IsDone(res.Code))
            return;
        Data.setting.SetCards(res.Card.Numbers);
        Take(res.Card);
    }

    [RoomMessageBody(Pck.RECREATIONBINGORandomCard)]
    static void RandomCard(BingoLotteryRandomCardRes res)
    {
        if (IsDone(res.Code))
            Take(res.Card);
    }

    static void Take(BingoGameCard card)
    {
        if (Data.gameModel.Value is not { User: { } user })
            return;
        user.UpdateCard(card);
        Data.gameModel.ForceUpdate();
    }

    [RoomMessageBody(Pck.RECREATIONBINGOBuy)]
    static void BuyCard(BingoLotteryBuyCardRes res)
    {
        if (!IsDone(res.Code))
            return;
        PlayerData.Inst.SetDiamond(res.Balance);
        EventManager.Invoke(EventEnum.UpdateVoucher);
        if (Data.gameModel.Value is not { User: { } user })
            return;
        user.betDiamond = res.betDiamond;
        foreach (var card in res.Cards)
            user.UpdateCard(card);
        Data.gameModel.ForceUpdate();
    }

    [RoomMessageBody(Pck.RECREATIONBINGONOTIFYStart)]
    static void Start(NotifyBingoLotteryStart notice) => RoomBingoLotteryLogic.BingoView();

    /// <summary>What was won follows from the balls.</summary>
    [RoomMessageBody(Pck.RECREATIONBINGORewardSubmit)]
    static void RewardSubmit(BingoLotteryRewardRes res)
    {
    }

    /// <inheritdoc cref="RewardSubmit"/>
    [RoomMessageBody(Pck.RECREATIONBINGOLotteryResult)]
    static void LotteryResult(BingoLotteryResultRes res)
    {
    }

    [RoomMessageBody(Pck.RECREATIONBINGOLotteryExit)]
    static void LotteryExit(BingoLotteryExitRes res)
    {
    }
}
