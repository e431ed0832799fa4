namespace Vorna.LocalServer;

/// <summary>
/// How the people whom the server plays do in the rankings. In each league they win by the league, from very much to a little, so that there is always
/// somebody just ahead. After a week they move up and down as everybody does.
/// </summary>
[Service]
public sealed class Crowd(RankPlans plans, Weeks weeks, ServerClock clock)
{
    public const int Leagues = 6;

    /// <summary>They began as they play; since then each week has moved some.</summary>
    static readonly int FirstWeek = GameDay.On(2026, 1, 5).DayNumber / 7;

    const double LeastLuck = 0.7, MostLuck = 1.4;

    /// <summary>How much it counts in a week that somebody plays well, beside his luck: nobody rises far above himself.</summary>
    const double WorthOfSkill = 4;

    const int MostStarsAtFirst = 30;

    /// <summary>What is won and thrown at tables comes in tens.</summary>
    const int Tens = 10;

    /// <summary>Nobody learns more in a week than this part of all that he has learned, nor plays more than fits to it.</summary>
    const double PartOfExperience = 0.25, PointsOfExperience = 1 / 75.0;

    static readonly TimeSpan looksAgain = TimeSpan.FromMinutes(1);

    readonly Dictionary<(Ranking, int), (TimeSpan Until, Dictionary<int, long> Sums)> known = [];
    readonly Dictionary<int, Tables> tables = [];

    /// <summary>How one of them stands when a week begins.</summary>
    sealed record Member(int Person, int League, int Stars);

    /// <param name="Leagues">Who wins most in the week comes first.</param>
    sealed record Tables(ILookup<int, Member> Leagues, Dictionary<int, Member> People);

    RankPlan.LeaguePlan Plan => plans.Current.Leagues;

    /// <summary>0 for whoever is too new for one.</summary>
    public int LeagueOf(int person) => In(weeks.Now).People[person].League;

    /// <summary>Only legends show them.</summary>
    public int StarsOf(int person) => In(weeks.Now).People[person] is { League: Leagues } legend ? legend.Stars : 0;

    /// <summary>Who of a league wins most in a week comes first.</summary>
    internal IEnumerable<int> In(int league, int week) => In(week).Leagues[league].Select(static member => member.Person);

    Tables In(int week)
    {
        if (tables.TryGetValue(week, out var known))
            return known;
        if (tables.Count > 4)
            tables.Clear();
        var members = ComputerPlayers.Everybody.Select(Begin);
        for (var past = FirstWeek; past < week; past++)
            members = [.. Standings(members, past).SelectMany(league => league.Select((member, index) => Move(member, index + 1)))];
        return tables[week] = new(Standings(members, week).SelectMany(static league => league).ToLookup(static member => member.League), members.ToDictionary(static member => member.Person));
    }

    Member Begin(int person)
    {
        var league = ComputerPlayers.LevelOfPerson(person) < Plan.From ? 0 : 1 + Math.Min(Leagues - 1, (int)(ComputerPlayers.SkillOfPerson(person) * Leagues));
        return new(person, league, league < Leagues ? 0 : (int)(Evenings.Lot(person, 0, 0) * MostStarsAtFirst));
    }

    static IEnumerable<IEnumerable<Member>> Standings(IEnumerable<Member> members, int week) => members.GroupBy(static member => member.League)
        .Select(league => league.OrderByDescending(member => WorthOfSkill * ComputerPlayers.SkillOfPerson(member.Person) + Evenings.Lot(member.Person, week, -1)));

    /// <summary>What a week has brought him. Those behind the group that people see stay where they are.</summary>
    Member Move(Member member, int place) => member.League == 0 ? member : member with
    {
        League = place <= Plan.Up ? Math.Min(Leagues, member.League + 1) : place > Plan.Group - Plan.Down && place <= Plan.Group ? Math.Max(1, member.League - 1) : member.League,
        Stars = member.Stars + (member.League == Leagues ? Plan.Stars.Of(place) : 0),
    };

    /// <summary>What they have gathered in a week, as far as it has gone.</summary>
    internal IReadOnlyDictionary<int, long> SumsOf(Ranking ranking, int week)
    {
        if (known.TryGetValue((ranking, week), out var before) && clock.Elapsed < before.Until)
            return before.Sums;
        if (known.Count > 20)
            known.Clear();
        var part = weeks.PartOf(week);
        var unit = ranking is Ranking.All or Ranking.Throws ? Tens : 1;
        var sums = GoalsOf(ranking, week).ToDictionary(static goal => goal.Person, goal => (long)(goal.Most * Evenings.PlayedBy(goal.Person, week, part)) / unit * unit);
        known[(ranking, week)] = (clock.Elapsed + looksAgain, sums);
        return sums;
    }

    IEnumerable<(int Person, double Most)> GoalsOf(Ranking ranking, int week) => ranking switch
    {
        Ranking.All => Enumerable.Range(0, Leagues + 1).SelectMany(league => CoinsIn(league, week)),
        Ranking.Throws => Spread(ranking, week, 40, 6_000),
        Ranking.Experience => Spread(ranking, week, 60, 3_500, PartOfExperience),
        _ => Spread(ranking, week, 3, 250, PointsOfExperience),
    };

    /// <summary>Whoever is too new for a league has only what he wins here.</summary>
    IEnumerable<(int, double)> CoinsIn(int league, int week)
    {
        var first = (Plan.Coins.ElementAtOrDefault(league - 1)?.Of(1) ?? 0) * Plan.FirstWins * (LeastLuck + (MostLuck - LeastLuck) * Evenings.Lot(league, week, 0));
        return In(league, week).Select((person, place) => (person, first * Math.Pow(1 - Plan.LessPercent / 100.0, place)));
    }

    /// <param name="part">No more than this part of the experience that somebody has.</param>
    static IEnumerable<(int, double)> Spread(Ranking ranking, int week, double least, double most, double part = int.MaxValue) => ComputerPlayers.Everybody.Select(person => (person, Math.Min(
        part * Levels.ExperienceFor(ComputerPlayers.LevelOfPerson(person)),
        least * Math.Pow(most / least, (Evenings.Lot(person, week, -2 - (int)ranking) + ComputerPlayers.SkillOfPerson(person)) / 2))));
}
