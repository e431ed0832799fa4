using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using GameHall;
using Net.Message;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The long-lived connection to the hall: the player logs in over it, nearly every hall feature asks over it, and it comes back by itself.
/// </summary>
public sealed partial class HallNet : SocketBase<HallNet>
{
    const int ManualReconnectInterval = 5;
    const int MostSilence = 20;
    const int SilenceToTell = 9;
    const int JustTapped = 3;

    static readonly string[] accountKeys = ["ThemeUnLockData", "ThemeRedData", "ReportClientVersionRequest"];
    static readonly string[] goldPassKeys = ["goldpasspop", "goldpasspopDays", "startPopTime", "nextStartPopTime", "goldpasspopPerDay"];

    readonly HeartRequestAndResponse heartRequest = new();
    LoginAccountInfo? loginAccountInfo;
    int IpIndex;
    long lastTold;

    /// <summary>The press with which he logs in: the hall opens for it, and takes his next one at once.</summary>
    long cause;

    /// <summary>Called after a first connection has opened and the login has been sent.</summary>
    public Action? OnConnectEvent;

    /// <summary>The same after a reconnection.</summary>
    public EventManager.CustomAction OnReconnectEvent = new();

    /// <summary>Server seconds of the last attempt that a tap of the player has forced.</summary>
    public long LastManualReconnectTime { get; private set; }

    /// <summary>How many lines have opened so far: what was said on the newest one is not lost with another.</summary>
    public int Lines { get; private set; }

    /// <summary>Requests to join the season that went out by themselves since the login.</summary>
    public int JoinRequestNum { get; set; }

    protected override IReadOnlySet<int> NetLostPackageCmd { get; } = new HashSet<int> { (int)MessageTypeV2.MiniGameRevive };

    protected override void OnEnabled()
    {
        base.OnEnabled();
        EventManager.Inst.lostNet += LostNet;
        EventManager.Inst.haveNet += HasNet;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        EventManager.Inst.lostNet -= LostNet;
        EventManager.Inst.haveNet -= HasNet;
        DisConnect(1);
    }

    // Connection

    public void StartConnect()
    {
        if (IsOpen())
            return;
        WebSocket.SetAddress(NetConfig.GetHallIp(IpIndex));
        Connect();
    }

