using System.Globalization;

namespace Vorna;

/// <summary>Counts lost and renewed connections.</summary>
static class NetStatistics
{
    /// <summary>What a renewed connection counts as, in milliseconds.</summary>
    const int LostDelay = 15_000;

    public static void Reconnecting(string eventName, string page, string url, NetworkStatus.NetworkType type, string reason)
    {
        DelayPost.PostLog(url, LostDelay, type, reason);
        DelayPost.Ping(url, reason, type);
        TrackEventManager.TagExpo("3000003", eventName, page);
    }

    public static void Disconnected(string eventName, string page, int exitCode, string url) => TrackEventManager.TagExpo("3000003", eventName, page,
        "userId", PlayerData.Inst.IDStr, "exitCode", exitCode.ToString(CultureInfo.InvariantCulture), "url", url, "region", OSUtils.GetSimCountryCode() ?? "");
}
