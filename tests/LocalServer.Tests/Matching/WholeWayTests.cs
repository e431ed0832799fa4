using GameHall;
using GameResultResponse = ChessGame.GameResultResponse;
using TicketLoginRequest = ChessGame.TicketLoginRequest;

namespace Vorna.LocalServer.Tests;

public sealed class WholeWayTests : ServerTests
{
    [Fact]
    public async Task From_the_hall_to_a_table_and_back_with_the_new_balance()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using (client)
        using (var game = new TestClient(host.Settings))
        {
            client.Send(new MatchGameRequest { gameId = 10019, gamePay = 1000, playerNum = 2, isPrivate = 0, gameType = GameType.Quick });
            await client.Next<MatchGameInfoResponse>();
            while (!host.Play((RunningGames games) => games.IsPlaying(client.Id)))
                host.Advance(TimeSpan.FromSeconds(1));
            var start = await client.Next<MatchGameStartResponse>();
            await game.Connect(start.Host);
            game.Send(new TicketLoginRequest { Idx = client.Id, Token = start.Token, Roomid = start.Roomid });

            // Whoever never throws is played for by the server.
            var result = (GameResultResponse)await game.Game(host).FirstAsync(static message => message is GameResultResponse, TestContext.Current.CancellationToken);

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
