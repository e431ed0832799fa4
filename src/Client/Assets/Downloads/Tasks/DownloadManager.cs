/*
 * Schedules resumable downloads from the frame loop. AddDownloadTask registers and queues a task
 * and marks the state dirty; OnUpdate first follows the running attempts, then, if dirty, saves
 * the list and lets Schedule decide who runs. Begin gives a task a DownloadAttempt that works
 * beside the frames, Follow copies its progress, and End leads to CompleteDownload or Fail. The
 * maps tasks and attempts, the queue and the active list share the task's identity, so a change of
 * Status has to go with the matching move between them and a call of SetDirty.
 */
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Downloads large files, the most urgent first, a few at a time. What is interrupted goes on where it stopped, also after a restart of the app, when somebody
/// asks for the same address again.
/// </summary>
public sealed class DownloadManager : Component
{
    const string NodeName = "DownloadManager";

    static readonly AppStatic<StrongBox> instance = new(static () => new StrongBox());

    [Bind] readonly int maxConcurrentDownloads = 3;
    [Bind] readonly bool autoResumeOnStart = true;

    readonly PriorityQueue<DownloadTask> queue = new();

    /// <summary>In the order in which they were started.</summary>
    readonly List<DownloadTask> active = [];

    /// <summary>The last attempt for each file. It can still hold the file for a moment when its task runs no more.</summary>
    readonly Dictionary<string, DownloadAttempt> attempts = [];

    /// <summary>All that aren't finished.</summary>
    readonly Dictionary<string, DownloadTask> tasks = [];

    bool isDirty;

    public static DownloadManager Instance
    {
        get
        {
            var current = instance.Value;
            if (current.Manager.Alive() is { } manager)
                return manager;
            var node = new Node(NodeName, Scene.Current.Root);
            return current.Manager = node.AddComponent<DownloadManager>();
        }
    }

    public event Action<DownloadTask>? OnTaskProgress;

    public event Action<DownloadTask, bool>? OnTaskCompleted;

    public event Action<DownloadTask, string>? OnTaskError;

    public event Action<DownloadTask>? OnTaskTimeout;

    protected override void OnCreated()
    {
        // A second manager removes its own node and leaves the first one in charge.
        if (instance.Value.Manager.Alive() is { } other && other != this)
        {
            Node.Destroy();
            return;
        }
        instance.Value.Manager = this;
        if (!autoResumeOnStart)
            return;
        foreach (var task in DownloadPersistenceManager.Load().Where(static task => task.Status != DownloadStatus.Completed && task.TaskId.Length > 0))
        {
            task.FindTempSavePath();
            if (TimeHelper.ServerSeconds - task.LastModified > DownloadTaskDefine.TempCacheTime)
                continue;
            // It waits until somebody asks for it again.
            task.Status = DownloadStatus.Cancelled;
            // As a cancelled task it passes the check in AddDownloadTask, which finds it by its id
            // and queues it with its saved progress. ResumeDownload would ignore it.
            tasks[task.TaskId] = task;
        }
        DownloadPersistenceManager.CleanUseless(tasks.Values);
    }

    // What can be asked of it

    /// <summary>True when the file is there or on its way now; false when nothing can be done, or it was on its way before.</summary>
    public bool AddDownloadTask(DownloadTaskConfig? config, out DownloadTask? task)
    {
        task = null;
        if (string.IsNullOrEmpty(config?.taskId))
        {
            Log.Error("download task is null or has invalid TaskId");
            return false;
        }
        // For a file that is already there the result is true with a null task, and no completion
        // event follows.
        if (!config.forceDownload && File.Exists(config.finalSavePath))
        {
            Log.Info($"file is already exist, no need download: {config.url.Split('?')[0]}");
            return true;
        }
        if (GetTask(config.taskId) is { Status: DownloadStatus.Pending or DownloadStatus.Downloading })
        {
            Log.Warning($"task is exist: {config.taskId}");
            return false;
        }
        // A known task is used again with its size, ETag and unfinished file, so it goes on where
        // it stopped; the values of the new config are then not taken over.
        task = GetTask(config.taskId) ?? new DownloadTask(config);
        // A failed task has used up its tries. Without the reset its next failure would be final
        // at once.
        if (task.Status == DownloadStatus.Error)
            task.RetryCount = 0;
        tasks[task.TaskId] = task;
        Queue(task);
        return true;
    }

    public void PauseDownload(string taskId)
    {
        if (TakeOut(taskId) is { } task)
            task.Status = DownloadStatus.Paused;
    }

    public void ResumeDownload(string taskId)
    {
        if (GetTask(taskId) is { Status: DownloadStatus.Paused } task)
            Queue(task);
    }

