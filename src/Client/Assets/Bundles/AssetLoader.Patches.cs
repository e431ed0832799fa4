using System.Text;
using Vorna.Engine;

namespace Vorna;

// The list of files that are newer on the server than in the package.
public static partial class AssetLoader
{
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
}
