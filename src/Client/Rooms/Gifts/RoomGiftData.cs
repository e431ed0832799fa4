using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The gifts of the room, the chosen one of each tab, and to whom how many of them go.</summary>
public sealed class RoomGiftData
{
    const int MostRecent = 8;

    public GiftOrderType orderType;

    public GiftTabType currentTabType { get; set; } = GiftTabType.Common;

    public int sendCount { get; set; } = 1;

    /// <summary>The gift for which this number was chosen.</summary>
    long countedGift;

    /// <summary>The list scrolls to it once.</summary>
    public long locationGiftId { get; set; }

    public ClientUserModel? m_sendToUser { get; set; }

    /// <summary>The receiver has left, and no other was chosen.</summary>
    bool hasReceiverLeft;

    public readonly BindProperty<ClientGiftsInfo> roomGifts = new();

    public readonly Dictionary<GiftTabType, Prop> currentSelectPropDict = [];

    public readonly GiftPopularCache m_GiftPopularCache = new();

    public readonly ComboGift comboGift = new();

    // The chosen gift

    public Prop? GetCurTabSelProp()
    {
        if (currentSelectPropDict.TryGetValue(currentTabType, out var chosen))
            return chosen;
        if (roomGifts.Value?.GetNearstProp(0, currentTabType) is { } first)
            return currentSelectPropDict[currentTabType] = first;
        return null;
    }

    /// <summary>What a prize is called in the player's own language; null for one that the room doesn't know.</summary>
    public string? NameInBox(int box, long prize) =>
        roomGifts.Value?.GetBlindboxConfig().Find(series => series.boxId == box)?.Cells.Find(cell => cell.propId == prize)?.propName;

    public void ResetSelProp() => currentSelectPropDict.Clear();

    /// <summary>What was chosen stays chosen as long as the room still has it, with its new price and stock.</summary>
    public void Renew(ClientGiftsInfo gifts)
    {
        foreach (var (tab, chosen) in currentSelectPropDict.ToArray())
            if (gifts.FindPropFromAll(chosen.Id) is { } now)
                currentSelectPropDict[tab] = now;
            else
                currentSelectPropDict.Remove(tab);
        roomGifts.Value = gifts;
    }

    /// <summary>Some gifts have changed while the player is in the room. His choice stays, since his next tap may pay for it.</summary>
    public void Update(IEnumerable<Kafka.PropUpdate> updates)
    {
        roomGifts.Value?.UpdateGifts(updates);
        roomGifts.ForceUpdate();
    }

    public void SetCurrentSelectProp(Prop prop)
    {
        currentSelectPropDict[currentTabType] = prop;
        EventManager.Invoke(EventEnum.OnCurrentSelectGiftChanged);
    }

    public void SetCurrentSelectProp(long id)
    {
        if (GetPropById(id) is { } prop)
            SetCurrentSelectProp(prop);
    }

    public Prop? GetPropById(long id) => id == 0 ? null : roomGifts.Value?.FindPropFromAll(id);

    public bool IsComboGift(long giftId, GiftTabType type) => roomGifts.Value?.IsComboGift(giftId, type) == true;

    // Tab, receiver and count

    public void SetGiftTab(GiftTabType type)
    {
        currentTabType = type;
        EventManager.Invoke(EventEnum.OnCurrentGiftTabTypeChanged);
    }

    public void SetReceiveUser(ClientUserModel? user)
    {
        (m_sendToUser, hasReceiverLeft) = (user, false);
        CountReceivers();
        EventManager.Invoke(EventEnum.OnCurrentReceiveUserChanged);
    }

    /// <summary>Nobody takes the place of a receiver by himself: the player may be tapping, and would pay for a stranger.</summary>
    public void OnUserLeft(long user)
    {
        if (m_sendToUser?.GetUserId() != user)
            return;
        SetReceiveUser(null);
        hasReceiverLeft = true;
    }

    /// <param name="isOpening">The player begins anew to give.</param>
    public void AutoSetIfNullReceiveUser(bool isOpening = false)
    {
        if (m_sendToUser == null && (isOpening || !hasReceiverLeft))
            SetReceiveUser(RoomLogic.Inst.LogicData.GetNearestGiftUser());
    }

    public void SetSendCount(int count)
    {
        (sendCount, countedGift) = (count, GetCurTabSelProp()?.Id ?? 0);
        EventManager.Invoke(EventEnum.OnCurrentSendGiftCountChanged);
    }

    /// <summary>Each of those on the seats gets as many pieces as one person would.</summary>
    public int Receivers => m_sendToUser?.GetUserId() == RoomData.AllSeated ? RoomData.OthersSeated : 1;

    /// <summary>Tells whoever shows a sum that there are more or fewer of them now.</summary>
    public readonly BindProperty<int> countedReceivers = new();

    public void CountReceivers() => countedReceivers.Value = Receivers;

    /// <summary>What he pays in all for a tap on "Send".</summary>
    public long CostOf(Prop gift) => (long)sendCount * Receivers * gift.Price;

    /// <summary>The row of a gift goes on with as many pieces as before; any other begins with one.</summary>
    public int FirstCountOf(Prop gift, GiftTabType tab) =>
        m_sendToUser is { } to && comboGift.isSameComboGift(IsComboGift(gift.Id, tab), gift.Id, to.GetUserId(), ComboGift.AnyCount) ? comboGift.num : 1;

    /// <summary>Another gift may have taken the place of the one that he wanted to give ten times, and cost much more.</summary>
    public void CountAnew()
    {
        if (GetCurTabSelProp() is { } gift && gift.Id != countedGift)
            SetSendCount(FirstCountOf(gift, currentTabType));
    }

    /// <summary>As many as the last one was to get were not meant for somebody else.</summary>
    public void BeginFor(ClientUserModel user)
    {
        if (user.GetUserId() != m_sendToUser?.GetUserId())
            countedGift = 0;
        SetReceiveUser(user);
    }

    // What was given lately

    public void CommonRecord(long giftId)
    {
        var recent = m_GiftPopularCache.Value ?? [];
        m_GiftPopularCache.Value = [.. recent.Where(id => id != giftId).Prepend(giftId).Take(MostRecent)];
        // Whoever looks at them chooses there himself, and this may come late.
        var isSeen = currentTabType == GiftTabType.Common && UIManager.Inst.ExistUI(UIDataMgr.UICRGifts);
        if (!isSeen && GetPropById(giftId) is { } prop)
            currentSelectPropDict[GiftTabType.Common] = prop;
    }

    public List<Prop> GetCommonGift() =>
        roomGifts.Value is not { } gifts ? [] : [.. (m_GiftPopularCache.Value ?? []).Select(gifts.FindPropFromAll).OfType<Prop>()];

    /// <summary>As the server has them, the cheapest first, the dearest first, and so on.</summary>
    public void SetNextOrder()
    {
        var (next, button, id) = orderType switch
        {
            GiftOrderType.Default => (GiftOrderType.Ascending, "all_sort_default_click", "100614"),
            GiftOrderType.Ascending => (GiftOrderType.Descending, "all_sort_up_click", "100615"),
            _ => (GiftOrderType.Default, "all_sort_down_click", "100616"),
        };
        orderType = next;
        TrackEventManager.TagClick("gift_shop", button, id);
        EventManager.Invoke(EventEnum.OnGiftOrderChanged);
    }

    /// <summary>The player has left the room. The gifts stay until those of the next one have come.</summary>
    public void ClearAll()
    {
        comboGift.resetCombo();
        (m_sendToUser, hasReceiverLeft) = (null, false);
        ResetSelProp();
        (sendCount, locationGiftId) = (1, 0);
    }
}
