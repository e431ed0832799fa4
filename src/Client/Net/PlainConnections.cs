using System.Net;
using System.Net.Sockets;

namespace Vorna;

/// <summary>Connections without encryption stay on this machine and its own network.</summary>
public static class PlainConnections
{
    public static bool IsAllowed(Uri address) => address.Scheme is "https" or "wss" || address.IsLoopback || IPAddress.TryParse(address.DnsSafeHost, out var ip) && IsPrivate(ip);

    static bool IsPrivate(IPAddress address)
    {
        if (address.AddressFamily == AddressFamily.InterNetworkV6)
            return address.IsIPv6UniqueLocal || address.IsIPv6LinkLocal;
        return address.GetAddressBytes() is [10, ..] or [172, >= 16 and <= 31, ..] or [192, 168, ..] or [169, 254, ..];
    }
}
