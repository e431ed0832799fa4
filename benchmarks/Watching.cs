using System.Diagnostics;
using ChatRoom;
using ChessGame;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using Web;

namespace Vorna.Benchmarks;

/// <summary>Rooms that watch a board game.</summary>
static class Watching
{
    static bool IsShown => LDGameManager.Inst is { GameState: GameState.Playing, WatchType: Common.WatchGameType.ChatRoom };

    static void Enter(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        var isOpen = false;
        RoomApi.RoomCreate(new ReqCreateRoom { Name = "Watchers" }).Then(reply =>
        {
            UIHelper.EnterChatRoom(reply.Room.RoomId);
            isOpen = true;
        });
        stage.Until(() => isOpen && RoomLogic.Inst.LogicData.roomLogined.Value);
        RoomLogic.RequestChangeRoomMode(Xclient.RoomModeType.ModeWatchGame);
        stage.Until(static () => IsShown);
        stage.Wait(3);
    }

    [Moving("a watched board, eight speakers and a busy chat", HasNews = true)]
    static void Together(Stage stage)
    {
        const int FramesForLine = 3, FramesForWord = 30;
        Enter(stage);
        var speakers = Stage.Root.GetComponentsInChildren<MicRippleSkin>(true);
        var frames = 0;
        stage.EachFrame = () =>
        {
            if (frames % FramesForLine == 0)
                Rooms.Say();
            if (frames++ % FramesForWord != 0)
                return;
            foreach (var speaker in speakers)
            {
                speaker.Node.Parent!.SetActive(true);
                speaker.Show();
            }
        };
    }

    /// <summary>From the moment in which the next game is asked for, and what is left after twenty.</summary>
    [Measured("twenty shows, one after the other", IsLong = true)]
    static IEnumerable<Figure> Shows()
    {
        const int Few = 3, Many = 20, MiB = 1024 * 1024;
        using var stage = new Stage();
        Enter(stage);
        var (longest, before) = (0.0, 0L);
        for (var show = 0; show < Many; show++)
        {
            var game = RebroadcastLogic.Inst.LogicData.gameId;
            var start = Stopwatch.GetTimestamp();
            RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveNext, 0, 0);
            stage.Until(() => RebroadcastLogic.Inst.LogicData.gameId != game && IsShown);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalSeconds);
            stage.Wait(1);
            if (show == Few)
                before = GC.GetTotalMemory(forceFullCollection: true);
        }
        yield return new Figure("until the board stands", Math.Round(longest, 2), 1, "s");
        yield return new Figure("memory more than after three", Math.Round((GC.GetTotalMemory(forceFullCollection: true) - before) / (double)MiB, 1), 10, "MiB");
    }

    /// <summary>The players of the table must not notice them.</summary>
    [Measured("fifty rooms watch one table")]
    static IEnumerable<Figure> Crowd()
    {
        const int People = 500, Minutes = 3;
        using var stage = new Stage();
        stage.EnterGame("hall").Node.Destroy();
        var (alone, watched) = (Time(0), Time(People));
        yield return new Figure("more for a minute of the game", Math.Round((watched - alone) / Minutes, 1), 50);

        double Time(int people)
        {
            var heard = 0L;
            stage.Play((LudoTables tables) =>
            {
                var players = Enumerable.Range(0, 4).Select(static place => new TablePlayer(ComputerPlayers.FirstId + place, "Guest", "", 1, true)).ToArray();
                var table = tables.Open(new TableRequest(RoomType.Normal, TableMode.Public, 500, players))!;
                for (var person = 10_000_000; person < 10_000_000 + people; person++)
                {
                    tables.Watch(table, new TablePlayer(person, "", "", 1, false), players[0].Id, Common.WatchGameType.ChatRoom);
                    table.Enter(person, _ => heard++);
                }
                return table;
            });
            var start = Stopwatch.GetTimestamp();
            stage.Advance(TimeSpan.FromMinutes(Minutes));
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}
