using Common;
using MiniBetGame;

namespace Vorna.LocalServer.Cards;

/// <summary>
/// The table of the card party, at which everybody plays against the dealer. It knows neither sockets nor clocks: whoever plays it says what time it is, in
/// milliseconds, and gets what is to be told to whom.
/// </summary>
public sealed partial class CardTable
{
    const int Second = 1000;

    /// <summary>What the others have laid is told together, after so long.</summary>
    const int Together = 500;

    /// <summary>More chips than that nobody lays in a round.</summary>
    const int MostChips = 300;

    /// <summary>Computer players lay nothing in the first and the last moments, and some go when a round is over.</summary>
    const int AfterStart = 800, BeforeEnd = 900, Leaving = 12;

    readonly CardOdds odds;
    readonly Random chance;
    readonly CardDeck deck;
    readonly CardCoins coins;
    readonly Action<int, object> tell;
    readonly List<CardGuest> guests = [];
    readonly CardField[] fields = [.. Enum.GetValues<AreaFlagEnum>().Select(static area => new CardField(area))];
    readonly PriorityQueue<(CardGuest Guest, CardBet Bet), long> plans = new();

    GameResult? result;
    long start, end;

    /// <param name="round">The number of the first round.</param>
    /// <param name="now">When it opens.</param>
    public CardTable(CardOdds odds, Random chance, CardCoins coins, long jackpot, long round, long now, Action<int, object> tell)
    {
        (this.odds, this.chance, this.coins, this.tell, deck) = (odds, chance, coins, tell, new CardDeck(chance));
        (Jackpot, Round, end, start) = (jackpot, round - 1, now, now);
    }

    public GameStatus Status { get; private set; } = GameStatus.GameResult;

    public long Round { get; private set; }

    public long Jackpot { get; private set; }

    public IReadOnlyList<CardGuest> Guests => guests;

    /// <summary>When something happens by itself.</summary>
    public long Next => Math.Min(Math.Min(end, newsAt), plans.TryPeek(out _, out var time) ? time : long.MaxValue);

    /// <summary>Another player of the server's own, when one is free.</summary>
    public Func<CardGuest?> Invite { get; init; } = static () => null;

    /// <summary>Whether somebody wants to hear nothing from another one.</summary>
    public Func<int, int, bool> Blocks { get; init; } = static (_, _) => false;

    /// <summary>A round has been settled and told.</summary>
    public Action<CardRound> Ended { get; init; } = static _ => { };

    /// <summary>Who won the last rounds, the newest first.</summary>
    public LinkedList<IReadOnlyList<GameHallV2.SeatMsg>> History { get; init; } = [];

    CardField FieldOf(AreaFlagEnum area) => fields[(int)area - 1];

    IEnumerable<CardGuest> People => guests.Where(static guest => guest is { IsComputer: false, IsHere: true });

    public bool HasPeople => People.Any();

    public CardGuest? Find(int player) => guests.Find(guest => guest.Id == player);

    // The time

    public void Play(long now)
    {
        // Whoever slept over many rounds has missed them, and nobody waits for a clock that was set back.
        if (Math.Abs(now - end) > 60 * Second)
            (end, start) = (now, now);
        while (now >= end)
            GoOn(end);
        while (plans.TryPeek(out var plan, out var time) && time <= now)
        {
            plans.Dequeue();
            if ((FieldOf(plan.Bet.Field).Total + plan.Bet.Chip) * 100 <= odds.RoomFor(Bank) * CardHabits.Room)
                _ = Bet(plan.Guest, [plan.Bet], now, []);
        }
        if (now >= newsAt)
            TellNews();
    }

    void GoOn(long now)
    {
        if (Status == GameStatus.GameResult || Dealer == null)
            Wait(now);
        else if (Status == GameStatus.GameCountDown)
            Open(now);
        else
            Settle(now);
    }

