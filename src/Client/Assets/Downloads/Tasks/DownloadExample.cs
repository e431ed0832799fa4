/*
 * Drives DownloadManager from a small screen with two buttons and a text. OnStarted subscribes to
 * the manager's events and adds three files of different priority; AddUrgent later adds a fourth.
 * The manager runs one priority at a time, so the files show up as running one after another, and
 * the urgent one pushes a less urgent one back into the queue.
 */
using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows developers how downloads make way for each other: three begin, then something urgent comes.</summary>
public sealed class DownloadExample : BaseBehaviour
{
    const float Urgent = 0.5f;

    /// <summary>Where the sample files lie.</summary>
    [Bind] readonly string host = "";

    [Bind] readonly Button pause = null!;
    [Bind] readonly Button resume = null!;
    [Bind] readonly Text lines = null!;

    static DownloadManager Downloads => DownloadManager.Instance;

    protected override void OnCreated()
    {
        // Only running tasks are paused. Waiting ones stay queued, so the manager starts the next
        // of them in a following update.
        pause.onClick.Add(static () => Downloads.GetAllTasks().Where(static task => task.Status == DownloadStatus.Downloading).ToList().ForEach(static task => Downloads.PauseDownload(task.TaskId)));
        // Can be called for every task, since ResumeDownload ignores those that aren't paused.
        resume.onClick.Add(static () => Downloads.GetAllTasks().ForEach(static task => Downloads.ResumeDownload(task.TaskId)));
    }

    protected override void OnStarted()
    {
        Downloads.OnTaskProgress += static task => Log.Info(string.Create(CultureInfo.InvariantCulture, $"下载进度: {task.FileName} - {task.Progress:P2}"));
        Downloads.OnTaskCompleted += static (task, _) => Log.Info($"下载完成: {task.FileName}");
        Downloads.OnTaskError += static (task, error) => Log.Error($"下载失败: {task.FileName} - {error}");
        Add("sample-1.mp4", DownloadPriority.Medium, DownloadResourceEnum.Video);
        Add("sample-2.mp4", DownloadPriority.High, DownloadResourceEnum.Video);
        Add("sample.txt", DownloadPriority.Low, DownloadResourceEnum.Txt);
        After(Urgent, AddUrgent);
    }

    void AddUrgent()
    {
        Log.Info("插入紧急下载任务");
        Add("sample-3.mp4", DownloadPriority.Critical, DownloadResourceEnum.Video);
    }

    void Add(string file, DownloadPriority priority, DownloadResourceEnum kind) => Downloads.AddDownloadTask(new DownloadTaskConfig($"{host}/{file}", priority, kind, false), out _);

    /// <summary>
    /// Rebuilt in each update, running tasks first. Finished and paused ones are in neither list
    /// and vanish from the text.
    /// </summary>
    protected override void OnUpdate() => lines.Content = string.Join('\n',
        Downloads.GetActiveAndQueuedTasks().Select(static task => string.Create(CultureInfo.InvariantCulture, $"{task.FileName} - {task.Status} - {task.Progress:P2}")));
}
