using ChessGame;
using GameHall;
using GameHallV2;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer.Tests.Ranks;

/// <summary>Weeks, leagues, races and stages end by the server's clock, whoever is there, and nobody loses a prize.</summary>
public sealed class RankEndTests : ServerTests
{
    static readonly TimeSpan week = TimeSpan.FromDays(7);

    TestClient client = null!;
    DateTimeOffset now = new(2026, 6, 3, 12, 0, 0, TimeSpan.Zero);

    protected override ServerOptions Options => base.Options with { Speed = 0, Start = now };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        (client, _) = await TestClient.InHall(host, "device A");
        host.Play((Accounts accounts) => accounts.AddExperience(client.Id, 1_000));
    }

    public override async ValueTask DisposeAsync()
    {
        client.Dispose();
        await base.DisposeAsync();
    }

    void Win(long prize, int? player = null) => host.Play((Happenings happenings) =>
        happenings.Tell(new GameEnded(player ?? client.Id, new TableRequest(RoomType.Quick, TableMode.Public, 100, []), 1, true, prize)));

    async Task<int> Join()
    {
        client.Send(new SegJoinRequest { Idx = client.Id });
        Assert.Equal(GameHall.OperateResult.Success, (await client.Next<SegJoinResponse>()).Result);
        client.Send(new SegRankRequest { Idx = client.Id });
        var standings = await client.Next<SegRankResponse>();
        Assert.Equal(30, standings.rankItems.Count);
        Assert.Equal(client.Id, standings.rankItems[standings.myRank - 1].Player.Idx);
        return standings.myRank;
    }

    long Coins => host.Play((Purse purse) => purse.BalanceOf(client.Id).Coins);

    async Task<string[]> Letters() =>
        [.. (await client.Post(VornaSwaggerProtocal.MailList, new() { ["limitNum"] = 20, ["languageId"] = 1 }))["data"]!.AsArray().Select(static letter => letter!["title"]!.GetValue<string>())];

    [Fact]
    public async Task Whoever_wins_much_moves_up_with_the_prize_that_he_has_read_before()
    {
        Assert.Equal(30, await Join());
        Win(3_000_000);
        Assert.Equal(1, await Join());
        var before = Coins;
        host.Advance(week);
        client.Send(new SegSettleRetsRequest { Idx = client.Id });
        var end = Assert.Single((await client.Next<SegSettleRetsResponse>()).settleRets);
        Assert.Equal((1, 2, 1, 6000), (end.beforeSegmentId, end.afterSegmentId, end.Rank, Assert.Single(end.settleRewards).Num));
        Assert.Equal(before + 6000, Coins);
        client.Send(new SegSettleRetsRequest { Idx = client.Id });
        Assert.Empty((await client.Next<SegSettleRetsResponse>()).settleRets);
        client.Send(new CurrentSegIdRequest { Idx = client.Id });
        Assert.Equal(2, (await client.Next<CurrentSegmentIdResponse>()).currentSegId);
    }

    [Fact]
    public async Task Whoever_moves_down_gives_the_frame_of_his_league_back_and_has_his_own_again()
    {
        const int Gold = 4, Frame = 100_304;
        var own = host.Play((Wardrobe wardrobe) => wardrobe.WornBy(client.Id, GoodsKind.Frames));
        host.Play((LeagueBook leagues) => leagues.Set(client.Id, Gold, 0));
        Assert.True(host.Play((Wardrobe wardrobe) => wardrobe.Wear(client.Id, GoodsKind.Frames, Frame)));
        Assert.Equal(30, await Join());
        host.Advance(week);
        Assert.Equal(own, (await client.Next<OrnamentsResponse>()).Id);
    }

    [Fact]
    public async Task Of_three_ends_that_he_missed_he_is_told_the_last_and_the_others_come_by_letter()
    {
        for (var missed = 0; missed < 3; missed++)
        {
            await Join();
            Win(3_000_000);
            host.Advance(week);
        }
        Assert.Equal(["World ranking", "World ranking", "Your league", "Your league"], (await Letters()).Where(static title => title is "Your league" or "World ranking").Order());
        client.Send(new SegSettleRetsRequest { Idx = client.Id });
        var end = Assert.Single((await client.Next<SegSettleRetsResponse>()).settleRets);
        Assert.Equal((3, 4), (end.beforeSegmentId, end.afterSegmentId));
        client.Send(new GlobalSettleRetsRequest { Idx = client.Id });
        Assert.Equal(1, Assert.Single((await client.Next<GlobalSettleRetsResponse>()).settleRets).Rank);
    }

    [Fact]
    public async Task A_week_that_ends_while_the_server_is_off_is_settled_once_at_the_next_start()
    {
        await Join();
        Win(3_000_000);
        client.Dispose();
        for (var start = 0; start < 2; start++)
        {
            await host.DisposeAsync();
            now += 3 * week;
            host = await ServerHost.StartAsync(Options);
        }
        (client, _) = await TestClient.InHall(host, "device A");
        client.Send(new GlobalSettleRetsRequest { Idx = client.Id });
        var end = Assert.Single((await client.Next<GlobalSettleRetsResponse>()).settleRets);
        Assert.Equal((1, 3), (end.Rank, end.settleRewards.Count));
        // The frame is lent for a week, and its card says so.
        Assert.Equal(7 * 86_400, end.settleRewards.Find(static prize => prize.Type == ItemType.Prop)?.Num);
        Assert.DoesNotContain("World ranking", await Letters());
    }

    [Fact]
    public async Task A_clock_that_goes_a_day_ahead_and_back_ends_no_week_twice()
    {
        Win(3_000_000);
        client.Dispose();
        foreach (var time in (DateTimeOffset[])[now.AddDays(5), now.AddDays(4), now.AddDays(5)])
        {
            await host.DisposeAsync();
            now = time;
            host = await ServerHost.StartAsync(Options);
            // What a start finds overdue happens soon after it.
            host.Advance(TimeSpan.FromSeconds(1));
        }
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT count(*) FROM rank_ends WHERE contest = 'World'")));
        (client, _) = await TestClient.InHall(host, "device A");
    }

    /// <summary>Moves on to the next week in which something is on.</summary>
    void GoTo(Func<bool> isOn)
    {
        for (var weeks = 0; weeks < 4 && !isOn(); weeks++)
            host.Advance(week);
        Assert.True(isOn());
    }

    void GoToRace() => GoTo(() =>
    {
        client.Send(new GameRankConfigRequest());
        return client.Next<GameRankConfigResponse>().Result.gameRankConfig != null;
    });

    [Fact]
    public async Task A_stage_is_taken_once_and_what_is_left_at_the_end_comes_by_letter()
    {
        GoTo(() => host.Play((SuperStars stars) => stars.Shown?.End) > host.Play((ServerClock clock) => clock.Now));
        host.Play((Accounts accounts) => accounts.AddExperience(client.Id, 800));
        async Task<GameHall.OperateResult> Take(int stage)
        {
            client.Send(new SupernovaStageRewardRequest { Idx = client.Id, stageId = stage });
            return (await client.Next<SupernovaStageRewardResponse>()).Result;
        }
        Assert.Equal(GameHall.OperateResult.Failed, await Take(2));
        Assert.Equal(GameHall.OperateResult.Success, await Take(1));
        Assert.Equal(GameHall.OperateResult.Failed, await Take(1));
        Assert.Equal(GameHall.OperateResult.Failed, await Take(3));
        host.Advance(week);
        Assert.Equal(GameHall.OperateResult.Failed, await Take(2));
        Assert.Single(await Letters(), "Left on the stage");
        client.Send(new SupernovaStageInfoRequest { Idx = client.Id });
        Assert.Equal(2, (await client.Next<SupernovaStageInfoResponse>()).rewardedStage);

        // They are still to be seen for some days.
        var (later, _) = await TestClient.InHall(host, "device B");
        using (later)
            Assert.NotEmpty((await later.Next<SupernovaStageRewardConfigResponse>()).supernovaStageConfigs);
    }

    /// <summary>Whoever tries the future and comes back: the week is over by then, and begins anew.</summary>
    void LookAhead()
    {
        foreach (var days in (int[])[33, -33])
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
    }

    [Fact]
    public async Task What_he_reaches_on_the_stage_after_a_clock_that_was_weeks_ahead_comes_by_letter_too()
    {
        GoTo(() => host.Play((SuperStars stars) => stars.Shown?.End) > host.Play((ServerClock clock) => clock.Now));
        host.Play((Accounts accounts) => accounts.AddExperience(client.Id, 800));
        LookAhead();
        host.Play((Accounts accounts) => accounts.AddExperience(client.Id, 800));
        host.Advance(week);
        Assert.Equal(2, (await Letters()).Count(static title => title == "Left on the stage"));
    }

    [Fact]
    public async Task Whoever_is_the_first_again_after_a_clock_that_was_weeks_ahead_has_the_prize_again()
    {
        Win(3_000_000);
        LookAhead();
        var first = await End();
        Win(3_000_000);
        host.Advance(week);
        Assert.Equal([(1, 3), (1, 3)], [first, await End()]);

        async Task<(int Rank, int Prizes)> End()
        {
            client.Send(new GlobalSettleRetsRequest { Idx = client.Id });
            var end = Assert.Single((await client.Next<GlobalSettleRetsResponse>()).settleRets);
            return (end.Rank, end.settleRewards.Count);
        }
    }

    /// <summary>Some machines begin each day years behind, until the network tells them the time.</summary>
    [Theory]
    [InlineData(0, -3_000, 3_000)]
    [InlineData(7, -14, 0)]
    public async Task What_he_has_won_in_a_week_has_its_prize_once_wherever_the_clock_has_been_meanwhile(int before, int after, int then)
    {
        Leap(before);
        Win(3_000_000);
        host.Advance(week);
        Assert.Single(await Ends());
        Leap(after);
        Leap(then);
        host.Advance(week * 2);
        Assert.Empty(await Ends());

        void Leap(int days) => host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));

        async Task<List<GlobalSettleRet>> Ends()
        {
            client.Send(new GlobalSettleRetsRequest { Idx = client.Id });
            return (await client.Next<GlobalSettleRetsResponse>()).settleRets;
        }
    }

    /// <summary>The week had hardly begun, and he had won nothing in it.</summary>
    [Fact]
    public async Task Whoever_moved_down_by_a_clock_that_was_weeks_ahead_is_in_his_league_again_and_wears_its_frame()
    {
        const int Gold = 4, Frame = 100_304;
        host.Play((LeagueBook leagues) => leagues.Set(client.Id, Gold, 0));
        Assert.True(host.Play((Wardrobe wardrobe) => wardrobe.Wear(client.Id, GoodsKind.Frames, Frame)));
        Assert.Equal(30, await Join());
        Assert.Equal(Gold - 1, LeagueAfter(33));
        Assert.Equal(Gold, LeagueAfter(-33));
        Assert.Equal(Frame, host.Play((Wardrobe wardrobe) => wardrobe.WornBy(client.Id, GoodsKind.Frames)));
        // Nor does he read of it.
        client.Send(new SegSettleRetsRequest { Idx = client.Id });
        Assert.Empty((await client.Next<SegSettleRetsResponse>()).settleRets);

        // Where he really has moved down he stays, also on a machine that begins years behind.
        Assert.Equal(30, await Join());
        host.Advance(week);
        Assert.Equal([Gold - 1, Gold - 1], [LeagueAfter(-9_000), LeagueAfter(9_000)]);

        int LeagueAfter(int days)
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            return host.Play((LeagueBook leagues) => leagues.Of(client.Id).League);
        }
    }

    /// <summary>By that clock other weeks have ended since, or this one hasn't begun.</summary>
    [Theory]
    [InlineData(33)]
    [InlineData(-3_000)]
    public async Task The_first_of_last_week_is_still_told_wherever_the_clock_has_been(int days)
    {
        Win(3_000_000);
        host.Advance(week);
        Win(2_000_000);
        Leap();
        Win(1_000_000);
        Assert.Equal((client.Id, 3_000_000), await First());
        // Of this one all counts in the end.
        host.Advance(week);
        Assert.Equal((client.Id, 3_000_000), await First());

        void Leap()
        {
            foreach (var leap in (int[])[days, -days])
                host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(leap)));
        }

        async Task<(int, long)> First()
        {
            client.Send(new GlobalRankRequest { Idx = client.Id });
            return (await client.Next<GlobalRankResponseV3>()).lastHead3.Players is [var first, ..] ? (first.Idx, first.winMoney) : default;
        }
    }

    [Fact]
    public async Task Something_is_always_on()
    {
        for (var weeks = 0; weeks < 8; weeks++, host.Advance(week))
        {
            client.Send(new GameRankConfigRequest());
            var race = (await client.Next<GameRankConfigResponse>()).gameRankConfig != null;
            var charts = (await client.Post(VornaSwaggerProtocal.GetRankChartModels, []))["data"]!.AsArray();
            var time = host.Play((ServerClock clock) => clock.Seconds);
            Assert.True(race || charts.Any(chart => chart!["isLimit"]!.GetValue<bool>() && chart["showEndTimeSpan"]!.GetValue<long>() > time), $"week {weeks}");
        }
    }

    [Fact]
    public async Task A_boat_moves_with_each_point_and_another_race_begins_when_it_has_arrived()
    {
        GoToRace();
        var request = new TableRequest(RoomType.Quick, TableMode.Public, 100, []);
        client.Send(new GameRankPlayerListRequest { isAddTeam = true });
        var lanes = await client.Next<GameRankPlayerListResponse>();
        Assert.Equal(4, lanes.gameRankPlayerInfoes.Select(static lane => lane.Idx).Distinct().Count());
        var race = host.Play((LudoTables tables) => tables.RaceOf(request))!;
        Assert.Null(host.Play((LudoTables tables) => tables.RaceOf(request with { Mode = TableMode.Private })));

        // Where somebody chooses with whom he plays, few pieces of the same person count in a day, and all of the server's people.
        var hosted = host.Play((LudoTables tables) => tables.RaceOf(request with { Mode = TableMode.Vip }))!;
        var (friend, _) = await TestClient.InHall(host, "device B");
        int Counted(int captured) => Enumerable.Range(0, 10).Count(_ => host.Play((Races _) => hosted.CountsCapture(client.Id, captured)));
        Assert.Equal((4, 10), (Counted(friend.Id), Counted(ComputerPlayers.FirstId)));
        host.Advance(TimeSpan.FromDays(1));
        Assert.Equal(4, Counted(friend.Id));
        friend.Dispose();

        host.Play((Races _) => race.Score(client.Id, RaceDeed.Capture));
        Assert.Equal(5, (await client.Next<GameRankPlayerListResponse>()).gameRankPlayerInfoes.Find(lane => lane.Idx == client.Id)!.Score);
        for (var capture = 1; capture < 20; capture++)
            host.Play((Races _) => race.Score(client.Id, RaceDeed.Capture));
        var end = await client.Next<GameRankRewardResponse>();
        Assert.Equal((1, 100), (end.Rank, end.gameRankPlayerInfoes.Find(lane => lane.Idx == client.Id)!.Score));
        Assert.Contains(end.Rewards, static reward => reward.Num >= 20_000);
        client.Send(new GameRankPlayerListRequest { isAddTeam = true });
        Assert.NotEqual(lanes.teamId, (await client.Next<GameRankPlayerListResponse>()).teamId);
    }

    [Fact]
    public async Task Among_friends_no_points_fly_for_captures_that_no_longer_count()
    {
        GoToRace();
        var (friend, _) = await TestClient.InHall(host, "device B");
        using var _ = friend;
        TablePlayer Person(TestClient who) => new(who.Id, "", "", 1, false);
        var race = host.Play((LudoTables tables) => tables.RaceOf(new TableRequest(RoomType.Quick, TableMode.Vip, 100, [Person(client), Person(friend)])))!;
        bool Flies() => host.Play((Races _) => race.PointsOf(client.Id))!.integralTypes.Exists(static deed => deed.integralType == (int)RaceDeed.Capture);
        while (Flies())
            Assert.True(host.Play((Races _) => race.CountsCapture(client.Id, friend.Id)));
        Assert.False(host.Play((Races _) => race.CountsCapture(client.Id, friend.Id)));
        host.Advance(TimeSpan.FromDays(1));
        Assert.True(Flies());
    }

    [Fact]
    public async Task Whoever_never_looked_at_the_race_has_a_boat_with_his_first_shell_and_sees_none_once_it_is_too_late()
    {
        GoToRace();
        var (late, _) = await TestClient.InHall(host, "device B");
        using var _ = late;
        var table = new TableRequest(RoomType.Quick, TableMode.Vip, 100, []);
        var race = host.Play((LudoTables tables) => tables.RaceOf(table))!;
        Assert.Equal(0, host.Play((Races _) => race.PointsOf(client.Id))!.gameRankNum);
        Assert.True(host.Play((Races _) => race.CountsCapture(client.Id, late.Id)));
        host.Play((Races _) => race.Score(client.Id, RaceDeed.Thing));
        Assert.Equal(1, (await client.Next<GameRankPlayerListResponse>()).gameRankPlayerInfoes.Find(lane => lane.Idx == client.Id)!.Score);

        host.Advance(host.Play((Weeks weeks) => weeks.End - TimeSpan.FromHours(1)) - host.Play((ServerClock clock) => clock.Now));
        host.Play((Races _) => race.Score(late.Id, RaceDeed.Thing));
        foreach (var (player, takesPart) in new[] { (client, true), (late, false) })
        {
            Assert.Equal(takesPart, host.Play((Races _) => race.ThingFor(player.Id)) != null);
            Assert.Equal(takesPart, host.Play((Races _) => race.PointsOf(player.Id)) != null);
            player.Send(new GameRankConfigRequest());
            Assert.Equal(takesPart, (await player.Next<GameRankConfigResponse>()).gameRankConfig != null);
            player.Send(new ActivityPropConfigRequest());
            Assert.Equal(takesPart, (await player.Next<ActivityPropConfigResponse>()).gameModeActivityPropConfigs.Count > 0);
        }
    }

    [Fact]
    public async Task The_medals_of_a_second_race_show_what_it_pays()
    {
        GoToRace();
        var race = host.Play((LudoTables tables) => tables.RaceOf(new TableRequest(RoomType.Quick, TableMode.Public, 100, [])))!;
        async Task<List<long>> Promised()
        {
            client.Send(new GameRankConfigRequest());
            return [.. (await client.Next<GameRankConfigResponse>()).gameRankConfig!.Rewards[0].Rewards.Select(static prize => prize.Num)];
        }
        async Task<GameRankRewardResponse> Row()
        {
            client.Send(new GameRankPlayerListRequest { isAddTeam = true });
            await client.Next<GameRankPlayerListResponse>();
            for (var capture = 0; capture < 20; capture++)
                host.Play((Races _) => race.Score(client.Id, RaceDeed.Capture));
            return await client.Next<GameRankRewardResponse>();
        }

        Assert.Equal([20_000, 80, 1], await Promised());
        Assert.Equal(20_000, (await Row()).gameRankConfig!.Rewards[0].Rewards[0].Num);
        var promised = await Promised();
        Assert.Equal(promised, (await Row()).Rewards.Select(static prize => prize.Num));
    }

    [Fact]
    public async Task Whoever_stays_away_for_months_still_reads_how_his_race_has_ended()
    {
        GoToRace();
        client.Send(new GameRankPlayerListRequest { isAddTeam = true });
        await client.Next<GameRankPlayerListResponse>();
        var race = host.Play((LudoTables tables) => tables.RaceOf(new TableRequest(RoomType.Quick, TableMode.Team, 100, [])))!;
        host.Play((Races _) => race.Score(client.Id, RaceDeed.Capture));
        client.Dispose();
        host.Advance(9 * week);
        (client, _) = await TestClient.InHall(host, "device A");
        Assert.Equal(4, (await client.Next<GameRankRewardResponse>()).gameRankPlayerInfoes.Count);
    }

    /// <summary>So many prizes need more room than a page has left.</summary>
    void LetManyWin()
    {
        Win(3_000_000);
        for (var other = 0; other < 60; other++)
            Win(2_000_000, host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id));
    }

    [Fact]
    public async Task Whoever_has_reached_prizes_in_a_season_that_ends_on_a_full_disk_has_his_letter_when_there_is_room_again()
    {
        LetManyWin();
        var end = DateTimeOffset.FromUnixTimeSeconds((await client.Post(VornaSwaggerProtocal.AccountIsBuyPass, []))["data"]!["endTimeSpan"]!.GetValue<long>());
        host.Advance(end - now - TimeSpan.FromMinutes(1));
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, client.Id)));
        host.Advance(TimeSpan.FromMinutes(2));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Contains(await Letters(), static title => title.StartsWith("Season ", StringComparison.Ordinal));
    }

    [Fact]
    public async Task A_week_that_ends_on_a_full_disk_is_settled_when_there_is_room_again()
    {
        LetManyWin();
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, client.Id)));
        host.Advance(host.Play((Weeks weeks) => weeks.End) - now + TimeSpan.FromSeconds(1));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromMinutes(1));
        client.Send(new GlobalSettleRetsRequest { Idx = client.Id });
        Assert.Equal(1, Assert.Single((await client.Next<GlobalSettleRetsResponse>()).settleRets).Rank);
    }

    [Fact]
    public async Task A_boat_that_arrives_while_the_disk_is_full_holds_no_table_up_and_has_its_prize_later()
    {
        GoToRace();
        client.Send(new GameRankPlayerListRequest { isAddTeam = true });
        Assert.NotEqual(0, (await client.Next<GameRankPlayerListResponse>()).teamId);
        var race = host.Play((LudoTables tables) => tables.RaceOf(new TableRequest(RoomType.Quick, TableMode.Public, 100, [])))!;
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, client.Id)));
        for (var capture = 0; capture < 20; capture++)
            host.Play((Races _) => race.Score(client.Id, RaceDeed.Capture));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(1, (await client.Next<GameRankRewardResponse>()).Rank);
    }
}
