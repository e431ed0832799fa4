namespace Vorna.LocalServer.PrizeDice;

/// <summary>The numbers of the dice, from assets/Dice/odds.json, where each is explained.</summary>
public sealed record DiceOdds
{
    public IReadOnlyList<int> Steps { get; init; } = [];
    public int Most { get; init; }
    public int Fields { get; init; }
    public int Bet { get; init; } = 30;
    public int Pause { get; init; } = 10;
    public IReadOnlyList<Range> Ranges { get; init; } = [];
    public int PrizeShare { get; init; }
    public long Prizes { get; init; }
    public int Company { get; init; }
    public long Purse { get; init; }
    public int Back { get; init; }

    public sealed record Range(int From, int To, double Pays)
    {
        public bool Has(int sum) => sum >= From && sum <= To;

        public string Name => From == To ? $"{From}" : $"{From}–{To}";
    }

    /// <summary>From 1 on, as they stand; 0 when a sum has none.</summary>
    public int RangeOf(int sum)
    {
        for (var place = 0; place < Ranges.Count; place++)
            if (Ranges[place].Has(sum))
                return place + 1;
        return 0;
    }

    /// <summary>What a stake on a field brings when the dice show this sum.</summary>
    public long PaysFor(long stake, int field, int sum) => Ranges[field - 1].Has(sum) ? (long)Math.Round(stake * Ranges[field - 1].Pays) : 0;
}
