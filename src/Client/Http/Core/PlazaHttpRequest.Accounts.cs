using System.Globalization;
using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna;

// The account's pages: what it is linked with, the codes that prove a change, and the way out and back.
public sealed partial class PlazaHttpRequest
{
    const int SecondsOfDay = 86_400;

    // Links

    public void SendAccountRelateInfoRequest() => Send(HttpHead.AccountUrl + VornaSwaggerProtocal.AccountRelateInfo, null, GetAccountRelateInfo);

    static void GetAccountRelateInfo(JsonObject reply)
    {
        var player = PlayerData.Inst;
        player.RelateInfoList.Clear();
        player.NewAccuntBindMobile = null;
        if (CodeOf(reply) != ErrorCodeDefine.Success)
            return;
        MobileInfo? phone = null;
        foreach (var link in (reply["data"] as JsonArray ?? []).OfType<JsonObject>())
        {
            var type = link["registerType"].ToInt32();
            if (link["isRelated"]?.ToString() is { } text && bool.TryParse(text, out var isRelated) && isRelated)
            {
                player.RelateInfoList.Add(type);
                if (type == (int)LoginType.MOBILE)
                    phone = new MobileInfo(link["areaCode"]?.ToString() ?? "", link["mobile"]?.ToString() ?? "");
            }
            if (link["email"] is { } mail)
                player.AccuntBindMail = mail.ToString();
            if (type == (int)LoginType.MOBILE)
                UIDataMgr.UILinkAcc.Tell(LinkAccOp.ShowLinkInfo, phone?.ToString() ?? "");
        }
        player.NewAccuntBindMobile = phone;
        var hall = HallManager.m_inst;
        (hall.currenDeletAccAreaCode, hall.currenDeletAccMobile) = (phone?.strAreaCode ?? "", phone?.strMobileNum ?? "");
        UIDataMgr.UIDeletAccType.Tell(DeletAccTypeOp.GEIINFO, player.RelateInfoList, phone);
    }

    /// <summary>Links a phone to the account that is logged in.</summary>
    public void SendAccountRelateMobileAndJudgment(string mobine, string pass, string smsCode)
    {
        var phone = new MobileInfo(GameData.Inst.AreaCode.ToString(CultureInfo.InvariantCulture), LoginHttpRequest.OptimizePhone(mobine));
        Send(HttpHead.AccountUrl + VornaSwaggerProtocal.AccountRelateMobileAndJudgment, LoginHttpRequest.PhoneBody(mobine, pass, smsCode), reply =>
        {
            if (CodeOf(reply) != ErrorCodeDefine.Success)
            {
                UIManager.Inst.ToastErrorByID(CodeOf(reply), ToastDelayType.ShortDelay);
                return;
            }
            PlayerData.Inst.NewAccuntBindMobile = phone;
            if (PlayerData.Inst.IsTourist)
            {
                // With a number a guest is none any more.
                PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
                PlayerData.UpdatePlayerLoginType((int)LoginType.MOBILE);
                EventManager.Inst.OnAccountBind.Invoke();
            }
            UIDataMgr.UILinkAcc.Tell(LinkAccOp.ShowLinkInfo, phone.ToString());
            UIManager.Inst.CloseUIForms(UIDataMgr.UILogin);
            UIManager.Inst.MakeSpecifyToast("ids_toast_linksucc", ToastDelayType.ShortDelay);
        });
    }

    // The way out, and back

    public void SendCheckAccountStoped() => Send(HttpHead.AccountUrl + VornaSwaggerProtocal.CheckAccountStoped, null, reply =>
    {
        if (CodeOf(reply) != ErrorCodeDefine.Success)
        {
            UIManager.Inst.ToastErrorByID(CodeOf(reply), ToastDelayType.ShortDelay);
            return;
        }
        if (reply["data"] is not JsonObject data || data["canStop"] is not { } canStop)
            return;
        if (canStop.ToString() == "true")
        {
            EventManager.Inst.ShowDeletAccount.Invoke();
            return;
        }
        var hall = HallData.Inst;
        if (data["stopDays"] != null)
            hall.deletAccStopDays = data["stopDays"].ToInt32();
        var end = data["beginTimeSpan"] == null ? ""
            : TimeHelper.ConvertToString(data["beginTimeSpan"].ToLong() + hall.deletAccStopDays * SecondsOfDay, false, "dd-MM-yyyy");
        UIManager.Inst.MakeToast(TextFormat.Fill(LocalizationManager.GetLocalizationToastData("ids_toast_delete_account1"), end, hall.deletAccStopDays), ToastDelayType.ShortDelay);
    });

