using BingoGame;
using ErrorCode = Common.ErrorCode;
using OperateResult = Common.OperateResult;

namespace Vorna.LocalServer.Bingo;

/// <summary>Brings people together who want to play bingo for the same stake. Each pays for his cards when he asks.</summary>
sealed class BingoMatching(BingoPlan plan, BingoRooms rooms, Accounts accounts, Purse purse, Pots pots, LateBookings late, OnlinePlayers online, RunningGames games, Happenings happenings, ServerClock clock)
{
    /// <summary>Clients count down from so many seconds.</summary>
    const int ShownWait = 30;

    /// <summary>A client that is told of its waiting before its window stands leaves the queue.</summary>
    static readonly TimeSpan WindowOpens = TimeSpan.FromSeconds(0.5), WindowOpensAgain = TimeSpan.FromSeconds(3);

    static readonly TimeSpan TooLate = TimeSpan.FromSeconds(4), News = TimeSpan.FromSeconds(1.5);

    sealed class Queue(int level, TimeSpan wait, TimeSpan begin, long beginsAt)
    {
        public int Level => level;
        public TimeSpan Wait => wait;
        public TimeSpan Begin => begin;
        public long BeginsAt => beginsAt;
        public List<BingoSeat> Seats { get; } = [];

        /// <summary>Below 1 most come soon, above it they come late.</summary>
        public double Pace { get; } = 0.6 + Random.Shared.NextDouble();
    }

    readonly List<Queue> queues = [];

    /// <summary>What each player chose last, for another round.</summary>
    readonly Dictionary<int, (int Level, int Cards)> choices = [];

    [Hears]
    void TellStakes(LoggedIn now)
    {
        var (stakes, locks) = (new BingoMatchConfigResponse(), new GameHall.BingoMatchDegreeLockConfigResponse());
        foreach (var (index, stake) in plan.Rules.Stakes.Index())
        {
            stakes.bingoMatchConfigs.Add(new() { Degree = index + 1, gamePay = stake.Pay });
            locks.bingoMatchDegreeLockConfigs.Add(new() { Degree = index + 1, needLevel = stake.Level });
        }
        online.Send(now.Player, stakes);
        online.Send(now.Player, locks);
    }

    [HallMessage(MessageTypeV2.BingoMatchGameReq, IsPlay = true)]
    public void Seek(Connection from, BingoMatchGameRequest request)
    {
        var code = FindSeat(from, request.Degree, request.Cards, request.gamePay, WindowOpens);
        from.Send(new BingoMatchGameResponse { Result = ResultOf(code), Code = code });
    }

    /// <summary>Another round, as the one before.</summary>
    [HallMessage(MessageTypeV2.BingoMatchRegameReq, IsPlay = true)]
    public void SeekAgain(Connection from, BingoGameBackRequest request)
    {
        var code = choices.TryGetValue(from.PlayerId, out var choice)
            ? FindSeat(from, choice.Level, choice.Cards, plan.Rules.Stakes[choice.Level - 1].Pay, WindowOpensAgain)
            : ErrorCode.BingoMatchGameFaild;
        from.Send(new BingoGameBackResponse { Result = ResultOf(code), Code = code, Idx = from.PlayerId });
    }

    /// <summary>Clients ask this after each login, also of those who wait for nothing or play already: it never fails.</summary>
    [HallMessage(MessageTypeV2.BingoMatchGameCancelReq, IsPlay = true)]
    public void Cancel(Connection from, BingoGameCancelRequest request)
    {
        Leave(from.PlayerId);
        from.Send(new BingoGameCancelResponse { Idx = from.PlayerId });
    }

    static OperateResult ResultOf(ErrorCode code) => code == ErrorCode.NoneErroe ? OperateResult.Success : OperateResult.Failed;

