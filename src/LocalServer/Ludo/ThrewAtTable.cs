namespace Vorna.LocalServer.Ludo;

/// <summary>Somebody has thrown something at so many others at his table.</summary>
/// <param name="Points">What that counts among those who throw: the finer the thing, the more.</param>
public sealed record ThrewAtTable(int Player, int Count, long Points = 0);
