using System.Numerics;
using GameHall;
using GameHallV2;
using SkiaSharp;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

public class HallTests
{
    public HallTests()
    {
        TestApp.Start();
        GameData.Inst.SkipGuideLudo = true;
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
    }

    static UIManager Windows => UIManager.Inst;

    static UIMain Hall => Windows.GetUI<UIMain>()!;

    static BattleEffectCtrler2 Pager => Scene.FindComponent<BattleEffectCtrler2>()!;

    static string? ShownToast => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content;


    static bool IsInSight(Node node) => Math.Abs(node.Position.X) < Scene.Current.Root.Size.X / 2;

    [Fact]
    public void The_hall_opens_on_the_games_with_the_bar_below_it()
    {
        Assert.Equal(SceneStateType.MAIN, SceneLoader.Inst.GetSceneName());
        Assert.True(Hall.IsBattleActive);
        Assert.Equal(MainType.BATTLE, GameHallData.currentMainType);
        Assert.True(Windows.ExistUI(UIDataMgr.UINavBar));
        Assert.True(((UINavBar)Windows.GetUI(UIDataMgr.UINavBar)!).GetTab((int)MainType.BATTLE).IsOn);
    }

    [Fact]
    public void Money_rolls_to_its_new_sum()
    {
        var text = Hall.Node.FindBelow("Gold")!.Find("text")!.GetComponent<Text>()!;
        EventManager.Inst.moneyChanged.Invoke(1000, 5);
        TestApp.Run(1);
        Assert.Equal("1,000", text.Content);
        EventManager.Inst.moneyChanged.Invoke(128_400, 5);
        TestApp.Run(0.2);
        Assert.InRange(long.Parse(text.Content.Replace(",", "")), 1001, 128_399);
        TestApp.Run(1);
        Assert.Equal("128,400", text.Content);
        EventManager.Inst.moneyChanged.Invoke(2_500_000, 5);
        TestApp.Run(1);
        Assert.Equal("2.5M", text.Content);
    }

    /// <summary>All that a finger can reach, but for the tabs that are chosen.</summary>
    static List<Selectable> Pressable => [.. UIManager.UIRoot.GetComponentsInChildren<Selectable>()
        .Where(button => IsInSight(button.Node) && button is not Toggle { IsOn: true } && button.Node.Parent!.Name != "tabs"
            && button.Node.GetComponentInParent<ListItem>() is var item && (item == null || item.Index == item.List.NearestIndex))];

    static bool IsAnswered => ShownToast != null || Windows.HasOpenedPopup || Windows.CurrentUI != nameof(UIMain) || Scene.FindComponent<UIExpInfo>() != null
        || Scene.FindComponent<UIMain>()?.CurrentTab != MainType.BATTLE;

    [Theory]
    [InlineData(GameID.LUDO)]
    [InlineData(GameID.BINGO)]
    public void Whatever_can_be_pressed_answers(GameID page)
    {
        OfferEverything();
        var pressed = new HashSet<string>();
        int count = 0, all;
        do
        {
            // What is asked so long after the tap is no longer asked for it, and fails in silence.
            TestApp.Run(1);
            SceneLoader.Inst.LoadPlaza();
            Pager.TaskJump(page);
            TestApp.Run(2);
            // There is no server, which some answers to the last tap say late.
            TestApp.Until(() => !IsAnswered);
            all = Pressable.Count;
            var button = Pressable[count];
            Pointer.Tap(button.Node);
            TestApp.Run(0.1);
            Assert.True(IsAnswered, button.Node.Path);
            pressed.Add(button.Node.Name);
        }
        while (++count < all);
        Assert.Superset(new HashSet<string> { page == GameID.BINGO ? "m_bingo" : "m_2and4", "Chest", "Head", "Setting", "shop", "friends" }, pressed);
    }

    /// <summary>What the server opens.</summary>
    static void OfferEverything()
    {
        RightCollectEntranceLogic.Inst.LogicData.AddEntranceData(new AccountAdShopNewModel { homeSwitch = true });
        TopScrollEntranceLogic.Inst.LogicData.AddEntranceData<BannerActivityInfoModel>(
            [new() { id = 1, activeUrl = DeploymentSettings.Current.PageUrl + "/x.html", showEndTimeSpan = TimeHelper.ServerSeconds + 100 }]);
        GameData.Inst.FacebookConfig = new FacebookEnterConfigModel { isShow = true };
    }

