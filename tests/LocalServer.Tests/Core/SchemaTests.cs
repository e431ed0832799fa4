using System.Text.Json.Nodes;
using GameHall;
using Microsoft.Data.Sqlite;

namespace Vorna.LocalServer.Tests;

public sealed class SchemaTests : IDisposable
{
    readonly TestFolder folder = new();

    public void Dispose() => folder.Dispose();

    /// <summary>yesterday.sql is what a server wrote before its database had steps: Ana and a guest, in the middle of a second game.</summary>
    [Fact]
    public async Task Players_of_before_keep_all_they_have()
    {
        CreateYesterday();
        for (var start = 0; start < 2; start++)
        {
            await using var host = await ServerHost.StartAsync(folder.Options);
            var (ana, login) = await TestClient.InHall(host, "device A");
            var (guest, other) = await TestClient.InHall(host, "device B");
            using (ana)
            using (guest)
            {
                Assert.Equal(("Ana", 15_400, 50, 25, 100_001), (login.Info.playerShowInfo.nikeName, login.Info.Money, login.Info.Gold, login.Info.Exp, login.Info.playerShowInfo.faceId));
                Assert.Equal((19_500, 100, 100_000), (other.Info.Money, other.Info.Gold, other.Info.playerShowInfo.faceId));
                Assert.Equal(Countries.World, login.Info.playerShowInfo.Country);
                ana.Send(new OrnamentsRequest { Op = 4, Type = 1, Id = 100_003 });
                Assert.Equal(OperateResult.Success, (await ana.Next<OrnamentsResponse>()).Result);
                guest.Send(new LikesInfoRequest { infoMenuIdx = guest.Id });
                Assert.Equal(1, (await guest.Next<LikesInfoResponse>()).likesCount);

                Assert.Equal([100_001, 100_003], host.Play((Purse purse) => purse.ListOf(ana.Id, GoodsKind.Frames)).Select(frame => frame.Id));
                var records = host.Play((Purse purse) => purse.RecordsOf(ana.Id, GoodsKind.Coins, 100));
                Assert.Equal((15_400, 15_400), (records[0].Left, records.Sum(record => record.Count)));
                Assert.Equal([Reason.StakeBack, Reason.TableStake, Reason.TablePrize, Reason.TableStake, Reason.Bought, Reason.Welcome],
                    records.Select(record => record.Reason));
                Assert.Equal(20_000, records[^1].Left);
            }
            var phone = new JsonObject { ["mobile"] = "612345", ["areaCode"] = 49, ["password"] = "8f08ece610f24cb3bcc886f76ec7c92c" };
            using var client = new TestClient(host.Settings);
            Assert.Equal(1000, (await client.Post("/VornaGame/AccountRelation/LoginByMobilePwd", phone))["data"]!["id"]!.GetValue<int>());
        }
    }

    [Fact]
    public void A_step_runs_once_in_order_and_leaves_nothing_behind_when_it_fails()
    {
        using var database = new Database(":memory:");
        var isBroken = true;
        Schema.Step[] steps =
        [
            new(1, "one", database => database.Execute($"CREATE TABLE first (id INTEGER)")),
            new(2, "two", database =>
            {
                database.Execute($"ALTER TABLE first ADD COLUMN name TEXT");
                if (isBroken)
                    throw new InvalidOperationException();
            })
        ];
        Assert.Throws<InvalidOperationException>(() => Schema.Complete(database, steps));
        isBroken = false;
        Schema.Complete(database, steps);
        Schema.Complete(database, steps);
        Assert.Equal(1, database.Execute($"INSERT INTO first (id, name) VALUES (1, 'x')"));
    }

    void CreateYesterday()
    {
        using var text = new StreamReader(typeof(SchemaTests).Assembly.GetManifestResourceStream("yesterday.sql")!);
        using var connection = new SqliteConnection($"Data Source={Path.Combine(folder.Options.DataFolder, "game.db")};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = text.ReadToEnd();
        command.ExecuteNonQuery();
    }
}
