using ChessGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

public sealed class RoomFindTests : ServerTests
{
    [Fact]
    public async Task The_first_wins_of_a_day_bring_something_to_give_away_in_rooms()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using var player = client;

        Assert.Null(End(hasWon: false));
        var finds = new[] { End(true), End(true), End(true) };
        Assert.Null(finds[2]);
        Assert.All(finds[..2], find => Assert.NotEmpty(find!.Picture));
        Assert.Equal(2, host.Play((Purse purse) => purse.ListOf(player.Id, GoodsKind.RoomGifts).Sum(static gift => gift.Count)));

        host.Advance(TimeSpan.FromDays(1));
        Assert.NotNull(End(true));

        RoomFind? End(bool hasWon)
        {
            var ended = new GameEnded(player.Id, new TableRequest(RoomType.Quick, TableMode.Public, 100, []), hasWon ? 1 : 2, hasWon, 100);
            host.Play((Happenings happenings) => happenings.Tell(ended));
            return ended.Find;
        }
    }
}
