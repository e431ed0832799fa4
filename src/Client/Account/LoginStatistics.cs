namespace Vorna;

/// <summary>Counts how logins end, by their method.</summary>
static class LoginStatistics
{
    public static void ReportResult(LoginType type, LoginDetailEnum detail)
    {
        var (name, eventId) = (type, detail) switch
        {
            (LoginType.GUEST, _) => ("tourists_login_result", "3000075"),
            (LoginType.MOBILE, LoginDetailEnum.MobileRegist or LoginDetailEnum.MobileLogin) => ("mb_login_result", "3000071"),
            (LoginType.MOBILE, LoginDetailEnum.MobileForgetPwd) => ("mb_forget_result", "3000072"),
            (LoginType.FACEBOOK, _) => ("fb_login_result", "3000070"),
            (LoginType.APPLE, _) => ("ios_login_result", "3000074"),
            (LoginType.HUAWEI, _) => ("hw_login_result", "3000073"),
            _ => ("", ""),
        };
        if (name.Length > 0)
            TrackEventManager.TagNoLoginExpoImmediately(eventId, "login_reg", "login_reg", ["popup_name", name, name, "1"]);
    }
}
