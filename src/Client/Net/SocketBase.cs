using System.Collections.Concurrent;
using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// What the hall and board-game sockets share: a queue from which each frame takes one message, reply callbacks by command,
/// a heartbeat that notices a silent line, and requests that are kept while the line is down.
/// </summary>
public abstract class SocketBase<T> : Singleton<T> where T : SocketBase<T>, new()
{
    public const int HeartInterval = 3;
    const int ReconnectInterval = 5;

    /// <summary>Seconds to wait for a pong.</summary>
    protected const int PingTimeout = 15;

    const int MostSilence = 14;

    protected readonly ConcurrentQueue<SocketMsg> m_msgs = [];
    readonly Heartbeats heartbeats = new();
    readonly Dictionary<int, Action<object?>> msgSuccess = [];
    readonly HashSet<long> pingHash = [];

    readonly AskedCauses causes = new();

    List<PackageRequest> NetLostPackageQueue = [];

    /// <summary>Questions that were asked on this line and are not answered yet.</summary>
    readonly List<PackageRequest> asked = [];

    ScheduledCall? heartbeat, attempts;

    public WebSocketUtils WebSocket { get; private set; } = new();

    /// <summary>The repeated attempts are scheduled. The transport's flag of this name means one attempt.</summary>
    protected bool IsReconnecting;

    protected bool IsHandleMessage = true;

    /// <summary>Seconds of heartbeats since the last handled message.</summary>
    protected int heartTimeInterval;

    /// <summary>Seconds of heartbeats since the server was last heard.</summary>
    public int Silence => heartTimeInterval;

    /// <summary>Stay connected, and come back after a loss.</summary>
    public bool keepConnect { get; set; }

    protected virtual NetworkStatus.NetworkType NetworkType => NetworkStatus.NetworkType.Hall;

    /// <summary>Commands whose requests wait for the next login while the line is down.</summary>
    protected virtual IReadOnlySet<int> NetLostPackageCmd { get; } = new HashSet<int>();

    public override void Init()
    {
        WebSocket = new WebSocketUtils(OnConnected, OnReconnected, OnDisConnected, OnConnectError, ReceiveMsg, HandleText);
        EventManager.Inst.onAppQuit -= ClearMsgCenter;
        EventManager.Inst.onAppQuit += ClearMsgCenter;
    }

    protected override void OnEnabled()
    {
        EventManager.Inst.onApplicationResume += GameResume;
        EventManager.Inst.onApplicationPause += GamePause;
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.onApplicationResume -= GameResume;
        EventManager.Inst.onApplicationPause -= GamePause;
    }

    protected override void OnUpdate()
    {
        if (!IsHandleMessage || !m_msgs.TryDequeue(out var message))
            return;
        HandleBinary(message);
        TakeBeat(message);
    }

    /// <summary>Also whoever passes over a message takes the beat in it: the others would be counted wrongly.</summary>
    protected void TakeBeat(SocketMsg message)
    {
        if (message.cmd == HeartCommand)
            heartbeats.ComeBack();
    }

    // Connection

    public bool IsOpen() => WebSocket.CheckConnectedStatus();

    public virtual void Connect()
    {
        WebSocket.StartConnect(false);
        keepConnect = true;
    }

    public virtual void Reconnect() => WebSocket.StartConnect(true);

    public virtual void StartReconnect()
    {
    }

    /// <summary>Tries at once and then again and again, until the line is open or given up. Where it takes longer to open one, the attempt that is under way goes on.</summary>
    protected void RepeatReconnect(Action attempt)
    {
        IsReconnecting = true;
        var isFirst = true;
        attempts = Every(0, ReconnectInterval, () =>
        {
            if (isFirst || !WebSocket.IsReconnecting)
                attempt();
            isFirst = false;
        });
    }

    public void CancelRepeateReconnect()
    {
        attempts?.Cancel();
        IsReconnecting = false;
    }

    /// <param name="exitCode">0 while the line is only renewed; any other number gives the connection up.</param>
    public virtual void DisConnect(int exitCode)
    {
        if (exitCode != 0)
        {
            keepConnect = false;
            // The next one to log in can be somebody else.
            NetLostPackageQueue.Clear();
            asked.Clear();
        }
        asked.ForEach(Keep);
        asked.Clear();
        heartbeat?.Cancel();
        ClearMsgCenter();
        // Whoever still waits gets no answer any more, and those on the next line are for others.
        msgSuccess.Clear();
        WebSocket.DisConnect();
    }

