using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The server is killed while a game runs, and comes back without the table.</summary>
public sealed class LostServerTests
{
    [Fact]
    public void The_player_is_back_in_the_hall_with_his_stake()
    {
        using var client = new TestClient();
        client.GoToTable();

        client.StopServer();
        TestApp.Run(3);
        client.StartServer();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        TestApp.Run(0.5);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIMsgBox)!.Node.FindBelow("btn_ok")!);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && PlayerData.Inst.gold == 20_000);
        TestApp.Until(() => Scene.Current.Root.GetComponentsInChildren<Text>().Any(static text => text.Content.Contains("coins is back")));
    }
}
