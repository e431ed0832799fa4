using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>Letters and news of the house, and the help of friends.</summary>
public sealed class MailTests : IDisposable
{
    readonly TestClient client = new(isLively: true);

    public MailTests()
    {
        TestClient.LogIn();
        client.LinkPhone();
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_letter_is_read_and_gives_what_lies_in_it_once()
    {
        var coins = client.CoinsOf(PlayerData.Inst.id);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
        Hand.Tap(UIDataMgr.UIMail, "item");
        TestApp.Until(() => MailLogic.Inst.Mails is [{ isRead: true }]);
        Assert.Equal("Welcome to Vorna!", Hand.Text(UIDataMgr.UIMailDetail, "plate/Title"));
        // The list comes anew while it is open.
        MailLogic.Inst.RequestMailList(true);
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UIMailDetail, "receive_btn");
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        Assert.Equal(coins + 2000, client.CoinsOf(PlayerData.Inst.id));
        Assert.True(MailLogic.Inst.Mails is [{ isGet: true }]);

        MailLogic.Inst.Mails[0].isGet = false;
        MailLogic.Inst.RequestReceiveMail(false, MailLogic.Inst.Mails[0]);
        TestApp.Until(() => MailLogic.Inst.Mails is [{ isGet: true }]);
        Assert.Equal(coins + 2000, client.CoinsOf(PlayerData.Inst.id));
        Hand.Tap(UIDataMgr.UIMailDetail, "delete_btn");
        TestApp.Until(() => MailLogic.Inst.Mails.Count == 0 && !UIManager.Inst.ExistUI(UIDataMgr.UIMailDetail));
        Hand.See(UIDataMgr.UIMail, "noMails");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Coins_from_a_letter_fly_to_no_balance_that_a_page_hides()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        Hand.Tap(UIDataMgr.UISetting, "Mail/button");
        Hand.Tap(UIDataMgr.UIMail, "item");
        Hand.Tap(UIDataMgr.UIMailDetail, "receive_btn");
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        Assert.DoesNotContain(UIManager.Inst.Layer(UIFormType.TopFixed).Children, static piece => piece.Name == "money");
    }

