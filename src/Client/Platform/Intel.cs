namespace Vorna;

/// <summary>Whether the device has a network. A server on this machine counts as reachable.</summary>
public sealed class Intel : Singleton<Intel>
{
    public static NetworkReachability NetworkReachability => NetworkReachability.LocalArea;
}

public enum NetworkReachability
{
    None = 0,
    Carrier = 1,
    LocalArea = 2,
}
