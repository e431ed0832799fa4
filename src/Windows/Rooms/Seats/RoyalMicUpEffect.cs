using Vorna.Engine;

namespace ChatRoom;

/// <summary>A crown comes down on somebody of high royal level who takes a seat. It doesn't come back with the seat.</summary>
public sealed class RoyalMicUpEffect : Component
{
    const float Fall = 0.45f, Stay = 1.6f, Height = 260;

    [Bind] readonly Node rays = null!;
    [Bind] readonly Node crown = null!;

    protected override void OnDisabled() => Stop();

    public void Play()
    {
        Stop();
        Node.SetActive(true);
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
        foreach (var part in (Node[])[rays, crown])
            part.KillTweens(complete: true);
        Node.SetActive(false);
    }
}
