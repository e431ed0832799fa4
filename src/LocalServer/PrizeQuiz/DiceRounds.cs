namespace Vorna.LocalServer.PrizeDice;

/// <summary>Plays the rounds of the dice, and books them. The dice fall at their time, whether somebody asks or not.</summary>
[Service]
sealed class DiceRounds
{
    public const string Game = "dice";

    const string LastWin = "last win with the dice";

    /// <summary>Whoever has asked so lately is still there.</summary>
    static readonly TimeSpan attention = TimeSpan.FromMinutes(2);

    readonly DicePlan plan;
    readonly GameFunds funds;
    readonly LaidCoins laid;
    readonly ComputerPlayers computers;
    readonly PlayerCards cards;
    readonly Purse purse;
    readonly Claims claims;
    readonly Database database;
    readonly LateBookings late;
    readonly ServerClock clock;

    readonly Lazy<DiceGame> game;

    /// <summary>What the server's own players have staked, by their character and with coins of their own; what they win is as true as everybody's.</summary>
    readonly List<DiceStake> others = [];

    TimeSpan watchedUntil;
    bool isPlanned;

    public DiceRounds(DicePlan plan, GameFunds funds, LaidCoins laid, ComputerPlayers computers, PlayerCards cards, Purse purse, Claims claims, Database database, LateBookings late, ServerClock clock)
    {
        (this.plan, this.funds, this.laid, this.computers, this.cards, this.purse, this.claims, this.database, this.late, this.clock) =
            (plan, funds, laid, computers, cards, purse, claims, database, late, clock);
        game = new(() => new DiceGame(plan.Odds, new FairChance()) { Settle = Settle });
    }

    /// <summary>The game as it stands now. Whoever looks at it keeps it going.</summary>
    public DiceGame Now
    {
        get
        {
            watchedUntil = clock.Elapsed + attention;
            Play();
            return game.Value;
        }
    }

    public long Prizes
    {
        get
        {
            if (funds.Of(Game) == new GameFund())
                funds.Add(Game, new(House: -plan.Odds.Prizes, Prizes: plan.Odds.Prizes));
            return funds.Of(Game).Prizes;
        }
    }

    /// <summary>False when he has too little.</summary>
    public bool Stake(DiceStake stake)
    {
        if (!laid.Lay(Game, stake.Player, stake.Coins))
            return false;
        // Only what is really paid lies on the table.
        database.Afterwards(() =>
        {
            game.Value.Add(stake);
            Play();
        });
        return true;
    }

    void Play()
    {
        var now = clock.Milliseconds;
        game.Value.Play(now);
        if (isPlanned || !game.Value.HasStakes && watchedUntil <= clock.Elapsed)
            return;
        isPlanned = true;
        clock.At(DateTimeOffset.FromUnixTimeMilliseconds(game.Value.EndOf(game.Value.RoundAt(now)) + 1), () =>
        {
            isPlanned = false;
            StakeForOthers();
            Play();
        });
    }

    void StakeForOthers()
    {
        others.Clear();
        var odds = plan.Odds;
        foreach (var player in Random.Shared.GetItems(computers.All().ToArray(), odds.Company).Where(player => cards.IsFree(player.Id)).DistinctBy(static player => player.Id))
        {
            var step = odds.Steps[(int)((1 - player.Skill) * (odds.Steps.Count - 1) + 0.5)];
            var stake = new DiceStake(player.Id, step, [new(1 + Random.Shared.Next(odds.Ranges.Count), 1 + Random.Shared.Next(odds.Most / 2))]);
            if (purse.CountOf(player.Id, GoodsKind.Coins) < stake.Coins)
                late.Book(() =>
                {
                    if (purse.Give(player.Id, $"dice allowance {clock.Today}", Reason.PickedUp, Amount.Coins(odds.Purse)))
                        funds.Add(Game, new(House: -odds.Purse));
                });
            if (purse.CountOf(player.Id, GoodsKind.Coins) >= stake.Coins)
                others.Add(stake);
        }
    }

    void Settle(IReadOnlyCollection<DiceStake> stakes, DiceThrow result)
    {
        foreach (var (player, won) in result.Prizes.Where(static prize => prize.Value > 0))
            late.Book(() =>
            {
                claims.Forget(player, LastWin);
                claims.Add(player, LastWin, (int)won);
            });
        var fund = new GameFund();
        RoundShare[] shares = [.. stakes.Select(stake => ShareOf(stake, isLaid: true)), .. others.Select(stake => ShareOf(stake, isLaid: false))];
        others.Clear();
        if (shares.Length > 0)
            laid.Settle(new(Game, shares, fund));

        RoundShare ShareOf(DiceStake stake, bool isLaid)
        {
            var won = stake.Bets.Sum(bet => plan.Odds.PaysFor((long)bet.Chips * stake.Step, bet.Field, result.Sum));
            var prizes = stake.Coins * plan.Odds.PrizeShare / 100;
            fund += new GameFund(House: stake.Coins - prizes - won, Prizes: prizes);
            return isLaid ? new(stake.Player, -stake.Coins, won, won) : new(stake.Player, 0, won - stake.Coins, won);
        }
    }

    public long LastWinOf(int player) => claims.CountOf(player, LastWin);
}
