namespace Vorna;

public enum ShareRankType
{
    league = 0,
    gloab = 1,
    friend = 2,
    legendstar = 3,
    rich = 4,
    zuzIraze = 5,
}

/// <summary>The own row of a rank list that the player shares.</summary>
public sealed class MySelfRnakInfo
{
    const int ShownRanks = 1000;
    const int ShownStars = 100;
    const int LeastSegment = 6;

    public int MyRank { get; }
    public long winGold { get; }
    public bool isInRank { get; }

    public MySelfRnakInfo(ShareRankType order)
    {
        var player = PlayerData.Inst;
        switch (order)
        {
            case ShareRankType.league:
                (MyRank, winGold) = (player.leagueRank, player.newwinMoney);
                isInRank = MyRank > 0;
                break;
            case ShareRankType.gloab:
                (MyRank, winGold) = (player.m_globalRank, player.globalWinMoney);
                isInRank = MyRank is >= 1 and <= ShownRanks;
                break;
            case ShareRankType.legendstar:
                (MyRank, winGold) = (player.m_leagueStarRank, player.segStar);
                isInRank = player.seId >= LeastSegment && MyRank is >= 1 and <= ShownStars;
                break;
            case ShareRankType.zuzIraze:
                (MyRank, winGold) = (player.m_myPropRank, player.m_propWinMoney);
                isInRank = MyRank is >= 1 and <= ShownRanks;
                break;
        }
    }
}
