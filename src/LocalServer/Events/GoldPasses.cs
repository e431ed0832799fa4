using System.Text.Json;
using GameHall;
using Vorna.LocalServer.Events;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// The gold pass: games and tasks lift everybody through the levels of a season, and each level has a prize for him and another one for whoever has bought the pass.
/// What somebody has reached and not collected when a season ends comes by letter.
/// </summary>
[Service]
sealed class GoldPasses(Database database, ServerClock clock, Presents presents, Purse purse, Gifts gifts, Mailbox mailbox, LateBookings late, ServerOptions options)
{
    const string OverLetter = "season over", LateLetter = "season pass late", MoreLetter = "more of season";

    /// <summary>The client has five badges for levels.</summary>
    const int Badges = 5;

    readonly PassPlan plan = DataFile.Read<PassPlan>(options, "Events/pass.json")!;

    /// <param name="Experience">Of the whole season.</param>
    /// <param name="Coins">What was collected for levels beyond the last.</param>
    sealed record Pass(int Season, int Experience, bool IsBought, int Coins, int Day, int Games);

    [SchemaStep(41, "gold passes")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE passes (
            player INTEGER NOT NULL, season INTEGER NOT NULL, experience INTEGER NOT NULL DEFAULT 0, is_bought INTEGER NOT NULL DEFAULT 0, coins INTEGER NOT NULL DEFAULT 0,
            day INTEGER NOT NULL DEFAULT 0, games INTEGER NOT NULL DEFAULT 0, is_over INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, season)) WITHOUT ROWID;
        CREATE TABLE pass_prizes (
            player INTEGER NOT NULL, season INTEGER NOT NULL, level INTEGER NOT NULL, is_pass INTEGER NOT NULL, PRIMARY KEY (player, season, level, is_pass)) WITHOUT ROWID;
        """);

    (int Number, DateTimeOffset Begin, DateTimeOffset End) Now => plan.At(clock.Today);

    Pass Of(int player, int season) => database.ReadOne(
        $"SELECT experience, is_bought, coins, day, games FROM passes WHERE player = {player} AND season = {season}",
        row => new Pass(season, row.GetInt32(0), row.GetBoolean(1), row.GetInt32(2), row.GetInt32(3), row.GetInt32(4))) ?? new Pass(season, 0, false, 0, 0, 0);

    /// <summary>A season to which something is added is settled anew: it may have ended too early, while the machine's clock was ahead.</summary>
    void Write(int player, Pass pass) => database.Execute($"""
        INSERT INTO passes (player, season, experience, is_bought, coins, day, games)
        VALUES ({player}, {pass.Season}, {pass.Experience}, {pass.IsBought}, {pass.Coins}, {pass.Day}, {pass.Games})
        ON CONFLICT (player, season) DO UPDATE SET
            experience = excluded.experience, is_bought = excluded.is_bought, coins = excluded.coins, day = excluded.day, games = excluded.games, is_over = 0
        """);

    /// <summary>Whether somebody has bought the pass of this season.</summary>
    public bool Has(int player) => Of(player, Now.Number).IsBought;

    int LevelOf(Pass pass) => Math.Min(plan.MaxLevel, pass.Experience / plan.LevelExperience);

    /// <summary>What lies beyond the last level brings coins.</summary>
    int CoinsOf(Pass pass) => Math.Max(0, pass.Experience / plan.LevelExperience - plan.MaxLevel) * plan.CoinsPerLevelBeyond - pass.Coins;

    int BadgeOf(int level) => level * Badges / (plan.MaxLevel + 1);

    static string KeyOf(int season, int level, bool isPass) => $"season {season} level {level}{(isPass ? " pass" : "")}";

    HashSet<(int Level, bool IsPass)> TakenBy(int player, int season) =>
        [.. database.Read($"SELECT level, is_pass FROM pass_prizes WHERE player = {player} AND season = {season}", static row => (row.GetInt32(0), row.GetBoolean(1)))];

    void MarkTaken(int player, int season, int level, bool isPass) => database.Execute($"INSERT INTO pass_prizes VALUES ({player}, {season}, {level}, {isPass})");

    /// <summary>The prizes that still lie there.</summary>
    IEnumerable<(int Level, bool IsPass)> Waiting(int player, Pass pass) => Enumerable.Range(0, LevelOf(pass) + 1)
        .SelectMany(level => pass.IsBought ? new[] { (level, false), (level, true) } : [(level, false)]).Except(TakenBy(player, pass.Season));

    [PageFacts("passport.html")]
    object Facts()
    {
        const int daysOfWeek = 7;
        return new { weeks = plan.Season.Every / daysOfWeek };
    }

    /// <summary>What lies there for him, or what he got when he took it.</summary>
    Gift PrizeOf(int player, int season, int level, bool isPass)
    {
        var prize = plan.PrizeOf(season, level, isPass);
        return gifts.Got(player, KeyOf(season, level, isPass), prize) ?? gifts.For(player, prize);
    }

    // Playing

    [Hears]
    void Fill(FinishedTask task) => Earn(task.Player, Of(task.Player, Now.Number), plan.Experience.Task);

    /// <summary>The first game of a day brings more, and after some of them the others hardly count: nobody has to play all night.</summary>
    [Hears]
    void Fill(IAnyGameEnded game)
    {
        var (pass, today, earned) = (Of(game.Player, Now.Number), clock.Today.DayNumber, plan.Experience);
        var games = pass.Day == today ? pass.Games : 0;
        var more = games >= earned.FullGames ? earned.LaterGame : earned.Game + (games == 0 ? earned.FirstGameOfDay : 0) + (game.HasWon ? earned.Win : 0);
        Earn(game.Player, pass with { Day = today, Games = games + 1 }, more);
    }

    void Earn(int player, Pass pass, int more) => Write(player, pass with { Experience = pass.Experience + more });

    // What the client asks

    [Post(VornaSwaggerProtocal.AccountGoldPassInfo)]
    public AccountGoldPassModel Tell(ApiCall call)
    {
        var (number, begin, end) = Now;
        var pass = Of(call.PlayerId, number);
        return new()
        {
            level = LevelOf(pass),
            levelType = BadgeOf(LevelOf(pass)),
            levelExp = plan.LevelExperience,
            experience = pass.Experience % plan.LevelExperience,
            isHasReward = CoinsOf(pass) > 0 || Waiting(call.PlayerId, pass).Any(),
            beginTimeSpan = begin.ToUnixTimeSeconds(),
            endTimeSpan = end.ToUnixTimeSeconds(),
            goldPassShowConfig = new() { isShow = true, isShowRedPoint = true },
        };
    }

    [Post(VornaSwaggerProtocal.AccountIsBuyPass)]
    public AccountBuyPassModel TellBought(ApiCall call) => new() { isBuy = Has(call.PlayerId), fSeasonId = Now.Number, endTimeSpan = Now.End.ToUnixTimeSeconds() };

    [Post(VornaSwaggerProtocal.AccountGoldPassDetail)]
    public AccountGoldPassDetailModel TellAll(ApiCall call)
    {
        var (number, begin, end) = Now;
        var (pass, theme) = (Of(call.PlayerId, number), plan.ThemeOf(number));
        var taken = TakenBy(call.PlayerId, number);
        return new()
        {
            goldPassConfig = new()
            {
                id = number,
                seasonNo = number,
                content = JsonSerializer.Serialize(theme.Name.All.Select(static name => new { LanguageId = name.Language, FSeasonName = name.Text })),
                themeUrl = PictureOf(GoodsKind.Boards, theme.Board),
                payImageUrl = gifts.PictureOf(PrizeOf(call.PlayerId, number, plan.MaxLevel, true)) ?? "",
                maxLevel = plan.MaxLevel,
                levelExp = plan.LevelExperience,
                levelSpends = plan.LevelDiamonds,
                golds = plan.CoinsPerLevelBeyond,
                beginTimeSpan = begin.ToUnixTimeSeconds(),
                endTimeSpan = end.ToUnixTimeSeconds(),
            },
            accountGoldPass = new()
            {
                level = LevelOf(pass),
                levelType = BadgeOf(LevelOf(pass)),
                levelExp = plan.LevelExperience,
                experience = pass.Experience % plan.LevelExperience,
                golds = CoinsOf(pass),
                isBuy = pass.IsBought,
                totalExperience = pass.Experience,
                accountRewardModels = [.. Enumerable.Range(0, plan.MaxLevel + 1).Select(level => ToModel(call.PlayerId, number, level, taken))],
            },
        };
    }

    string? PictureOf(GoodsKind kind, int id) => gifts.PictureOf(new Gift { Kind = kind, Id = id });

    AccountGoldPassRewardModel ToModel(int player, int season, int level, HashSet<(int Level, bool IsPass)> taken)
    {
        var prizes = gifts.Prizes([PrizeOf(player, season, level, false), PrizeOf(player, season, level, true)]);
        return new()
        {
            level = level,
            levelType = BadgeOf(level),
            status = taken.Contains((level, false)) ? 1 : 0,
            passStatus = taken.Contains((level, true)) ? 1 : 0,
            rewardType = prizes[0].rewardType,
            rewardValue = prizes[0].rewardMinCount,
            rewardSourceId = prizes[0].rewardTypeValue,
            rewardUrl = prizes[0].rewardImgUrl ?? "",
            propType = prizes[0].propType,
            passRewardType = prizes[1].rewardType,
            passRewardValue = prizes[1].rewardMinCount,
            passRewardSourceId = prizes[1].rewardTypeValue,
            passRewardUrl = prizes[1].rewardImgUrl ?? "",
            passPropType = prizes[1].propType,
        };
    }

    /// <summary>The prizes that are shown before somebody has scrolled to them.</summary>
    [Get(VornaSwaggerProtocal.GoldPassShowRewardConfig)]
    public List<GoldPassShowRewardConfigModel> TellBest(ApiCall call)
    {
        const int skin = 7, other = 5;
        var season = Now.Number;
        return [.. Enumerable.Range(1, plan.MaxLevel).Select(level => (Level: level, Gift: PrizeOf(call.PlayerId, season, level, true)))
            .Where(static best => best.Gift.Kind is GoodsKind.Frames or GoodsKind.Boards or GoodsKind.Chests)
            .Select(best => new GoldPassShowRewardConfigModel
            {
                level = best.Level,
                showType = best.Gift.Kind == GoodsKind.Boards ? skin : other,
                rewardUrl = gifts.PictureOf(best.Gift),
                content = JsonSerializer.Serialize(gifts.NameOf(best.Gift).All.Select(static name => new { LanguageId = name.Language, LanguageContent = name.Text })),
            })];
    }

    /// <summary>The last days of a season show the next one.</summary>
    [Get(VornaSwaggerProtocal.GoldPassNoticeConfig, BeforeLogin = true)]
    public GoldPassNoticeModel TellNext()
    {
        var (number, _, end) = Now;
        var next = plan.ThemeOf(number + 1);
        return new()
        {
            isNoticeShow = true,
            isNoticeEventShow = true,
            noticeBeginTimeSpan = (end - TimeSpan.FromDays(plan.Announced)).ToUnixTimeSeconds(),
            noticeEndTimeSpan = end.ToUnixTimeSeconds(),
            noticeContent = [.. next.Line.All.Select(line => new GoldPassNoticeContentModel { languageId = line.Language, content = line.Text, imageUrl = PictureOf(GoodsKind.Boards, next.Board) })],
        };
    }

    [Hears]
    void Show(EventsAsked asked)
    {
        if (Now.End is var end && clock.Now >= end - TimeSpan.FromDays(plan.Announced))
            asked.Show(2012, end);
    }

    // Collecting

    [Post(VornaSwaggerProtocal.GoldPassReceiveReward)]
    public Answer<List<TreasureInfoModel>> Take(ApiCall call, GoldPassReceiveRewardParamModel request)
    {
        var pass = Of(call.PlayerId, Now.Number);
        if (request.seasonId != pass.Season || request.rewardLevel < 0 || request.rewardLevel > LevelOf(pass) || request.isPass && !pass.IsBought
            || !presents.Give(call.PlayerId, KeyOf(pass.Season, request.rewardLevel, request.isPass), Reason.GoldPass, [plan.PrizeOf(pass.Season, request.rewardLevel, request.isPass)], out var got))
            return Refusal.PassHasChanged;
        MarkTaken(call.PlayerId, pass.Season, request.rewardLevel, request.isPass);
        return got;
    }

    [Post(VornaSwaggerProtocal.GoldPassReceiveGolds)]
    public Answer<int> TakeCoins(ApiCall call, GoldPassReceiveGoldsParamModel request)
    {
        var pass = Of(call.PlayerId, Now.Number);
        var coins = CoinsOf(pass);
        if (request.seasonId != pass.Season || coins <= 0 || !purse.Give(call.PlayerId, $"season {pass.Season} coins {pass.Coins + coins}", Reason.GoldPass, Amount.Coins(coins)))
            return Refusal.NotNow;
        Write(call.PlayerId, pass with { Coins = pass.Coins + coins });
        return coins;
    }

    /// <summary>What he had within his level stays his.</summary>
    [Post(VornaSwaggerProtocal.GoldPassLevelUp)]
    public Answer<AccountGoldPassLevelModel> LevelUp(ApiCall call, GoldPassSeasonParamModel request)
    {
        var pass = Of(call.PlayerId, Now.Number);
        if (request.seasonId != pass.Season || LevelOf(pass) >= plan.MaxLevel)
            return Refusal.NotNow;
        if (purse.Take(call.PlayerId, Reason.GoldPass, Amount.Diamonds(plan.LevelDiamonds)) != Payment.Done)
            return Refusal.TooFewDiamonds;
        pass = pass with { Experience = pass.Experience + plan.LevelExperience };
        Write(call.PlayerId, pass);
        return new AccountGoldPassLevelModel
        {
            level = LevelOf(pass),
            levelType = BadgeOf(LevelOf(pass)),
            levelExp = plan.LevelExperience,
            experience = pass.Experience % plan.LevelExperience,
        };
    }

    // Buying

    /// <summary>Who looked at the pass of a season that has ended meanwhile pays nothing.</summary>
    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.Passactivitie)
            purchase.Sell(!Has(purchase.Player) && purchase.Waiting == 0 && (purchase.Order is not { Activity: > 0 } order || order.Activity == Now.Number));
    }

    /// <summary>He gets the pass that he saw. When its season has ended since he paid, its prizes come by letter.</summary>
    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.Passactivitie)
            return;
        var pass = Of(sale.Player, sale.Prepared is { Activity: > 0 } order ? order.Activity : Now.Number) with { IsBought = true };
        Write(sale.Player, pass);
        if (pass.Season < Now.Number)
            SendRest(sale.Player, pass, LateLetter);
        sale.HandOut(new { pass.Season });
    }

    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        if (clock.HasFoundTime(leapt.By))
            database.Transaction(BringFromLostYears);
    }

    /// <summary>What was bought by a clock that was years behind is for the present season too, or for the next when he has that already.</summary>
    void BringFromLostYears()
    {
        var first = plan.At(GameDay.Of(ServerClock.FirstDay)).Number;
        foreach (var (player, season) in database.Read($"SELECT player, season FROM passes WHERE season < {first} AND is_bought", static row => (row.GetInt32(0), row.GetInt32(1))))
            if (!clock.IsYearsBehind)
            {
                Write(player, Of(player, season) with { IsBought = false });
                Write(player, Of(player, Has(player) ? Now.Number + 1 : Now.Number) with { IsBought = true });
            }
    }

    // The end of a season

    /// <summary>Also of those that ended while the server was off.</summary>
    [Begins]
    void EndSeasons()
    {
        var (number, _, end) = Now;
        clock.At(end, EndSeasons);
        late.Book(() =>
        {
            BringFromLostYears();
            foreach (var (player, season) in database.Read($"SELECT player, season FROM passes WHERE season < {number} AND is_over = 0", static row => (row.GetInt32(0), row.GetInt32(1))))
                SendRest(player, Of(player, season), OverLetter);
        });
    }

    void SendRest(int player, Pass pass, string letter)
    {
        var waiting = Waiting(player, pass).ToArray();
        var prizes = waiting.Select(prize => plan.PrizeOf(pass.Season, prize.Level, prize.IsPass)).Append(new Gift { Kind = GoodsKind.Coins, Count = CoinsOf(pass) }).Where(static gift => gift.Count > 0);
        var inside = presents.Open(player, prizes, pass.Season, Random.Shared);
        // It can end twice, when the machine's clock was ahead.
        if (inside.Count > 0 && !mailbox.Send(player, letter, pass.Season, inside))
            mailbox.SendRest(player, MoreLetter, pass.Season, inside);
        foreach (var (level, isPass) in waiting)
            MarkTaken(player, pass.Season, level, isPass);
        database.Execute($"UPDATE passes SET is_over = 1, coins = {pass.Coins + CoinsOf(pass)} WHERE player = {player} AND season = {pass.Season}");
    }
}
