using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

public sealed class HostedTableTests : TwoPlayersTests
{
    const int List = 0, Create = 1, Join = 3, Leave = 4, SendAway = 5, Start = 7, Invite = 12, Say = 14, Search = 18, PlayAgain = 22, Stake = 500, AtFirst = 20_000;

    protected override ServerOptions Options => folder.Options with { Speed = 0 };

    long CoinsOf(TestClient player) => host.Play((Purse purse) => purse.BalanceOf(player.Id).Coins);

    /// <summary>What is told of other things meanwhile is passed over.</summary>
    static async Task<VipRoomResponse> Hear(TestClient player, Predicate<VipRoomResponse> what)
    {
        while (true)
            if (await player.Next<VipRoomResponse>() is var news && what(news))
                return news;
    }

    static Task<VipRoomResponse> Ask(TestClient player, VipRoomRequest request)
    {
        request.gameId = RunningGames.BoardGame;
        player.Send(request);
        return Hear(player, reply => reply.Op == request.Op);
    }

    static VipRoomRequest Table(int seats = 4, int stake = Stake) => new() { Op = Create, gamePay = stake, playerNum = seats, isPrivate = 4, gameType = GameType.Quick, Undo = 1 };

    [Fact]
    public async Task A_guest_finds_a_table_by_its_number_and_both_are_called_to_its_game()
    {
        Assert.Equal(ann.Id, (await Ask(ann, Table())).myRoomData!.createIdx);
        var found = Assert.Single((await Ask(ben, new() { Op = Search, roomId = ann.Id })).roomDatas);
        Assert.Equal((1, 0), (found.Undo, found.Block));
        Assert.Equal(2, (await Ask(ben, new() { Op = Join, roomId = ann.Id, gamePay = Stake })).myRoomData!.Players.Count);
        Assert.Equal((AtFirst - Stake, AtFirst - Stake), (CoinsOf(ann), CoinsOf(ben)));

        await Ask(ben, new() { Op = Say, chatMsg = HostedPhrases.Hello });
        Assert.Equal(HostedPhrases.Hello, (await Hear(ann, news => news.vipRoomEvent == VipRoomEvent.Chat)).roomDatas[0].Players[0].chatMsg);

        Assert.Equal(ErrorCode.ViproomKickFailNotOwner, (await Ask(ben, new() { Op = Start })).Code);
        ann.Send(new VipRoomRequest { Op = Start, gameId = RunningGames.BoardGame });
        var call = await ann.Next<VipRoomStartResponse>();
        Assert.Equal(call.Roomid, (await ben.Next<VipRoomStartResponse>()).Roomid);
        Assert.Equal((AtFirst - Stake, AtFirst - Stake), (CoinsOf(ann), CoinsOf(ben)));
    }

    [Fact]
    public async Task Who_takes_another_name_has_it_at_the_table_too()
    {
        await Ask(ann, Table());
        await Ask(ben, new() { Op = Join, roomId = ann.Id, gamePay = Stake });
        ann.Send(new PlayerInfoSetRequest { nickName = "Nova" });
        await Hear(ben, static news => news.myRoomData?.Players.Exists(static seat => seat.Player!.playerShowInfo!.nikeName == "Nova") == true);
    }

    [Fact]
    public async Task Whoever_wins_a_ticket_hosts_again_when_the_first_one_is_over()
    {
        host.Advance(TimeSpan.FromDays(8));
        Assert.Equal(ErrorCode.ViproomCreateFailNotVip, (await Ask(ann, Table())).Code);
        host.Play((Purse purse) => purse.Give(ann.Id, "a prize", Reason.Event, new Gift { Kind = GoodsKind.GuestTickets, Days = 3 }.Amount));
        Assert.Equal(ann.Id, (await Ask(ann, Table())).myRoomData!.createIdx);
    }

    [Fact]
    public async Task Nobody_of_the_house_takes_the_seat_for_which_the_host_chooses_a_friend()
    {
        await Ask(ann, Table(seats: 2));
        ann.Send(new VipRoomInviteListRequest { Idx = ann.Id, inviteMemberIdxs = [ben.Id] });
        await ann.Next<VipRoomInviteListResponse>();
        host.Advance(TimeSpan.FromSeconds(50));
        Assert.Single((await Ask(ben, new() { Op = Search, roomId = ann.Id })).roomDatas[0].Players);
    }

