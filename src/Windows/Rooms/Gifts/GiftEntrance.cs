using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>The way to the gifts. Sometimes single gifts pass by in its place, until the player has taken one of the ways.</summary>
public sealed class GiftEntrance : BaseBehaviour
{
    const float Wait = 5;

    [Bind] readonly Node DefaultGiftEntranceNode = null!;
    [Bind] readonly GiftCarouselView CarouselNode = null!;

    protected override void OnCreated()
    {
        Hear<RespGiftCarouselList>(RoomApiProtocal.gift_carousel_list, Refresh);
        Hear<RespGiftCarouselConfirm>(RoomApiProtocal.gift_carousel_confirm, _ =>
        {
            // Another room has recommended the same meanwhile.
            CancelScheduled(nameof(Refresh));
            Show(false);
        });
        Hear(Entered, Ask);
        Ask(Entered.Value);
    }

    static BindProperty<bool> Entered => RoomLogic.Inst.LogicData.roomLogined;

    static void Ask(bool isInRoom)
    {
        if (isInRoom)
            RoomLogic.GiftCarouselList();
    }

    void Refresh(RespGiftCarouselList reply)
    {
        BagLogic.Inst.RequestBag();
        After(Wait, () =>
        {
            Show(reply.Items.Count > 0);
            if (reply.Items.Count == 0)
                return;
            // He may just want all gifts.
            Surprise.Note(CarouselNode.Node);
            CarouselNode.Begin([.. reply.Items, new PropCarouselItem()]);
        }, nameof(Refresh));
    }

    void Show(bool passes)
    {
        DefaultGiftEntranceNode.SetActive(!passes);
        CarouselNode.Node.SetActive(passes);
    }
}

/// <summary>Gifts that the server recommends, one after the other; the last page is the whole choice.</summary>
public sealed class GiftCarouselView : BasePageView<PropCarouselItem>
{
    const int InBackpack = 1;

    protected override List<PropCarouselItem>? GetActiveList() => list;

    /// <summary>The first gift glides in, for the picture that stood there before and is that of the last page.</summary>
    public void Begin(List<PropCarouselItem> gifts)
    {
        RefreshView(gifts);
        loopView.MoveTo(-1);
        loopView.SnapTo(0);
    }

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        if (list is not { Count: > 0 } || view.NewItem("item") is not { } page)
            return null;
        var gift = list[CaculateRealIndex(index)];
        page.Node.FindBelow("defaultIcon")!.SetActive(gift.propId == 0);
        var icon = page.Node.FindBelow("icon")!;
        icon.SetActive(gift.propId != 0);
        if (gift.propId != 0)
            icon.GetComponent<Image>()!.LoadUrl(gift.propImg);
        page.Node.GetComponent<Button>().AddClick(() => Open(gift), true);
        return page;
    }

    protected override void OnSnapNearestChange(List view, ListItem item)
    {
        base.OnSnapNearestChange(view, item);
        if (lenght > 0)
            TrackEventManager.TagExpo("3000082", "ccarousel_gifts", "gift_shop", "giftID", $"{list![CaculateRealIndex(item.Index)].propId}");
    }

    static void Open(PropCarouselItem gift)
    {
        HallNet.Inst.SendFlushCurrency();
        PlayerPrefsUtil.SetBoolWithID(RoomKey.GIFT_GUIDE, true, "_");
        if (gift.propId == 0)
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        else if (gift.Source == InBackpack)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        else
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, null, gift.propId) { isCommonTabDisabled = true });
            TrackEventManager.TagClick("gift_shop", "ccarousel_gifts_click", "100611", "giftID", $"{gift.propId}");
        }
        RoomLogic.GiftCarouselConfirm();
    }
}
