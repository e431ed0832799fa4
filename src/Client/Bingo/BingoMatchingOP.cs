namespace Vorna;

/// <summary>What the choice of a bingo game can be told.</summary>
public static class BingoMatchingOP
{
    /// <summary>The hall has taken the player in; now others are waited for.</summary>
    public static readonly UIMessage MATCHGAMESUCESS = new();
}
