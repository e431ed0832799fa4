using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Vorna.Engine;

namespace Vorna;

/// <summary>Who passes on what is sent to the game, one after another. It takes the rights of whoever runs the computer.</summary>
public static class Trace
{
    const int MostHops = 49, MostSilent = 5, Patience = 3000;

    public static Task Main() => Task.Run(static () => Follow(new Uri(DeploymentSettings.Current.HallSocket).IdnHost));

    static void Follow(string host)
    {
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Raw, ProtocolType.Icmp) { ReceiveTimeout = Patience };
        var goal = new IPEndPoint(Dns.GetHostAddresses(host, AddressFamily.InterNetwork)[0], 0);
        var request = ICMP.Ask().getBytes();
        for (int hop = 1, silent = 0; hop <= MostHops && silent < MostSilent; hop++)
        {
            socket.Ttl = (short)hop;
            var watch = Stopwatch.StartNew();
            socket.SendTo(request, goal);
            if (Hear(socket) is not var (answer, sender))
            {
                silent++;
                Log.Info($"hop {hop}: No response from remote host");
                continue;
            }
            silent = 0;
            if (answer.Type == ICMP.TimeExceeded)
                Log.Info($"hop {hop}: response from {sender}, {watch.ElapsedMilliseconds}ms");
            if (answer.Type != ICMP.EchoReply)
                continue;
            Log.Info($"{sender} reached in {hop} hops, {watch.ElapsedMilliseconds}ms.");
            return;
        }
        Log.Info("Unable to contact remote host");
    }

    static (ICMP Answer, EndPoint Sender)? Hear(Socket socket)
    {
        var datagram = new byte[256];
        EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
        try
        {
            var length = socket.ReceiveFrom(datagram, ref sender);
            return (new ICMP(datagram.AsSpan(0, length)), sender);
        }
        catch (SocketException)
        {
            return null;
        }
    }
}
