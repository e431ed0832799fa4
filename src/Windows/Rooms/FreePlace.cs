using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Finds where something that floats at the side of a page lies over no control there, and covers least of what is read.</summary>
static class FreePlace
{
    const float Step = 24;

    /// <summary>So far what it wears stands out.</summary>
    const float Rim = 20;

    /// <summary>A card is not read, but better left free.</summary>
    const float OfCards = 0.1f;

    /// <summary>Cards and rows, which are larger, can be tapped beside it.</summary>
    static readonly Vector2 largest = new(540, 320);

    /// <param name="usual">Where it stands when nothing is in the way. Of two free places the nearer one is taken.</param>
    /// <param name="reach">How far it can go from the middle.</param>
    /// <param name="stays">Whether it stays where it is as long as it covers nothing there, though its usual place may be free by now.</param>
    /// <param name="onlyControls">What is read may be covered.</param>
    /// <returns>Null when it would lie over a control wherever it stood.</returns>
    public static Vector2? Find(Node floating, Node page, Vector2 usual, Vector2 reach, bool stays = false, bool onlyControls = false, float scale = 1)
    {
        var area = floating.Parent!;
        var (controls, others) = (new List<(Vector2 From, Vector2 To)>(), new List<(Vector2 From, Vector2 To, float Weight)>());
        Look(page, new(float.MinValue), new(float.MaxValue));
        var half = scale * floating.Size / 2 + new Vector2(Rim);
        var side = usual with { X = usual.X + MathF.CopySign((1 - scale) * floating.Size.X / 2, usual.X) };
        var best = stays && Covered(floating.AnchoredPosition) == (0, 0) ? floating.AnchoredPosition : Places(side, reach).MinBy(Covered);
        return Covered(best).Controls == 0 ? best : null;

        (float Controls, float Others) Covered(Vector2 place) => (controls.Sum(box => Common(box.From, box.To, place - half, place + half)),
            onlyControls ? 0 : others.Sum(box => box.Weight * Common(box.From, box.To, place - half, place + half)));

        // What a list has scrolled away is in nobody's way.
        void Look(Node node, Vector2 from, Vector2 to)
        {
            if (!node.ActiveSelf || node == floating)
                return;
            var (one, other) = (Seen(node, node.Rect.Min), Seen(node, node.Rect.Max));
            var box = (From: Vector2.Max(from, Vector2.Min(one, other)), To: Vector2.Min(to, Vector2.Max(one, other)));
            if (node.GetComponent<Playground>() != null || node.GetComponent<Selectable>() != null && IsSmall(node))
                controls.Add(box);
            else if (node.GetComponent<Selectable>() != null)
                others.Add((box.From, box.To, OfCards));
            else if (node.GetComponent<Text>() is { Content.Length: > 0 } || node.GetComponent<Image>() != null && IsSmall(node) && node.Children.Any(static label => label is { ActiveSelf: true } && label.GetComponent<Text>() is { Content.Length: > 0 }))
                others.Add((box.From, box.To, 1));
            if (node.GetComponent<RectMask>() is { Enabled: true })
                (from, to) = box;
            foreach (var child in node.Children)
                Look(child, from, to);
        }

        // Places count from the middle, in the direction of reading.
        Vector2 Seen(Node node, Vector2 corner)
        {
            var way = area.WorldToLocal(node.LocalToWorld(corner)) - area.Rect.Centre;
            return floating.IsMirrored ? way with { X = -way.X } : way;
        }
    }

    static bool IsSmall(Node node) => node.Size.X < largest.X && node.Size.Y < largest.Y;

    static IEnumerable<Vector2> Places(Vector2 usual, Vector2 reach)
    {
        foreach (var side in (float[])[usual.X, -usual.X])
        {
            for (var away = 0f; away <= 2 * reach.Y; away += Step)
            {
                foreach (var up in (float[])[usual.Y - away, usual.Y + away])
                {
                    if (Math.Abs(up) <= reach.Y)
                        yield return new Vector2(side, up);
                }
            }
        }
    }

    static float Common(Vector2 from, Vector2 to, Vector2 otherFrom, Vector2 otherTo)
    {
        var common = Vector2.Min(to, otherTo) - Vector2.Max(from, otherFrom);
        return common is { X: > 0, Y: > 0 } ? common.X * common.Y : 0;
    }
}
