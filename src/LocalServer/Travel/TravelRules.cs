using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>The numbers of the journey, as assets/Travel/travel.json explains them.</summary>
public sealed record TravelRules
{
    const int Hundred = 100, Minute = 60;

    public IReadOnlyList<int> Minutes { get; init; } = [];
    public IReadOnlyList<Car> Cars { get; init; } = [];
    public IReadOnlyList<Fault> Faults { get; init; } = [];
    public IReadOnlyList<RateRule> Rates { get; init; } = [];
    public EnergyRules Energy { get; init; } = new();
    public IReadOnlyList<SpinRule> Spins { get; init; } = [];
    public IReadOnlyList<SpinRule> FirstSpins { get; init; } = [];
    public RaidRules Raids { get; init; } = new();
    public StopRules Stops { get; init; } = new();

    /// <param name="From">The stop by which a traveller has it.</param>
    /// <param name="Crystals">What one crystal on the reels is worth with it.</param>
    public sealed record Car(int Price, int Speed, int From, int Crystals, int Shields = 3);

    public sealed record Fault(int Speed, int Cost);

    /// <param name="Energy">With so much it is offered. Whoever has chosen it keeps it as long as his energy pays for a spin.</param>
    public sealed record RateRule(int Rate, int Energy = 0, int Car = 0);

    /// <param name="More">From some stops on games may bring more on a day.</param>
    public sealed record EnergyRules(int Start = 0, int Limit = 0, int Add = 0, int Minutes = 1, int BoardGame = 0, int Bingo = 0, int Car = 0, int PerDay = 0, IReadOnlyDictionary<int, int>? More = null);

    /// <param name="Sign">What comes, if it isn't crystals.</param>
    /// <param name="Count">So many of it.</param>
    public sealed record SpinRule(int Percent, int Crystals = 0, SlotMachineItemType Sign = SlotMachineItemType.Crystal, int Count = 0);

    public sealed record RaidRules(int Bomb = 0, int Theft = 0, int Share = 0, int GuestShare = 0, int Luck = 0, int PerNight = 0, int PerDay = 0, int NewcomerCar = 0, int NewcomerDays = 0);

    public sealed record StopRules
    {
        public IReadOnlyList<Gift> Each { get; init; } = [];
        public IReadOnlyList<Gift> Photo { get; init; } = [];
        public IReadOnlyList<Gift> FirstOfCountry { get; init; } = [];
        public IReadOnlyList<Gift> Last { get; init; } = [];
    }

    /// <summary>How far it is to a stop, in metres.</summary>
    public long LengthTo(int stop) => (long)Minutes[stop - 1] * Minute * Cars.Last(car => car.From <= stop).Speed;

    /// <summary>Metres in a second.</summary>
    public int SpeedOf(int car, int fault) => fault == 0 ? Cars[car].Speed : Math.Max(1, Cars[car].Speed * Faults[fault - 1].Speed / Hundred);

    /// <summary>Mending repairs everything at once.</summary>
    public int MendingOf(int car, int fault) => fault == 0 ? 0 : (int)((long)Cars[car].Price * Faults[fault - 1].Cost / Hundred);

    /// <summary>The energy that games may bring on a day, for whoever has come so far.</summary>
    public int GameEnergyAt(int stop) => Math.Max(Energy.PerDay, Energy.More?.Where(more => more.Key <= stop).Select(static more => more.Value).DefaultIfEmpty().Max() ?? 0);

    /// <summary>Whoever has no room for another shield gets this for it.</summary>
    public int EnergyForShield => Spins.FirstOrDefault(static rule => rule.Sign == SlotMachineItemType.Strength)?.Count ?? 0;

    public static bool HasPhoto(int stop) => (stop - 1) % 5 == 0;
}
