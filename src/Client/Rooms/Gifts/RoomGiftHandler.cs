using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Gifts and moving pictures in a room.</summary>
public sealed class RoomGiftHandler : IBaseHandler
{
    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    static bool IsHeard(UserTinyModel user) => RoomMessageData.CheckUserMessage(user.Userid);

    // The player's own gifts

    [RoomMessageBody(Pck.RoomCoinGift)]
    static void OnCoinGift(SendGiftRes res)
    {
        if (!RoomToast.IsDone(res.Code))
        {
            OnRefused((Code)res.Code);
            return;
        }
        PlayerData.Inst.SetGold(res.Balance);
        BagLogic.Inst.OnGiven(res.Src, res.giftId, res.backpackId, res.backpackLeft);
        RoomLogic.CheckGiftEvent();
    }

    [RoomMessageBody(Pck.RoomDiamondGift)]
    static void OnDiamondGift(SendDiamondGiftRes res)
    {
        if (!RoomToast.IsDone(res.Code))
        {
            OnRefused((Code)res.Code);
            return;
        }
        PlayerData.Inst.SetDiamond(res.Balance);
        BagLogic.Inst.OnGiven(res.Src, res.giftId, res.backpackId, res.backpackLeft);
        RoomLogic.CheckGiftEvent();
    }

    /// <summary>The player was shown a gift that the room doesn't have, or not for him.</summary>
    static void OnRefused(Code code)
    {
        if (code is Code.Fail or Code.GiftNotFound or Code.ROOMMGExcept or Code.ROOMRoyalExcept)
            RoomGiftLogic.Inst.GetPropList();
        else if (code is Code.PROPInsufficient or Code.PropExpired)
            BagLogic.Inst.RequestBag();
    }

    [RoomMessageBody(Pck.RoomBatchCoinGift)]
    static void OnBatchCoinGift(BatchSendCoinGiftRes res)
    {
        if (IsAllDone(res.Code))
            PlayerData.Inst.SetGold(res.Balance);
    }

    [RoomMessageBody(Pck.RoomBatchDiamondGift)]
    static void OnBatchDiamondGift(BatchSendDiamondGiftRes res)
    {
        if (IsAllDone(res.Code))
            PlayerData.Inst.SetDiamond(res.Balance);
    }

    static bool IsAllDone(int code)
    {
        switch ((Code)code)
        {
            case Code.CenterCoinInsufficientBalance:
                UIHelper.GoToStore(MoneyType.GOLD, ClosePanel);
                return false;
            case Code.CenterNotSufficientFunds:
                UIHelper.GoToStore(MoneyType.DIAMOND, ClosePanel);
                return false;
            default:
                return RoomToast.IsDone(code);
        }
    }

