using Vorna.LocalServer.Ludo;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>Somebody is in a room of his own, into which guests of the house come.</summary>
public abstract class WithCompany : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    protected Phrases.Language English => host.Play((Phrases phrases) => phrases.In(1))!;

    protected async Task<RoomClient> OpenRoom(string device, int language = 1)
    {
        var ana = await RoomClient.Open(host, device);
        host.Play((Accounts accounts) => accounts.SetLanguage(ana.Id, language));
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        return ana;
    }

    protected async Task<List<UserModel>> Pass(RoomClient person, double seconds)
    {
        host.Advance(TimeSpan.FromSeconds(seconds));
        return (await person.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Users;
    }

    protected static Task Say(RoomClient person, string text) => person.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = text });
}

/// <summary>Guests begin nothing by themselves, so nobody changes his seat or says something else as he is asked.</summary>
public sealed class AnswersTests : WithCompany
{
    protected override ServerOptions Options => base.Options with { QuietHouse = true };

    [Fact]
    public async Task Two_guests_come_within_ten_seconds_one_sits_down_and_answers_what_was_said_before()
    {
        using var ana = await OpenRoom("device A");
        await Say(ana, "Is anybody there?");
        var guests = (await Pass(ana, 10)).FindAll(user => user.Userid != ana.Id);
        // The seconds go on while the answer is on its way.
        Assert.True(guests.Count >= 2);
        Assert.Contains(guests, guest => guest.hasMic >= 0);
        Assert.Contains(ana.Lines, line => English.Answers["hello"].Contains(line.Text));
    }

    [Fact]
    public async Task Whoever_is_called_by_his_name_answers_himself()
    {
        using var ana = await OpenRoom("device A");
        var guests = (await Pass(ana, 20)).FindAll(user => user.Userid != ana.Id);
        foreach (var guest in guests.Concat(guests).Concat(guests))
        {
            ana.Lines.Clear();
            await Say(ana, $"{guest.Name}, how are you?");
            await Pass(ana, 6);
            Assert.Equal(guest.Userid, ana.Lines.Find(line => English.Answers["mood"].Contains(line.Text))!.User.Userid);
        }
    }

    [Fact]
    public async Task Whoever_asks_is_answered_also_when_the_one_who_was_about_to_answer_goes()
    {
        using var ana = await OpenRoom("device A");
        var asked = (await Pass(ana, 20)).Find(user => user.Userid != ana.Id)!;
        ana.Lines.Clear();
        await Say(ana, $"{asked.Name}, how are you?");
        host.Play((Rooms rooms) => rooms.Leave(rooms.GuestOf((int)asked.Userid)!));
        await Pass(ana, 6);
        Assert.Contains(ana.Lines, line => English.Answers["mood"].Contains(line.Text));
    }
}

/// <summary>Whoever is in a room is never alone, and is heard.</summary>
public sealed class CompanyTests : WithCompany
{
    [Fact]
    public async Task Whoever_has_all_his_friends_of_the_house_in_his_room_still_finds_somebody_to_play_with()
    {
        using var ana = await OpenRoom("device A");
        host.Play((Company company) => host.Play((Rooms rooms) =>
        {
            foreach (var person in ComputerPlayers.Everybody)
                company.Bring(person, rooms.OwnedBy(ana.Id)!);
        }));
        ana.Hall.Send(new BingoGame.BingoMatchGameRequest { Degree = 1, Cards = 1, gamePay = 100 });
        await ana.Hall.Next<BingoGame.BingoMatchGameResponse>();
        host.Advance(TimeSpan.FromSeconds(15));
        await ana.Hall.Next<BingoGame.BingoGameSuccessResponse>();
    }

