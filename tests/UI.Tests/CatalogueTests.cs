using TravelFunGame;

namespace Vorna.Tests;

public class CatalogueTests
{
    static readonly UIData[] all = [.. typeof(UIDataMgr).GetFields().Select(field => field.GetValue(null)).OfType<UIData>()];

    [Fact]
    public void Every_window_stands_in_it_once()
    {
        Assert.Equal(412, all.Length);
        Assert.Equal(407, all.Select(data => data.path).Distinct().Count());
        Assert.Equal(127, all.Count(data => data is { flag: "UIChatRoom", otherFlag: false }));
        Assert.Equal(5, all.Count(data => data is { flag: "", otherFlag: true }));
        Assert.Equal(["UITripleMsgBox"], all.GroupBy(data => data.name).Where(group => group.Count() > 1).Select(group => group.Key));
    }

    [Fact]
    public void Travel_packs_have_their_windows()
    {
        Assert.Same(UIDataMgr.UITravelPack, UIDataMgr.GetUIData(GiftPackType.RestrictedType));
        Assert.Null(UIDataMgr.GetUIData(GiftPackType.NoneType));
        Assert.Null(UIDataMgr.GetUIData(GiftPackType.BannerType));
    }
}
