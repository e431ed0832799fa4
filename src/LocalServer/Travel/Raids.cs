using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>What came of a raid.</summary>
/// <param name="Crystals">What the one has lost and the other won.</param>
sealed record RaidEnd(long Crystals, bool IsShielded);

/// <summary>Bombs and thieves: a traveller who has one aims, and takes what the other loses.</summary>
[Service]
sealed class Raids(Road road, Travellers travellers, Rivals rivals, GuestTravellers guests, RaidBook book, JourneyNews news, Purse purse, GatewayPlayers gateway, ServerClock clock)
{
    const int Hundred = 100, Grabs = 3;

    readonly FairChance chance = new();

    TravelRules.RaidRules Rules => road.Rules.Raids;

    /// <summary>Whom a new bomb or thief is for, unless the player chooses somebody else.</summary>
    public TravelSimpleAccountInfo Begin(int player, AttackType kind, int rate, int energy) => Aim(new(player, kind, 0, rate, energy, Waits: false), Draw(player, rate));

    /// <summary>One that couldn't be carried out comes again for nothing. Whom it was for stays, unless he is the one who is protected: nobody draws until he likes the victim.</summary>
    public TravelSimpleAccountInfo Repeat(OpenRaid waiting) =>
        Aim(waiting, rivals.Find(waiting.Target) is { } drawn && rivals.CanRaid(waiting.Player, drawn) ? drawn : Draw(waiting.Player, waiting.Rate));

    /// <summary>Each time that a thief gropes there has to be something to find.</summary>
    Rival Draw(int player, int rate) => rivals.Draw(player, rate * Grabs, chance);

    TravelSimpleAccountInfo Aim(OpenRaid raid, Rival target)
    {
        book.Keep(raid with { Target = target.Id, Waits = false });
        return rivals.Describe(target)!;
    }

    /// <summary>The energy of a raid that is not carried out comes back. Returns how much.</summary>
    public int GiveUp(int player)
    {
        if (book.OpenOf(player) is not { Waits: false } raid)
            return 0;
        book.Close(raid);
        travellers.Rest(travellers.Find(player)!);
        if (raid.Energy > 0)
            _ = purse.Trade(player, Reason.Journey, [], Travellers.Energy(raid.Energy));
        return raid.Energy;
    }

    /// <summary>Whether he may aim at this one now, and if not, why.</summary>
    ErrorCode WhyNot(OpenRaid? open, AttackType kind, int target, BombType choice)
    {
        if (open?.Kind != kind)
            return ErrorCode.BomormascotReqRejectedForNoInfo;
        var isAllowed = choice switch
        {
            BombType.Random => open.Target == target,
            BombType.Revenge => book.GrudgesOf(open.Player).Contains(target),
            _ => rivals.FriendsOf(open.Player).Any(friend => friend.Id == target),
        };
        if (!isAllowed)
            return ErrorCode.BomormascotReqRejectedForNoInfo;
        return rivals.Find(target) is { } rival && rivals.CanRaid(open.Player, rival) ? ErrorCode.NoneErroe : ErrorCode.PlayerAreProtected;
    }

    OpenRaid? Take(int player, AttackType kind, int target, BombType choice, out ErrorCode refusal)
    {
        var open = book.OpenOf(player);
        refusal = WhyNot(open, kind, target, choice);
        if (refusal == ErrorCode.NoneErroe)
        {
            book.Close(open!);
            return open;
        }
        if (refusal == ErrorCode.PlayerAreProtected)
            book.Keep(open! with { Waits = true });
        return null;
    }

    public UseBombResponse Throw(int player, int target, BombType choice)
    {
        if (Take(player, AttackType.AttackTypeBomb, target, choice, out var refusal) is not { } open)
            return new() { Result = OperateResult.Failed, Code = refusal };
        var before = travellers.CountOf(player, SlotMachineItemType.Crystal);
        var end = Hit(target, player, Gain(player, target, Rules.Bomb, open.Rate), clock.Milliseconds);
        Win(player, target, end.Crystals);
        return new() { Result = OperateResult.Success, shieldResist = end.IsShielded, itemInfo = JourneyNews.Item(SlotMachineItemType.Crystal, before, before + end.Crystals), Rate = open.Rate };
    }

