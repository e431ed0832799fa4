namespace Vorna;

/// <summary>Hears what the system reports.</summary>
public sealed class AndroidCallReceive : Singleton<AndroidCallReceive>
{
    /// <summary>Somebody has shown that he is a person. The window that waits for it goes on.</summary>
    public static void GeetestRes(string result)
    {
        foreach (var window in (string[])[EventEnum.UILoginGeeResVerifyData, EventEnum.UIUIDeletCheckGeeResVerifyData, EventEnum.LinkToMobileGeeResVerifyData, EventEnum.LinkToMailGeeResVerifyData])
            EventManager.Invoke(window, result);
    }
}
