using System.Net.WebSockets;
using System.Threading.Channels;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>One client on one socket. Whoever sends never waits for the network, and what he says goes out when what he has booked stands.</summary>
public sealed class Connection
{
    /// <summary>Bytes. Each frame counts for some more than it holds.</summary>
    const int MostWaiting = 8 * 1024 * 1024;
    const int FrameCost = 4096;

    readonly WebSocket socket;
    readonly ServerClock clock;
    readonly Database database;
    readonly ILogger log;
    readonly CancellationTokenSource closed = new();
    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    int waiting, heard;
    long lastTime;

    internal Connection(WebSocket socket, SocketKind kind, string address, ServerClock clock, Database database, ILogger log)
    {
        this.socket = socket;
        this.clock = clock;
        this.database = database;
        this.log = log;
        Kind = kind;
        Address = address;
    }

    public SocketKind Kind { get; }

    /// <summary>The client's network address, without its port.</summary>
    public string Address { get; }

    /// <summary>The player who signed in on this connection, 0 before.</summary>
    public int PlayerId { get; private set; }

    /// <summary>Is cancelled on the thread of play when the connection has ended; an action registered later runs at once.</summary>
    public CancellationToken Closed => closed.Token;

    /// <summary>How many messages have come, heartbeats and its goodbye too: a client from which nothing comes any more may have missed what it was sent.</summary>
    internal int Heard => Volatile.Read(ref heard);

    /// <summary>What the client calls its device; empty when it hasn't said.</summary>
    public string Device { get; internal set; } = "";

    /// <summary>The login token of whoever is in the hall here; only ever in memory.</summary>
    internal string Token { get; set; } = "";

    /// <summary>The client has ended it. Else its line broke, and it may come back by itself.</summary>
    internal bool HasSaidGoodbye { get; set; }

    internal void Hear() => Interlocked.Increment(ref heard);

    /// <summary>Called by the handler that has checked who it is.</summary>
    public void SignIn(int playerId) => PlayerId = playerId;

    /// <summary>What it has been sent since somebody began to listen.</summary>
    internal List<object>? Said { get; set; }

    /// <summary>Frames the message under its own command. Newer messages go out in the envelope of their socket.</summary>
    public void Send(object message)
    {
        if (message is Copy copy)
        {
            Write(copy.Frame);
            return;
        }
        Said?.Add(message);
        var (number, isPackaged) = MessageCommand.Of(message);
        var body = Messages.Encode(message);
        if (!isPackaged)
        {
            SendFrame(number, body);
            return;
        }
        var type = (MessageTypeV2)number;
        if (Kind == SocketKind.Gateway)
            SendFrame((int)CommandV2.PackageOuterMessageGatewayRes,
                Messages.Encode(new Gateway.GatewayOuterResponse { messageTypeV2 = type, messageData = body, Idx = PlayerId }));
        else
            SendFrame((int)CommandV2.PackageOuterMessageHallRes,
                Messages.Encode(new GameHall.PackageMessageResponse { messageTypeV2 = type, messageData = body }));
    }

    /// <summary>
    /// Answers a client of the chat rooms, or tells it something. Its messages don't know their command. Each has a time of its own:
    /// the client takes two of one command and time for the same one.
    /// </summary>
    /// <param name="code">Why the client is refused, where the message itself has no place for it.</param>
    public void Send(Enums.Pck command, object message, long room = 0, Enums.Code code = Enums.Code.Succ)
    {
        lastTime = Math.Max(lastTime + 1, clock.Milliseconds);
        Write(Messages.Encode(new Xclient.BusinessRes
        {
            Msghead = (int)command,
            Body = Messages.Encode(message),
            Code = (int)code,
            Time = lastTime,
            roomId = room,
        }));
    }

    void SendFrame(int command, byte[] body) => Write(FrameCodec.Frame(command, body));

    void Write(byte[] frame) => database.Afterwards(() =>
    {
        if (Interlocked.Add(ref waiting, frame.Length + FrameCost) > MostWaiting)
            Complete("it does not read what is sent");
        else
            outgoing.Writer.TryWrite(frame);
    });

    /// <summary>Ends the connection after what was already sent.</summary>
    public void Close(string reason) => database.Afterwards(() => Complete(reason));

    /// <summary>The same from any thread.</summary>
    internal void Complete(string reason)
    {
        if (outgoing.Writer.TryComplete())
            log.LogInformation("{Socket} connection of player {Player} ends: {Reason}", Kind, PlayerId, reason);
    }

    internal async Task WriteFrames(LateAnswers late)
    {
        var line = $"{Kind}";
        try
        {
            await foreach (var frame in outgoing.Reader.ReadAllAsync(closed.Token))
            {
                Interlocked.Add(ref waiting, -frame.Length - FrameCost);
                await late.Wait(line);
                await socket.SendAsync(frame, WebSocketMessageType.Binary, true, closed.Token);
            }
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, closed.Token);
        }
        catch (Exception exception) when (exception is WebSocketException or OperationCanceledException or IOException)
        {
            log.LogDebug("{Socket} connection of player {Player} broke while sending", Kind, PlayerId);
        }
    }

    /// <summary>Whoever wanted to know hears that it has ended.</summary>
    internal void End()
    {
        outgoing.Writer.TryComplete();
        closed.Cancel();
    }
}
