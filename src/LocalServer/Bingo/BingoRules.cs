using BingoGame;

namespace Vorna.LocalServer.Bingo;

/// <summary>The numbers of bingo, from assets/Bingo/bingo.json, where each is explained.</summary>
public sealed record BingoRules
{
    public const int Balls = 75, MostCards = 4;

    public IReadOnlyList<StakeLevel> Stakes { get; init; } = [];
    public int Players { get; init; } = 10;
    public int Wait { get; init; } = 15;
    public int WaitAlone { get; init; } = 10;
    public int ComputerCards { get; init; } = 2;
    public int Back { get; init; } = 90;
    public IReadOnlyList<int> Places { get; init; } = [35, 25, 20, 12, 8];
    public int Every { get; init; } = 5;
    public int Penalty { get; init; } = 10;
    public int Charge { get; init; } = 3;
    public int ShortCharge { get; init; } = 2;
    public int Rest { get; init; } = 14;
    public int Own { get; init; } = 50;
    public IReadOnlyList<Prop> Free { get; init; } = [Prop.CoinProp];
    public int Cells { get; init; } = 2;
    public int Coins { get; init; } = 2;
    public int Star { get; init; } = 5;
    public int Box { get; init; } = 100;
    public int Diamonds { get; init; } = 1;
    public int Experience { get; init; } = 10;
    public Offer Sold { get; init; } = new(Prop.BoxProp, 60, 10);

    public sealed record StakeLevel(int Pay, int Level);

    public sealed record Offer(Prop Prop, int After, int Diamonds);

    /// <summary>What each place wins when so much was paid for all cards.</summary>
    public long[] PrizesOf(long paid) => [.. Places.Select(share => paid * Back * share / 100 / 100)];
}
