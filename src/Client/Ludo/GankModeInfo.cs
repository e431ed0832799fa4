using ChessGame;

namespace Vorna;

/// <summary>Rounds and stages of the racing mode; each stage switches more strategies on.</summary>
public sealed class GankModeInfo
{
    public int lastLeftRound;
    public int leftRound;
    public int totalRound;
    public int currentStage;
    public List<GankRankItem>? lastGankRanking;
    public List<GankRankItem>? gankRankings;
    public List<GankRoundStrategyConfig> gankBufferConfigs = [];
    public readonly HashSet<GankRoundStrategyType> gankBuffer = [];

    /// <summary>The combo that sends a piece straight to the goal.</summary>
    public int GotoFinishCombo;

    /// <summary>The last round has been played: the game ends, whoever is home.</summary>
    public bool AreRoundsOver => totalRound > 0 && leftRound == 0;

    public bool IgnoreBlock => gankBuffer.Contains(GankRoundStrategyType.GankRoundStrategyNoBlock);

    public bool IsPortal => gankBuffer.Contains(GankRoundStrategyType.GankRoundStrategyPortal);

    public void UpdateRank(List<GankRankItem> rankings) => (lastGankRanking, gankRankings) = (gankRankings, rankings);

    public void UpdateRound(GankLeftRoundResponse res) => UpdateRound(res.leftRound, res.currentStage, res.totalRound);

    public void UpdateRound(GankOvertimeStateResponse res) => UpdateRound(res.leftRound, res.currentStage, res.totalRound);

    public void UpdateRound(int left, int stage, int total)
    {
        totalRound = total;
        currentStage = stage;
        lastLeftRound = leftRound;
        leftRound = left;
        gankBuffer.Clear();
        gankBuffer.UnionWith(gankBufferConfigs.Where(config => config.needStage <= stage).Select(config => config.gankRoundStrategyType));
    }

    public void Clear()
    {
        lastLeftRound = leftRound = totalRound = currentStage = 0;
        lastGankRanking = gankRankings = null;
        gankBuffer.Clear();
    }
}
