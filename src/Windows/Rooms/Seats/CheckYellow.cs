using SkiaSharp;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>While the player is seen on his seat, the house now and then gets a picture of it, and he knows that.</summary>
public sealed class CheckYellow : BaseBehaviour
{
    const int Quality = 80;

    [Bind] readonly SeatGroupView seats = null!;

    protected override void OnCreated()
    {
        Hear<bool>(EventEnum.OnMyMicVideoChange, OnMyMicVideoChange);
        Hear(RoomLogic.Inst.LogicData.roomLogined, _ => GoOn());
        GoOn();
    }

    /// <summary>He may have come back to a seat on which he is seen, before its screen was there or after it.</summary>
    void GoOn()
    {
        if (RoomMicLogic.Inst.LogicData.GetMyUserModel()?.GetMicVideo() == true && !IsScheduled(nameof(UploadCheckYellowTexture)))
            OnMyMicVideoChange(true);
    }

    void OnMyMicVideoChange(bool video)
    {
        CancelScheduled(nameof(UploadCheckYellowTexture));
        var interval = PlayerData.Inst.CheckYellowInterval;
        if (!video || interval <= 0)
            return;
        UIHelper.Toast("seat_is_checked");
        Every(interval, interval, UploadCheckYellowTexture, inTheDark: true);
    }

    /// <summary>He keeps his camera on when he changes his seat.</summary>
    void UploadCheckYellowTexture()
    {
        if (seats.GetMySeat() is not { CanBeSeen: true } playerVideo || RoomLogic.Inst.LogicData.userModel.Value is not { } me)
            return;
        using var picture = playerVideo.Picture();
        using var data = picture.Encode(SKEncodedImageFormat.Jpeg, Quality);
        UploadTextureS3Manager.Inst.Upload(new($"CheckTexture{TimeHelper.ServerSeconds}", RoomLogic.Inst.LogicData.roomId, playerVideo.Mic, me.GetUserId(), TimeHelper.ServerSeconds, data.ToArray()));
    }
}
