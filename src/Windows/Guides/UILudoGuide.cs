using Common;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The steps of the guided games over their boards: a thing stays bright, and a tap on it is told to the game's own script. Opened with a
/// <see cref="LudoGuideData"/>. At its end it leads to a real game.
/// </summary>
public sealed class UILudoGuide : SheetUIBase, IOpensWith<LudoGuideData>
{
    const string Dice = "Dice", Piece = "Piece";

    /// <summary>The piece of the board game that walks, and the first real game.</summary>
    const int WalkingPiece = 3, Stake = 500, Players = 2, Rules = 1;

    [Bind] readonly UIGuideMask m_mask = null!;
    [Bind("Msg")] readonly Node m_msgPanel = null!;
    [Bind("txtContent")] readonly Text m_txt = null!;
    [Bind] readonly Node clickToContinue = null!;
    [Bind("Finger")] readonly Node m_finger = null!;
    [Bind("Skip")] readonly Button m_skip = null!;
    [Bind("NewEnd")] readonly Node m_end = null!;
    [Bind("NewEnd/Panel/title")] readonly Text m_endTitle = null!;
    [Bind("NewEnd/Panel/text")] readonly Text m_endText = null!;
    [Bind("NewEnd/Panel/confirm")] readonly Button m_endConfirm = null!;

    LudoGuideConfig? step;
    GuideGameMode m_guideGameMode;
    Node? thing;
    bool isWaiting, hasFinger;

    /// <summary>A tap is awaited.</summary>
    public bool IsWaiting => isWaiting;

    /// <summary>Where that tap belongs.</summary>
    public Node Thing => thing.Alive() ?? m_mask.Node;

    bool IsBingo => m_guideGameMode == GuideGameMode.BINGO;

    string Page => IsBingo ? "game_guide_bingo" : "game_guide_pelmar";

