namespace Vorna.LocalServer;

/// <summary>
/// Whoever is called to a table while his game is closed, or his line is dead and nobody knows it yet, finds the last invitation when he is back. That its table has gone
/// meanwhile he is told when he follows it.
/// </summary>
[Service]
public sealed class MissedInvitations(OnlinePlayers online, Accounts accounts, ServerClock clock)
{
    /// <summary>The hall has to be there before anything opens in it.</summary>
    static readonly TimeSpan arrival = TimeSpan.FromSeconds(4), kept = TimeSpan.FromHours(12);

    /// <param name="Line">On which it was sent; null while he is away.</param>
    /// <param name="Heard">What had come on that line until then.</param>
    sealed record Invitation(object Message, TimeSpan Time, Connection? Line, int Heard)
    {
        public bool HasArrived => Line != null && Line.Heard > Heard;
    }

    readonly Dictionary<int, Invitation> last = [];

    public void Send(int guest, object invitation)
    {
        if (accounts.Find(guest) == null)
            return;
        var line = online.Find(guest);
        last[guest] = new(invitation, clock.Elapsed, line, line?.Heard ?? 0);
        line?.Send(invitation);
    }

    [Hears]
    void Show(CameOnline came)
    {
        if (last.Remove(came.Player, out var missed) && !missed.HasArrived && clock.Elapsed - missed.Time < kept)
            clock.After(arrival, () =>
            {
                // Twice he reads none.
                if (!online.Send(came.Player, missed.Message))
                    last.TryAdd(came.Player, missed with { Line = null });
            });
    }
}
