using Vorna.Engine;

namespace Vorna;

/// <summary>Shows a sign while its view has more to read further down; a tap on it goes there.</summary>
public sealed class MoreBelow : Component
{
    const float Noticeable = 40, MoveTime = 0.4f, Settled = 0.1f;

    [Bind] readonly ScrollView view = null!;
    [Bind] readonly Button sign = null!;

    Tween? motion;
    float goal;
    double reachedEnd;

    float Left => view.Content is { } content ? content.Size.Y - view.Viewport.Size.Y - view.Offset.Y : 0;

    protected override void OnCreated() => sign.onClick.Add(GoOn);

    /// <summary>Another tap on the way there leads on from there.</summary>
    void GoOn()
    {
        if (view.Content is not { } content)
            return;
        var at = content.AnchoredPosition;
        goal = Math.Min(at.Y + Left, (motion is { IsOver: false } ? goal : at.Y) + view.Viewport.Size.Y * 0.8f);
        motion = content.MoveTo(at with { Y = goal }, MoveTime).With(Eases.InOutSine);
    }

    protected override void OnEnabled() => reachedEnd = Clock.Time;

    /// <summary>A page that has just been drawn is not laid out yet.</summary>
    protected override void OnUpdate()
    {
        if (Left <= Noticeable)
            reachedEnd = Clock.Time;
        WindowMotion.Show(sign.Node, Clock.Time - reachedEnd > Settled, sign.Node);
    }
}
