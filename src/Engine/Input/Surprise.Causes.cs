namespace Vorna.Engine;

// Of which press comes what happens now? Whoever asks a server, or waits for something to end, takes the answer along.
public static partial class Surprise
{
    /// <summary>Between the frames nothing happens but what he does.</summary>
    const long LastPress = -1;

    /// <summary>The press of which comes what happens now, 0 for none. Whoever asks a server keeps it for <see cref="Follow"/>.</summary>
    public static long Cause => state.Value is var current && current.Followed == LastPress ? current.Presses : current.Followed;

    /// <summary>How often he has pressed something: the number of his last press.</summary>
    public static long Presses => state.Value.Presses;

    /// <summary>It happens under his finger, and not when an answer comes.</summary>
    static bool IsOwnHand => state.Value.Followed == LastPress || Pointer.HasClicked;

    /// <summary>Does what he has just pressed something for.</summary>
    public static void Answer(Action act) => Follow(LastPress, act);

    /// <summary>What is done once something else has ended comes of the same press.</summary>
    public static Action? Following(Action? later)
    {
        var cause = Cause;
        return later == null ? null : () => Follow(cause, later);
    }

    /// <summary>Does what comes of an earlier press, or of none.</summary>
    public static void Follow(long cause, Action act)
    {
        var current = state.Value;
        var before = current.Followed;
        current.Followed = cause;
        try
        {
            act();
        }
        finally
        {
            current.Followed = before;
        }
    }

    /// <summary>A finger or a key goes down: what still comes of the last one is no longer expected.</summary>
    internal static void NotePress() => state.Value.Presses++;
}