    [Fact]
    public void The_boost_sign_is_lit_while_a_boost_runs_and_its_panel_goes_by_itself()
    {
        var sign = Hall.Node.FindBelow("ValidExp")!;
        var icon = sign.Find("icon")!.GetComponent<Image>()!;
        Assert.NotEqual(SKColors.White, icon.Color);
        PlayerData.Inst.DoubleExpTimeStamp = TimeHelper.ServerSeconds + 5;
        EventManager.Invoke("/VornaGame/ExperienceAdd/ExperienceAdd", new AccountExperienceAddModel());
        Assert.Equal(SKColors.White, icon.Color);

        Pointer.Tap(sign);
        TestApp.Run(1);
        Assert.NotNull(Scene.FindComponent<UIExpInfo>());
        TestApp.Run(2.5);
        Assert.Null(Scene.FindComponent<UIExpInfo>());

        PlayerData.Inst.DoubleExpTimeStamp = 0;
        TestApp.Run(2);
        Assert.NotEqual(SKColors.White, icon.Color);
    }

    [Theory]
    [InlineData(null, 0, false)]
    [InlineData(false, 0, false)]
    [InlineData(true, 0, true)]
    [InlineData(true, 2, false)]
    public void Our_page_elsewhere_is_offered_when_the_server_names_it_and_the_player_knows_the_game(bool? isShow, int days, bool seen)
    {
        var model = isShow is { } show ? new FacebookEnterConfigModel { isShow = show, days = days } : null;
        EventManager.Invoke("/VornaGame/Activity/FacebookEnterConfig", model);
        Assert.Equal(seen, Hall.Node.FindBelow("FollowUs")!.ActiveSelf);
        if (days == 0)
            return;
        PlayerPrefsUtil.SetFloatWithID("followusdays", TimeHelper.ServerSeconds - days * 86_400, "");
        EventManager.Invoke("/VornaGame/Activity/FacebookEnterConfig", model);
        Assert.True(Hall.Node.FindBelow("FollowUs")!.ActiveSelf);
    }

    [Fact]
    public void Whoever_was_at_bingo_is_asked_back_but_a_board_game_goes_first()
    {
        var bingo = new BingoMatchInfo { Roomid = 1, Token = "" };
        EventManager.Invoke(nameof(MessageTypeV2.RoomData), new RoomDataResponse { bingoMatchInfo = bingo });
        Assert.Equal(LocalizationManager.GetLocalizationToastData("ids_toast_bingoprogressgame"), ShownQuestion);
        EventManager.Invoke(nameof(MessageTypeV2.RoomData), new RoomDataResponse { bingoMatchInfo = bingo, matchInfo = new MatchInfo { Roomid = 2, Token = "" } });
        Assert.Equal(LocalizationManager.GetLocalizationToastData("ids_toast_progressGame"), ShownQuestion);
    }

    static string ShownQuestion => Windows.GetUI(UIDataMgr.UIMsgBox)!.Node.GetComponentsInChildren<Text>().MaxBy(text => text.Content.Length)!.Content;

    [Fact]
    public void The_chosen_tab_stays_chosen_when_it_is_tapped()
    {
        var chosen = ((UINavBar)Windows.GetUI(UIDataMgr.UINavBar)!).GetTab((int)MainType.BATTLE);
        Pointer.Tap(chosen.Node);
        Assert.True(chosen.IsOn);
    }

    [Fact]
    public void The_mark_at_his_face_goes_with_the_lesson_about_his_picture()
    {
        var mark = Hall.Node.FindBelow("Head")!.Find("dot")!.GetComponent<RedDotItem>()!;
        var lessons = TutorialController.Inst;
        lessons.OnTutorialRecordsRes(new AccountCompletedGuideRecordResponse { Result = Common.OperateResult.Success });
        Assert.True(mark.IsShown);
        lessons.StartTutorial(TutorialEnum.OpenPhoto);
        lessons.Finish();
        Assert.False(mark.IsShown);
    }

