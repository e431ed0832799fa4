using GameHall;
using Vorna.LocalServer.Ludo;
using Vorna.LocalServer.Medals;

namespace Vorna.LocalServer.Tests;

public sealed class TeamTests : TwoPlayersTests
{
    static void Ask(TestClient client, TeamOp operation, string code = "", int other = 0) =>
        client.Send(new TeamRequest { Op = (int)operation, gamePay = 100, gameType = GameType.Quick, teamCode = code, Idx2 = other });

    static async Task<TeamResponse> Told(TestClient client, TeamOp operation)
    {
        var message = await client.Next<TeamResponse>();
        Assert.Equal((OperateResult.Success, operation), (message.Result, (TeamOp)message.Op));
        return message;
    }

    async Task<string> Gather()
    {
        Ask(ann, TeamOp.Create);
        var code = (await Told(ann, TeamOp.Create)).teamCode;
        Ask(ann, TeamOp.Invite, other: ben.Id);
        Assert.Equal(code, (await ben.Next<TeamInviteResponse>()).teamCode);
        Ask(ben, TeamOp.Join, code);
        await Told(ann, TeamOp.Join);
        var team = await Told(ben, TeamOp.Join);
        Assert.Equal([(ann.Id, true), (ben.Id, false)], team.Players.Select(player => (player.Idx, player.teamCreator)));
        return code;
    }

    [Fact]
    public async Task Friends_come_to_the_table_as_partners()
    {
        await Gather();
        Ask(ben, TeamOp.Search);
        Assert.Equal(ErrorCode.TeamMatchFail, (await ben.Next<TeamResponse>()).Code);
        Ask(ann, TeamOp.Search);
        await Told(ann, TeamOp.Search);
        await Told(ben, TeamOp.Search);
        host.Advance(TimeSpan.FromMinutes(1));
        var start = await ann.Next<TeamStartResponse>();
        Assert.Equal(start.Roomid, (await ben.Next<TeamStartResponse>()).Roomid);
        Assert.Equal([ann.Id, ben.Id], start.Players.Take(2).Select(player => player.Idx));
        Assert.Equal(4, start.Players.Count);
    }

    [Theory, InlineData(true), InlineData(false)]
    public async Task Who_is_invited_on_a_line_that_is_dead_reads_it_on_his_next_one(bool isDead)
    {
        Ask(ann, TeamOp.Create);
        var code = (await Told(ann, TeamOp.Create)).teamCode;
        Ask(ann, TeamOp.Invite, other: ben.Id);
        await ben.Next<TeamInviteResponse>();
        if (!isDead)
        {
            ben.Send(new FriendListRequest());
            await ben.Next<FriendListResponse>();
        }
        using var again = (await TestClient.InHall(host, "device B")).Client;
        host.Advance(TimeSpan.FromSeconds(5));
        again.Send(new FriendListRequest());
        if (isDead)
            Assert.Equal(code, (await again.Next<TeamInviteResponse>()).teamCode);
        else
            await again.Next<FriendListResponse, TeamInviteResponse>();
    }

    [Fact]
    public async Task A_computer_player_who_is_asked_comes_into_the_team_and_to_the_table()
    {
        var friend = host.Play((ComputerPlayers computers) => computers.All()[0].Id);
        Ask(ann, TeamOp.Create);
        await Told(ann, TeamOp.Create);
        Ask(ann, TeamOp.Invite, other: friend);
        ann.Send(new FriendListRequest());
        await ann.Next<FriendListResponse>();
        host.Advance(TimeSpan.FromSeconds(10));
        Assert.Equal([ann.Id, friend], (await Told(ann, TeamOp.Join)).Players.Select(player => player.Idx));
        Ask(ann, TeamOp.Search);
        await Told(ann, TeamOp.Search);
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal([ann.Id, friend], (await ann.Next<TeamStartResponse>()).Players.Take(2).Select(player => player.Idx));
    }

    [Fact]
    public async Task Two_who_search_with_the_same_friend_of_the_house_don_t_meet_him_as_partner_and_opponent()
    {
        var friend = host.Play((ComputerPlayers computers) => computers.All()[0].Id);
        foreach (var leader in (TestClient[])[ann, ben])
        {
            Ask(leader, TeamOp.Create);
            var code = (await Told(leader, TeamOp.Create)).teamCode;
            host.Play((Teams teams) => teams.Answer(new(leader.Id, friend, code), comes: true));
            await Told(leader, TeamOp.Join);
            Ask(leader, TeamOp.Search);
            await Told(leader, TeamOp.Search);
        }
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(4, (await ann.Next<TeamStartResponse>()).Players.DistinctBy(static player => player.Idx).Count());
        Assert.Equal([ben.Id, friend], (await ben.Next<TeamStartResponse>()).Players.Take(2).Select(static player => player.Idx));
    }

