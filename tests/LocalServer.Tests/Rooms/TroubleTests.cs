using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>Guests who misbehave, and what is done about them.</summary>
public sealed class TroubleTests : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    [Fact]
    public async Task Somebody_bothers_the_owner_of_a_room_until_he_is_silenced()
    {
        using var ana = await RoomClient.Open(host, "device A");
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        var words = host.Play((Phrases phrases) => phrases.In(1))!;
        string[] bad = [.. words.Advertises, .. words.Nags];
        // Somebody else must be there who can be relieved.
        do
            ana.Lines.Clear();
        while (await Pass(10) < 3 || !ana.Lines.Exists(IsBad));
        var guest = ana.Lines.First(IsBad).User.Userid;

        Assert.Equal(1000, (await ana.Ask<RoomUserSilenceRes>(Pck.RoomSilence, new RoomUserSilenceReq { userId = guest, Enable = true })).Code);
        ana.Lines.Clear();
        for (var time = 0; time < 12; time++)
            await Pass(5);
        Assert.DoesNotContain(ana.Lines, line => line.User.Userid == guest);
        Assert.Contains(ana.Lines, line => words.Relieved.Contains(line.Text));

        // He may have left after his line.
        bool IsBad(Xclient.NotifySayText line) => bad.Contains(line.Text) && host.Play((Rooms rooms) => rooms.Find(own)!.Find((int)line.User.Userid)) != null;

        async Task<int> Pass(int seconds)
        {
            // Whoever has joined the room behaves, and sooner or later all have.
            host.Play((Rooms rooms) => rooms.Find(own)!.Guests.Where(static guest => guest.Person.IsComputer).ToList().ForEach(static guest => guest.Role = RoomRole.Visitor));
            host.Advance(TimeSpan.FromSeconds(seconds));
            return (await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Online;
        }
    }

    [Fact]
    public async Task Nobody_goes_on_with_a_story_while_somebody_bothers_the_room()
    {
        using var ana = await RoomClient.Open(host, "device A");
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        var talks = host.Play((Phrases phrases) => phrases.In(1))!.Talks.SelectMany(static talk => talk.Lines.Skip(1)).Select(Phrases.Talk.TextOf).ToHashSet();
        do
        {
            ana.Lines.Clear();
            await Pass(1);
        }
        while (!ana.Lines.Exists(line => talks.Contains(line.Text)));
        host.Play((Rooms rooms) => host.Play((Happenings happenings) => happenings.Tell(new BotheredRoom(rooms.Find(own)!.Guests.First(static guest => guest.Person.IsComputer)))));
        ana.Lines.Clear();
        await Pass(14);
        Assert.DoesNotContain(ana.Lines, line => talks.Contains(line.Text));

        async Task Pass(int seconds)
        {
            host.Advance(TimeSpan.FromSeconds(seconds));
            await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq());
        }
    }

    [Fact]
    public async Task Only_a_report_of_what_was_really_said_costs_good_conduct_and_kind_days_bring_it_back()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        foreach (var guest in (RoomClient[])[ana, ben])
            await guest.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });

        await ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "What a nice room" });
        await Report();
        Assert.Equal(100, await ScoreOf(ben, ben));
        for (var time = 0; time < 2; time++)
        {
            await ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "You are STUPID" });
            await Report();
            await Report();
        }
        // His points are told to him and to whoever runs the room, but not to the host of another one.
        Assert.Equal((50, 50, 100), (await ScoreOf(ben, ben), await ScoreOf(ana, ben), await ScoreOf(ben, ana)));
        using var cem = await RoomClient.Open(host, "device C");
        await cem.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = (await cem.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId });
        Assert.Equal(100, await ScoreOf(cem, ben));

        // Nobody stays for days, in which the guests of the house would talk to him.
        foreach (var guest in (RoomClient[])[ana, ben, cem])
            guest.Vanish(host);
        host.Advance(TimeSpan.FromDays(2));
        using (var later = await RoomClient.Open(host, "device B"))
            Assert.Equal(70, await ScoreOf(later, ben));
        host.Advance(TimeSpan.FromDays(3));
        using var atLast = await RoomClient.Open(host, "device B");
        Assert.Equal(100, await ScoreOf(atLast, ben));

        async Task Report() => Assert.Equal(10_000, (await ana.Ask<Web.ReportRsp>("/search/report", new Web.ReportReq { Source = 3, SourceId = ben.Id, Content = "rude" }))!.Code);

        static async Task<int> ScoreOf(RoomClient asks, RoomClient about) => (await asks.Ask<Web.RespCreditScore>("/room/credit_score", new Web.ReqCreditScore { UserId = about.Id }))!.Score;
    }

    [Fact]
    public async Task Who_was_silenced_stays_so_when_he_comes_back_and_the_server_has_restarted()
    {
        using var ana = await RoomClient.Open(host, "device A");
        var ben = await RoomClient.Open(host, "device B");
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        await ana.Ask<RoomUserSilenceRes>(Pck.RoomSilence, new RoomUserSilenceReq { userId = ben.Id, Enable = true });
        ben.Dispose();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        using var back = await RoomClient.Open(host, "device B");
        Assert.True((await back.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own })).User.Silenced);
        Assert.Equal((int)Enums.Code.Silenced, (await back.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "hello" })).Code);
    }

    [Fact]
    public async Task Whoever_sat_is_back_on_his_seat_when_the_server_has_restarted()
    {
        var ana = await RoomClient.Open(host, "device A");
        const long house = 100_001;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = house });
        var seat = host.Play((Rooms rooms) => Enumerable.Range(0, 8).First(rooms.Find(house)!.IsFree));
        Assert.Equal(1000, (await ana.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat })).Code);
        ana.Dispose();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        using var back = await RoomClient.Open(host, "device A");
        var reply = await back.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = house, reConnect = true });
        Assert.Equal(back.Id, Assert.Single(reply.micLists, seated => seated.micOrder == seat).Userid);
    }
}
