using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Whatever tore the client out of a running game, it comes back to exactly what the server has.</summary>
public sealed class ReturnToTableTests : IDisposable
{
    readonly TestClient client = new();
    readonly List<QuickEnterRoomResponse> snapshots = [];
    bool isOver;

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(2, RoomType.Master)]
    [InlineData(4, RoomType.Prop)]
    [InlineData(3, RoomType.Gank)]
    public void The_board_shows_what_the_server_has_after_every_way_back(int players, RoomType rules)
    {
        TestClient.LogIn();
        client.Server.Play((Database database) => database.Execute($"UPDATE players SET games = 10, wins = 5"));
        EventManager.AddEvent<QuickEnterRoomResponse>("pelmar_quick_start", this, snapshots.Add);
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, _ => isOver = true);
        Person.SitDown(players, rules);
        Play(() => LDGameManager.Inst.GameState == GameState.Playing);
        PlayerData.Inst.SetLudoWins(5, 10);

        Action[] interruptions = [LoseTheLine, Minimise, AskAgain];
        for (var round = 0; round < 6 && !isOver; round++)
        {
            // Breaks fall into throws, walks and captures of everybody.
            var moment = Clock.Time + 0.7 * round % 4;
            Play(() => Clock.Time > moment);
            if (isOver)
                break;
            interruptions[round % interruptions.Length]();
            Wait(() => !GameNet.Inst.IsRevertGame && GameNet.Inst.IsOpen());
            Wait(IsOwnMove);
            if (!isOver)
                CompareWithServer();
        }
        client.AssertNothingFailed();
    }

    static void LoseTheLine()
    {
        EventManager.Inst.lostNet.Invoke();
        Assert.False(GameNet.Inst.IsOpen());
    }

    static void Minimise()
    {
        Scene.Current.SetPaused(true);
        for (var step = 0; step < 30; step++, Echo.Await())
            TestApp.Server!.Advance(TimeSpan.FromSeconds(0.1));
        Scene.Current.SetPaused(false);
    }

    static void AskAgain() => GameNet.Inst.OnGameResume();

    /// <summary>He sees how long he can think.</summary>
    static bool HasClock => ScriptedTable.Board.GetSeat(LDConfig.MyselfSitId)!.Node.FindBelow("m_imgCount")!.ActiveInHierarchy;

    /// <summary>The server waits for the player, and everything before has been shown.</summary>
    static bool IsOwnMove() => LDGameManager.Inst.TurnStatus switch
    {
        PlayerTurnStatus.ThrowStart => DiceManager.Inst!.GetDice(0)!.GetComponentInChildren<Button>(true)!.Interactable,
        PlayerTurnStatus.ChoosechessStart => PieceManager.Inst!.TouchablePieces.Count > 0,
        _ => false,
    };

    /// <summary>Asks for the whole game once more: neither what was on the board nor what comes of it may differ.</summary>
    void CompareWithServer()
    {
        TestApp.Run(0.3);
        Assert.True(HasClock);
        var before = Board();
        var turn = Turn();
        snapshots.Clear();
        AskAgain();
        TestApp.Until(() => snapshots.Count > 0);
        var server = Positions(snapshots[^1]);
        Assert.Equal(server, before);
        Assert.Equal(snapshots[^1].Gamedata.currentPlayId, LDGameManager.Inst.FocusPlayerId);
        Wait(IsOwnMove);
        TestApp.Run(0.3);
        Assert.True(HasClock);
        Assert.Equal(server, Board());
        Assert.Equal(turn, Turn());
    }

    static string Positions(QuickEnterRoomResponse snapshot) => string.Join(" ", snapshot.Gamedata.Chesses.OrderBy(data => data.chessId).Select(data =>
        $"{data.chessId}:{(data.gridPosition > LDConfig.HomePos ? "home" : data.gridPosition == LDConfig.ServerArrivePos ? "goal" : LDConfig.GetCorrectPos(data.gridPosition, data.Area))}"));

    static string Board() => string.Join(" ", PieceManager.Inst!.All.OrderBy(piece => piece.ChessId).Select(piece =>
        $"{piece.ChessId}:{piece.currentMapIndex switch { >= 1000 => "goal", >= 100 => "home", var cell => cell }}"));

    /// <summary>Whose turn it is, how far it is, what magic helps whom, and the pieces that the player sees as his to move.</summary>
    static string Turn()
    {
        var game = LDGameManager.Inst;
        var marked = PieceManager.Inst!.All.Where(piece => piece.Choice.IsTouchable && piece.Node.Find("circle")!.ActiveInHierarchy).Select(piece => piece.ChessId);
        var hidden = PieceManager.Inst.All.Where(piece => piece.HaveCloak || piece.HaveShield).Select(piece => piece.ChessId);
        return $"{game.TurnStatus} of {game.FocusSitId}, thrown {string.Join("-", game.ThrowNums)}, undos {game.UndoInfo.currentUndoNum}, automatic {game.IsAuto}, "
            + $"golden {string.Join("-", game.GoldenDiceNums)}, protected {string.Join(" ", hidden)}, dice {DiceManager.Inst!.GetDice(0)!.GetComponentInChildren<Button>(true)!.Interactable}, to move {string.Join(" ", marked)}";
    }

    void Wait(Func<bool> holds) => TestApp.Until(() => isOver || holds());

    void Play(Func<bool> holds) => TestApp.Until(() => isOver || holds(), TestApp.GameSpeed, Person.TapWhatIsOffered);
}
