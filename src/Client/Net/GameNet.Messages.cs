using ChessGame;
using Common;
using Vorna.Engine;
using ErrorCode = ChessGame.ErrorCode;
using OperateResult = ChessGame.OperateResult;

namespace Vorna;

// What the game's server sends, and who takes it.
public sealed partial class GameNet
{
    const int FreshSnapshotSeconds = 5;

    /// <summary>Changes of the board's props that came before anybody plays.</summary>
    readonly List<Routine> propWaits = [];

    static LDGameManager Game => LDGameManager.Inst;

    protected override void HandleBinary(int cmd, byte[] data, bool v2) => Dispatch(cmd, data, 0);

    /// <param name="handOut">The number of a queued message, 0 of one that is handled on arrival.</param>
    void Dispatch(int cmd, byte[] data, long handOut)
    {
        try
        {
            Handle((Command)cmd, data, handOut);
            if ((Command)cmd != Command.Heart)
                HandleSuccess(cmd, data);
        }
        catch (Exception x)
        {
            Debuger.LogException(x);
        }
    }

    void Handle(Command command, byte[] data, long handOut)
    {
        switch (command)
        {
            // Queued: each ends in exactly one release, here or at the end of the animation.
            case Command.GankLeftRound:
                Show<GankLeftRoundResponse>(data, handOut, Game.OnGankRoundLeftRes);
                break;
            case Command.GankRank:
                ShowAtOnce<GankRankResponse>(data, handOut, Game.OnGankRankRes);
                break;
            case Command.ComboNum:
                ShowAtOnce<ComboNumResponse>(data, handOut, LDGameManager.OnComboRes);
                break;
            case Command.GankOvertimeState:
                Show<GankOvertimeStateResponse>(data, handOut, Game.OnGankOvertimeStateRes);
                break;
            case Command.QuitRoom:
                ShowAtOnce<QuitRoomResponse>(data, handOut, Game.OnQuitRoomResponse);
                break;
            case Command.Gameoperate:
                Show<GameOperateResponse>(data, handOut, answer => OnOperate(answer, handOut));
                break;
            case Command.GameMapWhetherChange:
                ShowAtOnce<GameMapPropChangeResponse>(data, handOut, OnPropsChanged);
                break;
            case Command.GameMapGridEvent:
                Show<GridEventResponse>(data, handOut, message => WhilePlaying(handOut, () => Game.OnGridEvent(message)));
                break;
            case Command.GameBuffUse:
                NextMsg(handOut);
                break;
            case Command.GameChessCanmovelist:
                Show<GameChessCanMoveListResponse>(data, handOut, message => OnMoveList(message, handOut));
                break;
            case Command.GameMapChessMove:
                Show<ChessMoveResponse>(data, handOut, message => WhilePlaying(handOut, () => RaiseOrNext(EventEnum.ChessMoveStart, message, handOut)));
                break;
            case Command.GameMapEvent:
                ShowAtOnce<GameMapEventResponse>(data, handOut, OnMapEvent);
                break;
            case Command.Gameresult:
                ShowAtOnce<GameResultResponse>(data, handOut, OnGameResult);
                break;
            case Command.Gameplayerstatus:
                ShowAtOnce<GamePlayerStatusResponse>(data, handOut, message =>
                {
                    if (IsPlaying && !IsRevertGame)
                        Game.PlayerStatusChanged(message, true);
                });
                break;
            case Command.GamePlayerComplete:
                Show<GamePlayerCompleteResponse>(data, handOut, Game.OnGamePlayerComplete);
                break;
            case Command.GameBuff:
                ShowAtOnce<GameBuffResponse>(data, handOut, message =>
                {
                    if (IsPlaying)
                        EventManager.Invoke(EventEnum.PelmarGameBuffRes, message);
                });
                break;

            // Handled on arrival
            case Command.Login:
                Take<LoginResponse>(data, OnLogin);
                break;
            case Command.QuitGamePunishTime:
                Take<QuitGamePunishTimeResponse>(data, message => EventManager.Inst.EarlyQuitGamePunishRes.Invoke(message.punishTime));
                break;
            case Command.CustomToast:
                Take<CustomToastResponse>(data, message => UIManager.Inst.MakeToast(message.toastMultiLanguages.GetLang(), ToastDelayType.MiddleDelay));
                break;
            case Command.QuickPhrases:
                Take<QuickPhrasesResponse>(data, message => EventManager.Inst.QuickPhrasesEvent.Invoke(message));
                break;
            case Command.GankRoundStrategyConfig:
                Take<GankRoundStrategyConfigResponse>(data, Game.OnGankBufferConfigRes);
                break;
            case Command.Quickstart:
                Take<QuickEnterRoomResponse>(data, OnSnapshot);
                break;
            case Command.GamePlayerColorSelect:
                Take<GamePlayerColorSelectResponse>(data, Game.OnGamePlayerColorSelect);
                break;
            case Command.GameEarlyQuit:
                Take<GameResultEarlyResponse>(data, message => Game.EarlyDrop = message);
                break;
            case Command.PlayerEnter:
                Take<GamePlayerEnterResponse>(data, message => Game.OnPlayerEnter(message.Player));
                break;
            case Command.PlayerBan:
                Take<PlayerBanResponse>(data, message =>
                {
                    Game.MutedUntil = message.banExpireTime;
                    Game.BanToastLangs = Utils.JDeserializeObject<List<MultiLanguageConfig>>(message.toastText);
                });
                break;
            case Command.PlayerChatAll:
                Take<GameRoomPlayerChatToAllRequestAndResponse>(data, Game.OnPlayerChatAll);
                break;
            case Command.PlayerProp:
                Take<GameRoomPlayerPropResponse>(data, OnGift);
                break;
            case Command.PlayerUndoInfo:
                Take<GameRoomPlayerUndoInfoResponse>(data, Game.UpdateUndoInfo);
                break;
            case Command.UpdataPlayerCoin:
                Take<UpdataCoinResponse>(data, OnCoins);
                break;
            case Command.FlushGamerankinfo:
                Take<FlushGameRankInfoResponse>(data, Game.OnGameRankRes);
                break;
            case Command.GetAgoraToken:
                Take<GetAgoraTokenResponse>(data, message => EventManager.Invoke(EventEnum.PelmarVideoTokenRes, RTCEngineType.AGORA, message.Token, message.cName));
                break;
            case Command.GetTrtcToken:
                Take<GetTRTCTokenResponse>(data, message => EventManager.Invoke(EventEnum.PelmarVideoTokenRes, RTCEngineType.TRTC, message.Token, message.roomId.ToString()));
                break;
            case Command.FlushActProp:
                Take<FlushActivityPropResponse>(data, message => EventManager.Invoke(EventEnum.PelmarFlushActivityProps, message));
                break;
            case Command.OutGame:
                Take<OutGameResponse>(data, OnOutGame);
                break;
            case Command.Heart:
                break;
            default:
                Log.Error(Wiring.Fault($"nobody handles ChessGame.Command.{command}"));
                break;
        }
    }

