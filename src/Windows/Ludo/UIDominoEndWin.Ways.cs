using ChatRoom;
using GameHall;
using Vorna.Engine;
using Web;

namespace Vorna;

// The ways on. Each leaves the game and leads through the hall, which takes this window away.
public sealed partial class UIDominoEndWin
{
    [Bind] readonly Button btn_again = null!;
    [Bind] readonly Text txt_again = null!;
    [Bind] readonly Node vip_again = null!;
    [Bind] readonly Button btn_home = null!;
    [Bind] readonly Button btn_chest = null!;
    [Bind] readonly Button btn_rooms = null!;
    [Bind] readonly Button btn_share = null!;
    [Bind] readonly Button btn_task = null!;
    [Bind] readonly Button btn_piggy = null!;
    [Bind] readonly Button btn_travel = null!;
    [Bind] readonly Button btn_travel_rule = null!;

    float againWidth;
    bool isAskingBingo;

    static bool IsVipBingo => BingoLogic.Inst.LogicData.RoomData?.roomType == BingoGame.RoomType.Vip;

    bool IsPrivate => game == GameID.LUDO && Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode;

    protected override void InitComponent()
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UILDEmojiChat);
        againWidth = btn_again.Node.SizeDelta.X;
        Bind(btn_again, PlayAgain);
        Bind(btn_home, GoHome);
        Bind(btn_chest, GoToChest);
        Bind(btn_piggy, GoToPiggyBank);
        Bind(btn_travel, GoToJourney);
        Bind(btn_travel_rule, ExplainJourney);
        Bind(btn_task, GoToTasks);
        Bind(btn_rooms, GoToRooms);
        Bind(btn_share, Share);
    }

    /// <summary>Whoever has only watched has one way, into the hall.</summary>
    void ShowWays(bool goesBack)
    {
        var isLedHome = isWatching && !Game.RoomInfo.IsTeam;
        btn_home.Node.SetActive(!isLedHome);
        btn_again.Node.SizeDelta = btn_again.Node.SizeDelta with { X = isLedHome ? btn_again.Node.Parent!.Size.X : againWidth };
        txt_again.Key = goesBack ? "ids_ui_result_back" : "ids_ui_result_again";
    }

    /// <summary>With whom the next game would be at a hosted table.</summary>
    void ShowNextPlayers(GameResults result)
    {
        vip_again.SetActive(!isWatching && result.gameID == GameID.LUDO && result.vipType != VIPMatchType.NONE);
        if (vip_again.ActiveSelf)
            vip_again.AddChildsMtp(vip_again[0], [.. result.infos.Where(static info => info.info != null && !EndHead.IsShown(info))], static (head, info, _) => head.GetComponent<HeadInfo>()!.Show(info.info));
    }

    // Leaving

    void LeaveGame()
    {
        HallNet.Inst.SendFlushCurrency();
        if (game == GameID.BINGO)
            BingoLogic.Inst.DisConnect();
        else
            EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    /// <summary>His friends at a private table hear that he doesn't want another game.</summary>
    void DeclineRematch()
    {
        if (IsPrivate)
            MatchLogic.Inst.OnPrivateGameBackRequest(false);
    }

    /// <summary>What lies over the result closes; the result itself stays until another way is taken.</summary>
    protected override void OnCloseBtnDown() => UIManager.Inst.CloseUIForms(UIDataMgr.UIInviteChatRoom);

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

    // Home

    void GoHome()
    {
        if (isHeld || IsGuided)
            return;
        StopReturn();
        DeclineRematch();
        SceneLoader.Inst.LoadPlaza(OfferCoins, false, MainType.BATTLE);
        LeaveGame();
    }

    public override bool GoBack()
    {
        GoHome();
        return true;
    }

    void OfferCoins()
    {
        if (!isWatching)
            AdWatchLogic.Inst.CoinAd();
    }

    // Again

    void PlayAgain()
    {
        if (isHeld || IsGuided)
            return;
        if (game == GameID.BINGO)
        {
            PlayBingoAgain();
            return;
        }
        StopReturn();
        CloseWhatLiesOver();
        UIManager.Inst.CloseUIForms(UIDataMgr.UILoading);
        var table = Game.RoomInfo;
        if (table.IsTeam && (isWatching || !table.IsVipMode))
            ChooseTeamAgain(table);
        else if (isWatching)
            GoHome();
        else if (table.IsVipMode)
            SitDownAgain(table);
        else
            PlayLudoAgain(table);
    }

    void CloseWhatLiesOver()
    {
        OnCloseBtnDown();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
    }

    static void ChooseTeamAgain(LDRoomInfo table)
    {
        var isOfRace = LdActivityLogic.Inst.ActivityConfig.Value?.gameRankConfig?.isOpenNewTeam == true;
        var choice = new SelectLudoData(true, 2, table.bet, GameMode.PELMARI_TEAM, 0, 0, (GameType)table.roomType,
            table.IsNewTeamRule && isOfRace ? SelectLudoType.NewTEAMUP : SelectLudoType.TEAMUP);
        SceneLoader.Inst.TransferFromPlaza(() => UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, choice), true, MainType.BATTLE);
        EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    /// <summary>At the hosted table, with those who stay too.</summary>
    static void SitDownAgain(LDRoomInfo table)
    {
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.PlayAgain, new VipRoomRequestData { roomid = table.showRoomId }, false);
        SceneLoader.Inst.LoadPlaza(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIVipRoom), true, MainType.BATTLE);
        EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    /// <summary>A winner's prize can still be on its way, so only who has lost is asked for his coins here.</summary>
    void PlayLudoAgain(LDRoomInfo table)
    {
        if (table.gameMode == LDRoomInfo.PrivateMode)
        {
            SceneLoader.Inst.LoadPlaza(null, true, MainType.BATTLE);
            MatchLogic.Inst.OnPrivateGameBackRequest(true);
        }
        else if (OwnerUIData == UIDataMgr.UIDominoEndLoss && PlayerData.Inst.gold < table.cost)
        {
            SceneLoader.Inst.LoadPlaza(static () => UIManager.Inst.ToastByID("ids_toast_notEnoughGold", ToastDelayType.ShortDelay), true, MainType.BATTLE);
        }
        else if (MatchLogic.IsHallThere())
        {
            Game.RevertInfos(table.roomType, table.cost, table.playerNum);
        }
        else
        {
            StopCount();
            UpdateInfo();
            return;
        }
        HallNet.Inst.SendFlushCurrency();
        EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    void PlayBingoAgain()
    {
        // A hosted table waits for him, and hears of him when the hall is back.
        if (Intel.NetworkReachability == NetworkReachability.None || !IsVipBingo && !HallNet.Inst.IsPlusConnected())
        {
            UIManager.Inst.ToastByID("ids_toast_noNetError", ToastDelayType.ShortDelay);
        }
        else if (IsVipBingo)
        {
            StopReturn();
            CloseWhatLiesOver();
            // His seat is kept for a while.
            HallNet.Inst.SendVipRoomRequest(VipRoomOperation.PlayAgain, new VipRoomRequestData(), true);
            LeaveGame();
            SceneLoader.Inst.LoadPlaza(static () => HallManager.Inst.OnGameModeDown(GameMode.BINGO_VIP, -1), true, MainType.BATTLE);
        }
        else if (!isAskingBingo)
        {
            isAskingBingo = true;
            BingoLogic.Inst.SendBingoGameBack(() => !IsDestroyed && Node.ActiveInHierarchy);
        }
    }

    void OnBingoAnswer(bool isAccepted)
    {
        isAskingBingo = false;
        if (isHeld)
            return;
        StopReturn();
        CloseWhatLiesOver();
        LeaveGame();
        SceneLoader.Inst.LoadPlaza(isAccepted ? OpenBingo : null, isAccepted, MainType.BATTLE);

        static void OpenBingo()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
            UIDataMgr.UIBingoMatching.Tell(BingoMatchingOP.MATCHGAMESUCESS);
        }
    }

    // To other windows

    /// <summary>Out of the game and through the hall to another window; who can't go there stays here.</summary>
    bool LeaveFor(UIData window, MainType tab)
    {
        if (isHeld)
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

    void GoToTasks()
    {
        if (LeaveFor(UIDataMgr.UIDailyTask, MainType.EVENTS))
            TrackEventManager.Tag("1000024", "button_click", "daily_task_bubbles", 1,
                "btn_name", "daily_task_bubbles_click", "btn_id", "100467", "page_name", "daily_task_bubbles");
    }

    void GoToChest()
    {
        if (LeaveFor(UIDataMgr.UISkinBoxNew, MainType.BATTLE))
            GuideManager.Inst.NextGuide(GuideType.SKIN_GUIDE);
    }

    void GoToPiggyBank()
    {
        if (LeaveFor(UIDataMgr.UIPiggyBank, MainType.EVENTS))
            TrackEventManager.TagClick("PiggyBank_page", "PiggyBank_page_click", "100502");
    }

    void GoToJourney()
    {
        if (LeaveFor(UIDataMgr.UITravel, MainType.BATTLE))
            TravelSellingPoints.ClickTravelEnter2();
    }

    void ExplainJourney()
    {
        StopWaiting();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.TravelEntry));
    }

    void Share()
    {
        StopWaiting();
        var hasWon = !isWatching && OwnerUIData == UIDataMgr.UIDominoEndWin;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (ShareType.Win, hasWon));
        TrackEventManager.TagClick("share_pop", "game_share_click", "100555");
    }

    /// <summary>Into a room where there is something going on, or where he can open one himself.</summary>
    void GoToRooms()
    {
        if (isHeld)
            return;
        StopWaiting();
        UIManager.Inst.ShowBigLoading();
        CRPlazaLogic.RequestEnterRecommend(reply => Go(reply.RoomLists), UIManager.Inst.HideBigLoading);
        TrackEventManager.Tag("1000024", "button_click", "congrats_jump_room", 3, "btn_name", "go_click", "btn_id", "100101", "current_page_name", "congrats_jump_room");

        void Go(List<RoomView> rooms)
        {
            UIManager.Inst.HideBigLoading();
            if (!IsDestroyed && !isHeld)
                LeaveFor(MainType.CHAT, rooms.Count == 0 ? JumpTool.JumpToOwnRoom : () => Enter(rooms[0].RoomId));
        }
    }

    /// <summary>He has something to give to those whom he meets there.</summary>
    static void Enter(long room)
    {
        UIHelper.EnterChatRoom(room, "recommend");
        UIHelper.OpenBagIn(room);
        TrackEventManager.TagExpo("3000006", "congrats_expo", "congrats_jump_room");
        TrackEventManager.TagClick("game_invite_room", "game_invite_room_click", "100501", "room_id", $"{room}", "type", "1");
    }
}
