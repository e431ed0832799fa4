using Vorna.Engine;

namespace Vorna;

/// <summary>Gives a ball of a template its number.</summary>
public sealed class BingoSample : Component
{
    [Bind] readonly int number = 1;

    protected override void OnCreated() => GetComponent<BallWidget>()!.Set(number);
}
