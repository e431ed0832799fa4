namespace Vorna.LocalServer;

/// <summary>
/// Whoever is called to a table while his game is closed, or his line is dead and nobody knows it yet, finds the last invitation when he is back, if he is still awaited there.
/// That somebody has called him he reads in their conversation in any case.
/// </summary>
[Service]
public sealed class MissedInvitations(OnlinePlayers online, Accounts accounts, ServerClock clock)
{
    /// <summary>The hall has to be there before anything opens in it.</summary>
    static readonly TimeSpan arrival = TimeSpan.FromSeconds(4), kept = TimeSpan.FromHours(12);

    /// <param name="Line">On which it was sent; null while he is away.</param>
    /// <param name="Heard">What had come on that line until then.</param>
    sealed record Invitation(object Message, Func<bool> Stands, TimeSpan Time, Connection? Line, int Heard)
    {
        public bool HasArrived => Line != null && Line.Heard > Heard;
    }

    readonly Dictionary<int, Invitation> last = [];

    /// <param name="stands">Whether there still is a seat for him.</param>
    public void Send(int guest, object invitation, Func<bool> stands)
    {
        if (accounts.Find(guest) == null)
            return;
        var line = online.Find(guest);
        last[guest] = new(invitation, stands, clock.Elapsed, line, line?.Heard ?? 0);
        line?.Send(invitation);
    }

    [Hears]
    void Show(CameOnline came)
    {
        if (last.Remove(came.Player, out var missed) && !missed.HasArrived && clock.Elapsed - missed.Time < kept)
            clock.After(arrival, () =>
            {
                // Twice he reads none.
                if (missed.Stands() && !online.Send(came.Player, missed.Message))
                    last.TryAdd(came.Player, missed with { Line = null });
            });
    }
}
