using System.Net;
using System.Net.Sockets;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>
/// Ports that only this test run uses, outside of those that the system hands out: a server that stops and comes back finds its own still free,
/// however many tests run beside it.
/// </summary>
public static class OwnPorts
{
    const int First = 10_000, Blocks = 220, BlockSize = 100, PerServer = 5;

    /// <summary>Held as long as the process lives.</summary>
    static readonly TcpListener claim = Claim();

    static int used;

    public static ServerPorts Next()
    {
        var first = Free;
        return new(first, first + 1, first + 2, first + 3, first + 4);
    }

    /// <summary>Nobody listens there, and nobody else will.</summary>
    public static int Free => ((IPEndPoint)claim.LocalEndpoint).Port + 1 + used++ * PerServer % (BlockSize - PerServer);

    static TcpListener Claim()
    {
        for (var block = 0; block < Blocks; block++)
        {
            var claim = new TcpListener(IPAddress.Loopback, First + block * BlockSize);
            try
            {
                claim.Start();
                return claim;
            }
            catch (SocketException)
            {
                claim.Dispose();
            }
        }
        throw new InvalidOperationException("all blocks of ports are taken");
    }
}
