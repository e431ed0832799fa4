using static Vorna.LocalServer.GuestTalk;

namespace Vorna.LocalServer;

/// <summary>
/// The server's own players bid while a person looks on. Each knows what a thing usually costs and gives in near it, some sooner and some later; whoever outbids one hears
/// from the next after a moment.
/// </summary>
sealed class Bidders(Auctions auctions, Rooms rooms, ComputerPlayers computers, GameTalk talk, GuestTalk guests, Gifts gifts, Database database, ServerClock clock)
{
    const int Bidding = 7;

    const double LeastPatience = 0.8, MostPatience = 1.2;

    /// <summary>How far a price has come by itself when half of the time is over, and how much of it a bid adds.</summary>
    const double Pace = 0.9, LeastRaise = 0.02, MostRaise = 0.09;

    /// <summary>So long after his last look a person still counts.</summary>
    static readonly TimeSpan attention = TimeSpan.FromMinutes(3);

    readonly Dictionary<int, TimeSpan> looking = [];
    long caughtUp = -1;
    bool isLively;
    TimeSpan silentUntil;

    static long Now(ServerClock clock) => AuctionRounds.RoundAt(clock.Seconds);

    /// <summary>Those who are in a room with somebody who looks on, and others from elsewhere.</summary>
    int[] BiddersFor(long lot)
    {
        var present = looking.Keys.Select(rooms.GuestOf).OfType<RoomGuest>().SelectMany(static guest => guest.Room.Guests).Where(static guest => guest.Person.IsComputer).Select(static guest => guest.Person.Id);
        return [.. present.Take(2).Concat(ComputerPlayers.Everybody.OrderBy(person => Evenings.Lot(person, (int)(lot % int.MaxValue), 0))).Distinct().Take(Bidding)];
    }

    static long LimitOf(int person, long lot, AuctionPlan.Lot thing) =>
        (long)(thing.Usual * (LeastPatience + (MostPatience - LeastPatience) * Evenings.Lot(person, (int)(lot % int.MaxValue), 1)));

    /// <summary>Each thing gets a bid in every minute or sooner, so that what is usual is paid however many there are.</summary>
    TimeSpan Pause => Seconds(25, 75) / Math.Max(1, auctions.Lots.Count);

    [Hears]
    void Enliven(LooksAtAuction looks)
    {
        looking[looks.Player] = clock.Elapsed;
        CatchUp();
        if (isLively)
            return;
        isLively = true;
        clock.After(Pause, GoOn);
    }

    /// <summary>Whoever comes late finds the bids of those who were there before.</summary>
    void CatchUp()
    {
        var round = Now(clock);
        if (caughtUp == round)
            return;
        caughtUp = round;
        for (var place = 0; place < auctions.Lots.Count; place++)
            for (var bids = 0; bids < 2 * Bidding && BidsNext(AuctionRounds.LotOf(round, place)); bids++)
            {
            }
    }

    void GoOn()
    {
        foreach (var gone in looking.Where(look => clock.Elapsed - look.Value > attention).Select(static look => look.Key).ToArray())
            looking.Remove(gone);
        isLively = looking.Count > 0;
        if (!isLively)
            return;
        clock.After(Pause, GoOn);
        if (auctions.Lots.Count > 0)
            database.Transaction(() => BidsNext(AuctionRounds.LotOf(Now(clock), Random.Shared.Next(auctions.Lots.Count))));
    }

    /// <summary>Nobody pays the usual price in the first minute.</summary>
    bool BidsNext(long lot)
    {
        if (auctions.Find(lot) is not { } thing || !auctions.IsOpen(lot))
            return false;
        var part = (clock.Seconds - AuctionRounds.BeginOf(Now(clock))) / (double)AuctionRounds.Open;
        return TryBid(lot, thing, thing.Start + (long)((thing.Usual * MostPatience - thing.Start) * Math.Min(1, 2 * Pace * part)));
    }

    bool TryBid(long lot, AuctionPlan.Lot thing, long most)
    {
        var bids = auctions.BidsOn(lot);
        var least = Auctions.LeastFor(thing, bids);
        var willing = BiddersFor(lot).Where(person => LimitOf(person, lot, thing) >= least && !bids.Exists(bid => bid.Player == person && bid.IsIn)).ToArray();
        if (least > most || willing.Length == 0)
            return false;
        var bidder = Any(willing);
        var raise = (long)(thing.Usual * (LeastRaise + (MostRaise - LeastRaise) * Random.Shared.NextDouble())) / AuctionRounds.Step * AuctionRounds.Step;
        auctions.Place(bidder, lot, Math.Max(least, Math.Min(least + raise, LimitOf(bidder, lot, thing) / AuctionRounds.Step * AuctionRounds.Step)));
        if (rooms.GuestOf(bidder) is { } guest && looking.Keys.Any(person => rooms.GuestOf(person)?.Room == guest.Room))
            Remark(guest, thing, "bids");
        return true;
    }

    /// <summary>There is a bid every few seconds, so only now and then somebody says what he wants.</summary>
    void Remark(RoomGuest guest, AuctionPlan.Lot thing, string moment)
    {
        if (clock.Elapsed < silentUntil)
            return;
        silentUntil = clock.Elapsed + Seconds(100, 200);
        talk.Say(guest, "auction", moment, gifts.NameOf(thing.Gift).In(guests.NumberOf(guest.Room)));
    }

    /// <summary>Whoever was outbid by a person answers, or gives in.</summary>
    [Hears]
    void Answer(WasBid bid)
    {
        if (computers.Find(bid.Player) != null)
            return;
        clock.After(Seconds(4, 14), () => database.Transaction(() =>
        {
            if (auctions.Find(bid.Lot) is { } thing && auctions.IsOpen(bid.Lot) && !TryBid(bid.Lot, thing, long.MaxValue)
                && auctions.BidsOn(bid.Lot).Select(other => rooms.GuestOf(other.Player)).FirstOrDefault(other => other is { Person.IsComputer: true } && other.Room == rooms.GuestOf(bid.Player)?.Room) is { } guest)
                talk.Say(guest, "auction", "givesUp");
        }));
    }

    [Hears]
    void Cheer(AuctionEnded ended)
    {
        if (auctions.Find(ended.Lot) is { } thing && ended.Winners.Select(rooms.GuestOf).FirstOrDefault(static guest => guest is { Person.IsComputer: true, Room.IsWatched: true }) is { } winner)
            Remark(winner, thing, "wins");
    }
}
