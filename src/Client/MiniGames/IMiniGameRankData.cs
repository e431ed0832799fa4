using Vorna;

namespace MiniGame;

/// <summary>The player's own place.</summary>
/// <param name="MyRank">Below 1 without one.</param>
/// <param name="NextUpdateTime">Server milliseconds before which the list is not asked for again.</param>
/// <param name="SettleTime">When the week ends, in server milliseconds; 0 when there is no end.</param>
public readonly record struct ShowRankInfo(int MyRank, long MyScore, long NextUpdateTime, long SettleTime)
{
    /// <summary>The server has said so since it was asked last.</summary>
    public bool IsTold { get; init; }
}

public enum RankTabEnum
{
    Global = 1,
    Friends = 2,
}

/// <summary>The rankings of one game, as its window reads them.</summary>
public interface IMiniGameRankData
{
    List<RankItem>? GetGlobalRankData();

    ShowRankInfo GetGlobalRankInfo();

    List<RankItem>? GetFriendsRankData();

    ShowRankInfo GetFriendsRankInfo();

    void RequestGlobalRank();

    void RequestFriendsRank();

    void RequestMyRank();

    H5RuleType GetRuleType();
}
