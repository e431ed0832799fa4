using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Where a picture of one's own comes from. One that is dropped on the window does as well.</summary>
public sealed class UIUpload : PopupUIBase
{
    const float Below = -60;

    [Bind] readonly Button Camera = null!;
    [Bind] readonly Button Photos = null!;

    BaseS3Upload upload = null!;

    protected override void InitComponent()
    {
        Bind(Camera, static () => UIManager.Inst.MakeSpecifyToast("no_camera", ToastDelayType.MiddleDelay));
        Bind(Photos, OnPhotosDown);
    }

    /// <param name="arg">What becomes of the picture.</param>
    public override void Display(object? arg)
    {
        upload = arg as BaseS3Upload ?? new GameUpload();
        base.Display(arg);
    }

    /// <summary>The sheet comes up from below.</summary>
    protected override void DisPlayTween()
    {
        m_canvas.Alpha = 1;
        m_canvas.Interactable = true;
        m_panel.Scale = Vector2.One;
        m_panel.KillTweens();
        var place = m_panel.AnchoredPosition with { Y = Below };
        m_panel.AnchoredPosition = place with { Y = Below - m_panel.Size.Y };
        m_panel.MoveTo(place, WindowMotion.EnterTime).With(Eases.OutCubic).Then(OnDisPlayFinish);
    }

    protected override void RegisterEvents() => GivenFiles.Dropped.Add(OnDropped);

    protected override void RemoveEvents() => GivenFiles.Dropped.Remove(OnDropped);

    void OnDropped(string path) => _ = upload.TakeAsync(path);

    void OnPhotosDown() => Utils.CheckExternalStorage(PermissionType.Read, MediaType.Image, new AuthTipData
    {
        Type = AuthTipType.EXTERNAL,
        OnPermissionGranted = () => _ = upload.PickAsync(),
        OnPermissionDenied = Utils.ToastToPhotoSetting,
    });
}
