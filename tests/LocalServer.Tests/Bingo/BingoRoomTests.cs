using BingoGame;
using Gateway;
using Vorna.LocalServer.Bingo;

namespace Vorna.LocalServer.Tests.Bingo;

public sealed class BingoRoomTests : IAsyncLifetime
{
    readonly TestFolder folder = new();
    ServerHost host = null!;
    TestClient ana = null!;

    public async ValueTask InitializeAsync()
    {
        host = await ServerHost.StartAsync(folder.Options with { Speed = 0 });
        ana = (await TestClient.InHall(host, "ana")).Client;
    }

    public async ValueTask DisposeAsync()
    {
        ana.Dispose();
        await host.DisposeAsync();
        folder.Dispose();
    }

    long Coins => host.Play((Purse purse) => purse.BalanceOf(ana.Id).Coins);

    async Task<BingoMatchGameResponse> Seek(int degree, int cards, int pay)
    {
        ana.Send(new BingoMatchGameRequest { Degree = degree, Cards = cards, gamePay = pay });
        return await ana.Next<BingoMatchGameResponse>();
    }

    static byte[] Frame(MessageTypeV2 type, object message, int player) => FrameCodec.Frame((int)CommandV2.PackageOuterMessageGatewayReq,
        Messages.Encode(new GatewayOuterRequest { messageTypeV2 = type, messageData = Messages.Encode(message), Idx = player }));

    Task<TestClient> Enter(BingoGameSuccessResponse game, string? token = null) => Enter(ana.Id, game.Roomid, token ?? game.Token);

    async Task<TestClient> Enter(int player, long room, string token)
    {
        var line = new TestClient(host.Settings);
        await line.Connect(host.Settings.GatewaySocket);
        line.SendBytes(Frame(MessageTypeV2.Login, new LoginRequest { Idx = player, Roomid = room, Token = token }, player));
        return line;
    }

    [Fact]
    public async Task Somebody_pays_waits_plays_and_comes_back_on_another_line()
    {
        var before = Coins;
        Assert.Equal(Common.OperateResult.Success, (await Seek(1, 2, 100)).Result);
        await Seek(1, 2, 100);
        Assert.Equal(before - 200, Coins);
        host.Advance(TimeSpan.FromSeconds(15));
        var game = await ana.Next<BingoGameSuccessResponse>();

        using var thief = await Enter(game, "guessed");
        Assert.Equal(Common.ErrorCode.JoinRoomFaildNoroom, (await thief.Next<LoginResponse>()).Code);
        using var first = await Enter(game);
        Assert.Equal(2, (await first.Next<QuickEnterRoomResponse>()).Gamedata.gameMaps.Count);
        using var second = await Enter(game);
        Assert.True(await first.IsEnded());
        var room = await second.Next<QuickEnterRoomResponse>();
        Assert.Equal((10, 5, 75), (room.Players.Count, room.leftBingo, room.Gamedata.allBolls.Length));

        // Whoever waits for the end is paid and told, and hears of it again.
        host.Advance(TimeSpan.FromMinutes(5));
        var result = await second.Next<GameResultResponse>();
        Assert.Equal(before - 200, Coins);
        Assert.Empty(result.Wins ?? []);
        using var late = await Enter(game);
        await late.Next<GameResultResponse>();
        host.Advance(TimeSpan.FromHours(1));
        using var tooLate = await Enter(game);
        Assert.Equal(Common.ErrorCode.JoinRoomFaildNoroom, (await tooLate.Next<LoginResponse>()).Code);
    }

    [Fact]
    public async Task Whoever_chooses_more_cards_than_he_can_pay_keeps_those_he_had_chosen()
    {
        host.Play((Purse purse) => purse.Take(ana.Id, "spent", Reason.Bingo, Amount.Coins(Coins - 300)));
        await Seek(1, 2, 100);
        Assert.Equal(Common.ErrorCode.BingoMatchRegameFaildNoEnoughMoney, (await Seek(1, 4, 100)).Code);
        Assert.Equal(100, Coins);
        Assert.Equal(Common.OperateResult.Success, (await Seek(1, 3, 100)).Result);
        Assert.Equal(0, Coins);
        host.Advance(TimeSpan.FromSeconds(15));
        await ana.Next<BingoGameSuccessResponse>();
    }

