namespace Vorna.Engine;

/// <summary>A call that a component asked for, once or again and again, in game time.</summary>
public sealed class ScheduledCall
{
    readonly Action call;
    readonly double? period;
    double due;

    /// <summary>What comes at once comes of the press that asked for it: so windows ask for what they show.</summary>
    long cause;

    internal ScheduledCall(Component owner, string name, Action call, double first, double? period, bool untilHidden)
    {
        Owner = owner;
        Name = name;
        this.call = call;
        this.period = period;
        UntilHidden = untilHidden;
        due = Clock.Time + first;
        cause = first > 0 ? 0 : Surprise.Cause;
    }

    public string Name { get; }

    internal Component Owner { get; }

    internal bool UntilHidden { get; }

    public bool IsOver { get; private set; }

    public void Cancel() => IsOver = true;

    internal bool Does(Action other) => call == other;

    internal void RunIfDue()
    {
        if (IsOver || Clock.Time < due)
            return;

        if (period is { } wait)
            due = Math.Max(due + wait, Clock.Time);
        else
            IsOver = true;

        try
        {
            Surprise.Follow(cause, call);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"{Owner.Describe()}.{Name}");
        }
        cause = 0;
    }
}

/// <summary>All calls that wait. "At once" means the next pass, never inside the asking call.</summary>
static class ScheduledCalls
{
    static readonly AppStatic<List<ScheduledCall>> waiting = new(() => []);

    public static void Add(ScheduledCall call) => waiting.Value.Add(call);

    public static IEnumerable<ScheduledCall> Of(Component owner) => waiting.Value.Where(call => call.Owner == owner && !call.IsOver);

    public static void CancelOf(Component owner)
    {
        foreach (var call in waiting.Value)
        {
            if (call.Owner == owner)
                call.Cancel();
        }
    }

    public static void CancelThoseUntilHidden(Component owner)
    {
        foreach (var call in waiting.Value)
        {
            if (call.UntilHidden && call.Owner == owner)
                call.Cancel();
        }
    }

    public static void Run()
    {
        var calls = waiting.Value;
        var count = calls.Count;
        for (var i = 0; i < count; i++)
            calls[i].RunIfDue();
        calls.RemoveAll(static call => call.IsOver);
    }
}
