namespace Vorna;

public sealed class GoldPassModeData
{
    /// <summary>−1 without a pass.</summary>
    public int endTimeSpan = -1;

    /// <summary>A reward waits.</summary>
    public bool isHasReward;

    public int level;

    public MainGoldPassConfig GetMainGoldPassConfig() => new(false, false, 0, 0);

    public static PopConfig GetPopGoldPassConfig() => new(false, false, 0, 0, 0);

    /// <summary>When the pass is offered.</summary>
    public sealed record PopConfig(bool isPop, bool isBuyPop, int popDays, int popType, int popCount);

    /// <summary>When the hall shows the way to the pass, in server seconds.</summary>
    public sealed record MainGoldPassConfig(bool isShow, bool isShowRedPoint, int startTime, int endTime);
}
