using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Who has which royal level. It grows with riches: every diamond spent, and what purchases bring of <see cref="GoodsKind.Riches"/>.
/// Riches begin anew with each month. Whoever had too few to keep his level then falls by one.
/// </summary>
[Service]
public sealed class Royals(Database database, Purse purse, ServerClock clock)
{
    static readonly IReadOnlyList<NobleConfigModel> levels =
    [
        Level(0, 0, 0, 0),
        Level(1, 10_000, 5_000, 2),
        Level(2, 30_000, 20_000, 5),
        Level(3, 60_000, 50_000, 8),
        Level(4, 100_000, 80_000, 10),
        Level(5, 200_000, 150_000, 12),
        Level(6, 400_000, 300_000, 15),
        Level(7, 800_000, 600_000, 18),
        Level(8, 1_500_000, 1_200_000, 20),
        Level(9, 3_000_000, 2_400_000, 25),
    ];

    DateOnly Month => FirstOf(clock.Today);

    public int LevelOf(int player) => StandingOf(player).Level;

    /// <summary>So much of what somebody buys he gets on top.</summary>
    public int PercentBackOf(int player) => (int)levels[LevelOf(player)].backRatio;

    [Post(VornaSwaggerProtocal.AccountNoble)]
    public AccountNobleModel Info(ApiCall call)
    {
        var (level, riches) = StandingOf(call.PlayerId);
        return new()
        {
            id = call.PlayerId,
            level = level,
            wealthNum = riches,
            expireTimeSpan = ServerClock.StartOf(Month.AddMonths(1)).ToUnixTimeSeconds(),
            nobleCurrency = purse.CountOf(call.PlayerId, GoodsKind.RoyalCoins),
            updateTimeSpan = clock.Seconds,
            configModel = [.. levels],
        };
    }

    (int Level, long Riches) StandingOf(int player)
    {
        var earned = RichesOf(player);
        if (earned.Count == 0)
            return (0, 0);
        var (level, riches) = (0, 0L);
        for (var month = earned.Keys.Min(); month <= Month; month = month.AddMonths(1))
        {
            if (riches < levels[level].relegationNum)
                level--;
            riches = earned.GetValueOrDefault(month);
            level = Math.Max(level, levels.Last(step => step.wealthNum <= riches).level);
        }
        return (level, riches);
    }

    /// <summary>By the months in which they came.</summary>
    Dictionary<DateOnly, long> RichesOf(int player) => database.Read($"""
        SELECT abs(count), time FROM goods_changes
        WHERE player = {player} AND ((kind = {GoodsKind.Diamonds} AND count < 0) OR (kind = {GoodsKind.Riches} AND count > 0))
        """, row => (Count: row.GetInt64(0), Time: DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(1))))
        .GroupBy(change => FirstOf(ServerClock.DayOf(change.Time)))
        .ToDictionary(month => month.Key, month => month.Sum(change => change.Count));

    static DateOnly FirstOf(DateOnly day) => new(day.Year, day.Month, 1);

    static NobleConfigModel Level(int level, long reach, long keep, int percentBack) =>
        new() { id = level, level = level, wealthNum = reach, relegationNum = keep, backRatio = percentBack };
}
