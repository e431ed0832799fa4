using TravelFunGame;
using Vorna.Engine;

namespace Vorna.Tests;

public class CatalogueTests
{
    static readonly UIData[] all = [.. typeof(UIDataMgr).GetFields().Select(field => field.GetValue(null)).OfType<UIData>()];

    [Fact]
    public void Windows_are_known_by_their_own_names() =>
        Assert.Equal(["UITripleMsgBox"], all.GroupBy(data => data.name).Where(group => group.Count() > 1).Select(group => group.Key));

    /// <summary>A window that stands in no catalogue can't be opened.</summary>
    [Fact]
    public void Every_template_of_a_window_stands_in_it()
    {
        App.Restart();
        var templates = Directory.GetFiles(Path.Combine(Templates.Root, "Blueprints", "UI"), "*.blueprint", SearchOption.AllDirectories)
            .Where(file => File.ReadAllText(file).Contains("<Window "))
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(Templates.Root, file), null).Replace('\\', '/'));
        Assert.Empty(templates.Except(all.Select(data => data.path)));
    }

    [Fact]
    public void Travel_packs_have_their_windows()
    {
        Assert.Same(UIDataMgr.UITravelPack, UIDataMgr.GetUIData(GiftPackType.RestrictedType));
        Assert.Null(UIDataMgr.GetUIData(GiftPackType.NoneType));
        Assert.Null(UIDataMgr.GetUIData(GiftPackType.BannerType));
    }
}
