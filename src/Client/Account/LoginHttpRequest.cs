using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// The account service: the server list, the server's clock, every way to log in, and logging out.
/// </summary>
public sealed partial class LoginHttpRequest : Singleton<LoginHttpRequest>
{
    const int SyncTimeCd = 10;

    double lastSyncTimeDate;

    /// <summary>The server's clock is known.</summary>
    public bool initTime { get; set; }

    /// <summary>A server list with at least one hall has been installed.</summary>
    public bool HasServerModel { get; set; }

    // Clock

    /// <param name="forceRequest">Ask even when the last question is less than ten seconds old.</param>
    public void SyncTime(bool forceRequest)
    {
        if (!forceRequest && lastSyncTimeDate + SyncTimeCd >= Clock.RealTime)
            return;
        lastSyncTimeDate = Clock.RealTime;
        VornaSwaggerApi.GetServiceCurrentTime().Then(OnGetServerTime);
    }

    void OnGetServerTime(long time)
    {
        // An answer without a time must not set the clock back to 1970: every later signature would be wrong.
        if (time <= 0)
            return;
        initTime = true;
        TimeHelper.SyncServerTime(time);
    }

    // Server list

    public void RequestGatewayUrl(Action? success = null, Action? fail = null) => VornaSwaggerApi.GetGatewayModels()
        .Then(res =>
        {
            if (res == null)
            {
                UseStoredServers(success, fail);
                return;
            }
            OnReqGatewayRes(res);
            success?.Invoke();
            if (res.serverNode is { Count: > 0 })
                PlayerPrefs.SetString(PPDefine.GatewayCache, JsonSerializer.Serialize(res, Utils.JsonSerializerOptions));
        })
        .Catch(_ => UseStoredServers(success, fail));

    void UseStoredServers(Action? success, Action? fail)
    {
        if (PlayerPrefs.HasKey(PPDefine.GatewayCache) && Utils.JDeserializeObject<ServerNodeDataModel>(PlayerPrefs.GetString(PPDefine.GatewayCache, "{}")) is { } stored)
        {
            stored.serviceCurrentTime = TimeHelper.ServerMilliseconds;
            OnReqGatewayRes(stored);
            success?.Invoke();
            return;
        }
        NetConfig.AddDefaultNetConfig();
        UIDataMgr.UIStart.Tell(StartOP.SHOWTIP);
        fail?.Invoke();
    }

    void OnReqGatewayRes(ServerNodeDataModel res)
    {
        GameData.ElTrackSwitch = res.elTrackSwitch;
        GameData.DefaultPrivacyToggle = res.privacySwitch;
        if (res.elTrackSwitch && PlayerPrefsUtil.GetBool(PPDefine.PrivacyToggle, res.privacySwitch))
            OSUtils.AfterAgreePrivacy();
        NetConfig.ClearHallIP();
        if (res.serverNode is { Count: > 0 } halls)
        {
            NetConfig.SetHallIPs([.. halls.Select(hall => hall.host ?? "")]);
            HasServerModel = true;
        }
        else
        {
            UIDataMgr.UIStart.Tell(StartOP.SHOWTIP);
        }
        GatewayDefine.gatewayModel = res;
        OnGetServerTime(res.serviceCurrentTime);
    }

    // Logins

    public void StartGuestLogin()
    {
        ReportStep(NewPlayerLoginStep.VisitorLoginStart);
        Post(HttpBody.AccountRelation + HttpFix.VisitorLogin, WithDevice(new AccountAddV2ParamModel { nationalityId = PlayerData.Inst.CountryOfDevice?.id ?? 0 }), text =>
        {
            PlayerPrefs.SetInt(PPDefine.int_guestLogin, 1);
            OnGetLoginData(text, LoginDetailEnum.None);
        }, () =>
        {
            UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
            UIManager.Inst.MakeSpecifyToast("ids_toast_noNetError", ToastDelayType.MiddleDelay);
            ReportStep(NewPlayerLoginStep.VisitorLoginError);
        });
    }

