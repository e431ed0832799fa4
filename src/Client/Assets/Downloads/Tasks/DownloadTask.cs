using System.Text.Json.Serialization;
using Vorna.Engine;

namespace Vorna;

/// <summary>One file on its way. The members that are saved keep their names.</summary>
public sealed class DownloadTask : IComparable<DownloadTask>
{
    public string TaskId = "", Url = "", FileName = "", FinalSavePath = "";
    public bool ForceDownload;
    public DownloadPriority Priority;
    public DownloadStatus Status;

    /// <summary>Below 1 as long as it isn't known.</summary>
    public long TotalSize;

    public long DownloadedSize;
    public int MaxRetries = 3;
    public float Timeout = 30;
    public string ExpectedMD5 = "";

    /// <summary>The server's name for the content of which a part is here. What comes later has to be of the same.</summary>
    public string ETag = "";

    /// <summary>When it was asked for, in seconds of the server.</summary>
    public long LastModified;

    public float StartTime, LastUpdateTime;

    [JsonIgnore]
    public string TempSavePath { get; private set; } = "";

    /// <summary>Attempts that have failed.</summary>
    [JsonIgnore]
    public int RetryCount;

    [JsonIgnore]
    public Action<DownloadTask>? OnProgress, OnTimeout;

    [JsonIgnore]
    public Action<DownloadTask, bool>? OnComplete;

    [JsonIgnore]
    public Action<DownloadTask, string>? OnError;

    [JsonConstructor]
    public DownloadTask()
    {
    }

    public DownloadTask(DownloadTaskConfig config)
    {
        (TaskId, Url, FileName, FinalSavePath) = (config.taskId, config.url, config.fileName, config.finalSavePath);
        (Priority, MaxRetries, Timeout, ExpectedMD5, ForceDownload) = (config.priority, config.maxRetries, config.timeout, config.expectedMD5, config.forceDownload);
        LastModified = TimeHelper.ServerSeconds;
        FindTempSavePath();
    }

    /// <summary>Where the unfinished file lies. Its place is worked out anew after each start.</summary>
    public void FindTempSavePath() => TempSavePath = Path.Combine(DownloadPersistenceManager.TempFolder, $"{TaskId}.tmp");

    [JsonIgnore]
    public float Progress => TotalSize < 1 ? 0 : (float)DownloadedSize / TotalSize;

    public void UpdateProgress(long downloaded, long total)
    {
        (DownloadedSize, TotalSize, LastUpdateTime) = (downloaded, total, (float)Clock.RealTime);
        OnProgress.RunEach(this, FileName);
    }

    public int CompareTo(DownloadTask? other) =>
        other == null ? -1 : Priority != other.Priority ? Priority.CompareTo(other.Priority) : LastModified.CompareTo(other.LastModified);
}
