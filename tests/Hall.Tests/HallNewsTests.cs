using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>What the hall tells the player by itself.</summary>
public class HallNewsTests
{
    public HallNewsTests()
    {
        TestApp.Start();
        PlayerData.Inst.id = 4711;
    }

    static void OpenHall()
    {
        SceneLoader.Inst.LoadPlaza();
        GameData.Inst.SkipGuideLudo = true;
        TestApp.Run(0.5);
    }

    [Fact]
    public void A_new_level_is_celebrated_in_the_hall()
    {
        OpenHall();
        EventManager.Inst.moneyChanged.Invoke(0, 0);
        UIManager.Inst.WaitShowUpdate(5);
        TestApp.Run(0.5);
        var window = UIManager.Inst.GetUI<UIUpdate>()!;
        Assert.Equal("5", window.Node.FindBelow("m_level")!.GetComponent<Text>()!.Content);
        Pointer.Tap(window.Node.FindBelow("Close")!);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIUpdate));
    }

    /// <summary>They lay over the tabs of the friends, and over the first row of other pages.</summary>
    [Theory]
    [InlineData(MainType.EVENTS)]
    [InlineData(MainType.BATTLE)]
    [InlineData(MainType.CHAT)]
    [InlineData(MainType.SOCIAL)]
    public void News_that_run_along_the_edge_leave_every_page_to_be_read(MainType page)
    {
        OpenHall();
        EventManager.Invoke(EventEnum.UIMainTabChange, page);
        UIManager.Inst.ShowSystemNotice("Your last game broke off", LanguageManager.Inst.LangID);
        TestApp.Run(2);
        var news = Scene.FindComponent<NoticeController>()!.GetComponentInChildren<Image>()!.Node;
        var (below, top) = (news.LocalToWorld(news.Rect.Min).Y, news.Parent!.LocalToWorld(news.Parent.Rect.Max).Y);
        // The other pages lie above the screen.
        var words = UIManager.Inst.GetUI(UIDataMgr.UIMain)!.Node.GetComponentsInChildren<Text>().Where(text => HeightOf(text) < top).ToLookup(text => HeightOf(text) < below, static text => text.Content);
        Assert.NotEmpty(words[true]);
        Assert.Empty(words[false]);

        static float HeightOf(Text text) => text.Node.LocalToWorld(text.Node.Rect.Centre).Y;
    }

    [Fact]
    public void A_new_level_is_celebrated_also_when_somebody_goes_from_a_game_to_his_chests()
    {
        GameData.Inst.SkipGuideLudo = true;
        UIManager.Inst.WaitShowUpdate(5);
        SceneLoader.Inst.LoadPlaza(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew), clearPop: true);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIUpdate));
        UIManager.Inst.CloseUIForms(UIDataMgr.UISkinBoxNew);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIUpdate));
    }

    /// <summary>His line was dead, and so the server doesn't know of it.</summary>
    [Fact]
    public void What_one_player_was_shown_is_not_forgotten_while_another_one_plays()
    {
        const AccountAnimationType News = AccountAnimationType.Undo2TimesAnimation;
        var me = PlayerData.Inst.id;
        Enter(me);
        TestClient.Learn(TutorialEnum.SlotMachine);
        NewModuelLogic.Inst.RequestRemindNewModuel(News);
        Enter(me + 1);
        Assert.Equal((false, false), Known());
        Enter(me);
        Assert.Equal((true, true), Known());

        static (bool, bool) Known() => (TutorialController.Inst.IsTutorialFinish(TutorialEnum.SlotMachine), NewModuelLogic.Inst.LogicData.Remindeds.Contains(News));

        static void Enter(int player)
        {
            PlayerData.Inst.id = player;
            TutorialController.Inst.OnTutorialRecordsRes(new());
            NewModuelLogic.Inst.AccountAnimationRecordResponse(new());
        }
    }

    [Fact]
    public void New_medals_slide_in_one_after_the_other_over_the_games_only()
    {
        OpenHall();
        var queue = MedalLogic.Inst.LogicData.MedalRedDotQueue;
        var hall = UIManager.Inst.GetUI<UIMain>()!;
        hall.UpdateTab(MainType.SHOP);
        MedalLogic.Inst.OnResMedalConfigList(new MedalConfigResponse { medalConfigs = { new() { medalConfigId = 3 }, new() { medalConfigId = 4 } } });
        foreach (var medal in (int[])[3, 4, 4])
            MedalLogic.Inst.OnMedalReddotRes(new MedalReddotResponse { medalConfigId = medal, medalLevel = 1 });
        TestApp.Run(1);
        Assert.Equal([3, 4], queue);

        hall.UpdateTab(MainType.BATTLE);
        TestApp.Run(1);
        var tip = Scene.FindComponent<MedalTipWidget>()!.Node;
        Assert.Equal((0, 1), (tip.AnchoredPosition.X, queue.Count));
        // What lies below it is what he may just tap.
        Assert.True(Surprise.IsAt(tip));
        TestApp.Run(3.5);
        Assert.Equal((0, 0), (tip.AnchoredPosition.X, queue.Count));
        TestApp.Run(3);
        Assert.True(tip.AnchoredPosition.X < -tip.Size.X);
    }

    [Fact]
    public void A_new_medal_waits_until_no_box_lies_over_it()
    {
        OpenHall();
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "ids_ui_come_and_play" });
        MedalLogic.Inst.OnResMedalConfigList(new MedalConfigResponse { medalConfigs = { new() { medalConfigId = 3 } } });
        MedalLogic.Inst.OnMedalReddotRes(new MedalReddotResponse { medalConfigId = 3, medalLevel = 1 });
        TestApp.Run(5);
        Assert.Equal([3], MedalLogic.Inst.LogicData.MedalRedDotQueue);

        UIManager.Inst.CloseUIForms(UIDataMgr.UIMsgBox);
        TestApp.Run(2);
        Assert.Equal(0, Scene.FindComponent<MedalTipWidget>()!.Node.AnchoredPosition.X);
    }

    [Fact]
    public void A_new_medal_waits_until_the_last_one_has_been_seen()
    {
        OpenHall();
        MedalLogic.Inst.OnResMedalConfigList(new MedalConfigResponse { medalConfigs = { new() { medalConfigId = 3 }, new() { medalConfigId = 4 } } });
        MedalLogic.Inst.OnMedalReddotRes(new MedalReddotResponse { medalConfigId = 3, medalLevel = 1 });
        TestApp.Run(1.5);
        MedalLogic.Inst.OnMedalReddotRes(new MedalReddotResponse { medalConfigId = 4, medalLevel = 1 });
        TestApp.Run(0.5);
        var tip = Scene.FindComponent<MedalTipWidget>()!.Node;
        Assert.Equal(0, tip.AnchoredPosition.X);
        TestApp.Run(3);
        Assert.Equal(0, tip.AnchoredPosition.X);
        Assert.Empty(MedalLogic.Inst.LogicData.MedalRedDotQueue);
    }

    [Fact]
    public void Features_open_with_the_level_and_are_announced_once_to_each_player()
    {
        const AccountAnimationType Rank = AccountAnimationType.GlobalRankOpenAnimation, Royal = AccountAnimationType.RoyalOpenAnimation;
        var modules = NewModuelLogic.Inst;
        Assert.False(modules.IsModuleActive(Royal));
        var message = new AccountAnimationConfigResponse();
        message.accountAnimationConfigs.Add(new AccountAnimationConfig { accountAnimationType = Rank, needLevel = 3 });
        modules.AccountAnimationConfigResponse(message);
        PlayerData.Inst.SetExp(0, 2);
        Assert.Equal((true, false), (modules.IsModuleActive(Royal), modules.IsModuleActive(Rank)));
        PlayerData.Inst.SetExp(0, 3);
        Assert.True(modules.IsModuleActive(Rank));

        Assert.False(modules.IsModuleRemind(Rank));
        modules.AccountAnimationRecordResponse(new AccountAnimationRecordResponse());
        Assert.True(modules.IsModuleRemind(Rank));
        modules.RequestRemindNewModuel(Rank);
        Assert.False(modules.IsModuleRemind(Rank));
        PlayerData.Inst.id++;
        Assert.False(modules.LogicData.Remindeds.Contains(Rank));
    }

    [Theory]
    [InlineData(false, "http://news", 1)]
    [InlineData(false, "", 0)]
    [InlineData(true, "http://news", 0)]
    public void A_newer_version_is_told_once_even_when_the_hall_was_there_first(bool isNew, string page, int told)
    {
        GameData.Inst.SkipGuideLudo = false;
        var notice = new Game.Hall.VersionUpdate();
        notice.Init();
        notice.CheckVersionUpdateTip();
        for (var login = 0; login < 2; login++)
        {
            // What he had no time to see comes again.
            UIManager.Inst.ClearPopSequence();
            EventManager.Inst.VersionUpdateInfoTip.Invoke(new VersionUpdateModel { version = 12, versionStr = "1.2", popUrl = page, isNew = isNew });
            notice.CheckVersionUpdateTip();
        }
        Assert.Equal(told, UIManager.Inst.GetPopSequenceCount(waiting => waiting.uiData == UIDataMgr.UIH5InfoPopUp));
        OpenHall();
        TestApp.Run(3);
        Assert.Equal(told == 1, UIManager.Inst.ExistUI(UIDataMgr.UIH5InfoPopUp));
        notice.CheckVersionUpdateTip();
        Assert.False(UIManager.Inst.GetPopSequenceCount(waiting => waiting.uiData == UIDataMgr.UIH5InfoPopUp) > 0);
    }
}