    public UseMascotResponse Steal(int player, int target)
    {
        if (Take(player, AttackType.AttackTypeMascot, target, BombType.Random, out var refusal) is not { } open)
            return new() { Result = OperateResult.Failed, Code = refusal };
        var before = travellers.CountOf(player, SlotMachineItemType.Crystal);
        var answer = new UseMascotResponse { Result = OperateResult.Success, Rate = open.Rate };
        // He gropes for the bag three times, and finds it at least once.
        var most = Gain(player, target, Rules.Theft, open.Rate) / open.Rate;
        var lucky = chance.Next(Grabs);
        for (var grab = 0; grab < Grabs; grab++)
        {
            var isLucky = grab == lucky || chance.Next(Hundred) < Rules.Luck;
            answer.onceMascotOutputs.Add(new() { isSuccessMascot = isLucky, addCrystal = isLucky ? (int)(most * (grab + 1) / Grabs - most * grab / Grabs) : 0 });
        }
        var won = answer.onceMascotOutputs.Sum(static output => (long)output.addCrystal) * open.Rate;
        Lose(target, player, AttackType.AttackTypeMascot, won, clock.Milliseconds);
        Win(player, target, won);
        answer.itemInfo = JourneyNews.Item(SlotMachineItemType.Crystal, before, before + won);
        return answer;
    }

    /// <summary>At most a share of what the other one has, and a whole number of times the rate.</summary>
    long Gain(int player, int target, int crystals, int rate)
    {
        var wished = (long)crystals * road.Rules.Cars[travellers.Find(player)!.Car].Crystals * rate;
        return Math.Min(wished, rivals.LootOf(rivals.Find(target)!)) / rate * rate;
    }

    void Win(int player, int target, long crystals)
    {
        book.PayBack(player, target);
        if (crystals > 0)
            _ = purse.Trade(player, Reason.Journey, [], Travellers.Crystals(crystals));
    }

    /// <summary>A bomb meets a shield, or a car and some crystals.</summary>
    public RaidEnd Hit(int victim, int raider, long crystals, long time)
    {
        if (GuestTravellers.IsGuest(victim))
        {
            var isStopped = guests.Hit(victim);
            book.Write(victim, raider, AttackType.AttackTypeBomb, isStopped ? 0 : crystals, time);
            return new(isStopped ? 0 : crystals, isStopped);
        }
        var isShielded = purse.Take(victim, Reason.Journey, Travellers.Shields(1)) == Payment.Done;
        if (!isShielded && travellers.Find(victim) is { } traveller)
            travellers.Keep(traveller.At(time, road.Rules) with { Fault = Math.Min(road.Rules.Faults.Count, traveller.Fault + 1) });
        Lose(victim, raider, AttackType.AttackTypeBomb, isShielded ? 0 : crystals, time, isPerfect: !isShielded);
        return new(isShielded ? 0 : crystals, isShielded);
    }

    public void Lose(int victim, int raider, AttackType kind, long crystals, long time, bool isPerfect = true)
    {
        book.Write(victim, raider, kind, crystals, time);
        if (GuestTravellers.IsGuest(victim))
            return;
        if (crystals > 0 && purse.Take(victim, Reason.Journey, Travellers.Crystals(crystals)) != Payment.Done)
            throw new InvalidOperationException($"{victim} has no {crystals} crystals");
        if (!gateway.Has(victim, GatewayGame.Travel))
            return;
        var now = travellers.CountOf(victim, SlotMachineItemType.Crystal);
        gateway.Send(victim, new BombAndMascotInfoResponse
        {
            Result = OperateResult.Success,
            Idx = victim,
            attackType = kind,
            accountInfo = rivals.InfoOf(raider),
            timeStamp = time,
            Perfect = isPerfect,
            itemInfoes = [Loss(crystals, now)],
        });
        // After the bomb: what it takes is seen when it is down.
        gateway.Send(victim, news.Property(victim));
        gateway.Send(victim, news.Journey(victim, FlushTravelType.Attacked));
    }

    public static ItemInfo Loss(long crystals, long now) => new() { slotMachineItemType = SlotMachineItemType.Crystal, Add = crystals, newNum = now, oldNum = now + crystals, itemShowLevel = 1 };
}
