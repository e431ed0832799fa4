using GameHall;

namespace Vorna.LocalServer.Tests;

public sealed class FriendTests : TwoPlayersTests
{
    [Fact]
    public async Task A_request_reaches_the_other_one_and_his_yes_makes_friends_of_both()
    {
        ann.Send(new AddFriendMsgRequest { prettyId = ben.Id });
        await ann.Next<AddFriendMsgResponse>();
        Assert.Equal((ann.Id, ben.Id, ann.Id), await ben.Next<AddFriendMsgResponse>() is var asked ? (asked.Fromidx, asked.Toidx, asked.Player.Idx) : default);
        ben.Send(new FriendAddListRequest());
        Assert.Equal([ann.Id], (await ben.Next<FriendAddListResponse>()).msgLists.Select(request => request.Player.Idx));

        ben.Send(new AddFriendRequest { Idx = ann.Id });
        Assert.Equal((ann.Id, ben.Id), await ben.Next<AddFriendResponse>() is var own ? (own.Player.Idx, own.opId) : default);
        Assert.Equal((ben.Id, ben.Id), await ann.Next<AddFriendResponse>() is var told ? (told.Player.Idx, told.opId) : default);
        Assert.Equal([(ben.Id, 0)], await FriendsOf(ann));
        ben.Send(new FriendAddListRequest());
        Assert.Empty((await ben.Next<FriendAddListResponse>()).msgLists);

        ann.Send(new DelFriendRequest { Idx = ben.Id });
        Assert.Equal(ben.Id, (await ann.Next<DelFriendResponse>()).Player.Idx);
        Assert.Equal(ann.Id, (await ben.Next<DelFriendResponse>()).Player.Idx);
        Assert.Empty(await FriendsOf(ben));
    }

    [Fact]
    public void Two_new_players_can_not_have_invited_each_other()
    {
        Assert.Null(Enter(ben.Id, ann.Id));
        Assert.Equal(Refusal.OwnFriend, Enter(ann.Id, ben.Id));

        Refusal? Enter(int newcomer, int friend) => host.Play((InvitedFriends friends) => friends.Enter(newcomer, friends.CodeOf(friend), $"device of {newcomer}", "::1"));
    }

    [Fact]
    public async Task Two_who_ask_each_other_are_friends_and_see_where_the_other_one_is()
    {
        ann.Send(new AddFriendMsgRequest { Toidx = ben.Id });
        await ben.Next<AddFriendMsgResponse>();
        ben.Send(new AddFriendMsgRequest { Toidx = ann.Id });
        Assert.Equal(ann.Id, (await ben.Next<AddFriendResponse>()).Player.Idx);

        ben.Dispose();
        Assert.Equal(-1, (await ann.Next<PlayerInfoResponse>()).Player.placeId);
        Assert.Equal([(ben.Id, -1)], await FriendsOf(ann));
    }

    [Fact]
    public async Task Friends_hear_at_once_that_somebody_no_longer_shows_in_which_room_he_is()
    {
        host.Play((Friendships friendships) => friendships.Join(ann.Id, ben.Id));
        var person = host.Play((Profiles profiles) => profiles.AtTable(host.Play((Accounts accounts) => accounts.Find(ben.Id)!)));
        host.Play((LocalServer.Rooms rooms) => rooms.Enter(rooms.Find(100_001)!, person, connection: null));
        Assert.Equal(-2, await PlaceOfBen());
        foreach (var (choice, place) in ((Web.UserRoomPrivate, int)[])[(Web.UserRoomPrivate.Off, 0), (Web.UserRoomPrivate.On, -2)])
        {
            host.Play((RoomPrivacy privacy) => privacy.Choose(ben.Id, new Web.ReqSetPrivate { Private = choice }));
            Assert.Equal(place, await PlaceOfBen());
        }

        async Task<int> PlaceOfBen() => (await ann.Next<PlayerInfoResponse>()).Player.placeId;
    }

