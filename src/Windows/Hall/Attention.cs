using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Keeps a page alive: now and then one of its things stirs, never two at once. A row stirs one member after another.</summary>
public sealed class Attention : Component
{
    const float Pause = 2.6f, BeatTime = 0.24f, Follow = 0.09f;

    [Bind] readonly Node[] things = [];
    [Bind] readonly float grow = 1.09f;

    int turn;

    protected override void OnEnabled() => Every(Pause, Pause, Stir);

    protected override void OnDisabled()
    {
        CancelScheduled(nameof(Stir));
        Tweens.Kill(this);
        foreach (var node in things.SelectMany(Members))
            node.Scale = Vector2.One;
    }

    void Stir()
    {
        for (var tries = 0; tries < things.Length; tries++)
        {
            var thing = things[turn++ % things.Length];
            if (!IsSeen(thing))
                continue;
            var delay = 0f;
            foreach (var node in Members(thing))
            {
                node.ScaleTo(grow, BeatTime).With(Eases.InOutSine).Repeat(2, backAndForth: true).After(delay).Named(this);
                delay += Follow;
            }
            return;
        }
    }

    static IEnumerable<Node> Members(Node thing) => thing.GetComponent<LayoutGroup>() == null ? [thing] : thing.Children;

    static bool IsSeen(Node thing) =>
        thing.ActiveInHierarchy && thing.WorldScale.X > 0 && Math.Abs(thing.Position.X) < Scene.Current.Root.Size.X / 2;
}
