namespace Vorna.LocalServer;

/// <summary>Games that take turns, each for its days. Whoever knows the way finds all of them open.</summary>
[Service]
sealed class GamesOfDays(HallPlans plans, ServerOptions options, ServerClock clock)
{
    /// <param name="Begin">Of one that is closed the next time.</param>
    /// <param name="End">The first day on which it is closed again.</param>
    public sealed record Period(int Game, GameDay Begin, GameDay End);

    public List<Period> Periods
    {
        get
        {
            var games = plans.Current.Games.Where(static game => game.Value > 0).OrderByDescending(static game => game.Key).ToArray();
            var (around, passed) = (games.Sum(static game => game.Value), 0);
            return [.. games.Select(game =>
            {
                var begin = options.KnowsTheWay ? clock.Today : clock.Today.AddDays(passed - clock.Today.DayNumber % around);
                passed += game.Value;
                if (begin.AddDays(game.Value) <= clock.Today)
                    begin = begin.AddDays(around);
                return new Period(game.Key, begin, begin.AddDays(game.Value));
            })];
        }
    }

    public bool IsOpen(int game) => Periods.Exists(period => period.Game == game && period.Begin <= clock.Today);
}
