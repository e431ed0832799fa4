using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What flies and flashes over the journey's screen.</summary>
public sealed class TravelEffects : Component
{
    const float ShieldTime = 2, ShakeTime = 1, ShakeWay = 30, ShakesASecond = 50;

    /// <summary>So long after their beginning the effects of a hit and of a shield have the bomb there.</summary>
    public const float Meets = 0.56f;

    /// <summary>The top of a shield, seen from what it covers: there it throws a bomb back, which comes no nearer.</summary>
    public static readonly Vector2 ShieldTop = new(0, 250);

    public const string Folder = "Blueprints/Vfx/Travel/";

    /// <summary>The middle of the reels: there everything begins that they drop.</summary>
    public Node Source { get; set; } = null!;

    public Vector2 MachineVfxPos => Node.WorldToLocal(Source.Position);

    /// <param name="parent">Without one it lies over everything.</param>
    public void Play(string effect, float seconds, Vector2 place, Action? finish = null, Action<Node>? start = null, Node? parent = null) =>
        VFXController.Trigger(parent ?? Node, new VFXConfig { res = Folder + effect, Duration = seconds, position = place, startPlay = start, finishPlay = finish }, this);

    public void PlayAt(Vector2 point, string effect, float seconds) => Play(effect, seconds, Node.WorldToLocal(point));

    /// <summary>Whoever came back before they have ended would see them from the beginning.</summary>
    public void Hide()
    {
        foreach (var effect in Node.Children)
            effect.SetActive(false);
    }

    /// <summary>A bomb meets a shield, or a car.</summary>
    public void ShowShieldFX(bool resisted, Vector2 point, Node? parent) =>
        Play(resisted ? "ShieldHolds" : "NoShield", ShieldTime, Vector2.Zero, start: effect => effect.Position = point, parent: parent);

    /// <summary>Shaken again, a layer is back in its place first.</summary>
    public static void Shake(Node layer, Action? done)
    {
        var id = (layer, nameof(Shake));
        Tweens.Kill(id, complete: true);
        var place = layer.AnchoredPosition;
        Tweens.Value(1, 0, ShakeTime, left => layer.AnchoredPosition = place with { X = place.X + ShakeWay * left * MathF.Sin((1 - left) * ShakesASecond) }).With(Eases.Linear).Named(id).On(layer)
            .Then(() =>
            {
                layer.AnchoredPosition = place;
                done?.Invoke();
            });
    }
}