    void Begin(GameStatus status, long now, int seconds) => (Status, start, end) = (status, now, now + seconds * Second);

    /// <summary>The table is cleared, the dealer may change, and people come and go.</summary>
    void Wait(long now)
    {
        Begin(GameStatus.GameCountDown, now, odds.Wait);
        Round++;
        result = null;
        foreach (var field in fields)
            field.Clear();
        foreach (var guest in guests)
            guest.Bets.Clear();
        ChangeDealer(now);
        guests.RemoveAll(guest => !guest.IsHere && guest != Dealer);
        ChangeCompany();
        FindSeats();
        TellAll();
        TellDealer();
    }

    void ChangeCompany()
    {
        if (chance.Next(100) < Leaving && guests.FindAll(guest => guest.IsComputer && guest != Dealer && !queue.Exists(next => next.Guest == guest)) is { Count: > 0 } free)
            guests.Remove(free[chance.Next(free.Count)]);
        while (guests.Count(static guest => guest.IsComputer) < odds.Company && Invite() is { } guest)
            guests.Add(guest);
        if (Dealer == null)
            ChangeDealer(start);
    }

    void Open(long now)
    {
        Begin(GameStatus.GameStart, now, odds.Bet);
        foreach (var guest in guests.Where(guest => guest.IsComputer && guest != Dealer))
            foreach (var bet in CardHabits.Choose(guest, coins.Of(guest), odds, chance))
                plans.Enqueue((guest, bet), now + chance.Next(AfterStart, odds.Bet * Second - BeforeEnd));
        TellAll();
    }

    // Chips

    /// <summary>Lays all of the chips or none.</summary>
    /// <param name="laid">Gets each of them as it lies on the table.</param>
    public ErrorCode Bet(CardGuest guest, IReadOnlyList<CardBet> bets, long now, List<DetailBetMoney> laid)
    {
        if (Status != GameStatus.GameStart || now >= end)
            return ErrorCode.MinibetPlaceBetNotTime;
        if (guest == Dealer)
            return ErrorCode.MinibetDealerNotUerOtherMoney;
        if (bets.Count == 0 || bets.Any(bet => bet.Field is < AreaFlagEnum.LeftOne or > AreaFlagEnum.RightTwo || !odds.IsChip(bet.Chip)))
            return ErrorCode.ParamError;
        var sum = bets.Sum(static bet => bet.Chip);
        if (guest.Staked + sum > odds.Most || guest.Bets.Count + bets.Count > MostChips)
            return ErrorCode.MinibetPlaceBetMax;
        if (bets.GroupBy(static bet => bet.Field).Any(group => FieldOf(group.Key).Total + group.Sum(static bet => bet.Chip) > odds.RoomFor(Bank)))
            return ErrorCode.MinibetPlaceDealerMoneyMax;
        if (!coins.Lay(guest, sum))
            return ErrorCode.MinibetNotEnoughMoney;
        foreach (var bet in bets)
        {
            var chip = new DetailBetMoney { Idx = guest.Id, Money = bet.Chip, Area = bet.Field, Angle = chance.Next(100), Place = new Place { X = chance.Next(101), Y = chance.Next(101) } };
            guest.Bets.Add(bet);
            FieldOf(bet.Field).Lay(chip);
            laid.Add(chip);
        }
        newChips.AddRange(laid.Count > 0 ? laid : []);
        TellSoon(now);
        return ErrorCode.NoneErroe;
    }

    public AreaMoney TotalsOf(AreaFlagEnum field, CardGuest guest) => FieldOf(field).TotalsFor(guest);

    // The result

