using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

public sealed class PrivateRoomTests : TwoPlayersTests
{
    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        OpenTable(ann);
        Assert.Equal(ann.Id, (await ann.Next<PrivateMatchGameResponse>()).createIdx);
        await ann.Next<MatchGameInfoResponse>();
    }

    /// <summary>His line has ended, and the server knows it.</summary>
    async Task Lose(TestClient player)
    {
        player.Dispose();
        while (host.Play((OnlinePlayers online) => online.Has(player.Id)))
            await Task.Delay(5, TestContext.Current.CancellationToken);
    }

    static void OpenTable(TestClient host) => host.Send(new MatchGameRequest { gameId = 10019, playerNum = 4, isPrivate = 1 });

    [Fact]
    public async Task Whose_line_breaks_finds_his_table_again_though_somebody_has_opened_another_one_meanwhile()
    {
        await Lose(ann);
        OpenTable(ben);
        await ben.Next<PrivateMatchGameResponse>();
        (ann, _) = await TestClient.InHall(host, "device A");
        host.Advance(TimeSpan.FromSeconds(5));
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        Assert.Equal(OperateResult.Success, (await ben.Next<JoinGameResponse>()).Result);
    }

    [Fact]
    public async Task Who_takes_another_name_has_it_at_the_table_too()
    {
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        await ben.Next<MatchGameInfoResponse>();
        ann.Send(new PlayerInfoSetRequest { nickName = "Nova" });
        Assert.Equal("Nova", (await ben.Next<MatchGameInfoResponse>()).Players[0].nikeName);
    }

    [Fact]
    public async Task Whose_seat_was_given_away_while_he_was_gone_comes_again_and_they_can_play()
    {
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        await ben.Next<MatchGameInfoResponse>();
        await Lose(ben);
        host.Advance(TimeSpan.FromMinutes(1));
        (ben, _) = await TestClient.InHall(host, "device B");
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        Assert.DoesNotContain(0, (await ben.Next<MatchGameInfoResponse>()).isReadies!);
        ann.Send(new PrivateGameStartRequest());
        await ben.Next<MatchGameStartResponse>();
    }

    [Fact]
    public async Task Whoever_has_closed_his_window_in_a_game_that_is_over_comes_to_its_table_again()
    {
        await BeginGame();
        await Lose(ben);
        while (host.Play((RunningGames games) => games.IsPlaying(ann.Id)))
            host.Advance(TimeSpan.FromSeconds(20));
        (ben, _) = await TestClient.InHall(host, "device B");
        ann.Send(new PrivateGameBackRequest { isAgree = 1 });
        await ann.Next<PrivateGameBackResponse>();
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        Assert.DoesNotContain(0, (await ben.Next<MatchGameInfoResponse>()).isReadies!);
    }

    [Fact]
    public async Task A_table_outlives_two_short_breaks_of_its_host_s_line()
    {
        await Lose(ann);
        host.Advance(TimeSpan.FromSeconds(5));
        (ann, _) = await TestClient.InHall(host, "device A");
        host.Advance(TimeSpan.FromSeconds(20));
        await Lose(ann);
        host.Advance(TimeSpan.FromSeconds(10));
        (ann, _) = await TestClient.InHall(host, "device A");
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        Assert.Equal(OperateResult.Success, (await ben.Next<JoinGameResponse>()).Result);
    }

    [Fact]
    public async Task Nobody_calls_a_player_more_often_by_coming_anew_each_time()
    {
        ErrorCode last;
        var calls = 0;
        do
        {
            if (calls > 0)
            {
                await Lose(ann);
                (ann, _) = await TestClient.InHall(host, "device A");
            }
            ann.Send(new MessageInviteGame { inviteIdx = ben.Id });
            last = (await ann.Next<MessageInviteGameResponse>()).Code;
        }
        while (last == ErrorCode.NoneErroe && ++calls < 5);
        Assert.Equal((ErrorCode.SetInfoFaildForbidden, 2), (last, calls));
    }

    [Fact]
    public async Task Friends_join_by_number_and_the_creator_starts()
    {
        ann.Send(new MessageInviteGame { inviteIdx = ben.Id });
        var invitation = await ben.Next<MessageInviteGameResponse>();
        ben.Send(new JoinGameRequest { prettyId = invitation.Roomid });
        Assert.Equal(OperateResult.Success, (await ben.Next<JoinGameResponse>()).Result);
        Assert.Equal(ann.Id, (await ben.Next<PrivateMatchGameResponse>()).createIdx);
        Assert.Equal([ann.Id, ben.Id], (await ben.Next<MatchGameInfoResponse>()).Players.Select(player => player.Idx));

        ben.Send(new PrivateGameStartRequest());
        Assert.Equal(OperateResult.Failed, (await ben.Next<PrivateGameStartResponse>()).Result);
        ann.Send(new PrivateGameStartRequest());
        var start = await ann.Next<MatchGameStartResponse>();
        Assert.Equal((start.Roomid, 1), ((await ben.Next<MatchGameStartResponse>()).Roomid, start.isPrivate));
    }

    [Fact]
    public async Task Whoever_was_called_to_a_table_that_has_gone_is_not_called_there_at_his_next_start()
    {
        await Lose(ben);
        ann.Send(new MessageInviteGame { inviteIdx = ben.Id });
        await ann.Next<MessageInviteGameResponse>();
        ann.Send(new MatchGameCancelRequest());
        await ann.Next<MatchGameCancelResponse>();
        (ben, _) = await TestClient.InHall(host, "device B");
        host.Advance(TimeSpan.FromSeconds(5));
        ben.Send(new JoinGameRequest { prettyId = 1 });
        await ben.Next<JoinGameResponse, MessageInviteGameResponse>();
    }

    [Fact]
    public async Task Whoever_was_called_while_his_game_was_closed_reads_it_at_his_next_start_once()
    {
        await Lose(ben);
        ann.Send(new MessageInviteGame { inviteIdx = ben.Id });
        await ann.Next<MessageInviteGameResponse>();
        await ComeAgain();
        Assert.Equal(ann.Id, (await ben.Next<MessageInviteGameResponse>()).Roomid);
        await Lose(ben);
        await ComeAgain();
        ben.Send(new JoinGameRequest { prettyId = 1 });
        await ben.Next<JoinGameResponse, MessageInviteGameResponse>();

        async Task ComeAgain()
        {
            (ben, _) = await TestClient.InHall(host, "device B");
            host.Advance(TimeSpan.FromSeconds(5));
        }
    }

    [Fact]
    public async Task A_friend_of_the_house_whose_table_finds_no_room_on_the_disk_begins_as_soon_as_there_is_some()
    {
        var friend = host.Play((ComputerPlayers computers) => computers.All()[0].Id);
        host.Play((PrivateRooms rooms) => rooms.InviteBy(friend, ben.Id, GameType.Quick));
        host.Play((Database database) => database.Execute($"PRAGMA max_page_count = 1"));
        host.Play((Pots pots) =>
        {
            for (var failures = 0; failures < 20;)
                failures += pots.Open(0, ben.Id) == null ? 1 : 0;
        });
        ben.Send(new JoinGameRequest { prettyId = friend });
        Assert.Equal(OperateResult.Success, (await ben.Next<JoinGameResponse>()).Result);
        host.Advance(TimeSpan.FromSeconds(10));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromSeconds(10));
        await ben.Next<MatchGameStartResponse>();
    }

    [Fact]
    public async Task A_friend_of_the_house_waits_for_whom_he_has_asked_and_is_still_free_for_others()
    {
        var friend = host.Play((ComputerPlayers computers) => computers.All()[0].Id);
        host.Play((PrivateRooms rooms) =>
        {
            rooms.InviteBy(friend, ben.Id, GameType.Quick);
            return true;
        });
        var invitation = await ben.Next<MessageInviteGameResponse>();
        Assert.Equal((friend, true), (invitation.Roomid, invitation.canWait));
        for (var minute = 0; minute < 5; minute++)
            host.Advance(TimeSpan.FromMinutes(1));
        OpenTable(ann);
        await ann.Next<PrivateMatchGameResponse>();
        Assert.False(host.Play((PrivateRooms rooms) => rooms.IsWithOthers(friend)));
        ben.Send(new JoinGameRequest { prettyId = invitation.Roomid });
        Assert.Equal(OperateResult.Success, (await ben.Next<JoinGameResponse>()).Result);
    }

    [Fact]
    public async Task Only_the_creator_sends_somebody_out_and_without_him_the_room_ends()
    {
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        await ben.Next<MatchGameInfoResponse>();
        ben.Send(new PrivateGameOutPlayerRequest { Toidx = ann.Id });
        Assert.Equal(OperateResult.Failed, (await ben.Next<PrivateGameOutPlayerResponse>()).Result);
        ann.Send(new PrivateGameOutPlayerRequest { Toidx = ben.Id });
        Assert.Equal(ben.Id, (await ben.Next<PrivateGameOutPlayerResponse>()).Toidx);

        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        await ben.Next<MatchGameInfoResponse>();
        ann.Send(new MatchGameCancelRequest());
        Assert.Equal(1, (await ann.Next<MatchGameCancelResponse>()).isPrivate);
        await ben.Next<PrivateGameCancelResponse>();
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        Assert.Equal(ErrorCode.JoinGameWrongId, (await ben.Next<JoinGameResponse>()).Code);
    }

    async Task BeginGame()
    {
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        await ben.Next<MatchGameInfoResponse>();
        ann.Send(new PrivateGameStartRequest());
        await ben.Next<MatchGameStartResponse>();
    }

    [Fact]
    public async Task Whoever_says_once_more_in_the_game_that_he_has_come_back_to_it_is_asked_anew_after_it()
    {
        await BeginGame();
        ben.Send(new PrivateGameBackRequest { isAgree = 1 });
        await ben.Next<PrivateGameBackResponse>();
        while (host.Play((RunningGames games) => games.IsPlaying(ann.Id)))
            host.Advance(TimeSpan.FromSeconds(20));
        ann.Send(new PrivateGameBackRequest { isAgree = 1 });
        await ann.Next<PrivateGameBackResponse>();
        var table = await ann.Next<MatchGameInfoResponse>();
        Assert.Equal([1, 0], table.isReadies!);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Nobody_waits_after_a_game_for_a_host_who_has_closed_his_window_in_it(bool comesBack)
    {
        await BeginGame();
        await Lose(ann);
        if (comesBack)
        {
            (ann, var login) = await TestClient.InHall(host, "device A");
            ann.Send(new MatchReGameRequest { Roomid = login.matchInfo.Roomid });
            await ann.Next<MatchReGameResponse>();
        }
        while (host.Play((RunningGames games) => games.IsPlaying(ben.Id)))
            host.Advance(TimeSpan.FromSeconds(20));
        host.Advance(TimeSpan.FromSeconds(20));
        ben.Send(new PrivateGameBackRequest { isAgree = 1 });
        await ben.Next<PrivateGameBackResponse>();
        host.Advance(TimeSpan.FromSeconds(30));
        Assert.False(host.Play((PrivateRooms rooms) => rooms.IsInRoom(ben.Id)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public async Task Nobody_waits_for_a_host_who_says_only_after_the_game_whether_he_goes_back_to_it(int answer)
    {
        await BeginGame();
        await Lose(ann);
        (ann, var login) = await TestClient.InHall(host, "device A");
        while (host.Play((RunningGames games) => games.IsPlaying(ben.Id)))
            host.Advance(TimeSpan.FromSeconds(20));
        ann.Send(new MatchReGameRequest { Roomid = login.matchInfo.Roomid, Op = answer });
        await ann.Next<MatchReGameResponse>();
        ben.Send(new PrivateGameBackRequest { isAgree = 1 });
        Assert.Equal(OperateResult.Failed, (await ben.Next<PrivateGameBackResponse>()).Result);
    }

    [Fact]
    public async Task Nobody_waits_for_a_host_whose_new_window_has_come_just_after_the_game()
    {
        await BeginGame();
        await Lose(ann);
        while (host.Play((RunningGames games) => games.IsPlaying(ben.Id)))
            host.Advance(TimeSpan.FromSeconds(20));
        (ann, _) = await TestClient.InHall(host, "device A");
        ben.Send(new PrivateGameBackRequest { isAgree = 1 });
        Assert.Equal(OperateResult.Success, (await ben.Next<PrivateGameBackResponse>()).Result);
        host.Advance(TimeSpan.FromMinutes(3));
        Assert.False(host.Play((PrivateRooms rooms) => rooms.IsInRoom(ben.Id)));
    }

    [Fact]
    public async Task A_guest_who_plays_something_else_meanwhile_keeps_nobody_from_beginning()
    {
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        await ben.Next<MatchGameInfoResponse>();
        var others = host.Play((ComputerPlayers computers) => computers.All().Take(2).ToArray());
        host.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Vip, 100, [new(ben.Id, "Ben", "", 1, false), others[0]])));
        host.Play((PrivateRooms rooms) =>
        {
            rooms.Seat(others[1].Id, ann.Id);
            return true;
        });
        ann.Send(new PrivateGameStartRequest());
        Assert.Equal(OperateResult.Success, (await ann.Next<PrivateGameStartResponse>()).Result);
    }

    [Fact]
    public async Task Whoever_still_plays_elsewhere_takes_no_seat_where_nobody_could_begin_with_him()
    {
        var company = host.Play((ComputerPlayers computers) => computers.All()[0]);
        host.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, [new(ben.Id, "Ben", "", 1, false), company])));
        ben.Send(new JoinGameRequest { prettyId = ann.Id });
        Assert.Equal(ErrorCode.MatchGameFaildInmatch, (await ben.Next<JoinGameResponse>()).Code);
    }

    [Fact]
    public async Task Whoever_plays_or_reads_the_result_is_not_called_away_when_the_creator_leaves()
    {
        await BeginGame();
        ann.Send(new PrivateGameBackRequest());
        await ann.Next<PrivateGameBackResponse>();
        ben.Send(new PrivateGameBackRequest { isAgree = 1 });
        Assert.Equal(OperateResult.Failed, (await ben.Next<PrivateGameBackResponse, PrivateGameCancelResponse>()).Result);
    }
}