    [Theory, InlineData(1), InlineData(4)]
    public async Task With_any_number_of_cards_the_places_win_what_was_told_before(int cards)
    {
        var told = host.Play((BingoPlan plan) => plan.TellPrizes())[0].degreeModels![0].goldModels!;
        await Seek(1, cards, 100);
        host.Advance(TimeSpan.FromSeconds(15));
        using var line = await Enter(await ana.Next<BingoGameSuccessResponse>());
        Assert.Equal(told.Select(static place => (long)place.oddsNum), (await line.Next<QuickEnterRoomResponse>()).winMoneys);
    }

    [Fact]
    public async Task A_round_goes_on_after_the_computer_has_slept()
    {
        await Seek(1, 1, 100);
        host.Advance(TimeSpan.FromSeconds(15));
        using var line = await Enter(await ana.Next<BingoGameSuccessResponse>());
        var before = await line.Next<QuickEnterRoomResponse>();
        host.Advance(TimeSpan.FromSeconds(20));
        var night = TimeSpan.FromHours(9);
        host.Play((ServerClock clock) => clock.Sleep(night));
        var after = await line.Next<QuickEnterRoomResponse>();
        Assert.Equal(before.Gamedata.startTime + (long)night.TotalMilliseconds, after.Gamedata.startTime);
        Assert.Equal(before.Gamedata.allBolls, after.Gamedata.allBolls);
        Assert.NotNull(host.Play((RunningGames games) => games.FindBingo(ana.Id)));
    }

    [Fact]
    public async Task Who_has_called_the_last_bingo_waits_for_no_more_numbers()
    {
        using var ben = (await TestClient.InHall(host, "ben")).Client;
        Assert.True(await PlayToTheLastBingo(ben));
    }

    [Fact]
    public async Task A_round_is_a_game_for_all_that_counts_games()
    {
        using var ben = (await TestClient.InHall(host, "ben")).Client;
        host.Play((Friendships friendships) => friendships.Join(ana.Id, ben.Id));
        Assert.Null(host.Play((InvitedFriends friends) => friends.Enter(ben.Id, friends.CodeOf(ana.Id), "device B", "")));
        await PlayToTheLastBingo(ben);
        Assert.Equal(5, host.Play((Closeness closeness) => closeness.PointsOf(ana.Id, ben.Id)));
        Assert.Equal((ben.Id, ana.Id), host.Play((Friendships friendships) => (Assert.Single(friendships.RecentOf(ana.Id)), Assert.Single(friendships.RecentOf(ben.Id)))));
        Assert.Equal(ben.Id, Assert.Single(host.Play((InvitedFriends friends) => friends.FriendsOf(ana.Id))).Friend);
        Assert.Equal(3, host.Play((Winnings winnings) => winnings.SumOf(ana.Id, Ranking.Challenge, winnings.Week)));
        Assert.NotEqual(0, host.Play((Mailbox mailbox) => mailbox.TimeOf(ana.Id, "first win")));
    }

    /// <summary>Each card of both wins. Says whether the round is over then.</summary>
    [Fact]
    public async Task Those_who_only_fill_the_seats_of_a_round_push_nobody_out_of_whom_he_has_met()
    {
        using var ben = (await TestClient.InHall(host, "ben")).Client;
        host.Play((BingoRooms rooms) => host.Play((Pots pots) => rooms.Open(100, [.. new[] { ana.Id, ben.Id }.Select(player => new BingoSeat(player, 1, pots.Hold(100, player)!.Value))])));
        host.Advance(TimeSpan.FromMinutes(20));
        Assert.Equal([ben.Id], host.Play((Friendships friendships) => friendships.RecentOf(ana.Id)));
    }

