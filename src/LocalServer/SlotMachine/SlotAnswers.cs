using SlotMachine;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Slots;

/// <summary>Puts what was won into the words of the protocol.</summary>
[Service]
sealed class SlotAnswers(SlotPlan plan, SlotNews news, SlotWinners winners, GameFunds funds, PlayerCards cards, ServerClock clock)
{
    /// <summary>From so many times the stake on the others hear of it.</summary>
    const int WorthTelling = 10;

    const int BigWin = 5, MegaWin = 10;

    /// <summary>The counter of the jackpot runs so many seconds behind.</summary>
    const int Behind = 60;

    List<int> order = [];
    (long Value, long Time)? before;

    public StartSlotGameRes Describe(PaidSpin paid, long balance, long reserved)
    {
        var spin = paid.Spin;
        return new StartSlotGameRes
        {
            Code = (int)Enums.Code.Succ,
            totalReward = paid.Won,
            Balance = balance,
            Base = Describe(spin.First, spin.Stake),
            Scatter = new()
            {
                Count = spin.Free.Count,
                Total = spin.FreePays,
                Paths = spin.Free.Count > 0 ? [.. spin.First.Board.PlacesOf(plan.Odds.ScatterAt(spin.Stake))] : [],
                Results = [.. spin.Free.Select(turn => new ScatterGameResult { Details = Describe(turn, spin.Stake), Reels = [.. turn.Board.ToColumns()] })],
            },
            poolReward = paid.Jackpot,
            Reserved = reserved,
            firstBet = paid.IsFirst,
            Scatter2 = new()
            {
                Count = spin.Frozen.Count,
                Total = spin.FrozenPays,
                Results = [.. spin.Frozen.Select(static board => new Scatter2GameResult { Reels = [.. board.ToColumns()] })],
            },
            Reels = [.. spin.First.Board.ToColumns()],
        };
    }

    static SlotSymbolRewardSummary Describe(SlotTurn turn, int stake)
    {
        var times = turn.Pays / stake;
        return new SlotSymbolRewardSummary
        {
            Total = turn.Pays,
            Multi = (int)times,
            winType = times >= MegaWin ? SlotGameWinType.MegaWin : times >= BigWin ? SlotGameWinType.BigWin : SlotGameWinType.NormalWin,
            Details = [.. turn.Wins.Select(static win => new SymbolReward
            {
                Name = win.Run.Symbol,
                Length = win.Run.Length,
                Payout = win.Pays,
                patternId = win.Line,
                Paths = [.. Enumerable.Range(0, win.Run.Length).Select(reel => new SlotPosition { Col = reel, Row = SlotLines.GetRowIdx(win.Line, reel) })],
            })],
        };
    }

    /// <summary>Everybody at the machine hears of great luck, and of new winners of the day.</summary>
    public void Announce(PaidSpin paid)
    {
        if (paid.Jackpot > 0 || paid.Won >= WorthTelling * paid.Spin.Stake)
            news.Tell(new()
            {
                Mt = paid.Jackpot > 0 ? SlotGameMessageType.PoolRewardMsg : SlotGameMessageType.SlotRewardMsg,
                nickName = cards.Of(paid.Player)?.nikeName ?? "",
                Reward = (int)Math.Min(int.MaxValue, paid.Jackpot > 0 ? paid.Jackpot : paid.Won),
            }, winner: paid.Player);
        if (paid.Won == 0 || !news.IsAnybodyThere)
            return;
        var board = winners.Board(0);
        if (board.Users.Select(static user => user.GetIdx()).ToList() is var now && now.SequenceEqual(order))
            return;
        order = now;
        news.Send(Pck.RECREATIONSlotNotifyRank, new NotifySlotGameRank { rankPool = board.rankPool, updatedAt = board.updatedAt, Users = [.. board.Users] });
    }

    /// <summary>The jackpot a minute ago and now; the client counts from one to the other.</summary>
    public SlotMachinePool Jackpot()
    {
        var (value, now) = (Math.Max(funds.Of(SlotBookings.Game).Jackpot, 0), clock.Seconds);
        var origin = before is { } known && known.Time < now ? known : (Value: value, Time: now - Behind);
        before = (value, now);
        return new()
        {
            Origin = new() { Value = Math.Min(origin.Value, value), timeAt = origin.Time },
            Target = new() { Value = value, timeAt = now },
        };
    }
}
