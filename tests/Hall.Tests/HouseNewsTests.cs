using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>What the house tells its players by message.</summary>
public sealed class HouseNewsTests : IDisposable
{
    readonly TestClient client = new(isLively: true);

    public void Dispose() => client.Dispose();

    [Fact]
    public void Nobody_is_called_to_a_lucky_draw_that_is_closed()
    {
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        client.Server.Advance(TimeSpan.FromDays(2));
        while (client.Server.Play((LuckyDraws draws) => draws.IsOpen))
            client.Server.Advance(TimeSpan.FromDays(1));
        Assert.False(HearsOfDraw());
        while (!client.Server.Play((LuckyDraws draws) => draws.IsOpen))
            client.Server.Advance(TimeSpan.FromDays(1));
        Assert.True(HearsOfDraw());

        bool HearsOfDraw()
        {
            client.Server.Play((Happenings happenings) => happenings.Tell(new CameOnline(me)));
            client.Server.Advance(TimeSpan.FromSeconds(6));
            return client.Server.Play((Database database) => database.Number($"SELECT count(*) FROM told_news WHERE player = {me} AND news = 'draw'")) > 0;
        }
    }
}
