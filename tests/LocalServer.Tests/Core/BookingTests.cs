using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using GameHall;
using Microsoft.Data.Sqlite;
using Vorna.Tests;
using VornaSwagger;

namespace Vorna.LocalServer.Tests;

/// <summary>What a request or command writes is kept as a whole or not at all, and players hear of it when it stands.</summary>
[Collection(nameof(WiringTests))]
public sealed class BookingTests : ServerTests
{
    [Fact]
    public async Task What_could_not_pay_is_still_there()
    {
        using var ann = await TestClient.Guest(host, "device A");
        var film = (await ann.Post(VornaSwaggerProtocal.FilmBegin, new() { ["adType"] = (int)AdType.AdMall }))["data"]!["uuId"]!.GetValue<string>();
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.True((await ann.Post(VornaSwaggerProtocal.FilmEnd, new() { ["uuId"] = film }))["data"]!.GetValue<bool>());
        foreach (var (prize, body) in new (string, Func<JsonObject>)[] { (VornaSwaggerProtocal.DayRewardAdd, static () => []), (VornaSwaggerProtocal.AdMobReceiveRewardV2, () => new() { ["uuId"] = film }) })
        {
            host.Play((Database database) => database.Execute($"CREATE TRIGGER broken BEFORE INSERT ON goods_changes BEGIN SELECT RAISE(ABORT, 'broken'); END"));
            Assert.Equal(ErrorCodeDefine.Failed, (await ann.Post(prize, body()))["resultCode"]!.GetValue<int>());
            Assert.Single(WiringCheckAttribute.Take());
            host.Play((Database database) => database.Execute($"DROP TRIGGER broken"));
            Assert.Equal(ErrorCodeDefine.Success, (await ann.Post(prize, body()))["resultCode"]!.GetValue<int>());
            Assert.NotEqual(ErrorCodeDefine.Success, (await ann.Post(prize, body()))["resultCode"]!.GetValue<int>());
        }
    }

    [Fact]
    public async Task What_has_failed_is_tried_anew_when_it_is_sent_again()
    {
        using var ann = await TestClient.Guest(host, "device A");
        host.Play((Database database) => database.Execute($"CREATE TRIGGER broken BEFORE INSERT ON goods_changes BEGIN SELECT RAISE(ABORT, 'broken'); END"));
        Assert.Equal(ErrorCodeDefine.Failed, await Take());
        Assert.Single(WiringCheckAttribute.Take());
        host.Play((Database database) => database.Execute($"DROP TRIGGER broken"));
        Assert.Equal(ErrorCodeDefine.Success, await Take());
        Assert.Equal(ErrorCodeDefine.Success, await Take());

        async Task<int> Take() => (await ann.Post(VornaSwaggerProtocal.DayRewardAdd, [], id: "gift"))["resultCode"]!.GetValue<int>();
    }

