using System.Diagnostics;
using Gateway;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The line to the gateway of the smaller games. One game owns it at a time. Whoever starts gets a line of his own, and the one before him
/// hears nothing more.
/// </summary>
public sealed class GatewayNet : SingletonTemplate<GatewayNet>
{
    const float WatchTime = 6;
    const float Patience = 5;

    /// <summary>What an answer is worth in seconds: enough to keep the watch quiet.</summary>
    const float Credit = 2;

    /// <summary>Requests whose answer is waited for, each with the time from which on.</summary>
    readonly Dictionary<MessageTypeV2, double> TimeoutHash = new()
    {
        [MessageTypeV2.Login] = 0,
        [MessageTypeV2.QuitRoom] = 0,
        [MessageTypeV2.Gameoperate] = 0,
        [MessageTypeV2.TurnSlotMachine] = 0,
        [MessageTypeV2.UpdateCar] = 0,
        [MessageTypeV2.ClockIn] = 0,
        [MessageTypeV2.RepairCarCmd] = 0,
        [MessageTypeV2.UseBomb] = 0,
        [MessageTypeV2.UseMascot] = 0,
    };

    /// <summary>Messages that answer requests of another number.</summary>
    static readonly Dictionary<MessageTypeV2, MessageTypeV2[]> ProtocalMap = new()
    {
        [MessageTypeV2.Gameresult] = [MessageTypeV2.Login, MessageTypeV2.QuitRoom],
        [MessageTypeV2.Click] = [MessageTypeV2.Gameoperate],
        [MessageTypeV2.Bingo] = [MessageTypeV2.Gameoperate],
        [MessageTypeV2.Propuse] = [MessageTypeV2.Gameoperate],
    };

    GatewaySocketThread? _socketThread;
    GatewayOwner? owner;

    public bool IsDispose => _socketThread == null;

    public bool IsConnected => _socketThread is { GetSocketStatus: SocketStatus.Connected };

    protected override void Init() => MonoContext.ApplicationQuit += Disconnet;

    /// <summary>Opens the line for a game. Where it stands already, the game is told so once more.</summary>
    public void StartConnect(GatewayOwner game)
    {
        if (owner != game)
        {
            // For the servers its end is how the other game is left.
            Disconnet();
            owner = game;
        }
        if (_socketThread is not { } socket)
        {
            _socketThread = new GatewaySocketThread(GatewayDefine.GatewayUrl, this);
            _socketThread.ThreadStart();
        }
        else if (socket.GetSocketStatus == SocketStatus.Connected)
        {
            OnConnected(socket);
        }
        else
        {
            TryNow();
        }
    }

    /// <inheritdoc cref="SocketThread.TryNow"/>
    public void TryNow() => _socketThread?.TryNow();

    public bool IsOf(GatewayOwner game) => owner == game;

    /// <summary>The game leaves. A line that is another's by now stays.</summary>
    public void Disconnet(GatewayOwner game)
    {
        if (owner == game)
            Disconnet();
    }

    public void Disconnet()
    {
        owner = null;
        _socketThread?.ThreadAbort();
        _socketThread = null;
    }

    /// <inheritdoc cref="SocketThread.WhenAnswered"/>
    public void WhenAnswered(Action act)
    {
        if (_socketThread is { } socket)
            socket.WhenAnswered(act);
        else
            act();
    }

    /// <param name="gameId">The server on which the game runs, 0 when there is only one.</param>
    [StackTraceHidden]
    public void SendMsg(MessageTypeV2 cmd, object data, ServerTypeEnum serverType, int gameId)
    {
        Wiring.Asks(cmd);
        _socketThread?.SendMsg(cmd, data, GatewayOuterRequest.FromType.Client, (int)serverType, gameId);
        if (!TimeoutHash.ContainsKey(cmd))
            return;
        TimeoutHash[cmd] = Clock.RealTime;
        var asked = owner;
        RoutineManager.WaitForSeconds(WatchTime, () =>
        {
            if (asked == null || asked != owner || Clock.RealTime - TimeoutHash[cmd] < Patience)
                return;
            EventManager.Inst.OnGatewayTimeout.Invoke(cmd);
            asked.Timeout?.Invoke(cmd);
        });
    }

    // Told by the socket, on its thread

    internal void OnReceived(MessageTypeV2 cmd)
    {
        MessageTypeV2[] answered = [.. ProtocalMap.GetValueOrDefault(cmd) ?? [], cmd];
        Loom.QueueOnMainThread(() =>
        {
            foreach (var request in answered.Where(TimeoutHash.ContainsKey))
                TimeoutHash[request] += Credit;
        });
    }

    internal void OnStartConnect(GatewaySocketThread line) => Tell(line, game =>
    {
        EventManager.Inst.GatewayStartConnect.Invoke();
        game.StartConnect?.Invoke();
    });

    internal void OnConnected(GatewaySocketThread line) => Tell(line, game =>
    {
        EventManager.Inst.GatewayConnected.Invoke();
        game.Connected?.Invoke();
    });

    internal void OnDisConnect(GatewaySocketThread line) => Tell(line, game => game.DisConnected?.Invoke());

    internal void OnConnectError(GatewaySocketThread line, Exception error) => Tell(line, game =>
    {
        EventManager.Inst.OnGatewayConnectError.Invoke();
        game.ConnectError?.Invoke(error);
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Gateway connnect error:{error.Message}", LogTag.WebSocket);
    });

    /// <summary>What happened on a line that has been given up meanwhile is nobody's news, however late it comes.</summary>
    void Tell(GatewaySocketThread line, Action<GatewayOwner> news) => Loom.QueueOnMainThread(() =>
    {
        if (line == _socketThread && owner is { } game)
            news(game);
    });
}
