namespace Vorna;

/// <summary>The connection to a board game.</summary>
public sealed class GameNet : Singleton<GameNet>;
