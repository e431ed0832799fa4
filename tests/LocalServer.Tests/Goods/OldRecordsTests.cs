using Microsoft.Extensions.Logging.Abstractions;

namespace Vorna.LocalServer.Tests;

/// <summary>Two years of somebody who plays every day.</summary>
public sealed class OldRecordsTests : IDisposable
{
    const int Ann = 1000, Days = 730, Newest = 300;

    static readonly GoodsKind[] kinds = [GoodsKind.Coins, GoodsKind.Diamonds, GoodsKind.RoyalCoins, GoodsKind.RoomGifts];

    readonly Database database = new(":memory:");
    readonly ServerClock clock = new(speed: 0, new DateTimeOffset(2026, 1, 1, 12, 0, 0, TimeSpan.Zero));
    readonly Happenings happenings = new(NullLogger<Happenings>.Instance);
    readonly Purse purse;
    readonly Royals royals;

    public OldRecordsTests()
    {
        purse = new(database, happenings, clock);
        royals = new(database, purse, clock);
        happenings.Add(royals);
        Assert.True(purse.Give(Ann, "welcome", Reason.Welcome, Amount.Coins(100_000), Amount.Diamonds(2_000_000)));
    }

    public void Dispose() => database.Dispose();

    void PlayForYears()
    {
        for (var day = 0; day < Days; day++, clock.Advance(TimeSpan.FromDays(1)))
            database.Transaction(() =>
            {
                _ = purse.Give(Ann, $"free coins {clock.Today} 1", Reason.FreeCoins, Amount.Coins(200));
                _ = purse.Give(Ann, $"wage 12 {clock.Today.DayNumber}", Reason.RoomSalary, Amount.Coins(5));
                for (var game = 0; game < 3; game++)
                {
                    Assert.Equal(Payment.Done, purse.Take(Ann, $"table {day * 3 + game} stake", Reason.TableStake, Amount.Coins(100)));
                    Assert.Equal(Payment.Done, purse.Take(Ann, Reason.RoomGift, Amount.Diamonds(50 + day)));
                }
                _ = purse.Give(Ann, $"table {day * 3} prize", Reason.TablePrize, Amount.Coins(300));
                if (day % 30 == 1)
                {
                    _ = purse.Give(Ann, $"season {day / 30} level 1", Reason.GoldPass, new Amount(GoodsKind.RoomGifts, 7));
                    Assert.Equal(Payment.Done, purse.Trade(Ann, Reason.RoyalExchange, [new Amount(GoodsKind.RoyalCoins, Count: 2)], new Amount(GoodsKind.RoomGifts, 8)));
                }
            });
    }

    /// <summary>All that follows from what was written down.</summary>
    object[] WhatIsKnown() =>
    [
        .. kinds.SelectMany(kind => purse.RecordsOf(Ann, kind, Newest)),
        .. royals.ChangesOf(Ann).GroupBy(static change => Royals.MonthOf(change.Time)).Select(static month => (month.Key, month.Sum(static change => change.Count))),
        royals.LevelOf(Ann), royals.RichesOf(Ann), royals.CoinsOf(Ann), database.Number($"SELECT count(*) FROM goods_changes WHERE reason = {Reason.RoyalExchange}"),
    ];

    long Count() => database.Number($"SELECT count(*) FROM goods_changes");

    void AddUp()
    {
        happenings.Add(new OldRecords(database, clock));
        happenings.Tell(new ServerBegins());
        clock.Advance(TimeSpan.FromHours(1));
    }

    [Fact]
    public void Old_records_are_added_up_and_everything_that_follows_from_them_stays()
    {
        PlayForYears();
        var (known, before) = (WhatIsKnown(), Count());
        AddUp();
        Assert.InRange(Count(), 1, before / 3);
        Assert.Equal(known, WhatIsKnown());
        foreach (var kind in kinds)
            Assert.Equal(purse.ListOf(Ann, kind).Sum(static owned => owned.Count), purse.RecordsOf(Ann, kind, int.MaxValue).Sum(static record => record.Count));

        var after = Count();
        clock.Advance(TimeSpan.FromDays(1));
        Assert.InRange(Count(), after - 5, after);
    }

    /// <summary>The owner of a room is asked for the wage of his last day when he comes back, however long he was away.</summary>
    [Theory]
    [InlineData("season 3 level 1")]
    [InlineData("wage 12 739617")]
    [InlineData("SuperStars 12")]
    [InlineData("receipt 4711")]
    [InlineData("mail 5")]
    [InlineData("stop 12")]
    [InlineData("chests of 2026-01-05, 3", 30)]
    [InlineData("daily gifts 2026-01-01 7", 31)]
    [InlineData("task 7396173", 2)]
    public void A_prize_that_can_be_asked_for_again_is_not_paid_twice(string key, int after = Days)
    {
        clock.Advance(TimeSpan.FromDays(5));
        _ = purse.Give(Ann, key, Reason.Event, Amount.Coins(1));
        Assert.True(purse.Give(Ann, "the last of the month", Reason.Event, Amount.Coins(1)));
        for (var number = 0; number < Newest * 2; number++)
            Assert.Equal(Payment.Done, purse.Take(Ann, Reason.Slots, Amount.Coins(1)));
        clock.Advance(TimeSpan.FromDays(after));
        AddUp();
        Assert.False(purse.Give(Ann, key, Reason.Event, Amount.Coins(1)));
    }
}
