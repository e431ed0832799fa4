using Vorna.Engine;

namespace Vorna.Tests;

public class LoginPopTests
{
    static readonly UIData[] boxes = [.. Enumerable.Range(0, 4).Select(number => new UIData($"Pop{number}", UIDataMgr.UIAddFriend.path))];
    readonly List<int> counted = [];

    public LoginPopTests()
    {
        TestApp.Start();
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.1);
        GameData.Inst.SkipGuideLudo = true;
    }

    static UIManager Windows => UIManager.Inst;

    static int? Shown => boxes.Index().Where(box => Windows.ExistUI(box.Item)).Select(box => (int?)box.Index).SingleOrDefault();

    void Queue(int box, PopIndex index, Func<bool>? canShow = null, bool checkRepeat = false) =>
        Windows.AddLoginPopList(boxes[box], index, () => counted.Add(box), checkRepeat, canShow);

    static void Close(UIData window)
    {
        Windows.CloseUIForms(window);
        TestApp.Run(0.3);
    }

    [Fact]
    public void They_come_one_after_another_in_their_order_while_the_hall_is_idle()
    {
        Windows.ShowUIForms(UIDataMgr.UISetting);
        Queue(0, PopIndex.JoyReward);
        Queue(1, PopIndex.GloabReward);
        Queue(2, PopIndex.RelationLvUpgrade);
        Queue(3, PopIndex.LvUp, () => false);
        Assert.Null(Shown);

        Close(UIDataMgr.UISetting);
        Assert.Equal(1, Shown);
        Close(boxes[1]);
        Assert.Equal(0, Shown);
        Assert.Equal([1, 0], counted);
        Close(boxes[0]);
        Assert.Equal(2, Shown);
        Assert.True(Windows.ExistUIPop);
        Close(boxes[2]);
        Assert.False(Windows.ExistUIPop);
        Assert.Equal([1, 0, 2], counted);
    }

    [Fact]
    public void What_is_told_anew_takes_no_other_news_with_it()
    {
        Windows.ShowUIForms(UIDataMgr.UISetting);
        Queue(0, PopIndex.PullNewPlayers);
        Queue(1, PopIndex.PullNewPlayers);
        Queue(1, PopIndex.PullNewPlayers, checkRepeat: true);
        Close(UIDataMgr.UISetting);
        Close(boxes[0]);
        Close(boxes[1]);
        Assert.Equal([0, 1], counted);
    }

    /// <summary>Whoever gives up the search for another race is back where he can choose one.</summary>
    [Fact]
    public void They_wait_for_the_box_to_which_the_way_back_leads()
    {
        SceneLoader.Inst.TransferFromPlaza(null, false, MainType.BATTLE);
        Windows.AppendBasicUI(boxes[1]);
        Windows.ShowUIForms(UIDataMgr.UIPiggyBank);
        Queue(0, PopIndex.LvUp);
        Close(UIDataMgr.UIPiggyBank);
        Assert.Equal(1, Shown);
        Close(boxes[1]);
        Assert.Equal(0, Shown);
    }

    [Fact]
    public void An_invitation_comes_by_itself_even_if_the_hall_took_long_to_draw_just_then()
    {
        Clock.Advance(0.2);
        Queue(0, PopIndex.SigIn);
        TestApp.Run(4);
        Assert.Equal(0, Shown);
    }

    [Fact]
    public void He_is_told_all_that_he_has_won_and_invited_to_one_thing_only()
    {
        var clock = new HandClock(DateTimeOffset.UnixEpoch.AddDays(20_000));
        Device.Clock = clock;
        Queue(0, PopIndex.FbBind);
        Queue(1, PopIndex.SigIn);
        Queue(2, PopIndex.LeaguaReward);
        Assert.Equal(2, Shown);
        Close(boxes[2]);
        TestApp.Run(3);
        Assert.Equal(1, Shown);
        Queue(3, PopIndex.GloabReward);
        Close(boxes[1]);
        Assert.Equal(3, Shown);
        Close(boxes[3]);
        Assert.False(Windows.ExistUIPop);

        // He plays a game meanwhile, and comes back from its result.
        Windows.DestroyAll(true, true);
        SceneLoader.Inst.LoadPlaza(clearPop: true);
        clock.Now += TimeSpan.FromMinutes(20);
        Windows.ShowUIForms(UIDataMgr.UISetting);
        Close(UIDataMgr.UISetting);
        Assert.Equal(0, Shown);
    }

    [Fact]
    public void What_he_has_won_is_told_after_the_game_that_he_has_begun_meanwhile()
    {
        Windows.ShowUIForms(UIDataMgr.UISetting);
        Queue(0, PopIndex.LeaguaReward);
        Queue(1, PopIndex.ReturnGame);
        Windows.DestroyAll(true, true);
        SceneLoader.Inst.LoadPlaza(clearPop: true);
        TestApp.Run(0.3);
        Assert.Equal(0, Shown);
        Assert.Equal([0], counted);
    }

    /// <summary>The answer with the free surprise can come long after the first offer.</summary>
    [Fact]
    public void A_better_invitation_goes_first_also_when_it_comes_later()
    {
        Queue(0, PopIndex.FbBind);
        TestApp.Run(1.5);
        Queue(1, PopIndex.SigIn);
        TestApp.Run(1);
        Assert.Null(Shown);
        TestApp.Run(2);
        Assert.Equal(1, Shown);
    }

    /// <summary>The end of a season is told before its prizes.</summary>
    [Fact]
    public void What_one_leads_to_waits_until_it_is_closed()
    {
        Windows.AddLoginPopList(boxes[0], PopIndex.LeaguaUp, () => Queue(1, PopIndex.LeaguaReward));
        Assert.Equal(0, Shown);
        Close(boxes[0]);
        Assert.Equal(1, Shown);
    }

    [Fact]
    public void What_cannot_show_holds_up_nobody_and_does_not_count_as_shown()
    {
        var log = TestApp.ListenToLog();
        Windows.ShowUIForms(UIDataMgr.UISetting);
        Windows.AddLoginPopList(new UIData("Missing", "Blueprints/Missing"), PopIndex.LoginInOther, () => counted.Add(-1));
        Queue(0, PopIndex.ReturnGame, () => throw new InvalidOperationException("broken"));
        Queue(1, PopIndex.LvUp);
        Close(UIDataMgr.UISetting);
        Assert.Equal(1, Shown);
        Assert.Equal([1], counted);
        Assert.Contains(log, line => line.Text.Contains("Missing"));
        Assert.Contains(log, line => line.Text.Contains("broken"));
    }

    [Fact]
    public void Only_the_latest_of_one_kind_waits()
    {
        Windows.ShowUIForms(UIDataMgr.UISetting);
        Windows.WaitShowUpdate(5);
        Windows.WaitShowUpdate(6);
        Assert.Equal(1, Windows.GetPopSequenceCount(waiting => waiting.arg is 6));
        Assert.Equal(1, Windows.GetPopSequenceCount(waiting => waiting.uiData == UIDataMgr.UIUpdate));
        Windows.RemovePopSequence(waiting => waiting.index == PopIndex.LvUp);
        Assert.Equal(0, Windows.GetPopSequenceCount(_ => true));
    }

    [Fact]
    public void Newcomers_other_tabs_and_a_forced_message_are_left_in_peace()
    {
        GameData.Inst.SkipGuideLudo = false;
        Queue(0, PopIndex.FbBind);
        Assert.Null(Shown);
        GameData.Inst.SkipGuideLudo = true;
        GameHallData.currentMainType = MainType.SOCIAL;
        Windows.CheckPopList();
        Assert.Null(Shown);

        FirebaseUtils.ForceDisplay = true;
        Queue(1, PopIndex.LvUp);
        FirebaseUtils.ForceDisplay = false;
        Windows.AddLoginPopList(UIDataMgr.UIBuyGoldPass, PopIndex.EventPass);
        Assert.Equal(1, Windows.GetPopSequenceCount(_ => true));

        Windows.GetUI<UIMain>()!.UpdateTab(MainType.BATTLE);
        TestApp.Run(3);
        Assert.Equal(0, Shown);
    }

    [Fact]
    public void Who_opens_a_page_in_place_of_another_is_not_interrupted()
    {
        Windows.ShowUIForms(UIDataMgr.UISetting);
        Queue(0, PopIndex.LvUp);
        Windows.CloseUIForms(UIDataMgr.UISetting);
        Windows.ShowUIForms(UIDataMgr.UILanguage);
        TestApp.Run(0.3);
        Assert.Null(Shown);
        Assert.Empty(counted);
    }

    [Fact]
    public void Quiet_notices_follow_when_nothing_else_waits()
    {
        var notices = NotifyMessageSequenceLogic.Inst;
        foreach (var (box, order) in new[] { (0, NotifyMessageEnum.RelationWillUpgrade), (1, NotifyMessageEnum.GameInvite), (2, NotifyMessageEnum.RelationWillUpgrade), (3, NotifyMessageEnum.RelationWillDowngrade) })
            notices.AddMessage(new NotifyMessageData { WhichUI = boxes[box], Order = order });
        Windows.CheckPopList();
        List<int?> shown = [Shown];
        for (var i = 0; i < 3; i++)
        {
            Windows.CloseUIForms(boxes[Shown!.Value]);
            notices.ContinueSequence();
            shown.Add(Shown);
        }
        Assert.Equal([1, 0, 2, null], shown);
        Assert.False(notices.LogicData.IsInSequence);
    }
}
