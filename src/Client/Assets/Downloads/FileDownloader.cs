/*
 * Fetches files into memory through two lanes, each with a waiting list and a limit of running
 * requests. StartDownload and Predownload only register a request, or join one that is already
 * known for the address; OnUpdate moves waiting requests into free places. Run then sends the
 * request, lets Keep check and store the bytes on a worker, and finally calls those who wait or
 * hands over to Fail, which may queue another try.
 */
using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Downloads whole files: five that are needed now, and three ahead of need. Each address is fetched once for all who ask.
/// A file stands in its place only when it is complete.
/// </summary>
public sealed class FileDownloader : Singleton<FileDownloader>
{
    const int TryTimes = 2;
    const int RequestTrack = 5;
    const int PredownloadTrack = 3;

    /// <summary>Bundles and videos are larger than what the web services answer.</summary>
    const int LargestFile = 64 << 20;
    const double Patience = 1.5;

    const string NoContent = "asset bundle is null";
    const int NoContentCode = -2;

    readonly Lane now = new(RequestTrack);
    readonly Lane ahead = new(PredownloadTrack);

    /// <param name="saveUrl">Where the file is kept; nowhere when it is empty.</param>
    /// <param name="md5">With 32 digits, a file with another checksum counts as failed, and nothing of it is kept.</param>
    public void StartDownload(string netUrl, string? saveUrl, Action<byte[]>? success = null, Action<string>? error = null, string? md5 = null)
    {
        // Taken out of the later lane, so that an address that is needed now doesn't wait behind
        // files fetched ahead of need.
        ahead.Waiting.Remove(netUrl);
        Ask([now.Running, ahead.Running, now.Waiting], now, new FileRequest(netUrl, saveUrl, md5), success, error);
    }

    /// <inheritdoc cref="StartDownload"/>
    public void Predownload(string netUrl, string? loadUrl, Action<byte[]>? success = null, Action<string>? error = null, string? md5 = null) =>
        Ask([now.Running, now.Waiting, ahead.Running, ahead.Waiting], ahead, new FileRequest(netUrl, loadUrl, md5), success, error);

    /// <summary>
    /// Joins the first request found for the address, in the order of the lists, or puts the new
    /// one at the end of the lane. Whoever joins adds only callbacks: the path and checksum of the
    /// first request stay in force.
    /// </summary>
    static void Ask(OrderedDictionary<string, FileRequest>[] known, Lane lane, FileRequest request, Action<byte[]>? success, Action<string>? error)
    {
        if (known.Select(requests => requests.GetValueOrDefault(request.orignalUrl)).FirstOrDefault(same => same != null) is { } same)
            request = same;
        else
            lane.Waiting[request.orignalUrl] = request;
        request.success += success;
        request.error += error;
    }

    protected override void OnUpdate()
    {
        Start(now);
        Start(ahead);
    }

    static void Start(Lane lane)
    {
        while (lane.Running.Count < lane.Most && lane.Waiting.Count > 0)
        {
            var (url, request) = lane.Waiting.GetAt(0);
            lane.Waiting.RemoveAt(0);
            // Entered before Run, which works synchronously up to its first real wait and takes
            // the entry out at its end.
            lane.Running[url] = request;
            Run(lane, request);
        }
    }

    static async void Run(Lane lane, FileRequest request)
    {
        HttpAnswer answer;
        var isSaved = false;
        try
        {
            using var message = new HttpRequestMessage(HttpMethod.Get, request.orignalUrl);
            answer = await HttpTransport.SendAsync(message, Patience, LargestFile);
            if (answer.Error.Length == 0)
            {
                var (fault, saved) = await Workers.Run(() => Keep(request, answer.Body));
                (answer, isSaved) = (answer with { Error = fault }, saved);
            }
        }
        catch (Exception x)
        {
            // Whatever is thrown becomes an answer with status 0, as nothing could catch an
            // exception that leaves an async void method.
            answer = new HttpAnswer(0, [], x.Message);
        }

        // The place is given back before anybody is told. Fail relies on this: Ask would otherwise
        // find the finished request still running and add the callbacks to it, and no new try
        // would start.
        lane.Running.Remove(request.orignalUrl);
        if (IsApplicationQuit)
            return;
        if (answer.Error.Length > 0)
        {
            Fail(lane, request, answer);
            return;
        }
        request.success.RunEach(answer.Body, request.orignalUrl);
        if (isSaved)
            EventManager.Invoke(EventEnum.AssetDownloadSuccess, request.orignalUrl, request.saveUrl ?? "");
    }

    /// <summary>
    /// Runs on a worker. Without a path there is nothing to write, and the file counts as saved.
    /// When writing fails, the fault stays empty: the callers still get their bytes, and only the
    /// AssetDownloadSuccess event is left out.
    /// </summary>
    static (string Fault, bool IsSaved) Keep(FileRequest request, byte[] body)
    {
        var fault = request.FaultOf(body);
        return (fault, fault.Length == 0 && (string.IsNullOrEmpty(request.saveUrl) || Save(request.saveUrl, body)));
    }

    static bool Save(string path, byte[] body)
    {
        try
        {
            SafeFile.WriteAllBytes(path, body);
            return true;
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            Log.Exception(x, path);
            return false;
        }
    }

    static void Fail(Lane lane, FileRequest request, HttpAnswer answer)
    {
        // Only a fault that reads like a timeout is tried again. requestTimes starts at 0 and has
        // to be below 2, so there are at most three tries. The new request takes over the
        // callbacks, and nobody hears of the failures in between.
        if (request.requestTimes < TryTimes && RoomLoadManager.TimeOutRegex().IsMatch(answer.Error))
        {
            var again = new FileRequest(request.orignalUrl, request.saveUrl, request.md5, request.requestTimes + 1);
            Ask([lane.Running, lane.Waiting], lane, again, request.success, request.error);
            return;
        }
        var text = $"url:{request.orignalUrl}, try times:{request.requestTimes}, Download Error:{answer.Error}";
        Log.Warning(text);
        // An empty body can come with a successful status, so it is logged under a code of its
        // own.
        var code = answer.Error == NoContent ? NoContentCode : answer.Status;
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Current UI:{UIManager.Inst.CurrentUI} error:{text}", LogTag.File, code);
        request.error.RunEach(answer.Error, request.orignalUrl);
    }

    sealed class Lane(int most)
    {
        public readonly int Most = most;
        public readonly OrderedDictionary<string, FileRequest> Waiting = [];
        public readonly OrderedDictionary<string, FileRequest> Running = [];
    }

    sealed class FileRequest(string orignalUrl, string? saveUrl, string? md5, int requestTimes = 0)
    {
        public readonly string orignalUrl = orignalUrl;
        public readonly string? saveUrl = saveUrl;
        public readonly string? md5 = md5;
        public readonly int requestTimes = requestTimes;
        public Action<byte[]>? success;
        public Action<string>? error;

        public string FaultOf(byte[] body) => body.Length == 0 ? NoContent
            : SafeName.IsChecksum(md5) && !FileIntegrityChecker.CalculateMD5(body).Equals(md5, StringComparison.OrdinalIgnoreCase) ? $"the checksum is not {md5}"
            : "";
    }
}
