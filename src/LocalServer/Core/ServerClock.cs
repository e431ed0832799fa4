using System.Diagnostics;

namespace Vorna.LocalServer;

/// <summary>
/// The server's one clock. Whoever wants to know the time or the day asks it, and what is to happen later is planned with it.
/// Everybody may read it; plans belong to the thread of play.
/// </summary>
/// <param name="speed">How much faster than in life it goes; with 0 it stands until it is moved.</param>
/// <param name="start">What time it is at first; the machine's time, unless a test says otherwise.</param>
public sealed class ServerClock(double speed = 1, DateTimeOffset? start = null)
{
    readonly DateTimeOffset machineStart = TimeProvider.System.GetUtcNow();
    readonly long begin = Stopwatch.GetTimestamp();
    readonly PriorityQueue<Action, (long Due, long Number)> plans = new();
    long planned;
    long moved;
    long next = long.MaxValue;

    /// <summary>UTC. It follows the machine's clock, also over a night in which the machine slept.</summary>
    public DateTimeOffset Now => (start ?? machineStart) + (TimeProvider.System.GetUtcNow() - machineStart) * speed + Moved;

    public long Milliseconds => Now.ToUnixTimeMilliseconds();

    public long Seconds => Now.ToUnixTimeSeconds();

    /// <summary>The day of the game. What is counted by day, week or month hangs on it.</summary>
    public GameDay Today => GameDay.Of(Now);

    /// <summary>
    /// What happens belongs to a day that has begun. Whoever names a later one reckons days in a way of his own, which tests find out: theirs begin
    /// between midnight and the game's next day.
    /// </summary>
    [StackTraceHidden]
    public void ExpectBegun(GameDay day)
    {
        if (day > Today)
            Wiring.FaultOfCaller($"{day} has not begun, it is still {Today}: a day begins at five UTC, ask ServerClock.Today");
    }

    /// <summary>The same for a key that names a day, such as "week card 2026-12-24".</summary>
    [StackTraceHidden]
    public void ExpectBegun(string key)
    {
        foreach (var word in key.Split(' '))
            if (GameDay.Parse(word) is { } day)
                ExpectBegun(day);
    }

    /// <summary>Since the server started; it never jumps back.</summary>
    public TimeSpan Elapsed => Stopwatch.GetElapsedTime(begin) * speed + Moved;

    /// <summary>How long nothing is planned; null when nothing is planned at all.</summary>
    public TimeSpan? UntilNext => NextDue == long.MaxValue ? null : new TimeSpan(Math.Max(0, NextDue - Elapsed.Ticks));

    TimeSpan Moved => new(Interlocked.Read(ref moved));

    long NextDue => Interlocked.Read(ref next);

    /// <summary>Does something later, on the thread of play.</summary>
    public void After(TimeSpan delay, Action act) => At(Elapsed + delay, act);

    /// <param name="due">A moment of <see cref="Elapsed"/>.</param>
    public void At(TimeSpan due, Action act)
    {
        plans.Enqueue(act, (due.Ticks, planned++));
        KnowNext();
    }

    /// <summary>Lets a method wait: <c>await clock.Delay(…)</c>. The play goes on meanwhile.</summary>
    public Task Delay(TimeSpan delay)
    {
        var over = new TaskCompletionSource();
        After(delay, () => PlayThread.GoOn(over.SetResult));
        return over.Task;
    }

    /// <summary>Moves the time on. What falls due on the way happens at its moment.</summary>
    public void Advance(TimeSpan span) => Advance(span, static act => act());

    internal void Advance(TimeSpan span, Action<Action> act)
    {
        var end = Elapsed + span;
        while (NextDue <= end.Ticks)
        {
            MoveTo(new TimeSpan(NextDue));
            act(TakeDue()!);
        }
        MoveTo(end);
    }

    /// <summary>Moves a clock that stands, from any thread, unless something is due until then.</summary>
    internal bool TryAdvance(TimeSpan span)
    {
        if (speed != 0 || (Elapsed + span).Ticks >= NextDue)
            return false;
        Interlocked.Add(ref moved, span.Ticks);
        return true;
    }

    internal Action? TakeDue()
    {
        if (NextDue > Elapsed.Ticks)
            return null;
        var act = plans.Dequeue();
        KnowNext();
        return act;
    }

    /// <summary>The real time until <see cref="UntilNext"/>; null when only a plan or a move of the clock can bring something.</summary>
    internal TimeSpan? RealTimeUntilNext => UntilNext is not { } span ? null : span == TimeSpan.Zero ? span : speed == 0 ? null : span / speed;

    /// <summary>How long somebody's line may take for something: without end while the clock stands.</summary>
    internal TimeSpan InLife(TimeSpan span) => speed == 0 ? Timeout.InfiniteTimeSpan : span;

    void MoveTo(TimeSpan moment) => Interlocked.Add(ref moved, Math.Max(0, (moment - Elapsed).Ticks));

    void KnowNext() => Interlocked.Exchange(ref next, plans.TryPeek(out _, out var first) ? first.Due : long.MaxValue);
}
