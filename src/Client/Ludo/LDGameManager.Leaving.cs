using ChessGame;
using Common;
using OperateResult = ChessGame.OperateResult;
using PlayerShowInfo = ChessGame.PlayerShowInfo;

namespace Vorna;

// Coming, going, and playing again.
public sealed partial class LDGameManager
{
    /// <summary>A spectator came in; seated players come with the room.</summary>
    public void OnPlayerEnter(PlayerShowInfo info)
    {
        if (IsPlayerExist(info.fPlayerInfo.Idx) || info.sitNum >= 0)
            return;
        AddPlayerSitted(info.fPlayerInfo.Idx, new LDPlayerInfo(info));
        AddWatchPlayer(info);
        AddHeadInfo(info);
        EventManager.Inst.OnUpdateSpectators.Invoke();
    }

    public void OnQuitRoomResponse(QuitRoomResponse result)
    {
        if (result.Result != OperateResult.Success)
        {
            UIManager.Inst.ToastByID("ids_toast_quitRoomFail", ToastDelayType.ShortDelay);
            return;
        }
        if (result.Idx == PlayerData.Inst.id)
        {
            SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
            EventManager.Inst.QuitLDRoom.Invoke(false);
            return;
        }
        if (GetPlayerSitId(result.Idx) == LDConfig.InvaildSitId)
        {
            if (InSitePlayers.Remove(result.Idx))
                EventManager.Inst.OnUpdateSpectators.Invoke();
        }
        else if (!IsPlayerLeft(result.Idx))
        {
            AddLeftPlayers(result.Idx);
            EventManager.Invoke(EventEnum.PelmarPlayerLeave, result.Idx, false);
        }
    }

    public static void ExitWatch(bool toChatRoom) => EventManager.Inst.QuitLDRoom.Invoke(toChatRoom);

    static void LudoBack() => UIManager.Inst.CloseUIForms(UIDataMgr.UIGet);

    /// <summary>Forgets the room.</summary>
    public void OnQuitRoom(bool isChatRoom)
    {
        if (GameDiamondUndoCount > 0)
            UndoCardPurchaseLogic.Inst.SetLudoUndoNum(GameDiamondUndoCount, RoomInfo.playerNum, RoomInfo.roomType, RoomInfo.bet, RoomInfo.gameMode);
        _otherRealPlayer = false;
        if (isChatRoom && UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            return;

        waitForPlaying?.Stop();
        waitForPlaying = null;
        GankModeInfo.Clear();
        GoldenDiceNums = new int[4];
        PelmarSkinId = 0;
        netleftPlayers.Clear();
        m_playerInfo = null;
        InSitePlayers.Clear();
        watchPlayers.Clear();
        PlayerHistorys.Clear();
        playerWinStatus.Clear();
        FirstPersonId = 0;
        FirstPersonArea = ChessMapArea.Orange;
        GameState = GameState.None;
        IsAuto = IsAway = isAmongPeople = false;
        WatchPlayerId = -1;
        WatchType = WatchGameType.WatchGameTypeNone;
        RoomInfo.Clear();
        UndoInfo.Clear();
        GameRankData = null;
        PrivateRoomInfo = new PrivateRoomInfo();
        EarlyDrop = null;
        DoubleCombo = 0;
        FocusSitId = FocusPlayerId = -1;
        SDKType = 0;
        ActivityDropUrl = null;
        ActivityDropPropId = 0;
        GameDiamondUndoCount = 0;
        ExpRate = 1;
        ClearPelmarUserPerform();
        ForgetTalk();
        ForgetTurn();
    }

    void ForgetTalk()
    {
        isMicrophone = false;
        MutedUntil = 0;
        msgCount = m_allMsgCount = m_teamMsgCount = 0;
        msgPanelType = LDMsgType.ALL;
        GameData.Inst.m_chatDataMgr.Release();
        GameData.Inst.m_teamDataMgr.Release();
    }

    /// <summary>What is left of a turn must not reach the next room.</summary>
    void ForgetTurn()
    {
        RevertChessMoveList = null;
        ThrowNums = [];
        TurnStatus = PlayerTurnStatus.ThrowStart;
        quickMove?.Cancel();
        IsCanQuickMove = IsDoubleCounted = false;
    }

    /// <summary>Plays again: the same rules, stake and number of players.</summary>
    public void RevertInfos(RoomType type, long bets, int playerNum)
    {
        var request = MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, bets, playerNum, (int)type, 0, 1);
        EventManager.Inst.QuitLDRoom.Invoke(false);
        SceneLoader.Inst.TransferFromPlaza(null, true, MainType.BATTLE);

        var gank = GameData.Inst.gameGankInfo;
        var isGankOpen = type == RoomType.Gank && ShowRacing && gank != null && TimeHelper.ServerSeconds >= gank.startTime && TimeHelper.ServerSeconds <= gank.endTime;
        UIManager.Inst.AppendBasicUI((isGankOpen ? UIDataMgr.UISelectGank : UIDataMgr.UISelectLudoPublic).With(null));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMatching);
        UIDataMgr.UIMatching.Tell(MatchOP.SET_INFO, (int)bets, request);
        MatchLogic.Inst.SendMatchGame(request);
    }
}
