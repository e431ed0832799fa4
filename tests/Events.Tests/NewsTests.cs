using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What the hall tells of events.</summary>
public sealed class NewsTests : IDisposable
{
    const int Cup = 2100;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static ActivityPageView? News => UIManager.Inst.GetUI(UIDataMgr.UIMain)?.GetComponentInChildren<ActivityPageView>(true);

    [Fact]
    public void An_event_is_new_until_the_player_has_looked_at_it()
    {
        TestClient.LogInAfterFirstGame();
        TestApp.Until(static () => News?.GetComponentInChildren<ActivityWidget>() != null && ActivityLogic.Inst.GetH5State(Cup));
        TestApp.Run(1);
        Hand.Draw("hall-news");
        Pointer.Tap(News!.Node);
        Hand.See(UIDataMgr.UIWebAct, "foot");
        Assert.Contains(UIManager.Inst.GetUI(UIDataMgr.UIWebAct)!.Node.GetComponentsInChildren<Text>(), static text => text.Content == "10,000");
        Hand.Tap(UIDataMgr.UIWebAct, "Panel/Close");
        ActivityLogic.Inst.RequestHomeActivity(true);
        TestClient.Settle();
        Assert.False(ActivityLogic.Inst.GetH5State(Cup));
        Assert.True(ActivityLogic.Inst.GetH5State(2101));
        Hand.Draw("hall-news-seen");

        // The dice are new in the hall only: in the tab of events nothing stands for that.
        const int Basket = 2101, Dice = 2018;
        Assert.True(ActivityLogic.Inst.HasEventH5Red());
        ActivityLogic.Inst.See(Basket, ClientEventStatisticType.EVENT_BANNER);
        Assert.True(ActivityLogic.Inst.GetH5State(Dice));
        Assert.False(ActivityLogic.Inst.HasEventH5Red());
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_new_week_marks_the_pages_of_the_other_tab_too_when_the_hall_stays_open()
    {
        const int basket = 2101;
        ServerTime.Follow(client);
        TestClient.LogInAfterFirstGame();
        TestApp.Until(static () => ActivityLogic.Inst.GetH5State(basket));
        ActivityLogic.Inst.See(basket, ClientEventStatisticType.EVENT_BANNER);
        // The hall looks every ten seconds which day it is.
        TestApp.Run(11);
        client.Server.Advance(TimeSpan.FromDays(7));
        TestApp.Until(static () => ActivityLogic.Inst.GetH5State(basket));
    }

    [Fact]
    public void The_race_has_news_in_the_hall_also_after_a_game_in_which_the_line_broke()
    {
        client.GoToTable();
        var isBack = false;
        EventManager.AddEvent<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, this, reply => isBack = reply.matchInfo != null);
        Intel.Refresh(NetworkReachability.None);
        TestApp.Run(0.2);
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(() => isBack);
        TestApp.Run(0.2);
        Assert.False(TopScrollEntranceLogic.Inst.LogicData.HasMatch);
    }

    [Fact]
    public void The_cup_tells_of_itself_and_leads_to_its_page()
    {
        TestClient.LogInAfterFirstGame();
        client.PlayGame();
        PlayerPrefsUtil.SetBoolWithID(PPDefine.PLAY_GAME_FLAG, true, "_");
        // He leaves the hall open.
        ServerTime.Follow(client);
        client.Server.Advance(TimeSpan.FromDays(15));
        // He is invited to one thing at a time, and much else has happened in so many days.
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIActivityPop), meanwhile: static () =>
        {
            UIManager.Inst.RemovePopSequence(static waiting => waiting.index != PopIndex.H5Act);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIGet);
        });
        Hand.See(UIDataMgr.UIActivityPop, "jump");
        TestClient.Settle();
        Hand.Draw("pop");
        Hand.Tap(UIDataMgr.UIActivityPop, "jump");
        Hand.See(UIDataMgr.UIWebAct, "foot");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIActivityPop));
        Assert.False(ActivityLogic.Inst.GetH5State(Cup));
        Hand.Tap(UIDataMgr.UIWebAct, "Panel/Close");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFullScreenWebView);
        TestApp.Run(1);
        TestClient.Settle();
        Hand.Draw("full-screen");
        client.AssertNothingFailed();
    }
}
