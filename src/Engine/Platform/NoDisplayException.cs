namespace Vorna.Engine;

/// <summary>There is nowhere to open a window.</summary>
public sealed class NoDisplayException(string reason) : Exception(reason);
