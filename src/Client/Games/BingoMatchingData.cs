namespace Vorna;

public sealed class BingoMatchingData : SingletonTemplate<BingoMatchingData>
{
    /// <summary>The player learns the game.</summary>
    public bool m_isInGuide { get; set; }
}
