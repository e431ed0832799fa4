using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

public class BoardTests
{
    public BoardTests()
    {
        TestApp.Start();
        LDGameManager.Inst.FirstPersonArea = ChessMapArea.Red;
    }

    [Theory]
    [InlineData(ChessMapArea.Red, 0, ChessMapArea.Red, -3, new[] { 17, 18, 19 })]
    [InlineData(ChessMapArea.Red, 14, ChessMapArea.Green, 1, new[] { 15, 16, 24, 25 })]
    [InlineData(ChessMapArea.Blue, 15, ChessMapArea.Red, -2, new[] { 88, 0, 17, 18 })]
    [InlineData(ChessMapArea.Yellow, 3, ChessMapArea.Yellow, 5, new[] { 52, 53 })]
    public void A_piece_passes_every_cell_of_its_way(ChessMapArea from, int start, ChessMapArea to, int end, int[] cells)
    {
        var path = LDConfig.GetFullPath1(new MoveInfo(start, from), new MoveInfo(end, to), 0, cells.Length, LDTools.GetDiffArea(from, to));
        Assert.Equal(cells.Select(cell => LDConfig.LD_MAP_POS[cell]), path);
    }

    [Fact]
    public void The_last_step_leads_to_the_piece_s_own_place()
    {
        var path = LDConfig.GetFullPath1(new MoveInfo(-5, ChessMapArea.Red), new MoveInfo(-8, ChessMapArea.Red), 2, 3, 0);
        Assert.Equal(3, path.Count);
        Assert.Equal(LDConfig.LD_END_POS_ARRAY[0][2], path[^1]);
    }

    [Fact]
    public void The_board_is_seen_from_the_player_s_own_side()
    {
        LDGameManager.Inst.FirstPersonArea = ChessMapArea.Green;
        Assert.Equal(24 * 3 + 5, LDConfig.GetCorrectPos(5, ChessMapArea.Red));
        Assert.Equal(0, LDGameManager.Inst.GetPlayerSitIdByColor(ChessMapArea.Green));
    }

    [Theory]
    [InlineData(0, -3, 3)]
    [InlineData(10, -2, 9)]
    [InlineData(-1, -4, 3)]
    [InlineData(3, 8, 5)]
    public void Steps_are_counted_along_the_way(int start, int end, int steps) => Assert.Equal(steps, LDTools.CalMoveSteps(start, end));

    [Fact]
    public void Pieces_on_one_cell_stand_evenly_across_it() =>
        Assert.Equal([new Vector2(0, 55), Vector2.Zero, new Vector2(0, -55)], LDConfig.GetOverlapPoses(3, 3));

    [Theory]
    [InlineData("icon_emoji_cry", "cry")]
    [InlineData("icon_emoji_of_tomorrow", "laugh")]
    public void A_face_that_this_client_does_not_know_is_a_laugh(string sent, string shown)
    {
        using var table = new ScriptedTable();
        table.Say(Command.PlayerChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Idx = ScriptedTable.IdOf(ChessMapArea.Yellow), Roomid = 1, Msg = sent });
        var seat = LDGameManager.Inst.GetPlayerSitId(ScriptedTable.IdOf(ChessMapArea.Yellow));
        Assert.Equal(shown, ScriptedTable.Board.GetSeat(seat)!.Node.FindBelow("m_emoji")!.GetComponentInChildren<Skeleton>()!.Animation);
    }

    [Fact]
    public void The_other_player_shows_what_he_thinks_of_a_piece_that_comes_home()
    {
        using (new TestClient())
        {
            TestClient.LogIn();
            TestApp.Until(static () => GameData.Inst.LudoArriveMsgToggle);
        }
        using var table = new ScriptedTable(LDConfig.area2p);
        GameData.Inst.LudoArriveMsgToggle = true;
        table.Say(Command.GameMapGridEvent, new GridEventResponse { Idx = ScriptedTable.IdOf(ChessMapArea.Red), Event = ChessEvent.Win });
        var other = ScriptedTable.Board.GetSeat(LDGameManager.Inst.GetPlayerSitId(ScriptedTable.IdOf(ChessMapArea.Yellow)))!.Node;
        TestApp.Until(() => other.FindBelow("m_dsEmoji")!.ActiveInHierarchy);
        Assert.Equal("cry", other.FindBelow("m_emoji")!.GetComponentInChildren<Skeleton>()!.Animation);
        TestApp.Run(0.5);
        Hand.See(UIDataMgr.UILudo, "m_dsEmoji");
    }
}