    /// <param name="type">How the player proves himself, as a number of <see cref="LoginType"/>.</param>
    public void SendStopUseAccount(int id, int type, string smsCode, string mobile, string areaCode, string thirdPartyUserId, string thirdPartyToken, string reasonText)
    {
        var body = new JsonObject
        {
            ["reasonId"] = id,
            ["smsCode"] = smsCode,
            ["mobile"] = mobile,
            ["areaCode"] = areaCode,
            ["type"] = type,
            ["thirdPartyUserId"] = thirdPartyUserId,
            ["thirdPartyToken"] = thirdPartyToken,
            ["reasonText"] = reasonText,
        };
        var facebook = FaceBookUtils.Inst;
        if (type == (int)LoginType.FACEBOOK && facebook.LimitToken.Length > 0)
        {
            body["AuthenticationToken"] = facebook.LimitToken;
            body["Nonce"] = facebook.LimitNonce;
            body["AppId"] = facebook.AppId;
        }
        Send(HttpHead.AccountUrl + VornaSwaggerProtocal.StopUseAccount, body, GetStopUseAccount);
    }

    static void GetStopUseAccount(JsonObject reply)
    {
        var code = CodeOf(reply);
        if (code != ErrorCodeDefine.Success)
        {
            if (code == ErrorCodeDefine.CannotDeleteYet)
                BackToSettings();
            UIManager.Inst.ToastErrorByID(code, ToastDelayType.ShortDelay);
            return;
        }
        UIManager.Inst.HideBigLoading();
        HallManager.m_inst.LogOut(false, null, OfferGuest);
        FaceBookUtils.Inst.LogOut();
        UIManager.Inst.MakeSpecifyToast("ids_toast_delete_account2", ToastDelayType.ShortDelay);
    }

    /// <summary>Whoever was a guest can begin anew as one.</summary>
    static void OfferGuest()
    {
        if (PlayerPrefs.GetInt(PPDefine.UserLoginType, 0) != 0 && GameMain.m_inst.LoginType != LoginType.GUEST)
            return;
        PlayerPrefs.DeleteKey(PPDefine.UserLogined);
        UIDataMgr.UIStart.Tell(StartOP.SHOW_GUEST);
    }

    /// <summary>The player stays: all steps of the way out close.</summary>
    public static void BackToSettings()
    {
        UIData[] steps =
        [
            UIDataMgr.UIDeletAccLastSure, UIDataMgr.UIDeletAccSure, UIDataMgr.UIDeletAccResult, UIDataMgr.UIDeletCheck, UIDataMgr.UIDeletAccType,
            UIDataMgr.UIDeletAccreson, UIDataMgr.UIDeletAccountAgree,
        ];
        foreach (var step in steps.Where(UIManager.Inst.ExistUI))
            UIManager.Inst.DestoryUIForms(step);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
    }

    /// <summary>Another network confirms that the player is who he says. Only its yes leads on.</summary>
    public void SendThirdPartyJudgment(int type, string token, string id)
    {
        var request = new ThirdPartyJudgmentParamModel { type = type, thirdPartyUserId = id, thirdPartyToken = token };
        if (type == (int)LoginType.FACEBOOK)
        {
            var facebook = FaceBookUtils.Inst;
            (request.authenticationToken, request.nonce, request.appId) = (facebook.LimitToken, facebook.LimitNonce, facebook.AppId);
        }
        VornaSwaggerApi.ThirdPartyJudgment(request).Then(static isConfirmed =>
        {
            if (isConfirmed)
                UIDataMgr.UIDeletAccType.Tell(DeletAccTypeOp.CONTINUE);
        });
    }

