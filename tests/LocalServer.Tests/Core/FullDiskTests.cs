using ChessGame;
using Vorna.LocalServer.Ludo;
using Vorna.LocalServer.MiniGames;

namespace Vorna.LocalServer.Tests;

/// <summary>What comes by the clock, and not because somebody asks for it, waits for room on the disk.</summary>
public sealed class FullDiskTests : ServerTests
{
    const string Game = "cards";

    static readonly GameDay sunday = GameDay.On(2026, 6, 7);

    TestClient client = null!;

    /// <summary>The last hours of a week of the game, in which vouchers are drawn too.</summary>
    protected override ServerOptions Options => base.Options with { Speed = 0, Start = sunday.Next.Start.AddHours(-4.5) };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        (client, _) = await TestClient.InHall(host, "device A");
        host.Play((Purse purse) => purse.Give(client.Id, "test", Reason.Welcome, Amount.Diamonds(50_000), new Amount(GoodsKind.RoomPoints, Count: 50_000)));
    }

    public override async ValueTask DisposeAsync()
    {
        client.Dispose();
        await base.DisposeAsync();
    }

    /// <summary>The disk is full for the rest of the week, and a minute later all must be there.</summary>
    void LetWeekEndOnFullDisk()
    {
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, client.Id)));
        host.Advance(TimeSpan.FromHours(5));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromMinutes(1));
    }

    bool Has(string key) => host.Play((Purse purse) => purse.Has(client.Id, key));

    [Fact]
    public void Prizes_of_a_day_and_a_week_come_as_soon_as_there_is_room()
    {
        var lot = host.Play((ServerClock clock) => AuctionRounds.LotOf(AuctionRounds.RoundAt(clock.Seconds), 3));
        Assert.Equal(1, host.Play((Auctions auctions) => auctions.Place(client.Id, lot, 20_000)));
        host.Play((PuzzleRanks ranks) => ranks.Add(client.Id, MiniGamePlan.Blocks, 1_000_000));
        host.Play((GameFunds funds) => funds.Add(Game, new(Prizes: 100_000)));
        host.Play((DayWinners winners) => winners.Count(Game, client.Id, 1_000_000));
        var watched = host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Public, 100, [.. host.Play((ComputerPlayers computers) => computers.All().Take(2).ToArray())])))!.RoomId;
        host.Play((Database database) => database.Execute($"INSERT INTO watch_gifts (game, player, room, giver, count, diamonds) VALUES ({watched}, {client.Id}, 1, 1, 1, 10)"));
        LetWeekEndOnFullDisk();
        Assert.True(Has($"auction {lot}"), "what he has won at the auction");
        Assert.True(Has($"{Game}: winners of {sunday}"), "his share as a winner of the day");
        Assert.True(Has($"watched game {watched}"), "what rooms have given him for his game");
        Assert.True(host.Play((Mailbox mailbox) => mailbox.TimeOf(client.Id, $"week of blocks#{sunday.Week.DayNumber}")) > 0, "the letter of the week's best");
        Assert.True(host.Play((Database database) => database.Number($"SELECT count(*) FROM voucher_draws WHERE day = {sunday.DayNumber}")) > 0, "the draws of vouchers");
    }

    [Fact]
    public async Task The_VIP_of_somebody_who_comes_back_goes_on_as_soon_as_there_is_room()
    {
        var product = host.Play((Products products) => products.Find(host.Play((Vips vips) => vips.Levels[1].Product))!);
        host.Play((Receipts receipts) => receipts.Grant(receipts.Write(client.Id, "first", "", product, TimeSpan.Zero), new Sale(client.Id, product, new VornaSwagger.GoogleOrderValidateV2ParamModel(), null)));
        using var again = await TestClient.Guest(host, "device A");
        client.Dispose();
        while (host.Play((OnlinePlayers online) => online.Has(again.Id)))
            await Task.Yield();
        host.Advance(TimeSpan.FromDays(50));
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, again.Id)));
        await again.EnterHall(host);
        Assert.Equal(0, Level());
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(1, Level());

        int Level() => host.Play((Vips vips) => vips.LevelOf(again.Id));
    }

    [Fact]
    public void A_red_pack_that_could_not_be_written_down_does_not_lie_in_its_room_for_ever()
    {
        var room = host.Play((Rooms rooms) => rooms.All.First(static room => room.Guests.Any(static guest => guest.Person.IsComputer)));
        host.Play((Database database) => database.Execute($"PRAGMA query_only = 1"));
        Assert.Throws<DiskFullException>(() => host.Play((RedPacks packs) => packs.Drop(room, 100)));
        Assert.False(host.Play((RedPacks packs) => packs.IsOnIn(room)));
    }

    [Fact]
    public async Task A_castle_renews_itself_as_soon_as_there_is_room()
    {
        var room = host.Play((Rooms rooms) => rooms.Open(client.Id, "Castle", "", 1)).Id;
        host.Play((RoomBook book) => book.KeepKind(host.Play((Rooms rooms) => rooms.Find(room)!), 4, Options.Start!.Value.AddHours(1), castleRenews: true));
        client.Dispose();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        (client, _) = await TestClient.InHall(host, "device A");
        LetWeekEndOnFullDisk();
        Assert.True(host.Play((RoomKinds kinds) => kinds.IsCastle(host.Play((Rooms rooms) => rooms.Find(room)!))));
    }
}
