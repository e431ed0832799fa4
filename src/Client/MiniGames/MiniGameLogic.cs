using System.Globalization;
using Common;
using Vorna;

namespace MiniGame;

/// <summary>
/// A puzzle game's talk with the server: prices, a game that begins or goes on, another chance, the signed score, saving, and the rankings. What is
/// played is the game's own.
/// </summary>
public abstract class MiniGameLogic<TLogic, TData> : SingletonLogic<TLogic, TData>, IMiniGame, IMiniGameReplies
    where TLogic : MiniGameLogic<TLogic, TData>, new()
    where TData : MiniGameData, new()
{
    protected const float Patience = 5;
    const int RankPause = 60_000;

    /// <summary>By this name the question goes away when the answer comes after all.</summary>
    const string NoAnswer = "NoAnswer";

    int _retryTimes;
    bool isNew;
    byte[]? _zipData;

    /// <summary>How the game before ended. It goes ahead of the new one until that has begun.</summary>
    EndMiniGameReq? ended;

    /// <summary>How he would like to go on; the latest wish counts.</summary>
    ReviveMiniGameReq? chance;

    public abstract MiniGameWindows Windows { get; }

    public abstract H5RuleType GetRuleType();

    public MiniGameData Data => LogicData;

    public MiniGameController? Controller { get; private set; }

    public bool IsInGame { get; private set; }

    protected WebsocketRequestManager? Requests => Controller?.WebsocketRequestManager;

    static void SendMsg(MessageTypeV2 command, object message) => HallNet.Inst.SendMsgV2(command, message);

    static void Ask(MessageTypeV2 command, object message) => HallNet.Inst.AskV2(command, message);

    // A game begins

    /// <summary>The window has opened.</summary>
    public void StartGame(MiniGameController controller)
    {
        (_retryTimes, Controller, IsInGame) = (0, controller, true);
        SetConfig(null);
        Ask(MessageTypeV2.MiniGameConfig, new MiniGameConfigReq { gameType = LogicData.GameType });
        Restart(false);
    }

    /// <param name="isNew">The game of before ends, and what it has brought counts; else it goes on where it was saved.</param>
    public void Restart(bool isNew)
    {
        ended = isNew && LogicData.RoomId != 0 && LogicData.MoveCount > 0 && Controller!.CurState != MiniGameState.GameOver ? Result() : null;
        LogicData.ClearData();
        BeginAnew();
        Controller!.ResetData();
        Controller.SetState(MiniGameState.WaitingStart);
        RequestStartGame(isNew);
    }

    public void OnConfigResponse(MiniGameConfigResp reply)
    {
        if (reply.operateResult == OperateResult.Success)
            SetConfig(reply);
    }

    protected abstract void SetConfig(MiniGameConfigResp? reply);

    /// <summary>Lays out a fresh game.</summary>
    protected abstract void BeginAnew();

    public void RequestStartGame(bool isForce)
    {
        if (!IsInGame || Requests!.HasRequest(WebsocketRequestEnum.MiniGameStart))
            return;
        isNew = isForce;
        if (ended != null)
            SendMsg(MessageTypeV2.MiniGameEnd, ended);
        SendMsg(MessageTypeV2.MiniGameStart, new StartMiniGameReq { gameType = LogicData.GameType, isForce = isForce });
        Requests.AddRequest(WebsocketRequestEnum.MiniGameStart, OnStartRequestTimeout, Patience);
    }

    void OnStartRequestTimeout() => AskAgain(LocalizationManager.GetLocalizationToastData("ids_toast_net_error"), AskForStart, null);

    /// <summary>Also when the line has come back, with which the question or its answer was lost. Whoever plays already is not disturbed.</summary>
    public void AskForStart()
    {
        if (!IsInGame || LogicData.RoomId != 0 || Controller!.CurState is not (MiniGameState.WaitingStart or MiniGameState.ParseError))
            return;
        Requests!.RemoveRequest(WebsocketRequestEnum.MiniGameStart);
        RequestStartGame(isNew);
    }

    public void OnStartGameResponse(StartMiniGameResp reply)
    {
        // He has begun anew before his saved game came, and the next answer is for that.
        if (IsInGame && isNew && reply.gameContend is { Length: > 0 })
            return;
        Requests?.ConfirmRequest(WebsocketRequestEnum.MiniGameStart);
        if (Controller == null || reply.operateResult != OperateResult.Success)
            return;
        // A saved game is handed out once. So it is there again, whatever happens to this window, also when it has closed already.
        if (reply.gameContend is { Length: > 0 } saved)
            Save(reply.roomId, saved);
        if (!IsInGame)
            return;
        EventManager.Inst.CloseYesAndNoUI.Invoke(NoAnswer);
        if (LogicData.RoomId != 0)
        {
            // He had asked twice. He plays on with what he has, and the server goes by the later answer.
            LogicData.SetSitting(reply);
            SaveOnTheWay();
            return;
        }
        if (Controller.CurState == MiniGameState.ParseError)
        {
            BeginAnew();
            Controller.SetState(MiniGameState.WaitingStart);
        }
        try
        {
            Begin(reply);
            (_retryTimes, ended) = (0, null);
        }
        catch (Exception error)
        {
            Vorna.Engine.Log.Warning($"a saved game cannot be read: {error.Message}");
            UIManager.Inst.ToastByID("ids_toast_minigame_load_data_fail");
            if (++_retryTimes > 1)
                return;
            LogicData.ClearData();
            Controller.SetState(MiniGameState.ParseError);
            Requests!.RemoveRequest(WebsocketRequestEnum.MiniGameStart);
            RequestStartGame(true);
        }
    }

    /// <summary>Takes over what the server knows, and the saved game. Throws when that cannot be read.</summary>
    protected abstract void Begin(StartMiniGameResp reply);

    static void AskAgain(string content, Action again, Action? leave) => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
    {
        tag = NoAnswer,
        title = LocalizationManager.GetLocalizationData("tip"),
        content = content,
        yes = LocalizationManager.GetLocalizationData("ok"),
        no = LocalizationManager.GetLocalizationData("cancel"),
        yesStyle = "btn green",
        OnYes = () =>
        {
            again();
            return true;
        },
        OnNo = leave,
    });

    // Another chance

    /// <summary>Without a line it waits for the next one. Whoever has given up meanwhile, or would rather go on in another way, doesn't pay for it.</summary>
    public void RequestRevive(ReviveType way)
    {
        var request = chance = new ReviveMiniGameReq { gameType = LogicData.GameType, roomId = LogicData.RoomId, reviveType = (int)way };
        HallNet.Inst.SendOrKeepV2(MessageTypeV2.MiniGameRevive, request, () => chance == request && IsInGame && Controller!.CurState == MiniGameState.WaitingRevive);
    }

    public void OnReviveResponse(ReviveMiniGameResp reply)
    {
        if (reply.operateResult == OperateResult.Success)
            LogicData.SetRevive(reply);
    }

    // The end

    public bool HasEndRequest => Requests?.HasRequest(WebsocketRequestEnum.MiniGameEnd) == true;

    public void RequestEndGame()
    {
        if (!IsInGame || Controller!.CurState != MiniGameState.WaitingReport)
            return;
        if (LogicData.Score > LogicData.HighScore)
        {
            if (HasEndRequest)
                return;
            Requests!.AddRequest(WebsocketRequestEnum.MiniGameEnd, OnEndRequestTimeout, Patience);
        }
        SendMsg(MessageTypeV2.MiniGameEnd, Result());
    }

    EndMiniGameReq Result()
    {
        var sign = string.Create(CultureInfo.InvariantCulture, $"{PlayerData.Inst.id}{LogicData.RoomId}{LogicData.Score}{LogicData.SignStr}");
        var request = new EndMiniGameReq { gameType = LogicData.GameType, roomId = LogicData.RoomId, Score = LogicData.Score, Sign = KestroHelper.MD5Encrypt(sign).ToUpperInvariant() };
        Describe(request);
        return request;
    }

    /// <summary>Says how the score came about.</summary>
    protected abstract void Describe(EndMiniGameReq request);

    void OnEndRequestTimeout()
    {
        if (IsInGame && Controller!.CurState == MiniGameState.WaitingReport && !UIManager.Inst.ExistUI(UIDataMgr.UIEndRequestTips))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIEndRequestTips, new EndRequestTipsData(RequestEndGame));
    }

    public void OnEndGameResponse(EndMiniGameResp reply)
    {
        // He plays the next one already.
        if (reply.roomId != LogicData.RoomId)
            return;
        Requests?.ConfirmRequest(WebsocketRequestEnum.MiniGameEnd);
        if (reply.operateResult == OperateResult.Success)
        {
            LogicData.SetEnd(reply);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIEndRequestTips);
        }
        else if (reply.Code == ErrorCode.MiniGameScoreError)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
            {
                title = LocalizationManager.GetLocalizationData("tip"),
                content = LocalizationManager.GetLocalizationData("ids_ui_minigame_check_score_fail"),
                yes = LocalizationManager.GetLocalizationData("ok"),
                OnYes = () =>
                {
                    UIManager.Inst.CloseUIForms(Windows.Result);
                    UIManager.Inst.CloseUIForms(Windows.Game);
                    return true;
                },
            });
    }

    // Saving

    public virtual bool CheckNeedSave => LogicData.MoveCount > 0;

    /// <summary>The game as it lies there.</summary>
    protected abstract byte[] Pack();

    void SendGame() => Save(LogicData.RoomId, Pack());

    void Save(long room, byte[] game) => SendMsg(MessageTypeV2.MiniGameSave, new SaveMiniGameGameReq { gameType = LogicData.GameType, roomId = room, gameContend = game });

    /// <summary>Saves, and the window closes with the answer.</summary>
    public void RequestSaveGameData()
    {
        if (!IsInGame || Requests!.HasRequest(WebsocketRequestEnum.MiniGameSaveProgress))
            return;
        try
        {
            SendGame();
        }
        catch (Exception error)
        {
            Vorna.Engine.Log.Exception(error, "saving a puzzle game");
            UIManager.Inst.CloseUIForms(Windows.Game);
            return;
        }
        Requests.AddRequest(WebsocketRequestEnum.MiniGameSaveProgress, OnSaveRequestTimeout, Patience);
        UIManager.Inst.ShowBigLoading((int)Patience);
    }

    /// <summary>After each move, and when the player leaves in another way than through the settings. Nobody waits for the answer.</summary>
    public void SaveOnTheWay()
    {
        if (IsInGame && LogicData.RoomId != 0 && CheckNeedSave && !Requests!.HasRequest(WebsocketRequestEnum.MiniGameSaveProgress)
            && Controller!.CurState is MiniGameState.Playing or MiniGameState.WaitingFinish or MiniGameState.WaitingRevive)
            Vorna.Engine.Guard.Run("saving a puzzle game", SendGame);
    }

    void OnSaveRequestTimeout()
    {
        if (!IsInGame)
            return;
        UIManager.Inst.HideBigLoading();
        AskAgain(LocalizationManager.GetLocalizationData("ids_ui_minigame_save_fail"), RequestSaveGameData, () => UIManager.Inst.CloseUIForms(Windows.Game));
    }

    public void OnSaveGameDataResponse(SaveMiniGameGameResp reply)
    {
        if (Requests?.HasRequest(WebsocketRequestEnum.MiniGameSaveProgress) != true)
            return;
        UIManager.Inst.HideBigLoading();
        UIManager.Inst.CloseUIForms(Windows.Game);
        Requests?.ConfirmRequest(WebsocketRequestEnum.MiniGameSaveProgress);
    }

    /// <summary>The window closes.</summary>
    public virtual void EndGame()
    {
        SaveOnTheWay();
        IsInGame = false;
        LogicData.ClearData();
        LogicData.QuitClear();
    }

    // Rankings

    public List<RankItem>? GetGlobalRankData() => LogicData.GlobalRankData;

    public ShowRankInfo GetGlobalRankInfo() => LogicData.GlobalRankInfo;

    public List<RankItem>? GetFriendsRankData() => LogicData.FriendsRankData;

    public ShowRankInfo GetFriendsRankInfo() => LogicData.FriendsRankInfo;

    /// <summary>Once the server's clock was put right, the next time can lie far ahead.</summary>
    static bool IsKnown(ShowRankInfo info) => info.NextUpdateTime - TimeHelper.ServerMilliseconds is > 0 and <= RankPause;

    public void RequestGlobalRank()
    {
        if (IsKnown(LogicData.GlobalRankInfo))
            return;
        LogicData.GlobalRankInfo = LogicData.GlobalRankInfo with { NextUpdateTime = TimeHelper.ServerMilliseconds + RankPause, IsTold = false };
        Ask(MessageTypeV2.MiniGameRankingList, new RankMiniGameReq { gameType = LogicData.GameType });
    }

    public void RequestFriendsRank()
    {
        if (IsKnown(LogicData.FriendsRankInfo))
            return;
        Ask(MessageTypeV2.MiniGameFriendRankingList, new MiniGameFriendRankReq { gameType = LogicData.GameType });
        LogicData.FriendsRankInfo = LogicData.FriendsRankInfo with { NextUpdateTime = TimeHelper.ServerMilliseconds + RankPause, SettleTime = 0, IsTold = false };
    }

    public void RequestMyRank() => Ask(MessageTypeV2.MiniGameGetPersonMaxscore, new GetMiniGamePersonRankScoreReq { gameType = LogicData.GameType });

    /// <summary>The list of all comes packed and in pieces.</summary>
    public void OnRankListResponse(RankMiniGameResp reply)
    {
        if (reply.operateResult != OperateResult.Success)
        {
            LogicData.GlobalRankInfo = LogicData.GlobalRankInfo with { NextUpdateTime = 0 };
            return;
        }
        var own = new ShowRankInfo(reply.myRank, reply.Score, reply.nextUpdateTime, reply.settleTime) { IsTold = true };
        LogicData.GlobalRankInfo = LogicData.GlobalRankInfo with { NextUpdateTime = reply.nextUpdateTime };
        if (reply.Packno == 0)
            _zipData = null;
        if (reply is { Packno: 0, Packnum: 0 })
        {
            (LogicData.GlobalRankInfo, LogicData.GlobalRankData) = (own, null);
            return;
        }
        _zipData = HallNet.CombineBinary(_zipData, reply.zipRankData ?? []);
        if (reply.Packno + 1 != reply.Packnum)
            return;
        try
        {
            LogicData.GlobalRankData = [.. Messages.Decode<RankItems>(Utils.ReadGzip(_zipData)).rankItems];
            LogicData.GlobalRankInfo = own;
        }
        catch (Exception error)
        {
            Vorna.Engine.Log.Warning($"Exception caught: {error.Message}");
        }
    }

    public void OnRankListResponse(MiniGameFriendRankResp reply)
    {
        if (reply.operateResult != OperateResult.Success)
        {
            LogicData.FriendsRankInfo = LogicData.FriendsRankInfo with { NextUpdateTime = 0, SettleTime = 0 };
            return;
        }
        (LogicData.FriendsRankInfo, LogicData.FriendsRankData) = (new(reply.myRank, reply.Score, reply.nextUpdateTime, 0) { IsTold = true }, [.. reply.rankItems]);
    }

    public void OnGetPersonMaxScoreResponse(GetMiniGamePersonRankScoreResp reply)
    {
        LogicData.GlobalRankInfo = LogicData.GlobalRankInfo with { MyScore = reply.rankScore };
        LogicData.FriendsRankInfo = LogicData.FriendsRankInfo with { MyScore = reply.rankScore, SettleTime = 0 };
    }
}
