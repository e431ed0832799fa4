using System.Globalization;
using Vorna.Engine;

namespace Vorna;

public static class OSUtils
{
    /// <summary>Computers don't ask each program for the microphone.</summary>
    public static bool CheckMicPermission() => true;

    public static bool IsMicropDenied() => false;

    /// <param name="finished">Runs when the system has its answer.</param>
    public static Task<bool> RequestMicPermission(Action finished)
    {
        finished();
        return Task.FromResult(true);
    }

    /// <summary>A computer has nothing to shake.</summary>
    public static void Vibrate()
    {
    }

    /// <summary>The player has agreed, now or at an earlier login. Where counting is on from the start, silence counts as agreement.</summary>
    public static bool IsPrivacyOK() =>
        PlayerPrefsUtil.GetBool(PPDefine.PrivacyToggle, GameData.DefaultPrivacyToggle && GameData.ElTrackSwitch) || PlayerData.HasLoginInfo;

    public static void AfterAgreePrivacy()
    {
    }

    /// <summary>Opens a page in the player's browser. Nothing but a web address is let through.</summary>
    public static void OpenURL(string url)
    {
        if (!Desktop.OpenPage(url))
            UIManager.Inst.ToastByID("no_browser", ToastDelayType.MiddleDelay, url);
    }

    /// <summary>Leads to the newest version. Without a page for it whoever runs the server knows where it is.</summary>
    public static void GotoStore()
    {
        if (DeploymentSettings.Current.StoreUrl is { Length: > 0 } page)
            OpenURL(page);
        else
            UIManager.Inst.ToastByID("ask_for_update", ToastDelayType.MiddleDelay);
    }

    public static string GetSimCountryCode() => PlayerPrefs.GetString(PPDefine.FAKE_SIM_COUNTRY);

    public static string GetCountryCode() => RegionInfo.CurrentRegion.TwoLetterISORegionName;

    public static void GetInstallValue(Action<string> answer)
    {
    }

    public static void InitShuzilmSDK()
    {
    }

    public static void InitTidefinSDK()
    {
    }

    public static void UpdateTidefinUserId(int id)
    {
    }
}