    [Fact]
    public void Pages_turn_by_tab_and_by_finger_and_are_remembered()
    {
        var dot = Hall.Node.FindBelow("tabs")!.Find("m_bingo/dot")!;
        Assert.True(dot.GetComponent<RedDotItem>()!.IsShown);
        TestApp.Run(1.5);
        Pointer.Tap(Hall.Node.FindBelow("tabs")!.Find("m_bingo")!);
        TestApp.Run(1.5);
        Assert.Equal(GameID.BINGO, SceneLoader.GetPlazaName());
        Assert.False(dot.GetComponent<RedDotItem>()!.IsShown);
        Assert.True(IsInSight(Scene.FindComponent<MainUIBingoItem>()!.Node));

        var finger = Hall.Node.FindBelow("m_list")!.LocalToWorld(new Vector2(-300, -100));
        Pointer.Down(finger);
        for (var step = 0; step < 10; step++)
        {
            Pointer.Move(finger += new Vector2(60, 0));
            TestApp.Run(0.02);
        }
        Pointer.Up(finger);
        TestApp.Run(1.5);
        Assert.Equal(GameID.LUDO, SceneLoader.GetPlazaName());

        Pager.TaskJump(GameID.BINGO);
        TestApp.Run(1.5);
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
        Assert.True(IsInSight(Scene.FindComponent<MainUIBingoItem>()!.Node));
    }

    [Fact]
    public void The_title_is_that_of_the_page_also_after_a_flick_and_two_quick_taps()
    {
        TestApp.Run(1.5);
        var finger = Hall.Node.FindBelow("m_list")!.LocalToWorld(new Vector2(250, -100));
        Pointer.Down(finger);
        for (var step = 0; step < 4; step++)
        {
            Pointer.Move(finger -= new Vector2(100, 0));
            Scene.Current.Step(1 / 60.0);
        }
        Pointer.Up(finger);
        TestApp.Run(1.5);
        Assert.Equal((GameID.BINGO, 1, 0), (SceneLoader.GetPlazaName(), SizeOf("m_titleBingo"), SizeOf("m_titlePelmar")));

        Pointer.Tap(Hall.Node.FindBelow("tabs")!.Find("m_pelmar")!);
        Scene.Current.Step(1 / 60.0);
        Pointer.Tap(Hall.Node.FindBelow("tabs")!.Find("m_bingo")!);
        TestApp.Run(1.5);
        Assert.Equal((GameID.BINGO, 1, 0), (SceneLoader.GetPlazaName(), SizeOf("m_titleBingo"), SizeOf("m_titlePelmar")));

        static float SizeOf(string title) => Hall.Node.FindBelow(title)!.Scale.X;
    }

    [Fact]
    public void A_short_flick_turns_the_page_and_the_title_that_goes_does_not_grow_again()
    {
        TestApp.Run(1.5);
        Hand.Drag(Hall.Node.FindBelow("m_list")!.LocalToWorld(new Vector2(250, -100)), new Vector2(-200, 0));
        var title = Hall.Node.FindBelow("m_titlePelmar")!;
        for (var (frame, size) = (0, title.Scale.X); frame < 60; frame++, size = title.Scale.X)
        {
            TestApp.Run(1 / 60.0);
            Assert.InRange(title.Scale.X, 0, size);
        }
        Assert.Equal(GameID.BINGO, SceneLoader.GetPlazaName());
    }

    [Fact]
    public void A_span_of_days_names_what_both_share_once()
    {
        Assert.Equal("28 Dec – 3 Jan", TimeHelper.RangeOfDays("28/12", "03/01"));
        Assert.Equal("1 – 31 Dec", TimeHelper.RangeOfDays("01/12", "31/12"));
        Assert.Equal("5 Dec", TimeHelper.RangeOfDays("05/12", "05/12"));
    }

    [Fact]
    public void The_season_brings_its_own_poles()
    {
        using var server = new PictureServer();
        var pole = Scene.FindComponent<MainUIPelmarItem>()!.Node.Find("pole")!.GetComponent<Image>()!;
        var now = TimeHelper.ServerSeconds;
        var season = new BackgroundImageModel { beginTimeSpan = now - 10, endTimeSpan = now + 1000, gamePoleImage = server.AddPicture("/pole.png", 40, 10) };
        ActivityLogic.Inst.LogicData.background.Value = season;
        EventManager.Invoke(VornaSwaggerProtocal.BackgroundImageConfig, season);
        TestApp.Until(() => pole.OverrideSprite != null);
    }
}