    /// <summary>A full disk is mostly found out when all is written down at the end.</summary>
    [Fact]
    public async Task What_could_not_be_written_down_is_forgotten_everywhere()
    {
        using var ann = await TestClient.Guest(host, "device A");
        host.Play((Purse purse) => purse.Give(ann.Id, "test", Reason.Welcome, Amount.Diamonds(100)));
        host.Play((Database database) => database.Execute($"CREATE TABLE nobody (id INTEGER PRIMARY KEY); CREATE TABLE late (id INTEGER REFERENCES nobody DEFERRABLE INITIALLY DEFERRED)"));
        await Ask(VornaSwaggerProtocal.DayRewardAdd, "goods_changes", []);
        await Ask(VornaSwaggerProtocal.DayRewardRaise, "goods_changes", []);
        await Ask(VornaSwaggerProtocal.BlockPlayer, "blocked_players", new() { ["playerId"] = 7, ["isBlocked"] = true }, () => Assert.False(host.Play((Blocks blocks) => blocks.Has(ann.Id, 7))));
        var parts = await FindParts();
        await Ask(VornaSwaggerProtocal.SkinChestRewardRaise, "goods_changes", new() { ["skinChestId"] = parts["rewardSourceId"]!.GetValue<int>(), ["rewardId"] = parts["rewardId"]!.GetValue<int>() });

        async Task<JsonNode> FindParts()
        {
            while (true)
            {
                host.Play((Database database) => database.Execute($"INSERT INTO won_chests (player, type, place, choice, seconds, start, end) VALUES ({ann.Id}, 4, 1, 0, 1, 1, 2)"));
                var chest = host.Play((Database database) => database.Number($"SELECT max(id) FROM won_chests"));
                var inside = (await ann.Post(VornaSwaggerProtocal.SkinChestOpened, new() { ["skinChestId"] = chest }))["data"]!.AsArray();
                if (inside.LastOrDefault(static reward => reward!["rewardRaiseCost"]!.GetValue<double>() > 0) is { } found)
                    return found;
            }
        }

        async Task Ask(string question, string table, JsonObject body, Action? afterwards = null)
        {
            host.Play((Database database) => database.Execute(FormattableStringFactory.Create($"CREATE TRIGGER full AFTER INSERT ON {table} BEGIN INSERT INTO late VALUES (1); END")));
            Assert.Equal(ErrorCodeDefine.Failed, (await ann.Post(question, body))["resultCode"]!.GetValue<int>());
            Assert.Single(WiringCheckAttribute.Take());
            afterwards?.Invoke();
            host.Play((Database database) => database.Execute($"DROP TRIGGER full"));
            Assert.Equal(ErrorCodeDefine.Success, (await ann.Post(question, body))["resultCode"]!.GetValue<int>());
        }
    }

    [Fact]
    public async Task Whoever_asked_for_something_that_fails_learns_it_on_every_line()
    {
        using var ann = await RoomClient.Open(host, "device A");
        var (hall, _) = await TestClient.InHall(host, "device B");
        using (hall)
        {
            await ann.Ask<Xclient.LogInRes>(Enums.Pck.RoomLogin, new Xclient.LogInReq { roomId = HouseRooms.First });
            host.Play((Database database) => database.Execute($"ALTER TABLE goods RENAME TO goods_away"));
            host.Play((Database database) => database.Execute($"ALTER TABLE friends RENAME TO friends_away"));
            host.Play((Database database) => database.Execute($"ALTER TABLE closed_room_games RENAME TO games_away"));
            Assert.Equal((int)Enums.Code.Fail, await ann.AskForCode(Enums.Pck.RoomRecCenterView, new Xclient.GetRecCenterReq()));
            Assert.Null(await ann.Ask<Web.RespRoomCars>("/room/car_list", new Web.ReqRoomCars()));
            hall.Send(new FriendListRequest());
            Assert.Contains("didn't work", (await hall.Next<CustomToastResponse>()).customToast.Replace("\\u0027", "'"));
            host.Play((Database database) => database.Execute($"ALTER TABLE goods_away RENAME TO goods"));
            host.Play((Database database) => database.Execute($"ALTER TABLE friends_away RENAME TO friends"));
            host.Play((Database database) => database.Execute($"ALTER TABLE games_away RENAME TO closed_room_games"));
        }
        Assert.NotEmpty(WiringCheckAttribute.Take());
    }

