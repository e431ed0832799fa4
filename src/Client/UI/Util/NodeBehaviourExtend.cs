using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows, hides and finds nodes by path or name. What is missing is left out.</summary>
public static class NodeBehaviourExtend
{
    public static void SetActiveUI(this Node? node, bool active) => node.Alive()?.SetActive(active);

    public static void SetActiveUI(this Component? component, bool active) => component.Alive()?.Node.SetActive(active);

    /// <summary>The same; no node is left out.</summary>
    public static void SetActiveUISingle(this Node? node, bool active, IReadOnlyCollection<string>? filter = null) => node.SetActiveUI(active);

    public static void SetActiveUIAllChild(this Node node, bool active)
    {
        foreach (var child in node.Children.ToArray())
            child.SetActive(active);
    }

    public static void SetActiveAll<T>(this IEnumerable<T?> components, bool active) where T : Component
    {
        foreach (var component in components)
            component.SetActiveUI(active);
    }

    /// <summary>Not faded at all.</summary>
    public static bool UIActiveInHierarchy(this Node node) => node.GetOrAddComponent<AlphaGroup>().Alpha == 1;

    public static T GetComponentOrCreate<T>(this Node node) where T : Component, new() => node.GetOrAddComponent<T>();

    public static void DestoryAllChild(this Node node)
    {
        foreach (var child in node.Children.ToArray())
            child.Destroy();
    }

    /// <summary>A row for each thing. The list's first row is copied for those that it has not yet; rows left over are hidden.</summary>
    /// <param name="before">So many children of the list are no rows.</param>
    public static void ShowRows<T>(this Node list, IReadOnlyList<T> things, Action<Node, T> show, int before = 0)
    {
        for (var i = 0; i < things.Count; i++)
        {
            var row = list.Children.ElementAtOrDefault(before + i) ?? list.Children[before].Copy(list);
            row.SetActive(true);
            show(row, things[i]);
        }
        foreach (var row in list.Children.Skip(before + things.Count).ToArray())
            row.SetActive(false);
    }

    /// <summary>The same, and the first ones fade in.</summary>
    public static void BringRows<T>(this Node list, IReadOnlyList<T> things, Action<Node, T> show)
    {
        if (things.Count > 0 && !list.Children.Any(static row => row.ActiveSelf))
            WindowMotion.Fade(list.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        list.ShowRows(things, show);
    }

    public static string FullName(this Node node) => node.Parent == null ? node.Name : $"{node.Parent.FullName()} / {node.Name}";

    // Finding

    public static T? Find<T>(this Node? node, string path) where T : class => node?.Find(path)?.GetComponent<T>();

    public static Node? FindAllFirst(this Component? component, string name) => component.FindAll(name).FirstOrDefault();

    public static T? FindAllFirst<T>(this Component? component, string name) where T : class => component.FindAllFirst(name)?.GetComponent<T>();

    public static IEnumerable<Node> FindAll(this Component? component, string name) => component?.Node.All().Where(node => node.Name == name) ?? [];

    public static void Do<T>(this Node? node, string path, Action<T> callback) where T : class
    {
        if (node.Find<T>(path) is { } found)
            callback(found);
    }

    public static void Do<T>(this Component? component, string path, Action<T> callback) where T : class => (component?.Node).Do(path, callback);

    public static void DoAll<T>(this Component? component, string name, Action<T> callback) where T : class
    {
        if (component.FindAllFirst<T>(name) is { } found)
            callback(found);
    }

    public static void DoActive(this Node? node, string path, bool active) => node?.Find(path)?.SetActive(active);

    public static void DoActive(this Component? component, string path, bool active) => (component?.Node).DoActive(path, active);

    // Placement

    public static void SetParentAndRectTransformReset(this Node node, Node parent)
    {
        node.SetParent(parent);
        node.Scale = Vector2.One;
        node.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>Lays out at once what would only be laid out at the end of the frame.</summary>
    public static void RebuildLayout(this Component component) => LayoutRebuilder.Now(component.Node);

    public static void SetLeftAndBottomOffset(this Node rect, float left, float bottom) => rect.OffsetMin = new Vector2(left, bottom);

    public static void SetRightAndTopOffset(this Node rect, float right, float top) => rect.OffsetMax = new Vector2(-right, -top);

    public static void SetBottomOffset(this Node rect, float bottom) => rect.OffsetMin = rect.OffsetMin with { Y = bottom };
}

/// <summary>A child's control by its path, or null.</summary>
public static class TransformExtensions
{
    public static T? FetchComponent<T>(this Node? node, string path) where T : class => node.Find<T>(path);

    public static Text? FetchText(this Node? node, string path) => node.Find<Text>(path);

    public static Image? FetchImage(this Node? node, string path) => node.Find<Image>(path);

    public static Toggle? FetchToggle(this Node? node, string path) => node.Find<Toggle>(path);

    public static Button? FetchButton(this Node? node, string path) => node.Find<Button>(path);

    public static EmojiText.EmojiText? FetchEText(this Node? node, string path) => node.Find<EmojiText.EmojiText>(path);

    public static InputField? FetchInput(this Node? node, string path) => node.Find<InputField>(path);
}
