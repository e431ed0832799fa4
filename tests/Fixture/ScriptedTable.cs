using System.Collections.Concurrent;
using System.Net.WebSockets;
using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The table screen with a server that says what the test tells it to. Own is the player of the first colour; player ids are colour + 1.</summary>
public sealed class ScriptedTable : IDisposable
{
    public const int AtHome = 101;
    public const int Spectator = 77;

    public ConcurrentQueue<(Command Command, byte[] Body)> Heard { get; } = [];

    readonly Peer peer;
    volatile WebSocket? line;
    readonly ChessMapArea[] colours;

    /// <summary>How long the screen holds the message back that it shows.</summary>
    public static double TimeUntilReleased()
    {
        var started = Clock.Time;
        for (var frame = 0; GameNet.Inst.HandOut != 0; frame++)
        {
            Assert.True(frame < 600, "never released");
            Scene.Current.Step(0.01);
        }
        return Clock.Time - started;
    }

    /// <param name="prepare">Changes the room before it is told.</param>
    /// <param name="places">Where the pieces stand that are not at home, by id.</param>
    /// <param name="isWatching">The client looks over the shoulder of the first player.</param>
    /// <param name="things">What lies on the board, for whoever asks. The others come a little later then.</param>
    public ScriptedTable(ChessMapArea[]? colours = null, RoomType rules = RoomType.Normal, Action<QuickEnterRoomResponse>? prepare = null, Dictionary<int, MoveInfo>? places = null,
        bool isWatching = false, FlushActivityPropResponse? things = null)
    {
        this.colours = colours ?? LDConfig.area4p;
        TestApp.Start();
        LocalizationManager.Language = LocalizationManager.Language;
        PlayerData.Inst.id = isWatching ? Spectator : IdOf(this.colours[0]);
        PlayerData.Inst.SetLudoWins(5, 10);
        peer = Peer.ForSockets(async socket =>
        {
            line = socket;
            while (await socket.Hear() is { } message)
            {
                var command = (Command)message[3];
                Heard.Enqueue((command, message[4..]));
                if (command == Command.Heart)
                    await socket.Say(FrameCodec.Frame((int)command, Messages.Encode(new HeartResponse())));
                else if (command == Command.FlushActProp && things != null)
                    await socket.Say(FrameCodec.Frame((int)command, Messages.Encode(things)));
            }
        });
        GameNet.Inst.StartConnect(peer.Socket);
        TestApp.Until(() => Heard.Any(message => message.Command == Command.TicketLogin));

        var room = Room(rules);
        if (isWatching)
            room.Player.Players.Add(new PlayerShowInfo { sitNum = -1, fPlayerInfo = new FPlayerShowInfo { Idx = Spectator, nikeName = "Spectator", faceUrl = "" } });
        prepare?.Invoke(room);
        Say(Command.Login, new LoginResponse
        {
            palyerInfo = new PlayerInfo { Money = 1000, Gold = 560, playerShowInfo = room.Player.Players.Find(player => player.fPlayerInfo.Idx == PlayerData.Inst.id) },
            watchIdx = isWatching ? IdOf(this.colours[0]) : 0,
            watchGameType = isWatching ? Common.WatchGameType.Friend : Common.WatchGameType.WatchGameTypeNone,
        });
        Say(Command.Quickstart, room);
        if (things != null)
            TestApp.Run(1);
        Say(Command.GamePlayerColorSelect, Colours(places ?? []));
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing);
        TestApp.Run(0.5);
    }

    public static LudoBoard Board => Scene.FindComponent<LudoBoard>()!;

    public static int IdOf(ChessMapArea colour) => (int)colour + 1;

    public static int PieceOf(ChessMapArea colour, int index) => (int)colour * 4 + index + 1;

    public static Piece Piece(ChessMapArea colour, int index) => PieceManager.Inst!.GetChessById(PieceOf(colour, index))!;

    public void Dispose()
    {
        Scene.Current.Quit();
        peer.Dispose();
    }

    /// <summary>Says something and lets it arrive, while no game time passes.</summary>
    public void Say<T>(Command command, T message) where T : class
    {
        Send(command, message);
        var answered = false;
        EventManager.Inst.EarlyQuitGamePunishRes.AddListener(Answer);
        Send(Command.QuitGamePunishTime, new QuitGamePunishTimeResponse());
        TestApp.Until(() => answered, TestApp.Standstill);
        EventManager.Inst.EarlyQuitGamePunishRes.RemoveListener(Answer);

        void Answer(long _) => answered = true;
    }

    public void Send<T>(Command command, T message) where T : class =>
        Peer.Wait(() => line!.Say(FrameCodec.Frame((int)command, Messages.Encode(message))));

    // What a game's server says

    public void Turn(ChessMapArea colour, PlayerTurnStatus status) => Say(Command.Gameplayerstatus, new GamePlayerStatusResponse { Idx = IdOf(colour), Status = status });

    public void Throw(ChessMapArea colour, int first, int second) =>
        Say(Command.Gameoperate, new GameOperateResponse { Operate = GameOperate.Throw, Idx = IdOf(colour), throwNum1 = first, throwNum2 = second });

    public void Offer(params (int Piece, MoveInfo Target, int Steps)[] moves)
    {
        var message = new GameChessCanMoveListResponse();
        message.Items.AddRange(moves.Select(move => new ChessMoveItem
        {
            chessId = move.Piece,
            chessLinkId = -1,
            Area = move.Target.area,
            gridPosition = move.Target.gridPos,
            Num = move.Steps,
        }));
        Say(Command.GameChessCanmovelist, message);
    }

    public void Move(int piece, MoveInfo target, int captured = 0, ChessMoveType type = ChessMoveType.MoveNormal, int time = 0) => Say(Command.GameMapChessMove, new ChessMoveResponse
    {
        chessId = piece,
        Area = target.area,
        gridPosition = target.gridPos,
        chessLinkId = -1,
        fightId = captured,
        Type = type,
        Time = time,
    });

    public void SendHome(int piece, ChessMapArea colour) => Move(piece, new MoveInfo(AtHome, colour), type: ChessMoveType.MoveBeHit);

    /// <summary>The whole game as it stands.</summary>
    public void Restore(Dictionary<int, MoveInfo> places, ChessMapArea current, params DiceInfo[] dice) => Restore(places, current, static _ => { }, dice);

    /// <param name="prepare">Changes the room before it is told.</param>
    public void Restore(Dictionary<int, MoveInfo> places, ChessMapArea current, Action<QuickEnterRoomResponse> prepare, params DiceInfo[] dice)
    {
        var room = Room(LDGameManager.Inst.RoomInfo.roomType);
        prepare(room);
        room.Player.Players.Find(player => player.fPlayerInfo.Idx == IdOf(current))!.diceInfoes.AddRange(dice);
        room.Status = GameStatus.GameIng;
        room.Gamedata = new GameRoomData { currentPlayId = IdOf(current) };
        room.Gamedata.Chesses.AddRange(Colours(places).Pcolors.SelectMany(colour => colour.Chesses));
        Say(Command.Quickstart, room);
    }

    QuickEnterRoomResponse Room(RoomType rules)
    {
        var room = new QuickEnterRoomResponse { Roomid = 1, roomType = rules, showRoomid = 58213, Cost = 100, sceneId = 13000, vip3AddExpRate = 1, Player = new RoomInfoPlayerInfo() };
        room.Player.Players.AddRange(colours.Select((colour, seat) => new PlayerShowInfo
        {
            sitNum = seat,
            fPlayerInfo = new FPlayerShowInfo { Idx = IdOf(colour), nikeName = colour.ToString(), faceUrl = "" },
        }));
        return room;
    }

    GamePlayerColorSelectResponse Colours(Dictionary<int, MoveInfo> places)
    {
        var message = new GamePlayerColorSelectResponse();
        message.Pcolors.AddRange(colours.Select(colour =>
        {
            var entry = new PlayerColorSelect { Idx = IdOf(colour), Color = colour };
            entry.Chesses.AddRange(Enumerable.Range(0, 4).Select(index =>
            {
                var place = places.GetValueOrDefault(PieceOf(colour, index), new MoveInfo(AtHome + index, colour));
                return new ChessData { chessId = PieceOf(colour, index), Color = colour, Area = place.area, gridPosition = place.gridPos, chessLinkId = -1 };
            }));
            return entry;
        }));
        return message;
    }
}
