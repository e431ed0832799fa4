namespace Vorna;

public static class HuaWeiAccountManager
{
    public static string HuaweiAccountName => "";
}
