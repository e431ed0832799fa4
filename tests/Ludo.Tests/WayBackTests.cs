using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

/// <summary>Whoever was torn from his game comes back to it, and no coin is lost on the way.</summary>
public sealed class WayBackTests : IDisposable
{
    const int FirstCoins = 20_000;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_client_that_was_killed_in_a_game_is_asked_back_and_plays_to_the_end()
    {
        client.GoToTable();
        client.Open("player", withStart: true);
        Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        var stake = FirstCoins - PlayerData.Inst.gold;
        Assert.True(stake > 0);

        // Closed without an answer, the question comes again with the next wish to play.
        Answer("btn_exit");
        var newcomer = StartNewcomer();
        Until(() => UIManager.Inst.ExistUI(UIDataMgr.UISelectLudoPublic) && UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        newcomer.Node.Destroy();
        Answer("btn_ok");
        var prize = PlayToTheEnd(StartNewcomer());
        Until(() => PlayerData.Inst.gold == FirstCoins - stake + prize + Presents);
        client.AssertNothingFailed();
    }

    /// <summary>Without an undo to tell of, what can be chosen comes right after the board.</summary>
    [Fact]
    public void A_client_that_was_killed_while_a_piece_could_be_chosen_shows_which()
    {
        client.GoToTable();
        TestApp.Until(() => PieceManager.Inst!.TouchablePieces.Count > 0, meanwhile: Person.TapWhatIsOffered);
        TestApp.Run(10);
        client.Open("player", withStart: true);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        Answer("btn_ok");
        TestApp.Until(() => PieceManager.Inst?.TouchablePieces.Count > 0);
        TestApp.Run(0.5);
        Assert.NotEmpty(PieceManager.Inst!.TouchablePieces);
        Assert.All(PieceManager.Inst.TouchablePieces, piece => Assert.True(piece.Node.Find("circle")!.ActiveInHierarchy));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_game_that_ended_before_the_answer_is_told_and_the_stake_is_back()
    {
        client.GoToTable();
        client.Open("player", withStart: true);
        Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));

        var logins = 0;
        EventManager.AddEvent<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, this, _ => logins++);
        client.StopServer();
        client.StartServer();
        Until(() => !HallNet.Inst.IsOpen());
        HallNet.Inst.StartReconnect();
        Until(() => logins > 0);
        Answer("btn_ok");

        Until(() => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == LocalizationManager.GetLocalizationToastData("ids_toast_gamefinish"));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILoading));
        Assert.False(GameNet.Inst.keepConnect);
        Until(() => PlayerData.Inst.gold == FirstCoins);
    }

    /// <summary>Other computers often lose their lines in their sleep.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_that_ended_while_the_computer_slept_shows_its_result(bool losesLines)
    {
        client.GoToTable();
        if (losesLines)
            client.LoseLine();
        Scene.Current.SetPaused(true);
        for (var second = 0; client.Server.Play((LudoTables tables) => tables.RunningTableOf(PlayerData.Inst.id) != null); second++, Echo.Await())
        {
            Assert.True(second < 3600);
            client.Server.Advance(TimeSpan.FromSeconds(1));
        }
        client.Server.Advance(TimeSpan.FromMinutes(30));
        Scene.Current.SetPaused(false);
        Until(() => UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss) && !UIManager.Inst.ExistUI(UIDataMgr.UILoading));
        // He isn't told besides that it has ended without him.
        TestApp.Run(10);
        Assert.DoesNotContain(Scene.Current.Root.All(), static node => node.GetComponent<NoticeController>() != null);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_game_that_ends_while_he_is_still_asked_back_tells_in_the_hall_how()
    {
        client.GoToTable();
        client.Open("player", withStart: true);
        Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        while (client.Server.Play((LudoTables tables) => tables.RunningTableOf(PlayerData.Inst.id) != null))
        {
            client.Server.Advance(TimeSpan.FromSeconds(5));
            TestApp.Run(0.1);
        }
        Answer("btn_ok");
        // It waits until no box lies over the hall.
        Until(() => Scene.Current.Root.GetComponentInChildren<NoticeController>(true)?.GetComponentInChildren<Text>(true)?.Content.StartsWith("Your game ended without you", StringComparison.Ordinal) == true);
        client.AssertNothingFailed();
    }

    [Fact]
    public void No_sign_of_waiting_stays_over_the_board_once_the_line_is_back()
    {
        client.Open("player", withStart: true);
        var newcomer = StartNewcomer();
        Until(() => newcomer.Seen.Contains("table"));
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => GameNet.Inst.IsOpen() && !GameNet.Inst.IsRevertGame);
        TestApp.Run(2);
        Assert.DoesNotContain(Scene.Current.Root.GetComponentsInChildren<UILoading>(), static _ => true);
    }

    [Fact]
    public void Games_in_a_row_leave_nothing_behind_also_when_the_line_breaks()
    {
        client.Open("player", withStart: true);
        var coins = (long)FirstCoins;
        var nodes = new List<int>();
        for (var game = 0; game < 3; game++)
        {
            var newcomer = StartNewcomer();
            Until(() => newcomer.Seen.Contains("table"));
            var stake = LDGameManager.Inst.RoomInfo.bet;
            Assert.Equal(8, PieceManager.Inst!.All.Count());
            if (game == 1)
                BreakTheLine();
            coins += PlayToTheEnd(newcomer) - stake;
            Until(() => PlayerData.Inst.gold == coins + Presents);
            newcomer.Node.Destroy();
            TestApp.Run(5);
            nodes.Add(Scene.Current.Root.All().Count());
        }

        // An effect that only the last game needed stays in its pool; a table would be hundreds of nodes.
        Assert.InRange(nodes[2], 1, nodes[1] + 40);
        client.AssertNothingFailed();
    }

    /// <summary>New levels bring coins too.</summary>
    long Presents => 500 * client.Server.Play((Claims claims) => Enumerable.Range(2, 2).Count(level => claims.CountOf(PlayerData.Inst.id, $"level {level}") > 0));

    /// <summary>No time passes until the new line stands, or on a busy machine the game is over by then.</summary>
    static void BreakTheLine()
    {
        EventManager.Inst.lostNet.Invoke();
        Assert.False(GameNet.Inst.IsOpen());
        TestApp.Until(() => GameNet.Inst.IsOpen() && !GameNet.Inst.IsRevertGame, TestApp.Standstill);
    }

    static Newcomer StartNewcomer() => new Node("Newcomer", Scene.Current.Root).AddComponent<Newcomer>();

    /// <summary>Answers what the result says that the player has won.</summary>
    long PlayToTheEnd(Newcomer newcomer)
    {
        long? prize = null;
        EventManager.AddEvent<GameResults>("pelmar_game_result", newcomer,
            results => prize = results.infos.Single(info => info.info!.fPlayerInfo.Idx == PlayerData.Inst.id).money);
        Until(() => newcomer.IsHomeAgain);
        return prize!.Value;
    }

    static void Answer(string button)
    {
        TestApp.Run(0.5);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIMsgBox)!.Node.FindBelow(button)!);
    }

    static void Until(Func<bool> holds) => TestApp.Until(holds, TestApp.GameSpeed);
}