    static bool Take<T>(byte[] data, Action<T> handle) where T : class
    {
        if (!Messages.TryDecode<T>(data, out var message))
        {
            Debuger.LogError($"{typeof(T).Name} does not decode");
            return false;
        }
        handle(message);
        return true;
    }

    /// <summary>The taker releases the message when it has been shown. A damaged one is over at once.</summary>
    void Show<T>(byte[] data, long handOut, Action<T> show) where T : class
    {
        if (!Take(data, show))
            NextMsg(handOut);
    }

    void ShowAtOnce<T>(byte[] data, long handOut, Action<T> show) where T : class
    {
        try
        {
            Take(data, show);
        }
        finally
        {
            NextMsg(handOut);
        }
    }

    void WhilePlaying(long handOut, Action show)
    {
        if (IsPlaying && !IsRevertGame)
            show();
        else
            NextMsg(handOut);
    }

    /// <summary>A listener that shows the message releases it; without a listener nobody would.</summary>
    void RaiseOrNext<T>(string name, T message, long handOut)
    {
        if (!EventManager.Invoke(name, message))
            NextMsg(handOut);
    }

    // Entering

    void OnLogin(LoginResponse answer)
    {
        GameData.Inst.EnterWatch = false;
        if (answer.Result != OperateResult.Success)
        {
            DisConnect(1);
            HideLoading();
            EventManager.Inst.GameFinish.Invoke();
            if (!EventManager.Invoke(EventEnum.PelmarLoginFail))
                ShowGameEnd((int)answer.Code);
            return;
        }

        Game.SDKType = answer.voiceSDK;
        Game.UpdatePlayerInfo(answer.palyerInfo);
        Game.WatchPlayerId = answer.watchIdx;
        Game.WatchType = answer.watchGameType;
        Game.SetGamePopUpConfig(answer.gamePopUpConfig);
        Game.isMicrophone = answer.isMicrophone;
        if (PlayerData.Inst.RegisterDays == 1)
            AnalyticsUtils.SendEvent("gg_pelmar_completed_2nd_day");
        if (!answer.chessTips)
            PresetHints(answer.chessTipsValue);
        if (answer.watchIdx < 1)
        {
            SendUndoOff(Game.IsUndoOn);
            SendChatOff(PlayerPrefsUtil.GetBoolWithID(PPDefine.GameChatoff, false, ""));
        }
        else if (answer.palyerInfo?.playerShowInfo is { } spectator)
        {
            Game.AddHeadInfo(spectator);
            Game.AddSitedPlayers(spectator);
        }
        EventManager.Inst.OnUpdateSpectators.Invoke();
        if (answer.watchGameType == WatchGameType.ChatRoom && answer.roomId > 0 && !ChatRoom.RebroadcastLogic.Inst.CheckWatchGame(answer.roomId))
            ChatRoom.RebroadcastLogic.Inst.Stop(false);
        EventManager.Invoke(EventEnum.PelmarLoginRes);
        CheckLostPackageQueue();
    }

