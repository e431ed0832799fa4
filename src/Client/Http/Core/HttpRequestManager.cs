using System.Globalization;
using System.Net.Http.Headers;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

/// <summary>Sends every request of the JSON API: signs and seals it, merges identical ones that follow each other, starts a few in each frame.</summary>
public sealed class HttpRequestManager : Singleton<HttpRequestManager>
{
    const int TrackMax = 3;

    /// <summary>So many seconds a change whose answer got lost is sent again.</summary>
    const double Patience = 20;

    static readonly TimeSpan BetweenAttempts = TimeSpan.FromSeconds(1);

    static readonly JsonSerializerOptions indented = new() { WriteIndented = true };

    readonly RequestTrack httpRequestTrack = new(false);
    readonly RequestTrack iapRequestTrack = new(true);
    string USERINFO = "";
    int said;

    /// <summary>Nothing waits, is under way or has been answered without its caller knowing.</summary>
    public bool IsIdle => httpRequestTrack.IsEmpty && iapRequestTrack.IsEmpty;

    public override void Init() => USERINFO = $"Vorna Pelmar {GameConfigs.InsideVersion} {RuntimeInformation.OSDescription}";

    public void StartHttpRequest(string url, string json, Action<string>? succ, Action<string>? fail) =>
        StartHttpRequest(url, json, RequestType.Unkonw, succ, fail);

    public void StartHttpRequest(string url, string json, RequestType requestType, Action<string>? succ, Action<string>? fail)
    {
        if (url.Length == 0)
        {
            fail?.Invoke("url is empty");
            return;
        }
        var body = json.Length == 0 ? [] : JsonNode.Parse(json)!.AsObject();
        RequestByTrack(url, body, requestType, new Answer(succ, fail, null), httpRequestTrack);
    }

    /// <param name="replaced">Called in place of the others when an identical request takes over.</param>
    /// <param name="read">Called on a worker with a good reply, before <paramref name="succ"/>.</param>
    public void StartHttpRequest<T>(string url, T data, RequestType requestType, Action<string>? succ, Action<string>? fail, Action? replaced = null, Action<string>? read = null) =>
        RequestByTrack(url, ToJson(data), requestType, new Answer(succ, fail, replaced, read), httpRequestTrack);

