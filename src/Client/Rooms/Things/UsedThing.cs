namespace ChatRoom;

/// <summary>Which of his vehicles, badges or waves the player uses. A list that was asked for before his last choice doesn't know it yet.</summary>
public sealed class UsedThing
{
    int choices;
    long chosen;

    public long Choose(long id)
    {
        choices++;
        return chosen = id;
    }

    /// <summary>For a list that is asked for now: what is used when it tells a number.</summary>
    public Func<long, long> Ask()
    {
        var before = choices;
        return told => choices == before ? told : chosen;
    }
}