    /// <summary>
    /// The task stays in tasks and can be added again later. Only its own OnError hears of the
    /// cancelling, not OnTaskError.
    /// </summary>
    public void CancelDownload(string taskId)
    {
        if (TakeOut(taskId) is not { } task)
            return;
        task.Status = DownloadStatus.Cancelled;
        Tell(task.OnError, task, "download cancelled");
    }

    public DownloadTask? GetTask(string taskId) => tasks.GetValueOrDefault(taskId);

    public DownloadTask? GetActiveOrQueuedTask(string taskId) => active.Find(task => task.TaskId == taskId) ?? queue.Find(task => task.TaskId == taskId);

    public List<DownloadTask> GetAllTasks() => [.. tasks.Values];

    public List<DownloadTask> GetActiveAndQueuedTasks() => [.. active, .. queue.ToList()];

    /// <summary>
    /// The attempts are stopped but stay listed, so that a new download of the same file can still
    /// wait until the old one has let go of it.
    /// </summary>
    public void ClearAll()
    {
        foreach (var attempt in attempts.Values)
            attempt.Stop();
        active.Clear();
        queue.Clear();
        tasks.Clear();
    }

    /// <summary>
    /// Gathers the changes of a frame into one save and one Schedule in the next pass of OnUpdate.
    /// </summary>
    public void SetDirty() => isDirty = true;

    public void SaveDownloadState() => DownloadPersistenceManager.Save(tasks.Values);

    // Who is next

    void Queue(DownloadTask task)
    {
        task.Status = DownloadStatus.Pending;
        queue.Enqueue(task);
        SetDirty();
    }

    /// <summary>The task when it was waiting or running.</summary>
    DownloadTask? TakeOut(string taskId)
    {
        if (GetTask(taskId) is not { Status: DownloadStatus.Pending or DownloadStatus.Downloading } task)
            return null;
        // The task is in the queue or active, or in neither while its finished file is being
        // checked; both calls do nothing where it is missing.
        queue.Remove(task);
        Stop(task);
        SetDirty();
        return task;
    }

    /// <summary>
    /// Only asks the attempt to end. Its entry stays in attempts, because Begin hands it to the
    /// next attempt as the one to wait for.
    /// </summary>
    void Stop(DownloadTask task)
    {
        if (active.Remove(task))
            attempts[task.TaskId].Stop();
    }

    protected override void OnUpdate()
    {
        // Backwards, because Follow can take its task out of active. The check inside is for
        // callbacks that pause or cancel several tasks at once and shorten the list further.
        for (var i = active.Count - 1; i >= 0; i--)
        {
            if (i < active.Count)
                Follow(active[i], attempts[active[i].TaskId]);
        }
        if (!isDirty)
            return;
        // Cleared before Schedule, which sets it again when it puts tasks back into the queue.
        isDirty = false;
        SaveDownloadState();
        Schedule();
    }

    /// <summary>Only the most urgent run. Whoever is less urgent makes way and goes on later.</summary>
    void Schedule()
    {
        // Min would throw on an empty sequence.
        if (active.Count == 0 && queue.IsEmpty)
            return;
        // The smallest value is the most urgent. With two tasks of priority 2 running and one of
        // priority 1 waiting, top is 1: both are stopped and queued, and the third runs alone.
        // Free places aren't filled with less urgent tasks.
        var top = active.Concat(queue.IsEmpty ? [] : [queue.Peek()]).Min(static task => task.Priority);
        foreach (var task in active.Where(task => task.Priority > top).Reverse().ToArray())
        {
            Stop(task);
            Queue(task);
        }
        while (active.Count < maxConcurrentDownloads && !queue.IsEmpty && queue.Peek().Priority == top)
            Begin(queue.Dequeue());
    }

    void Begin(DownloadTask task)
    {
        (task.Status, task.StartTime, task.LastUpdateTime) = (DownloadStatus.Downloading, (float)Clock.RealTime, (float)Clock.RealTime);
        active.Add(task);
        // The former attempt for this file may still be writing, so the new one waits for its end
        // before it opens the file.
        attempts[task.TaskId] = new DownloadAttempt(task, attempts.GetValueOrDefault(task.TaskId));
    }

    // How it goes

    void Follow(DownloadTask task, DownloadAttempt attempt)
    {
        if (attempt.Received != task.DownloadedSize || attempt.Total != task.TotalSize)
        {
            task.UpdateProgress(attempt.Received, attempt.Total);
            Tell(OnTaskProgress, task);
        }
        // A progress callback may just have paused or cancelled the task, and then its end must
        // not be handled here.
        if (task.Status != DownloadStatus.Downloading)
            return;
        // Kept with the task, so that a later attempt can ask for the rest only if the file is
        // still the same.
        task.ETag = attempt.ETag;
        // A finished attempt is handled before the time is looked at. The timeout counts from the
        // start of the attempt, not from the last bytes.
        if (attempt.IsOver)
            End(task, attempt);
        else if (Clock.RealTime - task.StartTime > task.Timeout)
        {
            // Out of active first, since Fail may queue the task again.
            Stop(task);
            Fail(task, "download timeout", isTimeout: true);
        }
    }

