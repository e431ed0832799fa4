using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The end of a game: who won what, and the ways on. Whoever does nothing comes back to the hall.</summary>
public sealed partial class UIDominoEndWin : PopupUIBase, IOpensWith<GameResults>
{
    /// <summary>Nobody leads him on before he has read what he got.</summary>
    const float ChestPause = 1, GuideDelay = 6;

    [Bind] readonly Text txt_title = null!;
    [Bind] readonly Node hero = null!;
    [Bind] readonly Node prize = null!;
    [Bind("prize")] readonly Image prizeImage = null!;
    [Bind] readonly Node chest = null!;
    [Bind("chest")] readonly Image chestImage = null!;
    [Bind] readonly Button btn_again = null!;
    [Bind] readonly Text txt_again = null!;
    [Bind] readonly Text txt_count = null!;
    [Bind] readonly PlayAgainTip againHint = null!;
    [Bind] readonly Button btn_home = null!;
    [Bind] readonly Button btn_chest = null!;
    [Bind("btn_chest/Text")] readonly Text chestText = null!;
    [Bind] readonly Button btn_rooms = null!;
    [Bind] readonly Button btn_share = null!;
    [Bind] readonly Button btn_task = null!;
    [Bind] readonly Button btn_piggy = null!;
    [Bind] readonly Button btn_travel = null!;
    [Bind] readonly Button btn_travel_rule = null!;

    GameID m_gameID;
    bool isWatching, hasLeft;
    bool canExit = true;
    float againWidth;

    /// <summary>The guide to the first chest shows the way: nobody is taken away by a clock.</summary>
    bool m_inGuide;

    /// <summary>While it is shown nothing else leads on.</summary>
    bool IsGuided => m_inGuide && UIManager.Inst.ExistUI(UIDataMgr.UIGuide);

    static LDGameManager Game => LDGameManager.Inst;

    protected override void InitComponent()
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UILDEmojiChat);
        againWidth = btn_again.Node.SizeDelta.X;
        Bind(btn_again, OnPlayerAgainDown);
        Bind(btn_home, OnBackBtnDown);
        Bind(btn_chest, OnChestDown);
        Bind(btn_piggy, OnClickPiggyBank);
        Bind(btn_travel, OnClickTravel);
        Bind(btn_travel_rule, OnClickTravelRule);
        Bind(btn_task, JumpDailyTask);
        Bind(btn_rooms, OnClickGotoChatRoom);
        Bind(btn_share, OnShareDown);
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.onApplicationResume, OnAppResume);
        Hear(events.dailyTaskEvent, OnDailyTaskResponse);
        Hear(events.LikeInfoListUpdate, UpdateLikeInfoList);
        Hear(events.LikeOtherUpdate, UpdateLikeOther);
        Hear(events.OnBingoPlayAgain, OnBingoPlayAgainRes);
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, _ => isAskingBingo = false);
        Hear(events.onWeakGuide, OnGuideEnded);
        Hear(EventEnum.InviteToChatRoom, OnClickGotoChatRoom);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        m_showTime = Clock.RealTime;
    }

    protected override void RemoveEvents()
    {
        CancelCountTime();
        (canExit, m_inGuide, isAskingBingo) = (true, false, false);
    }

    public void Display(GameResults result)
    {
        UIManager.Inst.DestoryUIForms(UIKind.EndsWithGame, anim: false);
        isWatching = Game.IsWatching;
        Game.isMatchGuide = false;
        m_gameID = Game.lastGameId = result.gameID;
        hasLeft = result.hasLeft;
        SceneLoader.SetPlazaName(m_gameID, false);
        tooShort.SetActive(result.isTooShort);
        Guard.Run("showing the result", m_gameID == GameID.BINGO ? SetBingoGameResults : SetLUDOGameResults, result);
        CheckAutoPlayAgain();
    }

    void SetLUDOGameResults(GameResults result)
    {
        CheckInviteToChatRoom();
        VoiceFactory.Inst.QuitRoom();
        PlayerData.Inst.LastWinMoney = result.isWin ? result.infos.Find(static info => info.info?.fPlayerInfo?.Idx == PlayerData.Inst.id)?.money ?? 0 : 0;
        ShowEnd(result.isWin, isWatching ? "ids_ui_result_good_game" : result.isWin ? "ids_ui_result_win" : "ids_ui_result_loss", isWatching || result.type == MatchType.TEAM);
        bingo.Node.SetActive(false);
        rows.SetActive(true);
        ShowRows(result);
        DisplayPlayAgainTip(result);
        // The first chest comes whoever has won.
        var isHis = !isWatching && (result.isWin || result.skinBoxInChessGame is { Id: VornaSwagger.NewAccountSkinChestModel.Chest });
        experience.Node.SetActive(false);
        if (!isWatching && Game.m_playerInfo is { } player)
            experience.Show(player.Exp);
        ShowGains(isHis ? result.skinBoxInChessGame : null, result.chessChatRoomProps, result.coinBox as CoinBox, result.TFPower);
    }

    void ShowEnd(bool isWin, string title, bool goesBack)
    {
        MusicManager.Inst.PlayGameSound(isWin ? SoundDefine.gameWin : SoundDefine.ludoFail);
        txt_title.Key = title;
        // Whoever has only watched has one way, into the hall.
        var isLedHome = isWatching && !Game.RoomInfo.IsTeam;
        btn_home.Node.SetActive(!isLedHome);
        btn_again.Node.SizeDelta = btn_again.Node.SizeDelta with { X = isLedHome ? btn_again.Node.Parent!.Size.X : againWidth };
        txt_again.Key = goesBack ? "ids_ui_result_back" : "ids_ui_result_again";
        if (!isWin)
            prizeImage.Sprite = Pictures.Load(m_gameID == GameID.BINGO ? "Textures/Look/bingo" : $"Textures/Look/piece-{LDTools.PictureName(Game.FirstPersonArea)}");
        hero.Scale = new Vector2(0.2f);
        hero.ScaleTo(1, 0.5f).With(Eases.OutBack);
        node_task.SetActive(false);
        if (isWatching)
            return;
        HallNet.Inst.AskForDailyTasks();
        CheckIsShowDailyTaksBtn(HallData.Inst.dailyTaskList);
    }

    void ShowGains(SkinBox? box, List<ChatRoomProp>? props, CoinBox? piggyBank, Common.GameTFPower? power)
    {
        ShowChest(box);
        DisplayChatRoomProp(props);
        savings.Show(piggyBank, power);
        Arrange();
    }

    /// <summary>The chest is seen before a hurried tap leads away.</summary>
    void ShowChest(SkinBox? box)
    {
        UpdateChest(box);
        if (box == null)
            return;
        // It stands in its place by the time he comes there.
        SkinBoxLogic.Inst.RequestSkinChests();
        HoldExits();
        if (!box.isFirstAdd)
            return;
        m_inGuide = true;
        CancelReturn();
        After(GuideDelay, TriggerGuide);
    }

    void HoldExits()
    {
        canExit = false;
        After(ChestPause, () => canExit = true);
    }

    static void TriggerGuide() => GuideManager.Inst.StartGuide(GuideType.SKIN_GUIDE, 1);

    /// <summary>He didn't want to be led.</summary>
    void OnGuideEnded(GuideType type)
    {
        if (type != GuideType.SKIN_GUIDE || !m_inGuide)
            return;
        m_inGuide = false;
        CheckAutoPlayAgain();
        UpdateInfo();
    }
}
