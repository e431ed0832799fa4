using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Web;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>Who has given most in a room and in all rooms, who was given most, and which rooms.</summary>
public sealed class RankTests : IDisposable
{
    const int Castle = 80_008, Rose = 80_001, OfRooms = 1, OfCharm = 4, OfGivers = 5, Month = 1, Week = 2, Day = 3;

    /// <summary>So many castles are more than all that the guests of the house give each other in a week.</summary>
    const int Most = 20;

    readonly TestClient client = new();
    readonly Visitor ben;
    readonly long room;

    public RankTests()
    {
        ben = Task.Run(() => Visitor.Open(client.Server, "device of Ben")).GetAwaiter().GetResult();
        TestClient.LogIn();
        room = Door.Furnish();
        UIHelper.EnterChatRoom(room);
        TestApp.Until(static () => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Task.Run(() => ben.Ask<Xclient.LogInRes>(Pck.RoomLogin, new Xclient.LogInReq { roomId = room })).GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static RoomData Room => RoomLogic.Inst.LogicData;
    static int Me => PlayerData.Inst.id;
    int Ben => (int)ben.Id;

    void Give(int giver, int receiver, int gift, int count)
    {
        var good = client.Server.Play((GoodsCatalogue goods) => goods.Find(GoodsKind.RoomGifts, gift))!;
        var (from, to) = client.Server.Play((LocalServer.Rooms rooms) => (rooms.GuestOf(giver)!, rooms.GuestOf(receiver)!));
        client.Server.Play((RoomGifts gifts) =>
        {
            gifts.Give(from, to, good, count);
            return true;
        });
        TestApp.Run(0.1f);
    }

    RespRank? Ranks(int type, int time) => client.Server.Play((DiamondRanks ranks) => ranks.Tell(Me, new ReqRank { RankType = type, RankTime = time }));

    RespRoomContribRank Givers() => client.Server.Play((RoomGivers givers) => givers.Tell(Me, new ReqRoomContribRank { RoomId = room }))!;

    /// <summary>The wall tells of some days more.</summary>
    [Fact]
    public void What_somebodys_fans_have_given_him_hangs_on_his_wall()
    {
        const int OfMonth = 2;
        var worth = client.Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts).ToDictionary(static gift => (long)gift.Id, static gift => new Given(0, 0, 0, gift.Diamonds, gift.Coins).Points));
        var people = client.Server.Play((ComputerPlayers computers) => computers.All()).Select(person =>
            (Fans: client.Server.Play((RoomGivers givers) => givers.TellFans(Me, new ReqFansRank { UserId = person.Id, RankType = OfMonth })).UserLists.Sum(static fan => fan.Points),
                Wall: client.Server.Play((GiftWalls walls) => walls.Tell(Me, new ReqGiftExhibition { UserId = person.Id })).GiftExhibitions.Sum(gift => gift.Num * worth[gift.PropId]))).ToArray();
        Assert.Contains(people, static person => person.Fans > 0);
        Assert.All(people, static person => Assert.InRange(person.Fans, 0, person.Wall));
    }