    protected virtual void OnConnected() => Begin();

    protected virtual void OnReconnected() => Begin();

    /// <summary>Each beat looks whether the line is still good.</summary>
    protected void Begin()
    {
        heartTimeInterval = 0;
        ClearMsgCenter();
        heartbeat?.Cancel();
        heartbeat = Every(1, HeartInterval, SendHeartPackage);
    }

    protected virtual void OnDisConnected()
    {
    }

    protected virtual void OnConnectError(WebSocketClient? ws, Exception error) => Guard.Run("next address", DynamicIP);

    /// <summary>Moves on to the next known address.</summary>
    protected virtual void DynamicIP()
    {
    }

    protected virtual void SendHeartPackage()
    {
        if (heartTimeInterval > MostSilence && keepConnect)
            Reconnect();
        else
            heartTimeInterval += HeartInterval;
    }

    // Pause

    protected virtual void GamePause() => PauseMsgCenter();

    protected virtual void GameResume(int seconds)
    {
    }

    public virtual void OnGameResume()
    {
    }

    public void PauseMsgCenter() => IsHandleMessage = false;

    public void ResumeMsgCenter() => IsHandleMessage = true;

    public virtual void ClearMsgCenter()
    {
        m_msgs.Clear();
        heartbeats.End();
    }

    /// <summary>Calls when everything has been handled that the server had to say to what was said before; at once when nothing can come.</summary>
    public void WhenAnswered(Action act)
    {
        if (IsOpen() && IsHandleMessage)
            SendHeart(act);
        else
            act();
    }

    protected abstract int HeartCommand { get; }

    protected abstract byte[] HeartMessage { get; }

    protected void SendHeart(Action? whenBack = null)
    {
        heartbeats.Leave(whenBack);
        SendMessage(HeartCommand, HeartMessage, null);
    }

    // Sending

    public virtual void SendMessage(int cmd, byte[] msg, Action<object?>? success) => Send(new PackageRequest(cmd, 0, msg, success));

    /// <summary>Sends an envelope; the answer is known by the number inside.</summary>
    public virtual void SendMessageV2(int cmd, int cmdV2, byte[] msg, Action<object?>? success) => Send(new PackageRequest(cmd, cmdV2, msg, success));

    /// <summary>What the player has decided counts also when the line is down: it is said after the next login, unless he has thought better of it.</summary>
    protected void SendOrKeep(int cmd, int cmdV2, byte[] msg, Func<bool> isWanted) => Send(new PackageRequest(cmd, cmdV2, msg, null) { IsKept = true, IsWanted = isWanted });

    /// <summary>
    /// What changes nothing, or nothing more when it is said twice, is asked again after the next login when there was no line, or when it has broken before the
    /// answer: a window that waits for it would say that there is nobody and nothing.
    /// </summary>
    protected void Ask(int cmd, int cmdV2, byte[] msg, Func<bool>? isWanted = null) =>
        Send(new PackageRequest(cmd, cmdV2, msg, null) { IsKept = true, IsQuestion = true, IsWanted = isWanted });

    void Send(PackageRequest request)
    {
        if (IsOpen())
        {
            WebSocket.SendMsg(request.cmd, request.messageData);
            causes.Add(request.Answer, Surprise.Cause);
            if (request.IsQuestion)
                asked.Add(request);
            if (request.success is { } success)
            {
                var cause = Surprise.Cause;
                msgSuccess[request.Answer] = msgSuccess.GetValueOrDefault(request.Answer) + (answer => Surprise.Follow(cause, () => success(answer)));
            }
        }
        else if (keepConnect && (request.IsKept || NetLostPackageCmd.Contains(request.Answer)))
        {
            Keep(request);
        }
    }

    /// <summary>A question is kept once, however often it was asked meanwhile.</summary>
    void Keep(PackageRequest request)
    {
        if (!request.IsQuestion || !NetLostPackageQueue.Exists(request.IsSame))
            NetLostPackageQueue.Add(request);
    }

    /// <summary>Sends what was kept while the line was down.</summary>
    public void CheckLostPackageQueue()
    {
        var kept = NetLostPackageQueue;
        NetLostPackageQueue = [];
        foreach (var request in kept.Where(static request => request.IsWanted?.Invoke() != false))
            Send(request);
    }

    // Receiving

