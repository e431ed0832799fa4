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
    string saveUrl = "";
    bool m_canclick = true;

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(imageBtn, PickPicture);
        Bind(delet, DropPicture);
    }

    /// <param name="arg">The number of the room.</param>
    public void Display(long? arg)
    {
        base.Display();
        toID = arg ?? 0;
        DropPicture();
        var room = RoomLogic.Inst.LogicData.webRoomInfo.Value;
        image.Show(room?.GetRoomImage());
        roomName.OptimizeName(room?.GetName() ?? "", LongestName, maxWidth: 680);
    }

    void PickPicture()
    {
        if (!m_canclick)
            return;
        m_canclick = false;
        NativeCall.OpenPhoto(ShowPicture, () => m_canclick = true);
    }

    void ShowPicture(byte[]? bytes, string path)
    {
        if (bytes == null || IsDestroyed)
            return;
        DropPicture();
        saveUrl = PictureDownloader.Inst.SaveImageBytes(bytes, path, ResEnum.Feedback);
        showImag.Sprite = Pictures.Decode(bytes) is { } picture ? new Sprite(picture) : null;
        ShowParts(true);
    }

    void DropPicture()
    {
        saveUrl = "";
        showImag.Sprite?.Texture.Dispose();
        showImag.Sprite = null;
        ShowParts(false);
        m_canclick = true;
    }

    void ShowParts(bool hasPicture)
    {
        showImag.Node.SetActive(hasPicture);
        delet.Node.SetActive(hasPicture);
        imageBtn.Node.SetActive(!hasPicture);
    }

    protected override async void Submit()
    {
        if (saveUrl.Length == 0)
        {
            Send(ReportType.Room, toID, "");
            return;
        }
        UIManager.Inst.ShowBigLoading(60, true, "ids_toast_loading", null);
        var request = new ReqS3UploadUrl { UploadType = (int)ReportType.Room + 1, FileName = Path.GetFileName(saveUrl) };
        if (await RoomApi.ReqS3UploadUrl(request).Async() is not { } place)
            Fail("ids_toast_noNetError");
        else if (!await S3Utils.S3Upload(saveUrl, place.UploadUrl))
            Fail("ids_toast_uploadFail");
        else
            Send(ReportType.Room, toID, place.FileKey);
    }
}
