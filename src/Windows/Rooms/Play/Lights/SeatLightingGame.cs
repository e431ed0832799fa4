using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The light behind somebody who sits there.</summary>
public sealed class SeatLightingGame : Component
{
    const float Rise = 0.15f;

    [Bind] readonly Image lightingGame = null!;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnSeatLight, (seat, colour) =>
        {
            if (GetComponentInParent<SeatPlayer>()?.Mic == seat)
                Play(colour);
        });
        Hear(EventManager.Inst.OnRoomLightingGameEnd, () => Play(0));
        Hear(EventManager.Inst.OnClearPlayerLighting, () => Play(0));
        Play(0);
    }

    /// <param name="id">A colour from 1 to 4, or 0 for none.</param>
    public void Play(int id)
    {
        lightingGame.Node.KillTweens();
        var wasOn = lightingGame.Node.ActiveSelf;
        lightingGame.Node.SetActive(id > 0);
        if (id <= 0)
            return;
        lightingGame.Fill = $"seat-light-{id}";
        if (wasOn)
            return;
        lightingGame.Node.Scale = new(0.6f);
        lightingGame.Node.ScaleTo(1, Rise).With(Eases.OutBack);
    }
}
