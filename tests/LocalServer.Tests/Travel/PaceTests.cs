using TravelFunGame;
using Vorna.LocalServer.Travel;

namespace Vorna.LocalServer.Tests.Travel;

/// <summary>Many travellers with their habits drive round the world, by the server's rules and the numbers of the data files.</summary>
public sealed class PaceTests
{
    const int Drivers = 100, MostDays = 250;

    static readonly TravelRules rules = DataFile.Read<TravelRules>(new ServerOptions(), "Travel/travel.json")!;
    static readonly ContestRules contests = DataFile.Read<ContestRules>(new ServerOptions(), "Travel/contests.json")!;

    /// <param name="Visits">Hour of the day, and minutes on the road.</param>
    /// <param name="Games">At the board, before the last visit.</param>
    sealed record Habit(int Games, params (double Hour, int Minutes)[] Visits);

    static readonly Dictionary<string, Habit> habits = new()
    {
        ["little"] = new(0, (20, 5)),
        ["casual"] = new(2, (20, 10)),
        ["normal"] = new(8, (8, 4), (20, 16)),
        ["keen"] = new(20, (8, 5), (14, 10), (21, 20)),
    };

    sealed class Driver(Habit habit, Random chance)
    {
        const double Minute = 60_000, Day = 24 * 60 * Minute, SecondsOfSpin = 4;

        readonly Reels reels = new(rules.Spins, chance);
        Traveller me = new(1, 0, 0, 0, 0, 0, 0, 0, 0);
        double now, crystals, energy = rules.Energy.Start;
        int spins, pictures, ranked, shields = 1;
        bool isRanking;

        public List<int> Stops { get; } = [];
        public List<int> Cars { get; } = [];

        /// <summary>What each visit of the first day has brought.</summary>
        public List<(int Cars, int Stops)> FirstDay { get; } = [];

        bool HasAllCars => me.Car == rules.Cars.Count - 1;

        /// <summary>How many days lie between those on which he has bought a car.</summary>
        public IEnumerable<int> Waits
        {
            get
            {
                int[] days = [.. Cars.Index().Where(day => day.Index == 0 || day.Item > Cars[day.Index - 1]).Select(static day => day.Index)];
                return days.Zip(days.Skip(1), static (day, next) => next - day);
            }
        }

        /// <summary>Until he has come to the last stop and has the last car.</summary>
        public Driver Drive()
        {
            for (var day = 0; day < MostDays && (me.Stop < rules.Minutes.Count || !HasAllCars); day++)
            {
                isRanking = day % contests.Season.Every < contests.Season.Runs;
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
                SpendNight();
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
                if (me.Fault == 0 && !HasAllCars && crystals >= rules.Cars[me.Car + 1].Price)
                {
                    me = me.At((long)now, rules) with { Car = me.Car + 1 };
                    crystals -= rules.Cars[me.Car].Price;
                    energy += rules.Energy.Car;
                }
                if (now >= end)
                    return;
                // With the last car only the way is left.
                if (!HasAllCars && rules.Rates.LastOrDefault(rate => rate.Car <= me.Car && energy >= Math.Max(rate.Rate, rate.Energy)) is { } rule)
                {
                    Spin(rule.Rate);
                    now += SecondsOfSpin * 1000;
                }
                else
                    now = Math.Min(end, now + Minute);
            }
        }

        void Spin(int rate)
        {
            var (sign, car) = (spins < rules.FirstSpins.Count ? rules.FirstSpins[spins] : reels.Draw(hasContest: true), rules.Cars[me.Car]);
            spins++;
            energy -= rate;
            crystals += (long)sign.Crystals * car.Crystals * rate;
            switch (sign.Sign)
            {
                case SlotMachineItemType.Strength:
                    energy += sign.Count * rate;
                    break;
                case SlotMachineItemType.Shield when shields < car.Shields:
                    shields = Math.Min(car.Shields, shields + sign.Count * rate);
                    break;
                case SlotMachineItemType.Shield:
                    energy += rules.EnergyForShield * rate;
                    break;
                // One in five meets a shield; a thief finds three quarters.
                case SlotMachineItemType.Bomb:
                    crystals += 0.8 * WonFrom(rules.Raids.Bomb * car.Crystals * rate);
                    break;
                case SlotMachineItemType.Mascot:
                    crystals += 0.75 * WonFrom(rules.Raids.Theft * car.Crystals * rate);
                    break;
                case SlotMachineItemType.ActivityProps:
                    Find(sign.Count * rate, car.Crystals);
                    break;
            }
        }

