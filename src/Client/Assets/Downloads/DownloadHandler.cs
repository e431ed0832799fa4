/*
 * Streams one address into one file on a worker, pausing after each piece to keep the load low.
 * StartDownload cancels an earlier run, resets the counters and awaits Fetch, which lets Take copy
 * the reply; the text that comes back becomes the Result for the completed event. DownloadedBytes
 * grows while the copy runs, so it can be polled.
 */
using Vorna;

namespace Basic;

/// <summary>Fetches one file beside the game, slowly enough that nobody notices.</summary>
public sealed class DownloadHandler(string url, string file, int speed) : IDisposable
{
    const int DEFAULT_SLEEP_TIME = 33, DEFAULT_DOWNLOAD_SPEED = 1024, DEFAULT_BUFFER = 34_816;

    static readonly TimeSpan DEFAULT_DOWNLOAD_TIMEOUT = TimeSpan.FromSeconds(5);

    /// <summary>
    /// Milliseconds to rest after each piece. A speed of 1024 or more gives 33; a speed of 256
    /// gives 33 * 4 = 132.
    /// </summary>
    readonly int m_SleepTime = (int)(DEFAULT_SLEEP_TIME * Math.Max((float)DEFAULT_DOWNLOAD_SPEED / speed, 1));

    CancellationTokenSource? m_Cts;

    /// <summary>Why it has failed, or nothing.</summary>
    public sealed record Result(string error)
    {
        public bool isHttpError => error.Length > 0;
    }

    /// <summary>Not after <see cref="Dispose"/>.</summary>
    public event Action<Result>? completed;

    public ulong DownloadedBytes { get; private set; }

    public bool IsDone { get; private set; }

    public async void StartDownload()
    {
        Dispose();
        var stop = m_Cts = new CancellationTokenSource();
        (DownloadedBytes, IsDone) = (0, false);
        var result = new Result(await Task.Run(() => Fetch(stop.Token)));
        // A run that was disposed of or replaced ends silently, so it can't mark the newer run as
        // done.
        if (stop.IsCancellationRequested)
            return;
        IsDone = true;
        completed.RunEach(result, url);
    }

    async Task<string> Fetch(CancellationToken cancel)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        return await HttpTransport.ReadAsync(request, Take, cancel);
    }

    async Task Take(HttpResponseMessage reply, CancellationToken cancel)
    {
        if (!reply.IsSuccessStatusCode)
            return;
        await using var content = await reply.Content.ReadAsStreamAsync(cancel);
        await using var target = new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.ReadWrite);
        var buffer = new byte[DEFAULT_BUFFER];
        while (true)
        {
            // The limit is renewed for each read: five seconds without data end the download,
            // however long the whole of it takes.
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancel);
            patience.CancelAfter(DEFAULT_DOWNLOAD_TIMEOUT);
            var count = await content.ReadAsync(buffer, patience.Token);
            if (count == 0)
                return;
            await target.WriteAsync(buffer.AsMemory(0, count), cancel);
            DownloadedBytes += (ulong)count;
            await Task.Delay(m_SleepTime, cancel);
        }
    }

    public void Dispose() => m_Cts?.Cancel();
}
