/*
 * Runs the menu of the travel window and lets tutorial events change what the window shows.
 * InitMenu binds the buttons: the menu button shows panelMenu, and the entries open another window
 * and then hide the panel again. RegisterLessons connects tutorial events to the slot machine, the
 * check-in entry, the rate and the energy. Data.IsCompleteBeginner gates several of these ways:
 * while it is false the ranking doesn't open, no pack pops up and CheckNewbieShowed keeps the menu
 * button hidden.
 */
using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

// The ways from the road to the other windows of the journey, and what its lessons ask of the screen.
public sealed partial class UITravel
{
    /// <summary>
    /// The limits GetCalculateTextSize works with: the width at which a line wraps, the height
    /// above which a text counts as wrapped, and the height given to the measuring field.
    /// </summary>
    const float LongestLine = 398.2f, OneLine = 60, LineRoom = 200;

    [Bind("Layout/SlotMachine/btn_menu")] readonly Button btnMenu = null!;
    [Bind("Panels/panel_menu")] readonly Button panelMenu = null!;
    [Bind("Panels/panel_menu/box/btn_map")] readonly Button btnMap = null!;
    [Bind("Panels/panel_menu/box/btn_ranking")] readonly Button btnRanking = null!;
    [Bind("Panels/panel_menu/box/btn_friends")] readonly Button btnFriends = null!;
    [Bind("Panels/panel_menu/box/btn_messages")] readonly Button btnMessages = null!;
    [Bind("Panels/panel_menu/box/btn_rules")] readonly Button btnRules = null!;
    [Bind("Layout/Top/node_base/star_entry/node_travel")] readonly Button btnStar = null!;
    [Bind("CalculateText")] readonly Text calculateText = null!;

