using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Somebody opens the journey. What has happened while he was away is settled now, before he is told anything.</summary>
sealed record ComesToTheRoad(int Player);

/// <summary>Somebody has opened the journey; what he is told now comes before his screen is ready.</summary>
sealed record CameOnTheRoad(int Player);

/// <summary>Somebody has checked in at a stop for the first time.</summary>
sealed record ReachedStop(int Player, int Stop);

/// <summary>Somebody drives a better car.</summary>
sealed record GotCar(int Player, int Car);

/// <summary>What travellers are told of themselves.</summary>
[Service]
sealed class JourneyNews(Road road, Travellers travellers, GatewayPlayers gateway, ServerClock clock)
{
    /// <summary>The pictures of cars have numbers from here on.</summary>
    public const int FirstCarResource = 2001000;

    static readonly SlotMachineItemType[] items = [SlotMachineItemType.Crystal, SlotMachineItemType.Strength, SlotMachineItemType.Shield, SlotMachineItemType.Star];

    /// <summary>Null for whoever has not opened the journey.</summary>
    public Traveller? Here(Connection from) => gateway.Has(from.PlayerId, GatewayGame.Travel) ? travellers.Find(from.PlayerId) : null;

    public IReadOnlyDictionary<SlotMachineItemType, long> Counts(int player) => items.ToDictionary(static item => item, item => travellers.CountOf(player, item));

    /// <summary>What somebody has more or less of; energy is told with its clock.</summary>
    public IEnumerable<ItemInfo> ChangesSince(IReadOnlyDictionary<SlotMachineItemType, long> before, int player) => Counts(player)
        .Where(count => count.Key != SlotMachineItemType.Strength && count.Value != before[count.Key])
        .Select(count => Item(count.Key, before[count.Key], count.Value));

    /// <param name="size">From 1 to 3: how hard crystals rain.</param>
    public static ItemInfo Item(SlotMachineItemType item, long before, long now, int size = 1) =>
        new() { slotMachineItemType = item, oldNum = before, newNum = now, Add = now - before, itemShowLevel = size };

    public FlushCurrentTravelResponse Journey(int player, FlushTravelType why)
    {
        var (traveller, now) = (travellers.Find(player)!, clock.Milliseconds);
        var isOnTheWay = traveller.Stop < road.Last;
        return new()
        {
            // Nobody drives on from the last stop.
            currentSpeed = isOnTheWay ? road.Rules.SpeedOf(traveller.Car, traveller.Fault) : 0,
            currentDistance = traveller.DistanceAt(now, road.Rules),
            endDistance = isOnTheWay ? road.Rules.LengthTo(traveller.Stop + 1) : long.MaxValue / 1000,
            currentSpotId = traveller.Stop,
            nextSpotId = traveller.Stop + 1,
            Arriving = traveller.HasArrived(now, road.Rules),
            flushType = why,
            currentCarConfigId = traveller.Car,
            carFaultLevel = traveller.Fault,
        };
    }

    public CurrentCompletedConditionRateResponse Rates(Traveller traveller)
    {
        var (rates, energy) = (road.Rules.Rates, road.Rules.Energy);
        return new CurrentCompletedConditionRateResponse
        {
            Idx = traveller.Player,
            Rates = [.. rates.Where(rate => rate.Car <= traveller.Car).Select(static rate => rate.Rate)],
            basePower = 1,
            addPower = energy.Add,
            rateConfigs = [.. rates.Select(static rate => new SlotMachineRateConfig { Rate = rate.Rate, needPower = rate.Energy, needCarLevel = rate.Car })],
        };
    }

    public PlayerPropertyResponse Property(int player) => new()
    {
        Idx = player,
        powerInfo = travellers.Power(player),
        maxShieldNum = travellers.RoomForShields(travellers.Find(player)!),
        itemInfoes = [.. Counts(player).Select(static count => Item(count.Key, count.Value, count.Value))],
    };

    /// <summary>Whatever somebody got elsewhere, by a purchase or a present, is in his purse at once.</summary>
    [Hears]
    void Hear(GoodsChanged change)
    {
        if (change.Reason == Reason.Journey || !change.Amounts.Any(static amount => amount.Kind is >= GoodsKind.TravelCrystals and <= GoodsKind.TravelStars))
            return;
        travellers.Rest(change);
        if (gateway.Has(change.Player, GatewayGame.Travel))
            gateway.Send(change.Player, Property(change.Player));
    }
}
