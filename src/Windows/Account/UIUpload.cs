using Vorna.Engine;

namespace Vorna;

/// <summary>Where a picture of one's own comes from. One that is dropped on the window does as well.</summary>
public sealed class UIUpload : MovePopup, IOpensWith<BaseS3Upload>
{
    [Bind] readonly Button Camera = null!;
    [Bind] readonly Button Photos = null!;

    BaseS3Upload upload = null!;

    protected override void InitComponent()
    {
        Bind(Camera, () =>
        {
            UIManager.Inst.MakeSpecifyToast("no_camera", ToastDelayType.MiddleDelay);
            OnPhotosDown();
        });
        Bind(Photos, OnPhotosDown);
    }

    /// <param name="arg">What becomes of the picture.</param>
    public void Display(BaseS3Upload arg) => upload = arg;

    protected override void RegisterEvents() => GivenFiles.Dropped.Add(OnDropped);

    protected override void RemoveEvents() => GivenFiles.Dropped.Remove(OnDropped);

    /// <summary>A picture that is being cut lies above, and the key is for that.</summary>
    public override bool GoBack() => Scene.FindComponent<ImageCropper>() != null || base.GoBack();

    void OnDropped(string path) => _ = upload.TakeAsync(path);

    void OnPhotosDown() => Utils.CheckExternalStorage(PermissionType.Read, MediaType.Image, new AuthTipData
    {
        Type = AuthTipType.EXTERNAL,
        OnPermissionGranted = () => _ = upload.PickAsync(),
        OnPermissionDenied = Utils.ToastToPhotoSetting,
    });
}
