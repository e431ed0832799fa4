using System.Globalization;
using Vorna.Engine;

namespace Vorna;

public static class OSUtils
{
    /// <summary>
    /// Many computers ask nobody before a program listens. So the microphone stays closed until the player has switched it on himself for the first time.
    /// </summary>
    public static bool CheckMicPermission() => PlayerPrefs.GetInt(PPDefine.MicrophoneAllowed, 0) != 0;

    /// <summary>The player switches his microphone on.</summary>
    /// <param name="finished">Runs when the system has its answer.</param>
    public static Task<bool> RequestMicPermission(Action? finished = null)
    {
        PlayerPrefs.SetInt(PPDefine.MicrophoneAllowed, 1);
        finished?.Invoke();
        return Task.FromResult(true);
    }

    /// <summary>A computer has nothing to shake; its window asks for a look when the player is elsewhere.</summary>
    public static void Vibrate() => GameWindow.AskForLook();

    /// <summary>The player has agreed, now or at an earlier login. Where counting is on from the start, silence counts as agreement.</summary>
    public static bool IsPrivacyOK() =>
        PlayerPrefsUtil.GetBool(PPDefine.PrivacyToggle, GameData.DefaultPrivacyToggle && GameData.ElTrackSwitch) || PlayerData.HasLoginInfo;

    public static void AfterAgreePrivacy() => InitTidefinSDK();

    /// <summary>Opens a page in the player's browser. Nothing but a web address is let through.</summary>
    public static void OpenURL(string url)
    {
        if (!Desktop.OpenPage(url))
            UIManager.Inst.ToastByID("no_browser", ToastDelayType.MiddleDelay, url);
    }

    /// <summary>The page on which the game can be had and rated. A version without one says so.</summary>
    /// <param name="missing">What the player reads then.</param>
    public static void GotoStore(string missing = "ask_for_update")
    {
        if (DeploymentSettings.Current.StoreUrl is { Length: > 0 } page)
            OpenURL(page);
        else
            UIManager.Inst.ToastByID(missing, ToastDelayType.MiddleDelay);
    }

    /// <summary>A desktop has no store that takes stars by itself: its page opens, and a version without one has nothing more to ask.</summary>
    /// <returns>Whether nothing went wrong.</returns>
    public static bool AskForReview() => DeploymentSettings.Current.StoreUrl is not { Length: > 0 } page || Desktop.OpenPage(page);

    /// <summary>The page on which an account can be deleted outside the game.</summary>
    public static void JumpToOfficialDeleteAccount() =>
        OpenURL($"{DeploymentSettings.Current.PageUrl}/accountDel/index.html?lang={LanguageManager.Inst.LangID}");

    // What can be told to friends. It is copied, for the player to paste where they are.

    public static void Share(string text, string? imagePath = null, Action<bool>? callback = null)
    {
        var isShared = SystemBridgeManager.Inst.BridgeCtrl.Share(text, imagePath);
        UIManager.Inst.MakeSpecifyToast(isShared ? "copied_to_share" : "sharefailed");
        callback?.Invoke(isShared);
    }

    // The network test

    public static void SendPing(string address) => SystemBridgeManager.Inst.BridgeCtrl.SendPing(address);

    public static void SendTraceRoute() => SystemBridgeManager.Inst.BridgeCtrl.SendTraceRoute();

    public static string GetSimCountryCode() => PlayerPrefs.GetString(PPDefine.FAKE_SIM_COUNTRY);

    public static string GetCountryCode() => RegionInfo.CurrentRegion.TwoLetterISORegionName.Replace("HK", "CN");

    public static void GetInstallValue(Action<string> answer)
    {
    }

    // Services that recognise a device. Only phones have them, so the requests go without their numbers

    public static void InitShuzilmSDK()
    {
        if (GameData.Inst.ClientConfig.Value is { shuMeng: true })
            SystemBridgeManager.Inst.BridgeCtrl.Ask("InitShuzilm");
    }

    public static void InitTidefinSDK()
    {
        if (IsPrivacyOK() && GameData.Inst.ClientConfig.Value is { tidefinSwitch: true })
            SystemBridgeManager.Inst.BridgeCtrl.Ask("InitTidefinSDK");
    }

    public static void UpdateTidefinUserId(int id)
    {
        if (id != 0 && GameData.Inst.ClientConfig.Value is { tidefinSwitch: true })
            SystemBridgeManager.Inst.BridgeCtrl.Ask("setTidefinSDKUniqueId");
    }
}
