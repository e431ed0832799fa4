using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The ways to sign in. Within the game the same window links the guest's account to a lasting one.</summary>
public sealed class UIFacebookLogin : PopupUIBase, IOpensWith<string?>
{
    [Bind("Btns/Fb")] readonly Button fb = null!;
    [Bind("Btns/Huawei")] readonly Button huawei = null!;
    [Bind("Btns/Apple")] readonly Button apple = null!;
    [Bind("Btns/Mb")] readonly Button mb = null!;
    [Bind("Btns/Guest")] readonly Button guest = null!;
    [Bind("Btns/Guest/Text")] readonly Text guestText = null!;
    [Bind("Btns/Fb/Text")] readonly Text fbText = null!;
    [Bind("Btns/Huawei/Text")] readonly Text huaweiText = null!;
    [Bind("Btns/Apple/Text")] readonly Text appleText = null!;
    [Bind("Btns/Mb/Text")] readonly Text mbText = null!;
    [Bind("Tog")] readonly Toggle agreement = null!;
    [Bind("Tip")] readonly Text tip = null!;
    [Bind("plate/Text")] readonly Text title = null!;

    static bool IsLogin => UIManager.Inst.ExistUI(UIDataMgr.UIStart);

    protected override void InitComponent()
    {
        Bind(fb, FacebookLogin);
        Bind(huawei, HuaweiLogin);
        Bind(mb, OnMobileDown);
        Bind(apple, OnAppleDown);
        Bind(guest, OnGuestDown);
        Bind(agreement, OnValueChanged);
    }

    protected override void RegisterEvents() =>
        Hear<SmsWhiteListResultModel?>(VornaSwaggerProtocal.CheckSmsWhiteList, reply => mb.Node.SetActive(reply is { isShow: true }));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        var settings = DeploymentSettings.Current;
        var isHuawei = GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI;
        apple.Node.SetActive(settings.HasSignIn("apple") && KestroHelper.IsShowSignWithApple());
        huawei.Node.SetActive(isHuawei && settings.HasSignIn("huawei"));
        fb.Node.SetActive(!isHuawei && settings.HasSignIn("facebook"));
        mb.Node.SetActive(GameData.Inst.CanLoginByMobile);
        TrackEventManager.TagExpo("3000087", "tourists_policy_pop", "privacy_policy");
    }

    /// <param name="why">The id of a text that says why the player is asked.</param>
    public void Display(string? why)
    {
        var isLogin = IsLogin;
        var onHuawei = GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI ? "huawei" : "";
        tip.Key = !string.IsNullOrEmpty(why) ? why : (isLogin ? "loginaccount" : "bindaccount") + onHuawei;
        fbText.Key = isLogin ? "loginwithfb1" : "bingfb";
        appleText.Key = isLogin ? "loginwithapple1" : "bingapple";
        huaweiText.Key = isLogin ? "loginwithhuawei1" : "binghuawei";
        mbText.Key = isLogin ? "loginwithmobile1" : "bingmb";
        guestText.Key = isLogin ? "play_as_guest" : "not_now";
        title.Key = isLogin ? "login" : "bind_account";
        agreement.SetWithoutEvent(PlayerPrefsUtil.GetBool(PPDefine.PrivacyToggle, GameData.DefaultPrivacyToggle));
        GameData.Inst.RequestCheckSmsWhiteList();
    }

    static void OnValueChanged(bool agrees)
    {
        if (agrees)
        {
            GameData.Inst.AgreePrivacy();
            TrackEventManager.TagClick("privacy_policy", "tourists_policy_click", "100571");
        }
        else
        {
            GameData.Inst.DisAgreePrivate();
        }
        UIDataMgr.UIStart.Tell(StartOP.PRIVACEUPDATE);
    }

    // The ways in

    bool Begin(LoginType type, NewPlayerLoginStep step)
    {
        if (!agreement.IsOn)
        {
            UIManager.Inst.MakeSpecifyToast("ids_toast_agreement");
            return false;
        }
        GameMain.m_inst.LoginType = type;
        PlazaHttpRequest.Inst.SendNewPlayerLoginStep(LoginStatisticType.loginReport, step);
        return true;
    }

    static void Count(string name, string id, string registerName, string registerId)
    {
        if (name.Length > 0)
            TrackEventManager.TagNoLoginClickImmediately("login", name, id);
        TrackEventManager.TagNoLoginClickImmediately("login_reg", registerName, registerId);
    }

    void FacebookLogin()
    {
        if (!Begin(LoginType.FACEBOOK, NewPlayerLoginStep.FBLoginStart))
            return;
        FaceBookUtils.Inst.Login(["public_profile", "user_friends"]);
        Count("login_facebook_click", "100527", "fb_login_click", "100557");
    }

    void HuaweiLogin()
    {
        if (!Begin(LoginType.HUAWEI, NewPlayerLoginStep.HuaweiLoginStart))
            return;
        HuaWeiAccountManager.Login();
        Count("login_huaweicount_click", "100528", "hw_login_click", "100566");
    }

    void OnMobileDown()
    {
        if (!Begin(LoginType.MOBILE, NewPlayerLoginStep.MobileLoginStart))
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, null);
        UIDataMgr.UILogin.Tell(LoginOP.SET_INFO, true);
        Count("", "", "mb_login_click", "100558");
    }

    void OnAppleDown()
    {
        if (Begin(LoginType.APPLE, NewPlayerLoginStep.AppleLoginStart))
            Count("login_appleid_click", "100529", "ios_login_click", "100567");
    }

    void OnGuestDown()
    {
        if (IsLogin)
        {
            GameMain.m_inst.LoginType = LoginType.GUEST;
            LoginHttpRequest.Inst.StartGuestLogin();
            Count("login_guest_click", "100526", "tourists_login_click", "100568");
        }
        OnCloseBtnDown();
    }

    protected override void OnCloseBtnDown()
    {
        GuestWish.Inst.Forget();
        base.OnCloseBtnDown();
    }
}
