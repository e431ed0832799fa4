using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A picture that goes with a message to the house.</summary>
public static class NativeCall
{
    /// <param name="asker">Once its window was closed, or opened for something else, nobody wants the picture any more.</param>
    /// <param name="callBack">Gets the picture and its path, when one was chosen.</param>
    public static void OpenPhoto(Component asker, Action<byte[], string> callBack) => Utils.CheckExternalStorage(PermissionType.Read, MediaType.Image, new AuthTipData
    {
        Type = AuthTipType.EXTERNAL,
        OnPermissionGranted = () => _ = PickAsync(asker.EndOfOpening(), callBack),
        OnPermissionDenied = Utils.ToastToPhotoSetting,
    });

    static async Task PickAsync(Func<bool> isOver, Action<byte[], string> callBack)
    {
        if (await PickedPictures.ChooseAsync() is not { } path || await PickedPictures.LoadAsync(path) is not { } picture)
            return;
        using (picture)
        using (var data = picture.Image.Encode(SKEncodedImageFormat.Jpeg, 85))
        {
            if (!isOver())
                callBack(data.ToArray(), path);
        }
    }

    public static void ShowToast(string msg) => UIManager.Inst.MakeSpecifyToast(msg);
}
