using Vorna.Engine;

namespace Vorna;

/// <summary>The gift tree. It sways when it is shaken, and its gifts swing.</summary>
public sealed class BingoTree : Component
{
    const float Swing = 0.12f;

    [Bind] readonly Node crown = null!;
    [Bind] readonly Node gifts = null!;
    [Bind] readonly Node fennec = null!;

    public void Shake()
    {
        foreach (var node in (Node[])[crown, .. gifts.Children, fennec])
        {
            node.KillTweens();
            node.Angle = 0;
            var way = node == crown ? 2 : node == fennec ? -6 : 14;
            var sway = Tweens.Sequence();
            foreach (var (part, times) in ((float, int)[])[(1, 1), (-1, 2), (0.6f, 2), (-0.3f, 2), (0, 1)])
                sway.Append(node.TurnTo(way * part, Swing * times));
        }
    }
}
