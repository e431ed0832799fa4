using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;

namespace Vorna.Tests;

/// <summary>What somebody is taught on the road.</summary>
public sealed class LessonTests() : OnTheRoad(isNew: true)
{
    static readonly TutorialEnum[] before =
        [TutorialEnum.NewTravel, TutorialEnum.EnergyShow, TutorialEnum.ShieldShow, TutorialEnum.TravelSteal, TutorialEnum.TravelAttack, TutorialEnum.TravelUpgradeCar, TutorialEnum.TravelLongPress];

    static bool IsTaught => Says("20602");

    static bool Says(string step) => Scene.Find("txtContent")?.GetComponent<Text>()?.Content == LocalizationManager.GetTutorialsString(step);

    static void Throw()
    {
        TestApp.Until(static () => Road.Controller.slotStateMachine.GetCurrentState() is SlotIdleState);
        Road.WantedItems.Clear();
        Road.WantedItems.Add(SlotMachineItemType.Bomb);
        Hand.Tap(UIDataMgr.UITravel, "btn_spin");
        Hand.See(UIDataMgr.UITravel, "btnAttackCrosshair");
        TestClient.Settle();
    }

    /// <summary>Whoever taps too often reads the last page all the same.</summary>
    [Fact]
    public void The_pages_that_greet_him_end_with_the_last_one()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        Hand.See(UIDataMgr.UIWelcomeTravel, "btnRight");
        for (var tap = 0; tap < 4; tap++)
        {
            Pointer.Tap(Hand.Part(UIDataMgr.UIWelcomeTravel, "btnRight")!);
            TestApp.Run(0.5);
        }
        Assert.Equal("3", Hand.Text(UIDataMgr.UIWelcomeTravel, "txtPage"));
        Hand.Tap(UIDataMgr.UIWelcomeTravel, "Close");
        TestApp.Until(static () => Says("20101"));
    }

    [Fact]
    public void Whoever_leaves_the_lesson_of_the_long_press_stays_on_the_road()
    {
        TestClient.LogInAfterFirstGame();
        foreach (var lesson in before)
            TestClient.Learn(lesson);
        Place(20, 8);
        SetOut();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelLongPressTutorial);
        TestApp.Run(1);
        Keys.Press("Escape");
        TestApp.Run(1);
        Assert.Equal((false, true), (UIManager.Inst.ExistUI(UIDataMgr.UITravelLongPressTutorial), VornaTravelLogic.Inst.IsInTravel));
    }

    void Arrive() => client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Welcome(PlayerData.Inst.id) with { Distance = int.MaxValue }));

    /// <summary>He closed the game in the middle of his first visit, or left it open with the lesson.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_is_told_to_spin_while_the_card_of_a_stop_lies_over_the_button(bool hasArrived)
    {
        TestClient.LogInAfterFirstGame();
        TestClient.Learn(TutorialEnum.NewTravel);
        if (hasArrived)
            Arrive();
        SetOut();
        TestApp.Until(static () => Says("20101"));
        TestApp.Run(1);
        Hand.Draw("energy");
        Pointer.Tap(Hand.Part(UIDataMgr.UITutorial, "mask")!);
        if (!hasArrived)
        {
            TestApp.Until(static () => Says("20102"));
            Arrive();
            VornaTravelLogic.Inst.RequestTravelInfo();
        }
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        Hand.See(UIDataMgr.UITravelAutoCloseDetailPhoto, "btnOk");
        client.AssertNothingFailed();
    }

    /// <summary>He has come to the stop while he was away.</summary>
    [Fact]
    public void How_to_go_faster_he_learns_once_he_has_checked_in()
    {
        TestClient.LogInAfterFirstGame();
        foreach (var lesson in before.Where(static lesson => lesson != TutorialEnum.TravelUpgradeCar))
            TestClient.Learn(lesson);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Travellers.Crystals(10_000)));
        Arrive();
        SetOut();
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        // It comes when he has seen the stamp.
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UITravelAutoCloseDetailPhoto));
        Assert.False(Surprise.IsAt(UIManager.Inst.GetUI(UIDataMgr.UITravelAutoCloseDetailPhoto)!.Node));
        Hand.Tap(UIDataMgr.UITravelAutoCloseDetailPhoto, "btnOk");
        // It comes when the photo that he has put away is in the album.
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        Assert.False(Surprise.IsAt(UIManager.Inst.GetUI(UIDataMgr.UIGetObject)!.Node));
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(static () => Says("20501"));
        Hand.Tap(UIDataMgr.UITravel, "btnUpgrade");
        TestApp.Until(static () => Data.TravelCarLv == 1);
        client.AssertNothingFailed();
    }

    /// <summary>He looks into the shop while the reels turn.</summary>
    [Fact]
    public void How_a_bomb_is_thrown_he_hears_when_he_sees_it()
    {
        TestClient.LogInAfterFirstGame();
        foreach (var lesson in before.Where(static lesson => lesson != TutorialEnum.TravelAttack))
            TestClient.Learn(lesson);
        Place(20, 8);
        SetOut();
        Road.WantedItems.Add(SlotMachineItemType.Bomb);
        Hand.Tap(UIDataMgr.UITravel, "btn_spin");
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelStore, TravelStoreType.Crystal);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITravel, "btnAttackCrosshair"));
        TestApp.Run(2);
        Hand.Draw("shop");
        Assert.False(Says("20401"));
        Keys.Press("Escape");
        TestApp.Until(static () => Says("20401"));
        Hand.Tap(UIDataMgr.UITravel, "btnAttackCrosshair");
        Hand.Tap(UIDataMgr.UIAttackRewardResult, "btnOk");
        client.AssertNothingFailed();
    }

    [Fact]
    public void That_he_may_choose_whom_his_bomb_is_for_he_hears_once_there_is_somebody_to_choose()
    {
        TestClient.LogInAfterFirstGame();
        foreach (var lesson in before)
            TestClient.Learn(lesson);
        Place(20, 8);
        SetOut();
        Throw();
        Assert.False(TutorialController.Inst.InTheTutorial);
        Hand.Tap(UIDataMgr.UITravel, "btnAttackCrosshair");
        Hand.Tap(UIDataMgr.UIAttackRewardResult, "btnOk");

        var friend = client.Server.Play((GuestTravellers road) => ComputerPlayers.Everybody.First(road.IsOnTheRoad));
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        Throw();
        TestApp.Until(static () => IsTaught);
        TestApp.Run(1);
        Hand.Draw("choose");
        Hand.Tap(UIDataMgr.UITravel, "btn_friend");
        Hand.See(UIDataMgr.UITravel, "btnAttack");
        client.AssertNothingFailed();
    }
}
