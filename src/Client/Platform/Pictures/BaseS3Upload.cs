using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What a picture is sent for.</summary>
public enum S3UploadType
{
    PhotoGraph = 1,
    Feedback = 2,
    Report = 3,
    LoginFeedback = 4,
}

/// <summary>The way of a picture from the player's disk: chosen or dropped, cut out, sent, and used for what it was chosen for.</summary>
public abstract class BaseS3Upload
{
    public const int Side = 128;

    protected virtual S3UploadType UploadType => S3UploadType.PhotoGraph;

    /// <summary>The folder in which the cut picture is kept.</summary>
    protected virtual ResEnum ResEnum => ResEnum.Pic;

    /// <summary>Twice as many points for what is shown large.</summary>
    protected virtual bool IsHighDpi => false;

    public async Task PickAsync()
    {
        if (await PickedPictures.ChooseAsync() is { } path)
            await TakeAsync(path);
    }

    public virtual async Task TakeAsync(string path)
    {
        if (await PickedPictures.LoadAsync(path) is { } picture)
            Cut(picture, false, (cut, _) => SendStill(cut));
    }

    /// <param name="done">Gets the path and what was cut out; "" when the player changed his mind.</param>
    protected void Cut(Texture picture, bool isMoving, Action<string, CropInfo?> done)
    {
        var side = IsHighDpi && !isMoving ? 2 * Side : Side;
        ImgHelper.CutImg(isMoving, picture, (path, selection) =>
        {
            if (path.Length > 0)
                done(path, selection);
        }, ResEnum, side, side);
    }

    async void SendStill(string path)
    {
        UIManager.Inst.ShowBigLoading(0, false, "ids_toast_moment", null);
        if (await SendAsync(path) is { } key)
            UpdateToServer(path, key);
        else
            UIManager.Inst.HideBigLoading();
    }

    /// <summary>The key under which the server knows the file now; null, and a word to the player, when it could not be sent. Who has stopped it himself knows that.</summary>
    protected async Task<string?> SendAsync(string path, CancellationToken stopped = default)
    {
        var place = await GetFilePresignedUrl(Path.GetFileName(path));
        if (place is { presignedUrl: { } url, fileKey: { } key } && await S3Utils.S3Upload(path, url, stopped))
            return key;
        if (!stopped.IsCancellationRequested)
            UIManager.Inst.ToastByID("ids_toast_uploadFail", ToastDelayType.LongDelay);
        return null;
    }

    /// <summary>Where the file can be put, and its key there.</summary>
    protected virtual Task<FilePresignedUrlModel?> GetFilePresignedUrl(string fileName) =>
        VornaSwaggerApi.GetFilePresignedUrl(new FilePresignedUrlParamModel { type = (int)UploadType, fileName = fileName, deviceId = GameData.Inst.m_deviceId }).Async();

    protected abstract void UpdateToServer(string localPath, string serverPath);
}