    static void ClosePanel() => UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);

    [RoomMessageBody(Pck.RoomFakeGiftSubmit)]
    static void OnRoomFakeGiftSubmit(SubmitFakeGiftRes res)
    {
        if ((Code)res.Code is Code.Succ or Code.FakeGiftLimit)
            EventManager.Inst.UpdatePropGiftNum.Invoke(res.giftId, res.Count);
    }

    [RoomAnswer(Pck.RoomFakeGiftSend)]
    static void OnAFKGift(SendFakeGiftRes res) => EventManager.Inst.UpdatePropGiftNum.Invoke(res.giftId, res.Number);

    [RoomMessageBody(Pck.RoomNoticePropUpdate)]
    static void OnNoticePropUpdate(Kafka.UpdatePropNotice notice) => RoomGiftLogic.Inst.LogicData.Update(notice.PropUpLists);

    [RoomMessageBody(Pck.RoomNoticeAsset)]
    static void OnNoticeUserAssetChange(NotifyUserAssetChange change) => RoomMessageData.OnNoticeUserAssetChange(change);

    // Everybody's gifts

    [RoomMessageBody(Pck.RoomNoticeCoinGift)]
    static void OnNoticeCoinGift(NotifySendGift notice)
    {
        if (!IsHeard(notice.User))
            return;
        Talk.OnNoticeSendGift(notice);
        RoomMessageData.SendMoneyAddEvent(notice.User.Userid, notice.lotteryAmounts, SampleCurrencyBalanceType.Coin);
        ShowOnSeat(notice.Gift, notice.toUser, notice.gameSeat);
    }

    [RoomMessageBody(Pck.RoomNoticeDiamondGift)]
    static void OnNoticeDiamondGift(NotifySendDiamondGift notice)
    {
        if (IsHeard(notice.User))
        {
            Talk.OnNoticeDiamondGift(notice);
            RoomMessageData.SendMoneyAddEvent(notice.User.Userid, notice.lotteryAmounts, SampleCurrencyBalanceType.Diamond);
            ShowOnSeat(notice.Gift, notice.toUser, notice.gameSeat);
        }
    }

    /// <summary>Some gifts move on the seat of whoever gets them.</summary>
    static void ShowOnSeat(GiftView gift, UserTinyModel? to, int gameSeat)
    {
        if (gift.giftType != GiftType.GiftMicEffect)
            return;
        if (to != null && RoomMicLogic.Inst.LogicData.GetUserModelByUid(to.Userid) is { } seated)
            RoomViewHelper.GetRoomMicView()?.OnMicGift(seated.GetMicOrder(), gift.Id, gift.Num);
        EventManager.Invoke(EventEnum.RebrocastMicEffect, gameSeat, gift.Id, gift.Num);
    }

    [RoomMessageBody(Pck.RoomNoticeBatchCoinGift)]
    static void OnNoticeBatchCoinGift(NotifyBatchSendCoinGift notice) => Talk.OnNoticeBatchCoinGift(notice);

    [RoomMessageBody(Pck.RoomNoticeBatchDiamondGift)]
    static void OnNoticeBatchDiamondGift(NotifyBatchSendDiamondGift notice) => Talk.OnNoticeBatchDiamondGift(notice);

    [RoomMessageBody(Pck.RoomNoticeLuckyGift)]
    static void OnNoticeLuckyGift(NotifyLuckyGift notice)
    {
        if (IsHeard(notice.User))
            Talk.OnNoticeLuckyGift(notice);
    }

    [RoomMessageBody(Pck.RoomNotifyFakeGiftSend)]
    static void OnNoticeAFKGift(NotifySendFakeGift notice)
    {
        if (!IsHeard(notice.User))
            return;
        Talk.OnNoticeAFKGift(notice);
        if (notice.Gift.giftType == GiftType.GiftMicEffect && RoomMicLogic.Inst.LogicData.GetUserModelByUid(notice.toUser.Userid) is { } seated)
            RoomViewHelper.GetRoomMicView()?.OnMicGift(seated.GetMicOrder(), notice.Gift.Id, notice.Gift.Num);
    }

    [RoomMessageBody(Pck.ROOMNotifyGiftMemorabilia)]
    static void ROOMNotifyGiftMemorabilia(NotifyGiftMemorabilia notice) => MemberTeamLogic.Inst.LogicData.hasNewGift.Value = true;

    // Hearts on the seats

    [RoomMessageBody(Pck.ROOMMICGSReset)]
    static void OnClearGiftScsore(ResetGiftScoreRes res)
    {
        if ((Code)res.Code == Code.UserNotFound)
            UIHelper.Toast("gs_clear_error");
        else
            RoomToast.IsDone(res.Code);
    }

    [RoomMessageBody(Pck.ROOMMICGSNOTIFYUpdate)]
    static void OnNotifyClearGiftScsore(NotifyUpdateGiftScore notice)
    {
        RoomMicLogic.Inst.LogicData.SetGiftScore(notice.userId, notice.Score);
        EventManager.Inst.UpdateGiftScore.Invoke();
    }

    // Moving pictures

    [RoomAnswer(Pck.RoomSendSticker)]
    static void OnRoomEmojiSpline(SendStickerRes res) => Talk.OnEmojiSpline(res);

    [RoomMessageBody(Pck.RoomNoticeSendSticker)]
    static void OnRoomEmojiSpline(NotifySendSticker notice) => Talk.OnNoticeEmojiSpline(notice);

    [RoomAnswer(Pck.ROOMSendRoyalSticker)]
    static void OnROOMSendRoyalSticker(SendRoyalStickerRes res)
    {
    }

    [RoomMessageBody(Pck.ROOMNotifyRoyalSticker)]
    static void OnROOMNotifyRoyalSticker(NotifySendRoyalSticker notice) => Talk.OnNoticeRoyalEmoji(notice);

    [RoomAnswer(Pck.ROOMSENDSTICKERSpec)]
    static void ROOMSENDSTICKERSpec(SendSpecStickerRes res)
    {
    }

    [RoomMessageBody(Pck.ROOMNOTICESENDSTICKERSpec)]
    static void ROOMNOTICESENDSTICKERSpec(NotifySendSpecSticker notice) => Talk.OnNoticeSpecSticker(notice);

    [RoomAnswer(Pck.RoomSendMicSticker)]
    static void OnMicEmoji(SendMicStickerRes res)
    {
    }

    [RoomMessageBody(Pck.RoomNoticeSendMicSticker)]
    static void OnNoticeMicEmoji(NotifySendMicSticker notice)
    {
        if (IsHeard(notice.User))
            MicEmojiManager.Inst.SetEmoji(notice.micOrder, notice.sId, MicEmojiType.Default);
    }

    /// <summary>A newcomer was asked to a seat, and not again for a while.</summary>
    [RoomMessageBody(Pck.ROOMNOTICENewbieInvited)]
    static void OnNoticeInviteNewbieMicUpChange(NoticeInviteNewbieMicUp notice)
    {
        RoomLogic.Inst.LogicData.dicNewUserListInvitedPool[notice.User.Userid] = notice.expiredAt;
        EventManager.Inst.OnNoticeInviteNewbieMicUpChange.Invoke(notice);
    }

    /// <summary>Nobody waits for this; a server that doesn't take it says so.</summary>
    [RoomMessageBody(Pck.RoomReporting)]
    static void OnReporting(ReportingRes res)
    {
        if ((Code)res.Code != Code.Succ)
            Debuger.LogError($"the shown gift was not reported: {res.Code}");
    }

    /// <summary>Everybody in the room looks on while a box is opened, unless he is busy with something else. What he was given himself is opened when he has time.</summary>
    [RoomMessageBody(Pck.ROOMNOTICEUnpackBoxGift)]
    static void OnUnpackBox(NotifyUnpackBoxGift notice)
    {
        foreach (var gift in RoomMessageData.HiddenIn(notice))
        {
            Talk.AddBroadCastMessage(BroadcastType.BlindboxBroadcast, new ClientNotifyBlindboxBroadcast(notice.boxId, (int)gift.GetGiftView().GetId(), notice.toUser));
            Talk.AddWorldMessage(ChatType.GiftDiamond, gift);
            RoomViewHelper.GetRoomDataView()?.RefreshWorldMessageView();
        }
        if (!RoomMessageData.MaySeeBox(notice))
            return;
        if (PlayerData.Inst.id == notice.User.Userid || UIManager.Inst.ExistUI(UIDataMgr.UIBlindboxUnboxing))
            Open(notice);
        else if (PlayerData.Inst.id == notice.toUser.Userid)
            UIManager.Inst.WhenInRoom(() => Open(notice), isAnswer: false);
        else if (!UIManager.Inst.HasOpenedPopup)
            Open(notice);
    }

    static void Open(NotifyUnpackBoxGift box)
    {
        var room = RoomLogic.Inst.LogicData;
        if (!room.roomIsMinify && room.roomId == box.Room.Roomid && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBlindboxUnboxing, box);
    }

    // Heat

    [RoomMessageBody(Pck.RoomHotPlayConfig)]
    static void OnHeatLevels(HotPlayConfigRes res) => GiftHeatLogic.Inst.LogicData.configs = res.Configs;

    [RoomMessageBody(Pck.RoomHotPlayLevelUp)]
    static void OnHeat(NotifyHotPlayValue notice) => GiftHeatLogic.Inst.OnNotifyHotPlayValue(notice);

    [RoomMessageBody(Pck.RoomHotPlayWin)]
    static void OnHeatWin(NotifyHotPlayWin notice)
    {
        if (!IsHeard(notice.User))
            return;
        GiftHeatLogic.Inst.OnNotifyHotPlayWin(notice);
        var winner = new ClientUserTinyModel(notice.User).ToClientUserModel();
        Talk.Tell(winner, TextFormat.Fill(LocalizationManager.GetLocalizationData("hot_win"), RoomBagHandler.Marked(winner)));
    }
}
