using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

// What the player gives, and the moving pictures that he sends.
public sealed partial class RoomMessageLogic
{
    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    static string ContestOf(long giftId) => GiftHeatLogic.Inst.Check(giftId);

    /// <param name="success">The room has taken it.</param>
    /// <param name="backpackId">What in the bag it comes from.</param>
    /// <param name="ended">Told in any case.</param>
    public void RequestSendCoinGift(
        bool isLucky, long toId, long giftId, int number, int combo, GiftTag tag, Action<SendGiftRes?>? success, GiftSrc src = GiftSrc.GiftBuy, long backpackId = 0, Action? ended = null)
    {
        Count(src, combo);
        RoomNet.Inst.SendMsg(Pck.RoomCoinGift, new SendGiftReq
        {
            toId = toId,
            giftId = giftId,
            Number = number,
            Combo = combo,
            isLuckyGift = isLucky,
            hotPlayRoundId = ContestOf(giftId),
            Src = src,
            Tag = tag,
            backpackId = backpackId,
            seatedIds = RoomData.SeatedFor(toId),
        }, (SendGiftRes? reply) =>
        {
            Report(reply?.Code, giftId, number, toId);
            success?.Invoke(reply);
        }, ended: ended);
        Gifts.CommonRecord(giftId);
    }

    /// <inheritdoc cref="RequestSendCoinGift"/>
    public void RequestSendDiamondGift(
        bool isLucky, long toId, long giftId, int number, int combo, GiftTag tag, Action<SendDiamondGiftRes?>? success, GiftSrc src = GiftSrc.GiftBuy, long backpackId = 0, Action? ended = null)
    {
        Count(src, combo);
        RoomNet.Inst.SendMsg(Pck.RoomDiamondGift, new SendDiamondGiftReq
        {
            toId = toId,
            giftId = giftId,
            Number = number,
            Combo = combo,
            isLuckyGift = isLucky,
            hotPlayRoundId = ContestOf(giftId),
            Src = src,
            Tag = tag,
            backpackId = backpackId,
            seatedIds = RoomData.SeatedFor(toId),
        }, (SendDiamondGiftRes? reply) =>
        {
            Report(reply?.Code, giftId, number, toId);
            success?.Invoke(reply);
        }, ended: ended);
        Gifts.CommonRecord(giftId);
    }

    static void Report(int? code, long giftId, int number, long receiver)
    {
        if (code == (int)Code.Succ)
            RoomLogic.Inst.LogicData.roomSellingPoints.Value?.Gift(number, Gifts.GetPropById(giftId)?.Price ?? 0, giftId, 0, receiver);
    }

    static void Count(GiftSrc src, int combo)
    {
        if (src == GiftSrc.GiftBuy)
            Gifts.comboGift.requestCombo = combo;
    }

    /// <summary>To everybody on the seats.</summary>
    public void RequestSendCoinGiftBatch(bool isLucky, long giftId, int number, int combo, Action<BatchSendCoinGiftRes?>? success, Action? ended = null)
    {
        Count(GiftSrc.GiftBuy, combo);
        RoomNet.Inst.SendMsg(Pck.RoomBatchCoinGift, new BatchSendCoinGiftReq
        {
            giftId = giftId,
            Number = number,
            batchType = BatchType.AllMic,
            Combo = combo,
            isLuckyGift = isLucky,
            hotPlayRoundId = ContestOf(giftId),
            seatedIds = RoomData.SeatedFor(RoomData.AllSeated),
        }, success, ended: ended);
    }

    /// <inheritdoc cref="RequestSendCoinGiftBatch"/>
    public void RequestSendDiamondGiftBatch(bool isLucky, long giftId, int number, int combo, Action<BatchSendDiamondGiftRes?>? success, Action? ended = null)
    {
        Count(GiftSrc.GiftBuy, combo);
        RoomNet.Inst.SendMsg(Pck.RoomBatchDiamondGift, new BatchSendDiamondGiftReq
        {
            giftId = giftId,
            Number = number,
            batchType = BatchType.AllMic,
            Combo = combo,
            isLuckyGift = isLucky,
            hotPlayRoundId = ContestOf(giftId),
            seatedIds = RoomData.SeatedFor(RoomData.AllSeated),
        }, success, ended: ended);
    }

    /// <summary>A free gift has grown.</summary>
    public static void RequestGetChatAFKGift(long giftId, Action<SubmitFakeGiftRes?>? success = null) =>
        RoomNet.Inst.SendMsg(Pck.RoomFakeGiftSubmit, new SubmitFakeGiftReq { giftId = (int)giftId }, success);

    public static void RequestSendAFKGift(long toId, long giftId, int number, Action<SendFakeGiftRes?>? success, Action? ended = null) =>
        RoomNet.Inst.SendMsg(Pck.RoomFakeGiftSend, new SendFakeGiftReq { toId = toId, giftId = giftId, Number = number }, success, ended: ended);

    // Stickers go to all rooms while their channel is open

    bool IsForAllRooms => LogicData.messageTabIndex == RoomMessageData.WorldTab;

    public void SendSticker(int id)
    {
        if (IsForAllRooms)
            RoomNet.Inst.SendMsg(Pck.ROOMWCSendSticker, new SendWorldChannelStickerReq { sId = id });
        else
            RoomNet.Inst.SendMsg(Pck.RoomSendSticker, new SendStickerReq { sId = id });
    }

    public void SendRoyalSticker(int id)
    {
        if (IsForAllRooms)
            RoomNet.Inst.SendMsg(Pck.ROOMWCSendRoyalSticker, new SendWorldChannelRoyalStickerReq { sId = id });
        else
            RoomNet.Inst.SendMsg(Pck.ROOMSendRoyalSticker, new SendRoyalStickerReq { sId = id });
    }

    public void SendVornaEmojiMessage(int id) => RoomNet.Inst.SendMsg(Pck.ROOMSENDSTICKERSpec, new SendSpecStickerReq { sId = id, isWorldChannel = IsForAllRooms });
}