    [Fact]
    public async Task Whoever_sends_people_of_the_house_away_has_a_free_seat_for_a_friend_and_sees_none_of_them_again()
    {
        await Ask(ann, Table(seats: 2));
        var sentAway = new HashSet<int>();
        // They are chosen among the four who play as well as she does.
        while (sentAway.Count < 5)
        {
            int[] there;
            while ((there = await Guests()).Length == 0)
                host.Advance(TimeSpan.FromSeconds(1));
            Assert.True(sentAway.Add(there[0]));
            await Ask(ann, new() { Op = SendAway, Idx2 = there[0] });
            host.Advance(TimeSpan.FromSeconds(50));
            Assert.Empty(await Guests());
        }

        async Task<int[]> Guests() => [.. (await Ask(ben, new() { Op = Search, roomId = ann.Id })).roomDatas[0].Players.Select(static seat => seat.Player!.playerShowInfo!.Idx).Except([ann.Id])];
    }

    [Fact]
    public async Task Whom_the_host_sends_away_has_his_stake_back_and_does_not_return()
    {
        await Ask(ann, Table());
        await Ask(ben, new() { Op = Join, roomId = ann.Id });
        Assert.Equal(ErrorCode.ViproomKickFailNotOwner, (await Ask(ben, new() { Op = SendAway, Idx2 = ann.Id })).Code);
        await Ask(ann, new() { Op = SendAway, Idx2 = ben.Id });
        Assert.Null((await Hear(ben, news => news.vipRoomEvent == VipRoomEvent.PlayerKickedOut)).myRoomData);
        Assert.Equal(AtFirst, CoinsOf(ben));
        Assert.Equal(ErrorCode.ViproomJoinFailForbidden, (await Ask(ben, new() { Op = Join, roomId = ann.Id })).Code);
    }

    [Fact]
    public async Task An_invitation_stands_as_long_as_there_is_a_seat_for_him()
    {
        await Ask(ann, Table(seats: 2));
        await Ask(ben, new() { Op = Join, roomId = ann.Id });
        Assert.Equal((true, false), (Stands(ben.Id), Stands(1)));
        await Ask(ann, new() { Op = SendAway, Idx2 = ben.Id });
        Assert.False(Stands(ben.Id));

        bool Stands(int player) => host.Play((HostedTables tables) => tables.Awaits(player, RunningGames.BoardGame, ann.Id));
    }

    [Fact]
    public async Task A_full_table_begins_by_itself_unless_somebody_leaves_while_it_counts()
    {
        await Ask(ann, Table(seats: 2));
        // While she looks for friends nobody of the house takes a seat.
        ann.Send(new VipRoomInviteListRequest { Idx = ann.Id, inviteMemberIdxs = [ben.Id] });
        await ann.Next<VipRoomInviteListResponse>();
        await Ask(ben, new() { Op = Join, roomId = ann.Id });
        await Hear(ann, news => news.vipRoomEvent == VipRoomEvent.Full);
        host.Advance(TimeSpan.FromSeconds(5));
        await Ask(ben, new() { Op = Leave });
        // A moment after it would have begun.
        host.Advance(TimeSpan.FromSeconds(5.01));
        Assert.False(host.Play((RunningGames games) => games.IsPlaying(ann.Id)));
        await Ask(ben, new() { Op = Join, roomId = ann.Id });
        host.Advance(TimeSpan.FromSeconds(10));
        Assert.Equal((await ann.Next<VipRoomStartResponse>()).Roomid, (await ben.Next<VipRoomStartResponse>()).Roomid);
    }

    [Fact]
    public async Task Whose_line_breaks_while_it_counts_finds_his_seat_and_it_counts_anew()
    {
        await Ask(ann, Table(seats: 2));
        await Ask(ben, new() { Op = Join, roomId = ann.Id });
        host.Advance(TimeSpan.FromSeconds(8));
        var id = ben.Id;
        ben.Dispose();
        await Hear(ann, static news => news.vipRoomEvent == VipRoomEvent.Left);
        host.Advance(TimeSpan.FromSeconds(5));
        Assert.False(host.Play((RunningGames games) => games.IsPlaying(ann.Id)));
        (ben, _) = await TestClient.InHall(host, "device B");
        Assert.Equal((id, AtFirst - Stake), (ben.Id, CoinsOf(ben)));
        host.Advance(TimeSpan.FromSeconds(5));
        Assert.Equal(ann.Id, (await Hear(ben, static reply => reply.Op == Join)).myRoomData!.createIdx);
        // It counts from when he sees his table again.
        host.Advance(TimeSpan.FromSeconds(6));
        Assert.False(host.Play((RunningGames games) => games.IsPlaying(ann.Id)));
        host.Advance(TimeSpan.FromSeconds(4));
        Assert.Equal((await ann.Next<VipRoomStartResponse>()).Roomid, (await ben.Next<VipRoomStartResponse>()).Roomid);
        Assert.Equal(AtFirst - Stake, CoinsOf(ben));
    }

