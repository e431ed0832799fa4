using System.Net;
using System.Net.Http.Headers;

namespace Vorna;

/// <summary>
/// One try to fetch a file, or what is missing of it, straight into the unfinished file. It runs beside the frames, which read how far it is.
/// </summary>
sealed class DownloadAttempt
{
    readonly CancellationTokenSource stop = new();
    long received, total;

    /// <param name="before">The last try for the same file. It has to let go of it first.</param>
    public DownloadAttempt(DownloadTask task, DownloadAttempt? before)
    {
        var (url, path, tag, size) = (task.Url, task.TempSavePath, task.ETag, task.TotalSize);
        ETag = tag;
        total = size;
        Ended = Task.Run(async () =>
        {
            if (before != null)
                await before.Ended;
            Error = await Fetch(url, path, tag);
        });
    }

    /// <summary>Never fails.</summary>
    public Task Ended { get; }

    public bool IsOver => Ended.IsCompleted;

    /// <summary>Bytes of the file that are here.</summary>
    public long Received => Interlocked.Read(ref received);

    /// <summary>Below 1 as long as it isn't known.</summary>
    public long Total => Interlocked.Read(ref total);

    public string ETag { get; private set; }

    public int Status { get; private set; }

    /// <summary>Empty when all has come.</summary>
    public string Error { get; private set; } = "";

    public void Stop() => stop.Cancel();

    async Task<string> Fetch(string url, string path, string tag)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            var here = File.Exists(path) ? new FileInfo(path).Length : 0;
            Interlocked.Exchange(ref received, here);
            using var request = new HttpRequestMessage(HttpMethod.Get, url);
            if (here > 0)
            {
                request.Headers.Range = new RangeHeaderValue(here, null);
                if (EntityTagHeaderValue.TryParse(tag, out var known) && !known.IsWeak)
                    request.Headers.IfRange = new RangeConditionHeaderValue(known);
            }
            return await HttpTransport.ReadAsync(request, (reply, cancel) => Take(reply, path, here, cancel), stop.Token);
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException or UriFormatException or InvalidOperationException or ArgumentException)
        {
            return x.Message;
        }
    }

    async Task Take(HttpResponseMessage reply, string path, long here, CancellationToken cancel)
    {
        Status = (int)reply.StatusCode;
        if (!reply.IsSuccessStatusCode)
            return;
        // A server that doesn't know parts, or whose file has changed meanwhile, sends all of it.
        var goesOn = reply.StatusCode == HttpStatusCode.PartialContent && (reply.Content.Headers.ContentRange?.From ?? here) == here;
        if (reply.StatusCode == HttpStatusCode.PartialContent && !goesOn)
            throw new IOException("another part than the one that was asked for");
        var start = goesOn ? here : 0;
        ETag = reply.Headers.ETag?.ToString() ?? "";
        Interlocked.Exchange(ref total, reply.Content.Headers.ContentRange is { } range ? range.Length ?? 0 : reply.Content.Headers.ContentLength is { } length ? start + length : 0);
        Interlocked.Exchange(ref received, start);
        await using var file = new FileStream(path, goesOn ? FileMode.Append : FileMode.Create, FileAccess.Write, FileShare.Read);
        await using var content = await reply.Content.ReadAsStreamAsync(cancel);
        var buffer = new byte[1 << 16];
        for (int count; (count = await content.ReadAsync(buffer, cancel)) > 0; Interlocked.Add(ref received, count))
            await file.WriteAsync(buffer.AsMemory(0, count), cancel);
        if (Total > 0 && Received < Total)
            throw new IOException($"{Total - Received} bytes are missing");
    }
}
