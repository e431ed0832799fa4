using System.Text;
using Vorna.Engine;

namespace Vorna;

// Features whose assets come when they are needed, and files that are newer on the server than in the package.
public static partial class AssetLoader
{
    static readonly AppStatic<Dictionary<AssetBundleTag, PatchDownloader>> downloaders = new(static () => []);

    /// <summary>Fetches the list anew; from then on loaders prefer patched files. Without support for patches nothing happens.</summary>
    public static void DownloadPatchManifest(Action<NewAssetBundleManifest>? success = null, Action? errorHandler = null)
    {
        if (GameConfigs.SupportPatch)
            FileDownloader.Inst.StartDownload(GameDefine.AssetPatchUrl, Path.Combine(PersistPathFolder.PatchFolder, GameDefine.patchManifest), Install, _ => Finish(null));

        void Install(byte[] text)
        {
            try
            {
                var manifest = Utils.JDeserializeObject<NewAssetBundleManifest>(Encoding.UTF8.GetString(text));
                manifest?.Init();
                Finish(manifest);
            }
            catch (Exception x) when (x is NullReferenceException or ArgumentException)
            {
                Log.Exception(x, GameDefine.patchManifest);
                Finish(null);
            }
        }

        void Finish(NewAssetBundleManifest? manifest)
        {
            if (manifest != null)
            {
                patchManifest = manifest;
                success?.Invoke(manifest);
            }
            else
            {
                errorHandler?.Invoke();
            }
            EventManager.Invoke(EventEnum.AssetPatchManifestDownload, manifest != null);
        }
    }

    // The files of a feature

    public static void GetPatchFiles(AssetBundleTag tag, Action<List<AssetBundleHashInfo>?> success, Action? errorHandler = null)
    {
        if (patchManifest != null)
            success(patchManifest.GetFiles(tag));
        else
            DownloadPatchManifest(manifest => success(manifest.GetFiles(tag)), errorHandler);
    }

    /// <summary>Whether a feature has all its files. Their names are their checksums.</summary>
    public static bool CheckPatchIntegrality(AssetBundleTag tag) =>
        !GameConfigs.SupportPatch || patchManifest != null && patchManifest.GetFiles(tag)?.TrueForAll(file => File.Exists(ConcatPatchSaveUrl(file.asset, file.md5))) != false;

    /// <summary>The download that runs, or a new one.</summary>
    public static PatchDownloader? StartDownloadPatch(AssetBundleTag tag)
    {
        if (!GameConfigs.SupportPatch || GetPatchDownloader(tag) != null)
            return GetPatchDownloader(tag);
        var downloader = downloaders.Value[tag] = new PatchDownloader(tag);
        GetPatchFiles(tag, downloader.Fetch, () => downloader.End("config download error"));
        return downloader;
    }

    public static PatchDownloader? GetPatchDownloader(AssetBundleTag tag) => downloaders.Value.GetValueOrDefault(tag);

    internal static void Forget(PatchDownloader downloader) => downloaders.Value.Remove(downloader.Tag);
}
