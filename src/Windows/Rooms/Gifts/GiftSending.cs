using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>Gives what is chosen. Some gifts can be given again and again with one tap, as long as their ring runs.</summary>
public sealed class GiftSending : BaseBehaviour
{
    /// <summary>Most answers come sooner, and the button needn't show that it waits.</summary>
    const float Moment = 0.2f;

    [Bind] readonly Node sendNode = null!;
    [Bind] readonly Button btn_send = null!;
    [Bind] readonly Button btn_combo = null!;
    [Bind("btn_combo")] readonly GiftComboWidget comboWidget = null!;

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    static RoomData Room => RoomLogic.Inst.LogicData;

    UICRGifts Window => field ??= GetComponentInParent<UICRGifts>()!;

    GiftAccess Access => field ??= GetComponentInParent<GiftAccess>()!;

    /// <summary>The last gift, until its answer has come: he sees nothing of it before, and whoever taps again would pay twice for one.</summary>
    Sent? unanswered;

    bool IsOnItsWay => unanswered != null && IsChosen(unanswered);

    protected override void OnCreated()
    {
        Bind(btn_send, () =>
        {
            if (IsOnItsWay)
                return;
            SendGifts();
            TrackEventManager.TagClick("gift_shop", "send_gift_click", "100583");
        });
        Bind(btn_combo, SendGifts);
    }

    protected override void OnEnabled()
    {
        Hear(EventEnum.OnCurrentSendGiftCountChanged, ResetOrRecoveryCombo);
        Hear(EventEnum.OnCurrentReceiveUserChanged, ResetOrRecoveryCombo);
        Hear(EventManager.Inst.OnMicUp, user => NoteSeated(user, btn_send.Node, btn_combo.Node));
        unanswered = null;
        ResetOrRecoveryCombo();
    }

    /// <summary>What everybody gets takes more now: a tap that was on its way was meant for the sum that he has read.</summary>
    public static void NoteSeated(ClientUserMicModel user, params Node[] buttons)
    {
        if (Gifts.Receivers > 1 && !user.IsMySelf())
            Array.ForEach(buttons, static button => Surprise.Note(button));
    }

