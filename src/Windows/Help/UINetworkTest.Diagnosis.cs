/*
 * Runs the network test as one routine, Diagnose, which goes through its steps in order and moves
 * the bar with SetSliderValue. Steps that depend on an answer start their request and then yield
 * WaitFor, which polls a task or a flag set by the event handlers at the end. Failures of name
 * lookups, fetches, speed tests and the bundle gather in hasFault; the probes of the doors go into
 * doors and isOnline. From these LineFinding.Of makes the finding. AddLog fills two texts
 * meanwhile: shown for the player and logPost for the report.
 */
using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

// The steps of the test, and its report. Addresses of the service stand only in the report that is sent.
public sealed partial class UINetworkTest
{
    /// <summary>
    /// Holds all lines of a run, the sensitive ones too, while shown lacks those.
    /// </summary>
    readonly StringBuilder logPost = new();
    /// <summary>
    /// The longest that one WaitFor lasts, not the whole test.
    /// </summary>
    static TimeSpan Longest => LineProbe.Patience * 4;

    /// <summary>A part of the usual time.</summary>
    const double Patience = 0.25;
    const int NameServers = 53;

    /// <summary>
    /// hallIp is set by Display, before a test can start, and may be a bare host or a full address.
    /// </summary>
    string shown = "", hallIp = "";
    IReadOnlyList<(string Name, Uri Door, Knock Answer)> doors = [];
    LineFinding finding = LineFinding.Well;
    bool isOnline;
    /// <summary>
    /// Set by the handlers of incoming events and polled by Diagnose. Each must be false before its
    /// request goes out, or the wait would end at once with an old result.
    /// </summary>
    bool isPingDone, isTracerouteDone, downloadSpeedStatus, downloadSpeedResult, uploadSpeedStatus, uploadSpeedResult;
    int downloadSpeedLength;
    Routine? m_Diagnosis;

    /// <summary>
    /// An older routine is stopped first, since two at once would write into the same log and move
    /// the same bar. The old finding goes too, so a fault of the last run can't colour this one.
    /// </summary>
    void StartDiagnosis()
    {
        StopDiagnosis();
        (hasFault, finding) = (false, LineFinding.Well);
        m_Diagnosis = StartRoutine(Diagnose());
    }

    void StopDiagnosis()
    {
        m_Diagnosis?.Stop();
        m_Diagnosis = null;
    }

    /// <summary>
    /// A sensitive line goes into the report only, and neither onto the screen nor to the
    /// clipboard.
    /// </summary>
    void AddLog(string line, bool sensitive = false)
    {
        logPost.Append(line).Append('\n');
        if (sensitive)
            return;
        shown += line + "\n";
        m_resultText.Content = Text.Literal(shown);
    }