    [Fact]
    public async Task While_a_race_for_teams_is_on_whoever_is_asked_reads_it_and_the_table_counts()
    {
        while (!host.Play((Races races) => races.IsForTeams))
            host.Advance(TimeSpan.FromDays(Weeks.Days));
        Ask(ann, TeamOp.Create);
        var team = await Told(ann, TeamOp.Create);
        Ask(ann, TeamOp.Invite, other: ben.Id);
        Assert.Equal((TeamType.New, TeamType.New), ((TeamType)team.teamType, (TeamType)(await ben.Next<TeamInviteResponse>()).teamType));
        Ask(ben, TeamOp.Join, team.teamCode);
        await Told(ben, TeamOp.Join);
        await Told(ann, TeamOp.Join);
        Ask(ann, TeamOp.Search);
        await Told(ben, TeamOp.Search);
        host.Advance(TimeSpan.FromMinutes(1));
        await ben.Next<TeamStartResponse>();
        Assert.NotNull(host.Play((LudoTables tables) => tables.GameOf(ben.Id))?.Race);
    }

    [Fact]
    public async Task Both_partners_are_told_what_one_of_them_lacks()
    {
        await Gather();
        _ = host.Play((Purse purse) => purse.Take(ben.Id, Reason.Shop, Amount.Coins(purse.BalanceOf(ben.Id).Coins)));
        Ask(ann, TeamOp.Search);
        Assert.Equal(ErrorCode.TeamMatchFailNoMoney, (await ann.Next<TeamResponse>()).Code);
        Assert.Equal(ErrorCode.TeamMatchFailNoMoney, (await ben.Next<TeamResponse>()).Code);
    }

    /// <summary>Told that there is no team, a client closes its window, and the partner sits there alone.</summary>
    [Fact]
    public async Task Whoever_calls_another_friend_just_as_the_first_one_comes_keeps_his_team()
    {
        await Gather();
        Ask(ann, TeamOp.Invite, other: host.Play((ComputerPlayers computers) => computers.All()[0].Id));
        Assert.Equal(ErrorCode.TeamJoinFailFull, (await ann.Next<TeamResponse>()).Code);
    }

    [Fact]
    public async Task Nobody_searches_on_alone()
    {
        await Gather();
        Ask(ann, TeamOp.Search);
        await Told(ben, TeamOp.Search);
        Ask(ben, TeamOp.CancelSearch);
        Assert.Equal(ErrorCode.NoneErroe, (await Told(ben, TeamOp.CancelSearch)).Code);
        await Told(ann, TeamOp.Search);
        Assert.Equal(ErrorCode.TeamMatchFailCanceled, (await Told(ann, TeamOp.CancelSearch)).Code);
    }

    [Fact]
    public async Task Whoever_gives_up_a_quick_team_and_comes_back_to_who_still_waits_there_is_shown_it_again()
    {
        Ask(ben, TeamOp.Quick);
        await Told(ben, TeamOp.Quick);
        Ask(ann, TeamOp.Quick);
        await Told(ann, TeamOp.Quick);
        Ask(ann, TeamOp.CancelQuick);
        await Told(ann, TeamOp.CancelQuick);
        Ask(ann, TeamOp.Quick);
        Assert.Equal([ben.Id, ann.Id], (await Told(ann, TeamOp.Quick)).Players.Select(static player => player.Idx));
    }

    /// <summary>The server can believe for a while that the old line still stands.</summary>
    [Fact]
    public async Task Nobody_searches_on_alone_when_his_partner_comes_on_another_line()
    {
        await Gather();
        Ask(ann, TeamOp.Search);
        await Told(ben, TeamOp.Search);
        var (again, _) = await TestClient.InHall(host, "device A");
        using (again)
            await Told(ben, TeamOp.CancelSearch);
    }

