using System.Net;
using System.Net.Sockets;

namespace Vorna.Tests;

/// <summary>A line to nobody, by which a test sees how fast messages travel just now: on a busy machine frames would else outrun the answers.</summary>
public static class Echo
{
    static readonly Socket caller = Connect();

    /// <summary>Returns when what was said before has had its time to arrive and to be answered.</summary>
    public static void Await()
    {
        Span<byte> word = [1];
        caller.Send(word);
        caller.Receive(word);
    }

    static Socket Connect()
    {
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        var caller = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        caller.Connect(door.LocalEndpoint);
        _ = Answer(door.AcceptSocket());
        return caller;
    }

    static async Task Answer(Socket socket)
    {
        socket.NoDelay = true;
        for (var word = new byte[1]; await socket.ReceiveAsync(word).ConfigureAwait(false) > 0;)
            await socket.SendAsync(word).ConfigureAwait(false);
    }
}
