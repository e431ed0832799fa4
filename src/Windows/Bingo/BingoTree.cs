using Vorna.Engine;

namespace Vorna;

/// <summary>The gift tree. The fennec draws back and pushes it; then it sways, and its gifts swing.</summary>
public sealed class BingoTree : Component
{
    const float Swing = 0.12f, DrawBack = 10;

    [Bind] readonly Node crown = null!;
    [Bind] readonly Node gifts = null!;
    [Bind] readonly Node fennec = null!;

    /// <param name="seconds">Until it pushes.</param>
    public void Aim(float seconds)
    {
        fennec.KillTweens();
        fennec.TurnTo(DrawBack, seconds).With(Eases.InOutSine);
    }

    public void Shake()
    {
        foreach (var node in (Node[])[crown, .. gifts.Children, fennec])
        {
            node.KillTweens();
            var way = node == crown ? 2 : node == fennec ? -6 : 14;
            var sway = Tweens.Sequence();
            foreach (var (part, times) in ((float, int)[])[(1, 1), (-1, 2), (0.6f, 2), (-0.3f, 2), (0, 1)])
                sway.Append(node.TurnTo(way * part, Swing * times));
        }
    }
}
