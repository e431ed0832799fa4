using System.Collections;
using System.Globalization;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The screen of a board game, from the colours to the result.</summary>
public sealed partial class UILudo : MainUIBase
{
    const float MicTipTime = 2, RoomInfoDelay = 1.2f;

    /// <summary>Seconds that the last piece can take, and for which it is seen in its place.</summary>
    const float LongestArrival = 4, ArrivalPause = 0.4f;

    [Bind] readonly LudoBoard ludoBoard = null!;
    [Bind("Auto")] readonly Button m_btnAuto = null!;
    [Bind] readonly UIUndoDice undoTip = null!;
    [Bind] readonly UIUndoDice undoTipStyle2 = null!;
    [Bind] readonly Node goMicTip = null!;
    [Bind("Top")] readonly Node top = null!;
    [Bind("Bottom")] readonly Node bottom = null!;

    bool isOwnTurn, hasTeamRules, hasShownTeamRules;

    /// <summary>That of a team is so high that it would lie over the hand at the own dice.</summary>
    bool isCardDue;

    static LDGameManager Game => LDGameManager.Inst;

    public override void SetBasicInfo()
    {
        IsStatic = true;
        CurrentUIType.Set(UIFormType.Normal, UIFormShowMode.Normal, UIFormLucenyType.None);
    }

