using Xclient;
using State = Xclient.BingoLotteryModel.State;

namespace Vorna;

/// <summary>The draw for which people buy two cards. It runs by the clock, and what a card wins follows from the balls alone.</summary>
public static class BingoDraw
{
    public const int Balls = 38, Second = 1000, Pause = 2, RandomCards = 2;

    /// <summary>How long each phase takes, in seconds: a break, buying, the balls, and what they have brought.</summary>
    static readonly int[] phases = [10, BuyTime, 77, 7];

    public const int BuyTime = 90, Cycle = 184, BallsFrom = 100;

    /// <summary>What both cards together cost.</summary>
    public static readonly int[] Chips = [10, 50, 100, 500, 1000];

    public static long RoundAt(long time) => time / (Cycle * Second);

    public static long BeginOf(long round) => round * Cycle * Second;

    /// <summary>The phase, when it began in milliseconds, and the seconds that are left of it: never 0.</summary>
    public static (State Phase, long Begin, int Left) PhaseAt(long time)
    {
        var passed = time % (Cycle * Second);
        for (var phase = 0; ; passed -= phases[phase++] * Second)
            if (passed < phases[phase] * Second)
                return ((State)phase, time - passed, (int)((phases[phase] * Second - passed + Second - 1) / Second));
    }

    /// <summary>The lines that are full on a card. One that holds the lucky number is there twice.</summary>
    public static IEnumerable<BingoLotteryRewardDetail> Won(IReadOnlyList<int> numbers, IReadOnlySet<int> drawn, int lucky, int stake)
    {
        foreach (var (index, line) in BingoGameCard.BingoOrder.Index())
        {
            if (!Array.TrueForAll(line, cell => drawn.Contains(numbers[cell])))
                continue;
            var (type, sn, reward) = index switch
            {
                < 5 => (BingoLotteryRewardType.RewardVerticalLine, index + 1, stake),
                < 10 => (BingoLotteryRewardType.RewardHorizontalLine, index - 4, stake),
                < 12 => (BingoLotteryRewardType.RewardDiagonal, index - 9, stake * 3 / 2),
                _ => (BingoLotteryRewardType.RewardStar, 1, stake * 2),
            };
            yield return Of(type, sn, reward);
            if (Array.Exists(line, cell => numbers[cell] == lucky))
                yield return Of(BingoLotteryRewardType.RewardDouble, 1, reward);
        }
    }

    static BingoLotteryRewardDetail Of(BingoLotteryRewardType type, int sn, int diamonds) => new() { Shape = new BingoLotteryRewardShape { Rt = type, Sn = sn }, rewardDiamond = diamonds };
}
