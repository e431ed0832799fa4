using System.Collections.Concurrent;
using System.Net;
using Microsoft.AspNetCore.Connections;

namespace Vorna.LocalServer;

/// <summary>Counts the open connections of each address, whatever they are used for. A client at its busiest has some thirty.</summary>
sealed class ConnectionLimit
{
    public const int Most = 300;

    readonly ConcurrentDictionary<IPAddress, int> open = new();

    public ConnectionDelegate Guard(ConnectionDelegate next) => async connection =>
    {
        var address = (connection.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None;
        try
        {
            if (open.AddOrUpdate(address, 1, (_, count) => count + 1) <= Most)
                await next(connection);
            else
                connection.Abort();
        }
        finally
        {
            if (open.AddOrUpdate(address, 0, (_, count) => count - 1) <= 0)
                open.TryRemove(new(address, 0));
        }
    };
}
