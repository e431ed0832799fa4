namespace Vorna.LocalServer;

/// <summary>How much somebody may do in chat rooms at once. It is the same person in whichever room he is, however often he comes and goes.</summary>
sealed class RoomManners
{
    /// <summary>Each thing that he does is told to the whole room.</summary>
    public Allowance Commands { get; } = new(atOnce: 60, perSecond: 20);

    public Allowance Lines { get; } = new(atOnce: 6, perSecond: 1);

    /// <summary>What opens a window on the screens of others.</summary>
    public Allowance Calls { get; } = new(atOnce: 10, perSecond: 0.2);

    /// <summary>Each is kept, with a picture or the lines around.</summary>
    public Allowance Reports { get; } = new(atOnce: 20, perSecond: 0.02);

    public Allowance Arrivals { get; } = new(atOnce: 12, perSecond: 0.5);

    public long LastLine { get; private set; }

    /// <summary>False for what he says once more since his line had broken before the answer: the others have heard it.</summary>
    public bool IsNew(long lineId)
    {
        var isNew = lineId == 0 || lineId != LastLine;
        LastLine = lineId;
        return isNew;
    }
}
