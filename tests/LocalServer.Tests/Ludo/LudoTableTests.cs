using ChessGame;
using Vorna.LocalServer.Ludo;
using static ChessGame.GameOperate;
using static ChessGame.PlayerTurnStatus;

namespace Vorna.LocalServer.Tests.Ludo;

public class LudoTableTests
{
    const long StartCoins = 1000;

    static void PlayToEnd(TableBench bench, params TableBench.Client[] clients) =>
        bench.RunUntil(() =>
        {
            while (clients.Any(client => client.Act()))
                bench.Run(TimeSpan.FromSeconds(1));
            return bench.Table.IsOver;
        });

    [Fact]
    public void The_first_messages_come_in_the_order_that_opens_the_board()
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var client = bench.Enter();
        bench.RunUntil(() => client.IsAsked(ThrowStart));

        Assert.Equal([typeof(LoginResponse), typeof(QuickEnterRoomResponse), typeof(QuickPhrasesResponse), typeof(GamePlayerColorSelectResponse), typeof(GamePlayerStatusResponse)],
            client.Received.Select(message => message.GetType()));
        Assert.Null(client.Last<QuickEnterRoomResponse>().Gamedata);
        Assert.Equal([ChessMapArea.Red, ChessMapArea.Yellow], client.Last<GamePlayerColorSelectResponse>().Pcolors.Select(colour => colour.Color));
    }

    [Fact]
    public void The_room_comes_with_the_clients_own_switches_or_soon_without_them()
    {
        using var bench = new TableBench(people: 2, computers: 0);
        var messages = new List<object>();
        bench.Table.Enter(bench.People[0], messages.Add);
        bench.Table.Operate(bench.People[0], new GameOperateRequest { Operate = ChooseUndoCancel });
        Assert.Single(messages);
        bench.Table.Operate(bench.People[0], new GameOperateRequest { Operate = ChatOff });
        var own = Assert.IsType<QuickEnterRoomResponse>(messages[1]).Player.Players[0];
        Assert.Equal((0, 1), (own.isUndo, own.isInChatOff));

        messages.Clear();
        bench.Table.Enter(bench.People[1], messages.Add);
        bench.Run(TimeSpan.FromSeconds(1));
        Assert.IsType<QuickEnterRoomResponse>(messages[1]);
    }

    [Fact]
    public void Whoever_watches_sees_the_game_and_is_seen_but_cannot_play()
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var player = bench.Enter();
        bench.RunUntil(() => player.IsAsked(ThrowStart));
        var visitor = new TableBench.Client(bench, 77);
        var ticket = bench.Table.Invite(new TablePlayer(visitor.Id, "Visitor", "", 1, false), player.Id, Common.WatchGameType.Friend)!;
        Assert.True(bench.Table.Admits(visitor.Id, ticket) && !bench.Table.Admits(visitor.Id, ""));
        bench.Table.Enter(visitor.Id, visitor.Receive);
        Assert.Equal(visitor.Id, player.Last<GamePlayerEnterResponse>().Player.fPlayerInfo.Idx);
        Assert.NotNull(visitor.Last<QuickEnterRoomResponse>().Gamedata);

        visitor.Ask(Throw);
        Assert.True(player.IsAsked(ThrowStart));
        PlayToEnd(bench, player);
        Assert.IsType<GameResultResponse>(visitor.Received[^1]);
        Assert.Empty(visitor.Received.OfType<GameChessCanMoveListResponse>());

        // His line was broken at that moment: he sees it when he comes back.
        visitor.Received.Clear();
        bench.Table.Lose(visitor.Id, visitor.Receive);
        bench.Table.Enter(visitor.Id, visitor.Receive);
        Assert.Equal(player.Id, visitor.Last<LoginResponse>().watchIdx);
        Assert.Equal(2, visitor.Last<GameResultResponse>().Players.Count);
    }

    [Theory]
    [InlineData(RoomType.Normal, 1)]
    [InlineData(RoomType.Master, 2)]
    [InlineData(RoomType.Quick, 3)]
    [InlineData(RoomType.Prop, 1)]
    [InlineData(RoomType.Gank, 3)]
    public void A_person_plays_a_whole_game_and_is_paid_once(RoomType type, int computers)
    {
        for (var seed = 0; seed < 20; seed++)
        {
            using var bench = new TableBench(people: 1, computers, type, seed: seed);
            var client = bench.Enter();
            PlayToEnd(bench, client);
            Assert.Equal(1, bench.Accounts.Find(client.Id)!.Games);
            var told = client.Received.OfType<GridEventResponse>().Where(news => news.Idx == client.Id)
                .Sum(news => news.Event switch { ChessEvent.Fight => 3, ChessEvent.Win => computers == 3 ? 10 : 5, _ => 0 });
            Assert.InRange(bench.Accounts.Find(client.Id)!.Exp, told, Math.Max(told, Levels.ForWin));

            var result = client.Last<GameResultResponse>();
            Assert.Same(result, client.Received[^1]);
            Assert.Equal(computers + 1, result.Players.Count);
            var place = result.Players.FindIndex(player => player.fPlayerInfo.Idx == client.Id);
            var prizes = computers == 3 ? new long[] { 200, 120, 40, 0 } : [100 * (computers + 1) * 9 / 10, 0, 0];
            Assert.Equal(StartCoins - 100 + prizes[place], bench.Purse.BalanceOf(client.Id).Coins);
            AssertQueueIsSound(client, type);
            Assert.All(client.Received.OfType<GameBuffResponse>().Where(static news => news.buffOp == BuffOp.AddBuff), static news => Assert.Single(news.chessBuffDatas));
            if (type != RoomType.Gank)
                continue;
            Assert.True(client.Last<GankLeftRoundResponse>().leftRound == 0 || client.Received.OfType<GamePlayerCompleteResponse>().Any(done => done.isGameOver));
            // The last step can still turn the race.
            Assert.Equal(result.Players.Select(static player => player.fPlayerInfo.Idx), client.Last<GankRankResponse>().gankRankItems.OrderBy(static item => item.Rank).Select(static item => item.Idx));
        }
    }

    [Theory]
    [InlineData(2, 8)]
    [InlineData(4, 16)]
    public void A_full_table_does_not_wait_for_its_computer_players(int computers, int minutes)
    {
        var lengths = Enumerable.Range(0, 30).Select(seed =>
        {
            using var bench = new TableBench(people: 0, computers, RoomType.Normal, seed: seed);
            bench.RunUntil(() => bench.Table.IsOver);
            return bench.Clock.Elapsed.TotalMinutes;
        });
        Assert.InRange(lengths.Average(), minutes / 2, minutes);
    }

    [Fact]
    public void A_table_that_fails_gives_the_stakes_back_and_lets_its_people_go()
    {
        using var bench = new TableBench(people: 2, computers: 0);
        var client = bench.Enter();
        var isEnded = false;
        bench.Table.Ended += _ => isEnded = true;
        bench.Table.Enter(bench.People[1], message =>
        {
            if (message is GamePlayerStatusResponse && !isEnded)
                throw new InvalidOperationException("a broken line");
        });

        Assert.Throws<InvalidOperationException>(() => bench.Run(TimeSpan.FromMinutes(1)));

        Assert.True(isEnded && bench.Table.IsOver);
        Assert.Equal(OperateResult.Failed, Assert.IsType<LoginResponse>(client.Received[^1]).Result);
        Assert.All(bench.People, player => Assert.Equal(StartCoins, bench.Purse.BalanceOf(player).Coins));
        bench.Run(TimeSpan.FromMinutes(5));
    }

    /// <summary>What a client relies on: every walk follows a choice, and a list comes only to whoever has to choose.</summary>
    static void AssertQueueIsSound(TableBench.Client client, RoomType type)
    {
        for (var index = 0; index < client.Received.Count; index++)
        {
            if (client.Received[index] is GameChessCanMoveListResponse list)
            {
                var status = Assert.IsType<GamePlayerStatusResponse>(client.Received[index + 1]);
                Assert.Equal((client.Id, ChoosechessStart), (status.Idx, status.Status));
                Assert.NotEmpty(list.Items);
                Assert.All(list.Items.GroupBy(item => item.chessId), piece => Assert.InRange(piece.Count(), 1, type == RoomType.Gank ? 3 : 2));
            }
            if (client.Received[index] is ChessMoveResponse { Type: ChessMoveType.MoveNormal })
                Assert.Equal(ChoosechessEnd, Assert.IsType<GamePlayerStatusResponse>(client.Received[index - 1]).Status);
        }
    }

    [Fact]
    public void What_was_not_offered_is_refused_with_a_snapshot_and_the_game_goes_on()
    {
        using var bench = new TableBench(people: 2, computers: 0);
        var (one, two) = (bench.Enter(0), bench.Enter(1));
        bench.RunUntil(() => one.IsAsked(ThrowStart));
        two.Ask(Throw);
        Assert.Equal(OperateResult.Failed, two.Last<GameOperateResponse>().Result);
        Assert.NotNull(two.Last<QuickEnterRoomResponse>().Gamedata);
        Assert.True(one.IsAsked(ThrowStart));

        bench.RunUntil(() => one.Act() && one.IsAsked(ChoosechessStart));
        one.Received.RemoveAll(message => message is QuickEnterRoomResponse);
        one.Choose(new ChessMoveItem { chessId = 1, Area = ChessMapArea.Red, gridPosition = -8, Num = 6 });
        Assert.Equal(OperateResult.Failed, one.Last<GameOperateResponse>().Result);
        Assert.NotNull(one.Last<QuickEnterRoomResponse>().Gamedata);
        Assert.True(one.IsAsked(ChoosechessStart));
        PlayToEnd(bench, one, two);
    }

    [Fact]
    public void A_flood_is_dropped()
    {
        using var bench = new TableBench(people: 2, computers: 0);
        var (one, two) = (bench.Enter(0), bench.Enter(1));
        bench.RunUntil(() => one.IsAsked(ThrowStart));
        two.Received.Clear();
        for (var i = 0; i < 10_000; i++)
            two.Ask(Throw);
        Assert.InRange(two.Received.Count, 1, 50);
        bench.Run(TimeSpan.FromSeconds(5));
        two.Received.Clear();
        bench.Table.Refresh(two.Id);
        Assert.NotEmpty(two.Received);
    }

    [Fact]
    public void Whoever_runs_out_of_time_twice_is_played_for_until_he_says_otherwise()
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var client = bench.Enter();
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        bench.Run(TimeSpan.FromSeconds(9.9));
        Assert.True(client.IsAsked(ThrowStart));
        bench.RunUntil(() => client.Received.OfType<GameOperateResponse>().Any(message => message.Operate is SystemTrust));
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        bench.Run(TimeSpan.FromSeconds(5));
        Assert.False(client.IsAsked(ThrowStart));

        client.Ask(SystemTrustCancel);
        Assert.Equal(SystemTrustCancel, client.Last<GameOperateResponse>().Operate);
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        bench.Run(TimeSpan.FromSeconds(9.9));
        Assert.True(client.IsAsked(ThrowStart));
    }

    [Fact]
    public void One_slow_turn_is_one_and_whoever_is_back_chooses_at_once()
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var client = bench.Enter();
        var slowTurns = 0;
        bench.RunUntil(() =>
        {
            if (client.IsAsked(ChoosechessStart) && client.Received.OfType<GameOperateResponse>().LastOrDefault(message => message.Operate != Throw)?.Operate is SystemTrust)
                return true;
            slowTurns = client.Received.OfType<GamePlayerStatusResponse>().Count(status => status.Idx == client.Id && status.Status == ThrowStart);
            return false;
        });
        Assert.True(slowTurns > 1);
        client.Received.Clear();
        client.Ask(SystemTrustCancel);
        Assert.NotEmpty(client.Last<GameChessCanMoveListResponse>().Items);
        bench.Run(TimeSpan.FromSeconds(19.9));
        Assert.True(client.IsAsked(ChoosechessStart) && client.Act());
        Assert.DoesNotContain(client.Received, message => message is GameOperateResponse { Result: OperateResult.Failed });
    }

    [Fact]
    public void Nobody_hurries_a_newcomer_among_computer_players()
    {
        using var bench = new TableBench(people: 1, computers: 1, gamesBefore: 0);
        var client = bench.Enter();
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        bench.Run(TimeSpan.FromSeconds(110));
        Assert.True(client.IsAsked(ThrowStart));
        bench.Run(TimeSpan.FromSeconds(20));
        Assert.False(client.IsAsked(ThrowStart));
    }

    [Fact]
    public void The_others_see_who_is_away_and_that_he_is_back()
    {
        using var bench = new TableBench(people: 2, computers: 0);
        var (one, two) = (bench.Enter(0), bench.Enter(1));
        bench.RunUntil(() => one.IsAsked(ThrowStart));
        bench.Table.Lose(one.Id, one.Receive);
        Assert.Equal((one.Id, SystemTrust), (two.Last<GameOperateResponse>().Idx, two.Last<GameOperateResponse>().Operate));
        one = bench.Enter(0);
        Assert.Contains(two.Received.OfType<GameOperateResponse>(), news => (news.Idx, news.Operate) == (one.Id, SystemTrustCancel));
        Assert.Equal(0, one.Last<QuickEnterRoomResponse>().Player.Players[0].isInSysTrust);
    }

    [Fact]
    public void Whoever_comes_in_the_middle_of_a_turn_learns_how_long_it_still_lasts()
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var client = bench.Enter();
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        bench.Run(TimeSpan.FromSeconds(6));
        bench.Table.Lose(client.Id, client.Receive);
        client = bench.Enter();
        var left = client.Last<GamePlayerStatusResponse>().secondsLeft;
        Assert.InRange(left, 1, 4);
        bench.Run(TimeSpan.FromSeconds(left));
        Assert.True(client.IsAsked(ThrowStart));
        bench.Run(TimeSpan.FromSeconds(2));
        Assert.False(client.IsAsked(ThrowStart));
    }

    [Fact]
    public void Undo_throws_again_and_is_refused_after_the_first_move()
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var client = bench.Enter();
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        client.Ask(Throw);
        client.Ask(ResetThrow);
        Assert.Equal([Throw, ResetThrow, Throw], client.Received.OfType<GameOperateResponse>().Select(message => message.Operate));
        Assert.Equal((1, 1), (client.Last<GameRoomPlayerUndoInfoResponse>().currentReThrowNum, client.Last<GameRoomPlayerUndoInfoResponse>().currentTurnReThrowNum));
        client.Ask(ResetThrow);
        Assert.Equal(OperateResult.Failed, client.Last<GameOperateResponse>().Result);

        bench.RunUntil(() => client.IsAsked(ThrowStart) || !client.Act());
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        client.Ask(Throw);
        bench.RunUntil(() => client.IsAsked(ChoosechessStart) || client.Act());
        client.Act();
        client.Ask(ResetThrow);
        Assert.Equal(OperateResult.Failed, client.Last<GameOperateResponse>().Result);
    }

    /// <summary>He takes back each throw that he can.</summary>
    static void UndoUntil(TableBench bench, TableBench.Client client, Func<bool> isEnough) => bench.RunUntil(() =>
    {
        if (client.IsAsked(ThrowStart))
        {
            client.Ask(Throw);
            client.Ask(ResetThrow);
        }
        client.Act();
        return isEnough();
    });

    [Fact]
    public void The_undo_card_pays_before_diamonds_do()
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var client = bench.Enter();
        bench.Purse.Give(client.Id, "card", Reason.Bought, new Amount(GoodsKind.UndoCards));
        UndoUntil(bench, client, () => client.Received.OfType<GameRoomPlayerUndoInfoResponse>().Any(info => info.currentReThrowNum == 3));
        // The first is free, the card pays the second, and the third costs five.
        Assert.Equal((0, 95), (bench.Purse.CountOf(client.Id, GoodsKind.UndoCards), bench.Purse.BalanceOf(client.Id).Diamonds));
    }

    [Fact]
    public void Each_undo_costs_its_price_and_without_diamonds_there_is_none()
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var client = bench.Enter();
        UndoUntil(bench, client, () => client.Received.OfType<GameOperateResponse>().Any(answer => answer.Code == ErrorCode.NoDiamond));
        Assert.Equal([95, 90, 80, 70, 55, 40, 20, 0], client.Received.OfType<UpdataCoinResponse>().Where(balance => balance.Type == 1).Select(balance => balance.Value));
    }

    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 2)]
    public void A_throw_that_brings_no_move_stands_longer_only_for_who_can_pay_for_another(bool isPoor, int seconds)
    {
        using var bench = new TableBench(people: 1, computers: 1, RoomType.Normal);
        var client = bench.Enter();
        if (isPoor)
            Assert.Equal(Payment.Done, bench.Purse.Take(client.Id, Reason.Undo, Amount.Diamonds(100)));
        bench.Table.ForceDice(client.Id, 1, 2);
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        client.Ask(Throw);
        // The first one is free.
        client.Ask(ResetThrow);
        var before = Ends();
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        client.Ask(Throw);
        var thrown = bench.Clock.Elapsed;
        bench.RunUntil(() => Ends() > before);
        Assert.Equal(seconds, (bench.Clock.Elapsed - thrown).TotalSeconds, 0.01);

        int Ends() => client.Received.OfType<GamePlayerStatusResponse>().Count(static status => status.Status == RethrowEnd);
    }

    [Fact]
    public void What_undos_have_cost_comes_back_with_the_stake_when_the_server_dies()
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var client = bench.Enter();
        UndoUntil(bench, client, () => bench.Purse.BalanceOf(client.Id).Diamonds == 80);
        bench.StartServer();
        Assert.Equal(new Balance(1000, 100), bench.Purse.BalanceOf(client.Id));
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(5, 30)]
    public void An_undo_of_a_card_comes_back_too(int undos, int days)
    {
        using var bench = new TableBench(people: 1, computers: 1);
        var client = bench.Enter();
        Assert.True(bench.Purse.Give(client.Id, "card", Reason.Bought, new Amount(GoodsKind.UndoCards, Count: undos, For: TimeSpan.FromDays(30))));
        UndoUntil(bench, client, () => bench.Purse.CountOf(client.Id, GoodsKind.UndoCards) == undos - 1);
        bench.StartServer();
        var card = bench.Purse.Find(client.Id, GoodsKind.UndoCards, 0)!;
        Assert.Equal(undos, card.Count);
        Assert.InRange(card.Until!.Value - bench.Clock.Now, TimeSpan.FromDays(days - 0.5), TimeSpan.FromDays(days));
    }

    [Fact]
    public void A_client_that_comes_back_in_any_phase_can_play_on()
    {
        using var bench = new TableBench(people: 1, computers: 2);
        var client = bench.Enter();
        var known = 0;
        bench.RunUntil(() =>
        {
            if (client.Received.Count == known)
                return false;
            bench.Table.Lose(client.Id, client.Receive);
            client = bench.Enter();
            if (bench.Table.IsOver)
                return true;
            if (client.Received.OfType<QuickEnterRoomResponse>().LastOrDefault() is not { Gamedata: not null } room)
                return false;
            Assert.Equal(12, room.Gamedata.Chesses.Count);
            Assert.Single(client.Received.OfType<GamePlayerColorSelectResponse>());
            var wasAsked = client.IsAsked(ThrowStart) || client.IsAsked(ChoosechessStart);
            Assert.Equal(wasAsked, client.Act());
            Assert.DoesNotContain(client.Received, message => message is GameOperateResponse { Result: OperateResult.Failed });
            known = client.Received.Count;
            return false;
        });
        bench.Run(TimeSpan.FromSeconds(1));
        Assert.Equal(3, client.Last<GameResultResponse>().Players.Count);
    }

    [Fact]
    public void Whoever_closes_the_window_in_his_turn_is_played_for()
    {
        using var bench = new TableBench(people: 2, computers: 0);
        var (one, two) = (bench.Enter(0), bench.Enter(1));
        bench.RunUntil(() => one.IsAsked(ThrowStart));
        one.Act();
        bench.Table.Lose(one.Id, one.Receive);
        bench.RunUntil(() => two.IsAsked(ThrowStart));
        one = bench.Enter(0);
        PlayToEnd(bench, one, two);
    }

    [Fact]
    public void Whoever_stays_alone_wins_at_once()
    {
        using var bench = new TableBench(people: 2, computers: 0);
        var (one, two) = (bench.Enter(0), bench.Enter(1));
        bench.RunUntil(() => one.IsAsked(ThrowStart));
        bench.Table.Leave(one.Id);
        Assert.Equal(one.Id, one.Last<QuitRoomResponse>().Idx);
        Assert.Equal(180, two.Last<GameResultResponse>().winMoney1);
        Assert.Equal([two.Id, one.Id], two.Last<GameResultResponse>().Players.Select(player => player.fPlayerInfo.Idx));
        Assert.Equal((StartCoins + 80, StartCoins - 100), (bench.Purse.BalanceOf(two.Id).Coins, bench.Purse.BalanceOf(one.Id).Coins));
    }

    /// <summary>The seat decides nothing.</summary>
    [Fact]
    public void Who_is_equally_far_after_the_last_round_plays_on()
    {
        var overtimes = 0;
        for (var seed = 0; seed < 400; seed++)
        {
            var dice = new Dice(seed);
            var game = new Game(GameRules.Of(RoomType.Gank), 2, dice);
            while (game.Phase != GamePhase.Over)
            {
                if (game.Phase == GamePhase.Throw)
                    game.Throw();
                else if (game.Phase == GamePhase.Choose)
                    game.Play(ComputerPlayer.Choose(game, 0.5, dice));
                else
                    game.EndThrow();
            }
            overtimes += game.IsOvertime ? 1 : 0;
            if (game.Players.All(static player => player.Pieces.Any(static piece => !piece.Cell.IsGoal)))
                Assert.True(game.Ranking.First().Pieces.Sum(static piece => piece.Steps) > game.Ranking.Last().Pieces.Sum(static piece => piece.Steps));
        }
        Assert.InRange(overtimes, 1, 40);
    }

    /// <summary>Otherwise two friends have won a thousand games before tea.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(12, 1)]
    public void A_game_that_is_given_up_counts_when_it_has_been_played(int turns, int counted)
    {
        using var bench = new TableBench(people: 2, computers: 0, RoomType.Normal);
        var people = new[] { bench.Enter(0), bench.Enter(1) };
        var told = new List<int>();
        bench.Table.PlayerDone += ended => told.Add(ended.Player);
        bench.RunUntil(() => people.Any(person => person.IsAsked(ThrowStart)));
        for (var thrown = 0; thrown < 2 * turns;)
        {
            thrown += people.Count(person => person.IsAsked(ThrowStart));
            _ = people.Count(person => person.Act());
            bench.Run(TimeSpan.FromSeconds(2));
        }
        bench.Table.Leave(people[0].Id);

        Assert.Equal(StartCoins + 80, bench.Purse.BalanceOf(people[1].Id).Coins);
        Assert.Equal(2 * counted, told.Count);
        Assert.All(people, person => Assert.Equal(counted, bench.Accounts.Find(person.Id)!.Games));
    }

    /// <summary>His chest, his place in the rankings, his tasks.</summary>
    [Fact]
    public void What_else_a_game_brings_waits_with_its_prize_for_room_on_the_disk()
    {
        using var bench = new TableBench(people: 1, computers: 1, RoomType.Quick);
        var told = 0;
        bench.Table.PlayerDone += _ => told++;
        var client = bench.Enter();
        bench.FillDisk();
        bench.RunUntil(() => bench.Table.IsOver);
        // Without it he would read that his game was too short.
        Assert.NotNull(client.Last<GameResultResponse>().gameTFPower);
        bench.Run(TimeSpan.FromMinutes(5));
        Assert.Equal(0, told);
        bench.MakeRoom();
        bench.Run(TimeSpan.FromMinutes(1));
        Assert.Equal(1, told);
    }

    /// <summary>The second of three at a hosted table reads that he has lost.</summary>
    [Theory]
    [InlineData(TableMode.Vip, 2, 0)]
    [InlineData(TableMode.Private, 2, 1)]
    [InlineData(TableMode.Vip, 3, 1)]
    public void The_second_has_won_when_his_result_says_so(TableMode mode, int computers, int wins)
    {
        for (var seed = 0; ; seed++)
        {
            using var bench = new TableBench(people: 1, computers, RoomType.Quick, mode: mode, seed: seed);
            var client = bench.Enter();
            PlayToEnd(bench, client);
            if (client.Last<GameResultResponse>().Players[1].fPlayerInfo.Idx != client.Id)
                continue;
            Assert.Equal(wins, bench.Accounts.Find(client.Id)!.Wins);
            return;
        }
    }

    [Fact]
    public void Whoever_has_finished_is_paid_at_once_and_only_once()
    {
        for (var seed = 0; ; seed++)
        {
            using var bench = new TableBench(people: 1, computers: 3, RoomType.Quick, seed: seed);
            var client = bench.Enter();
            bench.RunUntil(() =>
            {
                while (client.Act())
                    bench.Run(TimeSpan.FromSeconds(1));
                return bench.Table.IsOver || client.Received.Any(message => message is GameResultEarlyResponse);
            });
            if (bench.Table.IsOver || client.Received.OfType<GamePlayerCompleteResponse>().Last().Index != 1)
                continue;
            Assert.Equal(StartCoins + 100, bench.Purse.BalanceOf(client.Id).Coins);

            // Whoever opens the game again learns once more what it has brought him.
            bench.Table.Lose(client.Id, client.Receive);
            Assert.Single(bench.Enter().Received.OfType<GameResultEarlyResponse>());
            bench.Table.Leave(client.Id);
            Assert.True(bench.Table.IsOver);
            Assert.Equal(StartCoins + 100, bench.Purse.BalanceOf(client.Id).Coins);
            return;
        }
    }

    [Fact]
    public void The_table_waits_until_the_throw_and_the_walk_have_been_shown()
    {
        using var bench = new TableBench(people: 1, computers: 1, seed: 3);
        var client = bench.Enter();
        var moments = new List<(TimeSpan Time, object Message)>();
        bench.RunUntil(() =>
        {
            var known = client.Received.Count;
            while (client.Act())
            {
            }
            moments.AddRange(client.Received.Skip(moments.Count).Select(message => (bench.Clock.Elapsed, message)));
            return bench.Table.IsOver;
        });
        var shownUntil = TimeSpan.Zero;
        foreach (var (time, message) in moments)
        {
            var isComputers = message is GameOperateResponse { Operate: Throw } thrown && thrown.Idx != client.Id
                || message is GamePlayerStatusResponse { Status: ChoosechessEnd } chosen && chosen.Idx != client.Id;
            if (isComputers)
                Assert.InRange((time - shownUntil).TotalSeconds, 0.3, 8);
            var shown = message switch
            {
                GameOperateResponse { Operate: Throw } => 1.0,
                ChessMoveResponse { gridPosition: < 100 } => 0.15,
                _ => 0,
            };
            shownUntil = (shownUntil > time ? shownUntil : time) + TimeSpan.FromSeconds(shown);
        }
    }

    [Fact]
    public void Chat_reaches_everybody_under_the_speakers_own_id()
    {
        using var bench = new TableBench(people: 2, computers: 0);
        var (one, two) = (bench.Enter(0), bench.Enter(1));
        bench.Table.Say(one.Id, new string('x', 500), 0);
        var heard = two.Last<GameRoomPlayerChatToAllRequestAndResponse>();
        Assert.Equal((one.Id, 200), (heard.Idx, heard.Msg.Length));
    }

    [Fact]
    public void A_throw_is_paid_once_and_only_for_those_who_are_there()
    {
        using var bench = new TableBench(people: 3, computers: 0);
        var (one, two, three) = (bench.Enter(0), bench.Enter(1), bench.Enter(2));
        var tomato = new Good { Kind = GoodsKind.Throws, Id = 7, Coins = 20 };
        bench.Purse.Give(one.Id, "a gift", Reason.Welcome, new Amount(GoodsKind.Throws, tomato.Id));
        var coins = bench.Purse.BalanceOf(one.Id).Coins;
        bench.Table.Leave(three.Id);

        bench.Table.Throw(one.Id, tomato, [two.Id, three.Id, two.Id]);
        Assert.Equal([two.Id], two.Last<GameRoomPlayerPropResponse>().receiveIds);
        Assert.Equal((coins, 0), (bench.Purse.BalanceOf(one.Id).Coins, bench.Purse.CountOf(one.Id, GoodsKind.Throws, tomato.Id)));
        bench.Table.Throw(one.Id, tomato, [two.Id]);
        Assert.Equal(coins - 20, bench.Purse.BalanceOf(one.Id).Coins);
    }

    [Fact]
    public void A_throw_that_cannot_be_has_a_reason_and_costs_nothing()
    {
        using var bench = new TableBench(people: 3, computers: 0);
        var (one, two, three) = (bench.Enter(0), bench.Enter(1), bench.Enter(2));
        var before = bench.Purse.BalanceOf(one.Id);
        bench.Table.Leave(three.Id);
        Assert.Equal(ErrorCode.GameoperateFaildSitNostool, Refusal(new Good { Id = 1, Coins = 20 }, three));
        Assert.Equal(ErrorCode.NoMoney, Refusal(new Good { Id = 1, Coins = 2_000_000_000 }, two));
        Assert.Equal(ErrorCode.NoDiamond, Refusal(new Good { Id = 1, Diamonds = 101 }, two));
        Assert.Equal(ErrorCode.VipExpire, Refusal(new Good { Id = 1, Coins = 1, Vip = 1 }, two));
        Assert.Equal(ErrorCode.ItemNumNotEnough, Refusal(new Good { Id = 1 }, two));
        Assert.Equal(before, bench.Purse.BalanceOf(one.Id));
        Assert.Empty(two.Received.OfType<GameRoomPlayerPropResponse>());

        ErrorCode Refusal(Good gift, TableBench.Client at)
        {
            bench.Table.Throw(one.Id, gift with { Kind = GoodsKind.Throws }, [at.Id]);
            return one.Last<GameRoomPlayerPropResponse>().Code;
        }
    }

    [Fact]
    public void What_is_meant_for_the_partner_reaches_nobody_else()
    {
        using var bench = new TableBench(people: 4, computers: 0, mode: TableMode.Team);
        var people = Enumerable.Range(0, 4).Select(bench.Enter).ToArray();
        var teams = people[0].Last<QuickEnterRoomResponse>().teamInfo;
        Assert.Equal([people[0].Id, people[2].Id, people[1].Id, people[3].Id], [teams.teamAPlayer1, teams.teamAPlayer2, teams.teamBPlayer1, teams.teamBPlayer2]);
        bench.Table.Say(people[0].Id, "for both teams", 0);
        bench.Table.Say(people[0].Id, "for you", 0, isForPartner: true);
        Assert.Equal(["for you", "for both teams", "for you", "for both teams"], people.Select(person => person.Last<GameRoomPlayerChatToAllRequestAndResponse>().Msg));
    }

    [Fact]
    public void Whoever_leaves_his_team_after_a_throw_without_a_move_ends_the_game_for_nobody_else()
    {
        using var bench = new TableBench(people: 4, computers: 0, type: RoomType.Normal, mode: TableMode.Team);
        var people = Enumerable.Range(0, 4).Select(bench.Enter).ToArray();
        bench.RunUntil(() => people[0].IsAsked(ThrowStart));
        bench.Table.ForceDice(people[0].Id, 1, 2);
        people[0].Ask(GameOperate.Throw);
        bench.Table.Leave(people[0].Id);
        bench.RunUntil(() => people[1].IsAsked(ThrowStart));
        Assert.False(bench.Table.IsOver);
    }

    [Fact]
    public void Who_leaves_his_team_is_gone_for_himself_only()
    {
        using var bench = new TableBench(people: 4, computers: 0, mode: TableMode.Team);
        var people = Enumerable.Range(0, 4).Select(bench.Enter).ToArray();
        bench.Table.Leave(people[0].Id);
        Assert.Single(people[0].Received.OfType<QuitRoomResponse>());
        Assert.Empty(people[2].Received.OfType<QuitRoomResponse>());
        Assert.False(bench.Table.Admits(people[0].Id, bench.Table.TicketOf(people[0].Id)));
    }

    /// <summary>What the server plays for him afterwards isn't his, nor does it end the row of victories that he has begun elsewhere.</summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(12, 1)]
    public void Whoever_leaves_his_team_is_done_with_the_game_at_once(int throws, int counted)
    {
        var scored = new List<int>();
        var race = new TableRace(static _ => null, (player, _) => scored.Add(player), static _ => 0, static _ => null, 0, 0);
        using var bench = new TableBench(people: 4, computers: 0, RoomType.Normal, mode: TableMode.Team, race: race);
        var (leaver, watcher) = (bench.People[0], bench.Enter(1));
        var told = new List<GameEnded>();
        bench.Table.PlayerDone += told.Add;
        bench.RunUntil(() => watcher.Received.OfType<GameOperateResponse>().Count(done => done.Operate == Throw && done.Idx == leaver) == throws);
        scored.Clear();
        bench.Table.Leave(leaver);
        Assert.Equal(counted, told.Count);
        bench.RunUntil(() => bench.Table.IsOver);
        Assert.Equal(3 + counted, told.Count);
        Assert.Equal(Enumerable.Repeat(leaver, counted), told.Where(static ended => ended.HasLeft).Select(static ended => ended.Player));
        Assert.Equal(counted, bench.Accounts.Find(leaver)!.Games);
        Assert.Equal(bench.People.Skip(1), scored.Distinct().Order());
    }

    [Fact]
    public void Whoever_comes_back_before_he_has_walked_the_steps_that_he_won_still_has_them()
    {
        using var bench = new TableBench(people: 2, computers: 0);
        var client = bench.Enter();
        GameMapEventResponse? won = null;
        bench.RunUntil(() => (won = client.Received.OfType<GameMapEventResponse>().FirstOrDefault(award => award is { awardNum: > 0, Result: 1 } && award.Idx == client.Id)) != null);
        bench.Table.Refresh(client.Id);
        Assert.Equal(won!.awardNum, client.Last<QuickEnterRoomResponse>().Player.Players[0].diceInfoes[2].Num);
        bench.RunUntil(() => client.IsAsked(ThrowStart));
        bench.Table.Refresh(client.Id);
        Assert.Empty(client.Last<QuickEnterRoomResponse>().Player.Players[0].diceInfoes);
    }

    /// <summary>The clients count each thing on which a piece has come to rest, also when a rocket or a portal has brought it there, or a partner has thrown.</summary>
    [Theory]
    [InlineData(RoomType.Prop, TableMode.Public)]
    [InlineData(RoomType.Gank, TableMode.Public)]
    [InlineData(RoomType.Quick, TableMode.Team)]
    public void What_a_piece_finds_belongs_to_its_owner(RoomType rules, TableMode mode)
    {
        List<int> found = [], seen = [];
        for (var seed = 1; seed <= 15; seed++)
        {
            var race = new TableRace(static _ => null, (player, deed) => found.AddRange(deed == RaceDeed.Thing ? [player] : []), static _ => 0, static _ => null, 0, Things: 12);
            using var bench = new TableBench(people: 4, computers: 0, rules, seed: seed, mode: mode, race: race);
            var client = bench.Enter();
            bench.Table.TellThings(client.Id);
            var things = client.Last<FlushActivityPropResponse>().gridProps.Select(static thing => (thing.Area, thing.gridPosition)).ToHashSet();
            bench.RunUntil(() => bench.Table.IsOver);
            seen.AddRange(client.Received.OfType<ChessMoveResponse>().Where(move => things.Remove((move.Area, move.gridPosition))).Select(move => bench.People[(move.chessId - 1) / GameRules.PiecesPerPlayer]));
        }
        Assert.NotEmpty(seen);
        Assert.Equal(seen, found);
    }

    [Fact]
    public void No_magic_thing_falls_on_one_of_an_event()
    {
        for (var seed = 1; seed <= 15; seed++)
        {
            var race = new TableRace(static _ => null, static (_, _) => { }, static _ => 0, static _ => null, 0, Things: 3);
            using var bench = new TableBench(people: 4, computers: 0, RoomType.Prop, seed: seed, race: race);
            var client = bench.Enter();
            bench.Table.TellThings(client.Id);
            var things = client.Last<FlushActivityPropResponse>().gridProps.Select(static thing => (thing.Area, thing.gridPosition)).ToHashSet();
            bench.RunUntil(() => bench.Table.IsOver);
            foreach (var message in client.Received)
                if (message is ChessMoveResponse move)
                    things.Remove((move.Area, move.gridPosition));
                else if (message is GameMapPropChangeResponse change)
                    Assert.DoesNotContain(change.propGrids, prop => things.Contains((prop.Area, prop.gridPosition)));
        }
    }

    /// <summary>The client counts along as it shows them. What it was told too early would be counted twice for a moment.</summary>
    [Fact]
    public void Points_of_a_race_are_told_when_the_last_ones_have_been_shown()
    {
        ServerClock? clock = null;
        TimeSpan? earned = null;
        List<TimeSpan> pauses = [];
        var race = new TableRace(_ =>
        {
            if (earned is { } last)
                pauses.Add(clock!.Elapsed - last);
            return null;
        }, (_, _) => earned = clock!.Elapsed, static _ => 0, static _ => null, 0, Things: 0);
        for (var seed = 1; seed <= 5; seed++)
        {
            using var bench = new TableBench(people: 2, computers: 0, RoomType.Normal, seed: seed, race: race);
            (clock, earned) = (bench.Clock, null);
            bench.Enter();
            bench.RunUntil(() => bench.Table.IsOver);
        }
        Assert.NotEmpty(pauses);
        Assert.All(pauses, static pause => Assert.InRange(pause, Pace.RacePoints, TimeSpan.MaxValue));
    }

    [Fact]
    public void Points_that_a_capture_brings_only_on_the_screen_are_taken_back()
    {
        var race = new TableRace(static _ => new GameRankData(), static (_, _) => { }, static _ => 0, static _ => null, 0, Things: 0) { CountsCapture = static (_, _) => false };
        using var bench = new TableBench(people: 2, computers: 0, RoomType.Normal, race: race);
        var client = bench.Enter();
        bench.RunUntil(() => client.Received.OfType<ChessMoveResponse>().Any(static move => move.fightId != 0 && move.chessId <= GameRules.PiecesPerPlayer));
        Assert.Empty(client.Received.OfType<FlushGameRankInfoResponse>());
        bench.Run(TimeSpan.FromSeconds(5));
        Assert.Single(client.Received.OfType<FlushGameRankInfoResponse>());
    }
}
