using System.Text.Json;
using ChessGame;
using Common;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The connection to the server of one board game. What the board animates passes through a queue: the next message is shown
/// when the one before has been released, and each is released exactly once.
/// </summary>
public sealed partial class GameNet : SocketBase<GameNet>
{
    const int MostSilence = 14;
    const int ReconnectTime = 30;
    const int SecondReconnectTime = 10;

    /// <summary>Seconds for which the board stays covered while its game is asked for.</summary>
    const int LongestWait = 15;

    /// <summary>Commands that are shown one after another; every other command is handled when it arrives.</summary>
    static readonly HashSet<Command> handlerMsg =
    [
        Command.GankLeftRound, Command.GankRank, Command.ComboNum, Command.GankOvertimeState, Command.QuitRoom, Command.Gameoperate,
        Command.GameMapWhetherChange, Command.GameMapGridEvent, Command.GameBuffUse, Command.GameChessCanmovelist, Command.GameMapChessMove,
        Command.GameMapEvent, Command.Gameresult, Command.Gameplayerstatus, Command.GamePlayerComplete, Command.GameBuff,
    ];

    /// <summary>Queued commands that are also taken while nobody plays yet.</summary>
    static readonly HashSet<Command> ignoreGameState = [Command.GankLeftRound, Command.GameMapWhetherChange, Command.Gameresult];

    /// <summary>Of what came while the app was paused, the first of these survives the resume.</summary>
    static readonly HashSet<Command> keptOnResume = [Command.Login, Command.GankRoundStrategyConfig, Command.Quickstart, Command.GamePlayerColorSelect];

    readonly Queue<GameMsg> GameMsgQueue = [];
    long handOuts;
    int IpIndex;
    bool IsHandlePause;

    /// <summary>The game waits for a snapshot; until then nearly nothing is shown.</summary>
    public bool IsRevertGame { get; set; }

    /// <summary>How the player watches the game; none when he plays.</summary>
    public WatchGameType watchGameType { get; private set; }

    /// <summary>When the last snapshot with game data was applied, in local time.</summary>
    public DateTimeOffset GameRevertTime { get; private set; }

    /// <summary>The number of the message that is being shown, 0 when none is. Whoever shows it for a while keeps the number for <see cref="NextMsg(long)"/>.</summary>
    public long HandOut { get; private set; }

    protected override NetworkStatus.NetworkType NetworkType => NetworkStatus.NetworkType.Pelmar;

