using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Whoever opens many chests in a week gets something on top, at four steps. What he hasn't taken when it ends comes by letter.</summary>
sealed class ChestWeeks(Database database, ServerClock clock, Purse purse, Gifts gifts, GoodsCatalogue goods, Mailbox mailbox)
{
    static readonly int[] steps = [3, 6, 9, 12];

    [SchemaStep(17, "prizes for the chests of a week")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE chest_week_prizes (player INTEGER NOT NULL, week INTEGER NOT NULL, level INTEGER NOT NULL, PRIMARY KEY (player, week, level))
        """);

    /// <summary>Other dice each week.</summary>
    Gift[] PrizesOf(GameDay week) =>
    [
        new() { Kind = GoodsKind.Coins, Count = 1500 },
        new() { Kind = GoodsKind.Diamonds, Count = 20 },
        new() { Kind = GoodsKind.SkinParts, Id = Dice(3, week), Count = 5 },
        new() { Kind = GoodsKind.SkinParts, Id = Dice(4, week), Count = 10 },
    ];

    int Dice(int quality, GameDay week)
    {
        var shelf = goods.Of(GoodsKind.Dice).Where(die => die.Quality == quality && die is { Parts: > 1, Vip: 0, Royal: 0, League: 0 }).ToArray();
        return shelf[week.DayNumber / Weeks.Days % shelf.Length].Id;
    }

    int OpenedBy(int player) => (int)database.Number(
        $"SELECT count(*) FROM won_chests WHERE player = {player} AND opened >= {clock.Today.Week.Start.ToUnixTimeSeconds()} AND opened <= {clock.Seconds}");

    bool HasTaken(int player, GameDay week, int level) => database.Number($"SELECT count(*) FROM chest_week_prizes WHERE player = {player} AND week = {week.DayNumber} AND level = {level}") > 0;

    void Keep(int player, GameDay week, int level) => database.Execute($"INSERT INTO chest_week_prizes VALUES ({player}, {week.DayNumber}, {level})");

    [Hears]
    void SendRest(WeekEnded ended)
    {
        var (week, next) = (Weeks.FirstDayOf(ended.Week), Weeks.FirstDayOf(ended.Week + 1));
        var prizes = PrizesOf(week);
        foreach (var (player, opened) in database.Read(
            $"SELECT player, count(*) FROM won_chests WHERE opened >= {week.Start.ToUnixTimeSeconds()} AND opened < {next.Start.ToUnixTimeSeconds()} GROUP BY player HAVING count(*) >= {steps[0]}",
            static row => (row.GetInt32(0), row.GetInt32(1))))
        {
            int[] left = [.. Enumerable.Range(1, steps.Length).Where(level => opened >= steps[level - 1] && !HasTaken(player, week, level))];
            if (left.Length == 0)
                continue;
            foreach (var level in left)
                Keep(player, week, level);
            mailbox.SendRest(player, "week of chests", ended.Week, [.. left.Select(level => prizes[level - 1])]);
        }
    }

    [Post(VornaSwaggerProtocal.SkinChestWeeklyV2)]
    public SkinChestWeeklyNewModel Tell(ApiCall call)
    {
        var opened = OpenedBy(call.PlayerId);
        return new()
        {
            recordId = clock.Today.Week.DayNumber,
            totalNum = steps[^1],
            openedNum = opened,
            endTimeSpan = clock.Today.Week.AddDays(7).Start.ToUnixTimeSeconds(),
            rewardModels = [.. gifts.Results(PrizesOf(clock.Today.Week)).Select((prize, place) => new SkinChestWeeklyRewardNewModel
            {
                rewardType = prize.rewardType,
                rewardImageUrl = prize.rewardImgUrl,
                rewardValueQuality = prize.rewardValueQuality,
                rewardCount = prize.rewardCount,
                num = steps[place],
                level = place + 1,
                canReceive = opened >= steps[place],
                isReceived = HasTaken(call.PlayerId, clock.Today.Week, place + 1),
            })],
        };
    }

    [Post(VornaSwaggerProtocal.SkinChestWeeklyRewardReceivedV2)]
    public Answer<List<TreasureInfoModel>> Take(ApiCall call, SkinChestWeeklyRewardReceivedParamModel request)
    {
        if (request.recordId != clock.Today.Week.DayNumber || request.level < 1 || request.level > steps.Length || OpenedBy(call.PlayerId) < steps[request.level - 1] || HasTaken(call.PlayerId, clock.Today.Week, request.level))
            return Refusal.NotNow;
        var prize = PrizesOf(clock.Today.Week)[request.level - 1];
        if (!purse.Give(call.PlayerId, $"chests of {clock.Today.Week}, {request.level}", Reason.Chest, prize.Amount))
            return Refusal.NotNow;
        Keep(call.PlayerId, clock.Today.Week, request.level);
        return gifts.Treasures([prize]);
    }
}
