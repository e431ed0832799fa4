using System.Globalization;
using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>
/// One auction for all rooms, for points. Who falls out has his points back at once, and what somebody has won when the time is over is his, wherever he is. Everything
/// stands in the database: bids outlive a server that ends, and are settled by the next one.
/// </summary>
[Service]
sealed class Auctions(
    Rooms rooms, RoomConnections lines, Database database, Purse purse, Gifts gifts, GoodsCatalogue goods, Accounts accounts, ComputerPlayers computers, Mailbox mailbox,
    OnlinePlayers online, Happenings happenings, LateBookings bookings, ServerOptions options, ServerClock clock)
{
    /// <summary>How a bid stands. The numbers are stored.</summary>
    const int Returned = 0, Holds = 1, Won = 2;

    /// <summary>What clients are told of a bid.</summary>
    const int Done = 1, IsClosed = 2, TooFewPoints = 3, TooLow = 4, Invalid = 5;

    /// <summary>How a thing stands for somebody: outbid, among those who would win, or without a bid.</summary>
    const int IsOut = 0, IsIn = 1, IsNew = 2;

    /// <summary>Clients show such a thing as a wide picture.</summary>
    const int WidePicture = 4005;

    const int PageSize = 20, DaysKept = 60, Shown = 30;

    /// <summary>So long what is lent waits for somebody who was away when he won it.</summary>
    static readonly TimeSpan patience = TimeSpan.FromDays(30);

    readonly Lazy<AuctionPlan> plan = new(() => AuctionPlan.Read(options));
    long planned = -1;

    [SchemaStep(50, "auctions")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE auction_bids (lot INTEGER NOT NULL, player INTEGER NOT NULL, price INTEGER NOT NULL, time INTEGER NOT NULL, state INTEGER NOT NULL, is_told INTEGER NOT NULL DEFAULT 0,
            PRIMARY KEY (lot, player)) WITHOUT ROWID;
        CREATE INDEX auction_bids_of_player ON auction_bids (player, time);
        """);

    public sealed record Bid(long Lot, int Player, long Price, long Time, int State)
    {
        public bool IsIn => State != Returned;
    }

    static string KeyOf(string what, long lot, long price) => $"{what} {lot} {price}";

    static Amount Points(long count) => new(GoodsKind.RoomPoints, Count: count);

    long Round => AuctionRounds.RoundAt(clock.Seconds);

    public bool IsOpen(long lot) => AuctionRounds.RoundOf(lot) == Round && clock.Seconds < AuctionRounds.EndOf(Round);

    public IReadOnlyList<AuctionPlan.Lot> Lots => plan.Value.Lots;

    public AuctionPlan.Lot? Find(long lot) => lot > 0 ? plan.Value.Lots.ElementAtOrDefault(AuctionRounds.PlaceOf(lot)) : null;

    /// <summary>What a change of somebody's points was about; empty when it was no bid.</summary>
    public string NameIn(string key, int language) =>
        key.Split(' ') is [.., var lot, _] && long.TryParse(lot, CultureInfo.InvariantCulture, out var number) && Find(number) is { } thing ? gifts.NameOf(thing.Gift).In(language) : "";

    /// <summary>Those that would win come first, then those that have been returned.</summary>
    public List<Bid> BidsOn(long lot) => database.Read(
        $"SELECT lot, player, price, time, state FROM auction_bids WHERE lot = {lot} ORDER BY state = {Returned}, price DESC, time", Read);

    static Bid Read(Microsoft.Data.Sqlite.SqliteDataReader row) => new(row.GetInt64(0), row.GetInt32(1), row.GetInt64(2), row.GetInt64(3), row.GetInt32(4));

    public static long LeastFor(AuctionPlan.Lot thing, IEnumerable<Bid> bids) =>
        bids.Where(static bid => bid.IsIn).ToArray() is var standing && standing.Length < thing.Places ? thing.Start : standing.Min(static bid => bid.Price) + AuctionRounds.Step;

    /// <summary>Whoever holds it already has to give more than he did.</summary>
    static long LeastFor(int player, AuctionPlan.Lot thing, List<Bid> bids) =>
        Math.Max(LeastFor(thing, bids), bids.Find(bid => bid.Player == player && bid.IsIn)?.Price + AuctionRounds.Step ?? 0);

    // Bids

    /// <summary>Takes the points, gives those of whoever falls out back, and tells all rooms.</summary>
    public int Place(int player, long lot, long price)
    {
        if (Find(lot) is not { } thing || price is <= 0 or > int.MaxValue)
            return Invalid;
        var bids = BidsOn(lot);
        // A clock that was wrong can have ended its round already: the thing is somebody's.
        if (!IsOpen(lot) || bids.Exists(static bid => bid.State == Won))
            return IsClosed;
        var own = bids.Find(bid => bid.Player == player && bid.IsIn);
        if (price < LeastFor(player, thing, bids))
            return TooLow;
        if (computers.Find(player) == null && purse.Trade(player, KeyOf("bid", lot, price), Reason.Bid, [Points(price)], own == null ? [] : [Points(own.Price)]) != Payment.Done)
            return TooFewPoints;
        database.Execute($"""
            INSERT INTO auction_bids (lot, player, price, time, state) VALUES ({lot}, {player}, {price}, {clock.Milliseconds}, {Holds})
            ON CONFLICT (lot, player) DO UPDATE SET price = excluded.price, time = excluded.time, state = excluded.state
            """);
        foreach (var out_ in BidsOn(lot).Where(static bid => bid.IsIn).Skip(thing.Places))
        {
            database.Execute($"UPDATE auction_bids SET state = {Returned} WHERE lot = {lot} AND player = {out_.Player}");
            if (computers.Find(out_.Player) == null)
                _ = purse.Give(out_.Player, KeyOf("bid back", lot, out_.Price), Reason.BidBack, Points(out_.Price));
        }
        PlanEnd();
        Tell(lot);
        happenings.Tell(new WasBid(lot, player, price));
        return Done;
    }

    /// <summary>Whoever has bid hears of it also when he is in no room any more.</summary>
    void Tell(long lot)
    {
        var bids = BidsOn(lot).Take(Shown).ToArray();
        var notice = new NotifyAuctionBidAction { Uuid = lot.ToString(CultureInfo.InvariantCulture), updatedAt = clock.Seconds };
        notice.Records.AddRange(bids.Select(bid => new Xclient.AuctionCallInfo { Status = bid.State, UserId = bid.Player, UserName = NameOf(bid.Player), CallScore = bid.Price }));
        foreach (var guest in rooms.All.SelectMany(static room => room.Everybody))
            guest.Hear(notice);
        foreach (var bid in bids.Where(bid => rooms.GuestOf(bid.Player) == null))
            lines.Send(bid.Player, Enums.Pck.ROOMNOTICERPBid, notice);
    }

    string NameOf(int player) => accounts.Find(player)?.Name ?? computers.Find(player)?.Name ?? "";

    // The end

    /// <summary>Also rounds that ended while the server was off.</summary>
    [Begins]
    void Continue()
    {
        planned = -1;
        bookings.Book(() =>
        {
            foreach (var lot in database.Read($"SELECT DISTINCT lot FROM auction_bids WHERE state = {Holds}", static row => row.GetInt64(0)).Where(lot => !IsOpen(lot)))
                Settle(lot);
            if (database.Number($"SELECT count(*) FROM auction_bids WHERE state = {Holds}") > 0)
                PlanEnd();
        });
    }

    void PlanEnd()
    {
        if (planned == Round)
            return;
        planned = Round;
        clock.At(DateTimeOffset.FromUnixTimeSeconds(AuctionRounds.EndOf(Round)), Continue);
    }

    void Settle(long lot)
    {
        var thing = Find(lot);
        // With a clock that is years behind its round is still to come, and the winner would have stayed away for so long.
        var time = Math.Max(clock.Milliseconds, AuctionRounds.EndOf(AuctionRounds.RoundOf(lot)) * 1000);
        foreach (var bid in BidsOn(lot).Where(static bid => bid.State == Holds))
        {
            // What is no longer sold at auctions can't be won there.
            var state = thing == null ? Returned : Won;
            database.Execute($"UPDATE auction_bids SET state = {state}, time = {time} WHERE lot = {lot} AND player = {bid.Player}");
            if (computers.Find(bid.Player) != null)
                continue;
            if (thing == null)
            {
                _ = purse.Give(bid.Player, KeyOf("bid back", lot, bid.Price), Reason.BidBack, Points(bid.Price));
                continue;
            }
            HandOver(bid with { Time = time }, thing);
        }
        Tell(lot);
        happenings.Tell(new AuctionEnded(lot, [.. BidsOn(lot).Where(static bid => bid.State == Won).Select(static bid => bid.Player)]));
        // Of the server's own players nobody asks later.
        database.Execute($"DELETE FROM auction_bids WHERE player >= {ComputerPlayers.FirstId} AND lot < {AuctionRounds.LotOf(Round - 1, 0)}");
        database.Execute($"DELETE FROM auction_bids WHERE state <> {Holds} AND time < {clock.Now.AddDays(-DaysKept).ToUnixTimeMilliseconds()}");
    }

    [Hears]
    void HandOver(CameOnline arrival) => database.Transaction(() =>
    {
        foreach (var bid in database.Read($"SELECT lot, player, price, time, state FROM auction_bids WHERE player = {arrival.Player} AND state = {Won}", Read).ToArray())
            if (Find(bid.Lot) is { } thing)
                HandOver(bid, thing);
    });

    /// <summary>Once. The time of what is lent begins when the winner is there, or when nobody waits for him any longer.</summary>
    void HandOver(Bid won, AuctionPlan.Lot thing)
    {
        var late = clock.Now - DateTimeOffset.FromUnixTimeMilliseconds(won.Time) - patience;
        var prize = gifts.For(won.Player, thing.Gift).Amount;
        if (late > TimeSpan.Zero)
            prize = prize with { For = prize.For - late };
        var (isHere, isOver) = (online.Has(won.Player), prize.For <= TimeSpan.Zero);
        if (isOver || !isHere && prize.For != null)
            return;
        _ = purse.Give(won.Player, $"auction {won.Lot}", Reason.Auction, prize);
        if (isHere)
            mailbox.Send(won.Player, "auction won", (int)(won.Lot % int.MaxValue), []);
    }

    // What clients ask

    /// <summary>Between two rounds the last one is still seen.</summary>
    [RoomApi(RoomApiProtocal.auction)]
    public RespAuction Tell(int player, ReqAuction request)
    {
        var (round, language) = (Round, accounts.LanguageOf(player));
        if (Lots.Count == 0)
            return new RespAuction();
        happenings.Tell(new LooksAtAuction(player));
        var isOpen = clock.Seconds < AuctionRounds.EndOf(round);
        var answer = new RespAuction
        {
            Status = isOpen ? RespAuction.ActionStatus.On : RespAuction.ActionStatus.Post,
            BeginTime = AuctionRounds.BeginOf(isOpen ? round : round + 1),
            EndTime = AuctionRounds.EndOf(round),
        };
        foreach (var (place, thing) in Lots.Index())
        {
            var lot = AuctionRounds.LotOf(round, place);
            var bids = BidsOn(lot);
            answer.AuctionLists.Add(new AuctionItem
            {
                AuctionId = lot,
                Prop = Describe(player, thing, language),
                TopScore = bids.FirstOrDefault()?.Price ?? thing.Start,
                MyStatus = bids.Find(bid => bid.Player == player) switch { null => IsNew, { IsIn: true } => IsIn, _ => IsOut },
            });
        }
        foreach (var lot in database.Read($"SELECT lot FROM auction_bids WHERE player = {player} AND state = {Won} AND is_told = 0", static row => row.GetInt64(0)))
            if (Find(lot) is { } won && (won.Gift.Days == 0 || purse.Find(player, won.Gift.Kind, won.Gift.Id) != null))
                answer.Awards.Add(Describe(player, won, language));
        if (answer.Awards.Count > 0)
            database.Execute($"UPDATE auction_bids SET is_told = 1 WHERE player = {player} AND state = {Won}");
        return answer;
    }

    /// <summary>Each sees what he would get.</summary>
    GoodsItem Describe(int player, AuctionPlan.Lot thing, int language)
    {
        var gift = gifts.For(player, thing.Gift);
        var good = goods.Find(gift.Kind, gift.Id);
        var picture = gifts.PictureOf(gift) ?? "";
        return new()
        {
            GoodsId = gift.Id,
            GoodsType = gift.Kind == GoodsKind.RoomBackgrounds ? WidePicture : 0,
            Num = gift.Count,
            Name = gift.Kind == GoodsKind.Diamonds ? plan.Value.Diamonds.In(language, gift.Count) : gifts.NameOf(gift).In(language),
            ImgUrl = picture,
            ImgH5Url = picture,
            Desc = gift.Kind == GoodsKind.Diamonds ? "" : gift.Days > 0 ? $"{gifts.UseOf(gift).In(language)}\n{plan.Value.Lasts.In(language, gift.Days)}" : plan.Value.Gifts.In(language, gift.Count),
            BaseValue = good?.Quality ?? 1,
        };
    }

    [RoomApi(RoomApiProtocal.auction_detail)]
    public Answer<RespAuctionDetail> TellMore(int player, ReqAuctionDetail request)
    {
        if (Find(request.AuctionId) is not { } thing)
            return RoomRefusal.NotFound;
        happenings.Tell(new LooksAtAuction(player));
        var (round, bids, language) = (AuctionRounds.RoundOf(request.AuctionId), BidsOn(request.AuctionId), accounts.LanguageOf(player));
        return new RespAuctionDetail
        {
            AuctionId = request.AuctionId,
            Prop = Describe(player, thing, language),
            Top = thing.Places,
            Begin = thing.Start,
            BeginTime = AuctionRounds.BeginOf(round),
            EndTime = AuctionRounds.EndOf(round),
            AuctionMode = plan.Value.Mode.In(language),
            CallMin = LeastFor(player, thing, bids),
            MyPoints = purse.CountOf(player, GoodsKind.RoomPoints),
            CallLists = [.. bids.Take(Shown).Select(bid => new Web.AuctionCallInfo { Status = bid.State, UserId = bid.Player, UserName = NameOf(bid.Player), CallScore = bid.Price })],
        };
    }

    [RoomApi(RoomApiProtocal.auction_call)]
    public RespAuctionCall Call(int player, ReqAuctionCall request) => new()
    {
        AuctionId = request.AuctionId,
        Price = request.Price,
        Result = Place(player, request.AuctionId, request.Price),
        MyPoints = purse.CountOf(player, GoodsKind.RoomPoints),
    };

    /// <summary>Pages begin with 0.</summary>
    [RoomApi(RoomApiProtocal.auction_my_record)]
    public RespAuctionRecord TellRecords(int player, ReqAuctionRecord request)
    {
        var (page, language) = (Math.Clamp(request.Page, 0, 1000), accounts.LanguageOf(player));
        var answer = new RespAuctionRecord { Page = page };
        foreach (var bid in database.Read(
            $"SELECT lot, player, price, time, state FROM auction_bids WHERE player = {player} ORDER BY time DESC LIMIT {PageSize} OFFSET {page * PageSize}", Read))
            if (Find(bid.Lot) is { } thing)
                answer.Lists.Add(new AuctionRecord { AuctionId = bid.Lot, Prop = Describe(player, thing, language), Score = bid.Price, Deal = bid.State == Won, Timestamp = bid.Time / 1000 });
        return answer;
    }

    [PageFacts("CommunityPointsAuctionRule.html")]
    [PageFacts("UIAuctionRule.html")]
    static object Facts() => new { step = AuctionRounds.Step };
}

/// <summary>Somebody looks at the auction.</summary>
sealed record LooksAtAuction(int Player);

/// <summary>Somebody holds a thing of the auction now, with this price.</summary>
sealed record WasBid(long Lot, int Player, long Price);

/// <summary>A thing of the auction has gone to somebody, or to nobody.</summary>
sealed record AuctionEnded(long Lot, IReadOnlyList<int> Winners);
