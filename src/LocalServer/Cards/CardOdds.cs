using MiniBetGame;

namespace Vorna.LocalServer.Cards;

/// <summary>The numbers of the card party, from assets/Cards/odds.json, where each is explained.</summary>
public sealed record CardOdds
{
    const int Hundred = 100;

    public IReadOnlyList<ChipSet> Chips { get; init; } = [];
    public long Most { get; init; }
    public int Fee { get; init; }
    public int PrizeShare { get; init; }
    public PokerStyle JackpotHand { get; init; }
    public int Jackpot { get; init; }
    public long JackpotStart { get; init; }
    public int Wait { get; init; } = 5;
    public int Bet { get; init; } = 15;
    public int Result { get; init; } = 14;
    public int JackpotResult { get; init; } = 18;
    public long Dealer { get; init; }
    public int Rounds { get; init; }
    public int Field { get; init; }
    public int Company { get; init; }
    public IReadOnlyList<long> Purse { get; init; } = [0, 0];
    public double Back { get; init; }

    public sealed record ChipSet(long From, IReadOnlyList<long> Values);

    public bool IsChip(long value) => Chips.Any(set => set.Values.Contains(value));

    /// <summary>What stays on the table of a win.</summary>
    public long FeeOf(long won) => won * Fee / Hundred;

    /// <summary>So much can be staked on each field against this bank.</summary>
    public long RoomFor(long bank) => bank * Field / Hundred;

    public bool WinsJackpot(CardHand hand) => hand.Style <= JackpotHand;

    /// <summary>What comes back of a stake, itself included.</summary>
    public long PaysFor(long stake, CardHand hand, CardHand dealer) => hand.Beats(dealer) ? stake * 2 - FeeOf(stake) : 0;
}
