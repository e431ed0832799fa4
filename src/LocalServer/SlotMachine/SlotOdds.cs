using Xclient;

namespace Vorna.LocalServer.Slots;

/// <summary>The numbers of the slot machine, from assets/Resources/Txts/slotOdds.json, where each is explained.</summary>
public sealed record SlotOdds
{
    public IReadOnlyList<int> Stakes { get; init; } = [];
    public int High { get; init; }
    public IReadOnlyList<SignOdds> Signs { get; init; } = [];
    public int ScatterWeight { get; init; }
    public int Scatter { get; init; }
    public int Free { get; init; }
    public int Freeze { get; init; }
    public IReadOnlyList<int> Multiples { get; init; } = [];
    public int JackpotShare { get; init; }
    public int Jackpot { get; init; }
    public int JackpotMost { get; init; }
    public int JackpotEvery { get; init; }
    public long JackpotStart { get; init; }
    public int PrizeShare { get; init; }
    public int Back { get; init; }
    public int BackHigh { get; init; }

    public sealed record SignOdds(SlotSymbol Sign, int Weight, IReadOnlyList<int> Pays);

    public bool IsHigh(long stake) => stake > High;

    /// <summary>What begins the extra spins at this stake.</summary>
    public SlotSymbol ScatterAt(long stake) => IsHigh(stake) ? SlotSymbol.SymScatter2 : SlotSymbol.SymScatter;
}
