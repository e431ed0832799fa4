namespace Vorna.LocalServer;

/// <summary>A round of a game of chance, as it is booked: all of it or nothing, and no coin is lost or made by it.</summary>
public sealed record PlayedRound(string Game, IReadOnlyList<RoundShare> Shares, GameFund Fund)
{
    /// <summary>By this the books know a round that has waited.</summary>
    public Guid Id { get; init; } = Guid.NewGuid();
}

/// <summary>What a round brings somebody.</summary>
/// <param name="Laid">So much more lies on the table for him; less than nothing when his stake has gone.</param>
/// <param name="Gets">What comes into his purse. The server's own players lay nothing in the books, and lose here.</param>
/// <param name="Won">What counts among the winners of the day.</param>
public readonly record struct RoundShare(int Player, long Laid, long Gets, long Won);
