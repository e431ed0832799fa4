using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>In the rooms of the house its own people begin to play, as long as somebody is there.</summary>
public sealed class HousePlaysTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Hosts_begin_votes_and_rounds_and_somebody_has_lights()
    {
        var evening = Task.Run(LookOn, TestContext.Current.CancellationToken);
        TestApp.Until(() => evening.IsCompleted);
        Assert.True(evening.IsCompletedSuccessfully, evening.Exception?.ToString());
    }

    async Task LookOn()
    {
        using var ben = await Visitor.Open(client.Server, "device of Ben");
        var room = client.Server.Play((LocalServer.Rooms rooms) => rooms.All.First(static room => room.Find(room.Owner) != null && room.Seated.Count() >= 3).Id);
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        client.Server.Advance(TimeSpan.FromMinutes(20));
        HashSet<Pck> wanted = [Pck.ROOMVoteNotifyStart, Pck.RoomTdNotifyLotteryShow, Pck.RoomNoticeLightingGame];
        while (wanted.Count > 0)
            wanted.ExceptWith(await ben.HeardUntilLine());
    }
}
