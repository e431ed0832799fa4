namespace Vorna.LocalServer;

/// <summary>Somebody has opened a chest that he had won.</summary>
sealed record OpenedChest(int Player);
