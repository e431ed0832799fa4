using System.Globalization;
using System.Text.RegularExpressions;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

// What happens at each step, and what the server says to it.
public sealed partial class UILogin
{
    // The number

    void OnAreaCodeChanged(NationalityModel country)
    {
        HallData.Inst.m_araeCode = "+" + country.areaCode;
        GameData.Inst.AreaCode = int.TryParse(country.areaCode, CultureInfo.InvariantCulture, out var code) ? code : 0;
        ShowFault(0);
    }

    void OnNumberChanged()
    {
        login.Interactable = Number.Length >= ShortestNumber;
        ShowFault(0);
    }

    void OnLoginBtnDown()
    {
        HallData.Inst.m_phoneNumber = Number;
        var fault = PhoneNumbers.CheckPhoneLength(Number, GameData.Inst.AreaCode);
        ShowFault(fault);
        if (fault != 0)
            return;
        asked = Area + Number;
        if (IsLinking)
        {
            LoginHttpRequest.Inst.SendVerifyMobildIsAlreadRegisterRquest(Number);
            return;
        }
        LoginHttpRequest.Inst.OnCheckVisitorAccount((int)LoginType.MOBILE, Area, Number, "");
        Count("mb_login2_click", "100559");
    }

    void ShowFault(int fault)
    {
        wrong.SetActive(fault != 0);
        wrongText.Key = fault < 0 ? "number_too_short" : "number_too_long";
        number.GetComponent<Image>()!.Style = fault != 0 ? "input error" : number.IsFocused ? "input focus" : "input";
    }

    void VerfiyMobileIsRegisterCallBack(bool hasVisitor, bool isAlready)
    {
        if (!phone.ActiveSelf || asked != Area + Number)
            return;
        (isHasVisitor, isAlreadyRegister) = (hasVisitor, isAlready);
        if (isAlready && IsLinking)
        {
            UIDataMgr.UILinkAcc.Tell(LinkAccOp.Close);
            return;
        }
        CountStep(isAlready ? LoginStatisticType.mbLogin : LoginStatisticType.mbRegister, LoginStatisticStepType.inputMbNumber);
        if (isAlready)
            ShowPassword();
        else
            InitSubPanel(SubType.SIGNUP);
    }

    // The password of a known number

    void ShowPassword()
    {
        passTips.Show(Area, Number);
        Show(PassLogin);
        password.Clear();
        passLogin.Interactable = false;
    }

    void OnPassLoginClick()
    {
        CountStep(isAlreadyRegister ? LoginStatisticType.mbLogin : LoginStatisticType.mbRegister, LoginStatisticStepType.inputPassWord);
        Count("mb_login3_click", "100560");
        var (mobile, pass) = (Number, password.Content);
        if (isAlreadyRegister)
            AskAboutGuest(accepted => LoginHttpRequest.Inst.MBLogin(mobile, pass, accepted ?? m_action));
        else
            LoginHttpRequest.Inst.MBLogin(mobile, pass, m_action);
        RememberNumber();
    }

    /// <summary>
    /// Whoever signs in leaves the device's guest behind, and reads what that is and how he comes back to it. He is asked until he has done it once.
    /// </summary>
    void AskAboutGuest(Action<Action?> go)
    {
        if (!isHasVisitor)
        {
            go(null);
            return;
        }
        var guest = HallData.Inst.visitor;
        var stays = TextFormat.Fill(LocalizationManager.GetLocalizationToastData("guest_stays"),
            guest?.visitorLevel ?? 1, $"{guest?.visitorCoins:N0}", $"{guest?.visitorDiamonds:N0}");
        if (PlayerPrefs.GetInt(PPDefine.LostTutoristTip) == 1)
        {
            UIManager.Inst.MakeToast(stays, ToastDelayType.LongDelay);
            go(null);
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelect, new SelectInfo(ReturnType.Return, SelectType.NORMAL,
            $"{LocalizationManager.GetLocalizationToastData("mobilelogintip")}\n{stays}", () => go(AcceptLoss), null, "confirm", "cancel", "gotit", SelectMoneyType.NULL, ""));
    }

    static void AcceptLoss() => PlayerPrefs.SetInt(PPDefine.LostTutoristTip, 1);

    void RememberNumber()
    {
        if (!IsLinking)
            PlayerPrefs.SetString(PPDefine.str_userLastPhone, Number);
    }

    void OnForgetDown()
    {
        InitSubPanel(SubType.FORGET);
        Count("mb_forget_click", "100563");
    }

    // The code

    void InitSubPanel(SubType type)
    {
        m_curSubType = type;
        subTitle.Key = IsLinking ? "link_phone" : type == SubType.SIGNUP ? "43" : "forgot password";
        subNumber.Content = PhoneNumbers.Group(Number);
        Show(Sub);
        code.Clear();
        obtain.Wait((type == SubType.SIGNUP ? m_countDownTime : m_forgetDownTime) - Clock.RealTime);
        SendCode();
    }

    void SendCode() => LoginHttpRequest.Inst.SMSCodeSend(Number, GetCodeType());