    [Fact]
    public async Task Whoever_is_offered_any_seat_takes_the_last_one_also_where_only_members_sit()
    {
        const int Open = 5;
        using var ana = await OpenRoom("device A");
        var (called, next) = (Bring(), Bring());
        host.Play((Rooms rooms) =>
        {
            var room = rooms.OwnedBy(ana.Id)!;
            room.IsForAll = false;
            room.LockedSeats.UnionWith(Enumerable.Range(0, Room.Seats).Where(static seat => seat != Open));
        });
        Assert.Equal(Enums.Code.Succ, await Call(called));
        host.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal(Open, host.Play((Rooms rooms) => rooms.GuestOf(called)!.Seat));
        Assert.Equal(Enums.Code.MicOver, await Call(next));

        int Bring() => host.Play((Company company) => host.Play((Rooms rooms) =>
            ComputerPlayers.Everybody.First(person => Habits.Of(person) == Habit.Talks && company.Bring(person, rooms.OwnedBy(ana.Id)!) != null)));
        async Task<Enums.Code> Call(int guest) => (Enums.Code)await ana.AskForCode(Pck.RoomMicInvite, new InviteMicReq { Invitee = guest, micOrder = -1 });
    }

    [Fact]
    public async Task Somebody_new_can_be_greeted_when_he_says_his_first_words()
    {
        using var ana = await OpenRoom("device A");
        host.Play((Rooms rooms) =>
        {
            var beginner = host.Play((ComputerPlayers computers) => computers.All()).First(static player => player.Level == 1);
            var guest = rooms.Enter(rooms.OwnedBy(ana.Id)!, beginner, null);
            guest.Say("Hello");
            guest.Say("Hello!");
        });
        await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq());
        Assert.Single(ana.Heard, static notice => notice == Pck.RoomNotifyFirstUserAction);
    }

    /// <summary>Else nothing would change for him when he wants to hear less of gifts.</summary>
    [Fact]
    public async Task Whoever_plays_alone_hears_of_luck_in_other_rooms()
    {
        using var ana = await OpenRoom("device A");
        for (var hours = 0; hours < 4 && !ana.Heard.Contains(Pck.RoomNoticeLuckyGift); hours++)
            await Pass(ana, 3600);
        Assert.Contains(Pck.RoomNoticeLuckyGift, ana.Heard);
    }

    [Fact]
    public async Task Somebody_comes_also_when_all_who_have_time_play_at_tables()
    {
        host.Advance(TimeSpan.FromSeconds(1));
        host.Play((Rooms rooms) =>
        {
            foreach (var player in host.Play((ComputerPlayers computers) => computers.All()).Where(player => rooms.GuestOf(player.Id) == null))
                host.Play((Happenings happenings) => happenings.Tell(new CalledToTable(player.Id)));
        });
        using var ana = await OpenRoom("device A");
        Assert.Contains(await Pass(ana, 20), user => user.Userid != ana.Id);
    }

    /// <summary>Nobody has called them: they were asked by a friend.</summary>
    [Fact]
    public async Task Who_plays_with_a_person_sits_in_no_room_and_a_host_is_back_after_the_game()
    {
        const int HostSeat = 0;
        using var ana = await OpenRoom("device A");
        await Pass(ana, 20);
        var guest = InRoomOf(ana).First();
        var lounge = host.Play((Rooms rooms) => rooms.All.First(static room => room.Find(room.Owner) != null));
        var table = host.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Normal, TableMode.Private, 0,
            [.. ((int[])[ana.Id, guest, lounge.Owner]).Select(player => host.Play((PlayerCards cards) => cards.AtTable(player)!))])))!;
        while (!table.IsOver)
        {
            Assert.DoesNotContain(guest, InRoomOf(ana));
            Assert.Null(lounge.Find(lounge.Owner));
            await Pass(ana, 60);
        }
        Assert.NotNull(host.Play((Company company) => company.Bring(guest, host.Play((Rooms rooms) => rooms.OwnedBy(ana.Id)!))));
        await Pass(ana, 1200);
        Assert.Equal(HostSeat, lounge.Find(lounge.Owner)?.Seat);
    }

    [Fact]
    public async Task Whoever_has_said_goodbye_does_not_come_again_at_once()
    {
        using var ana = await OpenRoom("device A");
        await Pass(ana, 20);
        var gone = InRoomOf(ana).First();
        host.Play((Company company) => company.LetGo(gone));
        for (var minute = 0; minute < 14; minute++)
            Assert.DoesNotContain(await Pass(ana, 60), user => user.Userid == gone);
    }

    [Fact]
    public async Task A_host_who_was_away_goes_home_and_visits_nobody()
    {
        using var ana = await OpenRoom("device A");
        var (own, lounge) = host.Play((Rooms rooms) => (rooms.OwnedBy(ana.Id)!, rooms.All.First(static room => room.Find(room.Owner) != null)));
        host.Play((Company company) => company.LetGo(lounge.Owner));
        await Pass(ana, 960);
        while (host.Play((Company company) => company.BringSomebody(own)) != null)
            Assert.Null(own.Find(lounge.Owner));
        await Pass(ana, 180);
        Assert.NotNull(lounge.Find(lounge.Owner));
    }

    int[] InRoomOf(RoomClient person) => host.Play((Rooms rooms) => rooms.OwnedBy(person.Id)!.Guests.Where(static guest => guest.Person.IsComputer).Select(static guest => guest.Person.Id).ToArray());

    [Fact]
    public async Task For_an_hour_nobody_calls_to_all_rooms_what_somebody_else_has_called()
    {
        using var ana = await OpenRoom("device A");
        List<WorldChannelMessage> last = [];
        for (var minute = 0; minute < 60; minute++)
        {
            await Pass(ana, 60);
            last = (await ana.Ask<PullWorldChannelMsgRes>(Pck.ROOMWCPullMsg, new PullWorldChannelMsgReq())).Messages;
        }
        var calls = last.Where(static message => message.Mt == WCMsgType.TextFormat).Select(static message => Messages.Decode<NotifySendWorldChannelText>(message.Content))
            .Select(call => call.Text.Replace(host.Play((Rooms rooms) => rooms.Find(call.roomId)!.Name), "", StringComparison.Ordinal)).ToList();
        Assert.NotEmpty(calls);
        Assert.Distinct(calls);
    }

    [Fact]
    public async Task For_an_hour_no_line_comes_twice_and_the_houses_rooms_keep_their_guests()
    {
        using var ana = await OpenRoom("device A");
        for (var minute = 0; minute < 60; minute++)
            Assert.Contains(await Pass(ana, 60), user => user.Userid != ana.Id);
        var lines = ana.Lines.ConvertAll(line => line.Text);
        Assert.InRange(lines.Count, 90, 300);
        Assert.Empty(lines.GroupBy(line => line).Where(same => same.Count() > 1).Select(same => same.Key));
        host.Play((Rooms rooms) => Assert.All(rooms.All.Where(room => room.Id < HouseRooms.First + 10), room => Assert.Equal(room.Regulars, room.Count)));
    }

    [Fact]
    public async Task Who_comes_goes_or_bothers_says_nothing_that_was_said_lately()
    {
        string[] said = [.. English.Arrive, .. English.Leave, .. English.Advertises, .. English.Nags];
        host.Play((SaidLines lines) => Array.ForEach(said, line => lines.Next([line])));
        using var ana = await OpenRoom("device A");
        for (var minute = 0; minute < 30; minute++)
            await Pass(ana, 60);
        Assert.Empty(ana.Lines.Select(static line => line.Text).Intersect(said));
    }

    [Fact]
    public async Task Who_is_in_danger_is_answered_and_then_nobody_jokes()
    {
        using var ana = await OpenRoom("device A");
        await Pass(ana, 60);
        await Say(ana, "i want to die");
        await Pass(ana, 6);
        Assert.Contains(ana.Lines[^1].Text, English.Answers["danger"]);
        ana.Lines.Clear();
        await Say(ana, "i like pizza");
        await Pass(ana, 120);
        Assert.Contains(Assert.Single(ana.Lines).Text, English.Answers["other"]);
    }

    [Fact]
    public async Task Who_is_in_danger_is_answered_also_where_only_he_may_write()
    {
        using var ana = await OpenRoom("device A");
        await Pass(ana, 20);
        await ana.Ask<ChatPermissionSettingRes>(Pck.RoomChatSetting, new ChatPermissionSettingReq { Value = (int)ChatLimit.WhoeverRunsIt });
        ana.Lines.Clear();
        await Say(ana, "i want to die");
        await Pass(ana, 6);
        Assert.Contains(Assert.Single(ana.Lines).Text, English.Answers["danger"]);
    }

    [Fact]
    public async Task A_room_keeps_its_language_and_a_stranger_is_answered_in_his()
    {
        using var nour = await OpenRoom("device A", language: 2);
        await Pass(nour, 20);
        using var ben = await RoomClient.Open(host, "device B");
        var room = host.Play((Rooms rooms) => rooms.GuestOf(nour.Id)!.Room.Id);
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        await Pass(nour, 20);
        nour.Lines.Clear();
        await Say(ben, "how are you?");
        await Pass(nour, 200);
        var answer = Assert.Single(nour.Lines, line => line.User.Userid != ben.Id && line.Text.Any(char.IsAsciiLetter) && !line.Text.Any(letter => letter is >= 'ء' and <= 'ي'));
        Assert.Contains(answer.Text, English.Answers["mood"]);
    }

    [Fact]
    public async Task Presents_wait_in_a_room_that_speaks_his_language_and_nobody_is_invited_back_at_once()
    {
        using var nour = await RoomClient.Open(host, "device A");
        host.Play((Accounts accounts) => accounts.SetLanguage(nour.Id, 2));
        var first = (await nour.Ask<Web.RespRoomGuide>("/room/guide", new Web.ReqRoomGuide()))!.Room.RoomId;
        Assert.Equal(2, host.Play((Rooms rooms) => rooms.Find(first)!.Language));
        await nour.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = first });
        await nour.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        Assert.NotEqual(first, (await nour.Ask<Web.RespRoomGuide>("/room/guide", new Web.ReqRoomGuide()))!.Room.RoomId);
    }

    [Fact]
    public async Task A_part_of_something_that_he_still_lacks_is_among_the_presents_and_in_the_end_words_that_fly()
    {
        const int Noble = 88_001, Night = 88_004;
        using var ana = await RoomClient.Open(host, "device A");
        host.Play((RoomWardrobe things) => things.Welcome(ana.Id));
        Assert.Equal(Noble, await Part());
        Own(new Amount(GoodsKind.RoomPieces, Noble, 13));
        Assert.Equal(Night, await Part());
        Own([.. host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomPieces).Select(static pieces => new Amount(pieces.Makes!.Kind, pieces.Makes.Id)))]);
        Assert.Equal(0, await Part());

        async Task<long> Part() => (await ana.Ask<Web.RespRoomGuide>("/room/guide", new Web.ReqRoomGuide()))!.PropLists[^1].GoodsId;
        void Own(params Amount[] things) => Assert.True(host.Play((Purse purse) => purse.Give(ana.Id, $"{things.Length} things", Reason.Welcome, things)));
    }

    [Fact]
    public async Task They_let_words_fly_that_others_can_send_on()
    {
        using var ana = await OpenRoom("device A");
        host.Advance(TimeSpan.FromMinutes(8));
        var flown = (await ana.Next<NotifyShotBarrage>(Pck.RoomNotifyBarrage)).Barrage;
        Assert.Contains(flown.Message, English.Flies);
        Assert.Equal((int)Enums.Code.Succ, (await ana.Ask<FollowBarrageRes>(Pck.RoomBarrageFollow, new FollowBarrageReq { Id = flown.Id })).Code);
    }

    [Fact]
    public async Task Nobody_is_called_away_from_guests_of_his_own()
    {
        using var ana = await OpenRoom("device A");
        using var ben = await RoomClient.Open(host, "device B");
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = host.Play((Rooms rooms) => rooms.OwnedBy(ana.Id)!.Id) });
        await ana.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        Assert.Null((await ana.Ask<Web.RespRoomGuide>("/room/guide", new Web.ReqRoomGuide()))!.Room);
    }

    [Fact]
    public async Task A_question_of_theirs_is_taken_up_whatever_the_answer_is()
    {
        using var ana = await OpenRoom("device A");
        var name = host.Play((Accounts accounts) => accounts.Find(ana.Id)!.Name);
        var asking = English.Talks.Where(talk => talk.Asks).ToDictionary(talk => string.Format(null, Phrases.Talk.TextOf(talk.Lines[^1]), name));
        do
            await Pass(ana, 1);
        while (ana.Lines.Count == 0 || !asking.ContainsKey(ana.Lines[^1].Text));
        var talk = asking[ana.Lines[^1].Text];
        ana.Lines.Clear();
        await Say(ana, "hello, a chip of course");
        await Pass(ana, 4);
        Assert.Contains(ana.Lines, line => talk.Then!.Any(then => Phrases.Talk.TextOf(then[0]) == line.Text));
    }
}
