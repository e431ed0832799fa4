namespace Vorna;

/// <summary>How a season of the league has ended for the player: his league before and now, from 1 to 6, and his place.</summary>
public sealed record LeagueChange(int Before, int After, int Rank);
