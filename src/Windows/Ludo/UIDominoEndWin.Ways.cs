using GameHall;
using Vorna.Engine;

namespace Vorna;

// The ways out. Each leaves the game and leads through the hall, which takes this window away.
public sealed partial class UIDominoEndWin
{
    double m_showTime;
    int autoCount;

    // Alone

    /// <summary>After a while without an answer the player is back in the hall.</summary>
    protected override void UpdateInfo()
    {
        CancelReturn();
        After(LDConfig.EndBackTime, ReturnToHall);
    }

    void CancelReturn() => CancelScheduled(nameof(ReturnToHall));

    /// <summary>He looks at somebody with whom he has played.</summary>
    static bool HasCardOpen => UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp);

    /// <summary>Nobody is taken away from a card that he reads.</summary>
    void ReturnToHall()
    {
        if (HasCardOpen)
            UpdateInfo();
        else
            OnBackBtnDown();
    }

    /// <summary>
    /// From a card he has gone on to a conversation or another page. The game is left with it, and behind that page is the hall, or the private table where his friends may
    /// want another game.
    /// </summary>
    protected override void BeforeHide() => After(0, () =>
    {
        if (UIManager.Inst.CurrentPage is not { } page)
            return;
        var isInRoom = page.Data == UIDataMgr.UIChatRoom;
        var keepsTable = IsPrivate && !isWatching && !isInRoom;
        if (!keepsTable)
            DeclineRematch();
        LeaveGame();
        SceneLoader.Inst.TransferFromPlaza(() =>
        {
            if (keepsTable)
                UIManager.Inst.AppendBasicUI(UIDataMgr.UIPrivateMatching.With(null), static () => MatchLogic.Inst.OnPrivateGameBackRequest(true));
            UIManager.Inst.ShowUIForms(page);
            if (isInRoom)
                MusicManager.Inst.MuteMusicTemp();
        }, true, MainType.BATTLE);
    });

    /// <summary>Whoever has left the game to pass his result on finds it as it was.</summary>
    void OnAppResume(int secondsPaused)
    {
        if (!IsScheduled(nameof(ReturnToHall)))
            return;
        CancelReturn();
        var left = LDConfig.EndBackTime - (float)(Clock.RealTime - m_showTime);
        if (left < 0)
            ReturnToHall();
        else
            After(left, ReturnToHall);
    }

    void CheckAutoPlayAgain()
    {
        CancelCountTime();
        // Whoever has left, was played for or touches his bingo cards no more is away: nobody takes his next stake. At a hosted table he says himself that he stays.
        var isAlone = m_gameID == GameID.BINGO ? !IsVipBingo && !hasLeft && !Pointer.IsAtRest : !Game.IsAway && Game.RoomInfo.gameMode == 0;
        if (isWatching || !isAlone || m_inGuide || global::Game.GameHallMgr.Inst?.MiniModeMgr is not { } mode)
            return;
        autoCount = mode.GetCountTime();
        if (autoCount < 1)
            return;
        mode.CheckAutoPlayAgain();
        txt_count.Node.SetActive(true);
        Every(0, 1, CountTime);
    }

    void CancelCountTime()
    {
        CancelScheduled(nameof(CountTime));
        txt_count.Node.SetActive(false);
        againHint.Hide();
    }

    void CountTime()
    {
        if (HasCardOpen)
        {
            CancelCountTime();
            return;
        }
        txt_count.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("seconds_in_brackets"), autoCount);
        if (autoCount-- > 0)
            return;
        CancelScheduled(nameof(CountTime));
        if (!GuideManager.Inst.IsLocalGuideFinish(GuideType.SKIN_GUIDE))
            GuideManager.Inst.FinishGuide(GuideType.SKIN_GUIDE);
        OnPlayerAgainDown();
    }

    // Again

    void OnPlayerAgainDown()
    {
        if (!canExit || IsGuided)
            return;
        if (m_gameID == GameID.BINGO)
        {
            PlayBingoAgain();
            return;
        }
        CancelReturn();
        OnCloseBtnDown();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        UIManager.Inst.CloseUIForms(UIDataMgr.UILoading);
        var room = Game.RoomInfo;
        if (room.IsTeam && (isWatching || !room.IsVipMode))
            ChooseTeamAgain(room);
        else if (isWatching)
            OnBackBtnDown();
        else if (room.IsVipMode)
            BackToVipRoom(room);
        else
            PlayAgain(room);
    }

    void ChooseTeamAgain(LDRoomInfo room)
    {
        var isOfRace = LdActivityLogic.Inst.ActivityConfig.Value?.gameRankConfig?.isOpenNewTeam == true;
        var choice = new SelectLudoData(true, 2, room.bet, GameMode.PELMARI_TEAM, 0, 0, (GameType)room.roomType,
            room.IsNewTeamRule && isOfRace ? SelectLudoType.NewTEAMUP : SelectLudoType.TEAMUP);
        SceneLoader.Inst.TransferFromPlaza(() => UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, choice), true, MainType.BATTLE);
        EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    static void BackToVipRoom(LDRoomInfo room)
    {
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.PlayAgain, new VipRoomRequestData { roomid = room.showRoomId }, false);
        SceneLoader.Inst.LoadPlaza(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIVipRoom), true, MainType.BATTLE);
        EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    /// <summary>A winner's prize can still be on its way, so only who has lost is asked for his coins here.</summary>
    void PlayAgain(LDRoomInfo room)
    {
        if (room.gameMode == LDRoomInfo.PrivateMode)
        {
            SceneLoader.Inst.LoadPlaza(null, true, MainType.BATTLE);
            MatchLogic.Inst.OnPrivateGameBackRequest(true);
        }
        else if (OwnerUIData == UIDataMgr.UIDominoEndLoss && PlayerData.Inst.gold < room.cost)
        {
            SceneLoader.Inst.LoadPlaza(() => UIManager.Inst.ToastByID("ids_toast_notEnoughGold", ToastDelayType.ShortDelay), true, MainType.BATTLE);
        }
        else if (!MatchLogic.IsHallThere())
        {
            CancelCountTime();
            UpdateInfo();
            return;
        }
        else
        {
            Game.RevertInfos(room.roomType, room.cost, room.playerNum);
        }
        HallNet.Inst.SendFlushCurrency();
        EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    // Back

    void OnBackBtnDown()
    {
        if (!canExit || IsGuided)
            return;
        CancelReturn();
        DeclineRematch();
        SceneLoader.Inst.LoadPlaza(OfferCoins, false, MainType.BATTLE);
        LeaveGame();
    }

    public override bool GoBack()
    {
        OnBackBtnDown();
        return true;
    }

    void OfferCoins()
    {
        if (!isWatching)
            AdWatchLogic.Inst.CoinAd();
    }

    bool IsPrivate => m_gameID == GameID.LUDO && Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode;

    void DeclineRematch()
    {
        if (IsPrivate)
            MatchLogic.Inst.OnPrivateGameBackRequest(false);
    }

    void LeaveGame()
    {
        HallNet.Inst.SendFlushCurrency();
        if (m_gameID == GameID.BINGO)
            BingoLogic.Inst.DisConnect();
        else
            EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    /// <summary>What lies over the result closes; the result itself stays until another way is taken.</summary>
    protected override void OnCloseBtnDown() => UIManager.Inst.CloseUIForms(UIDataMgr.UIInviteChatRoom);

    // To other windows

    void JumpDailyTask()
    {
        if (!LeaveFor(UIDataMgr.UIDailyTask, MainType.EVENTS))
            return;
        TrackEventManager.Tag("1000024", "button_click", "daily_task_bubbles", 1,
            "btn_name", "daily_task_bubbles_click", "btn_id", "100467", "page_name", "daily_task_bubbles");
    }

    void OnChestDown()
    {
        if (LeaveFor(UIDataMgr.UISkinBoxNew, MainType.BATTLE))
            GuideManager.Inst.NextGuide(GuideType.SKIN_GUIDE);
    }

    void OnClickPiggyBank()
    {
        if (LeaveFor(UIDataMgr.UIPiggyBank, MainType.EVENTS))
            TrackEventManager.TagClick("PiggyBank_page", "PiggyBank_page_click", "100502");
    }

    void OnClickTravel()
    {
        if (LeaveFor(UIDataMgr.UITravel, MainType.BATTLE))
            TravelSellingPoints.ClickTravelEnter2();
    }

    /// <summary>Out of the game and through the hall to another window; who can't go there stays here.</summary>
    bool LeaveFor(UIData window, MainType tab)
    {
        if (!canExit)
            return false;
        LeaveFor(tab, () => UIManager.Inst.ShowUIForms(window));
        return true;
    }

    void LeaveFor(MainType tab, Action? arrived)
    {
        DeclineRematch();
        LeaveGame();
        SceneLoader.Inst.LoadPlaza(arrived, true, tab);
    }

    void OnClickTravelRule()
    {
        CancelReturn();
        CancelCountTime();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.TravelEntry));
    }

    void OnShareDown()
    {
        CancelReturn();
        CancelCountTime();
        var hasWon = !isWatching && OwnerUIData == UIDataMgr.UIDominoEndWin;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (ShareType.Win, hasWon));
        TrackEventManager.TagClick("share_pop", "game_share_click", "100555");
    }
}
