using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The column of ways beside what is said. A new one pops up in it, the others make room for it, and the ground grows with them.</summary>
public sealed class SideColumn : Component
{
    [Bind] readonly Node ground = null!;

    readonly HashSet<Node> seen = [];
    bool isOpening;

    /// <summary>What is there when the room comes has not come by itself.</summary>
    protected override void OnEnabled() => isOpening = true;

    protected override void OnLateUpdate()
    {
        if (!isOpening && !HasChanged())
            return;
        var before = seen.Select(static way => (Way: way, Place: way.Position)).ToArray();
        LayoutRebuilder.Now(Node);
        if (!isOpening)
        {
            foreach (var (way, place) in before)
                Glide(way, place);
            foreach (var way in Node.Children.Where(way => way.ActiveSelf && !seen.Contains(way)))
            {
                way.Scale = System.Numerics.Vector2.Zero;
                way.ScaleTo(1, WindowMotion.EnterTime).With(Eases.OutBack);
            }
        }
        Grow(isOpening ? 0 : WindowMotion.EnterTime);
        seen.Clear();
        seen.UnionWith(Node.Children.Where(static way => way.ActiveSelf));
        isOpening = false;
    }

    bool HasChanged()
    {
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (Node[i].ActiveSelf != seen.Contains(Node[i]))
                return true;
        }
        return false;
    }

    void Glide(Node way, System.Numerics.Vector2 from)
    {
        if (way == ground || !way.ActiveSelf || way.Position == from)
            return;
        var place = way.AnchoredPosition;
        way.Position = from;
        way.MoveTo(place, WindowMotion.EnterTime).With(Eases.OutCubic);
    }

    void Grow(float seconds)
    {
        ground.KillTweens();
        Tweens.Value(ground.SizeDelta.Y, Node.Size.Y, seconds, height => ground.SizeDelta = ground.SizeDelta with { Y = height }).With(Eases.OutCubic).On(ground);
    }
}
