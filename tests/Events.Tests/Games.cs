using ChessGame;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

/// <summary>Games that are over already, for what is counted by them.</summary>
static class Games
{
    public static void PlayGame(this TestClient client, bool hasWon = false, int? player = null)
    {
        var id = player ?? PlayerData.Inst.id;
        client.Server.Play((Accounts accounts) => accounts.CountGame(id, hasWon));
        client.Server.Play((Happenings happenings) =>
        {
            var people = new[] { id, 0 }.Select(static seat => new TablePlayer(seat, "", "", 1, seat == 0)).ToArray();
            happenings.Tell(new GameEnded(id, new TableRequest(RoomType.Normal, TableMode.Public, 100, people), hasWon ? 1 : 2, hasWon, hasWon ? 180 : 0) { Captures = 2, Arrivals = 4, Sixes = 14, Doubles = 7 });
        });
    }
}
