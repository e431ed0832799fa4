using System.Collections.Concurrent;
using System.Net.WebSockets;
using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class GameNetTests : IDisposable
{
    readonly ConcurrentQueue<(Command Command, byte[] Body)> heard = [];
    readonly TaskCompletionSource<WebSocket> connected = new();
    readonly List<int> shown = [];
    readonly Peer peer;
    readonly WebSocket server;

    public GameNetTests()
    {
        App.Restart();
        var root = new Node("GameMain", Scene.Current.Root);
        root.AddComponent<MonoContext>();
        Loom.Initialize();
        EventManager.AddEvent<ChessMoveResponse>("chess_move_start", this, message => shown.Add(message.chessId));
        LDGameManager.Inst.GameState = GameState.Playing;

        peer = Peer.ForSockets(async socket =>
        {
            connected.TrySetResult(socket);
            while (await socket.Hear() is { } message)
                heard.Enqueue(((Command)message[3], message[4..]));
        });
        GameNet.Inst.StartConnect(peer.Socket);
        TestApp.Until(() => heard.Any(message => message.Command == Command.TicketLogin));
        server = connected.Task.Result;
    }

    public void Dispose()
    {
        Scene.Current.Quit();
        peer.Dispose();
    }

    void Say(byte[] frame) => Peer.Wait(() => server.Say(frame));

    void Say<T>(Command command, T message) where T : class => Say(FrameCodec.Frame((int)command, Messages.Encode(message)));

    void SayMove(int piece) => Say(Command.GameMapChessMove, new ChessMoveResponse { chessId = piece });

    /// <summary>Lets everything that was said so far arrive.</summary>
    void Settle()
    {
        var answered = false;
        EventManager.Inst.EarlyQuitGamePunishRes.AddListener(_ => answered = true);
        Say(Command.QuitGamePunishTime, new QuitGamePunishTimeResponse());
        TestApp.Until(() => answered);
    }

    [Fact]
    public void Each_message_waits_until_the_one_before_is_released()
    {
        for (var piece = 1; piece <= 3; piece++)
            SayMove(piece);
        Settle();
        Assert.Equal([1], shown);

        GameNet.Inst.NextMsg();
        Assert.Equal([1, 2], shown);
        GameNet.Inst.NextMsg();
        Assert.Equal([1, 2, 3], shown);
        GameNet.Inst.NextMsg();
        GameNet.Inst.NextMsg();

        SayMove(4);
        Settle();
        Assert.Equal([1, 2, 3, 4], shown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_the_table_answers_to_a_press_comes_of_it_also_when_the_board_shows_something_else_first(bool hasToWait)
    {
        var causes = new List<long>();
        EventManager.AddEvent<ChessMoveResponse>("chess_move_start", causes, _ => causes.Add(Surprise.Cause));
        if (hasToWait)
            SayMove(1);
        Settle();
        Keys.Press("A");
        GameNet.Inst.SendMessage((int)Command.GameMapChessMove, [], null);
        SayMove(2);
        Settle();
        FrameContext.Post(GameNet.Inst.NextMsg);
        TestApp.Run(0.1);
        Assert.Equal(Surprise.Presses, causes[^1]);
    }

    [Fact]
    public void A_release_counts_once_and_only_for_its_own_message()
    {
        for (var piece = 1; piece <= 3; piece++)
            SayMove(piece);
        Settle();
        var first = GameNet.Inst.HandOut;
        GameNet.Inst.NextMsg(first);
        GameNet.Inst.NextMsg(first);
        Assert.Equal([1, 2], shown);

        // A snapshot empties the queue; the animation of before ends late.
        var late = GameNet.Inst.HandOut;
        Say(Command.Quickstart, new QuickEnterRoomResponse { Gamedata = new GameRoomData(), Player = new RoomInfoPlayerInfo() });
        SayMove(7);
        SayMove(8);
        Settle();
        LDGameManager.Inst.GameState = GameState.Playing;
        GameNet.Inst.NextMsg(late);
        Assert.DoesNotContain(8, shown);
    }

    [Fact]
    public void A_damaged_message_and_one_that_nobody_shows_block_nothing()
    {
        Say(FrameCodec.Frame((int)Command.GameMapChessMove, [0x08, 0xff]));
        Say(Command.GameMapEvent, new GameMapEventResponse());
        SayMove(5);
        Settle();
        Assert.Equal([5], shown);
    }

    [Fact]
    public void A_stuck_board_asks_for_the_whole_game()
    {
        for (var piece = 1; piece <= LDConfig.GAMECENTER_MAXMSGS; piece++)
            SayMove(piece);
        Settle();
        Assert.DoesNotContain(heard, message => message.Command == Command.FlushGameinfo);

        SayMove(41);
        TestApp.Until(() => heard.Any(message => message.Command == Command.FlushGameinfo));
        Assert.Equal(0, GameNet.Inst.HandOut);
        Assert.Equal([1], shown);
    }

    [Fact]
    public void After_a_pause_only_the_newest_state_counts()
    {
        SayMove(1);
        Settle();
        EventManager.Inst.onApplicationPause.Invoke();
        var arrived = 0;
        GameNet.Inst.WebSocket.BinaryReceived += _ => arrived++;
        SayMove(2);
        Say(Command.Quickstart, new QuickEnterRoomResponse { Result = OperateResult.Failed });
        Say(Command.Login, new LoginResponse());
        TestApp.Until(() => arrived == 3, TestApp.Standstill);
        EventManager.Inst.onApplicationResume.Invoke(3);
        TestApp.Until(() => heard.Any(message => message.Command == Command.FlushGameinfo));
        SayMove(3);
        Settle();
        Assert.Equal([1], shown);
        Assert.True(GameNet.Inst.IsRevertGame);
    }

    [Fact]
    public void A_silent_line_is_noticed_and_renewed()
    {
        Clock.MoveByHand();
        Go(0.2);
        for (var beat = 1; beat <= 5; beat++)
        {
            // The line sends beside the frames, which run faster here than it can.
            Go(3);
            Assert.True(SpinWait.SpinUntil(() => heard.Count(message => message.Command == Command.Heart) == beat, TimeSpan.FromSeconds(30)));
        }
        Go(1.8);
        TestApp.Until(() => heard.Count(message => message.Command == Command.TicketLogin) == 2);
        Assert.Equal(5, heard.Count(message => message.Command == Command.Heart));
        Assert.True(GameNet.Inst.IsRevertGame);

        static void Go(double seconds)
        {
            for (var step = 0; step < Math.Round(seconds * 5); step++)
                Scene.Current.Step(0.2);
        }
    }
}
