using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Whose turn it is, his dice, and the board after a reconnect.</summary>
public sealed class TurnTests
{
    const ChessMapArea Red = ChessMapArea.Red, Green = ChessMapArea.Green, Yellow = ChessMapArea.Yellow;

    static Dice DiceOf(int seat) => DiceManager.Inst!.GetDice(seat)!;

    static bool CanThrow => DiceOf(0).GetComponentInChildren<Button>(true)!.Interactable;

    static string Shown(int seat, int die) => Path.GetFileNameWithoutExtension(DiceOf(seat).Node.FindBelow($"dice{die}")!.GetComponent<Image>()!.Sprite!.Name);

    [Theory]
    [InlineData(0.2, 0.8)]
    [InlineData(0.7, 0.5)]
    public void The_own_dice_roll_from_the_tap_on_and_can_be_read_before_the_game_goes_on(double answer, double holds)
    {
        using var table = new ScriptedTable();
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        Assert.True(CanThrow);
        var button = DiceOf(0).GetComponentInChildren<Button>()!.Node;
        Pointer.Tap(button);
        Pointer.Tap(button);
        TestApp.Run(answer);
        table.Throw(Red, 6, 2);
        Assert.Equal(holds, ScriptedTable.TimeUntilReleased(), 0.05);
        Assert.False(CanThrow);
        Assert.Equal(("dice-6", "dice-2"), (Shown(0, 0), Shown(0, 1)));
        TestApp.Until(() => table.Heard.Any(IsThrow));
        Assert.Single(table.Heard, IsThrow);

        static bool IsThrow((Command Command, byte[] Body) message) =>
            message.Command == Command.Gameoperate && Messages.Decode<GameOperateRequest>(message.Body).Operate == GameOperate.Throw;
    }

    [Theory]
    [InlineData(2, 3, 5, "dice-2-used", "dice-3-used")]
    [InlineData(5, 3, 5, "dice-5-used", "dice-3")]
    [InlineData(4, 4, 5, "dice-4", "dice-4")]
    public void Leaving_home_uses_a_five(int first, int second, int start, string left, string right)
    {
        using var table = new ScriptedTable();
        table.Turn(Yellow, PlayerTurnStatus.ThrowStart);
        table.Throw(Yellow, first, second);
        Assert.Equal(1, ScriptedTable.TimeUntilReleased(), 0.05);
        table.Move(ScriptedTable.PieceOf(Yellow, 0), new MoveInfo(start, Yellow));
        TestApp.Run(0.5);
        Assert.Equal((left, right), (Shown(2, 0), Shown(2, 1)));
    }

    /// <summary>The rattle of a roll ends with the dice on the table.</summary>
    [Theory]
    [InlineData(3, 5, false)]
    [InlineData(3, 3, true)]
    public void Only_a_double_is_heard_again_when_it_lies_there(int first, int second, bool isHeard)
    {
        using var table = new ScriptedTable();
        table.Turn(Yellow, PlayerTurnStatus.ThrowStart);
        table.Throw(Yellow, first, second);
        ScriptedTable.TimeUntilReleased();
        TestApp.Settle();
        // A sound is at hand once it was heard.
        Assert.Equal((true, isHeard), (WasHeard(SoundDefine.DiceRoll), WasHeard(SoundDefine.StopDiceRoll)));

        static bool WasHeard(string sound)
        {
            var isAtHand = false;
            AssetLoader.LoadAudioClip(sound, _ => isAtHand = true);
            return isAtHand;
        }
    }

    [Fact]
    public void The_turn_passes_on_with_ring_and_dice()
    {
        using var table = new ScriptedTable();
        table.Turn(Green, PlayerTurnStatus.ThrowStart);
        Assert.True(DiceOf(1).IsShown);
        Assert.False(CanThrow);
        Assert.True(Ring(1));

        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        TestApp.Run(1);
        Assert.False(DiceOf(1).IsShown);
        Assert.True(CanThrow);
        Assert.Equal((false, true), (Ring(1), Ring(0)));
        table.Turn(Red, PlayerTurnStatus.ThrowEnd);
        Assert.Equal((false, false), (CanThrow, Ring(0)));

        static bool Ring(int seat) => WindowMotion.IsShown(ScriptedTable.Board.GetSeat(seat)!.Node.FindBelow("m_imgCount")!);
    }

