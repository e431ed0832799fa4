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
        while (await Pass(10) < 3 || !ana.Lines.Exists(line => bad.Contains(line.Text)));
        var guest = ana.Lines.First(line => bad.Contains(line.Text)).User.Userid;

        Assert.Equal(1000, (await ana.Ask<RoomUserSilenceRes>(Pck.RoomSilence, new RoomUserSilenceReq { userId = guest, Enable = true })).Code);
        ana.Lines.Clear();
        for (var time = 0; time < 12; time++)
            await Pass(5);
        Assert.DoesNotContain(ana.Lines, line => line.User.Userid == guest);
        Assert.Contains(ana.Lines, line => words.Relieved.Contains(line.Text));

        async Task<int> Pass(int seconds)
        {
            // Whoever has joined the room behaves, and sooner or later all have.
            host.Play((Rooms rooms) => rooms.Find(own)!.Guests.Where(static guest => guest.Person.IsComputer).ToList().ForEach(static guest => guest.Role = RoomRole.Visitor));
            host.Advance(TimeSpan.FromSeconds(seconds));
            return (await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Online;
        }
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
