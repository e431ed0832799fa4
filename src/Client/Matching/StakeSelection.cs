using System.Globalization;
using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// The stakes of the way to play that is chosen, and the one the player stands on. For each way the last stake is remembered as long as he can
/// pay it; the first one is the highest that suits his coins.
/// </summary>
public sealed class StakeSelection
{
    const int FallbackBet = 500;

    readonly Dictionary<(SelectLudoType, GameType), int> betIndexHistory = [];
    (SelectLudoType Kind, GameType Type) key;
    GameModelRecommendListModel? payInfo;

    public int bet { get; private set; } = FallbackBet;

    public bool CanAdd => payInfo?.gameBet is { } bets && Index < bets.Count - 1;

    public bool CanReduce => Index > 0;

    int Index => betIndexHistory.GetValueOrDefault(key);

    public static GameModelRecommendListModel? ModelOf(GameType type) => GameData.Inst.GamePayInfoList.Find(model => model.gameMode == (int)type);

    /// <param name="only">The stakes that an event allows, or null for all.</param>
    public void Choose(SelectLudoType kind, GameType type, long gold, IReadOnlyCollection<int>? only = null)
    {
        key = (kind, type);
        payInfo = ModelOf(type);
        if (payInfo != null && only is { Count: > 0 })
        {
            payInfo = new GameModelRecommendListModel
            {
                gameBet = payInfo.gameBet?.FindAll(only.Contains),
                goldFloorsList = payInfo.goldFloorsList,
                enterLimitList = payInfo.enterLimitList,
            };
        }
        SetDegree(betIndexHistory.TryGetValue(key, out var index) ? index : InferBetIndexByRecommend(gold));
        Afford(gold);
    }

    /// <summary>Steps down to what the player can pay. Says whether that was necessary.</summary>
    public bool Afford(long gold)
    {
        var before = bet;
        while (bet > gold && Reduce())
        {
        }
        return bet != before;
    }

    /// <summary>Comes back to an earlier stake, if the way to play still has it.</summary>
    public void Remember(SelectLudoType kind, GameType type, long stake)
    {
        var index = ModelOf(type)?.gameBet?.FindIndex(bet => bet == stake) ?? -1;
        if (index >= 0)
            betIndexHistory[(kind, type)] = index;
    }

    public bool Add()
    {
        if (!CanAdd)
            return false;
        SetDegree(Index + 1);
        return true;
    }

    public bool Reduce()
    {
        if (!CanReduce)
            return false;
        SetDegree(Index - 1);
        return true;
    }

    /// <summary>A stake can be closed to players who own too much for it. Private rooms are open to all.</summary>
    public bool IsOpenTo(long gold)
    {
        var limit = payInfo?.enterLimitList?.GetValueOrDefault(bet.ToString(CultureInfo.InvariantCulture)) ?? 0;
        return key.Kind == SelectLudoType.PRIVATE || limit == 0 || gold < limit;
    }

    void SetDegree(int index)
    {
        betIndexHistory[key] = index;
        bet = payInfo?.gameBet is { } bets && index < bets.Count ? bets[index] : FallbackBet;
    }

    int InferBetIndexByRecommend(long gold) => Math.Max(0, payInfo?.goldFloorsList?.FindLastIndex(floor => gold >= floor) ?? 0);
}
