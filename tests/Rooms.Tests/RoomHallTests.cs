using ChatRoom;
using Web;

namespace Vorna.Tests;

/// <summary>The lists of rooms and the own room, asked of the real server.</summary>
public sealed class RoomHallTests : IDisposable
{
    readonly TestClient client = new();

    public RoomHallTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    static CRPlazaLogic Hall => CRPlazaLogic.Inst;
    static CRPlazaData Data => Hall.LogicData;

    static RoomView Room(long id) => new() { RoomId = id, Name = $"Room {id}", Image = "", Notice = "" };

    [Fact]
    public void A_swipe_turns_the_page_and_a_pull_hides_the_bars_for_a_while()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        Hand.See(UIDataMgr.UIChatHall, "all/loopView");
        TestApp.Until(() => Cards().Any());
        TestApp.Run(0.5);
        Pull(new(0, 600));
        Assert.False(Hand.Shows(UIDataMgr.UIChatHall, "strip"));
        Hand.See(UIDataMgr.UIChatHall, "pages");
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIChatHall, "strip"));

        Pull(new(-700, 0));
        TestApp.Until(() => GameHallData.currentRoomTab == HallRoomTab.MINE);
        Hand.See(UIDataMgr.UIChatHall, "btnCreate");
        Hand.Tap(UIDataMgr.UIChatHall, "allPage");
        Hand.See(UIDataMgr.UIChatHall, "allPage");
        Assert.InRange(Hand.Part(UIDataMgr.UIChatHall, "all")!.Position.X, -541, -539);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_leaves_his_room_from_its_small_picture_sees_how_many_are_there_now()
    {
        Door.Enter(Door.Furnish());
        Hand.Tap(UIDataMgr.UIChatRoom, "minify");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        Hand.Tap(UIDataMgr.UIChatHall, "minePage");
        Hand.See(UIDataMgr.UIChatHall, "own");
        TestClient.Settle();
        // People of the house may come in meanwhile.
        Data.MyRoom.Value!.OnlineCnt = 77;
        EventManager.Inst.UpdateMyRoom.Invoke(Data.MyRoom.Value);
        Assert.Equal("77", Count());
        Hand.Tap(UIDataMgr.UIRoomMinify, "leave");
        TestApp.Until(static () => Count() != "77");

        static string Count() => Hand.Text(UIDataMgr.UIChatHall, "own/roomHot/txtHot");
    }

    static IEnumerable<ChatRoomWidget> Cards() => UIManager.Inst.GetUI(UIDataMgr.UIChatHall)!.Node.GetComponentsInChildren<ChatRoomWidget>();

    static void Pull(System.Numerics.Vector2 way, string page = "all")
    {
        var list = Hand.Part(UIDataMgr.UIChatHall, $"{page}/loopView")!;
        var start = list.LocalToWorld(list.Rect.Centre);
        Engine.Pointer.Down(start);
        for (var step = 1; step <= 12; step++)
        {
            TestApp.Run(0.04f);
            Engine.Pointer.Move(start + way * step / 12);
        }
        TestApp.Run(0.4f);
        Engine.Pointer.Up(start + way);
    }

    [Fact]
    public void The_card_of_a_room_shows_what_is_played_there()
    {
        var rooms = client.Server.Play((LocalServer.Rooms rooms) => rooms.All.OrderByDescending(static room => room.Count).ToArray());
        var room = client.Server.Play((LocalServer.RedPacks packs) => rooms.First(room => packs.Drop(room, 200)).Id);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        TestApp.Until(() => Cards().Any(card => card.RoomID == room));
        var games = Cards().First(card => card.RoomID == room).Node.GetComponentsInChildren<AutoScrollRoomEvent>().Single().Node;
        TestApp.Until(() => games.GetComponentsInChildren<Engine.Image>().Any(static image => image.Node.Name == "picture" && image.Sprite != null));
        Hand.Draw("red pack");
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData("")]
    [InlineData("STAR")]
    public void A_room_in_which_most_is_given_has_the_tag_of_its_club_also_before_that_has_a_name(string club)
    {
        var room = client.Server.Play((LocalServer.Rooms rooms) => rooms.All.MaxBy(static room => room.Count)!);
        var today = client.Server.Play((LocalServer.ServerClock clock) => clock.Today.DayNumber);
        client.Server.Play((LocalServer.Database database) =>
        {
            room.ClubName = club;
            database.Execute($"INSERT INTO gift_days VALUES ({today}, {room.Id}, {PlayerData.Inst.id}, {LocalServer.ComputerPlayers.FirstId}, {100_000_000}, 0)");
        });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        TestApp.Until(() => Cards().Any(card => card.RoomID == room.Id));
        var tag = Cards().First(card => card.RoomID == room.Id).Node.FindBelow("goNormalClub")!;
        Assert.Equal((true, club.Length > 0), (tag.ActiveSelf, tag.Find("clubName")!.ActiveSelf));
        Assert.Equal("saffron", tag.GetComponent<Engine.Image>()!.Fill);
        Hand.Draw($"best room {club}");
    }

    [Fact]
    public void Whoever_opens_his_laptop_again_sees_the_rooms_as_they_are_now()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        TestApp.Until(() => Cards().Any());
        var room = Cards().First().RoomID;
        var found = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!);
        var games = () => Cards().FirstOrDefault(card => card.RoomID == room)?.Node.GetComponentsInChildren<AutoScrollRoomEvent>().Count() ?? 0;
        Assert.Equal(0, games());
        Engine.Scene.Current.SetPaused(true);
        Engine.Clock.Advance(3600);
        client.Server.Play((LocalServer.RedPacks packs) => packs.Drop(found, 200));
        Engine.Scene.Current.SetPaused(false);
        client.LoseLine();
        TestApp.Until(() => games() > 0);
    }

    [Fact]
    public void Whoever_taps_a_room_just_when_the_list_comes_anew_goes_into_no_other()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        TestApp.Until(() => Cards().Any());
        TestApp.Run(1);
        var (card, room) = (Cards().First(), Cards().First().RoomID);
        Assert.False(Engine.Surprise.IsAt(card.Node));
        Engine.FrameContext.Post(static () =>
        {
            Data.GetRooms(RoomTab.Popular)!.Reverse();
            Data.BannerLists.ForceUpdate();
        });
        TestApp.Until(() => card.RoomID != room);
        Assert.True(Engine.Surprise.IsAt(card.Node));
    }

    [Fact]
    public void Among_the_rooms_where_he_has_been_no_card_shows_what_was_played_there_then()
    {
        var visited = Room(7);
        visited.GameInRooms.Add(GameInRoom.GameRedPack);
        Hall.OnEnterRoom(visited);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        Hand.Tap(UIDataMgr.UIChatHall, "minePage");
        TestApp.Until(static () => Cards().Any(static card => card.RoomID == 7));
        Assert.Empty(Cards().Single(static card => card.RoomID == 7).Node.GetComponentsInChildren<AutoScrollRoomEvent>());
    }

    [Fact]
    public void New_events_lie_folded_at_the_edge_until_somebody_wants_to_see_them()
    {
        ActivityLogic.Inst.RequestHomeActivity(true);
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        Hand.Tap(UIDataMgr.UIChatHall, "floats/events/activeObject/btn_unfold");
        Hand.See(UIDataMgr.UIChatHall, "activityObject");
        Pull(new(0, 600));
        Assert.False(Hand.Shows(UIDataMgr.UIChatHall, "activityObject"));
        Hand.See(UIDataMgr.UIChatHall, "btn_unfold");
        Hand.Tap(UIDataMgr.UIChatHall, "minePage");
        Hand.See(UIDataMgr.UIChatHall, "mine/loopView/header/events/activeObject");
        client.AssertNothingFailed();
    }

    [Fact]
    public void His_own_room_goes_away_with_the_lists_and_their_tabs_stay()
    {
        for (var id = 1; id <= 12; id++)
            Hall.OnEnterRoom(Room(id));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        Hand.Tap(UIDataMgr.UIChatHall, "minePage");
        Hand.See(UIDataMgr.UIChatHall, "btnCreate");
        var (card, tabs) = (Top("btnCreate"), Top("mine/loopView/header/tabs"));
        Pull(new(0, 200), "mine");
        TestApp.Run(0.5);
        Assert.InRange(Top("btnCreate") - card, 100, 200);
        Assert.Equal(Top("btnCreate") - card, Top("mine/loopView/header/tabs") - tabs, 1f);
        Pull(new(0, 900), "mine");
        TestApp.Run(0.5);
        Assert.Equal(tabs + 404, Top("mine/loopView/header/tabs"), 1f);
        Hand.See(UIDataMgr.UIChatHall, "mine/loopView/header/tabs");
        client.AssertNothingFailed();

        static float Top(string path) => Hand.Part(UIDataMgr.UIChatHall, path)!.Position.Y;
    }

    [Fact]
    public void A_room_that_he_has_just_followed_stands_in_his_list()
    {
        const long house = 100_001;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        Hand.Tap(UIDataMgr.UIChatHall, "minePage");
        Hand.Part(UIDataMgr.UIChatHall, "mine/loopView/header/tabs")!.GetComponent<TabGroup>()!.index = (int)RoomTab.Follow;
        TestApp.Until(static () => Data.GetRooms(RoomTab.Follow) is { Count: 0 });
        Door.Enter(house);
        RoomLogic.Inst.RequestFollow(true);
        TestApp.Until(static () => RoomLogic.Inst.LogicData.webRoomInfo.Value!.IsFollowed());
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        TestApp.Run(0.5);
        Assert.Equal([house], Data.GetRooms(RoomTab.Follow)!.Select(static room => room.RoomId));
    }

    [Fact]
    public void A_room_that_the_server_doesnt_find_any_more_is_not_said_to_be_followed()
    {
        Door.Enter(100_001);
        RoomLogic.Inst.LogicData.roomId = 4711;
        RoomLogic.Inst.RequestFollow(true);
        TestClient.Settle();
        Assert.False(RoomLogic.Inst.LogicData.webRoomInfo.Value!.IsFollowed());
    }

    static Engine.Node OpenMine(RoomTab list)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        Hand.Tap(UIDataMgr.UIChatHall, "minePage");
        Hand.Part(UIDataMgr.UIChatHall, "mine/loopView/header/tabs")!.GetComponent<TabGroup>()!.index = (int)list;
        return Hand.Part(UIDataMgr.UIChatHall, "mine")!;
    }

    [Fact]
    public void Whoever_has_followed_a_proposed_room_and_pulls_the_list_sees_that_one_alone()
    {
        var page = OpenMine(RoomTab.Follow);
        TestApp.Until(() => page.GetComponentsInChildren<ChatRoomWidget>().Count(static card => card.btnFollow.Node.ActiveInHierarchy) > 1);
        var first = page.GetComponentsInChildren<ChatRoomWidget>().First(static card => card.btnFollow.Node.ActiveInHierarchy);
        var room = first.RoomID;
        first.btnFollow.onClick.Invoke();
        TestApp.Until(() => page.GetComponentsInChildren<ChatRoomWidget>().All(card => card.RoomID != room));
        Pull(new(0, -600), "mine");
        TestApp.Until(static () => Data.GetRooms(RoomTab.Follow) is { Count: 1 });
        TestApp.Run(1);
        Assert.Equal([room], page.GetComponentsInChildren<ChatRoomWidget>().Select(static card => card.RoomID));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_list_that_could_not_be_pulled_anew_is_asked_for_when_he_comes_back_to_it()
    {
        const long house = 100_001;
        client.Server.Play((LocalServer.RoomBook book) => book.Follow(PlayerData.Inst.id, client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(house)!)));
        var page = OpenMine(RoomTab.Follow);
        TestApp.Until(() => page.GetComponentsInChildren<ChatRoomWidget>().Any(static card => card.RoomID == house));
        TestApp.Run(0.5);
        var settings = DeploymentSettings.Current;
        DeploymentSettings.Current = settings with { RoomApiUrl = "http://127.0.0.1:9" };
        Pull(new(0, -600), "mine");
        Hand.See(UIDataMgr.UIChatHall, "net_error");
        DeploymentSettings.Current = settings;
        var tabs = Hand.Part(UIDataMgr.UIChatHall, "mine/loopView/header/tabs")!.GetComponent<TabGroup>()!;
        tabs.index = (int)RoomTab.Recently;
        tabs.index = (int)RoomTab.Follow;
        TestApp.Until(static () => Data.GetRooms(RoomTab.Follow) is { Count: 1 });
    }

    [Fact]
    public void No_room_is_proposed_to_whoever_belongs_to_it()
    {
        var before = Ask();
        client.Server.Play((LocalServer.RoomBook book) =>
            book.SetRole(PlayerData.Inst.id, client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(before[0])!), LocalServer.RoomRole.Member));
        Assert.DoesNotContain(before[0], Ask());

        static long[] Ask()
        {
            long[]? proposed = null;
            CRPlazaLogic.RequestRecommand(rooms => proposed = [.. rooms.Select(static room => room.RoomId)]);
            TestApp.Until(() => proposed != null);
            return proposed!;
        }
    }

    [Fact]
    public void Nobody_is_led_into_a_room_that_has_just_sent_him_out()
    {
        foreach (var goal in Ask())
            client.Server.Play((LocalServer.RoomBook book) => book.SendOut(PlayerData.Inst.id, client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(goal)!)));
        Assert.All(Ask(), goal => Assert.True(MayEnter(goal)));

        bool MayEnter(long room) => client.Server.Play((LocalServer.RoomBook book) => book.MayEnter(PlayerData.Inst.id, client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!)));

        // After a game, from the hall, and to follow it.
        static long[] Ask()
        {
            long first = 0, guided = 0, proposed = 0;
            CRPlazaLogic.RequestEnterRecommend(reply => first = reply.RoomLists[0].RoomId, null);
            CRPlazaLogic.RequestRoomGuide(guide => guided = guide.Room!.RoomId);
            CRPlazaLogic.RequestRecommand(rooms => proposed = rooms[0].RoomId);
            TestApp.Until(() => first != 0 && guided != 0 && proposed != 0);
            return [first, guided, proposed];
        }
    }

    [Fact]
    public void A_late_page_leaves_no_gap_in_a_list_that_has_begun_anew()
    {
        for (var page = 1; page <= 2; page++)
            Data.UpdateRoom(RoomTab.New, [Room(page)], page);
        Data.UpdateRoom(RoomTab.New, [Room(1)], 1);
        Data.UpdateRoom(RoomTab.New, [Room(3)], 3);
        Data.UpdateRoom(RoomTab.New, [Room(2)], Data.GetRoomPage(RoomTab.New));
        Assert.Equal([1, 2], Data.GetRooms(RoomTab.New)!.Select(static room => room.RoomId));
    }

    [Fact]
    public void Rooms_come_page_by_page_and_none_twice()
    {
        List<RoomView>? first = null, second = null;
        Hall.RequestRoomList(RoomTab.Popular, 1, rooms => first = rooms, null, 0, 0);
        TestApp.Until(() => first != null);
        Assert.NotEmpty(first!);
        Assert.Equal(2, Data.GetRoomPage(RoomTab.Popular));

        Hall.RequestRoomList(RoomTab.Popular, 2, rooms => second = rooms, null, 0, 0);
        TestApp.Until(() => second != null);
        Data.UpdateRoom(RoomTab.Popular, first!, 3);
        var ids = Data.GetRooms(RoomTab.Popular)!.ConvertAll(room => room.RoomId);
        Assert.Equal(ids.Distinct(), ids);
        Assert.Equal(first!.Concat(second!).Select(room => room.RoomId).Distinct(), ids);
    }

    [Fact]
    public void A_list_that_is_on_its_way_looks_neither_empty_nor_lost_behind_another()
    {
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold(RoomApiProtocal.RoomListPopular));
        Engine.Pointer.Tap(Hand.Part(UIDataMgr.UINavBar, "chat")!);
        Live();
        Assert.Equal((true, false), (Shows("loading"), Shows("no_room")));

        var tabs = Page().FindBelow("tabs")!.GetComponent<TabGroup>()!;
        tabs.index = (int)RoomTab.New;
        TestApp.Until(static () => Data.GetRooms(RoomTab.New) != null);
        tabs.index = (int)RoomTab.Popular;
        Live();
        Assert.Equal((true, false), (Shows("loading"), Shows("no_room")));
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release(RoomApiProtocal.RoomListPopular));
        TestApp.Until(static () => Page().GetComponentsInChildren<ChatRoomWidget>().Any());

        static void Live()
        {
            var end = Engine.Clock.RealTime + 1;
            TestApp.Until(() => Engine.Clock.RealTime > end);
        }

        static Engine.Node Page() => Engine.Scene.Current.Root.GetComponentInChildren<UIChatHall_All>()!.Node;
        static bool Shows(string name) => Page().All().Any(node => node.Name == name && node.ActiveInHierarchy);
    }

    [Fact]
    public void Whoever_chooses_another_language_finds_its_rooms_first_and_reads_the_banners_in_it()
    {
        Hand.Tap(UIDataMgr.UINavBar, "chat");
        TestApp.Until(static () => Data.GetRooms(RoomTab.Popular) != null && Data.BannerLists.Value is { Count: > 0 });
        var (room, banner) = (Data.GetRooms(RoomTab.Popular)![0].RoomId, Data.BannerLists.Value![0].Banner.Title);
        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Spanish);
        LoginHttpRequest.TellLanguage();
        TestApp.Until(() => Data.GetRooms(RoomTab.Popular)?[0].RoomId is { } first && first != room && Data.BannerLists.Value![0].Banner.Title != banner);
    }

    [Fact]
    public void What_his_own_room_is_about_stands_on_its_card_in_his_language()
    {
        const int games = 2;
        var own = Door.Furnish();
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(own)!.Label = games);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        Hand.Tap(UIDataMgr.UIChatHall, "minePage");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIChatHall, "roomTag/Label") == "Games");
        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Spanish);
        LoginHttpRequest.TellLanguage();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIChatHall, "roomTag/Label") == "Juegos");
    }

    [Fact]
    public void A_banner_between_the_rooms_leads_into_one()
    {
        // No present that leads into a room now: it would lie over the banners.
        THelper.SecondsCD(nameof(UIDataMgr.UISeduceEnterRoom), int.MaxValue);
        Hand.Tap(UIDataMgr.UINavBar, "chat");
        TestApp.Until(() => Vorna.Engine.Scene.Current.Root.GetComponentInChildren<CRBannerItem>() != null);
        var first = Vorna.Engine.Scene.Current.Root.GetComponentInChildren<CRBannerItem>()!;
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISeduceEnterRoom);
        TestApp.Run(0.5);
        // The banners turn by themselves, also while the room answers.
        var room = long.Parse(Data.BannerLists.Value![first.GetIndex()].Banner.Url);
        Vorna.Engine.Pointer.Tap(first.Node);
        TestApp.Until(() => RoomLogic.Inst.LogicData.roomLogined.Value);
        Assert.Equal(room, RoomLogic.Inst.LogicData.roomId);
    }

    [Fact]
    public void The_way_to_the_rooms_tells_how_many_there_are()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        Hand.See(UIDataMgr.UIMain, "2013/state/text");
        var open = client.Server.Play((LocalServer.Rooms rooms) => rooms.All.Count(static room => room.Count > 0));
        Assert.Equal($"{open}", Hand.Text(UIDataMgr.UIMain, "2013/state/text"));
    }

    [Fact]
    public void A_player_opens_a_room_of_his_own_and_finds_it_again()
    {
        var told = 0;
        Hall.RequestMyRoom(_ => told++);
        TestApp.Until(() => told == 1);
        Assert.Null(Data.MyRoom.Value);

        RoomView? opened = null;
        Hall.RequestCreateMyRoom(room => opened = room);
        TestApp.Until(() => opened != null);
        Hall.RequestMyRoom(_ => told++);
        TestApp.Until(() => told == 2);
        Assert.Equal(opened!.RoomId, Data.MyRoom.Value!.RoomId);

        Hall.OnEnterRoom(Room(7));
        Hall.OnEnterRoom(opened);
        Assert.Equal([7], Data.GetRooms(RoomTab.Recently)!.Select(room => room.RoomId));
    }

    [Fact]
    public void Visited_rooms_and_searched_words_are_remembered_the_last_first()
    {
        foreach (var id in (long[])[1, 2, 3, 1])
            Hall.OnEnterRoom(Room(id));
        foreach (var word in "abcdefc")
            Data.UpdateSearchHistory($"{word}");

        Data.RecentlyRoom.Reload();
        Data.SearchHistory.Reload();
        Assert.Equal(["Room 1", "Room 3", "Room 2"], Data.GetRooms(RoomTab.Recently)!.Select(room => room.Name));
        Assert.Equal(["c", "f", "e", "d", "b"], Data.SearchHistory.Value!);
        Assert.Equal([2], Data.GetRooms(RoomTab.Recently, 1)!.Select(room => room.RoomId));
        Assert.Null(Data.GetRooms(RoomTab.Recently, 2));

        var renamed = Room(3);
        renamed.Name = "Garden";
        Data.UpdateRoom(RoomTab.Popular, [Room(4), renamed], 1);
        Data.RecentlyRoom.Reload();
        Assert.Equal(["Room 1", "Garden", "Room 2"], Data.GetRooms(RoomTab.Recently)!.Select(room => room.Name));
    }

    [Fact]
    public void He_finds_rooms_in_the_hall_and_goes_into_one_that_he_opens()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        var hall = UIManager.Inst.GetUI(UIDataMgr.UIChatHall)!.Node;
        TestApp.Until(() => hall.GetComponentsInChildren<ChatRoomWidget>().Count(card => card.RoomID != 0) > 3);

        Hand.Tap(UIDataMgr.UIChatHall, "minePage");
        Hand.Tap(UIDataMgr.UIChatHall, "btnCreate");
        TestApp.Until(() => RoomLogic.Inst.LogicData.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Assert.Equal(Data.MyRoom.Value!.RoomId, RoomLogic.Inst.LogicData.roomId);
    }
}
