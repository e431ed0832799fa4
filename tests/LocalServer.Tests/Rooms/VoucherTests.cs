using VornaSwagger;
using Web;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>What people stake in the games of the rooms takes part in draws, and what they win there waits for them.</summary>
public sealed class VoucherTests : ServerTests
{
    RoomClient ana = null!;

    /// <summary>A Wednesday, three hours before the draws.</summary>
    protected override ServerOptions Options => base.Options with { Speed = 0, Start = new DateTimeOffset(2026, 6, 3, 22, 0, 0, TimeSpan.Zero) };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        ana = await RoomClient.Open(host, "device A");
    }

    public override ValueTask DisposeAsync()
    {
        ana.Dispose();
        return base.DisposeAsync();
    }

    long Count => host.Play((Purse purse) => purse.CountOf(ana.Id, GoodsKind.Vouchers));

    async Task<T> Ask<T>(string path, object request) where T : class => Assert.IsType<T>(await ana.Ask<T>(path, request));

    Task<RespLotteryTakeAward?> Take(LotteryType type, int id = 0) => ana.Ask<RespLotteryTakeAward>("/room/lottery_take_award", new ReqLotteryTakeAward { Type = type, Id = id });

    void GoTo(DateTimeOffset time) => host.Advance(time - host.Play((ServerClock clock) => clock.Now));

    /// <summary>Chance would need months for it.</summary>
    void Win(LotteryType type, int number) =>
        host.Play((Database database) => database.Execute($"UPDATE voucher_draws SET winner = {ana.Id} WHERE type = {(int)type} AND number = {number} AND day = (SELECT max(day) FROM voucher_draws WHERE type = {(int)type})"));

    void Stake(long diamonds) => host.Play((RoomDeeds deeds) => deeds.Add(host.Play((Rooms rooms) => rooms.Find(HouseRooms.First)!), ana.Id, RoomDeed.Staked, diamonds));

    void Buy() => Assert.True(host.Play((Purse purse) => purse.Give(ana.Id, $"paid {Guid.NewGuid()}", Reason.Bought, Amount.Diamonds(100), new Amount(GoodsKind.Riches, Count: 10))));

    [Fact]
    public async Task Thirteen_draws_are_held_in_the_evening_and_a_prize_waits_over_midnight()
    {
        var before = await Ask<RespDailyLottery>("/room/lottery_daily", new ReqDailyLottery());
        Assert.Equal(13, before.Lotteries.Count);
        Assert.All(before.Lotteries, draw => Assert.True(!draw.Open && draw.OpenTime == new DateTimeOffset(2026, 6, 4, 1, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds()));
        GoTo(new DateTimeOffset(2026, 6, 4, 1, 0, 1, TimeSpan.Zero));
        Assert.All((await Ask<RespDailyLottery>("/room/lottery_daily", new ReqDailyLottery())).Lotteries, static draw => Assert.True(draw is { Open: true, UserView.UserId: > 0 }));
        Win(LotteryType.LotteryDaily, 8);
        GoTo(new DateTimeOffset(2026, 6, 4, 5, 0, 1, TimeSpan.Zero));
        Assert.Equal([8], (await Ask<RespDailyLottery>("/room/lottery_daily", new ReqDailyLottery())).Lotteries.Where(static draw => draw.CanTake).Select(static draw => draw.Id));
        Assert.Equal(80, (await Take(LotteryType.LotteryDaily, 8))!.GameTickets);
        Assert.Null(await Take(LotteryType.LotteryDaily, 8));
        Assert.Null(await Take(LotteryType.LotteryDaily, 1));
        Assert.Equal(80, Count);
    }

    [Fact]
    public async Task Whoever_wins_a_draw_reads_of_it_in_a_letter()
    {
        // With so many more draws nobody else can win.
        const int all = 500;
        Stake(5000);
        Buy();
        host.Play((Happenings happenings) => happenings.Tell(new GotDraws(ana.Id, all)));
        GoTo(new DateTimeOffset(2026, 6, 4, 1, 0, 1, TimeSpan.Zero));
        Assert.True((await Ask<RespLotteryWeekly>("/room/lottery_weekly", new ReqLotteryWeekly())).CanTake);
        Assert.Contains(host.Play((Mailbox mailbox) => mailbox.List(new ApiCall(null!, ana.Id, ""), new MailListV2ParamModel { limitNum = 9, languageId = 1 })), static letter => letter.title == "You won a draw!");
    }

    [Fact]
    public async Task Draws_that_are_bought_after_the_last_one_of_a_week_are_for_the_next_week()
    {
        const int all = 500;
        GoTo(new DateTimeOffset(2026, 6, 8, 1, 0, 1, TimeSpan.Zero));
        host.Play((Happenings happenings) => happenings.Tell(new GotDraws(ana.Id, all)));
        GoTo(new DateTimeOffset(2026, 6, 8, 5, 0, 1, TimeSpan.Zero));
        Stake(5000);
        Assert.True((await Ask<RespLotteryWeekly>("/room/lottery_weekly", new ReqLotteryWeekly())).ChargeOrder);
        GoTo(new DateTimeOffset(2026, 6, 11, 1, 0, 1, TimeSpan.Zero));
        Assert.True((await Ask<RespLotteryWeekly>("/room/lottery_weekly", new ReqLotteryWeekly())).CanTake);
    }

    [Fact]
    public async Task Who_wins_the_prize_of_the_week_takes_vouchers_or_the_gift_and_not_both()
    {
        GoTo(new DateTimeOffset(2026, 6, 4, 1, 0, 1, TimeSpan.Zero));
        Win(LotteryType.LotteryWeekly, 0);
        var prize = await Ask<RespLotteryWeekly>("/room/lottery_weekly", new ReqLotteryWeekly());
        Assert.True(prize is { Open: true, CanTake: true, Prop.PropConf.Price: > 0 });
        Assert.Null(await Take(LotteryType.LotteryWeekly, 3));
        Assert.NotNull((await Take(LotteryType.LotteryWeekly, 2))!.WeeklyAward.Prop);
        Assert.Null(await Take(LotteryType.LotteryWeekly, 1));
        Assert.Equal(0, Count);
        Assert.False((await Ask<RespLotteryWeekly>("/room/lottery_weekly", new ReqLotteryWeekly())).CanTake);
    }

    [Fact]
    public async Task Stakes_of_a_week_bring_a_bonus_to_whoever_has_bought_diamonds()
    {
        Stake(60_000);
        Assert.Equal(60_000, (await Ask<RespLotteryProgressive>("/room/lottery_progressive", new ReqLotteryProgressive())).Consume);
        Buy();
        // It waits while he is away.
        GoTo(new DateTimeOffset(2026, 6, 16, 5, 0, 1, TimeSpan.Zero));
        Assert.True((await Ask<RespLotteryDividend>("/room/lottery_dividend", new ReqLotteryDividend())) is { CanTake: true, GameTickets: 120, FromDate: "01/06", ToDate: "07/06" });
        Assert.Equal(120, (await Take(LotteryType.LotteryDividend))!.GameTickets);
        Assert.Null(await Take(LotteryType.LotteryDividend));
        Assert.Equal(120, Count);
    }

    [Fact]
    public async Task A_clock_that_was_a_week_ahead_takes_nobody_the_bonus_of_a_week_that_goes_on()
    {
        foreach (var days in (int[])[7, -7])
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            host.Advance(TimeSpan.Zero);
        }
        Stake(60_000);
        Buy();
        Assert.Null(await Take(LotteryType.LotteryDividend));
        GoTo(new DateTimeOffset(2026, 6, 8, 5, 0, 1, TimeSpan.Zero));
        Assert.Equal(120, (await Take(LotteryType.LotteryDividend))!.GameTickets);
    }

    [Fact]
    public async Task After_a_clock_that_was_a_year_ahead_there_are_draws_every_day()
    {
        foreach (var days in (int[])[365, -365])
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
        GoTo(new DateTimeOffset(2026, 6, 4, 1, 0, 1, TimeSpan.Zero));
        Assert.All((await Ask<RespDailyLottery>("/room/lottery_daily", new ReqDailyLottery())).Lotteries, static draw => Assert.True(draw.Open));
    }

    [Fact]
    public async Task What_waits_of_two_weeks_is_told_as_it_comes()
    {
        for (var week = 0; week < 2; week++, host.Advance(TimeSpan.FromDays(7)))
        {
            Stake(60_000);
            Buy();
        }
        Assert.True((await Ask<RespLotteryDividend>("/room/lottery_dividend", new ReqLotteryDividend())) is { CanTake: true, GameTickets: 240, FromDate: "01/06", ToDate: "14/06" });
        Assert.Equal(240, (await Take(LotteryType.LotteryDividend))!.GameTickets);
        Assert.True((await Ask<RespLotteryDividend>("/room/lottery_dividend", new ReqLotteryDividend())) is { CanTake: false, GameTickets: 120, FromDate: "08/06", ToDate: "14/06" });
    }

    /// <summary>The machine's clock was ahead when the server was started, or while it ran.</summary>
    [Theory]
    [InlineData(true, 4)]
    [InlineData(true, 20)]
    [InlineData(false, 20)]
    public async Task Whoever_takes_part_after_a_clock_that_was_ahead_can_still_win(bool isStarted, int ahead)
    {
        const int all = 500;
        if (isStarted)
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(ahead) });
            host.Advance(TimeSpan.Zero);
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options);
        }
        else
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(ahead)));
            host.Advance(TimeSpan.Zero);
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(-ahead)));
        }
        host.Advance(TimeSpan.Zero);
        Stake(5000);
        host.Play((Happenings happenings) => happenings.Tell(new GotDraws(ana.Id, all)));
        GoTo(new DateTimeOffset(2026, 6, 8, 1, 0, 1, TimeSpan.Zero));
        Assert.Equal(2, host.Play((Database database) => database.Number($"SELECT count(*) FROM voucher_draws WHERE type = {(int)LotteryType.LotteryWeekly} AND winner = {ana.Id}")));
    }

    [Fact]
    public async Task A_bonus_still_waits_after_a_start_with_a_clock_that_was_a_year_ahead()
    {
        Stake(60_000);
        Buy();
        foreach (var days in (int[])[14 + 365, 14])
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(days) });
            host.Advance(TimeSpan.Zero);
        }
        ana.Dispose();
        ana = await RoomClient.Open(host, "device A");
        Assert.Equal(120, (await Take(LotteryType.LotteryDividend))!.GameTickets);
    }

    [Fact]
    public async Task A_prize_that_has_waited_for_months_is_still_there_after_a_clock_that_was_years_behind()
    {
        GoTo(new DateTimeOffset(2026, 6, 4, 1, 0, 1, TimeSpan.Zero));
        Win(LotteryType.LotteryDaily, 8);
        host.Advance(TimeSpan.FromDays(90));
        var now = host.Play((ServerClock clock) => clock.Now);
        foreach (var start in (DateTimeOffset[])[new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero), now])
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = start });
            host.Advance(TimeSpan.Zero);
        }
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT count(*) FROM voucher_draws WHERE winner = {ana.Id}")));
    }

    /// <summary>It had held the last draw then, with nobody.</summary>
    [Fact]
    public void Whoever_takes_part_on_a_day_that_a_wrong_clock_has_had_already_can_win()
    {
        var (draw, ahead) = (new DateTimeOffset(2026, 6, 22, 1, 0, 1, TimeSpan.Zero), TimeSpan.FromDays(18));
        GoTo(draw - ahead);
        foreach (var span in (TimeSpan[])[ahead, -ahead])
        {
            host.Play((ServerClock clock) => clock.Sleep(span));
            host.Advance(TimeSpan.Zero);
        }
        GoTo(draw.AddHours(-3));
        Stake(5000);
        host.Play((Happenings happenings) => happenings.Tell(new GotDraws(ana.Id, 500)));
        GoTo(draw);
        Assert.Equal(ana.Id, host.Play((Database database) => database.Number($"SELECT winner FROM voucher_draws WHERE type = {(int)LotteryType.LotteryWeekly} ORDER BY day DESC LIMIT 1")));
    }

    /// <summary>Nobody else can win, with so many more draws.</summary>
    [Fact]
    public async Task Draws_that_were_bought_are_held_also_when_the_server_was_off_for_weeks()
    {
        Stake(5000);
        host.Play((Happenings happenings) => happenings.Tell(new GotDraws(ana.Id, 500)));
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(20) });
        host.Advance(TimeSpan.Zero);
        Assert.Equal(2, host.Play((Database database) => database.Number($"SELECT count(*) FROM voucher_draws WHERE type = {(int)LotteryType.LotteryWeekly} AND winner = {ana.Id}")));
    }

    [Fact]
    public async Task A_server_that_was_off_at_the_hour_holds_the_draws_when_it_is_back_and_each_once()
    {
        var later = Options.Start!.Value.AddDays(2);
        await host.DisposeAsync();
        for (var start = 0; start < 2; start++)
        {
            host = await ServerHost.StartAsync(Options with { Start = later });
            host.Advance(TimeSpan.Zero);
            Assert.Equal(13, host.Play((Database database) => database.Number($"SELECT count(*) FROM voucher_draws WHERE type = 1 AND day = (SELECT max(day) FROM voucher_draws)")));
            if (start == 0)
                await host.DisposeAsync();
        }
    }

    [Fact]
    public void Of_old_draws_only_those_are_known_whose_winner_has_not_come_yet()
    {
        GoTo(new DateTimeOffset(2026, 6, 4, 1, 0, 1, TimeSpan.Zero));
        var first = host.Play((ServerClock clock) => clock.Today.DayNumber);
        Win(LotteryType.LotteryDaily, 8);
        host.Advance(TimeSpan.FromDays(62));
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT count(*) FROM voucher_draws WHERE day = {first}")));
    }

    [Fact]
    public async Task A_voucher_is_staked_before_diamonds_and_does_not_count_for_draws()
    {
        Assert.True(host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, new Amount(GoodsKind.Vouchers, Count: 10), Amount.Diamonds(100))));
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = HouseRooms.First });
        var now = host.Play((ServerClock clock) => clock.Milliseconds);
        host.Advance(TimeSpan.FromMilliseconds(GuessWheel.BeginOf(GuessWheel.RoundAt(now) + 1) - now + 500));
        var round = GuessWheel.RoundAt(host.Play((ServerClock clock) => clock.Milliseconds));
        var diamonds = host.Play((Purse purse) => purse.BalanceOf(ana.Id).Diamonds);
        for (var left = 0; left < 2; left++)
        {
            var reply = await ana.Ask<GuessGameBetRes>(Pck.RecreationGuessBet, new GuessGameBetReq { bureauId = round, areaId = 7, Diamond = 10, useGameTicket = true });
            Assert.Equal((0, diamonds - 10 * left), (reply.gameTickets, reply.Balance));
        }
        Assert.Equal(10, (await Ask<RespDailyLottery>("/room/lottery_daily", new ReqDailyLottery())).Consume);
    }
}