    /// <summary>
    /// The order matters: the bar's values rise from step to step, and the finding can be made only
    /// when all the steps have spoken.
    /// </summary>
    IEnumerator Diagnose()
    {
        logPost.Clear();
        shown = "";
        (downloadSpeedStatus, downloadSpeedResult, downloadSpeedLength, uploadSpeedStatus, uploadSpeedResult) = (false, false, 0, false, false);
        SetSliderValue(0);
        Introduce();
        yield return null;

        SetSliderValue(0.2f);
        if (CLogPost.GetDnsServer() is { } servers)
            AddLog($"Local DNS:\n[\n{string.Join(",\n", servers)}\n]");
        SetSliderValue(0.25f);
        // Without an address the step is only noted in the log and doesn't count as a fault.
        if (GatewayDefine.gatewayModel?.healthCheckUrl is { Length: > 0 } healthCheck)
            yield return Fetch("Health Check...", healthCheck, 0.28f);
        else
            AddLog("[GatewayModel is empty]");

        SetSliderValue(0.28f);
        AddLog("Start domain name resolution...");
        yield return Resolve(hallIp, 0.35f);
        SetSliderValue(0.35f);
        // Lowered before the ping is sent, so that an answer which comes at once isn't wiped out.
        isPingDone = false;
        AddLog("Start ping");
        OSUtils.SendPing(hallIp);
        yield return WaitFor(() => isPingDone, 0.5f, 0.006f);
        SetSliderValue(0.5f);
        isTracerouteDone = false;
        OSUtils.SendTraceRoute();
        yield return WaitFor(() => isTracerouteDone, 0.7f, 0.005f);
        yield return CheckDoors();
        yield return CheckHosts();

        SetSliderValue(0.8f);
        AddLog("Start detecting download speed...");
        // Started before the request, so the time covers the way there and back.
        var watch = Stopwatch.StartNew();
        PlazaHttpRequest.Inst.SendMeshNetworkDownloadSpeed();
        yield return WaitFor(() => downloadSpeedStatus, 0.9f, 0.003f);
        TellSpeed("Download", downloadSpeedResult, watch);
        SetSliderValue(0.9f);
        AddLog("Start detecting upload speed...");
        watch.Restart();
        PlazaHttpRequest.Inst.SendMeshNetworkUploadSpeed();
        yield return WaitFor(() => uploadSpeedStatus, 0.99f, 0.0035f);
        TellSpeed("Upload", uploadSpeedResult, watch);
        yield return FetchBundle();

        // Must stand before the bar reaches 1, because SetSliderValue then shows the finding. The
        // last value is server time less device time: 90 means that the device's clock is 90
        // seconds behind.
        finding = LineFinding.Of(doors, isOnline, hasFault, TimeHelper.ServerSeconds - Device.Clock.GetUtcNow().ToUnixTimeSeconds());
        AddLog("End Diagnosis");
        CLogPost.Inst.SendLogNetTest(logPost.ToString());
        // This ends the test: at 1 SetSliderValue switches to EndTest.
        SetSliderValue(1);
    }

    void Introduce()
    {
        AddLog("Start Diagnosis...");
        AddLog(string.Create(CultureInfo.InvariantCulture, $"Detect Time:{Device.Clock.GetUtcNow():yyyy-M-d HH:mm:ss},Time Zone:{TimeZoneInfo.Local.BaseUtcOffset.Hours}"));
        AddLog($"User ID:{PlayerData.Inst.id}");
        AddLog($"Device Name (System Version):{Device.Model}");
        AddLog($"Application Version:{GameConfigs.InsideVersion}");
        // Place, operator and public address are left out when nothing is known of them.
        if (GameData.Inst.IpInfo is not { } place)
            return;
        AddLog($"Country:{place.country},{place.regionName},{place.city}");
        AddLog($"Network Type: {(place.mobile ? "MOBILE" : "WIFI")}");
        AddLog($"Network Operator:{place.isp}{place.As}");
        AddLog($"Public IP Address:{place.query}");
    }

