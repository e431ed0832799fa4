using Common;
using MiniBetGame;

namespace Vorna.LocalServer.Cards;

/// <summary>Somebody at the card table, and what he has on it.</summary>
/// <param name="skill">How carefully the server plays for him, from 0 to 1.</param>
public sealed class CardGuest(PlayerInfo info, bool isComputer = false, double skill = 1)
{
    public PlayerInfo Info => info;

    public int Id => info.Idx;

    public bool IsComputer => isComputer;

    public double Skill => skill;

    /// <summary>Whoever has gone is kept until his round is over.</summary>
    public bool IsHere { get; set; } = true;

    /// <summary>What of his coins lies on the table.</summary>
    public long Lies { get; set; }

    /// <summary>What of his stakes the house has laid for him.</summary>
    public long OnHouse { get; set; }

    /// <summary>The chips of this round, in their order.</summary>
    public List<CardBet> Bets { get; } = [];

    /// <summary>What the last round has brought him; a loss is less than nothing.</summary>
    public long Won { get; set; }

    /// <summary>The same of all rounds since he came.</summary>
    public long WonInAll { get; set; }

    /// <summary>When a dealer's client has last shown that it is still there.</summary>
    public long HeardAt { get; set; }

    public long Staked => Bets.Sum(static bet => bet.Chip);

    public long StakedOn(AreaFlagEnum field)
    {
        var sum = 0L;
        foreach (var bet in Bets)
            sum += bet.Field == field ? bet.Chip : 0;
        return sum;
    }
}

/// <summary>A chip on a field.</summary>
public readonly record struct CardBet(AreaFlagEnum Field, long Chip);

/// <summary>What somebody gets out of a round, and what he had staked.</summary>
public readonly record struct CardShare(CardGuest Guest, long Staked, long Gets);

/// <summary>All that a round changes. It is booked at once, and no coin is lost or made by it.</summary>
/// <param name="DealerWins">Less than nothing when he has lost.</param>
/// <param name="Jackpot">How much it grows, or gives away.</param>
/// <param name="Prizes">What the round brings for the winners of the day.</param>
public sealed record CardRound(IReadOnlyList<CardShare> Shares, CardGuest Dealer, long DealerWins, long Jackpot, long Prizes);

/// <summary>How the table moves coins.</summary>
/// <param name="Of">What somebody has in his purse.</param>
/// <param name="Lay">Takes coins from his purse and lays them on the table; false when he has too little.</param>
/// <param name="Return">Gives coins back that lay there.</param>
/// <param name="Settle">Books a round.</param>
public sealed record CardCoins(Func<CardGuest, long> Of, Func<CardGuest, long, bool> Lay, Action<CardGuest, long> Return, Action<CardRound> Settle);
