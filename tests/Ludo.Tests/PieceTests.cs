using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What a piece shows of the server's moves, and when it lets the next message through.</summary>
public sealed class PieceTests
{
    const ChessMapArea Red = ChessMapArea.Red, Green = ChessMapArea.Green, Blue = ChessMapArea.Blue;

    static readonly int Walker = ScriptedTable.PieceOf(Red, 0);
    static readonly int Victim = ScriptedTable.PieceOf(Blue, 0);

    static Piece Piece(int id) => PieceManager.Inst!.GetChessById(id)!;

    /// <summary>How long the message that is being shown holds the next one back.</summary>
    [Theory]
    [InlineData(1, 5, 0, 0.68)]
    [InlineData(10, 12, 0, 0.34)]
    [InlineData(ScriptedTable.AtHome, 5, 0, 0.15)]
    [InlineData(1, 3, 1, 0.17 + 0.35)]
    [InlineData(ScriptedTable.AtHome, 5, 1, 0.15)]
    public void A_move_holds_the_next_message_until_it_has_been_seen(int from, int to, int captures, double seconds)
    {
        var places = new Dictionary<int, MoveInfo> { [Walker] = new(from, Red) };
        if (captures > 0)
            places[Victim] = new MoveInfo(to, Red);
        using var table = new ScriptedTable(places: places);

        table.Move(Walker, new MoveInfo(to, Red), captures > 0 ? Victim : 0);
        Assert.Equal(seconds, ScriptedTable.TimeUntilReleased(), 0.05);

        Assert.Equal(LDConfig.LD_MAP_POS[to], Piece(Walker).Node.AnchoredPosition);
        Assert.Equal(captures > 0 ? ChessStatus.KILL_TO_HOME : ChessStatus.HOME, Piece(Victim).chessStatus);
        TestApp.Run(2);
        Assert.Equal(ChessStatus.HOME, Piece(Victim).chessStatus);
        Assert.Equal(LDConfig.LD_START_POS_ARRAY[3][0], Piece(Victim).Node.AnchoredPosition);
    }

    [Fact]
    public void The_pieces_of_a_game_that_begins_behind_another_page_are_there_when_its_board_is_seen()
    {
        using var table = new ScriptedTable([Red, Blue]);
        var colour = new PlayerColorSelect { Idx = ScriptedTable.IdOf(Green), Color = Green };
        colour.Chesses.AddRange(Enumerable.Range(0, 4).Select(static index => new ChessData { chessId = ScriptedTable.PieceOf(Green, index), Area = Green, gridPosition = ScriptedTable.AtHome + index }));
        var board = ScriptedTable.Board.Node;
        board.SetActive(false);
        PieceManager.Inst!.InitPieces(colour, 2, null);
        board.SetActive(true);
        TestApp.Run(1);
        Assert.Equal(Vector2.One, ScriptedTable.Piece(Green, 3).Node.Scale);
    }

