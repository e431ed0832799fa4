using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Vorna;

/// <summary>What somebody wants to have downloaded. One address is one task, whoever asks for it.</summary>
public sealed partial class DownloadTaskConfig
{
    static readonly (string Extension, string Folder)[] kinds =
        [("", "OtherFiles"), (".txt", "TextDocuments"), (".kestro3d", "AssetBundles"), (".mp3", "AudioFiles"), (".mp4", "VideoFiles"), (".png", "Pictures")];

    public string taskId, url, fileName, finalSavePath;
    public DownloadPriority priority;

    /// <summary>Attempts, the first included.</summary>
    public int maxRetries = 3;

    /// <summary>Seconds for one attempt.</summary>
    public float timeout = 30;

    /// <summary>Without one any content counts.</summary>
    public string expectedMD5 = "";

    /// <summary>Also when the file is there already.</summary>
    public bool forceDownload;

    public DownloadResourceEnum resourceType;

    public DownloadTaskConfig(string downloadUrl, DownloadPriority downloadPriority, DownloadResourceEnum resource, bool isForced)
    {
        (url, priority, resourceType, forceDownload) = (downloadUrl, downloadPriority, resource, isForced);
        taskId = downloadUrl.Length == 0 ? "" : Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(downloadUrl)));
        var (usual, folder) = kinds.ElementAtOrDefault((int)resource) is { Folder: not null } kind ? kind : kinds[0];
        var extension = Path.GetExtension(downloadUrl.Split('?')[0]).ToLowerInvariant();
        fileName = taskId + (Extension().IsMatch(extension) ? extension : usual);
        finalSavePath = Path.Combine(Device.PersistentDataPath, DownloadPersistenceManager.Folder, folder, fileName);
    }

    /// <summary>Nothing else of an address becomes part of a path.</summary>
    [GeneratedRegex(@"^\.[a-z0-9]{1,10}$")]
    private static partial Regex Extension();
}