    [Fact]
    public async Task A_table_outlives_two_short_breaks_of_its_host_s_line()
    {
        await Ask(ann, Table());
        await Ask(ben, new() { Op = Join, roomId = ann.Id });
        for (var times = 0; times < 2; times++)
        {
            ann.Dispose();
            await Hear(ben, static news => news.vipRoomEvent == VipRoomEvent.Left);
            host.Advance(TimeSpan.FromSeconds(10));
            (ann, _) = await TestClient.InHall(host, "device A");
            host.Advance(TimeSpan.FromSeconds(10));
        }
        Assert.Equal(ann.Id, (await Ask(ben, new() { Op = Search, roomId = ann.Id })).myRoomData?.createIdx);
    }

    [Fact]
    public async Task A_new_window_shows_the_table_also_while_the_line_of_the_old_one_still_seems_to_stand()
    {
        await Ask(ann, new() { Op = List });
        await Ask(ann, Table());
        var (again, _) = await TestClient.InHall(host, "device A");
        using (again)
        {
            host.Advance(TimeSpan.FromSeconds(5));
            Assert.Equal(ann.Id, (await Hear(again, static reply => reply.Op == Join)).myRoomData!.createIdx);
        }
    }

    /// <summary>A full disk often shows only at the end of a transaction, and then takes back everything but the game.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task No_game_begins_before_it_is_written_down(bool isHosted)
    {
        var isWritten = false;
        host.Play((Database database) => host.Play((LudoTables tables) => tables.RaceOf = _ =>
        {
            isWritten = !database.IsInTransaction;
            return null;
        }));
        if (isHosted)
        {
            await Ask(ann, Table());
            await Ask(ben, new() { Op = Join, roomId = ann.Id });
            ann.Send(new VipRoomRequest { Op = Start, gameId = RunningGames.BoardGame });
            await ben.Next<VipRoomStartResponse>();
        }
        else
        {
            ann.Send(new MatchGameRequest { gameId = RunningGames.BoardGame, isPrivate = 1 });
            await ann.Next<MatchGameInfoResponse>();
            ben.Send(new JoinGameRequest { prettyId = ann.Id });
            await ben.Next<MatchGameInfoResponse>();
            ann.Send(new PrivateGameStartRequest());
            await ben.Next<MatchGameStartResponse>();
        }
        Assert.True(isWritten);
    }

    /// <summary>Another page can lie over the lobby or the queue, and an invitation comes there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Whoever_follows_a_friend_is_not_called_back_to_where_he_has_waited(bool isHosted)
    {
        var (carl, _) = await TestClient.InHall(host, "device C");
        using var third = carl;
        if (isHosted)
        {
            await Ask(ben, Table(seats: 2));
        }
        else
        {
            ben.Send(new BingoGame.BingoMatchGameRequest { Degree = 1, Cards = 1, gamePay = 100 });
            await ben.Next<BingoGame.BingoMatchGameResponse>();
        }
        Assert.NotEqual(AtFirst, CoinsOf(ben));
        ann.Send(new MatchGameRequest { gameId = RunningGames.BoardGame, isPrivate = 1 });
        await ann.Next<MatchGameInfoResponse>();
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        Assert.Equal(OperateResult.Success, (await ben.Next<JoinGameResponse>()).Result);
        await Ask(carl, new() { Op = Join, roomId = ben.Id });
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.False(host.Play((RunningGames games) => games.IsPlaying(ben.Id)));
        Assert.Equal(AtFirst, CoinsOf(ben));
    }

    [Fact]
    public async Task Whoever_has_played_two_short_games_has_time_to_say_whether_he_plays_again()
    {
        await Ask(ann, Table(seats: 2));
        await Ask(ben, new() { Op = Join, roomId = ann.Id });
        for (var game = 1; game <= 2; game++)
        {
            host.Advance(TimeSpan.FromSeconds(11));
            Assert.True(host.Play((LudoTables tables) => tables.Leave(ben.Id)));
            if (game == 2)
                host.Advance(TimeSpan.FromSeconds(21));
            foreach (var player in (TestClient[])[ann, ben])
                Assert.Equal(ErrorCode.NoneErroe, (await Ask(player, new() { Op = PlayAgain })).Code);
        }
    }

