using Vorna;
using Web;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// Gifts and stickers: lines of the chat, banners, films and what is seen on the seats.
public sealed partial class RoomMessageData
{
    /// <summary>The second film of a gift that many pay for together has the gift's number and this one.</summary>
    public const long CrowdFundingIdPrefix = GoodsCatalogue.Whole;

    readonly List<NotifyGainHeadStyle> gainHeadStyles = [];

    /// <summary>One for each kind of banner; the place is the kind.</summary>
    public List<BroadcastQueue> broadcastQueues { get; set; } = [];

    public bool BroadCastQueueValid => broadcastQueues.Count > 0;

    /// <summary>Ready-made phrases for the room.</summary>
    public List<QuickChat> m_QuickChat = [];

    static RoomData Room => RoomLogic.Inst.LogicData;

    // Banners

    void CreateQueues()
    {
        if (!BroadCastQueueValid)
            broadcastQueues = [.. Enum.GetValues<BroadcastType>().Select(type => new BroadcastQueue { BroadcastType = type })];
    }

    public void ClearBroadcastData() => broadcastQueues.ForEach(static queue => queue.Clear());

    /// <summary>Nobody would see a banner of a room that is small, covered or not there yet, and it does not wait for him.</summary>
    static bool ShowsBanners => RoomViewHelper.IsSeen && RoomGiftLogic.Inst.LogicData.roomGifts.Value != null;

    public void AddBroadCastMessage<T>(BroadcastType type, T msg) where T : class
    {
        if (type == BroadcastType.RoomBroadcast)
        {
            AddWorldMessage(ChatType.GiftGold, msg);
            View?.RefreshMessageView();
        }
        if (!ShowsBanners || broadcastQueues.ElementAtOrDefault((int)type) is not { } queue)
            return;
        var isCombo = type != BroadcastType.RoomBroadcast && msg is ClientNoticeGift { isCommboGift: true };
        if (!isCombo || !TryJoin(queue, (msg as ClientNoticeGift)!))
            queue.Enqueue(msg, isCombo);
    }

    /// <summary>Adds a gift to the row that is on its banner already.</summary>
    static bool TryJoin(BroadcastQueue queue, ClientNoticeGift notice)
    {
        foreach (var entry in queue.Messages)
        {
            if (entry.obj is not ClientNoticeGift before || !before.IsCombo(notice) || before.GetGiftView().GetNum() != notice.GetGiftView().GetNum())
                continue;
            before.GetGiftView().AddCombo(before.GetGiftView().combo.Value + notice.GetCombo());
            before.SetLotteryAmount(notice.GetLotteryAmount());
            entry.combo = true;
            Loom.QueueOnMainThread(() => EventManager.Inst.OnGiftChange.Invoke(notice, notice.GetGiftView().GiftView.crowdFundEffect));
            return true;
        }
        return false;
    }

    // Gifts

    public void OnNoticeSendGift(NotifySendGift gift) => Take(ChatType.GiftGold, new ClientNoticeGift(
        gift.Gift, gift.Room, gift.User, gift.toUser, gift.hornType, BatchType.NotBatch, RoomEnum.GiftCurrencyType.Coin, Amounts(gift.lotteryAmounts), gift.Combo, gift.gameSeat, 0));

    public void OnNoticeDiamondGift(NotifySendDiamondGift gift) => Take(ChatType.GiftDiamond, NoticeOf(gift));

    public void OnNoticeBatchCoinGift(NotifyBatchSendCoinGift gift) => Take(ChatType.GiftGold, new ClientNoticeGift(
        gift.Gift, gift.Room, gift.User, null, gift.hornType, BatchType.AllMic, RoomEnum.GiftCurrencyType.Coin, Amounts(gift.lotteryAmounts), gift.Combo, -1, 0));

    public void OnNoticeBatchDiamondGift(NotifyBatchSendDiamondGift gift) => Take(ChatType.GiftDiamond, new ClientNoticeGift(
        gift.Gift, gift.Room, gift.User, null, gift.hornType, BatchType.AllMic, RoomEnum.GiftCurrencyType.Diamond, Amounts(gift.lotteryAmounts), gift.Combo, -1, 0));

