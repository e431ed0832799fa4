using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace Vorna;

/// <summary>What came of knocking at a door of the game.</summary>
/// <param name="Way">How long an answer took, on average; meaningless when there was none.</param>
public readonly record struct Knock(Knock.Result Is, TimeSpan Way)
{
    public enum Result
    {
        Open,

        /// <summary>The computer is there, and nobody listens.</summary>
        Closed,

        /// <summary>Nothing comes back.</summary>
        Silent,
        NoSuchName,
    }
}

/// <summary>Knocks at the hosts and ports that the game needs. It takes no rights that a player hasn't got.</summary>
public static class LineProbe
{
    const int Times = 4;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(3);

    /// <param name="door">Such as ws://host:9003, or udp:// for voices.</param>
    public static async Task<Knock> Ask(Uri door)
    {
        var way = TimeSpan.Zero;
        for (var knock = 0; knock < Times; knock++)
        {
            using var limit = new CancellationTokenSource(patience);
            var watch = Stopwatch.StartNew();
            try
            {
                if (door.Scheme == "udp")
                    await Echo(door, limit.Token);
                else
                    await Connect(door, limit.Token);
            }
            catch (OperationCanceledException)
            {
                return new(Knock.Result.Silent, default);
            }
            catch (SocketException x)
            {
                return new(x.SocketErrorCode switch
                {
                    SocketError.HostNotFound or SocketError.NoData or SocketError.TryAgain => Knock.Result.NoSuchName,
                    SocketError.ConnectionRefused or SocketError.ConnectionReset => Knock.Result.Closed,
                    _ => Knock.Result.Silent,
                }, default);
            }
            way += watch.Elapsed / Times;
        }
        return new(Knock.Result.Open, way);
    }

    static async Task Connect(Uri door, CancellationToken cancel)
    {
        using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        await socket.ConnectAsync(door.IdnHost, door.Port, cancel);
    }

    /// <summary>What follows the kind comes back as it was sent.</summary>
    static async Task Echo(Uri door, CancellationToken cancel)
    {
        var addresses = await Dns.GetHostAddressesAsync(door.IdnHost, cancel);
        using var socket = new Socket(addresses[0].AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        await socket.ConnectAsync(addresses[0], door.Port, cancel);
        var sent = new byte[VoicePacket.EchoLength];
        RandomNumberGenerator.Fill(sent);
        sent[0] = (byte)VoicePacket.Kind.Echo;
        await socket.SendAsync(sent, cancel);
        var back = new byte[VoicePacket.EchoLength];
        while (await socket.ReceiveAsync(back, cancel) != back.Length || VoicePacket.KindOf(back) != VoicePacket.Kind.Echoed || !back.AsSpan(1).SequenceEqual(sent.AsSpan(1)))
        {
        }
    }
}
