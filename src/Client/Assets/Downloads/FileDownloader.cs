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

    readonly Lane now = new(5);
    readonly Lane ahead = new(3);

    public void StartDownload(string netUrl, string? saveUrl, Action<byte[]>? success = null, Action<string>? error = null)
    {
        ahead.Waiting.Remove(netUrl);
        Ask(now, [now.Running, ahead.Running, now.Waiting], netUrl, saveUrl, success, error, 0);
    }

    public void Predownload(string netUrl, string? loadUrl, Action<byte[]>? success = null, Action<string>? error = null) =>
        Ask(ahead, [now.Running, now.Waiting, ahead.Running, ahead.Waiting], netUrl, loadUrl, success, error, 0);

    static void Ask(Lane lane, OrderedDictionary<string, FileRequest>[] known, string netUrl, string? saveUrl, Action<byte[]>? success, Action<string>? error, int requestTimes)
    {
        var request = known.Select(requests => requests.GetValueOrDefault(netUrl)).FirstOrDefault(request => request != null);
        if (request == null)
            lane.Waiting[netUrl] = request = new FileRequest(netUrl, saveUrl, requestTimes);
        request.success += success;
        request.error += error;
    }

    protected override void OnUpdate()
    {
        foreach (var lane in new[] { now, ahead })
        {
            while (lane.Running.Count < lane.Most && lane.Waiting.Count > 0)
            {
                var (url, request) = lane.Waiting.GetAt(0);
                lane.Waiting.RemoveAt(0);
                lane.Running[url] = request;
                Run(lane, request);
            }
        }
    }

    async void Run(Lane lane, FileRequest request)
    {
        try
        {
            using var message = new HttpRequestMessage(HttpMethod.Get, request.orignalUrl);
            var answer = await HttpTransport.SendAsync(message);
            lane.Running.Remove(request.orignalUrl);
            if (IsApplicationQuit)
                return;
            if (answer.Error.Length > 0)
                Fail(lane, request, answer);
            else
                await Deliver(request, answer.Body);
        }
        catch (Exception x)
        {
            lane.Running.Remove(request.orignalUrl);
            Log.Exception(x, request.orignalUrl);
            request.error?.Invoke(x.Message);
        }
    }

    static async Task Deliver(FileRequest request, byte[] body)
    {
        var isSaved = string.IsNullOrEmpty(request.saveUrl) || await Task.Run(() => Save(request.saveUrl, body));
        request.success?.Invoke(body);
        if (isSaved)
            EventManager.Invoke(EventEnum.AssetDownloadSuccess, request.orignalUrl, request.saveUrl ?? "");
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
        if (request.requestTimes < TryTimes && RoomLoadManager.TimeOutRegex().IsMatch(answer.Error))
        {
            Ask(lane, [lane.Running, lane.Waiting], request.orignalUrl, request.saveUrl, request.success, request.error, request.requestTimes + 1);
            return;
        }
        var text = $"url:{request.orignalUrl}, try times:{request.requestTimes}, Download Error:{answer.Error}";
        Log.Warning(text);
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Current UI:{UIManager.Inst.CurrentUI} error:{text}", LogTag.File, answer.Status);
        request.error?.Invoke(answer.Error);
    }

    sealed class Lane(int most)
    {
        public readonly int Most = most;
        public readonly OrderedDictionary<string, FileRequest> Waiting = [];
        public readonly OrderedDictionary<string, FileRequest> Running = [];
    }

    sealed class FileRequest(string orignalUrl, string? saveUrl, int requestTimes)
    {
        public readonly string orignalUrl = orignalUrl;
        public readonly string? saveUrl = saveUrl;
        public readonly int requestTimes = requestTimes;
        public Action<byte[]>? success;
        public Action<string>? error;
    }
}