    void ObtainCountDown()
    {
        var end = Clock.RealTime + ResendPause;
        if (m_curSubType == SubType.SIGNUP)
            m_countDownTime = end;
        else
            m_forgetDownTime = end;
        obtain.Wait(ResendPause);
    }

    void OnSubLoginBtnDown()
    {
        if (!code.IsComplete)
        {
            code.Shake();
            return;
        }
        LoginHttpRequest.Inst.SMSVerify(Number, code.Content, GetCodeType());
        if (IsLinking)
            return;
        if (m_curSubType == SubType.SIGNUP)
            Count("mb_loginverify_click", "100561");
        else
            Count("mb_forgetverify_click", "100564");
    }

    /// <summary>He can have gone back, or be typing another one.</summary>
    void OnCodeChecked(bool isRight)
    {
        if (!isRight)
            code.Refuse();
        else if (Sub.ActiveSelf && code.IsComplete)
            AskForPassword();
    }

    void AskForPassword()
    {
        setTitle.Key = IsLinking ? "link_phone" : "new_password";
        setLoginText.Key = IsLinking || m_curSubType == SubType.SIGNUP && LinksGuest ? "51" : "save_and_log_in";
        setTips.Show(Area, Number);
        Show(Set);
        newPassword.Clear();
        CheckPwd();
        if (!IsLinking)
            CountStep(m_curSubType == SubType.SIGNUP ? LoginStatisticType.mbRegister : LoginStatisticType.forgetPassWord, LoginStatisticStepType.inputSmsCode);
    }

    void OnSubBack()
    {
        if (m_curSubType == SubType.FORGET)
            ShowPassword();
        else
            Show(phone);
    }

    // The new password

    static bool IsMixed(string text) => text.Length > 0 && !OneKind().IsMatch(text);

    void CheckPwd()
    {
        var text = newPassword.Content;
        setLogin.Interactable = text.Length >= ShortestPassword;
        Tick(isLong, text.Length >= ShortestPassword);
        Tick(isMixed, IsMixed(text));
    }

    static void Tick(Image check, bool isMet) => check.Color = StyleSheet.Colour(isMet ? "leaf-deep" : "stone-deep");

    bool VaildPwd()
    {
        if (IsMixed(newPassword.Content))
            return true;
        UIManager.Inst.MakeSpecifyToast("ids_toast_setpasswordtip");
        return false;
    }

    void OnSetConfrimBtnDown()
    {
        if (!VaildPwd())
            return;
        var (mobile, pass, sms) = (Number, newPassword.Content, code.Content);
        if (IsLinking)
        {
            PlazaHttpRequest.Inst.SendAccountRelateMobileAndJudgment(mobile, pass, sms);
            return;
        }
        if (m_curSubType == SubType.SIGNUP)
        {
            CountStep(LoginStatisticType.mbRegister, LoginStatisticStepType.inputPassWord);
            Count("mb_loginconfirm_click", "100562");
            SignUp(mobile, pass, sms);
        }
        else
        {
            CountStep(LoginStatisticType.forgetPassWord, LoginStatisticStepType.inputPassWord);
            Count("mb_revice_click", "100565");
            AskAboutGuest(accepted => LoginHttpRequest.Inst.MBSetPwd(mobile, pass, sms, accepted));
        }
        RememberNumber();
    }

    /// <summary>He plays as a guest, and a new number becomes that of his account.</summary>
    bool LinksGuest => isHasVisitor && !SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN);

    /// <summary>A guest who plays keeps his account with the new number. On the start screen he says whether he wants that.</summary>
    void SignUp(string mobile, string pass, string sms)
    {
        if (!isHasVisitor)
        {
            LoginHttpRequest.Inst.MBRegister(mobile, pass, sms, null);
            return;
        }
        if (LinksGuest)
        {
            LoginHttpRequest.Inst.UserMobileBindAndJudument(sms, pass, mobile);
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UILoginTips, new Action?[]
        {
            () => KeepGuest(mobile, pass, sms),
            () => LoginHttpRequest.Inst.MBRegister(mobile, pass, sms, AcceptLoss),
        });
    }

    static void KeepGuest(string mobile, string pass, string sms)
    {
        if (PlayerData.Inst.token.Length > 0)
        {
            LoginHttpRequest.Inst.UserMobileBindAndJudument(sms, pass, mobile);
            return;
        }
        LoginHttpRequest.Inst.StartGuestLoginByFBOrApple(() =>
        {
            LoginHttpRequest.Inst.UserMobileBindAndJudument(sms, pass, mobile);
            TrackEventManager.TagNoLoginExpoImmediately("3000071", "login_reg", "login_reg", ["popup_name", "mb_login_result", "mb_login_result", "1"]);
        }, "", "", "");
    }

    // Counting

    static void Count(string name, string id) => TrackEventManager.TagNoLoginClickImmediately("login_reg", name, id);

    void CountStep(LoginStatisticType type, LoginStatisticStepType step) =>
        PlazaHttpRequest.Inst.SendLoginStatistic(type, HallData.Inst.m_araeCode, Number, step);

    [GeneratedRegex("^([0-9]+|[a-zA-Z]+)$")]
    private static partial Regex OneKind();
}
