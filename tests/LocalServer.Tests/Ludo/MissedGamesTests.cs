using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests.Ludo;

public sealed class MissedGamesTests : ServerTests
{
    [Theory]
    [InlineData(1, 190, "Your game ended without you. You won 190 coins.")]
    [InlineData(1, 0, "Your game ended without you, and you won.")]
    [InlineData(2, 0, "Your game ended without you, and you didn't win.")]
    public async Task Whoever_was_away_when_his_game_at_the_board_ended_reads_how_also_when_he_first_looks_in_for_a_moment(int place, long prize, string expected)
    {
        var (first, _) = await TestClient.InHall(host, "device A");
        Leave(first);
        host.Play((Happenings happenings) => happenings.Tell(new GameEnded(first.Id, new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, []), place, place == 1, prize)));
        Leave((await TestClient.InHall(host, "device A")).Client);
        host.Advance(TimeSpan.FromSeconds(5));
        using var again = (await TestClient.InHall(host, "device A")).Client;
        host.Advance(TimeSpan.FromSeconds(5));
        Assert.Equal(expected, (await again.Next<SystemMessage>()).Msgs[0].Msgs[0].Msg);
        Assert.Empty(host.Play((Database database) => database.Read($"SELECT id FROM missed_games", static row => row.GetInt64(0))));
    }

    void Leave(TestClient client)
    {
        client.Dispose();
        SpinWait.SpinUntil(() => !host.Play((OnlinePlayers online) => online.Has(client.Id)), TimeSpan.FromMinutes(1));
    }
}
