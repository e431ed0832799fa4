using System.Globalization;

namespace Vorna;

// The version in its forms, and the privacy agreement.
public sealed partial class GameData
{
    string? shownVersion;
    string? userAgent;

    public string Version = "";

    /// <summary>Without a last part that is 0.</summary>
    public string GetShowVersion()
    {
        if (!string.IsNullOrEmpty(shownVersion))
            return shownVersion;
        var version = GameConfigs.InsideVersion;
        return shownVersion = version.Split('.') is [.. { Length: 3 } first, "0"] ? string.Join('.', first) : version;
    }

    /// <summary>All four parts as the digits of one number; 0 when the version has another form.</summary>
    public int IntVersion => GameConfigs.InsideVersion.Split('.') is { Length: 3 or 4 } parts
        && int.TryParse(string.Concat(parts) + (parts.Length == 3 ? "0" : ""), CultureInfo.InvariantCulture, out var number) ? number : 0;

    public string GetUserAgent() => userAgent ??= $"Vorna Pelmar {GetShowVersion()} (Build {GameDefine.buildVersion}) {Device.OperatingSystem}";

    /// <summary>The line with version and build that the start screen shows.</summary>
    public string GetBuildVersion()
    {
        var text = GetShowVersion().Length > 0 ? $"{LocalizationManager.GetLocalizationData("version")}:{GetShowVersion()} " : "";
        if (GameDefine.buildVersion.Length == 0)
            return text;
        var build = LocalizationManager.GetLocalizationData(Channel == DownloadChannel.HUAWEI ? "buildhw" : "build");
        return $"{text}{build}:{GameDefine.buildVersion}";
    }

    // The privacy agreement: which version of it the player has seen, and whether he agrees

    public string CurrentPrivateVersion
    {
        get => PlayerPrefs.GetString(PPDefine.PrivateVersion);
        set => PlayerPrefs.SetString(PPDefine.PrivateVersion, value);
    }

    public void UpdateClientConfig(VornaSwagger.ClientConfig clientConfig)
    {
        ClientConfig.Value = clientConfig;
        var version = clientConfig.privacyVersion;
        if (string.IsNullOrEmpty(version))
            return;
        if (CurrentPrivateVersion.Length == 0)
            CurrentPrivateVersion = version;
        else if (CurrentPrivateVersion != version)
            DisAgreePrivate();
    }

    public void AgreePrivacy()
    {
        CurrentPrivateVersion = ClientConfig.Value?.privacyVersion ?? "";
        PlayerPrefsUtil.SetBool(PPDefine.PrivacyToggle, true);
        OSUtils.AfterAgreePrivacy();
    }

    public void DisAgreePrivate() => PlayerPrefsUtil.SetBool(PPDefine.PrivacyToggle, false);

    /// <summary>Asks again when the agreement has changed since the player saw it.</summary>
    public void CheckPrivateVersion()
    {
        var version = ClientConfig.Value?.privacyVersion;
        if (string.IsNullOrEmpty(version) || CurrentPrivateVersion.Length == 0 || CurrentPrivateVersion == version)
            return;
        DisAgreePrivate();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreementAuto);
        TrackEventManager.TagExpo("3000088", "oldp_policy_pop", "privacy_policy");
    }
}
