using GameHall;
using GameResultResponse = ChessGame.GameResultResponse;
using TicketLoginRequest = ChessGame.TicketLoginRequest;

namespace Vorna.LocalServer.Tests;

public sealed class WholeWayTests
{
    /// <summary>On a busy machine the game takes longer than the server believes in a silent line.</summary>
    static readonly TimeSpan betweenBeats = TimeSpan.FromSeconds(5);

    [Fact]
    public async Task From_the_hall_to_a_table_and_back_with_the_new_balance()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options with { Speed = 300 });
        var (client, _) = await TestClient.InHall(host, "device A");
        using (client)
        using (var game = new TestClient(host.Settings))
        {
            client.Send(new MatchGameRequest { gameId = 10019, gamePay = 1000, playerNum = 2, isPrivate = 0, gameType = GameType.Quick });
            var start = await client.Next<MatchGameStartResponse>();
            await game.Connect(start.Host);
            game.Send(new TicketLoginRequest { Idx = client.Id, Token = start.Token, Roomid = start.Roomid });

            // Whoever never throws is played for by the server.
            var ended = game.Next<GameResultResponse>();
            while (await Task.WhenAny(ended, Task.Delay(betweenBeats, TestContext.Current.CancellationToken)) != ended)
            {
                client.Send(new HeartRequestAndResponse());
                game.Send(new ChessGame.HeartRequest());
            }
            var result = await ended;

            // What the hall told unasked about the stake lies before this.
            client.Send(new WinRateListRequest { Idx = client.Id });
            await client.Next<WinRateListResponse>();
            client.Send(new FlushCurrencyRequest());
            var balance = await client.Next<FlushCurrencyResponse>();
            var hasWon = result.Players[0].fPlayerInfo.Idx == client.Id;
            Assert.Equal(19_000 + (hasWon ? result.winMoney1 : 0), balance.Money);
            Assert.True(balance.Exp > 0);
        }
    }
}
