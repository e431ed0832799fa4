using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

// Who comes in by himself, what happens when the hall does not answer, and the buttons.
public sealed partial class UIStart
{
    const float ConnectTime = 20;
    const int MostConnectErrors = 3;

    static bool HasNetwork => Intel.NetworkReachability != NetworkReachability.None;

    void OnServerList(ServerNodeDataModel? reply)
    {
        if (reply is { privacySwitch: true } && !PlayerPrefs.HasKey(PPDefine.PrivacyToggle))
            RefreshPrivacy();
        // The list is installed by whoever has asked for it, right after this event.
        After(0, DecideOnce);
    }

    void DecideOnce()
    {
        if (!m_showBtn)
            StartLogin();
    }

    void StartLogin()
    {
        WindowMotion.Show(m_tip, true);
        if (PlayerData.HasLoginInfo)
            EnterAgain();
        else if (!NetConfig.HallIpAvaliable())
            ShowBtn();
        else if (!HasNetwork || PlayerPrefsUtil.GetBool(PPDefine.UserLogined, false))
            ShowWithoutLogin();
        else
            EnterAsNewGuest();

        After(LeastWait, FinishDeletion);
    }

    void FinishDeletion()
    {
        var call = afterDeletion;
        afterDeletion = null;
        call?.Invoke();
    }

    void EnterAgain()
    {
        (GameData.Inst.IsLoginSignPop, GameData.Inst.ForceRequestPopInfo) = (true, true);
        PlayerData.Inst.ParseData(PlayerData.GetUserInfo());
        if (HasNetwork && NetConfig.HallIpAvaliable())
            HallNet.Inst.StartConnect();
        else
            LoginWithoutNet();
    }

    void ShowWithoutLogin()
    {
        ShowBtnDelay();
        if (!HasNetwork)
            UIManager.Inst.MakeSpecifyToast("ids_toast_noNetError");
    }

    void EnterAsNewGuest()
    {
        GameMain.m_inst.LoginType = LoginType.GUEST;
        AskPrivacy(LoginHttpRequest.Inst.StartGuestLogin, () =>
        {
            ShowBtnDelay();
            ShowGuest();
            ReportStep(NewPlayerLoginStep.PrivacyNotAgree);
        }, true);
    }

    // The hall does not answer

    protected override void OnUpdate()
    {
        if (!startTimeOut || Clock.RealTime < outTime)
            return;
        Debuger.LogError($"Time Out {outTimeRetryCount}");
        OnConnectError();
    }

    /// <summary>Tries again by itself twice, then leaves it to the player.</summary>
    void OnConnectError()
    {
        startTimeOut = false;
        UIManager.Inst.MakeSpecifyToast("noneterror", ToastDelayType.MiddleDelay);
        ReportStep(NewPlayerLoginStep.HallNetworkError);
        CLogPost.Inst.PostLog(HttpLogLevel.Error, "Login error in login", LogTag.HallClientError);
        if (GameMain.m_inst.LoginType == LoginType.FACEBOOK || ++outTimeRetryCount >= MostConnectErrors)
        {
            outTimeRetryCount = 0;
            ShowBtn();
            WindowMotion.Show(m_trouble, true);
            return;
        }
        if (HallNet.Inst.IsOpen())
        {
            // It may only be slow. One that never answers leaves it to the player too.
            (startTimeOut, outTime) = (true, Clock.RealTime + ConnectTime);
            return;
        }
        HallNet.Inst.DisConnect(1);
        After(LeastWait, StartLogin);
    }

    void OnLostNet()
    {
        if (PlayerData.HasLoginInfo)
        {
            PlayerData.Inst.ParseData(PlayerData.GetUserInfo());
            LoginWithoutNet();
            return;
        }
        Debuger.LogError("lost net Connenct fail ShowLoginOpts");
        ShowBtnDelay();
    }

    /// <summary>Whoever has never seen the hall here waits for nothing: he can try again.</summary>
    void LoginWithoutNet()
    {
        try
        {
            if (!HallNet.Inst.LoginWithNoNet())
                ShowWithoutLogin();
        }
        catch (Exception x)
        {
            Debuger.LogError($"LoginWithoutNet exception :{x}");
        }
    }

    // The buttons

    void ShowLoginButtons()
    {
        var isHuawei = GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI;
        m_mb.Node.SetActive(GameData.Inst.CanLoginByMobile);
        m_huawei.Node.SetActive(isHuawei && DeploymentSettings.Current.HasSignIn("huawei"));
        m_apple.Node.SetActive(false);
        m_fb.Node.SetActive(!isHuawei && DeploymentSettings.Current.HasSignIn("facebook"));
        // Whoever has logged out, or signed in with a number meanwhile, finds the way back to the guest that this device has.
        m_guest.Node.SetActive(true);
        WindowMotion.Show(m_buttons, true, m_buttons);
    }

