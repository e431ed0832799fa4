using System.Globalization;
using Web;

namespace Vorna.LocalServer;

/// <summary>Somebody has won diamonds in a game of the rooms.</summary>
sealed record WonInRoom(int Player, GamblingGameType Game, long Diamonds);

/// <summary>Somebody takes part in the draws of this week so many times more.</summary>
sealed record GotDraws(int Player, int Draws);

/// <summary>
/// Vouchers and their draws. What somebody stakes in the games of the rooms lets him take part. A draw is held once, at its hour or as soon as the server is there again;
/// what was won waits until it is collected.
/// </summary>
sealed class Vouchers(
    Database database, Purse purse, RoomDeeds deeds, Claims claims, PlayerCards cards, Gifts gifts, GoodsCatalogue goods, RoomGifts roomGifts, RoomMembers members,
    Accounts accounts, Mailbox mailbox, LateBookings late, ServerOptions options, ServerClock clock)
{
    const int DaysKept = 60, Told = 20, TellDays = 7;

    /// <summary>So long nothing is lost: what people have staked is known for a week more.</summary>
    const int DaysMadeUp = 31, WeeksOfBonus = 4;

    /// <summary>Clients ask for the prize of the week by what they want.</summary>
    const int AsVouchers = 1, AsGift = 2;

    readonly Lazy<VoucherPlan> plan = new(() => VoucherPlan.Read(options));
    readonly FairChance chance = new();

    [Hears]
    void Forget(DeletedPlayer gone) => database.Execute($"UPDATE voucher_draws SET winner = 0 WHERE winner = {gone.Player}");

    [SchemaStep(51, "draws of vouchers")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE voucher_draws (type INTEGER NOT NULL, day INTEGER NOT NULL, number INTEGER NOT NULL, tickets INTEGER NOT NULL, winner INTEGER NOT NULL, is_taken INTEGER NOT NULL,
            PRIMARY KEY (type, day, number)) WITHOUT ROWID;
        CREATE TABLE room_winners (player INTEGER NOT NULL, game INTEGER NOT NULL, won INTEGER NOT NULL, time INTEGER NOT NULL);
        CREATE INDEX room_winners_by_time ON room_winners (time);
        """);

    sealed record Drawn(LotteryType Type, GameDay Day, int Number, int Tickets, int Winner, bool IsTaken);

    static Drawn Read(Microsoft.Data.Sqlite.SqliteDataReader row) =>
        new((LotteryType)row.GetInt32(0), new GameDay(row.GetInt32(1)), row.GetInt32(2), row.GetInt32(3), row.GetInt32(4), row.GetBoolean(5));

    VoucherPlan Plan => plan.Value;

    DateTimeOffset TimeOf(GameDay day) => day.Start.AddHours(Plan.Hour);

    /// <summary>Stakes are known by their days, and a week can be over for others while its days go on: the machine's clock was ahead.</summary>
    static int WeekOf(GameDay day) => day.DayNumber / Weeks.Days;

    int Week => WeekOf(clock.Today);

    static long SecondsOf(DateTimeOffset time) => time.ToUnixTimeSeconds();

    // The draws

    [Begins]
    void HoldDraws()
    {
        // Planned first: a day that fails is made up for on the next.
        clock.At(TimeOf(NextDraw), HoldDraws);
        late.Book(() =>
        {
            // A clock that was ahead has left draws that are still to come. Those in which nobody took part are held again at their hour.
            var next = NextDraw.DayNumber;
            foreach (var day in database.Read($"SELECT DISTINCT day FROM voucher_draws WHERE day >= {next}", static row => new GameDay(row.GetInt32(0))).Where(day => !IsAwaited(day)))
                database.Execute($"DELETE FROM voucher_draws WHERE day = {day.DayNumber} AND winner >= {ComputerPlayers.FirstId}");
            var last = Math.Max((int)database.Number($"SELECT max(day) FROM voucher_draws WHERE day < {next}"), clock.Today.DayNumber - DaysMadeUp);
            for (var day = new GameDay(last + 1); TimeOf(day) <= clock.Now; day = day.Next)
                if (TimeOf(day.Next) > clock.Now || IsAwaited(day))
                    Hold(day);
            database.Execute($"DELETE FROM voucher_draws WHERE day < {clock.Today.DayNumber - DaysKept} AND (is_taken = 1 OR winner = 0 OR winner >= {ComputerPlayers.FirstId})");
        });
    }

    /// <summary>Everybody sees the last draw; those before it are held for whoever takes part. With a clock that is ahead they are still to come, and have to wait for those who will.</summary>
    bool IsAwaited(GameDay day) => deeds.Doers(RoomDeed.Visits, day, day, 1).Count > 0 || deeds.Doers(RoomDeed.Staked, day.Week, day, Plan.Week.Staked).Count > 0;

    void Hold(GameDay day)
    {
        var number = 0;
        foreach (var step in Plan.Steps)
        {
            // Who has staked nothing has at least been there.
            var people = step.Staked > 0 ? deeds.Doers(RoomDeed.Staked, day, day, step.Staked) : deeds.Doers(RoomDeed.Visits, day, day, 1);
            foreach (var tickets in step.Tickets)
                Draw(LotteryType.LotteryDaily, day, ++number, tickets, people, step.Among);
        }
        foreach (var tickets in Plan.Rollover.Tickets)
            Draw(LotteryType.LotteryProgressive, day, 0, tickets, deeds.Doers(RoomDeed.Staked, day, day, Plan.Rollover.Staked), Plan.Rollover.Among);
        if (!Plan.Week.Days.Contains(day.DayOfWeek))
            return;
        var week = WeekOf(day);
        var taking = deeds.Doers(RoomDeed.Staked, day.Week, day, Plan.Week.Staked).Where(player => HasPaid(player, week))
            .SelectMany(player => Enumerable.Repeat(player, 1 + claims.CountOf(player, MoreDraws(week)))).ToList();
        foreach (var tickets in Plan.Week.Tickets)
            Draw(LotteryType.LotteryWeekly, day, 0, tickets, taking, Plan.Week.Among);
    }

    void Draw(LotteryType type, GameDay day, int number, int tickets, List<int> people, int among)
    {
        people = people.FindAll(player => accounts.Find(player) != null);
        var lot = chance.Next(Math.Max(among, people.Count));
        var winner = lot < people.Count ? people[lot] : ComputerPlayers.Everybody.ElementAt(chance.Next(ComputerPlayers.Everybody.Count()));
        database.Execute($"INSERT OR IGNORE INTO voucher_draws VALUES ({(int)type}, {day.DayNumber}, {number}, {tickets}, {winner}, 0)");
        // Hardly anybody looks on, and the prize lies where he may never look.
        if (lot < people.Count)
            mailbox.Send(winner, "draw won", day.DayNumber, []);
    }

    static string Bought(int week) => $"diamonds bought in week {week}";

    static string MoreDraws(int week) => $"more draws in week {week}";

    bool HasBought(int player, int week) => claims.CountOf(player, Bought(week)) > 0;

    /// <summary>For the draws of a week.</summary>
    bool HasPaid(int player, int week) => HasBought(player, week) || claims.CountOf(player, MoreDraws(week)) > 0;

    /// <summary>Riches come only with what was paid for.</summary>
    [Hears]
    void Note(GoodsChanged change)
    {
        if (change.Reason == Reason.Bought && change.Amounts.Any(static amount => amount is { Kind: GoodsKind.Riches, Count: > 0 }) && change.Amounts.Any(static amount => amount is { Kind: GoodsKind.Diamonds, Count: > 0 }))
            claims.Add(change.Player, Bought(Week));
    }

    /// <summary>After a week's last draw they are for the next one.</summary>
    [Hears]
    void Note(GotDraws got) => claims.Add(got.Player, MoreDraws(WeekOf(NextOfWeek)), got.Draws);

    /// <summary>What he has won and not taken yet comes first, then today's draw; null before it.</summary>
    Drawn? Find(int player, LotteryType type, int number) => database.Read($"""
        SELECT type, day, number, tickets, winner, is_taken FROM voucher_draws
        WHERE type = {(int)type} AND number = {number} AND (winner = {player} AND is_taken = 0 OR day = {clock.Today.DayNumber})
        ORDER BY winner = {player} AND is_taken = 0 DESC, day LIMIT 1
        """, Read).FirstOrDefault();

    DiamondRankUser? Describe(int player)
    {
        if (cards.Of(player) is not { } card)
            return null;
        return new()
        {
            UserId = player,
            Name = card.nikeName,
            Img = card.faceUrl,
            SkinId = card.faceId,
            Vip = card.vipLevel2,
            Noble = card.nobleLevel,
            dynamicHeaderUrl = card.dynamicHeaderUrl,
            ColorfulNickname = card.useSkinProto?.colorfulNickname ?? 0,
        };
    }

    GameDay NextDraw => TimeOf(clock.Today) > clock.Now ? clock.Today : clock.Today.Next;

    GameDay NextOfWeek
    {
        get
        {
            var day = NextDraw;
            while (!Plan.Week.Days.Contains(day.DayOfWeek))
                day = day.Next;
            return day;
        }
    }

    long Staked(int player, GameDay first) => deeds.Of(player, RoomDeed.Staked, first, clock.Today);

    [RoomApi(RoomApiProtocal.lottery_config)]
    public RespLotteryConfig TellSwitches(int player, ReqLotteryConfig request) => new()
    {
        LotteryOpen = IsOpen,
        SwitchLists = [.. ((LotteryType[])[LotteryType.LotteryDaily, LotteryType.LotteryProgressive, LotteryType.LotteryWeekly, LotteryType.LotteryDividend])
            .Select(type => new LotterySwitch { Type = type, Open = IsOpen })],
    };

    bool IsOpen => Plan.Steps.Count > 0;

    [RoomApi(RoomApiProtocal.lottery_daily)]
    public RespDailyLottery TellDay(int player, ReqDailyLottery request)
    {
        var next = SecondsOf(TimeOf(clock.Today));
        var answer = new RespDailyLottery { CurrentTime = clock.Seconds, Consume = Staked(player, clock.Today), ShowCountdown = next - Plan.Countdown };
        foreach (var step in Plan.Steps)
            foreach (var tickets in step.Tickets)
            {
                var number = answer.Lotteries.Count + 1;
                var drawn = Find(player, LotteryType.LotteryDaily, number);
                answer.Lotteries.Add(new DailyLottery
                {
                    Id = number,
                    OpenTime = drawn == null ? next : SecondsOf(TimeOf(drawn.Day)),
                    GameTickets = drawn?.Tickets ?? tickets,
                    ConsumeMin = step.Staked,
                    Open = drawn != null,
                    CanTake = drawn is { IsTaken: false } && drawn.Winner == player,
                    UserView = drawn == null ? null : Describe(drawn.Winner),
                });
            }
        return answer;
    }

    [RoomApi(RoomApiProtocal.lottery_progressive)]
    public RespLotteryProgressive TellRollover(int player, ReqLotteryProgressive request)
    {
        var (drawn, next) = (Find(player, LotteryType.LotteryProgressive, 0), SecondsOf(TimeOf(clock.Today)));
        return new()
        {
            CurrentTime = clock.Seconds,
            Consume = Staked(player, clock.Today),
            ConsumeMin = Plan.Rollover.Staked,
            OpenTime = drawn == null ? next : SecondsOf(TimeOf(drawn.Day)),
            ShowCountdown = next - Plan.Countdown,
            GameTickets = drawn?.Tickets ?? Plan.Rollover.Tickets.FirstOrDefault(),
            Open = drawn != null,
            CanTake = drawn is { IsTaken: false } && drawn.Winner == player,
            UserView = drawn == null ? null : Describe(drawn.Winner),
        };
    }

    [RoomApi(RoomApiProtocal.lottery_weekly)]
    public RespLotteryWeekly TellWeek(int player, ReqLotteryWeekly request)
    {
        var (drawn, next) = (Find(player, LotteryType.LotteryWeekly, 0), SecondsOf(TimeOf(NextOfWeek)));
        return new()
        {
            CurrentTime = clock.Seconds,
            Consume = Staked(player, clock.Today.Week),
            ConsumeMin = Plan.Week.Staked,
            ChargeOrder = HasPaid(player, Week),
            OpenTime = drawn == null ? next : SecondsOf(TimeOf(drawn.Day)),
            ShowCountdown = next - Plan.Countdown,
            GameTickets = drawn?.Tickets ?? Plan.Week.Tickets.FirstOrDefault(),
            Prop = DescribeGift(player),
            Open = drawn != null,
            CanTake = drawn is { IsTaken: false } && drawn.Winner == player,
            UserView = drawn == null ? null : Describe(drawn.Winner),
        };
    }

    /// <summary>The price is that of all pieces together.</summary>
    GoodsItem? DescribeGift(int player)
    {
        var (gift, language) = (Plan.Week.Gift, accounts.LanguageOf(player));
        if (goods.Find(gift.Kind, gift.Id) is not { Gift: not null } good)
            return null;
        var traits = roomGifts.Describe(good, player, language);
        traits.Price *= gift.Count;
        return new() { GoodsId = gift.Id, Num = gift.Count, Name = good.Name.In(language), ImgUrl = gifts.PictureOf(gift) ?? "", PropConf = traits };
    }

    // The bonus of a week

    static string BonusOf(int week) => $"voucher bonus of week {week}";

    long StakedIn(int player, int week) => deeds.Of(player, RoomDeed.Staked, Weeks.FirstDayOf(week), Weeks.FirstDayOf(week + 1).AddDays(-1));

    int BonusFor(int player, int week) => StakedIn(player, week) is var staked && staked > 0 && staked >= Plan.Bonus.Staked && HasBought(player, week)
        ? (int)Math.Min(staked * Plan.Bonus.Percent / 100, int.MaxValue) : 0;

    /// <summary>The weeks whose bonus waits for him. All of it is told and comes as one.</summary>
    int[] WaitingBonuses(int player) =>
        [.. Enumerable.Range(Week - WeeksOfBonus, WeeksOfBonus).Where(week => BonusFor(player, week) > 0 && claims.CountOf(player, BonusOf(week)) == 0)];

    [RoomApi(RoomApiProtocal.lottery_dividend)]
    public RespLotteryDividend TellBonus(int player, ReqLotteryDividend request)
    {
        int[] waiting = WaitingBonuses(player);
        int[] told = waiting.Length > 0 ? waiting : [Week - 1];
        return new()
        {
            Consume = told.Sum(week => StakedIn(player, week)),
            ConsumeMin = Plan.Bonus.Staked,
            ChargeOrder = HasBought(player, told[^1]),
            GameTickets = told.Sum(week => BonusFor(player, week)),
            CanTake = waiting.Length > 0,
            FromDate = Weeks.FirstDayOf(told[0]).ToString("dd/MM", CultureInfo.InvariantCulture),
            ToDate = Weeks.FirstDayOf(told[^1] + 1).AddDays(-1).ToString("dd/MM", CultureInfo.InvariantCulture),
        };
    }

    // Prizes

    static Amount Tickets(int count) => new(GoodsKind.Vouchers, Count: count);

    [RoomApi(RoomApiProtocal.lottery_take_award)]
    public Answer<RespLotteryTakeAward> Take(int player, ReqLotteryTakeAward request) => request.Type switch
    {
        LotteryType.LotteryDaily or LotteryType.LotteryProgressive => TakeDrawn(player, request.Type, request.Type == LotteryType.LotteryDaily ? request.Id : 0, request.Id),
        LotteryType.LotteryWeekly when request.Id is AsVouchers or AsGift => TakeDrawn(player, request.Type, 0, request.Id),
        LotteryType.LotteryDividend => TakeBonus(player),
        _ => RoomRefusal.NotFound,
    };

    Answer<RespLotteryTakeAward> TakeDrawn(int player, LotteryType type, int number, int wish)
    {
        if (Find(player, type, number) is not { IsTaken: false } drawn || drawn.Winner != player)
            return RoomRefusal.NotForHim;
        var asGift = type == LotteryType.LotteryWeekly && wish == AsGift;
        if (!purse.Give(player, $"voucher draw {(int)type}.{number} {drawn.Day}", Reason.VoucherDraw, asGift ? Plan.Week.Gift.Amount : Tickets(drawn.Tickets)))
            return RoomRefusal.HasOne;
        database.Execute($"UPDATE voucher_draws SET is_taken = 1 WHERE type = {(int)type} AND day = {drawn.Day.DayNumber} AND number = {number}");
        var answer = new RespLotteryTakeAward { Type = type, Id = wish, GameTickets = asGift ? 0 : drawn.Tickets };
        if (asGift)
            answer.WeeklyAward = new LotteryWeeklyAward { Prop = DescribeGift(player), Diamond = DescribeGift(player)?.PropConf.Price ?? 0 };
        return answer;
    }

    Answer<RespLotteryTakeAward> TakeBonus(int player)
    {
        var sum = 0;
        foreach (var week in WaitingBonuses(player))
        {
            claims.Add(player, BonusOf(week));
            if (purse.Give(player, BonusOf(week), Reason.VoucherDraw, Tickets(BonusFor(player, week))))
                sum += BonusFor(player, week);
        }
        return sum > 0 ? new RespLotteryTakeAward { Type = LotteryType.LotteryDividend, GameTickets = sum } : RoomRefusal.NotForHim;
    }

    [RoomApi(RoomApiProtocal.game_ticket)]
    public RespGameTicket TellVouchers(int player, ReqGameTicket request) => new()
    {
        GameTickets = purse.CountOf(player, GoodsKind.Vouchers),
        GuessGameOn = RespGameTicket.Status.On,
        BingoLotteryOn = RespGameTicket.Status.On,
    };

    // Who has won in the games

    [Hears]
    void Remember(WonInRoom won)
    {
        database.Execute($"INSERT INTO room_winners VALUES ({won.Player}, {(int)won.Game}, {won.Diamonds}, {clock.Seconds})");
        database.Execute($"DELETE FROM room_winners WHERE time < {clock.Now.AddDays(-TellDays).ToUnixTimeSeconds()}");
    }

    GamblingUserView? ViewOf(int player, GamblingGameType game, long won) =>
        members.PersonOf(player) is { } person ? new() { UserInfo = RoomMembers.ViewOf(person, RoomRole.Visitor), GameType = game, Diamond = won } : null;

    [RoomApi(RoomApiProtocal.lottery_main_page)]
    public RespLotteryMainPage TellWinners(int player, ReqLotteryMainPage request)
    {
        var known = database.Read($"SELECT player, game, won FROM room_winners ORDER BY time DESC LIMIT {Told}", static row => (row.GetInt32(0), (GamblingGameType)row.GetInt32(1), row.GetInt64(2)))
            .Concat(QuietWins.On(clock.Today).Select(static won => (won.Player, won.Game, won.Diamonds)))
            .Select(won => ViewOf(won.Item1, won.Item2, won.Item3)).OfType<GamblingUserView>().ToArray();
        return new RespLotteryMainPage
        {
            Winners = [.. known.Take(Told)],
            TopWinners = [.. known.GroupBy(static won => won.GameType).Select(static game => game.MaxBy(static won => won.Diamond)!)],
        };
    }
}