    [Fact]
    public async Task Nobody_is_told_of_what_was_taken_back()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        var online = host.Play((OnlinePlayers players) => players);
        Assert.Throws<InvalidOperationException>(() => host.Play((Database database) => database.Transaction(() =>
        {
            online.Send(ann.Id, new CustomToastResponse { customToast = "never" });
            throw new InvalidOperationException();
        })));
        host.Play((OnlinePlayers _) => online.Send(ann.Id, new CustomToastResponse { customToast = "now" }));
        Assert.Equal("now", (await ann.Next<CustomToastResponse>()).customToast);
        ann.Dispose();
    }

    /// <summary>Two requests at once would both pass the check and both be paid.</summary>
    [Fact]
    public async Task Nobody_pays_by_what_was_true_before_an_await()
    {
        var (purse, database) = (host.Play((Purse one) => one), host.Play((Database one) => one));
        await Assert.ThrowsAsync<InvalidOperationException>(() => host.Play(async (ServerClock _) =>
        {
            await Task.Yield();
            return purse.Give(1, "late", Reason.Chest, Amount.Coins(5));
        }));
        Assert.True(await host.Play(async (ServerClock _) =>
        {
            await Task.Yield();
            return database.Transaction(() => purse.BalanceOf(1).Coins == 0 && purse.Give(1, "late", Reason.Chest, Amount.Coins(5)));
        }));
    }

    [Fact]
    public void A_part_that_fails_takes_back_itself_and_its_news_alone()
    {
        using var database = new Database(":memory:");
        var news = new List<int>();
        database.Execute($"CREATE TABLE numbers (number INTEGER)");
        database.Transaction(() =>
        {
            Write(1);
            Assert.Throws<InvalidOperationException>(() => database.Transaction(() =>
            {
                Write(2);
                Assert.Throws<InvalidOperationException>(() => database.Transaction(static () => throw new InvalidOperationException()));
                throw new InvalidOperationException();
            }));
            database.Transaction(() => Write(3));
            Assert.Empty(news);
        });
        Assert.Equal([1, 3], database.Read($"SELECT number FROM numbers", row => row.GetInt32(0)));
        Assert.Equal([1, 3], news);

        void Write(int number)
        {
            database.Execute($"INSERT INTO numbers VALUES ({number})");
            database.Afterwards(() => news.Add(number));
        }
    }

    /// <summary>Listeners are told one after another, and the next ones don't know that the disk was full for the one before.</summary>
    [Fact]
    public void Nothing_is_kept_by_itself_after_a_full_disk_has_ended_the_whole()
    {
        using var database = new Database(":memory:");
        database.Execute($"CREATE TABLE numbers (number INTEGER, room BLOB)");
        database.Execute($"PRAGMA max_page_count = 1");
        Assert.Throws<DiskFullException>(() => database.Transaction(() =>
        {
            database.Execute($"INSERT INTO numbers VALUES (1, NULL)");
            Assert.Throws<DiskFullException>(() => database.Transaction(() => database.Execute($"INSERT INTO numbers VALUES (2, zeroblob(1000000))")));
            Assert.Throws<DiskFullException>(() => database.Transaction(() => database.Execute($"INSERT INTO numbers VALUES (3, NULL)")));
        }));
        Assert.Equal(0, database.Number($"SELECT count(*) FROM numbers"));
        database.Transaction(() => database.Execute($"INSERT INTO numbers VALUES (4, NULL)"));
        Assert.Equal(1, database.Number($"SELECT count(*) FROM numbers"));
    }

    /// <summary>The first of several listeners at the end of a week would have lost its prizes, and the week be over.</summary>
    [Fact]
    public void No_half_is_kept_when_another_program_lets_the_database_go_in_the_middle()
    {
        using var elsewhere = new TestFolder();
        var file = Path.Combine(elsewhere.Path, "game.db");
        using var database = new Database(file);
        database.Execute($"CREATE TABLE numbers (number INTEGER)");
        using var other = new SqliteConnection($"Data Source={file};Pooling=False");
        other.Open();
        using var holds = other.BeginTransaction();
        Assert.True(Assert.Throws<DiskFullException>(() => database.Transaction(() =>
        {
            Assert.Throws<DiskFullException>(() => database.Transaction(() => database.Execute($"INSERT INTO numbers VALUES (1)")));
            holds.Rollback();
            database.Execute($"INSERT INTO numbers VALUES (2)");
        })).IsHeld);
        Assert.Equal(0, database.Number($"SELECT count(*) FROM numbers"));
        Assert.Equal(1, database.Transaction(() => database.Execute($"INSERT INTO numbers VALUES (3)")));
    }
}
