using Vorna.Engine;

namespace Vorna;

/// <summary>Somebody signs in to an account that waits to be deleted: he can have it back as it was.</summary>
public sealed class UIActivityAcc : PopupUIBase
{
    [Bind] readonly Text tips = null!;
    [Bind] readonly Button Activity = null!;

    protected override void InitComponent() => Bind(Activity, PlazaHttpRequest.Inst.SendResumeAccount);

    protected override void UpdateInfo() =>
        tips.Content = string.Join('\n', Enumerable.Range(1, 3).Select(static part => LocalizationManager.GetLocalizationData($"activityacc{part}")));

    protected override void RegisterEvents() => Hear(ActivityAccOp.ACTIVITYSUCCESE, LogInAgain);

    /// <summary>The same way in once more, now that the account is open again.</summary>
    static void LogInAgain()
    {
        switch (GameMain.m_inst.LoginType)
        {
            case LoginType.GUEST:
                LoginHttpRequest.Inst.StartGuestLogin();
                break;
            case LoginType.MOBILE:
                LoginHttpRequest.Inst.MBLogin(HallData.Inst.m_phoneNumber, HallData.Inst.m_phonePass, null);
                break;
            case LoginType.FACEBOOK:
                LoginHttpRequest.Inst.StartFbLogin(null);
                break;
            case LoginType.HUAWEI:
                HuaWeiAccountManager.Login();
                break;
        }
    }

    protected override void OnCloseBtnDown()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UILogin))
            UIManager.Inst.DestoryUIForms(UIDataMgr.UILogin);
        var player = PlayerData.Inst;
        // Where nobody is logged in, the account that stays closed would speak for whoever signs up next.
        if (player.lasttoken.Length > 0 || player.id == 0)
        {
            player.UpdateToken(player.lasttoken);
            player.lasttoken = "";
        }
        DestroyUIForm();
        UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
        UIDataMgr.UIStart.Tell(StartOP.SHOW_GUEST);
        UIManager.Inst.HideBigLoading();
    }
}
