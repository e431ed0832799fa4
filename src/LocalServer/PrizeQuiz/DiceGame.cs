namespace Vorna.LocalServer.PrizeDice;

/// <summary>So many chips on a field; fields count from 1.</summary>
public readonly record struct DiceBet(int Field, int Chips);

/// <summary>What somebody has staked in a round.</summary>
public sealed record DiceStake(int Player, int Step, IReadOnlyList<DiceBet> Bets)
{
    public long Coins => Bets.Sum(bet => (long)bet.Chips * Step);
}

/// <summary>What the dice have shown, and what it has brought to whom.</summary>
public sealed record DiceThrow(long Round, int Left, int Right, IReadOnlyDictionary<int, long> Prizes)
{
    public int Sum => Left + Right;
}

/// <summary>
/// Two dice that fall round after round. The game knows neither requests nor clocks: whoever plays it says what time it is, in milliseconds. Rounds follow the
/// time, so that everybody has the same. When staking is over, the dice fall, and all are paid.
/// </summary>
public sealed class DiceGame(DiceOdds odds, Random chance)
{
    const int Second = 1000, Kept = 20;

    readonly Dictionary<int, DiceStake> stakes = [];
    readonly LinkedList<DiceThrow> thrown = [];

    long last = -1;

    /// <summary>Books what a round has brought.</summary>
    public Action<IReadOnlyCollection<DiceStake>, DiceThrow> Settle { get; init; } = static (_, _) => { };

    long Length => (odds.Bet + odds.Pause) * Second;

    /// <summary>The last throws, the newest first.</summary>
    public IReadOnlyCollection<DiceThrow> Thrown => thrown;

    public bool HasStakes => stakes.Count > 0;

    public long BeginOf(long round) => round * Length;

    /// <summary>When nobody can stake any more, and the dice fall.</summary>
    public long EndOf(long round) => BeginOf(round) + odds.Bet * Second;

    /// <summary>The round in which one can stake, or the next one when its dice have fallen.</summary>
    public long RoundAt(long now) => now / Length + (now >= EndOf(now / Length) ? 1 : 0);

    public DiceStake? StakeOf(int player) => stakes.GetValueOrDefault(player);

    public DiceThrow? Find(long round) => thrown.FirstOrDefault(one => one.Round == round);

    /// <summary>Throws for all rounds whose staking is over. Of many that nobody saw only the first, if somebody has staked in it, and the last ones are made up for.</summary>
    public void Play(long now)
    {
        var next = RoundAt(now);
        if (HasStakes && last + 1 < next)
            Throw(++last);
        for (var round = Math.Max(last + 1, next - Kept + 1); round < next; round++)
            Throw(round);
        last = next - 1;
    }

    void Throw(long round)
    {
        var (left, right) = (1 + chance.Next(6), 1 + chance.Next(6));
        var prizes = stakes.Values.ToDictionary(static stake => stake.Player, stake => stake.Bets.Sum(bet => odds.PaysFor((long)bet.Chips * stake.Step, bet.Field, left + right)));
        var result = new DiceThrow(round, left, right, prizes);
        DiceStake[] all = [.. stakes.Values];
        stakes.Clear();
        Settle(all, result);
        thrown.AddFirst(result);
        if (thrown.Count > Kept)
            thrown.RemoveLast();
    }

    /// <summary>Whether this can be staked now. Each plays once in a round.</summary>
    public bool Takes(DiceStake stake, long round, long now) =>
        round == RoundAt(now) && now >= BeginOf(round) && !stakes.ContainsKey(stake.Player) && odds.Steps.Contains(stake.Step)
        && stake.Bets.Count is > 0 and var count && count <= odds.Fields && stake.Bets.DistinctBy(static bet => bet.Field).Count() == count
        && stake.Bets.All(bet => bet.Field >= 1 && bet.Field <= odds.Ranges.Count && bet.Chips >= 1 && bet.Chips <= odds.Most);

    public void Add(DiceStake stake) => stakes.Add(stake.Player, stake);
}