    [Fact]
    public async Task When_the_host_goes_everybody_has_his_stake_back_once()
    {
        await Ask(ann, Table());
        await Ask(ben, new() { Op = Join, roomId = ann.Id });
        await Ask(ann, new() { Op = Leave });
        Assert.Null((await Hear(ben, news => news.vipRoomEvent == VipRoomEvent.Delete)).myRoomData);
        await Ask(ben, new() { Op = Leave });
        Assert.Equal((AtFirst, AtFirst), (CoinsOf(ann), CoinsOf(ben)));
    }

    [Fact]
    public async Task Other_clients_can_not_wish_for_what_no_table_offers()
    {
        foreach (var wish in (VipRoomRequest[])[Table(stake: -1), Table(stake: 300), Table(seats: 3), new() { Op = Create, gamePay = Stake, playerNum = 4, isPrivate = 6, gameType = GameType.Gank }])
            Assert.Equal(ErrorCode.ViproomWrongMoney, (await Ask(ann, wish)).Code);
        Assert.Equal(ErrorCode.ViproomJoinFailNoEnoughMoney, (await Ask(ann, Table(stake: 50_000))).Code);
        host.Advance(TimeSpan.FromDays(8));
        Assert.Equal(ErrorCode.ViproomCreateFailNotVip, (await Ask(ann, Table())).Code);
    }

    [Fact]
    public async Task Whoever_is_alone_finds_company_and_his_own_table_fills()
    {
        var list = await Ask(ann, new() { Op = List });
        Assert.NotNull(list.zipRoomData);
        await Ask(ann, Table());
        // For a while everybody can be at other tables, at night for longer.
        for (var minute = 0; minute < 60 && !host.Play((RunningGames games) => games.IsPlaying(ann.Id)); minute++)
            host.Advance(TimeSpan.FromMinutes(1));
        // Without pauses the game can be over already, but she was called to it.
        Assert.Equal(4, (await Hear(ann, static news => news.vipRoomEvent == VipRoomEvent.Full)).roomDatas[0].Players.Count);
        await ann.Next<VipRoomStartResponse>();
    }

    /// <param name="visits">What she has looked at before, each for a minute: board tables or bingo; nothing for the hall.</param>
    [Theory]
    [InlineData(RunningGames.BoardGame)]
    [InlineData(RunningGames.Bingo)]
    [InlineData(RunningGames.BoardGame, RunningGames.BoardGame)]
    [InlineData(RunningGames.Bingo, RunningGames.BoardGame)]
    [InlineData(RunningGames.BoardGame, RunningGames.Bingo)]
    [InlineData(RunningGames.Bingo, RunningGames.BoardGame, RunningGames.Bingo)]
    [InlineData(RunningGames.BoardGame, RunningGames.Bingo, RunningGames.BoardGame)]
    [InlineData(RunningGames.BoardGame, RunningGames.Bingo, RunningGames.BoardGame, 0)]
    public async Task Whoever_hosts_a_table_alone_soon_has_company_whatever_she_has_looked_at(int game, params int[] visits)
    {
        const int LeaveLobby = 8, Enough = 4;
        foreach (var visit in visits)
        {
            ann.Send(new VipRoomRequest { Op = visit == 0 ? LeaveLobby : List, gameId = visit == 0 ? RunningGames.BoardGame : visit });
            await Hear(ann, reply => reply.Op is List or LeaveLobby);
            for (var second = 0; second < 60; second += 5)
                host.Advance(TimeSpan.FromSeconds(5));
        }
        ann.Send(new VipRoomRequest { Op = List, gameId = game });
        var wish = game == RunningGames.Bingo ? new() { Op = Create, gameType = GameType.Bingo, playerNum = 10, isPrivate = 4, gamePay = 100, Cards = 1, Degree = 1 } : Table();
        wish.gameId = game;
        ann.Send(wish);
        await Hear(ann, static reply => reply is { Op: Create, myRoomData: not null });
        var there = new List<int>();
        for (var second = 0; second < 60; second++)
        {
            host.Advance(TimeSpan.FromSeconds(1));
            ann.Send(new VipRoomRequest { Op = Search, gameId = game, roomId = ann.Id });
            there.Add((await Hear(ann, static reply => reply.Op == Search)).roomDatas[0].Players.Count);
            if (there[^1] == Enough)
                break;
        }
        Assert.InRange(there.FindIndex(static count => count > 1), 0, 19);
        Assert.Equal(Enough, there[^1]);
    }

