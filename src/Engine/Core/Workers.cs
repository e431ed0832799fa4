namespace Vorna.Engine;

/// <summary>Work beside the frame loop that reads files or leaves some. Whoever takes their folder away waits for it, and so does the time of a test.</summary>
public static class Workers
{
    static readonly HashSet<Task> busy = [];

    public static bool AreIdle
    {
        get
        {
            lock (busy)
                return busy.Count == 0;
        }
    }

    public static Task<T> Run<T>(Func<T> work, CancellationToken stop = default)
    {
        var told = new TaskCompletionSource<T>();
        lock (busy)
            busy.Add(told.Task);
        Task.Run(work, stop).ContinueWith(ended =>
        {
            // Whoever awaits it hears of it first, or all would seem to be done before he has gone on.
            told.SetFromTask(ended);
            lock (busy)
                busy.Remove(told.Task);
        }, CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        return told.Task;
    }

    public static Task Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    /// <summary>Returns when all have ended, or the patience has. How they end is the business of those who have asked for it.</summary>
    public static void Await(TimeSpan patience)
    {
        Task[] now;
        lock (busy)
            now = [.. busy];
        Task.WaitAny([Task.WhenAll(now)], patience);
    }

    /// <summary>Deletes a folder in which a client has worked. What was under way when it ended may still put down a file.</summary>
    public static void CleanUp(string folder)
    {
        for (var left = 20; ; left--)
        {
            Await(TimeSpan.FromSeconds(10));
            try
            {
                Directory.Delete(folder, recursive: true);
                return;
            }
            catch (IOException) when (left > 0)
            {
                Thread.Sleep(100);
            }
        }
    }
}