    static void PresetHints(bool chessTipsValue)
    {
        if (!PlayerPrefsUtil.HasKeyWithID(PPDefine.PelmarChessHint, "_"))
            PlayerPrefsUtil.SetBoolWithID(PPDefine.PelmarChessHint, true, "_");
        if (!PlayerPrefsUtil.HasKeyWithID(PPDefine.PelmarChessHintToggle, "_"))
            Game.ChessHintToggle.Value = chessTipsValue;
    }

    void OnSnapshot(QuickEnterRoomResponse snapshot)
    {
        if (snapshot.Result != OperateResult.Success)
            return;
        if (snapshot.Gamedata != null)
            ForgetWhatWaits();
        var before = Game.OnQuickEnterRoomRes(snapshot);
        if (snapshot.Status is GameStatus.GameResult or GameStatus.GameEnd)
        {
            DisConnect(2);
            HideLoading();
            EventManager.Inst.GameFinish.Invoke();
            if (!EventManager.Invoke(EventEnum.PelmarLoginFail))
                ShowGameEnd(-1);
            return;
        }

        if (!string.IsNullOrEmpty(Game.ActivityDropUrl))
            SendFlushActProps();
        HideLoading();
        if (snapshot.Gamedata != null)
        {
            IsRevertGame = false;
            GameRevertTime = Device.Clock.GetUtcNow();
            CloseQuestion();
        }
        else if (before is GameState.Logined or GameState.Playing)
        {
            ClearGameMsgs();
            SendFlushGameInfo();
        }
    }

    /// <summary>What came before a snapshot is part of it: shown afterwards, it would spoil the restored board.</summary>
    void ForgetWhatWaits()
    {
        ClearGameMsgs();
        Game.RevertChessMoveList = null;
    }

    // Playing

