using System.Net.Sockets;
using System.Text;
using GameHall;

namespace Vorna.LocalServer.Tests;

/// <summary>Clients take a server for dead that answers no ping, and lose what they have asked it.</summary>
public sealed class PingTests : ServerTests
{
    /// <summary>All masked with zeros.</summary>
    static readonly byte[] ping = [0x89, 0x80, 0, 0, 0, 0], pong = [0x8A, 0];

    [Fact(Timeout = 60_000)]
    public async Task A_server_that_is_busy_answers_pings()
    {
        var stop = TestContext.Current.CancellationToken;
        var address = new Uri(host.Settings.HallSocket);
        using var client = new TcpClient();
        await client.ConnectAsync(address.Host, address.Port, stop);
        var line = client.GetStream();
        await line.WriteAsync(Encoding.ASCII.GetBytes($"GET {address.AbsolutePath} HTTP/1.1\r\nHost: {address.Authority}\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n"), stop);
        for (var end = ""; !end.EndsWith("\r\n\r\n", StringComparison.Ordinal);)
            end += (char)line.ReadByte();

        using var free = new ManualResetEventSlim();
        using var busy = new ManualResetEventSlim();
        var work = Task.Run(() => host.Play((ServerClock _) =>
        {
            busy.Set();
            free.Wait(stop);
        }), stop);
        busy.Wait(stop);
        try
        {
            var question = FrameCodec.Frame((int)Command.Heart, Messages.Encode(new HeartRequestAndResponse()));
            await line.WriteAsync((byte[])[0x82, (byte)(0x80 | question.Length), 0, 0, 0, 0, .. question, .. ping], stop);
            var answer = new byte[2];
            await line.ReadExactlyAsync(answer, stop);
            Assert.Equal(pong, answer);
        }
        finally
        {
            free.Set();
            await work;
        }
    }
}