    public void SendResumeAccount() => VornaSwaggerApi.ResumeAccount().Then(static isResumed =>
    {
        if (!isResumed)
            return;
        UIManager.Inst.MakeSpecifyToast("ids_toast_delete_account3", ToastDelayType.ShortDelay);
        UIDataMgr.UIActivityAcc.Tell(ActivityAccOp.ACTIVITYSUCCESE);
    });

    /// <summary>The settings page hears the answer under the path's name.</summary>
    public void RequestDeleteAccountInfo() => VornaSwaggerApi.AccountStopUseInfo();

    public void RequestDeleteAccountPin() => VornaSwaggerApi.GeneratePinCode()
        .Then(static model => EventManager.Inst.GeneratePinCodeResponse.Invoke(model?.pinCode ?? ""))
        .Catch(TellNoNet);

    /// <summary>Codes of the server are told where they arrive.</summary>
    static void TellNoNet(Exception error)
    {
        if (!int.TryParse(error.Message, CultureInfo.InvariantCulture, out _))
            UIManager.Inst.MakeSpecifyToast("ids_toast_noNetError", ToastDelayType.ShortDelay);
    }

    // Codes. Whichever of the two pages is open takes the answer

    public void SendEmailCodeNew(SendEmailCodeParamModel model) => VornaSwaggerApi.SendEmailCodeNew(model).Then(TellCodeIsSent);

    public void GetMobileCode(SmsCodeAddV2ParamModel model) => VornaSwaggerApi.SmsCodeJudAddNew(model).Then(TellCodeIsSent);

    public void GetMobileCodeGeeTest(SmsCodeAddV2ParamModel model) => VornaSwaggerApi.GeeTestJudAddNewV2(model).Then(TellCodeIsSent);

    public void SmsCodeJudAddNewV2GeeTest(SmsCodeAddV3ParamModel model) => VornaSwaggerApi.SmsCodeJudAddNewV2(model).Then(TellCodeIsSent);

    static void TellCodeIsSent(VerificationCodeRepModel? reply) => Tell(LinkToMobileOP.MobileOPGetSMSCode, LinkToMailOP.GetSMSCode, reply);

    public void CheckCanOperateBindMobile(CheckCanUnbound model) => VornaSwaggerApi.CheckCanUnbound(model)
        .Then(static reply => Tell(LinkToMobileOP.CheckOperMobileLimit, LinkToMailOP.CheckUnbindMailLimit, reply));

    public void VerificationEmailCode(VerificationCodeModel model) => VornaSwaggerApi.VerificationEmailCode(model)
        .Then(static reply => Tell(LinkToMobileOP.MailAssistanceVerificationSMSCode, LinkToMailOP.VerificationCode, reply));

    public void VerificationMobileCode(SmsCodeJudgmentV2ParamModel model) => VornaSwaggerApi.SmsCodeJudgmentNew(model)
        .Then(static reply => Tell(LinkToMobileOP.MobileOPVerificationSMSCode, LinkToMailOP.MobileAssistanceVerificationCode, reply));

    public void MailAssistanceVerificationMobileCode(VerificationCodeModel model) => VornaSwaggerApi.OnlyVerificationEmailCode(model)
        .Then(static reply => Tell(LinkToMobileOP.MailAssistanceVerificationSMSCode, null, reply));

    public void AccounUnbindMobileAndJudgment(ChangeMobileParamModel model) => VornaSwaggerApi.AccounUnbindMobileAndJudgment(model)
        .Then(static reply => Tell(LinkToMobileOP.MobileOPVerificationSMSCode, null, reply));

    public void AccounChangeMobileAndJudgment(ChangeMobileParamModel model) => VornaSwaggerApi.AccounChangeMobileAndJudgment(model)
        .Then(static reply => Tell(LinkToMobileOP.ChangeBindVerificationSMSCode, null, reply));

    static void Tell<T>(UIMessage<T> phonePage, UIMessage<T>? mailPage, T? reply) where T : class
    {
        if (reply == null)
            return;
        UIDataMgr.UILinkToMobile.Tell(phonePage, reply);
        if (mailPage != null)
            UIDataMgr.UILinkToMail.Tell(mailPage, reply);
    }
}
