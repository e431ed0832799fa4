using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A window in which a player proves with codes that a phone or a mail box is his. It shows one of its pages at a time.</summary>
public abstract class CodeWindow : PopupUIBase
{
    [Bind("MobileText")] protected readonly Text codeText = null!;
    [Bind("Code")] protected readonly CodeField code = null!;
    [Bind("Obtain")] protected readonly ResendButton obtain = null!;
    [Bind("Check")] readonly Button check = null!;
    [Bind("btnTryMail")] protected readonly Button otherWay = null!;
    [Bind("btnTryMail/Text")] protected readonly Text otherWayText = null!;

    protected Node codePage = null!;
    SmsCodeAddV2ParamModel? asked;
    string? m_verifyCode;

    protected Node[] Pages { get; private set; } = [];

    protected static MobileInfo? Phone => PlayerData.Inst.NewAccuntBindMobile;

    protected static string Mail => PlayerData.Inst.AccuntBindMail;

    protected abstract void AskForCode();

    protected abstract void CheckCode(string text);

    protected override void InitComponent()
    {
        Pages = [.. m_panel.Children];
        codePage = code.Node;
        while (codePage.Parent != m_panel)
            codePage = codePage.Parent!;
        code.onComplete.Add(CheckCode);
        Bind(obtain, AskForCode);
        Bind(check, () =>
        {
            if (code.IsComplete)
                CheckCode(code.Content);
            else
                code.Shake();
        });
    }

    protected void Show(Node shown)
    {
        foreach (var page in Pages)
            page.SetActive(page == shown);
        WindowMotion.Enter(shown, static () => { });
    }

    protected bool IsShown(Node page) => page.ActiveSelf;

    protected void ShowCode(string title, string address)
    {
        codePage.FindBelow("Title")!.GetComponent<Text>()!.Content = title;
        codeText.Content = Say("six_digits_go", PhoneNumbers.InSentence(address));
        Show(codePage);
        code.Clear();
    }

    // Asking for a code

    protected void AskPhone(CodeType codeType, MobileInfo phone)
    {
        asked = new SmsCodeAddV2ParamModel
        {
            codeType = (int)codeType,
            mobile = phone.strMobileNum,
            areaCode = phone.strAreaCode,
            version = GameConfigs.InsideVersion,
            device = GameData.Inst.m_deviceId,
            userAgent = GameData.Inst.GetUserAgent(),
            countryCode = OSUtils.GetSimCountryCode(),
            deviceType = GameData.Inst.DeviceType,
        };
        if (codeType == CodeType.NEWPHONE)
            PlazaHttpRequest.Inst.GetMobileCode(asked);
        else
            PlazaHttpRequest.Inst.GetMobileCodeGeeTest(asked);
    }

    protected static void AskMail(MailCodeType codeType, string mail) => PlazaHttpRequest.Inst.SendEmailCodeNew(new SendEmailCodeParamModel
    {
        email = mail,
        verificationCodeTypeEnum = (int)codeType,
        accountId = PlayerData.Inst.id,
        region = LanguageManager.Inst.LangID,
        device = GameData.Inst.m_deviceId,
        userAgent = GameData.Inst.GetUserAgent(),
        deviceType = GameData.Inst.DeviceType,
        version = GameConfigs.InsideVersion,
    });

    protected static VerificationCodeModel MailProof(MailCodeType codeType, string mail, string text) =>
        new() { email = mail, verificationCodeTypeEnum = (int)codeType, accountId = PlayerData.Inst.id, emailCode = text };

    /// <summary>Says whether a code is on its way. Who asked too early waits for as long as the server says.</summary>
    protected bool TakeSent(VerificationCodeRepModel reply)
    {
        if (reply.resultCodeEnum == ErrorCodeDefine.AsksForPerson)
        {
            m_verifyCode = reply.verifyCode;
            SystemBridgeManager.Inst.BridgeCtrl.GeeTestVerify();
            return false;
        }
        obtain.Wait(reply.sendCd);
        if (reply.isSuccess)
            UIManager.Inst.MakeSpecifyToast("ids_toast_SmsSent");
        else
            UIManager.Inst.ToastErrorByID(reply.resultCodeEnum);
        return reply.isSuccess;
    }

    /// <summary>The same question once more, now that somebody has shown that he is a person.</summary>
    protected void AskAsPerson(string result)
    {
        if (asked == null || m_verifyCode == null)
            return;
        PlazaHttpRequest.Inst.SmsCodeJudAddNewV2GeeTest(new SmsCodeAddV3ParamModel
        {
            codeType = asked.codeType,
            mobile = asked.mobile,
            areaCode = asked.areaCode,
            version = asked.version,
            device = asked.device,
            userAgent = asked.userAgent,
            countryCode = asked.countryCode,
            deviceType = asked.deviceType,
            verifyCode = m_verifyCode,
            verifyData = result,
        });
        m_verifyCode = null;
    }

    protected static void CheckPhoneCode(CodeType codeType, string text, MobileInfo phone) => PlazaHttpRequest.Inst.VerificationMobileCode(
        new SmsCodeJudgmentV2ParamModel { codeType = (int)codeType, smsCode = text, mobile = phone.strMobileNum, areaCode = phone.strAreaCode });

    // Whether the server allows it

    protected const int Change = 1, Remove = 2;

    protected static void AskWhetherAllowed(VerificationType verificationType, int operationType) => PlazaHttpRequest.Inst.CheckCanOperateBindMobile(
        new CheckCanUnbound { accountId = PlayerData.Inst.id, verificationType = (int)verificationType, operationType = operationType });

    protected static void AskAgain(string question, Action yes) => UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
    {
        MsgBoxType = MsgBoxType.OK_CANCEL,
        MsgValueFrom = MsgValueFrom.Normal,
        TextValue = question,
        TextOK = "ids_ui_confirm",
        FuncOK = yes,
    });

    protected static void TellDate(string text, CheckCanUnboundResModel reply) => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
    {
        title = Say("tip"),
        content = $"{Say(text)} {TimeHelper.ToLocalDateTime(reply.allowedTimeUnx, second: true).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture)}",
        yes = Say("ok"),
    });

    /// <summary>Nothing here proves the player, so a person has to help him.</summary>
    protected void AskForHelp()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFeedBack);
        CloseUIForm();
        UIManager.Inst.CloseUIForms(UIDataMgr.UILinkAcc);
    }
}