    async Task<bool> PlayToTheLastBingo(TestClient ben)
    {
        var hasEnded = false;
        host.Play((BingoRooms rooms) => host.Play((Pots pots) =>
            rooms.Open(100, [.. new[] { (Player: ana.Id, Cards: 4), (Player: ben.Id, Cards: 1) }.Select(seat => new BingoSeat(seat.Player, seat.Cards, pots.Hold(100 * seat.Cards, seat.Player)!.Value))], [], () => hasEnded = true)));
        // Whatever the four numbers are that are still missing, each card has a row of five.
        host.Advance(TimeSpan.FromSeconds(5 + 70 * 5 + 1));
        foreach (var player in new[] { ben.Id, ana.Id })
        {
            var game = host.Play((RunningGames games) => games.FindBingo(player)!);
            using var line = await Enter(player, game.Roomid, game.Token);
            foreach (var card in (await line.Next<QuickEnterRoomResponse>()).Gamedata.gameMaps)
            {
                foreach (var cell in card.Grids)
                    Operate(GameOperate.Click, new() { Index = cell.Index, X = cell.X, Y = cell.Y });
                Operate(GameOperate.Bingo, new() { Index = card.Index });
            }
            if (player == ana.Id)
                Assert.Equal(4, (await line.Next<GameResultResponse>()).Wins.Length);
            else
                Assert.Equal(1, (await line.Next<BingoResponse>()).winIndex);

            void Operate(GameOperate what, Place place) => line.SendBytes(Frame(MessageTypeV2.Gameoperate, new GameOperateRequest { Roomid = game.Roomid, Operate = what, Place = place }, player));
        }
        return host.Play((BingoRooms _) => hasEnded);
    }

    [Theory]
    [InlineData(1, 5, 100)]
    [InlineData(1, 0, 100)]
    [InlineData(1, 1, -1)]
    [InlineData(0, 1, 100)]
    [InlineData(4, 1, 10000)]
    public async Task What_nobody_offers_cannot_be_played(int degree, int cards, int pay)
    {
        var before = Coins;
        Assert.Equal(Common.OperateResult.Failed, (await Seek(degree, cards, pay)).Result);
        Assert.Equal(before, Coins);
    }

    [Fact]
    public async Task Whoever_chooses_fewer_cards_before_he_is_answered_pays_for_those()
    {
        var before = Coins;
        await Seek(1, 4, 100);
        Assert.Equal(Common.OperateResult.Success, (await Seek(1, 1, 100)).Result);
        Assert.Equal(before - 100, Coins);
        host.Advance(TimeSpan.FromSeconds(15));
        using var line = await Enter(await ana.Next<BingoGameSuccessResponse>());
        Assert.Single((await line.Next<QuickEnterRoomResponse>()).Gamedata.gameMaps);
    }

    [Fact]
    public async Task Stakes_come_back_once_when_somebody_leaves_or_the_server_ends()
    {
        var before = Coins;
        await Seek(1, 4, 100);
        ana.Send(new BingoGameCancelRequest());
        await ana.Next<BingoGameCancelResponse>();
        Assert.Equal(before, Coins);
        await Seek(1, 3, 100);
        host.Advance(TimeSpan.FromSeconds(15));
        await ana.Next<BingoGameSuccessResponse>();
        ana.Send(new BingoGameCancelRequest());
        await ana.Next<BingoGameCancelResponse>();
        Assert.Equal(before - 300, Coins);
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(folder.Options);
        Assert.Equal(before, Coins);
    }

    [Fact]
    public async Task What_a_helper_has_cost_comes_back_with_the_stake_when_the_server_ends()
    {
        var before = host.Play((Purse purse) => purse.BalanceOf(ana.Id));
        await Seek(1, 4, 100);
        host.Advance(TimeSpan.FromSeconds(15));
        var game = await ana.Next<BingoGameSuccessResponse>();
        using var line = await Enter(game);
        await line.Next<QuickEnterRoomResponse>();
        host.Advance(TimeSpan.FromSeconds(66));
        line.SendBytes(Frame(MessageTypeV2.Gameoperate, new GameOperateRequest { Roomid = game.Roomid, Operate = GameOperate.PropDiamond }, ana.Id));
        Assert.Equal(before.Diamonds - 10, (await line.Next<UpdataCoinResponse>()).Value);
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(folder.Options);
        Assert.Equal(before, host.Play((Purse purse) => purse.BalanceOf(ana.Id)));
    }

