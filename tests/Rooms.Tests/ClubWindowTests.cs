using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>A member looks after the club of a room: his tasks, those of all, and who stands where.</summary>
public sealed class ClubWindowTests : IDisposable
{
    const int Members = 5000;

    readonly TestClient client = new(start: TestClient.Night);

    public ClubWindowTests()
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
        UIHelper.EnterChatRoom(HouseRooms.First);
        TestApp.Until(static () => RoomLogic.Inst.LogicData is { roomLogined.Value: true, webRoomInfo.Value: not null } && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
    }

    public void Dispose() => client.Dispose();

    static Node Panel => UIManager.Inst.GetUI(UIDataMgr.UIMemberTeam)!.Node;

    Room Room => client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.Find(HouseRooms.First)!);

    void Do(RoomDeed deed, long more) => client.Server.Play((RoomDeeds deeds) => deeds.Add(Room, PlayerData.Inst.id, deed, more));

    [Fact]
    public void Members_of_a_house_club_have_the_levels_that_their_points_have_brought()
    {
        const int SecondLevel = 50;
        var (room, week) = (Room, client.Server.Play((Weeks weeks) => weeks.Now));
        var members = client.Server.Play((ClubCrowd crowd) => crowd.MembersOf(room).Where(person => crowd.PointsOf(room, person, week) >= SecondLevel).ToList());
        Assert.NotEmpty(members);
        Assert.All(members, person => Assert.True(client.Server.Play((ClubBook club) => club.LevelOf(person, room)) > 1));
    }

    [Fact]
    public void A_member_collects_what_he_and_all_have_done()
    {
        MicOperateHelper.Join();
        TestApp.Until(() => client.Server.Play((RoomBook book) => book.RoleOf(PlayerData.Inst.id, Room)) == RoomRole.Member || UIManager.Inst.ExistUI(UIDataMgr.UICRJoinRoom));
        if (UIManager.Inst.ExistUI(UIDataMgr.UICRJoinRoom))
        {
            client.Server.Play((RoomBook book) => book.SetRole(PlayerData.Inst.id, Room, Room.Find(PlayerData.Inst.id)!.Role = RoomRole.Member));
            UIManager.Inst.DestoryUIForms(UIDataMgr.UICRJoinRoom);
        }
        Do(RoomDeed.Lines, 20);
        Do(RoomDeed.Minutes, 45);
        client.Server.Play((RoomDeeds deeds) => Enumerable.Range(1, 12).ToList().ForEach(person => deeds.Add(Room, ComputerPlayers.FirstId + person, RoomDeed.Minutes)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
        Hand.See(UIDataMgr.UIMemberTeam, "UserTaskContent");
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMemberTeam, "btn_collect"));
        TestApp.Run(1);
        // Eighty points and the visit have brought a level.
        Hand.Tap(UIDataMgr.UIPlayerUpgrade, "btn_confirm");
        TestApp.Run(1);
        Hand.Draw("club");
        MemberTeamLogic.Inst.RequestMemberRanking();
        TestApp.Until(static () => MemberTeamLogic.Inst.LogicData.memberRanking.Value != null);
        Assert.EndsWith($" {MemberTeamLogic.Inst.LogicData.memberRanking.Value!.myRanking.Ranking}", Hand.Text(UIDataMgr.UIMemberTeam, "text_rank"));
        Hand.Tap(UIDataMgr.UIMemberTeam, "btn_collect");
        TestApp.Until(() => client.Server.Play((RoomDeeds deeds) => deeds.Of(Room, PlayerData.Inst.id, RoomDeed.Activity, client.Server.Play((ServerClock clock) => clock.Today))) == 20);

        Panel.FindBelow("tabGroup")!.GetComponent<TabGroup>()!.index = 1;
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMemberTeam, "btn_collect"));
        TestApp.Run(1);
        Hand.Draw("tasks of all");
        var score = int.Parse(Hand.Text(UIDataMgr.UIMemberTeam, "text_score"));
        Hand.Tap(UIDataMgr.UIMemberTeam, "btn_collect");
        TestApp.Until(() => client.Server.Play((Purse purse) => purse.RecordsOf(PlayerData.Inst.id, GoodsKind.RoomGifts, 99)).Any(static record => record.Reason == Reason.ClubTask));
        // It counts on his card at once.
        TestClient.Settle();
        Assert.Equal($"{score + 20}", Hand.Text(UIDataMgr.UIMemberTeam, "text_score"));

        var level = Hand.Text(UIDataMgr.UIMemberTeam, "text_level");
        Hand.Tap(UIDataMgr.UIMemberTeam, "btn_memberRank");
        Hand.See(UIDataMgr.UIMemberTeamRank, "MyRank");
        TestApp.Run(1);
        Hand.Draw("members");
        Assert.Equal(level, Hand.Text(UIDataMgr.UIMemberTeamRank, "own/MyRank/text_level"));
        Hand.Tap(UIDataMgr.UIMemberTeamRank, "Close");
        Hand.See(UIDataMgr.UIMemberTeam, "UserTaskContent");
        Hand.Tap(UIDataMgr.UIMemberTeam, "GlobalRank");
        // There has been no week yet.
        Hand.See(UIDataMgr.UIMemberTeamImportantEvents, "empty");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_level_that_opens_the_gifts_of_the_club_says_so_also_after_another_one()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
        TestApp.Until(static () => MemberTeamLogic.Inst.LogicData.memberGroupInfo.Value != null);
        MemberTeamLogic.Inst.LogicData.memberGroupInfo.Value = new Web.RespMemberGroupInfo { Role = (int)RoomRole.Member, User = new Web.MGInfoUser { Level = 6, levelNotices = [4, 5, 6] } };
        foreach (var text in (string[])["room_member_level_up", "member_level_unlock", "room_member_level_up"])
        {
            Hand.See(UIDataMgr.UIPlayerUpgrade, "text_content");
            Assert.Equal(LocalizationManager.GetLocalizationData(text), Hand.Text(UIDataMgr.UIPlayerUpgrade, "text_content"));
            Hand.Tap(UIDataMgr.UIPlayerUpgrade, "btn_confirm");
        }
    }

    [Fact]
    public void A_level_in_the_club_that_he_has_seen_is_not_celebrated_again_by_a_late_answer()
    {
        var me = PlayerData.Inst.id;
        client.Server.Play((RoomBook book) => book.SetRole(me, Room, Room.Find(me)!.Role = RoomRole.Member));
        Do(RoomDeed.Lines, 20);
        Do(RoomDeed.Minutes, 45);
        var level = client.Server.Play((ClubBook club) => club.LevelOf(me, Room));
        Assert.True(level > 1);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.RequestMemberGroupInfo));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        MemberTeamLogic.PlayerUpgradeConfirm(level);
        TestApp.Until(() => client.Server.Play((ClubBook club) => club.ToldLevel(me, Room)) == level);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.RequestMemberGroupInfo));
        TestApp.Until(static () => MemberTeamLogic.Inst.LogicData.memberGroupInfo.Value != null);
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIPlayerUpgrade));
    }

    [Fact]
    public void Whoever_stands_in_the_ranking_of_a_club_is_counted_and_listed_among_its_members()
    {
        MemberTeamLogic.Inst.RequestMemberRanking();
        TestApp.Until(static () => MemberTeamLogic.Inst.LogicData.memberRanking.Value != null);
        var ranked = MemberTeamLogic.Inst.LogicData.memberRanking.Value!.Rankings.Select(static place => place.Member.UserId).ToArray();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        Hand.See(UIDataMgr.UIChatRoomInfo, "Member/value");
        // With the owner.
        Assert.Equal($"{ranked.Length + 1}", Hand.Text(UIDataMgr.UIChatRoomInfo, "Member/value"));
        var known = RoomLogic.Inst.LogicData.roomMembers.Value!;
        for (var page = 1; page <= 2; page++)
        {
            RoomLogic.Inst.RequestRoomMembersByPage(page, null);
            TestApp.Until(() => known.page == page);
        }
        Assert.Equal(ranked.Length + 1, known.members.Count);
        Assert.Empty(ranked.Except(known.members.Select(static member => member.UserId)));
        client.AssertNothingFailed();
    }

    /// <summary>The answer to this gets lost, and he has learned that.</summary>
    void Lose(string path, Action ask)
    {
        TestClient.Settle();
        var patience = HttpTransport.Timeout;
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play((LateAnswers late) => late.Hold(path));
        var isLost = false;
        EventManager.AddEvent<string>(path + "Error", this, _ => isLost = true);
        ask();
        TestApp.Until(() => isLost);
        HttpTransport.Timeout = patience;
        client.Server.Play((LateAnswers late) => late.Release(path));
    }

    [Fact]
    public void Nobody_is_said_to_be_no_member_when_the_answer_got_lost()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "picture");
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "zoom");
        UIManager.Inst.GetUI(UIDataMgr.UIChatRoomInfo)!.Node.FindBelow("tabs")!.GetComponent<TabGroup>()!.index = 1;
        Hand.Type(UIDataMgr.UIChatRoomInfo, "search/input", "1");
        Lose(RoomApiProtocal.RoomMemberSearch, static () => Keys.Press("Return"));
        Assert.False(Hand.Shows(UIDataMgr.UIChatRoomInfo, "result/none"));
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "EmptySearch");
        Hand.See(UIDataMgr.UIChatRoomInfo, "result/none");
    }

    [Fact]
    public void Great_gifts_whose_list_got_lost_with_the_line_are_asked_for_again_on_the_next_one()
    {
        const int Gifts = 1;
        Lose(RoomApiProtocal.events_big_gift, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeamImportantEvents, Gifts));
        Assert.False(Hand.Shows(UIDataMgr.UIMemberTeamImportantEvents, "gift_empty"));
        RoomNet.Inst.Reconnect();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMemberTeamImportantEvents, "gift_empty") || Hand.Shows(UIDataMgr.UIMemberTeamImportantEvents, "gift_detailView/rows/Item"));
    }

    [Theory]
    [InlineData(true, "gift_detailView/rows/Item")]
    [InlineData(false, "view/rows/Item")]
    public void The_great_moments_of_a_club_begin_with_its_gifts_if_there_are_any(bool hasGifts, string first)
    {
        const int rose = 80001;
        client.Server.Play((ClubBook club) => club.Keep(Room, 1, 3));
        client.Server.Play((Database database) => database.Transaction(() => database.Execute($"DELETE FROM great_gifts")));
        if (hasGifts)
            client.Server.Play((Database database) => database.Transaction(() => database.Execute($"INSERT INTO great_gifts VALUES ({HouseRooms.First}, 1, {PlayerData.Inst.id}, {PlayerData.Inst.id}, {rose}, 12)")));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeamImportantEvents, 0);
        Hand.See(UIDataMgr.UIMemberTeamImportantEvents, first);
        Hand.See(UIDataMgr.UIMemberTeamImportantEvents, "tabGroup");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_turned_to_the_gifts_stays_there_when_the_ranking_of_a_week_comes_late()
    {
        var window = UIDataMgr.UIMemberTeamImportantEvents;
        client.Server.Play((ClubBook club) => club.Keep(Room, 1, 3));
        UIManager.Inst.ShowUIForms(window, UIMemberTeamImportantEvents.Weeks);
        Hand.See(window, "view/rows/Item");
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.mg_room_event_detail));
        Pointer.Tap(Hand.Part(window, "btn_detail")!);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        var tabs = Hand.Part(window, "tabGroup")!.GetComponent<TabGroup>()!;
        tabs.index = UIMemberTeamImportantEvents.Gifts;
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.mg_room_event_detail));
        TestApp.Until(static () => MemberTeamLogic.Inst.LogicData.roomMGEventDetail.Value != null);
        TestClient.Settle();
        Assert.False(Hand.Shows(window, "detailView"));
        Assert.True(Hand.Shows(window, "tabGroup"));
    }

    [Fact]
    public void The_ranking_of_members_that_is_open_when_a_day_begins_is_told_anew()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeamRank);
        TestApp.Until(static () => MemberTeamLogic.Inst.LogicData.memberRanking.Value != null);
        var ranking = MemberTeamLogic.Inst.LogicData.memberRanking.Value;
        Sleep();
        TestApp.Until(() => MemberTeamLogic.Inst.LogicData.memberRanking.Value != ranking);
        Hand.See(UIDataMgr.UIMemberTeamRank, "MemberTeamRankItem");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_looks_at_the_level_of_the_room_when_a_day_begins_sees_how_little_was_done_on_it()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRLevel);
        Do(RoomDeed.Coins, 1_000);
        RoomLogic.Inst.RequestRoomExpInfos();
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomExpInfos.Value is { UserContribute: > 0 });
        Sleep();
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomExpInfos.Value is { UserContribute: 0 });
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_opens_the_page_of_the_room_reads_how_far_it_has_come_since_he_is_there()
    {
        var before = RoomLogic.Inst.LogicData.webRoomInfo.Value!.GetExp();
        Do(RoomDeed.RoomCards, 20);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIChatRoomInfo, "Prog/text").StartsWith($"{before + 20:N0} / ", StringComparison.Ordinal));
    }

    /// <summary>The hall looks every ten seconds which day it is.</summary>
    void Sleep()
    {
        TestApp.Run(11, 0.25);
        client.Server.Advance(client.Server.Play((ServerClock clock) => clock.Today.Next.Start - clock.Now) + TimeSpan.FromSeconds(1));
    }

    [Fact]
    public void Whoever_sends_members_away_while_he_reads_on_finds_all_others()
    {
        client.Server.Play((Database database) => database.Transaction(() =>
        {
            for (var member = 1; member <= 50; member++)
                database.Execute($"INSERT INTO room_members (player, room, role, time) VALUES ({client.Server.Play((Accounts accounts) => accounts.Create($"Member {member}", "face-fox", 1, 1)).Id}, {HouseRooms.First}, 3, {member})");
        }));
        var known = RoomLogic.Inst.LogicData.roomMembers.Value = new ClientRoomMembers();
        Read();
        foreach (var gone in known.members.Skip(3).Take(2).ToArray())
        {
            client.Server.Play((Database database) => database.Execute($"DELETE FROM room_members WHERE player = {gone.UserId}"));
            known.SetMemberRole(gone.UserId, RoomEnum.UserRoleEnum.Guest);
        }
        for (var page = 0; page < 5; page++)
            Read();
        Assert.Equal(known.member_cnt, known.members.Count);

        void Read()
        {
            var isRead = false;
            RoomLogic.Inst.RequestRoomMembersByPage(known.NextPage, _ => isRead = true);
            TestApp.Until(() => isRead);
        }
    }

    /// <summary>The ranking tells the best; the list of all members comes page by page.</summary>
    [Fact]
    public void A_club_of_five_thousand_opens_at_once()
    {
        client.Server.Play((Database database) => database.Transaction(() =>
        {
            for (var member = 1; member <= Members; member++)
            {
                var player = client.Server.Play((Accounts accounts) => accounts.Create($"Member {member}", "face-fox", 1, 1)).Id;
                database.Execute($"INSERT INTO room_members (player, room, role, time) VALUES ({player}, {HouseRooms.First}, 3, {member})");
                database.Execute($"INSERT INTO club_points VALUES ({HouseRooms.First}, {client.Server.Play((Weeks weeks) => weeks.Now)}, {player}, {member}, 0)");
            }
        }));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeamRank);
        Hand.See(UIDataMgr.UIMemberTeamRank, "MemberTeamRankItem");
        Assert.InRange(MemberTeamLogic.Inst.LogicData.memberRanking.Value!.Rankings.Count, 50, 100);
        Assert.Equal("Member 5000", MemberTeamLogic.Inst.LogicData.memberRanking.Value.Rankings[0].Member.Name);
        client.AssertNothingFailed();
    }
}
