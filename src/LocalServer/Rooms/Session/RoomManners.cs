namespace Vorna.LocalServer;

/// <summary>How much somebody may do in chat rooms at once. It is the same person in whichever room he is, however often he comes and goes.</summary>
sealed class RoomManners
{
    const int Remembered = 30;

    /// <summary>Each thing that he does is told to the whole room.</summary>
    public Allowance Commands { get; } = new(atOnce: 60, perSecond: 20);

    public Allowance Lines { get; } = new(atOnce: 6, perSecond: 1);

    /// <summary>What opens a window on the screens of others.</summary>
    public Allowance Calls { get; } = new(atOnce: 10, perSecond: 0.2);

    /// <summary>Each is kept, with a picture or the lines around.</summary>
    public Allowance Reports { get; } = new(atOnce: 20, perSecond: 0.02);

    public Allowance Arrivals { get; } = new(atOnce: 12, perSecond: 0.5);

    /// <summary>The last lines that the others have heard.</summary>
    public Queue<long> Said { get; } = [];

    /// <summary>False for what he says once more since his line had broken before the answer.</summary>
    public bool IsNew(long lineId)
    {
        if (lineId == 0)
            return true;
        if (Said.Contains(lineId))
            return false;
        Said.Enqueue(lineId);
        if (Said.Count > Remembered)
            Said.Dequeue();
        return true;
    }
}