    [Theory]
    [InlineData(5, 0)]
    [InlineData(15, 300)]
    public async Task Whoever_kills_the_server_in_his_own_client_has_left_a_round_but_lost_nothing_while_he_waited_for_it(int seconds, int lost)
    {
        host.RunsWith(ana.Id);
        var before = Coins;
        await Seek(1, 3, 100);
        host.Advance(TimeSpan.FromSeconds(seconds));
        using var left = new TestFolder();
        host.Play((Database _) => Array.ForEach(["game.db", "game.db-wal"], file => File.Copy(Path.Combine(folder.Path, file), Path.Combine(left.Path, file))));
        await using var next = await ServerHost.StartAsync(left.Options);
        Assert.Equal(before - lost, next.Play((Purse purse) => purse.BalanceOf(ana.Id).Coins));
    }

    [Fact]
    public async Task Whoever_stays_in_the_hall_reads_there_how_his_round_has_ended()
    {
        await Seek(1, 1, 100);
        host.Advance(TimeSpan.FromSeconds(15));
        await ana.Next<BingoGameSuccessResponse>();
        host.Advance(TimeSpan.FromMinutes(10));
        host.Advance(TimeSpan.FromSeconds(5));
        Assert.Contains("Your round of bingo ended without you.", (await ana.Next<GameHall.SystemMessage>()).Msgs[0].Msgs[0].Msg);
    }

    [Fact]
    public async Task Whoever_was_away_at_the_end_reads_of_it_in_the_hall_even_on_the_next_server()
    {
        await Seek(1, 1, 100);
        host.Advance(TimeSpan.FromSeconds(15));
        await ana.Next<BingoGameSuccessResponse>();
        ana.Dispose();
        SpinWait.SpinUntil(() => !host.Play((OnlinePlayers online) => online.Has(ana.Id)), TimeSpan.FromMinutes(1));
        host.Advance(TimeSpan.FromMinutes(10));
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(folder.Options with { Speed = 0 });
        ana = (await TestClient.InHall(host, "ana")).Client;
        host.Advance(TimeSpan.FromSeconds(5));
        var news = await ana.Next<GameHall.SystemMessage>();
        Assert.Contains("Your round of bingo ended without you.", news.Msgs[0].Msgs[0].Msg);
    }

    [Fact]
    public async Task What_a_round_has_brought_on_a_full_disk_is_booked_once_by_the_next_server()
    {
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id)));
        var before = Own();
        host.Play((BingoRecords records) => records.Add(new(Room: 1, ana.Id, Diamonds: 2, Experience: 40, HasWon: true, Counts: true)));
        Assert.Equal(before, Own());
        var list = Path.Combine(folder.Path, "waiting-bingo.json");
        var waiting = await File.ReadAllBytesAsync(list, TestContext.Current.CancellationToken);
        for (var start = 0; start < 2; start++)
        {
            await host.DisposeAsync();
            // As if the last server had died before it could take it off its list.
            await File.WriteAllBytesAsync(list, waiting, TestContext.Current.CancellationToken);
            host = await ServerHost.StartAsync(folder.Options);
            Assert.Equal((before.Diamonds + 2, before.Experience + 40, 1, 1), Own());
        }

        (long Diamonds, int Experience, int Rounds, int Wins) Own() => host.Play((BingoRecords records) => host.Play((Accounts accounts) =>
            (host.Play((Purse purse) => purse.BalanceOf(ana.Id).Diamonds), accounts.Find(ana.Id)!.Exp, records.Of(ana.Id).totalNum, records.Of(ana.Id).winNum)));
    }
}
