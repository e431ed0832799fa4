using System.Net.WebSockets;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>Reads the frames of every socket and hands them to their handlers.</summary>
sealed class SocketServer(
    HandlerTable handlers, OnlinePlayers online, DeploymentSettings settings, IHostApplicationLifetime life, ILogger<SocketServer> log)
{
    const int LongestMessage = 256 * 1024;
    const int FramesPerWindow = 600;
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
        var connection = new Connection(socket, kind, context.Connection.RemoteIpAddress?.ToString() ?? "", log);
        var writing = connection.WriteFrames();
        try
        {
            var reading = ReadFrames(socket, connection, life.ApplicationStopping);
            if (await Task.WhenAny(reading, writing) == writing)
                await Task.WhenAny(reading, Task.Delay(TimeToSayGoodbye));
            else
            {
                connection.Close(await reading);
                await Task.WhenAny(writing, Task.Delay(TimeToSayGoodbye));
            }
        }
        finally
        {
            connection.End();
            socket.Abort();
        }
    }

    /// <summary>Ends with the reason why no more is read.</summary>
    async Task<string> ReadFrames(WebSocket socket, Connection connection, CancellationToken stop)
    {
        var buffer = new byte[8 * 1024];
        var windowEnd = DateTime.UtcNow + Window;
        var framesInWindow = 0;
        try
        {
            while (true)
            {
                var length = 0;
                ValueWebSocketReceiveResult part;
                using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop, connection.Closed);
                patience.CancelAfter(connection.PlayerId == 0 ? TimeToLogIn : Silence);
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
                if (part.MessageType == WebSocketMessageType.Close)
                    return "the client closed it";
                if (DateTime.UtcNow > windowEnd)
                    (windowEnd, framesInWindow) = (DateTime.UtcNow + Window, 0);
                if (++framesInWindow > FramesPerWindow)
                    return "too many messages";
                if (part.MessageType != WebSocketMessageType.Binary || Receive(connection, buffer.AsSpan(0, length)) is not { } fault)
                    continue;
                return fault;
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
    }

    /// <summary>Returns why the connection must end, or null.</summary>
    string? Receive(Connection connection, ReadOnlySpan<byte> message)
    {
        if (connection.Kind == SocketKind.Room)
            return RoomFrameCodec.TryRead(message, settings, out var roomCommand, out var roomBody)
                ? Handle(connection, roomCommand, false, roomBody)
                : "a frame was damaged";
        if (!FrameCodec.TryRead(message, out var command, out var body))
            return "a frame was too short";
        return (connection.Kind, command) switch
        {
            (SocketKind.Hall, (int)CommandV2.PackageOuterMessageHallReq) =>
                Messages.TryDecode<GameHall.PackageMessageRequest>(body, out var envelope)
                    ? Handle(connection, (int)envelope.messageTypeV2, true, envelope.messageData ?? [])
                    : "an envelope was damaged",
            (SocketKind.Gateway, _) =>
                Messages.TryDecode<Gateway.GatewayOuterRequest>(body, out var envelope) && IsFrom(connection, envelope.Idx)
                    ? Handle(connection, (int)envelope.messageTypeV2, true, envelope.messageData ?? [])
                    : "an envelope was damaged or from nobody in the hall",
            _ => Handle(connection, command, false, body),
        };
    }

    /// <summary>The gateway has no login of its own: its player is the one who is in the hall from the same address.</summary>
    bool IsFrom(Connection connection, int playerId)
    {
        if (connection.PlayerId == 0 && online.Find(playerId)?.Address == connection.Address)
            connection.SignIn(playerId);
        return playerId != 0 && connection.PlayerId == playerId;
    }

    string? Handle(Connection connection, int command, bool isPackaged, byte[] body)
    {
        if (handlers.Find(connection.Kind, command, isPackaged) is not { } handler)
        {
            ReportGap(NameOf(connection.Kind, command, isPackaged));
            return null;
        }
        if (connection.PlayerId == 0 && !handler.BeforeLogin)
            return $"command {command} came before the login";
        if (!Messages.TryDecode(handler.Message, body, out var message, out _))
            return $"the body of command {command} was damaged";
        try
        {
            handler.Handle(connection, message);
        }
        catch (Exception exception)
        {
            log.LogError(exception, "{Socket} command {Command} of player {Player} failed", connection.Kind, command, connection.PlayerId);
        }
        return null;
    }

    void ReportGap(Enum command)
    {
        if (!KnownGaps.Has(command))
            log.LogError("{Fault}", Wiring.Fault($"{command.GetType()}.{command} has no handler"));
    }

    static Enum NameOf(SocketKind socket, int command, bool isPackaged) => socket switch
    {
        _ when isPackaged => (MessageTypeV2)command,
        SocketKind.Hall => (GameHall.Command)command,
        SocketKind.Game => (ChessGame.Command)command,
        _ => (Enums.Pck)command,
    };
}
