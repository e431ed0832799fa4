using System.Diagnostics;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Text;
using Vorna.Engine;

namespace Vorna;

/// <summary>What came of knocking at a door of the game.</summary>
/// <param name="Way">How long the line took there and back, on average; meaningless when nothing came back.</param>
/// <param name="Thought">How long the game then took to say its first word.</param>
public readonly record struct Knock(Knock.Result Is, TimeSpan Way, TimeSpan Thought = default)
{
    public enum Result
    {
        Open,

        /// <summary>The computer is there, and nobody listens.</summary>
        Closed,

        /// <summary>Somebody takes the call and says nothing.</summary>
        Deaf,

        /// <summary>Nothing comes back.</summary>
        Silent,
        NoSuchName,
    }
}

/// <summary>Knocks at the hosts and ports that the game needs. It takes no rights that a player hasn't got.</summary>
public static class LineProbe
{
    const int Times = 4;

    static readonly AppStatic<TimeSpan> patience = new(static () => TimeSpan.FromSeconds(3));

    /// <summary>So long a silence is taken for good.</summary>
    public static TimeSpan Patience
    {
        get => patience.Value;
        set => patience.Value = value;
    }

    static readonly AppStatic<TimeProvider> time = new(static () => TimeProvider.System);

    /// <summary>By which a silence is measured.</summary>
    public static TimeProvider Time
    {
        get => time.Value;
        set => time.Value = value;
    }

    /// <param name="door">Such as ws://host:9003, or udp:// for voices.</param>
    public static async Task<Knock> Ask(Uri door)
    {
        var (way, thought, times) = (TimeSpan.Zero, TimeSpan.Zero, 0);
        while (times < Times && way < Patience)
        {
            using var limit = new CancellationTokenSource(Patience, Time);
            var watch = Stopwatch.StartNew();
            try
            {
                if (door.Scheme == "udp")
                {
                    await Echo(door, limit.Token);
                    way += watch.Elapsed;
                }
                else
                {
                    using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
                    await socket.ConnectAsync(door.IdnHost, door.Port, limit.Token);
                    way += watch.Elapsed;
                    watch.Restart();
                    if (times == 0 && !await Speaks(socket, door))
                        return new(Knock.Result.Deaf, way);
                    thought += watch.Elapsed;
                }
                times++;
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
        }
        return new(Knock.Result.Open, way / times, thought);
    }

    /// <summary>A computer takes calls for a program that hangs. Only a word shows that it is awake.</summary>
    static async Task<bool> Speaks(Socket socket, Uri door)
    {
        if (door.Scheme == "tcp")
            return true;
        using var limit = new CancellationTokenSource(Patience, Time);
        try
        {
            using var line = new NetworkStream(socket);
            if (door.Scheme is "wss" or "https")
            {
                using var safe = new SslStream(line);
                await safe.AuthenticateAsClientAsync(new SslClientAuthenticationOptions { TargetHost = door.IdnHost }, limit.Token);
                return true;
            }
            await line.WriteAsync(Encoding.ASCII.GetBytes($"GET {door.PathAndQuery} HTTP/1.1\r\nHost: {door.Authority}\r\nConnection: close\r\n\r\n"), limit.Token);
            return await line.ReadAsync(new byte[1], limit.Token) > 0;
        }
        catch (AuthenticationException)
        {
            return true;
        }
        catch (Exception x) when (x is OperationCanceledException or IOException)
        {
            return false;
        }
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
