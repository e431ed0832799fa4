using System.Globalization;
using System.Text.Json.Nodes;

namespace Vorna;

// Codes that prove whose phone it is.
public sealed partial class LoginHttpRequest
{
    /// <summary>The last question for a code. With the result of a captcha it is asked again.</summary>
    JsonObject? lastSmsCode;

    /// <summary>So many codes have been given to the server.</summary>
    int checks;

    internal void ForgetCodes() => lastSmsCode = null;

    public void SMSCodeSend(string mb, CodeType type) => SMSCodeSendFirst(mb, AreaCode, type);

    public void SMSCodeSendFirst(string mb, string areaCode, CodeType type)
    {
        lastSmsCode = new JsonObject
        {
            ["mobile"] = mb,
            ["areaCode"] = areaCode,
            ["codeType"] = (int)type,
            ["isVerify"] = false,
            ["verifyData"] = null,
            ["verifyCode"] = null,
            ["isIos"] = false,
            ["userAgent"] = GameData.Inst.GetUserAgent(),
            ["device"] = GameData.Inst.m_deviceId,
            ["countryCode"] = OSUtils.GetSimCountryCode(),
        };
        AskForCode(HttpV2.GeeTestJudgeCode);
    }

    public void SMSCodeSentAfterGeetest(string geetestRes)
    {
        if (lastSmsCode == null)
            return;
        lastSmsCode["verifyData"] = geetestRes;
        AskForCode(HttpV2.SMSJudgeCode);
    }

    /// <summary>The request core adds members of its own, so it gets a copy.</summary>
    void AskForCode(string path) => Post(path, lastSmsCode!.DeepClone(), SMSCodeSentCallBack, TellNoAnswer);

    static void TellNoAnswer() => UIManager.Inst.MakeSpecifyToast("noneterror");

    void SMSCodeSentCallBack(string text)
    {
        if (!LoginReply.TryParse(text, out var reply))
            return;
        if (reply.Text("verifyCode") is { } verifyCode)
            lastSmsCode?["verifyCode"] = verifyCode;
        switch (reply.Code)
        {
            case ErrorCodeDefine.Success:
                UIManager.Inst.ToastByID("ids_toast_SmsSent", ToastDelayType.ShortDelay);
                UIDataMgr.UILogin.Tell(LoginOP.CODE_SENT);
                UIDataMgr.UIDeletCheck.Tell(DeletCheckOp.SENDSMSCODESUCCESS);
                return;
            case ErrorCodeDefine.AsksForPerson:
                SystemBridgeManager.Inst.BridgeCtrl.GeeTestVerify();
                return;
            case ErrorCodeDefine.WrongCode:
                UIDataMgr.UIDeletCheck.Tell(DeletCheckOp.GETSMSCODEFAIL);
                break;
        }
        UIManager.Inst.ToastErrorByID(reply.Code, ToastDelayType.ShortDelay);
    }

    public void SMSVerify(string mb, string code, CodeType codeType) => SMSVerify(mb, AreaCode, code, codeType);

    /// <summary>Whoever puts a digit right before the answer hears only of the last code.</summary>
    public void SMSVerify(string mb, string areaCode, string code, CodeType codeType)
    {
        var check = ++checks;
        Post(HttpV2.SmsCodeJudgment, new JsonObject
        {
            ["mobile"] = PhoneNumbers.AfterCode(mb, int.TryParse(areaCode, CultureInfo.InvariantCulture, out var area) ? area : 0),
            ["areaCode"] = areaCode,
            ["codeType"] = (int)codeType,
            ["smsCode"] = code,
            ["countryCode"] = OSUtils.GetSimCountryCode(),
        }, text =>
        {
            if (check == checks)
                OnGetVerify(text);
        }, TellNoAnswer);
    }

    static void OnGetVerify(string text)
    {
        if (!LoginReply.TryParse(text, out var reply))
            return;
        var isRight = reply.Code == ErrorCodeDefine.Success;
        UIDataMgr.UILogin.Tell(LoginOP.CODE_CHECKED, isRight);
        if (!isRight)
            UIManager.Inst.ToastErrorByID(reply.Code, ToastDelayType.LongDelay);
        UIDataMgr.UIDeletCheck.Tell(DeletCheckOp.CHECKSMSCODE, isRight);
    }
}
