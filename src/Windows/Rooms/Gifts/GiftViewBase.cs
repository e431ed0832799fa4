using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>One tab of the gift panel: its gifts in rows of four.</summary>
public abstract class GiftViewBase : BaseBehaviour
{
    const int InRow = 4;

    /// <summary>The picture of a chosen gift rises out of its card.</summary>
    const float RoomAbove = 38;

    [Bind] readonly List view = null!;
    [Bind] readonly GiftVideoPlayer? giftVideoPlayer = null;
    [Bind] readonly SelectGiftTips? selectGiftTips = null;

    protected List<Prop>? props;

    protected abstract GiftTabType tabType { get; }

    protected static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    protected override void OnCreated() => view.Tiles(InRow, () => props, static gift => gift.Id, (CRGfitItem cell, Prop gift) =>
    {
        cell.onClick = OnItemClick;
        cell.SetInfo(gift, tabType, giftVideoPlayer);
    });

    protected override void OnEnabled()
    {
        foreach (var name in new[] { EventEnum.OnCurrentGiftTabTypeChanged, EventEnum.RefreshRoomGifts, EventEnum.OnGiftOrderChanged })
            Hear(name, Refresh);
        // The panel may stand on this tab already when it is opened on another gift.
        Hear(EventEnum.OnCurrentSelectGiftChanged, Locate);
        Hear(Gifts.roomGifts, OnGifts);
        Refresh();
    }

    void OnGifts(ClientGiftsInfo? gifts) => Refresh();

    public void Refresh()
    {
        if (tabType != Gifts.currentTabType)
            return;
        props = Gifts.roomGifts.Value?.GetGifts(tabType);
        view.Refresh();
        Locate();
    }

    void Locate()
    {
        if (tabType == Gifts.currentTabType && GetLocationIndex() is >= 0 and var row)
            view.Reveal(row, row == 0 ? 0 : RoomAbove);
    }

    /// <summary>The row of the gift that was asked for, once; otherwise −1.</summary>
    int GetLocationIndex()
    {
        if (Gifts.locationGiftId == 0 || props?.FindIndex(gift => gift.Id == Gifts.locationGiftId) is not (>= 0 and var place))
            return -1;
        Gifts.locationGiftId = 0;
        return place / InRow;
    }

    void OnItemClick(Node item, Prop gift)
    {
        if (!string.IsNullOrEmpty(gift.Desc))
            selectGiftTips?.RefreshTips(item, gift.Desc);
    }
}

public sealed class AllGiftView : GiftViewBase
{
    protected override GiftTabType tabType => GiftTabType.All;
}

public sealed class ClubGiftView : GiftViewBase
{
    protected override GiftTabType tabType => GiftTabType.Club;
}

public sealed class RoyalGiftView : GiftViewBase
{
    protected override GiftTabType tabType => GiftTabType.Royal;
}

public sealed class BlingboxGiftView : GiftViewBase
{
    protected override GiftTabType tabType => GiftTabType.Blingbox;
}

/// <summary>What the player gave last.</summary>
public sealed class CommonGiftView : GiftViewBase
{
    [Bind] readonly Button btn_go = null!;
    [Bind] readonly TabGroup2 tabGroup = null!;

    protected override GiftTabType tabType => GiftTabType.Common;

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_go.onClick.Add(() => tabGroup.SelectTabByIndex((int)GiftTabType.All));
    }
}
