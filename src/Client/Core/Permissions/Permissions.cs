using Vorna.Engine;

namespace Vorna;

public enum Permission
{
    Denied = 0,
    Granted = 1,
    ShouldAsk = 2,
}

public enum PermissionType
{
    Read = 0,
    Write = 1,
}

public enum MediaType
{
    Image = 1,
    Video = 2,
    Audio = 4,
}

/// <summary>What the system lets the client use. A desktop asks by itself when a device is opened, so everything is granted.</summary>
public static class Permissions
{
    static readonly AppStatic<Func<AuthTipType, Permission>> check = new(static () => static _ => Permission.Granted);

    public static Func<AuthTipType, Permission> Check
    {
        get => check.Value;
        set => check.Value = value;
    }
}

// The checks before microphone, camera and files are used.
public static partial class Utils
{
    public static void CheckMicrophone(AuthTipData data)
    {
        switch (Permissions.Check(AuthTipType.MICRO))
        {
            case Permission.Granted:
                data.OnPermissionGranted?.Invoke();
                break;
            case Permission.Denied:
                data.OnPermissionDenied?.Invoke();
                break;
            default:
                ShowTip(data);
                break;
        }
    }

    public static void CheckCamera(AuthTipData data) => CheckMedia(AuthTipType.CAMERA, data);

    public static void CheckExternalStorage(PermissionType type, MediaType media, AuthTipData data)
    {
        CheckMedia(AuthTipType.EXTERNAL, data);
        if (Permissions.Check(AuthTipType.EXTERNAL) == Permission.ShouldAsk)
            data.FinalCallback?.Invoke();
    }

    static void CheckMedia(AuthTipType type, AuthTipData data)
    {
        var answer = Permissions.Check(type);
        if (answer == Permission.ShouldAsk)
        {
            ShowTip(data);
            return;
        }
        (answer == Permission.Granted ? data.OnPermissionGranted : data.OnPermissionDenied)?.Invoke();
        data.FinalCallback?.Invoke();
    }

    // Phones lead to the app's page in the settings; a desktop has none.

    public static void ToastToPhotoSetting()
    {
    }

    public static void ToastToCameraSetting()
    {
    }

    static void ShowTip(AuthTipData data) => UIManager.Inst.ShowUIForms(UIDataMgr.UIAuthTip.With(data), data.FinalCallback);
}
