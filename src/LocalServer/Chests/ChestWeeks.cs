using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Whoever opens many chests in a week gets something on top, at four steps.</summary>
sealed class ChestWeeks(Database database, ServerClock clock, Purse purse, Gifts gifts, GoodsCatalogue goods)
{
    static readonly int[] steps = [3, 6, 9, 12];

    [SchemaStep(17, "prizes for the chests of a week")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE chest_week_prizes (player INTEGER NOT NULL, week INTEGER NOT NULL, level INTEGER NOT NULL, PRIMARY KEY (player, week, level))
        """);

    /// <summary>Other dice each week.</summary>
    Gift[] Prizes =>
    [
        new() { Kind = GoodsKind.Coins, Count = 1500 },
        new() { Kind = GoodsKind.Diamonds, Count = 20 },
        new() { Kind = GoodsKind.SkinParts, Id = Dice(3), Count = 5 },
        new() { Kind = GoodsKind.SkinParts, Id = Dice(4), Count = 10 },
    ];

    int Dice(int quality)
    {
        var shelf = goods.Of(GoodsKind.Dice).Where(die => die.Quality == quality && die is { Parts: > 1, Vip: 0, Royal: 0, League: 0 }).ToArray();
        return shelf[clock.Today.Week.DayNumber / 7 % shelf.Length].Id;
    }

    int OpenedBy(int player) =>
        (int)database.Number($"SELECT count(*) FROM won_chests WHERE player = {player} AND opened >= {clock.Today.Week.Start.ToUnixTimeSeconds()}");

    bool HasTaken(int player, int level) => database.Number($"SELECT count(*) FROM chest_week_prizes WHERE player = {player} AND week = {clock.Today.Week.DayNumber} AND level = {level}") > 0;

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
            rewardModels = [.. gifts.Results(Prizes).Select((prize, place) => new SkinChestWeeklyRewardNewModel
            {
                rewardType = prize.rewardType,
                rewardImageUrl = prize.rewardImgUrl,
                rewardValueQuality = prize.rewardValueQuality,
                rewardCount = prize.rewardCount,
                num = steps[place],
                level = place + 1,
                canReceive = opened >= steps[place],
                isReceived = HasTaken(call.PlayerId, place + 1),
            })],
        };
    }

    [Post(VornaSwaggerProtocal.SkinChestWeeklyRewardReceivedV2)]
    public Answer<List<TreasureInfoModel>> Take(ApiCall call, SkinChestWeeklyRewardReceivedParamModel request)
    {
        if (request.recordId != clock.Today.Week.DayNumber || request.level < 1 || request.level > steps.Length || OpenedBy(call.PlayerId) < steps[request.level - 1] || HasTaken(call.PlayerId, request.level))
            return Refusal.NotNow;
        var prize = Prizes[request.level - 1];
        if (!purse.Give(call.PlayerId, $"chests of {clock.Today.Week}, {request.level}", Reason.Chest, prize.Amount))
            return Refusal.NotNow;
        database.Execute($"INSERT INTO chest_week_prizes VALUES ({call.PlayerId}, {clock.Today.Week.DayNumber}, {request.level})");
        return gifts.Treasures([prize]);
    }
}
