using System.Net.WebSockets;
using System.Threading.Channels;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>Reads the frames of every socket and hands them to their handlers.</summary>
sealed class SocketServer(
    HandlerTable handlers, AnsweredEnvelopes answered, OnlinePlayers online, FailureNews failures, PlayThread play, ServerClock clock, Database database, DeploymentSettings settings, LateAnswers late,
    IHostApplicationLifetime life, ILogger<SocketServer> log)
{
    const int LongestMessage = 256 * 1024;
    const int FramesPerWindow = 600;

    /// <summary>So much waits while the server is busy, before no more is read: a frame begins at least one page of so many bytes.</summary>
    const int PagesThatWait = 200, Page = 4 * 1024;

    static readonly TimeSpan Window = TimeSpan.FromSeconds(3);
    static readonly TimeSpan TimeToLogIn = TimeSpan.FromSeconds(30);
    static readonly TimeSpan Silence = TimeSpan.FromSeconds(40);
    static readonly TimeSpan TimeToSayGoodbye = TimeSpan.FromSeconds(2);

    public async Task Serve(HttpContext context, SocketKind kind)
    {
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status426UpgradeRequired;
            return;
        }
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        var connection = new Connection(socket, kind, context.Connection.RemoteIpAddress?.ToString() ?? "", clock, database, log);
        var writing = connection.WriteFrames(late);
        try
        {
            var reading = TakeFrames(socket, connection, life.ApplicationStopping);
            if (await Task.WhenAny(reading, writing) == writing)
                await Task.WhenAny(reading, Task.Delay(TimeToSayGoodbye));
            else
            {
                connection.Complete(await reading);
                await Task.WhenAny(writing, Task.Delay(TimeToSayGoodbye));
            }
        }
        finally
        {
            await play.Run(connection.End).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            socket.Abort();
        }
    }

    /// <summary>
    /// One after the other, and ends with the reason why no more is taken. Reading goes on meanwhile: where nobody reads, no ping is answered, and a client believes
    /// that the line is dead.
    /// </summary>
    async Task<string> TakeFrames(WebSocket socket, Connection connection, CancellationToken stop)
    {
        var frames = Channel.CreateUnbounded<(Frame Frame, int Pages)>();
        var free = new SemaphoreSlim(PagesThatWait);
        var reading = ReadFrames(socket, connection, frames.Writer, free, stop);
        await foreach (var (frame, pages) in frames.Reader.ReadAllAsync(CancellationToken.None))
        {
            free.Release(pages);
            if (connection.Closed.IsCancellationRequested)
                break;
            if (await Receive(connection, frame) is { } fault)
                return fault;
        }
        return await reading;
    }

    /// <summary>Ends with the reason why no more is read.</summary>
    async Task<string> ReadFrames(WebSocket socket, Connection connection, ChannelWriter<(Frame Frame, int Pages)> frames, SemaphoreSlim free, CancellationToken stop)
    {
        var buffer = new byte[8 * 1024];
        var windowEnd = clock.Elapsed + Window;
        var framesInWindow = 0;
        try
        {
            while (true)
            {
                var length = 0;
                ValueWebSocketReceiveResult part;
                using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop, connection.Closed);
                patience.CancelAfter(clock.InLife(connection.PlayerId == 0 ? TimeToLogIn : Silence));
                do
                {
                    if (length == buffer.Length)
                        Array.Resize(ref buffer, buffer.Length * 2);
                    part = await socket.ReceiveAsync(buffer.AsMemory(length), patience.Token);
                    length += part.Count;
                    if (length > LongestMessage)
                        return "a message was too long";
                }
                while (!part.EndOfMessage);
                connection.Hear();
                if (part.MessageType == WebSocketMessageType.Close)
                {
                    connection.HasSaidGoodbye = true;
                    return "the client closed it";
                }
                if (clock.Elapsed > windowEnd)
                    (windowEnd, framesInWindow) = (clock.Elapsed + Window, 0);
                if (++framesInWindow > FramesPerWindow)
                    return "too many messages";
                if (part.MessageType != WebSocketMessageType.Binary)
                    continue;
                if (Open(connection.Kind, buffer.AsSpan(0, length)) is not { } frame)
                    return "a frame was damaged";
                var pages = 1 + length / Page;
                for (var page = 0; page < pages; page++)
                    await free.WaitAsync(patience.Token);
                frames.TryWrite((frame, pages));
            }
        }
        catch (OperationCanceledException)
        {
            return stop.IsCancellationRequested ? "the server stops" : "it was silent";
        }
        catch (Exception exception) when (exception is WebSocketException or IOException)
        {
            return "the line broke";
        }
        finally
        {
            frames.Complete();
        }
    }

    /// <param name="PlayerId">Whom the frame names as its sender; 0 where the connection alone says it.</param>
    readonly record struct Frame(int Command, bool IsPackaged, byte[] Body, int PlayerId = 0, string Device = "", string Envelope = "");

    /// <summary>Null for a damaged frame.</summary>
    Frame? Open(SocketKind kind, ReadOnlySpan<byte> message)
    {
        if (kind == SocketKind.Room)
            return RoomFrameCodec.TryRead(message, settings, out var roomCommand, out var roomBody) ? new Frame(roomCommand, false, roomBody) : null;
        if (!FrameCodec.TryRead(message, out var command, out var body))
            return null;
        return (kind, command) switch
        {
            (SocketKind.Hall, (int)CommandV2.PackageOuterMessageHallReq) =>
                Messages.TryDecode<GameHall.PackageMessageRequest>(body, out var envelope)
                    ? new Frame((int)envelope.messageTypeV2, true, envelope.messageData ?? []) : null,
            (SocketKind.Gateway, _) =>
                Messages.TryDecode<Gateway.GatewayOuterRequest>(body, out var envelope)
                    ? new Frame((int)envelope.messageTypeV2, true, envelope.messageData ?? [], envelope.Idx, envelope.deviceId ?? "", envelope.Uuid ?? "") : null,
            _ => new Frame(command, false, body),
        };
    }

    /// <summary>Returns why the connection must end, or null.</summary>
    async Task<string?> Receive(Connection connection, Frame frame)
    {
        if (handlers.Find(connection.Kind, frame.Command, frame.IsPackaged) is not { } handler)
        {
            var command = HandlerAttribute.NameOf(connection.Kind, frame.Command, frame.IsPackaged);
            log.LogError("{Fault}", Wiring.Unanswered(command, $"{command.GetType()}.{command}"));
            return null;
        }
        if (!Messages.TryDecode(handler.Message, frame.Body, out var message, out _))
            return $"the body of command {frame.Command} was damaged";
        return await play.Run(() => Handle(connection, frame, handler, message), handler.Name, connection.Address);
    }

    string? Handle(Connection connection, Frame frame, Handler handler, object message)
    {
        if (connection.Kind == SocketKind.Gateway && !IsFrom(connection, frame))
            return "a frame was from nobody in the hall";
        if (connection.PlayerId == 0 && !handler.BeforeLogin)
            return $"command {frame.Command} came before the login";
        try
        {
            answered.Once(connection, frame.Envelope, () => handler.Handle(connection, message));
        }
        catch (Exception exception)
        {
            log.LogFailure(exception, $"{handler.Name} for player {connection.PlayerId}");
            if (connection.Kind == SocketKind.Room)
                RoomCalls.Fail(connection, (Enums.Pck)frame.Command);
            else
                failures.Tell(connection.PlayerId, exception);
        }
        return null;
    }

    /// <summary>The gateway has no login of its own: its player is the one who is in the hall from the same address and device.</summary>
    bool IsFrom(Connection connection, Frame frame)
    {
        if (connection.PlayerId == 0)
        {
            connection.Device = frame.Device;
            if (online.IsAt(connection, frame.PlayerId))
                connection.SignIn(frame.PlayerId);
        }
        return frame.PlayerId != 0 && connection.PlayerId == frame.PlayerId;
    }
}
