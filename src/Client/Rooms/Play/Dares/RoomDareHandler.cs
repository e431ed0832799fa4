using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Truth or dare.</summary>
public sealed class RoomDareHandler : IBaseHandler
{
    static TruthOrDareLogic Game => TruthOrDareLogic.Inst;

    [RoomMessageBody(Pck.RoomTdView)]
    static void OnView(TruthDareGameViewRes res) => Game.GameViewResp(res);

    [RoomMessageBody(Pck.RoomTdSpin)]
    static void OnSpin(TruthDareGameSpinRes res)
    {
        if (res.Code == (int)Code.TdSpinLess)
            UIHelper.Toast("td_least2");
        else if (res.Code != (int)Code.Succ)
            RoomToast.ShowRoomToast(res.Code);
    }

    [RoomMessageBody(Pck.RoomTdNotifyLotteryShow)]
    static void OnDraw(TruthDareGameNotifyLottery notice) => Game.LotteryNotify(notice);

    [RoomMessageBody(Pck.RoomTdLotteryOpt)]
    static void OnAnswer(TruthDareGameLotteryOptRes res) => Game.LotteryOptNotify(res);

    /// <summary>Whoever turns a card or ends the round sees it with the others.</summary>
    [RoomMessageBody(Pck.RoomTdFlip)]
    static void OnTurn(TruthDareGameFlipRes res)
    {
    }

    /// <inheritdoc cref="OnTurn"/>
    [RoomMessageBody(Pck.RoomTdEnd)]
    static void OnSkip(TruthDareGameEndRes res)
    {
    }

    [RoomMessageBody(Pck.RoomTdNotifyFlip)]
    static void OnNotifyTurn(TruthDareGameNotifyFlip notice) => Game.FlipCardOpNotify(notice);

    [RoomMessageBody(Pck.RoomTdNotifyEnd)]
    static void OnNotifyEnd(TruthDareGameNotifyEnd notice) => Game.GameEndNotify(notice);

    /// <summary>A surprise held a present, in this room or another.</summary>
    [RoomMessageBody(Pck.RoomTdBroadcastAmazing)]
    static void OnSurprise(TruthDareAmazingBroadCast notice)
    {
        if (!RoomMessageData.CheckUserMessage(notice.User.userId))
            return;
        RoomMessageLogic.Inst.LogicData.AddBroadCastMessage(BroadcastType.TruthAndDareBroadcast, new ClientNoticeGetGift(notice.roomId, notice.User.userId, notice.User.headPhoto, notice.User.headStyle,
            notice.User.Name, notice.propId, notice.propName, notice.propNum, notice.propImg, notice.isPatch));
        RoomViewHelper.GetRoomDataView()?.RefreshMessageView();
    }
}
