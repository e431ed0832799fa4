using Vorna.Engine;

namespace Vorna;

/// <summary>Lies over the way into a feature whose assets are not here yet: a tap fetches them, and a bar shows how far they have come.</summary>
public sealed class PatchDownloaderWidget : BaseBehaviour
{
    [Bind] readonly Button btnCheck = null!;
    [Bind] readonly Node progress = null!;
    [Bind("progress/bar")] readonly Image bar = null!;
    [Bind] AssetBundleTag tag;

    protected override void OnCreated() => Bind(btnCheck, StartDownload);

    protected override void OnEnabled()
    {
        Hear<PatchDownloader, DownloadState>(EventEnum.AssetPatchDownloading, (downloader, _) => UpdateProgress(downloader));
        Hear<bool>(EventEnum.AssetPatchManifestDownload, _ => Check());
        Check();
    }

    /// <param name="tag">None for a feature that is whole.</param>
    public void CheckPatchIntegrality(AssetBundleTag tag)
    {
        this.tag = tag;
        Check();
    }

    void Check()
    {
        btnCheck.Node.SetActive(tag != AssetBundleTag.None && !AssetLoader.CheckPatchIntegrality(tag));
        ShowProgress(AssetLoader.GetPatchDownloader(tag));
    }

    void UpdateProgress(PatchDownloader downloader)
    {
        if (downloader.Tag != tag)
            return;
        if (downloader.IsDone)
            Check();
        else
            ShowProgress(downloader);
    }

    void ShowProgress(PatchDownloader? downloader)
    {
        progress.SetActive(downloader is { Files: > 0 });
        bar.FillAmount = downloader is { Files: > 0 } ? (float)downloader.Finished / downloader.Files : 0;
    }

    void StartDownload()
    {
        AssetLoader.StartDownloadPatch(tag);
        UIManager.Inst.ToastByID("ids_toast_feature_downloading");
    }
}
