using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Vorna.Tests;

/// <summary>
/// A server of the test's own making: it speaks as the test says, also badly. Its calls block, because a test that owns the frame loop
/// must not wait for it.
/// </summary>
public sealed class Peer : IDisposable
{
    readonly WebApplication app;

    Peer(WebApplication app) => this.app = app;

    public string Socket => Web.Replace("http:", "ws:");

    public string Web => app.Urls.Single();

    /// <summary>Sockets are handed to <paramref name="talk"/>; the connection ends with it.</summary>
    public static Peer ForSockets(Func<WebSocket, Task> talk) => Start(async context =>
    {
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        await talk(socket);
    });

    /// <summary>Each request gets what <paramref name="answer"/> gives for its path.</summary>
    public static Peer ForRequests(Func<string, (int Status, string Body)> answer) => Start(async context =>
    {
        var (status, body) = answer(context.Request.Path);
        context.Response.StatusCode = status;
        await context.Response.WriteAsync(body);
    });

    public static Peer Start(RequestDelegate handle)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        var app = builder.Build();
        app.Urls.Add("http://127.0.0.1:0");
        app.UseWebSockets();
        app.Run(handle);
        Wait(() => app.StartAsync());
        return new Peer(app);
    }

    public void Dispose() => Wait(async () =>
    {
        using var soon = new CancellationTokenSource(TimeSpan.FromMilliseconds(100));
        await app.StopAsync(soon.Token);
        await app.DisposeAsync();
    });

    public static void Wait(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    /// <summary>An address that accepts connections and never says a word.</summary>
    public static TcpListener Mute()
    {
        var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return listener;
    }
}

public static class WebSocketWords
{
    public static Task Say(this WebSocket socket, params byte[] message) =>
        socket.SendAsync(message, WebSocketMessageType.Binary, true, CancellationToken.None);

    /// <summary>The next whole message; null when the other side has left.</summary>
    public static async Task<byte[]?> Hear(this WebSocket socket)
    {
        var buffer = new byte[1024 * 1024];
        var length = 0;
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), CancellationToken.None);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            length += part.Count;
            if (part.EndOfMessage)
                return buffer[..length];
        }
    }

    /// <summary>Listens until the other side has left.</summary>
    public static async Task Stay(this WebSocket socket)
    {
        while (await socket.Hear() != null)
        {
        }
    }
}