    [Fact]
    public async Task Those_who_have_played_stay_at_their_table_when_they_pay_again()
    {
        await PlayOnce();
        var coins = CoinsOf(ann);
        Assert.Equal(ann.Id, Assert.Single((await Ask(ann, new() { Op = PlayAgain, roomId = ann.Id })).myRoomData!.Players, seat => seat.isLeft == 0).Player!.playerShowInfo!.Idx);
        Assert.Equal(coins - Stake, CoinsOf(ann));
        host.Advance(TimeSpan.FromSeconds(31));
        Assert.DoesNotContain(ben.Id, (await Ask(ann, new() { Op = Search, roomId = ann.Id })).myRoomData!.Players.Select(seat => seat.Player!.playerShowInfo!.Idx));
    }

    /// <summary>His client first shows the last walk and the end of the game, and then the result for half a minute.</summary>
    [Fact]
    public async Task Whoever_looks_at_his_result_as_long_as_it_stands_can_still_play_again()
    {
        await PlayOnce(seats: 2);
        host.Advance(TimeSpan.FromSeconds(16));
        Assert.Equal(ErrorCode.NoneErroe, (await Ask(ann, new() { Op = PlayAgain, roomId = ann.Id })).Code);
    }

    [Fact]
    public async Task Whoever_plays_again_after_his_seat_was_given_up_sits_down_where_his_friend_waits()
    {
        await PlayOnce();
        var coins = CoinsOf(ben);
        var table = (await Ask(ann, new() { Op = PlayAgain, roomId = ann.Id })).myRoomData!.Roomid;
        host.Advance(TimeSpan.FromSeconds(31));
        Assert.Equal((table, coins - Stake), ((await Ask(ben, new() { Op = PlayAgain })).myRoomData?.Roomid, CoinsOf(ben)));
    }

    [Fact]
    public async Task A_friend_who_gave_up_is_asked_to_play_again_and_has_time_to_answer()
    {
        host.Play((Friendships friendships) => friendships.Join(ann.Id, ben.Id));
        await PlayOnce(seats: 2);
        host.Advance(TimeSpan.FromSeconds(5));
        await Ask(ann, new() { Op = PlayAgain, roomId = ann.Id });
        var invitation = await ben.Next<VipRoomInviteResponse>();
        host.Advance(TimeSpan.FromSeconds(15));
        Assert.Equal(2, (await Ask(ben, new() { Op = Join, roomId = invitation.Roomid, gamePay = Stake })).myRoomData!.Players.Count);
    }

