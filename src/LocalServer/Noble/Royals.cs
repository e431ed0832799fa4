using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Something that made somebody richer.</summary>
/// <param name="Key">The purse's name for it.</param>
public sealed record RichesChange(Reason Reason, string Key, long Count, DateTimeOffset Time);

/// <summary>
/// Who has which royal level. It grows with riches: every diamond spent, and what purchases bring of <see cref="GoodsKind.Riches"/>.
/// Diamonds staked in a game can come back, so they make nobody richer.
/// Riches begin anew with each month. Whoever had too few to keep his level then falls by one. The royal coins that come with riches stay.
/// </summary>
[Service]
public sealed class Royals(Database database, Purse purse, ServerClock clock)
{
    static readonly IReadOnlyList<NobleConfigModel> levels =
    [
        Level(0, 0, 0, 0),
        Level(1, 10_000, 5_000, 2),
        Level(2, 14_000, 7_000, 5),
        Level(3, 19_000, 9_500, 8),
        Level(4, 25_000, 12_500, 10),
        Level(5, 34_000, 17_000, 12),
        Level(6, 48_000, 24_000, 15),
        Level(7, 66_000, 33_000, 18),
        Level(8, 90_000, 45_000, 20),
        Level(9, 120_000, 60_000, 25),
    ];

    /// <summary>Riches that bring one royal coin.</summary>
    const int RichesPerCoin = 20;

    /// <summary>What each had earned when he was last looked at, and the last record of it.</summary>
    readonly Dictionary<int, (long Last, Dictionary<GameDay, long> Months)> known = [];

    public GameDay Month => clock.Today.Month;

    public int LevelOf(int player) => StandingOf(player).Level;

    public long RichesOf(int player) => StandingOf(player).Riches;

    public long CoinsOf(int player)
    {
        PayCoins(player);
        return purse.CountOf(player, GoodsKind.RoyalCoins);
    }

    /// <summary>Records can have another time now.</summary>
    [Hears]
    void Forget(CalendarLeapt leapt) => known.Clear();

    [Hears]
    void PayCoins(GoodsChanged change)
    {
        if (change.Amounts.Any(static amount => amount is { Kind: GoodsKind.Riches } or { Kind: GoodsKind.Diamonds, Count: < 0 }))
            PayCoins(change.Player);
    }

    /// <summary>What all his riches make, less what he has got before: so none comes twice, and none is lost.</summary>
    void PayCoins(int player)
    {
        var coins = EarnedBy(player).Values.Sum() / RichesPerCoin;
        var paid = database.Number($"SELECT coalesce(sum(count), 0) FROM goods_changes WHERE player = {player} AND kind = {GoodsKind.RoyalCoins} AND reason = {Reason.RoyalCoins}");
        if (coins > paid)
            _ = purse.Give(player, $"royal coins {coins}", Reason.RoyalCoins, new Amount(GoodsKind.RoyalCoins, Count: coins - paid));
    }

    /// <summary>So much of what somebody buys he gets on top.</summary>
    public int PercentBackOf(int player) => (int)levels[LevelOf(player)].backRatio;

    /// <summary>The same in short, for the shop.</summary>
    [Post(VornaSwaggerProtocal.AccountShopProductModel)]
    public AccountShopProductModel InShort(ApiCall call) => new() { nobleLevel = LevelOf(call.PlayerId), nobleRebate = PercentBackOf(call.PlayerId) };

    [Post(VornaSwaggerProtocal.AccountNoble)]
    public AccountNobleModel Info(ApiCall call)
    {
        var (level, riches) = StandingOf(call.PlayerId);
        return new()
        {
            id = call.PlayerId,
            level = level,
            wealthNum = riches,
            expireTimeSpan = Month.AddMonths(1).Start.ToUnixTimeSeconds(),
            nobleCurrency = CoinsOf(call.PlayerId),
            updateTimeSpan = clock.Seconds,
            configModel = [.. levels],
        };
    }

    (int Level, long Riches) StandingOf(int player)
    {
        var earned = EarnedBy(player);
        if (earned.Count == 0)
            return (0, 0);
        var (first, last, riches, level) = (earned.Keys.Min(), earned.Keys.Max(), 0L, 0);
        // What came in a month to come was bought by a clock that was ahead, and counts now; unless the clock is years behind.
        var early = last > Month && database.Number($"SELECT registered FROM players WHERE id = {player}") <= clock.Milliseconds
            ? earned.Where(earning => earning.Key > Month).Sum(static earning => earning.Value) : 0;
        for (var month = early > 0 && first > Month ? Month : first; month <= Month; month = month.AddMonths(1))
        {
            if (riches < levels[level].relegationNum)
                level--;
            riches = earned.GetValueOrDefault(month) + (month == Month ? early : 0);
            level = Math.Max(level, levels.Last(step => step.wealthNum <= riches).level);
        }
        return (level, riches);
    }

    /// <summary>
    /// The riches of each month. Of somebody who was looked at before only the newer records are read: after tens of thousands of single diamonds each further one,
    /// and each look at his card, would hold everybody up.
    /// </summary>
    Dictionary<GameDay, long> EarnedBy(int player)
    {
        var (last, months) = known.GetValueOrDefault(player, (0, []));
        var records = database.Read($"""
            SELECT number, time, CASE WHEN (kind = {GoodsKind.Diamonds} AND count < 0 AND reason <> {Reason.RoomGame}) OR (kind = {GoodsKind.Riches} AND count > 0) THEN abs(count) ELSE 0 END
            FROM goods_changes WHERE player = {player} AND kind IN ({GoodsKind.Diamonds}, {GoodsKind.Riches}) AND number >= {last} ORDER BY number
            """, static row => (Number: row.GetInt64(0), Month: MonthOf(DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(1))), Riches: row.GetInt64(2)));
        if (last != 0 && records.FirstOrDefault().Number != last)
        {
            // They were deleted, and somebody else may have his number now.
            known.Remove(player);
            return EarnedBy(player);
        }
        if (records.Count == 0 || records[^1].Number == last)
            return months;
        months = new(months);
        foreach (var (_, month, riches) in records.Where(record => record.Number != last && record.Riches > 0))
            months[month] = months.GetValueOrDefault(month) + riches;
        // What a transaction has written may be taken back.
        database.Afterwards(() => known[player] = (records[^1].Number, months));
        return months;
    }

    /// <summary>All that ever made him richer, the oldest first.</summary>
    public IReadOnlyList<RichesChange> ChangesOf(int player) => database.Read($"""
        SELECT reason, key, abs(count), time FROM goods_changes
        WHERE player = {player} AND ((kind = {GoodsKind.Diamonds} AND count < 0 AND reason <> {Reason.RoomGame}) OR (kind = {GoodsKind.Riches} AND count > 0)) ORDER BY number
        """, static row => new RichesChange((Reason)row.GetInt32(0), row.GetString(1), row.GetInt64(2), DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(3))));

    public static GameDay MonthOf(DateTimeOffset time) => GameDay.Of(time).Month;

    static NobleConfigModel Level(int level, long reach, long keep, int percentBack) =>
        new() { id = level, level = level, wealthNum = reach, relegationNum = keep, backRatio = percentBack };
}