    public override void Connect()
    {
        if (!SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN))
        {
            keepConnect = true;
            // The start screen tries again by itself. Here the next beat does, when this attempt fails.
            Begin();
        }
        cause = Surprise.Cause;
        WebSocket.StartConnect(false);
        UIDataMgr.UIStart.Tell(StartOP.START_TIMEOUT);
    }

    /// <summary>Asked by buttons that need the hall. On a dead line the tap forces an attempt, though not again and again.</summary>
    public bool IsPlusConnected()
    {
        if (IsOpen())
            return true;
        if (keepConnect && !TimeHelper.IsRecent(LastManualReconnectTime, ManualReconnectInterval))
        {
            CancelRepeateReconnect();
            StartReconnect();
            LastManualReconnectTime = TimeHelper.ServerSeconds;
        }
        return false;
    }

    public override void DisConnect(int exitCode)
    {
        if (exitCode != 0)
            CancelRepeateReconnect();
        CancelScheduled(nameof(TellRefusal));
        base.DisConnect(exitCode);
        NetStatistics.Disconnected("hallnet_disconnet", "hallnet", exitCode, NetConfig.GetHallIp(IpIndex));
    }

    /// <summary>Begins again with the first address of the list.</summary>
    public void Clear() => IpIndex = 0;

    protected override void OnConnected()
    {
        base.OnConnected();
        Surprise.Follow(cause, OnConnectedHandler);
        OnConnectEvent?.Invoke();
    }

    protected override void OnReconnected()
    {
        base.OnReconnected();
        OnConnectedHandler();
        OnReconnectEvent.Invoke();
        OnPropSettleRetsRequest();
        OnGlobalSettleRetsRequest();
        OnSegSettleRetsRequest();
    }

    void OnConnectedHandler()
    {
        Lines++;
        SendLogin();
        CancelRepeateReconnect();
        LastManualReconnectTime = 0;
        MainSceneState.IsSending = false;
        if (!UIManager.Inst.ExistUI(UIDataMgr.UILudo) && !AwaitsRoom)
            UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
    }

    /// <summary>In a chat room the window tells of the room's own line, which can come back later.</summary>
    static bool AwaitsRoom => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && !ChatRoom.RoomLogic.Inst.LogicData.roomLogined.Value;

    protected override void OnConnectError(WebSocketClient? ws, Exception error)
    {
        var onStartScreen = SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN);
        if (App.IsQuitting || !(keepConnect || onStartScreen))
            return;
        base.OnConnectError(ws, error);
        RenewAtNextBeat();
        if (!onStartScreen)
            TellOfSilence();
        EventManager.Inst.HallNetConnectError.Invoke();
        LastManualReconnectTime = 0;
        if (error.Message.Contains("Request Aborted"))
            return;
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"OnConnectError:{error}", LogTag.HallClientError);
        Debuger.LogError($"[HallNet]:{error.Message}");
    }

    /// <summary>
    /// A line that has broken off is not worth the patience for a silent one. Whoever has just tapped something and waits for its answer hears of it at once, since it may
    /// have got lost, and others when it stays away: another window can be taking over the server.
    /// </summary>
    void RenewAtNextBeat()
    {
        heartTimeInterval = MostSilence + HeartInterval;
        if (!IsReconnecting && !(OwesAnswer && Pointer.SinceLastPress <= JustTapped))
            lastTold = TimeHelper.ServerSeconds;
    }

    protected override void OnDisConnected()
    {
        RenewAtNextBeat();
        TellRefusal();
    }

    /// <summary>A hall that closes before it has answered the login has refused it without a word. What it has said is read first, which can end the connection.</summary>
    void TellRefusal()
    {
        if (!m_msgs.IsEmpty)
            After(0, TellRefusal);
        else if (!App.IsQuitting && !PlayerData.Inst.IsLogined && SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN))
            EventManager.Inst.HallNetConnectError.Invoke();
    }

    protected override void DynamicIP()
    {
        if (IpIndex >= NetConfig.GetHallIPCount())
            return;
        IpIndex = (IpIndex + 1) % NetConfig.GetHallIPCount();
        WebSocket.SetAddress(NetConfig.GetHallIp(IpIndex));
    }

    protected override int HeartCommand => (int)Command.Heart;

    protected override byte[] HeartMessage => Messages.Encode(heartRequest);

    protected override void SendHeartPackage()
    {
        if (heartTimeInterval > MostSilence && keepConnect)
        {
            StartReconnect();
            return;
        }
        heartTimeInterval += HeartInterval;
        if (IsOpen())
        {
            SendHeart();
            if (PlayerData.Inst.IsMoneyUnconfirmed)
                SendFlushCurrency();
        }
        if (heartTimeInterval >= SilenceToTell && keepConnect)
            TellOfSilence();
    }

    /// <summary>The player knows why nothing happens, and hears it again while it lasts. A game on a table tells it itself.</summary>
    void TellOfSilence()
    {
        if (TimeHelper.IsRecent(lastTold, SilenceToTell) || SceneLoader.Inst.IsInCurrentScene(SceneStateType.LUDO))
            return;
        lastTold = TimeHelper.ServerSeconds;
        ToastNoNet();
    }

    // Coming back

    public override void StartReconnect()
    {
        if (!IsReconnecting)
            RepeatReconnect(ReconnectRepeate);
    }

    void ReconnectRepeate()
    {
        if (Intel.NetworkReachability == NetworkReachability.None)
        {
            if (SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN) || SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN))
                ToastNoNet();
        }
        else if (NetConfig.GetHallIPCount() == 0)
        {
            LoginHttpRequest.Inst.RequestGatewayUrl(ReconnectToFirst, ToastNoNet);
        }
        else
        {
            ReconnectToFirst();
        }
    }

    void ReconnectToFirst()
    {
        if (NetConfig.GetHallIp(0).Length == 0)
        {
            ToastNoNet();
            return;
        }
        DisConnect(0);
        WebSocket.SetAddress(NetConfig.GetHallIp(IpIndex));
        Reconnect();
    }

    public override void Reconnect()
    {
        base.Reconnect();
        NetStatistics.Reconnecting("hallnet_popup_expo", "hallnet", WebSocket.URL, NetworkType, "Hall net happend reconnect");
    }

    static void ToastNoNet() => UIManager.Inst.ToastByID("ids_toast_noNetError", ToastDelayType.ShortDelay);

    void LostNet()
    {
        DisConnect(0);
        if (keepConnect)
            StartReconnect();
    }

    void HasNet()
    {
        if (!IsOpen() && keepConnect)
            StartReconnect();
    }

    protected override void GamePause()
    {
    }

    protected override void GameResume(int seconds)
    {
        if (!SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN) && keepConnect && !IsOpen())
            StartReconnect();
    }

    // Login

    public void SendLogin() => SendLogin(PlayerData.Inst.id, PlayerData.Inst.token);

    public void SendLogin(int id, string token)
    {
        if (token.Length == 0)
            return;
        UIDataMgr.UIStart.Tell(StartOP.HIDE_LOGIN_BTNS);
        PlayerData.Inst.RequestLevelList();
        var time = TimeHelper.ServerSeconds.ToString(CultureInfo.InvariantCulture);
        var version = GameConfigs.InsideVersion.Replace('.', '0');
        _ = int.TryParse(version, CultureInfo.InvariantCulture, out var versionNum);
        _ = int.TryParse(GameDefine.buildVersion, CultureInfo.InvariantCulture, out var build);
        SendMsg(Command.Login, new LoginRequest
        {
            Idx = id,
            Token = token,
            Time = time,
            Sign = KestroHelper.GetSign([id.ToString(CultureInfo.InvariantCulture)], time),
            Did = GameData.Inst.m_deviceId,
            Pid = (int)GameData.Inst.m_deviceType,
            shuzilmId = GameData.Inst.ShuzilmDeviceId,
            shuzilmOAID = GameData.Inst.ShuzilmOAID,
            Version = version,
            versionNum = versionNum,
            clientVersion = GameConfigs.InsideVersion,
            clientVersionCode = build,
        });
    }

    /// <summary>Enters the hall with the last login reply, when there is no network. Only the account that is stored on this device can.</summary>
    /// <returns>False when there is no such reply.</returns>
    public bool LoginWithNoNet()
    {
        var bytes = Utils.ReadBytesFromCache(PersistPathFile.PlazaInfos);
        if (bytes is not { Length: > 0 } || !Messages.TryDecode<LoginResponse>(bytes, out var reply) || reply.Info?.playerShowInfo is not { } player)
            return false;
        if (!LoginReply.TryParse(PlayerData.GetUserInfo(), out var stored) || stored.Text("id") != player.Idx.ToString(CultureInfo.InvariantCulture))
            return false;
        ThemeManager.Inst.GetThemeData(player.Idx);
        PlayerData.Renew(reply.Info);
        PlayerData.Inst.ParseLoginRes(reply);
        HallManager.m_inst.OnLoginSuccess(reply);
        CLogPost.Inst.PostLog(HttpLogLevel.Info, "NoNetLogin", LogTag.NoNetLogin);
        return true;
    }

    /// <summary>Back to the start screen; a text id is shown first, and the player confirms it.</summary>
    public void BackToLogin(string msg) => BackToLogin(msg, MsgValueFrom.Toast, false);

    /// <summary>The same with a ready text of the server. The stored login stays.</summary>
    public void BackToLoginGMOut(string msg) => BackToLogin(msg, MsgValueFrom.None, true);

    void BackToLogin(string msg, MsgValueFrom textFrom, bool showfeedbackTips)
    {
        EventManager.Inst.GameFinish.Invoke();
        // It belongs to whoever is in the hall, and would only be asked for again and again.
        GatewayNet.Inst.Disconnet();
        MusicManager.Inst.MuteMusicTemp();
        UIManager.Inst.DestroyPopups();
        UIManager.Inst.DestoryUIForms(UIDataMgr.UITutorial);
        PlayerData.Inst.IsLogined = false;
        if (msg.Length == 0)
        {
            EventManager.Inst.QuitLDRoom.Invoke(false);
            HallManager.m_inst.LogOut(showfeedbackTips);
        }
        else
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBoxTopest, new MsgBoxInfo
            {
                MsgBoxType = MsgBoxType.OK,
                MsgValueFrom = textFrom,
                TextValue = msg,
                FuncOK = () =>
                {
                    if (SceneLoader.Inst.IsInCurrentScene(SceneStateType.LUDO))
                        EventManager.Inst.QuitLDRoom.Invoke(false);
                    HallManager.m_inst.LogOut(showfeedbackTips);
                },
            });
        }
        DisConnect(1);
        RoomNet.Inst.Disconnet();
        GatewayNet.Inst.Disconnet();
        GameNet.Inst.DisConnect(1);
        ChatRoom.UIHelper.ExitChatRoom(false, true, true, resumeMusic: false, ChatRoom.LeaveRoomReason.Other);
    }

    // Accounts that have logged in on this device

    public void RememberAccount(int id)
    {
        var accounts = KnownAccounts() ?? (loginAccountInfo = new LoginAccountInfo());
        accounts.Add(id);
        PlayerPrefs.SetString(LoginAccountInfo.Key, JsonSerializer.Serialize(accounts, Utils.JsonSerializerOptions));
    }

    LoginAccountInfo? KnownAccounts()
    {
        if (loginAccountInfo == null && PlayerPrefs.HasKey(LoginAccountInfo.Key))
            loginAccountInfo = Utils.JDeserializeObject<LoginAccountInfo>(PlayerPrefs.GetString(LoginAccountInfo.Key, "{}"));
        return loginAccountInfo;
    }

    /// <summary>Deletes what is stored for each account of this device.</summary>
    public void ClearData()
    {
        ClearAccountKeys(accountKeys);
        PlayerPrefs.DeleteKey(LoginAccountInfo.Key);
    }

    public void ClearGoldPassData() => ClearAccountKeys(goldPassKeys);

    void ClearAccountKeys(string[] keys)
    {
        foreach (var id in KnownAccounts()?.accountID ?? [])
        {
            foreach (var key in keys)
                PlayerPrefs.DeleteKey(key + id.ToString(CultureInfo.InvariantCulture));
        }
    }

    // Messages

    protected override void HandleBinary(int cmd, byte[] data, bool v2)
    {
        var eventName = v2 ? ((MessageTypeV2)cmd).ToString() : ((Command)cmd).ToString();
        var message = MessageManager.Inst.DispatchMessage<HallMessageBody>(cmd, data, out _, 0, 0, eventName, Surprise.Cause);
        HandleSuccess(cmd, message);
        // The lobby hears of other tables all the time.
        if (message is VipRoomResponse { Op: VipRoomOperation.News or VipRoomOperation.Followed })
            AwaitStill(cmd);
        // Whom he asks can have asked him before; then they are friends at once.
        if (message is AddFriendResponse friend && friend.opId == PlayerData.Inst.id)
            Settle((int)Command.FriendAddMsg);
        // This answer has a number of its own.
        if (message is BingoGame.BingoGameBackResponse)
            Settle((int)MessageTypeV2.BingoMatchRegameReq);
    }

    [StackTraceHidden]
    public void SendMsg<T>(Command cmd, T msg) where T : class
    {
        Wiring.Asks(cmd);
        HttpRequestManager.Inst?.NoteSaid();
        SendMessage((int)cmd, Messages.Encode(msg), null);
    }

    /// <inheritdoc cref="SocketBase{T}.SendOrKeep"/>
    [StackTraceHidden]
    public void SendOrKeepV2<T>(MessageTypeV2 cmd, T msg, Func<bool> isWanted) where T : class
    {
        Wiring.Asks(cmd);
        HttpRequestManager.Inst?.NoteSaid();
        SendOrKeep((int)CommandV2.PackageOuterMessageHallReq, (int)cmd, Wrap(cmd, msg), isWanted);
    }

    /// <inheritdoc cref="SocketBase{T}.Ask"/>
    [StackTraceHidden]
    public void Ask<T>(Command cmd, T msg, Func<bool>? isWanted = null) where T : class
    {
        Wiring.Asks(cmd);
        HttpRequestManager.Inst?.NoteSaid();
        Ask((int)cmd, 0, Messages.Encode(msg), isWanted);
    }

    /// <inheritdoc cref="SocketBase{T}.Ask"/>
    [StackTraceHidden]
    public void AskV2<T>(MessageTypeV2 cmd, T msg, Func<bool>? isWanted = null) where T : class
    {
        Wiring.Asks(cmd);
        HttpRequestManager.Inst?.NoteSaid();
        Ask((int)CommandV2.PackageOuterMessageHallReq, (int)cmd, Wrap(cmd, msg), isWanted);
    }

    /// <param name="success">Takes the answer once it has been handled, or null when nobody handles it.</param>
    [StackTraceHidden]
    public void SendMsg<T, TAnswer>(Command cmd, T msg, Action<TAnswer?> success) where T : class where TAnswer : class
    {
        Wiring.Asks(cmd);
        HttpRequestManager.Inst?.NoteSaid();
        SendMessage((int)cmd, Messages.Encode(msg), answer => success(answer as TAnswer));
    }

    [StackTraceHidden]
    public void SendMsgV2<T>(MessageTypeV2 cmd, T msg) where T : class => SendPackage(cmd, msg, null);

    [StackTraceHidden]
    public void SendMsgV2<T, TAnswer>(MessageTypeV2 cmd, T msg, Action<TAnswer?> success) where T : class where TAnswer : class =>
        SendPackage(cmd, msg, answer => success(answer as TAnswer));

    [StackTraceHidden]
    void SendPackage<T>(MessageTypeV2 cmd, T msg, Action<object?>? success) where T : class
    {
        Wiring.Asks(cmd);
        HttpRequestManager.Inst?.NoteSaid();
        SendMessageV2((int)CommandV2.PackageOuterMessageHallReq, (int)cmd, Wrap(cmd, msg), success);
    }

    public void SendPingLagRequest(GameHallV2.PingLagRequest request, Action<GameHallV2.PingLagResponse?> success) =>
        SendMsgV2(request.messageTypeV2, request, success);

    static byte[] Wrap<T>(MessageTypeV2 cmd, T msg) where T : class => Messages.Encode(new PackageMessageRequest
    {
        commandV2 = CommandV2.PackageOuterMessageHallReq,
        messageTypeV2 = cmd,
        messageData = Messages.Encode(msg),
    });

    /// <summary>Joins the parts of an answer that comes in several messages.</summary>
    public static byte[] CombineBinary(byte[]? bytes1, byte[] bytes2) => bytes1 == null ? bytes2 : [.. bytes1, .. bytes2];
}
