/*
 * Gathers measured delays in a queue and reports them to the hall server in small batches. The
 * server's configuration message says which kinds are watched and starts the repeated sending;
 * PostLog and Ping fill the queue, and PostAllLog empties it bit by bit. A sent batch stays in
 * postHistory until its answer or a timer removes it, and a timeout becomes a new entry in the
 * queue. Code that touches the queue locks it first.
 */
using System.Net.NetworkInformation;
using GameHallV2;
using Net.Message;
using Net.Message.Handle;
using Vorna.Engine;

namespace Vorna;

public static class NetworkStatus
{
    /// <summary>The kind of connection that a measured delay belongs to. The first three are those of <see cref="PingLagHostType"/>.</summary>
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

/// <summary>Tells the server how long the connections take to answer, for the kinds of connections that it wants to know of. Also keeps the clock in step.</summary>
public sealed class DelayPost : Singleton<DelayPost>, IBaseHandler
{
    const int ShortestInterval = 10, MostInOneReport = 5, MostWaiting = 100;
    /// <summary>
    /// In seconds, both for a ping and for the answer to a report.
    /// </summary>
    const int PingTimeout = 15;
    const float ClockInterval = 60;

    static readonly AppStatic<State> state = new(static () => new State());

    int PingInvterval = ShortestInterval;
    ScheduledCall? sending;

    static int TimeoutMilliseconds => PingTimeout * 1000;

    /// <summary>The start screen has just asked for the time.</summary>
    protected override void OnStarted() => Every(ClockInterval, ClockInterval, PingUrlAsync);

    static void PingUrlAsync() => LoginHttpRequest.Inst.SyncTime(true);

    [HallMessageBody(MessageTypeV2.PingLagConfigCmd, "which delays are measured")]
    void OFriendLimitResponse(PingLagConfigResponse res)
    {
        // The server may ask for longer pauses but not for shorter ones: 3 becomes 10, and 30
        // stays 30.
        PingInvterval = Math.Max(ShortestInterval, res.websocketDelayPostInterval);
        // Each configuration starts a new schedule; without this the earlier one would go on
        // sending beside it.
        sending?.Cancel();
        sending = Every(ShortestInterval, PingInvterval, PostAllLog);
        // The new set replaces the old one, so a kind missing from the message is no longer
        // watched. Before the first message the set is empty.
        state.Value.postLogSwitch = [.. res.pingLagHostTypes.Select(static host => (int)host)];
    }

    public static void PostLog(string url, long delay, NetworkStatus.NetworkType networkType, string extendInfo = "")
    {
        // Entries carry the player's id, so nothing is kept before there is one. LogPost passes
        // without being watched, because it tells of reports that got no answer.
        if (PlayerData.Inst.id == 0 || (networkType != NetworkStatus.NetworkType.LogPost && !IsWatched(networkType)))
            return;
        var waiting = state.Value.logInfos;
        lock (waiting)
        {
            waiting.Enqueue(new PingLag { Idx = PlayerData.Inst.id, Host = url, Delay = (int)delay, extraInfo = extendInfo });
            // The oldest entry makes room: with 100 waiting, the next one pushes out the first, so
            // a long time offline can't let the queue grow.
            if (waiting.Count > MostWaiting)
                waiting.Dequeue();
        }
    }

    static bool IsWatched(NetworkStatus.NetworkType networkType) => state.Value.postLogSwitch.Contains((int)networkType);

    /// <summary>Measures how long the computer behind an address takes to answer.</summary>
    public static void Ping(string url, string reason, NetworkStatus.NetworkType networkType)
    {
        // PostLog would drop the result anyway; asking first saves the ping itself.
        if (!IsWatched(networkType))
            return;
        if (Intel.NetworkReachability == NetworkReachability.None)
            PostLog(url, TimeoutMilliseconds, networkType, $"ping url :{url} but net is NotReachable, reason:{reason}");
        else
            _ = CoPing(url, reason, networkType);
    }

    static async Task CoPing(string url, string reason, NetworkStatus.NetworkType networkType)
    {
        var begun = Clock.RealTime;
        try
        {
            using var ping = new Ping();
            await ping.SendPingAsync(new Uri(url).Host, TimeoutMilliseconds);
            // The clock counts in seconds, so 0.25 is reported as 250. A ping that merely times
            // out doesn't throw, and arrives here with about 15000.
            PostLog(url, (long)((Clock.RealTime - begun) * 1000), networkType, reason);
        }
        catch (Exception x) when (x is PingException or UriFormatException or PlatformNotSupportedException)
        {
            // An address that can't be parsed or pinged counts as the full 15000 milliseconds,
            // with the reason in the extra text.
            PostLog(url, TimeoutMilliseconds, networkType, $"{reason}, {x.Message}");
        }
    }

    void PostAllLog()
    {
        if (PlayerData.Inst.id == 0 || !HallNet.Inst.IsOpen())
            return;
        var request = new PingLagRequest { keyId = Guid.NewGuid().ToString() };
        var waiting = state.Value.logInfos;
        lock (waiting)
        {
            // What exceeds one report waits for the next run: 12 entries leave as 5, 5 and 2.
            // While the hall is closed the method has already returned, and the queue is
            // untouched.
            while (request.pingLags.Count < MostInOneReport && waiting.TryDequeue(out var lag))
                request.pingLags.Add(lag);
        }
        if (request.pingLags.Count == 0)
            return;
        // Stored before sending, so that the answer finds its entry however soon it comes.
        state.Value.postHistory[request.keyId] = request;
        HallNet.Inst.SendPingLagRequest(request, PingLagRes);
        After(PingTimeout, () => PostTimeout(request.keyId));
    }

    /// <summary>
    /// An answer of null matches no batch, which then stays until its timer runs out.
    /// </summary>
    static void PingLagRes(PingLagResponse? res) => state.Value.postHistory.Remove(res?.keyId ?? "");

    static void PostTimeout(string keyId)
    {
        // Remove succeeds only if no answer has taken the batch out before, so an answered report
        // causes no entry. The delays of a lost batch aren't queued again.
        if (state.Value.postHistory.Remove(keyId))
            PostLog(HallNet.Inst.WebSocket.URL, TimeoutMilliseconds, NetworkStatus.NetworkType.LogPost, "post timeout");
    }

    sealed class State
    {
        public readonly Queue<PingLag> logInfos = [];
        public readonly Dictionary<string, PingLagRequest> postHistory = [];
        public HashSet<int> postLogSwitch = [];
    }
}
