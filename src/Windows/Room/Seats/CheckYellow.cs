using SkiaSharp;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>While the player is seen on his seat, the house now and then gets a picture of it, and he knows that.</summary>
public sealed class CheckYellow : BaseBehaviour
{
    const int Quality = 80;

    [Bind] readonly SeatGroupView seats = null!;

    SeatPlayer? playerVideo;

    protected override void OnCreated() => Hear<bool>(EventEnum.OnMyMicVideoChange, OnMyMicVideoChange);

    void OnMyMicVideoChange(bool video)
    {
        CancelScheduled(nameof(UploadCheckYellowTexture));
        playerVideo = null;
        var interval = PlayerData.Inst.CheckYellowInterval;
        if (!video || interval <= 0)
            return;
        playerVideo = seats.GetMySeat();
        UIHelper.Toast("seat_is_checked");
        Every(interval, interval, UploadCheckYellowTexture);
    }

    void UploadCheckYellowTexture()
    {
        if (playerVideo is not { CanBeSeen: true } seat || RoomLogic.Inst.LogicData.userModel.Value is not { } me)
            return;
        using var picture = seat.Picture();
        using var data = picture.Encode(SKEncodedImageFormat.Jpeg, Quality);
        UploadTextureS3Manager.Inst.Upload(new($"CheckTexture{TimeHelper.ServerSeconds}", RoomLogic.Inst.LogicData.roomId, seat.Mic, me.GetUserId(), TimeHelper.ServerSeconds, data.ToArray()));
    }
}
