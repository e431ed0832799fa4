using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Keeps a page alive: now and then one of the nodes below that are tagged "stir" does so, never two at once. A row stirs one member after another.
/// While nobody touches anything, the page comes to rest.
/// </summary>
public sealed class Attention : Component
{
    const string Mark = "stir";
    const float Pause = 2.6f, BeatTime = 0.24f, Follow = 0.09f;

    [Bind] readonly float grow = 1.09f;

    int turn;

    protected override void OnEnabled() => Every(Pause, Pause, Stir);

    protected override void OnDisabled() => Tweens.Kill(this, complete: true);

    void Stir()
    {
        if (Pointer.IsAtRest)
            return;
        var seen = Node.All().Where(static node => node.Tag == Mark && IsSeen(node)).ToList();
        if (seen.Count == 0)
            return;
        var thing = seen[turn++ % seen.Count];
        var delay = 0f;
        foreach (var node in thing.GetComponent<LayoutGroup>() == null ? [thing] : thing.Children)
        {
            node.ScaleTo(grow, BeatTime).With(Eases.InOutSine).Repeat(2, backAndForth: true).After(delay).Named(this);
            delay += Follow;
        }
    }

    static bool IsSeen(Node thing) =>
        thing.ActiveInHierarchy && thing.WorldScale.X > 0 && Math.Abs(thing.Position.X) < Scene.Current.Root.Size.X / 2;
}
