using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

public class QuickChatTests
{
    [Fact]
    public void A_tapped_phrase_and_a_tapped_face_reach_the_table_and_close_the_window()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        TableTests.SitDown(2, RoomType.Master);
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing);
        var lines = new List<string>();
        EventManager.AddEvent<GameRoomPlayerChatToAllRequestAndResponse>(EventEnum.PelmarChatRes, this, line => lines.Add(line.Msg));

        Say(() => Scene.FindComponent<ChatItem>()!.Node);
        TestApp.Until(() => lines.Contains("Hello"));
        Say(() => Scene.FindComponent<EmojiItem>()!.Node);
        TestApp.Until(() => lines.Contains("icon_emoji_laugh"));
    }

    static void Say(Func<Node> what)
    {
        var toggle = Scene.Find("toggleEmoji")!;
        Pointer.Tap(toggle);
        TestApp.Run(0.5);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UILDQuickChat));
        Pointer.Tap(what());
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UILDQuickChat));
        Assert.False(toggle.GetComponent<Toggle>()!.IsOn);
    }
}
