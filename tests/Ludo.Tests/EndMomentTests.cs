using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

public class EndMomentTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_game_is_won_or_lost_on_the_board_before_the_result_comes(bool isWin)
    {
        TestApp.Start();
        LocalizationManager.Language = LocalizationManager.Language;
        var log = TestApp.ListenToLog();
        var board = new Node("board", Scene.Current.Root) { AnchorMin = new(0, 0), AnchorMax = new(1, 1) };
        var isOver = false;
        EndMoment.Play(board, new GameResults { isWin = isWin }, () => isOver = true);
        TestApp.Run(1);
        Assert.False(isOver);
        Assert.Contains(board.GetComponentsInChildren<Text>(), text => text.Content == (isWin ? "You win!" : "Next time!"));
        TestApp.Until(() => isOver);
        TestApp.Run(0.1);
        Assert.Empty(board.Children);
        Assert.Equal([], log.Where(entry => entry.Type is not LogType.Log).Select(entry => entry.Text));
    }

    [Fact]
    public void Nothing_that_was_open_stands_over_the_end_of_the_game()
    {
        using var table = new ScriptedTable();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDSetting);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDMsg);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDGift, new GiftTarget(default, ScriptedTable.IdOf(ChessMapArea.Green), 1));
        LeaveTable.Ask();
        TestApp.Until(() => table.Heard.Any(message => message.Command == Command.QuitGamePunishTime));
        table.Say(Command.QuitGamePunishTime, new QuitGamePunishTimeResponse());
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
        SayResult(table);
        TestApp.Until(() => Scene.FindComponent<EndMoment>() != null);
        TestApp.Run(0.5);
        EventManager.Invoke(EventEnum.INPUT_ESC);
        TestApp.Run(0.2);
        Assert.Equal(["UILudo"], Shown());
        TestApp.Run(8);
        Assert.Equal(["UILudo", "UIDominoEndWin"], Shown());

        static IEnumerable<string> Shown() => Enum.GetValues<UIFormType>().Where(layer => layer != UIFormType.MAX)
            .SelectMany(layer => UIManager.Inst.Layer(layer).Children.Where(node => node.ActiveSelf && node.Name != "Mask").Select(node => node.Name));
    }

    /// <summary>The way to the next game lies where he taps.</summary>
    [Fact]
    public void Whoever_still_taps_when_his_game_ends_doesnt_begin_another_one_for_his_stake()
    {
        using var table = new ScriptedTable();
        var taps = 0;
        Button.Tapped.Add(_ => taps++);
        SayResult(table);
        TestApp.Until(static () => Scene.FindComponent<EndMoment>() != null);
        Assert.Equal(0, TapBelow());
        TestApp.Run(1);
        Assert.Equal(1, TapBelow());
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin));
        TestApp.Run(0.4);
        Assert.Equal(1, TapBelow());
        TestApp.Run(0.4);
        Assert.Equal(2, TapBelow());

        int TapBelow()
        {
            Pointer.Tap(new System.Numerics.Vector2(100, 138 - Scene.Current.Root.Size.Y / 2));
            return taps;
        }
    }

    /// <summary>With the result the line ends, and what leaving costs is never told.</summary>
    [Fact]
    public void Whoever_wants_to_leave_as_the_game_ends_is_not_asked_over_its_end()
    {
        using var table = new ScriptedTable();
        LeaveTable.Ask();
        TestApp.Until(() => table.Heard.Any(message => message.Command == Command.QuitGamePunishTime));
        SayResult(table);
        TestApp.Until(() => Scene.FindComponent<EndMoment>() != null);
        TestApp.Until(static () =>
        {
            Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2));
            return UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin);
        });
    }

    static void SayResult(ScriptedTable table, Common.GameTFPower? energy = null)
    {
        var result = new GameResultResponse { gameTFPower = energy };
        result.Players.AddRange(LDConfig.area4p.Select(colour => new PlayerShowInfo { fPlayerInfo = new FPlayerShowInfo { Idx = ScriptedTable.IdOf(colour), nikeName = "", faceUrl = "" } }));
        table.Send(Command.Gameresult, result);
    }

    /// <summary>A game that counts brings energy, or the way to the journey.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_wins_because_the_others_left_at_once_reads_why_he_gets_no_more(bool counts)
    {
        using var table = new ScriptedTable();
        SayResult(table, counts ? new() : null);
        TestApp.Until(() => Scene.FindComponent<EndMoment>() != null);
        TestApp.Run(8);
        Hand.Draw("counts");
        Assert.Equal(!counts, Hand.Shows(UIDataMgr.UIDominoEndWin, "tooShort"));
    }

    /// <summary>After a break of the line he doesn't hear again what it has brought him.</summary>
    [Fact]
    public void Whoever_takes_his_prize_while_the_others_play_on_has_not_played_too_short()
    {
        using var table = new ScriptedTable();
        EventManager.Invoke(EventEnum.PelmarEarlySettle);
        Hand.See(UIDataMgr.UIDominoEndWin, "btn_again");
        Assert.False(Hand.Shows(UIDataMgr.UIDominoEndWin, "tooShort"));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(7, false)]
    public void A_race_tells_that_its_rounds_are_over_only_when_they_are(int left, bool isTold)
    {
        TestApp.Start();
        LocalizationManager.Language = LocalizationManager.Language;
        LDGameManager.Inst.RoomInfo.roomType = RoomType.Gank;
        LDGameManager.Inst.GankModeInfo.UpdateRound(left, 4, 20);
        EndMoment.Play(Scene.Current.Root, new GameResults { isWin = true }, () => { });
        Assert.Equal(isTold, Scene.Find("reason") != null);
    }
}
