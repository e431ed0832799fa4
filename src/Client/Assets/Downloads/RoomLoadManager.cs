/*
 * Turns addresses into textures. StartRequest collects requests in requestSequence, and OnUpdate
 * moves them to requesting and starts them, holding back web requests while six are running.
 * Request reads or downloads the bytes, decodes them on a worker, stores what came from the web
 * and tells all who asked. Finish has to run before any callback or retry, because an address
 * still listed in requesting takes new callers in without being loaded again.
 */
using System.Text.RegularExpressions;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>
/// Loads pictures, each address once for all who ask: six at a time from the network, and again when it was only slow;
/// those on disk never wait for it.
/// </summary>
public sealed partial class RoomLoadManager : Singleton<RoomLoadManager>
{
    const int TryTimes = 2;
    const int RequestTrack = 6;

    readonly Dictionary<string, DownloadRequest> requesting = [];
    readonly OrderedDictionary<string, DownloadRequest> requestSequence = [];
    int downloads;

    /// <param name="url">An address of the web, or "file://" with the path of a picture on disk.</param>
    /// <param name="saveUrl">Where a downloaded picture is kept.</param>
    public void StartRequest(string? url, string saveUrl, Action<Texture>? success, Action<string>? errorfunc, int requestTimes = 0)
    {
        // Without an address nothing is queued, and neither callback is called.
        if (string.IsNullOrEmpty(url))
            return;
        // An address that is waiting or loading keeps its first saveUrl and try count; a later
        // caller adds only callbacks.
        if (!requesting.TryGetValue(url, out var request) && !requestSequence.TryGetValue(url, out request))
            requestSequence[url] = request = new DownloadRequest(url, saveUrl, requestTimes);
        request.success += success;
        request.error += errorfunc;
    }

    protected override void OnUpdate()
    {
        // The index moves on only past a request that stays, as the next one slides into the place
        // of a removed one. With six downloads running and a web picture before a local one, the
        // first is skipped and the second starts.
        for (var i = 0; i < requestSequence.Count;)
        {
            var (url, request) = requestSequence.GetAt(i);
            if (!request.IsLocal && downloads >= RequestTrack)
            {
                i++;
                continue;
            }
            requestSequence.RemoveAt(i);
            requesting[url] = request;
            downloads += request.IsLocal ? 0 : 1;
            Request(request);
        }
    }

    async void Request(DownloadRequest request)
    {
        Texture texture;
        try
        {
            var answer = request.IsLocal ? await Workers.Run(() => ReadFile(request.url[GameDefine.FileDefine.Length..])) : await Get(request.url);
            if (answer.Error.Length > 0)
            {
                // Fail may call StartRequest for the same address, which would join this finished
                // request if it were still listed.
                Finish(request);
                Fail(request, answer);
                return;
            }
            // Decoded before it is saved, so bytes that are no readable picture throw here and
            // never reach the disk.
            texture = await Workers.Run(() => PictureDecoder.Decode(answer.Body, request.url));
            if (!request.IsLocal)
                await Workers.Run(() => Utils.SaveFile(request.saveUrl, answer.Body));
        }
        catch (Exception x)
        {
            // An exception, unlike an error in the answer, is final: it is reported without
            // another try.
            Finish(request);
            Log.Warning($"{request.url}: {x.Message}");
            request.error.RunEach(x.Message, request.url);
            return;
        }
        Finish(request);
        request.success.RunEach(texture, request.url);
    }

    void Finish(DownloadRequest request)
    {
        requesting.Remove(request.url);
        // Local files were not counted when they started, so they give nothing back.
        downloads -= request.IsLocal ? 0 : 1;
    }

    static async Task<HttpAnswer> Get(string url)
    {
        // This error doesn't match TimeOutRegex, so a malformed address fails at once.
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
            return new HttpAnswer(0, [], "This is no address of the web");
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        return await HttpTransport.SendAsync(request);
    }

    static HttpAnswer ReadFile(string path)
    {
        try
        {
            return new HttpAnswer(200, FinishedFile.Read(path, File.ReadAllBytes), "");
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            return new HttpAnswer(0, [], x.Message);
        }
    }

    void Fail(DownloadRequest request, HttpAnswer answer)
    {
        // Tries numbered 0 and 1 may be repeated, which makes three at most. The new request goes
        // to the end of the sequence with the callbacks gathered so far.
        if (request.requestTimes < TryTimes && TimeOutRegex().IsMatch(answer.Error))
        {
            StartRequest(request.url, request.saveUrl, request.success, request.error, request.requestTimes + 1);
            return;
        }
        var message = $"url:{request.url}, Download Error:{answer.Error}.";
        Log.Warning(message);
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Current UI:{UIManager.Inst.CurrentUI} error:{message}", LogTag.PictureDownload, answer.Status);
        request.error.RunEach(answer.Error, request.url);
    }

    /// <summary>
    /// Decides for FileDownloader too what is worth another try. It matches whole words in any
    /// case: "Request timed out" fits, "timeouts" does not.
    /// </summary>
    [GeneratedRegex(@"\b(Cannot resolve\s*|Connection\s*timeout|Timeout|Timed\s*out)\b", RegexOptions.IgnoreCase)]
    internal static partial Regex TimeOutRegex();

    sealed class DownloadRequest(string url, string saveUrl, int requestTimes)
    {
        public readonly string url = url;
        public readonly string saveUrl = saveUrl;
        public readonly int requestTimes = requestTimes;
        public Action<Texture>? success;
        public Action<string>? error;

        public bool IsLocal { get; } = url.StartsWith(GameDefine.FileDefine, StringComparison.Ordinal);
    }
}