    /// <summary>Newcomers among computer players have all the time; everybody else has a clock, and whoever looks on sees the same.</summary>
    [Theory]
    [InlineData(0, false, false)]
    [InlineData(0, true, true)]
    [InlineData(5, false, true)]
    public void A_clock_runs_for_whoever_is_waited_for(int games, bool isAmongPeople, bool hasClock)
    {
        foreach (var isWatching in (bool[])[false, true])
        {
            using var table = new ScriptedTable(isWatching: isWatching, prepare: room => (room.otherRealPlayer, room.Player.Players[0].fPlayerInfo.totalCount) = (isAmongPeople, games));
            PlayerData.Inst.SetLudoWins(0, isWatching ? 10 : games);
            // A chat room stops showing its game.
            EventManager.Inst.QuitLDRoom.Invoke(true);
            table.Turn(Red, PlayerTurnStatus.ThrowStart);
            Assert.Equal(hasClock, WindowMotion.IsShown(ScriptedTable.Board.GetSeat(0)!.Node.FindBelow("m_imgCount")!));
        }
    }

    [Fact]
    public void A_snapshot_puts_everything_where_the_server_has_it()
    {
        var piece = ScriptedTable.PieceOf(Red, 2);
        using var table = new ScriptedTable(places: new() { [piece] = new(2, Red) });
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        table.Throw(Red, 5, 5);
        table.Restore(new() { [piece] = new(12, Green) }, Green, new DiceInfo { Num = 4, State = 1 }, new DiceInfo { Num = 6, State = 0 });
        TestApp.Run(1);
        Assert.Equal(LDConfig.LD_MAP_POS[24 + 12], PieceManager.Inst!.GetChessById(piece)!.Node.AnchoredPosition);
        Assert.Equal(("dice-4-used", "dice-6"), (Shown(1, 0), Shown(1, 1)));
        Assert.Equal(0, GameNet.Inst.HandOut);

        // The own dice were rolling when it came; they can be thrown again all the same.
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        Pointer.Tap(DiceOf(0).GetComponentInChildren<Button>()!.Node);
        TestApp.Until(() => table.Heard.Any(message => message.Command == Command.Gameoperate && Messages.Decode<GameOperateRequest>(message.Body).Operate == GameOperate.Throw));
    }

    [Theory]
    [InlineData(0, true, true)]
    [InlineData(1, true, true)]
    [InlineData(0, true, false)]
    [InlineData(0, false, true)]
    public void Numbers_of_golden_dice_lie_on_golden_ones_after_a_broken_line(int walked, bool isGolden, bool wasSeen)
    {
        using var table = new ScriptedTable();
        var plain = Look();
        if (wasSeen)
        {
            LDGameManager.Inst.UpdateGoldenNum(0, 1);
            table.Turn(Red, PlayerTurnStatus.ThrowStart);
            table.Throw(Red, 5, 5);
            TestApp.Run(2);
        }
        Assert.Equal(wasSeen, Look() != plain);
        EventManager.Inst.LudoStartRevert.Invoke();
        table.Restore([], Red, new DiceInfo { Num = 5, State = walked, isGolden = isGolden }, new DiceInfo { Num = 5, isGolden = isGolden });
        Assert.Equal(isGolden, Look() != plain);
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        Assert.Equal(plain, Look());

        static string Look() => DiceOf(0).Node.FindBelow("m_bg")!.GetComponent<Image>()!.Fill;
    }

    [Fact]
    public void Whoever_lost_his_throw_with_the_line_can_throw_again()
    {
        using var table = new ScriptedTable();
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        for (var throws = 1; throws <= 2; throws++)
        {
            Pointer.Tap(DiceOf(0).GetComponentInChildren<Button>()!.Node);
            TestApp.Until(() => table.Heard.Count(message => message.Command == Command.Gameoperate && Messages.Decode<GameOperateRequest>(message.Body).Operate == GameOperate.Throw) == throws);
            TestApp.Run(1);
            table.Restore([], Red);
            table.Turn(Red, PlayerTurnStatus.ThrowStart);
        }
    }

