using System.Collections.Concurrent;
using System.Net;

namespace Vorna.LocalServer;

/// <summary>Counts the requests of each address. A client at its busiest asks a tenth of what is allowed.</summary>
sealed class RequestLimit(ServerClock clock)
{
    const int RequestsPerWindow = 1000;
    const int MostAddresses = 10_000;
    static readonly TimeSpan Window = TimeSpan.FromSeconds(10);

    readonly ConcurrentDictionary<IPAddress, int> counts = new();
    long windowEnd;

    public bool Allows(IPAddress? address)
    {
        var now = clock.Elapsed.Ticks;
        if (now > Volatile.Read(ref windowEnd) || counts.Count > MostAddresses)
        {
            counts.Clear();
            Volatile.Write(ref windowEnd, now + Window.Ticks);
        }
        return counts.AddOrUpdate(address ?? IPAddress.None, 1, (_, count) => count + 1) <= RequestsPerWindow;
    }
}
