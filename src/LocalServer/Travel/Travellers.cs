using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>
/// Who is on the road, with what he has: crystals, energy, shields and stars are goods like others, so whoever gives some tells the journey by that. Nothing runs for
/// parked cars. The numbers of the road lie in assets/Travel.
/// </summary>
[Service]
public sealed class Travellers(Road road, Purse purse, Database database, ServerClock clock)
{
    [SchemaStep(50, "travellers")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE travellers (
            player INTEGER PRIMARY KEY, stop INTEGER NOT NULL, distance INTEGER NOT NULL, since INTEGER NOT NULL, car INTEGER NOT NULL, fault INTEGER NOT NULL,
            rested_at INTEGER NOT NULL, begun INTEGER NOT NULL, seen INTEGER NOT NULL);
        CREATE TABLE stops_reached (player INTEGER NOT NULL, stop INTEGER NOT NULL, time INTEGER NOT NULL, car INTEGER NOT NULL, PRIMARY KEY (player, stop)) WITHOUT ROWID;
        """);

    TravelRules Rules => road.Rules;

    /// <summary>Null for whoever has never travelled.</summary>
    public Traveller? Find(int player)
    {
        var found = database.ReadOne($"SELECT stop, distance, since, car, fault, rested_at, begun, seen FROM travellers WHERE player = {player}",
            row => new Traveller(player, row.GetInt32(0), row.GetInt64(1), row.GetInt64(2), row.GetInt32(3), row.GetInt32(4), row.GetInt64(5), row.GetInt64(6), row.GetInt64(7)));
        // The machine's clock was ahead and has been set right: otherwise he would stand still until then.
        var now = clock.Milliseconds;
        return found != null && !clock.IsYearsBehind && (found.Since > now || found.RestedAt > now) ? Keep(found with { Since = Math.Min(found.Since, now), RestedAt = Math.Min(found.RestedAt, now) }) : found;
    }

    /// <summary>Whoever comes for the first time sets out now.</summary>
    public Traveller Welcome(int player)
    {
        var now = clock.Milliseconds;
        if (Find(player) is { } known)
            return Keep(known with { Seen = now });
        _ = purse.Give(player, "first journey", Reason.Journey, Energy(Rules.Energy.Start), Shields(1));
        return Keep(new(player, 0, 0, now, 0, 0, now, now, now));
    }

    public Traveller Keep(Traveller traveller)
    {
        var (player, stop, distance, since, car, fault, rested, begun, seen) = traveller;
        database.Execute($"INSERT OR REPLACE INTO travellers VALUES ({player}, {stop}, {distance}, {since}, {car}, {fault}, {rested}, {begun}, {seen})");
        return traveller;
    }

    /// <summary>He has reached the next stop and drives on.</summary>
    public Traveller GoOn(Traveller traveller)
    {
        var now = clock.Milliseconds;
        database.Execute($"INSERT OR IGNORE INTO stops_reached VALUES ({traveller.Player}, {traveller.Stop + 1}, {now}, {traveller.Car})");
        return Keep(traveller with { Stop = traveller.Stop + 1, Distance = 0, Since = now });
    }

    /// <summary>When he was at a stop, and with which car.</summary>
    public (long Time, int Car)? VisitOf(int player, int stop) =>
        database.Read($"SELECT time, car FROM stops_reached WHERE player = {player} AND stop = {stop}", static row => (row.GetInt64(0), row.GetInt32(1))) is [var visit, ..] ? visit : null;

    // What he has

    public static Amount Crystals(long count) => new(GoodsKind.TravelCrystals, Count: count);

    public static Amount Energy(long count) => new(GoodsKind.TravelEnergy, Count: count);

    public static Amount Shields(long count) => new(GoodsKind.TravelShields, Count: count);

    public static Amount Stars(long count) => new(GoodsKind.TravelStars, Count: count);

    public long CountOf(int player, SlotMachineItemType item) => item switch
    {
        SlotMachineItemType.Crystal => purse.CountOf(player, GoodsKind.TravelCrystals),
        SlotMachineItemType.Strength => EnergyOf(player),
        SlotMachineItemType.Shield => purse.CountOf(player, GoodsKind.TravelShields),
        SlotMachineItemType.Star => purse.CountOf(player, GoodsKind.TravelStars),
        _ => 0,
    };

    public int RoomForShields(Traveller traveller) => Rules.Cars[traveller.Car].Shields;

    // Energy comes back by itself

    long Step => Rules.Energy.Minutes * 60_000L;

    public long EnergyOf(int player) => purse.CountOf(player, GoodsKind.TravelEnergy) is var count && Find(player) is { } traveller ? count + RestOf(traveller, count) : count;

    long RestOf(Traveller traveller, long count) =>
        Math.Clamp((clock.Milliseconds - traveller.RestedAt) / Step * Rules.Energy.Add, 0, Math.Max(0, Rules.Energy.Limit - count));

    /// <summary>Writes down what has come back until now. Whatever changes somebody's energy begins with it.</summary>
    public Traveller Rest(Traveller traveller) => Rest(traveller, purse.CountOf(traveller.Player, GoodsKind.TravelEnergy));

    /// <param name="count">What he had while he rested.</param>
    Traveller Rest(Traveller traveller, long count)
    {
        var (now, gain) = (clock.Milliseconds, RestOf(traveller, count));
        if (gain > 0)
            _ = purse.Trade(traveller.Player, Reason.Journey, [], Energy(gain));
        var restedAt = count + gain >= Rules.Energy.Limit ? now : traveller.RestedAt + Math.Max(0, now - traveller.RestedAt) / Step * Step;
        return restedAt == traveller.RestedAt ? traveller : Keep(traveller with { RestedAt = restedAt });
    }

    /// <summary>Energy that came from elsewhere takes nothing from what comes back by itself.</summary>
    public void Rest(GoodsChanged change)
    {
        if (change.Amounts.FirstOrDefault(static amount => amount.Kind == GoodsKind.TravelEnergy) is { } energy && Find(change.Player) is { } traveller)
            database.Transaction(() => Rest(traveller, purse.CountOf(change.Player, GoodsKind.TravelEnergy) - energy.Count));
    }

    public PowerInfo Power(int player)
    {
        var restedAt = Find(player)?.RestedAt ?? clock.Milliseconds;
        var last = restedAt + Math.Max(0, clock.Milliseconds - restedAt) / Step * Step;
        return new() { Power = EnergyOf(player), lastRestorePowerTime = last, nextRestorePowerTime = last + Step, restorePowerLimit = Rules.Energy.Limit };
    }
}