    public override void SetBasicInfo()
    {
        IsStatic = true;
        CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);
    }

    protected override void InitComponent()
    {
        Bind(m_skip, AskToLeave);
        Bind(m_endConfirm, () => OnConfirmDown(false));
        m_mask.onClick.Add(OnPress);
        // Nothing below takes a touch, also while the board moves.
        m_mask.CoversAll = true;
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.languageChanged, OnLanguage);
        Hear(LudoGuideOP.NEXT_GUIDE, SetView);
        Hear(LudoGuideOP.HIDE_FINGER, () => hasFinger = false);
        Hear(LudoGuideOP.HIDE_BTN, () => isWaiting = false);
        Hear(LudoGuideOP.HIDE_MSG, () => WindowMotion.Show(m_msgPanel, false));
        Hear(LudoGuideOP.HIDE_MASK, HideMask);
        Hear(LudoGuideOP.SHOW_END, ShowEnd);
    }

    public void Display(LudoGuideData data)
    {
        m_guideGameMode = data.mode;
        m_end.SetActive(false);
        m_skip.Node.SetActive(true);
        SetView(data.config);
    }

    void HideMask()
    {
        ClearLight();
        WindowMotion.Show(m_msgPanel, false);
        // There the player marks his card between the steps.
        m_mask.Touchable = !IsBingo;
    }

    // A step

    void SetView(LudoGuideConfig config)
    {
        (step, isWaiting, hasFinger) = (config, true, config.showFinger);
        m_mask.Touchable = true;
        ClearLight();
        thing = Find(config.needHighLightObjectName);
        // Where any tap goes on, whoever taps twice would skip what he has not read.
        Surprise.Note(m_mask.Node, isOther: thing == null);
        if (thing != null)
            m_mask.AddRect(thing);
        m_mask.SetMaskColor(config.maskColor);
        WindowMotion.Show(m_msgPanel, config.oldMsgShow, m_msgPanel);
        clickToContinue.SetActive(thing == null);
        OnLanguage(default);
        Place();
    }

    static Node? Find(string name) => name switch
    {
        "" => null,
        Dice => DiceManager.Inst?.GetDice(LDConfig.MyselfSitId)?.Plate,
        Piece => PieceManager.Inst?.GetChessById(WalkingPiece)?.Picture,
        _ => Spotlight.Find(name),
    };

    void ClearLight()
    {
        thing = null;
        m_mask.SetMaskColor(false);
        m_mask.ClearRect();
        m_mask.SyncMask();
    }

    void OnLanguage(GameLanguageId language) => m_txt.Content = step == null ? "" : LocalizationManager.GetLocalizationToastData(step.msg);

    protected override void OnLateUpdate() => Place();

    /// <summary>Things move, and windows change their size.</summary>
    void Place()
    {
        var isLit = thing.Alive() is { ActiveInHierarchy: true };
        WindowMotion.Show(m_finger, isLit && hasFinger);
        if (step == null)
            return;
        // What leaves stays where it is.
        var isTold = WindowMotion.IsShown(m_msgPanel);
        if (isTold)
            m_msgPanel.AnchoredPosition = step.msgPanelPos;
        if (!isLit)
            return;
        m_mask.SyncMask();
        if (isTold && step.msgPanelPos == default)
            m_mask.PutBeside(m_msgPanel, thing!);
        m_mask.Point(m_finger, thing!, step.fingerPos, step.fingerTurn);
    }

    /// <summary>What has gone can't be tapped any more; then every tap goes on.</summary>
    void OnPress()
    {
        if (!isWaiting || step == null || thing.Alive() is { ActiveInHierarchy: true } lit && !m_mask.PlaceOf(lit).Contains(m_mask.Node.WorldToLocal(Pointer.Position)))
            return;
        EventManager.Inst.LudoGuidePress.Invoke(step.id);
    }

    // The end

    void ShowEnd()
    {
        (step, isWaiting, hasFinger) = (null, false, false);
        m_mask.Touchable = true;
        ClearLight();
        m_mask.SetMaskColor(true);
        (m_endTitle.Key, m_endText.Key) = IsBingo ? ("bingo_called", "bingo_guide_end") : ("first_game_end", "first_game_end_text");
        WindowMotion.Show(m_msgPanel, false);
        m_skip.Node.SetActive(false);
        m_end.SetActive(true);
        Surprise.Note(m_end);
        WindowMotion.Enter(m_end.Find("Panel")!, static () => { });
    }

    /// <summary>The back key asks, too. At the end it leads to no real game, which costs a stake.</summary>
    public override bool GoBack()
    {
        if (m_end.ActiveSelf)
            OnConfirmDown(true);
        else
            AskToLeave();
        return true;
    }

    void AskToLeave() => UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Return, "ids_toast_leaveTour", () =>
    {
        OnConfirmDown(true);
        TrackEventManager.PostGuideImmediately(Page, "btn_name", "guide_skip", "btn_id", IsBingo ? "100325" : "100310");
    }, null, "ids_ui_table_leave", "ids_ui_table_stay", "gotit");

    void OnConfirmDown(bool isJumpOut)
    {
        if (IsBingo)
        {
            BingoMatchLogic.Inst.SendBingoNoviceReward();
            SceneLoader.Inst.LoadPlaza(isJumpOut ? null : static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching));
        }
        else
        {
            LDGameManager.Inst.LeaveGuideGame(isJumpOut ? null : Matching);
            AnalyticsUtils.SendEvent("gg_game_tutorial_completed");
            if (!isJumpOut)
                TrackEventManager.PostGuideImmediately(Page, "btn_name", "guide_9_audio_confirm", "btn_id", "100309");
        }
        EventManager.Inst.GameGuideFinish.Invoke();
    }

    /// <summary>What he has learned he plays at once, against others.</summary>
    static void Matching()
    {
        if (!global::Game.DynamicConfigFSMgr.Inst.GetFunctionOpenType(FunctionOpenType.NoviceGuideMicrophoneType) || !MatchLogic.IsHallThere())
            return;
        var request = MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, Stake, Players, Rules, 0, 1);
        LDGameManager.Inst.isMatchGuide = true;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMatching);
        UIDataMgr.UIMatching.Tell(MatchOP.SET_INFO, Stake, request);
        MatchLogic.Inst.SendMatchGame(request);
    }
}
