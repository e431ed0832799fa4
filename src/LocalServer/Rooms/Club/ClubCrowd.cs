namespace Vorna.LocalServer;

/// <summary>
/// The members of the house's own clubs, whom the server plays. What they do hangs on the club and the time alone, so that everybody who asks hears the same.
/// </summary>
[Service]
sealed class ClubCrowd(ComputerPlayers computers, ClubPlans plans, Weeks weeks, ServerClock clock)
{
    const int People = 26, LeastOfWeek = 120, MostOfWeek = 1400, LeastEver = 100, MostEver = 8_000;

    /// <summary>In so many days they earn once more what they brought with them.</summary>
    const double Doubling = 182;

    static readonly int firstDay = GameDay.On(2026, 1, 5).DayNumber;

    readonly Dictionary<long, int[]> members = [];

    static double Lot(Room room, int person, int what) => Evenings.Lot(person, (int)room.Id, what);

    public IReadOnlyList<int> MembersOf(Room room)
    {
        if (computers.Find(room.Owner) == null)
            return [];
        if (!members.TryGetValue(room.Id, out var people))
            members[room.Id] = people = [.. ComputerPlayers.Everybody.Where(person => person != room.Owner).OrderBy(person => Lot(room, person, 0)).Take(People)];
        return people;
    }

    static double Spread(double least, double most, double lot) => least * Math.Pow(most / least, lot);

    public long PointsOf(Room room, int person, int week) =>
        (long)(Spread(LeastOfWeek, MostOfWeek, (Lot(room, person, 1) + Lot(room, person, 100 + week)) / 2) * Evenings.PlayedBy(person, week, weeks.PartOf(week)));

    public long PointsOf(Room room, int week) => MembersOf(room).Sum(person => PointsOf(room, person, week));

    /// <summary>How many of them have done more than that.</summary>
    public int CountBefore(Room room, int week, long points) => MembersOf(room).Count(person => PointsOf(room, person, week) > points);

    /// <summary>Null for whoever is none of them.</summary>
    public int? LevelOf(Room room, int person) =>
        MembersOf(room) is { Count: > 0 } all && (person == room.Owner || all.Contains(person)) ? ClubBook.LevelFor((long)(Spread(LeastEver, MostEver, Lot(room, person, 1)) * (1 + Math.Max(0, clock.Today.DayNumber - firstDay) / Doubling))) : null;

    /// <summary>How much of a task of all they have done, which grows over the day.</summary>
    public long DoneIn(Room room, ClubPlan.RoomTask task, GameDay day)
    {
        if (computers.Find(room.Owner) == null || task.Stages.Count == 0 || plans.Current.Evening is not [var least, var most])
            return 0;
        var part = Math.Clamp((clock.Now - day.Start) / TimeSpan.FromDays(1), 0, 1);
        return (long)(task.Stages[0] * part * (least + (most - least) * Evenings.Lot(task.Type, (int)room.Id, day.DayNumber)));
    }
}