    [Fact]
    public void A_piece_shows_that_it_is_safe_where_it_hides_the_flower()
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(10, Red), [Victim] = new(1, Red) });
        Assert.Equal(0, Signs());
        table.Move(Walker, new MoveInfo(12, Red));
        TestApp.Run(1);
        Assert.Equal(1, Signs());

        static int Signs() => PieceManager.Inst!.LabelLayer.Children.Count(static signs => signs.Find("safe")?.ActiveSelf == true);
    }

    /// <summary>Those who stand together have one between them, also while one of them is asked how far he goes.</summary>
    [Theory]
    [InlineData(new[] { 3, 3, 3, 3 }, 1)]
    [InlineData(new[] { 3, 3, 4, 5 }, 3)]
    [InlineData(new[] { 8, 9, 10, 10 }, 3)]
    public void No_number_of_steps_lies_over_another_one(int[] cells, int count)
    {
        var pieces = cells.Select(static (_, index) => ScriptedTable.PieceOf(Red, index)).ToArray();
        using var table = new ScriptedTable(prepare: static room => room.Block = 1, places: pieces.Zip(cells).ToDictionary(static piece => piece.First, static piece => new MoveInfo(piece.Second, Red)));
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        table.Offer([.. pieces.Zip(cells).SelectMany(static piece => new[] { 2, 4, 6 }.Select(steps => (piece.First, new MoveInfo(piece.Second + steps, Red), steps)))]);
        TestApp.Run(0.5);
        Check();
        Piece(pieces[3]).Choice.OnPieceClick();
        TestApp.Run(0.5);
        Check(asked: cells.Count(cell => cell == cells[3]) == 1 ? 1 : 0);
        Assert.True(UIManager.Inst.GetUI(UIDataMgr.UILudo)!.GoBack());
        TestApp.Run(0.5);
        Check();

        void Check(int asked = 0)
        {
            var numbers = PieceManager.Inst!.LabelLayer.Children.Select(static labels => labels.Find("selectedStep/Text")).OfType<Node>().Where(static number => number.ActiveInHierarchy).ToArray();
            Assert.Equal(count - asked, numbers.Length);
            Assert.All(numbers, number => Assert.DoesNotContain(numbers, other => other != number
                && Math.Abs(other.Position.X - number.Position.X) < (other.Size.X + number.Size.X) / 2 && Math.Abs(other.Position.Y - number.Position.Y) < (other.Size.Y + number.Size.Y) / 2));
        }
    }

    [Fact]
    public void A_piece_that_was_just_captured_can_leave_home_at_once()
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(1, Red), [Victim] = new(3, Red) });
        table.Move(Walker, new MoveInfo(3, Red), Victim);
        ScriptedTable.TimeUntilReleased();

        table.Move(Victim, new MoveInfo(5, Blue));
        Assert.Equal(0.15, ScriptedTable.TimeUntilReleased(), 0.05);
        TestApp.Run(2);
        Assert.Equal(ChessStatus.ONTHEWAY, Piece(Victim).chessStatus);
        Assert.Equal(LDConfig.LD_MAP_POS[24 * 3 + 5], Piece(Victim).Node.AnchoredPosition);
    }

    [Fact]
    public void A_walk_that_began_ahead_of_the_server_still_captures()
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(1, Red), [Victim] = new(4, Red) });
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        table.Offer((Walker, new MoveInfo(4, Red), 3));
        Piece(Walker).Choice.OnPieceClick();
        Assert.Equal(0, GameNet.Inst.HandOut);
        TestApp.Run(1);

        table.Move(Walker, new MoveInfo(4, Red), Victim);
        Assert.Equal(0, GameNet.Inst.HandOut);
        Assert.Equal(ChessStatus.KILL_TO_HOME, Piece(Victim).chessStatus);
    }

    [Fact]
    public void Pieces_of_one_cell_stand_apart_and_close_up_again()
    {
        var second = ScriptedTable.PieceOf(Red, 1);
        using var table = new ScriptedTable(places: new() { [Walker] = new(1, Red), [second] = new(3, Red) });
        table.Move(Walker, new MoveInfo(3, Red));
        Assert.Equal(0.34 + 0.2, ScriptedTable.TimeUntilReleased(), 0.05);
        Assert.Equal([new Vector2(0, 55), new Vector2(0, -55)], new[] { Walker, second }.Select(id => Piece(id).SubLocalPos).OrderByDescending(place => place.Y));
        Assert.Single(Scene.Find("nodeVfxT")!.Children);

        table.Move(Walker, new MoveInfo(6, Red));
        TestApp.Run(1);
        Assert.Equal(Vector2.Zero, Piece(second).SubLocalPos);
        Assert.Empty(Scene.Find("nodeVfxT")!.Children);
    }

    /// <summary>The server tells them in the order of their numbers, whoever came first.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Pieces_of_one_cell_keep_their_sides_when_the_line_is_back(bool hasFirstMoved)
    {
        var (one, other) = (ScriptedTable.PieceOf(Green, 0), ScriptedTable.PieceOf(Green, 1));
        var there = new MoveInfo(3, Green);
        using var table = new ScriptedTable(places: new() { [one] = hasFirstMoved ? new(1, Green) : there, [other] = hasFirstMoved ? there : new(1, Green) });
        table.Move(hasFirstMoved ? one : other, there);
        ScriptedTable.TimeUntilReleased();
        var sides = (Piece(one).SubLocalPos, Piece(other).SubLocalPos);
        Assert.NotEqual(sides.Item1, sides.Item2);
        table.Restore(new() { [one] = there, [other] = there }, Red);
        Assert.Equal(sides, (Piece(one).SubLocalPos, Piece(other).SubLocalPos));
    }

    [Theory]
    [InlineData(145, true)]
    [InlineData(155, false)]
    public void A_tap_beside_a_piece_means_that_piece(float distance, bool isMeant)
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(12, Red) });
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        table.Offer((Walker, new MoveInfo(14, Red), 2), (Walker, new MoveInfo(0, Green), 5));
        EventManager.Invoke("pelmar_touch_board", Piece(Walker).Node.Position + new Vector2(distance, 0));
        TestApp.Run(0.1);
        Assert.Equal(isMeant, Scene.Find("option0") != null);
    }

    [Fact]
    public void Whoever_waits_with_the_mouse_over_his_piece_takes_it_at_once()
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(12, Red) });
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        // Beside the figure it is the board that lies there until then.
        var place = Piece(Walker).Picture.LocalToWorld(Piece(Walker).Picture.Rect.Centre) + new Vector2(44, 0);
        Pointer.Move(place);
        TestApp.Run(1);
        table.Offer((Walker, new MoveInfo(14, Red), 2), (Walker, new MoveInfo(0, Green), 5));
        TestApp.Run(0.1);
        Pointer.Tap(place);
        TestApp.Run(0.1);
        Assert.NotNull(Scene.Find("option0"));
    }

    /// <summary>The phrases lie over the board.</summary>
    [Theory]
    [InlineData(true, 0.15, false)]
    [InlineData(true, 0.35, false)]
    [InlineData(true, 0.55, true)]
    [InlineData(false, 0.3, true)]
    public void Whoever_taps_a_phrase_twice_chooses_no_piece_below_it_but_after_a_tap_beside_the_phrases_he_can_at_once(bool speaks, double pause, bool chooses)
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(12, Red) });
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        table.Offer((Walker, new MoveInfo(14, Red), 2), (Walker, new MoveInfo(0, Green), 5));
        Scene.Current.Root.AddComponent<Game.GameHallMgr>().Init();
        Pointer.Tap(Scene.Find("toggleEmoji")!);
        TestApp.Run(1);
        var place = Piece(Walker).Picture.LocalToWorld(Piece(Walker).Picture.Rect.Centre);
        Pointer.Tap(speaks ? place : new Vector2(0, 400));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILDQuickChat));
        TestApp.Run(pause);
        Pointer.Tap(place);
        TestApp.Run(0.1);
        Assert.Equal(chooses, Scene.Find("option0") != null);
    }

    [Fact]
    public void A_piece_behind_the_news_of_a_capture_can_be_chosen()
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(15, ChessMapArea.Yellow) });
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        table.Say(Command.GameMapEvent, new GameMapEventResponse { Idx = ScriptedTable.IdOf(Red), Event = MapEvent.FightAward, awardNum = 20, Result = 1 });
        table.Offer((Walker, new MoveInfo(1, Blue), 2), (Walker, new MoveInfo(4, Blue), 5));
        TestApp.Run(0.5);
        var (news, piece) = (Scene.Find("gameToast")!, Piece(Walker).Picture);
        Assert.True(WindowMotion.IsShown(news) && news.Rect.Contains(news.WorldToLocal(piece.LocalToWorld(piece.Rect.Centre))));
        Pointer.Tap(piece);
        TestApp.Run(0.1);
        Assert.NotNull(Scene.Find("option0"));
    }

    [Fact]
    public void What_tells_of_the_microphone_takes_no_tap()
    {
        using var table = new ScriptedTable();
        EventManager.Invoke(EventEnum.LudoMicTipShow);
        TestApp.Run(0.5);
        var tip = Scene.Find("goMicTip")!;
        Assert.True(WindowMotion.IsShown(tip));
        Assert.DoesNotContain(Pointer.Under(tip.LocalToWorld(tip.Rect.Centre)), node => node.Parent == tip || node == tip);
    }

    [Fact]
    public void A_tap_on_another_piece_chooses_that_one_and_a_second_tap_none()
    {
        var other = ScriptedTable.PieceOf(Red, 1);
        using var table = new ScriptedTable(places: new() { [Walker] = new(12, Red), [other] = new(2, Red) });
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        table.Offer((Walker, new MoveInfo(14, Red), 2), (Walker, new MoveInfo(15, Red), 3), (other, new MoveInfo(4, Red), 2), (other, new MoveInfo(5, Red), 3));
        var chosen = new List<int>();
        EventManager.AddEvent<ChessInfo, Action<int>, Action>(EventEnum.SelectChess, PieceManager.Inst!, (piece, _, _) => chosen.Add(piece.chessId));
        foreach (var id in (int[])[Walker, other, other, Walker])
        {
            Pointer.Tap(Piece(id).Picture);
            TestApp.Run(0.5);
        }
        Assert.Equal([Walker, other, Walker], chosen);
        Assert.True(UIManager.Inst.GetUI(UIDataMgr.UILudo)!.GoBack());
        TestApp.Run(0.5);
        Assert.Equal((null, false), (Scene.Find("option0"), UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2)));
        Assert.True(Piece(other).Choice.IsTouchable);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void A_tap_on_a_marked_cell_goes_there(int steps)
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(12, Red) });
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        table.Offer((Walker, new MoveInfo(13, Red), 1), (Walker, new MoveInfo(16, Red), 4));
        LDGameManager.Inst.ChessHintToggle.Value = true;
        Pointer.Tap(Piece(Walker).Picture);
        TestApp.Run(0.5);
        Pointer.Tap(Scene.Find("grid_marks")!.Children.Single(mark => mark.AnchoredPosition == LDConfig.LD_MAP_POS[12 + steps]));
        TestApp.Until(() => Choices().Any());
        Assert.Equal([steps], Choices());

        IEnumerable<int> Choices() => table.Heard.Where(static message => message.Command == Command.Gameoperate)
            .Select(static message => Messages.Decode<GameOperateRequest>(message.Body)).Where(static request => request.Operate == GameOperate.ChooseChess).Select(static request => request.chooseNum);
    }

    /// <summary>Where there are no blockades, others can stand beside a pair.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void A_sword_marks_only_who_would_be_captured(int others, bool isMarked)
    {
        var places = Enumerable.Range(0, others).ToDictionary(static index => ScriptedTable.PieceOf(Green, index), static _ => new MoveInfo(15, Red));
        places[Walker] = new(13, Red);
        using var table = new ScriptedTable(prepare: static room => room.Block = 1, places: places);
        LDGameManager.Inst.ChessHintToggle.Value = true;
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        table.Offer((Walker, new MoveInfo(15, Red), 2));
        Assert.Equal(isMarked, Scene.Find("grid_marks")!.Children.Any());
    }

    [Fact]
    public void Nothing_can_be_chosen_while_the_server_plays()
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(1, Red) });
        table.Say(Command.Gameoperate, new GameOperateResponse { Operate = GameOperate.SystemTrust, Idx = ScriptedTable.IdOf(Red) });
        table.Offer((Walker, new MoveInfo(4, Red), 3));
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        Assert.False(Piece(Walker).Choice.IsTouchable);
    }

    [Theory]
    [InlineData(new[] { 4 }, new[] { "0,0" })]
    [InlineData(new[] { 4, 5, 6 }, new[] { "-35,0", "0,35", "35,0" })]
    [InlineData(new[] { 7, 8 }, new[] { "-35,0", "25,25" })]
    [InlineData(new[] { 0, 1 }, new[] { "0,0", "-25,-25" })]
    [InlineData(new[] { 4, 4 }, new[] { "0,35", "0,-35" })]
    [InlineData(new[] { 4, 4, 4 }, new[] { "0,0", "0,0", "0,0" })]
    public void Areas_to_touch_keep_apart(int[] cells, string[] offsets)
    {
        var places = cells.Select((cell, index) => (cell, index)).ToDictionary(entry => ScriptedTable.PieceOf(Red, entry.index), entry => new MoveInfo(entry.cell, Red));
        using var table = new ScriptedTable(places: places);
        var pieces = places.Keys.Select(Piece).OrderBy(piece => piece.currentMapIndex).ThenByDescending(piece => piece.SubLocalPos.Y).ToList();
        PieceTool.PieceCircle(pieces);
        Assert.Equal(offsets, pieces.Select(PieceTool.ExecutePieceStrategy).Select(offset => FormattableString.Invariant($"{offset.X:0},{offset.Y:0}")));
    }

    [Theory]
    [InlineData(ChessMoveType.MoveRocket, 1000, 12, 1.6)]
    [InlineData(ChessMoveType.MoveGankPortal, 1500, 10, 2.1)]
    [InlineData(ChessMoveType.MoveGankToEnd, 0, -8, 1)]
    public void Flights_land_where_the_server_says(ChessMoveType type, int time, int to, double seconds)
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(1, Red) });
        table.Move(Walker, new MoveInfo(to, Red), type: type, time: time);
        Assert.Equal(seconds, ScriptedTable.TimeUntilReleased(), 0.06);
        Assert.Equal(to < 0 ? LDConfig.LD_END_POS_ARRAY[0][0] : LDConfig.LD_MAP_POS[to], Piece(Walker).Node.AnchoredPosition);
        Assert.Equal(to < 0 ? ChessStatus.FINISH : ChessStatus.ONTHEWAY, Piece(Walker).chessStatus);
    }

    static void Tell(ScriptedTable table, BuffOp change, int piece, Buff buff)
    {
        var news = new GameBuffResponse { buffOp = change };
        news.chessBuffDatas.Add(new ChessBuffData { Idx = ScriptedTable.IdOf(Blue), chessId = piece, Buff = buff });
        table.Say(Command.GameBuff, news);
    }

    /// <summary>The sign goes with the last of them.</summary>
    [Theory]
    [InlineData(Buff.BuffInvisibleCloak)]
    [InlineData(Buff.BuffSafeGridShield)]
    public void One_sign_stands_for_all_protected_pieces_of_a_player(Buff buff)
    {
        var second = ScriptedTable.PieceOf(Blue, 1);
        using var table = new ScriptedTable(rules: RoomType.Prop, places: new() { [Victim] = new(3, Red), [second] = new(8, Red) });
        int[] counts = [.. new[] { (BuffOp.AddBuff, Victim), (BuffOp.AddBuff, second), (BuffOp.RemoveBuff, Victim), (BuffOp.RemoveBuff, second) }.Select(news =>
        {
            Tell(table, news.Item1, news.Item2, buff);
            return Signs();
        })];
        Assert.Equal([1, 1, 1, 0], counts);

        Tell(table, BuffOp.AddBuff, Victim, buff);
        table.Move(Victim, new MoveInfo(-8, Blue), type: ChessMoveType.MoveGankToEnd);
        ScriptedTable.TimeUntilReleased();
        Assert.Equal(0, Signs());

        static int Signs()
        {
            TestApp.Run(WindowMotion.LeaveTime + 0.1);
            return ScriptedTable.Board.GetSeat(3)!.Node.FindBelow("m_propGroup")!.Children.Count;
        }
    }

    [Fact]
    public void Nothing_gives_an_invisible_piece_away_and_it_steps_aside_when_it_appears()
    {
        using var table = new ScriptedTable(rules: RoomType.Prop, places: new() { [Walker] = new(1, Red), [Victim] = new(3, Red) });
        Tell(table, BuffOp.AddBuff, Victim, Buff.BuffInvisibleCloak);
        table.Turn(Red, PlayerTurnStatus.ChoosechessStart);
        table.Offer((Walker, new MoveInfo(3, Red), 2), (Walker, new MoveInfo(4, Red), 3));
        LDGameManager.Inst.ChessHintToggle.Value = true;
        Pointer.Tap(Piece(Walker).Picture);
        TestApp.Run(0.5);
        Assert.Equal(2, Scene.Find("tipParent")!.Children.Count);
        table.Move(Walker, new MoveInfo(3, Red));
        TestApp.Run(1);
        Assert.Equal(Vector2.Zero, Piece(Walker).SubLocalPos);

        Tell(table, BuffOp.RemoveBuff, Victim, Buff.BuffInvisibleCloak);
        Assert.NotEqual(Piece(Victim).SubLocalPos, Piece(Walker).SubLocalPos);
    }

    /// <summary>After a lost line the pieces come first, and then which of them are invisible.</summary>
    [Fact]
    public void Whoever_comes_back_sees_no_gap_beside_a_piece_where_an_invisible_one_stands()
    {
        using var table = new ScriptedTable(rules: RoomType.Prop, places: new() { [Walker] = new(3, Red), [Victim] = new(3, Red) });
        Assert.NotEqual(Vector2.Zero, Piece(Walker).SubLocalPos);
        Tell(table, BuffOp.List, Victim, Buff.BuffInvisibleCloak);
        Assert.Equal(Vector2.Zero, Piece(Walker).SubLocalPos);
        Tell(table, BuffOp.RemoveBuff, Victim, Buff.BuffInvisibleCloak);
        Assert.NotEqual(Piece(Victim).SubLocalPos, Piece(Walker).SubLocalPos);
    }

    /// <summary>To put the window away and take it back would show where everybody hides.</summary>
    [Fact]
    public void Whoever_comes_back_doesn_t_see_an_invisible_piece_before_it_appears()
    {
        var places = new Dictionary<int, MoveInfo> { [Victim] = new(3, Red), [Walker] = new(3, Red) };
        using var table = new ScriptedTable(rules: RoomType.Prop, places: places);
        Tell(table, BuffOp.AddBuff, Victim, Buff.BuffInvisibleCloak);
        TestApp.Run(1);
        table.Restore(places, Red);
        Assert.Equal((0, Vector2.Zero), Seen());
        Tell(table, BuffOp.List, Victim, Buff.BuffInvisibleCloak);
        Assert.Equal((0, Vector2.Zero), Seen());
        table.Restore(places, Red);
        Tell(table, BuffOp.List, Walker, Buff.BuffSafeGridShield);
        Assert.Equal(1, Seen().Alpha);
        Assert.NotEqual(Vector2.Zero, Seen().Beside);

        static (float Alpha, Vector2 Beside) Seen() => (Piece(Victim).Node.GetComponent<AlphaGroup>()!.Alpha, Piece(Walker).SubLocalPos);
    }

    /// <summary>After a lost line they stand apart at first.</summary>
    [Fact]
    public void A_piece_that_appears_again_where_nobody_else_is_left_stands_in_the_middle()
    {
        using var table = new ScriptedTable(rules: RoomType.Prop, places: new() { [Walker] = new(3, Red), [Victim] = new(3, Red) });
        Tell(table, BuffOp.List, Victim, Buff.BuffInvisibleCloak);
        table.Move(Walker, new MoveInfo(6, Red));
        TestApp.Run(1);
        Tell(table, BuffOp.RemoveBuff, Victim, Buff.BuffInvisibleCloak);
        Assert.Equal(Vector2.Zero, Piece(Victim).SubLocalPos);
    }

    [Theory]
    [InlineData(ChessMoveType.MoveRocket)]
    [InlineData(ChessMoveType.MoveGankPortal)]
    public void A_piece_that_flies_away_from_another_one_lands_in_the_middle(ChessMoveType type)
    {
        using var table = new ScriptedTable(places: new() { [Walker] = new(3, Red), [Victim] = new(3, Red) });
        table.Move(Walker, new MoveInfo(12, Red), type: type, time: 1500);
        ScriptedTable.TimeUntilReleased();
        Assert.Equal((Vector2.Zero, Vector2.Zero), (Piece(Walker).SubLocalPos, Piece(Victim).SubLocalPos));
    }

    [Fact]
    public void How_far_a_piece_can_go_is_read_through_its_cloak()
    {
        using var table = new ScriptedTable(rules: RoomType.Prop, places: new() { [Walker] = new(1, Red) });
        Tell(table, BuffOp.AddBuff, Walker, Buff.BuffInvisibleCloak);
        TestApp.Run(1);
        Assert.Equal(LDConfig.PieceCloakAlpha, Piece(Walker).Node.GetComponent<AlphaGroup>()!.Alpha);
        Assert.All(PieceManager.Inst!.LabelLayer.GetComponentsInChildren<AlphaGroup>(true), static labels => Assert.Equal(1, labels.Alpha));
    }

    /// <summary>Whoever is home moves the pieces of his partner.</summary>
    [Theory]
    [InlineData(ChessMapArea.Yellow, LDConfig.PieceCloakAlpha)]
    [InlineData(Green, 0f)]
    public void Only_opponents_lose_sight_of_an_invisible_piece(ChessMapArea colour, float alpha)
    {
        var hidden = ScriptedTable.PieceOf(colour, 0);
        using var table = new ScriptedTable(rules: RoomType.Prop, prepare: static room =>
        {
            room.isPublic = LDRoomInfo.TeamMode;
            room.teamInfo = new TeamInfo { teamAPlayer1 = 1, teamAPlayer2 = 3, teamBPlayer1 = 2, teamBPlayer2 = 4, newTeamingMode = true };
        }, places: new() { [hidden] = new(3, Red) });
        Tell(table, BuffOp.AddBuff, hidden, Buff.BuffInvisibleCloak);
        TestApp.Run(1);
        Assert.Equal(alpha, Piece(hidden).Node.GetComponent<AlphaGroup>()!.Alpha);
    }

    [Fact]
    public void The_self_check_tells_where_areas_go()
    {
        var found = PieceTest.TestNear();
        Assert.Equal(17, found.Count);
        Assert.Equal("4 Left, 5 Right".Length, found[0].Length);
        Assert.DoesNotContain(found, line => line.Contains("Null"));
    }
}