    ErrorCode FindSeat(Connection from, int level, int cards, int pay, TimeSpan windowOpens)
    {
        var player = from.PlayerId;
        if (QueueOf(player) != null && choices[player] == (level, cards))
            return ErrorCode.NoneErroe;
        if (games.IsPlaying(player))
            return ErrorCode.BingoMatchGameFaildInmatch;
        if (level < 1 || level > plan.Rules.Stakes.Count || plan.Rules.Stakes[level - 1] is var stake && (stake.Pay != pay || stake.Level > accounts.Find(player)!.Level) || cards is < 1 or > BingoRules.MostCards)
            return ErrorCode.BingoMatchGameFaild;
        // He has chosen anew before he was answered. What he can't pay leaves him what he had chosen before.
        if (purse.BalanceOf(player).Coins + StakeOf(player) < stake.Pay * cards)
            return ErrorCode.BingoMatchRegameFaildNoEnoughMoney;
        Leave(player);
        if (pots.Hold(stake.Pay * cards, player) is not { } pot)
            return ErrorCode.BingoMatchRegameFaildNoEnoughMoney;
        happenings.Tell(new WaitsElsewhere(player));
        choices[player] = (level, cards);
        var queue = queues.Find(queue => queue.Level == level && queue.Seats.Count < plan.Rules.Players && queue.Begin - clock.Elapsed > TooLate + windowOpens) ?? Open(level, player);
        queue.Seats.Add(new(player, cards, pot));
        from.Closed.Register(() => Leave(player, from));
        clock.After(windowOpens, () => TellNews(queue, player));
        return ErrorCode.NoneErroe;
    }

    /// <summary>What he has given for the seat that he waits on.</summary>
    int StakeOf(int player) => QueueOf(player) is { } queue ? plan.Rules.Stakes[queue.Level - 1].Pay * queue.Seats.Find(seat => seat.Player == player)!.Cards : 0;

    Queue? QueueOf(int player) => queues.Find(queue => queue.Seats.Exists(seat => seat.Player == player));

    Queue Open(int level, int player)
    {
        var seconds = games.CanAnybodyJoin(player) ? plan.Rules.Wait : plan.Rules.WaitAlone;
        var wait = TimeSpan.FromSeconds(seconds);
        var queue = new Queue(level, wait, clock.Elapsed + wait, clock.Seconds + seconds);
        queues.Add(queue);
        clock.After(wait, () => Begin(queue));
        return queue;
    }

    void Begin(Queue queue)
    {
        queues.Remove(queue);
        if (queue.Seats.Count == 0)
            return;
        rooms.Open(plan.Rules.Stakes[queue.Level - 1].Pay, queue.Seats);
        late.Book(() => queue.Seats.ForEach(seat => pots.Begin(seat.Pot)));
        foreach (var seat in queue.Seats)
            if (games.FindBingo(seat.Player) is { } game)
                online.Send(seat.Player, new BingoGameSuccessResponse { Idx = seat.Player, Roomid = game.Roomid, Token = game.Token, gameId = RunningGames.Bingo, serverId = game.serverId });
    }

    /// <summary>Tells somebody who waits how many have come so far. The free seats fill as time passes.</summary>
    void TellNews(Queue queue, int player)
    {
        if (!queues.Contains(queue) || !queue.Seats.Exists(seat => seat.Player == player))
            return;
        var passed = 1 - (queue.Begin - clock.Elapsed) / queue.Wait;
        online.Send(player, new BingoMatchGameInfoResponse
        {
            currentPlayerNum = Math.Min(plan.Rules.Players, queue.Seats.Count + (int)((plan.Rules.Players - queue.Seats.Count) * Math.Pow(passed, queue.Pace) * 1.2)),
            totalBingos = plan.Rules.Places.Count,
            matchStartTime = (int)(queue.BeginsAt - ShownWait),
        });
        clock.After(News, () => TellNews(queue, player));
    }

    /// <summary>Whoever sits down at a table waits for no bingo any more.</summary>
    [Hears]
    void Leave(BeganGame game) => Leave(game.Player);

    /// <summary>The window of his waiting closes.</summary>
    [Hears]
    void Leave(WaitsElsewhere gone)
    {
        if (QueueOf(gone.Player) == null)
            return;
        Leave(gone.Player);
        online.Send(gone.Player, new BingoGameCancelResponse { Idx = gone.Player });
    }

    void Leave(int player, Connection line)
    {
        if (online.Find(player) is not { } other || other == line)
            Leave(player);
    }

    void Leave(int player)
    {
        if (QueueOf(player) is not { } queue)
            return;
        pots.Cancel(queue.Seats.Find(seat => seat.Player == player)!.Pot);
        queue.Seats.RemoveAll(seat => seat.Player == player);
    }
}
