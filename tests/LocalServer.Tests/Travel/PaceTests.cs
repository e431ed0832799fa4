using TravelFunGame;
using Vorna.LocalServer.Travel;

namespace Vorna.LocalServer.Tests.Travel;

/// <summary>Travellers with their habits drive through weeks, by the numbers of the data files.</summary>
public sealed class PaceTests
{
    static readonly TravelRules rules = DataFile.Read<TravelRules>(new ServerOptions(), "Travel/travel.json")!;
    static readonly ContestRules contests = DataFile.Read<ContestRules>(new ServerOptions(), "Travel/contests.json")!;

    /// <param name="Visits">Hour of the day, and minutes on the road.</param>
    /// <param name="Games">At the board, before the last visit.</param>
    sealed record Habit(int Games, params (double Hour, int Minutes)[] Visits);

    static readonly Habit casual = new(2, (20, 10)), normal = new(8, (8, 4), (20, 16)), keen = new(20, (8, 5), (14, 10), (21, 20));

    sealed class Driver(Habit habit, Random chance)
    {
        const double Minute = 60_000, Day = 24 * 60 * Minute, SecondsOfSpin = 4;

        readonly Reels reels = new(rules.Spins, chance);
        Traveller me = new(1, 0, 0, 0, 0, 0, 0, 0, 0);
        double now, crystals, energy = rules.Energy.Start;
        int pictures;

        public List<int> Stops { get; } = [];
        public List<int> Cars { get; } = [];

        /// <summary>What each visit of the first day has brought.</summary>
        public List<(int Cars, int Stops)> FirstDay { get; } = [];

        public Driver Drive(int days)
        {
            for (var day = 0; day < days; day++)
            {
                if (day > 0)
                    SpendNight();
                foreach (var (hour, minutes) in day == 0 ? [(18, 15), (21, 10)] : habit.Visits)
                {
                    Rest(day * Day + hour * 60 * Minute);
                    if (hour == habit.Visits[^1].Hour)
                        energy += Math.Min(rules.GameEnergyAt(me.Stop), habit.Games * rules.Energy.BoardGame);
                    var before = me;
                    Visit(now + minutes * Minute);
                    if (day == 0)
                        FirstDay.Add((me.Car - before.Car, me.Stop - before.Stop));
                }
                if (day % contests.Season.Every == contests.Season.Every - 1)
                    EndContest();
                Stops.Add(me.Stop);
                Cars.Add(me.Car);
            }
            return this;
        }

        void Rest(double until)
        {
            energy = Math.Max(energy, Math.Min(rules.Energy.Limit, energy + (int)((until - now) / Minute / rules.Energy.Minutes) * rules.Energy.Add));
            now = until;
        }

        void Visit(double end)
        {
            while (true)
            {
                if (me.HasArrived((long)now, rules))
                {
                    me = me with { Stop = me.Stop + 1, Distance = 0, Since = (long)now };
                    energy += rules.Stops.Each.Sum(static gift => gift.Count);
                }
                if (me.Fault > 0 && crystals >= rules.MendingOf(me.Car, me.Fault))
                {
                    crystals -= rules.MendingOf(me.Car, me.Fault);
                    me = me.At((long)now, rules) with { Fault = 0 };
                }
                if (me.Fault == 0 && me.Car + 1 < rules.Cars.Count && crystals >= rules.Cars[me.Car + 1].Price)
                {
                    me = me.At((long)now, rules) with { Car = me.Car + 1 };
                    crystals -= rules.Cars[me.Car].Price;
                    energy += rules.Energy.Car;
                }
                if (now >= end)
                    return;
                if (rules.Rates.LastOrDefault(rate => rate.Car <= me.Car && energy >= Math.Max(rate.Rate, rate.Energy)) is { } rule)
                    Spin(rule.Rate);
                now += SecondsOfSpin * 1000;
            }
        }

        void Spin(int rate)
        {
            var (sign, crystal) = (reels.Spin(hasContest: true).Rule, rules.Cars[me.Car].Crystals);
            energy -= rate;
            crystals += (long)sign.Crystals * crystal * rate;
            switch (sign.Sign)
            {
                case SlotMachineItemType.Strength:
                    energy += sign.Count * rate;
                    break;
                // One in five meets a shield; a thief finds three quarters.
                case SlotMachineItemType.Bomb:
                    crystals += 0.8 * rules.Raids.Bomb * crystal * rate;
                    break;
                case SlotMachineItemType.Mascot:
                    crystals += 0.75 * rules.Raids.Theft * crystal * rate;
                    break;
                case SlotMachineItemType.ActivityProps:
                    for (var found = 0; found < sign.Count * rate; found++)
                        Find(crystal);
                    break;
            }
        }

        void Find(int crystal)
        {
            pictures++;
            var need = 0;
            foreach (var stage in contests.Stages)
                if ((need += stage.Pictures) == pictures)
                    Take(stage.Gifts ?? [], stage.Crystals * crystal);
            if (contests.Chests.FirstOrDefault(chest => chest.Pictures == pictures) is { } chest)
                Take(chest.Gifts, 0);
        }

        void Take(IEnumerable<Gift> gifts, int more)
        {
            crystals += more + gifts.Where(static gift => gift.Kind == GoodsKind.TravelCrystals).Sum(static gift => gift.Count);
            energy += gifts.Where(static gift => gift.Kind == GoodsKind.TravelEnergy).Sum(static gift => gift.Count);
        }

        void EndContest()
        {
            var place = 1 + Enumerable.Range(0, contests.Group).Count(other => contests.Best * Math.Pow(1 - contests.Less / 100.0, other) > pictures);
            Take(contests.Places.FirstOrDefault(prize => prize.From <= place && place <= prize.To)?.Gifts ?? [], 0);
            pictures = 0;
        }

        void SpendNight()
        {
            if (me.Car <= rules.Raids.NewcomerCar || chance.Next(2) == 0)
                return;
            crystals *= 1 - rules.Raids.GuestShare / 100.0;
            me = me.At((long)now, rules) with { Fault = Math.Min(3, me.Fault + 1) };
        }
    }

    public static TheoryData<string, int, int> Habits => new() { { "casual", 100, 200 }, { "normal", 75, 130 }, { "keen", 60, 120 } };

    /// <summary>The first stop comes while he still looks, each visit of the first day has something to buy, nobody is ever stuck, and the road is long.</summary>
    [Theory, MemberData(nameof(Habits))]
    public void The_road_lasts_for_weeks_and_nobody_is_stuck(string habit, int atLeast, int atMost)
    {
        for (var seed = 0; seed < 4; seed++)
        {
            var driver = new Driver(habit switch { "casual" => casual, "normal" => normal, _ => keen }, new Random(seed)).Drive(atMost);
            Assert.All(driver.FirstDay, static visit => Assert.InRange(visit.Cars, 1, 10));
            Assert.InRange(driver.FirstDay[0].Stops, 1, 5);
            Assert.InRange(driver.Stops.Count(static stop => stop < rules.Minutes.Count), atLeast, atMost - 1);
            for (var day = 2; day < driver.Stops.Count && driver.Stops[day - 2] < rules.Minutes.Count; day++)
                Assert.True(driver.Stops[day] > driver.Stops[day - 2], $"nothing happens on day {day}");
            Assert.All(driver.Cars.Chunk(30).Where(static month => month[0] < rules.Cars.Count - 1), static month => Assert.True(month.Length < 30 || month[^1] > month[0]));
        }
    }
}
