using GameHallV2;

namespace Vorna.LocalServer.Medals;

/// <summary>Whoever has come on every day since his first one is told so, for a week.</summary>
sealed class FirstWeek(Deeds deeds, Accounts accounts, OnlinePlayers online, ServerClock clock)
{
    const int DaysOfWeek = 7;

    static readonly TimeSpan afterArrival = TimeSpan.FromSeconds(1);

    [Hears]
    void Tell(DidDeed did)
    {
        if (did.Deed != Deed.Days || accounts.Find(did.Player) is not { } player)
            return;
        var day = clock.Today - GameDay.Of(player.Registered) + 1;
        if (day is > 1 and <= DaysOfWeek && deeds.CountOf(did.Player, Deed.Days) == day)
            clock.After(afterArrival, () => online.Send(did.Player, new ContinuousLoginDaysResponse { continuousLoginDays = day, isNoviceIn7Day = true }));
    }
}
