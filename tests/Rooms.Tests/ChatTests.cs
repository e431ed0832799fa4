using ChatRoom;
using Vorna.Engine;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>What is read in a room, and where.</summary>
public sealed class ChatTests : IDisposable
{
    const long House = 100_001, Other = 100_002;

    readonly TestClient client = new();
    readonly Visitor ben;

    public ChatTests()
    {
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        TestClient.LogIn();
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && Room.userList.Value!.Count > 0 && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
    }

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static RoomData Room => RoomLogic.Inst.LogicData;

    static Node Screen => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node;

    static string[] Lines => [.. Screen.GetComponentsInChildren<RoomMessageItem>().Select(line => line.Node.FindBelow("words")!.GetComponent<Text>()!.Content)];

    static bool IsMarked(string tab) => Screen.FindBelow("messageTab")!.Find($"{tab}/dot")!.ActiveSelf;

    [Fact]
    public void What_comes_too_soon_for_all_rooms_can_be_sent_a_moment_later()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "world");
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "Good evening!");
        Keys.Press("Return");
        Keys.Type("Who sings?");
        Keys.Press("Return");
        TestApp.Run(0.1);
        Assert.Equal("Who sings?", Hand.Part(UIDataMgr.UIChatRoom, "bar/say")!.GetComponent<InputField>()!.Content);
        TestApp.Run(2);
        Keys.Press("Return");
        TestApp.Until(() => Lines.Any(static line => line.Contains("Who sings?")));
    }

    [Fact]
    public void Whoever_taps_a_ready_phrase_keeps_the_line_that_he_has_begun()
    {
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "I think that");
        var field = Hand.Part(UIDataMgr.UIChatRoom, "bar/say")!.GetComponent<InputField>()!;
        field.Unfocus();
        Hand.Tap(UIDataMgr.UIChatRoom, "bar/faces");
        Hand.See(UIDataMgr.UIQuickChat, "phrases/phrase/content");
        var phrase = Hand.Text(UIDataMgr.UIQuickChat, "phrases/phrase/content");
        Hand.Tap(UIDataMgr.UIQuickChat, "phrases/phrase");
        TestApp.Until(() => Lines.Any(line => line.Contains(phrase)));
        Assert.Equal("I think that", field.Content);
    }

    [Fact]
    public void The_moving_pictures_of_royal_players_have_their_names_in_the_language_of_now()
    {
        var english = NameOfFirst();
        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Spanish);
        LoginHttpRequest.TellLanguage();
        TestClient.Settle();
        RoomLogic.RequestRoyalEmojiConfig();
        TestClient.Settle();
        Assert.NotEqual(english, NameOfFirst());

        static string NameOfFirst()
        {
            TestApp.Until(static () => RoomEmojiConfigManager.Inst.royalEmojiConfig.Value != null);
            UIManager.Inst.ShowUIForms(UIDataMgr.UICREmoji);
            Hand.Tap(UIDataMgr.UICREmoji, "royalEmoji");
            Hand.See(UIDataMgr.UICREmoji, "View_Royal");
            var name = Hand.Part(UIDataMgr.UICREmoji, "View_Royal")!.GetComponentsInChildren<StickerItem>().First().Node.FindBelow("textName")!.GetComponent<Text>()!.Content;
            UIManager.Inst.CloseUIForms(UIDataMgr.UICREmoji);
            return name;
        }
    }

    [Fact]
    public void A_moving_picture_about_games_shows_the_mark_that_the_server_gave_it()
    {
        var faces = VornaEmojiLogic.Inst.LogicData;
        VornaEmojiLogic.Inst.RequestAccoutEmojiList(false);
        TestApp.Until(() => faces is { VornaEmojisOwned.Value: not null, ServerEmojiConfigs.Count: > 0 });
        var face = faces.ServerEmojiConfigs.First(static face => face.emojiBusinessType == GameHall.EmojiBusinessType.EmojiBusinessOther);
        face.tagImageUrl = face.imageUrl;
        UIManager.Inst.ShowUIForms(UIDataMgr.UICREmoji);
        Hand.Tap(UIDataMgr.UICREmoji, "gameEmoji");
        TestApp.Until(static () => Marks().Any(static mark => mark.GetComponent<Image>()!.Sprite != null));
        Assert.Single(Marks());

        static IEnumerable<Node> Marks() => Hand.Part(UIDataMgr.UICREmoji, "View_Game")!.GetComponentsInChildren<StickerItem>().Select(static item => item.Node.Find("Tag")!).Where(static mark => mark.ActiveSelf);
    }

    [Fact]
    public void The_back_key_closes_the_question_that_has_come_over_his_line_and_he_writes_on()
    {
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "I think");
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "tip" });
        TestApp.Run(0.5);
        Keys.Press("Escape");
        TestApp.Run(0.5);
        Keys.Type(" that");
        Assert.Equal((false, "I think that"), (UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox), Hand.Part(UIDataMgr.UIChatRoom, "bar/say")!.GetComponent<InputField>()!.Content));
    }

    [Fact]
    public void Whoever_finds_no_ready_phrase_that_fits_finds_others_the_next_time()
    {
        var first = Phrases();
        Hand.Tap(UIDataMgr.UIQuickChat, "btn_empty");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIQuickChat));
        TestClient.Settle();
        Assert.NotEqual(first, Phrases());

        static string[] Phrases()
        {
            Hand.Tap(UIDataMgr.UIChatRoom, "bar/faces");
            Hand.See(UIDataMgr.UIQuickChat, "phrases/phrase/content");
            return [.. UIManager.Inst.GetUI(UIDataMgr.UIQuickChat)!.Node.GetComponentsInChildren<QuickChatItem>().Select(static phrase => phrase.Node.GetComponentInChildren<Text>()!.Content)];
        }
    }

    [Fact]
    public void Whoever_says_a_ready_phrase_just_when_others_come_says_none_that_he_has_not_read()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "bar/faces");
        Hand.See(UIDataMgr.UIQuickChat, "phrases/phrase/content");
        var read = Hand.Text(UIDataMgr.UIQuickChat, "phrases/phrase/content");
        var place = Hand.Part(UIDataMgr.UIQuickChat, "phrases/phrase")!;
        // Now and then the next ones begin with the same.
        while (Hand.Text(UIDataMgr.UIQuickChat, "phrases/phrase/content") == read)
        {
            FrameContext.Post(static () => RoomLogic.RequestQuickChat(RoomLogic.ForRooms, RoomLogic.Phrases));
            TestApp.Run(0);
        }
        Pointer.Tap(place.LocalToWorld(place.Rect.Centre));
        TestApp.Run(1);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIQuickChat));
        Hand.Tap(UIDataMgr.UIQuickChat, "phrases/phrase");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIQuickChat));
    }

    [Fact]
    public void Whoever_taps_somebody_just_when_the_seats_change_places_doesnt_sit_down_himself()
    {
        var seats = Screen.GetComponentInChildren<SeatGroupView>()!;
        TestApp.Run(1);
        Assert.False(Surprise.IsAt(seats.Node));
        FrameContext.Post(static () => RoomMicLogic.Inst.LogicData.m_roomMicType.Value = RoomMicType.MainVideo);
        TestApp.Run(0.1);
        Assert.True(Surprise.IsAt(seats.GetSeat(0)!.Node));
    }

    /// <summary>Whoever comes in takes the place of the one before him in the same line.</summary>
    [Fact]
    public void Whoever_greets_somebody_just_when_the_next_one_comes_in_greets_no_other()
    {
        TestApp.Until(static () => Screen.GetComponentInChildren<RoomMessageItem>() != null);
        var line = Screen.GetComponentInChildren<RoomMessageItem>()!.Node.Copy(UIManager.UIRoot).GetComponent<RoomMessageItem>()!;
        line.GetComponent<ListItem>()!.DestroyNow();
        var told = new NickText(Newcomer(7), "", "has come", isEnter: true);
        var message = new RoomMessage(-1, RoomEnum.ChatType.NickText, told);
        line.Show(message);
        TestApp.Run(1);
        var greet = line.Node.FindBelow("way")!;
        Assert.Equal((true, false), (greet.ActiveInHierarchy, Surprise.IsAt(greet)));
        FrameContext.Post(() =>
        {
            told.userModel.SilentValue = Newcomer(8);
            line.Show(message);
        });
        TestApp.Run(0.1);
        Assert.True(Surprise.IsAt(greet));

        static ClientUserModel Newcomer(int id) => new(new UserModel { Userid = id, Name = $"Guest {id}", isNewbie = true });
    }

    [Fact]
    public void Whoever_names_somebody_keeps_the_line_that_he_has_begun_and_the_room_hears_both()
    {
        var line = string.Concat(Enumerable.Repeat("very ", 39)) + "good!";
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        Wait(() => ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "How was it?" }));
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", line);
        TapWords("How was it?");
        Assert.Equal(ben.Id, RoomMessageLogic.Inst.LogicData.atMessage.Value?.GetUserId());
        Hand.Draw("named");
        Keys.Press("Return");
        NotifySayText heard;
        do
            heard = Wait(() => ben.Next<NotifySayText>(Pck.RoomNoticeSayText));
        while (heard.User.Userid != PlayerData.Inst.id);
        Assert.Equal((line, ben.Id), (heard.Text, Assert.Single(heard.atUsers).Userid));
    }

    [Fact]
    public void A_long_name_is_whole_as_soon_as_the_field_has_room_for_it()
    {
        Talk.atMessage.Value = new ClientUserModel(new UserModel { Userid = ben.Id, Name = "Benjamin of Basra" });
        Assert.EndsWith("...", Name());
        Keys.Type("Hello");
        TestApp.Until(static () => Name() == "@Benjamin of Basra");

        static string Name() => Hand.Text(UIDataMgr.UIChatRoom, "bar/say/AtText");
    }

    [Fact]
    public void Whoever_has_just_gone_can_still_be_named()
    {
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        Wait(() => ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "Good night!" }));
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TapWords("Good night!");
        Keys.Press("Return");
        TestApp.Until(() => Talk.roomMessages.Exists(static line => line.msg is SayTextRes));
        Assert.Equal(ben.Id, Assert.Single(((SayTextRes)Talk.roomMessages.Find(static line => line.msg is SayTextRes)!.msg).atUsers).userId);
    }

    [Fact]
    public void Nobody_is_answered_who_would_not_hear_it()
    {
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Other }));
        Wait(() => ben.Ask<SendWorldChannelTextRes>(Pck.ROOMWCSayText, new SendWorldChannelTextReq { Text = "Who sings?" }));
        Hand.Tap(UIDataMgr.UIChatRoom, "world");
        var words = TapWords("Who sings?");
        Assert.Null(Talk.atMessage.Value);
        Pointer.Down(words.LocalToWorld(words.Rect.Centre));
        TestApp.Run(0.6);
        Pointer.Up(words.LocalToWorld(words.Rect.Centre));
        Hand.See(UIDataMgr.UIRoomMessageHandler, "btn_delete");
        Assert.False(Hand.Shows(UIDataMgr.UIRoomMessageHandler, "btn_at"));
    }

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    static Node TapWords(string text) => TapLine(text, static line => line.Max.X - 10);

    static Node TapName(string text) => TapLine(text, static line => line.X + 10);

    static Node TapLine(string text, Func<Rect, float> across)
    {
        TestApp.Until(() => Lines.Any(line => line.Contains(text)));
        TestApp.Run(0.5);
        Pointer.Tap(Hand.Still(() =>
        {
            var words = Words();
            return words.LocalToWorld(words.Rect.Centre with { X = across(words.Rect) });
        }));
        return Words();

        Node Words() => Screen.GetComponentsInChildren<RoomMessageItem>().Select(static item => item.Node.FindBelow("words")!).Single(words => words.GetComponent<Text>()!.Content.Contains(text));
    }

    [Fact]
    public void A_newcomer_of_the_last_room_is_greeted_no_more_in_the_next()
    {
        EventManager.Inst.RoomWelcomeShow.Invoke(new NotifyUserFirstAction { User = new UserTinyModel { Userid = ben.Id, Name = "Ben" } });
        Hand.See(UIDataMgr.UIChatRoom, "btn_click");
        UIHelper.JumpChatRoom(Other, false);
        TestApp.Until(static () => Room.roomId == Other && Room.roomLogined.Value);
        Assert.False(Hand.Shows(UIDataMgr.UIChatRoom, "btn_click"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_may_not_write_is_asked_to_greet_nobody(bool isSilenced)
    {
        Room.userModel.Value!.SetSlienced(isSilenced);
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        Wait(() => ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "Good evening!" }));
        TestApp.Until(() => Lines.Any(static line => line.Contains("Good evening!")));
        TestClient.Settle();
        Assert.Equal(!isSilenced, Hand.Shows(UIDataMgr.UIChatRoom, "btn_click"));
    }

    [Fact]
    public void Who_is_in_another_room_is_read_in_the_channel_of_all_rooms_and_can_be_visited()
    {
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Other }));
        Wait(() => ben.Ask<SendWorldChannelTextRes>(Pck.ROOMWCSayText, new SendWorldChannelTextReq { Text = "Who sings?" }));
        TestApp.Until(() => IsMarked("world"));
        Hand.Tap(UIDataMgr.UIChatRoom, "world");
        TestApp.Until(() => Lines.Any(line => line.Contains("Who sings?")));
        Assert.False(IsMarked("world"));

        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "I do!");
        Keys.Press("Return");
        TestApp.Until(() => Lines.Any(line => line.Contains("I do!")));
        NotifySendWorldChannelText heard;
        do
            heard = Wait(() => ben.Next<NotifySendWorldChannelText>(Pck.ROOMWCNotifySayText));
        while (heard.Text != "I do!");
        Assert.Equal(House, heard.roomId);

        var way = Screen.GetComponentsInChildren<RoomMessageItem>().Single(line => line.Node.FindBelow("words")!.GetComponent<Text>()!.Content.Contains("Who sings?")).Node.FindBelow("way")!;
        Pointer.Tap(way);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => Room.roomId == Other && Room.roomLogined.Value);
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_was_said_in_all_rooms_while_his_own_was_small_is_marked_when_he_is_back()
    {
        UIHelper.MinifyChatRoom();
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Other }));
        Wait(() => ben.Ask<SendWorldChannelTextRes>(Pck.ROOMWCSayText, new SendWorldChannelTextReq { Text = "Who sings?" }));
        TestApp.Until(static () => Talk.worldUnreadMessageCount > 0);
        UIHelper.RecoverChatRoom();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Assert.True(IsMarked("world"));
        Hand.Tap(UIDataMgr.UIChatRoom, "world");
        Assert.False(IsMarked("world"));
    }

    [Theory]
    [InlineData("all")]
    [InlineData("world")]
    public void What_he_says_while_the_connection_is_away_is_heard_when_it_is_back_and_what_he_writes_stays(string channel)
    {
        Hand.Tap(UIDataMgr.UIChatRoom, $"messageTab/{channel}");
        RoomNet.Inst.Disconnet();
        TestApp.Until(static () => !Room.roomLogined.Value);
        RoomMessageLogic.Inst.RequestChatText("Can you hear me?", []);
        // To all rooms one speaks only every two seconds.
        TestApp.Run(3);
        RoomMessageLogic.Inst.RequestChatText("I can't hear you!", []);
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "Hello");
        RoomNet.Inst.StartConnect();
        TestApp.Until(static () => Room.roomLogined.Value, TestApp.Standstill);
        TestApp.Until(static () => Lines.Any(static line => line.Contains("I can't hear you!")));
        Assert.Contains(Lines, static line => line.Contains("Can you hear me?"));
        Assert.Equal("Hello", Hand.Part(UIDataMgr.UIChatRoom, "bar/say")!.GetComponent<InputField>()!.Content);
    }

    [Theory]
    [InlineData("all")]
    [InlineData("world")]
    public void What_the_others_have_heard_already_is_not_said_to_them_again_when_the_connection_broke_before_the_answer(string channel)
    {
        Hand.Tap(UIDataMgr.UIChatRoom, $"messageTab/{channel}");
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        var line = $"{Vorna.LocalServer.SocketKind.Room}";
        client.Server.Play((Vorna.LocalServer.LateAnswers late) => late.Hold(line));
        RoomMessageLogic.Inst.RequestChatText("Can you hear me?", []);
        TestApp.Until(() => client.Server.Play(static (Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Manners.Said.Count) > 0, TestApp.Standstill);
        RoomNet.Inst.Disconnet();
        client.Server.Play((Vorna.LocalServer.LateAnswers late) => late.Release(line));
        Assert.Equal("Can you hear me?", Heard());
        TestApp.Until(static () => !Room.roomLogined.Value);
        RoomNet.Inst.StartConnect();
        TestApp.Until(static () => Room.roomLogined.Value, TestApp.Standstill);
        TestApp.Until(static () => Lines.Any(static line => line.Contains("Can you hear me?")));
        TestApp.Run(2);
        RoomMessageLogic.Inst.RequestChatText("Good!", []);
        Assert.Equal("Good!", Heard());

        string? Heard()
        {
            while (true)
            {
                var (who, text) = channel == "all" ? Of(Wait(() => ben.Next<NotifySayText>(Pck.RoomNoticeSayText))) : OfAll(Wait(() => ben.Next<NotifySendWorldChannelText>(Pck.ROOMWCNotifySayText)));
                if (who == PlayerData.Inst.id)
                    return text;
            }
        }

        static (long, string) Of(NotifySayText said) => (said.User.Userid, said.Text);
        static (long, string) OfAll(NotifySendWorldChannelText said) => (said.User.Userid, said.Text);
    }

    [Theory]
    [InlineData(Other, Other, "Good evening!")]
    [InlineData(999_999, House, "I'm off, it's dull here")]
    public void What_he_has_said_is_not_heard_in_the_next_room_when_the_connection_broke_on_the_way(long next, long ends, string heard)
    {
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = ends }));
        RoomNet.Inst.Disconnet();
        TestApp.Until(static () => !Room.roomLogined.Value);
        RoomMessageLogic.Inst.RequestChatText("I'm off, it's dull here", []);
        UIHelper.JumpChatRoom(next, false);
        RoomNet.Inst.StartConnect();
        TestApp.Until(() => Room.nextRoom == 0 && Room.roomId == ends && Room.roomLogined.Value, TestApp.Standstill);
        TestClient.Settle();
        RoomMessageLogic.Inst.RequestChatText("Good evening!", []);
        NotifySayText said;
        do
            said = Wait(() => ben.Next<NotifySayText>(Pck.RoomNoticeSayText));
        while (said.User.Userid != PlayerData.Inst.id);
        Assert.Equal(heard, said.Text);
    }

    [Theory]
    [InlineData("all")]
    [InlineData("world")]
    public void A_line_that_is_refused_stands_where_it_was_written(string channel)
    {
        client.Server.Play(static (Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.IsSilenced = true);
        Hand.Tap(UIDataMgr.UIChatRoom, $"messageTab/{channel}");
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "Can you hear me?");
        Keys.Press("Return");
        TestClient.Settle();
        Assert.Equal("Can you hear me?", Hand.Part(UIDataMgr.UIChatRoom, "say")!.GetComponent<InputField>()!.Content);
    }

    [Fact]
    public void A_line_that_is_refused_is_still_for_whom_it_was_written()
    {
        client.Server.Play(static (Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.IsSilenced = true);
        Talk.atMessage.Value = new ClientUserModel(new UserModel { Userid = ben.Id, Name = "Ben" });
        Keys.Type("Hello");
        Keys.Press("Return");
        Assert.Null(Talk.atMessage.Value);
        TestClient.Settle();
        Assert.Equal("Hello", Hand.Part(UIDataMgr.UIChatRoom, "say")!.GetComponent<InputField>()!.Content);
        Assert.Equal(ben.Id, Talk.atMessage.Value?.GetUserId());
        Assert.Equal("@Ben", Hand.Text(UIDataMgr.UIChatRoom, "bar/say/AtText"));
    }

    [Fact]
    public void Moving_pictures_too_go_to_all_rooms()
    {
        var face = client.Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Stickers).First(static sticker => sticker.Royal == 0).Id);
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Other }));
        Wait(() => ben.Ask<SendSpecStickerRes>(Pck.ROOMSENDSTICKERSpec, new SendSpecStickerReq { sId = face, isWorldChannel = true }));
        TestApp.Until(() => IsMarked("world"));
        Hand.Tap(UIDataMgr.UIChatRoom, "world");
        RoomMessageLogic.Inst.LogicData.OnWorldMessage(RoomEnum.ChatType.SplineEmoji,
            new NotifySendWorldChannelSticker { User = new UserTinyModel { Userid = 7, Name = "Ann" }, sId = 1, roomId = Other, prettyId = Other }, new UserTinyModel { Userid = 7 });
        TestApp.Until(() => Pictures().Count() == 2 && Pictures().All(line => line.Node.FindBelow("way")!.ActiveSelf));
        Hand.See(UIDataMgr.UIChatRoom, "lines");

        static IEnumerable<RoomMessageItem> Pictures() =>
            Screen.GetComponentsInChildren<RoomMessageItem>().Where(static line => line.Node.ActiveInHierarchy && line.Node.FindBelow("sticker")!.ActiveSelf);
    }

    [Fact]
    public void A_bubble_that_is_seen_for_the_first_time_needs_no_further_line_to_appear()
    {
        TestApp.Until(static () => ThemeManager.Inst.GetSkinItemList(GameHall.SkinType.Bubble)!.Count > 0);
        var bubble = ThemeManager.Inst.GetSkinItemList(GameHall.SkinType.Bubble)!.Find(static skin => skin.skinId != ConstValue.DEFAULT_BUBBLE_SKINID && !AssetBundleManager.Inst.IsAtHand(skin.skinId))!.skinId;
        // Those who are here have greeted him.
        TestApp.Run(10);
        Talk.OnNoticeChatText(new NotifySayText { User = new UserTinyModel { Userid = 7, Name = "Ann", Skin = new UserSkinInfo { chatStyle = bubble } }, Text = "Do you like it?" });
        TestApp.Until(static () => Ann() != null);
        // Nobody sees it in a plain one first.
        Assert.True(IsDressed() || Ann()!.FindBelow("back")!.GetComponent<AlphaGroup>()!.Alpha == 0);
        TestApp.Until(() => AssetBundleManager.Inst.IsAtHand(bubble));
        TestClient.Settle();
        Assert.True(IsDressed());
        Assert.Equal(1, Ann()!.FindBelow("back")!.GetComponent<AlphaGroup>()!.Alpha);

        static Node? Ann() => Screen.GetComponentsInChildren<RoomMessageItem>().FirstOrDefault(static row => row.Message?.msg is NotifySayText { User.Userid: 7 })?.Node;
        static bool IsDressed() => Ann()!.FindBelow("skin") is { ActiveSelf: true };
    }

    [Fact]
    public void The_line_of_who_has_come_in_names_the_last_one()
    {
        Room.OnNoticeUserLog(new NoticeUserLog { User = new UserModel { Userid = 7, Name = "Ann" }, Online = 9 });
        TestApp.Until(() => Lines.Any(line => line.Contains("Ann")));
        Room.OnNoticeUserLog(new NoticeUserLog { User = new UserModel { Userid = 8, Name = "Cleo" }, Online = 10 });
        TestApp.Until(() => Lines.Any(line => line.Contains("Cleo")) && !Lines.Any(line => line.Contains("Ann")));
    }

    [Fact]
    public void Members_are_known_by_the_tag_of_their_club()
    {
        RoomMessageLogic.Inst.LogicData.OnNoticeChatText(new NotifySayText { User = new UserTinyModel { Userid = 7, Name = "Ann", Level = 12, userRole = 1 }, Text = "Welcome!" });
        RoomMessageLogic.Inst.LogicData.OnNoticeChatText(new NotifySayText { User = new UserTinyModel { Userid = 8, Name = "Cleo", Level = 12, userRole = 3, memberLevel = 9 }, Text = "Hello!" });
        RoomMessageLogic.Inst.LogicData.OnNoticeChatText(new NotifySayText { User = new UserTinyModel { Userid = 9, Name = "Dina", Level = 12 }, Text = "Who are you?" });
        TestApp.Until(() => Lines.Any(line => line.Contains("Who are you?")));
        Hand.See(UIDataMgr.UIChatRoom, "lines");
        Assert.True(Tag("Hello!"));
        Assert.False(Tag("Who are you?"));

        bool Tag(string words) => Screen.GetComponentsInChildren<RoomMessageItem>().First(line => line.Node.FindBelow("words")!.GetComponent<Text>()!.Content.Contains(words)).Node.FindBelow("club")!.ActiveSelf;
    }

    [Fact]
    public void A_badge_that_comes_late_is_seen_on_nobody_else()
    {
        using var pictures = new PictureServer();
        TestApp.Until(static () => Room.badgeConfig != null);
        // Those who are here have greeted him.
        TestApp.Run(10);
        Talk.OnNoticeChatText(new NotifySayText { User = new UserTinyModel { Userid = 7, Name = "Ann", Badge = 1 }, Text = "Welcome!" });
        Talk.OnNoticeChatText(new NotifySayText { User = new UserTinyModel { Userid = 8, Name = "Cleo", Badge = 2 }, Text = "Hello!" });
        Talk.OnNoticeChatText(new NotifySayText { User = new UserTinyModel { Userid = 9, Name = "Dina" }, Text = "Who are you?" });
        TestApp.Until(() => Lines.Any(line => line.Contains("Who are you?")));
        var (ann, cleo, dina) = (Of(7), Of(8), Of(9));
        Room.badgeConfig = [new() { BadgeId = 1, ImgUrl = pictures.AddPicture("/late.png", 40, 40) }, new() { BadgeId = 2, ImgUrl = pictures.AddPicture("/later.png", 40, 40) }];

        var row = Screen.GetComponentsInChildren<RoomMessageItem>().First(row => row.Message == dina);
        var badge = row.Node.FindBelow("badge")!.GetComponent<Image>()!;
        row.Show(ann);
        row.Show(dina);
        TestApp.Until(() => pictures.Asked.Count > 0);
        TestClient.Settle();
        var isSeen = badge.Node.ActiveSelf;
        row.Show(ann);
        TestApp.Until(() => badge.Sprite != null);
        row.Show(cleo);
        Assert.Equal((false, null), (isSeen, badge.Sprite));

        static RoomMessage Of(int id) => Screen.GetComponentsInChildren<RoomMessageItem>().First(row => row.Message?.msg is NotifySayText said && said.User.Userid == id).Message!;
    }

    [Fact]
    public void Whoever_gives_or_sends_something_wears_the_letters_of_the_club_in_which_he_is()
    {
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Other }));
        var (giver, receiver) = client.Server.Play((LocalServer.Rooms rooms) =>
        {
            rooms.Find(House)!.ClubName = "OURS";
            rooms.Find(Other)!.ClubName = "SEA";
            return (rooms.Find(Other)!.Guests.First(static guest => guest.ClubLevel > 0), rooms.GuestOf(ben.Id)!);
        });
        var castle = client.Server.Play((GoodsCatalogue goods) => goods.Find(GoodsKind.RoomGifts, 80_008)!);
        client.Server.Play((LocalServer.RoomGifts gifts) => gifts.Give(giver, receiver, castle, 1));
        TestApp.Until(static () => Talk.worldMessages.Count > 0);
        Hand.Tap(UIDataMgr.UIChatRoom, "world");
        TestApp.Until(static () => Tags().SequenceEqual(["SEA"]));

        static IEnumerable<string> Tags() => Screen.GetComponentsInChildren<RoomMessageItem>().Select(static row => row.Node.FindBelow("club")!).Where(static club => club.ActiveSelf).Select(static club => club.GetComponentInChildren<Text>()!.Content);
    }

    [Fact]
    public void Nobody_is_asked_to_join_any_more_once_he_has_joined()
    {
        client.LinkPhone();
        TestApp.Until(static () => Lines.Contains(LocalizationManager.GetLocalizationData("room_join_hint")));
        RoomLogic.RequestRoomJoin(0);
        TestApp.Until(static () => Room.userModel.Value!.GetUserRole() == RoomEnum.UserRoleEnum.Member);
        TestClient.Settle();
        Assert.Contains(LocalizationManager.GetLocalizationData("room_joined"), Lines);
    }

    [Fact]
    public void Whoever_joins_while_an_invitation_waits_for_him_is_not_asked_afterwards()
    {
        client.LinkPhone();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRJoinRoom);
        Room.OnNoticeMemberInvite(new UserTinyModel { Userid = 7, Name = "Ann" });
        RoomLogic.RequestRoomJoin(0);
        TestApp.Until(static () => Room.userModel.Value!.GetUserRole() == RoomEnum.UserRoleEnum.Member);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRJoinRoom);
        TestApp.Run(3);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
    }

    [Fact]
    public void Whoever_joins_just_when_the_owner_asks_for_more_doesnt_pay_that()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRJoinRoom);
        TestClient.Settle();
        var join = Hand.Part(UIDataMgr.UICRJoinRoom, "m_join");
        Assert.False(Surprise.IsAt(join));
        FrameContext.Post(static () =>
        {
            Room.webRoomInfo.Value!.SetDues(900);
            Room.webRoomInfo.ForceUpdate();
        });
        TestApp.Run(0.1);
        Assert.True(Surprise.IsAt(join));
    }

    [Fact]
    public void A_dice_is_seen_among_the_games_and_among_all_lines()
    {
        RoomLogic.Inst.RequestJoyRoll();
        TestApp.Until(() => Lines.Any(line => line.Contains("threw the dice")));
        Hand.Tap(UIDataMgr.UIChatRoom, "game");
        TestApp.Until(() => Lines.Length == 1);
        Assert.Contains("threw the dice", Lines[0]);
        client.AssertNothingFailed();
    }

    /// <summary>Whoever has come in last stays below, so that each line moves the others into other rows.</summary>
    [Fact]
    public void A_dice_that_has_fallen_lies_still_whatever_is_said_after_it()
    {
        RoomLogic.Inst.RequestJoyRoll();
        TestApp.Until(static () => Dice() != null);
        TestApp.Run(2);
        Assert.False(Dice()!.IsPlaying);
        RoomMessageLogic.Inst.LogicData.OnChatText(new SayTextRes { Text = "Six!" });
        TestApp.Until(() => Lines.Any(static line => line.Contains("Six!")));
        TestApp.Run(0.05);
        Assert.False(Dice()!.IsPlaying);

        static Skeleton? Dice() => Screen.GetComponentsInChildren<LineSticker>().Select(static sticker => sticker.GetComponent<Skeleton>()!).FirstOrDefault(static figure => figure.Data.EndsWith("Dice"));
    }

    [Fact]
    public void A_channel_that_bothers_him_loses_its_tab()
    {
        var tabs = Screen.FindBelow("messageTab")!;
        Hand.Tap(UIDataMgr.UIChatRoom, "game");
        Hold(tabs.Find("game")!);
        Hand.Tap(UIDataMgr.UIChatRoom, "channels/menu/game");
        Assert.False(tabs.Find("game")!.ActiveSelf);
        Assert.Equal(0, RoomMessageLogic.Inst.LogicData.messageTabIndex);
        Hand.Tap(UIDataMgr.UIChatRoom, "channels/away");
        Hold(tabs.Find("all")!);
        Assert.All(Hand.Part(UIDataMgr.UIChatRoom, "channels/menu")!.WorldCorners(), static corner => Assert.InRange(corner.X, -540, 540));
        Hand.Tap(UIDataMgr.UIChatRoom, "channels/menu/game/toggle");
        Assert.True(tabs.Find("game")!.ActiveSelf);
        Assert.Equal(1, RoomMessageLogic.Inst.LogicData.messageTabIndex);

        // It doesn't lie over what he talks about.
        Pointer.Tap(Scene.FindComponent<RoomChatInput>()!.Node);
        TestApp.Until(static () => Hand.Part(UIDataMgr.UIChatRoom, "channels") == null);
        Pointer.Select(null);

        Hold(tabs.Find("all")!);
        Hand.See(UIDataMgr.UIChatRoom, "channels/menu");
        Keys.Press("Escape");
        TestApp.Run(0.5);
        Assert.Equal((true, false), (UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom), Hand.Shows(UIDataMgr.UIChatRoom, "channels")));
        client.AssertNothingFailed();

        static void Hold(Node tab)
        {
            Pointer.Down(tab.LocalToWorld(tab.Rect.Centre));
            TestApp.Run(0.5);
            Pointer.Up(tab.LocalToWorld(tab.Rect.Centre));
            TestApp.Run(0.1);
        }
    }

    [Fact]
    public void Who_reads_old_lines_keeps_his_place_and_is_told_of_new_ones()
    {
        for (var i = 0; i < 40; i++)
            Say($"old {i}");
        TestApp.Run(1);
        var list = Screen.FindBelow("lines")!.GetComponent<List>()!;
        list.MoveTo(5);
        TestApp.Run(0.2);
        var before = Lines;
        for (var i = 0; i < 10; i++)
            Say($"new {i}");
        TestApp.Run(1);
        Assert.Equal(before, Lines);
        Hand.Tap(UIDataMgr.UIChatRoom, "newLines");
        TestApp.Until(() => Lines.Any(line => line.Contains("new 9")));
        Assert.True(list.IsAtEnd);
    }

    [Fact]
    public void A_line_that_he_hides_goes_also_when_he_reads_far_above_the_newest()
    {
        for (var i = 0; i < 60; i++)
            Say($"line {i}.");
        TestApp.Run(1);
        var list = Screen.FindBelow("lines")!.GetComponent<List>()!;
        list.MoveTo(10);
        TestApp.Run(0.5);
        var hidden = Screen.GetComponentsInChildren<RoomMessageItem>().First(static row => row.Message?.msg is NotifySayText && Pointer.Reaches(row.Node)).Message!;
        Talk.RemoveMessage(hidden.msgId);
        TestApp.Run(0.5);
        Assert.DoesNotContain(Lines, line => line.Contains(((NotifySayText)hidden.msg).Text));
    }

    [Fact]
    public void Old_lines_stay_before_whoever_reads_them_when_the_room_has_another_notice()
    {
        for (var i = 0; i < 40; i++)
            Say($"old {i}");
        TestApp.Run(1);
        Screen.FindBelow("lines")!.GetComponent<List>()!.MoveTo(10);
        TestApp.Run(0.5);
        var read = Screen.GetComponentsInChildren<RoomMessageItem>().First(static row => Pointer.Reaches(row.Node)).Message!;
        var place = PlaceOf(read);
        Room.OnChangeRoomNotice("Bring tea.");
        TestApp.Run(0.5);
        Assert.Equal(place, PlaceOf(read));

        static float PlaceOf(RoomMessage line) => MathF.Round(Screen.GetComponentsInChildren<RoomMessageItem>().Single(row => row.Message == line).Node.WorldCorners()[1].Y);
    }

    [Fact]
    public void Who_reads_what_was_played_long_ago_is_told_of_new_games_and_of_nothing_else()
    {
        void Play(int times)
        {
            for (var time = 0; time < times; time++)
                RoomMessageLogic.Inst.LogicData.Tell(RoomEnum.ChatType.LuckyNumber, new ClientJoyModel(new ClientUserTinyModel(new UserTinyModel { Userid = ben.Id, Name = "Ben" }), RoomEnum.ChatType.LuckyNumber, time));
            TestApp.Run(1);
        }

        Hand.Tap(UIDataMgr.UIChatRoom, "messageTab/game");
        Play(40);
        Screen.FindBelow("lines")!.GetComponent<List>()!.MoveTo(5);
        TestApp.Run(0.2);
        Say("nice");
        TestApp.Run(1);
        Assert.False(Hand.Shows(UIDataMgr.UIChatRoom, "newLines"));
        Play(3);
        Assert.Contains("3", Hand.Text(UIDataMgr.UIChatRoom, "newLinesText"));
        Hand.Tap(UIDataMgr.UIChatRoom, "newLines");
        TestApp.Run(1);
        Assert.True(Screen.FindBelow("lines")!.GetComponent<List>()!.IsAtEnd && !Hand.Shows(UIDataMgr.UIChatRoom, "newLines"));
    }

    [Fact]
    public void Who_sees_the_newest_line_goes_on_seeing_it_when_a_panel_opens_below()
    {
        for (var i = 0; i < 40; i++)
            Say($"old {i}");
        TestApp.Run(1);
        var talk = Screen.FindBelow("talk")!;
        talk.OffsetMin += new System.Numerics.Vector2(0, 250);
        TestApp.Run(0.2);
        Say("new");
        TestApp.Until(() => Lines.Any(line => line.Contains("new")));
        Assert.True(Screen.FindBelow("lines")!.GetComponent<List>()!.IsAtEnd);
        Assert.False(Screen.FindBelow("newLines")!.ActiveSelf);
    }

    [Theory]
    [InlineData(RoomMessageData.RoomTab)]
    [InlineData(RoomMessageData.GameTab)]
    public void Whoever_sends_a_moving_picture_sees_it_whatever_he_was_reading(int tab)
    {
        for (var i = 0; i < 40; i++)
            Say($"old {i}");
        TestApp.Run(0.5);
        Screen.FindBelow("messageTab")!.GetComponent<TabGroup>()!.index = tab;
        Screen.FindBelow("lines")!.GetComponent<List>()!.MoveTo(0);
        TestApp.Run(0.5);
        var me = new UserTinyModel { Userid = PlayerData.Inst.id, Name = "I" };
        RoomMessageLogic.Inst.LogicData.OnNoticeSpecSticker(new NotifySendSpecSticker { User = me, sId = 1 });
        TestApp.Run(0.5);
        Assert.Contains(Screen.GetComponentsInChildren<RoomMessageItem>(), static line => line.Message?.msg is NotifySendSpecSticker);
    }

    [Fact]
    public void Who_sees_the_newest_line_goes_on_seeing_it_when_another_one_grows()
    {
        Room.userModel.Value!.SetUserRole(RoomEnum.UserRoleEnum.Member);
        for (var i = 0; i < 40; i++)
            Say($"old {i}");
        RoomMessageLogic.Inst.LogicData.Tell(RoomEnum.ChatType.JoinRoom, new MemberTeamJoin());
        TestApp.Run(1);
        Room.OnRoomMemberRemove(PlayerData.Inst.id);
        TestApp.Run(0.5);
        Say("new");
        TestApp.Run(0.5);
        Assert.Equal((true, false), (Screen.FindBelow("lines")!.GetComponent<List>()!.IsAtEnd, Screen.FindBelow("newLines")!.ActiveSelf));
    }

    static void Say(string text) => RoomMessageLogic.Inst.LogicData.OnNoticeChatText(new NotifySayText { User = new UserTinyModel { Userid = 7, Name = "Ben" }, Text = text });

    [Theory]
    [InlineData("سلمى! Come in, sit down", "left")]
    [InlineData("سلمى هنا مع Ben", "right")]
    public void A_line_is_read_in_its_own_language_whatever_name_it_begins_with(string line, string way)
    {
        Room.userList.Value!.Add(new ClientUserTinyModel(new UserTinyModel { Userid = 8, Name = "سلمى" }).ToClientUserModel());
        Say(line);
        TestApp.Until(() => Lines.Any(text => text.Contains($"<way={way}>{line}")));
    }

    [Fact]
    public void A_name_leads_to_its_card_words_to_a_mention_and_a_gift_can_be_given_back()
    {
        var ben = new UserTinyModel { Userid = 7, Name = "Ben", Level = 12 };
        Say("Hello there");
        TapWords("Hello there");
        Assert.Equal(7, RoomMessageLogic.Inst.LogicData.atMessage.Value?.GetUserId());
        TapName("Hello there");
        Hand.See(UIDataMgr.UIRoomPlayerCard, "Panel");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoomPlayerCard);

        RoomMessageLogic.Inst.LogicData.OnNoticeSendGift(new NotifySendGift
        {
            User = ben,
            toUser = Room.userModel.Value!.ToUserTinyModel(),
            Gift = new GiftView { Id = 80_001, Num = 3 },
            Room = new RoomView { Roomid = House },
        });
        TestApp.Until(() => Lines.Any(text => text.Contains("×3")));
        var gift = Screen.GetComponentsInChildren<RoomMessageItem>().Single(item => item.Message?.msg is ClientNoticeGift).Node;
        TestApp.Until(() => gift.FindBelow("gift")!.ActiveSelf);
        TestApp.Run(0.5);
        Pointer.Tap(gift.FindBelow("way")!);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UICRGifts));
        TestApp.Until(() => RoomGiftLogic.Inst.LogicData.m_sendToUser?.GetUserId() == 7);
        client.AssertNothingFailed();
    }

    /// <summary>Each kind of news has its words, in every language of which the texts are complete.</summary>
    [Fact]
    public void Nothing_that_happens_is_told_without_words()
    {
        var ben = new UserTinyModel { Userid = 7, Name = "Ben <b>", Level = 12 };
        var guest = new ClientUserTinyModel(ben).ToClientUserModel();
        var talk = RoomMessageLogic.Inst.LogicData;
        var countdown = new TimerModel { Uuid = "a", T = TimerType.TimerCountdown, Owner = ben, Duration = 5000 };
        talk.OnTimerStart(new NotifyStartTimer { M = countdown });
        talk.OnTimerStop(new NotifyStopTimer { Uuid = "a", Elapsed = 9000, Duration = 5000 });
        talk.OnTimerStop(new NotifyStopTimer { Uuid = "unknown" });
        TestApp.Until(() => RoomLogic.Inst.LogicData.webRoomInfo.Value != null);
        foreach (var level in Enum.GetValues<ChatLimit>())
            talk.OnChatLimit("Ben", RoomEnum.UserRoleEnum.Owner, (int)level);
        Assert.Equal(3, RoomLogic.Inst.LogicData.webRoomInfo.Value?.ChatLimitLevel);
        foreach (var kind in (RoomEnum.ChatType[])[RoomEnum.ChatType.AdvancedMemberEnter, RoomEnum.ChatType.WeekStarEnter, RoomEnum.ChatType.MangeRebroadcast])
            talk.Tell(kind, guest);
        talk.Tell(RoomEnum.ChatType.JoinRoom, new MemberTeamJoin());
        talk.Tell(RoomEnum.ChatType.VoteDetails, new NotifyEndVote());
        talk.Tell(RoomEnum.ChatType.StarGift, new LightingGameSummaryRes());
        talk.Tell(RoomEnum.ChatType.BingoOpenHope, new NotifyBingoGameOpeningHope { sendUser = ben });
        TestApp.Until(() => Lines.Any(line => line.Contains("bingo")));

        var list = Screen.FindBelow("lines")!.GetComponent<List>()!;
        var told = new HashSet<string>();
        for (var i = 0; i < list.Count; i++)
        {
            list.MoveTo(i);
            told.UnionWith(Lines);
        }
        Assert.DoesNotContain(told, line => line.Trim().Length < 3 || line.Contains("ids_"));
        Assert.Contains(told, line => line.Contains("00:05.000") && line.Contains("00:00.000"));
    }
}