    [Fact]
    public void What_was_thrown_or_won_before_the_line_broke_is_shown_no_more()
    {
        using var table = new ScriptedTable();
        var (dice, steps) = (DiceOf(0).Node.FindBelow("m_diceScale")!, DiceOf(0).Node.FindBelow("m_addDice")!);
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        Pointer.Tap(DiceOf(0).GetComponentInChildren<Button>()!.Node);
        TestApp.Run(0.5);
        table.Restore([], Green);
        TestApp.Run(0.5);
        Assert.Equal(Vector2.One, dice.Scale);

        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        table.Say(Command.GameMapEvent, new GameMapEventResponse { Idx = ScriptedTable.IdOf(Red), Event = MapEvent.FightAward, awardNum = 20, Result = 1 });
        TestApp.Run(0.5);
        Assert.True(steps.ActiveSelf);
        table.Restore([], Red, new DiceInfo { Num = 4, State = 1 }, new DiceInfo { Num = 6, State = 0 });
        TestApp.Run(0.5);
        Assert.Equal((false, Vector2.Zero, false), (steps.ActiveSelf, dice.AnchoredPosition, CanThrow));

        // Unless they are still to be walked.
        table.Restore([], Red, new DiceInfo { Num = 4, State = 1 }, new DiceInfo { Num = 6, State = 0 }, new DiceInfo { Num = 10 });
        Assert.Equal((true, "+10"), (steps.ActiveSelf, steps.GetComponentInChildren<Text>()!.Content));
    }

    [Fact]
    public void Steps_that_a_partner_has_walked_are_shown_no_more()
    {
        var piece = ScriptedTable.PieceOf(ChessMapArea.Blue, 0);
        using var table = new ScriptedTable(places: new() { [piece] = new(5, ChessMapArea.Blue) }, prepare: static room => room.isPublic = LDRoomInfo.TeamMode);
        table.Turn(Green, PlayerTurnStatus.ThrowStart);
        table.Say(Command.GameMapEvent, new GameMapEventResponse { Idx = ScriptedTable.IdOf(Green), Event = MapEvent.WinAward, awardNum = 10, Result = 1 });
        var steps = DiceOf(1).Node.FindBelow("m_addDice")!;
        Assert.True(steps.ActiveSelf);
        table.Move(piece, new MoveInfo(15, ChessMapArea.Blue));
        ScriptedTable.TimeUntilReleased();
        TestApp.Run(0.3);
        Assert.False(steps.ActiveSelf);
    }

    [Fact]
    public void Whoever_comes_back_in_his_turn_sees_how_long_he_still_has()
    {
        using var table = new ScriptedTable();
        table.Restore([], Red);
        table.Say(Command.Gameplayerstatus, new GamePlayerStatusResponse { Idx = ScriptedTable.IdOf(Red), Status = PlayerTurnStatus.ChoosechessStart, secondsLeft = 5 });
        var ring = ScriptedTable.Board.GetSeat(0)!.Node.FindBelow("m_imgCount")!;
        TestApp.Run(0.1);
        Assert.Equal(0.25, ring.GetComponent<CountdownRing>()!.Amount, 0.02);
        TestApp.Run(5);
        Assert.False(WindowMotion.IsShown(ring));
    }

    [Fact]
    public void Messages_that_the_board_has_nothing_to_show_for_are_let_through()
    {
        using var table = new ScriptedTable(rules: RoomType.Gank);
        table.Say(Command.GankLeftRound, new GankLeftRoundResponse { leftRound = 3, totalRound = 20 });
        table.Say(Command.GameMapGridEvent, new GridEventResponse { Idx = 1, Event = ChessEvent.GetBuff, Buff = Buff.BuffSafeGridShield });
        table.Say(Command.GamePlayerComplete, new GamePlayerCompleteResponse { Idx = 99, Index = 1 });
        Assert.Equal(0, GameNet.Inst.HandOut);
    }

