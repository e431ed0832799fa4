using Vorna.Engine;

namespace Vorna.Tests;

public sealed class LeavingTests
{
    [Fact]
    public void Whoever_closes_the_window_in_a_game_and_stays_is_asked_again_the_next_time()
    {
        TestApp.Start();
        PlayerData.Inst.id = 1;
        SceneLoader.Inst.LoadLudo();
        var game = LDGameManager.Inst;
        game.FirstPersonId = 1;
        (game.GameState, game.RoomInfo.playerNum, game.RoomInfo.MatchType) = (GameState.Playing, 4, MatchType.PUBLIC);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILudo);
        TestApp.Run(0.5);
        Assert.True(GameWindow.StaysOpen!());
        TestApp.Run(0.5);
        Assert.True(UIManager.Inst.GetUI(UIDataMgr.UIMsgBoxStyle2)!.GoBack());
        TestApp.Run(5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
        Assert.True(GameWindow.StaysOpen!());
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
        Assert.True(GameWindow.StaysOpen!());
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
    }

    [Fact]
    public void Whoever_has_decided_to_go_is_gone_also_when_the_line_breaks_just_then()
    {
        using var client = new TestClient();
        client.GoToTable();
        LeaveTable.Ask();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
        TestApp.Run(0.5);
        EventManager.Inst.lostNet.Invoke();
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIMsgBoxStyle2)!.Node.FindBelow("btn_ok")!);
        TestApp.Until(static () => GameNet.Inst.IsOpen() && !GameNet.Inst.IsRevertGame || UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        TestApp.Run(1);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }
}
