using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Reports problems to the log server, one in each frame, and waits while there is no network. What the server did not get is tried again after a while.
/// </summary>
public sealed class CLogPost : SingletonTemplate<CLogPost>
{
    const int MostWaiting = 1000;
    const int LongestText = 4000;

    /// <summary>Seconds without a report after one that did not arrive.</summary>
    const int PauseAfterFailure = 10;

    static readonly AppStatic<string?> localIPV4 = new(static () => null);

    static readonly AppStatic<string[]?> dnsServers = new(static () => null);

    readonly Lock gate = new();
    readonly LinkedList<LogInfo> logQueue = [];
    double pausedUntil;

    protected override void Init() => MonoContext.UpdateEvent += Update;

    public void PostLog(HttpLogLevel level, string customInfo, LogTag tag, long errorCode = -1) => Guard.Run($"report of {tag}", () =>
    {
        var text = Secrets.Mask(customInfo.Length > LongestText ? customInfo[..LongestText] : customInfo);
        var log = new LogInfo((int)level, text) { tag = tag, ErrorCode = errorCode };
        lock (gate)
        {
            logQueue.AddLast(log);
            if (logQueue.Count > MostWaiting)
                logQueue.RemoveFirst();
        }
    });

    void Update()
    {
        if (logQueue.First == null || Clock.RealTime < pausedUntil || Intel.NetworkReachability == NetworkReachability.None)
            return;
        LogInfo log;
        lock (gate)
        {
            log = logQueue.First!.Value;
            logQueue.RemoveFirst();
        }
        SendRequest(ToRequest(log, JsonSerializer.Serialize(log, Utils.JsonSerializerOptions)), _ => TryLater(log));
    }

    void TryLater(LogInfo log)
    {
        pausedUntil = Clock.RealTime + PauseAfterFailure;
        lock (gate)
        {
            if (logQueue.Count < MostWaiting)
                logQueue.AddFirst(log);
        }
    }

    static string ToRequest(LogInfo log, string message) => new JsonObject
    {
        ["level"] = log.level,
        ["tag"] = log.tag.ToString(),
        ["msg"] = message,
        ["zid"] = PlayerData.Inst.id,
    }.ToJsonString();

    static void SendRequest(string json, Action<string> errorHandler) =>
        HttpRequestManager.Inst.StartHttpRequest(HttpHead.ClogUrl + HttpV2.LoggerWrite, json, null, _ => errorHandler(json));

    // The network test, whose report is kept until it has arrived

    public void SendLogNetTest(string customInfo)
    {
        var log = new LogInfo((int)HttpLogLevel.Info, "") { tag = LogTag.NetTest };
        SendRequest(ToRequest(log, Convert.ToBase64String(Encoding.UTF8.GetBytes(customInfo))), Keep);
    }

    public void PostLocalInfo()
    {
        var kept = Utils.ReadFileTextFromCache(PersistPathFile.NetTestLog);
        if (string.IsNullOrEmpty(kept))
            return;
        SendRequest(kept, Keep);
        Keep("");
    }

    static void Keep(string report) => Utils.WriteToCache(PersistPathFile.NetTestLog, report);

    // The device in its network

    /// <summary>Nothing while the device has none.</summary>
    public static string? GetLocalIPv4() => localIPV4.Value ??= Networks()
        .SelectMany(static network => network.UnicastAddresses)
        .Select(static unicast => unicast.Address)
        .FirstOrDefault(static address => address.AddressFamily == AddressFamily.InterNetwork)?.ToString();

    /// <summary>Nothing while none is known; then the next call looks again.</summary>
    public static string[]? GetDnsServer() => dnsServers.Value ??=
        Networks().SelectMany(static network => network.DnsAddresses).Select(static address => address.ToString()).ToArray() is { Length: > 0 } found ? found : null;

    static IEnumerable<IPInterfaceProperties> Networks() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(static network => network is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
        .Select(static network => network.GetIPProperties());
}