    public void OnNoticeAFKGift(NotifySendFakeGift gift) => Take(ChatType.GiftDiamond, new ClientNoticeGift(
        gift.Gift, gift.Room, gift.User, gift.toUser, GiftHornType.GiftHornNone, BatchType.NotBatch, RoomEnum.GiftCurrencyType.Diamond, null, 0, -1, 0));

    static long[]? Amounts(long[]? amounts) => amounts is { Length: > 0 } ? amounts : null;

    /// <summary>Great gifts are told in all rooms; the others only where they were given.</summary>
    void Take(ChatType line, ClientNoticeGift notice)
    {
        if (!Room.roomLogined.Value)
        {
            Room.UpdateGiftInChatRoomQueue(notice);
            EventManager.Inst.GiftInChatRoomTip.Invoke();
            return;
        }
        if (notice.GetGiftHornType() == GiftHornType.GiftHornRegion)
        {
            AddBroadCastMessage(BroadcastType.RoomBroadcast, notice);
            View?.RefreshWorldMessageView();
        }
        if (!notice.GetRoomView().IsInThisRoom())
            return;
        AddBroadCastMessage(BroadcastType.GiftBroadcast, notice);
        AddRoomMessage(line, notice);
        View?.RefreshMessageView();
    }

    /// <summary>Who neither gave nor got the box sees only its hidden editions.</summary>
    public static bool MaySeeBox(NotifyUnpackBoxGift box) =>
        CheckUserMessage(box.User.Userid) && (PlayerData.Inst.id == box.User.Userid || PlayerData.Inst.id == box.toUser.Userid || box.Details.Exists(prize => prize.isHide));

    /// <summary>Hidden editions are told in all rooms, as great gifts are.</summary>
    public static IEnumerable<ClientNoticeGift> HiddenIn(NotifyUnpackBoxGift box) => box.Details.Where(static prize => prize.isHide).Select(prize => new ClientNoticeGift(
        new GiftView { Id = prize.Id, Num = 1, Name = prize.Name }, box.Room, box.User, box.toUser, GiftHornType.GiftHornAll, BatchType.NotBatch, RoomEnum.GiftCurrencyType.Diamond, null, 0, 0, box.giftId));

    public static ClientNoticeGift NoticeOf(NotifySendDiamondGift gift) => new(
        gift.Gift, gift.Room, gift.User, gift.toUser, gift.hornType, BatchType.NotBatch, RoomEnum.GiftCurrencyType.Diamond, Amounts(gift.lotteryAmounts), gift.Combo, gift.gameSeat, gift.boxGiftId);

    public void OnNoticeLuckyGift(NotifyLuckyGift win)
    {
        var notice = new ClientNotifyLuckyGift(win);
        if (notice.CanShowBroadcast)
            AddBroadCastMessage(BroadcastType.LuckyBroadcast, notice);
    }

    /// <summary>What the player himself has won flies to his balance.</summary>
    public static void SendMoneyAddEvent(long uid, long[]? lotteryAmounts, SampleCurrencyBalanceType type)
    {
        if (uid == PlayerData.Inst.id && lotteryAmounts is { Length: > 0 })
            PlayerData.Inst.wallet.OnMoneyAdd.Invoke(type, lotteryAmounts.Sum());
    }

    public static void OnNoticeUserAssetChange(NotifyUserAssetChange change)
    {
        if (LuckyDrawLogic.Inst.IsTurning)
            return;
        var player = PlayerData.Inst;
        var isCoins = change.Type == UserAssetType.AssetCoin;
        var before = isCoins ? player.gold : player.diamond;
        if (change.Value > before)
            player.wallet.OnMoneyAdd.Invoke(isCoins ? SampleCurrencyBalanceType.Coin : SampleCurrencyBalanceType.Diamond, change.Value - before);
        if (isCoins)
            player.SetGold(change.Value);
        else
            player.SetDiamond(change.Value);
    }

    /// <summary>The banner has shown the gift: now comes its film, if it has one.</summary>
    public static void AddRoomGiftEffect(GiftView gift, GiftsEffectType type, ClientNoticeGift? notice, int crowdFundingEffectnum)
    {
        if (Room.roomIsMinify)
            return;
        EventManager.Inst.NotifyRoomGift.Invoke(gift, notice!, type);
        if (gift.giftType == GiftType.GiftCrowdFound && crowdFundingEffectnum > 0)
            EventManager.Inst.NotifyRoomGift.Invoke(new GiftView { Id = gift.Id + CrowdFundingIdPrefix, Fx = gift.Fx, Num = crowdFundingEffectnum }, notice!, type);
    }

