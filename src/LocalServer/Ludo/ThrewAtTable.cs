namespace Vorna.LocalServer.Ludo;

/// <summary>Somebody has thrown something at others at his table.</summary>
/// <param name="Points">What that counts among those who throw: the finer the thing, the more.</param>
public sealed record ThrewAtTable(int Player, Good Thing, IReadOnlyList<int> Receivers, long Points = 0);
