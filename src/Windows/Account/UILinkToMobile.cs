using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The phone number of the account: a new one takes its place, or it is removed. The old phone proves it, or the linked mail box.</summary>
public sealed class UILinkToMobile : CodeWindow
{
    const string OtherWays = "Facebook/Apple/HuaWei";

    [Bind] readonly Node SubMobilePanel = null!;
    [Bind] readonly PhoneLine TextMyBindMobile = null!;
    [Bind] readonly Button Unbind = null!;
    [Bind] readonly Button ChangeBind = null!;
    [Bind] readonly Node SubUnbindMobilePanel = null!;
    [Bind] readonly Text text_content = null!;
    [Bind] readonly Button btn_yes = null!;
    [Bind("btn_yes/Text")] readonly Text yesText = null!;
    [Bind] readonly Button btn_no = null!;
    [Bind("btn_no/Text")] readonly Text noText = null!;
    [Bind] readonly Node ChangeBindPanel = null!;
    [Bind("Input/Number")] readonly InputField number = null!;
    [Bind] readonly Button BindNext = null!;

    SMSVerificationType m_smsVerification;
    eUnbindSecondaryStatusType m_eUnbindSecondaryStatus;

    /// <summary>How the right to change the number was proved, and the code that did it.</summary>
    VerificationType changeBindFirstStepVerificationType = VerificationType.Phone;
    string changeBindFirstStepVerificationSMS = "";

    /// <summary>What the code page proves.</summary>
    enum SMSVerificationType
    {
        None = 0,
        ChangeOldMobileCheck = 1,
        ChangeBindByMailCheck = 2,
        ChangeNewMobileCheck = 3,
        UnBindMobileCheck = 4,
        UnBindMobileByMailCheck = 5,
    }

    enum eUnbindSecondaryStatusType
    {
        FirstCheck = 0,
        SecondCheck = 1,
        ThirdCheck = 2,
    }

    MobileInfo NewPhone => new(GameData.Inst.AreaCode.ToString(CultureInfo.InvariantCulture), LoginHttpRequest.OptimizePhone(number.Content));

    bool IsAtMail => m_smsVerification is SMSVerificationType.ChangeBindByMailCheck or SMSVerificationType.UnBindMobileByMailCheck;

    protected override void InitComponent()
    {
        base.InitComponent();
        number.Accepts = char.IsAsciiDigit;
        Bind(Unbind, static () => AskWhetherAllowed(VerificationType.Phone, Remove));
        Bind(ChangeBind, static () => AskWhetherAllowed(VerificationType.Phone, Change));
        Bind(btn_yes, OnUnbindYes);
        Bind(btn_no, OnUnbindNo);
        Bind(BindNext, OnChangeBindNextBtnDown);
        number.CanSubmit = () => PhoneNumbers.CheckPhoneLength(number.Content, GameData.Inst.AreaCode) == 0;
        number.onSubmit.Add(_ => OnChangeBindNextBtnDown());
        Bind(otherWay, OnTryMailDown);
    }

    protected override void RegisterEvents()
    {
        Hear<string>(EventEnum.LinkToMobileGeeResVerifyData, AskAsPerson);
        Hear(EventManager.Inst.areaCodeChangedLogin, OnAreaCodeChanged);
        Hear(LinkToMobileOP.CheckOperMobileLimit, CheckOperMobileLimitReplay);
        Hear(LinkToMobileOP.MobileOPGetSMSCode, OnSent);
        Hear(LinkToMobileOP.MobileOPVerificationSMSCode, VerificationMobileCodeReply);
        Hear(LinkToMobileOP.MailAssistanceVerificationSMSCode, MailAssistanceVerificationSMSCodeReply);
        Hear(LinkToMobileOP.ChangeBindVerificationSMSCode, OnNewNumber);
        Hear(LinkToMobileOP.VerifyMobileIsRegister, OnNumberChecked);
    }

    static void OnAreaCodeChanged(NationalityModel country) =>
        GameData.Inst.AreaCode = int.TryParse(country.areaCode, CultureInfo.InvariantCulture, out var area) ? area : 0;

    protected override void UpdateInfo()
    {
        if (Phone is not { } phone)
        {
            CloseUIForm();
            return;
        }
        if (PPDefine.GetUserLoginCountry() is { } country)
            OnAreaCodeChanged(country);
        number.SetWithoutEvent("");
        TextMyBindMobile.Show(phone.strAreaCode, phone.strMobileNum);
        // Nobody gives away the only way into his account.
        Unbind.Node.SetActive(PlayerData.Inst.RelateInfoList.Exists(static way => way > (int)LoginType.MOBILE));
        ShowNumber();
    }

    void ShowNumber()
    {
        m_smsVerification = SMSVerificationType.None;
        Show(SubMobilePanel);
    }

    void OnSent(VerificationCodeRepModel reply)
    {
        if (IsShown(codePage))
            TakeSent(reply);
    }

