using System.Runtime.CompilerServices;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>Stakes and prizes of the games in chat rooms, when luck is bad: each diamond is taken and paid once.</summary>
public sealed class RoomStakesTests : ServerTests
{
    const int Stake = 10, Red = 7, Black = 8, Zero = 1, Accepted = 0, Running = 1, Done = 2;

    DateTimeOffset? start;

    protected override ServerOptions Options => base.Options with { Speed = 0, Start = start ?? base.Options.Start };

    long Now => host.Play((ServerClock clock) => clock.Milliseconds);

    long DiamondsOf(int player) => host.Play((Purse purse) => purse.CountOf(player, GoodsKind.Diamonds));

    void GoTo(long time) => host.Advance(TimeSpan.FromMilliseconds(time - Now));

    async Task Restart(TimeSpan setBack = default)
    {
        start = DateTimeOffset.FromUnixTimeMilliseconds(Now) - setBack;
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
    }

    async Task<(RoomClient Player, long Room)> InOwnRoom(string device)
    {
        var player = await RoomClient.Open(host, device);
        var room = (await player.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await player.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        return (player, room);
    }

    static async Task<Code> Bet(RoomClient player, long round, int area) =>
        (Code)(await player.Ask<GuessGameBetRes>(Pck.RecreationGuessBet, new GuessGameBetReq { bureauId = round, areaId = area, Diamond = Stake })).Code;

    /// <summary>Goes to the beginning of the next round of the wheel.</summary>
    long NextRound()
    {
        var round = GuessWheel.RoundAt(Now) + 1;
        GoTo(GuessWheel.BeginOf(round));
        return round;
    }

    [Fact]
    public async Task What_the_wheel_owes_is_paid_once_when_the_server_stops_before_it()
    {
        var (ana, _) = await InOwnRoom("device A");
        var (player, before, round) = (ana.Id, DiamondsOf(ana.Id), NextRound());
        foreach (var area in (int[])[Red, Black, Zero])
            Assert.Equal(Code.Succ, await Bet(ana, round, area));
        GoTo(GuessWheel.BeginOf(round) + GuessWheel.BetTime * GuessWheel.Second);
        var told = await ana.Ask<GuessGameLotteryResultRes>(Pck.RecreationGuessLotteryResult, new GuessGameLotteryResultReq { bureauId = round });
        Assert.Equal(told.Result.Number == 0 ? 36 * Stake : 2 * Stake, told.totalWinDiamond);
        Assert.Equal(before - 3 * Stake, DiamondsOf(player));
        ana.Dispose();
        for (var time = 0; time < 2; time++)
        {
            await Restart();
            NextRound();
            Assert.Equal(before - 3 * Stake + told.totalWinDiamond, DiamondsOf(player));
        }
    }

    [Fact]
    public async Task What_two_cards_have_won_is_paid_once_when_the_server_stops_before_it()
    {
        var (ana, _) = await InOwnRoom("device A");
        // Half of the rounds bring nothing, and what a guest has at first pays for ten.
        host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, Amount.Diamonds(10_000)));
        long before, won, round;
        do
        {
            round = BingoDraw.RoundAt(Now) + 1;
            GoTo(BingoDraw.BeginOf(round) + 12 * BingoDraw.Second);
            before = DiamondsOf(ana.Id);
            Assert.Equal((int)Code.Succ, (await ana.Ask<BingoLotteryBuyCardRes>(Pck.RECREATIONBINGOBuy, new BingoLotteryBuyCardReq { bingoId = round, betDiamond = Stake })).Code);
            GoTo(BingoDraw.BeginOf(round + 1) - BingoDraw.Second);
            won = (await ana.Ask<BingoLotteryResultRes>(Pck.RECREATIONBINGOLotteryResult, new BingoLotteryResultReq { bingoId = round })).totalReward;
            Assert.Equal(before - Stake, DiamondsOf(ana.Id));
        }
        while (won == 0);
        var player = ana.Id;
        ana.Dispose();
        for (var time = 1; time <= 2; time++)
        {
            await Restart();
            GoTo(BingoDraw.BeginOf(round + time));
            Assert.Equal(before - Stake + won, DiamondsOf(player));
        }
    }

    [Fact]
    public async Task What_was_staked_while_the_clock_was_ahead_is_drawn_soon_after_a_start_with_the_right_time()
    {
        var (ana, _) = await InOwnRoom("device A");
        var (player, round) = (ana.Id, BingoDraw.RoundAt(Now) + 1);
        GoTo(BingoDraw.BeginOf(round) + 12 * BingoDraw.Second);
        Assert.Equal((int)Code.Succ, await ana.AskForCode(Pck.RECREATIONBINGOBuy, new BingoLotteryBuyCardReq { bingoId = round, betDiamond = Stake }));
        round = NextRound();
        foreach (var area in (int[])[Red, Black, Zero])
            Assert.Equal(Code.Succ, await Bet(ana, round, area));
        ana.Dispose();
        await Restart(setBack: TimeSpan.FromDays(1));
        host.Advance(TimeSpan.FromMinutes(10));
        Assert.Equal(0, host.Play((Database database) => database.Number($"SELECT (SELECT count(*) FROM guess_bets WHERE won IS NULL) + (SELECT count(*) FROM bingo_draw_cards WHERE won IS NULL)")));
        Assert.True(host.Play((Purse purse) => purse.Has(player, $"guessed number {round} in {host.Play((Rooms rooms) => rooms.OwnedBy(player)!.Id)}")));
    }

    /// <summary>Until the server is started again more than the cards of thirty rounds can be bought, and the oldest go.</summary>
    [Fact]
    public async Task What_was_won_on_a_full_disk_is_paid_as_soon_as_there_is_room()
    {
        var (ana, _) = await InOwnRoom("device A");
        using var _ = ana;
        var round = NextRound();
        foreach (var area in (int[])[Red, Black, Zero])
            Assert.Equal(Code.Succ, await Bet(ana, round, area));
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id)));
        var before = DiamondsOf(ana.Id);
        NextRound();
        Assert.Equal(before, DiamondsOf(ana.Id));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromSeconds(31));
        Assert.Contains(DiamondsOf(ana.Id) - before, (long[])[2 * Stake, 36 * Stake]);
    }

    [Fact]
    public async Task What_the_disk_has_no_room_for_has_not_happened_and_can_be_done_later()
    {
        var (ana, _) = await InOwnRoom("device A");
        using var _ = ana;
        host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, Amount.Diamonds(10_000)));
        var vote = (await ana.Ask<EnableVoteRes>(Pck.ROOMVoteEnable, new EnableVoteReq())).Uuid;
        // Small things still find room, such as what is paid.
        host.Play((Database database) =>
        {
            database.Execute($"CREATE TABLE great (text TEXT)");
            database.Execute($"CREATE TRIGGER full_play BEFORE INSERT ON kept_play BEGIN INSERT INTO great VALUES (hex(zeroblob(100000))); END");
            database.Execute($"CREATE TRIGGER full_rooms BEFORE UPDATE ON rooms BEGIN INSERT INTO great VALUES (hex(zeroblob(100000))); END");
            database.Execute($"PRAGMA max_page_count = 1");
        });
        var before = DiamondsOf(ana.Id);
        Assert.Equal((Code.Fail, false, before), (await Start(), await Upgrade(), DiamondsOf(ana.Id)));
        Assert.Equal(1, host.Play((Rooms rooms) => rooms.OwnedBy(ana.Id)!.Kind));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        Assert.Equal((Code.Succ, true), (await Start(), await Upgrade()));
        Assert.Equal(2, host.Play((Rooms rooms) => rooms.OwnedBy(ana.Id)!.Kind));

        async Task<Code> Start() => (Code)await ana.AskForCode(Pck.ROOMVoteStart, new StartVoteReq { Uuid = vote, Duration = 60 });

        async Task<bool> Upgrade() => await ana.Ask<Web.RespUpgradeRoom>("/room/upgrade", new Web.ReqUpgradeRoom { RoomType = 2 }) != null;
    }

    [Fact]
    public async Task What_goes_on_in_a_room_counts_though_the_disk_is_full()
    {
        var (ana, room) = await InOwnRoom("device A");
        using var _ = ana;
        using var ben = await RoomClient.Open(host, "device B");
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        host.Play((Rooms rooms) => rooms.GuestOf(ben.Id)!.SitDown(4));
        var vote = (await ana.Ask<EnableVoteRes>(Pck.ROOMVoteEnable, new EnableVoteReq())).Uuid;
        Assert.Equal((int)Code.Succ, await ana.AskForCode(Pck.ROOMVoteStart, new StartVoteReq { Uuid = vote, Duration = 60 }));
        var bingo = (await ana.Ask<BingoGameConfigSubmitRes>(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = new() { maxUser = 50 } })).bingoId;
        host.Play((Rooms rooms) => rooms.Find(room)!.CastleUntil = host.Play((ServerClock clock) => clock.Now.AddDays(1)));
        Assert.Equal(Accepted, await Clear(ask: 1));
        host.Play((Database database) =>
        {
            database.Execute($"CREATE TABLE great (text TEXT)");
            database.Execute($"CREATE TRIGGER full BEFORE INSERT ON kept_play BEGIN INSERT INTO great VALUES (hex(zeroblob(100000))); END");
            database.Execute($"PRAGMA max_page_count = 1");
        });
        Assert.Equal(RoomVote.FreeTickets - 1, (await ana.Ask<SendVoteFreeTicketsRes>(Pck.ROOMVoteSend, new SendVoteFreeTicketsReq { Uuid = vote, Target = ben.Id })).Remain);
        Assert.Equal((int)Code.Succ, await ben.AskForCode(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = bingo }));
        Assert.Equal((int)Code.Succ, await ben.AskForCode(Pck.RoomLogout, new LogOutReq()));
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(Running, await Clear(ask: 0));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromSeconds(31));
        Assert.Equal(Done, await Clear(ask: 0));

        async Task<int> Clear(int ask) => (await ana.Ask<Web.RespClearRoomMemberList>("/room/clear_member_list", new Web.ReqClearRoomMemberList { ReqType = ask }))!.Status;
    }

    /// <summary>The same request also changes them, so it has a number, by which it is done once.</summary>
    [Fact]
    public async Task On_a_full_disk_the_owner_still_reads_what_he_lets_others_do()
    {
        var (ana, room) = await InOwnRoom("device A");
        using var _ = ana;
        host.Play((Database database) =>
        {
            database.Execute($"CREATE TABLE great (text TEXT)");
            database.Execute($"CREATE TRIGGER full BEFORE INSERT ON answered_requests BEGIN INSERT INTO great VALUES (hex(zeroblob(100000))); END");
            database.Execute($"PRAGMA max_page_count = 1");
        });
        Assert.NotNull(await ana.Ask<Web.RespRoomMicManage>(RoomApiProtocal.RoomMicManage, new Web.ReqRoomMicManage { RoomId = room }, id: "one"));
    }

    [Fact]
    public async Task A_room_changes_while_the_disk_is_full_and_stays_so_for_the_next_server()
    {
        var (ana, room) = await InOwnRoom("device A");
        using var _ = ana;
        host.Play((Database database) =>
        {
            database.Execute($"CREATE TABLE great (text TEXT)");
            foreach (var table in (string[])["UPDATE ON rooms", "INSERT ON kept_play"])
                database.Execute(FormattableStringFactory.Create($"CREATE TRIGGER \"full {table}\" BEFORE {table} BEGIN INSERT INTO great VALUES (hex(zeroblob(100000))); END"));
            database.Execute($"PRAGMA max_page_count = 1");
        });
        Assert.Equal(Code.Fail, await Play());
        Assert.Equal((int)Code.Succ, await ana.AskForCode(Pck.RoomRoomNotice, new ChangeRoomNoticeReq { Context = "Poems at nine" }));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        Assert.Equal(Code.Succ, await Play());
        host.Advance(TimeSpan.FromSeconds(31));
        await Restart();
        Assert.Equal("Poems at nine", host.Play((Rooms rooms) => rooms.Find(room)!.Notice));

        async Task<Code> Play() => (Code)await ana.AskForCode(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = new() { maxUser = 50 } });
    }

    [Fact]
    public async Task Whoever_no_longer_runs_the_room_keeps_no_vote_from_the_others()
    {
        var (ana, room) = await InOwnRoom("device A");
        using var _ = ana;
        using var ben = await RoomClient.Open(host, "device B");
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        host.Play((Rooms rooms) => rooms.GuestOf(ben.Id)!.Role = RoomRole.Admin);
        await ben.Ask<EnableVoteRes>(Pck.ROOMVoteEnable, new EnableVoteReq());
        Assert.Equal((int)Code.VoteOwnerHased, await ana.AskForCode(Pck.ROOMVoteEnable, new EnableVoteReq()));
        host.Play((Rooms rooms) => rooms.GuestOf(ben.Id)!.Role = RoomRole.Member);
        Assert.Equal((int)Code.Succ, await ana.AskForCode(Pck.ROOMVoteEnable, new EnableVoteReq()));
    }

    /// <summary>On a real disk that is full nothing can be deleted either.</summary>
    [Fact]
    public async Task The_result_of_a_vote_is_told_though_the_disk_is_full()
    {
        var (ana, _) = await InOwnRoom("device A");
        using var _ = ana;
        var vote = (await ana.Ask<EnableVoteRes>(Pck.ROOMVoteEnable, new EnableVoteReq())).Uuid;
        Assert.Equal((int)Code.Succ, await ana.AskForCode(Pck.ROOMVoteStart, new StartVoteReq { Uuid = vote, Duration = 60 }));
        host.Play((Database database) =>
        {
            database.Execute($"CREATE TRIGGER full BEFORE DELETE ON kept_play BEGIN INSERT INTO kept_play VALUES ('', 0, hex(randomblob(9)), hex(zeroblob(100000))); END");
            host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id));
        });
        host.Advance(TimeSpan.FromSeconds(61));
        Assert.Equal(vote, (await ana.Next<NotifyEndVote>(Pck.ROOMVoteNotifyEnd)).Uuid);
        host.Play((Database database) =>
        {
            FullDisk.MakeRoom(database);
            database.Execute($"DROP TRIGGER full");
        });
        host.Advance(TimeSpan.FromSeconds(31));
        Assert.Equal(0, host.Play((Database database) => database.Number($"SELECT count(*) FROM kept_play WHERE id = {vote}")));
    }

    [Fact]
    public async Task A_round_that_comes_again_when_the_clock_is_set_back_takes_no_stakes()
    {
        var (ana, _) = await InOwnRoom("device A");
        using var _ = ana;
        var round = NextRound();
        Assert.Equal(Code.Succ, await Bet(ana, round, Red));
        var draw = BingoDraw.RoundAt(Now) + 1;
        GoTo(BingoDraw.BeginOf(draw) + 12 * BingoDraw.Second);
        Assert.Equal((int)Code.Succ, await Buy());
        GoTo(BingoDraw.BeginOf(draw + 1));

        SetBack(BingoDraw.BeginOf(draw) + 12 * BingoDraw.Second);
        host.Play((Database database) => database.Execute($"DELETE FROM bingo_draw_cards"));
        Assert.Equal((int)Code.ROOMBINGONotBetPhase, await Buy());
        SetBack(GuessWheel.BeginOf(round));
        Assert.Equal(Code.ROOMBINGONotBetPhase, await Bet(ana, round, Red));

        void SetBack(long time) => host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromMilliseconds(time - clock.Milliseconds)));

        Task<int> Buy() => ana.AskForCode(Pck.RECREATIONBINGOBuy, new BingoLotteryBuyCardReq { bingoId = draw, betDiamond = Stake });
    }

    [Fact]
    public async Task Whoever_has_bought_no_cards_looks_on_with_somebody_else()
    {
        var (ana, room) = await InOwnRoom("device A");
        GoTo(BingoDraw.BeginOf(BingoDraw.RoundAt(Now) + 1) + (BingoDraw.BallsFrom + 10) * BingoDraw.Second);
        // The house's players come to everybody.
        host.Play((Rooms rooms) => rooms.Find(room)!.Guests.Where(static guest => guest.Person.IsComputer).ToList().ForEach(rooms.Leave));
        var user = (await ana.Ask<BingoLotteryViewRes>(Pck.RECREATIONBINGOView, new BingoLotteryViewReq())).M.User;
        Assert.NotEqual(ana.Id, user.Target);
        Assert.Equal([true, true], user.Cards.Select(static card => card.IsFilled));
    }

    [Fact]
    public async Task Bought_cards_keep_their_numbers_when_the_server_is_started_again_before_the_draw()
    {
        var (ana, room) = await InOwnRoom("device A");
        var round = BingoDraw.RoundAt(Now) + 1;
        GoTo(BingoDraw.BeginOf(round) + 12 * BingoDraw.Second);
        var bought = await ana.Ask<BingoLotteryBuyCardRes>(Pck.RECREATIONBINGOBuy, new BingoLotteryBuyCardReq { bingoId = round, betDiamond = Stake });
        ana.Dispose();
        await Restart();
        using var again = await RoomClient.Open(host, "device A");
        await again.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        var user = (await again.Ask<BingoLotteryViewRes>(Pck.RECREATIONBINGOView, new BingoLotteryViewReq())).M.User;
        Assert.Equal(Stake, user.betDiamond);
        Assert.Equal(bought.Cards.Select(static card => card.Numbers), user.Cards.Select(static card => card.Numbers));
    }

    [Fact]
    public async Task The_last_diamonds_are_put_down_once()
    {
        var (ana, _) = await InOwnRoom("device A");
        host.Play((Purse purse) => purse.Take(ana.Id, Reason.RoomGame, Amount.Diamonds(purse.CountOf(ana.Id, GoodsKind.Diamonds) - Stake)));
        var round = NextRound();
        foreach (var area in (int[])[Red, Black])
            await ana.Send(Pck.RecreationGuessBet, new GuessGameBetReq { bureauId = round, areaId = area, Diamond = Stake });
        Assert.Equal([Code.Succ, Code.TradeDiamondLess], [(Code)(await ana.Next<GuessGameBetRes>(Pck.RecreationGuessBet)).Code, (Code)(await ana.Next<GuessGameBetRes>(Pck.RecreationGuessBet)).Code]);
        Assert.Equal(0, DiamondsOf(ana.Id));
        Assert.Equal(Stake, (await ana.Ask<GuessGameViewRes>(Pck.RecreationGuessView, new GuessGameViewReq())).Game.Areas.Sum(static area => area.userBetDiamond));
    }

    [Fact]
    public async Task A_bet_counts_to_the_last_moment_and_costs_nothing_after_it()
    {
        var (ana, _) = await InOwnRoom("device A");
        var (before, round) = (DiamondsOf(ana.Id), NextRound());
        var end = GuessWheel.BeginOf(round) + GuessWheel.BetTime * GuessWheel.Second;
        GoTo(end - 1);
        Assert.Equal(Code.Succ, await Bet(ana, round, Red));
        GoTo(end);
        Assert.Equal(Code.ROOMBINGONotBetPhase, await Bet(ana, round, Red));
        Assert.Equal(before - Stake, DiamondsOf(ana.Id));
        NextRound();
        before = DiamondsOf(ana.Id);
        Assert.Equal(Code.ROOMBINGONotBetPhase, await Bet(ana, round, Red));
        Assert.Equal(before, DiamondsOf(ana.Id));
    }

    [Fact]
    public async Task Whoever_leaves_gets_his_prize_and_his_bingo_goes_on_without_him()
    {
        var (ana, room) = await InOwnRoom("device A");
        using var ben = await RoomClient.Open(host, "device B");
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        Assert.Equal((int)Code.Succ, await ana.AskForCode(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = new BingoGameConfig { maxUser = 50 } }));
        var bingo = (await ben.Next<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance)).bingoId;
        Assert.Equal((int)Code.Succ, await ben.AskForCode(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = bingo }));
        var (player, before, round) = (ana.Id, DiamondsOf(ana.Id), NextRound());
        foreach (var area in (int[])[Red, Black, Zero])
            Assert.Equal(Code.Succ, await Bet(ana, round, area));
        await ana.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        ana.Dispose();
        var mine = NextRound();
        Assert.InRange(DiamondsOf(player), before - Stake, before + 33 * Stake);

        // Too few have signed up: it ends by itself, and another can be opened.
        GoTo(GuessWheel.BeginOf(mine) + RoomBingoTimes.SignUp * GuessWheel.Second);
        NotifyBingoGameSidebarEntrance over;
        do
            over = await ben.Next<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance);
        while (over.Enable);
        Assert.Equal(bingo, over.bingoId);
        Assert.Equal((int)Code.ROOMBINGOGAMENotExists, await ben.AskForCode(Pck.ROOMBINGOView, new BingoGameViewReq()));
    }
}
