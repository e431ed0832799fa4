using System.Collections.Concurrent;
using Vorna.Engine;

namespace Vorna;

public enum SocketStatus
{
    Connecting = 0,
    Connected = 1,
    Closing = 2,
    Closed = 3,
    Error = 4,
}

/// <summary>
/// A connection that lives beside the frame loop: it goes on while the window is minimised, and comes back by itself. Everything in it happens
/// on its one thread; whoever calls from elsewhere leaves a note and goes on.
/// </summary>
public abstract class SocketThread(string url)
{
    const int OneFrameIntervel = 100;
    const int HeartInterval = 5_000;
    const int ReconnectInterval = 5_000;
    const long Never = long.MinValue / 2;

    readonly BlockingCollection<Action> notes = [];
    readonly Queue<SendForm> _sendQueue = [];
    readonly Dictionary<int, Queue<SendForm>> _receiveCall = [];
    readonly AskedCauses causes = new();
    readonly CancellationTokenSource stop = new();
    readonly Heartbeats heartbeats = new();
    Thread? thread;
    WebSocketClient? _webSocket;
    int _reconnectNowTimes;
    long lastAttempt = Never, lastHeard, lastBeat;

    protected string Url { get; set; } = url;

    public SocketStatus GetSocketStatus { get; private set; } = SocketStatus.Closed;

    /// <summary>The server knows who is there.</summary>
    protected virtual bool bAuthed => true;

    /// <summary>Whether ordinary messages may leave; until then they wait.</summary>
    protected virtual bool MaySend => bAuthed;

    /// <summary>Attempts before <see cref="OnReconnectMax"/>.</summary>
    protected virtual int ReconnectMaxTimes => 3;

    /// <summary>Without a word from the server for so long the line counts as dead.</summary>
    public static TimeSpan LongestSilence { get; set; } = TimeSpan.FromSeconds(10);

    public void ThreadStart()
    {
        EventManager.Inst.lostNet += LoseNet;
        thread = new Thread(Run) { IsBackground = true, Name = GetType().Name };
        thread.Start();
    }

    /// <summary>Ends the connection for good. Afterwards it tells nobody anything.</summary>
    public void ThreadAbort()
    {
        const int patience = 500;
        EventManager.Inst.lostNet -= LoseNet;
        stop.Cancel();
        if (thread != Thread.CurrentThread)
            thread?.Join(patience);
    }

    void LoseNet() => Note(OnReconnectMax);

    /// <summary>Whoever asks for a line that is broken doesn't wait for the next attempt. One that has only begun goes on.</summary>
    public void TryNow() => Note(Hurry);

    /// <summary>The same, and an open line is given up for a new one.</summary>
    public void ResetReconnect() => Note(() =>
    {
        if (GetSocketStatus == SocketStatus.Connected)
            Drop();
        else
            Hurry();
    });

    void Hurry()
    {
        if (GetSocketStatus is SocketStatus.Closed or SocketStatus.Error)
            lastAttempt = Never;
        else if (GetSocketStatus == SocketStatus.Connecting && AwakeTime.Milliseconds - lastAttempt >= ReconnectInterval)
            Drop();
    }

    protected void Note(Action work)
    {
        if (!stop.IsCancellationRequested)
            notes.Add(work);
    }

    /// <summary>Calls when everything has been handled that the server had to say to what was said before; at once when nothing can come.</summary>
    public void WhenAnswered(Action act) => Note(() =>
    {
        if (GetSocketStatus == SocketStatus.Connected)
            SendHeart(() => Loom.QueueOnMainThread(act));
        else
            Loom.QueueOnMainThread(act);
    });

    void SendHeart(Action? whenBack)
    {
        heartbeats.Leave(whenBack);
        SendHeart();
    }

    protected void HearHeart() => heartbeats.ComeBack();

    // The thread

    void Run()
    {
        var name = GetType().Name;
        Action tick = Tick;
        try
        {
            // Whoever begins a game waits for the first line.
            for (var pause = 0; ; pause = OneFrameIntervel)
            {
                if (notes.TryTake(out var note, pause, stop.Token))
                    Guard.Run(name, note);
                Guard.Run(name, tick);
            }
        }
        catch (OperationCanceledException)
        {
            Drop();
        }
    }

    void Tick()
    {
        var now = AwakeTime.Milliseconds;
        if (GetSocketStatus is SocketStatus.Closed or SocketStatus.Error && now - lastAttempt >= ReconnectInterval)
        {
            if (_reconnectNowTimes >= ReconnectMaxTimes)
                OnReconnectMax();
            if (GetSocketStatus != SocketStatus.Connecting)
                StartConnect();
        }
        while (GetSocketStatus == SocketStatus.Connected && MaySend && _sendQueue.TryDequeue(out var form))
            Send(form);
        if (now - lastBeat >= HeartInterval)
            Beat(now);
    }