    void OnOperate(GameOperateResponse answer, long handOut)
    {
        if (!IsPlaying)
        {
            NextMsg(handOut);
            return;
        }
        if (answer.Result != OperateResult.Success)
        {
            if (answer.Code == ErrorCode.NoDiamond)
                UIManager.Inst.ToastByID("ids_toast_outOfDiamond", ToastDelayType.ShortDelay);
            else if (answer.Code == ErrorCode.AccountBeFrozen)
                UIManager.Inst.ToastSocketError((int)answer.Code, ToastDelayType.ShortDelay);
            NextMsg(handOut);
            return;
        }

        var isDice = answer.Operate is GameOperate.Throw or GameOperate.ResetThrow;
        if (isDice && IsRevertGame)
            return;
        Game.OnGameOperateRes(answer);
        if (answer.Operate != GameOperate.Throw)
            NextMsg(handOut);
    }

    void OnPropsChanged(GameMapPropChangeResponse message)
    {
        if (message.propGrids.Count > 1)
            StopPropWaits();
        if (RoutineManager.WaitForUntil(() => IsPlaying, () => EventManager.Invoke(EventEnum.PelmarMapPropUpdate, message), this) is { IsOver: false } wait)
            propWaits.Add(wait);
    }

    void OnMoveList(GameChessCanMoveListResponse message, long handOut)
    {
        if (!IsPlaying)
        {
            NextMsg(handOut);
            return;
        }
        Game.ThrowNums = message.throwNums ?? [];
        if (IsRevertGame)
        {
            Game.RevertChessMoveList = message;
            return;
        }
        var isFresh = (Device.Clock.GetUtcNow() - GameRevertTime).Duration().TotalSeconds < FreshSnapshotSeconds;
        if (isFresh || Game.TurnStatus == PlayerTurnStatus.ChoosechessStart)
            EventManager.Invoke(EventEnum.PelmarUpdateMoveList, message);
        else
            Game.RevertChessMoveList = message;
        NextMsg(handOut);
    }

    void OnMapEvent(GameMapEventResponse message)
    {
        if (!IsPlaying || IsRevertGame || !Game.IsPlayerExist(message.Idx))
            return;
        if (message is { Result: 1, Event: MapEvent.ThreeDoublePunish })
            Game.DoubleCombo = 0;
        EventManager.Invoke(EventEnum.PelmarMapEvent, message);
    }

    void StopPropWaits()
    {
        propWaits.ForEach(wait => wait.Stop());
        propWaits.Clear();
    }

    static void OnCoins(UpdataCoinResponse message)
    {
        if (message.Type == 0)
            PlayerData.Inst.SetGold(message.Value);
        else if (message.Type == 1)
            PlayerData.Inst.SetDiamond(message.Value);
    }

    // Gifts

    void OnGift(GameRoomPlayerPropResponse gift)
    {
        if (gift.Result != OperateResult.Success)
        {
            UIManager.Inst.ToastSocketError((int)gift.Code, ToastDelayType.ShortDelay);
            HallNet.Inst.RequestLdGiftConfig();
            return;
        }
        if (IsRevertGame)
            return;
        if (gift.sendId == PlayerData.Inst.id)
        {
            LDGiftManager.Inst.UpdateGiftInventory(gift.propId, gift.propNum);
            EventManager.Invoke(EventEnum.RefreshLdGift, gift.propId);
            UIManager.Inst.CloseUIForms(UIDataMgr.UILDGift);
        }
        if (GameData.Inst.IsInMuteList(gift.sendId))
            return;
        if (!Game.watchPlayers.ContainsKey(gift.sendId))
        {
            EventManager.Invoke(EventEnum.LudoSendGift, gift.propId, gift.sendId, gift.receiveIds);
            return;
        }
        EventManager.Invoke(EventEnum.LudoSendGift, gift.propId, -1, gift.receiveIds);
        AddToChat(gift);
    }

