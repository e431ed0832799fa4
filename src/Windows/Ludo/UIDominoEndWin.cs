using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The end of a game: who won what, and the ways on. Whoever does nothing comes back to the hall.</summary>
public class UIDominoEndWin : PopupUIBase
{
    const float DuelRowHeight = 118;

    [Bind] Text txt_title = null!;
    [Bind] Node hero = null!;
    [Bind("hero/prize")] Image prize = null!;
    [Bind] Node rows = null!;
    [Bind] Button btn_again = null!;
    [Bind] Text txt_again = null!;
    [Bind] Text txt_count = null!;
    [Bind] Button btn_home = null!;
    [Bind] Button? btn_chest;
    [Bind] Button[] laterButtons = [];

    GameResults? results;
    bool isWatching;
    double shownAt;
    int autoCount;

    static LDGameManager Game => LDGameManager.Inst;

    protected override void InitComponent()
    {
        btn_again.onClick.Add(OnPlayerAgainDown);
        btn_home.onClick.Add(OnBackBtnDown);
        btn_chest?.onClick.Add(() => UIManager.Inst.NotOpenYet());
        foreach (var button in laterButtons)
            button.onClick.Add(() => UIManager.Inst.NotOpenYet());
    }

    protected override void RegisterEvents()
    {
        EventManager.Inst.onApplicationResume += OnAppResume;
        EventManager.AddEvent("input_esc", this, OnBackBtnDown);
    }

    protected override void RemoveEvents() => EventManager.Inst.onApplicationResume -= OnAppResume;

    protected override void BeforeHide() => StopCount();

    public override void Display(object? arg)
    {
        base.Display(arg);
        results = arg as GameResults;
        isWatching = Game.IsWatching;
        shownAt = Clock.RealTime;
        VoiceFactory.Inst.QuitRoom();
        Game.lastGameId = GameID.LUDO;
        Game.isMatchGuide = false;
        if (results == null)
            return;
        ShowResult(results);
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
        btn_chest?.Node.SetActive(result.skinBoxInChessGame != null);
        if (!result.isWin)
            prize.Sprite = Pictures.Load($"Textures/Look/piece-{Game.FirstPersonArea.ToString().ToLowerInvariant()}");
        else if (result.skinBoxInChessGame == null)
            prize.Sprite = Pictures.Load("Textures/Emoji/trophy");
        hero.Scale = new Vector2(0.2f);
        hero.ScaleTo(1, 0.5f).With(Eases.OutBack);

        foreach (var old in rows.Children.ToArray())
            old.DestroyNow();
        var isDuel = result.infos.Count == 2;
        rows.GetComponent<VBox>()!.Gap = isDuel ? 20 : 15;
        m_panel.GetComponent<VBox>()!.Gap = isDuel ? 48 : 33;
        for (var i = 0; i < result.infos.Count; i++)
        {
            var row = Templates.Create("Blueprints/UI/Game/Ludo/ResultRow", rows)!;
            if (isDuel)
                row.Size = row.Size with { Y = DuelRowHeight };
            row.GetComponent<UIGameEndPlayerInfo>()!.SetInfo(result.infos[i], false);
            row.Scale = new Vector2(0.2f);
            row.ScaleTo(1, 0.3f).With(Eases.OutBack).After(0.25f + i * 0.07f);
        }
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
        CancelScheduled(nameof(OnBackBtnDown));
        StopCount();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnect);
        UIManager.Inst.CloseUIForms(UIDataMgr.UILoading);
        var room = Game.RoomInfo;
        if (isWatching || room.IsTeam || room.IsVipMode || room.gameMode == LDRoomInfo.PrivateMode)
        {
            OnBackBtnDown();
            return;
        }
        if (PlayerData.Inst.gold < room.cost)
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
        CancelScheduled(nameof(OnBackBtnDown));
        StopCount();
        if (Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode)
            MatchLogic.Inst.OnPrivateGameBackRequest(false);
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        HallNet.Inst.SendFlushCurrency();
        EventManager.Inst.QuitLDRoom.Invoke(false);
    }

    protected override void OnCloseBtnDown() => OnBackBtnDown();

    void OnAppResume(int secondsPaused)
    {
        CancelScheduled(nameof(OnBackBtnDown));
        var left = LDConfig.EndBackTime - (float)(Clock.RealTime - shownAt);
        After(Math.Max(0, left), OnBackBtnDown);
    }
}
