using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What the client keeps of a game from what the server tells.</summary>
public sealed class SessionTests : IDisposable
{
    const ChessMapArea Red = ChessMapArea.Red, Green = ChessMapArea.Green, Yellow = ChessMapArea.Yellow;
    const int Stranger = ScriptedTable.Spectator;

    readonly ScriptedTable table = new();

    static LDGameManager Game => LDGameManager.Inst;

    public void Dispose() => table.Dispose();

    static PlayerShowInfo Watcher(int id) => new() { sitNum = -1, fPlayerInfo = new FPlayerShowInfo { Idx = id, nikeName = "Watcher", faceUrl = "" } };

    [Fact]
    public void Spectators_come_and_go_and_whoever_leaves_his_seat_is_told_once()
    {
        var left = new List<int>();
        EventManager.AddEvent<int, bool>("pelmar_player_leave", this, (id, _) => left.Add(id));
        table.Say(Command.PlayerEnter, new GamePlayerEnterResponse { Player = Watcher(Stranger) });
        Assert.True(Game.IsPlayerExist(Stranger));
        Assert.Equal(4, Game.GamePlayers.Count);

        var green = ScriptedTable.IdOf(Green);
        foreach (var id in new[] { Stranger, green, green })
            table.Say(Command.QuitRoom, new QuitRoomResponse { Roomid = 1, Idx = id });
        Assert.False(Game.IsPlayerExist(Stranger));
        Assert.Equal([green], left);
        Assert.True(Game.IsPlayerExist(green) && Game.IsPlayerLeft(green));
        Assert.DoesNotContain(green, Game.AvailableToSendGamePlayers.Select(player => player.Idx));
    }

    [Fact]
    public void Whoever_looks_on_over_a_new_line_is_there_also_when_a_piece_walked_meanwhile()
    {
        table.Say(Command.PlayerEnter, new GamePlayerEnterResponse { Player = Watcher(Stranger) });
        table.Move(ScriptedTable.PieceOf(Green, 0), new MoveInfo(9, Green));
        table.Say(Command.QuitRoom, new QuitRoomResponse { Roomid = 1, Idx = Stranger });
        table.Say(Command.PlayerEnter, new GamePlayerEnterResponse { Player = Watcher(Stranger) });
        Assert.InRange(ScriptedTable.TimeUntilReleased(), 0.1, 5);
        Assert.True(Game.IsPlayerExist(Stranger));
    }

    [Fact]
    public void Whoever_leaves_waits_for_no_piece()
    {
        table.Move(ScriptedTable.PieceOf(Green, 0), new MoveInfo(9, Green));
        table.Send(Command.QuitRoom, new QuitRoomResponse { Roomid = 1, Idx = ScriptedTable.IdOf(Red) });
        TestApp.Until(static () => Game.GameState == GameState.None, TestApp.Standstill);
    }

    [Fact]
    public void Whoever_wants_to_leave_over_a_dead_line_is_asked_too()
    {
        LeaveTable.Ask();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
    }

    [Fact]
    public void Whoever_leaves_over_a_dead_line_has_left_when_there_is_a_new_one()
    {
        GameNet.Inst.SendQuitRoom();
        TestApp.Until(() => Said(Command.QuitRoom) == 1);
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => Said(Command.TicketLogin) == 2);
        table.Send(Command.Login, new LoginResponse { palyerInfo = Game.m_playerInfo });
        TestApp.Until(() => Said(Command.QuitRoom) == 2);
        table.Send(Command.QuitRoom, new QuitRoomResponse { Roomid = 1, Idx = ScriptedTable.IdOf(Red) });
        TestApp.Until(static () => Game.GameState == GameState.None);
        TestApp.Run(1);
        Assert.DoesNotContain(UIManager.Inst.OpenNames, static name => name.Contains("Load") || name.Contains("Reconnect"));