    [Fact]
    public async Task Whom_he_has_blocked_during_the_game_calls_nobody_back()
    {
        host.Play((Friendships friendships) => friendships.Join(ann.Id, ben.Id));
        await PlayOnce(seats: 2);
        await ben.Post(VornaSwagger.VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = ann.Id, ["isBlocked"] = true });
        await Ask(ann, new() { Op = PlayAgain, roomId = ann.Id });
        ben.Send(new VipRoomInviteListRequest { Idx = ben.Id, inviteMemberIdxs = [] });
        await ben.Next<VipRoomInviteListResponse, VipRoomInviteResponse>();
    }

    [Fact]
    public async Task Whoever_finds_his_table_in_the_list_again_has_his_seat_there()
    {
        await PlayOnce(seats: 2);
        var coins = CoinsOf(ben);
        Assert.Equal(ErrorCode.NoneErroe, (await Ask(ben, new() { Op = Join, roomId = ann.Id })).Code);
        Assert.Equal(coins - Stake, CoinsOf(ben));
    }

    [Fact]
    public async Task Whoever_has_left_his_first_game_early_can_play_again_after_the_second()
    {
        bool IsPlaying(TestClient player) => host.Play((RunningGames games) => games.IsPlaying(player.Id));
        async Task<long> Host(int seats)
        {
            var table = (await Ask(ann, Table(seats))).myRoomData!.Roomid;
            if (seats > 2)
                await Ask(ben, new() { Op = Join, roomId = ann.Id });
            while (!IsPlaying(ann))
                host.Advance(TimeSpan.FromSeconds(1));
            host.Play((LudoTables tables) => tables.Leave(ann.Id));
            return table;
        }

        await Host(seats: 4);
        var last = await Host(seats: 2);
        Assert.True(IsPlaying(ben));
        Assert.Equal(last, (await Ask(ann, new() { Op = PlayAgain, roomId = ann.Id })).myRoomData?.Roomid);
    }

    [Fact]
    public async Task Whoever_wants_any_seat_and_can_pay_for_none_hears_so()
    {
        Assert.Equal(ErrorCode.ViproomJoinFailFull, (await Ask(ann, new() { Op = Join })).Code);
        await Ask(ben, Table(stake: 10_000));
        host.Play((Purse purse) => purse.Take(ann.Id, "a loss", Reason.Event, Amount.Coins(15_000)));
        Assert.Equal(ErrorCode.ViproomJoinFailNoEnoughMoney, (await Ask(ann, new() { Op = Join })).Code);
    }

    [Theory]
    [InlineData(RunningGames.Bingo, GameType.Bingo, 2000, 500, 4)]
    [InlineData(RunningGames.BoardGame, GameType.Quick, 10_000, 5000, 0)]
    public async Task Whoever_wants_any_seat_gets_the_one_that_costs_him_less_when_not_both_are_cheap(int game, GameType type, int dear, int cheap, int cards)
    {
        await Host(ben, dear);
        await Host(ann, cheap);
        var (eve, _) = await TestClient.InHall(host, "device C");
        using var third = eve;
        eve.Send(new VipRoomRequest { Op = Join, gameId = game, Cards = cards });
        Assert.Equal(ann.Id, (await Hear(eve, static reply => reply.Op == Join)).myRoomData?.createIdx);

        async Task Host(TestClient player, int stake)
        {
            player.Send(new VipRoomRequest { Op = Create, gameId = game, gameType = type, playerNum = type == GameType.Bingo ? 10 : 4, isPrivate = 4, gamePay = stake, Cards = 1, Degree = stake == dear ? 3 : 2 });
            Assert.Equal(player.Id, (await Hear(player, static reply => reply.Op == Create)).myRoomData?.createIdx);
        }
    }

    [Fact]
    public async Task Whoever_looks_at_the_list_after_a_game_at_a_table_of_the_house_is_not_called_to_one_without_a_stake()
    {
        bool IsPlaying() => host.Play((RunningGames games) => games.IsPlaying(ann.Id));
        await Ask(ann, new() { Op = List });
        foreach (var computer in host.Play((ComputerPlayers computers) => computers.All().ToArray()))
            if ((await Ask(ann, new() { Op = Join, roomId = computer.Id })).Code == ErrorCode.NoneErroe)
                break;
        while (!IsPlaying())
            host.Advance(TimeSpan.FromSeconds(1));
        while (IsPlaying())
            host.Advance(TimeSpan.FromSeconds(1));
        await Ask(ann, new() { Op = List });
        Assert.False(IsPlaying());
    }

    async Task PlayOnce(int seats = 4)
    {
        await Ask(ann, Table(seats));
        await Ask(ben, new() { Op = Join, roomId = ann.Id });
        ann.Send(new VipRoomRequest { Op = Start, gameId = RunningGames.BoardGame });
        await ben.Next<VipRoomStartResponse>();
        host.Play((LudoTables tables) => tables.Leave(ben.Id));
        host.Advance(TimeSpan.FromSeconds(20));
        Assert.False(host.Play((RunningGames games) => games.IsPlaying(ann.Id)));
    }

    [Fact]
    public async Task A_new_table_of_a_host_ends_the_one_where_they_have_played()
    {
        await PlayOnce();
        var coins = CoinsOf(ben);
        await Ask(ben, new() { Op = PlayAgain });
        var next = (await Ask(ann, Table(stake: 1000))).myRoomData!.Roomid;
        Assert.Null((await Hear(ben, static news => news.vipRoomEvent == VipRoomEvent.Delete)).myRoomData);
        Assert.Equal(coins, CoinsOf(ben));
        Assert.Equal(next, (await Ask(ben, new() { Op = Join, roomId = ann.Id, gamePay = 1000 })).myRoomData!.Roomid);
    }

    [Fact]
    public async Task Whoever_plays_elsewhere_does_not_play_again_here()
    {
        await PlayOnce();
        var company = host.Play((ComputerPlayers computers) => computers.All().First());
        host.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, [new(ben.Id, "Ben", "", 1, false), company])));
        Assert.Equal(ErrorCode.MatchGameFaildInmatch, (await Ask(ben, new() { Op = PlayAgain })).Code);
    }

    [Fact]
    public async Task Only_a_friend_whom_the_host_has_called_and_who_can_sit_down_takes_the_seat_of_a_computer_player()
    {
        const int Claimed = 1;
        await Ask(ann, Table(seats: 2));
        async Task<int[]> Others() => [.. (await Ask(ben, new() { Op = Search, roomId = ann.Id })).roomDatas[0].Players.Select(static seat => seat.Player!.playerShowInfo!.Idx).Except([ann.Id])];
        async Task<int[]> AwaitOther()
        {
            int[] there;
            while ((there = await Others()).Length == 0)
                host.Advance(TimeSpan.FromSeconds(1));
            return there;
        }

        var there = await AwaitOther();
        Assert.Equal(ErrorCode.ViproomJoinFailFull, (await Ask(ben, new() { Op = Join, roomId = ann.Id, Idx2 = Claimed })).Code);
        Assert.Equal(there, await Others());

        // His seat is kept for a while, and then somebody else waits there until he comes.
        await Ask(ann, new() { Op = Invite, Idx2 = ben.Id });
        there = await AwaitOther();
        Assert.Equal(ErrorCode.ViproomSeatFull, (await Ask(ben, new() { Op = Join, roomId = ann.Id, Idx2 = Claimed, Stool = 9 })).Code);
        Assert.Equal(there, await Others());
        await Ask(ben, new() { Op = Join, roomId = ann.Id, Idx2 = Claimed });
        Assert.Equal([ben.Id], await Others());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_friend_of_the_house_who_waits_with_somebody_comes_to_nobody_else(bool isHosted)
    {
        var friend = host.Play((ComputerPlayers computers) => computers.All()[0].Id);
        ann.Send(new MatchGameRequest { gameId = RunningGames.BoardGame, playerNum = 4, isPrivate = 1 });
        await ann.Next<MatchGameInfoResponse>();
        await Ask(ben, Table());
        await Call(isHosted);
        host.Advance(TimeSpan.FromSeconds(8));
        Assert.True(IsThere(isHosted));
        await Call(!isHosted);
        host.Advance(TimeSpan.FromSeconds(8));
        Assert.False(IsThere(!isHosted));
        var reply = await (isHosted ? ann : ben).Next<MessageInviteGameResponse>();
        Assert.Equal((friend, ErrorCode.MatchGameFaildInmatch), (reply.inviteIdx, reply.Code));

        async Task Call(bool toHosted)
        {
            if (toHosted)
            {
                await Ask(ben, new() { Op = Invite, Idx2 = friend });
                return;
            }
            ann.Send(new MessageInviteGame { inviteIdx = friend });
            await ann.Next<MessageInviteGameResponse>();
        }

        bool IsThere(bool atHosted) => atHosted ? host.Play((HostedTables tables) => tables.IsWithOthers(friend)) : host.Play((PrivateRooms rooms) => rooms.IsInRoom(friend));
    }

    [Fact]
    public async Task A_friend_of_the_house_who_asks_somebody_to_his_table_no_longer_waits_at_another_one()
    {
        await Ask(ann, new() { Op = List });
        var friend = ComputerPlayers.Everybody.First(Hosts);
        host.Play((PrivateRooms rooms) => rooms.InviteBy(friend, ben.Id, GameType.Quick));
        Assert.False(Hosts(friend));

        bool Hosts(int player) => host.Play((HostedTables tables) => tables.Awaits(ben.Id, RunningGames.BoardGame, player));
    }

    /// <param name="chosen">So many cards, when he takes his seat from the list; 0 when he plays again with as many.</param>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 1)]
    public async Task After_a_round_of_bingo_its_players_go_on_at_the_same_table(int chosen, int paid)
    {
        const int Pay = 100;
        Task<VipRoomResponse> AskBingo(TestClient player, VipRoomRequest request)
        {
            request.gameId = RunningGames.Bingo;
            player.Send(request);
            return Hear(player, reply => reply.Op == request.Op);
        }

        var table = (await AskBingo(ann, new() { Op = Create, gameType = GameType.Bingo, playerNum = 10, isPrivate = 4, gamePay = Pay, Cards = 4, Degree = 1 })).myRoomData!;
        await AskBingo(ben, new() { Op = Join, roomId = ann.Id, Cards = 2 });
        ann.Send(new VipRoomRequest { Op = Start, gameId = RunningGames.Bingo });
        await ben.Next<VipRoomStartResponse>();
        while (host.Play((RunningGames games) => games.IsPlaying(ben.Id)))
            host.Advance(TimeSpan.FromSeconds(5));

        var coins = CoinsOf(ben);
        var again = (await AskBingo(ben, chosen == 0 ? new() { Op = PlayAgain } : new() { Op = Join, roomId = ann.Id, Cards = chosen })).myRoomData!;
        Assert.Equal((table.Roomid, coins - paid * Pay), (again.Roomid, CoinsOf(ben)));
        await AskBingo(ann, new() { Op = PlayAgain });
        ann.Send(new VipRoomRequest { Op = Start, gameId = RunningGames.Bingo });
        Assert.Equal((await ann.Next<VipRoomStartResponse>()).Roomid, (await ben.Next<VipRoomStartResponse>()).Roomid);
    }

    /// <summary>He reads what the last one costs. For one that he can't pay he gives up no seat.</summary>
    [Fact]
    public async Task Whoever_chooses_another_table_before_he_is_answered_sits_there_and_pays_for_that_one()
    {
        await Ask(ann, Table(stake: 10_000));
        var dear = (await Ask(ben, new() { Op = Join, roomId = ann.Id })).myRoomData!.Roomid;
        var (carl, _) = await TestClient.InHall(host, "device C");
        using var third = carl;
        await Ask(carl, Table(stake: 100));
        Assert.Equal(carl.Id, (await Ask(ben, new() { Op = Join, roomId = carl.Id, gamePay = 100 })).myRoomData!.createIdx);
        Assert.Equal((AtFirst - 100, AtFirst - 10_000), (CoinsOf(ben), CoinsOf(ann)));
        Assert.DoesNotContain((await Ask(carl, new() { Op = Search, roomId = dear })).roomDatas[0].Players, seat => seat.Player!.playerShowInfo!.Idx == ben.Id);

        host.Play((Purse purse) => purse.Take(ben.Id, Reason.Event, Amount.Coins(15_000)));
        Assert.Equal(ErrorCode.ViproomJoinFailNoEnoughMoney, (await Ask(ben, new() { Op = Join, roomId = dear })).Code);
        Assert.Equal(carl.Id, (await Ask(ben, new() { Op = Search, roomId = dear })).myRoomData!.createIdx);
        Assert.Equal(ErrorCode.ViproomJoinFailInAnotherRoom, (await Ask(carl, new() { Op = Join, roomId = dear })).Code);
    }

    [Fact]
    public async Task Whoever_opens_his_table_anew_before_he_is_answered_pays_for_that_one()
    {
        foreach (var cards in new[] { 4, 1, 1 })
        {
            ann.Send(new VipRoomRequest { Op = Create, gameId = RunningGames.Bingo, gameType = GameType.Bingo, playerNum = 10, isPrivate = 4, gamePay = 100, Cards = cards, Degree = 1 });
            Assert.Equal(OperateResult.Success, (await Hear(ann, static reply => reply.Op == Create)).Result);
        }
        Assert.Equal(AtFirst - 100, CoinsOf(ann));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Whoever_chooses_fewer_cards_before_he_is_answered_pays_for_those(bool wantsAnySeat)
    {
        ann.Send(new VipRoomRequest { Op = Create, gameId = RunningGames.Bingo, gameType = GameType.Bingo, playerNum = 10, isPrivate = 4, gamePay = 100, Cards = 1, Degree = 1 });
        await Hear(ann, static reply => reply.Op == Create);
        foreach (var cards in new[] { 4, 1 })
        {
            ben.Send(new VipRoomRequest { Op = Join, gameId = RunningGames.Bingo, roomId = wantsAnySeat && cards == 1 ? 0 : ann.Id, Cards = cards });
            Assert.Equal(cards, (await Hear(ben, static reply => reply.Op == Join)).myRoomData!.Players.Single(seat => seat.Player!.playerShowInfo!.Idx == ben.Id).Cards);
        }
        Assert.Equal(AtFirst - 100, CoinsOf(ben));
    }

    [Theory]
    [InlineData(0, 100, 1)]
    [InlineData(5, 100, 1)]
    [InlineData(2, 500, 1)]
    [InlineData(2, 100, 9)]
    public async Task At_bingo_nobody_has_more_cards_or_other_prices_than_all(int cards, int pay, int degree)
    {
        ann.Send(new VipRoomRequest { Op = Create, gameId = RunningGames.Bingo, gameType = GameType.Bingo, playerNum = 10, isPrivate = 4, gamePay = pay, Cards = cards, Degree = degree });
        Assert.Equal(ErrorCode.ViproomWrongMoney, (await Hear(ann, reply => reply.Op == Create)).Code);
        Assert.Equal(AtFirst, CoinsOf(ann));
    }
}
