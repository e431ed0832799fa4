using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>What three reels show, and what that is: three of a kind, or so many crystals.</summary>
/// <param name="Kind">What the spin brings; crystals unless three others are equal.</param>
/// <param name="Crystals">Those that lie on the reels.</param>
/// <param name="Props">What the contest of these days counts.</param>
public sealed record SpinResult(IReadOnlyList<int> Places, SlotMachineItemType Kind, int Crystals, int Props)
{
    public bool IsTriple { get; init; }
}

/// <summary>Three reels that turn. Each has the same signs in another order.</summary>
public sealed class Reels
{
    const int Thousand = 1000, Count = 3, Length = 16;

    readonly TravelRules.SpinRules rules;
    readonly Random chance;

    /// <summary>Only these are there while no contest runs.</summary>
    static readonly SlotMachineItemType[] signs =
    [
        SlotMachineItemType.Crystal, SlotMachineItemType.CrystalTwo, SlotMachineItemType.Bomb, SlotMachineItemType.Crystal, SlotMachineItemType.Strength,
        SlotMachineItemType.CrystalThree, SlotMachineItemType.Mascot, SlotMachineItemType.Crystal, SlotMachineItemType.Shield, SlotMachineItemType.CrystalTwo,
        SlotMachineItemType.Crystal, SlotMachineItemType.Bomb, SlotMachineItemType.CrystalThree, SlotMachineItemType.Strength, SlotMachineItemType.Mascot, SlotMachineItemType.Shield,
    ];

    public Reels(TravelRules.SpinRules rules, Random chance) => (this.rules, this.chance) = (rules, chance);

    /// <param name="hasProps">A contest runs, and what it counts lies between the others.</param>
    public static IReadOnlyList<SlotMachineItemType> StripOf(int reel, bool hasProps)
    {
        var turned = Enumerable.Range(0, Length).Select(place => signs[(place * (reel == 1 ? 3 : 1) + reel * 5) % Length]);
        return hasProps ? [.. turned.SelectMany(static (sign, place) => place % 5 == 4 ? [sign, SlotMachineItemType.ActivityProps] : (SlotMachineItemType[])[sign])] : [.. turned];
    }

    /// <param name="propsInThousand">How often each reel shows what the contest counts.</param>
    public SpinResult Spin(int propsInThousand)
    {
        var lot = chance.Next(Thousand);
        foreach (var (sign, often) in ((SlotMachineItemType, int)[])[
            (SlotMachineItemType.Bomb, rules.Bombs), (SlotMachineItemType.Mascot, rules.Thefts), (SlotMachineItemType.Shield, rules.Shields), (SlotMachineItemType.Strength, rules.Energies)])
        {
            if ((lot -= often) < 0)
                return Show(sign, propsInThousand > 0);
        }
        while (true)
        {
            SlotMachineItemType[] shown = [Draw(propsInThousand), Draw(propsInThousand), Draw(propsInThousand)];
            var crystals = shown.Sum(ValueOf);
            var isTriple = shown.Distinct().Count() == 1;
            // Nobody spins for nothing, and three others in a row are drawn above.
            if (crystals > 0)
                return new(PlacesOf(shown, propsInThousand > 0), SlotMachineItemType.Crystal, crystals * (isTriple ? rules.Triple : 1), shown.Count(static sign => sign == SlotMachineItemType.ActivityProps))
                {
                    IsTriple = isTriple,
                };
        }
    }

    /// <summary>Three of a kind.</summary>
    public SpinResult Show(SlotMachineItemType sign, bool hasProps = false) => new(PlacesOf([sign, sign, sign], hasProps), sign, 0, 0) { IsTriple = true };

    static int ValueOf(SlotMachineItemType sign) => sign switch
    {
        SlotMachineItemType.Crystal => 1,
        SlotMachineItemType.CrystalTwo => 2,
        SlotMachineItemType.CrystalThree => 3,
        _ => 0,
    };

    SlotMachineItemType Draw(int propsInThousand)
    {
        if (chance.Next(Thousand) < propsInThousand)
            return SlotMachineItemType.ActivityProps;
        var lot = chance.Next(rules.Signs!.Values.Sum());
        return rules.Signs.First(sign => (lot -= sign.Value) < 0).Key;
    }

    /// <summary>The first place of a strip is drawn as its last, so no reel stops there.</summary>
    int[] PlacesOf(IEnumerable<SlotMachineItemType> shown, bool hasProps) => [.. shown.Select((sign, reel) =>
    {
        var places = StripOf(reel, hasProps).Index().Where(place => place.Index > 0 && place.Item == sign).ToArray();
        return places[chance.Next(places.Length)].Index;
    })];

    public static SlotMachineItemConfigResponse Describe(bool hasProps)
    {
        var answer = new SlotMachineItemConfigResponse();
        for (var reel = 0; reel < Count; reel++)
        {
            var row = new SlotMachineRowConfig();
            row.slotMachineItemConfigs.AddRange(StripOf(reel, hasProps).Select(static (sign, place) => new SlotMachineItemConfig { slotMachineItemNumber = place, slotMachineItemType = sign }));
            answer.slotMachineRowConfigs.Add(row);
        }
        return answer;
    }
}
