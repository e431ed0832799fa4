using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>What three reels show, and what that is.</summary>
/// <param name="Places">Where each of them stops.</param>
public sealed record SpinResult(IReadOnlyList<int> Places, TravelRules.SpinRule Rule);

/// <summary>Three reels that turn. Each has the same signs in another order.</summary>
public sealed class Reels(IReadOnlyList<TravelRules.SpinRule> rules, Random chance)
{
    const int Count = 3, Length = 16, Most = 10;

    /// <summary>Only these are there while no contest runs.</summary>
    static readonly SlotMachineItemType[] signs =
    [
        SlotMachineItemType.Crystal, SlotMachineItemType.CrystalTwo, SlotMachineItemType.Bomb, SlotMachineItemType.Crystal, SlotMachineItemType.Strength,
        SlotMachineItemType.CrystalThree, SlotMachineItemType.Mascot, SlotMachineItemType.Crystal, SlotMachineItemType.Shield, SlotMachineItemType.CrystalTwo,
        SlotMachineItemType.Crystal, SlotMachineItemType.Bomb, SlotMachineItemType.CrystalThree, SlotMachineItemType.Strength, SlotMachineItemType.Mascot, SlotMachineItemType.Shield,
    ];

    /// <summary>All rows that show so many crystals, or one of the contest's pictures, or nothing.</summary>
    static readonly ILookup<(int Crystals, int Pictures), SlotMachineItemType[]> rows = AllRows().ToLookup(static row =>
        (IsTriple(row) ? Most : row.Sum(CrystalsOf), row.Count(static sign => sign == SlotMachineItemType.ActivityProps)));

    static bool IsTriple(SlotMachineItemType[] row) => row.Distinct().Count() == 1;

    /// <summary>Three of a kind mean something else, unless they are the finest crystals.</summary>
    static IEnumerable<SlotMachineItemType[]> AllRows()
    {
        SlotMachineItemType[] all = [.. signs.Distinct(), SlotMachineItemType.ActivityProps];
        return from one in all
               from two in all
               from three in all
               let row = (SlotMachineItemType[])[one, two, three]
               where !IsTriple(row) || one == SlotMachineItemType.CrystalThree
               select row;
    }

    static int CrystalsOf(SlotMachineItemType sign) => sign switch
    {
        SlotMachineItemType.Crystal => 1,
        SlotMachineItemType.CrystalTwo => 2,
        SlotMachineItemType.CrystalThree => 3,
        _ => 0,
    };

    /// <param name="hasContest">What it counts lies between the other signs.</param>
    public static IReadOnlyList<SlotMachineItemType> StripOf(int reel, bool hasContest)
    {
        var turned = Enumerable.Range(0, Length).Select(place => signs[(place * (reel == 1 ? 3 : 1) + reel * 5) % Length]);
        return hasContest ? [.. turned.SelectMany(static (sign, place) => place % 5 == 4 ? [sign, SlotMachineItemType.ActivityProps] : (SlotMachineItemType[])[sign])] : [.. turned];
    }

    public SpinResult Spin(bool hasContest) => Show(Draw(hasContest), hasContest);

    /// <summary>What the next spin brings. Without a contest its pictures are nothing.</summary>
    public TravelRules.SpinRule Draw(bool hasContest)
    {
        var lot = chance.Next(rules.Sum(static rule => rule.Percent));
        var rule = rules.First(rule => (lot -= rule.Percent) < 0);
        return rule.Sign == SlotMachineItemType.ActivityProps && !hasContest ? new(0) : rule;
    }

    public SpinResult Show(TravelRules.SpinRule rule, bool hasContest)
    {
        SlotMachineItemType[] row = rule.Sign is SlotMachineItemType.Crystal or SlotMachineItemType.ActivityProps
            ? Pick([.. rows[(rule.Crystals, rule.Sign == SlotMachineItemType.ActivityProps ? 1 : 0)]]) : [rule.Sign, rule.Sign, rule.Sign];
        // The first place of a strip is drawn as its last, so no reel stops there.
        return new([.. row.Select((sign, reel) => Pick([.. StripOf(reel, hasContest).Index().Where(place => place.Index > 0 && place.Item == sign)]).Index)], rule);
    }

    T Pick<T>(T[] choice) => choice[chance.Next(choice.Length)];

    public static SlotMachineItemConfigResponse Describe(bool hasContest)
    {
        var answer = new SlotMachineItemConfigResponse();
        for (var reel = 0; reel < Count; reel++)
        {
            answer.slotMachineRowConfigs.Add(new SlotMachineRowConfig
            {
                slotMachineItemConfigs = [.. StripOf(reel, hasContest).Select(static (sign, place) => new SlotMachineItemConfig { slotMachineItemNumber = place, slotMachineItemType = sign })],
            });
        }
        return answer;
    }
}