    [Fact]
    public void A_golden_dice_flies_to_the_head_that_will_throw_it()
    {
        using var table = new ScriptedTable(rules: RoomType.Prop);
        table.Say(Command.GameMapWhetherChange, Props(8, 9));
        Assert.Equal(2, Scene.Find("nodeParent")!.Children.Count);
        table.Say(Command.GameMapGridEvent, new GridEventResponse
        {
            Idx = ScriptedTable.IdOf(Green),
            Area = Green,
            gridPosition = 8,
            Event = ChessEvent.GetBuff,
            Prop = Prop.PropDoublleDice,
            Buff = Buff.DoublleDice,
        });
        Assert.Equal(LDConfig.GLODEN_DICE_MOVE_TIME, ScriptedTable.TimeUntilReleased(), 0.05);
        Assert.Equal([0, 1, 0, 0], LDGameManager.Inst.GoldenDiceNums);

        // The list of all is the truth, whatever changed.
        table.Say(Command.GameMapWhetherChange, Props(10));
        Assert.Equal([LDConfig.LD_MAP_POS[LDConfig.GetCorrectPos(10, Green)]], Scene.Find("nodeParent")!.Children.Where(icon => !icon.IsDestroyed).Select(icon => icon.AnchoredPosition));
    }

    [Fact]
    public void What_two_players_hold_lies_apart_however_long_their_names_are()
    {
        using var table = new ScriptedTable(rules: RoomType.Prop, prepare: static room => room.Player.Players.ForEach(static player => player.fPlayerInfo.nikeName = "Maximiliano de la Vega"));
        foreach (var buff in (Buff[])[Buff.BuffInvisibleCloak, Buff.BuffSafeGridShield])
        {
            var news = new GameBuffResponse { buffOp = BuffOp.AddBuff };
            news.chessBuffDatas.AddRange(LDConfig.area4p.Select(colour => new ChessBuffData { Idx = ScriptedTable.IdOf(colour), chessId = ScriptedTable.PieceOf(colour, 0), Buff = buff }));
            table.Say(Command.GameBuff, news);
        }
        TestApp.Run(WindowMotion.EnterTime + 0.1);
        Assert.True(Edge(0, static area => area.Max) < Edge(1, static area => area.Min));
        Assert.True(Edge(3, static area => area.Max) < Edge(2, static area => area.Min));

        static float Edge(int seat, Func<Rect, Vector2> side) => ScriptedTable.Board.GetSeat(seat)!.Node.FindBelow("names") is { } names ? names.LocalToWorld(side(names.Rect)).X : 0;
    }

    [Theory]
    [InlineData(20, 1, true, 5)]
    [InlineData(19, 1, false, 0.5)]
    [InlineData(15, 2, false, 2.9)]
    [InlineData(20, 1, false, 0)]
    public void News_of_a_short_game_are_seen_before_it_goes_on(int left, int stage, bool isFirst, double seconds)
    {
        using var table = new ScriptedTable(rules: RoomType.Gank);
        if (!isFirst)
            LDGameManager.Inst.GankModeInfo.UpdateRound(20, 1, 20);
        table.Say(Command.GankLeftRound, new GankLeftRoundResponse { leftRound = left, currentStage = stage, totalRound = 20, isGankLeftRoundFirstSend = isFirst });
        Assert.Equal(seconds, ScriptedTable.TimeUntilReleased(), 0.05);
        Assert.Equal(left.ToString(), Scene.Find("txtRound")!.GetComponent<Text>()!.Content);
    }

