using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class BulletTests
{
    /// <summary>On a screen that is 1000 wide, from −500 to 500.</summary>
    [Theory]
    [InlineData(510, 5, 5, true)]
    [InlineData(400, 5, 5, false)]
    [InlineData(400, 5, 4, false)]
    [InlineData(400, 5, 6, true)]
    [InlineData(-300, 5, 6, false)]
    public void A_line_waits_for_another_lane_when_it_would_be_seen_catching_up(float end, float before, float speed, bool catchesUp) =>
        Assert.Equal(catchesUp, BulletLanes.CatchesUp(end, before, speed, 1000));

    [Fact]
    public void Many_lines_at_once_start_one_by_one_and_none_is_lost()
    {
        using var table = new ScriptedTable([ChessMapArea.Green, ChessMapArea.Blue], isWatching: true);
        var layer = Scene.FindComponent<BulletChat>()!;
        for (var i = 0; i < 10; i++)
            table.Send(Command.PlayerChatAll, new GameRoomPlayerChatToAllRequestAndResponse
            {
                Idx = ScriptedTable.Spectator,
                Roomid = LDGameManager.Inst.RoomInfo.roomId,
                Msg = i % 2 == 0 ? new string('x', i + 1) : "icon_emoji_laugh",
            });
        TestApp.Until(() => layer.Flying > 0);
        Assert.InRange(layer.Flying, 1, 3);
        TestApp.Until(() => layer.Flying == 10);
        TestApp.Until(() => layer.Flying == 0);
    }

    [Fact]
    public void In_Arabic_a_line_flies_to_the_right_with_its_first_word_ahead()
    {
        using var table = new ScriptedTable([ChessMapArea.Green, ChessMapArea.Blue], isWatching: true);
        Direction.RightToLeft = true;
        table.Send(Command.PlayerChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Idx = ScriptedTable.Spectator, Roomid = LDGameManager.Inst.RoomInfo.roomId, Msg = "أحسنتم" });
        TestApp.Until(static () => Scene.FindComponent<BulletChatMsg>() != null);
        var line = Scene.FindComponent<BulletChatMsg>()!.Node;
        var before = line.Position.X;
        TestApp.Run(0.5);
        Assert.True(line.Position.X > before);
    }

    [Fact]
    public void Who_looks_on_reads_and_writes_below_the_board()
    {
        using var table = new ScriptedTable([ChessMapArea.Green, ChessMapArea.Blue], isWatching: true);
        Scene.Find("m_input")!.GetComponent<InputField>()!.Content = "Go!";
        Pointer.Tap(Scene.Find("m_btnSend")!);
        TestApp.Until(() => table.Heard.Any(message => message.Command == Command.PlayerChatAll));

        table.Send(Command.PlayerChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Idx = ScriptedTable.IdOf(ChessMapArea.Blue), Roomid = LDGameManager.Inst.RoomInfo.roomId, Msg = "Hello" });
        TestApp.Until(() => LDGameManager.Inst.msgCount == 1);
        Pointer.Tap(Scene.Find("m_arrowBtn")!);
        TestApp.Until(() => Scene.FindComponent<ChatMsgItem>() != null);
        Assert.Equal(0, LDGameManager.Inst.msgCount);
    }
}
