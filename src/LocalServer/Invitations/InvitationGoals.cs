using System.Globalization;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Somebody chooses a prize, and what his friends do brings him nearer to it. Each goal can be reached once in a season; its prize comes when he has seen
/// that he reached it.
/// </summary>
sealed class InvitationGoals(
    Database database, ServerClock clock, InvitedFriends friends, CodePrizes prizes, FriendIncome income, Presents presents, Gifts gifts, Accounts accounts,
    ComputerPlayers computers, Receipts receipts, Mailbox mailbox, Claims claims)
{
    /// <summary>How the client shows a goal: by its name alone, counted in points.</summary>
    const int Plain = 2, Points = 2;

    const int Running = 0, Reached = 1, Missed = 2, Settled = 3;

    /// <summary>What the client has shown: a goal that was reached, one that was missed.</summary>
    const int SawReached = 1, SawMissed = 3, SawReachedInHall = 4, SawEnd = 5;

    const int CentsOfDollar = 100, HoursOfDay = 24;

    static readonly Words playMoney = new() { ["en"] = "Play money", ["ar"] = "نقود اللعب", ["es"] = "Dinero de juego", ["pt"] = "Dinheiro de brincadeira" };

    static readonly Words coins = new() { ["en"] = "{0} coins", ["ar"] = "{0} عملة", ["es"] = "{0} monedas", ["pt"] = "{0} moedas" };

    static readonly Words diamonds = new() { ["en"] = "{0} diamonds", ["ar"] = "{0} ماسة", ["es"] = "{0} diamantes", ["pt"] = "{0} diamantes" };

    static readonly Words frame = new() { ["en"] = "{0} frame", ["ar"] = "إطار {0}", ["es"] = "Marco {0}", ["pt"] = "Moldura {0}" };

    static readonly Words won = new() { ["en"] = "{0} has just got ", ["ar"] = "{0} حصل الآن على ", ["es"] = "{0} acaba de ganar ", ["pt"] = "{0} acaba de ganhar " };

    static readonly Words currency = new() { ["en"] = "Play money for the shop", ["ar"] = "نقود لعب للمتجر", ["es"] = "Dinero de juego para la tienda", ["pt"] = "Dinheiro de brincadeira para a loja" };

    static readonly Words[] tips =
    [
        new() { ["en"] = "New players count most", ["ar"] = "اللاعبون الجدد يُحسبون أكثر", ["es"] = "Los nuevos cuentan más", ["pt"] = "Quem é novo conta mais" },
        new() { ["en"] = "They play three games", ["ar"] = "يلعبون ثلاث ألعاب", ["es"] = "Juegan tres partidas", ["pt"] = "Jogam três partidas" },
    ];

    /// <param name="Seen">So many points he has been shown.</param>
    sealed record Own(int Goal, int Season, long Start, int State, int Seen);

    InvitationPlan Plan => friends.Plan;

    [SchemaStep(41, "goals of invitations")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE invitation_goals (
            player INTEGER NOT NULL, season INTEGER NOT NULL, goal INTEGER NOT NULL, start INTEGER NOT NULL, state INTEGER NOT NULL DEFAULT 0, seen INTEGER NOT NULL DEFAULT 0,
            PRIMARY KEY (player, season, goal)) WITHOUT ROWID;
        CREATE TABLE invitation_points (
            player INTEGER NOT NULL, friend INTEGER NOT NULL, deed INTEGER NOT NULL, points INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, friend, deed)) WITHOUT ROWID;
        """);

    (int Number, long End) Season => Plan.Season.At(clock.Today) is var (number, end) ? (number, end?.ToUnixTimeSeconds() ?? uint.MaxValue) : (0, uint.MaxValue);

    // Points

    [Hears]
    void Count(FriendHelped help)
    {
        var points = help.Deed switch { FriendDeed.NewPlayer => Plan.Points.NewPlayer, FriendDeed.ThreeGames => Plan.Points.ThreeGames, _ => Plan.Points.CameBack };
        database.Execute($"INSERT OR IGNORE INTO invitation_points VALUES ({help.Inviter}, {help.Friend}, {help.Deed}, {points}, {clock.Seconds})");
    }

    int PointsOf(int player, long from, long to) => (int)database.Number($"SELECT sum(points) FROM invitation_points WHERE player = {player} AND time >= {from} AND time < {to}");

    long EndOf(Own own) => own.Start + Plan.Goals[own.Goal].Days * HoursOfDay * 3600L;

    /// <summary>The goal that he has chosen, until he has seen how it ended.</summary>
    Own? Find(int player)
    {
        var own = database.ReadOne(
            $"SELECT goal, season, start, state, seen FROM invitation_goals WHERE player = {player} AND state < {Settled} ORDER BY start DESC",
            static row => new Own(row.GetInt32(0), row.GetInt32(1), row.GetInt64(2), row.GetInt32(3), row.GetInt32(4)));
        if (own is not { State: Running } || own.Goal >= Plan.Goals.Count)
            return own;
        own = SetRight(player, own);
        var state = PointsOf(player, own.Start, EndOf(own)) >= Plan.Goals[own.Goal].Points ? Reached : clock.Seconds >= EndOf(own) ? Missed : Running;
        return own with { State = state };
    }

    /// <summary>Chosen at a time to come: the machine's clock was ahead then, and the goal begins now, with what his friends have done for it.</summary>
    Own SetRight(int player, Own own)
    {
        var now = clock.Seconds;
        if (own.Start <= now || clock.IsYearsBehind)
            return own;
        database.Execute($"UPDATE invitation_points SET time = {now} WHERE player = {player} AND time >= {own.Start}");
        database.Execute($"UPDATE invitation_goals SET start = {now} WHERE player = {player} AND season = {own.Season} AND goal = {own.Goal}");
        return own with { Start = now };
    }

    /// <summary>With the prizes that he gets.</summary>
    InvitationPlan.Goal GoalOf(int player, int number)
    {
        var goal = Plan.Goals[number];
        return goal.Gifts is { } inside ? goal with { Gifts = gifts.For(player, inside) } : goal;
    }

    void Write(int player, Own own, int state) =>
        database.Execute($"UPDATE invitation_goals SET state = {state}, seen = {own.Seen} WHERE player = {player} AND season = {own.Season} AND goal = {own.Goal}");

    // What is shown

    [Post(VornaSwaggerProtocal.AccountRecruitNewShowInfo)]
    public RecruitNewAccountShowInfoModel Show(ApiCall call)
    {
        var (player, own, link) = (call.PlayerId, Find(call.PlayerId), friends.InviterOf(call.PlayerId));
        var isNews = claims.CountOf(player, "welcome to tell") > 0;
        claims.Forget(player, "welcome to tell");
        return new()
        {
            isJoin = friends.HasPlayed(player),
            isNewAccount = link == null && friends.IsNew(player),
            isNewReward = isNews,
            newLinkAccount = link == null ? null : new() { accountId = link.Inviter, name = friends.Find(link.Inviter)?.Name ?? "" },
            newRewardList = [.. Plan.Newcomer.Select(gift => ToReward(player, gift))],
            isComplete = own?.State == Reached,
            isFailure = own?.State == Missed,
            isRedPoint = income.HasNews(player),
            rewardList = own == null ? null : [.. (GoalOf(player, own.Goal).Gifts ?? []).Select(gift => ToReward(player, gift))],
        };
    }

    RewardInfo ToReward(int player, Gift gift) => new()
    {
        rewardCount = gift.Count,
        rewardImage = ImageOf(gift),
        rewardNameEn = NameOf(gift, accounts.LanguageOf(player)),
        rewardNameEs = NameOf(gift, Spanish),
    };

    const int Spanish = 3;

    /// <summary>Coins and diamonds have pictures in the game, which go by their names.</summary>
    string ImageOf(Gift gift) => gift.Kind switch { GoodsKind.Coins => "coins", GoodsKind.Diamonds => "diamonds", _ => gifts.PictureOf(gift) ?? "" };

    string NameOf(Gift gift, int language) => gift.Kind switch
    {
        GoodsKind.Coins => coins.In(language, gift.Count),
        GoodsKind.Diamonds => diamonds.In(language, gift.Count),
        GoodsKind.Frames => string.Format(CultureInfo.InvariantCulture, frame.In(language), gifts.NameOf(gift).In(language)),
        _ => gifts.NameOf(gift).In(language),
    };

    string NameOf(InvitationPlan.Goal goal, int language) => goal.Gifts is { } presents ? NameOf(presents[0], language) : playMoney.In(language);

    static string KeyOf(int goal) => $"goal{goal}";

    [Post(VornaSwaggerProtocal.RewardList)]
    public List<RecruitNewRewardModel> Goals(ApiCall call)
    {
        var (language, season) = (accounts.LanguageOf(call.PlayerId), Season.Number);
        return [.. Plan.Goals.Index().Where(entry => database.Number($"SELECT count(*) FROM invitation_goals WHERE player = {call.PlayerId} AND season = {season} AND goal = {entry.Index} AND state = {Settled}") == 0)
            .Select(entry => (entry.Index, Item: GoalOf(call.PlayerId, entry.Index))).Select(entry => new RecruitNewRewardModel
            {
                rewardKey = KeyOf(entry.Index),
                rewardType = Plain,
                isPhysicalReward = entry.Item.PlayMoney > 0,
                priceDisplay = (double)entry.Item.PlayMoney / CentsOfDollar,
                validityPeriod = entry.Item.Gifts?[0].Days ?? 0,
                rewardQuantity = entry.Item.Gifts?[0].Count ?? 1,
                rewardImage = entry.Item.Gifts is { } inside ? ImageOf(inside[0]) : "money",
                rewardNameEn = NameOf(entry.Item, language),
                rewardNameEs = NameOf(entry.Item, Spanish),
                inviteCountMin = FewestFor(entry.Item),
                inviteCountMax = MostFor(entry.Item),
                priceDisplayUnit = Points,
            })];
    }

    /// <summary>When all friends do everything that counts, and when they only play once.</summary>
    int FewestFor(InvitationPlan.Goal goal) => (int)Math.Ceiling((double)goal.Points / (Plan.Points.NewPlayer + Plan.Points.ThreeGames + Plan.Points.CameBack));

    int MostFor(InvitationPlan.Goal goal) => (int)Math.Ceiling((double)goal.Points / Plan.Points.NewPlayer);

    [Post(VornaSwaggerProtocal.ChooseTaskReward)]
    public Answer<bool> Choose(ApiCall call, RecruitNewChooseRewardParamModel request)
    {
        var goal = Plan.Goals.FindIndex(goal => KeyOf(Plan.Goals.IndexOf(goal)) == request.rewardKey);
        if (goal < 0 || Find(call.PlayerId) is { State: Reached })
            return Refusal.NotNow;
        var season = Season.Number;
        if (database.Number($"SELECT count(*) FROM invitation_goals WHERE player = {call.PlayerId} AND season = {season} AND goal = {goal} AND state = {Settled}") > 0)
            return Refusal.NotNow;
        // Whoever chooses another one keeps what his friends have done for the one before, and has seen it.
        var (start, seen) = Find(call.PlayerId) is { State: Running } before ? (before.Start, before.Seen) : (clock.Seconds, 0);
        database.Execute($"DELETE FROM invitation_goals WHERE player = {call.PlayerId} AND state < {Settled}");
        database.Execute($"INSERT INTO invitation_goals (player, season, goal, start, seen) VALUES ({call.PlayerId}, {season}, {goal}, {start}, {seen})");
        return true;
    }

    [Post(VornaSwaggerProtocal.AccountRecruitNewInfo)]
    public RecruitNewAccountInfoModel Tell(ApiCall call)
    {
        var (player, language) = (call.PlayerId, accounts.LanguageOf(call.PlayerId));
        var info = new RecruitNewAccountInfoModel
        {
            isJoin = true,
            isShowMoreReward = true,
            isRedPoint = income.HasNews(player),
            endTimeSpan = Season.End,
            inviteCode = friends.CodeOf(player),
            inviteUrl = friends.CodeOf(player),
        };
        if (Find(player) is not { } own)
            return info;
        var (goal, points) = (GoalOf(player, own.Goal), PointsOf(player, own.Start, EndOf(own)));
        info.isHaveReward = true;
        info.isComplete = own.State == Reached;
        info.isFailure = own.State == Missed;
        info.taskId = own.Goal + 1;
        info.rewardKey = KeyOf(own.Goal);
        info.rewardType = Plain;
        info.isPhysicalReward = goal.PlayMoney > 0;
        info.priceDisplayUnit = Points;
        info.rewardQuantity = goal.Gifts?[0].Count ?? 1;
        info.rewardImage = goal.Gifts is { } inside ? ImageOf(inside[0]) : "money";
        info.rewardNameEn = NameOf(goal, language);
        info.rewardNameEs = NameOf(goal, Spanish);
        info.tipsEn = [.. tips.Select(tip => tip.In(language))];
        info.tipsEs = [.. tips.Select(static tip => tip.In(Spanish))];
        info.rewardDemandAmount = goal.Points;
        info.rewardAmount = Math.Min(points, goal.Points);
        info.rewardAddAmount = Math.Max(0, info.rewardAmount - own.Seen);
        info.rewardAddCount = info.rewardAddAmount > 0 ? 1 : 0;
        info.rewardEndTimeSpan = EndOf(own);
        info.nowInviteCount = (int)database.Number($"SELECT count(DISTINCT friend) FROM invitation_points WHERE player = {player} AND time >= {own.Start}");
        info.minInviteCount = FewestFor(goal);
        info.maxInviteCount = MostFor(goal);
        if (own.State == Running)
            Write(player, own with { Seen = (int)info.rewardAmount }, Running);
        return info;
    }

    [Post(VornaSwaggerProtocal.AccountTaskRecord)]
    public List<RecruitNewTaskRecordModel> Records(ApiCall call) => [.. database.Read(
            $"SELECT friend, deed, points, time FROM invitation_points WHERE player = {call.PlayerId} ORDER BY time DESC",
            static row => (Friend: row.GetInt32(0), Deed: row.GetInt32(1), Points: row.GetInt32(2), Time: row.GetInt64(3)))
        .Select(row => (Row: row, Player: friends.Find(row.Friend))).Where(static entry => entry.Player != null)
        .Select(static entry => new RecruitNewTaskRecordModel
        {
            accountId = entry.Row.Friend,
            name = entry.Player!.Name,
            headImg = entry.Player.FaceUrl,
            type = Points + entry.Row.Deed,
            amount = entry.Row.Points,
            time = entry.Row.Time,
        })];

    /// <summary>Some of the others, who bring friends too.</summary>
    [Post(VornaSwaggerProtocal.GetAwardInformations)]
    public List<RecruitNewMarqueeModel> News()
    {
        const int shown = 3, languages = 4;
        var (all, goals, lot) = (computers.All(), Plan.Goals.FindAll(static goal => goal.Gifts != null), new Random(clock.Today.DayNumber));
        var winners = Enumerable.Range(0, goals.Count == 0 ? 0 : shown).Select(_ => (Player: all[lot.Next(all.Count)], Goal: goals[lot.Next(goals.Count)])).ToArray();
        return [.. Enumerable.Range(1, languages).Select(language => new RecruitNewMarqueeModel
        {
            region = language,
            awardInformations = [.. winners.Select(winner => new RecruitNewMarqueeConfigModel
            {
                contentPre = string.Format(CultureInfo.InvariantCulture, won.In(language), winner.Player.Name),
                contentLast = NameOf(winner.Goal, language),
                imageUrl = winner.Player.FaceUrl,
            })],
        })];
    }

    // What he has seen, and gets then

    [Post(VornaSwaggerProtocal.AccountRecruitNewShowTaskIsOk)]
    public bool Settle(ApiCall call, RecruitNewTipParamModel request)
    {
        if (Find(call.PlayerId) is not { } own)
            return true;
        if (request.tipType is SawReached or SawReachedInHall && own.State == Reached)
        {
            Write(call.PlayerId, own, Settled);
            Give(call.PlayerId, own);
        }
        else if (request.tipType is SawMissed or SawEnd && own.State == Missed)
        {
            // It can be tried again in the same season.
            database.Execute($"DELETE FROM invitation_goals WHERE player = {call.PlayerId} AND season = {own.Season} AND goal = {own.Goal}");
        }
        return true;
    }

    void Give(int player, Own own)
    {
        var (goal, key) = (Plan.Goals[own.Goal], $"goal {own.Goal} of season {own.Season}");
        if (goal.Gifts is { } inside)
            presents.Give(player, key, Reason.Invitation, inside, out _);
        if (goal.PlayMoney == 0)
            return;
        receipts.GiveMoney(player, key, goal.PlayMoney);
        mailbox.Send(player, "friends play money", own.Season, []);
    }

    /// <summary>Play money needs no address: the shop has it, and a letter in the game tells of it.</summary>
    [Post(VornaSwaggerProtocal.GetEmailAndCurrencyType)]
    public EmailAndCurrencyType TellWhereTo(ApiCall call) => new()
    {
        email = accounts.Find(call.PlayerId)!.Name,
        currencyType = 1,
        currencyTypeSelectOptions = [new() { currencyType = 1, display = currency.In(accounts.LanguageOf(call.PlayerId)) }],
    };

    [Post(VornaSwaggerProtocal.UpdateCurrencyType)]
    public bool Confirm(UpdateCurrencyTypeModel request) => request.currencyType == 1;

    // The newcomer

    [Post(VornaSwaggerProtocal.RecruitNewLinkAccount)]
    [Post(VornaSwaggerProtocal.WriteInvitationCode)]
    public Answer<bool> Enter(ApiCall call, RecruitNewLinkParamModel request)
    {
        if (friends.Enter(call.PlayerId, request.recruitNewCode, request.deviceId, call.Address) is { } refusal)
            return refusal;
        if (friends.InviterOf(call.PlayerId) is { Counts: > 0 })
            Welcome(call.PlayerId);
        else
            claims.Add(call.PlayerId, "welcome to come");
        return true;
    }

    /// <summary>Who has entered his code here before his first game has his gift after it.</summary>
    [Hears]
    void Welcome(FriendHelped help)
    {
        if (claims.CountOf(help.Friend, "welcome to come") == 0)
            return;
        claims.Forget(help.Friend, "welcome to come");
        Welcome(help.Friend);
    }

    void Welcome(int player)
    {
        prizes.Welcome(player);
        claims.Add(player, "welcome to tell");
    }
}
