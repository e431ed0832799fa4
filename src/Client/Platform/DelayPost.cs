namespace Vorna;

public static class NetworkStatus
{
    /// <summary>The kind of connection that a measured delay belongs to.</summary>
    public enum NetworkType
    {
        Hall = 1,
        Pelmar = 2,
        Gateway = 3,
        Api = 4,
        LogPost = 5,
        Ping = 6,
    }
}

/// <summary>Reports how long the connections take to answer.</summary>
public sealed class DelayPost : Singleton<DelayPost>
{
    public static void PostLog(string url, long delay, NetworkStatus.NetworkType networkType, string extendInfo = "")
    {
    }
}
