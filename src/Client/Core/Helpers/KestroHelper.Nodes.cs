using System.Diagnostics;
using Vorna.Engine;

namespace Vorna;

// Nodes and their children. A missing or destroyed receiver is ignored.
public static partial class KestroHelper
{
    public const string KeepLayer = "KeepLayer";

    const int SmallScreenHeight = 1336;

    public static void SetActive(this Component? x, bool isActive) => SetActive(x.Alive()?.Node, isActive);

    public static void SetActive(Node? x, bool isActive) => x.Alive()?.SetActive(isActive);

    public static Node? GetChild(this Node x, int index) => index < x.Children.Count ? x[index] : null;

    public static Node? GetChild(this Node? x, string name) => x.Alive()?.Find(name);

    public static Node? GetChild(this Component? x, string name) => x.Alive()?.Node.Find(name);

    /// <summary>The component on the node at a path; with <paramref name="log"/> a missing node is an error in the log.</summary>
    public static T? GetChild<T>(this Node? x, string name, bool log = false) where T : class
    {
        var child = x.GetChild(name);
        if (child == null && log)
            Log.Error($"{x?.Path}: there is no {name} with {typeof(T).Name}");
        return child?.GetComponent<T>();
    }

    public static T? GetChild<T>(this Component? x, string name, bool log = false) where T : class => x.Alive()?.Node.GetChild<T>(name, log);

    public static void HideExtraChild(this Node? x, int startIndex)
    {
        if (x.Alive() == null)
            return;
        for (var i = Math.Max(startIndex, 0); i < x!.Children.Count; i++)
            x[i].SetActive(false);
    }

    public static void HideExtraChild(this Component? x, int startIndex) => x.Alive()?.Node.HideExtraChild(startIndex);

    /// <summary>A copy of a template.</summary>
    public static Node AddChild(this Node x, Node blueprint, string name = "")
    {
        var child = blueprint.Copy(x);
        if (name.Length > 0)
            child.Name = name;
        return child;
    }

    /// <summary>The child that is there already, or a copy of the template; shown in both cases.</summary>
    public static Node AddChildMtp(this Node x, int index, Node blueprint, string goName = "")
    {
        var child = x.GetChild(index) ?? x.AddChild(blueprint, goName);
        child.SetActive(true);
        return child;
    }

    /// <summary>
    /// Shows so many children, filled by the action. Those that are there are used again, missing ones copied, the rest hidden.
    /// The first <paramref name="indexOffset"/> children stay as they are.
    /// </summary>
    public static void AddChildsMtp(this Node x, Node? blueprint, int len, Action<Node, int>? wrapAction, int indexOffset = 0)
    {
        if (wrapAction != null)
        {
            for (var i = 0; i < len; i++)
                wrapAction(x.AddChildMtp(indexOffset + i, blueprint ?? x[0]), i);
        }
        x.HideExtraChild(indexOffset + len);
    }

    /// <summary>Shows a child for each item; without a template the first child is copied.</summary>
    public static void AddChildsMtp<T>(this Node x, Node? blueprint, IReadOnlyList<T>? collection, Action<Node, T, int>? wrapAction, int indexOffset = 0) =>
        x.AddChildsMtp(blueprint, collection?.Count ?? 0, wrapAction == null ? null : (child, i) => wrapAction(child, collection![i], i), indexOffset);

    public static void AddChildsMtp<T>(this Node x, IReadOnlyList<T>? collection, Action<Node, T, int>? wrapAction, int indexOffset = 0) =>
        x.AddChildsMtp(null, collection, wrapAction, indexOffset);

    public static void DestroyAllChildren(this Node node)
    {
        foreach (var child in node.Children.Reverse())
            child.Destroy();
    }

    public static void DestroyComponent<T>(this Node? node) where T : Component => node.Alive()?.GetComponent<T>()?.DestroyNow();

    /// <summary>The nearest one above, not on the node itself.</summary>
    public static T? GetParentComponent<T>(this Node root) where T : class
    {
        for (var node = root.Parent; node != null; node = node.Parent)
        {
            if (node.GetComponent<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Nodes below that are tagged "KeepLayer" keep theirs.</summary>
    public static void SetLayer(this Node node, int layer, bool changeAll = false)
    {
        node.Layer = layer;
        if (!changeAll)
            return;
        foreach (var below in node.All().Where(below => below != node && below.Tag != KeepLayer))
            below.Layer = layer;
    }

    /// <summary>The names from below an ancestor down to the node.</summary>
    public static string GetUIPath(this Node node, string root)
    {
        var names = new Stack<string>();
        for (var at = node; at != null && at.Name != root; at = at.Parent)
            names.Push(at.Name);
        return string.Join('/', names);
    }

    [StackTraceHidden]
    public static void AddClick(this Button? button, Action click, bool clear = false)
    {
        if (button is null)
            Log.Error(Wiring.FaultOfCaller("taps are to be heard where there is no button"));
        if (button.Alive() == null)
            return;
        if (clear)
            button!.onClick.Clear();
        button!.onClick.Add(click);
    }

    public static bool SmallScreen() => Scene.Current.Root.Size.Y < SmallScreenHeight;

    public static bool IsShowSignWithApple() => false;
}
