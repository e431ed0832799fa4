using Web;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>People bid their points against each other, and the server is the judge.</summary>
public sealed class AuctionTests : ServerTests
{
    const int Done = 1, Closed = 2, TooFewPoints = 3, TooLow = 4, Invalid = 5, Spare = 100_000;

    RoomClient ana = null!, ben = null!;

    /// <summary>A round has just begun.</summary>
    protected override ServerOptions Options => base.Options with { Speed = 0, Start = new DateTimeOffset(2026, 6, 3, 12, 0, 0, TimeSpan.Zero) };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        ana = await RoomClient.Open(host, "device A");
        ben = await RoomClient.Open(host, "device B");
        var room = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
        foreach (var client in (RoomClient[])[ana, ben])
        {
            await client.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
            Assert.True(host.Play((Purse purse) => purse.Give(client.Id, "test", Reason.Welcome, new Amount(GoodsKind.RoomPoints, Count: Spare))));
        }
    }

    public override ValueTask DisposeAsync()
    {
        ana.Dispose();
        ben.Dispose();
        return base.DisposeAsync();
    }

    long PointsOf(RoomClient client) => host.Play((Purse purse) => purse.CountOf(client.Id, GoodsKind.RoomPoints));

    async Task<int> Bid(RoomClient client, long lot, long price) => (await client.Ask<RespAuctionCall>("/room/auction_call", new ReqAuctionCall { AuctionId = lot, Price = price }))!.Result;

    /// <summary>A thing of which there is one, in the round that runs.</summary>
    long Single => host.Play((ServerClock clock) => AuctionRounds.LotOf(AuctionRounds.RoundAt(clock.Seconds), 3));

    [Fact]
    public async Task Who_is_outbid_has_his_points_back_at_once_and_who_holds_it_at_the_end_has_the_thing()
    {
        var (lot, before, gifts) = (Single, PointsOf(ana), host.Play((Purse purse) => purse.CountOf(ben.Id, GoodsKind.RoomGifts, 80006)));
        Assert.Equal(TooLow, await Bid(ana, lot, 990));
        Assert.Equal(Done, await Bid(ana, lot, 7000));
        Assert.Equal(before - 7000, PointsOf(ana));
        Assert.Equal(TooLow, await Bid(ben, lot, 7009));
        Assert.Equal(TooFewPoints, await Bid(ben, lot, Spare * 2));
        Assert.Equal(Invalid, await Bid(ben, lot, long.MaxValue));
        Assert.Equal(Done, await Bid(ben, lot, 7010));
        Assert.Equal((before, before - 7010), (PointsOf(ana), PointsOf(ben)));
        Assert.Equal(Done, await Bid(ben, lot, 7100));
        Assert.Equal(before - 7100, PointsOf(ben));
        Assert.Equal(before, PointsOf(ana));
        var notice = await ana.Next<NotifyAuctionBidAction>(Pck.ROOMNOTICERPBid);
        Assert.Equal($"{lot}", notice.Uuid);

        host.Advance(TimeSpan.FromMinutes(10));
        Assert.Equal(Closed, await Bid(ana, lot, 9000));
        Assert.Equal(gifts + 1, host.Play((Purse purse) => purse.CountOf(ben.Id, GoodsKind.RoomGifts, 80006)));
        Assert.Single((await ben.Ask<RespAuction>("/room/auction", new ReqAuction()))!.Awards);
        Assert.Empty((await ben.Ask<RespAuction>("/room/auction", new ReqAuction()))!.Awards);
        Assert.Equal([true], (await ben.Ask<RespAuctionRecord>("/room/auction_my_record", new ReqAuctionRecord()))!.Lists.Select(record => record.Deal));
        Assert.Equal([false], (await ana.Ask<RespAuctionRecord>("/room/auction_my_record", new ReqAuctionRecord()))!.Lists.Select(record => record.Deal));
        Assert.Contains("Rocket", (await ana.Ask<RespCommunityPointsRecord>("/room/community_points_record", new ReqCommunityPointsRecord()))!.Records[0].PointsTypeDesc);
    }

    [Fact]
    public async Task Of_two_bids_in_the_last_second_one_counts()
    {
        var (lot, before) = (Single, PointsOf(ana));
        host.Advance(TimeSpan.FromSeconds(599));
        var results = await Task.WhenAll(Task.Run(() => Bid(ana, lot, 20_000)), Task.Run(() => Bid(ben, lot, 20_000)));
        Assert.Equal([Done, TooLow], results.Order());
        host.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal([before - 20_000, before], ((long[])[PointsOf(ana), PointsOf(ben)]).Order());
    }

    [Fact]
    public async Task A_room_that_closes_during_its_auction_takes_no_bid_with_it()
    {
        var (lot, before) = (Single, PointsOf(ben));
        Assert.Equal(Done, await Bid(ben, lot, 20_000));
        host.Play((Rooms rooms) => rooms.Close(ana.Id));
        Assert.Null(host.Play((Rooms rooms) => rooms.GuestOf(ben.Id)));
        host.Advance(TimeSpan.FromMinutes(10));
        Assert.Equal((before - 20_000, true), (PointsOf(ben), host.Play((Purse purse) => purse.Has(ben.Id, $"auction {lot}"))));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(24 * 90)]
    public async Task A_server_that_dies_in_between_loses_neither_bids_nor_prizes(int hoursAway)
    {
        var (lot, before) = (Single, PointsOf(ana));
        Assert.Equal(Done, await Bid(ana, lot, 20_000));
        Assert.Equal(Done, await Bid(ana, lot - 1, 20_000));
        var (id, later) = (ana.Id, Options.Start!.Value.AddHours(hoursAway));
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = later });
        host.Advance(TimeSpan.Zero);
        Assert.Equal((before - 40_000, true), host.Play((Purse purse) => (purse.CountOf(id, GoodsKind.RoomPoints), purse.Has(id, $"auction {lot}"))));
        using var back = await RoomClient.Open(host, "device A");
        Assert.True(host.Play((Purse purse) => purse.Has(id, $"auction {lot - 1}")));
    }

    [Theory]
    [InlineData(10, 7)]
    [InlineData(33, 4)]
    [InlineData(40, 0)]
    public async Task What_is_lent_begins_when_the_winner_is_back_at_most_a_month_later(int daysAway, int daysLent)
    {
        const int Car = 84006;
        var (lot, id) = (Single - 3, ben.Id);
        Assert.Equal(Done, await Bid(ben, lot, 20_000));
        // The next server finds nobody there.
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddHours(1) });
        host.Advance(TimeSpan.Zero);
        Assert.Null(host.Play((Purse purse) => purse.Find(id, GoodsKind.RoomCars, Car)));
        host.Advance(TimeSpan.FromDays(daysAway));

        ben.Dispose();
        ben = await RoomClient.Open(host, "device B");
        var (lent, now) = (host.Play((Purse purse) => purse.Find(id, GoodsKind.RoomCars, Car)), host.Play((ServerClock clock) => clock.Now));
        Assert.Equal(daysLent, lent == null ? 0 : (int)Math.Round((lent.Until!.Value - now).TotalDays));
        Assert.Equal(daysLent > 0 ? 1 : 0, (await ben.Ask<RespAuction>("/room/auction", new ReqAuction()))!.Awards.Count);
        Assert.Equal(daysLent > 0, host.Play((Mailbox mailbox) => mailbox.TimeOf(id, $"auction won#{lot % int.MaxValue}")) > 0);
    }

    /// <summary>Ana has it already. She kept it, and had her points back from whoever bid more.</summary>
    [Fact]
    public async Task What_somebody_has_won_by_a_wrong_clock_is_sold_no_second_time_when_its_round_goes_on()
    {
        var (lot, before) = (Single, PointsOf(ana));
        Assert.Equal(Done, await Bid(ana, lot, 20_000));
        foreach (var days in (int[])[33, -33])
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
        Assert.True(host.Play((Purse purse) => purse.Has(ana.Id, $"auction {lot}")));
        Assert.Equal(Closed, await Bid(ben, lot, 30_000));
        Assert.Equal(Closed, await Bid(ana, lot, 30_000));
        Assert.Equal((before - 20_000, Done), (PointsOf(ana), await Bid(ben, lot - 1, 30_000)));
    }

    /// <summary>By that clock her round was over, and when it was right she seemed to have stayed away for years.</summary>
    [Fact]
    public async Task What_is_lent_waits_for_its_winner_after_a_start_with_a_clock_that_was_years_behind()
    {
        const int Car = 84006;
        Assert.Equal(Done, await Bid(ben, Single - 3, 20_000));
        ben.Dispose();
        foreach (var days in (int[])[-9_000, 1])
        {
            await host.DisposeAsync();
            host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(days) });
            host.Advance(TimeSpan.FromSeconds(1));
        }
        ben = await RoomClient.Open(host, "device B");
        Assert.NotNull(host.Play((Purse purse) => purse.Find(ben.Id, GoodsKind.RoomCars, Car)));
    }

    [Fact]
    public async Task Whoever_has_all_cars_sees_that_he_bids_for_diamonds()
    {
        var cars = host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomCars).Select(static car => new Amount(GoodsKind.RoomCars, car.Id)).ToArray());
        Assert.True(host.Play((Purse purse) => purse.Give(ben.Id, "all cars", Reason.Bought, cars)));
        var car = (await ben.Ask<RespAuctionDetail>("/room/auction_detail", new ReqAuctionDetail { AuctionId = Single - 3 }))!.Prop;
        Assert.Equal(($"{car.Num} diamonds", ""), (car.Name, car.Desc));
    }

    [Fact]
    public async Task Whoever_leads_where_several_win_is_told_a_bid_that_is_taken()
    {
        var lot = Single - 3;
        Assert.Equal(Done, await Bid(ben, lot, 7000));
        Assert.Equal(Done, await Bid(ana, lot, 8000));
        foreach (var client in (RoomClient[])[ana, ben])
        {
            var least = (await client.Ask<RespAuctionDetail>("/room/auction_detail", new ReqAuctionDetail { AuctionId = lot }))!.CallMin;
            Assert.Equal((TooLow, Done), (await Bid(client, lot, least - 1), await Bid(client, lot, least)));
        }
    }

    [Fact]
    public async Task The_houses_players_bid_against_a_person_up_to_what_a_thing_is_worth()
    {
        // Later the price can have come so far that all of them have given in.
        host.Advance(TimeSpan.FromMinutes(2));
        var found = (await ana.Ask<RespAuction>("/room/auction", new ReqAuction()))!;
        Assert.All(found.AuctionLists, static thing => Assert.True(thing.TopScore > 0 && thing.MyStatus > 0 && thing.Prop.Name.Length > 0 && thing.Prop.ImgUrl.Length > 0));
        var lot = Single;
        var least = (await ana.Ask<RespAuctionDetail>("/room/auction_detail", new ReqAuctionDetail { AuctionId = lot }))!.CallMin;
        Assert.InRange(least, 1500, 6200);
        Assert.Equal(Done, await Bid(ana, lot, least));
        host.Advance(TimeSpan.FromSeconds(60));
        var bids = (await ana.Ask<RespAuctionDetail>("/room/auction_detail", new ReqAuctionDetail { AuctionId = lot }))!.CallLists;
        Assert.NotEqual(ana.Id, bids[0].UserId);
        Assert.Equal(Done, await Bid(ana, lot, 6200));
        host.Advance(TimeSpan.FromMinutes(7));
        Assert.Equal(1, host.Play((Purse purse) => purse.RecordsOf(ana.Id, GoodsKind.RoomGifts, 99)).Count(static record => record.Reason == Reason.Auction));
    }

    /// <summary>In these minutes there are more than a hundred bids.</summary>
    [Fact]
    public async Task Now_and_then_somebody_in_the_room_says_what_he_bids_for()
    {
        host.Advance(TimeSpan.FromSeconds(30));
        for (var look = 0; look < 5; look++)
        {
            await ana.Ask<RespAuction>("/room/auction", new ReqAuction());
            host.Advance(TimeSpan.FromMinutes(1));
        }
        await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq());
        var names = host.Play((Auctions auctions) => host.Play((Gifts gifts) => auctions.Lots.Select(thing => $"“{gifts.NameOf(thing.Gift).In(1)}”").ToArray()));
        Assert.InRange(ana.Lines.Count(line => Array.Exists(names, line.Text.Contains)), 1, 4);
    }

    [Fact]
    public async Task Nothing_goes_for_half_of_what_is_usual_because_there_is_so_much_of_it()
    {
        for (var look = 0; look < 7; look++)
        {
            await ana.Ask<RespAuction>("/room/auction", new ReqAuction());
            host.Advance(TimeSpan.FromSeconds(85));
        }
        var (least, usual) = host.Play((Auctions auctions) =>
            (auctions.Lots.Select((thing, place) => Auctions.LeastFor(thing, auctions.BidsOn(Single - 3 + place))).Sum(), auctions.Lots.Sum(static thing => thing.Usual)));
        Assert.InRange(least, usual * 0.6, usual * 1.2);
    }
}