    /// <summary>A purchase: at most three of them are under way at a time.</summary>
    public void StartIapRequest<T>(string url, T data, Action<string>? succ, Action<string>? fail)
    {
        try
        {
            RequestByTrack(url, ToJson(data), RequestType.Post, new Answer(succ, fail, null), iapRequestTrack);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"purchase {url}");
            fail?.Invoke(x.Message);
        }
    }

    static JsonObject ToJson<T>(T data) => data == null ? [] : JsonSerializer.SerializeToNode(data, data.GetType(), Utils.JsonSerializerOptions)!.AsObject();

    /// <summary>Something goes to a server that may change what it answers.</summary>
    public void NoteSaid() => said++;

    void RequestByTrack(string url, JsonObject json, RequestType requestType, Answer answer, RequestTrack track)
    {
        var token = PlayerData.Inst.token;
        var md5 = KestroHelper.MD5EncryptUTF(token + url + json.ToJsonString(indented));
        if (track.TakeOver(md5, answer, said))
            return;
        if (!url.Contains(HttpBody.ClogStatistics))
            said++;

        var timeSpan = TimeHelper.ServerMilliseconds.ToString(CultureInfo.InvariantCulture);
        json["token"] = token;
        json["version"] = GameConfigs.InsideVersion;
        json["timeSpan"] = timeSpan;
        json["sign"] = KestroHelper.GetSign(timeSpan);
        track.Add(new RequestForm { url = url, data = json.ToJsonString(), token = token, requestType = requestType, md5 = md5, Answer = answer, Said = said });
    }

    protected override void OnUpdate()
    {
        HandleRequests(httpRequestTrack);
        HandleRequests(iapRequestTrack);
    }

    void HandleRequests(RequestTrack track)
    {
        foreach (var form in track.TakeStartable(TrackMax))
            _ = RequestScrect(form, track);
        while (track.TryTakeFinished(out var finished))
            DispatchMessage(finished.Form, finished.Answer);
    }

    async Task RequestScrect(RequestForm form, RequestTrack track)
    {
        // Notes for the log are written from the first moment on, and wait until there is somebody to read them.
        if (!form.IsGet && !EncryptionHelper.HasKey)
        {
            track.Finish(form, new HttpAnswer(0, [], "no server is known yet"));
            return;
        }
        track.Finish(form, await SendUntilAnswered(() => Send(form), form.url));
    }

    /// <summary>
    /// A change whose answer got lost is sent again, with the same number: the server does it once. A question is asked a second time, unless he has waited long enough
    /// on a silent line.
    /// </summary>
    internal async Task<HttpAnswer> SendUntilAnswered(Func<Task<HttpAnswer>> send, string url)
    {
        var path = new Uri(url).AbsolutePath;
        var isChange = KnownChanges.IsChange(path);
        var answer = await send();
        if (!answer.IsLost || KnownChanges.IsSentOnce(path) || !isChange && HttpTransport.IsTimeout(answer.Error) || Inst != this)
            return answer;
        // A silent line can have taken longer than that to fail.
        var begin = Clock.RealTime;
        do
        {
            await Task.Delay(BetweenAttempts);
            answer = await send();
        }
        while (isChange && answer.Status == 0 && Clock.RealTime - begin < Patience && Inst == this);
        return answer;
    }

    async Task<HttpAnswer> Send(RequestForm form)
    {
        try
        {
            using var request = Build(form);
            return await HttpTransport.SendAsync(request);
        }
        catch (Exception x)
        {
            Debuger.LogError($"Request {form.url}: {x.Message}");
            return new HttpAnswer(0, [], x.Message);
        }
    }

    HttpRequestMessage Build(RequestForm form)
    {
        var request = new HttpRequestMessage(form.IsGet ? HttpMethod.Get : HttpMethod.Post, form.url);
        if (GameConfigs.EnvType == ServerType.Pre)
            request.Headers.Add("PreStatus", "true");
        if (!form.IsGet)
            Seal(form, request);
        request.Headers.TryAddWithoutValidation("UserInfo", USERINFO);
        request.Headers.Add("UserId", PlayerData.Inst.IDStr);
        if (form.IsChange)
            request.Headers.TryAddWithoutValidation("Request-Id", form.Id);
        request.Headers.TryAddWithoutValidation("User-Agent", GameData.Inst.GetUserAgent());
        if (!string.IsNullOrEmpty(GameData.Inst.ShuzilmDeviceId))
            request.Headers.Add("X-Baggage", GameData.Inst.ShuzilmDeviceId);
        return request;
    }

    static void Seal(RequestForm form, HttpRequestMessage request)
    {
        var aes = EncryptionHelper.GenerateAES();
        var body = new JsonObject { ["paramJsonString"] = EncryptionHelper.EncyptByAes(form.data, aes) };
        request.Content = new ByteArrayContent(Encoding.ASCII.GetBytes(body.ToJsonString(indented)));
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        request.Headers.Add("BlowFishString", EncryptionHelper.EncyptAesByRsa(aes));
        request.Headers.Add("BaseParamString", EncryptionHelper.EncyptByAes(BuildParamString(form.token), aes));
    }

    public static string BuildParamString(string token) => new JsonObject
    {
        ["timeSpan"] = TimeHelper.ServerMilliseconds,
        ["nonce"] = RandomStringBuilder.generateNonce(),
        ["token"] = token,
    }.ToJsonString(indented);

    static void DispatchMessage(RequestForm form, HttpAnswer answer)
    {
        if (App.IsQuitting)
            return;
        RedDotManager.Inst.NoteNews();
        if (answer.Status == 400)
            LoginHttpRequest.Inst.SyncTime(false);
        if (answer.Status == 401 && MayRefreshToken(form))
            PlazaHttpRequest.Inst.RequestRefreshToken();

        Guard.Run($"answer of {form.url}", () => Surprise.Follow(form.Answer.Cause, () =>
        {
            if (answer.Error.Length == 0)
                form.Answer.Success?.Invoke(answer.Text);
            else
                form.Answer.Fail?.Invoke(answer.Error);
        }));
        if (answer.Error.Length > 0)
            PostError(form, answer);
    }

    /// <summary>A refusal of an older token says nothing about the current one, and one of the refresh itself would go round in circles.</summary>
    static bool MayRefreshToken(RequestForm form) =>
        !form.url.Contains(HttpFix.LoginOut) && !form.url.Contains("RefreshAccountToken") && form.token == PlayerData.Inst.token;

    static void PostError(RequestForm form, HttpAnswer answer)
    {
        if (form.url.Contains(HttpFix.LoggerWrite) || form.url.Contains(HttpFix.LoginOut) || Intel.NetworkReachability == NetworkReachability.None)
            return;
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Request [{form.url}] error:\n{answer.Error}", LogTag.HttpError, answer.Status);
    }
}
