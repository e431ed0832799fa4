/*
 * Builds the addresses of legal pages and share links from the current deployment's settings,
 * reading them anew at each access.
 */
using System.Globalization;

namespace Vorna;

/// <summary>Pages that windows and invitations lead to.</summary>
public static class WebUrl
{
    public static string OfficeLink => DeploymentSettings.Current.PageUrl;

    /// <summary>
    /// The same document as EN_Policy, opened at its terms section by the fragment.
    /// </summary>
    public static string EN_Terms => OfficeLink + "/term/EN/TermOfService.html#TermsOfService";

    public static string EN_Policy => OfficeLink + "/term/EN/TermOfService.html";

    /// <summary>Takes the language and a time stamp.</summary>
    public static string PrivacyUpdate => RuleDefine.ConcatH5Url("PrivacyUpdateRule.html?lang={0}&timestamp={1}");
}

public static class ShareDefine
{
    /// <summary>
    /// The invariant culture keeps the link independent of the device's language.
    /// </summary>
    public static string DefaultShareLink => string.Create(CultureInfo.InvariantCulture, $"{HttpHead.ShareUrl}?userid={PlayerData.Inst.m_prettyID}");

    public static string OfficeShareLink => WebUrl.OfficeLink;
}
