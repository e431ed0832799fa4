using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>Truth or dare: somebody is drawn, turns a card and does what it says. The server draws; the window shows it.</summary>
public sealed class TruthOrDareLogic : SingletonLogic<TruthOrDareLogic, TruthOrDareData>
{
    /// <summary>So long the faces run. Whoever doesn't look on is asked then.</summary>
    public const float Draw = 8;

    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    public static void RequestGameView() => Send(Pck.RoomTdView, new TruthDareGameViewReq());

    public static void SpinOpt() => Send(Pck.RoomTdSpin, new TruthDareGameSpinReq());

    public void LotteryOpt(bool accept) => Send(Pck.RoomTdLotteryOpt, new TruthDareGameLotteryOptReq { Uuid = LogicData.uuid, Accept = accept });

    public void GameEndOpt() => Send(Pck.RoomTdEnd, new TruthDareGameEndReq { Uuid = LogicData.uuid });

    public void FlipCardOpt(int index)
    {
        if (LogicData.cards.ElementAtOrDefault(index) is not { } card)
            return;
        LogicData.FlipIndex = index;
        Send(Pck.RoomTdFlip, new TruthDareGameFlipReq { Uuid = LogicData.uuid, cardType = card.cardType });
    }

    // What the server tells

    public void GameViewResp(TruthDareGameViewRes res)
    {
        if (res.Game is not { } game)
        {
            LogicData.Reset();
            return;
        }
        if (LogicData.uuid == game.Uuid && (LogicData.isDrawing || LogicData.curStep.Value == game.State))
        {
            if (!LogicData.isDrawing)
                CheckNeedShowInviteing();
            return;
        }
        LogicData.Reset();
        (LogicData.cards, LogicData.flipCard) = (res.backCards, res.frontCard);
        LogicData.gameModel.Value = game;
        LogicData.curStep.ForceValue = game.State;
        CheckNeedShowInviteing();
    }

    public void LotteryNotify(TruthDareGameNotifyLottery notice)
    {
        LogicData.Reset();
        (LogicData.cards, LogicData.isDrawing) = (notice.Cards, true);
        LogicData.gameModel.Value = notice.Game;
        RoutineManager.WaitForSeconds(Draw, () =>
        {
            if (LogicData.uuid != notice.Game.Uuid)
                return;
            LogicData.isDrawing = false;
            if (LogicData.flipCard == null)
                LogicData.curStep.ForceValue = TdState.Show;
            CheckNeedShowInviteing();
        });
    }

    public void LotteryOptNotify(TruthDareGameLotteryOptRes res)
    {
        if (res.Code == (int)Code.Succ)
            LogicData.gameModel.Value?.isOpt = res.Accept;
        LogicData.gameModel.ForceUpdate();
    }

    public void FlipCardOpNotify(TruthDareGameNotifyFlip notice)
    {
        if (notice.Uuid != LogicData.uuid)
            return;
        LogicData.flipCard = notice.Card;
        LogicData.isDrawing = false;
        LogicData.gameModel.Value = notice.Game;
        LogicData.curStep.ForceValue = TdState.AfterFlip;
        if (LogicData.IsGuest && notice.Card.cardType == TruthDareCardType.AmazingCard)
            UIHelper.Toast("td_put_bag");
    }

    public void GameEndNotify(TruthDareGameNotifyEnd notice)
    {
        if (notice.Uuid != LogicData.uuid)
            return;
        if (notice.Reason == TruthDareEndReason.Reject && LogicData is { IsCompere: true, IsGuest: false })
            UIHelper.ShowUIConfirmSelect("td_invite_declined", null, MsgValueFrom.Normal);
        LogicData.Reset();
    }

    // The player himself was drawn

    void CheckNeedShowInviteing()
    {
        if (LogicData is { IsGuest: true, gameModel.Value: { isOpt: false } game } && game.roomId == RoomLogic.Inst.LogicData.roomId && !RoomLogic.Inst.LogicData.roomIsMinify
            && !UIManager.Inst.ExistUI(UIDataMgr.UIReconnect))
            ShowInviteTips();
    }

    /// <summary>Another page can have taken the question away before he had answered it.</summary>
    void ShowInviteTips()
    {
        if (LogicData.isInviteing && UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips1))
            return;
        LogicData.isInviteing = true;
        // Whoever has seen the lights find him sees it already.
        if (!UIManager.Inst.ExistUI(UIDataMgr.UITruthOrDare))
            UIHelper.ShowInRoom(UIDataMgr.UITruthOrDare);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData
        {
            tag = TruthOrDareData.Question,
            title = LocalizationManager.GetLocalizationData("td_name"),
            content = LocalizationManager.GetLocalizationData("td_invite_content"),
            yes = LocalizationManager.GetLocalizationData("td_participation"),
            no = LocalizationManager.GetLocalizationData("td_refuse"),
            contentTextType = YesAndNoData.TextType.EmojiText,
            OnYes = () =>
            {
                Answer(true);
                return true;
            },
            OnNo = () => Answer(false),
        });
    }

    void Answer(bool accept)
    {
        if (!LogicData.isInviteing)
            return;
        LogicData.isInviteing = false;
        LotteryOpt(accept);
    }

    // The others cheer him on

    public void SendGift(int index)
    {
        const int forCoins = 1;
        if (LogicData.flipCard?.Gifts.ElementAtOrDefault(index) is not { } gift || LogicData.guest is not { } guest)
            return;
        if (RoomLogic.Inst.LogicData.CheckUserOnline(guest.userId))
            QuickGift.Send(guest.userId, gift.giftId, gift.giftValue, gift.giftType == forCoins, gift.isCombo, gift.isLucky);
        else
            UIHelper.Toast("cr_nogiftuser");
    }
}
