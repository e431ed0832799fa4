namespace Vorna;

/// <summary>The pages of the store inside a game.</summary>
public enum GameStoreType
{
    GOLD = 1,
    DIAMOND = 2,
}
