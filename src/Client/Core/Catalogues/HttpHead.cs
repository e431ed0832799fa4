namespace Vorna;

/// <summary>The hosts of the web services and pages, as they are deployed.</summary>
public static class HttpHead
{
    public static string ClogUrl => DeploymentSettings.Current.LogUrl;

    public static string MailUrl => DeploymentSettings.Current.MailUrl;

    public static string AccountUrl => DeploymentSettings.Current.AccountUrl;

    public static string PayUrl => DeploymentSettings.Current.PayUrl;

    public static string PayBackupUrl => DeploymentSettings.Current.PayBackupUrl;

    public static string ActivityUrl => DeploymentSettings.Current.ActivityUrl;

    public static string CountryUrl => DeploymentSettings.Current.FileUrl + "/Skin/H5/pelmar/countryInfo/hotcountryinfo.txt";

    public static string ShareUrl => Page + (GameConfigs.IsProductEnv ? "/share/" : "/front/share/");

    public static string PrivilegeUrl => Page + "/front/Privilege1260/";

    public static string RelationPrivilegeUrl => Page + "/front/PrivilegeIntimacy/";

    public static string RoyalPrivilegeUrl => Page + "/front/PrivilegeRoyal/";

    public static string MemberClubUrl => RuleDefine.ConcatH5Url(RuleDefine.MemberClubRule);

    static string Page => DeploymentSettings.Current.PageUrl;
}
