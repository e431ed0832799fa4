using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Reports the room in which the player is, with a picture if he has one.</summary>
public sealed class UIReportRoom : RoomReportWindow, IOpensWith<long?>
{
    const int LongestName = 20;

    [Bind] readonly RoomPicture image = null!;
    [Bind] readonly EmojiText.EmojiText roomName = null!;
    [Bind("photo")] readonly Button imageBtn = null!;
    [Bind("showimg")] readonly Image showImag = null!;
    [Bind("Delet")] readonly Button delet = null!;

    long toID;
    ReportPicture picture = null!;

    protected override void InitComponent()
    {
        base.InitComponent();
        picture = new ReportPicture(imageBtn, showImag, delet);
    }

    protected override void RegisterEvents() => Hear(RoomLogic.Inst.LogicData.webRoomInfo, ShowRoom);

    /// <param name="arg">The number of the room.</param>
    public void Display(long? arg)
    {
        toID = arg ?? 0;
        picture.Clear();
        ShowRoom(RoomLogic.Inst.LogicData.webRoomInfo.Value);
    }

    void ShowRoom(ClientWebRoomInfo? room)
    {
        image.Show(room?.GetRoomImage());
        roomName.OptimizeName(room?.GetName() ?? "", LongestName, maxWidth: 680);
    }

    protected override async void Submit()
    {
        if (picture.Path.Length == 0)
        {
            Send(ReportType.Room, toID, "");
            return;
        }
        UIManager.Inst.ShowBigLoading(60, des: "ids_toast_moment");
        var request = new ReqS3UploadUrl { UploadType = (int)ReportType.Room + 1, FileName = Path.GetFileName(picture.Path) };
        if (await RoomApi.ReqS3UploadUrl(request).Async() is not { } place)
            Fail("ids_toast_noNetError");
        else if (!await S3Utils.S3Upload(picture.Path, place.UploadUrl))
            Fail("ids_toast_uploadFail");
        else
            Send(ReportType.Room, toID, place.FileKey);
    }
}