    void ShowBtn()
    {
        HallNet.Inst.DisConnect(1);
        startTimeOut = false;
        m_showBtn = true;
        m_loading.SetActive(false);
        WindowMotion.Show(m_tip, false);
        ShowLoginButtons();
        GameData.Inst.RequestCheckSmsWhiteList();
    }

    /// <summary>The buttons never flash up while the screen is still coming in.</summary>
    void ShowBtnDelay()
    {
        RefreshPrivacy();
        CancelScheduled(nameof(ShowBtn));
        if (Clock.RealTime - sendMessageTime < LeastWait)
            After(LeastWait, ShowBtn);
        else
            ShowBtn();
    }

    void HideLoginOpts()
    {
        CancelScheduled(nameof(ShowBtn));
        m_loading.SetActive(true);
        WindowMotion.Show(m_tip, true);
        WindowMotion.Show(m_buttons, false);
        m_showBtn = false;
    }

    void ShowGuest() => m_guest.Node.SetActive(m_showBtn);

    void OnFacebookDown()
    {
        GameMain.m_inst.LoginType = LoginType.FACEBOOK;
        AskPrivacy(static () =>
        {
            FaceBookUtils.Inst.Login(["public_profile", "user_friends"]);
            ReportStep(NewPlayerLoginStep.FBLoginStart);
            TrackEventManager.TagNoLoginClickImmediately("login", "login_facebook_click", "100527");
        });
        TrackEventManager.TagNoLoginClickImmediately("login_reg", "fb_login_click", "100557");
    }

    void OnMobileDown()
    {
        GameMain.m_inst.LoginType = LoginType.MOBILE;
        AskPrivacy(static () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, null);
            ReportStep(NewPlayerLoginStep.MobileLoginStart);
        });
        TrackEventManager.TagNoLoginClickImmediately("login_reg", "mb_login_click", "100558");
    }

    void OnGuestDown()
    {
        GameMain.m_inst.LoginType = LoginType.GUEST;
        AskPrivacy(() =>
        {
            if (DeploymentSettings.Current.SignInServices.Length > 0)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIFaceBookLogin, null);
            else
                EnterAsGuest();
        });
        TrackEventManager.TagNoLoginClickImmediately("login_reg", "tourists_login_click", "100568");
    }

    /// <summary>Where nobody signs in with an account of another service, there is nothing better to offer him first.</summary>
    void EnterAsGuest()
    {
        HideLoginOpts();
        LoginHttpRequest.Inst.StartGuestLogin();
        TrackEventManager.TagNoLoginClickImmediately("login", "login_guest_click", "100526");
    }

    void OnHuaweiDown()
    {
        AskPrivacy(static () =>
        {
            GameMain.m_inst.LoginType = LoginType.HUAWEI;
            HuaWeiAccountManager.Login();
            ReportStep(NewPlayerLoginStep.HuaweiLoginStart);
            TrackEventManager.TagNoLoginClickImmediately("login", "login_huaweicount_click", "100528");
        });
        TrackEventManager.TagNoLoginClickImmediately("login_reg", "hw_login_click", "100566");
    }

    // The agreement

    void RefreshPrivacy() => m_privacy.SetWithoutEvent(PlayerPrefsUtil.GetBool(PPDefine.PrivacyToggle, GameData.DefaultPrivacyToggle));

    static void OnPrivacyChanged(bool agrees)
    {
        if (!agrees)
        {
            GameData.Inst.DisAgreePrivate();
            return;
        }
        GameData.Inst.AgreePrivacy();
        TrackEventManager.TagNoLoginClickImmediately("privacy_policy", "login_policy_click", "100569");
    }

    /// <summary>Nobody signs in without having agreed.</summary>
    void AskPrivacy(Action agree, Action? refuse = null, bool automatic = false)
    {
        if (m_privacy.IsOn)
        {
            agree();
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivacyAsk, new MsgBoxInfo
        {
            TextTitle = "ids_ui_privacy_title",
            TextValue = "ids_ui_privacy_content",
            MsgValueFrom = MsgValueFrom.Normal,
            TextOK = "ids_ui_privacy_agree",
            TextCancel = "ids_ui_not_now",
            MsgBoxType = MsgBoxType.OK_CANCEL,
            FuncOK = () => Agree(agree, automatic),
            FuncCancel = refuse,
            FuncClose = refuse,
        });
        if (automatic)
            TrackEventManager.TagExpo("3000086", "tourists_default_policy_pop", "privacy_policy");
        else
            TrackEventManager.TagExpo("3000085", "loginpop_policy_pop", "privacy_policy");
    }

    void Agree(Action next, bool automatic)
    {
        m_privacy.SetWithoutEvent(true);
        GameData.Inst.AgreePrivacy();
        next();
        if (automatic)
            TrackEventManager.TagClick("privacy_policy", "tourists_default_policy_click", "100619");
        else
            TrackEventManager.TagNoLoginClickImmediately("privacy_policy", "loginpop_policy_click", "100570");
    }
}