    void Settle(long now)
    {
        plans.Clear();
        TellNews();
        Span<CardHand> hands = stackalloc CardHand[fields.Length];
        deck.Deal(hands);
        foreach (var (place, field) in fields.Index())
            field.Hand = hands[place];
        foreach (var field in fields.Skip(1))
            field.Win = field.Hand.Beats(fields[0].Hand) ? 1 : 2;

        var lucky = fields.Skip(1).Where(field => field is { HasWon: true, Total: > 0 } && odds.WinsJackpot(field.Hand)).ToArray();
        var (pool, luckyTotal) = (lucky.Length > 0 ? Jackpot * odds.Jackpot / 100 : 0, lucky.Sum(static field => field.Total));
        var (fees, given, dealerWins) = (0L, 0L, 0L);
        var shares = new List<CardShare>();
        result = new GameResult();
        result.luckyAreas.AddRange(lucky.Select(static field => field.Area));
        foreach (var guest in guests)
        {
            guest.Won = 0;
            if (guest.Bets.Count == 0)
                continue;
            var gets = 0L;
            foreach (var field in fields.Skip(1))
            {
                var staked = guest.StakedOn(field.Area);
                gets += odds.PaysFor(staked, field.Hand, fields[0].Hand);
                fees += field.HasWon ? odds.FeeOf(staked) : 0;
                dealerWins += field.HasWon ? -staked : staked;
            }
            guest.Won = gets - guest.Staked;
            if (lucky.Sum(field => guest.StakedOn(field.Area)) is > 0 and var onLucky)
            {
                var part = (long)((Int128)pool * onLucky / luckyTotal);
                (gets, given) = (gets + part, given + part);
                result.luckyPlayers.Add(new ResultPlayer { Idx = guest.Id, isWin = true, Money = part });
            }
            shares.Add(new(guest, guest.Staked, gets));
        }
        var prizes = fees * odds.PrizeShare / 100;
        var round = new CardRound(shares, Dealer!, dealerWins, fees - prizes - given, prizes);
        Dealer!.Won = dealerWins;
        Bank += dealerWins;
        Jackpot += round.Jackpot;
        coins.Settle(round);
        foreach (var guest in guests)
            guest.WonInAll += guest.Won;
        Describe();
        Remember(lucky);
        Begin(GameStatus.GameResult, now, given > 0 ? odds.JackpotResult : odds.Result);
        foreach (var guest in People)
        {
            tell(guest.Id, new PlayerMoneyUpdateResult { Idx = guest.Id, Money = coins.Of(guest) });
            tell(guest.Id, new GameChaneStatusResponse { Data = Show(guest) });
            if (guest.Bets.Count > 0)
                tell(guest.Id, LastBetsOf(guest));
        }
        Ended(round);
    }

    /// <summary>Who has won most, in this round and of the jackpot.</summary>
    void Describe()
    {
        const int Great = 100_000;
        result!.luckyMoneyResult = Jackpot;
        if (guests.Where(guest => guest != Dealer).MaxBy(static guest => guest.Won) is { Won: > 0 } best)
            (result.Winner, result.isBigWinner) = (new Winner { playerInfo = best.Info, Money = best.Won }, best.Won >= Great);
        if (result.luckyPlayers.MaxBy(static player => player.Money) is { } luckiest)
            result.luckyWinner = new Winner { playerInfo = Find(luckiest.Idx)!.Info, Money = luckiest.Money };
    }

    void Remember(CardField[] lucky)
    {
        const int Kept = 20;
        History.AddFirst([.. fields.Select(field => new GameHallV2.SeatMsg
        {
            suitType = field == fields[0] ? GameHallV2.PokerSuitType.PokerDealer : (GameHallV2.PokerSuitType)(field.Area - 1),
            isWin = field == fields[0] ? Dealer!.Won > 0 : field.HasWon,
            isStar = lucky.Contains(field),
        })]);
        if (History.Count > Kept)
            History.RemoveLast();
    }

    static MiniBetAutoLastBetResponse LastBetsOf(CardGuest guest) =>
        new() { Infos = [.. guest.Bets.GroupBy(static bet => bet.Field).Select(static group => new BatchBetInfo { Area = group.Key, Moneys = [.. group.Select(static bet => bet.Chip)] })] };
}
