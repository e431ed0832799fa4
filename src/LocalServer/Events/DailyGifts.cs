using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// A gift for each day on which somebody comes. His first calendar has 14 days, all later ones 30; who was away for long gets one of 7, in which the best comes soon.
/// </summary>
sealed class DailyGifts(Database database, ServerClock clock, Presents presents, Purse purse, Gifts gifts, Films films, Mailbox mailbox, ServerOptions options)
{
    const int LongAway = 14, Remembered = 60, Late = 1, LateByFilm = 2;
    const int Missing = 0, Taken = 1, TakenLate = 2;

    /// <summary>Who looks at today's gift while the day ends can still take it.</summary>
    static readonly TimeSpan grace = TimeSpan.FromMinutes(10);

    readonly Plan plan = DataFile.Read<Plan>(options, "Events/dailyGifts.json") ?? new(0, 0, 0, []);

    /// <param name="CatchUps">So many missed gifts of a calendar can be had later, each for some diamonds.</param>
    /// <param name="Films">So many more, each for a film.</param>
    sealed record Plan(int CatchUps, int Price, int Films, Dictionary<SignType, Calendar> Calendars);

    /// <param name="Together">What so many gifts bring on top.</param>
    sealed record Calendar(IReadOnlyList<IReadOnlyList<Gift>> Days, SortedDictionary<int, IReadOnlyList<Gift>>? Together);

    /// <summary>A player's calendar.</summary>
    sealed record Own(SignType Type, GameDay Begin, Calendar Calendar)
    {
        public int Days => Calendar.Days.Count;

        public string KeyOf(int gifts) => $"daily gifts {Begin} {gifts}";
    }

