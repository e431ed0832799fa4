/*
 * Follows the download of one feature's files and reports each step as an event. AssetLoader
 * registers the object, then hands Fetch the file list, or calls End if the list can't be had.
 * Each download ends in Count, and when finished and failed files add up to the total, Count calls
 * End, which takes the object out of AssetLoader's register.
 */
namespace Vorna;

public enum DownloadState
{
    start = 0,
    singleSuccess = 1,
    singleFail = 2,
    allSuccess = 3,
    fail = 4,
}

/// <summary>The files of a feature on their way.</summary>
public sealed class PatchDownloader(AssetBundleTag tag)
{
    /// <summary>
    /// Holds checksums, so two entries with the same checksum count as one file.
    /// </summary>
    readonly HashSet<string> files = [], finishFiles = [], failFiles = [];

    public AssetBundleTag Tag => tag;

    public int Files => files.Count;

    /// <summary>Those that were there before count too.</summary>
    public int Finished => finishFiles.Count;

    public string Error { get; private set; } = "";

    public bool IsDone { get; private set; }

    /// <summary>Fetches what is missing, each file with its checksum.</summary>
    internal void Fetch(List<AssetBundleHashInfo>? list)
    {
        if (list is not { Count: > 0 })
        {
            End("config is null");
            return;
        }
        // Collected before any download starts, so that files is complete when Count compares
        // totals; otherwise an early answer could end the whole too soon.
        var missing = new Dictionary<string, AssetBundleHashInfo>();
        foreach (var file in list)
        {
            files.Add(file.md5);
            if (File.Exists(AssetLoader.ConcatPatchSaveUrl(file.asset, file.md5)))
                finishFiles.Add(file.md5);
            else
                missing[file.md5] = file;
        }
        if (missing.Count > 0)
            Tell(DownloadState.start);
        foreach (var (md5, file) in missing)
        {
            // A file without a valid path counts as failed, or the total would never be reached.
            if (AssetLoader.ConcatPatchSaveUrl(file.asset, md5) is not { } path)
                Count(md5, failFiles, DownloadState.singleFail);
            else
                FileDownloader.Inst.StartDownload(GameDefine.AssetPatchRootUrl + Path.GetFileName(path), path,
                    _ => Count(md5, finishFiles, DownloadState.singleSuccess), _ => Count(md5, failFiles, DownloadState.singleFail), md5);
        }
        // With nothing to fetch, Count never runs, so the end is told here.
        if (missing.Count == 0)
            End();
    }

    void Count(string md5, HashSet<string> ended, DownloadState state)
    {
        ended.Add(md5);
        Tell(state);
        // Of three files, one there before, one fetched and one failed give 2 + 1 = 3, and End
        // gets "1 files download error!".
        if (finishFiles.Count + failFiles.Count == files.Count)
            End(failFiles.Count > 0 ? $"{failFiles.Count} files download error!" : "");
    }

    internal void End(string error = "")
    {
        (Error, IsDone) = (error, true);
        // Comes before the last event, so a listener that calls StartDownloadPatch again gets a
        // new download instead of this one.
        AssetLoader.Forget(this);
        if (error.Length == 0)
            AssetBundleLoader.Inst.ReadLists();
        Tell(error.Length == 0 ? DownloadState.allSuccess : DownloadState.fail);
    }

    void Tell(DownloadState state) => EventManager.Invoke(EventEnum.AssetPatchDownloading, this, state);
}
