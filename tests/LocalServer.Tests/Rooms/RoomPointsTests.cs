using Web;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>Who is active in rooms gets points on the next day, his club climbs, and what both count is one counter.</summary>
public sealed class RoomPointsTests : ServerTests
{
    const int Talk = 3, Lines = 4, Visit = 5, PeopleOnSeats = 52, NewMembers = 53;

    /// <summary>Whoever becomes a member has come by on that day.</summary>
    const int ForVisit = 20;

    RoomClient ana = null!;
    long own;

    /// <summary>A Wednesday.</summary>
    protected override ServerOptions Options => base.Options with { Speed = 0, Start = new DateTimeOffset(2026, 6, 3, 12, 0, 0, TimeSpan.Zero) };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        ana = await RoomClient.Open(host, "device A");
        ana.LinkPhone(host);
        own = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
    }

    public override ValueTask DisposeAsync()
    {
        ana.Dispose();
        return base.DisposeAsync();
    }

    long Points => host.Play((Purse purse) => purse.CountOf(ana.Id, GoodsKind.RoomPoints));

    static T Found<T>(T? answer) where T : class => Assert.IsType<T>(answer);

    async Task<RespMyCommunity> Stand() => Found(await ana.Ask<RespMyCommunity>("/room/my_community", new ReqMyCommunity()));

    async Task<long> Collect(CommunityPointsType type, long room = 0) =>
        Found(await ana.Ask<RespCommunityPoints>("/room/community_points", new ReqCommunityPoints { PointsType = type, RoomId = room })).Points;

    async Task<bool> CollectTask(long room, int type, int stage = 1) =>
        await ana.Ask<RespMgRoomTaskAward>("/room/mg_room_task_award", new ReqMgRoomTaskAward { RoomId = room, TaskType = type, StageId = stage }) is { Succ: true };

    async Task<MGDailyTaskProgress> TaskOf(long room, int type) =>
        Found(await ana.Ask<RespRoomPersonalTask>("/room/mg_personal_task", new ReqRoomPersonalTask { RoomId = room })).Progresses.Find(task => task.Type == type)!;

    void Do(long room, RoomDeed deed, long more) => host.Play((RoomDeeds deeds) => deeds.Add(host.Play((Rooms rooms) => rooms.Find(room)!), ana.Id, deed, more));

    void GoTo(DateTimeOffset time) => host.Advance(time - host.Play((ServerClock clock) => clock.Now));

    /// <summary>Days pass quickly while nobody is with the guests.</summary>
    Task Leave() => ana.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());

    /// <summary>A club of the house, of which she is a member.</summary>
    async Task<long> JoinClub()
    {
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = HouseRooms.First });
        Assert.Equal(1000, await ana.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq()));
        await Leave();
        return HouseRooms.First;
    }

    /// <summary>The tasks show it as done, and leaving and coming again adds nothing.</summary>
    [Fact]
    public async Task What_a_visitor_did_on_the_day_counts_once_he_is_a_member()
    {
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = HouseRooms.First });
        Assert.Equal(1000, await ana.AskForCode(Pck.RoomSayText, new SayTextReq { Text = "Hello" }));
        Assert.Equal(0, await PointsInClub());
        Assert.Equal(1000, await ana.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq()));
        Assert.Equal(ForVisit + 1, await PointsInClub());
        await ana.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq());
        Assert.Equal(ForVisit + 1, await PointsInClub());

        async Task<long> PointsInClub() => Found(await ana.Ask<RespMemberGroupInfo>("/room/member_group_info", new ReqMemberGroupInfo { roomId = HouseRooms.First })).User.Score;
    }

    [Fact]
    public async Task Whoever_rises_in_his_club_hears_it()
    {
        var club = await JoinClub();
        host.Play((ClubBook book) => book.Add(ana.Id, host.Play((Rooms rooms) => rooms.Find(club)!), 0, 0, ClubBook.PointsFor(2) - ForVisit - 1));
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = club });
        Assert.Equal(1000, await ana.AskForCode(Pck.RoomSayText, new SayTextReq { Text = "Hello" }));
        host.Advance(TimeSpan.FromSeconds(3));
        var news = await ana.Next<NotifyUserPropertyChange>(Pck.ROOMNOTICEUserProperty);
        Assert.Equal((NotifyUserPropertyChange.UserProperty.MemberLevel, 2), (news.Property, news.Value));
        await Leave();
    }

    [Fact]
    public async Task Whoever_stays_in_his_club_over_night_is_there_on_the_new_day_too()
    {
        var club = await JoinClub();
        var morning = host.Play((ServerClock clock) => clock.Today.Next.Start);
        GoTo(morning - TimeSpan.FromMinutes(1));
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = club });
        Assert.Equal(1, (await TaskOf(club, Visit)).Complete);
        GoTo(morning + TimeSpan.FromMinutes(2));
        Assert.Equal(1, (await TaskOf(club, Visit)).Complete);
        await Leave();
    }

    /// <summary>Both can be collected for some minutes after the day has ended, in any order.</summary>
    [Fact]
    public async Task A_task_that_is_collected_after_the_points_of_its_day_counts_on_the_next()
    {
        var club = await JoinClub();
        Do(club, RoomDeed.Lines, 20);
        GoTo(host.Play((ServerClock clock) => clock.Today.Next.Start) + TimeSpan.FromMinutes(2));
        Assert.Equal(0, await Collect(CommunityPointsType.PointsActive));
        Assert.True(await CollectTask(club, Lines));
        Assert.Equal(20, (await Stand()).ActiveToday);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public async Task What_her_room_earns_on_a_day_that_a_wrong_clock_had_ended_already_is_paid_too(int ahead)
    {
        const int Balloon = 80_003;
        using var ben = await RoomClient.Open(host, "device B");
        ben.LinkPhone(host);
        host.Play((Purse purse) => purse.Give(ben.Id, "test", Reason.Welcome, Amount.Diamonds(1_000_000)));
        await Give();
        foreach (var days in (int[])[ahead, -ahead])
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            await Look();
        }
        var first = Wages();
        await Give();
        for (var day = 0; day < 3; day++)
        {
            host.Advance(TimeSpan.FromDays(1));
            await Look();
        }
        Assert.True(first > 0);
        Assert.InRange(Wages(), 2 * first, long.MaxValue);

        async Task Give()
        {
            await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
            await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
            Assert.Equal(1000, await ben.AskForCode(Pck.RoomDiamondGift, new SendDiamondGiftReq { giftId = Balloon, toId = ana.Id, Number = 50 }));
            await ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
            await Leave();
        }

        async Task Look() => Found(await ana.Ask<RespRoomWageInfo>("/room/wage_info", new ReqRoomWageInfo()));

        long Wages() => host.Play((Purse purse) => purse.RecordsOf(ana.Id, GoodsKind.Coins, 99)).Where(static record => record.Reason == Reason.RoomSalary).Sum(static record => record.Count);
    }

    /// <summary>Her visits to rooms had settled it by then.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(9)]
    public async Task What_she_does_on_a_day_that_a_wrong_clock_had_ended_already_has_its_points_too(int ahead)
    {
        await Visit();
        Do(own, RoomDeed.Activity, 150 - ForVisit);
        var before = Points;
        foreach (var days in (int[])[ahead, -ahead])
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            await Collect(CommunityPointsType.PointsActive);
            await Visit();
        }
        Assert.Equal(before + 1050, Points);
        Do(own, RoomDeed.Activity, 50);
        host.Advance(TimeSpan.FromDays(1));
        Assert.Equal((350, 0), ((await Stand()).PointsToday, (await Stand()).PointsStats));
        Assert.Equal(350, await Collect(CommunityPointsType.PointsActive));
        Assert.Equal(0, await Collect(CommunityPointsType.PointsActive));
        await Visit();
        Assert.Equal(before + 1400, Points);

        async Task Visit()
        {
            await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
            await Leave();
        }
    }

    [Fact]
    public void A_club_has_the_place_that_it_reaches_in_a_week_that_a_wrong_clock_had_ended_before()
    {
        var (club, week) = (host.Play((Rooms rooms) => rooms.Find(own)!), host.Play((Weeks weeks) => weeks.Now));
        Give(1);
        foreach (var days in (int[])[33, -33])
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
        var before = PlaceOf();
        Give(10_000_000);
        host.Advance(TimeSpan.FromDays(7));
        Assert.True(before > 1);
        Assert.Equal(1, PlaceOf());

        void Give(int diamonds) => host.Play((Database database) => database.Execute($"""
            INSERT OR REPLACE INTO gift_days VALUES ({GameDay.Of(Options.Start!.Value).DayNumber}, {own}, {ana.Id}, 7, {diamonds}, 0)
            """));

        int PlaceOf() => host.Play((ClubBook book) => book.PlaceOf(club, week));
    }

    [Fact]
    public async Task What_her_room_earns_on_a_day_to_come_is_paid_at_once_when_the_clock_is_put_right()
    {
        const int Balloon = 80_003;
        using var ben = await RoomClient.Open(host, "device B");
        ben.LinkPhone(host);
        host.Play((Purse purse) => purse.Give(ben.Id, "test", Reason.Welcome, Amount.Diamonds(1_000_000)));
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(33)));
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        Assert.Equal(1000, await ben.AskForCode(Pck.RoomDiamondGift, new SendDiamondGiftReq { giftId = Balloon, toId = ana.Id, Number = 50 }));
        await ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        await Leave();
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(-33)));
        for (var look = 0; look < 2; look++)
            Found(await ana.Ask<RespRoomWageInfo>("/room/wage_info", new ReqRoomWageInfo()));
        Assert.Single(host.Play((Purse purse) => purse.RecordsOf(ana.Id, GoodsKind.Coins, 99)), static record => record.Reason == Reason.RoomSalary);
    }

    [Fact]
    public async Task An_hour_of_talk_is_worth_points_on_the_next_day_once()
    {
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        Assert.Equal(1000, await ana.AskForCode(Pck.RoomMicUp, new MicUpReq { micOrder = 7 }));
        host.Advance(TimeSpan.FromMinutes(61));
        for (var line = 0; line < 20; line++, host.Advance(TimeSpan.FromSeconds(2)))
            Assert.Equal(1000, await ana.AskForCode(Pck.RoomSayText, new SayTextReq { Text = $"line {line}" }));
        var before = Points;
        Assert.Equal(100, (await Stand()).ActiveToday);
        Assert.Equal(0, await Collect(CommunityPointsType.PointsActive));

        await Leave();
        host.Advance(TimeSpan.FromDays(1));
        // With what her guests have done for the room's tasks.
        var active = (await Stand()).ActiveYesterday;
        Assert.InRange(active, 100, 300);
        Assert.Equal((7 * active, 0), ((await Stand()).PointsToday, (await Stand()).PointsStats));
        Assert.Equal(7 * active, await Collect(CommunityPointsType.PointsActive));
        Assert.Equal(0, await Collect(CommunityPointsType.PointsActive));
        Assert.Equal((before + 7 * active, 1, 7 * active), (Points, (await Stand()).PointsStats, (await Stand()).PointsTakenToday));
        Assert.Equal(7 * active, Found(await ana.Ask<RespCommunityPointsRecord>("/room/community_points_record", new ReqCommunityPointsRecord())).Records[0].Points);
    }

    [Fact]
    public async Task What_a_window_showed_at_midnight_is_still_paid_a_second_later_but_not_a_day_later()
    {
        Do(own, RoomDeed.Activity, 150);
        GoTo(new DateTimeOffset(2026, 6, 5, 5, 0, 1, TimeSpan.Zero));
        Assert.Equal(1050, await Collect(CommunityPointsType.PointsActive));
        Assert.Equal(0, await Collect(CommunityPointsType.PointsActive));

        Do(own, RoomDeed.Activity, 150);
        GoTo(new DateTimeOffset(2026, 6, 7, 12, 0, 0, TimeSpan.Zero));
        Assert.Equal(0, await Collect(CommunityPointsType.PointsActive));
    }

    [Fact]
    public async Task What_nobody_collected_on_the_next_day_comes_with_a_visit_to_a_room()
    {
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        await Leave();
        Do(own, RoomDeed.Activity, 150 - ForVisit);
        GoTo(new DateTimeOffset(2026, 6, 4, 12, 0, 0, TimeSpan.Zero));
        Do(own, RoomDeed.Activity, 110);
        GoTo(new DateTimeOffset(2026, 6, 5, 12, 0, 0, TimeSpan.Zero));
        var before = Points;
        for (var visit = 0; visit < 2; visit++)
        {
            await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
            Assert.Equal(before + 1050, Points);
            await Leave();
        }
        Assert.Equal(770, await Collect(CommunityPointsType.PointsActive));
    }

    [Fact]
    public async Task What_a_full_disk_keeps_from_whoever_visits_a_room_comes_with_his_next_visit()
    {
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        await Leave();
        Do(own, RoomDeed.Activity, 150 - ForVisit);
        GoTo(new DateTimeOffset(2026, 6, 5, 12, 0, 0, TimeSpan.Zero));
        var before = Points;
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id)));
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        await Leave();
        host.Play((Database database) => FullDisk.MakeRoom(database));
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        Assert.Equal(before + 1050, Points);
    }

    [Fact]
    public async Task Tasks_bring_club_points_at_once_and_activity_when_they_are_collected()
    {
        var club = await JoinClub();
        Assert.Equal(MGRoomTaskAwardStatus.Unavailable, (await TaskOf(club, Lines)).Award.Status);
        Assert.False(await CollectTask(club, Lines));
        Do(club, RoomDeed.Lines, 50);
        Assert.Equal((20, MGRoomTaskAwardStatus.Available), ((await TaskOf(club, Lines)).Complete, (await TaskOf(club, Lines)).Award.Status));
        Assert.Equal(ForVisit + 20, host.Play((ClubBook book) => book.PointsOf(ana.Id, host.Play((Rooms rooms) => rooms.Find(club)!))));
        Assert.True(await CollectTask(club, Lines));
        Assert.False(await CollectTask(club, Lines));
        Assert.Equal(20, (await Stand()).ActiveToday);

        Do(club, RoomDeed.Minutes, 60);
        GoTo(new DateTimeOffset(2026, 6, 4, 5, 0, 1, TimeSpan.Zero));
        Assert.True(await CollectTask(club, Talk));
        Assert.False(await CollectTask(club, Talk));
        Assert.Equal((0, 80), ((await Stand()).ActiveToday, (await Stand()).ActiveYesterday));
    }

    [Fact]
    public async Task The_prize_of_all_is_for_members_and_waits_for_one_who_leaves_and_comes_back()
    {
        var club = await JoinClub();
        DoAll(club, RoomDeed.Minutes, 20);
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = club });
        Assert.Equal(1000, await ana.AskForCode(Pck.RoomUnjoin, new RoomMemberUnJoinReq()));
        Assert.False(await CollectTask(club, PeopleOnSeats, 3));
        Assert.Equal(1000, await ana.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq()));
        var coins = host.Play((Purse purse) => purse.BalanceOf(ana.Id).Coins);
        Assert.True(await CollectTask(club, PeopleOnSeats, 3));
        Assert.False(await CollectTask(club, PeopleOnSeats, 3));
        Assert.False(await CollectTask(club, PeopleOnSeats, 4));
        Assert.Equal(coins + 100, host.Play((Purse purse) => purse.BalanceOf(ana.Id).Coins));
    }

    /// <summary>She has collected the first of two stages, and was away for a month.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task What_nobody_collected_in_a_club_comes_by_letter_once(bool isOff)
    {
        var club = await JoinClub();
        Do(club, RoomDeed.Lines, 20);
        DoAll(club, RoomDeed.Joined, 3);
        Assert.True(await CollectTask(club, NewMembers));
        Assert.Equal(0, Letters());
        if (isOff)
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(30) });
        }
        else
        {
            GoTo(GameDay.On(2026, 6, 4).Start + ClubTasks.Grace - TimeSpan.FromSeconds(1));
            Assert.Equal(0, Letters());
            host.Advance(TimeSpan.FromDays(30));
        }
        Assert.Equal(1, Letters());
        Assert.Equal(1, host.Play((Claims claims) => claims.CountOf(ana.Id, $"club task {NewMembers}.2 2026-06-03")));
        Assert.InRange(host.Play((RoomDeeds deeds) => deeds.Of(ana.Id, RoomDeed.Activity, GameDay.On(2026, 6, 3), GameDay.On(2026, 6, 3))), 10 + 20 + 20, 200);
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(31) });
        Assert.Equal(1, Letters());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Only_whoever_belonged_to_a_club_on_that_day_gets_what_it_brought(bool leaves)
    {
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = HouseRooms.First });
        DoAll(HouseRooms.First, RoomDeed.Joined, 10);
        if (leaves)
            Assert.Equal(1000, await ana.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq()));
        GoTo(GameDay.On(2026, 6, 4).Start + ClubTasks.Grace + TimeSpan.FromSeconds(1));
        Assert.Equal(1000, await ana.AskForCode(leaves ? Pck.RoomUnjoin : Pck.RoomJoin, leaves ? new RoomMemberUnJoinReq() : new RoomMemberJoinReq()));
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = GameDay.On(2026, 6, 4).Start.AddHours(1) });
        Assert.Equal(leaves ? 1 : 0, Letters());
    }

    [Fact]
    public async Task Whoever_joined_while_the_clock_was_weeks_ahead_is_a_member_like_any_other()
    {
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(33)));
        await JoinClub();
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(-33)));
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = HouseRooms.First });
        await Leave();
        DoAll(HouseRooms.First, RoomDeed.Joined, 10);
        GoTo(GameDay.On(2026, 6, 4).Start + ClubTasks.Grace + TimeSpan.FromSeconds(1));
        Assert.Equal(1, Letters());
    }

    int Letters() => (int)host.Play((Database database) => database.Number($"SELECT count(*) FROM mail WHERE player = {ana.Id} AND letter GLOB 'tasks of a club*'"));

    void DoAll(long club, RoomDeed deed, int people) =>
        host.Play((RoomDeeds deeds) => Enumerable.Range(1, people).ToList().ForEach(person => deeds.Add(host.Play((Rooms rooms) => rooms.Find(club)!), ComputerPlayers.FirstId + person, deed)));

    [Fact]
    public async Task Whoever_leaves_a_club_and_comes_back_is_no_new_member()
    {
        var club = await JoinClub();
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = club });
        for (var time = 0; time < 3; time++)
        {
            Assert.Equal(1000, await ana.AskForCode(Pck.RoomUnjoin, new RoomMemberUnJoinReq()));
            Assert.Equal(1000, await ana.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq()));
        }
        var (room, today) = (host.Play((Rooms rooms) => rooms.Find(club)!), host.Play((ServerClock clock) => clock.Today));
        Assert.Equal(1, host.Play((RoomDeeds deeds) => deeds.Of(room, ana.Id, RoomDeed.Joined, today)));
    }

    [Fact]
    public async Task Members_share_what_their_club_got_for_its_week()
    {
        var club = await JoinClub();
        Do(club, RoomDeed.Minutes, 60);
        Do(club, RoomDeed.Diamonds, 100);
        GoTo(new DateTimeOffset(2026, 6, 9, 12, 0, 0, TimeSpan.Zero));
        var told = Found(await ana.Ask<RespCommunityMgInfo>("/room/community_mg_info", new ReqCommunityMgInfo { RoomId = club }));
        Assert.True(told.Available);
        Assert.InRange(told.PointsInfo.Points, 1, 40_000);
        Assert.Equal(told.PointsInfo.Points, await Collect(CommunityPointsType.MgRank, club));
        Assert.Equal(0, await Collect(CommunityPointsType.MgRank, club));
        Assert.False(Found(await ana.Ask<RespCommunityMgInfo>("/room/community_mg_info", new ReqCommunityMgInfo { RoomId = club })).Available);
        var week = Assert.Single(Found(await ana.Ask<RespRoomMGEvents>("/room/mg_room_events", new ReqRoomMGEvents { RoomId = club })).Events);
        var members = Found(await ana.Ask<RespRoomMGEventDetail>("/room/mg_room_event_detail", new ReqRoomMGEventDetail { RoomId = club, Id = week.Id })).Rankings;
        Assert.Equal(told.PointsInfo.MemberRank, Assert.Single(members, place => place.Member.UserId == ana.Id).Ranking);
    }

    [Fact]
    public async Task Whoever_came_later_to_the_points_of_another_member_reads_the_place_after_him()
    {
        const int Other = ComputerPlayers.FirstId;
        var (club, week) = (host.Play((Rooms rooms) => rooms.Find(own)!), host.Play((Weeks weeks) => weeks.Now));
        host.Play((ClubBook book) => book.Add(Other, club, week, 0, 50));
        host.Advance(TimeSpan.FromSeconds(1));
        host.Play((ClubBook book) => book.Add(ana.Id, club, week, 0, 50));
        var told = Found(await ana.Ask<RespMGMemberRanking>("/room/m_g_member_ranking", new ReqMGMemberRanking { roomId = own }));
        Assert.Equal([(Other, 1), (ana.Id, 2)], told.Rankings.Select(static place => (place.Member.UserId, place.Ranking)));
        Assert.Equal(2, told.myRanking.Ranking);
    }

    [Fact]
    public async Task After_a_month_everything_begins_anew_and_the_level_stays()
    {
        var club = await JoinClub();
        for (var day = 0; day < 30; day++, host.Advance(TimeSpan.FromDays(1)))
        {
            Do(club, RoomDeed.Minutes, 60);
            Assert.True(await CollectTask(club, Talk));
            Assert.False(await CollectTask(club, Talk));
        }
        var info = Found(await ana.Ask<RespMemberGroupInfo>("/room/member_group_info", new ReqMemberGroupInfo { roomId = club }));
        Assert.Equal(ClubBook.LevelFor(info.User.Score), info.User.Level);
        // On the first day she was there, and has her part of what all have done.
        Assert.InRange(info.User.Score - ForVisit - 30 * 60, 0, 200);
        Assert.Equal(Enumerable.Range(2, info.User.Level - 1), info.User.levelNotices);
        await ana.Ask<RespMGNoticedLevelUp>("/room/m_g_noticed_level_up", new ReqMGNoticedLevelUp { roomId = club, noticedLevel = info.User.Level });
        Assert.Empty(Found(await ana.Ask<RespMemberGroupInfo>("/room/member_group_info", new ReqMemberGroupInfo { roomId = club })).User.levelNotices ?? []);
        Assert.Equal(0, (await TaskOf(club, Talk)).Complete);
        Assert.InRange(Found(await ana.Ask<RespMGMemberRanking>("/room/m_g_member_ranking", new ReqMGMemberRanking { roomId = club })).Rankings.Count, 1, 100);
    }
}