    [SchemaStep(41, "daily gifts")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE gift_calendars (player INTEGER PRIMARY KEY, type INTEGER NOT NULL, first_day INTEGER NOT NULL);
        CREATE TABLE calendar_days (player INTEGER NOT NULL, day INTEGER NOT NULL, late INTEGER NOT NULL, PRIMARY KEY (player, day)) WITHOUT ROWID;
        """);

    [SchemaStep(59, "the calendar of gifts before")]
    static void AddFormer(Database database) => database.Execute($"""
        ALTER TABLE gift_calendars ADD COLUMN former_type INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE gift_calendars ADD COLUMN former_day INTEGER NOT NULL DEFAULT 0;
        """);

    [Hears]
    void Welcome(Arrived arrival)
    {
        // When his last visit was one with a clock that was years behind, he hasn't been away.
        if (arrival.DaysAway >= LongAway && !HasTakenBefore(arrival.Player, clock.Today, LongAway - 1))
            Begin(arrival.Player, SignType.SIGN_7);
    }

    bool HasTakenBefore(int player, GameDay day, int days) =>
        database.Number($"SELECT count(*) FROM calendar_days WHERE player = {player} AND day >= {day.DayNumber - days} AND day < {day.DayNumber}") > 0;

    Own Begin(int player, SignType type)
    {
        // Nobody goes back to one whose prizes have come by letter.
        var former = LastOf(player) is { } over && !SendRest(player, over) ? over : null;
        database.Execute($"INSERT OR REPLACE INTO gift_calendars VALUES ({player}, {type}, {clock.Today.DayNumber}, {former?.Type ?? 0}, {former?.Begin.DayNumber ?? 0})");
        return new(type, clock.Today, plan.Calendars[type]);
    }

    /// <summary>What so many gifts have brought together, and he hasn't taken. The purse remembers only for some time what he has.</summary>
    /// <returns>Whether there was anything.</returns>
    bool SendRest(int player, Own over)
    {
        if (clock.Today - over.Begin is < 0 or >= Remembered)
            return false;
        var count = TakenBy(player, over).Count;
        var left = (over.Calendar.Together ?? []).Where(step => step.Key <= count && !purse.Has(player, over.KeyOf(step.Key))).SelectMany(static step => step.Value);
        return presents.Open(player, left, over.Begin.DayNumber, Random.Shared) is { Count: > 0 } inside && mailbox.Send(player, "calendar over", over.Begin.DayNumber, inside);
    }

    /// <summary>The last one that has begun. One of a day to come was written while the machine's clock was ahead, and the one before it goes on; or the clock is behind now.</summary>
    Own? LastOf(int player) => database.Read($"""
        SELECT type, first_day FROM gift_calendars WHERE player = {player}
        UNION ALL SELECT former_type, former_day FROM gift_calendars WHERE player = {player} AND former_type > 0
        """, row => new Own((SignType)row.GetInt32(0), new GameDay(row.GetInt32(1)), plan.Calendars[(SignType)row.GetInt32(0)]))
        .OrderBy(own => own.Begin > clock.Today).ThenByDescending(static own => own.Begin.DayNumber).FirstOrDefault();

    /// <summary>When one is over, the next begins. While the clock is at a time from which he has no gifts yet, his own stays for when it has been put right.</summary>
    Own Of(int player) => LastOf(player) switch
    {
        null => Begin(player, SignType.SIGN_14),
        var own when own.Begin > clock.Today => HasTakenBefore(player, clock.Today, clock.Today.DayNumber) ? Begin(player, own.Type) : own with { Begin = clock.Today },
        var own when clock.Today - own.Begin < own.Days => own,
        _ => Begin(player, SignType.SIGN_30),
    };

    /// <summary>The last gift of a calendar can be taken while its day ends, as long as the next one hasn't begun.</summary>
    Own Of(int player, GameDay day) => LastOf(player) is { } own && day == own.Begin.AddDays(own.Days - 1) && clock.Now - day.Next.Start <= grace ? own : Of(player);

    Dictionary<int, int> TakenBy(int player, Own own) => database.Read(
        $"SELECT day, late FROM calendar_days WHERE player = {player} AND day >= {own.Begin.DayNumber} AND day < {own.Begin.DayNumber + own.Days}",
        static row => (row.GetInt32(0), row.GetInt32(1))).ToDictionary(static day => day.Item1, static day => day.Item2);

    [Post(VornaSwaggerProtocal.AccountSignInTimeInfoV2)]
    public AccountSignInInfoModel Tell(ApiCall call)
    {
        var own = Of(call.PlayerId);
        var taken = TakenBy(call.PlayerId, own);
        return new()
        {
            signInType = (int)own.Type,
            retroactiveTimes = CatchUpsOf(own, byFilm: false),
            retroactiveSpend = plan.Price,
            adLimitNum = CatchUpsOf(own, byFilm: true),
            adReceiveNum = taken.Values.Count(static late => late == LateByFilm),
            rewardInfos = [.. own.Calendar.Days.Select((presents, place) => new SignInRewardInfoModel
            {
                dayCount = place + 1,
                dayTimeSpan = own.Begin.AddDays(place).Start.ToUnixTimeSeconds(),
                isSignIn = taken.ContainsKey(own.Begin.DayNumber + place),
                daySignInType = !taken.TryGetValue(own.Begin.DayNumber + place, out var late) ? Missing : late > 0 ? TakenLate : Taken,
                rewardUrl = "",
                contentModels = [],
                rewardModels = gifts.Prizes(gifts.For(call.PlayerId, presents)),
            })],
            accumulateRewardInfos = [.. (own.Calendar.Together ?? []).Select(step => new SignInAccumulateRewardModel
            {
                dayNum = step.Key,
                isReceived = purse.Has(call.PlayerId, own.KeyOf(step.Key)),
                rewardUrl = "",
                rewardModels = gifts.Prizes(gifts.For(call.PlayerId, step.Value)),
            })],
        };
    }

    int CatchUpsOf(Own own, bool byFilm) => own.Type == SignType.SIGN_7 ? 0 : byFilm ? plan.Films : plan.CatchUps;

    /// <summary>Whether today's gift is still there.</summary>
    [Post(VornaSwaggerProtocal.IsShowSignInModuleV2)]
    public bool IsThere(ApiCall call) => !TakenBy(call.PlayerId, Of(call.PlayerId)).ContainsKey(clock.Today.DayNumber);

    /// <summary>The client names the day. Each has one gift, whatever the calendar.</summary>
    [Post(VornaSwaggerProtocal.SignInRecordAdd)]
    public Answer<SignInfoModel> Take(ApiCall call, SignV2ParamModel request)
    {
        var day = GameDay.OfSeconds(request.signInTimeSpan);
        var own = Of(call.PlayerId, day);
        var taken = TakenBy(call.PlayerId, own);
        var place = day - own.Begin;
        if (place < 0 || place >= own.Days)
            return Refusal.NotNow;
        if (day > clock.Today)
            return Refusal.GiftToCome;
        var late = clock.Now - day.Next.Start <= grace ? 0 : request.isAd ? LateByFilm : Late;
        if (late > 0 && taken.Values.Count(other => other == late) >= CatchUpsOf(own, request.isAd))
            return Refusal.NoCatchUpLeft;
        if (taken.ContainsKey(day.DayNumber))
            return Refusal.GiftTaken;
        // His calendar is of yesterday: he takes it for today's gift, which costs nothing.
        if (late == Late && request.isRetroactive == 0)
            return Refusal.NotNow;
        if (late == LateByFilm && !films.Take(call.PlayerId, request.adUuid, AdType.Resign))
            return Refusal.FilmNotWatched;
        Amount[] price = late == Late ? [Amount.Diamonds(plan.Price)] : [];
        switch (presents.Trade(call.PlayerId, $"daily gift {day}", Reason.Event, price, own.Calendar.Days[place], out var got))
        {
            case Payment.DoneBefore:
                return Refusal.GiftTaken;
            case Payment.TooLittle:
                return Refusal.TooFewDiamonds;
        }
        database.Execute($"INSERT OR IGNORE INTO calendar_days VALUES ({call.PlayerId}, {day.DayNumber}, {late})");
        return new SignInfoModel { rewardModels = got, isSuccess = true };
    }

    [Post(VornaSwaggerProtocal.AccumulateSignInRecordAdd)]
    public Answer<List<TreasureInfoModel>> TakeTogether(ApiCall call, AccumulateSignParamModel request)
    {
        var own = Of(call.PlayerId);
        if (own.Calendar.Together?.GetValueOrDefault(request.dayNum) is not { } prize || TakenBy(call.PlayerId, own).Count < request.dayNum
            || !presents.Give(call.PlayerId, own.KeyOf(request.dayNum), Reason.Event, prize, out var got))
            return Refusal.NotNow;
        return got;
    }
}
