using Microsoft.Extensions.Logging.Abstractions;

namespace Vorna.LocalServer.Tests;

public sealed class PurseTests : IDisposable
{
    const int Ann = 1000;
    static readonly Amount frame = new(GoodsKind.Frames, 100_003);

    readonly Database database = new(":memory:");
    readonly ServerClock clock = new(speed: 0);
    readonly List<Amount> news = [];
    readonly Purse purse;

    public PurseTests()
    {
        var happenings = new Happenings(NullLogger<Happenings>.Instance);
        purse = new(database, happenings, clock);
        purse.Give(Ann, "welcome", Reason.Welcome, Amount.Coins(1000));
        happenings.Add(this);
    }

    public void Dispose() => database.Dispose();

    [Hears]
    void Hear(GoodsChanged change) => news.AddRange(change.Amounts);

    [Fact]
    public void A_purchase_pays_and_gives_once_and_is_written_down()
    {
        for (var attempt = 0; attempt < 2; attempt++)
            Assert.Equal(attempt == 0 ? Payment.Done : Payment.DoneBefore, purse.Trade(Ann, "frame", Reason.Bought, [Amount.Coins(400)], frame));
        Assert.Equal((600, 1), (purse.BalanceOf(Ann).Coins, purse.CountOf(Ann, GoodsKind.Frames, 100_003)));
        Assert.Equal([-Amount.Coins(400), frame], news);
        Assert.Equal([(Reason.Bought, -400, 600), (Reason.Welcome, 1000, 1000)],
            purse.RecordsOf(Ann, GoodsKind.Coins, 10).Select(record => (record.Reason, record.Count, record.Left)));
    }

    [Fact]
    public void Whoever_owns_too_little_of_one_thing_loses_and_gets_nothing_and_can_pay_later()
    {
        Assert.Equal(Payment.TooLittle, purse.Trade(Ann, "frame", Reason.Bought, [Amount.Coins(400), Amount.Diamonds(1)], frame));
        Assert.Equal(Payment.TooLittle, purse.Take(Ann, "twice", Reason.Bought, Amount.Coins(600), Amount.Coins(600)));
        Assert.Equal((1000, false), (purse.BalanceOf(Ann).Coins, purse.Find(Ann, GoodsKind.Frames, 100_003) != null));
        Assert.Empty(news);
        purse.Give(Ann, "gift", Reason.Bought, Amount.Diamonds(1));
        Assert.Equal(Payment.Done, purse.Trade(Ann, "frame", Reason.Bought, [Amount.Coins(400), Amount.Diamonds(1)], frame));
    }

    [Fact]
    public void Who_pays_without_a_key_pays_each_time_and_a_wrong_sign_changes_nothing()
    {
        Assert.Equal([Payment.Done, Payment.Done, Payment.TooLittle], Enumerable.Range(0, 3).Select(_ => purse.Take(Ann, Reason.RoomGift, Amount.Coins(400))));
        Assert.Throws<ArgumentOutOfRangeException>(() => purse.Give(Ann, "prize", Reason.Chest, Amount.Coins(-50)));
        Assert.Throws<ArgumentOutOfRangeException>(() => purse.Trade(Ann, Reason.Bought, [Amount.Coins(-50)], frame));
        Assert.Equal(200, purse.BalanceOf(Ann).Coins);
    }

    [Fact]
    public void Nobody_hears_of_what_a_failed_transaction_took_back()
    {
        Assert.Throws<InvalidOperationException>(() => database.Transaction(() =>
        {
            purse.Give(Ann, "gift", Reason.Bought, Amount.Coins(5));
            throw new InvalidOperationException();
        }));
        Assert.Empty(news);
        Assert.Equal(1000, purse.BalanceOf(Ann).Coins);
    }

    [Fact]
    public void Things_with_an_end_last_longer_when_they_come_again_and_are_taken_off_at_their_end()
    {
        var happenings = new Happenings(NullLogger<Happenings>.Instance);
        var wardrobe = new Wardrobe(database, purse, GoodsCatalogue.Parse("{}"), new Vips(purse, new ServerOptions()), new Royals(database, purse, clock), leagues: null!, new Accounts(database, happenings, clock), happenings, new OnlinePlayers(happenings), clock);
        var week = frame with { For = TimeSpan.FromDays(7) };
        Assert.False(wardrobe.Wear(Ann, GoodsKind.Frames, frame.Id));
        purse.Give(Ann, "first week", Reason.Bought, week);
        purse.Give(Ann, "second week", Reason.Bought, week);
        Assert.True(wardrobe.Wear(Ann, GoodsKind.Frames, frame.Id));
        clock.Advance(TimeSpan.FromDays(13));
        Assert.Equal(frame.Id, wardrobe.WornBy(Ann, GoodsKind.Frames));
        clock.Advance(TimeSpan.FromDays(2));
        Assert.Null(wardrobe.WornBy(Ann, GoodsKind.Frames));
        Assert.Empty(purse.ListOf(Ann, GoodsKind.Frames));
        Assert.Equal(-2, news[^1].Count);

        purse.Give(Ann, "for ever", Reason.Bought, frame);
        purse.Give(Ann, "third week", Reason.Bought, week);
        clock.Advance(TimeSpan.FromDays(1000));
        Assert.Equal(2, purse.CountOf(Ann, GoodsKind.Frames, frame.Id));
        Assert.Equal(2, purse.RecordsOf(Ann, GoodsKind.Frames, 10).Sum(record => record.Count));
    }
}
