namespace Vorna.LocalServer;

/// <summary>Whoever is called to a table while his game is closed finds the last invitation at his next start. That its table has gone meanwhile he is told when he follows it.</summary>
[Service]
public sealed class MissedInvitations(OnlinePlayers online, Accounts accounts, ServerClock clock)
{
    /// <summary>The hall has to be there before anything opens in it.</summary>
    static readonly TimeSpan arrival = TimeSpan.FromSeconds(4), kept = TimeSpan.FromHours(12);

    readonly Dictionary<int, (object Message, TimeSpan Time)> waiting = [];

    public void Send(int guest, object invitation)
    {
        if (!online.Send(guest, invitation) && accounts.Find(guest) != null)
            waiting[guest] = (invitation, clock.Elapsed);
    }

    [Hears]
    void Show(CameOnline came)
    {
        if (waiting.Remove(came.Player, out var missed) && clock.Elapsed - missed.Time < kept)
            clock.After(arrival, () => Send(came.Player, missed.Message));
    }
}
