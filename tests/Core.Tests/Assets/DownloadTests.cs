/*
 * Runs DownloadManager against a small local web server that can cut its answers short, hold them
 * or change the file between two requests. Ask queues a task, and AssertIsHere waits for its end
 * and compares the saved bytes with the server's content. The server notes in AskedFrom where each
 * request starts, which shows whether a download went on or began anew. Its switches have to be
 * set before Ask, as the download may start at once.
 */
using Microsoft.AspNetCore.Http;

namespace Vorna.Tests;

/// <summary>Large files, from a server on which a test can break anything.</summary>
public sealed class DownloadTests : IDisposable
{
    readonly FileServer server = new();

    public DownloadTests() => TestApp.Start();

    public void Dispose() => server.Dispose();

    static DownloadManager Downloads => DownloadManager.Instance;

    DownloadTask Ask(string name = "film.mp4", DownloadPriority priority = DownloadPriority.Medium, Action<DownloadTaskConfig>? change = null)
    {
        var config = new DownloadTaskConfig($"{server.Address}/{name}?key=1", priority, DownloadResourceEnum.Video, false);
        change?.Invoke(config);
        Assert.True(Downloads.AddDownloadTask(config, out var task));
        return task!;
    }

    void AssertIsHere(DownloadTask task)
    {
        // Waiting for Error as well lets a failed download end here with its status, instead of
        // waiting for a completion that won't come.
        TestApp.Until(() => task.Status is DownloadStatus.Completed or DownloadStatus.Error);
        Assert.Equal((DownloadStatus.Completed, true), (task.Status, server.Content.AsSpan().SequenceEqual(File.ReadAllBytes(task.FinalSavePath))));
        Assert.False(File.Exists(task.TempSavePath));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_line_that_breaks_twice_costs_nothing_of_what_has_come(bool knowsParts)
    {
        (server.CutAfter, server.Cuts, server.KnowsParts) = (100_000, 2, knowsParts);
        AssertIsHere(Ask());
        // A server that knows parts goes on from 100,000 and then 200,000. One that doesn't starts
        // over each time, so the second answer again brings only 100,000 bytes and the third
        // request asks from there once more.
        Assert.Equal(knowsParts ? [0, 100_000, 200_000] : [0, 100_000, 100_000], server.AskedFrom);
    }

    [Fact]
    public void Two_halves_of_different_files_never_become_one()
    {
        (server.CutAfter, server.Cuts) = (100_000, 1);
        // The file changes once the first 100,000 bytes are out. The old tag no longer matches, so
        // the next answer is the whole new file, and that is what must be saved.
        server.Cut = () => server.Replace(seed: 2);
        AssertIsHere(Ask());
    }

    [Fact]
    public void A_wrong_file_is_fetched_anew_and_given_up_in_the_end()
    {
        List<string> errors = [];
        Downloads.OnTaskError += (_, error) => errors.Add(error);
        var task = Ask(change: static config => config.expectedMD5 = new string('0', 32));
        TestApp.Until(() => task.Status == DownloadStatus.Error);
        // The checksum never matches, so the file is fetched three times before the task fails.
        // The error is told once, and nothing is left at the final path.
        Assert.Equal((3, false), (server.AskedFrom.Count, File.Exists(task.FinalSavePath)));
        Assert.Equal(["file check fail"], errors);
    }

    [Fact]
    public void Whatever_is_urgent_goes_first_and_the_others_go_on_where_they_were()
    {
        // Held answers stop after 50,000 bytes, so the slow download is surely unfinished when the
        // urgent one arrives.
        server.Holds = true;
        var slow = Ask("slow.mp4");
        TestApp.Until(() => slow.DownloadedSize > 0);
        var urgent = Ask("urgent.mp4", DownloadPriority.Critical);
        TestApp.Until(() => urgent.Status == DownloadStatus.Downloading);
        Assert.Equal(DownloadStatus.Pending, slow.Status);
        server.Holds = false;
        AssertIsHere(urgent);
        AssertIsHere(slow);
        // The slow download must have gone on from its saved bytes: a request from 0 alone would
        // mean that they were lost.
        Assert.Contains(server.AskedFrom, static from => from > 0);
    }

    [Fact]
    public void What_was_interrupted_by_the_end_of_the_program_goes_on_when_somebody_asks_again()
    {
        server.Holds = true;
        var before = Ask();
        TestApp.Until(() => before.DownloadedSize > 0);
        var folder = Device.PersistentDataPath;
        // The state is saved while the task is still running, as if the program had ended in the
        // middle. Pausing comes afterwards and only makes the attempt let go of its file.
        Downloads.SaveDownloadState();
        Downloads.PauseDownload(before.TaskId);
        TestApp.Until(() => IsLetGo(before.TempSavePath));
        TestApp.Start();
        // The new start has to find the saved state and the partial file, so it gets the old data
        // folder back.
        Device.PersistentDataPath = folder;
        server.Holds = false;
        // A restored task doesn't go on by itself; it waits as Cancelled until the same file is
        // asked for again.
        Assert.Equal(DownloadStatus.Cancelled, Downloads.GetTask(before.TaskId)?.Status);
        AssertIsHere(Ask());
        Assert.True(server.AskedFrom[^1] > 0);

        // With a program its hold on the file ends too, and here only once the attempt has noticed that it is over.
        static bool IsLetGo(string file)
        {
            try
            {
                // FileShare.None succeeds only when nobody else has the file open; otherwise the
                // IOException means that it is still held.
                using var own = new FileStream(file, FileMode.Open, FileAccess.Write, FileShare.None);
                return true;
            }
            catch (IOException)
            {
                return false;
            }
        }
    }

    /// <summary>Serves one content under every name.</summary>
    sealed class FileServer : IDisposable
    {
        readonly Peer peer;

        public FileServer()
        {
            Replace(seed: 1);
            peer = Peer.Start(Answer);
        }

        public string Address => peer.Web;

        public byte[] Content { get; private set; } = [];

        string tag = "";

        public List<long> AskedFrom { get; } = [];

        public bool KnowsParts { get; set; } = true;

        /// <summary>So many answers end after so many bytes.</summary>
        public int Cuts, CutAfter = int.MaxValue;

        /// <summary>
        /// Runs after the bytes of a shortened answer are written and before that answer ends.
        /// </summary>
        public Action? Cut;

        /// <summary>Answers stop in the middle for as long.</summary>
        public volatile bool Holds;

        /// <summary>
        /// The same seed gives the same bytes, and the tag changes with the seed, so a client can
        /// tell one content from another.
        /// </summary>
        public void Replace(int seed)
        {
            Content = new byte[500_000];
            new Random(seed).NextBytes(Content);
            tag = $"\"{seed}\"";
        }

        async Task Answer(HttpContext call)
        {
            var asked = call.Request.Headers;
            // Takes the number out of an open range: bytes=100000- becomes 100000. A range with an
            // end would not parse.
            var from = asked.Range.ToString() is { Length: > 0 } range ? long.Parse(range["bytes=".Length..^1]) : 0;
            lock (AskedFrom)
                AskedFrom.Add(from);
            // A part is sent only if the client's If-Range tag is missing or still matches.
            // Otherwise the answer is the whole file with status 200.
            var isPart = from > 0 && KnowsParts && (asked.IfRange.Count == 0 || asked.IfRange == tag);
            var (content, start) = (Content, isPart ? (int)from : 0);
            var reply = call.Response;
            reply.Headers.ETag = tag;
            // The full remaining length is promised even when the answer will be cut, which is how
            // the client can notice the loss.
            reply.ContentLength = content.Length - start;
            if (isPart)
                (reply.StatusCode, reply.Headers.ContentRange) = (206, $"bytes {start}-{content.Length - 1}/{content.Length}");
            if (Holds)
            {
                await reply.Body.WriteAsync(content.AsMemory(start, 50_000));
                await reply.Body.FlushAsync();
                while (Holds)
                    await Task.Delay(5);
                start += 50_000;
            }
            // With Cuts at 2 the counter goes to 1 and 0 for two shortened answers, then to -1 for
            // a full one. At its default of 0 the first answer is already complete.
            if (Interlocked.Decrement(ref Cuts) < 0)
            {
                await reply.Body.WriteAsync(content.AsMemory(start));
                return;
            }
            // The line ends with what was promised and doesn't come.
            await reply.Body.WriteAsync(content.AsMemory(start, CutAfter));
            Cut?.Invoke();
        }

        public void Dispose()
        {
            // Held answers loop until this is false, so they are released before the server is
            // disposed.
            Holds = false;
            peer.Dispose();
        }
    }
}
