namespace Vorna.LocalServer;

/// <summary>
/// Writes down what a game brings its players, all of it or nothing. The game itself lies in memory and has gone on: while the disk is full the booking waits until there is
/// room, and in a question that may still fail until that one is answered.
/// </summary>
[Service]
public sealed class LateBookings(Database database, ServerClock clock)
{
    /// <param name="keep">Is done when it has to wait, for what the next server has to know of too.</param>
    public void Book(Action booking, Action? keep = null)
    {
        if (database.IsInTransaction)
        {
            clock.After(TimeSpan.Zero, () => Book(booking, keep));
            return;
        }
        try
        {
            database.Transaction(booking);
        }
        catch (DiskFullException)
        {
            keep?.Invoke();
            clock.After(Pots.UntilThereIsRoom, () => Book(booking));
        }
    }
}
