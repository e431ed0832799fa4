using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Lets travellers turn the reels for their energy.</summary>
[Service]
sealed class Spins(Road road, Travellers travellers, Raids raids, RaidBook book, Purse purse, ServerClock clock)
{
    /// <summary>Three reels need some seconds. Whoever asks faster than they turn gets no answer.</summary>
    const double AtOnce = 20, PerSecond = 2;

    /// <summary>From so many crystals on the reels on they rain harder.</summary>
    const int Many = 5, VeryMany = 9;

    readonly Reels reels = new(road.Rules.Spins, new FairChance());
    readonly Dictionary<int, Allowance> allowances = [];

    public SlotMachineItemConfigResponse Reels() => Travel.Reels.Describe(hasProps: false);

    public void Spin(Traveller traveller, int rate, Action<object> answer)
    {
        var player = traveller.Player;
        if (!allowances.TryGetValue(player, out var allowance))
            allowances[player] = allowance = new(AtOnce, PerSecond);
        if (!allowance.Take(clock.Elapsed))
            return;
        traveller = travellers.Rest(traveller);
        if (book.OpenOf(player) is { Waits: true } waiting)
        {
            answer(Repeat(waiting));
            return;
        }
        // He has let a raid be, and his client couldn't say so.
        raids.GiveUp(player);
        var energy = travellers.EnergyOf(player);
        if (road.Rules.Rates.FirstOrDefault(rule => rule.Rate == rate) is not { } rule || rule.Car > traveller.Car || energy < Math.Max(rate, rule.Energy))
        {
            answer(new TurnSlotMachineResponse { Idx = player, powerInfo = travellers.Power(player), Result = OperateResult.Failed, Code = ErrorCode.TravelFunPowerNotEnough });
            return;
        }
        answer(Spin(traveller, rate));
    }

    TurnSlotMachineResponse Spin(Traveller traveller, int rate)
    {
        var player = traveller.Player;
        var result = reels.Spin(0);
        var reply = Show(player, result);
        if (KindOf(result) is { } raid)
        {
            if (purse.Take(player, Reason.Journey, Travellers.Energy(rate)) != Payment.Done)
                throw new InvalidOperationException($"{player} has no energy for a raid");
            Aim(reply, result.Kind, raids.Begin(player, raid, rate, rate));
        }
        else
            Pay(traveller, rate, result, reply);
        reply.powerInfo = travellers.Power(player);
        return reply;
    }

    /// <summary>A bomb or thief whose victim was protected comes again for nothing, with another one.</summary>
    TurnSlotMachineResponse Repeat(OpenRaid waiting)
    {
        var sign = waiting.Kind == AttackType.AttackTypeBomb ? SlotMachineItemType.Bomb : SlotMachineItemType.Mascot;
        var reply = Show(waiting.Player, reels.Show(sign));
        Aim(reply, sign, raids.Begin(waiting.Player, waiting.Kind, waiting.Rate, waiting.Energy));
        reply.powerInfo = travellers.Power(waiting.Player);
        return reply;
    }

    static AttackType? KindOf(SpinResult result) => result.Kind switch
    {
        SlotMachineItemType.Bomb => AttackType.AttackTypeBomb,
        SlotMachineItemType.Mascot => AttackType.AttackTypeMascot,
        _ => null,
    };

    static TurnSlotMachineResponse Show(int player, SpinResult result)
    {
        var reply = new TurnSlotMachineResponse { Idx = player, Result = OperateResult.Success };
        reply.slotMachineOutputItems.AddRange(result.Places.Select(static place => new SlotMachineOutputItem { slotMachineItemNumber = place }));
        return reply;
    }

    static void Aim(TurnSlotMachineResponse reply, SlotMachineItemType sign, TravelSimpleAccountInfo target)
    {
        reply.itemInfoes.Add(JourneyNews.Item(sign, 0, 1));
        reply.travelSimpleAccountInfo = target;
    }

    void Pay(Traveller traveller, int rate, SpinResult result, TurnSlotMachineResponse reply)
    {
        var (player, rules) = (traveller.Player, road.Rules);
        var (crystals, energy, shields) = (travellers.CountOf(player, SlotMachineItemType.Crystal), travellers.EnergyOf(player), travellers.CountOf(player, SlotMachineItemType.Shield));
        var room = travellers.RoomForShields(traveller) - shields;
        var won = result.Kind switch
        {
            SlotMachineItemType.Crystal => Travellers.Crystals((long)result.Crystals * rules.Cars[traveller.Car].Crystals * rate),
            SlotMachineItemType.Shield when room > 0 => Travellers.Shields(Math.Min(room, rate)),
            // Whoever has no room for more shields gets energy for them.
            _ => Travellers.Energy(rules.Spins.Energy * rate),
        };
        if (purse.Trade(player, Reason.Journey, [Travellers.Energy(rate)], won) != Payment.Done)
            throw new InvalidOperationException($"{player} had {energy} energy");
        if (won.Kind == GoodsKind.TravelCrystals)
        {
            var item = JourneyNews.Item(SlotMachineItemType.Crystal, crystals, crystals + won.Count);
            item.itemShowLevel = result.Crystals >= VeryMany ? 3 : result.Crystals >= Many ? 2 : 1;
            reply.itemInfoes.Add(item);
        }
        if (won.Kind == GoodsKind.TravelEnergy)
            reply.itemInfoes.Add(JourneyNews.Item(SlotMachineItemType.Strength, energy - rate, energy - rate + won.Count));
        if (result.Kind == SlotMachineItemType.Shield)
            reply.itemInfoes.Add(JourneyNews.Item(SlotMachineItemType.Shield, shields, travellers.CountOf(player, SlotMachineItemType.Shield)));
    }
}
