namespace Vorna;

/// <summary>Hears what the kits of the system answer.</summary>
public sealed class SDKCallback : Singleton<SDKCallback>
{
    public void RequestCameraPermissionRes(string answer)
    {
        if (answer == "success")
            EventManager.Invoke(EventEnum.RequestCameraSuccess);
    }
}
