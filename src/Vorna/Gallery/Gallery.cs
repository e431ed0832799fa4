using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>A list of all pages and templates; a tap opens one, the round button or Escape leads back.</summary>
public sealed class Gallery : Component
{
    const string Pages = "Blueprints/Gallery/";

    Node? menu, page;

    protected override void OnCreated()
    {
        (Node.AnchorMin, Node.AnchorMax, Node.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        Keys.Back.Add(Back);
    }

    protected override void OnDestroyed() => Keys.Back.Remove(Back);

    /// <summary>A template under a parent, by its path, or by its file's name alone; or a page of the server, by its address.</summary>
    public static Node? Show(string name, Node parent)
    {
        if (name.StartsWith('/'))
            return ShowPage(name, parent);
        var path = Templates.Load(name) != null ? name
            : Templates.All.OrderByDescending(path => path.StartsWith(Pages)).FirstOrDefault(path => string.Equals(Path.GetFileName(path), name, StringComparison.OrdinalIgnoreCase));
        return path == null ? null : Templates.Create(path, parent);
    }

    /// <summary>A page of the server by its address, in the window that shows such pages.</summary>
    static Node? ShowPage(string address, Node parent)
    {
        var (path, words) = address.Split('?') is [var bare, var query] ? (bare, query) : (address, "");
        var asked = words.Split('&', StringSplitOptions.RemoveEmptyEntries).Select(word => word.Split('=')).ToDictionary(word => word[0], word => word[^1]);
        asked.TryAdd("lang", LanguageManager.Inst.LangID.ToString(CultureInfo.InvariantCulture));
        if (new PageFiles(new ServerOptions()).Read(path, asked) is not { } text)
            return null;
        var window = Templates.Create($"Blueprints/UI/Plaza/{(path.Contains("/RulePages/") ? "UIH5RulePopUp" : "UIWebAct")}", parent);
        window?.GetComponentInChildren<WebView>()!.Draw(text);
        return window;
    }

    public void Open(string? name)
    {
        menu ??= Menu();
        if (name == null)
            return;
        page?.Destroy();
        page = new Node("page", Node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        page.AddComponent<Image>().Fill = "sky-room";
        if (Show(name, page) == null)
        {
            page.DestroyNow();
            page = null;
            return;
        }
        menu.SetActive(false);
        var back = Templates.Create("Blueprints/Widgets/Close", page)!;
        (back.AnchorMin, back.AnchorMax, back.Pivot) = (Vector2.One, Vector2.One, Vector2.One);
        (back.AnchoredPosition, back.Scale) = (new Vector2(-8, -8), new Vector2(0.7f));
        back.GetComponent<Button>()!.onClick.Add(Back);
    }

    void Back()
    {
        page?.Destroy();
        page = null;
        menu?.SetActive(true);
    }

    Node Menu()
    {
        var top = new Node("menu", Node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        top.AddComponent<Image>().Fill = "sky-room";
        var view = top.AddComponent<ScrollView>();
        var rows = new Node("rows", top) { AnchorMin = new Vector2(0, 1), AnchorMax = new Vector2(1, 1), Pivot = new Vector2(0.5f, 1) };
        view.Content = rows;
        var box = rows.AddComponent<VBox>();
        (box.Gap, box.Padding) = (16, new Padding(32, 40, 32, 40));
        rows.AddComponent<Fitter>().Height = true;

        foreach (var group in Templates.All.GroupBy(path => path[..path.LastIndexOf('/')]).OrderByDescending(group => group.Key + "/" == Pages))
        {
            Label(rows, group.Key["Blueprints".Length..].TrimStart('/'), "title", 90);
            foreach (var path in group)
            {
                var row = new Node(Path.GetFileName(path), rows) { SizeDelta = new Vector2(1016, 106) };
                row.AddComponent<Image>().Style = "row";
                row.AddComponent<Button>().onClick.Add(() => Open(path));
                Label(row, row.Name, "label", 106);
            }
        }
        return top;
    }

    static void Label(Node parent, string text, string style, float height)
    {
        var label = new Node("label", parent) { SizeDelta = new Vector2(940, height) }.AddComponent<Text>();
        (label.Style, label.Content, label.Alignment, label.Touchable) = (style, text, "start", false);
    }
}