    void OnNewNumber(ChangeMobileRepModel reply)
    {
        if (m_smsVerification == SMSVerificationType.ChangeNewMobileCheck)
            ChangeBindVerificationMobileCodeReply(reply);
    }

    void OnNumberChecked(bool isTaken)
    {
        if (!isTaken && IsShown(ChangeBindPanel))
            Prove(SMSVerificationType.ChangeNewMobileCheck);
    }

    protected override void OnCloseBtnDown()
    {
        if (IsShown(ChangeBindPanel))
            Prove(SMSVerificationType.ChangeOldMobileCheck, false);
        else if (m_smsVerification == SMSVerificationType.ChangeNewMobileCheck)
            ShowNewNumber();
        else if (IsShown(SubMobilePanel) || m_smsVerification == SMSVerificationType.ChangeOldMobileCheck)
            base.OnCloseBtnDown();
        else
            ShowNumber();
    }

    // May the number be changed or removed?

    void CheckOperMobileLimitReplay(CheckCanUnboundResModel reply)
    {
        // He has tapped twice, and is a step further.
        if (!IsShown(SubMobilePanel))
            return;
        if (!reply.canUnbound)
            TellDate("ids_ui_linktomobile_preliminaryjudgment", reply);
        else if (reply.operationType == Remove)
            AskToRemove(eUnbindSecondaryStatusType.FirstCheck);
        else if (reply.operationType == Change)
            AskAgain("ids_ui_linktomobile_changebindcheckagain", () => Prove(SMSVerificationType.ChangeOldMobileCheck));
    }

    void AskToRemove(eUnbindSecondaryStatusType step)
    {
        m_eUnbindSecondaryStatus = step;
        var (question, yes, no) = step switch
        {
            eUnbindSecondaryStatusType.FirstCheck => ("unbind_guidancetipsfirst", "msgbox_yes", "msgbox_no"),
            eUnbindSecondaryStatusType.SecondCheck => ("unbind_guidancetipssecond", "msgbox_yes", "msgbox_no"),
            _ => ("unbind_failedtips", "changebindmobile", "msgbox_cancel"),
        };
        text_content.Content = Say("linktomobile_" + question, OtherWays);
        yesText.Key = "linktomobile_" + yes;
        noText.Key = "linktomobile_" + no;
        Show(SubUnbindMobilePanel);
    }

    void OnUnbindYes()
    {
        if (m_eUnbindSecondaryStatus == eUnbindSecondaryStatusType.FirstCheck)
            AskToRemove(eUnbindSecondaryStatusType.SecondCheck);
        else if (m_eUnbindSecondaryStatus == eUnbindSecondaryStatusType.SecondCheck)
            Prove(SMSVerificationType.UnBindMobileCheck);
        else
            Prove(SMSVerificationType.ChangeOldMobileCheck);
    }

    void OnUnbindNo()
    {
        if (m_eUnbindSecondaryStatus == eUnbindSecondaryStatusType.ThirdCheck)
            ShowNumber();
        else
            AskToRemove(eUnbindSecondaryStatusType.ThirdCheck);
    }

    // Codes

    void Prove(SMSVerificationType what, bool asksForCode = true)
    {
        m_smsVerification = what;
        var (title, address) = what switch
        {
            SMSVerificationType.ChangeNewMobileCheck => ("linktomobile_changebindtitle|(3/4)", NewPhone.ToString()),
            SMSVerificationType.UnBindMobileCheck => ("linktomobile_unbindtitle|(1/2)", Phone!.ToString()),
            SMSVerificationType.UnBindMobileByMailCheck => ("linktomobile_unbindtitle|(1/2)", Mail),
            SMSVerificationType.ChangeBindByMailCheck => ("linktomobile_changebindtitle|(1/4)", Mail),
            _ => ("linktomobile_changebindtitle|(1/4)", Phone!.ToString()),
        };
        otherWay.Node.SetActive(what != SMSVerificationType.ChangeNewMobileCheck);
        otherWayText.Key = IsAtMail || Mail.Length == 0 ? "get_help" : "by_mail";
        var parts = title.Split('|');
        ShowCode(Say(parts[0]) + parts[1], address);
        if (asksForCode)
            AskForCode();
    }

    protected override void AskForCode()
    {
        switch (m_smsVerification)
        {
            case SMSVerificationType.ChangeOldMobileCheck:
                AskPhone(CodeType.REGISTERORLOGIN, Phone!);
                break;
            case SMSVerificationType.UnBindMobileCheck:
                AskPhone(CodeType.REMOVEPHONE, Phone!);
                break;
            case SMSVerificationType.ChangeNewMobileCheck:
                AskPhone(CodeType.NEWPHONE, NewPhone);
                break;
            case SMSVerificationType.ChangeBindByMailCheck:
                AskMail(MailCodeType.CHANGEPHONE, Mail);
                break;
            case SMSVerificationType.UnBindMobileByMailCheck:
                AskMail(MailCodeType.REMOVEPHONE, Mail);
                break;
        }
    }