    void Beat(long now)
    {
        lastBeat = now;
        if (GetSocketStatus != SocketStatus.Connected)
            return;
        if (Intel.NetworkReachability == NetworkReachability.None)
            OnReconnectMax();
        else if (now - lastHeard > LongestSilence.TotalMilliseconds)
            Drop();
        else if (bAuthed)
            SendHeart(null);
    }

    void StartConnect()
    {
        Drop();
        lastAttempt = AwakeTime.Milliseconds;
        _reconnectNowTimes++;
        try
        {
            var address = Url.Length > 0 ? new Uri(Url) : throw new ArgumentException("connect socket url is NullOrEmpty");
            if (address.Scheme is not ("ws" or "wss") || !PlainConnections.IsAllowed(address))
                throw new ArgumentException($"no socket address for this machine: {Url}");
            _webSocket = Open(address);
            GetSocketStatus = SocketStatus.Connecting;
            OnStartConnect();
        }
        catch (Exception x) when (x is ArgumentException or UriFormatException)
        {
            GetSocketStatus = SocketStatus.Error;
            OnConnectError(x);
        }
    }

    WebSocketClient Open(Uri address)
    {
        var client = new WebSocketClient(address, Note);
        client.Opened += () =>
        {
            lastHeard = lastBeat = AwakeTime.Milliseconds;
            _reconnectNowTimes = 0;
            // What was asked on an earlier line is of no use on this one.
            _sendQueue.Clear();
            GetSocketStatus = SocketStatus.Connected;
            OnConnected();
        };
        client.Binary += bytes => Note(() =>
        {
            if (client != _webSocket)
                return;
            lastHeard = AwakeTime.Milliseconds;
            HandleBinary(bytes);
        });
        client.Failed += error =>
        {
            if (GetSocketStatus == SocketStatus.Connecting)
                OnConnectError(error);
        };
        client.Closed += Drop;
        client.Open();
        return client;
    }

    /// <summary>Forgets the line. The next tick looks for a new one, at the earliest five seconds after the last attempt.</summary>
    protected void Drop()
    {
        if (_webSocket is not { } line)
            return;
        _webSocket = null;
        line.Dispose();
        GetSocketStatus = SocketStatus.Closed;
        _receiveCall.Clear();
        heartbeats.End();
        OnDisConnected();
    }

    // Sending

    /// <param name="data">The whole frame.</param>
    protected void SendFrame(int command, byte[] data, Action<object?>? success, Action<int>? fail)
    {
        var form = new SendForm(command, data, success, fail, Surprise.Cause);
        Note(() => _sendQueue.Enqueue(form));
    }

    /// <summary>Leaves ahead of what waits.</summary>
    /// <param name="cause">The press for which it is said.</param>
    protected void SendAhead(int command, byte[] data, long cause) => Note(() => Send(new SendForm(command, data, null, null, cause)));

    /// <summary>Leaves at once, ahead of what waits. Only on the socket's own thread.</summary>
    protected void SendNow(byte[] frame) => _webSocket?.Send(frame);

    void Send(SendForm form)
    {
        SendNow(form.data);
        causes.Add(form.command, form.cause);
        if (form.success == null && form.fail == null)
            return;
        if (!_receiveCall.TryGetValue(form.command, out var waiting))
            _receiveCall[form.command] = waiting = [];
        waiting.Enqueue(form);
    }

    public void ClearSendQueue() => Note(_sendQueue.Clear);

    /// <summary>The press for which a command was sent that is answered now, 0 for none.</summary>
    protected long TakeCause(int command) => causes.Take(command);

    /// <summary>Answers whoever waits longest for this command: the server answers in the order in which it was asked.</summary>
    protected void ReceiveCall(int command, bool isSuccess, int code, object? message)
    {
        if (!_receiveCall.TryGetValue(command, out var waiting) || !waiting.TryDequeue(out var form))
            return;
        Loom.QueueOnMainThread(() => Surprise.Follow(form.cause, () =>
        {
            if (isSuccess)
                form.success?.Invoke(message);
            else
                form.fail?.Invoke(code);
        }));
    }

    // What each socket does on its thread

    protected virtual void OnStartConnect()
    {
    }

    protected virtual void OnConnected()
    {
    }

    protected virtual void OnDisConnected()
    {
    }

    protected virtual void OnConnectError(Exception error)
    {
    }

    protected abstract void HandleBinary(byte[] bytes);

    protected abstract void SendHeart();

    /// <summary>The attempts are used up, or the network is gone.</summary>
    protected virtual void OnReconnectMax() => Drop();

    /// <param name="cause">The press for which it was sent.</param>
    sealed record SendForm(int command, byte[] data, Action<object?>? success, Action<int>? fail, long cause);
}