    /// <summary>All parts of the game are asked at once. When none answers, somebody else is asked, to know whose fault it is.</summary>
    IEnumerator CheckDoors()
    {
        var settings = DeploymentSettings.Current;
        (string Name, string Address)[] parts =
        [
            ("networktest_hall", hallIp), ("networktest_tables", settings.GameSocket), ("networktest_games", settings.GatewaySocket), ("networktest_rooms", settings.RoomSocket),
            ("networktest_voices", settings.VoiceRelay), ("networktest_files", settings.FileUrl),
        ];
        // Addresses that aren't absolute are passed over. ToArray starts all the probes now and
        // only once; left lazy, each later pass over the sequence would ask again.
        var asked = parts.Where(static part => Uri.TryCreate(part.Address, UriKind.Absolute, out _)).Select(static part => (part.Name, Door: new Uri(part.Address), Answer: LineProbe.Ask(new Uri(part.Address)))).ToArray();
        yield return WaitFor(() => asked.All(static door => door.Answer.IsCompleted), 0.74f, 0.01f);
        // From here on the answers are fixed: a probe that ends later no longer changes the
        // finding.
        doors = [.. asked.Select(static door => (door.Name, door.Door, Heard(door.Answer)))];
        // The prefix is cut from the name, so networktest_hall with an open door reads like "hall,
        // port 8000: 42 ms"; otherwise the result stands in place of the time.
        foreach (var (name, door, answer) in doors)
            AddLog(string.Create(CultureInfo.InvariantCulture, $"{name["networktest_".Length..]}, port {door.Port}: {(answer.Is == Knock.Result.Open ? $"{answer.Way.TotalMilliseconds:0} ms" : answer.Is)}"));
        isOnline = true;
        // One Open or Deaf door is enough to take the device as online. With an account address on
        // this same machine nobody outside is asked either.
        if (doors.Any(static door => door.Answer.Is is Knock.Result.Open or Knock.Result.Deaf) || new Uri(settings.AccountUrl).IsLoopback)
            yield break;
        // The somebody else is the first local name server, asked on port 53. If there is none, or
        // its address can't be read, the answer is Silent and isOnline becomes false.
        var others = CLogPost.GetDnsServer()?.FirstOrDefault() is { } server && IPAddress.TryParse(server, out var address)
            ? LineProbe.Ask(new UriBuilder("tcp", address.ToString(), NameServers).Uri) : Task.FromResult(new Knock(Knock.Result.Silent, default));
        yield return WaitFor(() => others.IsCompleted, 0.75f, 0.01f);
        // Closed counts here, though it doesn't for the game's own doors.
        isOnline = Heard(others).Is is Knock.Result.Open or Knock.Result.Closed;
    }

    /// <summary>Whoever hasn't answered by now is silent.</summary>
    static Knock Heard(Task<Knock> answer) => answer.IsCompletedSuccessfully ? answer.Result : new(Knock.Result.Silent, default);

    /// <summary>The bar creeps on while something takes its time. Nothing is waited for without end.</summary>
    IEnumerator WaitFor(Func<bool> isDone, float target, float speed)
    {
        // Returns no result: it ends when isDone holds or when Longest has passed, so callers must
        // look again at what they waited for. The bar stops at target; from 0.35 to 0.5 at a speed
        // of 0.006 it creeps for 25 seconds. Targets must stay below 1, because reaching 1 ends
        // the test.
        var watch = Stopwatch.StartNew();
        while (!isDone() && watch.Elapsed < Longest)
        {
            yield return null;
            SetSliderValue(Math.Min(target, time + Clock.FrameTime * speed));
        }
    }

    IEnumerator CheckHosts()
    {
        var settings = DeploymentSettings.Current;
        // Addresses with the same host are looked up once, whatever their ports or paths.
        foreach (var host in ((string[])[settings.PageUrl, settings.ActivityUrl, settings.AccountUrl, settings.GameSocket, settings.GatewaySocket]).DistinctBy(NameOf))
            yield return Resolve(host, 0.75f);
        SetSliderValue(0.75f);
        yield return Fetch("Pages", RuleDefine.ConcatH5Url(RuleDefine.Faq), 0.8f);
        yield return Fetch("Account", HttpHead.AccountUrl + VornaSwaggerProtocal.GetServiceCurrentTime, 0.8f);
    }

    /// <summary>
    /// A bare "hall:8000" gets a scheme in front, so that it can be read and gives "hall". What
    /// can't be read gives an empty name, for which Find finds nothing.
    /// </summary>
    static string NameOf(string address) => Uri.TryCreate(address.Contains("://") ? address : "ws://" + address, UriKind.Absolute, out var parts) ? parts.Host : "";

    IEnumerator Resolve(string address, float target)
    {
        var host = NameOf(address);
        var search = Find(host);
        yield return WaitFor(() => search.IsCompleted, target, 0.005f);
        // A search still running when the wait ends counts as not found, and so as a fault.
        var found = search.IsCompleted ? search.Result : [];
        hasFault |= found.Length == 0;
        AddLog(found.Length > 0 ? $"{host}\n[\n{string.Join('\n', found.Select(static address => address.ToString()))}\n]" : $"{host}: not found");
    }