    void OnTryMailDown()
    {
        if (IsAtMail || Mail.Length == 0)
            AskForHelp();
        else
            Prove(m_smsVerification == SMSVerificationType.UnBindMobileCheck ? SMSVerificationType.UnBindMobileByMailCheck : SMSVerificationType.ChangeBindByMailCheck);
    }

    protected override void CheckCode(string text)
    {
        var (requests, phone) = (PlazaHttpRequest.Inst, Phone!);
        switch (m_smsVerification)
        {
            case SMSVerificationType.ChangeOldMobileCheck:
                changeBindFirstStepVerificationSMS = text;
                CheckPhoneCode(CodeType.REGISTERORLOGIN, text, phone);
                break;
            case SMSVerificationType.ChangeBindByMailCheck:
                changeBindFirstStepVerificationSMS = text;
                requests.VerificationEmailCode(MailProof(MailCodeType.CHANGEPHONE, Mail, text));
                break;
            case SMSVerificationType.UnBindMobileByMailCheck:
                requests.VerificationEmailCode(MailProof(MailCodeType.REMOVEPHONE, Mail, text));
                break;
            case SMSVerificationType.UnBindMobileCheck:
                requests.AccounUnbindMobileAndJudgment(ChangeOf(text, phone));
                break;
            case SMSVerificationType.ChangeNewMobileCheck:
                var change = ChangeOf(text, NewPhone);
                (change.oldMobile, change.oldAreaCode) = (phone.strMobileNum, phone.strAreaCode);
                (change.firstVerifyCode, change.verificationType) = (changeBindFirstStepVerificationSMS, (int)changeBindFirstStepVerificationType);
                requests.AccounChangeMobileAndJudgment(change);
                break;
        }
    }

    static ChangeMobileParamModel ChangeOf(string text, MobileInfo phone) => new()
    {
        smsCode = text,
        mobile = phone.strMobileNum,
        areaCode = phone.strAreaCode,
        nationalityId = PPDefine.GetUserCountryIDLogin(),
        version = GameConfigs.InsideVersion,
    };

    void Refuse(int error)
    {
        UIManager.Inst.ToastErrorByID(error);
        code.Refuse();
    }

    void VerificationMobileCodeReply(VerificationCodeRepModel reply)
    {
        if (m_smsVerification is not (SMSVerificationType.UnBindMobileCheck or SMSVerificationType.ChangeOldMobileCheck) || !IsShown(codePage))
            return;
        if (!reply.isSuccess)
            Refuse(reply.resultCodeEnum);
        else if (m_smsVerification == SMSVerificationType.UnBindMobileCheck)
            Finish(null, "unbindmobile_success");
        else
            GoOnToNewNumber(VerificationType.Phone);
    }

    void MailAssistanceVerificationSMSCodeReply(VerificationCodeRepModel reply)
    {
        if (!IsAtMail)
            return;
        if (reply.resultCodeEnum != ErrorCodeDefine.Success)
            Refuse(reply.resultCodeEnum);
        else if (m_smsVerification == SMSVerificationType.UnBindMobileByMailCheck)
            Finish(null, "unbindmobile_success");
        else
            GoOnToNewNumber(VerificationType.Mail);
    }

    void ChangeBindVerificationMobileCodeReply(ChangeMobileRepModel reply)
    {
        if (reply.resultCodeEnum == ErrorCodeDefine.Success)
            Finish(new MobileInfo(reply.areaCode ?? "", reply.mobile ?? ""), "changebindmobile_success");
        else
            Refuse(reply.resultCodeEnum);
    }

    void Finish(MobileInfo? phone, string toast)
    {
        // The next login starts with a number that leads to this account.
        if (PlayerPrefs.GetString(PPDefine.str_userLastPhone, "") == Phone?.strMobileNum)
            PlayerPrefs.SetString(PPDefine.str_userLastPhone, phone?.strMobileNum ?? "");
        PlayerData.Inst.NewAccuntBindMobile = phone;
        UIManager.Inst.MakeSpecifyToast(toast);
        UIDataMgr.UILinkAcc.Tell(LinkAccOp.ShowLinkInfo, phone?.ToString() ?? "");
        CloseUIForm();
    }

    // The new number

    void GoOnToNewNumber(VerificationType proof)
    {
        changeBindFirstStepVerificationType = proof;
        ShowNewNumber();
    }

    void ShowNewNumber()
    {
        m_smsVerification = SMSVerificationType.None;
        Show(ChangeBindPanel);
        number.Focus();
    }

    void OnChangeBindNextBtnDown()
    {
        var fault = number.Content.Length == 0 ? "ids_toast_emptyPhone"
            : NewPhone == Phone ? "bingmobile_errorsamemobile"
            : PhoneNumbers.CheckPhoneLength(number.Content, GameData.Inst.AreaCode) != 0 ? "ids_toast_wrongPhone" : null;
        if (fault != null)
            UIManager.Inst.MakeSpecifyToast(fault);
        else
            LoginHttpRequest.Inst.SendVerifyMobildIsAlreadRegisterRquest(number.Content);
    }
}
