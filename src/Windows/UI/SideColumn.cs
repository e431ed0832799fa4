using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A column of ways at the side of a screen. A new one pops up in it, the others make room for it, and the ground grows with them if there is one.</summary>
public sealed class SideColumn : Component
{
    /// <summary>So long a new way waits until the others are out of its place.</summary>
    const float Parting = WindowMotion.EnterTime / 2;

    [Bind] readonly Node? ground = null;

    /// <summary>The ways that are there, and where they stood in the last picture.</summary>
    readonly Dictionary<Node, Vector2> seen = [];
    readonly List<(Node Way, Vector2 From, Vector2 To)> gliding = [];
    float glided;
    bool isOpening;

    /// <summary>What is there when the room comes has not come by itself.</summary>
    protected override void OnEnabled() => isOpening = true;

    /// <summary>The frame's layout comes later and would set the ways in their new places at once.</summary>
    protected override void OnLateUpdate()
    {
        if (isOpening || HasChanged())
        {
            RoutineManager.WaitForEndOfFrame(Settle, this);
            return;
        }
        Remember();
        if (gliding.Count > 0)
            RoutineManager.WaitForEndOfFrame(Glide, this);
    }

    void Settle()
    {
        LayoutRebuilder.Now(Node);
        gliding.Clear();
        if (!isOpening)
        {
            foreach (var (way, place) in seen)
                MakeRoom(way, place);
            // Some have begun to grow by themselves.
            foreach (var way in Node.Children.Where(way => way.ActiveSelf && way.Scale == Vector2.One && !seen.ContainsKey(way)))
            {
                way.Scale = Vector2.Zero;
                way.ScaleTo(1, WindowMotion.EnterTime).With(Eases.OutBack).After(Parting);
            }
        }
        Grow(isOpening ? 0 : WindowMotion.EnterTime);
        isOpening = false;
        Remember();
    }

    bool HasChanged()
    {
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (Node[i].ActiveSelf != seen.ContainsKey(Node[i]))
                return true;
        }
        return false;
    }

    void Remember()
    {
        seen.Clear();
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (Node[i].ActiveSelf)
                seen[Node[i]] = Node[i].Position;
        }
    }

    void MakeRoom(Node way, Vector2 from)
    {
        if (way == ground || !way.ActiveSelf || way.Position == from)
            return;
        var place = way.AnchoredPosition;
        way.Position = from;
        gliding.Add((way, way.AnchoredPosition, place));
    }

    void Glide()
    {
        foreach (var (way, from, to) in gliding)
            way.AnchoredPosition = Vector2.Lerp(from, to, glided);
        if (glided >= 1)
            gliding.Clear();
    }

    void Grow(float seconds)
    {
        var moving = ground ?? Node;
        moving.KillTweens();
        var (from, to) = (moving.SizeDelta.Y, Node.Size.Y);
        Tweens.Value(0, 1, seconds, share =>
        {
            glided = share;
            ground?.SizeDelta = ground.SizeDelta with { Y = float.Lerp(from, to, share) };
        }).With(Eases.OutCubic).On(moving);
    }
}