    /// <summary>A gift of a spectator also appears in the chat.</summary>
    static void AddToChat(GameRoomPlayerPropResponse gift)
    {
        var sender = Game.GetPlayerInfoByIdx(gift.sendId)?.ShowInfo?.fPlayerInfo;
        var isNoble = sender is { vipLevel2: > 2 };
        foreach (var receiver in gift.receiveIds)
        {
            var line = new ChatGift
            {
                from = sender?.nikeName ?? "",
                to = Game.GetPlayerInfoByIdx(receiver)?.ShowInfo?.fPlayerInfo?.nikeName ?? "",
                giftId = gift.propId,
                num = 1,
            };
            GameData.Inst.m_chatDataMgr.AddGiftMessage(gift.sendId, line, LDMsgType.ALL, isNoble);
            EventManager.Invoke(EventEnum.GameGiftMsgRes, line, gift.sendId, isNoble);
        }
        if (gift.sendId != PlayerData.Inst.id)
            Game.CountUnread(LDMsgType.ALL, gift.receiveIds.Length);
    }

    // The end

    void OnGameResult(GameResultResponse message)
    {
        var tracked = Game.IsWatching ? Game.WatchPlayerId : PlayerData.Inst.id;
        var room = Game.RoomInfo;
        var results = new GameResults
        {
            gameID = GameID.LUDO,
            type = room.matchType,
            vipType = room.vipmatchType,
            skinBoxInChessGame = message.skinBox,
            chessChatRoomProps = message.chatRoomProps,
        };
        var winners = Winners.Of(message.Players.Count, room.IsVipMode);
        for (var rank = 0; rank < message.Players.Count; rank++)
        {
            var player = message.Players[rank];
            results.infos.Add(new GameResultInfo
            {
                rank = rank,
                money = rank switch { 0 => message.winMoney1, 1 => message.winMoney2, _ => player.isQuit == 1 ? 0 : LowerPrize(rank) },
                info = player,
            });
            if (player.fPlayerInfo?.Idx != tracked)
                continue;
            results.isWin = rank < winners;
            if (tracked == PlayerData.Inst.id)
            {
                results.coinBox = message.coinBox;
                results.TFPower = message.gameTFPower;
                // A game that counts says something of the journey to everybody.
                results.isTooShort = results.isWin && message.gameTFPower == null;
            }
        }

        HideLoading();
        QuitGame(false);
        if (!EventManager.Invoke(EventEnum.PelmarGameResult, results))
            ShowGameEnd(-1);
        if (PlayerData.Inst.newAccountSkinChestModel is { isNewAccountSkinChest: true })
            PlazaHttpRequest.Inst.RequestGetNewAccountSkinChestInfo();
    }

    /// <summary>The message names two prizes; the others are those that were promised before the game.</summary>
    static int LowerPrize(int rank) => (int)GameData.Inst.m_ranks.ElementAtOrDefault(rank);

    static void ShowGameEnd(int errorCode)
    {
        if (Game.WatchType == WatchGameType.ChatRoom || GuideManager.Inst.HasGuide(GuideType.SKIN_GUIDE))
            return;
        var text = errorCode == -1 ? "" : LocalizationManager.GetSocketError(errorCode.ToString(), out _);
        ShowLastBox(text.Length > 0 ? text : LocalizationManager.GetLocalizationToastData("ids_toast_gamefinish"));
    }

    static void OnOutGame(OutGameResponse message)
    {
        if (Game.WatchType != WatchGameType.ChatRoom)
            ShowLastBox(LocalizationManager.GetLocalizationToastData(message.Reason switch
            {
                OutReason.LoginOther => "ids_toast_loginInOther",
                OutReason.ServerMaintain => "ids_toast_maintainServer",
                _ => "ids_toast_gamefinish",
            }));
    }

    static void ShowLastBox(string text) => UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
    {
        MsgBoxType = MsgBoxType.OK,
        MsgValueFrom = MsgValueFrom.None,
        TextValue = text,
        FuncOK = () =>
        {
            SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
            EventManager.Inst.QuitLDRoom.Invoke(false);
        },
    });
}
