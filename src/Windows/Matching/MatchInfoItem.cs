using Vorna.Engine;

namespace Vorna;

/// <summary>The stake of a match and its first prizes.</summary>
public sealed class MatchInfoItem : Component
{
    [Bind("bets/text")] readonly Text m_bets = null!;
    [Bind("rank1/text")] readonly Text m_rank1 = null!;
    [Bind("rank2/text")] readonly Text? m_rank2 = null;

    public void SetBasicInfos(List<long> rankInfos, long bets)
    {
        m_bets.Content = RollingMoney.Write(bets);
        m_rank1.Content = RollingMoney.Write(rankInfos[0]);
        if (m_rank2 != null && rankInfos.Count > 1)
            m_rank2.Content = RollingMoney.Write(rankInfos[1]);
    }
}
