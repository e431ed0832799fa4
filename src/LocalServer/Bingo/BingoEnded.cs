using BingoGame;

namespace Vorna.LocalServer.Bingo;

/// <summary>A person is done with a round of bingo: it is over, or he has left.</summary>
/// <param name="Stake">For each card.</param>
/// <param name="Places">The bingos that he has called, from 1 on.</param>
/// <param name="Prize">What the places have won, and what lay on the cards.</param>
public sealed record BingoEnded(int Player, long Room, int Stake, int Cards, IReadOnlyList<int> Places, long Prize, long Diamonds, int Experience) : IAnyGameEnded
{
    public bool HasWon => Places.Count > 0;

    /// <summary>What is given up at once is no round, or two friends could play as many as they like. It is told to nobody.</summary>
    public bool HasPlayed { get; init; } = true;

    public bool HasLeft { get; init; }

    public IReadOnlyList<int> Others { get; init; } = [];

    /// <summary>What the round put into his piggy bank; his result shows it.</summary>
    public CoinBox? Savings { get; set; }

    /// <summary>The chest that he has won, and its place.</summary>
    public SkinBox? Chest { get; set; }

    public IReadOnlyList<GameFind> Finds { get; set; } = [];

    /// <summary>What the round has brought him for his journey.</summary>
    public Common.GameTFPower? Energy { get; set; }

    /// <summary>All his coins, once he has been paid.</summary>
    public long? Balance { get; set; }
}