    static void Close() => UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);

    /// <summary>What has been sent; the player may choose something else before the answer comes.</summary>
    sealed record Sent(Prop Gift, ClientUserModel To, int Count, int Combo, bool IsCombo);

    void SendGifts()
    {
        const int Free = 2;
        if (Gifts.m_sendToUser is not { } to)
        {
            Window.Receiver.Choose();
            return;
        }
        if (Gifts.GetCurTabSelProp() is not { } gift)
            return;
        if (PlayerData.Inst.IsTourist && gift.GiftType != Free)
        {
            var back = Window.With(new CRGiftsData(Gifts.sendCount, to, gift.Id));
            Close();
            GuestWish.Inst.AskToLink(GuestWish.ToGive, Room.WhileHere(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, back)));
            return;
        }
        var count = Gifts.sendCount;
        if (count < 1)
            return;
        if (gift.GiftType == Free)
            SendFree(new Sent(gift, to, count, 0, false));
        else if (CanPay(gift, Gifts.CostOf(gift)))
            Buy(gift, to, count);
    }

    /// <returns>Ends the waiting.</returns>
    Action AwaitAnswer(Sent sent)
    {
        unanswered = sent;
        After(Moment, ShowWaiting);
        return () =>
        {
            if (IsDestroyed || unanswered != sent)
                return;
            unanswered = null;
            ShowWaiting();
        };
    }

    void ShowWaiting() => Access.IsWaiting = IsOnItsWay;

    void SendFree(Sent sent)
    {
        var close = this.WhileOpen(Close);
        if (sent.To.GetUserId() == RoomData.AllSeated)
            UIHelper.Toast("gift_free_for_one");
        else if (sent.Gift.Num < sent.Count)
            UIHelper.Toast("gift_still_growing");
        else if (Window.SendType == SendGiftType.Rebroadcast)
            RoomLogic.LiveSendGift(GetReqLiveSendGift(sent.Gift, sent.Count, 0), reply =>
            {
                close();
                EventManager.Inst.UpdatePropGiftNum.Invoke(reply.GiftId, reply.BackpackLeft);
                RoomLogic.UpdateMoney(reply.GiftType, reply.Balance);
            }, AwaitAnswer(sent));
        else
            RoomMessageLogic.RequestSendAFKGift(sent.To.GetUserId(), sent.Gift.Id, sent.Count, reply =>
            {
                Confirm(reply?.Code, sent);
                if (reply is { Code: (int)Enums.Code.Succ })
                    close();
            }, AwaitAnswer(sent));
    }

    bool CanPay(Prop gift, long cost)
    {
        const int ForCoins = 1;
        return gift.GiftType == ForCoins
            ? PlayerData.Inst.CostMoney(MoneyType.GOLD, cost, LackCurrencyTip.MsgBox, Close)
            : PlayerData.Inst.diamond >= cost || OfferDiamonds(cost);
    }

    /// <summary>Either the room's own offer, or the way to the shop.</summary>
    bool OfferDiamonds(long cost)
    {
        RoomRechargeLogic.Inst.CheckGiftBag(isShown =>
        {
            if (!isShown && !IsDestroyed)
                PlayerData.Inst.CostMoney(MoneyType.DIAMOND, cost, LackCurrencyTip.MsgBox, Close);
        });
        return false;
    }

    void Buy(Prop gift, ClientUserModel to, int count)
    {
        const int ForCoins = 1;
        var isCombo = Gifts.IsComboGift(gift.Id, Gifts.currentTabType);
        var sent = new Sent(gift, to, count, Gifts.comboGift.checkCombo(isCombo, gift.Id, to.GetUserId(), count), isCombo);
        var isLucky = gift.GetPropLabelType() == PropLabelType.Lucky;
        var end = AwaitAnswer(sent);
        if (Window.SendType == SendGiftType.Rebroadcast)
        {
            Gifts.comboGift.requestCombo = sent.Combo;
            RoomLogic.LiveSendGift(GetReqLiveSendGift(gift, count, sent.Combo), reply =>
            {
                SuccessCallBack(sent);
                RoomLogic.UpdateMoney(reply.GiftType, reply.Balance);
            }, end);
        }
        else if (to.GetUserId() == RoomData.AllSeated && gift.GiftType == ForCoins)
            RoomMessageLogic.Inst.RequestSendCoinGiftBatch(isLucky, gift.Id, count, sent.Combo, reply => Confirm(reply?.Code, sent), end);
        else if (to.GetUserId() == RoomData.AllSeated)
            RoomMessageLogic.Inst.RequestSendDiamondGiftBatch(isLucky, gift.Id, count, sent.Combo, reply => Confirm(reply?.Code, sent), end);
        else if (gift.GiftType == ForCoins)
            RoomMessageLogic.Inst.RequestSendCoinGift(isLucky, to.GetUserId(), gift.Id, count, sent.Combo, gift.GetPropTag(), reply => Confirm(reply?.Code, sent), ended: end);
        else
            RoomMessageLogic.Inst.RequestSendDiamondGift(isLucky, to.GetUserId(), gift.Id, count, sent.Combo, gift.GetPropTag(), reply => Confirm(reply?.Code, sent), ended: end);
        if (!isCombo)
            Close();
    }

    void Confirm(int? code, Sent sent)
    {
        if (code == (int)Enums.Code.Succ)
            SuccessCallBack(sent);
    }

    ReqLiveSendGift GetReqLiveSendGift(Prop prop, int num, int combo) => new()
    {
        RoomId = Room.roomId,
        GameId = RebroadcastLogic.Inst.LogicData.gameId,
        ToUid = Window.Watched!.send_target!.Idx,
        ToPosition = (int)Window.Watched.send_target.MapArea,
        GiftId = prop.Id,
        Amount = num,
        Src = GiftSrc.GiftBuy,
        Combo = combo,
    };

    void SuccessCallBack(Sent sent)
    {
        if (sent.IsCombo)
            Gifts.comboGift.successCombo = sent.Combo;
        Gifts.comboGift.doCombo(sent.IsCombo, sent.Gift.Id, sent.To.GetUserId(), sent.Combo, sent.Count, () => RefreshCombo(sent));
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.click);
    }

    static bool IsChosen(Sent sent) =>
        Gifts.GetCurTabSelProp()?.Id == sent.Gift.Id && Gifts.m_sendToUser?.GetUserId() == sent.To.GetUserId() && Gifts.sendCount == sent.Count;

    /// <summary>Only while this is still what he has chosen.</summary>
    void RefreshCombo(Sent sent)
    {
        if (IsDestroyed || !IsChosen(sent))
            return;
        ShowCombo(true);
        comboWidget.RefreshCombo(sent.Combo * sent.Count, () => ShowCombo(false));
    }

    // Again and again

    /// <summary>A row that is still running shows its button again.</summary>
    public void ResetOrRecoveryCombo()
    {
        btn_send.About = btn_combo.About = Gifts.GetCurTabSelProp()?.Id;
        var (giftId, combo) = (Gifts.GetCurTabSelProp()?.Id ?? 0, Gifts.comboGift);
        if (Gifts.m_sendToUser is { } to && combo.isSameComboGift(Gifts.IsComboGift(giftId, Gifts.currentTabType), giftId, to.GetUserId(), Gifts.sendCount))
        {
            ShowCombo(true);
            comboWidget.RecoveryCombo(Gifts.sendCount * combo.successCombo, combo.comboTimestamp, () => ShowCombo(false));
        }
        else
            ShowCombo(false);
        ShowWaiting();
    }

    void ShowCombo(bool isRunning)
    {
        sendNode.SetActive(!isRunning);
        btn_combo.Node.SetActive(isRunning);
    }
}
