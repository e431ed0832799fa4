using System.Text.Json;
using Microsoft.Extensions.Logging.Abstractions;

namespace Vorna.LocalServer.Tests;

public sealed class RoyalsTests : IDisposable
{
    const int Ann = 1000;

    readonly Database database = new(":memory:");
    readonly ServerClock clock = new(speed: 0, new DateTimeOffset(2026, 1, 15, 12, 0, 0, TimeSpan.Zero));
    readonly Purse purse;
    readonly Royals royals;

    public RoyalsTests()
    {
        purse = new(database, new Happenings(NullLogger<Happenings>.Instance), clock);
        royals = new(database, purse, clock);
        purse.Give(Ann, "welcome", Reason.Welcome, Amount.Diamonds(100_000));
    }

    public void Dispose() => database.Dispose();

    [Fact]
    public void Whoever_spends_rises_and_whoever_stops_falls_by_one_level_each_month()
    {
        Assert.Equal(0, royals.LevelOf(Ann));
        purse.Take(Ann, "castle", Reason.Bought, Amount.Diamonds(13_999));
        Assert.Equal(1, royals.LevelOf(Ann));
        purse.Give(Ann, "pack", Reason.Bought, new Amount(GoodsKind.Riches, 0, 5_001));
        Assert.Equal(3, royals.LevelOf(Ann));

        int[] later = [.. Enumerable.Range(0, 4).Select(_ =>
        {
            clock.Advance(TimeSpan.FromDays(30));
            return royals.LevelOf(Ann);
        })];
        Assert.Equal([3, 2, 1, 0], later);
    }

    [Fact]
    public void Diamonds_staked_in_a_game_make_nobody_richer()
    {
        purse.Take(Ann, Reason.RoomGame, Amount.Diamonds(50_000));
        Assert.Equal((0, 0, 0), (royals.LevelOf(Ann), royals.RichesOf(Ann), royals.CoinsOf(Ann)));
    }

    /// <summary>Each look at him took a tenth of a second, and each further diamond two, in which nobody else could play.</summary>
    [Fact]
    public void Whoever_has_spent_tens_of_thousands_of_single_diamonds_holds_nobody_up()
    {
        database.Execute($"""
            INSERT INTO goods_changes (player, key, reason, kind, id, count, left, time)
            SELECT {Ann}, 'gift ' || value, {Reason.RoomGift}, {GoodsKind.Diamonds}, 0, -1, 1, {clock.Milliseconds} FROM json_each({JsonSerializer.Serialize(Enumerable.Range(1, 20_000))})
            """);
        Assert.Equal(20_000, database.Transaction(() => royals.RichesOf(Ann)));
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Equal(20_000, database.Transaction(() => royals.RichesOf(Ann)));
        purse.Take(Ann, Reason.RoomGift, Amount.Diamonds(1));
        Assert.Equal(20_001, royals.RichesOf(Ann));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200_000);
    }

    [Fact]
    public void What_was_taken_back_or_deleted_makes_nobody_richer()
    {
        purse.Take(Ann, "castle", Reason.Bought, Amount.Diamonds(10_000));
        Assert.Equal(10_000, royals.RichesOf(Ann));
        Assert.Throws<OperationCanceledException>(() => database.Transaction(() =>
        {
            purse.Take(Ann, "another castle", Reason.Bought, Amount.Diamonds(10_000));
            Assert.Equal(20_000, royals.RichesOf(Ann));
            throw new OperationCanceledException();
        }));
        Assert.Equal(10_000, royals.RichesOf(Ann));
        database.DeleteRowsOf(Ann);
        Assert.Equal((0, 0), (royals.LevelOf(Ann), royals.RichesOf(Ann)));
    }
}
