using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Signing in with a phone: a known number asks for its password, a new one for the code that was sent to it and a password to come.
/// The same steps find back a forgotten password, and link a number to the account that is logged in.
/// </summary>
public sealed partial class UILogin : PopupUIBase, IOpensWith<(bool isBind, Action? action, LoginPanelType type)?>
{
    const int ShortestNumber = 4, ShortestPassword = 8, ResendPause = 60;

    [Bind("Panel/Phone")] readonly Node phone = null!;
    [Bind("Phone/Title")] readonly Text title = null!;
    [Bind("Phone/Tip")] readonly Node tip = null!;
    [Bind("Phone/LinkTip")] readonly Node linkTip = null!;
    [Bind("Phone/Input")] readonly Node inputRow = null!;
    [Bind("Input/Number")] readonly InputField number = null!;
    [Bind("Input/Wrong")] readonly Node wrong = null!;
    [Bind("Wrong/Text")] readonly Text wrongText = null!;
    [Bind("Phone/Login")] readonly Button login = null!;
    [Bind("Phone/Login/Text")] readonly Text loginText = null!;

    [Bind] readonly Node PassLogin = null!;
    [Bind("PassLogin/tips")] readonly PhoneLine passTips = null!;
    [Bind("PassLogin/Number")] readonly PasswordField password = null!;
    [Bind("PassLogin/Forget")] readonly Button forget = null!;
    [Bind("PassLogin/Login")] readonly Button passLogin = null!;
    [Bind("PassLogin/Return")] readonly Button passReturn = null!;

    [Bind] readonly Node Sub = null!;
    [Bind("Sub/Title")] readonly Text subTitle = null!;
    [Bind("Sub/PhontText")] readonly Text subNumber = null!;
    [Bind("Sub/Code")] readonly CodeField code = null!;
    [Bind("Sub/Obtain")] readonly ResendButton obtain = null!;
    [Bind("Sub/Login")] readonly Button subLogin = null!;
    [Bind("Sub/Back")] readonly Button subBack = null!;

    [Bind] readonly Node Set = null!;
    [Bind("Set/Title")] readonly Text setTitle = null!;
    [Bind("Set/tips")] readonly PhoneLine setTips = null!;
    [Bind("Set/Number")] readonly PasswordField newPassword = null!;
    [Bind("Long/check")] readonly Image isLong = null!;
    [Bind("Mixed/check")] readonly Image isMixed = null!;
    [Bind("Set/Login")] readonly Button setLogin = null!;
    [Bind("Set/Login/Text")] readonly Text setLoginText = null!;
    [Bind("Set/Return")] readonly Button setReturn = null!;

    Node[] steps = [];
    LoginPanelType m_panelType;
    SubType m_curSubType = SubType.FORGET;
    Action? m_action;
    bool m_isBind;
    bool isAlreadyRegister = true, isHasVisitor;

    /// <summary>The number that the server is asked about. He can put it right before the answer.</summary>
    string asked = "";

    /// <summary>When the next code can be had, for a new number and for a forgotten password.</summary>
    double m_countDownTime, m_forgetDownTime;

    /// <summary>What a code is asked for.</summary>
    enum SubType
    {
        FORGET = 1,
        SIGNUP = 2,
    }

    bool IsLinking => m_panelType == LoginPanelType.LinkAcc;

    /// <summary>As it follows the country's code, which may have been pasted with it.</summary>
    string Number => LoginHttpRequest.OptimizePhone(number.Content);

    static string Area => GameData.Inst.AreaCode.ToString(CultureInfo.InvariantCulture);

    CodeType GetCodeType() => IsLinking ? CodeType.LINK
        : m_curSubType == SubType.FORGET ? CodeType.FINDPASS
        : m_isBind ? CodeType.BIND : CodeType.REGISTER;

    protected override void InitComponent()
    {
        steps = [phone, PassLogin, Sub, Set];
        number.Accepts = char.IsAsciiDigit;

        Bind(number, _ => OnNumberChanged());
        Bind(login, OnLoginBtnDown);
        number.SubmitWith(login);

        Bind(password, text => passLogin.Interactable = text.Length > 0);
        Bind(passLogin, OnPassLoginClick);
        password.SubmitWith(passLogin);
        Bind(forget, OnForgetDown);
        Bind(passReturn, () => Show(phone));

        code.onComplete.Add(_ => OnSubLoginBtnDown());
        Bind(subLogin, OnSubLoginBtnDown);
        Bind(obtain, SendCode);
        Bind(subBack, OnSubBack);

        Bind(newPassword, _ => CheckPwd());
        Bind(setLogin, OnSetConfrimBtnDown);
        newPassword.SubmitWith(setLogin);
        Bind(setReturn, () =>
        {
            Show(Sub);
            code.Clear();
        });
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.areaCodeChangedLogin, OnAreaCodeChanged);
        Hear<string>(EventEnum.UILoginGeeResVerifyData, LoginHttpRequest.Inst.SMSCodeSentAfterGeetest);
        Hear(LoginOP.SET_INFO, isBind => m_isBind = isBind);
        Hear(LoginOP.NUMBER_CHECKED, VerfiyMobileIsRegisterCallBack);
        Hear(LoginOP.LINK_VERIFY_PHONE_REGISTER, isBind => VerfiyMobileIsRegisterCallBack(false, isBind));
        Hear(LoginOP.CODE_SENT, ObtainCountDown);
        Hear(LoginOP.CODE_CHECKED, OnCodeChecked);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (PPDefine.GetUserLoginCountry() is { } country)
            PPDefine.SetUserCountryIDLogin(country);
    }

    /// <param name="arg">Whether a guest keeps his account with the number, what runs after the login, and what the window is for.</param>
    public void Display((bool isBind, Action? action, LoginPanelType type)? arg)
    {
        (m_isBind, m_action, m_panelType) = arg ?? (false, null, LoginPanelType.Normal);
        SetCustomPanel();
        number.SetWithoutEvent(IsLinking ? "" : PlayerPrefs.GetString(PPDefine.str_userLastPhone, ""));
        OnNumberChanged();
        Show(phone);
        if (Number.Length == 0)
            number.Focus();
    }

    void SetCustomPanel()
    {
        tip.SetActive(!IsLinking);
        linkTip.SetActive(IsLinking);
        foreach (var step in steps)
            step.Find("Steps")?.SetActive(IsLinking);
        title.Key = IsLinking ? "link_phone" : "43";
        loginText.Key = IsLinking ? "nextstep" : "44";
        inputRow.SizeDelta = inputRow.SizeDelta with { Y = IsLinking ? 190 : 156 };
    }

    void Show(Node step)
    {
        foreach (var other in steps)
            other.SetActive(other == step);
        WindowMotion.Enter(step, static () => { });
    }

    /// <summary>From the later steps the back key leads to the one before: his number is still there.</summary>
    public override bool GoBack()
    {
        if (Array.Find([passReturn, subBack, setReturn], static way => way.Node.ActiveInHierarchy) is not { } way)
            return base.GoBack();
        TapByKey(way);
        return true;
    }

    protected override void BeforeHide() => m_isBind = false;

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        UIDataMgr.UIStart.Tell(StartOP.SHOWTIP);
    }
}
