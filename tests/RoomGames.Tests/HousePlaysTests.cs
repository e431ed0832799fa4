using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>In the rooms of the house its own people begin to play, as long as somebody is there.</summary>
public sealed class HousePlaysTests : IDisposable
{
    readonly TestClient client = new(isLively: true);

    public void Dispose() => client.Dispose();

    [Fact]
    public void Hosts_begin_votes_and_rounds_and_somebody_has_lights_or_a_red_pack()
    {
        Peer.Wait(LookOn);
    }

    [Fact]
    public void What_fails_once_is_tried_again_as_long_as_somebody_is_there()
    {
        var count = 0;
        // Nobody's frames may move the server's time meanwhile.
        Peer.Wait(Stay);
        Assert.Contains("on purpose", Assert.Single(WiringCheckAttribute.Take()));

        async Task Stay()
        {
            using var ben = await Visitor.Open(client.Server, "device of Ben");
            var room = client.Server.Play((LocalServer.Rooms rooms) => rooms.All.First());
            await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room.Id });
            client.Server.Play((HouseHabits habits) => habits.Keep(room, (10, 10), (60, 60), Play));
            client.Server.Advance(TimeSpan.FromSeconds(75));
            Assert.Equal(2, count);
            await ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
            client.Server.Advance(TimeSpan.FromSeconds(300));
            Assert.Equal(2, count);
        }

        void Play(LocalServer.Room room)
        {
            if (++count == 1)
                throw new InvalidOperationException("on purpose");
        }
    }

    async Task LookOn()
    {
        using var ben = await Visitor.Open(client.Server, "device of Ben");
        var room = client.Server.Play((LocalServer.Rooms rooms) => rooms.All.First(static room => room.Find(room.Owner) != null));
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room.Id });
        // Where somebody needs comfort it is put off to the next time.
        HashSet<Pck> wanted = [Pck.ROOMVoteNotifyStart, Pck.RoomTdNotifyLotteryShow, Pck.RoomNoticeLightingGame, Pck.RoomRpNotifyRecv];
        for (var time = 0; time < 12 && wanted.Count > 0; time++)
        {
            // Nobody votes about two people, and whoever has got up may listen for hours.
            client.Server.Play((LocalServer.Rooms _) => room.Guests.Where(static guest => guest is { Person.IsComputer: true, IsSeated: false }).ToList().ForEach(static guest => Company.TakeSeat(guest)));
            client.Server.Advance(TimeSpan.FromMinutes(10));
            await ben.Ask<TruthDareGameViewRes>(Pck.RoomTdView, new TruthDareGameViewReq());
            wanted.ExceptWith(ben.Heard);
        }
        Assert.Empty(wanted);
    }
}
