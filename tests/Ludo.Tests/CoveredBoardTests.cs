using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

/// <summary>Whoever asks for his table waits behind a cover. It goes soon, whatever has become of the table meanwhile.</summary>
public sealed class CoveredBoardTests : IDisposable
{
    const double Patience = 10;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static bool IsCovered => UIManager.Inst.ExistUI(UIDataMgr.UILoading);

    static void UncoversSoon(Func<bool> holds)
    {
        // What the line needs for all that was missed is no time of the game, which runs faster than life here.
        TestClient.Settle();
        var begin = Clock.Time;
        TestApp.Until(() => !IsCovered && holds());
        Assert.InRange(Clock.Time - begin, 0, Patience);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(1, true)]
    [InlineData(60, false)]
    [InlineData(60, true)]
    public void Whoever_wakes_after_the_end_hears_of_it(int minutesAfterEnd, bool hasLostLine)
    {
        TestClient.LogIn();
        Person.SitDown(2, RoomType.Quick);
        TestApp.Until(static () => LDGameManager.Inst.GameState == GameState.Playing);
        TestApp.Run(3);

        Scene.Current.SetPaused(true);
        while (client.Server.Play((LudoTables tables) => tables.Running.Any()))
            client.Server.Advance(TimeSpan.FromSeconds(10));
        client.Server.Advance(TimeSpan.FromMinutes(minutesAfterEnd));
        if (hasLostLine)
            GameNet.Inst.DisConnect(0);
        Scene.Current.SetPaused(false);

        // Later the table is gone, but its last words can still be on a slow line.
        UncoversSoon(() => UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss) || minutesAfterEnd > 2 && UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
    }

    [Fact]
    public void A_line_that_breaks_before_the_game_begins_leaves_no_cover_over_it()
    {
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        var late = client.Server.Play((ComputerPlayers computers) => computers.All().First().Id);
        client.Server.Play((Purse purse) => purse.Give(late, "a friend", Reason.Welcome, Amount.Coins(1_000)));
        var table = client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Private, 100, [new(me, "Ann", "", 1, false), new(late, "Ben", "", 1, false)])))!;
        (LDGameManager.Inst.TicketToken, LDGameManager.Inst.RoomInfo.roomId) = (table.TicketOf(me), table.RoomId);
        GameNet.Inst.StartConnect(client.Server.Settings.GameSocket);
        TestApp.Until(static () => LDGameManager.Inst.GameState == GameState.Logined);

        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(static () => GameNet.Inst.IsOpen());
        TestApp.Run(1);
        UncoversSoon(static () => true);
        TestApp.Until(static () => LDGameManager.Inst.GameState == GameState.Playing);
        TestApp.Run(1);
        Assert.False(IsCovered);
    }

    /// <summary>Its host is back at the table already, and gives the seat to somebody else.</summary>
    [Fact]
    public void Whoever_is_sent_out_of_a_private_table_reads_the_result_of_his_game_to_the_end()
    {
        TestClient.LogIn();
        Person.SitDown(2, RoomType.Quick);
        TestApp.Until(static () => LDGameManager.Inst.GameState == GameState.Playing);
        EventManager.Invoke(EventEnum.PelmarGameResult, new GameResults { gameID = GameID.LUDO });
        TestApp.Until(static () => UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss));
        var me = PlayerData.Inst.id;
        client.Server.Play((OnlinePlayers online) => online.Send(me, new GameHall.PrivateGameOutPlayerResponse { Opidx = 7, Toidx = me }));
        TestClient.Settle();
        TestApp.Run(2);
        Assert.True(UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss));
    }
}