    protected override void InitComponent()
    {
        GameNet.Inst.ResumeMsgCenter();
        InsLudoChat();
        OnShowBulletChat();
        if (!Game.isGuide && !Game.IsWatching && !Game.isMatchGuide)
            GuideManager.Inst.WeakGuideFinish(GuideType.WEAK_GUIDE_1V1);
        Bind(m_btnAuto, OnAutoDown);
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.ShowBulletChat, OnShowBulletChat);
        Hear(events.PelmarStartSelectColor, OnPelmarStartSelectColor);
        Hear(events.OnPlayerThrowStart, OnTurn);
        Hear<Queue<LudoGuideConfig>>(EventEnum.PelmarStartGuide, OnPelmarStartGuide);
        Hear(EventEnum.PelmarLoginRes, OnPelmarLoginRes);
        Hear<RTCEngineType, string, string>(EventEnum.PelmarVideoTokenRes, OnPelmarVideoTokenRes);
        Hear<int, bool>(EventEnum.UpdatePelmarAutoStatus, SetAutoStatus);
        // A second tap puts it away.
        Hear<bool>(EventEnum.OpenUndoInfo, shown => SetUndoInfoStatus(shown && !IsUndoExplained));
        Hear<GameRoomPlayerChatToAllRequestAndResponse>(EventEnum.PelmarChatRes, OnPelmarChatRes);
        Hear<ChatGift, int, bool>(EventEnum.GameGiftMsgRes, AddBulletGiftMsg);
        Hear<GameResults>(EventEnum.PelmarGameResult, OnGameResult);
        Hear(EventEnum.PelmarEarlySettle, EarlySettle);
        Hear(EventEnum.UndocardPaySuccess, OnUndocardPaySuccess);
        Hear(EventEnum.LudoMicTipShow, OnLudoMicTipShow);
        GameWindow.StaysOpen = LeaveTable.AskToClose;
    }

    protected override void RemoveEvents() => GameWindow.StaysOpen = null;

    protected override void UpdateInfo()
    {
        HideInGuide();
        m_btnAuto.Node.SetActive(Game.IsAuto);
        goMicTip.SetActive(false);
        OnPelmarLoginRes();
        ChatRoom.RoomBreak.Inst.Begin();
        foreach (var window in new UIData[] { UIDataMgr.UIMain, UIDataMgr.UITeamMatch, UIDataMgr.UITeamReady, UIDataMgr.UISelectLudoPublic, UIDataMgr.UISelectGank })
            UIManager.Inst.DestoryUIForms(window);
        if (Game.isGuide)
            return;
        // Whoever came first was told what lies on the board while he waited for the others and had none.
        if (!string.IsNullOrEmpty(Game.ActivityDropUrl))
            GameNet.Inst.SendFlushActProps();
        TellEntry();
        PlayerPrefsUtil.SetBoolWithID(PPDefine.PLAY_GAME_FLAG, true, "_");
        PlayerData.Inst.BattleEveryDay.AddTimes(BattleType.Pelmar);
        if (Launch.ForcedDice && !Game.IsWatching)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGMDice);
        if (Game.GetLudoCheckIsNeedMicTipShow())
            OnLudoMicTipShow();
    }

    protected override void BeforeDestroy() => ludoBoard.BeforeClose();

    void HideInGuide()
    {
        top.SetActive(!Game.isGuide);
        bottom.SetActive(!Game.isGuide && !Game.IsWatching);
        ludoBoard.HideIfGuide(Game.isGuide);
    }

    /// <summary>The statistics tell which games newcomers enter.</summary>
    static void TellEntry()
    {
        var room = Game.RoomInfo;
        if (MatchLogic.Inst.matchData is { } choice)
        {
            var rules = choice.gameType is GameHall.GameType.Normal or GameHall.GameType.Master or GameHall.GameType.Quick or GameHall.GameType.Prop ? choice.gameType : 0;
            TrackEventManager.PostEventImmediatelyLimitWin("battle_pelmar_enter_game", "1000002", true, BattleType.Pelmar,
                "btn_type", room.playerNum == 2 ? "1_on_1" : "4Players",
                "btn_select_rule", ((int)rules).ToString(CultureInfo.InvariantCulture),
                "btn_entry_free", Util.ToKMString(room.bet));
        }
        LudoHead.PostVoiceInfo(PlayerPrefsUtil.GetBool(PPDefine.UserVoiceOn, true));
    }

    /// <summary>The back key takes away what lies over the board, and else asks whether to leave. When the game is over there is nothing to leave.</summary>
    public override bool GoBack()
    {
        if (Game.isGuide)
            return UIManager.Inst.GetUI(UIDataMgr.UILudoGuide)?.GoBack() == true;
        if (GameWindow.StaysOpen == null)
            return true;
        if (IsUndoExplained)
            SetUndoInfoStatus(false);
        else if (!ludoBoard.PutQuestionAway() && nodeChat.GetComponentInChildren<LudoChat>()?.PutAway() != true)
            LeaveTable.Ask();
        return true;
    }

    // The beginning

    void OnPelmarStartSelectColor(GamePlayerColorSelectResponse res) => After(RoomInfoDelay, ShowRoomInfo);

    void ShowRoomInfo()
    {
        isCardDue = isOwnTurn && Game.RoomInfo.IsTeam;
        if (isCardDue)
            return;
        if (Game is { IsWatching: false, IsAuto: false } && !UIManager.Inst.ExistUIs(UIDataMgr.UILDSetting, UIDataMgr.UILDQuickChat, UIDataMgr.UILDMsg))
            UIManager.Inst.ShowUIForms(UIDataMgr.UILDRoomInfo);
    }

    /// <summary>Whoever is new to teams reads their rules while the others play, and never over his own throw. If that was too short, they come again in his next game, and the settings lead there.</summary>
    void OnTurn(int playerId)
    {
        var wasOwnTurn = isOwnTurn;
        isOwnTurn = playerId == PlayerData.Inst.id;
        if (isOwnTurn)
        {
            ClearOwnThrow();
            return;
        }
        if (isCardDue)
            ShowRoomInfo();
        if (wasOwnTurn && !hasShownTeamRules && Game.RoomInfo.IsNewTeamRule && !PlayerPrefsUtil.GetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, false, "_"))
            ShowTeamRules();
    }

    void ClearOwnThrow()
    {
        if (Game.RoomInfo.IsTeam)
            UIManager.Inst.CloseUIForms(UIDataMgr.UILDRoomInfo);
        if (!hasTeamRules)
            return;
        hasTeamRules = false;
        PlayerPrefsUtil.SetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, !UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp), "_");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIH5RulePopUp);
    }

    void ShowTeamRules()
    {
        hasTeamRules = hasShownTeamRules = true;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.NewTeamUp)
        {
            ParamsDict = { ["mode"] = ((int)Game.RoomInfo.roomType).ToString(CultureInfo.InvariantCulture) },
        });
    }

    void OnPelmarStartGuide(Queue<LudoGuideConfig> steps) => Node.AddComponent<LudoGuideManager>().Begin(steps);

    // The server plays for the player

    void SetAutoStatus(int seat, bool shown)
    {
        if (seat != LDConfig.MyselfSitId || Game.IsWatching)
            return;
        WindowMotion.Show(m_btnAuto.Node, shown);
        if (shown)
            UIManager.Inst.CloseUIForms(UIDataMgr.UILDRoomInfo);
    }

    static void OnAutoDown()
    {
        GameNet.Inst.SendCancelSystemTrust();
        EventManager.Invoke(EventEnum.PelmarCancelAuto);
    }

    // Throwing again

    bool IsUndoExplained => WindowMotion.IsShown(undoTip.Node) || WindowMotion.IsShown(undoTipStyle2.Node);

    void SetUndoInfoStatus(bool shown)
    {
        var isEvent = Game.GameRankData is { Undo: true };
        WindowMotion.Show(undoTip.Node, shown && !isEvent, undoTip.Node);
        WindowMotion.Show(undoTipStyle2.Node, shown && isEvent, undoTipStyle2.Node);
    }

    static void OnUndocardPaySuccess() => GameNet.Inst.SendMsg(Command.PlayerUndoInfo, new GameRoomPlayerUndoInfoRequest { Idx = PlayerData.Inst.id });

    // The end

    /// <summary>The last piece arrives, the game is won or lost on the board, and then comes the result.</summary>
    void OnGameResult(GameResults result)
    {
        GameWindow.StaysOpen = null;
        EventManager.Invoke(EventEnum.UpdatePelmarAutoStatus, LDConfig.MyselfSitId, false);
        ClearBoard();
        StartRoutine(End());

        void ShowResult() => UIManager.Inst.ShowUIForms(result.isWin ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss, result);

        IEnumerator End()
        {
            for (var waited = 0f; waited < LongestArrival && PieceManager.Inst?.All.Any(static piece => piece.Moves.IsMoving) == true; waited += (float)Clock.FrameTime)
                yield return null;
            yield return Wait.Seconds(ArrivalPause);
            if (Game.IsWatching)
                ShowResult();
            else
                EndMoment.Play(Node, result, ShowResult);
        }
    }

    /// <summary>The end is for everybody to see, whatever he was about to read, write or decide.</summary>
    void ClearBoard()
    {
        CancelScheduled(nameof(ShowRoomInfo));
        UIManager.Inst.DestroyPopups();
        foreach (var panel in (UIData[])[UIDataMgr.UILDSetting, UIDataMgr.UILDMsg, UIDataMgr.UILDQuickChat, UIDataMgr.UILDRoomInfo,
            UIDataMgr.UILDGift, UIDataMgr.UIGameSendGifts, UIDataMgr.UILDEmojiChat])
            UIManager.Inst.CloseUIForms(panel);
    }

    /// <summary>The player has finished and doesn't wait for the others: the result is put together here.</summary>
    static void EarlySettle()
    {
        GameWindow.StaysOpen = null;
        GameNet.Inst.SendQuitRoom();
        GameNet.Inst.DisConnect(1);
        var room = Game.RoomInfo;
        // From a private table he goes back to his friends.
        if (room.gameMode != LDRoomInfo.PrivateMode)
            MatchLogic.Inst.LeaveWithPrize(room.roomId);
        var prizes = GameData.Inst.GetRankInfo(room.playerNum, (long)room.playerNum * room.cost);
        var rows = new List<GameResultInfo>();
        for (var place = 1; place <= Math.Min(2, prizes.Count); place++)
        {
            var id = Game.playerWinStatus.FirstOrDefault(entry => entry.Value == place).Key;
            if (Game.GetPlayerSitInfo(id) is not { } player)
                continue;
            rows.Add(new GameResultInfo(id == PlayerData.Inst.id, place - 1, (int)prizes[place - 1], player.ShowInfo));
            Game.RemovePlayerSitted(id);
        }
        rows.AddRange(Game.GamePlayers.Select(player => new GameResultInfo(false, -1, 0, player.ShowInfo)));

        EventManager.Inst.ShowFeedback.Invoke(GameHallV2.GoogleCommentType.RegisterAfterWinNGames);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndWin, new GameResults
        {
            gameID = GameID.LUDO,
            infos = rows,
            isWin = true,
            vipType = VIPMatchType.NONE,
            skinBoxInChessGame = Game.EarlyDrop?.skinBox,
            chessChatRoomProps = Game.EarlyDrop?.chatRoomProps,
            coinBox = Game.EarlyDrop?.coinBox,
            TFPower = Game.EarlyDrop?.gameTFPower,
        });
    }
}