    /// <summary>Another page can lie over the search, and an invitation comes there.</summary>
    [Theory]
    [InlineData("private")]
    [InlineData("hosted")]
    [InlineData("team")]
    public async Task Whoever_follows_a_friend_while_he_searches_is_not_called_away_to_strangers(string where)
    {
        ben.Send(new MatchGameRequest { gameId = RunningGames.BoardGame, gamePay = 500, playerNum = 2 });
        await ben.Next<MatchGameInfoResponse>();
        if (where == "team")
        {
            Ask(ann, TeamOp.Create);
            Ask(ben, TeamOp.Join, (await Told(ann, TeamOp.Create)).teamCode);
        }
        else if (where == "private")
        {
            ann.Send(new MatchGameRequest { gameId = RunningGames.BoardGame, isPrivate = 1 });
            await ann.Next<MatchGameInfoResponse>();
            ben.Send(new JoinGameRequest { prettyId = ann.Id });
        }
        else
        {
            ann.Send(new VipRoomRequest { Op = 1, gameId = RunningGames.BoardGame, gamePay = 500, playerNum = 4, isPrivate = 4 });
            await ann.Next<VipRoomResponse>();
            ben.Send(new VipRoomRequest { Op = 3, gameId = RunningGames.BoardGame, roomId = ann.Id });
        }
        await ben.Next<MatchGameCancelResponse>();
        for (var second = 0; second < 10; second++)
            host.Advance(TimeSpan.FromSeconds(1));
        Assert.False(host.Play((RunningGames games) => games.IsPlaying(ben.Id)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Whose_partner_plays_something_else_neither_searches_nor_waits_on(bool areSearching)
    {
        await Gather();
        if (areSearching)
        {
            Ask(ann, TeamOp.Search);
            await Told(ann, TeamOp.Search);
            await Told(ben, TeamOp.Search);
        }
        var other = host.Play((ComputerPlayers computers) => computers.All()[0]);
        host.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Vip, 100, [new(ann.Id, "Ann", "", 1, false), other])));
        await Told(ben, areSearching ? TeamOp.CancelSearch : TeamOp.Dissolve);
    }

    [Fact]
    public async Task Friends_of_whom_one_has_spent_his_coins_while_they_searched_both_hear_that_there_is_no_game()
    {
        await Gather();
        Ask(ann, TeamOp.Search);
        await Told(ann, TeamOp.Search);
        await Told(ben, TeamOp.Search);
        Assert.Equal(Payment.Done, host.Play((Purse purse) => purse.Take(ben.Id, Reason.Bought, Amount.Coins(purse.BalanceOf(ben.Id).Coins))));
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal((ErrorCode.NoMoney, ErrorCode.MatchGameFaild), ((await ben.Next<TeamResponse>()).Code, (await ann.Next<TeamResponse>()).Code));
    }

    [Fact]
    public async Task The_leader_sends_out_and_without_him_the_team_ends()
    {
        var code = await Gather();
        Ask(ann, TeamOp.SendOut, other: ben.Id);
        Assert.Equal(ann.Id, Assert.Single((await Told(ben, TeamOp.SendOut)).Players).Idx);
        Ask(ben, TeamOp.Join, code);
        await Told(ben, TeamOp.Join);
        ann.Dispose();
        await Told(ben, TeamOp.Dissolve);
        Ask(ben, TeamOp.Join, code);
        Assert.Equal(ErrorCode.TeamJoinFailNotExistTeam, (await ben.Next<TeamResponse>()).Code);
    }

    [Fact]
    public async Task A_quick_search_can_be_cancelled()
    {
        Ask(ann, TeamOp.Quick);
        await Told(ann, TeamOp.Quick);
        Ask(ben, TeamOp.Quick);
        Assert.Equal(2, (await Told(ann, TeamOp.QuickProgress)).Players.Count);
        Assert.Equal(2, (await Told(ben, TeamOp.Quick)).Players.Count);
        Ask(ben, TeamOp.CancelQuick);
        await Told(ben, TeamOp.CancelQuick);
        Assert.Single((await Told(ann, TeamOp.QuickProgress)).Players);
    }

    /// <summary>As the medal for fair players and the challenge of the season promise.</summary>
    [Fact]
    public void Whoever_loses_in_a_team_has_played_to_the_end_too()
    {
        var computers = host.Play((ComputerPlayers computers) => computers.All());
        var table = host.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Team, 100,
            [new(ann.Id, "Ann", "", 1, false), computers[0], new(ben.Id, "Ben", "", 1, false), computers[1]])))!;
        while (!table.IsOver)
            host.Advance(TimeSpan.FromMinutes(1));

        Assert.All([ann.Id, ben.Id], player => Assert.Equal(1, host.Play((Deeds deeds) => deeds.CountOf(player, Deed.CleanGames))));
        Assert.Equal([1, 3], new[] { ann.Id, ben.Id }.Select(player => host.Play((Winnings winnings) => winnings.SumOf(player, Ranking.Challenge, winnings.Week))).Order());
    }
}
