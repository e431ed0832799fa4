using System.Globalization;

namespace Vorna.LocalServer;

/// <summary>Something for each place, as the data write it: "1", "2-3", "11-30".</summary>
sealed class ByPlace<T> : Dictionary<string, T>
{
    public IEnumerable<(int From, int To, T What)> Rows => this.Select(static row =>
    {
        var ends = Array.ConvertAll(row.Key.Split('-'), static place => int.Parse(place, CultureInfo.InvariantCulture));
        return (ends[0], ends[^1], row.Value);
    });

    public T? Of(int place) => Rows.FirstOrDefault(row => row.From <= place && place <= row.To).What;

    /// <summary>Behind it there is nothing.</summary>
    public int Last => Rows.Select(static row => row.To).DefaultIfEmpty().Max();
}

/// <summary>What rankings, leagues and races bring: assets/Ranks/ranks.json explains it.</summary>
sealed record RankPlan(
    ByPlace<List<Gift>> World, ByPlace<List<Gift>> Throws, ByPlace<List<Gift>> Legends, RankPlan.ChallengePlan Challenge, RankPlan.SuperStarPlan SuperStars,
    RankPlan.LeaguePlan Leagues, RankPlan.RacePlan Race)
{
    static readonly Season never = new(Every: int.MaxValue, Runs: 1);

    /// <summary>A server without the program's data ranks, and gives nothing.</summary>
    public static readonly RankPlan Bare = new([], [], [], new(never, 0, 1, 3, []), new(never, 0, []), new(4, 30, 10, 10, [], 10, 10, []), new(never, never, 100, 0, 5, 2, 1, 0, 4, [], 10, []));

    public sealed record ChallengePlan(Season Season, int Shown, int Game, int Win, ByPlace<List<Gift>> Prizes);

    public sealed record SuperStarPlan(Season Season, int Shown, IReadOnlyList<Stage> Stages);

    public sealed record Stage(int Experience, List<Gift> Gifts);

    public sealed record LeaguePlan(int From, int Group, int Up, int Down, ByPlace<int> Stars, int FirstWins, int LessPercent, IReadOnlyList<ByPlace<int>> Coins);

    public sealed record RacePlan(
        Season Season, Season Teams, int Goal, int SprintHours, int Capture, int Arrival, int Thing, int Things, int CapturesOfOne, IReadOnlyList<double> Paces, int LaterPercent, ByPlace<List<Gift>> Prizes);
}

[Service]
public sealed class RankPlans(ServerOptions options)
{
    internal RankPlan Current { get; } = DataFile.Read<RankPlan>(options, "Ranks/ranks.json") ?? RankPlan.Bare;
}
