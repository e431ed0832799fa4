using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>The wheel of numbers.</summary>
public sealed class RoomGuessedNumberHandler : IBaseHandler
{
    /// <summary>It is not known which round was meant, and its wheel still turns: nothing to tell the player.</summary>
    const int UnknownRound = 1606, StillOpen = 1607;

    const int MostNews = 3;

    static GuessedNumberData Data => GuessedNumberLogic.Inst.LogicData;

    static bool CheckCode(int code) => code is not (UnknownRound or StillOpen) && RoomToast.IsDone(code);

    [RoomMessageBody(Pck.RecreationGuessView)]
    static void OnRecreationGuessView(GuessGameViewRes res)
    {
        if (CheckCode(res.Code))
            Data.GameMode.ForceValue = res.Game;
    }

    [RoomMessageBody(Pck.RecreationGuessBet)]
    static void OnRecreationGuessBet(GuessGameBetRes res)
    {
        if (!CheckCode(res.Code))
            return;
        PlayerData.Inst.SetDiamond(res.Balance);
        if (res.gameTickets < 0)
            return;
        GameVoucherManager.Inst.value = res.gameTickets;
        EventManager.Invoke(EventEnum.UpdateVoucherValue, (int)res.gameTickets);
    }

    [RoomMessageBody(Pck.RecreationGuessNotifyBet)]
    static void OnRecreationGuessNotifyBet(NotifyGameBet bet)
    {
        if (Data.GameMode.Value is not { } game || game.bureauId != bet.bureauId || game.Areas.Find(area => area.areaId == bet.areaId) is not { } area)
            return;
        area.totalBetDiamond = bet.totalBetDiamond;
        if (bet.userId == PlayerData.Inst.id)
            area.userBetDiamond += bet.userBetDiamond;
    }

    [RoomMessageBody(Pck.RecreationGuessLotteryResult)]
    static void OnRecreationGuessLotteryResult(GuessGameLotteryResultRes res)
    {
        if (CheckCode(res.Code))
            Data.LotteryResult.ForceValue = res;
    }

    [RoomMessageBody(Pck.RecreationGuessLotteryHistory)]
    static void OnRecreationGuessLotteryHistory(GuessGameLotteryHistoryRes res)
    {
        if (CheckCode(res.Code))
            Data.Histories.ForceValue = res.Histories;
    }

    [RoomMessageBody(Pck.RecreationGuessUserHistory)]
    static void OnRecreationGuessUserHistory(GuessGameUserHistoryRes res)
    {
        if (!CheckCode(res.Code))
            return;
        Data.GameUserHistoryPageData.SetData(res.Page, res.Divisions);
        Data.GameUserHistory.ForceValue = res;
    }

    [RoomMessageBody(Pck.RecreationGuessUserRank)]
    static void OnRecreationGuessUserRank(GuessGameUserRankRes res)
    {
        if (CheckCode(res.Code))
            Data.UserRank.ForceValue = res;
    }

    [RoomMessageBody(Pck.RecreationGuessRoomRank)]
    static void OnRecreationGuessRoomRank(GuessGameRoomRankRes res)
    {
        if (CheckCode(res.Code))
            Data.RoomRank.ForceValue = res;
    }

    [RoomMessageBody(Pck.RecreationGuessActive)]
    static void OnRecreationGuessActive(GuessGameActiveRes res)
    {
    }

    /// <summary>Winners of the own room come first.</summary>
    [RoomMessageBody(Pck.RecreationGuessNotifyReward)]
    static void OnRecreationGuessNotifyReward(NotifyGuessGameReward notice)
    {
        if (!ClientRoomLocalSetting.instance.guessedNumber)
            return;
        var own = notice.Users.FindAll(static winner => winner.roomId == RoomLogic.Inst.LogicData.roomId);
        foreach (var winner in (own.Count > 0 ? own : notice.Users).Take(MostNews))
            RoomMessageLogic.Inst.LogicData.AddBroadCastMessage(BroadcastType.GuessedNumberBroadcast, winner);
        RoomViewHelper.GetRoomDataView()?.RefreshMessageView();
    }
}
