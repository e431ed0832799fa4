namespace Vorna;

public sealed class BingoMatchLogic : SingletonLogic<BingoMatchLogic, BingoMatchData>;

public sealed class BingoMatchData
{
    public bool m_showAddPropNum;

    /// <summary>The player learns the game.</summary>
    public bool m_isInGuide;
}
