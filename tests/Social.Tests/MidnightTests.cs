using TravelFunGame;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The player's own date changes while he looks.</summary>
public sealed class MidnightTests : IDisposable
{
    readonly TestClient client = new(start: new DateTimeOffset(ServerOptions.Wednesday.Date.AddDays(1), TimeZoneInfo.Local.GetUtcOffset(ServerOptions.Wednesday)).AddMinutes(-1), isLively: true);

    public void Dispose() => client.Dispose();

    [Fact]
    public void What_was_said_today_was_said_yesterday_also_in_a_list_that_stays_open()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        client.Server.Advance(TimeSpan.FromSeconds(6));
        TestApp.Until(static () => ChatMsgManager.Inst.GetSocialMessageList(true).Count > 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.Tap(UIDataMgr.UISocial, "tabMessages");
        // The date is looked at every ten seconds.
        TestApp.Run(11);
        Assert.Matches("^[0-9]{2}:[0-9]{2}$", Hand.Text(UIDataMgr.UISocial, "m_system/m_time"));
        client.Server.Advance(TimeSpan.FromMinutes(1));
        TestApp.Run(11);
        Assert.Equal(LocalizationManager.GetLocalizationData("yesterday"), Hand.Text(UIDataMgr.UISocial, "m_system/m_time"));
    }

    [Fact]
    public void Letters_and_what_was_written_to_the_house_are_from_yesterday_then_too()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
        Hand.Tap(UIDataMgr.UIMail, "item");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFeedBack);
        Hand.Type(UIDataMgr.UIFeedBack, "SendMsg", "Good night!");
        Hand.Tap(UIDataMgr.UIFeedBack, "SendBtn");
        (UIData Window, string Text)[] days = [(UIDataMgr.UIMail, "startTime"), (UIDataMgr.UIMailDetail, "sent"), (UIDataMgr.UIFeedBack, "day/text")];
        TestApp.Until(() => Array.TrueForAll(days, static day => Hand.Text(day.Window, day.Text) == LocalizationManager.GetLocalizationData("today")));
        TestApp.Run(11);
        client.Server.Advance(TimeSpan.FromMinutes(1));
        TestApp.Run(11);
        Assert.All(days, static day => Assert.Equal(LocalizationManager.GetLocalizationData("yesterday"), Hand.Text(day.Window, day.Text)));
    }

    [Fact]
    public void Likes_and_raids_are_from_yesterday_then_too()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILike);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMessage);
        TestClient.Settle();
        var now = TimeHelper.ServerMilliseconds;
        EventManager.Inst.LikeListUpdate.Invoke([new() { playerShowInfo = PlayerData.Inst.m_playershowInfo!, Timestamp = now }]);
        var raids = new BombAndMascotListResponse();
        raids.bombAndMascotInfoes.Add(new BombAndMascotInfo { msgId = "raid", timeStamp = now });
        EventManager.Invoke(MessageTypeV2.BombAndMascotListCmd, raids);
        Assert.StartsWith(LocalizationManager.GetLocalizationData("today"), Hand.Text(UIDataMgr.UILike, "txtDate"));
        Assert.Matches("^[0-9]{2}:[0-9]{2}$", Hand.Text(UIDataMgr.UITravelMessage, "text_time"));
        TestApp.Run(11);
        client.Server.Advance(TimeSpan.FromMinutes(1));
        TestApp.Run(11);
        Assert.Equal(LocalizationManager.GetLocalizationData("yesterday"), Hand.Text(UIDataMgr.UILike, "txtDate"));
        Assert.Matches("^[0-9]{2}/[0-9]{2}$", Hand.Text(UIDataMgr.UITravelMessage, "text_time"));
    }
}
