using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

public sealed class LeavingTests
{
    [Fact]
    public void Whoever_closes_the_window_over_the_question_whether_he_leaves_means_it()
    {
        Play();
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "tip" });
        Assert.True(GameWindow.StaysOpen!());
        TestApp.Run(1);
        Assert.False(GameWindow.StaysOpen!());
    }

    [Fact]
    public void Whoever_closes_the_window_in_a_game_and_stays_is_asked_again_the_next_time()
    {
        Play();
        Assert.True(GameWindow.StaysOpen!());
        TestApp.Run(0.5);
        Assert.True(UIManager.Inst.GetUI(UIDataMgr.UIMsgBoxStyle2)!.GoBack());
        TestApp.Run(5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
        Assert.True(GameWindow.StaysOpen!());
    }

    static void Play()
    {
        TestApp.Start();
        PlayerData.Inst.id = 1;
        SceneLoader.Inst.LoadLudo();
        var game = LDGameManager.Inst;
        game.FirstPersonId = 1;
        (game.GameState, game.RoomInfo.playerNum, game.RoomInfo.MatchType) = (GameState.Playing, 4, MatchType.PUBLIC);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILudo);
        TestApp.Run(0.5);
    }

    [Fact]
    public void Whoever_closes_the_window_as_the_line_breaks_is_asked_when_he_does_so_again_later()
    {
        using var client = new TestClient();
        client.GoToTable();
        Assert.True(GameWindow.StaysOpen!());
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(static () => GameNet.Inst.IsOpen() && !GameNet.Inst.IsRevertGame);
        TestApp.Run(5);
        Assert.True(UIManager.Inst.GetUI(UIDataMgr.UIMsgBoxStyle2)!.GoBack());
        TestApp.Run(0.5);
        Assert.True(GameWindow.StaysOpen!());
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
    }

    [Fact]
    public void Whoever_leaves_his_game_as_the_line_breaks_has_left_it_when_the_line_is_back()
    {
        using var client = new TestClient();
        client.GoToTable();
        LeaveTable.Ask();
        Hand.See(UIDataMgr.UIMsgBoxStyle2, "btn_ok");
        TestApp.Run(0.5);
        EventManager.Inst.lostNet.Invoke();
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIMsgBoxStyle2)!.Node.FindBelow("btn_ok")!);
        TestApp.Until(static () => !GameNet.Inst.IsRevertGame);
        TestClient.Settle();
        Assert.False(client.Server.Play((RunningGames games) => games.IsPlaying(PlayerData.Inst.id)));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        client.AssertNothingFailed();
    }

    /// <summary>The server still saw him there until the game ended: he could play nothing else, and was asked whether he goes back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_takes_his_prize_over_a_dead_line_sits_there_no_more(bool isHallAway)
    {
        using var client = new TestClient();
        client.GoToTable();
        HallNet.Inst.PauseMsgCenter();
        if (isHallAway)
            EventManager.Inst.lostNet.Invoke();
        GameNet.Inst.WebSocket.DisConnect();
        LeaveTable.TakePrize();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => HallNet.Inst.IsOpen() && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        HallNet.Inst.ResumeMsgCenter();
        TestClient.Settle();
        Assert.False(client.Server.Play((RunningGames games) => games.IsPlaying(PlayerData.Inst.id)));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
    }

    /// <summary>Over a dead line the question takes a while, and nothing tells him that it comes.</summary>
    [Fact]
    public void Whoever_has_tapped_twice_to_leave_and_stays_is_not_asked_again()
    {
        using var table = new ScriptedTable();
        LeaveTable.Ask();
        TestApp.Run(1);
        LeaveTable.Ask();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
        Assert.True(UIManager.Inst.GetUI(UIDataMgr.UIMsgBoxStyle2)!.GoBack());
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
        TestApp.Run(3);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
    }

    [Fact]
    public void For_whoever_has_left_nobody_plays()
    {
        using var table = new ScriptedTable();
        var green = ScriptedTable.IdOf(ChessMapArea.Green);
        var robot = ScriptedTable.Board.GetSeat(1)!.Node.FindBelow("objRobot")!;
        table.Say(Command.Gameoperate, new GameOperateResponse { Operate = GameOperate.SystemTrust, Idx = green });
        Assert.True(robot.ActiveSelf);
        table.Say(Command.QuitRoom, new QuitRoomResponse { Roomid = 1, Idx = green });
        Assert.False(WindowMotion.IsShown(robot));
    }
}
