using System.Numerics;
using MiniGame;
using MiniGame.BlockElimination;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Blocks in its window, by the hand of a player, against the real server.</summary>
public sealed class BlocksTests : IDisposable
{
    readonly TestClient client = new();

    public BlocksTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    static BlockEliminationLogic Logic => BlockEliminationLogic.Inst;

    static BlockEliminationData Game => Logic.LogicData;

    static MiniGameState State => Logic.Controller?.CurState ?? MiniGameState.None;

    static void Open(int seed = 1)
    {
        TestApp.Until(static () => TutorialController.Inst.HaveInit);
        Game.Luck = new Random(seed);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockElimination);
        TestApp.Until(() => State is MiniGameState.Playing or MiniGameState.WaitingRevive);
        TestApp.Run(0.5);
    }

    static Node Slot(int index) => Hand.Part(UIDataMgr.UIBlockElimination, "slots")!.Children.OrderBy(static slot => slot.Position.X).ElementAt(index);

    /// <summary>Drags a shape until its upper left corner hangs over a cell.</summary>
    static void Drag(int index, (int X, int Y) anchor, Vector2 off = default, bool letGo = true)
    {
        var (start, end) = BlocksPlayer.Drag(index, anchor, off);
        Pointer.Down(start);
        TestApp.Run(0.05);
        for (var part = 1; part <= 4; part++)
        {
            Pointer.Move(Vector2.Lerp(start, end, part / 4f));
            Scene.Current.Step(1 / 60.0);
        }
        if (letGo)
            Pointer.Up(end);
        Scene.Current.Step(1 / 60.0);
    }

    static void PlayToEnd(double care = 0.4)
    {
        var player = new BlocksPlayer(Game, new Random(1), care);
        // He sees the board before he reaches for a block: the offer to go on has just left it.
        TestApp.Run(0.3);
        while (State == MiniGameState.Playing)
        {
            var (index, anchor) = player.Choose();
            var moves = Game.MoveCount;
            Drag(index, anchor);
            Assert.Equal(moves + 1, Game.MoveCount);
            TestApp.Run(0.3);
        }
    }

    [Fact]
    public void A_game_that_was_asked_for_over_a_broken_line_begins_when_it_is_back()
    {
        TestApp.Until(static () => TutorialController.Inst.HaveInit);
        Intel.Refresh(NetworkReachability.None);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockElimination);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
        Assert.Equal(MiniGameState.WaitingStart, State);
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(static () => State == MiniGameState.Playing && !UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
    }

    [Fact]
    public void A_game_that_comes_while_he_looks_at_the_ranking_is_there_when_he_comes_back()
    {
        TestApp.Until(static () => TutorialController.Inst.HaveInit);
        HallNet.Inst.PauseMsgCenter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockElimination);
        Hand.Tap(UIDataMgr.UIBlockElimination, "btnRank");
        TestApp.Until(static () => UIManager.Inst.IsCovered(UIDataMgr.UIBlockElimination));
        HallNet.Inst.ResumeMsgCenter();
        TestApp.Until(static () => Game.RoomId != 0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBlockEliminationRank);
        TestApp.Run(1);
        var (index, anchor) = new BlocksPlayer(Game, new Random(2), 1).Choose();
        Drag(index, anchor);
        Assert.Equal(1, Game.MoveCount);
    }

    [Fact]
    public void Whoever_begins_anew_before_his_saved_game_has_come_finds_an_empty_board()
    {
        Open();
        var (index, anchor) = new BlocksPlayer(Game, new Random(2), 1).Choose();
        Drag(index, anchor);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBlockElimination);
        TestClient.Settle();
        HallNet.Inst.PauseMsgCenter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockElimination);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockEliminationSetting);
        Hand.Tap(UIDataMgr.UIBlockEliminationSetting, "Restart");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        HallNet.Inst.ResumeMsgCenter();
        TestApp.Until(static () => State == MiniGameState.Playing);
        TestClient.Settle();
        Assert.Equal((0, 0), (Game.MoveCount, Game.Score));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 400)]
    public void A_shape_lies_at_the_mouse_and_hangs_above_a_finger(int finger, float above)
    {
        Open();
        Pointer.Down(Slot(0).LocalToWorld(Slot(0).Rect.Centre), finger);
        TestApp.Run(0.3);
        Assert.Equal(above, Slot(0).GetComponent<ShapeSlot>()!.Widget.Node.Position.Y - Pointer.Position.Y, 1f);
    }

    [Fact]
    public void The_points_of_a_move_rise_from_where_it_was_made()
    {
        Open();
        var shape = Game.CurrentShapes[0]!;
        var anchor = (X: 8 - (int)shape.raycastSize.X, Y: 8 - (int)shape.raycastSize.Y);
        Drag(0, anchor);
        TestApp.Run(0.5);

        var board = Hand.Part(UIDataMgr.UIBlockElimination, "map")!;
        var points = Hand.Part(UIDataMgr.UIBlockElimination, "addScore")!;
        var place = board.WorldToLocal(points.Position) / BlockEliminationDefine.BlockSize;
        Assert.InRange(place.X, anchor.X, 8);
        Assert.InRange(-place.Y, anchor.Y - 1.5f, anchor.Y);
    }

    [Fact]
    public void The_points_of_a_move_can_be_read_though_the_next_one_comes_quickly()
    {
        Open();
        Drag(0, (0, 0));
        TestApp.Run(0.2);
        Drag(1, (4, 7 - (int)Game.CurrentShapes[1]!.raycastSize.Y));
        TestApp.Run(0.2);
        var board = Hand.Part(UIDataMgr.UIBlockElimination, "map")!;
        Assert.Equal(2, board.GetComponentsInChildren<Text>().Count(static text => text.Content?.StartsWith('+') == true && text.Node.Scale.X > 0.9f));
        TestApp.Run(2);
        Assert.Single(board.GetComponentsInChildren<BlockEliminationAddScoreWidget>());
    }

    void FillTwoRows()
    {
        Open();
        const int square = 13;
        Game.CurrentShapes[0] = Game.ShapeNormalGroup.FindShapeById(square);
        for (var x = 2; x < 8; x++)
            (Game.Map.Grids[x, 6], Game.Map.Grids[x, 7]) = (1, 1);
        Drag(0, (0, 6));
    }

    [Fact]
    public void Hits_in_a_row_are_counted_where_they_were_made()
    {
        FillTwoRows();
        TestApp.Run(0.2);
        var board = Hand.Part(UIDataMgr.UIBlockElimination, "map")!;
        var words = board.GetComponentsInChildren<Text>().Single(static text => text.Content == "2 in a row");
        var place = board.WorldToLocal(words.Node.Position) / BlockEliminationDefine.BlockSize;
        Assert.InRange(place.X, 0, 2);
        Assert.InRange(-place.Y, 4, 6);
    }

    [Fact]
    public void Whoever_looks_at_the_ranking_right_after_a_good_move_finds_all_his_points()
    {
        FillTwoRows();
        Pointer.Tap(Hand.Part(UIDataMgr.UIBlockElimination, "btnRank")!);
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBlockEliminationRank);
        TestApp.Run(1);
        Assert.Equal($"{Game.Score}", Hand.Text(UIDataMgr.UIBlockElimination, "txtScore"));
    }

    [Fact]
    public void Quick_moves_never_take_points_from_those_that_are_counted_up()
    {
        Open();
        var seen = new List<int>();
        for (var frame = 0; frame < 60; frame++)
        {
            if (frame % 20 == 0)
                Drag(frame / 20, (frame / 20 * 2, frame / 20));
            TestApp.Run(1 / 60.0);
            seen.Add(int.Parse(Hand.Text(UIDataMgr.UIBlockElimination, "txtScore")));
        }
        Assert.Equal(3, Game.MoveCount);
        Assert.Equal(seen.Order(), seen);
    }

    [Fact]
    public void He_plays_to_the_end_goes_on_for_diamonds_and_finds_his_result_in_the_ranking()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        PlayToEnd();
        Hand.Draw("end of the board");
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "btnDiamond");
        TestApp.Until(() => State == MiniGameState.Playing);
        Assert.All(Game.CurrentShapes, static shape => Assert.NotNull(shape));
        PlayToEnd();
        Hand.See(UIDataMgr.UIBlockEliminationRevive, "btnShare");
        Assert.False(Hand.Shows(UIDataMgr.UIBlockEliminationRevive, "txtDiamond"), "what he has is told though nothing costs diamonds");
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "btnShare");
        TestApp.Until(() => State == MiniGameState.Playing);
        PlayToEnd();
        var score = Game.Score;
        Hand.See(UIDataMgr.UIBlockEliminationResult, "btnQuit");
        TestApp.Until(() => State == MiniGameState.GameOver);
        TestApp.Run(2);
        Hand.Draw("result");
        Assert.Equal(LocalizationManager.GetLocalizationData("puzzle_record"), Hand.Text(UIDataMgr.UIBlockEliminationResult, "title"));
        Hand.Tap(UIDataMgr.UIBlockEliminationResult, "btnRestart");
        TestApp.Until(() => State == MiniGameState.Playing);
        Assert.Equal((0, score), (Game.Score, Game.HighScore));
        Hand.Tap(UIDataMgr.UIBlockElimination, "btnRank");
        TestApp.Until(() => Logic.GetGlobalRankInfo().MyRank > 0);
        Hand.See(UIDataMgr.UIBlockEliminationRank, "myRankItem/txtRank");
        Assert.Equal(score, Logic.GetGlobalRankInfo().MyScore);
        Assert.NotEqual("–", Hand.Text(UIDataMgr.UIBlockEliminationRank, "myRankItem/txtRank"));
    }

    [Fact]
    public void Whoever_looks_at_his_friends_and_back_still_sees_that_he_has_no_place_yet()
    {
        Open();
        Hand.Tap(UIDataMgr.UIBlockElimination, "btnRank");
        TestApp.Until(static () => Place() == "–");
        foreach (var tab in (int[])[1, 0, 1])
        {
            Hand.Tap(() => Hand.Part(UIDataMgr.UIBlockEliminationRank, "tabs")?.Children[tab]);
            TestClient.Settle();
            Assert.Equal("–", Place());
        }

        static string Place() => Hand.Text(UIDataMgr.UIBlockEliminationRank, "myRankItem/txtRank");
    }

    [Fact]
    public void The_white_names_of_the_three_best_stand_on_no_white_card()
    {
        Open();
        Hand.Tap(UIDataMgr.UIBlockElimination, "btnRank");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIBlockEliminationRank, "podium/number").Length > 1);
        Hand.See(UIDataMgr.UIBlockEliminationRank, "podium");
        Assert.All(Hand.Part(UIDataMgr.UIBlockEliminationRank, "podium")!.Children, static place => Assert.Equal("", place.GetComponent<Image>()!.Style));
    }

    /// <summary>He has told a friend to go on, and wants to once more.</summary>
    static void StartFilm()
    {
        Open();
        PlayToEnd(0.9);
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "btnShare");
        TestApp.Until(() => State == MiniGameState.Playing);
        PlayToEnd(0.9);
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "btnAd");
    }

    [Fact]
    public void Whoever_has_told_a_friend_can_go_on_once_more_for_a_film()
    {
        StartFilm();
        TestApp.Until(() => State == MiniGameState.Playing);
        Assert.False(Game.IsNeedRevive);
    }

    [Fact]
    public void Whoever_closes_the_film_too_early_can_choose_again_at_once()
    {
        StartFilm();
        Hand.Tap(UIDataMgr.UIFilm, "Panel/Close");
        TestApp.Run(0.5);
        Assert.Equal((false, MiniGameState.WaitingRevive), (UIManager.Inst.ExistUI(UIDataMgr.UILoading), State));
    }

    [Fact]
    public void Whoever_has_watched_a_film_to_go_on_goes_on_also_when_the_hall_was_away_at_its_end()
    {
        StartFilm();
        Hand.See(UIDataMgr.UIFilm, "left");
        HallNet.Inst.DisConnect(0);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIFilm));
        TestApp.Run(5);
        Assert.Equal(MiniGameState.WaitingRevive, State);
        HallNet.Inst.Reconnect();
        TestApp.Until(() => State == MiniGameState.Playing);
        Assert.False(Game.IsNeedRevive);
    }

    [Fact]
    public void Whoever_gives_up_before_the_hall_is_back_pays_nothing_for_going_on()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        PlayToEnd();
        var before = Diamonds();
        HallNet.Inst.WebSocket.DisConnect();
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "btnDiamond");
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "Panel/Close");
        HallNet.Inst.StartReconnect();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Assert.Equal(before, Diamonds());

        long Diamonds() => client.Server.Play((LocalServer.Purse purse) => purse.BalanceOf(PlayerData.Inst.id).Diamonds);
    }

    [Fact]
    public void Whoever_has_paid_to_go_on_and_grows_impatient_on_a_slow_line_goes_on()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        PlayToEnd(0.9);
        var before = Diamonds();
        Hand.See(UIDataMgr.UIBlockEliminationRevive, "btnDiamond");
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold($"{LocalServer.SocketKind.Hall}"));
        Pointer.Tap(Hand.Part(UIDataMgr.UIBlockEliminationRevive, "btnDiamond")!);
        TestApp.Until(() => Diamonds() < before);
        Pointer.Tap(Hand.Part(UIDataMgr.UIBlockEliminationRevive, "Panel/Close")!);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release($"{LocalServer.SocketKind.Hall}"));
        TestClient.Settle();
        Assert.Equal(MiniGameState.Playing, State);

        long Diamonds() => client.Server.Play(static (LocalServer.Purse purse) => purse.BalanceOf(PlayerData.Inst.id).Diamonds);
    }

    [Fact]
    public void Whoever_pays_to_go_on_and_leaves_before_the_answer_goes_on_when_he_is_back()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        PlayToEnd();
        Hand.See(UIDataMgr.UIBlockEliminationRevive, "btnDiamond");
        Pointer.Tap(Hand.Part(UIDataMgr.UIBlockEliminationRevive, "btnDiamond")!);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBlockEliminationRevive);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBlockElimination);
        TestClient.Settle();
        Open();
        Assert.Equal((MiniGameState.Playing, 1), (State, Game.RevivedCount));
    }

    [Fact]
    public void Whoever_wants_to_pay_for_going_on_and_is_never_answered_can_leave()
    {
        client.Server.Play(static (LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        PlayToEnd();
        client.Server.Play(static (LocalServer.Database database) => database.Execute($"CREATE TEMP TRIGGER fault BEFORE INSERT ON goods_changes BEGIN SELECT RAISE(ABORT, 'no payment'); END"));
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "btnDiamond");
        TestClient.Settle();
        Assert.NotEmpty(WiringCheckAttribute.Take());
        TestApp.Run(10);
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "Panel/Close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIBlockEliminationRevive));
    }

    [Fact]
    public void A_move_after_which_none_of_the_other_shapes_fits_ends_the_game_at_once()
    {
        const int pair = 4, square = 13;
        Open();
        (Game.CurrentShapes[0], Game.CurrentShapes[1], Game.CurrentShapes[2]) =
            (Game.ShapeNormalGroup.FindShapeById(pair), Game.ShapeNormalGroup.FindShapeById(square), Game.ShapeNormalGroup.FindShapeById(square));
        for (var x = 0; x < 8; x++)
        {
            for (var y = 0; y < 8; y++)
                Game.Map.Grids[x, y] = (x + y) % 2;
        }
        Game.Map.Grids[1, 0] = 0;
        Drag(0, (0, 0));
        TestApp.Run(0.1);
        Assert.Equal((1, MiniGameState.WaitingRevive), (Game.MoveCount, State));

        // He was about to take the next one.
        TestApp.Run(0.3);
        var giveUp = Hand.Part(UIDataMgr.UIBlockEliminationRevive, "Panel/Close")!;
        Pointer.Tap(giveUp.LocalToWorld(giveUp.Rect.Centre));
        Assert.Equal(MiniGameState.WaitingRevive, State);
    }

    [Fact]
    public void Whoever_is_asked_whether_his_result_goes_once_more_is_asked_no_more_when_it_has_arrived()
    {
        Open();
        PlayToEnd(0.9);
        Hand.See(UIDataMgr.UIBlockEliminationRevive, "Panel/Close");
        HallNet.Inst.PauseMsgCenter();
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "Panel/Close");
        TestApp.Run(2);
        Hand.Tap(UIDataMgr.UIBlockEliminationResult, "btnQuit");
        Hand.See(UIDataMgr.UIEndRequestTips, "btnConfirm");
        HallNet.Inst.ResumeMsgCenter();
        TestApp.Until(static () => State == MiniGameState.GameOver);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIEndRequestTips));
    }

    [Fact]
    public void The_result_is_there_again_when_the_page_over_it_has_closed()
    {
        Open();
        PlayToEnd(0.9);
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "Panel/Close");
        TestApp.Until(static () => State == MiniGameState.GameOver);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Hand.See(UIDataMgr.UIBlockEliminationResult, "title");
        Assert.Equal(LocalizationManager.GetLocalizationData("puzzle_record"), Hand.Text(UIDataMgr.UIBlockEliminationResult, "title"));
        Hand.Tap(UIDataMgr.UIBlockEliminationResult, "btnQuit");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIBlockElimination));
    }

    [Fact]
    public void The_server_is_gone_when_his_game_ends_and_the_score_waits_and_counts_once()
    {
        Open();
        PlayToEnd(0.9);
        client.StopServer();
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "Panel/Close");
        Hand.See(UIDataMgr.UIEndRequestTips, "btnConfirm");
        var score = Game.Score;
        client.StartServer();
        TestApp.Until(static () => PlayerData.Inst.IsLogined && HallNet.Inst.IsPlusConnected());
        TestApp.Run(2);
        Hand.Tap(UIDataMgr.UIEndRequestTips, "btnConfirm");
        TestApp.Until(() => State == MiniGameState.GameOver);
        Assert.Equal(score, Game.HighScore);
    }

    [Fact]
    public void Whoever_has_too_few_diamonds_finds_the_shop_over_the_box_and_the_box_behind_it()
    {
        Open();
        PlayToEnd(0.9);
        client.Server.Play((LocalServer.Purse purse) => purse.Take(PlayerData.Inst.id, LocalServer.Reason.Shop, LocalServer.Amount.Diamonds(purse.BalanceOf(PlayerData.Inst.id).Diamonds)));
        TestApp.Until(static () => PlayerData.Inst.diamond == 0);
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "btnDiamond");
        Hand.Tap(UIDataMgr.UIGameStore, "TabGroup/Coin");
        Keys.Press("Escape");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIGameStore));
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        TestApp.Until(static () => PlayerData.Inst.diamond == 100);
        Hand.Tap(UIDataMgr.UIBlockEliminationRevive, "btnDiamond");
        TestApp.Until(() => State == MiniGameState.Playing);
    }

    [Fact]
    public void In_a_row_of_hits_the_points_of_a_move_that_clears_nothing_come_after_it_too()
    {
        Open();
        var player = new BlocksPlayer(Game, new Random(2), 1);
        for (var isHit = true; isHit || Game.ComboCount < 2;)
        {
            var (lines, (index, anchor)) = (Game.ComboCount, player.Choose());
            Drag(index, anchor);
            isHit = Game.ComboCount != lines;
            if (isHit || lines < 2)
                TestApp.Run(2);
        }
        var points = Hand.Part(UIDataMgr.UIBlockElimination, "map/addScore")!;
        TestApp.Run(0.3);
        Assert.Equal(0, points.Scale.X);
        TestApp.Until(() => points.Scale.X > 0);
    }

    [Fact]
    public void Whoever_starts_again_keeps_the_points_that_he_had()
    {
        Open();
        var player = new BlocksPlayer(Game, new Random(2), 1);
        for (var move = 0; move < 4; move++)
        {
            var (index, anchor) = player.Choose();
            Drag(index, anchor);
            TestApp.Run(0.6);
        }
        var score = Game.Score;
        Assert.True(score > 0);
        Hand.Tap(UIDataMgr.UIBlockElimination, "btnSetting");
        Hand.Tap(UIDataMgr.UIBlockEliminationSetting, "Restart");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(() => State == MiniGameState.Playing && Game.RoomId != 0);
        Assert.Equal((0, score), (Game.Score, Game.HighScore));
    }

    [Fact]
    public void The_computer_fails_in_the_middle_and_the_game_goes_on_after_the_last_move()
    {
        Open();
        for (var start = 1; start <= 3; start++)
        {
            var (index, anchor) = new BlocksPlayer(Game, new Random(2), 1).Choose();
            Drag(index, anchor);
            TestClient.Settle();
            // Nothing that a window says when it closes.
            Logic.LogicData.ClearData();
            client.StayAway(TimeSpan.FromHours(1));
            client.Open("first");
            TestClient.LogIn();
            Open(3);
            Assert.Equal(start, Game.MoveCount);
        }
    }

    [Fact]
    public void Tomorrow_each_block_lies_where_it_lay()
    {
        Open();
        var player = new BlocksPlayer(Game, new Random(2), 1);
        for (var move = 0; move < 5; move++)
        {
            var (index, anchor) = player.Choose();
            Drag(index, anchor);
            TestApp.Run(0.6);
        }
        var (cells, shapes, score) = (Game.Map.Grids.Cast<int>().ToArray(), Game.CurrentShapes.ToArray(), Game.Score);
        Hand.Tap(UIDataMgr.UIBlockElimination, "btnSetting");
        Hand.Tap(UIDataMgr.UIBlockEliminationSetting, "Exit");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIBlockElimination));
        client.StayAway(TimeSpan.FromDays(1));
        client.Open("first");
        TestClient.LogIn();
        Open(3);
        Assert.Equal(cells, Game.Map.Grids.Cast<int>());
        Assert.Equal(shapes.Select(static shape => shape?.id), Game.CurrentShapes.Select(static shape => shape?.id));
        Assert.Equal(score, Game.Score);

        // Whoever closes the program in the middle finds it again too.
        var (next, place) = new BlocksPlayer(Game, new Random(2), 1).Choose();
        Drag(next, place);
        TestApp.Run(0.6);
        score = Game.Score;
        client.StayAway(TimeSpan.FromHours(1));
        client.Open("first");
        TestClient.LogIn();
        Open(3);
        Assert.Equal(score, Game.Score);
    }

    [Fact]
    public void A_shape_snaps_in_close_by_and_returns_from_where_it_does_not_fit()
    {
        Open();
        Drag(0, (0, 0), new Vector2(60, -50));
        Assert.Equal(1, Game.MoveCount);
        Assert.NotEqual(0, Game.Map.Grids[0, 0] + Game.Map.Grids[0, 1] + Game.Map.Grids[1, 0]);
        Drag(1, (20, 0));
        TestApp.Run(0.5);
        Assert.Equal((1, default), (Game.MoveCount, Slot(1).FindBelow("widget")!.AnchoredPosition));

        // Another window comes over the board while a shape is in the air.
        Drag(1, (3, 3), letGo: false);
        Assert.Equal(1, Game.CurrentDragShapeIdx);
        Hand.Draw("in the air");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockEliminationRank, Logic);
        TestApp.Run(1);
        Pointer.Up(default);
        Assert.Equal((1, -1), (Game.MoveCount, Game.CurrentDragShapeIdx));
    }

    [Fact]
    public void A_shape_returns_when_another_program_takes_the_window_away_from_it()
    {
        Open();
        Drag(0, (3, 3), letGo: false);
        Pointer.Cancel();
        TestApp.Run(0.5);
        Assert.Equal((0, -1, default), (Game.MoveCount, Game.CurrentDragShapeIdx, Slot(0).FindBelow("widget")!.AnchoredPosition));
    }
}
