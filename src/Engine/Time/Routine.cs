using System.Collections;

namespace Vorna.Engine;

/// <summary>What a routine can wait for. A wait holds only its length, so that many routines can share one.</summary>
public abstract record Wait
{
    /// <summary>Until the next frame; the same as <c>yield return null</c>.</summary>
    public static readonly Wait Frame = new ForFrame();
    public static readonly Wait EndOfFrame = new ForEndOfFrame();
    public static readonly Wait FixedStep = new ForFixedStep();

    public static Wait Seconds(float seconds) => new ForSeconds(seconds);

    public static Wait RealSeconds(float seconds) => new ForRealSeconds(seconds);

    public static Wait Until(Func<bool> condition) => new ForCondition(condition);

    public static Wait While(Func<bool> condition) => new ForCondition(() => !condition());

    internal sealed record ForFrame : Wait;
    internal sealed record ForEndOfFrame : Wait;
    internal sealed record ForFixedStep : Wait;
    internal sealed record ForSeconds(float Length) : Wait;
    internal sealed record ForRealSeconds(float Length) : Wait;
    internal sealed record ForCondition(Func<bool> Condition) : Wait;
}

/// <summary>Steps that a component runs over many frames. Deactivating or destroying its node ends them.</summary>
public sealed class Routine
{
    static readonly AppStatic<List<Routine>> running = new(() => []);

    readonly Stack<IEnumerator> steps = new();
    object? wait;
    double until;
    long frame;

    internal Routine(Component owner, IEnumerator first)
    {
        Owner = owner;
        Source = first;
        steps.Push(first);
        running.Value.Add(this);
        Advance();
    }

    internal Component Owner { get; }

    internal IEnumerator Source { get; }

    public bool IsOver { get; private set; }

    public void Stop() => IsOver = true;

    internal static void StopOf(Component owner, IEnumerator? source = null)
    {
        foreach (var routine in running.Value)
        {
            if (routine.Owner == owner && (source == null || routine.Source == source))
                routine.Stop();
        }
    }

    internal enum Moment
    {
        Frame,
        FixedStep,
        EndOfFrame,
    }

    internal static void RunAll(Moment moment)
    {
        var routines = running.Value;
        var count = routines.Count;
        for (var i = 0; i < count; i++)
        {
            if (!routines[i].IsOver && routines[i].IsDue(moment))
                routines[i].Advance();
        }
        routines.RemoveAll(static routine => routine.IsOver);
    }

    bool IsDue(Moment moment) => wait switch
    {
        Wait.ForEndOfFrame => moment == Moment.EndOfFrame,
        Wait.ForFixedStep => moment == Moment.FixedStep,
        _ when moment != Moment.Frame => false,
        Wait.ForSeconds => Clock.Time >= until,
        Wait.ForRealSeconds => Clock.RealTime >= until,
        Wait.ForCondition condition => Holds(condition),
        Routine other => other.IsOver,
        Task task => task.IsCompleted,
        // Also when the wait began earlier in this frame.
        _ => Clock.Frame > frame,
    };

    bool Holds(Wait.ForCondition wait)
    {
        try
        {
            return wait.Condition();
        }
        catch (Exception x)
        {
            Fail(x);
            return false;
        }
    }

    void Advance()
    {
        try
        {
            while (!IsOver && steps.TryPeek(out var step))
            {
                if (!step.MoveNext())
                {
                    steps.Pop();
                    continue;
                }
                if (step.Current is IEnumerator inner)
                {
                    steps.Push(inner);
                    continue;
                }
                Begin(step.Current);
                return;
            }
            IsOver = true;
        }
        catch (Exception x)
        {
            Fail(x);
        }
    }

    void Begin(object? next)
    {
        wait = next;
        frame = Clock.Frame;
        until = next switch
        {
            Wait.ForSeconds seconds => Clock.Time + seconds.Length,
            Wait.ForRealSeconds seconds => Clock.RealTime + seconds.Length,
            _ => 0,
        };
    }

    void Fail(Exception x)
    {
        IsOver = true;
        Log.Exception(x, $"{Owner.Describe()}: routine {Source.GetType().Name}");
    }
}
