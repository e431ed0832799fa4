using SkiaSharp;

namespace Vorna;

/// <summary>A picture that goes with a message to the house.</summary>
public static class NativeCall
{
    /// <param name="callBack">Gets the picture and its path; nothing and "" when none was chosen.</param>
    /// <param name="finalCallback">Runs once the question has been asked, whatever the answer.</param>
    public static void OpenPhoto(Action<byte[]?, string> callBack, Action? finalCallback = null) => Utils.CheckExternalStorage(PermissionType.Read, MediaType.Image, new AuthTipData
    {
        Type = AuthTipType.EXTERNAL,
        OnPermissionGranted = () => _ = PickAsync(callBack),
        OnPermissionDenied = Utils.ToastToPhotoSetting,
        FinalCallback = finalCallback,
    });

    static async Task PickAsync(Action<byte[]?, string> callBack)
    {
        if (await PickedPictures.ChooseAsync() is not { } path || await PickedPictures.LoadAsync(path) is not { } picture)
        {
            callBack(null, "");
            return;
        }
        using (picture)
        using (var data = picture.Image.Encode(SKEncodedImageFormat.Jpeg, 85))
            callBack(data.ToArray(), path);
    }

    public static void ShowToast(string msg) => UIManager.Inst.MakeSpecifyToast(msg);
}
