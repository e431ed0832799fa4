using System.Numerics;

namespace Vorna.Engine;

/// <summary>Lays out what has changed, once a frame or at once on request.</summary>
public static class LayoutRebuilder
{
    /// <summary>Layouts that change each other for ever stop after this many rounds.</summary>
    const int MostRounds = 8;

    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>Lays out the node and all below it at once.</summary>
    public static void Now(Node node)
    {
        foreach (var inner in node.All())
        {
            if (inner == node || !IsArranged(inner))
                Arrange(inner);
        }
    }

    /// <summary>The node's size, wish or children have changed.</summary>
    internal static void Ask(Node node) => state.Value.Asking.Add(node);

    /// <summary>The node's parent has another size or place, and so perhaps the node.</summary>
    internal static void Check(Node node) => state.Value.Moved.Add(node);

    internal static void Run()
    {
        var current = state.Value;
        for (var round = 0; round < MostRounds; round++)
        {
            // Asking for the size notes a change of it.
            current.Work.AddRange(current.Moved);
            current.Moved.Clear();
            foreach (var node in current.Work)
                _ = node.Rect;
            current.Work.Clear();
            if (current.Asking.Count == 0)
                return;

            foreach (var node in current.Asking)
            {
                if (!node.IsDestroyed && node.ActiveInHierarchy)
                    current.Tops.Add(TopOf(node));
            }
            current.Asking.Clear();
            current.Work.AddRange(current.Tops);
            current.Tops.Clear();
            foreach (var node in current.Work)
                Try(node);
            current.Work.Clear();
        }
        current.Asking.Clear();
    }

    static void Try(Node node)
    {
        try
        {
            Arrange(node);
        }
        catch (Exception x)
        {
            Log.Exception(x, node.Path);
        }
    }

    /// <summary>A change can reach up through boxes whose size comes from what is in them.</summary>
    static Node TopOf(Node node)
    {
        while (IsArranged(node))
            node = node.Parent!;
        return node;
    }

    static bool IsArranged(Node node) => node.Parent?.GetComponent<LayoutGroup>() is { IsActiveAndEnabled: true };

    /// <summary>Widths first: heights of texts depend on them.</summary>
    static void Arrange(Node node)
    {
        for (var axis = 0; axis < 2; axis++)
        {
            if (Wish.IsFree(node, axis))
            {
                var size = Wish.Of(node, axis).Preferred;
                Resize(node, axis, axis == 1 && node.GetComponent<Fitter>() is { } fitter ? fitter.HeightFor(size) : size);
            }
            ArrangeInside(node, axis);
        }
    }

    static void ArrangeInside(Node node, int axis)
    {
        if (node.GetComponent<LayoutGroup>() is not { Enabled: true } group)
            return;
        group.Arrange(axis);
        for (var i = 0; i < node.Children.Count; i++)
            ArrangeInside(node.Children[i], axis);
    }

    internal static void Resize(Node node, int axis, float size)
    {
        var now = node.Size;
        if (now[axis] == size)
            return;
        node.SizeByLayout(axis == 0 ? new Vector2(size, now.Y) : new Vector2(now.X, size));
    }

    sealed class State
    {
        public readonly HashSet<Node> Asking = [], Moved = [], Tops = [];
        public readonly List<Node> Work = [];
    }
}
