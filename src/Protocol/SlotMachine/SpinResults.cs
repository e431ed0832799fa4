using SlotMachine;

namespace Xclient;

/// <summary>What the reels need to draw a result.</summary>
public interface ISlotMachineResultEffectShow
{
    List<SymbolReward>? GetLineShow();
    List<SlotPosition>? GetScatterShow();
    List<SlotColumn> GetReels();
    SlotSymbol GetSymbolInPos(SlotPosition position);
}

static class SlotReels
{
    public static SlotSymbol SymbolAt(this List<SlotColumn> reels, SlotPosition position) =>
        reels.ElementAtOrDefault(position.Col)?.Rows.ElementAtOrDefault(position.Row)?.Name ?? SlotSymbol.Sym10;

    public static SlotMachineBaseRewardParam ToRewardParam(this SlotSymbolRewardSummary? lines) =>
        new() { Multi = lines?.Multi ?? 0, RewardNum = lines?.Total ?? 0 };
}

public partial class StartSlotGameRes : ISlotMachineResultEffectShow, ISlotMachineResult
{
    public List<SymbolReward>? GetLineShow() => Base?.Details;
    public List<SlotPosition>? GetScatterShow() => Scatter?.Paths;
    public List<SlotColumn> GetReels() => Reels;
    public SlotSymbol GetSymbolInPos(SlotPosition position) => Reels.SymbolAt(position);
    public SlotMachineBaseRewardParam GetBaseRewardParam() => Base.ToRewardParam();
    public long GetPoolRewardNum() => poolReward;
}

public partial class ScatterGameResult : ISlotMachineResultEffectShow, ISlotMachineResult
{
    public List<SymbolReward>? GetLineShow() => Details?.Details;
    public List<SlotPosition>? GetScatterShow() => null;
    public List<SlotColumn> GetReels() => Reels;
    public SlotSymbol GetSymbolInPos(SlotPosition position) => Reels.SymbolAt(position);
    public SlotMachineBaseRewardParam GetBaseRewardParam() => Details.ToRewardParam();
    public long GetPoolRewardNum() => 0;
}

public partial class Scatter2GameResult : ISlotMachineResultEffectShow, ISlotMachineResult
{
    public List<SymbolReward>? GetLineShow() => null;
    public List<SlotPosition>? GetScatterShow() => null;
    public List<SlotColumn> GetReels() => Reels;
    public SlotSymbol GetSymbolInPos(SlotPosition position) => Reels.SymbolAt(position);
    public SlotMachineBaseRewardParam? GetBaseRewardParam() => null;
    public long GetPoolRewardNum() => 0;
}
