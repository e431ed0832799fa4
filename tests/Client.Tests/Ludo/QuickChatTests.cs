/*
 * Plays the chat at a running table through taps, and takes the lines that come back with
 * PelmarChatRes as proof that they were sent. Say picks an entry in the quick chat window and
 * Write sends typed text from the message window. Both wait until their window has closed, so the
 * next step starts from the bare table.
 */
using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

public class QuickChatTests
{
    [Fact]
    public void A_tapped_phrase_and_a_tapped_face_reach_the_table_and_so_does_what_is_written()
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
        // The text comes back without its outer spaces, since Contains compares whole lines.
        Write("  Good luck!  ");
        TestApp.Until(() => lines.Contains("Good luck!"));

        Pointer.Tap(Scene.Find("toggleMsg")!);
        TestApp.Until(() => Scene.Current.Root.GetComponentsInChildren<ChatMsgItem>().Count() == 3);
    }

    static void Write(string text)
    {
        Pointer.Tap(Scene.Find("toggleMsg")!);
        TestApp.Run(0.5);
        Scene.Find("m_input")!.GetComponent<InputField>()!.Content = text;
        Pointer.Tap(Scene.Find("m_btnSend")!);
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UILDMsg));
    }

    /// <summary>
    /// The node is passed as a function because its item can be looked up only once the window is
    /// open.
    /// </summary>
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
