using System.Collections;
using Common;
using GameHall;
using GameHallV2;
using Vorna;
using Vorna.Engine;
using VornaSwagger;
using ErrorCode = GameHall.ErrorCode;
using MultiLanguageConfig = Common.MultiLanguageConfig;
using OperateResult = GameHall.OperateResult;

namespace Net.Message.Handle.Hall;

/// <summary>The hall's answer to the login, and the settings that follow it.</summary>
public sealed class LoginHandler : IBaseHandler
{
    const int LeastLevelForPass = 4;

    [HallMessageBody(Command.Login, "login")]
    void OnLoginResponse(LoginResponse reply)
    {
        try
        {
            RelationLogic.Inst.LoginInit();
            ReportEntering();
            if (!UIManager.Inst.ExistUI(UIDataMgr.UILudo))
                UIManager.Inst.HideBigLoading();
            if (reply.Result == OperateResult.Success)
                Enter(reply);
            else
                Refuse(reply);
            HallManager.m_inst.OnLoginSuccess(reply);
            HallNet.Inst.CheckLostPackageQueue();
            CLogPost.Inst.PostLocalInfo();
        }
        catch (Exception x)
        {
            StoredLogin.Delete();
            HallNet.Inst.ClearData();
            UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
            Debuger.LogException(new InvalidOperationException($"LoginFailed:{SceneLoader.Inst.currentState}", x));
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Parse LoginInResponseError:{x.Message}", LogTag.HallClientError);
        }
    }

    static void ReportEntering()
    {
        var hall = HallData.Inst;
        if (hall.LoginStatisticType == LoginStatisticType.none || !hall.IsFirstLogin)
            return;
        hall.IsFirstLogin = false;
        PlazaHttpRequest.Inst.SendLoginStatistic(hall.LoginStatisticType, hall.m_araeCode, hall.m_phoneNumber, LoginStatisticStepType.enterGame);
    }

    // Refused

    /// <summary>The login that the hall has refused on the start screen.</summary>
    static readonly AppStatic<string> refused = new(static () => "");

