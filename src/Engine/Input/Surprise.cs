namespace Vorna.Engine;

/// <summary>
/// Whoever taps quickly means what was there. What has come by itself takes no press before he can have seen it. What comes of his last press, also once a
/// server has answered, is expected, and takes the next one at once.
/// </summary>
public static class Surprise
{
    /// <summary>Seconds in which somebody sees that something has come, and holds his finger back.</summary>
    public const double Noticing = 0.6;

    /// <summary>Seconds in which a tap is still on its way. Where lines move on all the time he has to come between two of them.</summary>
    public const double Reflex = 0.3;

    /// <summary>Between the frames nothing happens but what he does.</summary>
    const long LastPress = -1;

    static readonly AppStatic<State> state = new(static () => new State());

    /// <summary>The press of which comes what happens now, 0 for none. Whoever asks a server keeps it for <see cref="Follow"/>.</summary>
    public static long Cause => state.Value is var current && current.Followed == LastPress ? current.Presses : current.Followed;

    /// <summary>How often he has pressed something: the number of his last press.</summary>
    public static long Presses => state.Value.Presses;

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

    /// <summary>It has just come, and lies where something else was.</summary>
    /// <param name="isOther">It stands in the place of what he has just tapped, and does something else: his next tap can still be meant for that.</param>
    /// <param name="time">Seconds for which it takes no press.</param>
    public static void Note(Node node, bool isOther = false, double time = Noticing)
    {
        var current = state.Value;
        current.Fresh.RemoveAll(old => old.Until <= Clock.UnscaledTime || old.Node == node);
        if (isOther || Cause != current.Presses)
            current.Fresh.Add((node, Clock.UnscaledTime + time));
    }

    /// <summary>A press there was meant for something else.</summary>
    public static bool IsAt(Node? node)
    {
        var fresh = state.Value.Fresh;
        for (; node != null && fresh.Count > 0; node = node.Parent)
        {
            if (fresh.Exists(one => one.Node == node && one.Until > Clock.UnscaledTime))
                return true;
        }
        return false;
    }

    /// <summary>The next press is meant for what is there now.</summary>
    internal static void Forget() => state.Value.Fresh.Clear();

    /// <summary>A finger or a key goes down: what still comes of the last one is no longer expected.</summary>
    internal static void NotePress() => state.Value.Presses++;

    sealed class State
    {
        public readonly List<(Node Node, double Until)> Fresh = [];

        public long Presses = 1, Followed = LastPress;
    }
}
