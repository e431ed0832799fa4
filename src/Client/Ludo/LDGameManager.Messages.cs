using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

// What the server tells during a game. A queued message is released exactly once: here, by the connection, or by the board that shows it.
public sealed partial class LDGameManager
{
    const float QuickMoveTime = 6;

    ScheduledCall? quickMove;

    /// <summary>For a while after the choice has begun, the own piece walks before the server confirms it.</summary>
    public bool IsCanQuickMove { get; private set; }

    /// <summary>Set by the dice that show the throw just told; else nobody would release the message.</summary>
    public bool IsThrowShown { get; set; }

    public void PlayerStatusChanged(GamePlayerStatusResponse res, bool real)
    {
        TurnStatus = res.Status;
        if (!IsPlayerExist(res.Idx) || (FocusSitId == LDConfig.InvaildSitId && res.Status == PlayerTurnStatus.RethrowStart))
            return;

        var seat = GetPlayerSitId(res.Idx);
        FocusPlayerId = res.Idx;
        if (res.Status is PlayerTurnStatus.ChoosechessStart or PlayerTurnStatus.ThrowStart && IsPlayerLeft(res.Idx))
            return;
        if (res.Status == PlayerTurnStatus.ChoosechessStart)
            AllowQuick();
        if (res.Status == PlayerTurnStatus.ThrowStart)
            IsDoubleCounted = false;
        if (res.Status == PlayerTurnStatus.ThrowStart && seat == LDConfig.MyselfSitId && FocusSitId != LDConfig.MyselfSitId)
            UndoInfo.currentTurnUndoNum = 0;

        EventManager.Invoke(EventEnum.PelmarPlayerStatusChange, res, seat, real);
        FocusSitId = seat;
    }

    void AllowQuick()
    {
        quickMove?.Cancel();
        IsCanQuickMove = true;
        quickMove = After(QuickMoveTime, CancelQuick);
    }

    public void CancelQuick() => IsCanQuickMove = false;

    // Operations

    public void OnGameOperateRes(GameOperateResponse result)
    {
        switch (result.Operate)
        {
            case GameOperate.Throw:
                OnThrowRes(result);
                break;
            case GameOperate.ResetThrow:
                OnResetThrowRes(result);
                EventManager.Inst.OnPlayerRethrow.Invoke(result.Idx);
                break;
            case GameOperate.SystemTrust or GameOperate.SystemTrustCancel:
                if (result.Idx == FirstPersonId)
                    IsAway = result.Operate == GameOperate.SystemTrust;
                OnSystemTrust(result.Idx, result.Operate);
                break;
            case GameOperate.ChatOff or GameOperate.ChatOffCancel:
                OnChatOff(result.Idx, result.Operate);
                break;
            case GameOperate.ChooseUndo or GameOperate.ChooseUndoCancel when result.Idx == FirstPersonId:
                IsUndoOn = result.Operate == GameOperate.ChooseUndo;
                EventManager.Invoke(EventEnum.UndoInfoUpdate);
                break;
        }
        EventManager.Invoke(EventEnum.PelmarOperatorRes, result);
    }

    void OnThrowRes(GameOperateResponse result)
    {
        if (result.Idx != FirstPersonId)
            DoubleCombo = 0;
        IsDoubleCounted = result.Idx == FirstPersonId && result.throwNum1 == result.throwNum2 && GoldenDiceNums[LDConfig.MyselfSitId] == 0;
        if (IsDoubleCounted)
            DoubleCombo++;
        EventManager.Inst.TripleUndoTip.Invoke(DoubleCombo > 2);

        IsThrowShown = false;
        if (!IsPlayerLeft(result.Idx))
            EventManager.Inst.OnThrowResult.Invoke(result.Idx, result.throwNum1, result.throwNum2);
        if (!IsThrowShown)
            GameNet.Inst.NextMsg();
    }

    void OnResetThrowRes(GameOperateResponse result)
    {
        if (result.Idx != FirstPersonId)
            return;
        if (IsDoubleCounted)
            DoubleCombo = Math.Max(0, DoubleCombo - 1);
        IsDoubleCounted = false;
        EventManager.Inst.TripleUndoTip.Invoke(false);
    }

