namespace Vorna.LocalServer;

/// <summary>
/// When the people whom the server plays sit at tables elsewhere: mostly in the evenings of their country, some longer and some later than others, and now and
/// then for a game in between. It is the same whoever asks.
/// </summary>
static class Evenings
{
    const int Days = 7, HoursOfDay = 24, FirstEvening = 18;

    /// <summary>A game ends now and then; between two nobody has won anything.</summary>
    const int GamesOfEvening = 8;

    const double BetweenTimes = 0.15;

    /// <summary>Hours before or behind UTC.</summary>
    static readonly Dictionary<string, int> zones = new()
    {
        ["MX"] = -6,
        ["CO"] = -5,
        ["PE"] = -5,
        ["US"] = -5,
        ["CL"] = -4,
        ["AR"] = -3,
        ["BR"] = -3,
        ["UY"] = -3,
        ["CZ"] = 1,
        ["DZ"] = 1,
        ["ES"] = 1,
        ["HU"] = 1,
        ["MA"] = 1,
        ["EG"] = 2,
        ["LB"] = 2,
        ["IQ"] = 3,
        ["JO"] = 3,
        ["SA"] = 3,
        ["AE"] = 4,
        ["IN"] = 5,
        ["JP"] = 9,
        ["AU"] = 10,
    };

    /// <summary>What the clocks show in a country, named by two letters; UTC where nobody knows.</summary>
    public static int HourIn(string? country, DateTimeOffset time) => time.AddHours(zones.GetValueOrDefault(country ?? "")).Hour;

    /// <summary>Some go to bed early and some late, and on some nights they don't.</summary>
    public static bool IsAsleep(int player, DateTimeOffset time)
    {
        const int AllNight = 960, ToBed = 961, Up = 962;
        const double PlaysThrough = 0.4;
        var there = time.AddHours(zones.GetValueOrDefault(ComputerPlayers.CountryOf(player)));
        double Lot(int what) => Evenings.Lot(player, there.DayOfYear, what);
        return Lot(AllNight) >= PlaysThrough && there.TimeOfDay.TotalHours is var hour && hour >= 0.5 + 2 * Lot(ToBed) && hour < 5 + Lot(Up);
    }

    /// <summary>How much of a week's play somebody has behind him, from 0 to 1. It never becomes less.</summary>
    /// <param name="part">How much of the week is over.</param>
    public static double PlayedBy(int player, int week, double part)
    {
        var now = part * Days * HoursOfDay;
        var (played, all) = (0.0, 0.0);
        for (var day = 0; day < Days; day++)
        {
            double Lot(int what) => Evenings.Lot(player, week, day * 4 + what);
            var length = 0.3 + Lot(0) + (day >= 4 ? 0.4 : 0);
            var since = now - day * HoursOfDay;
            var begin = (FirstEvening + 3 * Lot(1) - zones.GetValueOrDefault(ComputerPlayers.CountryOf(player)) - GameDay.Begin.TotalHours + HoursOfDay) % HoursOfDay;
            var end = Math.Min(begin + 2 + 2 * Lot(2), HoursOfDay);
            var between = Lot(3) * (HoursOfDay - 1);
            all += length;
            played += length * ((1 - BetweenTimes) * Games((since - begin) / (end - begin), GamesOfEvening) + BetweenTimes * Games(since - between, 1));
        }
        return played / all;
    }

    static double Games(double part, int games) => Math.Floor(Math.Clamp(part, 0, 1) * games) / games;

    /// <summary>From 0 to 1; the same for the same question.</summary>
    public static double Lot(int player, int week, int what)
    {
        var mixed = (ulong)(uint)player * 0x9E3779B97F4A7C15 + (ulong)(uint)week * 0xC2B2AE3D27D4EB4F + (ulong)(uint)what * 0x165667B19E3779F9;
        mixed = (mixed ^ mixed >> 31) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return (mixed >> 11) / (double)(1UL << 53);
    }
}
