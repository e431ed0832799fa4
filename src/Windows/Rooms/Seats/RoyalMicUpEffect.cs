using Vorna.Engine;

namespace ChatRoom;

/// <summary>A crown comes down on somebody of high royal level who takes a seat. It doesn't come back with the seat.</summary>
public sealed class RoyalMicUpEffect : Component
{
    const float Fall = 0.45f, Stay = 1.6f, Fades = 0.2f;

    /// <summary>It lies over no face in the row above.</summary>
    const float Height = 110;

    [Bind] readonly Node rays = null!;
    [Bind] readonly Node crown = null!;

    protected override void OnDisabled() => Stop();

    public void Play()
    {
        Stop();
        Node.SetActive(true);
        var all = Node.GetOrAddComponent<AlphaGroup>();
        Tweens.Value(0, 1, Fades, alpha => all.Alpha = alpha).On(Node);
        Tweens.Value(1, 0, Fades, alpha => all.Alpha = alpha).After(Stay - Fades).On(Node);
        var place = crown.AnchoredPosition;
        crown.AnchoredPosition = place with { Y = place.Y + Height };
        crown.MoveTo(place, Fall).With(Eases.OutBack);
        rays.Scale = default;
        rays.ScaleTo(1, Fall).With(Eases.OutCubic);
        After(Stay, Stop);
    }

    void Stop()
    {
        CancelScheduled();
        Node.KillTweens();
        foreach (var part in (Node[])[rays, crown])
            part.KillTweens(complete: true);
        Node.SetActive(false);
    }
}
