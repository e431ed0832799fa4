using ChatRoom;
using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>What else there is for collectors, a banner after another.</summary>
public sealed class UIThemeBanner : BasePageView<BannerData>
{
    protected override List<BannerData>? GetActiveList() => [.. ThemeManager.Inst.GetBannersWithDateCheck()];

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var place = CaculateRealIndex(index);
        var item = view.NewItem()!;
        item.GetComponent<ThemeBannerItem>()!.SetInfos(list![place], place);
        return item;
    }

    /// <summary>Without those that are over.</summary>
    public void Redraw() => RefreshView(GetActiveList());
}

/// <summary>Leads to the kiln, to the market for parts, or to what VIP brings.</summary>
public sealed class ThemeBannerItem : BannerItemBase
{
    const int Vip = 2016, Market = 2017, Kiln = 2019;

    [Bind] readonly Text title = null!;
    [Bind] readonly Text text = null!;
    [Bind] readonly Node dice = null!;
    [Bind] readonly Image art = null!;

    public override void SetInfos(BannerData info, int index)
    {
        base.SetInfos(info, index);
        var (style, name, sprite) = info.Banner.Type switch
        {
            Vip => ("btn purple", "vip", "Textures/Emoji/crown"),
            Market => ("btn pink", "market", "Textures/Emoji/gift"),
            Kiln => ("btn purple", "kiln", null),
            _ => ("btn blue", null, null),
        };
        GetComponent<Image>()!.Style = style;
        title.Key = name == null ? "" : $"skins_banner_{name}";
        text.Key = name == null ? "" : $"skins_banner_{name}_note";
        dice.SetActive(info.Banner.Type == Kiln);
        art.Node.SetActive(sprite != null);
        art.Sprite = sprite == null ? null : Pictures.Load(sprite);
    }

    protected override void OnBtnDown()
    {
        if (m_bannerInfo is not { } info)
            return;
        if (!string.IsNullOrEmpty(info.Banner.Url))
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, info.Banner.Url);
            return;
        }
        if (TimeHelper.ServerSeconds < info.startTime || TimeHelper.ServerSeconds > info.stopTime)
        {
            UIManager.Inst.ToastByID("activitypop_02");
            UIDataMgr.UIGameTheme.Tell(GameThemeOP.RefreshBanner);
            return;
        }
        switch (info.Banner.Type)
        {
            case Vip:
                UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PageOf(SkinScribeVIPModel.Inst.vipInfo.Level)));
                break;
            case Market:
                UIManager.Inst.ShowUIForms(UIDataMgr.UILimitedTimeGiftBag);
                break;
            case Kiln:
                FusionLogic.Inst.OpenKiln();
                break;
        }
    }

    static VipType PageOf(VIPLevel level) => level switch
    {
        VIPLevel.VIP1 => VipType.Vip1,
        VIPLevel.VIP3 => VipType.Vip3,
        _ => VipType.Vip2,
    };
}

public static class GameThemeOP
{
    public static readonly UIMessage RefreshBanner = new();
}
