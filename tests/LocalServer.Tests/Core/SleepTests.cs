using ChessGame;
using Vorna.LocalServer.Ludo;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>Somebody closes his laptop on Friday evening, with the game open, and opens it on Monday: the calendar has gone on, the play hasn't.</summary>
public sealed class SleepTests : ServerTests
{
    static readonly TimeSpan weekend = TimeSpan.FromHours(60);

    protected override ServerOptions Options => base.Options with { Speed = 0, Start = new DateTimeOffset(2026, 6, 5, 20, 0, 0, TimeSpan.Zero) };

    void Sleep(TimeSpan span) => host.Play((ServerClock clock) => clock.Sleep(span));

    [Fact]
    public void What_was_due_comes_before_the_first_question_and_games_go_on()
    {
        List<string> said = [];
        host.Play((ServerClock clock) =>
        {
            clock.At(clock.Now.AddHours(50), () => said.Add("Sunday"));
            clock.At(clock.Now.AddHours(20), () => said.Add("Saturday"));
            clock.At(clock.Now.AddHours(61), () => said.Add("in an hour"));
            clock.After(TimeSpan.FromSeconds(30), () => said.Add("next throw"));
        });
        Sleep(weekend);
        host.Play((ServerClock _) => said.Add("question"));
        Assert.Equal(["Saturday", "Sunday", "question"], said);
        host.Advance(TimeSpan.FromHours(1));
        Assert.Equal(["next throw", "in an hour"], said[3..]);
    }

    [Fact]
    public void The_week_has_ended_and_lent_things_are_gone()
    {
        const int player = 1001, hours = 10;
        var week = host.Play((Weeks weeks) => weeks.Now);
        host.Play((Purse purse) => purse.Give(player, "lent", Reason.Welcome, new Amount(GoodsKind.BingoCards, 15001, For: TimeSpan.FromHours(hours))));
        Sleep(weekend);
        Assert.Equal(week + 1, host.Play((Weeks weeks) => weeks.Now));
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT count(*) FROM goods_changes WHERE player = {player} AND reason = {Reason.Ended}")));
    }

    [Fact]
    public void What_has_a_date_waits_for_it_when_the_calendar_is_put_right_by_a_moment()
    {
        var (clock, has) = (new ServerClock(), false);
        clock.At(clock.Now.AddHours(1), () => has = true);
        clock.Sleep(TimeSpan.FromSeconds(-3));
        clock.Advance(TimeSpan.FromHours(1));
        Assert.False(has);
        clock.Advance(TimeSpan.FromSeconds(3));
        Assert.True(has);
    }

    [Fact]
    public void The_season_of_the_pass_ends_though_the_calendar_was_set_back_in_it()
    {
        var player = host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
        host.Play((Happenings happenings) => happenings.Tell(new GameEnded(player, new TableRequest(RoomType.Normal, TableMode.Public, 100, [new(player, "", "", 1, false)]), 1, true, 0)));
        Sleep(TimeSpan.FromHours(-1));
        host.Advance(TimeSpan.FromDays(29));
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT is_over FROM passes WHERE player = {player}")));
    }

    /// <summary>Its end comes several times for whoever tries the future: what he reaches in between isn't lost.</summary>
    [Fact]
    public void What_is_reached_after_a_season_had_ended_too_early_comes_by_letter_too()
    {
        var player = host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
        for (var look = 0; look < 2; look++)
        {
            Play();
            Sleep(TimeSpan.FromDays(29));
            Sleep(TimeSpan.FromDays(-28));
        }
        Play();
        host.Advance(TimeSpan.FromDays(29));
        var letters = host.Play((Database database) => database.Read($"SELECT letter FROM mail WHERE player = {player} AND letter GLOB '*season*' ORDER BY id", static row => row.GetString(0)));
        // He has bought no pass, and reads of none.
        Assert.Equal(["season over", "more of season", "more of season"], letters.Select(static letter => letter[..letter.IndexOf('#')]));

        void Play()
        {
            for (var game = 0; game < 20; game++)
                host.Play((Happenings happenings) => happenings.Tell(new GameEnded(player, new TableRequest(RoomType.Normal, TableMode.Public, 100, [new(player, "", "", 1, false)]), 1, true, 0)));
        }
    }

