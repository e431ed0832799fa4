using System.Runtime.CompilerServices;
using GameHall;

namespace Vorna.LocalServer.Tests;

public sealed class DeletionTests : TwoPlayersTests
{
    protected override ServerOptions Options => folder.Options with { Speed = 0 };

    [Fact]
    public async Task Nothing_stays_of_a_player_who_does_not_come_back_but_his_number()
    {
        ann.Send(new OrnamentsRequest { Op = 4, Type = 1, Id = 100_003 });
        await ann.Next<OrnamentsResponse>();
        ann.Send(new OrnamentsRequest { Op = 2, Type = 1, Id = 100_003 });
        await ann.Next<OrnamentsResponse>();
        ann.Send(new PlayerInfoSetRequest { nickName = "Ana", Signature = "Hello" });
        await ann.Next<PlayerInfoSetResponse>();
        ann.Send(new LikesUpdateRequest { likedAccountId = ben.Id });
        await ann.Next<LikesUpdateResponse>();
        ben.Send(new LikesUpdateRequest { likedAccountId = ann.Id });
        await ben.Next<LikesUpdateResponse>();
        host.Play((Friendships friendships) => friendships.Join(ann.Id, ben.Id));
        await ben.Post(VornaSwagger.VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = ann.Id, ["isBlocked"] = true });
        var rose = host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts)[0]);
        host.Play((GiftWalls walls) => walls.Add(ben.Id, ann.Id, rose, 3));
        host.Play((Database database) => database.Execute($"INSERT INTO gift_days VALUES ({host.Play((ServerClock clock) => clock.Today.DayNumber)}, 1, {ben.Id}, {ann.Id}, 0, 10)"));
        var place = (await ann.Post("/VornaGame/SundryInfo/GetFilePresignedUrl", []))["data"]!;
        using var http = new HttpClient();
        using var sent = await http.PutAsync(place["presignedUrl"]!.GetValue<string>(), new ByteArrayContent([0xFF, 0xD8, 0xFF, 1]), TestContext.Current.CancellationToken);
        Assert.Equal(200, (await ann.Post("/VornaGame/AccountRelation/StopUseAccount", new() { ["type"] = 0 }))["resultCode"]!.GetValue<int>());

        host.Advance(TimeSpan.FromDays(6));
        Assert.Contains("goods.player", PlacesOf(ann.Id));
        host.Advance(TimeSpan.FromDays(2));

        Assert.Equal(["players.id"], PlacesOf(ann.Id));
        // Nor is it noted when a line ends that was still open.
        ann.Dispose();
        SpinWait.SpinUntil(() => !host.Play((OnlinePlayers online) => online.Has(ann.Id)), TimeSpan.FromMinutes(1));
        Assert.Equal(["players.id"], PlacesOf(ann.Id));
        Assert.Null(host.Play((GiftWalls walls) => walls.GreatestGiverOf(rose)));
        Assert.Equal(3, host.Play((Database database) => database.Number($"SELECT sum(count) FROM gift_walls WHERE player = {ben.Id}")));
        Assert.Empty(Directory.GetFiles(Path.Combine(folder.Path, "uploads")));
        // Among the great gifts of a club nobody without a name stands as the one who has got it.
        host.Play((Database database) => database.Execute($"INSERT INTO great_gifts VALUES ({HouseRooms.First}, 1, {ben.Id}, {ann.Id}, {rose.Id}, 12)"));
        Assert.Empty(host.Play((Clubs clubs) => clubs.TellGifts(ben.Id, new Web.ReqRoomEventsBigGift { RoomId = HouseRooms.First })).Lists);
        Assert.Contains("goods.player", PlacesOf(ben.Id));
        ben.Send(new AddFriendMsgRequest { Toidx = ann.Id });
        Assert.Equal(ErrorCode.AddFriendMsgFaildWrongid, (await ben.Next<AddFriendMsgResponse>()).Code);
        using var again = await TestClient.Guest(host, "device A");
        Assert.Equal(ben.Id + 1, again.Id);
    }

    [Fact]
    public async Task Who_misses_the_answer_is_sent_out_of_the_hall_all_the_same()
    {
        Assert.Equal(200, (await ann.Post("/VornaGame/AccountRelation/StopUseAccount", new() { ["type"] = 0 }))["resultCode"]!.GetValue<int>());
        Assert.True(host.Play((OnlinePlayers online) => online.Has(ann.Id)));
        host.Advance(TimeSpan.FromSeconds(10));
        Assert.Contains("7 days", (await ann.Next<OutGameResponse>()).statusReasonJson);
    }

    /// <summary>Every column of every table in which the number stands.</summary>
    List<string> PlacesOf(int player) => host.Play((Database database) =>
    {
        var columns = database.Read($"""
            SELECT tables.name, columns.name FROM sqlite_schema AS tables JOIN pragma_table_info(tables.name) AS columns WHERE tables.type = 'table'
            """, row => (Table: row.GetString(0), Column: row.GetString(1)));
        return columns.Where(column => database.Number(FormattableStringFactory.Create(
            $"SELECT count(*) FROM {column.Table} WHERE {column.Column} = {{0}}", player)) > 0).Select(column => $"{column.Table}.{column.Column}").ToList();
    });
}
