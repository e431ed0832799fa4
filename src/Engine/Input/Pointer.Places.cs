using System.Numerics;

namespace Vorna.Engine;

/// <summary>Refuses touches on its node at some points, like the corners of a round head.</summary>
public interface ITouchFilter
{
    bool Accepts(Vector2 localPoint);
}

// What lies where, and can be touched there.
public static partial class Pointer
{
    /// <summary>A finger needs so much room, in units of the canvas.</summary>
    const float SmallestTouch = 88;

    /// <summary>All nodes with a touchable graphic under a point of the canvas, nearest first.</summary>
    public static IReadOnlyList<Node> Under(Vector2 point)
    {
        var hits = new List<Node>();
        CollectAll(point, hits, onlyFirst: false);
        return hits;
    }

    /// <summary>Whether nothing lies over the middle of a node, so that a tap there gets to it.</summary>
    public static bool Reaches(Node node)
    {
        var nearest = Topmost(node.LocalToWorld(node.Rect.Centre));
        while (nearest != null && nearest != node)
            nearest = nearest.Parent;
        return nearest != null;
    }

    /// <summary>Whether a box has come over the middle of a node.</summary>
    internal static bool IsBehindBox(Node node)
    {
        var hits = Under(node.LocalToWorld(node.Rect.Centre));
        return hits.Any(hit => IsAbove(node, hit)) && hits.TakeWhile(hit => !IsAbove(node, hit)).Any(static hit => hit.GetComponent<Backdrop>() != null);
    }

    public static bool IsOverUI(Vector2 point) => Topmost(point) != null;

    /// <summary>The nearest node under a point of the canvas.</summary>
    internal static Node? Topmost(Vector2 point)
    {
        var hits = state.Value.Hits;
        hits.Clear();
        CollectAll(point, hits, onlyFirst: true);
        return hits.Count > 0 ? hits[0] : null;
    }

    // What is drawn last lies nearest.
    static void CollectAll(Vector2 point, List<Node> hits, bool onlyFirst)
    {
        CollectLifted(null, point, hits, onlyFirst);
        if (!onlyFirst || hits.Count == 0)
            Collect(Scene.Current.Root, point, hits, onlyFirst);
    }

    static void CollectLifted(Node? within, Vector2 point, List<Node> hits, bool onlyFirst)
    {
        for (var i = 0; i < Canvas.Lifted.Count && (!onlyFirst || hits.Count == 0); i++)
        {
            var canvas = Canvas.Lifted[i];
            if (canvas.Within == within && canvas.Touchable && IsReachable(canvas.Node.Parent, point))
                Collect(canvas.Node, point, hits, onlyFirst, isLifted: true);
        }
    }

    static bool IsReachable(Node? node, Vector2 point)
    {
        for (; node != null; node = node.Parent)
        {
            if (KeepsAway(node, point))
                return false;
        }
        return true;
    }

    static bool KeepsAway(Node node, Vector2 point)
    {
        foreach (var component in node.ComponentsNow)
        {
            if (component is AlphaGroup { Enabled: true, BlocksTouches: false })
                return true;
            if (component is RectMask { Enabled: true } && !node.Rect.Contains(node.WorldToLocal(point)))
                return true;
        }
        return false;
    }

    static void Collect(Node node, Vector2 point, List<Node> hits, bool onlyFirst, bool isLifted = false)
    {
        // Or whoever taps the rim of a button would be beside it when he lets go.
        point = node.FollowPress(point);
        if (!node.ActiveInHierarchy || node.Scale is { X: 0 } or { Y: 0 } || KeepsAway(node, point) || !isLifted && Canvas.Lifted.Count > 0 && Canvas.Of(node) != null)
            return;
        CollectLifted(node, point, hits, onlyFirst);
        for (var i = node.Children.Count - 1; i >= 0 && (!onlyFirst || hits.Count == 0); i--)
            Collect(node.Children[i], point, hits, onlyFirst);
        if (onlyFirst && hits.Count > 0)
            return;
        if (IsHit(node, point))
            hits.Add(node);
    }

    static bool IsHit(Node node, Vector2 point)
    {
        var hit = false;
        foreach (var component in node.ComponentsNow)
        {
            if (component is Graphic { Enabled: true, Touchable: true } graphic)
                hit |= graphic.Hits(node.WorldToLocal(point)) || IsNearSmall(node, point);
        }
        if (!hit)
            return false;
        foreach (var component in node.ComponentsNow)
        {
            if (component is ITouchFilter filter && component.Enabled && !filter.Accepts(node.WorldToLocal(point)))
                return false;
        }
        return true;
    }

    /// <summary>What is drawn smaller than a finger is touched from a little farther away.</summary>
    static bool IsNearSmall(Node node, Vector2 point)
    {
        var place = node.Rect;
        if (place.Width >= SmallestTouch && place.Height >= SmallestTouch || node.GetComponent<Selectable>() == null)
            return false;
        var way = Vector2.Abs(node.WorldToLocal(point) - place.Centre);
        return way.X <= Math.Max(SmallestTouch, place.Width) / 2 && way.Y <= Math.Max(SmallestTouch, place.Height) / 2;
    }
}
