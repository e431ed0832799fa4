namespace Vorna.LocalServer;

/// <summary>
/// How the people whom the server plays do in the rankings. In each league they win by the league, from very much to a little, so that there is always
/// somebody just ahead.
/// </summary>
[Service]
public sealed class Crowd(RankPlans plans, Weeks weeks, ServerClock clock)
{
    public const int Leagues = 6;

    /// <summary>Their stars grow from the beginning of 2026 on.</summary>
    static readonly int FirstWeek = GameDay.On(2026, 1, 5).DayNumber / 7;

    const double LeastLuck = 0.7, MostLuck = 1.4;

    static readonly TimeSpan looksAgain = TimeSpan.FromMinutes(1);

    readonly Dictionary<(Ranking, int), (TimeSpan Until, Dictionary<int, long> Sums)> known = [];
    readonly Dictionary<(int, int), int[]> leagues = [];

    RankPlan.LeaguePlan Plan => plans.Current.Leagues;

    /// <summary>0 for whoever is too new for one.</summary>
    public int LeagueOf(int person) => ComputerPlayers.LevelOfPerson(person) < Plan.From ? 0 : 1 + Math.Min(Leagues - 1, (int)(ComputerPlayers.SkillOfPerson(person) * Leagues));

    /// <summary>Legends have some, and get more with the years.</summary>
    public int StarsOf(int person)
    {
        var years = (weeks.Now - FirstWeek) / 52.0;
        return LeagueOf(person) < Leagues ? 0 : (int)(Evenings.Lot(person, 0, 0) * 60 + Math.Max(0, years) * Evenings.Lot(person, 0, 1) * 20);
    }

    /// <summary>Who of a league wins most in a week comes first.</summary>
    internal IReadOnlyList<int> In(int league, int week)
    {
        if (leagues.TryGetValue((league, week), out var people))
            return people;
        if (leagues.Count > 4 * Leagues)
            leagues.Clear();
        return leagues[(league, week)] = [.. ComputerPlayers.Everybody.Where(person => LeagueOf(person) == league).OrderBy(person => Evenings.Lot(person, week, -1))];
    }

    /// <summary>What they have gathered in a week, as far as it has gone.</summary>
    internal IReadOnlyDictionary<int, long> SumsOf(Ranking ranking, int week)
    {
        if (known.TryGetValue((ranking, week), out var before) && clock.Elapsed < before.Until)
            return before.Sums;
        if (known.Count > 20)
            known.Clear();
        var part = weeks.PartOf(week);
        var sums = GoalsOf(ranking, week).ToDictionary(static goal => goal.Person, goal => (long)(goal.Most * Evenings.PlayedBy(goal.Person, week, part)));
        known[(ranking, week)] = (clock.Elapsed + looksAgain, sums);
        return sums;
    }

    IEnumerable<(int Person, double Most)> GoalsOf(Ranking ranking, int week) => ranking switch
    {
        Ranking.All => Enumerable.Range(0, Leagues + 1).SelectMany(league => CoinsIn(league, week)),
        Ranking.Throws => Spread(ranking, week, 40, 6_000),
        Ranking.Experience => Spread(ranking, week, 60, 3_500),
        _ => Spread(ranking, week, 3, 250),
    };

    IEnumerable<(int, double)> CoinsIn(int league, int week)
    {
        var first = (Plan.Coins.ElementAtOrDefault(Math.Max(0, league - 1))?.Of(1) ?? 0) * Plan.FirstWins * (LeastLuck + (MostLuck - LeastLuck) * Evenings.Lot(league, week, 0));
        return In(league, week).Select((person, place) => (person, first * Math.Pow(1 - Plan.LessPercent / 100.0, place + (league == 0 ? Plan.Group : 0))));
    }

    static IEnumerable<(int, double)> Spread(Ranking ranking, int week, double least, double most) => ComputerPlayers.Everybody
        .Select(person => (person, least * Math.Pow(most / least, (Evenings.Lot(person, week, -2 - (int)ranking) + ComputerPlayers.SkillOfPerson(person)) / 2)));
}