    /// <summary>Makes a guest account that a social identity is then bound to.</summary>
    public void StartGuestLoginByFBOrApple(Action? act, string appletoken, string appleuid, string appledisname) =>
        Post(HttpBody.AccountRelation + HttpFix.VisitorLogin, new JsonObject
        {
            ["deviceId"] = GameData.Inst.m_deviceId,
            ["deviceType"] = GameData.Inst.DeviceType,
            ["downloadChannelId"] = GameData.Inst.DownloadChannelId,
            ["languageId"] = LanguageManager.Inst.LangID,
            ["ignoreOther"] = true,
            ["isBind"] = true,
        }, text =>
        {
            PlayerPrefs.SetInt(PPDefine.int_guestLogin, 1);
            OnGetLoginData(text, LoginDetailEnum.None, instead: () =>
            {
                if (act != null)
                    act();
                else if (appletoken.Length > 0 && appleuid.Length > 0)
                    BindFb(appletoken, appleuid, PlayerData.Inst.avatarUrl, 4, appledisname);
            });
        }, () => UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS));

    public void StartFbLogin(Action? action)
    {
        ShowLoading();
        GameData.IsFacebookLogin = false;
        var facebook = FaceBookUtils.Inst;
        var body = WithDevice(new ThirdPartyAccountAddV2ParamModel
        {
            thirdPartyToken = facebook.m_token,
            thirdPartyUserId = facebook.m_id,
            nonce = facebook.LimitNonce,
            authenticationToken = facebook.LimitToken,
            appId = facebook.AppId,
        });
        Post(HttpBody.AccountRelation + HttpFix.LoginByFacebook, body, text =>
        {
            GameData.IsFacebookLogin = LoginReply.IsSuccess(text);
            OnGetLoginData(text, LoginDetailEnum.None);
            action?.Invoke();
        }, () =>
        {
            UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
            UIManager.Inst.HideBigLoading();
            UIManager.Inst.MakeSpecifyToast("noneterror", ToastDelayType.MiddleDelay);
        });
    }

    public void StartAppleLogin(string token, string id, Action? act) =>
        Post(HttpBody.AccountRelation + HttpFix.LoginByApple, WithDevice(new ThirdPartyAccountAddV2ParamModel { thirdPartyToken = token, thirdPartyUserId = id, plateType = 1 }), text =>
        {
            act?.Invoke();
            OnGetLoginData(text, LoginDetailEnum.None);
        }, FailOnStart);

    public void StartHUAWEILogin(string token, string userId, Action? callback)
    {
        ShowLoading();
        var body = WithDevice(new ThirdPartyAccountAddV2ParamModel
        {
            thirdPartyToken = token,
            thirdPartyUserId = userId,
            thirdPartyUserName = HuaWeiAccountManager.HuaweiAccountName,
        });
        Post(HttpBody.AccountRelation + HttpFix.LoginByHuaWei, body, text =>
        {
            OnGetLoginData(text, LoginDetailEnum.None);
            callback?.Invoke();
        }, FailOnStart);
    }

    /// <param name="action">Runs before the reply is applied, and only when the server let the player in.</param>
    public void MBLogin(string mb, string pass, Action? action)
    {
        ShowLoading();
        Post(HttpBody.AccountRelation + "LoginByMobilePwd", new JsonObject
        {
            ["mobile"] = OptimizePhone(mb),
            ["areaCode"] = AreaCode,
            ["password"] = HashPassword(pass),
            ["languageId"] = LanguageManager.Inst.LangID,
        }, text =>
        {
            RememberPhone(mb, pass);
            if (LoginReply.IsSuccess(text))
                action?.Invoke();
            OnGetLoginData(text, LoginDetailEnum.MobileLogin);
        }, FailOnStart);
    }

    /// <param name="act">Runs after the reply has been applied, and only when the server let the player in.</param>
    public void MBRegister(string mobile, string pass, string smsCode, Action? act)
    {
        ShowLoading();
        var body = WithDevice(new MobileAccountAddV2ParamModel
        {
            smsCode = smsCode,
            mobile = OptimizePhone(mobile),
            areaCode = AreaCode,
            password = HashPassword(pass),
            nationalityId = PPDefine.GetUserCountryIDLogin(),
        });
        Post(HttpBody.AccountRelation + HttpFix.MobileRegisterBySmsCode, body, text => FinishPhone(text, mobile, pass, LoginDetailEnum.MobileRegist, act), OnLoginError);
    }

    public void MBSetPwd(string mb, string pass, string smsCode, Action? act)
    {
        ShowLoading();
        Post(HttpBody.AccountRelation + HttpFix.SetPwdBySmsCode, new JsonObject
        {
            ["smsCode"] = smsCode,
            ["mobile"] = OptimizePhone(mb),
            ["areaCode"] = GameData.Inst.AreaCode,
            ["newPwd"] = HashPassword(pass),
        }, text => FinishPhone(text, mb, pass, LoginDetailEnum.MobileForgetPwd, act), OnLoginError);
    }

    void FinishPhone(string text, string mobile, string pass, LoginDetailEnum detail, Action? act)
    {
        RememberPhone(mobile, pass);
        OnGetLoginData(text, detail);
        if (LoginReply.IsSuccess(text))
            act?.Invoke();
    }

    /// <summary>A suspended account logs in again with these. They never leave the memory.</summary>
    static void RememberPhone(string mobile, string pass)
    {
        HallData.Inst.m_phoneNumber = mobile;
        HallData.Inst.m_phonePass = pass;
    }

    public void LoginOut()
    {
        // The request takes the token when it is queued, so it goes before the logout clears it.
        VornaSwaggerApi.LoginOut();
        HallManager.m_inst.LogOut(false);
        FaceBookUtils.Inst.LogOut();
    }

    /// <summary>The number as it follows the code of the country that was chosen.</summary>
    public static string OptimizePhone(string num) => PhoneNumbers.AfterCode(num, GameData.Inst.AreaCode);

    public static string HashPassword(string password) => KestroHelper.MD5Encrypt(KestroHelper.Sha256(password + DeploymentSettings.Current.PasswordSalt));

    static string AreaCode => GameData.Inst.AreaCode.ToString(CultureInfo.InvariantCulture);

    /// <summary>A login's body: the model, and the device that asks.</summary>
    static JsonObject WithDevice<T>(T model)
    {
        var data = GameData.Inst;
        var body = JsonSerializer.SerializeToNode(model, Utils.JsonSerializerOptions)!.AsObject();
        body["deviceId"] = data.m_deviceId;
        body["deviceType"] = data.DeviceType;
        body["downloadChannelId"] = data.DownloadChannelId;
        body["languageId"] = LanguageManager.Inst.LangID;
        body["boxId"] = data.SMDeviceId;
        body["shuzilmId"] = data.ShuzilmDeviceId;
        body["shuzilmOAID"] = data.ShuzilmOAID;
        return body;
    }

    static void Post<T>(string path, T body, Action<string> success, Action fail) =>
        HttpRequestManager.Inst.StartHttpRequest(HttpHead.AccountUrl + path, body, RequestType.Post, success, _ => fail());

    // The reply of every login

    /// <param name="instead">Runs in place of connecting the hall.</param>
    void OnGetLoginData(string text, LoginDetailEnum detailEnum, Action? instead = null)
    {
        if (!LoginReply.TryParse(text, out var reply))
        {
            FailOnStart();
            return;
        }

        if (reply is { Code: ErrorCodeDefine.Success, Data: not null } && string.IsNullOrEmpty(reply.Text("token")))
        {
            FailOnStart();
            return;
        }

        UIManager.Inst.HideBigLoading();
        if (reply.Code != ErrorCodeDefine.Success || reply.Data == null)
        {
            Refuse(reply.Code);
            return;
        }

        UIManager.Inst.ClearPopSequence();
        ReportStep(NewPlayerLoginStep.ApiLoginSuccss);
        LoginStatistics.ReportResult(GameMain.m_inst.LoginType, detailEnum);
        if (reply.IsTrue("isStop"))
            OfferReactivation(reply);
        else
            Accept(text, reply, instead);
    }

    static void Refuse(int code)
    {
        UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
        UIDataMgr.UIStart.Tell(StartOP.SHOWTIP);
        switch (code)
        {
            case ErrorCodeDefine.NoGuestLogin:
                PlayerPrefs.SetInt(PPDefine.int_guestLogin, 1);
                UIDataMgr.UIStart.Tell(StartOP.HIDE_GUEST);
                UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
                UIManager.Inst.ToastErrorByID(code, ToastDelayType.ShortDelay);
                break;
            case ErrorCodeDefine.Stopped:
                UIManager.Inst.ShowUIForms(UIDataMgr.UIActivityAcc);
                break;
            default:
                UIManager.Inst.ToastErrorByID(code, ToastDelayType.ShortDelay);
                break;
        }
    }

    static void OfferReactivation(LoginReply reply)
    {
        if (PlayerPrefs.GetInt(PPDefine.UserLoginType, 0) == 0 || GameMain.m_inst.LoginType == LoginType.GUEST)
        {
            UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
            UIDataMgr.UIStart.Tell(StartOP.SHOW_GUEST);
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIActivityAcc);
        if (reply.Text("token") is not { } token)
            return;
        if (PlayerData.Inst.token.Length > 0)
            PlayerData.Inst.lasttoken = PlayerData.Inst.token;
        PlayerData.Inst.UpdateToken(token);
    }

    static void Accept(string text, LoginReply reply, Action? instead)
    {
        var player = PlayerData.Inst;
        var former = player.id;
        var hall = HallData.Inst;
        hall.IsFirstLogin = true;
        if (GameMain.m_inst.LoginType == LoginType.MOBILE && hall.LoginStatisticType != LoginStatisticType.none)
            PlazaHttpRequest.Inst.SendLoginStatistic(hall.LoginStatisticType, hall.m_araeCode, hall.m_phoneNumber, LoginStatisticStepType.login);
        if (UIManager.Inst.ExistUI(UIDataMgr.UIActivityAcc))
            UIManager.Inst.CloseUIForms(UIDataMgr.UIActivityAcc);
        UIManager.Inst.CloseUIForms(UIDataMgr.UILogin);
        UIDataMgr.UIStart.Tell(StartOP.HIDE_LOGIN_BTNS);
        PlayerPrefsUtil.SetBool(PPDefine.UserLogined, true);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISetting);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIFaceBookLogin);

        player.ParseData(text);
        if (player.LoginType == (int)LoginType.GUEST && PlayerPrefs.GetString(PPDefine.NewGuestFirstLoginDate, "").Length == 0)
            PlayerPrefs.SetString(PPDefine.NewGuestFirstLoginDate, $"{TimeHelper.Today}");
        if (GameMain.m_inst.LoginType == LoginType.FACEBOOK || player.LoginType == (int)LoginType.FACEBOOK)
            FaceBookUtils.Inst.GetFaceBookFriendsList();
        GameData.Inst.IsLoginSignPop = true;
        GameData.Inst.ForceRequestPopInfo = true;
        player.IsLogined = false;
        EventManager.Inst.OnAccountLogin.Invoke();
        if (player.id != former)
        {
            ChatRoom.UIHelper.ExitChatRoom(false, true, true, true, ChatRoom.LeaveRoomReason.Other);
            EventManager.Inst.OnSwitchAccount.Invoke();
        }
        if (reply.IsTrue("isRegister"))
            AnalyticsUtils.SendEvent("gg_complete_registration");

        if (instead != null)
            instead();
        else
            ConnectHall();
    }

    static void ConnectHall()
    {
        UIDataMgr.UIStart.Tell(StartOP.RESET_TIMEOUT);
        // A line that is to come back keeps what the last player has decided.
        if (HallNet.Inst.IsOpen() || HallNet.Inst.keepConnect)
            HallNet.Inst.DisConnect(1);
        HallNet.Inst.StartConnect();
    }

    void FailOnStart()
    {
        UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
        OnLoginError();
    }

    void OnLoginError()
    {
        ReportStep(NewPlayerLoginStep.ApiLoginFail);
        UIManager.Inst.HideBigLoading();
        UIManager.Inst.MakeSpecifyToast("ids_toast_noNetError", ToastDelayType.ShortDelay);
    }

    static void ShowLoading() => UIManager.Inst.ShowBigLoading(0, true, "ids_toast_loading", null);

    static void ReportStep(NewPlayerLoginStep step) => PlazaHttpRequest.Inst.SendNewPlayerLoginStep(LoginStatisticType.loginReport, step);
}
