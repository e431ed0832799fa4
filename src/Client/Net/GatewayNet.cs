using System.Diagnostics;
using Gateway;
using Vorna.Engine;

namespace Vorna;

/// <summary>The connection to the gateway of the smaller games. The game that is played opens and closes it.</summary>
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
        [MessageTypeV2.UpdateCar] = 0,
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
    Action? _startConnect, _connected, _disConnected;
    Action<Exception>? _connectError;

    public bool IsDispose => _socketThread == null;

    public bool IsConnected => _socketThread is { GetSocketStatus: SocketStatus.Connected };

    protected override void Init() => MonoContext.ApplicationQuit += Disconnet;

    public void RegisterEvents(Action? startConnect, Action? onConnected, Action? disConnect, Action<Exception>? connectError)
    {
        _startConnect += startConnect;
        _connected += onConnected;
        _disConnected += disConnect;
        _connectError += connectError;
    }

    public void UnregisterEvents(Action? startConnect, Action? onConnected, Action? disConnect, Action<Exception>? connectError)
    {
        _startConnect -= startConnect;
        _connected -= onConnected;
        _disConnected -= disConnect;
        _connectError -= connectError;
    }

    public void StartConnect()
    {
        if (_socketThread is not { } socket)
        {
            _socketThread = new GatewaySocketThread(GatewayDefine.GatewayUrl, this);
            _socketThread.ThreadStart();
        }
        else if (socket.GetSocketStatus == SocketStatus.Connected)
        {
            OnConnected();
        }
        else if (socket.GetSocketStatus == SocketStatus.Connecting)
        {
            socket.ResetReconnect();
        }
    }

    public void Disconnet()
    {
        _socketThread?.ThreadAbort();
        _socketThread = null;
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
        RoutineManager.WaitForSeconds(WatchTime, () =>
        {
            if (_socketThread != null && Clock.RealTime - TimeoutHash[cmd] >= Patience)
                EventManager.Inst.OnGatewayTimeout.Invoke(cmd);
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

    internal void OnStartConnect() => Loom.QueueOnMainThread(() =>
    {
        EventManager.Inst.GatewayStartConnect.Invoke();
        _startConnect?.Invoke();
    });

    internal void OnConnected() => Loom.QueueOnMainThread(() =>
    {
        EventManager.Inst.GatewayConnected.Invoke();
        _connected?.Invoke();
    });

    internal void OnDisConnect() => Loom.QueueOnMainThread(() => _disConnected?.Invoke());

    internal void OnConnectError(Exception error) => Loom.QueueOnMainThread(() =>
    {
        EventManager.Inst.OnGatewayConnectError.Invoke();
        _connectError?.Invoke(error);
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Gateway connnect error:{error.Message}", LogTag.WebSocket);
    });
}
