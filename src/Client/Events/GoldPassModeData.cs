namespace Vorna;

public sealed class GoldPassModeData
{
    /// <summary>−1 without a pass.</summary>
    public int endTimeSpan = -1;

    public static PopConfig GetPopGoldPassConfig() => new(false, false, 0, 0, 0);

    /// <summary>When the pass is offered.</summary>
    public sealed record PopConfig(bool isPop, bool isBuyPop, int popDays, int popType, int popCount);
}