    /// <summary>
    /// A failed lookup becomes an empty array, so that reading Result in Resolve doesn't throw for
    /// an unknown or malformed name.
    /// </summary>
    static async Task<IPAddress[]> Find(string host)
    {
        try
        {
            return host.Length > 0 ? await Dns.GetHostAddressesAsync(host) : [];
        }
        catch (Exception x) when (x is SocketException or ArgumentException)
        {
            return [];
        }
    }

    IEnumerator Fetch(string name, string url, float target)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        var watch = Stopwatch.StartNew();
        var answer = HttpTransport.SendAsync(request, Patience);
        yield return WaitFor(() => answer.IsCompleted, target, 0.005f);
        AddLog($"[url:{url}]", sensitive: true);
        // An empty error means success. No answer within the wait is an error as well, and each
        // error sets hasFault.
        var error = answer.IsCompleted ? answer.Result.Error : "no answer";
        hasFault |= error.Length > 0;
        AddLog(error.Length > 0 ? $"{name}: {error}" : $"{name}: {watch.ElapsedMilliseconds} ms");
    }

    /// <summary>Skins come from a host of their own, which can be missing when all others answer.</summary>
    IEnumerator FetchBundle()
    {
        // Stays null until one of the two callbacks comes; null after the wait is logged as a
        // failure.
        string? result = null;
        var address = AssetBundleManager.Inst.LoadAssetBundleTest(() => result = "download success", _ => result = "download fail");
        yield return WaitFor(() => result != null, 0.99f, 0.0035f);
        hasFault |= result != "download success";
        AddLog(result ?? "download fail");
        AddLog($"url : {address}", sensitive: true);
    }

    /// <summary>
    /// The upload event brings no length, so both ways reckon with downloadSpeedLength and the
    /// download has to run first. 2097152 bytes in 2 seconds are 1024 KB a second, written as
    /// 1.00mb/s; half of that is 512.00kb/s. The lower bound of 0.001 seconds keeps the division
    /// from zero.
    /// </summary>
    void TellSpeed(string way, bool hasWorked, Stopwatch watch)
    {
        if (!hasWorked)
        {
            hasFault = true;
            AddLog($"{way} fail");
            return;
        }
        var speed = downloadSpeedLength / 1024.0 / Math.Max(watch.Elapsed.TotalSeconds, 0.001);
        AddLog(string.Create(CultureInfo.InvariantCulture, $"{way} speed detect result:{(speed >= 1024 ? $"{speed / 1024:0.00}mb/s" : $"{speed:0.00}kb/s")}"));
        AddLog($"Source file size:{downloadSpeedLength / 1024}KB");
        AddLog($"{way} time:{watch.ElapsedMilliseconds}ms");
    }

    // What arrives

    void OnPingMessageReceived(string text)
    {
        // Only an error or the closing message ends the wait and is logged; what comes in between
        // is dropped.
        if (!text.Contains("Ping ERROR") && !text.Contains("Ping over."))
            return;
        isPingDone = true;
        AddLog(text);
    }

    void OnTraceRouteMessageReceived(string text)
    {
        if (!text.Contains("traceroute ERROR") && !text.Contains("Traceroute over."))
            return;
        isTracerouteDone = true;
        AddLog(text);
    }

    /// <summary>
    /// status ends the wait, result says whether it worked.
    /// </summary>
    void OnMeshNetworkDownloadSpeed(bool status, bool result, int length) => (downloadSpeedStatus, downloadSpeedResult, downloadSpeedLength) = (status, result, length);

    void OnMeshNetworkUploadSpeed(bool status, bool result) => (uploadSpeedStatus, uploadSpeedResult) = (status, result);
}
