namespace Vorna;

/// <summary>The picture of one's own. With a high royal level it can move.</summary>
public sealed class GameUpload : BaseS3Upload
{
    protected override ResEnum ResEnum => ResEnum.Heads;

    protected override bool IsHighDpi => true;

    public override async Task TakeAsync(string path)
    {
        if (!path.EndsWith(".gif", StringComparison.OrdinalIgnoreCase))
        {
            await base.TakeAsync(path);
            return;
        }
        if (!GIFProcessController.CanActiveGif)
        {
            UIManager.Inst.ToastByID("ids_toast_not_royal_can_not_upload", ToastDelayType.LongDelay);
            return;
        }
        if (await PickedPictures.LoadAsync(path) is { } first)
            Cut(first, true, (_, selection) => SendMoving(path, selection!));
    }

    async void SendMoving(string path, CropInfo selection)
    {
        var process = GIFProcessController.Inst;
        if (await process.StartDecodeGif(path, selection) is not { } sheet)
            return;
        process.StartUploadToS3();
        var stopped = process.Stopped;
        var keys = await Task.WhenAll(SendAsync(sheet.FirstFrame, stopped), SendAsync(sheet.Path, stopped));
        if (stopped.IsCancellationRequested)
            return;
        if (keys is [{ } still, { } moving])
        {
            process.StartUpdateHeadUrl();
            LoginHttpRequest.Inst.SetAccountAvatar(sheet.FirstFrame, still, sheet, moving);
        }
        else
            process.FinishProcess();
    }

    protected override void UpdateToServer(string localPath, string serverPath) => LoginHttpRequest.Inst.SetAccountAvatar(localPath, serverPath);
}