    static bool IsPlaying => LDGameManager.Inst.GameState == GameState.Playing;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        EventManager.Inst.lostNet += LostNet;
        EventManager.Inst.haveNet += HaveNet;
        EventManager.Inst.QuitLDRoom += QuitGame;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        EventManager.Inst.lostNet -= LostNet;
        EventManager.Inst.haveNet -= HaveNet;
        EventManager.Inst.QuitLDRoom -= QuitGame;
        DisConnect(1);
    }

    // Connection

    /// <param name="port">The whole address of the game's server.</param>
    /// <param name="hostExtra">A second address of the same server.</param>
    public void StartConnect(string port, string? hostExtra = null)
    {
        Clear();
        ThemeManager.ReadForTable();
        NetConfig.SettGameIP(port);
        NetConfig.SettGameIP(hostExtra ?? "");
        WebSocket.SetAddress(port);
        IsRevertGame = false;
        Connect();
        watchGameType = WatchGameType.WatchGameTypeNone;
    }

    public void StartConnect(string port, WatchGameType watchType)
    {
        StartConnect(port);
        watchGameType = watchType;
    }

    public void Clear()
    {
        ResumeMsgCenter();
        IpIndex = 0;
        IsHandlePause = false;
        if (LDGameManager.Inst.RoomInfo is { } room)
            room.TeamInfo = null;
        NetConfig.ClearGameIP();
    }

    protected override void OnConnected()
    {
        base.OnConnected();
        OnConnectedHandler();
        EventManager.Invoke(EventEnum.PelmarStartLoading);
    }

    protected override void OnReconnected()
    {
        base.OnReconnected();
        CloseQuestion();
        OnConnectedHandler();
        ShowLoading();
    }

    void OnConnectedHandler()
    {
        CloseReconnect();
        ClearGameMsgs();
        CancelRepeateReconnect();
        SendLogin();
    }

    /// <summary>In a chat room these windows tell of the room's own line.</summary>
    void CloseReconnect()
    {
        if (watchGameType != WatchGameType.ChatRoom)
            UIManager.Inst.EndAwaitingLine();
    }

    /// <summary>What was asked at the table is over. Whoever looks on from a chat room is asked there about other things.</summary>
    void CloseQuestion()
    {
        if (watchGameType != WatchGameType.ChatRoom)
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMsgBox);
    }

    public void SendLogin() => SendMsg(Command.TicketLogin, new TicketLoginRequest
    {
        Idx = PlayerData.Inst.id,
        Token = LDGameManager.Inst.TicketToken,
        Roomid = RoomId,
        watchGameType = watchGameType,
        clientVersion = GameConfigs.InsideVersion,
    });

    static long RoomId => LDGameManager.Inst.RoomInfo?.roomId ?? 0;

    /// <param name="exitCode">0 the line is renewed, 1 the client leaves, 2 the game is over or was quit.</param>
    public override void DisConnect(int exitCode)
    {
        if (exitCode != 0)
            CancelRepeateReconnect();
        base.DisConnect(exitCode);
        NetStatistics.Disconnected("gamenet_disconnet", "gamenet", exitCode, NetConfig.GetGameIp(IpIndex));
    }

    protected override void OnConnectError(WebSocketClient? ws, Exception error)
    {
        if (!keepConnect)
            return;
        base.OnConnectError(ws, error);
        StartReconnect();
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"OnConnectError:{error}", LogTag.GameClientError);
        Debuger.LogError($"[Game Pelmar]:GameNet Connnect Error:{error.Message}");
    }

    protected override void DynamicIP()
    {
        if (IpIndex >= NetConfig.GetGameIPCount())
            return;
        IpIndex = (IpIndex + 1) % NetConfig.GetGameIPCount();
        WebSocket.SetAddress(NetConfig.GetGameIp(IpIndex));
    }

    protected override int HeartCommand => (int)Command.Heart;

    protected override byte[] HeartMessage => Messages.Encode(new HeartRequest());

    protected override void SendHeartPackage()
    {
        if (heartTimeInterval > MostSilence && keepConnect)
        {
            ClearMsgCenter();
            ClearGameMsgs();
            IsRevertGame = true;
            StartReconnect();
            return;
        }
        heartTimeInterval += HeartInterval;
        if (IsOpen())
            SendHeart();
    }

    // Coming back

    public override void StartReconnect()
    {
        if (IsReconnecting)
            return;
        if (watchGameType != WatchGameType.ChatRoom)
        {
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIH5InfoPopUp);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        }
        RepeatReconnect(ReconnectRepeate);
        EventManager.Invoke(EventEnum.PelmarStartLoading);
    }

    void ReconnectRepeate()
    {
        DisConnect(0);
        Reconnect();
        if (watchGameType != WatchGameType.ChatRoom && !UIManager.Inst.AwaitsLine)
            ShowReconnect(ReconnectTime);
    }

    void ShowReconnect(int seconds) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIReconnect, new ReconnectData(ReconenctMode.ReconnectMode, seconds, "", false, ShowTimeoutMsgBox));

    void ShowTimeoutMsgBox()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        if (!keepConnect)
            return;
        UIManager.Inst.ReconnectBox(() => ShowReconnect(SecondReconnectTime), static () =>
        {
            SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
            EventManager.Inst.QuitLDRoom.Invoke(false);
        }, "ids_toast_reconnectError");
    }

    public override void Reconnect()
    {
        base.Reconnect();
        NetStatistics.Reconnecting("gamenet_popup_expo", "gamenet", WebSocket.URL, NetworkType, "Pelmar net happend reconnect");
    }

    void LostNet()
    {
        DisConnect(0);
        if (!keepConnect)
            return;
        IsRevertGame = true;
        StartReconnect();
    }

    void HaveNet()
    {
        if (IsOpen() || !keepConnect)
            return;
        EventManager.Inst.LudoStartRevert.Invoke();
        StartReconnect();
    }

    // Pause

    protected override void GamePause()
    {
        base.GamePause();
        if (IsPlaying)
            IsRevertGame = true;
    }

    /// <summary>What was missed is not replayed: the backlog goes, and the server sends the whole game as it stands.</summary>
    protected override void GameResume(int seconds)
    {
        if (IsHandlePause)
        {
            // The hidden board asks when it is seen again. Until then the line has to be heard, or it seems dead.
            ResumeMsgCenter();
            return;
        }
        if (keepConnect)
        {
            EventManager.Inst.LudoStartRevert.Invoke();
            ClearGameMsgs();
            if (IsOpen())
            {
                KeepOneOfReceived();
                OnGameResume();
            }
            else
            {
                ClearMsgCenter();
                StartReconnect();
            }
        }
        ResumeMsgCenter();
    }

    void KeepOneOfReceived()
    {
        SocketMsg? kept = null;
        for (var left = m_msgs.Count; left > 0 && m_msgs.TryDequeue(out var message); left--)
        {
            if (kept == null && keptOnResume.Contains((Command)message.cmd))
                kept = message;
            else
                TakeBeat(message);
        }
        if (kept is { } first)
            m_msgs.Enqueue(first);
    }

    /// <summary>The board is hidden: nothing is queued until it shows again.</summary>
    public void ManaualPause() => IsHandlePause = true;

    public void ManaualResume()
    {
        if (!IsHandlePause)
            return;
        IsHandlePause = false;
        GameResume(0);
    }

    public override void OnGameResume()
    {
        IsRevertGame = true;
        SendFlushGameInfo();
    }

    public void SendFlushGameInfo()
    {
        SendMsg(Command.FlushGameinfo, new FlushGameInfoRequest { Idx = PlayerData.Inst.id, Roomid = RoomId });
        ShowLoading();
        EventManager.Invoke(EventEnum.PelmarFlushGameRequest);
    }

    public void ShowLoading()
    {
        EventManager.Invoke(EventEnum.PelmarStartLoading);
        if (watchGameType != WatchGameType.ChatRoom)
            UIManager.Inst.ShowBigLoading(LongestWait, true, "ids_toast_loading", AskOverNewLine);
    }

    /// <summary>The question or its answer was lost, and a board that waits for it takes no tap.</summary>
    void AskOverNewLine()
    {
        if (keepConnect)
            StartReconnect();
    }

    public void HideLoading()
    {
        EventManager.Invoke(EventEnum.PelmarStopLoading);
        if (watchGameType != WatchGameType.ChatRoom)
            UIManager.Inst.HideBigLoading();
    }

    void QuitGame(bool isChatRoom)
    {
        if (isChatRoom && UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            return;
        DisConnect(2);
        ClearGameMsgs();
        watchGameType = WatchGameType.WatchGameTypeNone;
        Clear();
        StopPropWaits();
    }

    // The queue of what the board shows

    /// <summary>So many messages have come that nobody has seen yet.</summary>
    public int Backlog => m_msgs.Count + GameMsgQueue.Count;

    protected override void HandleBinary(SocketMsg message)
    {
        heartTimeInterval = 0;
        FollowAnswer(message.cmd, () =>
        {
            if (handlerMsg.Contains((Command)message.cmd) && !IsGoneAtOnce(message))
                EnqueueGameMsg(new GameMsg(message.cmd, message.data));
            else
                HandleBinary(message.cmd, message.data, false);
        });
    }

    /// <summary>Whoever leaves himself waits for no piece, and of those who look on the board shows nothing: they may be back before it has shown the rest.</summary>
    static bool IsGoneAtOnce(SocketMsg message) => (Command)message.cmd == Command.QuitRoom && IsPlaying && Messages.TryDecode<QuitRoomResponse>(message.data, out var gone)
        && (gone.Idx == PlayerData.Inst.id || Game.GetPlayerSitId(gone.Idx) == LDConfig.InvaildSitId);

    void EnqueueGameMsg(GameMsg message)
    {
        var command = (Command)message.cmd;
        if (IsRevertGame || IsHandlePause)
        {
            if (command is Command.Gameresult or Command.GameMapWhetherChange)
                HandleBinary(message.cmd, message.msg, false);
            return;
        }
        if (!IsPlaying && !ignoreGameState.Contains(command))
            return;

        GameMsgQueue.Enqueue(message);
        if (HandOut == 0)
            HandleGameMsg();
        else if (GameMsgQueue.Count > LDConfig.GAMECENTER_MAXMSGS)
            StartAfresh();
    }

    /// <summary>The board got stuck: the backlog goes, and a snapshot takes its place.</summary>
    void StartAfresh()
    {
        ClearMsgCenter();
        var waiting = JsonSerializer.Serialize(GameMsgQueue.Select(message => new { message.cmd, length = message.msg.Length, message.EnqueueTime }));
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"游戏卡住，重置消息中心:{waiting}, {UIManager.Inst.CurrentUI}.", LogTag.GameClientError);
        ClearGameMsgs();
        SendFlushGameInfo();
    }

    void HandleGameMsg()
    {
        if (!GameMsgQueue.TryPeek(out var message))
            return;
        HandOut = ++handOuts;
        Surprise.Follow(message.Cause, () => Dispatch(message.cmd, message.msg, HandOut));
    }

    /// <summary>The message being shown is done.</summary>
    public void NextMsg() => NextMsg(HandOut);

    /// <summary>The message of this number is done. A number of the past releases nothing, so a late animation never skips a newer message.</summary>
    public void NextMsg(long handOut)
    {
        if (handOut == 0 || handOut != HandOut)
            return;
        HandOut = 0;
        GameMsgQueue.Dequeue();
        HandleGameMsg();
    }

    void ClearGameMsgs()
    {
        GameMsgQueue.Clear();
        HandOut = 0;
    }

    /// <summary>One message that waits to be shown.</summary>
    sealed record GameMsg(int cmd, byte[] msg)
    {
        public float EnqueueTime { get; } = (float)Clock.RealTime;

        /// <summary>The player's press that it answers, if it does.</summary>
        public long Cause { get; } = Surprise.Cause;
    }
}
