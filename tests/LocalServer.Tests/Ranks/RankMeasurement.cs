using System.Diagnostics;
using GameHall;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer.Tests.Ranks;

/// <summary>
/// How long the rankings take with a hundred thousand players. By hand:
/// <c>dotnet run --project tests/LocalServer.Tests -- -class '*RankMeasurement' -explicit only -showLiveOutput</c>
/// </summary>
public sealed class RankMeasurement(ITestOutputHelper output) : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0, Start = new DateTimeOffset(2026, 6, 3, 12, 0, 0, TimeSpan.Zero) };

    [Fact(Explicit = true)]
    public async Task A_hundred_thousand_players()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        var week = host.Play((Weeks weeks) => weeks.Now);
        host.Play((Database database) => database.Transaction(() =>
        {
            database.Execute($"""
                WITH RECURSIVE n(i) AS (SELECT 2000 UNION ALL SELECT i + 1 FROM n WHERE i < 102000)
                INSERT INTO players (id, name, face, country, sex, exp, level, registered) SELECT i, 'P' || i, 'face-cat', 1, 0, 1000, 5, 0 FROM n
                """);
            foreach (var ranking in Enum.GetValues<Ranking>())
                database.Execute($"""
                    INSERT INTO winnings SELECT id, {week}, {(int)ranking}, abs(random()) % 1000000 + 1, 0 FROM players WHERE id >= 2000
                    """);
            database.Execute($"INSERT INTO league_groups SELECT {week}, id, 1, id / 30 FROM players WHERE id >= 2000");
        }));
        client.Send(new SegJoinRequest { Idx = client.Id });
        for (var round = 0; round < 3; round++)
        {
            await Measure("world", async () => { client.Send(new GlobalRankRequest { Idx = client.Id }); await client.Next<GlobalRankResponseV3>(); });
            await Measure("throws", async () => { client.Send(new PropRankRequest { Idx = client.Id }); await client.Next<PropRankResponse>(); });
            await Measure("league", async () => { client.Send(new SegRankRequest { Idx = client.Id }); await client.Next<SegRankResponse>(); });
            await Measure("super stars", async () => { client.Send(new SupernovaRankRequest { Idx = client.Id }); await client.Next<SupernovaRankResponse>(); });
            await Measure("ways", () => client.Post(VornaSwaggerProtocal.GetRankChartModels, []));
            await Measure("legends", () => client.Post(VornaSwaggerProtocal.GetLegendList, []));
            await Measure("balance", async () => { client.Send(new FlushCurrencyRequest()); await client.Next<FlushCurrencyResponse>(); });
            await Measure("won game", () => { Win(); return Task.CompletedTask; });
        }
        await Measure("end of the week", () => { host.Advance(TimeSpan.FromDays(5)); return Task.CompletedTask; });
        client.Dispose();

        void Win() => host.Play((Happenings happenings) => happenings.Tell(new GameEnded(client.Id, new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, []), 1, true, 190)));

        async Task Measure(string what, Func<Task> work)
        {
            var begin = Stopwatch.GetTimestamp();
            await work();
            output.WriteLine($"{what}: {Stopwatch.GetElapsedTime(begin).TotalMilliseconds:0.0} ms");
        }
    }
}