    static void Refuse(LoginResponse reply)
    {
        HallNet.Inst.DisConnect(1);
        if (reply.Code == ErrorCode.LoginFaildPw && SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN) && refused.Value != PlayerData.Inst.token)
        {
            // After a crash he is taken, once, for a computer that has woken by itself and is in the way of another one. He has started the game, and means it.
            refused.Value = PlayerData.Inst.token;
            HallNet.Inst.StartConnect();
            return;
        }
        if (reply.Code == ErrorCode.LoginFaildVersion)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIForceUpdate);
            return;
        }
        if (reply.Code != ErrorCode.LoginFaildBanned)
            StoredLogin.Delete();
        HallNet.Inst.ClearData();

        if (SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN))
            RefuseOnStartScreen(reply);
        else if (reply.Code is ErrorCode.LoginFaildBanned or ErrorCode.LoginFaildForbidden)
            HallNet.Inst.BackToLogin("ids_toast_loginForbidden");
        else
            HallNet.Inst.BackToLogin("ids_toast_loginInOther");
    }

    static void RefuseOnStartScreen(LoginResponse reply)
    {
        UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
        switch (reply.Code)
        {
            case ErrorCode.LoginFaildBanned:
                UIDataMgr.UIStart.Tell(StartOP.SHOWTIP);
                ShowBan(reply.statusReasonJson);
                break;
            case ErrorCode.LoginFaildForbidden:
                UIManager.Inst.ToastByID("ids_toast_loginForbidden", ToastDelayType.MiddleDelay);
                break;
            case ErrorCode.LoginFaildPw:
                UIManager.Inst.ToastByID("ids_toast_loginfailpw", ToastDelayType.ShortDelay);
                break;
            default:
                UIManager.Inst.ToastSocketError((int)reply.Code, ToastDelayType.MiddleDelay);
                break;
        }
    }

    static void ShowBan(string? reasons)
    {
        var reason = string.IsNullOrEmpty(reasons) ? "" : Utils.JDeserializeObject<List<MultiLanguageConfig>>(reasons).GetLang();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK,
            MsgValueFrom = MsgValueFrom.None,
            TextValue = reason.Length > 0 ? reason : LocalizationManager.GetLocalizationToastData("ids_toast_loginForbidden"),
            OKValueFrom = MsgValueFrom.Normal,
            TextOK = "gotit",
        });
    }

    // Let in

    static void Enter(LoginResponse reply)
    {
        Game.GameProtoUtilsMgr.Inst.ForgetLine();
        var player = PlayerData.Inst;
        player.ParseLoginRes(reply);
        if (!string.IsNullOrEmpty(FirebaseUtils.Token))
            LoginHttpRequest.Inst.UploadPushServiceToken(FirebaseUtils.Token);
        ThemeManager.Inst.InitSkinJsonCongfigs(false);
        HallData.Inst.myVipRoomInfo = null;
        HallData.Inst.myVipBingoRoomInfo = null;
        FollowLanguage(reply.Info);
        player.leagueRank = -1;
        HallNet.Inst.RememberAccount(player.id);

        var isInGame = UIManager.Inst.ExistUI(UIDataMgr.UILudo) || UIManager.Inst.ExistUI(UIDataMgr.UIBingo);
        if (!isInGame)
            Utils.WriteBytesToCache(PersistPathFile.PlazaInfos, WithoutTickets(reply));
        RoutineManager.StartCoroutine(AskForNews(!isInGame, !player.IsLogined));
    }

    /// <summary>The hall is seen first; then the questions leave, spread over frames so that nothing jerks.</summary>
    /// <param name="isFirst">Since the start, or since somebody has logged out.</param>
    static IEnumerator AskForNews(bool isForHall, bool isFirst)
    {
        yield return null;
        if (isForHall)
            AskForHall();
        yield return null;
        ThemeManager.Inst.GetThemeData(PlayerData.Inst.id);
        Game.GameHallMgr.Inst?.Init();
        yield return null;
        HallNet.Inst.SendReportClientVersionRequest();
        yield return null;
        AskAlways();
        if (isFirst)
            EventManager.Inst.ShowFeedback.Invoke(GoogleCommentType.ContinuousLoginNDay);
    }

    /// <summary>The newest choice counts, also one that was made while the server was away.</summary>
    static void FollowLanguage(SelfPlayerInfo? info)
    {
        // A language asked for at the start of the program stays, and the server writes in it too.
        var isAsked = Launch.Language.Length > 0;
        if (PlayerPrefs.HasKey(PPDefine.UnheardLanguage) || isAsked && info?.Language != LanguageManager.Inst.LangID)
            LoginHttpRequest.TellLanguage();
        // A reply without a language says 0, for which there are no texts.
        else if (info is { Language: >= 1 and <= 4 } && !isAsked)
            LanguageManager.Inst.UpdateLanguage((GameLanguageId)info.Language);
    }

    /// <summary>A login from the hall, not one in the middle of a game.</summary>
    static void AskForHall()
    {
        var http = PlazaHttpRequest.Inst;
        var hall = HallNet.Inst;
        http.GetAccountIsBuyPass(OnGetEventPassAccountInfo);
        http.RequestGetNewAccountSkinChestInfo();
        PlayerData.Inst.LikeData.ClearNewLike();
        GameData.Inst.RequestLudoRolathy();
        GameData.Inst.RequestLudoPercent();
        hall.SendSubscribeSkinRequest();
        hall.SendLikesListReddotReq();
        http.RequestGameModeRecommendModels();
        http.GetGoldPassShowRewardConfig();
        hall.SendFriendAdds();
        http.TakeRightsOfLevel();
        http.GetDayRewardReceiveTime();
        http.SendSkinMallActivity();
        GameData.Inst.RequestFacebookConfig();
        RelationLogic.Inst.RequestRelationConfig();
    }

    /// <summary>The reply for a login without network, which needs no ticket of a running game.</summary>
    static byte[] WithoutTickets(LoginResponse reply)
    {
        _ = Messages.TryDecode<LoginResponse>(Messages.Encode(reply), out var copy);
        if (copy!.matchInfo is { } match)
            match.Token = "";
        if (copy.bingoMatchInfo is { } bingo)
            bingo.Token = "";
        return Messages.Encode(copy);
    }

    static void AskAlways()
    {
        var hall = HallNet.Inst;
        var player = PlayerData.Inst;
        hall.RequestLdGiftConfig();
        VornaEmojiLogic.Inst.RequestAccoutEmojiList(true);
        hall.SendFlushCurrency();
        hall.SendPlayerDebtStatus();
        hall.SendChatRoomAuth();
        GameData.Inst.SendClientSwitch();
        TrackEventManager.TagExpo("3000004", "device_expo", "device_tracking_point");
        TrackEventManager.TagExpo("3000089", "app_logo_pop", "app_logo", ["icon", IconSwitcher.GetAppIcon()]);
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIBingoMatchWait))
            BingoLogic.Inst.RequestCancelMatchBingo();
        player.RequestPostFingerId();
        player.PostInstallValue();
        PlazaHttpRequest.Inst.RequestGetNewAccountSkinChestInfo();
    }

    /// <summary>Offers the gold pass once in each season.</summary>
    static void OnGetEventPassAccountInfo()
    {
        const string key = "EventPassSeasonId";
        var pass = GoldPassMode.Instance.isBuyPass;
        if (pass.fSeasonId.Value == 0 || pass.isBuy.Value || PlayerData.Inst.level < LeastLevelForPass || PlayerPrefsUtil.GetIntWithID(key, 0, "_") == pass.fSeasonId.Value)
            return;
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIBuyGoldPass, PopIndex.EventPass, () => PlayerPrefsUtil.SetIntWithID(key, pass.fSeasonId.Value, "_"), checkRepeat: true,
            canShow: () => !pass.isBuy.Value);
    }

    // What follows

    [HallMessageBody(Command.Heart, "heartbeat")]
    void OnHeartRes(HeartRequestAndResponse reply)
    {
    }

    [HallMessageBody(Command.PunishTime, "time of a punishment")]
    void OnTeamPunishTime(PunishTimeResponse reply)
    {
    }

    [HallMessageBody(MessageTypeV2.RoomData, "running game")]
    void OnRoomDataResponse(RoomDataResponse reply)
    {
    }

    [HallMessageBody(Command.ChatRoomAuthDecode, "token of the chat rooms")]
    void OnChatRoomAuthDecode(ChatRoomAuthDecodeResponse reply)
    {
        PlayerData.Inst.roomToken = reply.AuthDecodeData;
        if (!RoomNet.Inst.IsAuthIdChange(PlayerData.Inst.id) && RoomNet.Inst.Authed)
            return;
        RoomNet.Inst.Disconnet();
        RoomNet.Inst.StartConnect();
    }

    [HallMessageBody(Command.FriendLimit, "most friends")]
    void OFriendLimitResponse(FriendLimitResponse reply)
    {
        GameData.Inst.m_friendMAxLimit = reply.friendLimit;
        GameDefine.vip2FriendLimit = reply.vip2FriendLimit;
        GameDefine.noVipFriendLimit = reply.noVipFriendLimit;
    }

    [HallMessageBody(MessageTypeV2.GatewayHost, "addresses of the gateway")]
    void OnGetGatewayModel(GameGatewayHostResponse reply)
    {
        List<NodeDataModel> hosts = [.. new[] { reply.Host, reply.hostBak }.Where(host => !string.IsNullOrEmpty(host)).Select(host => new NodeDataModel { host = host })];
        if (hosts.Count > 0)
            GatewayDefine.ReplaceUrl(hosts);
    }

    [HallMessageBody(MessageTypeV2.ViproomExperienceCoupon, "trial of VIP rooms")]
    void OnGetVipRoomExperienceCoupon(VipRoomExperienceCouponResponse reply)
    {
        if (reply.vipRoomExperienceCouponInfo is { } coupon)
            PlayerData.Inst.viproomCoupon_ExpireTimeSpan = coupon.expireTime;
    }

    [HallMessageBody(MessageTypeV2.SyncTime, "server clock")]
    void OnSyncTimeRes(SyncTimeResponse reply)
    {
        if (reply.Time > 0)
            TimeHelper.SyncServerTime(reply.Time);
    }

    [HallMessageBody(MessageTypeV2.BingoPropConfig, "bingo props")]
    void OnBingoPropConfigResponse(BingoPropConfigResponse reply) => BingoLogic.Inst.LogicData.PropConfigs = reply.bingoPropConfigs;

    [HallMessageBody(MessageTypeV2.GoogleCommentTagConfig, "tags of a rating")]
    void OnGoogleCommentTagConfigResponse(GoogleCommentTagConfigResponse reply) => Game.GameProtoUtilsMgr.Inst.ResponseConfig(1003, 1, reply);

    [HallMessageBody(MessageTypeV2.ContinuousLoginDays, "days in a row")]
    void ContinuousLoginDays(ContinuousLoginDaysResponse reply)
    {
        if (reply.returnId != 0)
        {
            FirebaseUtils.PushId = reply.returnId;
            PlazaHttpRequest.Inst.UserLostPushModel();
        }
        if (!reply.isNoviceIn7Day)
            return;
        switch (reply.continuousLoginDays)
        {
            case 2:
                AnalyticsUtils.SendEvent("gg_open_2nd_day");
                break;
            case 3:
                AnalyticsUtils.SendEvent("gg_open_3nd_day");
                TrackEventManager.TagExpo("3000001", "login_expo", "login_new_3d");
                break;
            case 7:
                AnalyticsUtils.SendEvent("gg_open_7nd_day");
                TrackEventManager.TagExpo("3000002", "login_expo", "login_new_7d");
                break;
        }
    }

    [HallMessageBody(MessageTypeV2.FunctionOpenConfig, "open features")]
    void OnFunctionOpenConfigResponse(FunctionOpenConfigResponse reply)
    {
        NewModuelLogic.Inst.LogicData.BottomTravelEntryToggleOn = HasModuleOpen(reply, FunctionOpenType.NavigationTravelFunOpen);
        EventManager.Invoke(EventEnum.NewModuelConfigUpdate);
        Game.GameProtoUtilsMgr.Inst.ResponseConfig(1004, 1, reply);
        Game.GameHallMgr.Inst?.MiniModeMgr?.OpenTaskGuide();
    }

    static bool HasModuleOpen(FunctionOpenConfigResponse reply, FunctionOpenType openType) =>
        reply.functionOpenStatus.Exists(status => status.functionOpenType == openType && status.Open);

    [HallMessageBody(MessageTypeV2.AutoPlayAgainConfigCmd, "play again")]
    void OnPlayAgainGuideConfigResponse(AutoPlayAgainConfigResponse reply) => EventManager.Inst.PlayAgainCountEvent.Invoke(reply);

    [HallMessageBody(MessageTypeV2.GankGameConfigCmd, "gank mode")]
    void GetGankGameConfig(GankGameConfigResponse reply)
    {
        GameData.Inst.gameGankInfo = reply.gankGameConfig;
        EventManager.Inst.GetGankGameConfig.Invoke(reply);
    }
}
