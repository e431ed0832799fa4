using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Small pictures that fly apart and fade, once; then the effect is gone.</summary>
public sealed class Burst : Component
{
    [Bind] string[] pictures = [];
    [Bind] int count = 10;
    [Bind] float reach = 120;
    [Bind] float large = 44;
    [Bind] float seconds = 0.7f;

    protected override void OnStarted()
    {
        for (var i = 0; i < count; i++)
            Send(i);
        Tweens.Delay(seconds * 1.3f, Node.Destroy).On(Node);
    }

    void Send(int number)
    {
        var angle = MathF.Tau * (number + Random.Shared.NextSingle() * 0.6f) / count;
        var way = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * reach * (0.7f + Random.Shared.NextSingle() * 0.5f);
        var time = seconds * (0.8f + Random.Shared.NextSingle() * 0.4f);
        var bit = new Node("bit", Node) { SizeDelta = new Vector2(large) };
        var image = bit.AddComponent<Image>();
        image.Sprite = Pictures.Load(pictures[number % pictures.Length]);
        image.Touchable = false;
        bit.Scale = new Vector2(0.3f);
        bit.MoveTo(way, time).With(Eases.OutCubic);
        bit.ScaleTo(1, time / 2).With(Eases.OutBack);
        bit.TurnTo(Random.Shared.Next(-90, 90), time);
        Tweens.Value(1, 0, time / 3, alpha => image.Alpha = alpha).After(time * 2 / 3).On(bit);
    }
}