    [Fact]
    public async Task A_score_counts_though_the_calendar_was_set_back_in_the_game()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        using var _ = ann;
        ann.Send(new MiniGame.StartMiniGameReq { gameType = MiniGames.MiniGamePlan.Blocks });
        var game = await ann.Next<MiniGame.StartMiniGameResp>();
        host.Advance(TimeSpan.FromMinutes(10));
        Sleep(TimeSpan.FromHours(-1));
        ann.Send(new MiniGame.EndMiniGameReq { gameType = game.gameType, roomId = game.roomId, Score = 12, colorNumber = 10, Sign = MiniGames.ScoreCheck.Sign(ann.Id, game.roomId, 12, game.Sign) });
        Assert.Equal(Common.ErrorCode.NoneErroe, (await ann.Next<MiniGame.EndMiniGameResp>()).Code);
    }

    /// <summary>Whoever has tried the future and comes back finds weeks that end at their time.</summary>
    [Fact]
    public void A_calendar_that_is_set_back_delays_nothing()
    {
        Sleep(TimeSpan.FromDays(365));
        var week = host.Play((Weeks weeks) => weeks.Now);
        Sleep(TimeSpan.FromDays(-3));
        host.Advance(TimeSpan.FromDays(10));
        Assert.Equal(week + 1, host.Play((Weeks weeks) => weeks.Now));
    }

    [Fact]
    public void The_week_ends_at_its_time_after_a_clock_that_was_weeks_ahead()
    {
        var week = host.Play((Weeks weeks) => weeks.Now);
        foreach (var days in (int[])[33, -33])
            Sleep(TimeSpan.FromDays(days));
        List<int> ended = [];
        for (var day = 0; day < 7; day++, host.Advance(TimeSpan.FromDays(1)))
            ended.Add(host.Play((Weeks weeks) => weeks.Now) - week);
        Assert.Equal([0, 0, 0, 1, 1, 1, 1], ended);
    }

    /// <summary>Both have begun anew once the clock was right.</summary>
    [Fact]
    public void The_best_of_a_day_and_of_a_week_that_end_twice_have_their_prizes_each_time()
    {
        const int player = 1001, days = 7;
        for (var look = 0; look < 2; look++)
        {
            host.Play((GameFunds funds) => funds.Add(Slots.SlotBookings.Game, new(Prizes: 100_000)));
            host.Play((DayWinners winners) => winners.Count(Slots.SlotBookings.Game, player, 1_000_000));
            host.Play((MiniGames.PuzzleRanks ranks) => ranks.Add(player, MiniGames.MiniGamePlan.Blocks, 1_000_000));
            Sleep(TimeSpan.FromDays(days));
            Sleep(TimeSpan.FromDays(-days));
        }
        Assert.Equal((2, 2), host.Play((Database database) => (
            database.Number($"SELECT count(*) FROM goods_changes WHERE player = {player} AND reason = {Reason.DayWinner}"),
            database.Number($"SELECT count(*) FROM mail WHERE player = {player} AND letter GLOB 'week of blocks*'"))));
    }

    async Task StartAt(DateTimeOffset time)
    {
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = time });
        host.Advance(TimeSpan.FromMinutes(5));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task What_has_ended_only_by_a_clock_that_was_ahead_is_there_again(bool isStartedAnew)
    {
        const int player = 1001, card = 15001;
        host.Play((Purse purse) => purse.Give(player, "lent", Reason.Welcome, new Amount(GoodsKind.BingoCards, card, 2, TimeSpan.FromDays(7))));
        await Leap(TimeSpan.FromDays(30));
        Assert.Equal((0, 1), (Count(), Ends()));
        await Leap(TimeSpan.Zero);
        Assert.Equal((2, 0), (Count(), Ends()));
        host.Advance(TimeSpan.FromDays(6));
        Assert.Equal((2, 0), (Count(), Ends()));
        host.Advance(TimeSpan.FromDays(1));
        Assert.Equal((0, 1), (Count(), Ends()));

        async Task Leap(TimeSpan ahead)
        {
            if (isStartedAnew)
                await StartAt(Options.Start!.Value + ahead);
            else
                Sleep(ahead > TimeSpan.Zero ? ahead : TimeSpan.FromDays(-30));
        }

        long Count() => host.Play((Purse purse) => purse.CountOf(player, GoodsKind.BingoCards, card));

        long Ends() => host.Play((Database database) => database.Number($"SELECT count(*) FROM goods_changes WHERE player = {player} AND reason = {Reason.Ended}"));
    }

    [Fact]
    public async Task Whoever_can_still_call_his_account_back_can_do_so_after_a_start_with_a_wrong_clock()
    {
        var player = host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
        host.Play((StoppedAccounts stopped) => stopped.Stop(player));
        await StartAt(Options.Start!.Value.AddDays(30));
        await StartAt(Options.Start!.Value.AddHours(1));
        Assert.NotNull(host.Play((StoppedAccounts stopped) => stopped.Since(player)));
        host.Advance(TimeSpan.FromDays(8));
        Assert.Null(host.Play((StoppedAccounts stopped) => stopped.Since(player)));
    }

    [Fact]
    public async Task Whoever_plays_alone_for_some_minutes_a_day_is_deleted_too()
    {
        var player = host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
        host.Play((StoppedAccounts stopped) => stopped.Stop(player));
        for (var day = 1; day <= StoppedAccounts.Days + 2; day++)
            await StartAt(Options.Start!.Value.AddDays(day));
        Assert.Null(host.Play((StoppedAccounts stopped) => stopped.Since(player)));
    }

    [Fact]
    public void A_deletion_that_fails_half_way_has_deleted_nothing()
    {
        var (player, friend) = host.Play((Accounts accounts) => (accounts.Create("", "", 81, 0).Id, accounts.Create("", "", 81, 0).Id));
        host.Play((Friendships friendships) => friendships.Join(player, friend));
        host.Play((StoppedAccounts stopped) => stopped.Stop(player));
        host.Play((Database database) => database.Execute($"ALTER TABLE raids RENAME TO lost"));
        host.Advance(TimeSpan.FromDays(8));
        Assert.True(host.Play((Friendships friendships) => friendships.AreFriends(friend, player)));
        Assert.NotEmpty(Vorna.Tests.WiringCheckAttribute.Take());
        host.Play((Database database) => database.Execute($"ALTER TABLE lost RENAME TO raids"));
        host.Advance(TimeSpan.FromHours(1));
        Assert.False(host.Play((Friendships friendships) => friendships.AreFriends(friend, player)));
    }

    [Fact]
    public void Whoever_has_guessed_too_often_waits_no_longer_when_the_calendar_is_set_back()
    {
        var guesses = host.Play((PasswordGuesses one) => one);
        while (host.Play((ServerClock _) => guesses.Take("here")))
        {
        }
        Sleep(TimeSpan.FromDays(-30));
        host.Advance(TimeSpan.FromMinutes(11));
        Assert.True(host.Play((ServerClock _) => guesses.IsAllowed("here")));
    }

    /// <summary>Such a date comes with an empty battery.</summary>
    [Fact]
    public async Task What_has_ended_long_ago_stays_so_at_a_start_with_a_date_from_before_he_had_it()
    {
        const int player = 1001, card = 15001;
        host.Play((Purse purse) => purse.Give(player, "lent", Reason.Welcome, new Amount(GoodsKind.BingoCards, card, 2, TimeSpan.FromDays(7))));
        host.Advance(TimeSpan.FromDays(8));
        await StartAt(Options.Start!.Value.AddYears(-6));
        Assert.Equal(0, host.Play((Purse purse) => purse.CountOf(player, GoodsKind.BingoCards, card)));
    }

    [Fact]
    public async Task What_friends_write_after_the_calendar_was_set_back_has_the_right_time_and_comes_once()
    {
        const int friend = ComputerPlayers.FirstId;
        using var ann = await RoomClient.Open(host, "device A");
        var newest = 1L;
        foreach (var days in (int[])[30, -30, 0])
        {
            Sleep(TimeSpan.FromDays(days));
            Write();
            var message = Assert.Single(await Pull(newest));
            Assert.InRange(message.Time - host.Play((ServerClock clock) => clock.Milliseconds), -60_000, 60_000);
            newest = message.Time;
        }
        // Nor is anything lost that came while the clock was behind.
        Sleep(TimeSpan.FromDays(-30));
        Write();
        Sleep(TimeSpan.FromDays(30));
        Assert.Single(await Pull(newest));
        Assert.Equal(4, (await Pull(1)).Count);

        void Write() => host.Play((PrivateMessages messages) => messages.Say(friend, ann.Id, ChatMessageType.TEXT, new ChatMessageRecord_Text { content = new MessageContent_Text { msg = "Hello" } }));

        async Task<List<PMessage>> Pull(long since) => (await ann.Ask<PullPrivateChatRes>(Pck.PCHATPullMsg, new PullPrivateChatReq { maxTime = since })).Messages;
    }
}