        /// <summary>The others save for their next car too, and lose only a share.</summary>
        int WonFrom(int wished) => Math.Min(wished, rules.Cars[me.Car + 1].Price * rules.Raids.Share / 100);

        void Find(int count, int crystal)
        {
            for (var bar = contests.StageAt(pictures).Stage; bar < contests.StageAt(pictures + count).Stage; bar++)
                Take(contests.BarAt(bar).Gifts ?? [], contests.BarAt(bar).Crystals * crystal);
            pictures += count;
            if (!isRanking)
                return;
            foreach (var chest in contests.Chests.Where(chest => ranked < chest.Pictures && chest.Pictures <= ranked + count))
                Take(chest.Gifts, 0);
            ranked += count;
        }

        void Take(IEnumerable<Gift> gifts, int more)
        {
            crystals += more + gifts.Where(static gift => gift.Kind == GoodsKind.TravelCrystals).Sum(static gift => gift.Count);
            energy += gifts.Where(static gift => gift.Kind == GoodsKind.TravelEnergy).Sum(static gift => gift.Count);
        }

        void EndContest()
        {
            var place = 1 + Enumerable.Range(0, contests.Group).Count(other => contests.Best * Math.Pow(1 - contests.Less / 100.0, other) > ranked);
            Take(contests.Places.FirstOrDefault(prize => prize.From <= place && place <= prize.To)?.Gifts ?? [], 0);
            pictures = ranked = 0;
        }

        /// <summary>Guests come with a bomb, which a shield stops, or as thieves.</summary>
        void SpendNight()
        {
            for (var guest = 0; guest < rules.Raids.PerNight; guest++)
            {
                if (me.Car <= rules.Raids.NewcomerCar || HasAllCars || chance.Next(2) == 0)
                    continue;
                var isBomb = chance.Next(2) == 0;
                if (isBomb && shields > 0)
                {
                    shields--;
                    continue;
                }
                crystals *= 1 - rules.Raids.GuestShare / 100.0;
                if (isBomb)
                    me = me.At((long)now, rules) with { Fault = Math.Min(rules.Faults.Count, me.Fault + 1) };
            }
        }
    }

    public static TheoryData<string, int, int> Habits => new() { { "little", 150, 200 }, { "casual", 100, 200 }, { "normal", 75, 130 }, { "keen", 60, 120 } };

    /// <summary>
    /// The first stop comes while he still looks, and the first day has much to buy. Later nobody waits long for his next car or stop, however unlucky he is; and
    /// the road is long, also for somebody who is lucky and plays much.
    /// </summary>
    [Theory, MemberData(nameof(Habits))]
    public void The_road_lasts_for_weeks_and_nobody_is_stuck(string habit, int atLeast, int atMost)
    {
        Driver[] drivers = [.. Enumerable.Range(0, Drivers).Select(seed => new Driver(habits[habit], new Random(seed)).Drive())];
        foreach (var driver in drivers)
        {
            Assert.InRange(driver.FirstDay[0].Cars, 1, 10);
            Assert.InRange(driver.FirstDay[0].Stops, 1, 5);
            Assert.InRange(driver.Stops.IndexOf(rules.Minutes.Count), atLeast, atMost);
            for (var day = 2; day < driver.Stops.Count && driver.Stops[day - 2] < rules.Minutes.Count; day++)
                Assert.True(driver.Stops[day] > driver.Stops[day - 2], $"nothing happens on day {day}");
            Assert.InRange(driver.Cars.IndexOf(rules.Cars.Count - 1), 8, MostDays);
        }
        Assert.InRange(drivers.Count(static driver => driver.FirstDay[1].Cars > 0), Drivers * 8 / 10, Drivers);
        int[] waits = [.. drivers.SelectMany(static driver => driver.Waits).Order()];
        Assert.InRange(waits[waits.Length * 95 / 100], 1, 10);
        Assert.InRange(waits[^1], 1, 21);
    }
}
