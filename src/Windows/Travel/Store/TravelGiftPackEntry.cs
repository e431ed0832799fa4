using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The packs that are on offer, at the edge of the travel screen.</summary>
public sealed class TravelGiftPackEntry : BasePageView<GiftInfo>
{
    protected override List<GiftInfo>? GetActiveList() => TravelPayLogic.Inst.GiftPacks.AvailableList;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<PushGiftInfoResponse>(MessageTypeV2.PushGiftInfoCmd, _ => RefreshView(GetActiveList()));
        Hear<FindGiftInfoResponse>(MessageTypeV2.FindGiftInfoCmd, _ => RefreshView(GetActiveList()));
        Hear<ResetTimeGiftResponse>(MessageTypeV2.ResetTimeGiftCmd, _ => RefreshView(GetActiveList()));
    }

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var item = view.NewItem();
        item?.GetComponent<GiftPackEntryItem>()?.UpdateInfo(list![(index % lenght + lenght) % lenght]);
        return item;
    }
}

/// <summary>A pack that waits to be looked at.</summary>
public sealed class GiftPackEntryItem : BaseBehaviour
{
    const int Pack = 2;

    [Bind("picture")] readonly Image icon = null!;
    [Bind("label/text")] readonly Text txtBackward = null!;
    [Bind] readonly Button btn = null!;
    [Bind] readonly RedDotItem mark = null!;

    GiftInfo giftInfo = new();

    protected override void OnCreated() => Bind(btn, () =>
    {
        if (UIDataMgr.PackUIMap.GetValueOrDefault(giftInfo.giftPackType) is { } window)
            UIManager.Inst.ShowUIForms(window, new PackPopInfo(giftInfo, TravelPopSeason.None));
        TravelSellingPoints.ClickSidePack(Pack, giftInfo.giftKpId);
    });

    protected override void OnEnabled() => EachSecond(ShowTime);

    public void UpdateInfo(GiftInfo pack)
    {
        giftInfo = pack;
        mark.Tag = $"{pack.giftKpId}";
        if (pack.ImageUrls?.entranceImageUrl is { Length: > 0 } picture)
            icon.LoadUrl(picture);
        ShowTime();
    }

    void ShowTime() => txtBackward.Content = TimeHelper.Timebackward(giftInfo.endTime, true, false, "");
}
