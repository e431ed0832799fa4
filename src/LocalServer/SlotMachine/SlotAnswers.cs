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
        var (spin, odds) = (paid.Spin, plan.Odds);
        var answer = new StartSlotGameRes
        {
            Code = (int)Enums.Code.Succ,
            totalReward = paid.Won,
            Balance = balance,
            Base = Describe(spin.First, spin.Stake),
            Scatter = new() { Count = spin.Free.Count, Total = spin.FreePays },
            poolReward = paid.Jackpot,
            Reserved = reserved,
            firstBet = paid.IsFirst,
            Scatter2 = new() { Count = spin.Frozen.Count, Total = spin.FrozenPays },
        };
        answer.Reels.AddRange(spin.First.Board.ToColumns());
        if (spin.Free.Count > 0)
            answer.Scatter.Paths.AddRange(spin.First.Board.PlacesOf(odds.ScatterAt(spin.Stake)));
        answer.Scatter.Results.AddRange(spin.Free.Select(turn =>
        {
            var result = new ScatterGameResult { Details = Describe(turn, spin.Stake) };
            result.Reels.AddRange(turn.Board.ToColumns());
            return result;
        }));
        answer.Scatter2.Results.AddRange(spin.Frozen.Select(static board =>
        {
            var result = new Scatter2GameResult();
            result.Reels.AddRange(board.ToColumns());
            return result;
        }));
        return answer;
    }

    static SlotSymbolRewardSummary Describe(SlotTurn turn, int stake)
    {
        var times = turn.Pays / stake;
        var summary = new SlotSymbolRewardSummary
        {
            Total = turn.Pays,
            Multi = (int)times,
            winType = times >= MegaWin ? SlotGameWinType.MegaWin : times >= BigWin ? SlotGameWinType.BigWin : SlotGameWinType.NormalWin,
        };
        summary.Details.AddRange(turn.Wins.Select(static win =>
        {
            var line = new SymbolReward { Name = win.Run.Symbol, Length = win.Run.Length, Payout = win.Pays, patternId = win.Line };
            line.Paths.AddRange(Enumerable.Range(0, win.Run.Length).Select(reel => new SlotPosition { Col = reel, Row = SlotLines.GetRowIdx(win.Line, reel) }));
            return line;
        }));
        return summary;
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
        var notice = new NotifySlotGameRank { rankPool = board.rankPool, updatedAt = board.updatedAt };
        notice.Users.AddRange(board.Users);
        news.Send(Pck.RECREATIONSlotNotifyRank, notice);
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
