using Vorna.Engine;

namespace Vorna;

/// <summary>The code that proves that the phone of the account is the player's own.</summary>
public sealed class UIDeletCheck : PopupUIBase, IOpensWith<MobileInfo>
{
    const int Pause = 60;

    [Bind] readonly Text tip = null!;
    [Bind] readonly CodeField Code = null!;
    [Bind] readonly ResendButton Obtain = null!;

    MobileInfo phone = new("", "");

    static HallManager Filled => HallManager.m_inst;

    protected override void InitComponent()
    {
        Code.onComplete.Add(OnTyped);
        Bind(Obtain, () =>
        {
            Code.Clear();
            AskForCode();
        });
    }

    protected override void RegisterEvents()
    {
        Hear<string>(EventEnum.UIUIDeletCheckGeeResVerifyData, LoginHttpRequest.Inst.SMSCodeSentAfterGeetest);
        Hear(DeletCheckOp.SENDSMSCODESUCCESS, OnSent);
        Hear(DeletCheckOp.GETSMSCODEFAIL, () => Obtain.Wait(0));
        Hear(DeletCheckOp.CHECKSMSCODE, OnChecked);
    }

    /// <summary>Who comes back soon still has his code.</summary>
    /// <param name="arg">The phone of the account.</param>
    public void Display(MobileInfo arg)
    {
        phone = arg;
        tip.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("six_digits_go"), PhoneNumbers.InSentence(phone.ToString()));
        Code.Clear();
        var wait = Filled.m_deletAccSMSCodeNextTime - TimeHelper.ServerSeconds;
        Obtain.Wait(wait);
        if (wait <= 0)
            AskForCode();
    }

    void AskForCode() => LoginHttpRequest.Inst.SMSCodeSendFirst(phone.strMobileNum, phone.strAreaCode, CodeType.STOPUSEACC);

    void OnTyped(string text)
    {
        Filled.currenDeletAccsmsCode = text;
        LoginHttpRequest.Inst.SMSVerify(phone.strMobileNum, phone.strAreaCode, text, CodeType.STOPUSEACC);
    }

    void OnSent()
    {
        Filled.m_deletAccSMSCodeNextTime = TimeHelper.ServerSeconds + Pause;
        Obtain.Wait(Pause);
    }

    void OnChecked(bool isRight)
    {
        if (!isRight)
        {
            Code.Refuse();
            return;
        }
        // He comes back to it when he closes what opens now, and can only go on by typing.
        Code.Clear();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccResult);
    }
}
