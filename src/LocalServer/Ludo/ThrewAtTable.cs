namespace Vorna.LocalServer.Ludo;

/// <summary>Somebody has thrown something at so many others at his table.</summary>
public sealed record ThrewAtTable(int Player, int Count);
