namespace Vorna;

public static class OSUtils
{
    public static void AfterAgreePrivacy()
    {
    }

    public static string GetSimCountryCode() => PlayerPrefs.GetString(PPDefine.FAKE_SIM_COUNTRY);
}