    void End(DownloadTask task, DownloadAttempt attempt)
    {
        const int unsatisfiable = 416;
        attempts.Remove(task.TaskId);
        active.Remove(task);
        // The server has nothing from the requested byte on, as when 1000 of 1000 bytes are
        // already here and the rest is asked for. The unfinished file and its numbers are dropped,
        // so a retry starts at byte 0.
        if (attempt.Status == unsatisfiable)
        {
            Log.Warning($"Range Not Satisfiable (416), deleting temp file and retrying: {task.FileName}");
            DownloadPersistenceManager.Try("Delete temp file failed", Log.Error, () => File.Delete(task.TempSavePath));
            (task.DownloadedSize, task.TotalSize, task.ETag) = (0, 0, "");
        }
        if (attempt.Error.Length > 0)
            Fail(task, attempt.Error, isTimeout: false);
        else
            CompleteDownload(task);
    }

    void Fail(DownloadTask task, string error, bool isTimeout)
    {
        SetDirty();
        // MaxRetries counts all tries: with 3, the first and second failure queue the task again
        // and the third is final.
        if (++task.RetryCount < task.MaxRetries)
        {
            Log.Warning(isTimeout ? $"download timeout，ready retry ({task.RetryCount}/{task.MaxRetries})" : $"download fail，ready retry ({task.RetryCount}/{task.MaxRetries}): {error}");
            Queue(task);
            return;
        }
        task.Status = DownloadStatus.Error;
        Log.Error(isTimeout ? error : $"download fail: {error}");
        if (isTimeout)
        {
            Tell(OnTaskTimeout, task);
            Tell(task.OnTimeout, task);
            return;
        }
        Tell(OnTaskError, task, error);
        Tell(task.OnError, task, error);
    }

    /// <summary>A file stands in its place only when it is complete, and the right one. Summing up a large one takes a while, so that happens beside the frames.</summary>
    async void CompleteDownload(DownloadTask task)
    {
        var error = "";
        await Workers.Run(() =>
        {
            if (task.ExpectedMD5.Length > 0 && !FileIntegrityChecker.VerifyFileIntegrity(task.TempSavePath, task.ExpectedMD5))
            {
                error = "file check fail";
                // Going on with it would fail for ever.
                DownloadPersistenceManager.Try("Delete temp file failed", Log.Error, () => File.Delete(task.TempSavePath));
                // The value only ends the work; the outcome is read from error.
                return true;
            }
            return DownloadPersistenceManager.Try("file move fail", text => error = text, () =>
            {
                Directory.CreateDirectory(Path.GetDirectoryName(task.FinalSavePath)!);
                FinishedFile.Put(task.TempSavePath, task.FinalSavePath);
            });
        });
        if (IsDestroyed)
            return;
        if (error.Length > 0)
        {
            Log.Error(error == "file check fail" ? $"{error}: {task.FileName}" : error);
            // Whoever paused or cancelled it during the check gets no retry and no error event.
            if (task.Status == DownloadStatus.Downloading)
                Fail(task, error, isTimeout: false);
            return;
        }
        // Whoever has paused it meanwhile has it all the same.
        queue.Remove(task);
        task.Status = DownloadStatus.Completed;
        // Forgotten before the callbacks run, so one of them can add the same address as a new
        // task.
        tasks.Remove(task.TaskId);
        SetDirty();
        Tell(OnTaskCompleted, task, true);
        Tell(task.OnComplete, task, true);
    }

    static void Tell(Action<DownloadTask>? callbacks, DownloadTask task) => callbacks.RunEach(task, task.FileName);

    static void Tell<T>(Action<DownloadTask, T>? callbacks, DownloadTask task, T what)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
            Guard.Run(task.FileName, () => callback(task, what));
    }

    // The app rests or ends

    protected override void OnPaused(bool paused)
    {
        if (paused)
            SaveDownloadState();
    }

    protected override void OnQuit()
    {
        // A surplus manager knows no tasks and would overwrite the saved list with an empty one.
        if (instance.Value.Manager != this)
            return;
        SaveDownloadState();
        foreach (var attempt in attempts.Values)
            attempt.Stop();
    }

    sealed class StrongBox
    {
        public DownloadManager? Manager;
    }
}
