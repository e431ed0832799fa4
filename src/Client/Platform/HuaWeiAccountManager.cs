/*
 * Offers no account name and answers a login with a toast.
 */
namespace Vorna;

public static class HuaWeiAccountManager
{
    public static string HuaweiAccountName => "";

    public static void Login() => UIManager.Inst.MakeSpecifyToast("ids_toast_signin_unavailable");
}