    void ReceiveMsg(byte[] bytes)
    {
        if (FrameCodec.TryRead(bytes, out var command, out var body))
            m_msgs.Enqueue(new SocketMsg(command, body));
        else
            CLogPost.Inst.PostLog(HttpLogLevel.Error, "Webscoket receive empty data", LogTag.WebSocket);
    }

    protected virtual void HandleBinary(SocketMsg message)
    {
        heartTimeInterval = 0;
        try
        {
            if (!IsEnvelope(message.cmd))
                Handle(message.cmd, message.data, false);
            else if (Messages.TryDecode<PackageMessageResponse>(message.data, out var inner))
                Handle((int)inner.messageTypeV2, inner.messageData, true);
            else
                throw new InvalidDataException("damaged envelope");
        }
        catch (Exception x)
        {
            var text = $"HandleBinary [], lenght {message.msgLength}, error: {x}";
            Debuger.LogException(text);
            CLogPost.Inst.PostLog(HttpLogLevel.Error, text, LogTag.WebSocket);
        }
    }

    void Handle(int cmd, byte[] data, bool v2) => FollowAnswer(cmd, () => HandleBinary(cmd, data, v2));

    /// <summary>What comes of an answer comes of the press for which it was asked.</summary>
    protected void FollowAnswer(int cmd, Action act) => Surprise.Follow(causes.Take(cmd), act);

    /// <summary>What he has pressed last has asked something, and isn't answered.</summary>
    protected bool OwesAnswer => causes.Has(Surprise.Presses);

    /// <summary>That had only the number of the answer that he waits for.</summary>
    protected void AwaitStill(int cmd) => causes.GiveBack(cmd, Surprise.Cause);

    static bool IsEnvelope(int cmd) => cmd is >= (int)CommandV2.PackageOuterMessageGatewayRes and <= (int)CommandV2.PackageOuterMessageGatewayReq;

    protected virtual void HandleBinary(int cmd, byte[] data, bool v2)
    {
    }

    /// <summary>Runs the callbacks that wait for this answer, once.</summary>
    protected virtual void HandleSuccess(int cmd, object? data)
    {
        if (msgSuccess.Remove(cmd, out var success))
            success(data);
        NetLostPackageQueue.RemoveAll(request => request.Answer == cmd);
        Settle(cmd);
    }

    /// <summary>What is being answered on this line can be out of date already: something has changed since, and another line has said so first.</summary>
    protected bool IsAsked(int cmd) => asked.Exists(request => request.Answer == cmd);

    /// <summary>A question has its answer, and is not asked again.</summary>
    protected void Settle(int cmd)
    {
        if (asked.FindIndex(request => request.Answer == cmd) is >= 0 and var first)
            asked.RemoveAt(first);
    }

    // Delay probes of the server: "Ping|ticks", later "Pong|ticks"

    protected virtual void HandleText(string text)
    {
        if (text.Split('|') is not [var kind, var ticks, ..])
            return;
        _ = long.TryParse(ticks, NumberStyles.Integer, CultureInfo.InvariantCulture, out var time);
        if (kind == "Ping" && pingHash.Add(time))
            After(PingTimeout, () => ReportPing(time, PingTimeout * 1000));
        else if (kind == "Pong")
            ReportPing(time, (Device.Clock.GetUtcNow().Ticks - time) / TimeSpan.TicksPerMillisecond);
    }

    void ReportPing(long time, long delay)
    {
        if (pingHash.Remove(time))
            DelayPost.PostLog(WebSocket.URL, delay, NetworkType);
    }

    sealed record PackageRequest(int cmd, int messageTypeV2, byte[] messageData, Action<object?>? success)
    {
        /// <summary>The number that the answer will carry: mostly that of the question.</summary>
        public int Answer => (MessageTypeV2)messageTypeV2 switch
        {
            0 => cmd,
            MessageTypeV2.BingoMatchGameReq => (int)MessageTypeV2.BingoMatchGameRes,
            MessageTypeV2.BingoMatchGameCancelReq => (int)MessageTypeV2.BingoMatchGameCancelRes,
            MessageTypeV2.BingoMatchRegameReq => (int)MessageTypeV2.BingoMatchRegameRes,
            _ => messageTypeV2,
        };

        public bool IsKept { get; init; }

        /// <summary>Asked when there is a line again.</summary>
        public Func<bool>? IsWanted { get; init; }

        public bool IsQuestion { get; init; }

        public bool IsSame(PackageRequest other) => Answer == other.Answer && messageData.AsSpan().SequenceEqual(other.messageData);
    }
}
