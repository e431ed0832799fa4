using System.Numerics;
using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using Friend = Vorna.LocalServer.Tests.RoomClient;
using Task = System.Threading.Tasks.Task;

namespace Vorna.Tests;

/// <summary>The friends' page finds friends by name and by number.</summary>
public sealed class FriendSearchTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static int Found => UIManager.Inst.GetUI(UIDataMgr.UISocial)!.Node.All().Count(node => node.ActiveInHierarchy && node.GetComponent<ChatRoom.FoundFriend>() != null);

    [Fact]
    public void A_name_or_a_number_finds_a_friend_and_the_way_back_shows_all_again()
    {
        TestClient.LogIn();
        var friends = client.Server.Play((ComputerPlayers computers) => computers.All().Take(3).Select(player => player.Id).ToArray());
        foreach (var friend in friends)
            client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => friends.All(friend => GameData.Inst.IsFriend(friend, false)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.See(UIDataMgr.UISocial, "friendItem");
        var wanted = GameData.Inst.GetGameFriendById(friends[1])!;

        Hand.Tap(UIDataMgr.UISocial, "btnSearch");
        Keys.Type(wanted.nikeName!.ToUpperInvariant());
        TestApp.Until(() => Found == 1);
        Hand.See(UIDataMgr.UISocial, "Item");
        Assert.Contains("<color=", Hand.Text(UIDataMgr.UISocial, "Item/line/first/who/name"));
        Hand.Type(UIDataMgr.UISocial, "inputField", "xyz");
        Hand.See(UIDataMgr.UISocial, "Empty");

        Hand.Tap(UIDataMgr.UISocial, "btn_close");
        Hand.See(UIDataMgr.UISocial, "friendItem");
        Hand.Tap(UIDataMgr.UISocial, "btnSearch");
        Keys.Type($"{wanted.prettyId}");
        TestApp.Until(() => Found == 1);
        Hand.Tap(UIDataMgr.UISocial, "btn_close");
        Hand.Tap(UIDataMgr.UISocial, "btnSearch");
        Keys.Type(string.Concat($"{wanted.prettyId}".Select(static digit => (char)(digit - '0' + '٠'))));
        TestApp.Until(() => Found == 1);
        Assert.Contains($">{wanted.prettyId}<", Hand.Text(UIDataMgr.UISocial, "Item/line/second/note"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_asks_for_friendship_hears_him_again_whom_he_had_blocked_but_not_whom_he_has_only_muted()
    {
        TestClient.LogIn();
        var others = client.Server.Play((ComputerPlayers computers) => computers.All().Take(2).Select(static player => player.Id).ToArray());
        GameData.Inst.Block(others[0]);
        GameData.Inst.ChangeAndSaveMutes(true, others[1]);
        TestClient.Settle();
        foreach (var other in others)
            HallNet.Inst.SendAddFriendMsgRequestByIdx(other);
        TestApp.Until(() => others.All(other => GameData.Inst.IsFriend(other, false)));
        TestClient.Settle();
        Assert.Equal((false, true), (GameData.Inst.IsInMuteList(others[0]), GameData.Inst.IsInMuteList(others[1])));
        Assert.False(client.Server.Play((Blocks blocks) => blocks.Has(PlayerData.Inst.id, others[0])));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_clicks_twice_for_the_search_can_type_at_once()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.See(UIDataMgr.UISocial, "btnSearch");
        var search = UIManager.Inst.GetUI(UIDataMgr.UISocial)!.Node.All().First(static node => node.Name == "btnSearch");
        Pointer.Tap(search);
        Pointer.Tap(search);
        Keys.Type("Ann");
        Assert.Equal("Ann", UIManager.Inst.GetUI(UIDataMgr.UISocial)!.Node.GetComponentsInChildren<InputField>().First().Content);
    }

    [Fact]
    public void Whoever_comes_back_from_the_page_of_a_friend_that_he_has_found_still_sees_him_found()
    {
        TestClient.LogIn();
        var friends = client.Server.Play((ComputerPlayers computers) => computers.All().Take(3).ToArray());
        foreach (var friend in friends)
            client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend.Id));
        TestApp.Until(() => friends.All(static friend => GameData.Inst.IsFriend(friend.Id, false)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.Tap(UIDataMgr.UISocial, "btnSearch");
        Keys.Type(friends[1].Name);
        TestApp.Until(static () => Found == 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5);
        Assert.Equal(1, Found);
        Assert.StartsWith("ID ", Hand.Text(UIDataMgr.UISocial, "Item/line/second/note"));

        var tabs = UIManager.Inst.GetUI(UIDataMgr.UISocial)!.Node.GetComponentsInChildren<UIToggleController>().First(static tabs => tabs.Node.Name == "tabs");
        tabs.ChangeTog(1);
        tabs.ChangeTog(0);
        Hand.See(UIDataMgr.UISocial, "friendItem");
        Assert.False(Hand.Shows(UIDataMgr.UISocial, "searchObject"));
    }

    [Fact]
    public void Whoever_ends_a_friendship_on_the_page_of_a_friend_that_he_has_found_finds_him_no_more()
    {
        TestClient.LogIn();
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All()[0]);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend.Id));
        TestApp.Until(() => GameData.Inst.IsFriend(friend.Id, false));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.Tap(UIDataMgr.UISocial, "btnSearch");
        Keys.Type(friend.Name);
        TestApp.Until(static () => Found == 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, new BasicPlayerInfoData { PlayerId = friend.Id });
        TestClient.Settle();
        HallNet.Inst.DelFriendRequest(friend.Id, GameData.Inst.GetGameFriendById(friend.Id)!);
        TestApp.Until(() => !GameData.Inst.IsFriend(friend.Id, false));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIPlayerInfoPage);
        TestClient.Settle();
        Assert.Equal(0, Found);
    }

    /// <summary>Those above him become friends, or have found another.</summary>
    [Fact]
    public void A_tap_on_somebody_with_whom_he_has_played_means_nobody_who_has_just_come_to_that_place()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        var tabs = UIManager.Inst.GetUI(UIDataMgr.UISocial)!.Node.GetComponentsInChildren<UIToggleController>().First(static tabs => tabs.Node.Name == "tabs");
        tabs.ChangeTog(2);
        TestClient.Settle();
        GameData.Inst.m_recentList.AddRange([new() { Idx = 5, nikeName = "Anna" }, new() { Idx = 6, nikeName = "Ben" }]);
        EventManager.Inst.OnRecent.Invoke();
        TestApp.Run(1);
        var row = Scene.FindComponent<RecentItem>()!.Node;
        Assert.False(Surprise.IsAt(row));
        FrameContext.Post(static () =>
        {
            GameData.Inst.m_recentList.RemoveAt(0);
            EventManager.Inst.OnRecent.Invoke();
        });
        TestApp.Run(0.1);
        Assert.True(Surprise.IsAt(row));
    }

    [Fact]
    public void Whoever_invites_a_friend_just_when_he_sits_down_at_a_table_doesnt_go_there_to_look_on()
    {
        TestClient.LogIn();
        var row = Templates.Create("Blueprints/UI/Plaza/Social/Friend", UIManager.UIRoot)!.GetComponent<SocialItem>()!;
        var friend = new PlayerShowInfo { Idx = 5, nikeName = "Ben" };
        row.SetFriendBasicInfo(friend, true, true);
        Assert.True(friend.IsInvite());
        FrameContext.Post(() => row.SetFriendBasicInfo(new PlayerShowInfo { Idx = 5, nikeName = "Ben", placeId = (int)GameID.LUDO }, true, true));
        var watch = row.Node.FindBelow("m_spectate")!;
        TestApp.Until(() => watch.ActiveInHierarchy, TestApp.Standstill);
        Assert.True(Surprise.IsAt(watch));
    }

    [Fact]
    public void An_emoji_finds_the_name_in_which_it_is_written_in_fewer_letters()
    {
        TestClient.LogIn();
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.Tap(UIDataMgr.UISocial, "btnSearch");
        TestClient.Settle();
        GameData.Inst.GetGameFriendById(friend)!.nikeName = "Ana \u2764";
        Keys.Type("\u2764\uFE0F");
        TestApp.Until(() => Found == 1);
        Assert.Equal("Ana <color=#EC991B>\u2764</color>", Hand.Text(UIDataMgr.UISocial, "Item/line/first/who/name"));
        client.AssertNothingFailed();
    }

    static void AskByNumber(int number)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null));
        Hand.Type(UIDataMgr.UIAddFriend, "InputField", $"{number}");
        Hand.Tap(UIDataMgr.UIAddFriend, "Panel/Button");
        TestClient.Settle();
    }

    [Fact]
    public void Whoever_taps_once_more_on_what_has_opened_the_box_can_write_there_all_the_same()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null));
        TestClient.Settle();
        Pointer.Tap(new Vector2(0, 800));
        Keys.Type("1234");
        Assert.Equal("1234", NumberToAsk);
    }

    [Fact]
    public void Whoever_presses_Enter_in_the_middle_of_the_number_types_on()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null));
        TestClient.Settle();
        Keys.Type("123");
        Keys.Press("Return");
        Keys.Type("4");
        Assert.Equal("1234", NumberToAsk);
    }

    static string NumberToAsk => Hand.Part(UIDataMgr.UIAddFriend, "InputField")!.GetComponent<InputField>()!.Content;

    [Fact]
    public void A_number_that_nobody_has_is_put_right_at_once()
    {
        TestClient.LogIn();
        using var ben = OpenBen();
        AskByNumber(ben.Id * 10 + 7);
        Keys.Press("Backspace");
        Assert.Equal($"{ben.Id}", NumberToAsk);
        Hand.Tap(UIDataMgr.UIAddFriend, "Panel/Button");
        TestApp.Until(() => GameData.Inst.IsAsked(ben.Id));
    }

    [Fact]
    public void The_number_of_somebody_who_has_asked_too_makes_room_for_the_next_one()
    {
        TestClient.LogIn();
        using var ben = OpenBen();
        client.Server.Play((Friendships friendships) => friendships.Ask(ben.Id, PlayerData.Inst.id));
        AskByNumber(ben.Id);
        Assert.True(GameData.Inst.IsFriend(ben.Id, false));
        Assert.Empty(NumberToAsk);
    }

    [Fact]
    public void Whoever_writes_the_next_number_before_the_answer_about_the_last_one_keeps_it()
    {
        TestClient.LogIn();
        using var ben = OpenBen();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null));
        Hand.Type(UIDataMgr.UIAddFriend, "InputField", $"{ben.Id}");
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Hall)));
        Keys.Press("Return");
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        Pointer.Tap(Hand.Part(UIDataMgr.UIAddFriend, "InputField")!);
        Keys.Press(new KeyPress("A", Control: true));
        Keys.Type("4711");
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Hall)));
        TestApp.Until(() => GameData.Inst.IsAsked(ben.Id));
        TestClient.Settle();
        Assert.Equal("4711", NumberToAsk);
        Assert.True(Hand.Part(UIDataMgr.UIAddFriend, "Panel/Button")!.GetComponent<Button>()!.Interactable);
    }

    Friend OpenBen() => Task.Run(() => Friend.Open(client.Server, "device of Ben")).GetAwaiter().GetResult();

    [Fact]
    public void A_request_for_friendship_goes_again_when_its_line_has_broken()
    {
        TestClient.LogIn();
        using var ben = OpenBen();
        HallNet.Inst.SendAddFriendMsgRequestByIdx(ben.Id);
        HallNet.Inst.StartReconnect();
        TestApp.Until(() => GameData.Inst.IsAsked(ben.Id));
    }

    [Fact]
    public void Whoever_has_become_a_friend_at_once_is_not_asked_again_on_the_next_line()
    {
        TestClient.LogIn();
        using var ben = OpenBen();
        var me = PlayerData.Inst.id;
        client.Server.Play((Friendships friendships) => friendships.Ask(ben.Id, me));
        HallNet.Inst.SendAddFriendMsgRequestByIdx(ben.Id);
        TestClient.Settle();
        Assert.True(client.Server.Play((Friendships friendships) => friendships.Part(me, ben.Id)));
        HallNet.Inst.StartReconnect();
        TestClient.Settle();
        TestApp.Until(HallNet.Inst.IsOpen);
        TestClient.Settle();
        Assert.False(client.Server.Play((Friendships friendships) => friendships.HasAsked(me, ben.Id)));
    }

    [Fact]
    public void Whoever_was_refused_can_ask_again()
    {
        TestClient.LogIn();
        using var ben = OpenBen();
        HallNet.Inst.SendAddFriendMsgRequestByIdx(ben.Id);
        TestApp.Until(() => GameData.Inst.IsAsked(ben.Id));
        ben.Hall.Send(new RejectFriendRequest { Idx = PlayerData.Inst.id });
        TestApp.Until(() => !GameData.Inst.IsAsked(ben.Id));

        // The second time his line is broken when he is refused.
        HallNet.Inst.SendAddFriendMsgRequestByIdx(ben.Id);
        TestApp.Until(() => GameData.Inst.IsAsked(ben.Id));
        Intel.Refresh(NetworkReachability.None);
        TestApp.Run(0.2);
        ben.Hall.Send(new RejectFriendRequest { Idx = PlayerData.Inst.id });
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(() => HallNet.Inst.IsOpen() && !GameData.Inst.IsAsked(ben.Id));
    }

    [Fact]
    public void Whether_a_friend_needs_help_is_said_once_it_is_known()
    {
        const string Help = VornaSwagger.VornaSwaggerProtocal.AccountGameHelpSkinchest;
        client.Server.Play(static (LateAnswers late) => late.Hold(Help));
        TestClient.LogIn();
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All().First().Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISocial, "friendItem"));
        Assert.False(IsOffered());
        client.Server.Play(static (LateAnswers late) => late.Release(Help));
        TestApp.Until(IsOffered);

        static bool IsOffered() => Array.Exists(["btn_help", "btn_receive", "btn_one_key_operation"], static button => Hand.Shows(UIDataMgr.UISocial, button));
    }

    [Fact]
    public void The_longest_name_of_a_room_keeps_clear_of_the_buttons_beside_a_friend()
    {
        TestClient.LogIn();
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All().First().Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.See(UIDataMgr.UISocial, "friendItem");
        var row = Hand.Part(UIDataMgr.UISocial, "friendItem")!;

        GameDataExtend.dictUserCurrentRoomDatas[friend] = new() { UserId = friend, RoomName = new string('m', 30) };
        row.GetComponent<SocialItem>()!.Refresh();
        TestApp.Run(0.1f);

        var name = row.FindBelow("note")!.GetComponent<Text>()!;
        Assert.StartsWith("mmm", name.Content);
        Assert.True(name.Node.WorldCorners()[0].X + KestroHelper.GetTextWidth(name, name.Content) < row.FindBelow("m_friendBtn")!.WorldCorners()[0].X);

        // With any news of a friend the rooms are asked for again, and the name stays until the answer.
        EventManager.Inst.OnFriend.Invoke();
        Assert.StartsWith("mmm", name.Content);
    }

    [Fact]
    public void Friends_of_the_network_have_no_help_with_chests_above_them_and_an_invitation_to_copy_below()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.See(UIDataMgr.UISocial, "OneKeyOperation");
        Pointer.Tap(Hand.Part(UIDataMgr.UISocial, "kinds")!.Children[1]);
        Hand.Tap(UIDataMgr.UISocial, "FaceBookFriends/bottom/invite");
        Assert.Contains($"{PlayerData.Inst.m_prettyID}", Clipboard.Text);
        Assert.False(Hand.Shows(UIDataMgr.UISocial, "OneKeyOperation"));

        Hand.Tap(UIDataMgr.UISocial, "btnSearch");
        Hand.Tap(UIDataMgr.UISocial, "btn_close");
        Assert.False(Hand.Shows(UIDataMgr.UISocial, "OneKeyOperation"));
        Pointer.Tap(Hand.Part(UIDataMgr.UISocial, "kinds")!.Children[0]);
        Hand.See(UIDataMgr.UISocial, "OneKeyOperation");
    }

    [Fact]
    public void Who_was_asked_after_a_game_stays_asked_when_there_is_news_of_a_friend()
    {
        TestClient.LogIn();
        var (friend, other) = client.Server.Play((ComputerPlayers computers) => (computers.All()[0].Id, computers.All()[1].Id));
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.See(UIDataMgr.UISocial, "friendItem");
        UIManager.Inst.GetUI(UIDataMgr.UISocial)!.Node.GetComponentsInChildren<UIToggleController>().First(static tabs => tabs.Node.Name == "tabs").ChangeTog(2);
        TestClient.Settle();
        GameData.Inst.m_recentList.Add(new PlayerShowInfo { Idx = other, nikeName = "Ben" });
        EventManager.Inst.OnRecent.Invoke();
        Hand.Tap(UIDataMgr.UISocial, "m_add");
        Hand.See(UIDataMgr.UISocial, "asked");
        GameData.Inst.UpdateFriend(GameData.Inst.GetGameFriendById(friend)!);
        TestApp.Run(0.1);
        Assert.True(Hand.Shows(UIDataMgr.UISocial, "asked"));
    }

    [Fact]
    public void Whoever_is_no_friend_is_found_everywhere_by_the_same_name_and_can_be_asked()
    {
        TestClient.LogIn();
        var names = client.Server.Play((ComputerPlayers computers) => computers.All().Take(2).ToArray());
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, names[0].Id));
        TestApp.Until(() => GameData.Inst.IsFriend(names[0].Id, false));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.Tap(UIDataMgr.UISocial, "btnSearch");
        Keys.Type(names[1].Name);
        Hand.Tap(UIDataMgr.UISocial, "Empty/btn");
        Hand.Tap(UIDataMgr.UIChatSearch, "btnAdd");
        Hand.See(UIDataMgr.UIChatSearch, "asked");
        client.AssertNothingFailed();
    }
}
