using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Finds where something that floats at the side of a page covers least of what is read or tapped there.</summary>
static class FreePlace
{
    const float Step = 24;

    /// <summary>Larger buttons can be tapped beside it.</summary>
    const float Large = 320;

    /// <param name="usual">Where it stands when nothing is in the way. Of two free places the nearer one is taken.</param>
    /// <param name="reach">How far it can go from the middle.</param>
    /// <param name="stays">Whether it stays where it is as long as it covers nothing there, though its usual place may be free by now.</param>
    public static Vector2 Find(Node floating, Node page, Vector2 usual, Vector2 reach, bool stays = false)
    {
        var area = floating.Parent!;
        var taken = page.All().Except(floating.All()).Where(IsNeeded).Select(node => (From: Seen(node, node.Rect.Min), To: Seen(node, node.Rect.Max))).ToList();
        var half = floating.Size / 2;
        return stays && Covered(floating.AnchoredPosition) == 0 ? floating.AnchoredPosition : Places(usual, reach).MinBy(Covered);

        float Covered(Vector2 place) => taken.Sum(box => Common(Vector2.Min(box.From, box.To), Vector2.Max(box.From, box.To), place - half, place + half));

        // Places count from the middle, in the direction of reading.
        Vector2 Seen(Node node, Vector2 corner)
        {
            var way = area.WorldToLocal(node.LocalToWorld(corner)) - area.Rect.Centre;
            return floating.IsMirrored ? way with { X = -way.X } : way;
        }
    }

    static bool IsNeeded(Node node) => node.ActiveInHierarchy
        && (node.GetComponent<Text>() is { Content.Length: > 0 } || node.GetComponent<Selectable>() is { CanUse: true } && node.Size is { X: < Large, Y: < Large }
            || node.GetComponent<Playground>() != null);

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
