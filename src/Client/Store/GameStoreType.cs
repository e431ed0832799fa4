namespace Vorna;

/// <summary>The pages of the store inside a game.</summary>
public enum GameStoreType
{
    None = 0,
    GOLD = 1,
    DIAMOND = 2,
    UNDO = 3,
}
