namespace Vorna.LocalServer;

/// <summary>A week of a ranking that is on only now and then, while it runs and as long as its result is shown.</summary>
/// <param name="Number">Which time it is.</param>
sealed record RankSeason(int Number, int Week, DateTimeOffset End, DateTimeOffset ShownUntil)
{
    /// <summary>Null when there is nothing to see.</summary>
    public static RankSeason? At(int week, DateTimeOffset now, Season season, int shown) =>
        Of(week, season, shown) ?? (Of(week - 1, season, shown) is { } before && before.ShownUntil > now ? before : null);

    /// <summary>The one that runs through a week.</summary>
    public static RankSeason? Of(int week, Season season, int shown) =>
        season.At(Weeks.FirstDayOf(week)) is var (number, _) ? new(number, week, Weeks.StartOf(week + 1), Weeks.StartOf(week + 1).AddDays(shown)) : null;
}