    /// <summary>The server plays for a player, or stops doing so. Of the others only their seats tell it.</summary>
    public void OnSystemTrust(int id, GameOperate operate)
    {
        if (!IsPlayerExist(id))
            return;
        if (id != FirstPersonId)
        {
            EventManager.Invoke(EventEnum.UpdatePelmarAutoStatus, GetPlayerSitId(id), operate == GameOperate.SystemTrust && !IsFinish(id) && !IsPlayerLeft(id));
            return;
        }
        IsAuto = operate == GameOperate.SystemTrust && !IsFinish(id);
        EventManager.Invoke(EventEnum.UpdatePelmarAutoStatus, 0, IsAuto);
    }

    void OnChatOff(int id, GameOperate operate)
    {
        var isOff = operate == GameOperate.ChatOff;
        if (id == FirstPersonId)
            EventManager.Inst.onChatOff.Invoke(isOff);
        EventManager.Invoke(EventEnum.PelmarChatToggle, id, isOff);
    }

    // Events on the board

    public void OnGridEvent(GridEventResponse res)
    {
        var isHeard = EventManager.Invoke(EventEnum.PelmarGridEventRes, res);
        if (res.Event == ChessEvent.GetBuff && res.Buff == Buff.DoublleDice)
            GetGoldenDice(GetPlayerSitId(res.Idx));
        if (res.Event != ChessEvent.GetBuff || !isHeard)
            GameNet.Inst.NextMsg();
    }

    public void OnGamePlayerComplete(GamePlayerCompleteResponse res)
    {
        if (!IsPlayerExist(res.Idx))
        {
            GameNet.Inst.NextMsg();
            return;
        }
        OnSystemTrust(res.Idx, GameOperate.SystemTrustCancel);
        UpdateWinStatus(res.Index, res.Idx);
        if (!EventManager.Invoke(EventEnum.PelmarCompleteRes, res))
            GameNet.Inst.NextMsg();
    }

    public void UpdateUndoInfo(GameRoomPlayerUndoInfoResponse res)
    {
        UndoInfo.adUndoNum = res.adUndoNum;
        UndoInfo.undoCardInfo = res.undoCardInfo;
        UndoInfo.currentUndoNum = res.currentReThrowNum;
        UndoInfo.currentTurnUndoNum = res.currentTurnReThrowNum;
        EventManager.Invoke(EventEnum.UndoInfoUpdate);
    }

    public void PlayFinal(ChessMapArea chessColor, Vector2 localPos, int anim, bool isShowExp)
    {
        var exp = 0;
        if (isShowExp && (RoomInfo.IsTeam || RoomInfo.gameMode != LDRoomInfo.PrivateMode))
            exp = BoardExperience.ForArrival(RoomInfo.playerNum, RoomInfo.IsTeam);
        EventManager.Invoke(EventEnum.PelmarPlayFinalExp, chessColor, localPos, exp, anim);
    }

    public bool HasDoubleExp => m_playerInfo?.playerShowInfo is { isInExpAddModel: 1 };

    public bool IsLdActivityActionValid(LdActivityActionType action) =>
        GameRankData?.integralTypes.Exists(entry => (int)entry.integralType == (int)action) == true;

    /// <summary>It is his turn: whoever works beside the game sees it in the task bar, and hears it while the board is out of sight.</summary>
    public static void CheckMyTurnShake()
    {
        MusicManager.Inst.PlayCall(SoundDefine.MyTurn);
        if (PlayerPrefsUtil.GetBoolWithID(PPDefine.GameShakeOn, true, ""))
            OSUtils.Vibrate();
    }

    public static string GetPropName(int prop) => $"prop_{prop}";

    public static void OnPlayGameEntryVfx() => EventManager.Invoke(EventEnum.PelmarPlayEntryVfx);

    // Golden dice

    public void UpdateGoldenNum(int seat, int count)
    {
        if (!IsSeat(seat))
            return;
        GoldenDiceNums[seat] = count;
        EventManager.Invoke(EventEnum.UpdateGolden, seat, count);
    }

    public void GetGoldenDice(int seat)
    {
        if (IsSeat(seat))
            GoldenDiceNums[seat]++;
    }

