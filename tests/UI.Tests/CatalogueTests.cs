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

    /// <summary>What the catalogue says is what the compiler lets others open it with.</summary>
    [Fact]
    public void Windows_take_what_their_entries_say()
    {
        TestApp.Start();
        var wrong = from data in all
                    let window = Templates.Load(data.path)?.GetComponent<BaseUI>()
                    where window != null
                    let takes = window.GetType().GetInterfaces().Where(type => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IOpensWith<>)).Select(type => type.GenericTypeArguments[0]).ToArray()
                    let opened = data.GetType().GenericTypeArguments.FirstOrDefault()
                    where opened == null ? takes.Length > 0 : !takes.Contains(opened)
                    select $"{data.name} is opened with {opened?.Name ?? "nothing"}, but {window.GetType().Name} takes {string.Join(" or ", takes.Select(type => type.Name).DefaultIfEmpty("nothing"))}";
        Assert.Empty(wrong);
    }

    /// <summary>They know it by its name, and can't say with what.</summary>
    [Fact]
    public void Pages_from_the_web_open_what_needs_nothing() =>
        Assert.All(all.Where(static data => data.Is(UIKind.ForPages)), static data => Assert.Equal((typeof(UIData), data), (data.GetType(), UIDataMgr.Find(data.name))));

    [Fact]
    public void A_tap_beside_any_sheet_closes_it()
    {
        TestApp.Start();
        // Below a conversation somebody taps there to write on.
        var stays = from data in all
                    let sheet = Templates.Load(data.path)?.GetComponent<MovePopup>()
                    where sheet is not null and not UIPCEmojiView && sheet.Node.Find("btn_empty")?.GetComponent<Button>() == null
                    select data.name;
        Assert.Empty(stays);
    }

    [Fact]
    public void Travel_packs_have_their_windows()
    {
        Assert.Same(UIDataMgr.UITravelPack, UIDataMgr.GetUIData(GiftPackType.RestrictedType));
        Assert.Null(UIDataMgr.GetUIData(GiftPackType.NoneType));
        Assert.Null(UIDataMgr.GetUIData(GiftPackType.BannerType));
    }
}
