using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The mail address of the account, the second way back into it. The phone proves who links one, the mail box itself who takes it away.</summary>
public sealed class UILinkToMail : CodeWindow
{
    const int Steps = 4;

    [Bind] readonly Node Bound = null!;
    [Bind] readonly Text MyBindMail = null!;
    [Bind] readonly Button UnbindMail = null!;
    [Bind] readonly Button Fine = null!;
    [Bind] readonly Node EmailEnter = null!;
    [Bind("EmailEnter/Title")] readonly Text enterTitle = null!;
    [Bind] readonly InputField emailAddress = null!;
    [Bind] readonly Button BindNext = null!;

    MailSubType m_curMailSubType;
    string m_strMyEnterMail = "";
    bool isAddressSent;

    /// <summary>What the code page proves.</summary>
    enum MailSubType
    {
        ENTERMAIL = 0,
        MAILVERIFY = 1,
        BindMobileVERIFY = 2,
        UnbindMail = 3,
    }

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(UnbindMail, OnUnbindDown);
        Bind(Fine, CloseUIForm);
        Bind(BindNext, OnBindNextDown);
        emailAddress.CanSubmit = () => MailAddresses.Read(emailAddress.Content) != null;
        emailAddress.onSubmit.Add(_ => OnBindNextDown());
        Bind(otherWay, AskForHelp);
        otherWayText.Key = "get_help";
    }

    protected override void RegisterEvents()
    {
        Hear<string>(EventEnum.LinkToMailGeeResVerifyData, AskAsPerson);
        Hear(LinkToMailOP.GetSMSCode, SendEmailCodeReplay);
        Hear(LinkToMailOP.MobileAssistanceVerificationCode, OnPhoneChecked);
        Hear(LinkToMailOP.VerificationCode, VerificationEmailCodeReply);
        Hear(LinkToMailOP.CheckUnbindMailLimit, CheckUnbindMailLimitReplay);
    }

    protected override void UpdateInfo()
    {
        TrackEventManager.TagExpo("3000055", "setting_email_expo", "setting_email");
        if (Mail.Length > 0)
        {
            ShowMail();
            return;
        }
        if (Phone == null)
        {
            UIManager.Inst.MakeSpecifyToast("bingMail_bindMobileFirst_toast");
            CloseUIForm();
            return;
        }
        emailAddress.SetWithoutEvent("");
        Prove(MailSubType.BindMobileVERIFY);
        AskForCode();
    }

    void ShowMail()
    {
        m_curMailSubType = MailSubType.ENTERMAIL;
        MyBindMail.Content = Mail;
        Show(Bound);
    }

    static string StepTitle(int step) => Say("bingMail_step", step, Steps);

    void EnterMail()
    {
        m_curMailSubType = MailSubType.ENTERMAIL;
        isAddressSent = false;
        enterTitle.Content = StepTitle(2);
        Show(EmailEnter);
        emailAddress.Focus();
    }

    void Prove(MailSubType what)
    {
        m_curMailSubType = what;
        var (title, address) = what switch
        {
            MailSubType.BindMobileVERIFY => (StepTitle(1), Phone!.ToString()),
            MailSubType.MAILVERIFY => (StepTitle(3), m_strMyEnterMail),
            _ => (Say("unbingMail_code_tips"), Mail),
        };
        ShowCode(title, address);
    }

    protected override void AskForCode()
    {
        if (m_curMailSubType == MailSubType.BindMobileVERIFY)
            AskPhone(CodeType.PHONEBEFOREMAIL, Phone!);
        else if (m_curMailSubType == MailSubType.UnbindMail)
            AskMail(MailCodeType.REMOVE, Mail);
        else
            AskMail(MailCodeType.LINK, m_strMyEnterMail);
    }

    protected override void CheckCode(string text)
    {
        if (m_curMailSubType == MailSubType.BindMobileVERIFY)
        {
            CheckPhoneCode(CodeType.PHONEBEFOREMAIL, text, Phone!);
            return;
        }
        PlazaHttpRequest.Inst.VerificationEmailCode(m_curMailSubType == MailSubType.UnbindMail ? MailProof(MailCodeType.REMOVE, Mail, text) : MailProof(MailCodeType.LINK, m_strMyEnterMail, text));
        Count("setting_email_box_click", "100525");
    }

    void OnPhoneChecked(VerificationCodeRepModel reply)
    {
        if (m_curMailSubType != MailSubType.BindMobileVERIFY)
            return;
        if (reply.isSuccess)
            EnterMail();
        else
            Refuse(reply);
    }

    protected override void OnCloseBtnDown()
    {
        if (m_curMailSubType == MailSubType.UnbindMail)
            ShowMail();
        else if (m_curMailSubType == MailSubType.MAILVERIFY)
            EnterMail();
        else
            base.OnCloseBtnDown();
    }

    void Refuse(VerificationCodeRepModel reply)
    {
        UIManager.Inst.ToastErrorByID(reply.resultCodeEnum);
        code.Refuse();
    }

    /// <summary>The answer about the phone's code can come after the code itself, when the address is not typed yet.</summary>
    void SendEmailCodeReplay(VerificationCodeRepModel reply)
    {
        const int TooEarly = 1001;
        var isOnWay = TakeSent(reply);
        if (isAddressSent && IsShown(EmailEnter) && (isOnWay || reply.resultCodeEnum == TooEarly))
            Prove(MailSubType.MAILVERIFY);
    }

    // The address

    void OnBindNextDown()
    {
        if (MailAddresses.Read(emailAddress.Content) is not { } address)
        {
            UIManager.Inst.MakeSpecifyToast("bingMail_IncorrectEmail_toast");
            return;
        }
        m_strMyEnterMail = address;
        isAddressSent = true;
        AskForCode();
        Count("setting_email_next_click", "100523");
    }

    void VerificationEmailCodeReply(VerificationCodeRepModel reply)
    {
        if (m_curMailSubType is not (MailSubType.MAILVERIFY or MailSubType.UnbindMail))
            return;
        if (!reply.isSuccess)
        {
            Refuse(reply);
            return;
        }
        var isLinked = m_curMailSubType == MailSubType.MAILVERIFY;
        PlayerData.Inst.AccuntBindMail = isLinked ? m_strMyEnterMail : "";
        UIManager.Inst.MakeSpecifyToast(isLinked ? "bingMail_success" : "unbingMail_success");
        UIDataMgr.UILinkAcc.Tell(LinkAccOp.ShowLinkInfo, Phone?.ToString() ?? "");
        if (isLinked)
            ShowMail();
        else
            CloseUIForm();
    }

    // Taking it away

    static void OnUnbindDown()
    {
        AskWhetherAllowed(VerificationType.Mail, Remove);
        Count("setting_email_unbind", "100524");
    }

    void CheckUnbindMailLimitReplay(CheckCanUnboundResModel reply)
    {
        if (!reply.canUnbound)
            TellDate("ids_ui_linktomail_preliminaryjudgment", reply);
        else if (reply.operationType == Remove && IsShown(Bound))
            AskAgain("ids_ui_unbingMail_Tips", () =>
            {
                Prove(MailSubType.UnbindMail);
                AskForCode();
            });
    }

    static void Count(string name, string id) => TrackEventManager.TagClick("homepage_setting_email", name, id);
}
