using ChessGame;
using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

/// <summary>Whoever comes for a month knows the people whom the server plays, and they know him.</summary>
public sealed class KnownPeopleTests : ServerTests
{
    const int Friend = ComputerPlayers.FirstId;

    TestClient ann = null!;

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        (ann, _) = await TestClient.InHall(host, "device A");
    }

    public override ValueTask DisposeAsync()
    {
        ann.Dispose();
        return base.DisposeAsync();
    }

    async Task Restart()
    {
        ann.Dispose();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        (ann, _) = await TestClient.InHall(host, "device A");
    }

    List<string> Letters => host.Play((PrivateMessages messages) => messages.LastTextsTo(ann.Id, 100));

    void Write(string text) => host.Play((PrivateMessages messages) => messages.Say(ann.Id, Friend, ChatMessageType.TEXT, new ChatMessageRecord_Text { content = new MessageContent_Text { msg = text } }));

    [Fact]
    public async Task A_friend_greets_with_other_words_than_the_last_times_also_after_a_new_start()
    {
        host.Play((Friendships friendships) => friendships.Join(ann.Id, Friend));
        for (var day = 1; day <= 6; day++)
        {
            Write("Hello");
            host.Advance(TimeSpan.FromMinutes(1));
            Assert.Equal(day, Letters.Distinct().Count());
            await Restart();
        }
    }

    [Fact]
    public async Task Friends_answer_and_help_in_return_also_when_the_server_has_ended_meanwhile()
    {
        // Today he helps nobody without being asked.
        const int helper = Friend + 1;
        async Task<bool> HasHelped(string path) => (await ann.Post(path, new() { ["friendId"] = helper }))["data"]!["helpModels"]![1]!["isRebate"]!.GetValue<bool>();
        host.Play((Friendships friendships) => friendships.Join(ann.Id, Friend));
        host.Advance(TimeSpan.FromSeconds(1));
        host.Play((Friendships friendships) => friendships.Join(ann.Id, helper));
        Write("Hello");
        Assert.False(await HasHelped(VornaSwagger.VornaSwaggerProtocal.AddSkinchestHelp));
        await Restart();
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Single(Letters);
        Assert.True(await HasHelped(VornaSwagger.VornaSwaggerProtocal.AccountGameHelpSkinchest));
        await Restart();
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Single(Letters);
    }

    [Fact]
    public async Task What_was_said_yesterday_is_said_last_today()
    {
        string[] lines = ["one", "two", "three", "four"];
        string[] NextTwo() => [.. Enumerable.Range(0, 2).Select(_ => host.Play((SaidLines said) => said.Next(lines)))];
        var yesterday = NextTwo();
        host.Advance(TimeSpan.FromSeconds(1));
        await Restart();
        Assert.Equal(lines.Except(yesterday).Order(), NextTwo().Order());
        Assert.Equal(yesterday, NextTwo());
    }

    [Fact]
    public void A_friend_who_plays_answers_later_and_once_to_what_he_was_asked()
    {
        host.Play((Friendships friendships) => friendships.Join(ann.Id, Friend));
        var players = host.Play((PlayerCards cards) => new[] { cards.AtTable(ann.Id)!, cards.AtTable(Friend)! });
        host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Private, 0, players)));
        Write("Hm");
        Write("Are you a robot?");
        Write("Hm");
        host.Advance(TimeSpan.FromSeconds(30));
        Assert.Empty(Letters);
        host.Advance(TimeSpan.FromSeconds(30));
        Assert.Contains(Assert.Single(Letters), host.Play((Phrases phrases) => phrases.In(1)!.Answers["bot"]));
    }

    [Fact]
    public async Task Whoever_was_not_wanted_as_a_friend_does_not_ask_again()
    {
        var table = new TableRequest(RoomType.Quick, TableMode.Public, 100, [host.Play((PlayerCards cards) => cards.AtTable(Friend)!)]);
        var asked = 0;
        for (var game = 0; game < 80; game++)
        {
            host.Play((Happenings happenings) => happenings.Tell(new GameEnded(ann.Id, table, 1, true, 0)));
            host.Advance(TimeSpan.FromMinutes(1));
            if (host.Play((Friendships friendships) => friendships.RequestsTo(ann.Id)).Count == 0)
                continue;
            asked++;
            ann.Send(new RejectFriendRequest { Idx = Friend });
            await ann.Next<RejectFriendResponse>();
        }
        Assert.Equal(1, asked);
    }

    [Fact]
    public async Task What_somebody_plays_here_stands_in_his_record_and_brings_him_on()
    {
        var before = host.Play((PlayerCards cards) => cards.Of(Friend)!);
        for (var game = 0; game < 10; game++)
            host.Play((Happenings happenings) => happenings.Tell(new ComputerPlayed(Friend, HasWon: game < 4, 0)));
        await Restart();
        var now = host.Play((PlayerCards cards) => cards.Of(Friend)!);
        Assert.Equal((10, 4), (now.winRates[0].totalNum - before.winRates[0].totalNum, now.winRates[0].winNum - before.winRates[0].winNum));
        Assert.True(now.Level > before.Level);
    }

    [Fact]
    public async Task Friends_sleep_at_night_and_get_up_when_they_are_written_to()
    {
        int[] people = [.. ComputerPlayers.Everybody.Take(30)];
        bool IsAway(int friend) => host.Play((PlayerCards cards) => cards.Of(friend)!.placeId) < 0;
        var away = new int[24];
        for (var hour = 0; hour < away.Length; hour++)
        {
            away[hour] = people.Count(IsAway);
            host.Advance(TimeSpan.FromHours(1));
        }
        Assert.InRange(away.Max(), 3, people.Length / 2);
        Assert.Equal(0, away.Min());

        while (people.Count(IsAway) == 0)
            host.Advance(TimeSpan.FromHours(1));
        var friend = people.First(IsAway);
        host.Play((Friendships friendships) => friendships.Join(ann.Id, friend));
        host.Play((Happenings happenings) => happenings.Tell(new WrotePrivately(ann.Id, friend, ChatMessageType.SYSTEM_TEXT, "")));
        Assert.Equal((friend, 0), await ann.Next<PlayerInfoResponse>() is var told ? (told.Player.Idx, told.Player.placeId) : default);
    }

    [Fact]
    public async Task Whoever_looks_for_his_friends_at_night_finds_two_of_them_up_and_the_others_in_no_room()
    {
        using var ben = await RoomClient.Open(host, "device B");
        bool IsAway(int friend) => host.Play((PlayerCards cards) => cards.Of(friend)!.placeId) < 0;
        int[] asleep;
        while ((asleep = [.. ComputerPlayers.Everybody.Take(30).Where(IsAway).Take(4)]).Length < 4)
            host.Advance(TimeSpan.FromHours(1));
        foreach (var friend in asleep)
            host.Play((Friendships friendships) => friendships.Join(ben.Id, friend));
        ben.Hall.Send(new GameHall.FriendListRequest());
        Assert.Equal(2, (await ben.Hall.Next<GameHall.FriendListResponse>()).playerLists.Count(static friend => friend.placeId == 0));
        var rooms = await ben.Ask<Web.RespMultiUserCurrentRoom>(RoomApiProtocal.CurrentRoomMulti, new Web.ReqMultiUserCurrentRoom { UserIds = [.. asleep.Where(IsAway)] });
        Assert.Equal(["", ""], rooms!.Lists.Select(static room => room.RoomName));
    }
}
