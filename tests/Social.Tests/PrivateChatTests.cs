using System.Text;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Code = Enums.Code;
using Friend = Vorna.LocalServer.Tests.RoomClient;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>Two friends write to each other: one with the whole client, the other one over the bare socket.</summary>
public sealed class PrivateChatTests : IDisposable
{
    readonly TestClient client = new();
    readonly Friend ben;
    readonly int me;

    public PrivateChatTests()
    {
        TestClient.LogIn();
        me = PlayerData.Inst.id;
        client.LinkPhone();
        ben = Wait(() => Friend.Open(client.Server, "device of Ben"));
        client.Server.Play((Friendships friendships) => friendships.Join(me, ben.Id));
        TestApp.Until(() => GameData.Inst.IsFriend(ben.Id, false) && RoomNet.Inst.Authed);
    }

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static string Session(int friend) => ChatMsgManager.MakeSessionId(friend);

    List<ChatMsgRecord> Conversation => ChatMsgManager.Inst.GetSessionMsgList(Session(ben.Id), 0, 50);

    static string Words(ChatMsgRecord message) => (IPrivateMessage.Read(ChatMessageType.TEXT, message.body)?.GetContent() as MessageContent_Text)?.msg ?? "";

    PrivateChatReq Line(string text, int number, int from = 0) => new()
    {
        Target = me,
        Head = (int)ChatMessageType.TEXT,
        msgId = $"{ben.Id}_{number}",
        Body = Encoding.UTF8.GetBytes(new ChatMessageRecord_Text
        {
            msgId = $"{ben.Id}_{number}",
            from = new MessagePlayer { idx = from == 0 ? ben.Id : from, name = "Ben" },
            to = new MessagePlayer { idx = me },
            content = new MessageContent_Text { msg = text },
        }.Write()),
    };

    PrivateChatRes Write(string text, int number) => Wait(() => ben.Ask<PrivateChatRes>(Pck.PCHATSendMsg, Line(text, number)));

