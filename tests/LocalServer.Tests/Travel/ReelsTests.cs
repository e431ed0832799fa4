using TravelFunGame;
using Vorna.LocalServer.Travel;

namespace Vorna.LocalServer.Tests.Travel;

public sealed class ReelsTests
{
    static readonly TravelRules rules = DataFile.Read<TravelRules>(new ServerOptions(), "Travel/travel.json")!;

    /// <summary>What lies in the middle row is what the player is told to have won.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_reels_show_what_comes(bool hasContest)
    {
        Assert.Equal(100, rules.Spins.Sum(static rule => rule.Percent));
        var reels = new Reels(rules.Spins, new Random(5));
        var strips = Enumerable.Range(0, 3).Select(reel => Reels.StripOf(reel, hasContest)).ToArray();
        for (var spin = 0; spin < 5_000; spin++)
        {
            var (places, rule) = reels.Spin(hasContest);
            Assert.DoesNotContain(0, places);
            SlotMachineItemType[] shown = [.. places.Select((place, reel) => strips[reel][place])];
            var crystals = shown.All(static sign => sign == SlotMachineItemType.CrystalThree) ? 10
                : shown.Sum(static sign => sign switch { SlotMachineItemType.Crystal => 1, SlotMachineItemType.CrystalTwo => 2, SlotMachineItemType.CrystalThree => 3, _ => 0 });
            var isRow = shown.Distinct().Count() == 1 && crystals == 0;
            Assert.Equal((rule.Crystals, rule.Sign), (crystals, isRow ? shown[0] : shown.Contains(SlotMachineItemType.ActivityProps) ? SlotMachineItemType.ActivityProps : SlotMachineItemType.Crystal));
        }
    }
}
