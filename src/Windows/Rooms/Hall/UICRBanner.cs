using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What goes on in the rooms, a banner after another.</summary>
public sealed class UICRBanner : BasePageView<BannerData>
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(CRPlazaLogic.Inst.LogicData.BannerLists, RefreshView);
    }

    protected override List<BannerData>? GetActiveList() => CRPlazaLogic.Inst.LogicData.BannerLists.Value;

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var place = CaculateRealIndex(index);
        var item = view.NewItem()!;
        item.GetComponent<CRBannerItem>()!.SetInfos(list![place], place);
        return item;
    }
}

/// <summary>A banner with its words beside the picture.</summary>
public sealed class CRBannerItem : BannerItemBase
{
    [Bind] readonly Text title = null!;
    [Bind] readonly Text text = null!;

    public override void SetInfos(BannerData info, int index)
    {
        base.SetInfos(info, index);
        // A sentence that ends in the name of a room is read like the screen all the same.
        (title.Content, text.Content) = (Direction.Sign + Text.Literal(info.Banner.Title ?? ""), Direction.Sign + Text.Literal(info.Banner.Text ?? ""));
    }

    protected override void OnBtnDown()
    {
        base.OnBtnDown();
        var banner = m_bannerInfo?.Banner;
        TrackEventManager.Tag("1000025", "banner_click", "room", 1, "banner_id", $"{banner?.Id}", "banner_name", banner?.Title ?? "", "banner_content", banner?.Text ?? "",
            "banner_position", $"{GetIndex()}", "banner_jump_url", banner?.Url ?? "", "current_page_name", "room");
    }
}
