/*
 * Fits FeedbackWindow to somebody without an account: messages are fetched by device, and a mail
 * address goes along with each one sent. The address is filled in from PlayerPrefs, CanSend asks
 * only that it isn't empty, and Check reads it properly and stores it.
 */
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Somebody who can't come in writes to those who run the game, and leaves his mail address for the answer.</summary>
public sealed class UINewLoginFeedBack : FeedbackWindow
{
    [Bind] readonly InputField m_inputField = null!;

    protected override bool CanSend => HasText && m_inputField.Content.Length > 0;

    protected override void InitComponent()
    {
        base.InitComponent();
        // CanSend depends on the address too, so the button is judged anew at each change.
        m_inputField.onChanged.Add(_ => UpdateSendButton());
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(EventManager.Inst.onLoginFeedbackMsgList, OnFeedbackMsgList);
        Hear(EventManager.Inst.onLoginFeedbackMsgHasNew, AskForMessages);
    }

    protected override void UpdateInfo()
    {
        // Filled in before the base goes on, and without the event, so that UpdateSendButton isn't
        // called by it.
        m_inputField.SetWithoutEvent(PlayerPrefs.GetString(PPDefine.UserMail));
        base.UpdateInfo();
    }

    protected override bool IsOwn(FeedbackMsgModelV2 message) => !message.isOther;

    protected override void AskForMessages()
    {
        HallData.Inst.LoginFeedbackHasNew = false;
        PlazaHttpRequest.Inst.GetFeedbackMsgListByDeviceId(0, PageSize);
    }

    protected override Task<FilePresignedUrlModel?> PlaceForPicture(string fileName) => VornaSwaggerApi.GetFeedbackPresignedUrl(
        new FilePresignedUrlParamModel { type = (int)S3UploadType.LoginFeedback, fileName = fileName, deviceId = GameData.Inst.m_deviceId }).Async();

    protected override bool Check()
    {
        var mail = m_inputField.Content;
        // An empty address and an unreadable one get different toasts; neither is stored.
        if (MailAddresses.Read(mail) == null)
        {
            UIManager.Inst.MakeSpecifyToast(mail.Length == 0 ? "ids_toast_beforeloginfeedback_01" : "ids_toast_beforeloginfeedback_04");
            return false;
        }
        PlayerPrefs.SetString(PPDefine.UserMail, mail);
        return true;
    }

    /// <summary>
    /// Trimmed only here: the stored address keeps its blanks.
    /// </summary>
    protected override void Send(string text, string picture) =>
        PlazaHttpRequest.Inst.LoginFeedbackMsgAdd(m_inputField.Content.Trim(), text, picture, SendSuccess, SendFail);

    protected override void SendSuccess()
    {
        UIManager.Inst.MakeSpecifyToast("ids_toast_beforeloginfeedback_03");
        base.SendSuccess();
    }
}
