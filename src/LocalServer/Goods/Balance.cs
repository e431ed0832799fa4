namespace Vorna.LocalServer;

public readonly record struct Balance(long Coins, long Diamonds);
