using ChatRoom;
using Vorna.Engine;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>The owner brings out the room's watches, and a visitor sees them run.</summary>
public sealed class RoomTimerWindowTests() : EveningInRoom(areSeated: false)
{
    const int Chosen = 125;

    static CountdownTimer? Widget => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentInChildren<CountdownTimer>();

    static string Time => Hand.Text(UIDataMgr.UIChatRoom, "bg/text_timer");

    [Fact]
    public void The_countdown_takes_as_long_as_he_says_and_begins_with_a_minute_the_next_time()
    {
        BringOut();
        Assert.Equal("01:00.000", Time);
        Hand.Tap(UIDataMgr.UIChatRoom, "bg/controller/btn_setting");
        Hand.See(UIDataMgr.UICounterTime, "btn_confirm");
        var wheels = UIManager.Inst.GetUI(UIDataMgr.UICounterTime)!.Node.GetComponentsInChildren<TimeWheel>().ToArray();
        wheels[0].TurnTo(Chosen / 60);
        wheels[1].TurnTo(Chosen % 60);
        TestApp.Until(() => wheels[0].Value == Chosen / 60 && wheels[1].Value == Chosen % 60);
        Hand.Tap(UIDataMgr.UICounterTime, "btn_confirm");
        TestApp.Until(static () => Time == "02:05.000");
        Hand.Tap(UIDataMgr.UIChatRoom, "bg/controller/btn_start");
        Assert.Equal(Chosen * 1000, Wait(() => ben.Next<NotifyStartTimer>(Pck.RoomNotifyTimerStart)).M.Duration);
        Hand.See(UIDataMgr.UIChatRoom, "bg/controller/btn_stop");
        Assert.StartsWith("02:0", Time);
        client.Server.Advance(TimeSpan.FromSeconds(Chosen));
        TestApp.Until(static () => Time == "02:05.000");

        Pointer.Tap(Widget!.Node.Find("btn_click")!);
        TestApp.Run(0.5);
        Pointer.Tap(Widget!.Node.Find("btn_close")!);
        TestApp.Until(static () => Widget == null);
        BringOut();
        Assert.Equal("01:00.000", Time);
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_is_left_over_can_be_put_away_in_the_settings()
    {
        var banners = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.FindBelow("banners")!;
        var usual = banners.AnchoredPosition;
        BringOut();
        Hand.Draw("watch");
        Assert.True(banners.AnchoredPosition.Y < usual.Y - 100, "gifts pass over the watch");
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnSetting");
        Hand.Tap(UIDataMgr.UICRJoySetup, "btnReset");
        TestApp.Until(static () => TimerAndCounterLogic.Inst.LogicData.CountdownTimerModel.Value == null);
        Assert.Equal(usual, banners.AnchoredPosition);
        client.AssertNothingFailed();
    }

    /// <summary>A red pack comes between two open watches.</summary>
    [Fact]
    public void Everything_that_goes_on_has_room_in_the_bar()
    {
        BringOut();
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btn_meterTimer");
        TestApp.Until(static () => Watches.Length == 2);
        RoomMessageLogic.Inst.RequestChatText("/redpack 800", []);
        TestApp.Until(static () => Bar.GetComponentInChildren<ActivityRedPack>() != null);
        TestApp.Run(0.5);
        Hand.Draw("crowded bar");
        Fits();
        var folded = Watches.Single(static watch => !watch.IsExpanded);
        Pointer.Tap(folded.Node.Find("btn_click")!);
        TestApp.Run(0.5);
        Assert.True(folded.IsExpanded);
        Fits();
        client.AssertNothingFailed();

        static void Fits() => Assert.All(Watches, static watch =>
        {
            var place = watch.Node.Parent!;
            Assert.True(Bar.WorldToLocal(place.LocalToWorld(place.Rect.Max)).X <= Bar.Rect.Max.X + 1);
        });
    }

    [Fact]
    public void A_watch_that_he_has_made_small_is_still_small_when_he_comes_back_from_another_page()
    {
        BringOut();
        Pointer.Tap(Widget!.Node.Find("btn_click")!);
        TestApp.Run(0.5);
        Assert.False(Widget!.IsExpanded);
        ReadAnotherPage();
        Assert.False(Widget!.IsExpanded);
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_click");
        Assert.True(Widget!.IsExpanded);
    }

    static Node Bar => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.FindBelow("activities")!;

    static RoomTimerWidget[] Watches => [.. Bar.GetComponentsInChildren<RoomTimerWidget>()];

    static void BringOut()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btn_countdownTimer");
        Hand.See(UIDataMgr.UIChatRoom, "bg/controller/btn_start");
    }
}
