namespace Vorna.LocalServer;

/// <summary>A player's game that ended with its server.</summary>
/// <param name="IsHis">It was his own client that ended it, so he has left the game and his stake.</param>
public sealed record BrokenGame(int Player, long Stake, bool IsHis);
