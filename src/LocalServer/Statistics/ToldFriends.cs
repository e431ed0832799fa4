namespace Vorna.LocalServer;

/// <summary>Somebody has told his friends of the game.</summary>
sealed record ToldFriends(int Player);
