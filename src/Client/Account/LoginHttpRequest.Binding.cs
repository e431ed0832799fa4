using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna;

// Linking the account with a phone or with another network, so that the player gets in from everywhere.
public sealed partial class LoginHttpRequest
{
    /// <summary>The account service's numbers of the other networks.</summary>
    enum ThirdParty
    {
        Facebook = 2,
        Apple = 4,
        Huawei = 6,
    }

    /// <summary>Links the guest's account with one of another network.</summary>
    public void BindFb(string token, string userId, string url, int type, string appledisplayName)
    {
        var body = new JsonObject { ["thirdPartyUserId"] = userId, ["thirdPartyToken"] = token, ["thirdPartySecret"] = "", ["type"] = type };
        var facebook = FaceBookUtils.Inst;
        if (type == (int)ThirdParty.Facebook && facebook.LimitToken.Length > 0)
        {
            body["AuthenticationToken"] = facebook.LimitToken;
            body["Nonce"] = facebook.LimitNonce;
            body["AppId"] = facebook.AppId;
        }
        ShowLoading();
        Post(HttpBody.AccountRelation + HttpFix.VisitorBindThirdPartyAndJudgement, body, text =>
        {
            switch ((ThirdParty)type)
            {
                case ThirdParty.Facebook:
                    OnGetBindData(text, LoginType.FACEBOOK);
                    break;
                case ThirdParty.Apple:
                    OnGetBindData(text, LoginType.APPLE, appletoken: token, appleuid: userId);
                    break;
                case ThirdParty.Huawei:
                    OnGetBindData(text, LoginType.HUAWEI);
                    break;
            }
        }, () =>
        {
            UIManager.Inst.HideBigLoading();
            UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
            UIManager.Inst.MakeSpecifyToast("Binding failed", ToastDelayType.ShortDelay);
        });
    }

    /// <summary>Links the guest's account with a phone number and a password.</summary>
    public void UserMobileBindAndJudument(string smsCode, string pass, string mobile) =>
        Post(HttpBody.AccountRelation + HttpFix.VisitorBindMobileAndJudgement, PhoneBody(mobile, pass, smsCode), text =>
        {
            RememberPhone(mobile, pass);
            OnGetBindData(text, LoginType.MOBILE, mobile, pass);
        }, () =>
        {
            UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
            TellNoAnswer();
        });

    /// <summary>What links a number: the code that proves it, and the password that it gets.</summary>
    internal static JsonObject PhoneBody(string mobile, string pass, string smsCode) => new()
    {
        ["smsCode"] = smsCode,
        ["mobile"] = OptimizePhone(mobile),
        ["areaCode"] = AreaCode,
        ["password"] = HashPassword(pass),
        ["nationalityId"] = PPDefine.GetUserCountryIDLogin(),
    };

    public void OnGetBindData(string text, LoginType type, string number = "", string password = "", string appletoken = "", string appleuid = "")
    {
        UIManager.Inst.HideBigLoading();
        _ = LoginReply.TryParse(text, out var reply);
        if (reply.Code != ErrorCodeDefine.Success)
            UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
        switch (reply.Code, type)
        {
            case (ErrorCodeDefine.Success, _):
                FinishBinding(type, number, password, appletoken, appleuid);
                break;
            case (ErrorCodeDefine.NumberTaken, LoginType.MOBILE):
                AskToLogIn("mobilelogintip", () => MBLogin(number, password, null));
                break;
            case (ErrorCodeDefine.NetworkTaken, LoginType.FACEBOOK):
                AskToLogIn("facebooklogintip", () => StartFbLogin(null));
                break;
            default:
                UIManager.Inst.ToastErrorByID(reply.Code, ToastDelayType.ShortDelay);
                break;
        }
    }

    /// <summary>There is an account already: the player can use that one.</summary>
    static void AskToLogIn(string question, Action logIn) =>
        UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Confirm, question, logIn, null, "confirm", "cancel", "gotit");

    void FinishBinding(LoginType type, string number, string password, string appletoken, string appleuid)
    {
        PlayerData.Inst.LoginType = (int)type;
        PlayerData.UpdatePlayerLoginType((int)type);
        if (UIManager.Inst.ExistUI(UIDataMgr.UILogin))
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UILogin);
            UIDataMgr.UIStart.Tell(StartOP.HIDE_LOGIN_BTNS);
        }
        switch (type)
        {
            case LoginType.MOBILE:
                if (SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN) && number.Length > 0 && password.Length > 0)
                    MBLogin(number, password, null);
                HallNet.Inst.SendFlushCurrency();
                EventManager.Inst.OnAccountBind.Invoke();
                break;
            case LoginType.FACEBOOK:
                StartFbLogin(null);
                break;
            case LoginType.APPLE when appletoken.Length > 0 && appleuid.Length > 0:
                StartAppleLogin(appletoken, appleuid, null);
                break;
        }
        PlayerData.Inst.RequestLevelList();
        UIManager.Inst.MakeSpecifyToast("ids_toast_bindingscceed", ToastDelayType.ShortDelay);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISetting);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIFaceBookLogin);
    }

    // What the server knows of a number

    /// <summary>Asks whether the device has a guest's account, and whether the number has one.</summary>
    public void OnCheckVisitorAccount(int registerType, string areaCode, string mobile, string thirdPartyUserId) =>
        VornaSwaggerApi.CheckVisitorAccount(new CheckVisitorAccountParamModel
        {
            deviceId = GameData.Inst.m_deviceId,
            registerType = registerType,
            areaCode = areaCode,
            mobile = mobile,
            thirdPartyUserId = thirdPartyUserId,
        }).Then(reply =>
        {
            (HallData.Inst.m_phoneNumber, HallData.Inst.visitor) = (mobile, reply);
            if (GameMain.m_inst.LoginType == LoginType.MOBILE && reply != null)
                UIDataMgr.UILogin.Tell(LoginOP.NUMBER_CHECKED, reply.hasVisitor, reply.isBind);
        }).Catch(error =>
        {
            // A second tap gets the answer then.
            if (error.Message == VornaSwaggerClient.TakenOver)
                return;
            UIManager.Inst.HideBigLoading();
            UIManager.Inst.MakeSpecifyToast("noneterror", ToastDelayType.MiddleDelay);
        });

    /// <summary>Asks whether a number that is to be linked is still free.</summary>
    public void SendVerifyMobildIsAlreadRegisterRquest(string mobile) =>
        Post(HttpBody.AccountRelation + "MobileIsRegister", new JsonObject { ["mobile"] = OptimizePhone(mobile), ["areaCode"] = GameData.Inst.AreaCode }, text =>
        {
            if (!LoginReply.TryParse(text, out var reply))
                return;
            if (reply.Code is not (ErrorCodeDefine.NumberTaken or ErrorCodeDefine.NumberFree))
            {
                UIManager.Inst.ToastErrorByID(reply.Code, ToastDelayType.ShortDelay);
                return;
            }
            var isTaken = reply.Code == ErrorCodeDefine.NumberTaken;
            if (isTaken)
                UIManager.Inst.MakeSpecifyToast("linkfail", ToastDelayType.ShortDelay);
            UIDataMgr.UILogin.Tell(LoginOP.LINK_VERIFY_PHONE_REGISTER, isTaken);
            UIDataMgr.UILinkToMobile.Tell(LinkToMobileOP.VerifyMobileIsRegister, isTaken);
        }, TellNoAnswer);
}