    [Fact]
    public void How_many_letters_there_are_and_whether_a_present_waits_is_said_once_it_is_known()
    {
        const string letters = VornaSwaggerProtocal.MailList;
        client.Server.Play(static (LateAnswers late) => late.Hold(letters));
        client.Open("second");
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISetting, "Mail"));
        Assert.False(Hand.Shows(UIDataMgr.UISetting, "mailTip"));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMail, "Close"));
        Assert.Empty(Hand.Text(UIDataMgr.UIMail, "txtMailCount"));
        client.Server.Play(static (LateAnswers late) => late.Release(letters));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISetting, "mailTip/m_hasReward") && Hand.Text(UIDataMgr.UIMail, "txtMailCount").StartsWith('1'));
    }

    [Fact]
    public void Whoever_opens_his_mail_again_begins_with_the_latest()
    {
        for (var letter = 0; letter < 20; letter++)
            client.Server.Play((Mailbox mailbox) => mailbox.Send(PlayerData.Inst.id, "contest over", letter, []));
        for (var look = 0; look < 2; look++)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
            TestApp.Until(static () => MailLogic.Inst.Mails.Count > 20);
            Hand.See(UIDataMgr.UIMail, "item");
            var list = UIManager.Inst.GetUI(UIDataMgr.UIMail)!.Node.GetComponentInChildren<List>()!;
            Assert.Equal(0, list.Node.GetComponentsInChildren<ListItem>().Min(static row => row.Index));
            list.MoveTo(list.Count - 1);
            TestApp.Run(1);
            Hand.Tap(UIDataMgr.UIMail, "Close");
        }
    }

    [Fact]
    public void An_open_letter_whose_gifts_have_come_meanwhile_offers_them_no_more()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
        Hand.Tap(UIDataMgr.UIMail, "item");
        Hand.See(UIDataMgr.UIMailDetail, "receive_btn");
        var letter = new EditMailParamModel { mailId = MailLogic.Inst.Mails[0].id };
        client.Server.Play((Mailbox mailbox) => mailbox.Receive(new ApiCall(null!, PlayerData.Inst.id, ""), letter));
        Hand.Tap(UIDataMgr.UIMailDetail, "receive_btn");
        Hand.See(UIDataMgr.UIMailDetail, "delete_btn");
        Assert.False(Hand.Shows(UIDataMgr.UIMailDetail, "receive_btn"));
    }

    /// <summary>The way to throw them all away stands in the place of the one that takes what lies in them.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_takes_all_gifts_just_when_they_have_come_by_themselves_throws_no_letter_away(bool all)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
        if (!all)
            Hand.Tap(UIDataMgr.UIMail, "item");
        var (window, take, away) = all ? (UIDataMgr.UIMail, "receiveAll_btn", "deleteAll_btn") : ((UIData)UIDataMgr.UIMailDetail, "receive_btn", "delete_btn");
        Hand.See(window, take);
        var place = Hand.Part(window, take)!;
        var letter = new EditMailParamModel { mailId = MailLogic.Inst.Mails[0].id };
        client.Server.Play((Mailbox mailbox) => mailbox.Receive(new ApiCall(null!, PlayerData.Inst.id, ""), letter));
        FrameContext.Post(static () => MailLogic.Inst.RequestMailList(true));
        TestApp.Until(() => Hand.Shows(window, away));
        TestApp.Run(0.3);
        Pointer.Tap(place.LocalToWorld(place.Rect.Centre));
        TestClient.Settle();
        Assert.Single(MailLogic.Inst.Mails);
        Hand.Tap(window, away);
        TestApp.Until(static () => MailLogic.Inst.Mails.Count == 0);
    }

    [Fact]
    public void The_next_letter_stays_open_when_the_last_one_has_been_thrown_away_on_a_slow_line()
    {
        client.Server.Play((Mailbox mailbox) => mailbox.Send(PlayerData.Inst.id, "first win"));
        MailLogic.Inst.RequestMailList(true);
        TestApp.Until(static () => MailLogic.Inst.Mails.Count == 2);
        var (last, next) = (MailLogic.Inst.Mails[0], MailLogic.Inst.Mails[1]);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMailDetail, last);
        MailLogic.Inst.RequestDeleteMail(false, last);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMailDetail);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMailDetail, next);
        TestApp.Until(static () => MailLogic.Inst.Mails.Count == 1);
        TestClient.Settle();
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMailDetail));
    }

    [Fact]
    public void Whoever_reads_a_long_letter_stays_where_he_is_when_its_gifts_have_come()
    {
        var letter = new GameMailModel { id = 9999, title = "News", content = string.Join('\n', Enumerable.Range(1, 80)) };
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMailDetail, letter);
        Hand.See(UIDataMgr.UIMailDetail, "msgScroll");
        var scroll = Hand.Part(UIDataMgr.UIMailDetail, "msgScroll")!.GetComponent<ScrollView>()!;
        scroll.VerticalPosition = 0.25f;
        EventManager.Invoke(VornaSwaggerProtocal.ReceiveMail, true);
        TestApp.Run(0.1);
        Assert.Equal(0.25, scroll.VerticalPosition, 0.01);
    }

    [Fact]
    public void What_lies_in_a_letter_has_its_name_and_its_picture()
    {
        client.Server.Play((Mailbox mailbox) => mailbox.Send(PlayerData.Inst.id, "contest over", 7,
        [
            new Gift { Kind = GoodsKind.TravelCrystals, Count = 20_000 }, new Gift { Kind = GoodsKind.TravelEnergy, Count = 300 },
            new Gift { Kind = GoodsKind.TravelShields, Count = 2 }, new Gift { Kind = GoodsKind.BingoHelpers, Id = 8, Count = 3 },
        ]));
        MailLogic.Inst.RequestMailList(true);
        TestApp.Until(static () => MailLogic.Inst.Mails.Exists(static mail => mail.attachmentList!.Count == 4));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMailDetail, MailLogic.Inst.Mails.Find(static mail => mail.attachmentList!.Count == 4)!);
        Hand.See(UIDataMgr.UIMailDetail, "receive_btn");
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UIMailDetail)!.Node.GetComponentsInChildren<RewardWidget>()
            .All(static thing => thing.Node.FindBelow("icon")!.GetComponent<Image>()!.Sprite != null));
        Hand.Draw("prizes in a letter");
        Hand.Tap(UIDataMgr.UIMailDetail, "receive_btn");
        Hand.See(UIDataMgr.UIGet, "CloseButton");
        var names = UIManager.Inst.GetUI(UIDataMgr.UIGet)!.Node.GetComponentsInChildren<GetObjectItemWidget>().SelectMany(static card => card.Node.GetComponentsInChildren<Text>()).Select(static text => text.Content);
        Assert.DoesNotContain(LocalizationManager.GetLocalizationData("reward_skin"), names);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_name_of_each_letter_can_be_read_to_its_end()
    {
        const int room = 24;
        var letters = JsonNode.Parse(File.ReadAllText(Path.Combine(new ServerOptions().AssetsFolder, "Mail", "letters.json")), documentOptions: new() { CommentHandling = JsonCommentHandling.Skip })!.AsArray();
        Assert.DoesNotContain(letters.SelectMany(static letter => letter!["title"]!.AsObject()), static title => $"{title.Value}".Replace("{0}", "12").Length > room);
    }

    [Fact]
    public void Whoever_leaves_the_game_open_gets_the_letters_of_the_next_days_too()
    {
        client.Server.Advance(TimeSpan.FromDays(4));
        MailLogic.Inst.RequestMailList(true);
        TestApp.Until(static () => MailLogic.Inst.Mails.Count > 1);
    }

    [Fact]
    public void Whoever_leaves_the_game_open_has_what_lies_in_a_letter_before_it_ends()
    {
        var coins = client.CoinsOf(PlayerData.Inst.id);
        client.Server.Advance(TimeSpan.FromDays(30));
        Assert.True(client.CoinsOf(PlayerData.Inst.id) >= coins + 2000);
        MailLogic.Inst.RequestMailList(true);
        TestApp.Until(static () => MailLogic.Inst.Mails.Exists(static mail => mail is { isGet: true, title: "Welcome to Vorna!" }));
    }

    [Fact]
    public void Whoever_leaves_the_game_open_reads_the_news_of_the_next_days_too()
    {
        client.Server.Advance(TimeSpan.FromSeconds(6));
        TestApp.Until(static () => ChatMsgManager.Inst.GetUnreadMsgById(ChatMsgManager.MakeSessionId(0)) == 1);
        client.Server.Advance(TimeSpan.FromDays(2));
        TestApp.Until(static () => ChatMsgManager.Inst.GetUnreadMsgById(ChatMsgManager.MakeSessionId(0)) > 1);
    }

    [Fact]
    public void Letters_come_on_their_days_one_at_a_time_and_another_to_who_was_away()
    {
        var id = client.Server.Play((Accounts accounts) => accounts.Create("Ben", "", 81, 0).Id);
        Assert.Equal(["welcome"], Arrive(0, away: 0));
        Assert.Equal(["welcome", "day 2"], Arrive(3, away: 0));
        Assert.Equal(["welcome", "day 2"], Arrive(0, away: 0));
        Assert.Equal(["welcome", "day 2", "back after a week"], Arrive(9, away: 9));
        Assert.Equal("day 3", Arrive(1, away: 0)[^1]);
        Assert.Equal(["day 7", "day 14", "summer", "day 30", "day 30"], new[] { 1, 1, 1, 20, 1 }.Select(days => Arrive(days, away: 0)[^1]));

        string[] Arrive(int daysLater, int away)
        {
            client.Server.Advance(TimeSpan.FromDays(daysLater));
            client.Server.Play((Happenings happenings) => happenings.Tell(new Arrived(id, away)));
            return [.. client.Server.Play((Database database) => database.Read($"SELECT letter FROM mail WHERE player = {id} ORDER BY id", static row => row.GetString(0)))];
        }
    }

    [Fact]
    public void News_come_once_and_lead_to_a_page_or_a_room()
    {
        client.Server.Advance(TimeSpan.FromSeconds(6));
        TestApp.Until(() => ChatMsgManager.Inst.GetSocialMessageList(true).Count == 1);
        FollowNewest();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIWebAct));
        client.StayAway(TimeSpan.FromDays(1));
        client.Open("first");
        TestClient.LogIn();
        client.Server.Advance(TimeSpan.FromSeconds(6));
        TestApp.Until(() => ChatMsgManager.Inst.GetUnreadMsgById(ChatMsgManager.MakeSessionId(0)) == 1);
        FollowNewest();
        TestApp.Until(() => ChatRoom.RoomLogic.Inst.LogicData.roomLogined.Value);
        Assert.Equal(100_001, ChatRoom.RoomLogic.Inst.LogicData.roomId);
    }

    [Fact]
    public void Old_news_lead_to_their_page_also_when_the_server_has_another_address_by_now()
    {
        client.Server.Advance(TimeSpan.FromSeconds(6));
        TestApp.Until(static () => ChatMsgManager.Inst.GetSocialMessageList(true).Count == 1);
        DeploymentSettings.Current = DeploymentSettings.Current with { PageUrl = DeploymentSettings.Current.PageUrl.Replace("127.0.0.1", "localhost", StringComparison.Ordinal) };
        FollowNewest();
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UIWebAct)?.Node.GetComponentInChildren<WebView>() is { IsDrawn: true });
    }

    [Fact]
    public void The_way_to_the_news_tells_the_newest_and_its_time()
    {
        client.Server.Advance(TimeSpan.FromSeconds(6));
        TestApp.Until(static () => ChatMsgManager.Inst.GetSocialMessageList(true).Count > 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.Tap(UIDataMgr.UISocial, "tabMessages");
        Assert.NotEmpty(Hand.Text(UIDataMgr.UISocial, "m_system/m_msg"));
        Assert.Matches("^[0-9]{2}:[0-9]{2}$", Hand.Text(UIDataMgr.UISocial, "m_system/m_time"));
        Hand.Draw("messages");
    }

    static void FollowNewest()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISystemNotice);
        Hand.See(UIDataMgr.UISystemNotice, "more");
        var marks = UIManager.Inst.GetUI(UIDataMgr.UISystemNotice)!.Node.All().Where(static node => node is { Name: "more", ActiveInHierarchy: true });
        Pointer.Tap(marks.MinBy(static mark => mark.LocalToWorld(default).Y)!.Parent!);
    }

    [Fact]
    public void Each_of_the_news_leads_somewhere()
    {
        client.StayAway(TimeSpan.FromDays(30));
        client.Open("first");
        TestClient.LogIn();
        client.Server.Advance(TimeSpan.FromSeconds(6));
        var names = client.Server.Play((Database database) => database.Read($"SELECT news FROM told_news WHERE player = {PlayerData.Inst.id}", static row => row.GetString(0)));
        TestApp.Until(() => ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(0), 0, 50).Count == names.Count());
        var pages = new PageFiles(new ServerOptions());
        foreach (var notice in ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(0), 0, 50))
        {
            var content = ((ChatMessageSysRecord)IPrivateMessage.Read(ChatMessageType.SYSTEM, notice.body)!).content!;
            Assert.InRange(content.linkType, 1, 5);
            if (content.linkType == 2)
                Assert.Contains(new Uri(content.link!).AbsolutePath, pages.All);
        }
    }

    [Fact]
    public void Friends_help_each_other_once_a_day()
    {
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All().First(player => (player.Id + client.Server.Play((ServerClock clock) => clock.Today.DayNumber)) % 3 == 1).Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false));
        var help = FriendHelpManager.Inst;
        help.HelpFriend(friend);
        TestApp.Until(() => help.GetButtonState(friend) == FriendHelpManager.ButtonState.None);
        client.Server.Advance(TimeSpan.FromMinutes(3));
        help.RequestData();
        TestApp.Until(() => help.GetButtonState(friend) == FriendHelpManager.ButtonState.Receive);
        help.Receive(friend);
        TestApp.Until(() => help.help_datas.Value?.receiveNum == 1);
        Assert.False(help.CheckHasHelpOrReceive);
        client.Server.Advance(TimeSpan.FromDays(1));
        help.RequestData();
        TestApp.Until(() => help.CheckHasHelpOrReceive);
    }

    [Fact]
    public void Nothing_waits_for_whoever_has_had_all_the_help_of_a_day()
    {
        const int most = 10;
        int[] friends = client.Server.Play((ComputerPlayers computers) => computers.All().Take(most + 2).Select(static player => player.Id).ToArray());
        client.Server.Play((Friendships friendships) => Array.ForEach(friends, friend => friendships.Join(PlayerData.Inst.id, friend)));
        var help = FriendHelpManager.Inst;
        TestApp.Until(() => GameData.Inst.friendList.friendHash.Count >= most + 2);
        help.OneKeyOperation();
        TestApp.Until(() => help.help_datas.Value != null);
        client.Server.Advance(TimeSpan.FromMinutes(3));
        help.OneKeyOperation();
        TestApp.Until(() => help.help_datas.Value!.receiveNum == most);
        Assert.False(help.CheckHasHelpOrReceive);
    }
}
