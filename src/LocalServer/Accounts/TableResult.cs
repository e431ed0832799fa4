namespace Vorna.LocalServer;

/// <summary>What one player takes away from a table.</summary>
public sealed record TableResult(int PlayerId, long Prize, bool IsWon, int Experience);
