using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Games explain themselves to whoever comes for the first time.</summary>
public sealed class FirstVisitTests : IDisposable
{
    /// <summary>The slot machine is open on Thursdays.</summary>
    readonly TestClient client = new(isNew: true, ServerOptions.Wednesday.AddDays(1));

    public void Dispose() => client.Dispose();

    static void GoToSlots()
    {
        SceneLoader.Inst.LoadPlaza();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, TimeHelper.ServerSeconds + 3600);
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UISlotMachine) is SlotMachine.UISlotMachine { Controller.State: SlotMachine.SlotMachineState.Idle });
        TestApp.Run(1);
    }

    [Fact]
    public void Words_that_come_between_the_finger_and_its_goal_take_no_tap()
    {
        TestClient.LogIn();
        GuidedGame.Finish();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UITutorial, "txtContent") == LocalizationManager.GetTutorialsString("99100"));
        Pointer.Tap(Scene.Find("m_btnGankEnter")!);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISelectGank));
    }

    [Fact]
    public void Whoever_comes_after_somebody_who_knows_the_first_game_is_shown_it_all_the_same()
    {
        TestClient.LogIn();
        GuideManager.Inst.WeakGuideFinish(GuideType.WEAK_GUIDE_1V1);
        LoginHttpRequest.Inst.LoginOut();
        TestApp.Run(0.5);
        GameData.Inst.m_deviceId = "another device";
        TestClient.LogIn();
        Assert.Equal(WeakGuideStatus.VALID, GuideManager.Inst.GetWeakGuideStatus(GuideType.WEAK_GUIDE_1V1));
    }

    [Fact]
    public void What_he_was_shown_while_his_line_was_broken_does_not_come_again()
    {
        const GameHall.AccountAnimationType News = GameHall.AccountAnimationType.Undo2TimesAnimation;
        TestClient.LogInAfterFirstGame();
        Intel.Refresh(NetworkReachability.None);
        TestApp.Until(static () => !HallNet.Inst.IsOpen());
        TestClient.Learn(TutorialEnum.SlotMachine);
        NewModuelLogic.Inst.RequestRemindNewModuel(News);
        var isBack = false;
        EventManager.AddEvent<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, this, _ => isBack = true);
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(() => isBack);
        TestClient.Settle();
        Assert.True(TutorialController.Inst.IsTutorialFinish(TutorialEnum.SlotMachine));
        Assert.False(NewModuelLogic.Inst.IsModuleRemind(News));
        client.Open("first");
        TestClient.LogIn();
        TestClient.Settle();
        Assert.True(TutorialController.Inst.IsTutorialFinish(TutorialEnum.SlotMachine));
        Assert.False(NewModuelLogic.Inst.IsModuleRemind(News));
    }

    [Fact]
    public void Who_spins_on_when_the_days_of_the_slot_machine_are_over_is_told_so_in_the_hall()
    {
        TestClient.LogInAfterFirstGame();
        var end = client.Server.Play(static (GamesOfDays games) => games.Periods.Find(static period => period.Game == 2028)!.End.Start);
        client.Server.Advance(end - TimeSpan.FromMinutes(1) - client.Server.Play(static (ServerClock clock) => clock.Now));
        TestClient.Settle();
        GoToSlots();
        Hand.Tap(UIDataMgr.UISlotMachineGuide, "btnClose");
        client.Server.Advance(TimeSpan.FromMinutes(1));
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnStart");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2) && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Hand.Draw("slots-over");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_slot_machine_is_explained_once()
    {
        TestClient.LogInAfterFirstGame();
        TestApp.Until(static () => TutorialController.Inst.HaveInit);
        GoToSlots();
        Hand.Tap(UIDataMgr.UISlotMachineGuide, "btnClose");
        GoToSlots();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineGuide));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Cheaper_frames_are_told_of_beside_his_face_once_he_has_learned_where_it_is_changed()
    {
        // They cost less on Saturdays and Sundays.
        client.Server.Advance(TimeSpan.FromDays(2));
        TestClient.LogInAfterFirstGame();
        SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Fetch_All, 0);
        TestApp.Until(static () => GameData.Inst.GetFrameList()?.Exists(static frame => frame.IsDisccount) == true);
        SceneLoader.Inst.LoadPlaza();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.See(UIDataMgr.UITutorial, "txtContent");
        Assert.False(Hand.Shows(UIDataMgr.UIPlayerInfoPage, "goDiscountTip"));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPlayerInfoPage);
        TestClient.Learn(TutorialEnum.OpenPhoto);
        TestClient.Learn(TutorialEnum.PlayerInfoVersionUpdate);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.See(UIDataMgr.UIPlayerInfoPage, "goDiscountTip");
    }

    [Fact]
    public void Whoever_has_just_been_shown_round_his_page_is_not_told_the_next_time_that_it_is_new()
    {
        TestClient.LogInAfterFirstGame();
        SceneLoader.Inst.LoadPlaza();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.See(UIDataMgr.UITutorial, "txtContent");
        TutorialController.Inst.Finish();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPlayerInfoPage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        TestApp.Run(2);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UITutorial));
    }

    [Fact]
    public void Who_knows_where_his_picture_is_changed_finds_no_mark_at_his_face_on_another_device_either()
    {
        TestClient.LogInAfterFirstGame();
        SceneLoader.Inst.LoadPlaza();
        Hand.See(UIDataMgr.UIMain, "Head/dot/dot");
        TestClient.Learn(TutorialEnum.OpenPhoto);
        TestClient.Settle();
        var login = PlayerData.GetUserInfo();
        client.Open("another device");
        PlayerData.SaveUserInfo(login);
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(3);
        Assert.False(Hand.Shows(UIDataMgr.UIMain, "Head/dot/dot"));
    }

    [Fact]
    public void Who_was_led_through_the_dice_is_not_led_again_on_another_device()
    {
        TestClient.LogIn();
        GuideManager.Inst.FinishGuide(GuideType.DIC_GAME_GUIDE);
        TestClient.Settle();
        var login = PlayerData.GetUserInfo();
        client.Open("another device");
        PlayerData.SaveUserInfo(login);
        TestClient.LogIn();
        TestApp.Until(static () => TutorialController.Inst.HaveInit);
        Assert.False(GuideManager.Inst.StartLocalGuide(GuideType.DIC_GAME_GUIDE, 1));
        Assert.True(GuideManager.Inst.StartLocalGuide(GuideType.ROOM_TEXTURE_GUIDE, 1));
    }

    /// <summary>Every second one sees the super stars, who begin on the next Monday.</summary>
    [Theory]
    [InlineData(1, 0, nameof(UIDataMgr.UIDailyTask))]
    [InlineData(2, 0, nameof(UIDataMgr.UIDailyTask))]
    [InlineData(2, 4, nameof(UIDataMgr.UIRankSupernova))]
    public void Whoever_has_played_three_games_is_led_on_once_to_what_runs(int newcomer, int days, string next)
    {
        for (var other = 1; other < newcomer; other++)
        {
            TestClient.LogIn();
            client.Open($"newcomer {other}");
        }
        TestClient.LogInAfterFirstGame();
        client.Server.Advance(TimeSpan.FromSeconds(5));
        client.Server.Advance(TimeSpan.FromDays(days));
        var me = PlayerData.Inst.id;
        for (var game = 0; game < 3; game++)
        {
            SceneLoader.Inst.LoadPlaza();
            TestClient.Settle();
            Assert.DoesNotContain(next, UIManager.Inst.OpenNames);
            client.Server.Play((LocalServer.Accounts accounts) => accounts.CountGame(me, hasWon: true));
        }
        SceneLoader.Inst.LoadPlaza();
        TestApp.Until(() => UIManager.Inst.OpenNames.Contains(next), meanwhile: static () => UIManager.Inst.CloseUIForms(UIDataMgr.UIUpdate));
        TestApp.Run(1);
        Hand.Draw("led on");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_climbs_several_levels_at_once_sees_what_all_of_them_bring()
    {
        TestClient.LogInAfterFirstGame();
        client.Server.Play((LocalServer.Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, LocalServer.Levels.ExperienceFor(4)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIUpdate, 4);
        var gifts = UIManager.Inst.GetUI<UIUpdate>()!.Node.FindBelow("gifts")!;
        TestApp.Until(() => gifts.All().Where(static node => node.Name == "Text" && node.ActiveInHierarchy).Select(static node => node.GetComponent<Text>()!.Content).SequenceEqual(["+1,000", "+10"]));
        TestApp.Run(1.5);
        Hand.Draw("several levels");
        client.AssertNothingFailed();
    }
}