    [Fact]
    public void Whoever_taps_a_room_in_the_ranking_of_all_reads_on_when_he_is_not_let_in()
    {
        Give(Me, Ben, Castle, Most);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGlobalRoomRank);
        TestApp.Until(static () => Rows<RoomGlobalRankItem>(UIDataMgr.UIGlobalRoomRank).Any());
        Tap(999_999);
        TestApp.Until(static () => Room.nextRoom == 0);
        // What has waited with him for the answer is still going.
        TestApp.Run(1);
        Tap(100_002);
        TestApp.Until(static () => Room.roomId == 100_002);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGlobalRoomRank));

        static void Tap(long goal)
        {
            var row = Rows<RoomGlobalRankItem>(UIDataMgr.UIGlobalRoomRank).First();
            row.RefreshItem(new MGGlobalRankingItem { Room = new RoomView { RoomId = goal } });
            Pointer.Tap(row.Node);
        }
    }

    [Fact]
    public void Who_gives_most_is_first_in_his_room_and_in_all()
    {
        TestApp.Until(static () => Room.roomContribRank.Value != null);
        Hand.Tap(UIDataMgr.UIChatRoom, "text_score");
        Hand.See(UIDataMgr.UIRoomRank, "m_tips");
        Give(Me, Ben, Castle, Most);
        Give(Ben, Me, Rose, 3);
        TestApp.Until(static () => Rows<RoomRankItem>(UIDataMgr.UIRoomRank).Count() == 2);
        Assert.Equal([PlayerData.Inst.name, Givers().Members[1].Name], Rows<RoomRankItem>(UIDataMgr.UIRoomRank).Select(NameIn));
        Hand.Tap(UIDataMgr.UIRoomRank, "m_textNode");
        TestApp.Until(static () => Rows<RoomGlobalRankItem>(UIDataMgr.UIGlobalRoomRank).Any());
        Hand.Tap(UIDataMgr.UIGlobalRoomRank, "Close");
        Hand.Tap(UIDataMgr.UIRoomRank, "Close");

        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomDiamondRank);
        TestApp.Until(() => Enum.GetValues<RoomEnum.DiamondRankTime>().Any(time => Room.GetRoomRanks((int)time)?.Places[0].Id == room));
        Assert.StartsWith(FirstOf("rooms")[..5], Room.roomModel.Value!.GetName(), StringComparison.Ordinal);
        Hand.Tap(UIDataMgr.UIRoomDiamondRank, "sendgiftrank");
        TestApp.Until(static () => FirstOf("givers") == PlayerData.Inst.name);
        Hand.Tap(UIDataMgr.UIRoomDiamondRank, "getgiftrank");
        TestApp.Until(() => FirstOf("charm") == Givers().Members[1].Name);
        Hand.Tap(UIDataMgr.UIRoomDiamondRank, "charm/times/month");
        TestApp.Until(() => FirstOf("charm") == Givers().Members[1].Name);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_taps_who_has_given_most_just_when_the_next_one_comes_sees_them_all()
    {
        Give(Me, Ben, Rose, 3);
        var givers = Hand.Part(UIDataMgr.UIChatRoom, "givers")!;
        var (pages, place) = (givers.GetComponentInChildren<ScrollView>()!, givers.LocalToWorld(givers.Rect.Centre));
        TestApp.Until(static () => Room.roomContribRank.Value?.GetRankMembers().Count > 0);
        Pointer.Move(place);
        // News of who has come and what was given pass over them first.
        TestApp.Run(8);
        var seen = pages.Offset;
        TestApp.Until(() => Math.Abs(pages.Offset.X - seen.X) > givers.Size.X / 2 && Pointer.Reaches(givers));
        Pointer.Tap(place);
        Hand.See(UIDataMgr.UIRoomRank, "Close");
    }

    [Fact]
    public void Who_has_given_something_is_still_seen_when_the_server_does_not_answer()
    {
        TestApp.Until(static () => Room.roomContribRank.Value != null);
        Hand.Tap(UIDataMgr.UIChatRoom, "text_score");
        Give(Ben, Me, Rose, 3);
        TestApp.Until(static () => Rows<RoomRankItem>(UIDataMgr.UIRoomRank).Any() && !Hand.Shows(UIDataMgr.UIRoomRank, "m_tips"));
        client.KillServer();
        var isOver = false;
        Room.roomContribRank.AddListener(_ => isOver = true);
        RoomLogic.Inst.RequestContribRank();
        TestApp.Until(() => isOver);
        Assert.Single(Rows<RoomRankItem>(UIDataMgr.UIRoomRank));
        Assert.False(Hand.Shows(UIDataMgr.UIRoomRank, "m_tips"));
    }

    static IEnumerable<T> Rows<T>(UIData window) where T : Component => UIManager.Inst.GetUI(window)!.Node.GetComponentInChildren<List>()!.Shown.Select(static row => row.GetComponent<T>()).OfType<T>();

    [Fact]
    public void The_best_rooms_are_asked_for_again_when_their_answer_was_lost_with_the_line()
    {
        Give(Ben, Me, Rose, 3);
        client.StopServer();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomDiamondRank);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomDiamondRank, "rooms/m_noDataTips"));
        client.StartServer();
        TestApp.Until(static () => Enum.GetValues<RoomEnum.DiamondRankTime>().Any(static time => Room.GetRoomRanks((int)time)?.Places.Count > 0));
    }

    [Fact]
    public void The_time_that_a_ranking_still_takes_is_counted_down_while_he_reads_it()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomDiamondRank);
        Hand.Tap(UIDataMgr.UIRoomDiamondRank, "sendgiftrank");
        Hand.Tap(UIDataMgr.UIRoomDiamondRank, "givers/times/day");
        TestApp.Until(static () => TimeLeft.Length > 0);
        TestClient.Settle();
        var before = TimeLeft;
        TimeHelper.SyncServerTime(TimeHelper.ServerMilliseconds + 2 * 3_600_000);
        TestApp.Run(1.5);
        Assert.NotEqual(before, TimeLeft);
    }

    [Fact]
    public void Whoever_reads_on_in_a_ranking_by_diamonds_stays_there_when_his_line_is_back()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomDiamondRank);
        var list = UIManager.Inst.GetUI(UIDataMgr.UIRoomDiamondRank)!.Node.FindBelow("rooms")!.GetComponentInChildren<List>()!;
        TestApp.Until(() => list.Count > 1);
        TestClient.Settle();
        list.MoveToEnd();
        var place = list.View.Offset;
        Assert.NotEqual(0, place.Y);
        EventManager.Inst.LineIsBack.Invoke();
        TestClient.Settle();
        Assert.Equal(place, list.View.Offset);
    }

    [Fact]
    public void Whoever_turns_to_another_ranking_by_diamonds_after_a_day_has_begun_finds_that_of_today()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomDiamondRank);
        TestApp.Until(static () => AreGiversKnown);
        TestClient.Settle();
        EventManager.Inst.DayBegan.Invoke();
        Assert.False(AreGiversKnown);
        TestApp.Until(static () => AreGiversKnown);
    }

    static bool AreGiversKnown => Enum.GetValues<RoomEnum.DiamondRankTime>().Any(static time => Room.GetSendGiftRanks((int)time) != null);

    static string TimeLeft => Hand.Text(UIDataMgr.UIRoomDiamondRank, "givers/left");

    static string NameIn(Component row) => row.GetComponentInChildren<PlayerName>()!.Label.Content;

    static string FirstOf(string page) => NameIn(UIManager.Inst.GetUI(UIDataMgr.UIRoomDiamondRank)!.Node.FindBelow(page)!.GetComponentInChildren<DiamondTop3>()!);

    [Fact]
    public void Equal_givers_stand_by_their_age_and_a_new_week_begins_with_nobody()
    {
        Give(Ben, Me, Castle, Most);
        Give(Me, Ben, Castle, Most);
        int[] byAge = [Math.Min(Me, Ben), Math.Max(Me, Ben)];
        foreach (var time in (int[])[Month, Week, Day])
            Assert.Equal(byAge, Ranks(OfGivers, time)!.Users.Take(2).Select(static user => (int)user.UserId));
        Assert.Equal(byAge, Givers().Members.Select(static member => (int)member.UserId));
        client.Server.Play((LocalServer.Rooms rooms) =>
        {
            rooms.Leave(rooms.GuestOf(Me)!);
            rooms.Leave(rooms.GuestOf(Ben)!);
        });
        var end = DateTimeOffset.FromUnixTimeSeconds(Ranks(OfGivers, Week)!.endAt);

        client.Server.Advance(end - client.Server.Play((ServerClock clock) => clock.Now) + TimeSpan.FromSeconds(1));
        Assert.DoesNotContain(Ranks(OfGivers, Week)!.Users, user => user.UserId == Me);
        Assert.Equal(-1, Ranks(OfCharm, Week)!.Myself.Rank);
        client.Server.Advance(TimeSpan.FromDays(7));
        Assert.Empty(Givers().Members);
        Assert.Equal(0, Givers().PointsSum);
    }

    [Fact]
    public void What_nobody_ranks_is_refused_and_the_page_stays_usable()
    {
        Assert.Null(Ranks(OfRooms, 4));
        Assert.Null(Ranks(6, Week));
        var hasFailed = false;
        RoomLogic.Inst.RequestDiamondRank(OfRooms, 4, failure: () => hasFailed = true);
        TestApp.Until(() => hasFailed);
        Assert.False(Room.GetRankIsRequire(OfRooms, Week));
    }
}
