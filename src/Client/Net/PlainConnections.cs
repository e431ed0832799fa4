using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Vorna.Engine;

namespace Vorna;

/// <summary>Connections without encryption stay on this machine and its own networks.</summary>
public static class PlainConnections
{
    /// <summary>The neighbour that was found last: the system takes its time to name its networks.</summary>
    static readonly AppStatic<IPAddress?> neighbour = new(static () => null);

    public static bool IsAllowed(Uri address) =>
        address.Scheme is "https" or "wss" || address.IsLoopback || IPAddress.TryParse(address.DnsSafeHost, out var ip) && (IsPrivate(ip) || IsNeighbour(ip));

    static bool IsPrivate(IPAddress address)
    {
        if (address.AddressFamily == AddressFamily.InterNetworkV6)
            return address.IsIPv6UniqueLocal || address.IsIPv6LinkLocal;
        // Those that begin with 100 belong to networks over a VPN.
        return address.GetAddressBytes() is [10, ..] or [172, >= 16 and <= 31, ..] or [192, 168, ..] or [169, 254, ..] or [100, >= 64 and <= 127, ..];
    }

    static bool IsNeighbour(IPAddress address)
    {
        if (address.Equals(neighbour.Value))
            return true;
        if (!NetworkInterface.GetAllNetworkInterfaces().SelectMany(static network => network.GetIPProperties().UnicastAddresses).Any(own => IsInNetworkOf(own, address)))
            return false;
        neighbour.Value = address;
        return true;
    }

    static bool IsInNetworkOf(UnicastIPAddressInformation own, IPAddress address)
    {
        var (here, there) = (own.Address.GetAddressBytes(), address.GetAddressBytes());
        return own.PrefixLength > 0 && here.Length == there.Length && Enumerable.Range(0, own.PrefixLength).All(bit => ((here[bit / 8] ^ there[bit / 8]) & 0x80 >> bit % 8) == 0);
    }
}
