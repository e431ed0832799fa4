using ChatRoom;
using Web;

namespace Vorna;

public enum GiftOrderType
{
    Default = 0,
    Ascending = 1,
    Descending = 2,
}

public enum FeatureEnabled
{
    None = 0,
    On = 1,
    Off = 2,
}

/// <summary>The gifts that the player has sent to friends last.</summary>
public sealed class PrivateChatGiftCommonCache() : CacheWithID<List<long>>("PrivateChatGiftCommonCache", "[]");

/// <summary>The messages whose gift has been seen flying.</summary>
public sealed class PrivateChatGiftEffectPlayCache() : CacheWithID<List<string>>("PrivateChatGiftEffectPlay", "[]");

/// <summary>Gifts between friends: what there is, what is chosen, and the way of one to the friend.</summary>
public sealed class PrivateChatGiftManager : Singleton<PrivateChatGiftManager>
{
    const int Remembered = 8;

    readonly PrivateChatGiftCommonCache cache = new();
    GiftOrderType giftOrderType;
    List<Prop>? defaultProps, ascendingProps, descendingProps;
    RespPChatPropList? resp;
    int countedFor;

    public PrivateChatGiftEffectPlayCache play_effect_cache { get; } = new();

    public Prop? cur_select_prop { get; private set; }

    public int num { get; private set; } = 1;

    public GiftOrderType Order => giftOrderType;

    public FeatureEnabled GetFeatureEnabled => resp switch
    {
        null => FeatureEnabled.None,
        { Open: true } => FeatureEnabled.On,
        _ => FeatureEnabled.Off,
    };

    /// <summary>All that there are, once they are known.</summary>
    public List<Prop>? Ordered => giftOrderType switch
    {
        GiftOrderType.Ascending => ascendingProps,
        GiftOrderType.Descending => descendingProps,
        _ => defaultProps,
    };

    public void GetPrivatePropList() => RoomLogic.GetPrivatePropList(0, reply =>
    {
        resp = reply;
        defaultProps = reply.PropLists;
        ascendingProps = [.. reply.PropLists.OrderBy(static gift => 1 - gift.GiftType).ThenBy(static gift => gift.Price)];
        descendingProps = [.. reply.PropLists.OrderByDescending(static gift => 1 - gift.GiftType).ThenByDescending(static gift => gift.Price)];
        EventManager.Invoke(EventEnum.OnGetPrivatePropList, Ordered!);
    });

    public Prop? Find(long gift) => defaultProps?.Find(prop => prop.Id == gift);

    public void SetNextOrder()
    {
        giftOrderType = (GiftOrderType)(((int)giftOrderType + 1) % 3);
        if (Ordered is { } props)
            EventManager.Invoke(EventEnum.OnPrivateGiftOrderChanged, props);
    }

    public void CommonRecord(long gift_id)
    {
        List<long> recent = [gift_id, .. (cache.Value ?? []).Where(id => id != gift_id)];
        cache.Value = [.. recent.Take(Remembered)];
    }

    public bool HasSent => cache.Value is { Count: > 0 };

    /// <summary>What was sent last, without what is offered no more; null before the gifts are known.</summary>
    public List<Prop>? GetCommonGift() => defaultProps == null ? null : [.. (cache.Value ?? []).Select(Find).OfType<Prop>()];

    public void SelectProp(Prop prop)
    {
        if (cur_select_prop?.Id != prop.Id)
            SetGiftNum(1);
        cur_select_prop = prop;
        EventManager.Invoke(EventEnum.OnPrivateGiftSelect, prop);
    }

    public void SetGiftNum(int count)
    {
        num = count;
        EventManager.Invoke(EventEnum.OnPrivateGiftNumChanged, count);
    }

    /// <summary>As many as the last friend was to get were not meant for another one.</summary>
    public void BeginFor(int friend)
    {
        if (friend != countedFor)
            num = 1;
        countedFor = friend;
    }

    /// <summary>The message goes to whoever was the partner when the gift was sent, whatever is open when the answer comes.</summary>
    public void SendGift()
    {
        if (cur_select_prop is not { } gift || HallData.Inst.lastPrivateChatPlayer is not { } partner)
            return;
        var count = num;
        RoomLogic.PrivateChatSendGift(partner.idx, gift.Id, count, reply =>
        {
            if (reply.GiftType == 1)
                PlayerData.Inst.SetGold(reply.Balance);
            else if (reply.GiftType == 0)
                PlayerData.Inst.SetDiamond(reply.Balance);
            CommonRecord(reply.GiftId);
            ChatMsgManager.WriteTo(partner, () => ChatMsgManager.Inst.DealSendMsg(ChatMessageType.SEND_GIFT,
                new MessageContent_PrivateSendGift { gift_id = reply.GiftId, gift_image = gift.Icon, num = count }));
        });
    }
}
