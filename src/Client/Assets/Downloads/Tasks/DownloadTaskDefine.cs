namespace Vorna;

/// <summary>The smaller, the sooner. The numbers are saved.</summary>
public enum DownloadPriority
{
    Critical = 0,
    High = 1,
    Medium = 2,
    Low = 3,
}

/// <summary>The numbers are saved.</summary>
public enum DownloadStatus
{
    Pending = 0,
    Downloading = 1,
    Paused = 2,
    Completed = 3,
    Error = 4,
    Cancelled = 5,
}

/// <summary>What a file is. It decides in which folder it is kept.</summary>
public enum DownloadResourceEnum
{
    None = 0,
    Txt = 1,
    AssetBundle = 2,
    Audio = 3,
    Video = 4,
    Pic = 5,
}

public static class DownloadTaskDefine
{
    /// <summary>Seconds that half a file is kept for.</summary>
    public const long TempCacheTime = 604_800;
}
