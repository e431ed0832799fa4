using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

/// <summary>Friends grow close by what they do, and less close when they are quiet.</summary>
public sealed class RelationTests : IDisposable
{
    readonly TestClient client = new();
    readonly int friend;

    public RelationTests()
    {
        friend = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        TestClient.LogIn();
        client.LinkPhone();
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false) && RelationLogic.Inst.LogicData.Config != null && RoomNet.Inst.Authed);
    }

    public void Dispose() => client.Dispose();

    GameHall.PlayerShowInfo Friend => GameData.Inst.GetGameFriendById(friend)!;

    void Give(int gift, int count) => Give(Friend, gift, count);

    static void Give(GameHall.PlayerShowInfo friend, int gift, int count)
    {
        var manager = PrivateChatGiftManager.Inst;
        manager.GetPrivatePropList();
        TestApp.Until(() => manager.Find(gift) != null);
        manager.SelectProp(manager.Find(gift)!);
        manager.SetGiftNum(count);
        ChatMsgManager.WriteTo(GameData.Inst.ConvertHallPlayerToMessagePlayer(friend), manager.SendGift);
    }

    [Fact]
    public void Gifts_lift_a_friendship_and_quiet_weeks_lower_it()
    {
        const int unicorn = 80007;
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Coins(500_000)));
        HallNet.Inst.SendFriendList(false);
        TestApp.Until(() => !RelationLogic.Inst.LogicData.LoginFirstFriendResNoReceive);
        TestApp.Until(() => PlayerData.Inst.gold > 400_000);
        Give(unicorn, 199);
        TestApp.Until(() => Friend.intimacyLevel == 2);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendRelation, Friend);
        Hand.See(UIDataMgr.UIFriendRelation, "txtDecRule");
        Assert.Contains("/ 600", Hand.Text(UIDataMgr.UIFriendRelation, "progress/text"));
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIFriendRelation)!.Node.GetComponentsInChildren<RelationPrivilegeItem>().Last().Node);
        Hand.See(UIDataMgr.UIRelationPrivilege, "Panel");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRelationPrivilege);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIFriendRelation);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRelationLvChange, new RelationLvChangeData(RelationChangeEnum.Up, Friend, 400, 2, false, null));
        Hand.See(UIDataMgr.UIRelationLvChange, "rewardNode");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRelationLvChange);

        client.StayAway(TimeSpan.FromDays(8));
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false) && Friend.intimacyLevel == 1);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Who_was_away_when_a_friendship_grew_finds_its_medal_too()
    {
        var away = client.Server.Play((Accounts accounts) => accounts.Create("Ben", "", 81, 0).Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, away));
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Coins(500_000)));
        HallNet.Inst.SendFriendList(false);
        TestApp.Until(() => GameData.Inst.IsFriend(away, false) && PlayerData.Inst.gold > 400_000);
        Give(GameData.Inst.GetGameFriendById(away)!, 80007, 199);
        TestApp.Until(() => GameData.Inst.GetGameFriendById(away)!.intimacyLevel == 2);
        var news = client.Server.Play((Closeness closeness) => closeness.NewsFor(away).ToArray());
        Assert.NotEmpty(Assert.Single(news).displayMedalIds);
    }

    [Fact]
    public void Whoever_leaves_the_game_open_reads_which_friendship_is_about_to_suffer_and_a_word_saves_it()
    {
        ServerTime.Follow(client);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Coins(500_000)));
        HallNet.Inst.SendFriendList(false);
        TestApp.Until(() => PlayerData.Inst.gold > 400_000);
        Give(80007, 199);
        TestApp.Until(() => Friend.intimacyLevel == 2);
        // The day is looked at every ten seconds.
        TestApp.Run(11);
        client.Server.Advance(TimeSpan.FromDays(5));
        TestApp.Run(11);
        TestApp.Until(() => ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(friend), 0, 50).Exists(static line => line.type == $"{(int)ChatMessageType.RELATION_WILL_DOWN_GRADE}"));

        // A word is enough, and both pages know it.
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(Friend));
        Hand.See(UIDataMgr.UIPrivateChatSession, "relationInfo/goWillDownGrade");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendRelation, Friend);
        Hand.See(UIDataMgr.UIFriendRelation, "goWillDownGradeTips");
        ChatMsgManager.Inst.DealSendMsg(ChatMessageType.TEXT, new MessageContent_Text { msg = "Hello" });
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIPrivateChatSession, "relationInfo/goWillDownGrade") && !Hand.Shows(UIDataMgr.UIFriendRelation, "goWillDownGradeTips"));
    }

    [Fact]
    public void The_first_level_of_a_friendship_stands_in_the_open_list_at_once()
    {
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Coins(500_000)));
        HallNet.Inst.SendFriendList(false);
        TestApp.Until(() => !RelationLogic.Inst.LogicData.LoginFirstFriendResNoReceive && PlayerData.Inst.gold > 400_000);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.See(UIDataMgr.UISocial, "friendItem");
        Assert.False(Hand.Shows(UIDataMgr.UISocial, "friendItem/relationInfo"));
        Give(80007, 199);
        Hand.See(UIDataMgr.UISocial, "friendItem/relationInfo");
    }

    [Fact]
    public void A_game_together_brings_a_friend_closer_on_his_open_page_too()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPagePopUp, new BasicPlayerInfoData { PlayerId = friend, PlayerInfo = Friend });
        TestApp.Until(static () => Closeness.Length > 0);
        var before = Closeness;
        var table = new TableRequest(ChessGame.RoomType.Normal, TableMode.Public, 100, [new(PlayerData.Inst.id, "", "", 1, false), new(friend, "", "", 1, true)]);
        client.Server.Play((Happenings happenings) => happenings.Tell(new GameEnded(PlayerData.Inst.id, table, 2, false, 0)));
        TestApp.Until(() => Closeness != before);
    }

    static string Closeness => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "playerRelationInfoModule/relation");

    [Fact]
    public void What_two_friends_can_do_each_day_begins_anew_while_they_look_at_it()
    {
        ServerTime.Follow(client);
        var table = new TableRequest(ChessGame.RoomType.Normal, TableMode.Public, 100, [new(PlayerData.Inst.id, "", "", 1, false), new(friend, "", "", 1, true)]);
        for (var game = 0; game < 5; game++)
            client.Server.Play((Happenings happenings) => happenings.Tell(new GameEnded(PlayerData.Inst.id, table, 2, false, 0)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendRelation, Friend);
        TestApp.Until(static () => Tasks().Contains("5 / 5"));
        TestApp.Run(11);
        client.Server.Advance(TimeSpan.FromDays(1));
        TestApp.Run(11);
        TestApp.Until(static () => Tasks().Contains("0 / 5"));

    }

    [Fact]
    public void Gifts_bring_friends_closer_also_when_they_have_given_many_and_their_page_says_so()
    {
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Coins(2_000_000)));
        HallNet.Inst.SendFriendList(false);
        TestApp.Until(() => PlayerData.Inst.gold > 1_900_000);
        Give(80007, 199);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendRelation, Friend);
        TestApp.Until(static () => Tasks() is ["398 / 500", _, _]);
        Give(80007, 199);
        TestApp.Until(static () => Tasks() is ["796 / ∞", _, _]);
    }

    static string[] Tasks() => [.. UIManager.Inst.GetUI(UIDataMgr.UIFriendRelation)!.Node.GetComponentsInChildren<RelationMissionItem>()
        .Select(static task => task.Node.FindBelow("txtProgress")!.GetComponent<Text>()!.Content)];

    [Fact]
    public void Three_friendships_that_fall_are_told_at_once()
    {
        var logic = RelationLogic.Inst;
        logic.LogicData.LoginFirstFriendResNoReceive = false;
        var friends = client.Server.Play((ComputerPlayers computers) => computers.All().Take(3).Select(player => player.Id).ToArray());
        foreach (var other in friends)
            client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, other));
        TestApp.Until(() => friends.All(other => GameData.Inst.IsFriend(other, false)));
        logic.CheckRelationLvChangePop([.. friends.Select(other => new Common.IntimacyUpdateLevel { Type = 2, friendId = other, Level = 1 })], false);
        Assert.Equal(1, UIManager.Inst.GetPopSequenceCount(waiting => waiting.arg is RelationLvChangeData) + (UIManager.Inst.ExistUI(UIDataMgr.UIRelationLvChange) ? 1 : 0));
        Assert.Equal(1, GameData.Inst.GetGameFriendById(friends[0])!.intimacyLevel);
    }

    /// <summary>After a broken line in the middle of a game the friends are asked for only when it is over.</summary>
    [Fact]
    public void Of_two_levels_that_came_before_the_list_of_friends_the_last_one_counts()
    {
        var logic = RelationLogic.Inst;
        logic.LoginInit();
        foreach (var level in (int[])[1, 2])
            logic.CheckRelationLvChangePop([new Common.IntimacyUpdateLevel { Type = 1, friendId = friend, Level = level }], false);
        logic.OnFriends(new GameHall.FriendListResponse());
        Assert.Equal(2, Friend.intimacyLevel);
    }

    [Fact]
    public void Who_is_nearly_closer_is_named_in_a_quiet_moment_and_a_tap_leads_to_him()
    {
        var window = UIDataMgr.UIRemindRelationWillChangeSingle;
        RelationLogic.Inst.LogicData.LoginFirstFriendResNoReceive = false;
        var other = client.Server.Play((ComputerPlayers computers) => computers.All()[1].Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, other));
        TestApp.Until(() => Friend != null && GameData.Inst.IsFriend(other, false));
        foreach (var near in new[] { Friend, GameData.Inst.GetGameFriendById(other)! })
        {
            near.intimacyLevelWarn = 1;
            RelationLogic.Inst.BatchInsetGradeWarnMessage([near], false);
        }
        Hand.See(window, "txtContent");
        Hand.Tap(window, "btnConfirm");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIPrivateChatSession) && !UIManager.Inst.ExistUI(window));
        Assert.False(UIManager.Inst.HasOpenedPopup);
        // It takes no tap that was meant for the hall.
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        TestApp.Until(() => UIManager.Inst.ExistUI(window));
        Assert.True(Surprise.IsAt(UIManager.Inst.GetUI(window)!.Node));
        Hand.See(window, "txtContent");
    }

    /// <summary>Each is nearly closer for a reason of its own, so that each has a notice.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Of_several_who_are_nearly_closer_three_are_named_one_after_the_other(bool isLastUnderPage)
    {
        var window = UIDataMgr.UIRemindRelationWillChangeSingle;
        RelationLogic.Inst.LogicData.LoginFirstFriendResNoReceive = false;
        var near = client.Server.Play((ComputerPlayers computers) => computers.All().Take(5).Select(static player => player.Id).ToArray());
        foreach (var other in near)
            client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, other));
        TestApp.Until(() => near.All(static other => GameData.Inst.IsFriend(other, false)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        foreach (var card in near.Select(GameData.Inst.GetGameFriendById))
        {
            card!.intimacyLevelWarn = 1;
            RelationLogic.Inst.BatchInsetGradeWarnMessage([card], false);
        }
        UIManager.Inst.CloseUIForms(UIDataMgr.UISetting);
        foreach (var card in near.Take(3).Select(GameData.Inst.GetGameFriendById))
        {
            TestApp.Until(() => Hand.Text(window, "txtName") == Text.Literal(KestroHelper.OptimizeName(card!.nikeName ?? "", 10, true)));
            if (!isLastUnderPage || card != GameData.Inst.GetGameFriendById(near[2]))
                Hand.Tap(window, "btnCancel");
        }
        if (isLastUnderPage)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
            TestApp.Run(1);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        }
        TestApp.Run(3);
        Assert.False(UIManager.Inst.ExistUI(window));
    }

    [Fact]
    public void Who_ends_a_friendship_says_nothing_also_when_the_player_had_ended_it_once()
    {
        var card = Friend;
        HallNet.Inst.DelFriendRequest(friend, card);
        TestApp.Until(() => IsToldSomething && !GameData.Inst.IsFriend(friend, false));
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => !IsToldSomething && GameData.Inst.IsFriend(friend, false));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendRelation, Friend);
        Hand.See(UIDataMgr.UIFriendRelation, "goMission");
        client.Server.Play((OnlinePlayers online) => online.Send(PlayerData.Inst.id, new GameHall.DelFriendResponse { Player = card }));
        TestApp.Until(() => !GameData.Inst.IsFriend(friend, false));
        TestClient.Settle();
        Assert.False(IsToldSomething);
        Assert.False(Hand.Shows(UIDataMgr.UIFriendRelation, "goMission"));
    }

    static bool IsToldSomething => Scene.FindComponent<Toast>() is { Node.ActiveInHierarchy: true };
}
