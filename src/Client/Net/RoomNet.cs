using System.Diagnostics;
using System.Globalization;
using ChatRoom;
using Enums;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>The connection to the chat rooms. It opens when the hall has given its token, and stays until the player logs out.</summary>
public sealed class RoomNet : Singleton<RoomNet>
{
    volatile RoomSocketThread? _socketThread;

    /// <summary>Whose line has broken. He is back once the rooms know him again; whoever logs in after him has just come.</summary>
    int lost;

    /// <summary>The last press that has asked for the line. Whoever goes into a room before it is open comes there once the rooms know him.</summary>
    long cause;

    /// <summary>The rooms know who the player is.</summary>
    public bool Authed => _socketThread is { IsAuthed: true };

    public bool IsDispose => _socketThread == null;

    public override void Init()
    {
        MonoContext.ApplicationQuit -= Disconnet;
        MonoContext.ApplicationQuit += Disconnet;
    }

    protected override void OnDestroyed()
    {
        MonoContext.ApplicationQuit -= Disconnet;
        Disconnet();
        base.OnDestroyed();
    }

    // Connection

    /// <summary>Opens the line; one that waits for its next attempt tries at once, and an open one tells the rooms anew who the player is.</summary>
    public void StartConnect()
    {
        if (App.IsQuitting)
            return;
        cause = Math.Max(cause, Surprise.Cause);
        if (_socketThread is not { } socket)
        {
            _socketThread = socket = new RoomSocketThread(RoomDefine.RoomSocketUrl, this);
            socket.ThreadStart();
        }
        else if (socket.GetSocketStatus == SocketStatus.Connected)
        {
            OnConnected();
        }
        else
        {
            socket.TryNow();
        }
    }

    public void Reconnect()
    {
        if (_socketThread is not { } socket)
            return;
        socket.IsAuthed = false;
        socket.ResetReconnect();
    }

    public void Disconnet()
    {
        if (!PlayerData.Inst.IsLogined)
            lost = 0;
        var socket = _socketThread;
        _socketThread = null;
        socket?.ThreadAbort();
    }

    /// <summary>Whether the rooms know another player than this one.</summary>
    public bool IsAuthIdChange(int id) => id != _socketThread?.Player;

    /// <inheritdoc cref="SocketThread.WhenAnswered"/>
    public void WhenAnswered(Action act)
    {
        if (_socketThread is { } socket)
            socket.WhenAnswered(act);
        else
            act();
    }

    /// <summary>Once the player is where he was: in his room, if he was in one.</summary>
    public void TellIfBack()
    {
        (var who, lost) = (lost, 0);
        if (who > 0 && who == PlayerData.Inst.id)
            EventManager.Inst.LineIsBack.Invoke();
    }

    void Lose(RoomSocketThread line)
    {
        if (PlayerData.Inst.IsLogined && line.Player > 0)
            lost = line.Player;
        RoomLogic.Inst.LogicData.OnLineLost();
    }

    // Sending

    [StackTraceHidden]
    public void SendMsg<T>(Pck cmd, T message) where T : class => SendMsg(cmd, Messages.Encode(message), null, null);

    /// <summary>Says something to the room in which the player is. Once he has left it he hears nothing of it any more.</summary>
    /// <param name="success">Takes the answer once it has been handled, or null when nobody handles it.</param>
    /// <param name="fail">Takes the code of a refusal.</param>
    /// <param name="ended">Told in any case. What got lost with the line is over when he is back in the room.</param>
    [StackTraceHidden]
    public void SendMsg<T, TAnswer>(Pck cmd, T message, Action<TAnswer?>? success, Action<int>? fail = null, Action? ended = null) where T : class where TAnswer : class
    {
        var (here, room) = (RoomLogic.Inst.LogicData, RoomLogic.Inst.LogicData.roomId);
        if (ended != null)
            here.roomLogined.AddListener(End);
        SendMsg(cmd, Messages.Encode(message), answer => Take(() => success?.Invoke(answer as TAnswer)), code => Take(() => fail?.Invoke(code)));

        void Take(Action handle)
        {
            if (here.roomId == room)
                handle();
            End(true);
        }

        void End(bool isOver)
        {
            if (!isOver)
                return;
            here.roomLogined.RemoveListener(End);
            ended?.Invoke();
        }
    }

    /// <summary>Leaves ahead of what waits for the line.</summary>
    [StackTraceHidden]
    public void SendFirst<T>(Pck cmd, T message) where T : class
    {
        Wiring.Asks(cmd);
        _socketThread?.SendFirst(cmd, Messages.Encode(message));
    }

    /// <summary>For a list that loads. It asks again what got lost with the line.</summary>
    [StackTraceHidden]
    public void AskForList<T>(Pck cmd, T message, Action<int>? done) where T : class =>
        SendMsg<T, object>(cmd, message, _ => done?.Invoke(0), done, () => done?.Invoke(ListTip.NoAnswer));

    [StackTraceHidden]
    public void SendMsg(Pck cmd, byte[] data, Action<object?>? success, Action<int>? fail)
    {
        Wiring.Asks(cmd);
        _socketThread?.SendMsg(cmd, data, success, fail);
    }

    public void SendAck(int ack, long seqId, long time) => _socketThread?.SendAck(ack, seqId, time);

    public void ClearSendQueue() => _socketThread?.ClearSendQueue();

    void SendAuth()
    {
        if (_socketThread is not { } line)
            return;
        var player = PlayerData.Inst;
        line.Player = player.id;
        line.SendAuth(Messages.Encode(new Auth
        {
            Uid = player.id,
            Token = player.roomToken,
            deviceType = 2,
            deviceNo = GameData.Inst.m_deviceId,
            Language = LanguageManager.Inst.LangID,
            Version = GameData.Inst.IntVersion,
        }), Interlocked.Exchange(ref cause, 0));
    }

    // Told by the socket, on its thread

    internal void OnStartConnect() => Loom.QueueOnMainThread(() => EventManager.Inst.RoomNetStartConnect.Invoke());

    internal void OnConnected()
    {
        SendAuth();
        Loom.QueueOnMainThread(() => EventManager.Inst.RoomNetConnected.Invoke());
        EventManager.Inst.RoomNetConnectedNotCheckOnMainThread.Invoke();
    }

    internal void OnDisConnected(RoomSocketThread line)
    {
        Loom.QueueOnMainThread(() =>
        {
            if (IsReplaced(line))
                return;
            Lose(line);
            EventManager.Inst.RoomNetDisConnect.Invoke();
        });
        EventManager.Inst.RoomNetDisConnectNotCheckOnMainThread.Invoke();
    }

    internal void OnConnectError(RoomSocketThread line, Exception error)
    {
        var text = string.Create(CultureInfo.InvariantCulture, $"Room Socket ConnectError:{error.Message}");
        Debuger.LogError(text);
        Loom.QueueOnMainThread(() =>
        {
            if (IsReplaced(line))
                return;
            Lose(line);
            EventManager.Inst.RoomNetConnectError.Invoke();
            CLogPost.Inst.PostLog(HttpLogLevel.Error, text, LogTag.WebSocket);
        });
    }

    /// <summary>On a busy machine an old line can take a while to end. What it still has to say then is nothing to the one on which the player is by now.</summary>
    bool IsReplaced(RoomSocketThread line) => Authed && line != _socketThread;
}