    [Fact]
    public void The_points_of_an_event_stand_beside_the_rounds_of_a_short_game()
    {
        using var table = new ScriptedTable(rules: RoomType.Gank, prepare: static room => room.gameRankData = new GameRankData { gameRankNum = 12, gameRankMaxNum = 100, integralIconUrl = "" });
        table.Say(Command.GankLeftRound, new GankLeftRoundResponse { leftRound = 10, currentStage = 3, totalRound = 20 });
        TestApp.Run(3);
        Hand.Draw("points");
        var points = Area("nodeBody");
        foreach (var other in (string[])["btnRound", "btnSpectator", "stageTip"])
            Assert.False(Area(other) is var area && points.Low.X < area.High.X && area.Low.X < points.High.X && points.Low.Y < area.High.Y && area.Low.Y < points.High.Y, other);

        static (Vector2 Low, Vector2 High) Area(string name) => Scene.Find(name) is { } node ? (node.LocalToWorld(node.Rect.Min), node.LocalToWorld(node.Rect.Max)) : default;
    }

    [Fact]
    public void The_tip_tells_what_the_stage_has_brought_and_the_heads_who_is_ahead()
    {
        using var table = new ScriptedTable(rules: RoomType.Gank);
        var rules = new GankRoundStrategyConfigResponse();
        rules.gankRoundStrategyConfigs.Add(new() { needStage = 2, gankRoundStrategyType = GankRoundStrategyType.GankRoundStrategyNoBlock });
        rules.gankRoundStrategyConfigs.Add(new() { needStage = 3, gankRoundStrategyType = GankRoundStrategyType.GankRoundStrategyPortal });
        table.Say(Command.GankRoundStrategyConfig, rules);
        LDGameManager.Inst.GankModeInfo.UpdateRound(7, 3, 20);
        table.Say(Command.GankLeftRound, new GankLeftRoundResponse { leftRound = 7, currentStage = 3, totalRound = 20 });
        Hand.Tap(UIDataMgr.UILudo, "btnRound");
        Assert.Equal(["Portal"], Scene.Find("stageTip")!.Find("rules")!.Children.Where(rule => rule.ActiveSelf).Select(rule => rule.Name));

        var race = new GankRankResponse();
        race.gankRankItems.Add(new GankRankItem { Idx = ScriptedTable.IdOf(Green), Rank = 2 });
        table.Say(Command.GankRank, race);
        Assert.Equal(["2"], Scene.Find("gankRank1")!.Children.Where(place => place.ActiveSelf).Select(place => place.Name));
    }

    [Fact]
    public void After_the_last_round_there_is_overtime_only_when_the_server_says_so()
    {
        using var table = new ScriptedTable(rules: RoomType.Gank);
        LDGameManager.Inst.GankModeInfo.UpdateRound(1, 4, 20);
        table.Say(Command.GankLeftRound, new GankLeftRoundResponse { leftRound = 0, currentStage = 4, totalRound = 20 });
        var (heading, left) = (Scene.Find("txtRoundHeader")!.GetComponent<Text>()!, Scene.Find("txtRound")!);
        Assert.Equal(("Rounds", true, "0"), (heading.Content, left.ActiveSelf, left.GetComponent<Text>()!.Content));
        ScriptedTable.TimeUntilReleased();

        table.Say(Command.GankOvertimeState, new GankOvertimeStateResponse { gankOvertimeState = GankOvertimeState.GankOvertimePost, currentStage = 4, totalRound = 20 });
        Assert.Equal(("Overtime", false), (heading.Content, left.ActiveSelf));
    }

    [Fact]
    public void Whoever_comes_back_in_overtime_is_told_so()
    {
        using var table = new ScriptedTable(rules: RoomType.Gank);
        LDGameManager.Inst.GankModeInfo.UpdateRound(2, 4, 20);
        table.Say(Command.GankLeftRound, new GankLeftRoundResponse { leftRound = 0, currentStage = 5, totalRound = 20 });
        Assert.Equal(("Overtime", false), (Scene.Find("txtRoundHeader")!.GetComponent<Text>()!.Content, Scene.Find("txtRound") is { ActiveSelf: true }));
    }

