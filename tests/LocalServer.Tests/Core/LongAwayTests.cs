using System.Text.Json.Nodes;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer.Tests;

/// <summary>Somebody comes back after weeks, or his computer has lost its sense of time: what is his is still there.</summary>
public sealed class LongAwayTests : ServerTests
{
    const int Spare = 50_000;

    TestClient client = null!;

    protected override ServerOptions Options => base.Options with { Speed = 0, Start = new DateTimeOffset(2026, 6, 3, 12, 0, 0, TimeSpan.Zero) };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        (client, _) = await TestClient.InHall(host, "device A");
        Assert.True(host.Play((Purse purse) => purse.Give(client.Id, "test", Reason.Welcome, Amount.Diamonds(Spare))));
    }

    public override async ValueTask DisposeAsync()
    {
        client.Dispose();
        await base.DisposeAsync();
    }

    Task ComeBackAfter(TimeSpan pause) => ComeBackAfter(() => host.Advance(pause));

    async Task ComeBackAfter(Action pause)
    {
        client.Dispose();
        while (host.Play((OnlinePlayers online) => online.Has(client.Id)))
            await Task.Delay(5, TestContext.Current.CancellationToken);
        pause();
        (client, _) = await TestClient.InHall(host, "device A");
    }

    long CountOf(GoodsKind kind) => host.Play((Purse purse) => purse.CountOf(client.Id, kind));

    [Fact]
    public async Task A_castle_costs_nothing_while_its_owner_is_away()
    {
        host.Play((Rooms rooms) =>
        {
            var room = rooms.Open(client.Id, "Castle", "", 1);
            (room.Kind, room.CastleUntil, room.CastleRenews) = (4, Options.Start!.Value.AddDays(30), true);
        });
        await ComeBackAfter(TimeSpan.FromDays(200));
        Assert.Equal(5, host.Play((RoomKinds kinds) => kinds.TypeOf(host.Play((Rooms rooms) => rooms.OwnedBy(client.Id)!))));
        Assert.Equal(-2000, host.Play((Purse purse) => purse.RecordsOf(client.Id, GoodsKind.Diamonds, 99)).Where(static record => record.Reason == Reason.RoomKind).Sum(static record => record.Count));
    }

    void Subscribe()
    {
        var product = host.Play((Products products) => products.Find(host.Play((Vips vips) => vips.Levels[1].Product))!);
        host.Play((Receipts receipts) => receipts.Grant(receipts.Write(client.Id, "first", "", product, TimeSpan.Zero), new Sale(client.Id, product, new GoogleOrderValidateV2ParamModel(), null)));
    }

    /// <summary>How often he has paid, and what he has.</summary>
    (long Paid, int Level) Vip => (host.Play((Database database) => database.Number($"SELECT count(*) FROM receipts WHERE player = {client.Id}")), host.Play((Vips vips) => vips.LevelOf(client.Id)));

    /// <summary>It found that the month was over, and could tell nobody any more.</summary>
    [Fact]
    public async Task VIP_goes_on_when_its_owner_comes_back_though_a_server_was_killed_at_its_start()
    {
        Subscribe();
        for (var day = 40; day < 42; day++)
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(day) });
        }
        client.Dispose();
        (client, _) = await TestClient.InHall(host, "device A");
        Assert.Equal((2, 1), Vip);
    }

    /// <summary>His computer has stood so long without power that its clock begins anew, until it hears the time.</summary>
    [Fact]
    public async Task VIP_goes_on_when_its_owner_comes_back_though_the_clock_is_years_behind_at_first()
    {
        Subscribe();
        client.Dispose();
        var (now, first) = (Options.Start!.Value.AddDays(40), new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero));
        foreach (var start in (DateTimeOffset[])[now, first])
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = start });
            host.Advance(TimeSpan.FromSeconds(1));
        }
        (client, _) = await TestClient.InHall(host, "device A");
        host.Play((ServerClock clock) => clock.Sleep(now - first));
        host.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal((2, 1), Vip);
    }

    /// <summary>By that clock he had neither.</summary>
    [Theory]
    [InlineData(GoodsKind.Frames, 100_101)]
    [InlineData(GoodsKind.Dice, 10_011)]
    public async Task What_comes_with_VIP_or_a_royal_level_is_still_worn_after_a_start_with_a_clock_that_was_years_behind(GoodsKind kind, int id)
    {
        Subscribe();
        Assert.True(host.Play((Purse purse) => purse.Give(client.Id, "riches", Reason.Bought, new Amount(GoodsKind.Riches, Count: 200_000))));
        Assert.True(host.Play((Wardrobe wardrobe) => wardrobe.Wear(client.Id, kind, id)));
        client.Dispose();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(32) });
        host.Advance(TimeSpan.FromSeconds(1));
        await StartYearsBehind(Options.Start!.Value.AddDays(32));
        Assert.Equal(id, host.Play((Wardrobe wardrobe) => wardrobe.WornBy(client.Id, kind)));
    }

    /// <summary>His month is over by the right time as well when he comes.</summary>
    [Fact]
    public async Task VIP_goes_on_when_its_owner_comes_back_though_it_has_ended_by_a_clock_that_was_months_ahead()
    {
        Subscribe();
        client.Dispose();
        foreach (var day in (int[])[100, 40])
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(day) });
            host.Advance(TimeSpan.FromSeconds(1));
        }
        (client, _) = await TestClient.InHall(host, "device A");
        Assert.Equal((2, 1), Vip);
    }

    [Fact]
    public async Task A_castle_that_has_renewed_itself_does_not_outlast_the_frame_that_came_with_it()
    {
        var room = host.Play((Rooms rooms) => rooms.Open(client.Id, "Castle", "", 1));
        host.Play((RoomBook book) => book.KeepKind(room, 4, Options.Start, castleRenews: true));
        client.Dispose();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Speed = 100, Start = Options.Start!.Value.AddDays(1) });
        (client, _) = await TestClient.InHall(host, "device A");
        Assert.True(host.Play((Purse purse) => purse.Find(client.Id, GoodsKind.Frames, 100_021))!.Until >= host.Play((Rooms rooms) => rooms.OwnedBy(client.Id))!.CastleUntil);
    }

    [Fact]
    public async Task The_frame_of_a_castle_that_renews_itself_when_he_comes_is_still_round_his_head()
    {
        const int Dragon = 100_021;
        var room = host.Play((Rooms rooms) => rooms.Open(client.Id, "Castle", "", 1));
        host.Play((RoomBook book) => book.KeepKind(room, 4, Options.Start, castleRenews: true));
        await ComeBackAfter(TimeSpan.FromDays(1));
        Assert.True(host.Play((Wardrobe wardrobe) => wardrobe.Wear(client.Id, GoodsKind.Frames, Dragon)));
        await ComeBackAfter(TimeSpan.FromDays(31));
        Assert.Equal(Dragon, host.Play((Wardrobe wardrobe) => wardrobe.WornBy(client.Id, GoodsKind.Frames)));
    }

    [Fact]
    public async Task What_lies_in_a_letter_comes_before_the_letter_ends()
    {
        var before = CountOf(GoodsKind.Coins);
        var letter = Assert.Single(await Letters());
        Assert.NotEmpty(letter!["attachmentList"]!.AsArray());
        await ComeBackAfter(TimeSpan.FromDays(200));
        Assert.True(CountOf(GoodsKind.Coins) > before);
        letter = (await Letters()).First(other => other!["id"]!.GetValue<int>() == letter["id"]!.GetValue<int>());
        Assert.True(letter!["isGet"]!.GetValue<bool>());
        Assert.Contains("yours already", letter["content"]!.GetValue<string>());
    }

    async Task<JsonArray> Letters() => (await client.Post(VornaSwaggerProtocal.MailList, new() { ["limitNum"] = 20, ["languageId"] = 1 }))["data"]!.AsArray();

    [Fact]
    public async Task What_three_gifts_bring_together_comes_by_letter_when_their_calendar_is_over()
    {
        for (var day = 0; day < 3; day++, host.Advance(TimeSpan.FromDays(1)))
            Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.SignInRecordAdd, new() { ["signInTimeSpan"] = host.Play((ServerClock clock) => clock.Seconds) })));
        Assert.DoesNotContain(await Letters(), IsOfCalendar);
        host.Advance(TimeSpan.FromDays(14));
        for (var look = 0; look < 2; look++)
            Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.AccountSignInTimeInfoV2, [])));
        Assert.Equal(1000, Assert.Single((await Letters()).Single(IsOfCalendar)!["attachmentList"]!.AsArray())!["count"]!.GetValue<int>());

        static bool IsOfCalendar(JsonNode? letter) => letter!["title"]!.GetValue<string>() == "Your calendar of gifts";
    }

    [Fact]
    public async Task A_clock_that_was_a_year_ahead_keeps_no_chest_shut()
    {
        var ahead = host.Play((ServerClock clock) => clock.Seconds) + 365 * 86_400;
        host.Play((Database database) => database.Execute($"INSERT INTO shop_claims VALUES ({client.Id}, 'coin chest', 1, {ahead * 1000})"));
        host.Play((Database database) => database.Execute($"""
            INSERT INTO won_chests (player, type, place, choice, seconds, start, end) VALUES ({client.Id}, 1, 1, 0, 60, {ahead}, {ahead + 60})
            """));
        Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.DayRewardAdd, [])));
        await ComeBackAfter(TimeSpan.FromMinutes(1));
        host.Advance(TimeSpan.FromMinutes(2));
        var chest = host.Play((Database database) => database.Number($"SELECT id FROM won_chests"));
        Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.SkinChestOpened, new() { ["skinChestId"] = chest })));
    }

    /// <summary>He tries what a year brings, and comes back: to gifts of a pack that he has paid, into a room, to a name for his club, to chests, another week card and letters.</summary>
    [Fact]
    public async Task Whoever_has_set_his_clock_a_year_ahead_and_back_does_not_wait_for_that_year()
    {
        var year = TimeSpan.FromDays(365);
        var room = host.Play((Rooms rooms) => rooms.Open(client.Id + 1, "Club", "", 1));
        host.Play((ServerClock clock) => clock.Sleep(year));
        foreach (var (offer, count) in ((string, int)[])[("welcome pack 1", 1), ("week card", 1), ("week card days", 7)])
            host.Play((Claims claims) => claims.Add(client.Id, offer, count));
        host.Play((RoomBook book) => book.SendOut(client.Id, room));
        host.Play((ServerClock clock) => room.ClubNamed = clock.Now);
        host.Play((Database database) => database.Execute(
            $"INSERT INTO won_chests (player, type, place, choice, seconds, opened) VALUES ({client.Id}, 1, 1, 0, 60, {Options.Start!.Value.Add(year).ToUnixTimeSeconds()})"));
        await ComeBackAfter(TimeSpan.Zero);
        host.Play((ServerClock clock) => clock.Sleep(-year));

        var pack = Code(await client.Post(VornaSwaggerProtocal.AccountSigninGiftPackReceived, new() { ["packId"] = 1, ["dayNum"] = 2 }));
        var (mayEnter, mayName) = (host.Play((RoomBook book) => book.MayEnter(client.Id, room)), host.Play((ServerClock clock) => OwnRooms.MayNameClub(room, clock.Now)));
        var chests = (await client.Post(VornaSwaggerProtocal.SkinChestWeeklyV2, []))["data"]!["openedNum"]!.GetValue<int>();
        var endOfCard = (await client.Post(VornaSwaggerProtocal.AccountWeekcard, []))["data"]!["infoModel"]!["endTimeSpan"]!.GetValue<long>();
        var letters = (await Letters()).Count;
        await ComeBackAfter(TimeSpan.FromDays(3));
        Assert.Equal((200, true, true, 0, 0, 1), (pack, mayEnter, mayName, chests, endOfCard, (await Letters()).Count - letters));
    }

    [Fact]
    public async Task The_gift_of_a_week_card_that_came_on_a_day_too_early_is_not_offered_again_on_that_day()
    {
        host.Play((Claims claims) => claims.Add(client.Id, "week card"));
        foreach (var days in (int[])[1, -1])
        {
            await ComeBackAfter(() => host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days))));
            Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.WeekcardRewardReceived, [])));
        }
        foreach (var isCollected in (bool[])[true, false])
        {
            await ComeBackAfter(TimeSpan.FromDays(1));
            Assert.Equal(isCollected, (await client.Post(VornaSwaggerProtocal.AccountWeekcard, []))["data"]!["infoModel"]!["isReceived"]!.GetValue<bool>());
        }
    }

    [Fact]
    public async Task Whoever_has_given_gifts_keeps_his_place_after_a_start_with_a_clock_that_was_a_year_ahead()
    {
        host.Play((Database database) => database.Execute($"INSERT INTO gift_days VALUES ({GameDay.Of(Options.Start!.Value).DayNumber}, 1, {client.Id}, 7, 500, 0)"));
        foreach (var days in (int[])[365, 0])
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(days) });
            host.Advance(TimeSpan.Zero);
        }
        Assert.Contains(host.Play((GiftBook book) => book.Since(host.Play((ServerClock clock) => clock.Today.Month)).ToArray()), gift => gift.Giver == client.Id);
    }

    /// <summary>The week was over by a wrong clock, and went on.</summary>
    [Fact]
    public async Task A_week_of_chests_that_ends_twice_brings_what_he_has_reached_each_time()
    {
        OpenChests();
        foreach (var ahead in (int[])[15, 0])
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(ahead) });
            host.Advance(TimeSpan.Zero);
        }
        OpenChests();
        host.Advance(TimeSpan.FromDays(7));
        Assert.Equal(2, LettersNamed("week of chests*"));

        void OpenChests() => host.Play((Database database) =>
        {
            for (var place = 1; place <= 3; place++)
                database.Execute($"INSERT INTO won_chests (player, type, place, choice, seconds, opened) VALUES ({client.Id}, 1, {place}, 0, 60, {Options.Start!.Value.ToUnixTimeSeconds()})");
        });
    }

    [Fact]
    public async Task Tasks_of_a_day_that_comes_twice_bring_their_coins_each_time()
    {
        const int done = 1;
        foreach (var days in (int[])[3, -3, 1])
        {
            host.Play((Database database) => database.Execute($"UPDATE daily_tasks SET state = {done} WHERE player = {client.Id}"));
            await ComeBackAfter(() => host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days))));
        }
        Assert.Equal(2, LettersNamed("tasks of a day*"));
    }

    [Fact]
    public void A_clock_that_was_a_year_ahead_or_behind_neither_takes_play_money_nor_brings_any()
    {
        var now = host.Play((ServerClock clock) => clock.Milliseconds);
        int Money() => host.Play((Receipts receipts) => receipts.MoneyOf(client.Id));
        var before = Money();
        foreach (var years in (int[])[1, -1])
        {
            host.Play((Database database) => database.Execute($"INSERT INTO play_money VALUES ({client.Id}, {years}, 100, {now + years * 365 * 86_400_000L})"));
            Assert.Equal(before += 100, Money());
        }
    }

    /// <summary>The battery of his computer's clock is empty, and the right time comes from the net only when he has played already.</summary>
    [Fact]
    public async Task A_clock_that_was_years_behind_at_the_start_keeps_no_prizes_of_a_season()
    {
        var right = Options.Start!.Value.AddHours(1);
        PlayGame();
        client.Dispose();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = new DateTimeOffset(2020, 1, 1, 0, 1, 0, TimeSpan.Zero) });
        (client, _) = await TestClient.InHall(host, "device A");
        Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.AccountGoldPassDetail, [])));
        PlayGame();
        host.Play((ServerClock clock) => clock.Sleep(right - clock.Now));
        host.Advance(TimeSpan.FromDays(28));
        Assert.Contains(await Letters(), static letter => letter!["title"]!.GetValue<string>().StartsWith("Season "));

        void PlayGame() => host.Play((Happenings happenings) => happenings.Tell(
            new GameEnded(client.Id, new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, [new(client.Id, "Ann", "", 1, false), new(900_000_001, "Computer", "", 5, true)]), 1, HasWon: true, 180)));
    }

    async Task StartYearsBehind(DateTimeOffset right)
    {
        client.Dispose();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = new DateTimeOffset(2000, 1, 1, 0, 1, 0, TimeSpan.Zero) });
        (client, _) = await TestClient.InHall(host, "device A");
        await ComeBackAfter(() => host.Play((ServerClock clock) => clock.Sleep(right - clock.Now)));
    }

    long LettersNamed(string name) => host.Play((Database database) => database.Number($"SELECT count(*) FROM mail WHERE player = {client.Id} AND letter GLOB {name}"));

    [Fact]
    public async Task A_clock_that_was_years_behind_at_the_start_makes_nobody_a_legend_for_all_those_years()
    {
        host.Play((LeagueBook leagues) => leagues.Set(client.Id, Crowd.Leagues, stars: 1000));
        await StartYearsBehind(Options.Start!.Value.AddHours(1));
        Assert.InRange(LettersNamed("Legends*"), 1, 10);
    }

    [Fact]
    public async Task Nobody_is_welcomed_back_from_the_years_by_which_his_clock_was_behind()
    {
        await StartYearsBehind(Options.Start!.Value.AddHours(1));
        Assert.Equal(0, LettersNamed("back after*"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_clock_that_was_years_behind_at_the_start_takes_no_day_from_a_calendar_of_gifts(bool isHereWhenItIsPutRight)
    {
        for (var day = 0; day < 3; day++, host.Advance(TimeSpan.FromDays(1)))
            Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.SignInRecordAdd, new() { ["signInTimeSpan"] = host.Play((ServerClock clock) => clock.Seconds) })));
        client.Dispose();
        var right = host.Play((ServerClock clock) => clock.Now);
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = new DateTimeOffset(2020, 1, 1, 0, 1, 0, TimeSpan.Zero) });
        (client, _) = await TestClient.InHall(host, "device A");
        Assert.Equal(0, await Taken());
        if (isHereWhenItIsPutRight)
            PutRight();
        else
            await ComeBackAfter(PutRight);
        Assert.Equal(3, await Taken());

        void PutRight() => host.Play((ServerClock clock) => clock.Sleep(right - clock.Now));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_clock_that_was_a_month_ahead_takes_no_day_from_a_calendar_of_gifts(bool isHereMeanwhile)
    {
        var month = TimeSpan.FromDays(30);
        for (var day = 0; day < 2; day++, host.Advance(TimeSpan.FromDays(1)))
            Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.SignInRecordAdd, new() { ["signInTimeSpan"] = host.Play((ServerClock clock) => clock.Seconds) })));
        if (isHereMeanwhile)
            host.Play((ServerClock clock) => clock.Sleep(month));
        else
            await ComeBackAfter(() => host.Play((ServerClock clock) => clock.Sleep(month)));
        Assert.Equal(0, await Taken());
        host.Play((ServerClock clock) => clock.Sleep(-month));
        Assert.Equal(2, await Taken());
    }

    async Task<int> Taken() => (await client.Post(VornaSwaggerProtocal.AccountSignInTimeInfoV2, []))["data"]!["rewardInfos"]!.AsArray().Count(static day => day!["isSignIn"]!.GetValue<bool>());

    [Fact]
    public async Task Paid_draws_wait_for_the_next_season()
    {
        host.Play((Claims claims) => claims.Add(client.Id, "lucky draws", 3));
        var seasons = 0;
        for (var (week, wasOpen) = (0, false); week < 8; week++)
        {
            var wheel = (await client.Post(VornaSwaggerProtocal.AccountLuckydrawActivity, []))["data"];
            if (wheel != null && !wasOpen)
            {
                seasons++;
                Assert.Equal(4 - seasons, wheel["drawNum"]!.GetValue<int>());
                Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.LuckydrawActivityDraw, [])));
            }
            wasOpen = wheel != null;
            host.Advance(TimeSpan.FromDays(7));
            if (seasons == 3)
                return;
        }
        Assert.Fail("the wheel should have come back");
    }

    [Fact]
    public async Task After_a_lent_frame_ones_own_comes_back()
    {
        const int own = 100_002, lent = 100_014;
        Assert.True(host.Play((Purse purse) => purse.Give(client.Id, "own", Reason.Welcome, new Amount(GoodsKind.Frames, own))));
        Assert.True(host.Play((Purse purse) => purse.Give(client.Id, "lent", Reason.Welcome, new Amount(GoodsKind.Frames, lent, For: TimeSpan.FromDays(3)))));
        foreach (var frame in (int[])[own, lent])
            Assert.True(host.Play((Wardrobe wardrobe) => wardrobe.Wear(client.Id, GoodsKind.Frames, frame)));
        host.Advance(TimeSpan.FromDays(4));
        Assert.Equal(own, host.Play((Wardrobe wardrobe) => wardrobe.WornBy(client.Id, GoodsKind.Frames)));
        Assert.Equal((2, own), await client.Next<GameHall.OrnamentsResponse>() is var told ? (told.Op, told.Id) : default);
    }

    [Theory]
    [InlineData(GoodsKind.Vip, 100_101, 100_102)]
    [InlineData(GoodsKind.Riches, 100_201)]
    public async Task After_the_frames_of_a_level_ones_own_comes_back(GoodsKind level, params int[] frames)
    {
        const int own = 100_002;
        Assert.True(host.Play((Purse purse) => purse.Give(client.Id, "own", Reason.Welcome, new Amount(GoodsKind.Frames, own))));
        Assert.True(host.Play((Purse purse) => purse.Give(client.Id, "level", Reason.Welcome,
            level == GoodsKind.Vip ? new Amount(level, 2, For: TimeSpan.FromDays(3)) : new Amount(level, Count: 10_000))));
        foreach (var frame in frames.Prepend(own))
            Assert.True(host.Play((Wardrobe wardrobe) => wardrobe.Wear(client.Id, GoodsKind.Frames, frame)));
        await ComeBackAfter(TimeSpan.FromDays(62));
        Assert.Equal(own, host.Play((Wardrobe wardrobe) => wardrobe.WornBy(client.Id, GoodsKind.Frames)));
    }

    [Fact]
    public async Task Whoever_plays_into_a_month_in_which_his_royal_level_falls_has_his_own_frame_again_at_once()
    {
        const int own = 100_002, royal = 100_201;
        Assert.True(host.Play((Purse purse) => purse.Give(client.Id, "own", Reason.Welcome, new Amount(GoodsKind.Frames, own), new Amount(GoodsKind.Riches, Count: 10_000))));
        foreach (var frame in (int[])[own, royal])
            Assert.True(host.Play((Wardrobe wardrobe) => wardrobe.Wear(client.Id, GoodsKind.Frames, frame)));
        host.Advance(TimeSpan.FromDays(62));
        Assert.Equal(own, host.Play((Wardrobe wardrobe) => wardrobe.WornBy(client.Id, GoodsKind.Frames)));
        Assert.Equal(own, (await client.Next<GameHall.OrnamentsResponse>()).Id);
    }

    [Fact]
    public void Whoever_renews_his_vip_goes_on_wearing_its_frame()
    {
        const int own = 100_002, frame = 100_101;
        Assert.True(host.Play((Purse purse) => purse.Give(client.Id, "own", Reason.Welcome, new Amount(GoodsKind.Frames, own), new Amount(GoodsKind.Vip, 1, For: TimeSpan.FromDays(3)))));
        host.Play((Claims claims) => claims.Add(client.Id, "vip renews"));
        foreach (var other in (int[])[own, frame])
            Assert.True(host.Play((Wardrobe wardrobe) => wardrobe.Wear(client.Id, GoodsKind.Frames, other)));
        host.Advance(TimeSpan.FromDays(4));
        Assert.Equal(frame, host.Play((Wardrobe wardrobe) => wardrobe.WornBy(client.Id, GoodsKind.Frames)));
    }

    static int Code(JsonNode reply) => reply["resultCode"]!.GetValue<int>();
}
