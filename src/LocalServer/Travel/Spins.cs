using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Lets travellers turn the reels for their energy.</summary>
[Service]
sealed class Spins(Road road, Travellers travellers, Contests contests, Raids raids, RaidBook book, Newcomers newcomers, Purse purse, ServerClock clock, ServerOptions options)
{
    /// <summary>Three reels need some seconds. Whoever asks faster than they turn gets no answer.</summary>
    const double AtOnce = 20, PerSecond = 2;

    readonly Reels reels = new(road.Rules.Spins, new FairChance());
    readonly Dictionary<int, Allowance> allowances = [];

    bool HasContest => contests.Current != null;

    public SlotMachineItemConfigResponse Signs() => Reels.Describe(HasContest);

    /// <param name="wished">What developers want to see; nobody else is asked.</param>
    public void Spin(Traveller traveller, int rate, IReadOnlyList<SlotMachineItemType> wished, Action<object> answer)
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
        if (road.Rules.Rates.FirstOrDefault(rule => rule.Rate == rate) is not { } rule || rule.Car > traveller.Car || travellers.EnergyOf(player) < rate)
        {
            answer(new TurnSlotMachineResponse { Idx = player, powerInfo = travellers.Power(player), Result = OperateResult.Failed, Code = ErrorCode.TravelFunPowerNotEnough });
            return;
        }
        var planned = options.ForcedReels && RuleOf(wished) is { } forced ? forced : newcomers.NextSpinOf(traveller);
        var result = planned != null ? reels.Show(planned, HasContest) : reels.Spin(HasContest);
        var reply = Show(player, result);
        var reward = Pay(traveller, rate, result.Rule, reply);
        reply.powerInfo = travellers.Power(player);
        answer(reply);
        // The client shows the gift once the reels have stopped.
        if (reward != null)
            answer(reward);
    }

    TravelRules.SpinRule? RuleOf(IReadOnlyList<SlotMachineItemType> wished) =>
        wished.Count == 0 ? null : road.Rules.Spins.FirstOrDefault(rule => rule.Sign == wished[0] && (rule.Crystals > 0 || rule.Sign != SlotMachineItemType.Crystal));

    /// <summary>A bomb or thief whose victim was protected comes again for nothing.</summary>
    TurnSlotMachineResponse Repeat(OpenRaid waiting)
    {
        var sign = waiting.Kind == AttackType.AttackTypeBomb ? SlotMachineItemType.Bomb : SlotMachineItemType.Mascot;
        var reply = Show(waiting.Player, reels.Show(new(0, Sign: sign), HasContest));
        Aim(reply, sign, raids.Repeat(waiting));
        reply.powerInfo = travellers.Power(waiting.Player);
        return reply;
    }

    static TurnSlotMachineResponse Show(int player, SpinResult result) => new()
    {
        Idx = player,
        Result = OperateResult.Success,
        slotMachineOutputItems = [.. result.Places.Select(static place => new SlotMachineOutputItem { slotMachineItemNumber = place })],
    };

    static void Aim(TurnSlotMachineResponse reply, SlotMachineItemType sign, TravelSimpleAccountInfo target)
    {
        reply.itemInfoes.Add(JourneyNews.Item(sign, 0, 1));
        reply.travelSimpleAccountInfo = target;
    }

    /// <summary>Takes the energy and gives what has come, at the rate. Returns the gift of a contest that this has filled a bar of.</summary>
    TravelFunActivityRewardResponse? Pay(Traveller traveller, int rate, TravelRules.SpinRule rule, TurnSlotMachineResponse reply)
    {
        var player = traveller.Player;
        var before = travellers.CountOf(player, rule.Sign);
        var room = travellers.RoomForShields(traveller) - purse.CountOf(player, GoodsKind.TravelShields);
        Amount? won = rule.Sign switch
        {
            SlotMachineItemType.Crystal => rule.Crystals > 0 ? Travellers.Crystals((long)rule.Crystals * road.Rules.Cars[traveller.Car].Crystals * rate) : null,
            SlotMachineItemType.Strength => Travellers.Energy(rule.Count * rate),
            SlotMachineItemType.Shield => room > 0 ? Travellers.Shields(Math.Min(room, rule.Count * rate)) : Travellers.Energy(road.Rules.EnergyForShield * rate),
            _ => null,
        };
        if (purse.Trade(player, Reason.Journey, [Travellers.Energy(rate)], won is { } some ? [some] : []) != Payment.Done)
            throw new InvalidOperationException($"{player} has no energy for a spin");
        switch (rule.Sign)
        {
            case SlotMachineItemType.Crystal when won != null:
                reply.itemInfoes.Add(JourneyNews.Item(rule.Sign, before, before + won.Count, size: rule.Crystals switch { >= 10 => 3, >= 5 => 2, _ => 1 }));
                break;
            case SlotMachineItemType.Strength:
                reply.itemInfoes.Add(JourneyNews.Item(rule.Sign, before - rate, before - rate + won!.Count));
                break;
            case SlotMachineItemType.Shield:
                // Whoever has no room for more shields gets energy for them.
                if (won!.Kind == GoodsKind.TravelEnergy && travellers.EnergyOf(player) is var energy)
                    reply.itemInfoes.Add(JourneyNews.Item(SlotMachineItemType.Strength, energy - won.Count, energy));
                reply.itemInfoes.Add(JourneyNews.Item(rule.Sign, before, travellers.CountOf(player, rule.Sign)));
                break;
            case SlotMachineItemType.Bomb or SlotMachineItemType.Mascot:
                Aim(reply, rule.Sign, raids.Begin(player, rule.Sign == SlotMachineItemType.Bomb ? AttackType.AttackTypeBomb : AttackType.AttackTypeMascot, rate, rate));
                break;
            case SlotMachineItemType.ActivityProps:
                var (item, reward) = contests.Count(traveller, rule.Count * rate);
                reply.itemInfoes.Add(item);
                return reward;
        }
        return null;
    }
}
