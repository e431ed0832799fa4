using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Slots;

/// <summary>
/// The server's own players like to spin, too, each with a purse of his own and stakes that suit him: careful ones small, careless ones high. What the others hear
/// of them has really been won.
/// </summary>
[Service]
sealed class SlotCompany(SlotPlan plan, SlotBookings bookings, SlotAnswers answers, SlotNews news, ComputerPlayers computers, PlayerCards cards, Purse purse, Database database, ServerClock clock)
{
    /// <summary>Seconds between two of them.</summary>
    const int Shortest = 2, Longest = 7;

    /// <summary>Spins that they have had before somebody comes.</summary>
    const int Before = 60;

    /// <summary>So many spins a day are in their purse.</summary>
    const int Allowance = 200;

    static readonly TimeSpan lull = TimeSpan.FromMinutes(5);

    bool isPlaying;
    TimeSpan? last;

    /// <summary>Somebody has come. They go on as long as he is there.</summary>
    public void Begin()
    {
        if (isPlaying)
            return;
        isPlaying = true;
        PlanNext();
        if (last == null || clock.Elapsed - last > lull)
            database.Transaction(() =>
            {
                for (var spin = 0; spin < Before; spin++)
                    Spin();
            });
    }

    void PlanNext() => clock.After(TimeSpan.FromSeconds(Random.Shared.Next(Shortest, Longest + 1)), () =>
    {
        isPlaying = news.IsAnybodyThere;
        if (!isPlaying)
            return;
        // Planned first: a spin that fails costs only itself.
        PlanNext();
        database.Transaction(Spin);
    });

    void Spin()
    {
        last = clock.Elapsed;
        if (computers.All().Where(player => cards.IsFree(player.Id)).ToArray() is not { Length: > 0 } free)
            return;
        var player = Random.Shared.GetItems(free, 1)[0];
        var stake = StakeOf(player);
        if (purse.BalanceOf(player.Id).Coins < stake)
            bookings.Lend(player.Id, stake * Allowance);
        if (bookings.Spin(player.Id, stake) is { } paid)
            answers.Announce(paid);
    }

    int StakeOf(TablePlayer player) => plan.Odds.Stakes[(int)((1 - player.Skill) * (plan.Odds.Stakes.Count - 1))];
}