        int Said(Command command) => table.Heard.Count(message => message.Command == command);
    }

    [Fact]
    public void What_somebody_who_looks_on_throws_is_one_more_thing_to_read()
    {
        table.Say(Command.PlayerEnter, new GamePlayerEnterResponse { Player = Watcher(Stranger) });
        for (var line = 0; line < 3; line++)
            table.Say(Command.PlayerChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Idx = ScriptedTable.IdOf(Green), Roomid = 1, Msg = "Hello" });
        table.Say(Command.PlayerProp, new GameRoomPlayerPropResponse { sendId = Stranger, receiveIds = [ScriptedTable.IdOf(Red)], roomId = 1, propId = 40001 });
        Assert.Equal(4, Game.msgCount);
    }

    [Fact]
    public void The_third_double_in_a_row_is_hinted_until_it_is_taken_back()
    {
        var hints = new List<bool>();
        EventManager.Inst.TripleUndoTip.AddListener(hints.Add);
        for (var i = 0; i < 3; i++)
            ThrowAndLand(Red, 4, 4);
        Assert.Equal([false, false, true], hints);

        table.Say(Command.Gameoperate, new GameOperateResponse { Operate = GameOperate.ResetThrow, Idx = ScriptedTable.IdOf(Red) });
        Assert.Equal((false, 2), (hints[^1], Game.DoubleCombo));
        ThrowAndLand(Green, 1, 1);
        Assert.Equal(0, Game.DoubleCombo);
    }

    [Theory]
    [InlineData(true, 2, 2)]
    [InlineData(false, 1, 2)]
    public void What_did_not_count_as_a_double_takes_none_back(bool isGolden, int first, int second)
    {
        ThrowAndLand(Red, 4, 4);
        if (isGolden)
            Game.GetGoldenDice(LDConfig.MyselfSitId);
        ThrowAndLand(Red, first, second);
        table.Say(Command.Gameoperate, new GameOperateResponse { Operate = GameOperate.ResetThrow, Idx = ScriptedTable.IdOf(Red) });
        Assert.Equal(1, Game.DoubleCombo);
    }

    [Theory]
    [InlineData(Red, true)]
    [InlineData(Green, false)]
    public void Doubles_in_a_row_are_counted_on_after_a_broken_line(ChessMapArea onTurn, bool isHinted)
    {
        ThrowAndLand(Red, 4, 4);
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        ThrowAndLand(Red, 4, 4);
        table.Restore([], onTurn, onTurn == Red ? [new DiceInfo { Num = 4 }, new DiceInfo { Num = 4 }] : []);
        bool? hint = null;
        EventManager.Inst.TripleUndoTip.AddListener(isDue => hint = isDue);
        ThrowAndLand(Red, 4, 4);
        Assert.Equal(isHinted, hint);
    }

    /// <param name="won">Steps that wait beside his dice.</param>
    [Theory]
    [InlineData]
    [InlineData(20)]
    public void A_double_that_was_lost_with_the_line_counts_too(params int[] won)
    {
        ThrowAndLand(Red, 4, 4);
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        table.Restore([], Red, [.. ((int[])[4, 4, .. won]).Select(static number => new DiceInfo { Num = number })]);
        Assert.Equal(2, Game.DoubleCombo);
    }

    [Fact]
    public void A_gift_of_somebody_who_looks_on_is_one_more_thing_to_read()
    {
        table.Say(Command.PlayerEnter, new GamePlayerEnterResponse { Player = Watcher(Stranger) });
        foreach (var line in (string[])["Hello", "Good game"])
            table.Say(Command.PlayerChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Idx = ScriptedTable.IdOf(Green), Roomid = 1, Msg = line });
        table.Say(Command.PlayerProp, Gift(Stranger, Yellow));
        Assert.Equal(3, Game.msgCount);
    }

    /// <summary>A room that sees the game is not told who else looks on.</summary>
    [Fact]
    public void What_somebody_unseen_throws_does_not_fly_in_from_nowhere()
    {
        var flying = Scene.Find("nodeLudoGift")!;
        ScriptedTable.Board.SendGift(40001, Stranger, [ScriptedTable.IdOf(Yellow)]);
        Assert.Empty(flying.Children);
        ScriptedTable.Board.SendGift(40001, ScriptedTable.IdOf(Green), [ScriptedTable.IdOf(Yellow)]);
        Assert.Single(flying.Children);
    }

    static GameRoomPlayerPropResponse Gift(int from, ChessMapArea to) =>
        new() { Result = OperateResult.Success, sendId = from, receiveIds = [ScriptedTable.IdOf(to)], roomId = 1, propId = 40001 };

    void ThrowAndLand(ChessMapArea colour, int first, int second)
    {
        table.Throw(colour, first, second);
        TestApp.Run(1.5);
    }

    [Fact]
    public void Undos_of_a_turn_count_anew_with_the_next_turn_only()
    {
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        Game.UndoInfo.currentTurnUndoNum = 1;
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        Assert.Equal(1, Game.UndoInfo.currentTurnUndoNum);
        table.Turn(Green, PlayerTurnStatus.ThrowStart);
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        Assert.Equal(0, Game.UndoInfo.currentTurnUndoNum);
    }

    [Theory]
    [InlineData(Green, 1, false, true)]
    [InlineData(Green, 1, true, false)]
    [InlineData(Red, 1, true, true)]
    [InlineData(Green, 2, false, false)]
    public void The_chat_keeps_what_the_player_wants_to_hear(ChessMapArea sender, long room, bool isChatOff, bool isKept)
    {
        PlayerPrefsUtil.SetBoolWithID("gameChatOff", isChatOff, "");
        table.Say(Command.PlayerChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Idx = ScriptedTable.IdOf(sender), Roomid = room, Msg = "icon_emoji_3" });
        Assert.Equal(isKept ? [MsgType.Emoji] : [], GameData.Inst.m_chatDataMgr.GetChatmsgList().Select(line => line.mMsgType));
        Assert.Equal(isKept && sender != Red ? 1 : 0, Game.msgCount);
    }

    [Theory]
    [InlineData(0, 4, 1, true)]
    [InlineData(0, 4, 2, false)]
    [InlineData(0, 2, 1, false)]
    [InlineData(LDRoomInfo.VipMode, 3, 1, false)]
    [InlineData(LDRoomInfo.VipMode, 4, 1, true)]
    public void Two_of_many_win(int mode, int players, int place, bool isWin)
    {
        GameResults? results = null;
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, found => results = found);
        Game.RoomInfo.SetGameMode(mode);
        var message = new GameResultResponse { winMoney1 = 300, winMoney2 = 100 };
        var others = LDConfig.area4p.Where(colour => colour != Red).ToList();
        others.Insert(place, Red);
        message.Players.AddRange(others.Take(players).Select(colour => new PlayerShowInfo { fPlayerInfo = new FPlayerShowInfo { Idx = ScriptedTable.IdOf(colour), nikeName = "", faceUrl = "" } }));
        table.Send(Command.Gameresult, message);
        TestApp.Until(() => results != null);

        Assert.Equal(isWin, results!.isWin);
        Assert.Equal([300, 100], results.infos.Take(2).Select(info => info.money));
        Assert.False(GameNet.Inst.keepConnect);
    }

    [Theory]
    [InlineData(0, 40)]
    [InlineData(1, 0)]
    public void The_third_has_won_his_prize_unless_he_ran_away(int isQuit, int prize)
    {
        GameResults? results = null;
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, found => results = found);
        GameData.Inst.m_ranks = [300, 100, 40, 0];
        var message = new GameResultResponse { winMoney1 = 300, winMoney2 = 100 };
        message.Players.AddRange(LDConfig.area4p.Select((colour, place) => new PlayerShowInfo
        {
            isQuit = place > 1 ? isQuit : 0,
            fPlayerInfo = new FPlayerShowInfo { Idx = ScriptedTable.IdOf(colour), nikeName = "", faceUrl = "" },
        }));
        table.Send(Command.Gameresult, message);
        TestApp.Until(() => results != null);
        Assert.Equal([300, 100, prize, 0], results!.infos.Select(static info => info.money));
    }

    [Fact]
    public void Nothing_of_a_room_reaches_the_next_one()
    {
        table.Turn(Red, PlayerTurnStatus.ThrowStart);
        ThrowAndLand(Red, 3, 3);
        table.Say(Command.PlayerBan, new PlayerBanResponse { toastText = "[]" });
        table.Say(Command.QuitRoom, new QuitRoomResponse { Roomid = 1, Idx = ScriptedTable.IdOf(Green) });
        EventManager.Inst.QuitLDRoom.Invoke(false);

        Assert.Equal((GameState.None, -1, 0, false, 0L), (Game.GameState, Game.FocusSitId, Game.DoubleCombo, Game.IsBan, Game.RoomInfo.roomId));
        Assert.Empty(Game.InSitePlayers.Keys.Concat(Game.PlayerHistorys.Keys).Concat(Game.netleftPlayers));
        Assert.Equal((int)Yellow, Game.GetPlayerSitIdByColor(Yellow));
        Assert.False(GameNet.Inst.IsOpen());
    }

    [Fact]
    public void A_game_that_is_not_told_is_asked_for_over_a_new_line()
    {
        int Logins() => table.Heard.Count(static message => message.Command == Command.TicketLogin);
        var begin = Clock.Time;
        GameNet.Inst.OnGameResume();
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UILoading));
        TestApp.Until(() => Logins() == 2);
        Assert.InRange(Clock.Time - begin, 5, 20);
    }
}
