using System.Globalization;
using System.Text.Json.Nodes;
using System.Xml.Linq;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Draws a page. Each of its blocks is a copy of the template of that name in Blueprints/Pages, and each attribute goes to the nodes of its name in there:
/// words to a text, a picture to an image, a figure's template into a plain node. What a block leaves out is not shown.
/// </summary>
sealed class PageBlocks(Node view, string frameName, float side, Action<PageMessage> ask)
{
    const string Folder = "Blueprints/Pages/";

    static readonly string[] notShown = ["id", "tab", "open", "ask"];

    readonly Node frame = Templates.Create(Folder + frameName, view)!;
    readonly List<(Text Text, string Words)> kept = [];
    readonly JsonObject answers = [];
    XElement page = null!;

    Node Room => frame.FindBelow("blocks")!;

    public void Draw(XElement whole)
    {
        page = whole;
        var tabs = page.Element("Tabs")?.Elements("Tab").ToList() ?? [];
        var first = tabs.Find(IsOpen) ?? tabs.FirstOrDefault();
        foreach (var tab in tabs)
            AddTab(tab, tab == first);
        foreach (var block in page.Element("Foot")?.Elements() ?? [])
        {
            var foot = frame.Find("foot")!;
            foot.SetActive(true);
            Add(block, foot);
        }
        DrawBlocks((string?)first?.Attribute("id"));
        foreach (var question in ((string?)page.Attribute("asks") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            ask(new PageMessage(question, WordsOf(page)));
    }

    /// <summary>It is what the player has asked for, so it comes first.</summary>
    static bool IsOpen(XElement block) => (string?)block.Attribute("open") == "true";

    public void Clear() => frame.Destroy();

    /// <summary>Texts keep a place for an answer: [level].</summary>
    public void Fill(JsonObject answer)
    {
        foreach (var (name, value) in answer)
            answers[name] = value?.DeepClone();
        foreach (var (text, words) in kept.Where(entry => entry.Text.Alive() != null))
            text.Content = Filled(words);
    }

    void AddTab(XElement tab, bool isOn)
    {
        var bar = frame.Find("tabs")!;
        bar.SetActive(true);
        if (Add(tab, bar)?.GetComponent<Toggle>() is not { } toggle)
            return;
        toggle.SetWithoutEvent(isOn);
        toggle.onChanged.Add(on =>
        {
            if (on)
                DrawBlocks((string?)tab.Attribute("id"));
        });
    }

    void DrawBlocks(string? tab)
    {
        foreach (var old in Room.Children.ToArray())
            old.DestroyNow();
        foreach (var block in page.Elements().Where(block => block.Name.LocalName is not ("Tabs" or "Foot")).OrderByDescending(IsOpen))
        {
            if (tab != null && (string?)block.Attribute("tab") is { } tabs && !tabs.Split(' ').Contains(tab))
                continue;
            if (Add(block, Room) is { } node && node.GetOrAddComponent<LayoutElement>() is { FlexibleWidth: < 0 } element)
                element.PreferredWidth = view.Size.X - 2 * side;
        }
        if (frame.GetComponentInChildren<ScrollView>() is { } scroll)
            scroll.VerticalPosition = 1;
    }

    Node? Add(XElement block, Node parent)
    {
        if (Templates.Create(Folder + block.Name.LocalName, parent) is not { } node)
        {
            Log.Warning($"a page has a <{block.Name.LocalName}>, which is no block");
            return null;
        }
        foreach (var word in block.Attributes().Where(word => !notShown.Contains(word.Name.LocalName)))
        {
            foreach (var place in node.All().Where(place => place.Name == word.Name.LocalName).ToArray())
                Put(place, word.Value);
        }
        foreach (var child in block.Elements())
            Add(child, node.FindBelow("blocks") ?? node);
        if ((string?)block.Attribute("ask") is { } question)
            node.GetComponentInChildren<Button>(true)?.onClick.Add(() => ask(new PageMessage(question, WordsOf(block))));
        return node;
    }

    static Dictionary<string, string> WordsOf(XElement block) => block.Attributes().ToDictionary(static word => word.Name.LocalName, static word => word.Value);

    void Put(Node place, string value)
    {
        place.SetActive(true);
        if (place.GetComponent<Text>() is { } text)
        {
            text.Content = Filled(value);
            if (value.Contains('['))
                kept.Add((text, value));
        }
        else if (place.GetComponent<Image>() is { Sprite: not null } image)
            image.Sprite = Pictures.Load($"Textures/{value}");
        else
            Templates.Create($"{Folder}Figures/{value}", place);
    }

    string Filled(string words)
    {
        foreach (var (name, value) in answers)
            words = words.Replace($"[{name}]", value is JsonValue number && number.TryGetValue<long>(out var count) ? count.ToString("N0", CultureInfo.InvariantCulture) : value?.ToString() ?? "");
        return words;
    }
}
