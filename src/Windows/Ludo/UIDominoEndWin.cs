using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The end of a game: who won what, and the ways on. Whoever does nothing comes back to the hall.</summary>
public partial class UIDominoEndWin : PopupUIBase
{
    const float ChestPause = 1;

    [Bind] Text txt_title = null!;
    [Bind] Node hero = null!;
    [Bind] Node prize = null!;
    [Bind("prize")] Image prizeImage = null!;
    [Bind] Node? chest;
    [Bind] Button btn_again = null!;
    [Bind] Text txt_again = null!;
    [Bind] Text txt_count = null!;
    [Bind] Button btn_home = null!;
    [Bind] Button? btn_chest;
    [Bind("btn_chest/Text")] Text? chestText;
    [Bind] Button btn_rooms = null!;
    [Bind] Button btn_share = null!;
    [Bind] Button btn_task = null!;

    bool isWatching;
    bool canExit = true;
    double shownAt;
    int autoCount;

    static LDGameManager Game => LDGameManager.Inst;

    protected override void InitComponent()
    {
        btn_again.onClick.Add(OnPlayerAgainDown);
        btn_home.onClick.Add(OnBackBtnDown);
        btn_chest?.onClick.Add(() => LeaveFor(UIDataMgr.UISkinBoxNew, MainType.BATTLE));
        btn_piggy.onClick.Add(() => LeaveFor(UIDataMgr.UIPiggyBank, MainType.EVENTS));
        btn_travel.onClick.Add(() => LeaveFor(UIDataMgr.UITravel, MainType.BATTLE));
        btn_travel_rule.onClick.Add(OnClickTravelRule);
        btn_task.onClick.Add(() => LeaveFor(UIDataMgr.UIDailyTask, MainType.EVENTS));
        btn_rooms.onClick.Add(OnClickGotoChatRoom);
        btn_share.onClick.Add(UIManager.Inst.NotOpenYet);
    }

    protected override void RegisterEvents()
    {
        EventManager.Inst.onApplicationResume += OnAppResume;
        EventManager.Inst.dailyTaskEvent += OnDailyTaskResponse;
        EventManager.Inst.LikeInfoListUpdate += UpdateLikeInfoList;
        EventManager.Inst.LikeOtherUpdate += UpdateLikeOther;
    }

    protected override void RemoveEvents()
    {
        EventManager.Inst.onApplicationResume -= OnAppResume;
        EventManager.Inst.dailyTaskEvent -= OnDailyTaskResponse;
        EventManager.Inst.LikeInfoListUpdate -= UpdateLikeInfoList;
        EventManager.Inst.LikeOtherUpdate -= UpdateLikeOther;
    }

    protected override void BeforeHide() => StopCount();

    public override void Display(object? arg)
    {
        base.Display(arg);
        isWatching = Game.IsWatching;
        shownAt = Clock.RealTime;
        VoiceFactory.Inst.QuitRoom();
        Game.lastGameId = GameID.LUDO;
        Game.isMatchGuide = false;
        if (arg is not GameResults result)
            return;
        ShowResult(result);
        CheckAutoPlayAgain();
    }

    /// <summary>After a while without an answer the player is back in the hall.</summary>
    protected override void UpdateInfo()
    {
        CancelScheduled(nameof(OnBackBtnDown));
        After(LDConfig.EndBackTime, OnBackBtnDown);
    }