    void UseGoldenDice(int seat)
    {
        if (!IsSeat(seat) || GoldenDiceNums[seat] < 1)
            return;
        UpdateGoldenNum(seat, GoldenDiceNums[seat] - 1);
        EventManager.Invoke(EventEnum.PelmarUseProp, seat, LDConfig.Dice, GoldenDiceNums[seat]);
    }

    bool IsSeat(int seat) => seat >= 0 && seat < GoldenDiceNums.Length;

    // Chat

    public void OnPlayerChatAll(GameRoomPlayerChatToAllRequestAndResponse res)
    {
        var isOwn = res.Idx == PlayerData.Inst.id;
        if ((!isOwn && PlayerPrefsUtil.GetBoolWithID(PPDefine.GameChatoff, false, "")) || res.Roomid != RoomInfo.roomId || GameData.Inst.IsInMuteList(res.Idx))
            return;

        var type = res.teamId < 1 ? LDMsgType.ALL : LDMsgType.TEAM;
        (type == LDMsgType.TEAM ? GameData.Inst.m_teamDataMgr : GameData.Inst.m_chatDataMgr).AddChatMsg(res, type);
        if (!isOwn)
            CountUnread(type);
        EventManager.Invoke(EventEnum.PelmarChatRes, res);
    }

    /// <summary>Others have said or thrown something.</summary>
    public void CountUnread(LDMsgType type, int lines = 1)
    {
        if (!IsRead(type))
            msgCount += lines;
        if (msgPanelType != type)
        {
            if (type == LDMsgType.TEAM)
                m_teamMsgCount += lines;
            else
                m_allMsgCount += lines;
        }
        EventManager.Invoke(EventEnum.GameMsgUpdate, msgCount);
    }

    public void MarkRead(LDMsgType type)
    {
        if (type == LDMsgType.TEAM)
            m_teamMsgCount = 0;
        else
            m_allMsgCount = 0;
        msgCount = m_allMsgCount + m_teamMsgCount;
        EventManager.Invoke(EventEnum.GameMsgUpdate, msgCount);
    }

    bool IsRead(LDMsgType type) => UIManager.Inst.ExistUI(UIDataMgr.UILDMsg) && (!RoomInfo.IsTeam || msgPanelType == type);

    // The racing mode

    public void OnGankBufferConfigRes(GankRoundStrategyConfigResponse res)
    {
        GankModeInfo.gankBufferConfigs = res.gankRoundStrategyConfigs;
        GankModeInfo.GotoFinishCombo = res.needComboNum;
        EventManager.Invoke((object)res.Command, res.gankRoundStrategyConfigs);
    }

    public void OnGankRoundLeftRes(GankLeftRoundResponse res)
    {
        var roundChanged = GankModeInfo.leftRound != 0 && GankModeInfo.leftRound != res.leftRound;
        var stageChanged = GankModeInfo.currentStage != res.currentStage && (GankModeInfo.currentStage != 0 || res.isGankLeftRoundFirstSend);
        GankModeInfo.UpdateRound(res);
        if (!EventManager.Invoke("GankLeftRound", res, new[] { roundChanged, stageChanged }))
            GameNet.Inst.NextMsg();
    }

    public void OnGankOvertimeStateRes(GankOvertimeStateResponse res)
    {
        GankModeInfo.UpdateRound(res);
        var states = new[] { res.gankOvertimeState == GankOvertimeState.GankOvertimePre, res.gankOvertimeState == GankOvertimeState.GankOvertimePost };
        if (!EventManager.Invoke("GankOvertimeState", res, states))
            GameNet.Inst.NextMsg();
    }

    public void OnGankRankRes(GankRankResponse res)
    {
        GankModeInfo.UpdateRank(res.gankRankItems);
        EventManager.Invoke(EventEnum.UpdateGankRank, res.gankRankItems);
    }

    public static void OnComboRes(ComboNumResponse res) => EventManager.Invoke("ComboNum", res);

    public void OnGameRankRes(FlushGameRankInfoResponse? res)
    {
        GameRankData = res?.gameRankData;
        EventManager.Invoke("FlushGamerankinfo", res);
    }
}
