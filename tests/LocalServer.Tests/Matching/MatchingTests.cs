using GameHall;
using TicketLoginRequest = ChessGame.TicketLoginRequest;

namespace Vorna.LocalServer.Tests;

public sealed class MatchingTests : ServerTests
{
    long CoinsOf(TestClient player) => host.Play((Purse purse) => purse.BalanceOf(player.Id).Coins);

    protected override ServerOptions Options => folder.Options with { Speed = 0 };

    [Fact]
    public async Task Two_players_who_want_the_same_meet_at_one_table_and_pay_once()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        var (ben, _) = await TestClient.InHall(host, "device B");
        using (ann)
        using (ben)
        {
            ann.Send(Wish());
            Assert.Equal([ann.Id], (await ann.Next<MatchGameInfoResponse>()).Players.Select(player => player.Idx));
            ben.Send(Wish());
            Assert.Equal([ann.Id, ben.Id], (await ann.Next<MatchGameInfoResponse>()).Players.Select(player => player.Idx));
            host.Advance(TimeSpan.FromSeconds(1));
            var start = await ann.Next<MatchGameStartResponse>();
            Assert.Equal(start.Roomid, (await ben.Next<MatchGameStartResponse>()).Roomid);
            Assert.Equal((19_500, 19_500), (CoinsOf(ann), CoinsOf(ben)));

            using var game = new TestClient(host.Settings);
            await game.Connect(start.Host);
            game.Send(new TicketLoginRequest { Idx = ann.Id, Token = start.Token, Roomid = start.Roomid });
            Assert.Equal(ChessGame.OperateResult.Success, (await game.Next<ChessGame.LoginResponse>()).Result);

            var (back, login) = await TestClient.InHall(host, "device B");
            using (back)
                Assert.Equal(start.Roomid, login.matchInfo.Roomid);
        }
    }

    [Theory]
    [InlineData(1000, 2, GameType.Normal)]
    [InlineData(500, 4, GameType.Normal)]
    [InlineData(500, 2, GameType.Quick)]
    public async Task Players_who_want_something_else_don_t_meet(int stake, int seats, GameType type)
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        var (ben, _) = await TestClient.InHall(host, "device B");
        using (ann)
        using (ben)
        {
            ann.Send(Wish());
            await ann.Next<MatchGameInfoResponse>();
            ben.Send(Wish(stake, seats, type));
            Assert.Equal([ben.Id], (await ben.Next<MatchGameInfoResponse>()).Players.Select(player => player.Idx));
        }
    }

    [Fact]
    public async Task Nobody_of_the_house_plays_at_two_tables_at_once()
    {
        var people = new List<TestClient>();
        foreach (var stake in (int[])[500, 1000, 5000])
            foreach (var type in (GameType[])[GameType.Normal, GameType.Quick])
            {
                var (client, _) = await TestClient.InHall(host, $"device {people.Count}");
                people.Add(client);
                client.Send(Wish(stake, type: type));
                await client.Next<MatchGameInfoResponse>();
            }
        host.Advance(TimeSpan.FromSeconds(8));
        var opponents = new List<int>();
        foreach (var client in people)
            using (client)
                opponents.Add((await client.Next<MatchGameInfoResponse>()).Players[1].Idx);
        Assert.Equal(opponents.Distinct(), opponents);
    }

    [Fact]
    public async Task Computer_players_fill_a_table_where_nobody_else_comes()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using (client)
        {
            client.Send(Wish(seats: 4));
            await client.Next<MatchGameInfoResponse>();
            host.Advance(TimeSpan.FromMinutes(1));
            var seats = 1;
            while (seats < 4)
            {
                var players = (await client.Next<MatchGameInfoResponse>()).Players;
                Assert.Equal(seats + 1, players.Count);
                Assert.Equal(players.Count, players.Select(player => player.nikeName).Distinct().Count());
                seats = players.Count;
            }
            await client.Next<MatchGameStartResponse>();
        }
    }

    [Theory]
    [InlineData(false, 2.5, false)]
    [InlineData(false, 3, true)]
    [InlineData(true, 3.9, false)]
    public async Task Only_where_somebody_else_is_in_the_hall_he_is_waited_for(bool isThere, double seconds, bool isFound)
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using var line = client;
        using var other = isThere ? (await TestClient.InHall(host, "device B")).Client : null;
        client.Send(Wish());
        await client.Next<MatchGameInfoResponse>();
        host.Advance(TimeSpan.FromSeconds(seconds));
        Assert.Equal(isFound, host.Play((RunningGames games) => games.IsPlaying(client.Id)));
    }

    /// <summary>The server can believe for a while that the old line still stands.</summary>
    [Fact]
    public async Task Whoever_comes_on_another_line_while_he_searches_pays_for_no_game_of_which_he_hears_nothing()
    {
        var (before, _) = await TestClient.InHall(host, "device A");
        using var old = before;
        before.Send(Wish());
        await before.Next<MatchGameInfoResponse>();
        var (again, _) = await TestClient.InHall(host, "device A");
        using var line = again;
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(20_000, CoinsOf(again));
    }

    [Fact]
    public async Task On_a_full_disk_nobody_waits_for_a_game_that_cannot_begin()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using var line = client;
        client.Send(Wish());
        await client.Next<MatchGameInfoResponse>();
        host.Play((Database database) => database.Execute($"PRAGMA max_page_count = 1"));
        host.Play((Pots pots) =>
        {
            for (var failures = 0; failures < 20;)
                failures += pots.Open(0, client.Id) == null ? 1 : 0;
        });
        host.Advance(TimeSpan.FromMinutes(1));
        var answer = await client.Next<MatchGameResponse>();
        while (answer.Result == OperateResult.Success)
            answer = await client.Next<MatchGameResponse>();
        Assert.Equal((ErrorCode.MatchGameFaild, 20_000), (answer.Code, (int)CoinsOf(client)));
    }

    [Fact]
    public async Task Whoever_waits_with_somebody_who_has_spent_his_coins_plays_all_the_same()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        var (ben, _) = await TestClient.InHall(host, "device B");
        using (ann)
        using (ben)
        {
            ann.Send(Wish());
            await ann.Next<MatchGameInfoResponse>();
            ben.Send(Wish());
            await ben.Next<MatchGameInfoResponse>();
            Assert.Equal(Payment.Done, host.Play((Purse purse) => purse.Take(ben.Id, Reason.Bought, Amount.Coins(20_000))));
            host.Advance(TimeSpan.FromMinutes(1));
            var answer = await ben.Next<MatchGameResponse>();
            while (answer.Result == OperateResult.Success)
                answer = await ben.Next<MatchGameResponse>();
            Assert.Equal(ErrorCode.NoMoney, answer.Code);
            await ann.Next<MatchGameStartResponse>();
        }
    }

    [Fact]
    public async Task Cancelling_costs_nothing_and_frees_the_seat()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        var (ben, _) = await TestClient.InHall(host, "device B");
        using (ann)
        using (ben)
        {
            ann.Send(Wish());
            ann.Send(new MatchGameCancelRequest());
            Assert.Equal(OperateResult.Success, (await ann.Next<MatchGameCancelResponse>()).Result);
            ben.Send(Wish());
            Assert.Equal([ben.Id], (await ben.Next<MatchGameInfoResponse>()).Players.Select(player => player.Idx));
            Assert.Equal(20_000, CoinsOf(ann));
        }
    }

    [Theory]
    [InlineData(50_000, 2, ErrorCode.NoMoney)]
    [InlineData(-500, 2, ErrorCode.MatchGameFaildWronginfo)]
    [InlineData(500, 7, ErrorCode.MatchGameFaildWronginfo)]
    public async Task A_table_that_cannot_be_is_refused(int stake, int seats, ErrorCode code)
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using (client)
        {
            client.Send(Wish(stake, seats));
            var reply = await client.Next<MatchGameResponse>();
            Assert.Equal((OperateResult.Failed, code), (reply.Result, reply.Code));
        }
    }

    [Fact]
    public async Task A_stake_comes_back_exactly_once_when_the_server_was_killed_during_the_game()
    {
        using var client = await TestClient.Guest(host, "device A");
        Assert.NotNull(host.Play((Pots pots) => pots.Open(500, client.Id)));
        Assert.Equal(19_500, CoinsOf(client));

        using var left = new TestFolder();
        foreach (var file in Directory.GetFiles(folder.Path, "game.db*"))
            File.Copy(file, Path.Combine(left.Path, Path.GetFileName(file)));
        for (var start = 0; start < 2; start++)
        {
            await using var next = await ServerHost.StartAsync(left.Options);
            Assert.Equal(20_000, next.Play((Purse purse) => purse.BalanceOf(client.Id).Coins));
        }
    }

    static MatchGameRequest Wish(int stake = 500, int seats = 2, GameType type = GameType.Normal) =>
        new() { gameId = 10019, gamePay = stake, playerNum = seats, isPrivate = 0, gameType = type };
}