    void ShowResult(GameResults result)
    {
        MusicManager.Inst.PlayGameSound(result.isWin ? "Sound/game_win" : "Sound/ludo_fail");
        txt_title.Key = isWatching ? "ids_ui_result_good_game" : result.isWin ? "ids_ui_result_win" : "ids_ui_result_loss";
        txt_again.Key = result.type == MatchType.TEAM ? "ids_ui_back" : "ids_ui_result_again";
        if (!result.isWin)
            prizeImage.Sprite = Pictures.Load($"Textures/Look/piece-{LDTools.PictureName(Game.FirstPersonArea)}");
        hero.Scale = new Vector2(0.2f);
        hero.ScaleTo(1, 0.5f).With(Eases.OutBack);

        ShowRows(result.infos);
        node_task.SetActive(false);
        if (!isWatching)
        {
            HallNet.Inst.SendDailyTaskRequest(1, 0);
            CheckIsShowDailyTaksBtn(HallData.Inst.dailyTaskList);
        }
        var box = isWatching ? null : result.skinBoxInChessGame;
        UpdateChest(box);
        if (box != null)
        {
            // The chest is seen before a hurried tap leads away.
            canExit = false;
            After(ChestPause, () => canExit = true);
        }
        DisplayChatRoomProp(result.chessChatRoomProps);
        DisplayPiggyBank(result.coinBox as ChessGame.CoinBox);
        DisplayTravelPower(result.TFPower);
        savings.SetActive(result.coinBox != null || result.TFPower != null);
        Arrange();
    }

    // Playing again

    void CheckAutoPlayAgain()
    {
        StopCount();
        autoCount = isWatching || Game.RoomInfo.gameMode != 0 ? 0 : global::Game.GameHallMgr.Inst?.MiniModeMgr?.GetCountTime() ?? 0;
        txt_count.Node.SetActive(autoCount > 0);
        if (autoCount > 0)
            Every(0, 1, CountTime);
    }

    void StopCount() => CancelScheduled(nameof(CountTime));

    void CountTime()
    {
        txt_count.Content = $"({autoCount}s)";
        if (autoCount < 1)
        {
            StopCount();
            OnPlayerAgainDown();
        }
        autoCount--;
    }

    void OnPlayerAgainDown()
    {
        if (!canExit)
            return;
        CancelScheduled(nameof(OnBackBtnDown));
        StopCount();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        UIManager.Inst.CloseUIForms(UIDataMgr.UILoading);
        var room = Game.RoomInfo;
        if (isWatching || room.IsTeam || room.IsVipMode)
        {
            OnBackBtnDown();
            return;
        }
        if (room.gameMode == LDRoomInfo.PrivateMode)
        {
            SceneLoader.Inst.LoadPlaza(null, true, MainType.BATTLE);
            MatchLogic.Inst.OnPrivateGameBackRequest(true);
        }
        else if (PlayerData.Inst.gold < room.cost)
        {
            SceneLoader.Inst.LoadPlaza(() => UIManager.Inst.ToastByID("ids_toast_notEnoughGold", ToastDelayType.ShortDelay), true, MainType.BATTLE);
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
        if (!canExit)
            return;
        CancelScheduled(nameof(OnBackBtnDown));
        StopCount();
        if (Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode)
            MatchLogic.Inst.OnPrivateGameBackRequest(false);
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        HallNet.Inst.SendFlushCurrency();
        EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    protected override void OnCloseBtnDown() => OnBackBtnDown();

    public override bool GoBack()
    {
        OnBackBtnDown();
        return true;
    }

    /// <summary>Out of the game and through the hall to another window; who can't go there stays here.</summary>
    void LeaveFor(UIData window, MainType tab)
    {
        if (!UIManager.HasTemplate(window))
            UIManager.Inst.NotOpenYet();
        else
            LeaveFor(tab, () => UIManager.Inst.ShowUIForms(window));
    }

    void OnClickGotoChatRoom()
    {
        if (UIMain.HasTab(MainType.CHAT))
            LeaveFor(MainType.CHAT, null);
        else
            UIManager.Inst.NotOpenYet();
    }

    void LeaveFor(MainType tab, Action? arrived)
    {
        if (!canExit)
            return;
        CancelScheduled(nameof(OnBackBtnDown));
        StopCount();
        if (Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode)
            MatchLogic.Inst.OnPrivateGameBackRequest(false);
        EventManager.Inst.QuitLDRoom.Invoke(false);
        HallNet.Inst.SendFlushCurrency();
        SceneLoader.Inst.LoadPlaza(arrived, true, tab);
    }

    void OnAppResume(int secondsPaused)
    {
        CancelScheduled(nameof(OnBackBtnDown));
        var left = LDConfig.EndBackTime - (float)(Clock.RealTime - shownAt);
        After(Math.Max(0, left), OnBackBtnDown);
    }
}