    [Fact]
    public async Task Whoever_has_found_all_his_friends_since_he_asked_gets_no_more()
    {
        ann.Send(new AddFriendMsgRequest { Toidx = ben.Id });
        await ben.Next<AddFriendMsgResponse>();
        FindAllFriends(ann.Id);
        ben.Send(new AddFriendMsgRequest { Toidx = ann.Id });
        Assert.Equal(ErrorCode.AddFriendFaildOutlimitTo, (await ben.Next<AddFriendResponse>()).Code);
    }

    [Fact]
    public async Task Whoever_has_all_his_friends_reads_so_when_he_asks_for_another()
    {
        FindAllFriends(ann.Id);
        ann.Send(new AddFriendMsgRequest { Toidx = ben.Id });
        Assert.Equal(ErrorCode.AddFriendFaildOutlimit, (await ann.Next<AddFriendMsgResponse>()).Code);
    }

    [Fact]
    public async Task Nobody_befriends_himself_a_stranger_without_a_request_or_the_same_one_twice()
    {
        ann.Send(new AddFriendMsgRequest { Toidx = ann.Id });
        Assert.Equal(ErrorCode.AddFriendMsgFaildWrongid, (await ann.Next<AddFriendMsgResponse>()).Code);
        ann.Send(new AddFriendMsgRequest { prettyId = 7 });
        Assert.Equal(ErrorCode.AddFriendMsgFaildWrongid, (await ann.Next<AddFriendMsgResponse>()).Code);
        ann.Send(new AddFriendRequest { Idx = ben.Id });
        Assert.Equal(OperateResult.Failed, (await ann.Next<AddFriendResponse>()).Result);
        Assert.Empty(await FriendsOf(ben));

        host.Play((Friendships friendships) => friendships.Join(ann.Id, ben.Id));
        ben.Send(new AddFriendMsgRequest { Toidx = ann.Id });
        Assert.Equal(ErrorCode.AddFriendMsgFaildAdded, (await ben.Next<AddFriendMsgResponse>()).Code);
    }

    [Fact]
    public async Task A_computer_player_says_yes_after_a_moment()
    {
        var computer = host.Play((ComputerPlayers computers) => computers.All()[0].Id);
        ann.Send(new AddFriendMsgRequest { Toidx = computer });
        await ann.Next<AddFriendMsgResponse>();
        Assert.Empty(await FriendsOf(ann));
        host.Advance(TimeSpan.FromSeconds(15));
        Assert.Equal(computer, (await ann.Next<AddFriendResponse>()).Player.Idx);
    }

    [Fact]
    public async Task Friends_of_the_house_write_something_else_on_each_day_of_a_week_though_the_game_was_closed_meanwhile()
    {
        const int Days = 7;
        foreach (var friend in host.Play((ComputerPlayers computers) => computers.All()).Take(5))
            host.Play((Friendships friendships) => friendships.Join(ann.Id, friend.Id));
        for (var day = 1; day <= Days; day++)
        {
            host.Advance(TimeSpan.FromMinutes(5));
            ann.Dispose();
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = Options.Start + TimeSpan.FromDays(day) });
            (ann, _) = await TestClient.InHall(host, "device A");
        }
        var letters = host.Play((Database database) => database.Read($"SELECT body FROM private_messages WHERE player = {ann.Id} AND sender > 1", static row => row.GetString(0)))
            .ConvertAll(static body => ((MessageContent_Text)IPrivateMessage.Read(ChatMessageType.TEXT, body)!.GetContent()!).msg);
        Assert.Equal(Days, letters.Count);
        Assert.Distinct(letters);
    }

    void FindAllFriends(int player)
    {
        var most = host.Play((Friendships friendships) => friendships.LimitOf(player).friendLimit);
        host.Play((Database database) => database.Transaction(() =>
        {
            for (var friend = 1; friend <= most; friend++)
                database.Execute($"INSERT INTO friends VALUES ({player}, {friend}, 0)");
        }));
    }

    static async Task<(int, int)[]> FriendsOf(TestClient player)
    {
        player.Send(new FriendListRequest());
        return [.. (await player.Next<FriendListResponse>()).playerLists.Select(friend => (friend.Idx, friend.placeId))];
    }
}
