using Vorna;
using VornaSwagger;
using Web;

namespace ChatRoom;

/// <summary>A picture for the own room.</summary>
public sealed class RoomUpload : BaseS3Upload
{
    protected override ResEnum ResEnum => ResEnum.RoomPic;

    protected override bool IsHighDpi => true;

    protected override async Task<FilePresignedUrlModel?> GetFilePresignedUrl(string fileName) =>
        await RoomApi.ReqS3UploadUrl(new ReqS3UploadUrl { UploadType = (int)UploadType, FileName = fileName }).Async() is { } place
            ? new FilePresignedUrlModel { presignedUrl = place.UploadUrl, fileKey = place.FileKey } : null;

    protected override void UpdateToServer(string localPath, string serverPath)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIUpload);
        CRPlazaLogic.RequestUpdateRoomPic(serverPath, localPath, OnEdit);
    }

    static void OnEdit(bool success, RespUpdateRoomSetting? res, int code)
    {
        const int notAllowed = 10013;
        UIManager.Inst.HideBigLoading();
        if (success)
            UIHelper.Toast("savesuccess");
        else if (res is { BanType: not 0 })
            UIHelper.ToastStr(EditBan.Tell("cr_ban_photo_edit", res));
        else
            UIHelper.Toast(code == notAllowed ? "room_setting_error2" : "room_setting_error");
    }
}

/// <summary>Somebody may not change his room for a while.</summary>
public static class EditBan
{
    public static string Tell(string key, RespUpdateRoomSetting ban) => TextFormat.Fill(LocalizationManager.GetLocalizationToastData(key), ban.Reason,
        TimeHelper.OwnDateTime(ban.ExpireAt, "dd/MM/yyyy HH:mm"));
}
