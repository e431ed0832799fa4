using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>
/// Passes voices on between those who are in one channel. It runs beside the thread of play, since a voice can't wait.
/// Who comes in shows a key that his login brought, and proves that he is where he says: he repeats a mark that was sent there.
/// </summary>
[Service]
public sealed class VoiceRelay : IDisposable
{
    /// <summary>So long after his last sign nothing more is sent to somebody.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    readonly ConcurrentDictionary<(int Player, string Channel), VoiceMember> members = new();
    readonly ConcurrentDictionary<ulong, VoiceMember> byTicket = new();
    readonly ConcurrentDictionary<string, VoiceMember[]> channels = new();
    readonly Lock gate = new();
    readonly byte[] secret = RandomNumberGenerator.GetBytes(32);
    readonly Socket? socket;
    readonly ILogger log;

    public VoiceRelay(ServerOptions options, DeploymentSettings settings, ILogger<VoiceRelay> log)
    {
        this.log = log;
        var address = new IPEndPoint(options.Listen, new Uri(settings.VoiceRelay).Port);
        try
        {
            socket = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
            socket.Bind(address);
        }
        catch (SocketException exception) when (exception.SocketErrorCode != SocketError.AddressAlreadyInUse)
        {
            log.LogWarning("There are no voices: port {Port} can't be used ({Reason})", address.Port, exception.SocketErrorCode);
            socket?.Dispose();
            socket = null;
            return;
        }
        new Thread(Receive) { IsBackground = true, Name = "Voices" }.Start();
    }

    public void Dispose() => socket?.Dispose();

    /// <summary>The key with which a player gets into a channel. It stays the same until he leaves, so that a voice goes on when its room logs in again.</summary>
    /// <param name="maySpeak">Whether he may speak now; see <see cref="VoiceMember.MaySpeak"/>.</param>
    public string KeyFor(int player, string channel, Func<bool> maySpeak)
    {
        lock (gate)
        {
            if (members.TryGetValue((player, channel), out var member))
                member.MaySpeak = maySpeak;
            else
            {
                member = members[(player, channel)] = new VoiceMember(player, channel) { MaySpeak = maySpeak };
                byTicket[member.Key.Ticket] = member;
                Group(channel);
            }
            return member.Key.ToString();
        }
    }

    public void Leave(int player, string channel)
    {
        lock (gate)
        {
            if (!members.TryRemove((player, channel), out var member))
                return;
            byTicket.TryRemove(member.Key.Ticket, out _);
            Group(channel);
        }
    }

    public void Close(string channel)
    {
        foreach (var member in channels.GetValueOrDefault(channel) ?? [])
            Leave(member.Player, channel);
    }

    /// <summary>Those who have tried to speak lately though they may not.</summary>
    public IReadOnlyList<int> RefusedIn(string channel, TimeSpan lately) =>
        [.. (channels.GetValueOrDefault(channel) ?? []).Where(member => AwakeTime.Now - member.Refused < lately).Select(member => member.Player)];

    /// <summary>Somebody sounds without the pauses that speech has.</summary>
    public bool HasMusic(string channel) => Array.Exists(channels.GetValueOrDefault(channel) ?? [], member => member.PlaysMusic(AwakeTime.Now));

    void Group(string channel)
    {
        VoiceMember[] left = [.. members.Values.Where(member => member.Channel == channel)];
        if (left.Length == 0)
            channels.TryRemove(channel, out _);
        else
            channels[channel] = left;
    }

    void Receive()
    {
        var packet = new byte[VoicePacket.Longest + 1];
        EndPoint any = new IPEndPoint(socket!.AddressFamily == AddressFamily.InterNetworkV6 ? IPAddress.IPv6Any : IPAddress.Any, 0);
        while (true)
        {
            try
            {
                var from = any;
                var length = socket.ReceiveFrom(packet, ref from);
                Take(packet.AsSpan(0, length), from);
            }
            catch (ObjectDisposedException)
            {
                return;
            }
            catch (SocketException exception) when (exception.SocketErrorCode is SocketError.OperationAborted or SocketError.Interrupted or SocketError.NotSocket)
            {
                return;
            }
            catch (SocketException)
            {
                // Somebody has gone, or sent more than a packet may hold. The others talk on.
            }
            catch (Exception exception)
            {
                log.LogError(exception, "A packet of voices could not be handled");
            }
        }
    }

    void Take(Span<byte> packet, EndPoint from)
    {
        if (packet.Length == VoicePacket.EchoLength && VoicePacket.KindOf(packet) == VoicePacket.Kind.Echo)
        {
            packet[0] = (byte)VoicePacket.Kind.Echoed;
            socket!.SendTo(packet, SocketFlags.None, from);
            return;
        }
        if (!VoicePacket.TryRead(packet, out var ticket, out var number, out var content) || !byTicket.TryGetValue(ticket, out var member)
            || !VoicePacket.IsSignedBy(packet, member.Key))
            return;
        var now = AwakeTime.Now;
        if (!member.Accepts(number, from, now))
            return;
        switch (VoicePacket.KindOf(packet))
        {
            case VoicePacket.Kind.Hello:
                Welcome(member, from, content);
                break;
            case VoicePacket.Kind.Speech when member.MaySpeakFrom(from):
                member.Sound(now);
                PassOn(member, content, now);
                break;
            case VoicePacket.Kind.Speech:
                member.Refuse(now);
                break;
            case VoicePacket.Kind.Bye when from.Equals(member.Address):
                member.GoOut();
                break;
        }
    }

    void Welcome(VoiceMember member, EndPoint from, ReadOnlySpan<byte> shown)
    {
        Span<byte> answer = stackalloc byte[VoicePacket.Longest];
        var mark = MarkOf(member, from);
        var isProved = CryptographicOperations.FixedTimeEquals(mark, shown);
        if (isProved)
            member.ComeIn(from, mark);
        var length = VoicePacket.WriteMark(answer, isProved ? VoicePacket.Kind.Welcome : VoicePacket.Kind.Prove, mark);
        socket!.SendTo(answer[..length], SocketFlags.None, from);
    }

    /// <summary>Follows from key and address, so that nothing has to be kept of whoever only asks.</summary>
    byte[] MarkOf(VoiceMember member, EndPoint from) =>
        HMACSHA256.HashData(secret, System.Text.Encoding.UTF8.GetBytes($"{member.Key.Ticket} {from}"))[..VoicePacket.MarkLength];

    void PassOn(VoiceMember speaker, ReadOnlySpan<byte> speech, TimeSpan now)
    {
        Span<byte> packet = stackalloc byte[VoicePacket.Longest + VoicePacket.MarkLength];
        var length = VoicePacket.WriteHeard(packet, speaker.Player, speech);
        foreach (var listener in channels.GetValueOrDefault(speaker.Channel) ?? [])
        {
            if (listener == speaker || listener.Address is not { } address || now - listener.LastHeard > Patience)
                continue;
            VoicePacket.Mark(packet, listener.Mark);
            try
            {
                socket!.SendTo(packet[..length], SocketFlags.None, address);
            }
            catch (SocketException)
            {
                listener.GoOut();
            }
        }
    }
}