    [Fact]
    public void Whoever_has_finished_and_gone_keeps_his_pieces_at_the_goal()
    {
        using var table = new ScriptedTable();
        var places = Enumerable.Range(0, 4).ToDictionary(static index => ScriptedTable.PieceOf(Green, index), static _ => new MoveInfo(LDConfig.ServerArrivePos, Green));
        table.Restore(places, Red, static room =>
        {
            var green = room.Player.Players.Find(static player => player.fPlayerInfo.Idx == ScriptedTable.IdOf(Green))!;
            (green.winIndex, green.isLeft) = (1, 1);
        });
        Assert.Equal(LDConfig.GetCorrectEndPos(Green, 2), ScriptedTable.Piece(Green, 2).Node.AnchoredPosition);
    }

    static GameMapPropChangeResponse Props(params int[] cells)
    {
        var message = new GameMapPropChangeResponse();
        message.propGrids.AddRange(cells.Select(cell => new PropGrid { Prop = Prop.PropDoublleDice, Area = Green, gridPosition = cell }));
        message.allPropGrids.AddRange(message.propGrids);
        return message;
    }

    [Theory]
    [InlineData(RoomType.Quick, 1)]
    [InlineData(RoomType.Normal, 0)]
    public void A_finished_player_gets_his_place(RoomType rules, double holds)
    {
        using var table = new ScriptedTable(rules: rules);
        table.Say(Command.GamePlayerComplete, new GamePlayerCompleteResponse { Idx = ScriptedTable.IdOf(Green), Index = 1 });
        Assert.Equal(holds, ScriptedTable.TimeUntilReleased(), 0.05);
        var plate = ScriptedTable.Board.GetSeat(1)!.Node;
        Assert.True(plate.FindBelow("m_golden")!.ActiveSelf);
        // He talks on while the others play, and whoever doesn't want to hear him says so.
        Assert.True(Pointer.Reaches(plate.FindBelow("voice")!));
        Assert.Equal(holds > 0 ? ChessStatus.FINISH : ChessStatus.HOME, PieceManager.Inst!.GetChessById(ScriptedTable.PieceOf(Green, 3))!.chessStatus);
    }

    [Fact]
    public void Whoever_has_finished_shows_his_place_and_no_longer_where_he_was_in_the_race()
    {
        using var table = new ScriptedTable(rules: RoomType.Gank);
        var race = new GankRankResponse();
        race.gankRankItems.Add(new GankRankItem { Idx = ScriptedTable.IdOf(Green), Rank = 2 });
        table.Say(Command.GankRank, race);
        var badge = Scene.Find("gankRank1")!;
        table.Say(Command.GamePlayerComplete, new GamePlayerCompleteResponse { Idx = ScriptedTable.IdOf(Green), Index = 1 });
        Assert.False(badge.ActiveSelf);
        Assert.Equal(2, ScriptedTable.TimeUntilReleased(), 0.05);
        Assert.Single(Scene.Find("nodeFlags")!.Children, static flag => flag.Find("medal") != null);
    }

    [Theory]
    [InlineData(Green, "Green: A double! The blockade has to open.")]
    [InlineData(Red, "You: A double! The blockade has to open.")]
    public void News_of_the_table_say_whose_they_are(ChessMapArea colour, string news)
    {
        using var table = new ScriptedTable();
        table.Say(Command.GameMapEvent, new GameMapEventResponse { Idx = ScriptedTable.IdOf(colour), Event = MapEvent.BreakBlock, Result = 1 });
        Assert.Contains(Scene.Find("UILudo")!.GetComponentsInChildren<Text>(), text => text.Content == news);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_reads_or_writes_sees_that_it_is_his_turn(bool reads)
    {
        var window = reads ? UIDataMgr.UILDMsg : UIDataMgr.UILDQuickChat;
        using var table = new ScriptedTable();
        table.Turn(Green, PlayerTurnStatus.ThrowStart);
        UIManager.Inst.ShowUIForms(window);
        TestApp.Run(0.5);
        Assert.False(IsTold());
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        TestApp.Run(0.5);
        Assert.True(IsTold());
        Pointer.Tap(Scene.Find("sign")!);
        TestApp.Run(0.5);
        Assert.True(CanThrow && !UIManager.Inst.ExistUI(window));

        static bool IsTold() => Scene.Find("sign") != null;
    }
}