    // Frames that came with a gift

    public void OnNoticeGainHeadStyle(NotifyGainHeadStyle won)
    {
        // One that he has already can be his for longer now.
        SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Fetch_All, 0);
        if (GameData.Inst.IsFrameActive((int)won.propId, false))
            return;
        gainHeadStyles.Add(won);
        if (!ShowsBanners || ClientRoomLocalSetting.instance.hideGiftEffects)
            ShowGainedFrame();
    }

    /// <summary>The film of a gift is over, and shows what came with it.</summary>
    public void ShowGainedFrame(long giftId) => Show(GetGainHeadStyle(giftId));

    /// <summary>No film comes any more, so he hears at once of the frame that still waits for one.</summary>
    public void ShowGainedFrame()
    {
        var last = gainHeadStyles.LastOrDefault();
        gainHeadStyles.Clear();
        Show(last);
    }

    void Show(NotifyGainHeadStyle? won)
    {
        if (won == null)
            return;
        var giver = GiverOf(won.giftId);
        UIManager.Inst.WhenNotReading(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
        {
            headFrameID = (int)won.propId,
            btnNameOK = "confirm",
            content = giver == null ? null : "frame_from",
            contentFormatArgs = [giver ?? ""],
        }));
    }

    /// <summary>Who has given the player such a gift last, as far as the room's lines still know.</summary>
    string? GiverOf(long giftId) => roomMessages.Select(static line => line.msg).OfType<ClientNoticeGift>()
        .LastOrDefault(notice => notice.GetGiftView().GetId() == giftId && notice.GetSendToUser()?.GetUserId() == PlayerData.Inst.id)?.GetSendFromUser().GetName();

    public NotifyGainHeadStyle? GetGainHeadStyle(long giftId)
    {
        var won = gainHeadStyles.Find(won => won.giftId == giftId);
        if (won != null)
            gainHeadStyles.Remove(won);
        return won;
    }

    // Stickers

    /// <summary>Whoever has sent it sees it, whatever he was reading.</summary>
    void AddSticker(ChatType type, object sticker, bool isOwn)
    {
        AddRoomMessage(type, sticker);
        if (isOwn)
        {
            EventManager.Invoke(EventEnum.SendMessageArea, RoomTab);
            View?.MessageScrollEnd();
        }
        else
            View?.RefreshMessageView();
    }

    public void OnEmojiSpline(SendStickerRes own)
    {
        if (own.onMic)
            MicEmojiManager.Inst.SetEmoji(Room.userModel.Value?.GetHasMic() ?? -1, own.sId, MicEmojiType.MemberTeam);
        else
            AddSticker(ChatType.SplineEmoji, own, isOwn: true);
    }

    public void OnNoticeEmojiSpline(NotifySendSticker sticker)
    {
        if (!CheckUserMessage(sticker.User.Userid))
            return;
        if (sticker.onMic)
            MicEmojiManager.Inst.SetEmoji(RoomMicLogic.Inst.LogicData.GetUserModelByUid(sticker.User.Userid)?.GetMicOrder() ?? -1, sticker.sId, MicEmojiType.MemberTeam);
        else
            AddSticker(ChatType.SplineEmoji, sticker, isOwn: false);
    }

    public void OnNoticeRoyalEmoji(NotifySendRoyalSticker sticker)
    {
        if (!CheckUserMessage(sticker.User.Userid))
            return;
        if (sticker.micOrder >= 0)
            MicEmojiManager.Inst.SetEmoji(sticker.micOrder, sticker.sId, MicEmojiType.Royal);
        else
            AddSticker(ChatType.RoyalEmoji, sticker, sticker.User.Userid == PlayerData.Inst.id);
    }

    public void OnNoticeSpecSticker(NotifySendSpecSticker sticker)
    {
        if (sticker.isWorldChannel)
            OnWorldMessage(ChatType.VornaEmoji, sticker, sticker.User);
        else if (CheckUserMessage(sticker.User.Userid))
            AddSticker(ChatType.VornaEmoji, sticker, sticker.User.Userid == PlayerData.Inst.id);
    }
}
