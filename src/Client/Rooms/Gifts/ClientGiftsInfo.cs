using Kafka;
using Web;

namespace ChatRoom;

/// <summary>All that can be given in a room, by tab and in each order.</summary>
public sealed class ClientGiftsInfo
{
    readonly List<Prop> defaultProps, ascendingProps, descendingProps;
    readonly List<Prop>? _tabClubGifts, _tabRoyalGifts, _tabBlindboxGifts;

    /// <summary>The tabs that there are; their places are those in the panel.</summary>
    readonly List<GiftTabType> realGiftTabIndexList = [GiftTabType.Common, GiftTabType.All];

    readonly List<BoxPropConf> listBlindboxConf;

    public ClientGiftsInfo(RespPropList reply)
    {
        defaultProps = reply.PropLists;

        // Free gifts, those for coins, those for diamonds.
        ascendingProps = [.. defaultProps.OrderBy(Rank).ThenBy(gift => gift.Price).ThenBy(gift => gift.Id)];
        descendingProps = [.. defaultProps.OrderByDescending(Rank).ThenByDescending(gift => gift.Price).ThenByDescending(gift => gift.Id)];
        (_tabClubGifts, _tabRoyalGifts, _tabBlindboxGifts, listBlindboxConf) = (reply.MemberPropLists, reply.NoblePropLists, reply.BoxPropLists, reply.boxConfs);
        foreach (var (tab, gifts) in new[] { (GiftTabType.Club, _tabClubGifts), (GiftTabType.Royal, _tabRoyalGifts), (GiftTabType.Blingbox, _tabBlindboxGifts) })
            if (gifts is { Count: > 0 })
                realGiftTabIndexList.Add(tab);
        HasData = true;

        static int Rank(Prop gift) => 1 - gift.GiftType;
    }

    public bool HasData { get; }

    public List<BoxPropConf> GetBlindboxConfig() => listBlindboxConf;

    public GiftTabType GetTabTypeByIndex(int index) => realGiftTabIndexList[index];

    /// <summary>−1 for a tab that the room doesn't have.</summary>
    public int GetRealGiftTabIndex(GiftTabType type) => realGiftTabIndexList.IndexOf(type);

    public bool GetTabActive(GiftTabType type) => type switch
    {
        GiftTabType.Club => _tabClubGifts is not { Count: 0 },
        GiftTabType.Royal => _tabRoyalGifts is not { Count: 0 },
        GiftTabType.Blingbox => _tabBlindboxGifts is not { Count: 0 },
        _ => true,
    };

    public List<Prop>? GetGifts(GiftTabType type) => type switch
    {
        GiftTabType.Blingbox => _tabBlindboxGifts,
        GiftTabType.Royal => _tabRoyalGifts,
        GiftTabType.Club => _tabClubGifts,
        GiftTabType.Common => RoomGiftLogic.Inst.LogicData.GetCommonGift(),
        _ => RoomGiftLogic.Inst.LogicData.orderType switch
        {
            GiftOrderType.Ascending => ascendingProps,
            GiftOrderType.Descending => descendingProps,
            _ => defaultProps,
        },
    };

    public Prop? GetProp(long id, GiftTabType type) => GetGifts(type)?.Find(gift => gift.Id == id);

    /// <summary>The wanted gift, or the first of the tab.</summary>
    public Prop? GetNearstProp(long id, GiftTabType type) => (id == 0 ? null : GetProp(id, type)) ?? GetGifts(type)?.FirstOrDefault();

    public Prop? FindPropFromAll(long id) =>
        new[] { defaultProps, _tabClubGifts, _tabRoyalGifts, _tabBlindboxGifts }.Select(gifts => gifts?.Find(gift => gift.Id == id)).FirstOrDefault(gift => gift != null);

    /// <summary>Some gifts can be given in combos from now on, or no more.</summary>
    public void UpdateGifts(IEnumerable<PropUpdate> updates)
    {
        foreach (var update in updates)
            if (FindPropFromAll(update.PropId) is { } gift)
                (gift.Continuation, gift.HotPlay) = (update.IsContinuation, update.IsHotPlay);
    }

    public bool IsComboGift(long id, GiftTabType type) => GetProp(id, type) is { Continuation: 1 };
}
