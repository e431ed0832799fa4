using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Takes pictures of a seat's camera to where the house can look at them, one after the other, under a key for this seat that is soon over.</summary>
public sealed class UploadTextureS3Manager : SingletonTemplate<UploadTextureS3Manager>
{
    readonly AWS_S3.Upload upload = new();
    readonly Queue<ReqData> queue = [];
    RespS3UploadInfo? config;
    bool isUploading;

    public bool IsIdle => !isUploading;

    public sealed record ReqData(string key, long room_id, int seat, long uid, long time, byte[] datas);

    public void Upload(ReqData? data)
    {
        if (data == null)
            return;
        queue.Enqueue(data);
        _ = Excute();
    }

    async Task Excute()
    {
        if (config == null || config.TokenExpireAt < TimeHelper.ServerSeconds)
            await RoomLogic.RequestS3UploadInfo(ReqS3UploadInfo.UploadType.UploadStreamScreen, Open);
        if (config is not { } place || isUploading || !queue.TryDequeue(out var picture) || picture.datas.Length == 0)
            return;
        isUploading = true;
        var isSent = false;
        try
        {
            isSent = await upload.UploadFile(picture.datas, picture.key, $"{place.UpScreenshotAddress}/");
        }
        catch (Exception x)
        {
            Log.Exception(x, "a picture of a seat");
        }
        isUploading = false;
        if (isSent)
            RoomLogic.TextureUpload(new ReqUpStreamImg
            {
                RoomId = picture.room_id,
                Seat = picture.seat,
                MicUserId = picture.uid,
                Ts = TimeHelper.ServerSeconds,
                Img = $"{place.UpScreenshotAddress}/{picture.key}",
            }, null);
        else
            // Whoever has changed his seat needs another key.
            config = null;
        if (queue.Count > 0)
            _ = Excute();
    }

    void Open(bool isOpen, RespS3UploadInfo? place)
    {
        if (!isOpen || place == null)
            return;
        config = place;
        upload.InitUpload(place.IdentityId, place.Region, place.Bucket, place.RoleArn, $"{PlayerData.Inst.id}", place.IdentityId, place.Token);
    }
}