    void InitMenu()
    {
        Bind(btnMenu, OnClickMenu);
        // The panel is itself a button, so a click on it closes the menu.
        Bind(panelMenu, HideMenu);
        Bind(btnStar, OpenRanking);
        Bind(btnRanking, OpenRanking);
        Bind(btnMap, OpenMap);
        BindWindow(btnFriends, UIDataMgr.UITravelFriend);
        BindWindow(btnMessages, UIDataMgr.UITravelMessage);
        Bind(btnRules, () =>
        {
            HideMenu();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.TravelEntry));
        });
    }

    /// <summary>
    /// Suits windows that need no argument and no check. Ranking, map and rules have their own
    /// handlers because they need one or the other.
    /// </summary>
    void BindWindow(Button button, UIData window) => Bind(button, () =>
    {
        UIManager.Inst.ShowUIForms(window);
        HideMenu();
    });

    void OnClickMenu()
    {
        // Ignored while the menu is open and during a raid, whose view hides the player's own
        // things.
        if (panelMenu.Node.ActiveSelf || travelController.pvpState != TravelPvpState.None)
            return;
        HideCarList();
        panelMenu.Node.SetActive(true);
        TravelSellingPoints.ClickMenu();
    }

    public void HideMenu() => panelMenu.Node.SetActive(false);

    public void CloseAllGamePopup()
    {
        HideCarList();
        HideMenu();
    }

    public Vector2 GetMenuPos => btnMenu.Node.Position;

    /// <summary>
    /// Serves the star entry as well as the menu, so HideMenu may run on a panel that is already
    /// hidden, which changes nothing.
    /// </summary>
    void OpenRanking()
    {
        if (!Data.IsCompleteBeginner)
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRank);
        HideMenu();
    }

    void OpenMap()
    {
        // Without spots there is nothing to draw on the map. The toast explains the wait and the
        // menu stays open for another try.
        if (Data.SpotConfigs.Count == 0)
        {
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_map_loading"));
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMap);
        HideMenu();
    }

    /// <summary>A pack opens when nothing else is in its way.</summary>
    public bool CheckTravelPop() => isAllInit && Data.IsCompleteBeginner && travelController.travelState != TravelState.WaitingClock && travelController.pvpState == TravelPvpState.None
        && !UIManager.Inst.HasOpenedPopup && !UIManager.Inst.ExistUI(UIDataMgr.UITutorial) && TravelPayLogic.Inst.PopPack();

    // Energy can also be won elsewhere

    public void GoBingo() => GoTo(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching));

    public void GoPelmar() => GoTo(static () => HallManager.Inst.OnGameModeDown(GameMode.PELMARI_1v1, -1));

    /// <summary>
    /// Leaves a chat room first if one is open, then ends the call, and hands the opening of the
    /// new game to the scene change, so that it isn't opened over the road.
    /// </summary>
    void GoTo(Action open)
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom))
            ChatRoom.UIHelper.ExitChatRoom(false, true, true, true, ChatRoom.LeaveRoomReason.Other);
        CallEnd();
        SceneLoader.Inst.TransferFromPlaza(open, true);
    }

    // What the rider says is as wide as it needs

    public Vector2 GetCalculateTextSize(string text)
    {
        calculateText.Node.Size = new Vector2(LongestLine, LineRoom);
        calculateText.Content = text;
        var size = calculateText.PreferredSize;
        return size.Y > OneLine ? size with { X = LongestLine } : size;
    }

    // Lessons

    void RegisterLessons()
    {
        Hear(EventEnum.TutorialShow, travelController.StopLoopSlotNext);
        Hear(EventEnum.TutorialHide, () =>
        {
            // Undoes the SetAlpha(0) of the upgrade and shield lessons below, also when a lesson
            // is broken off.
            checkIn.SetAlpha(1);
            CheckNewbieShowed();
            // Also when it was broken off: it doesn't come a second time.
            if (hasSeenEnergy)
                Tutorial.FinishTutorialDirectly(TutorialEnum.EnergyShow);
            OnRefreshEnergy();
        });
        Hear<TutorialEnum>(EventEnum.TutorialFinish, _ => meTravelPlayer.UpdateCarUpgrade());
        Hear(EventEnum.GuideEnergyShow, ShowEnergyFirst);
        Hear(EventEnum.GuideStartSlot, machine.OnSlotStartClick);
        Hear(EventEnum.GuideStartUpgrade, () => checkIn.SetAlpha(0));
        Hear(EventEnum.GuideStartShield, () =>
        {
            checkIn.SetAlpha(0);
            TravelSellingPoints.ExpoGuideShield();
        });
        Hear(EventEnum.FinishWholeTravelTutorial, () =>
        {
            rate.UpdateSlotRate(Data.CurrentRate, false);
            travelController.SetNewbieShowRateTip();
        });
        Hear<string?>(EventEnum.TutorialStepFinish, OnLessonStep);
    }

    /// <summary>
    /// Reports progress and changes nothing on screen. The names must match the step names sent
    /// with TutorialStepFinish exactly; null and names not listed fall through without a report.
    /// </summary>
    static void OnLessonStep(string? step)
    {
        switch (step)
        {
            case "travel_enter_initial_click_initial":
                TravelSellingPoints.ClickFirstEnterTravel();
                break;
            case "travel_guide_turn_click_initial":
                TravelSellingPoints.ClickGuideTurn();
                break;
            case "travel_guide_attack_click":
                TravelSellingPoints.ClickGuideBoom();
                break;
            case "travel_guide_steal_click":
                TravelSellingPoints.ClickGuideSteal();
                break;
            case "travel_guide_levelup_click":
                TravelSellingPoints.ClickGuideUpgradeCar();
                break;
            case "travel_guide_shield_turn_click":
                TravelSellingPoints.ClickEmptyGuideShield();
                break;
        }
    }

    /// <summary>Who has just set out sees only what he needs.</summary>
    void CheckNewbieShowed()
    {
        foreach (var part in (Node[])[entries.Offers, btnMenu.Node, btnDriving.Node, rate.Button.Node])
            part.SetActive(Data.IsCompleteBeginner);
        // The sync comes before CurrentRate is read, so that the rate shown is the one after it.
        Data.SyncToLocalTopRate();
        rate.UpdateSlotRate(Data.CurrentRate, false);
    }
}