    void OpenConversation() =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(GameData.Inst.GetGameFriendById(ben.Id)!));

    /// <summary>What Ben has. He also gets news of the house, after a while.</summary>
    PMessage GotFromMe() => Assert.Single(Wait(() => ben.Ask<PullPrivateChatRes>(Pck.PCHATPullMsg, new PullPrivateChatReq { maxTime = 1 })).Messages, message => message.fromId == me);

    [Fact]
    public void A_face_is_written_as_often_as_he_taps_it_however_quickly()
    {
        OpenConversation();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_emoji");
        Hand.See(UIDataMgr.UIPrivateEmoji, "m_emojiList");
        TestApp.Run(1);
        var face = UIManager.Inst.GetUI(UIDataMgr.UIPrivateEmoji)!.Node.GetComponentsInChildren<QFaceItem>().First(static face => face.Node.ActiveInHierarchy).Node;
        var lengths = new List<int>();
        for (var tap = 0; tap < 3; tap++)
        {
            Pointer.Tap(face.LocalToWorld(face.Rect.Centre));
            TestApp.Run(0.15);
            lengths.Add(Hand.Part(UIDataMgr.UIPrivateChatSession, "msgContent")!.GetComponent<InputField>()!.Content.Length);
        }
        Assert.True(lengths[0] > 0);
        Assert.Equal([lengths[0], lengths[0] * 2, lengths[0] * 3], lengths);
    }

    [Fact]
    public void Whoever_chooses_a_face_writes_on_behind_it()
    {
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "Hi ");
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_emoji");
        Hand.See(UIDataMgr.UIPrivateEmoji, "m_emojiList");
        Keys.Type("Ben ");
        Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UIPrivateEmoji)!.Node.GetComponentsInChildren<QFaceItem>().First(static face => face.Node.ActiveInHierarchy).Node);
        Keys.Type(" there");
        Keys.Press("Return");
        TestClient.Settle();
        Assert.Matches(@"Hi Ben \{A\d+\} there", Encoding.UTF8.GetString(GotFromMe().Body));
    }

    [Fact]
    public void Whoever_pastes_more_than_a_message_takes_reads_that_it_is_too_long()
    {
        OpenConversation();
        TestApp.Until(static () => Hand.Part(UIDataMgr.UIPrivateChatSession, "msgContent")?.GetComponent<InputField>()!.IsFocused == true);
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "Read this: ");
        Clipboard.Text = new string('x', 200);
        Keys.Press(new KeyPress("V", Control: true));
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == LocalizationManager.GetLocalizationToastData("ids_toast_pcmsg20"));
        var field = Hand.Part(UIDataMgr.UIPrivateChatSession, "msgContent")!.GetComponent<InputField>()!;
        Assert.Equal(200, field.Content.Length);

        // It is there when he comes back, and he can write something else in its place.
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        OpenConversation();
        Assert.Equal(200, field.Content.Length);
        TestApp.Until(() => field.IsFocused);
        Keys.Press(new KeyPress("A", Control: true));
        Keys.Type("In short");
        Assert.Equal("In short", field.Content);
    }

    [Fact]
    public void Whoever_writes_something_else_while_a_line_is_on_its_way_keeps_it()
    {
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "Hello");
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Hall)));
        Keys.Press("Return");
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        Keys.Press(new KeyPress("A", Control: true));
        Keys.Type("At eight?");
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Hall)));
        TestApp.Until(() => Conversation is [{ } sent] && Words(sent) == "Hello");
        Assert.Equal("At eight?", Hand.Part(UIDataMgr.UIPrivateChatSession, "msgContent")!.GetComponent<InputField>()!.Content);
    }

    [Fact]
    public void Whoever_is_called_to_a_table_in_the_middle_of_a_line_finds_it_again_in_this_conversation_only()
    {
        const string words = "half a sentence";
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", words);
        EventManager.Inst.CreatRoom.Invoke(new GameHall.PrivateMatchGameResponse());
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIPrivateChatSession));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(new() { Idx = 2, nikeName = "player 2" }));
        Assert.Equal("", Line());
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        OpenConversation();
        Assert.Equal(words, Line());
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_send");
        TestApp.Until(() => Conversation is [{ } sent] && Words(sent) == words);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        OpenConversation();
        Assert.Equal("", Line());

        static string Line() => Hand.Part(UIDataMgr.UIPrivateChatSession, "msgContent")!.GetComponent<InputField>()!.Content;
    }

    [Fact]
    public void A_conversation_opens_whole_and_a_line_that_never_left_can_be_sent_again_when_nothing_can_be_written_down()
    {
        var page = UIDataMgr.UIPrivateChatSession;
        OpenConversation();
        Hand.Type(page, "msgContent", "Hello");
        Hand.Tap(page, "btn_send");
        TestApp.Until(() => Conversation is [{ status: "0" }]);
        UIManager.Inst.CloseUIForms(page);
        SQLiteHelper.Inst.ExecuteQuery("update ChatMsgRecord set status = 1, time = 1");
        SQLiteHelper.Inst.ExecuteQuery("PRAGMA query_only = 1");
        OpenConversation();
        TestApp.Until(() => Hand.Shows(page, "sendStatus/fail") && Hand.Part(page, "msgContent")!.GetComponent<InputField>()!.IsFocused);
    }

    [Fact]
    public void Whoever_loses_the_game_in_the_middle_of_a_line_finds_it_again_at_the_next_start()
    {
        const string words = "half a sentence";
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", words);
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(() => GameData.Inst.GetGameFriendById(ben.Id) != null);
        OpenConversation();
        Assert.Equal(words, Hand.Part(UIDataMgr.UIPrivateChatSession, "msgContent")!.GetComponent<InputField>()!.Content);
    }

    [Fact]
    public void The_open_page_of_a_friend_leads_into_his_room_as_long_as_he_is_there()
    {
        var page = UIDataMgr.UIPlayerInfoPagePopUp;
        UIManager.Inst.ShowUIForms(page, new BasicPlayerInfoData { PlayerId = ben.Id, PlayerInfo = GameData.Inst.GetGameFriendById(ben.Id) });
        TestClient.Settle();
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = 100_001 }));
        TestApp.Until(() => Hand.Shows(page, "btnFollowRoom"));
        // It takes a part of the place in which he may just tap to write.
        Assert.True(Surprise.IsAt(Hand.Part(page, "btnFollowRoom")));
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestApp.Until(() => !Hand.Shows(page, "btnFollowRoom"));
    }

    [Fact]
    public void A_page_of_somebody_who_took_another_name_behind_the_shop_comes_back_with_it()
    {
        var page = UIDataMgr.UIPlayerInfoPage;
        UIManager.Inst.ShowUIForms(page, new BasicPlayerInfoData { PlayerId = ben.Id, PlayerInfo = GameData.Inst.GetGameFriendById(ben.Id) });
        TestClient.Settle();
        UIManager.Inst.GoToStore(MoneyType.DIAMOND);
        ben.Hall.Send(new GameHall.PlayerInfoSetRequest { nickName = "Zebedee" });
        TestApp.Until(() => GameData.Inst.GetGameFriendById(ben.Id)?.nikeName == "Zebedee");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Until(() => Hand.Text(page, "who/name") == "Zebedee");
    }

    [Fact]
    public void The_open_page_of_somebody_who_is_no_friend_any_more_leads_into_no_room()
    {
        var page = UIDataMgr.UIPlayerInfoPagePopUp;
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = 100_001 }));
        UIManager.Inst.ShowUIForms(page, new BasicPlayerInfoData { PlayerId = ben.Id, PlayerInfo = GameData.Inst.GetGameFriendById(ben.Id) });
        Hand.See(page, "btnFollowRoom");
        ben.Hall.Send(new GameHall.DelFriendRequest { Idx = me });
        TestApp.Until(() => !GameData.Inst.IsFriend(ben.Id, false));
        TestApp.Until(() => !Hand.Shows(page, "btnFollowRoom"));
    }

    [Fact]
    public void Whoever_reads_who_likes_him_finds_those_who_do_so_just_now()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UILike);
        Hand.See(UIDataMgr.UILike, "Empty");
        ben.Hall.Send(new GameHall.LikesUpdateRequest { Idx = ben.Id, likedAccountId = me });
        Hand.See(UIDataMgr.UILike, "txtDate");
    }

    [Fact]
    public void Whoever_reads_on_in_the_list_of_who_likes_him_stays_there_when_somebody_does_so_just_now()
    {
        var others = client.Server.Play(static (ComputerPlayers all) => all.All()).Take(40).ToArray();
        client.Server.Play((Database database) =>
        {
            foreach (var (day, other) in others.Index())
                database.Execute($"INSERT INTO likes VALUES ({me}, {day}, {other.Id}, 1, {day})");
        });
        UIManager.Inst.ShowUIForms(UIDataMgr.UILike);
        Hand.See(UIDataMgr.UILike, "txtDate");
        var list = Hand.Part(UIDataMgr.UILike, "Scroll")!.GetComponent<List>()!;
        list.MoveTo(30);
        ben.Hall.Send(new GameHall.LikesUpdateRequest { Idx = ben.Id, likedAccountId = me });
        TestApp.Until(() => list.Count == others.Length + 1);
        Assert.DoesNotContain(list.Shown, static row => row.Index == 0);
    }

    [Fact]
    public void A_friend_with_a_new_name_has_it_at_once_in_the_open_list_and_over_his_conversation()
    {
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Write("Look at my new name!", 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISocial);
        Hand.Tap(UIDataMgr.UISocial, "tabMessages");
        Hand.See(UIDataMgr.UISocial, "message_item");
        Rename("Benjamin");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UISocial, "message_item/line/first/who/name") == "Benjamin");
        OpenConversation();
        Rename("Ben the Brave");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPrivateChatSession, "targetPlayerName/name") == "Ben the Brave");

        void Rename(string name) => ben.Hall.Send(new GameHall.PlayerInfoSetRequest { nickName = name });
    }

    [Fact]
    public void What_one_writes_the_other_reads_at_once_and_the_marks_know_what_is_new()
    {
        Write("It's 'quoted'; DROP TABLE ChatMsgRecord", 1);
        TestApp.Until(() => ChatMsgManager.Inst.GetUnreadMsgById(Session(ben.Id)) == 1);
        Write("Come and play! 😄", 2);
        TestApp.Until(() => ChatMsgManager.Inst.GetUnreadMsgById(Session(ben.Id)) == 2);
        Assert.Equal(["It's 'quoted'; DROP TABLE ChatMsgRecord", "Come and play! 😄"], Conversation.Select(Words));

        OpenConversation();
        TestApp.Until(() => ChatMsgManager.Inst.GetUnreadMsgById(Session(ben.Id)) == 0);
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "On my way");
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_send");
        TestApp.Until(() => Conversation is [.., { status: "0" } last] && Words(last) == "On my way");
        Assert.Contains("On my way", Encoding.UTF8.GetString(GotFromMe().Body));
        client.AssertNothingFailed();
    }

    /// <summary>Before he writes, the hall says whether he is muted.</summary>
    [Fact]
    public void What_is_sent_while_the_hall_has_fallen_silent_goes_as_soon_as_it_is_heard_again()
    {
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "Are you there?");
        Hand.See(UIDataMgr.UIPrivateChatSession, "btn_send");
        Hand.Part(UIDataMgr.UIPrivateChatSession, "btn_send")!.GetComponent<Button>()!.onClick.Invoke();
        HallNet.Inst.StartReconnect();
        TestApp.Until(() => Conversation is [.., { status: "0" } last] && Words(last) == "Are you there?");
    }

    [Fact]
    public void Whoever_leaves_the_conversation_right_after_his_words_doesn_t_read_later_that_they_never_arrived()
    {
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "See you!");
        EventManager.Inst.OnSendPrivateChatMsg += static _ => UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession, anim: false);
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_send");
        TestApp.Until(() => Conversation is [{ status: "0" }]);
        TestApp.Run(70);
        Assert.Equal("0", Assert.Single(Conversation).status);
    }

    [Fact]
    public void What_came_while_the_player_was_away_waits_for_him_and_comes_once()
    {
        Write("first", 1);
        TestApp.Until(() => Conversation.Count == 1);
        TestClient.Close();
        for (var number = 2; number <= 60; number++)
            client.Server.Play((PrivateMessages messages) => Say(messages, $"line {number}"));
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(() => ChatMsgManager.Inst.GetUnreadMsgById(Session(ben.Id)) == 60);
        Assert.Equal("line 60", Words(Conversation[^1]));

        // Another device gets the history.
        client.Open("second", before: () => { });
        Assert.Equal(0, ChatMsgManager.Inst.GetUnreadMsgById("All"));
    }

    [Fact]
    public void On_a_new_device_only_what_was_written_lately_is_marked()
    {
        Write("Long ago", 1);
        TestApp.Until(() => Conversation.Count == 1);
        var login = PlayerData.GetUserInfo();
        Pass("Are you there?", days: 30);
        Pass("Tomorrow?", days: 1);
        client.Open("another device");
        PlayerData.SaveUserInfo(login);
        TestClient.LogIn();
        TestApp.Until(() => Conversation.Count == 3);
        Assert.Equal(1, ChatMsgManager.Inst.GetUnreadMsgById(Session(ben.Id)));

        // There he has missed it, however long he was away.
        Pass("Still here?", days: 0);
        Pass("Hello?", days: 30);
        client.Open("another device");
        TestClient.LogIn();
        TestApp.Until(() => Conversation.Count == 5);
        Assert.Equal(3, ChatMsgManager.Inst.GetUnreadMsgById(Session(ben.Id)));

        void Pass(string words, int days)
        {
            TestClient.Close();
            client.Server.Advance(TimeSpan.FromDays(days));
            client.Server.Play((PrivateMessages messages) => Say(messages, words));
            client.Server.Advance(TimeSpan.FromDays(days));
        }
    }

    [Fact]
    public void Whoever_began_while_his_clock_was_a_year_ahead_finds_new_messages_marked_when_it_is_right()
    {
        var (login, year) = (PlayerData.GetUserInfo(), TimeSpan.FromDays(365));
        TestClient.Close();
        client.Server.Play((ServerClock clock) => clock.Sleep(year));
        client.Open("another device");
        PlayerData.SaveUserInfo(login);
        TestClient.LogIn();
        TestApp.Until(static () => RoomNet.Inst.Authed);
        TestClient.Settle();
        TestClient.Close();
        client.Server.Play((ServerClock clock) => clock.Sleep(-year));
        client.Open("another device");
        TestClient.LogIn();
        TestApp.Until(static () => RoomNet.Inst.Authed);
        client.Server.Play((PrivateMessages messages) => Say(messages, "Are you there?"));
        TestApp.Until(() => Conversation.Count == 1);
        Assert.Equal(1, ChatMsgManager.Inst.GetUnreadMsgById(Session(ben.Id)));
    }

    /// <summary>A conversation that many others have pushed down is still in the list as long as its mark stands over it.</summary>
    [Fact]
    public void What_is_unread_is_in_the_list_however_many_others_have_written_since()
    {
        const int Many = 60;
        client.Server.Play((PrivateMessages messages) => Say(messages, "the first of all"));
        client.Server.Play((Accounts accounts) => client.Server.Play((PrivateMessages messages) =>
        {
            for (var count = 1; count < Many; count++)
            {
                var friend = accounts.Create($"Friend {count}", "", 1, 1).Id;
                messages.Say(friend, me, ChatMessageType.TEXT, new ChatMessageRecord_Text { from = new MessagePlayer { idx = friend }, content = new MessageContent_Text { msg = "Hello" } });
            }
        }));
        TestApp.Until(static () => ChatMsgManager.Inst.GetUnreadMsgById("All") >= Many);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.SOCIAL);
        Hand.See(UIDataMgr.UIMain, "message_item");
        var page = Scene.FindComponent<UIMessagesPanel>()!;
        Assert.Equal(Many, Talks());

        ChatMsgManager.Inst.SetRead(Session(ben.Id));
        Assert.Equal(Many - 1, Talks());

        int Talks()
        {
            page.ShowMessageList();
            var list = page.Node.FindBelow("m_listView")!.GetComponent<List>()!;
            list.Refresh();
            return list.Count;
        }
    }

    bool Say(PrivateMessages messages, string text)
    {
        messages.Say(ben.Id, me, ChatMessageType.TEXT, new ChatMessageRecord_Text { from = new MessagePlayer { idx = ben.Id }, content = new MessageContent_Text { msg = text } });
        return true;
    }

    [Fact]
    public void Who_is_blocked_writes_no_more_until_he_is_forgiven()
    {
        Code Refusal(int number) => (Code)Wait(() => ben.AskForCode(Pck.PCHATSendMsg, Line("Hey!", number)));
        ChatRoom.RoomLogic.Block(ben.Id);
        TestApp.Until(() => client.Server.Play((Blocks blocks) => blocks.Has(me, ben.Id)));
        Assert.Equal(Code.PchatNotAllow, Refusal(1));
        ChatRoom.RoomLogic.Unblock(ben.Id);
        TestApp.Until(() => !client.Server.Play((Blocks blocks) => blocks.Has(me, ben.Id)));
        Assert.Equal(Code.Succ, Refusal(2));
        TestApp.Until(() => Conversation.Count == 1);

        // The loudspeaker at the table only makes him silent there.
        GameData.Inst.ChangeAndSaveMutes(true, ben.Id);
        TestApp.Run(0.5f);
        Assert.Equal(Code.Succ, Refusal(3));
    }

    [Fact]
    public void Whoever_gives_something_to_a_friend_who_has_blocked_him_reads_why_it_does_not_arrive()
    {
        Wait(() => ben.Hall.Post(VornaSwagger.VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = me, ["isBlocked"] = true }));
        ChatRoom.RoomLogic.PrivateChatSendGift(ben.Id, 80001, 1, null);
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "This player accepts nothing from you");
    }

    [Fact]
    public void Who_is_forgiven_on_another_device_is_heard_on_this_one_too()
    {
        ChatRoom.RoomLogic.Block(ben.Id);
        TestClient.Settle();
        VornaSwagger.VornaSwaggerApi.BlockPlayer(new() { playerId = ben.Id });
        TestClient.Settle();
        Assert.True(GameData.Inst.IsInMuteList(ben.Id));
        GameData.Inst.BlackList.Complete();
        TestApp.Until(() => !GameData.Inst.IsInMuteList(ben.Id));
    }

    [Fact]
    public void Who_is_only_muted_after_he_was_forgiven_stays_so()
    {
        ChatRoom.RoomLogic.Block(ben.Id);
        TestClient.Settle();
        ChatRoom.RoomLogic.Unblock(ben.Id);
        TestClient.Settle();
        GameData.Inst.ChangeAndSaveMutes(true, ben.Id);
        GameData.Inst.BlackList.Complete();
        TestClient.Settle();
        Assert.True(GameData.Inst.IsInMuteList(ben.Id));
    }

    [Fact]
    public void The_server_takes_no_message_in_a_foreign_name_to_strangers_or_twice()
    {
        Code Refusal(PrivateChatReq request) => (Code)Wait(() => ben.AskForCode(Pck.PCHATSendMsg, request));
        Assert.Equal(Code.ParamErrorFail, Refusal(Line("I am you", 1, from: me)));
        foreach (var type in (ChatMessageType[])[ChatMessageType.SYSTEM, ChatMessageType.SYSTEM_TEXT])
        {
            var official = Line("News!", 2);
            official.Head = (int)type;
            Assert.Equal(Code.ParamErrorFail, Refusal(official));
        }
        Assert.Equal(Code.ParamErrorFail, Refusal(Line(new string('\n', 1000), 2)));
        var broken = Line("", 3);
        foreach (var body in (string[])["{", """{"msgId":"","msgId":""}"""])
        {
            broken.Body = Encoding.UTF8.GetBytes(body);
            Assert.Equal(Code.ParamErrorFail, Refusal(broken));
        }
        // The case of names doesn't matter to whoever reads it.
        foreach (var card in (string[])[$$$"""{"idx": {{{ben.Id}}} },"From":{"idx": {{{me}}} }""", $$$"""{"idx": {{{ben.Id}}},"Idx": {{{me}}} }"""])
        {
            broken.Body = Encoding.UTF8.GetBytes($$$"""{"msgId":"{{{broken.msgId}}}","from":{{{card}}},"content":{"msg":"I am somebody else"}}""");
            Assert.Equal(Code.ParamErrorFail, Refusal(broken));
        }
        var stranger = Line("Hello", 4);
        stranger.Target = 4711;
        Assert.Equal(Code.PchatNotFriend, Refusal(stranger));

        Assert.Equal(Write("once", 5).seqId, Write("once", 5).seqId);
        TestApp.Until(() => Conversation.Count == 1);
        TestApp.Run(0.5);
        Assert.Single(Conversation);

        client.Server.Play((LocalServer.Ludo.Mutes mutes) => Enumerable.Range(0, 20).Count(_ => mutes.Allows(ben.Id, "flood", static _ => { })));
        Assert.Equal(Code.ServerBusy, Refusal(Line("from one who is muted", 6)));
    }

    [Fact]
    public void A_message_that_can_not_be_read_harms_neither_the_others_nor_the_window()
    {
        PMessage Message(int head, string body, long time) => new() { Head = head, Body = Encoding.UTF8.GetBytes(body), fromId = ben.Id, Time = time };
        var forged = $$$"""{"msgId":"{{{me}}}_1","from":{"idx": {{{me}}} },"to":{"idx":5},"content":{"msg":"as if it were mine"}}""";
        Assert.True(ChatMsgManager.Inst.ReceiveMessage(
        [
            Message(2103, "no JSON", 10), Message(2103, """{"msgId":"a","content":7}""", 20), Message(3003, """{"msgId":"b"}""", 30), Message(2103, forged, 40),
            Message(3014, """{"msgId":"c","content":{"gift_id":1,"num":2000000000,"gift_image":"/etc/passwd"}}""", 50), Message(4242, """{"msgId":"d"}""", 60),
        ]));
        var kept = Conversation;
        Assert.Equal(["2103", "2103", "3014", "4242"], kept.Select(message => message.type));
        Assert.All(kept, message => Assert.StartsWith($"{ben.Id}_", message.msgId));
        OpenConversation();
        TestApp.Run(1);
        Assert.Equal(2, UIManager.Inst.GetUI(UIDataMgr.UIPrivateChatSession)!.Node.All().Count(node => node.ActiveInHierarchy && node.Name.StartsWith("msgUnknow", StringComparison.Ordinal)));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_message_that_can_not_be_read_stands_among_the_others_under_the_name_of_who_has_sent_it()
    {
        var zoe = client.Server.Play((Accounts accounts) => accounts.Create("Zoe", "", 81, 0).Id);
        client.Server.Play((PrivateMessages messages) => messages.Say(zoe, me, ChatMessageType.TEXT, new ChatMessageRecord_Text { content = new MessageContent_Text { msg = "Hi!" } }));
        TestApp.Until(() => ChatMsgManager.Inst.GetUnreadMsgById(Session(zoe)) == 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.SOCIAL);
        Hand.See(UIDataMgr.UIMain, "message_item");
        ChatMsgManager.Inst.ReceiveMessage([new PMessage { Head = 2103, Body = """{"content":7}"""u8.ToArray(), fromId = ben.Id, Time = TimeHelper.ServerMilliseconds }]);
        TestApp.Run(0.5);
        Assert.Contains(Scene.FindComponent<UIMessagesPanel>()!.Node.GetComponentsInChildren<PlayerDataShow>(), row => row.PlayerId == ben.Id);
    }

    [Fact]
    public void A_message_that_names_something_twice_keeps_no_later_one_away()
    {
        var number = $"{ben.Id}_1";
        var twice = new PrivateChatReq
        {
            Target = me,
            Head = (int)ChatMessageType.TEXT,
            msgId = number,
            Body = Encoding.UTF8.GetBytes($$$"""{"msgId":"{{{number}}}","from":{"idx": {{{ben.Id}}} },"to":{"idx":1,"idx":2},"content":{"msg":"twice"}}"""),
        };
        Wait(() => ben.Ask<PrivateChatRes>(Pck.PCHATSendMsg, twice));
        Write("Did you get it?", 2);
        TestApp.Run(1);
        Assert.Contains("Did you get it?", Conversation.Select(Words));
    }

    [Fact]
    public void A_damaged_file_is_set_aside_and_the_history_comes_back()
    {
        Write("still there", 1);
        TestApp.Until(() => Conversation.Count == 1);
        client.Open("first", before: () => File.WriteAllText(GameDefine.SQLFilepath, new string('x', 9000)));
        TestClient.LogIn();
        TestApp.Until(() => Conversation.Count == 1);
        Assert.Equal("still there", Words(Conversation[0]));
    }

    [Fact]
    public void Damaged_settings_take_no_words_of_his_own_away()
    {
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "The soup is in the kitchen");
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_send");
        TestApp.Until(() => Conversation is [{ status: "0" }]);
        client.Open("first", before: static () => File.WriteAllText(Path.Combine(Device.PersistentDataPath, "settings.json"), "{"));
        TestClient.LogIn();
        Assert.Equal(me, PlayerData.Inst.id);
        Assert.Equal(["The soup is in the kitchen"], Conversation.Select(Words));
    }

    [Fact]
    public void A_file_of_which_a_part_is_damaged_takes_no_message_away()
    {
        for (var number = 1; number <= 30; number++)
            client.Server.Play((PrivateMessages messages) => Say(messages, $"line {number} {new string('x', 500)}"));
        TestApp.Until(() => Conversation.Count == 30);
        client.Open("first", before: () =>
        {
            const int page = 4096;
            var file = File.ReadAllBytes(GameDefine.SQLFilepath);
            Assert.True(file.Length > 4 * page);
            file.AsSpan(page).Fill((byte)'x');
            File.WriteAllBytes(GameDefine.SQLFilepath, file);
        });
        TestClient.LogIn();
        TestApp.Until(() => RoomNet.Inst.Authed);
        Write("Are you there?", 31);
        TestApp.Until(() => Conversation.Count == 31);
        Assert.Equal("Are you there?", Words(Conversation[^1]));
    }

    [Fact]
    public void Whoever_plays_on_the_computer_of_a_friend_reads_that_this_friend_has_written()
    {
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "The soup is in the kitchen");
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_send");
        TestApp.Until(() => Conversation is [{ status: "0" }]);

        LoginHttpRequest.Inst.LoginOut();
        TestApp.Run(0.5);
        GameData.Inst.m_deviceId = "device of Ben";
        TestClient.LogIn();
        Assert.Equal(ben.Id, PlayerData.Inst.id);
        TestApp.Until(() => RoomNet.Inst.Authed);
        TestApp.Run(1);
        Assert.Equal(1, ChatMsgManager.Inst.GetUnreadMsgById(Session(me)));
        Assert.Equal("The soup is in the kitchen", Words(Assert.Single(ChatMsgManager.Inst.GetSessionMsgList(Session(me), 0, 50))));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_asked_finds_his_new_friend_marked_among_his_messages()
    {
        var zoe = client.Server.Play((Accounts accounts) => accounts.Create("Zoe", "", 81, 0).Id);
        client.Server.Play((Friendships friendships) => friendships.Join(zoe, me));
        TestApp.Until(() => GameData.Inst.IsFriend(zoe, false));
        TestClient.Settle();
        Assert.Equal(1, ChatMsgManager.Inst.GetUnreadMsgById(Session(zoe)));
    }

    [Fact]
    public void What_is_new_for_one_is_not_new_for_a_friend_on_the_same_computer()
    {
        var own = GameData.Inst.m_deviceId;
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "The soup is in the kitchen");
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_send");
        TestApp.Until(() => Conversation is [{ status: "0" }]);
        PlayAs("device of Ben");
        TestApp.Until(() => ChatMsgManager.Inst.GetUnreadMsgById("All") > 0);
        var unread = ChatMsgManager.Inst.GetUnreadMsgById(Session(me));

        PlayAs(own);
        Assert.Equal(0, ChatMsgManager.Inst.GetUnreadMsgById(Session(ben.Id)));
        ChatMsgManager.Inst.SetRead(Session(ben.Id));
        PlayAs("device of Ben");
        Assert.Equal(unread, ChatMsgManager.Inst.GetUnreadMsgById(Session(me)));

        static void PlayAs(string device)
        {
            LoginHttpRequest.Inst.LoginOut();
            TestApp.Run(0.5);
            GameData.Inst.m_deviceId = device;
            TestClient.LogIn();
            TestApp.Until(() => RoomNet.Inst.Authed);
            TestApp.Run(1);
        }
    }

    [Fact]
    public void A_friend_played_by_the_server_answers()
    {
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        HallNet.Inst.SendAddFriendMsgRequestByIdx(friend);
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false));
        TestApp.Until(() => ChatMsgManager.Inst.GetUnreadMsgById(Session(friend)) == 2);
        ChatMsgManager.WriteTo(GameData.Inst.ConvertGamePlayerToMessagePlayer(GameData.Inst.GetGameFriendById(friend))!,
            () => ChatMsgManager.Inst.DealSendMsg(ChatMessageType.TEXT, new MessageContent_Text { msg = "How are you?" }));
        TestApp.Until(() => ChatMsgManager.Inst.GetSessionMsgList(Session(friend), 0, 9) is [.., { fromPeople: var writer }] all && all.Count == 4 && writer == $"{friend}");
    }

    [Fact]
    public void The_film_of_a_gift_that_comes_once_he_has_left_the_talk_isnt_shown_over_the_next_one()
    {
        const int balloon = 80003;
        TestApp.Until(static () => ThemeManager.Inst.CRGiftHasEffect(balloon));
        OpenConversation();
        var films = UIManager.Inst.GetUI(UIDataMgr.UIPrivateChatSession)!.Node.GetComponentInChildren<ChatRoom.GiftsDisplay>()!;
        films.PlayEffect(new GiftView { Id = balloon, Num = 1 });
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        TestApp.Until(static () => File.Exists(Utils.CombineCacheAssetPath(ThemeManager.Inst.GetCRMp4LocalURL($"{balloon}", 1))));
        TestClient.Settle();
        OpenConversation();
        TestApp.Run(0.5);
        Assert.False(films.GetComponentInChildren<VideoSurface>()!.IsPlaying);
        films.PlayEffect(new GiftView { Id = balloon, Num = 1 });
        TestApp.Until(() => films.GetComponentInChildren<VideoSurface>()!.IsPlaying);
    }

    [Fact]
    public void A_gift_is_paid_for_and_nobody_sends_gifts_or_faces_that_are_not_his()
    {
        const int rose = 80001;
        var coins = client.CoinsOf(me);
        OpenConversation();
        TestApp.Until(() => PrivateChatGiftManager.Inst.GetFeatureEnabled == FeatureEnabled.On);
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_send_gift");
        Assert.DoesNotContain(UIManager.Inst.GetUI(UIDataMgr.UIPrivateGift)!.Node.GetComponentsInChildren<GiftItem>(), static cell => cell.GiftId == 0);
        Hand.See(UIDataMgr.UIPrivateGift, "LineItems");
        PrivateChatGiftManager.Inst.SelectProp(PrivateChatGiftManager.Inst.Find(rose)!);
        PrivateChatGiftManager.Inst.SetGiftNum(9);
        Hand.Tap(UIDataMgr.UIPrivateGift, "btn_send");
        TestApp.Until(() => Conversation is [.., { type: "3014", status: "0" }]);
        Hand.See(UIDataMgr.UIPrivateChatSession, "text_num");
        Assert.Equal("Rose \u200E×9", Hand.Text(UIDataMgr.UIPrivateChatSession, "text_num"));
        Assert.Equal(coins - 90, client.CoinsOf(me));
        TestApp.Until(() => PlayerData.Inst.gold == coins - 90);
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(() => GameData.Inst.IsFriend(ben.Id, false));
        OpenConversation();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPrivateChatSession, "text_num") == "Rose \u200E×9");
        Assert.Equal(9, client.Server.Play((Database database) => database.Number($"SELECT count FROM gift_walls WHERE gift = {rose} AND giver = {me}")));
        GotFromMe();

        var forged = Line("", 7);
        forged.Head = (int)ChatMessageType.SEND_GIFT;
        forged.Body = Encoding.UTF8.GetBytes(new ChatMessageRecord_PrivateSendGift
        {
            msgId = forged.msgId,
            from = new MessagePlayer { idx = ben.Id },
            content = new MessageContent_PrivateSendGift { gift_id = rose, num = 199 },
        }.Write());
        Assert.Equal(Code.GiftNotFound, (Code)Wait(() => ben.AskForCode(Pck.PCHATSendMsg, forged)));

        var royal = client.Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Stickers).First(static face => face.Royal > 0).Id);
        var face = Line("", 8);
        face.Head = (int)ChatMessageType.IMAGE;
        face.Body = Encoding.UTF8.GetBytes(new ChatMessageRecord_Emoji { msgId = face.msgId, from = new MessagePlayer { idx = ben.Id }, content = new MessageContent_Emoji { emojiId = royal } }.Write());
        Assert.Equal(Code.ROOMRoyalEmojiExcept, (Code)Wait(() => ben.AskForCode(Pck.PCHATSendMsg, face)));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_chosen_many_for_one_friend_begins_with_a_single_one_for_another()
    {
        const int rose = 80001;
        OpenConversation();
        TestApp.Until(static () => PrivateChatGiftManager.Inst.Find(rose) != null);
        Open();
        PrivateChatGiftManager.Inst.SelectProp(PrivateChatGiftManager.Inst.Find(rose)!);
        PrivateChatGiftManager.Inst.SetGiftNum(199);
        Open();
        Assert.Equal($"{199 * 10:N0}", Hand.Text(UIDataMgr.UIPrivateGift, "text_total"));
        HallData.Inst.lastPrivateChatPlayer = new MessagePlayer { idx = ComputerPlayers.FirstId };
        Open();
        Assert.Equal("10", Hand.Text(UIDataMgr.UIPrivateGift, "text_total"));
    }

    static void Open()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateGift);
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateGift);
        TestClient.Settle();
    }

    [Fact]
    public void Whoever_opens_the_gifts_for_a_friend_again_sees_which_one_is_chosen()
    {
        OpenConversation();
        TestApp.Until(static () => PrivateChatGiftManager.Inst.Ordered != null);
        Open();
        var last = PrivateChatGiftManager.Inst.Ordered![^1];
        PrivateChatGiftManager.Inst.SelectProp(last);
        Open();
        Assert.Equal(last.Id, PrivateChatGiftManager.Inst.cur_select_prop!.Id);
        Assert.Contains(UIManager.Inst.GetUI(UIDataMgr.UIPrivateGift)!.Node.GetComponentsInChildren<GiftItem>(), cell => cell.GiftId == last.Id && Pointer.Reaches(cell.Node));
    }

    [Fact]
    public void A_gift_that_is_paid_for_arrives_also_when_its_giver_can_no_longer_write_of_it()
    {
        const int rose = 80001;
        ChatRoom.RoomLogic.PrivateChatSendGift(ben.Id, rose, 3, null);
        TestApp.Until(() => client.Server.Play((Database database) => database.Number($"SELECT count(*) FROM private_gifts")) == 1);
        client.Server.Advance(TimeSpan.FromMinutes(11));
        Assert.Equal((int)ChatMessageType.SEND_GIFT, GotFromMe().Head);
    }

    [Fact]
    public void A_moving_face_goes_with_one_tap_and_an_invitation_leads_to_its_table_once()
    {
        OpenConversation();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_emoji");
        Hand.See(UIDataMgr.UIPrivateEmoji, "m_emojiList");
        Hand.See(UIDataMgr.UIPrivateEmoji, "lock");
        Hand.Tap(UIDataMgr.UIPrivateEmoji, "party");
        Hand.Tap(UIDataMgr.UIPrivateEmoji, "nodeEmoji/vornaEmojiBlueprint");
        TestApp.Until(() => Conversation is [{ type: "3002", status: "0" }]);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIPrivateEmoji));

        InviteToLostTable();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "sureBtn");
        Hand.See(UIDataMgr.UIPrivateChatSession, "state");
        Assert.Equal("1", Conversation[^1].isExpired);
        client.AssertNothingFailed();
    }

    void InviteToLostTable() => client.Server.Play((PrivateMessages messages) =>
    {
        messages.Say(ben.Id, me, ChatMessageType.GAMEINVITE, new ChatMessageRecord_Invite
        {
            from = new MessagePlayer { idx = ben.Id },
            content = new MessageContent_Invite { isPrivate = 1, roomId = 4711, gamePay = 500, gameType = 1, gameId = 10019, playerNum = 4 },
        });
        return true;
    });

    [Fact]
    public void Nobody_leaves_his_room_for_a_table_that_is_gone()
    {
        ChatRoom.UIHelper.EnterChatRoom(100_001);
        TestApp.Until(static () => ChatRoom.RoomLogic.Inst.LogicData.roomLogined.Value);
        OpenConversation();
        InviteToLostTable();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "sureBtn");
        Hand.See(UIDataMgr.UIPrivateChatSession, "state");
        Assert.True(ChatRoom.RoomLogic.Inst.LogicData.roomLogined.Value);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_goes_from_his_room_to_a_table_is_back_there_afterwards()
    {
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN) && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        var room = ChatRoom.RoomLogic.Inst.LogicData;
        ChatRoom.UIHelper.EnterChatRoom(100_001);
        TestApp.Until(() => room.roomLogined.Value);
        ChooseTable();
        Hand.Tap(UIDataMgr.UISelect, "Confrim");
        OpenTable();
        TestApp.Run(8);
        Assert.Equal(0, room.roomId);

        MatchLogic.Inst.SendCancelMatch();
        SceneLoader.Inst.LoadPlaza(null, true, MainType.BATTLE);
        TestApp.Until(() => room.roomLogined.Value);
        Assert.Equal(100_001, room.roomId);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Who_has_become_a_friend_during_the_conversation_has_a_card()
    {
        using var cem = Wait(() => Friend.Open(client.Server, "device of Cem"));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(new GameHall.PlayerShowInfo { Idx = cem.Id, nikeName = "Cem" }));
        client.Server.Play((Friendships friendships) => friendships.Join(me, cem.Id));
        TestApp.Until(() => GameData.Inst.IsFriend(cem.Id, false));
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_info");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp));
    }

    [Fact]
    public void Whoever_is_led_from_a_conversation_to_a_room_that_has_gone_is_back_in_it()
    {
        const long gone = 999_999;
        OpenConversation();
        UIData window = UIDataMgr.UIPrivateChatSession;
        client.Server.Play((PrivateMessages messages) => messages.Say(ben.Id, me, ChatMessageType.SHARE, new ChatMessageRecord_Share { from = new MessagePlayer { idx = ben.Id }, content = new MessageContent_Share { roomId = gone } }));
        Hand.Tap(window, "btnEnterRoom");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Hand.See(window, "btnEnterRoom");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));

        // From a room he comes back to the hall.
        ChatRoom.UIHelper.EnterChatRoom(100_001);
        TestApp.Until(static () => ChatRoom.RoomLogic.Inst.LogicData.roomLogined.Value);
        Assert.False(UIManager.Inst.IsCovered(window));
    }

    [Fact]
    public void Whoever_is_in_a_room_and_is_led_from_a_conversation_to_one_that_has_gone_stays_in_it()
    {
        var room = ChatRoom.RoomLogic.Inst.LogicData;
        ChatRoom.UIHelper.ReturnToChatRoom(100_001);
        TestApp.Until(() => room.roomLogined.Value);
        OpenConversation();
        UIData window = UIDataMgr.UIPrivateChatSession;
        foreach (var goal in (long[])[999_999, 100_002])
        {
            client.Server.Play((PrivateMessages messages) => messages.Say(ben.Id, me, ChatMessageType.SHARE, new ChatMessageRecord_Share { from = new MessagePlayer { idx = ben.Id }, content = new MessageContent_Share { roomId = goal } }));
            TestClient.Settle();
            Pointer.Tap(Hand.Part(window, "mLoopListView")!.GetComponentsInChildren<Button>().Last(static button => button.Node.Name == "btnEnterRoom").Node);
            TestApp.Until(() => room.nextRoom == 0 && !UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
            Assert.Equal(goal == 999_999, UIManager.Inst.ExistUI(window));
        }
        Assert.Equal((100_002, true), (room.roomId, UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom)));
    }

    [Theory]
    [InlineData(false, "the journey")]
    [InlineData(true, "the journey")]
    [InlineData(false, "a room")]
    [InlineData(true, "a room")]
    [InlineData(true, "the room of his friend")]
    public void Nothing_in_a_conversation_leads_away_from_a_table(bool isBoard, string goal)
    {
        UIManager.Inst.ShowUIForms(isBoard ? UIDataMgr.UILudo : UIDataMgr.UIGambling);
        OpenConversation();
        UIData window = UIDataMgr.UIPrivateChatSession;
        var from = new MessagePlayer { idx = ben.Id };
        switch (goal)
        {
            case "the journey":
                client.Server.Play((PrivateMessages messages) => messages.Say(ben.Id, me, ChatMessageType.TRAVEL_INVITE, new ChatMessageRecord_TravelInvite { from = from }));
                break;
            case "a room":
                client.Server.Play((PrivateMessages messages) => messages.Say(ben.Id, me, ChatMessageType.SHARE, new ChatMessageRecord_Share { from = from, content = new MessageContent_Share { roomId = 100_001 } }));
                break;
            default:
                Wait(() => ben.Ask<Web.RespCreateRoom>(RoomApiProtocal.RoomCreate, new Web.ReqCreateRoom { Name = "", Avatar = "" }));
                Hand.Tap(window, "btn_info");
                window = UIDataMgr.UIPlayerInfoPagePopUp;
                break;
        }
        var enter = goal == "the journey" ? "btnEnter" : "btnEnterRoom";
        Hand.See(window, enter);
        Hand.Tap(window, enter);
        TestApp.Run(0.5);
        Assert.True(UIManager.Inst.ExistUI(window));
        Assert.False(UIManager.Inst.ExistUIs(UIDataMgr.UIChatRoom, UIDataMgr.UITravel));
    }

    [Fact]
    public void Whoever_waits_for_his_friends_at_a_table_sets_out_on_no_journey()
    {
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_PRIVATE, -1);
        OpenTable();
        OpenConversation();
        client.Server.Play((PrivateMessages messages) => messages.Say(ben.Id, me, ChatMessageType.TRAVEL_INVITE, new ChatMessageRecord_TravelInvite { from = new MessagePlayer { idx = ben.Id } }));
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btnEnter");
        TestApp.Run(0.5);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIPrivateChatSession));
    }

    [Fact]
    public void Who_is_chosen_in_the_conversation_is_invited_to_the_table_but_not_to_a_later_one()
    {
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN) && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        ChooseTable();
        Hand.Tap(UIDataMgr.UISelectLudoPublic, "Close");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UISelectLudoPublic));
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_PRIVATE, -1);
        OpenTable();
        Assert.Empty(Conversation);

        MatchLogic.Inst.SendCancelMatch();
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching));
        ChooseTable();
        OpenTable();
        TestApp.Until(() => Conversation is [{ status: "0" }]);
        Assert.Equal((int)ChatMessageType.GAMEINVITE, GotFromMe().Head);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Nothing_lies_over_the_invitation_when_he_is_back_in_the_conversation_from_which_he_has_sent_it()
    {
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN) && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        ChooseTable();
        OpenTable();
        MatchLogic.Inst.SendCancelMatch();
        Hand.Tap(UIDataMgr.UISelectLudoPublic, "Close");
        Hand.See(UIDataMgr.UIPrivateChatSession, "state");
        Assert.False(Hand.Shows(UIDataMgr.UIPrivateChatSession, "private_ludo"));
    }

    [Fact]
    public void Who_is_invited_from_his_row_is_asked_once()
    {
        InviteFromRow("m_privateButton", "node_button/Private");
        AssertAskedOnce<GameHall.MessageInviteGameResponse>();
        MatchLogic.Inst.SendCancelMatch();
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching));
        PlayerPrefsUtil.SetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, true, "_");
        InviteFromRow("m_teamUpButton", "node_button/Create");
        AssertAskedOnce<GameHall.TeamInviteResponse>();
        client.AssertNothingFailed();
    }

    void InviteFromRow(string way, string open)
    {
        SceneLoader.Inst.LoadPlaza(null, false, MainType.SOCIAL);
        TestApp.Until(() => SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN) && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteGame, GameData.Inst.GetGameFriendById(ben.Id));
        Hand.Tap(UIDataMgr.UIInviteGame, way);
        Hand.Tap(UIDataMgr.UISelectLudoPublic, open);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching) || UIManager.Inst.ExistUI(UIDataMgr.UITeamReady));
        TestApp.Run(1);
    }

    void AssertAskedOnce<T>() where T : class, new()
    {
        Wait(ben.Hall.Next<T>);
        ben.Hall.Send(new GameHall.HeartRequestAndResponse());
        Wait(ben.Hall.Next<GameHall.HeartRequestAndResponse, T>);
    }

    void ChooseTable()
    {
        OpenConversation();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_invite");
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "private_ludo");
    }

    static void OpenTable()
    {
        Hand.Tap(UIDataMgr.UISelectLudoPublic, "node_button/Private");
        Hand.See(UIDataMgr.UIPrivateMatching, "btnInvite");
        TestApp.Run(1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_was_sent_reaches_its_partner_although_another_conversation_is_open_by_now(bool isFace)
    {
        using var cleo = Wait(() => Friend.Open(client.Server, "device of Cleo"));
        client.Server.Play((Friendships friendships) => friendships.Join(me, cleo.Id));
        TestApp.Until(() => GameData.Inst.IsFriend(cleo.Id, false));
        OpenConversation();
        if (isFace)
        {
            Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_emoji");
            Hand.Tap(UIDataMgr.UIPrivateEmoji, "party");
            Hand.See(UIDataMgr.UIPrivateEmoji, "nodeEmoji/vornaEmojiBlueprint");
            Pointer.Tap(Hand.Part(UIDataMgr.UIPrivateEmoji, "nodeEmoji/vornaEmojiBlueprint")!);
        }
        else
        {
            Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "Only for Ben");
            Pointer.Tap(Hand.Part(UIDataMgr.UIPrivateChatSession, "btn_send")!);
        }
        // The server is still being asked whether he may write.
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(GameData.Inst.GetGameFriendById(cleo.Id)!));
        TestApp.Until(() => Conversation is [.., { status: "0" }]);
        Assert.Empty(ChatMsgManager.Inst.GetSessionMsgList(Session(cleo.Id), 0, 50));
        GotFromMe();
    }

    [Fact]
    public void The_faces_go_with_their_conversation()
    {
        OpenConversation();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_emoji");
        Hand.See(UIDataMgr.UIPrivateEmoji, "m_emojiList");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIPrivateEmoji));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5);
        Assert.Equal(0, Hand.Part(UIDataMgr.UIPrivateChatSession, "bottom")!.AnchoredPosition.Y);
    }

    [Fact]
    public void The_film_of_a_gift_that_arrives_late_does_not_play_over_another_conversation()
    {
        const int castle = 80_008;
        OpenConversation();
        Hand.See(UIDataMgr.UIPrivateChatSession, "btn_send_gift");
        var file = Utils.CombineCacheAssetPath(ThemeManager.Inst.GetCRMp4LocalURL($"{castle}", 0));
        File.Delete(file);
        var films = Scene.FindComponent<ChatRoom.GiftsDisplay>()!;
        films.PlayEffect(new GiftView { Id = castle, Num = 1 });
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        OpenConversation();
        TestApp.Until(() => File.Exists(file));
        TestApp.Run(1);
        Assert.False(films.GetComponentInChildren<VideoSurface>(true)!.IsPlaying);
    }

    [Fact]
    public void After_midnight_what_was_said_today_is_from_yesterday()
    {
        const string time = "msgTextItem/time";
        ServerTime.Follow(client);
        client.Server.Advance(TimeHelper.DateNow.Date.AddDays(1) - TimeHelper.DateNow - TimeSpan.FromMinutes(1));
        TestApp.Run(20);
        Write("Good night", 1);
        TestApp.Until(() => Conversation.Count > 0);
        OpenConversation();
        Hand.See(UIDataMgr.UIPrivateChatSession, time);
        var today = Hand.Text(UIDataMgr.UIPrivateChatSession, time);
        client.Server.Advance(TimeSpan.FromMinutes(1));
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPrivateChatSession, time) == $"Yesterday {today}");
    }

    /// <summary>Older lines came only to who pulled the first one down, which a wheel can't. A finger goes on holding the line that it holds.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_reads_on_in_a_long_conversation_comes_to_its_first_line_and_misses_none(bool hasWheel)
    {
        const int lines = 130, most = 20;
        Hear(1, lines);
        OpenConversation();
        Hand.See(UIDataMgr.UIPrivateChatSession, "mLoopListView");
        var list = Hand.Part(UIDataMgr.UIPrivateChatSession, "mLoopListView")!.GetComponent<List>()!;
        for (var (before, turns) = (First(), 0); before > 1; turns++)
        {
            Assert.InRange(turns, 0, lines);
            var middle = list.Node.LocalToWorld(list.Node.Rect.Centre);
            if (hasWheel)
                Pointer.Wheel(middle, new(0, 3));
            else
                Hand.Drag(middle, new(0, -600));
            TestApp.Run(0.3);
            Assert.InRange(before - First(), 0, most);
            before = First();
        }
        Assert.Equal(lines, list.Count - 2);

        int First() => list.Shown.SelectMany(static row => row.Node.GetComponentsInChildren<Text>()).Where(static text => text.Content.StartsWith("line ")).Select(static text => int.Parse(text.Content[5..])).First();
    }

    [Fact]
    public void Whoever_reads_what_was_long_ago_stays_there_when_somebody_else_writes()
    {
        for (var number = 1; number <= 40; number++)
            client.Server.Play((PrivateMessages messages) => Say(messages, $"line {number}"));
        TestApp.Until(() => Conversation.Count == 40);
        OpenConversation();
        Hand.See(UIDataMgr.UIPrivateChatSession, "msgTextItem");
        var list = Hand.Part(UIDataMgr.UIPrivateChatSession, "mLoopListView")!.GetComponent<List>()!;
        Assert.True(list.IsAtEnd);
        list.MoveTo(5);
        var first = list.Shown[0].Index;

        var zoe = client.Server.Play((Accounts accounts) => accounts.Create("Zoe", "", 81, 0).Id);
        client.Server.Play((PrivateMessages messages) => messages.Say(zoe, me, ChatMessageType.TEXT, new ChatMessageRecord_Text { content = new MessageContent_Text { msg = "Hi!" } }));
        TestApp.Until(() => ChatMsgManager.Inst.GetUnreadMsgById(Session(zoe)) == 1);
        Assert.Equal(first, list.Shown[0].Index);
        Write("Are you still there?", 1);
        TestApp.Until(() => list.IsAtEnd);
    }

    [Fact]
    public void However_much_has_come_behind_another_page_nothing_is_missing_before_it()
    {
        Hear(1, 50);
        OpenConversation();
        Hand.See(UIDataMgr.UIPrivateChatSession, "msgTextItem");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        Hear(51, 120);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Hand.See(UIDataMgr.UIPrivateChatSession, "msgTextItem");
        var list = Hand.Part(UIDataMgr.UIPrivateChatSession, "mLoopListView")!.GetComponent<List>()!;
        for (var pull = 0; pull < 2; pull++)
            list.RefreshTip.Request!(_ => list.Refresh());
        Assert.Equal(120, list.Count - 2);
    }

    void Hear(int first, int last)
    {
        for (var number = first; number <= last; number++)
            client.Server.Play((PrivateMessages messages) => Say(messages, $"line {number}"));
        TestApp.Until(() => ChatMsgManager.Inst.GetSessionMsgList(Session(ben.Id), 0, last + 1).Count == last);
    }

    [Fact]
    public void Who_has_become_a_friend_behind_another_page_is_not_asked_any_more()
    {
        var zoe = client.Server.Play((Accounts accounts) => accounts.Create("Zoe", "", 81, 0).Id);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(new GameHall.PlayerShowInfo { Idx = zoe, nikeName = "Zoe" }));
        Hand.See(UIDataMgr.UIPrivateChatSession, "btn_add_friend");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        client.Server.Play((Friendships friendships) => friendships.Join(me, zoe));
        TestApp.Until(() => GameData.Inst.IsFriend(zoe, false));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Hand.See(UIDataMgr.UIPrivateChatSession, "btn_info");
        Assert.False(Hand.Shows(UIDataMgr.UIPrivateChatSession, "btn_add_friend"));
    }

    [Fact]
    public void Behind_the_page_from_which_he_has_written_to_somebody_else_the_first_conversation_waits()
    {
        const string name = "targetPlayerName/name";
        OpenConversation();
        Hand.See(UIDataMgr.UIPrivateChatSession, name);
        var first = Hand.Text(UIDataMgr.UIPrivateChatSession, name);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(new GameHall.PlayerShowInfo { Idx = 4711, nikeName = "Zoe" }));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPrivateChatSession, name) == "Zoe");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPrivateChatSession, name) == first);
    }

    [Fact]
    public void A_private_table_has_no_rules_to_choose()
    {
        client.Server.Play((PrivateMessages messages) => messages.Say(ben.Id, me, ChatMessageType.GAMEINVITE, new ChatMessageRecord_Invite
        {
            from = new MessagePlayer { idx = ben.Id },
            content = new MessageContent_Invite { isPrivate = 1, roomId = 4711, gamePay = 500, gameType = 1, gameId = 10019, playerNum = 4, roomKey = "1|0" },
        }));
        OpenConversation();
        Hand.See(UIDataMgr.UIPrivateChatSession, "sureBtn");
        Assert.False(Hand.Shows(UIDataMgr.UIPrivateChatSession, "goExtraLudo"));
    }
}
