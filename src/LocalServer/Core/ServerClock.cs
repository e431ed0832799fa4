using System.Diagnostics;

namespace Vorna.LocalServer;

/// <summary>
/// The machine has slept, or its clock was set: the calendar has gone on by so much without the play, or back. What runs now goes on as if nothing had been;
/// what tells its players dates moves them, and tells them anew.
/// </summary>
sealed record CalendarLeapt(TimeSpan By);

/// <summary>
/// The server's one clock. Whoever wants to know the time or the day asks it, and what is to happen later is planned with it.
/// Everybody may read it; plans belong to the thread of play.
/// </summary>
/// <param name="speed">How much faster than in life it goes; with 0 it stands until it is moved.</param>
/// <param name="start">What time it is at first; the machine's time, unless a test says otherwise.</param>
public sealed class ServerClock(double speed = 1, DateTimeOffset? start = null)
{
    /// <summary>So often it is looked whether the machine has slept, and so long it has to.</summary>
    static readonly TimeSpan Glance = TimeSpan.FromSeconds(1), Nap = TimeSpan.FromSeconds(5);

    /// <summary>A tap takes less to come here, also from whoever's clock is a little behind.</summary>
    static readonly TimeSpan tapTravels = TimeSpan.FromSeconds(2);

    readonly record struct Plan(Action Act, DateTimeOffset? Date = null);

    readonly DateTimeOffset machineStart = TimeProvider.System.GetUtcNow();
    readonly TimeSpan begin = AwakeTime.Now;
    readonly PriorityQueue<Plan, (long Due, long Number)> plans = new();
    DateTimeOffset? followed;
    long woken = long.MinValue;
    long planned;
    long moved;
    long slept;
    long next = long.MaxValue;

    /// <summary>Nobody has played before.</summary>
    public static readonly DateTimeOffset FirstDay = GameDay.On(2026, 1, 1).Start;

    /// <summary>The machine has lost its sense of time, and will soon hear the right one.</summary>
    public bool IsYearsBehind => Now < FirstDay;

    /// <summary>It was years behind until this leap.</summary>
    public bool HasFoundTime(TimeSpan leap) => !IsYearsBehind && Now - leap < FirstDay;

    /// <summary>UTC. It follows the machine's clock, also over a night in which the machine slept.</summary>
    public DateTimeOffset Now => Calendar + Moved;

    public long Milliseconds => Now.ToUnixTimeMilliseconds();

    public long Seconds => Now.ToUnixTimeSeconds();

    /// <summary>The day of the game. What is counted by day, week or month hangs on it.</summary>
    public GameDay Today => GameDay.Of(Now);

    /// <summary>The day on which somebody may have tapped whose wish comes now. What cost less then does so for him.</summary>
    public GameDay DayOfTap => GameDay.Of(Now - tapTravels);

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

    /// <summary>Since the server started, without the time in which the machine slept; it never jumps back. Games and everything that waits for somebody go by it.</summary>
    public TimeSpan Elapsed => Run + Moved;

    // Both without what they are moved by hand, which any thread can do.
    DateTimeOffset Calendar => (start ?? machineStart) + (TimeProvider.System.GetUtcNow() - machineStart) * speed + new TimeSpan(Interlocked.Read(ref slept));

    TimeSpan Run => (AwakeTime.Now - begin) * speed;

    /// <summary>How long nothing is planned; null when nothing is planned at all.</summary>
    public TimeSpan? UntilNext => NextDue == long.MaxValue ? null : new TimeSpan(Math.Max(0, NextDue - Elapsed.Ticks));

    TimeSpan Moved => new(Interlocked.Read(ref moved));

    long NextDue => Interlocked.Read(ref next);

    /// <summary>Hears of a leap of the calendar before anything else happens.</summary>
    internal Action<TimeSpan> Leapt { get; set; } = static _ => { };

    /// <summary>Does something later, on the thread of play.</summary>
    public void After(TimeSpan delay, Action act) => At(Elapsed + delay, act);

    /// <param name="due">A moment of <see cref="Elapsed"/>.</param>
    public void At(TimeSpan due, Action act) => Add(due, new(act));

    /// <summary>
    /// Does something at a date. What was due while the machine slept comes when it wakes, in its order and before anything else. A calendar that is set back
    /// by more than some seconds delays nothing: what comes before its date then has to look at the clock, and to plan anew.
    /// </summary>
    public void At(DateTimeOffset date, Action act)
    {
        FollowCalendar();
        Add(Elapsed + TimeSpan.FromTicks(Math.Max(0, (date - Now).Ticks)), new(act, date));
    }

    void Add(TimeSpan due, Plan plan)
    {
        plans.Enqueue(plan, (due.Ticks, planned++));
        KnowNext();
    }

    void FollowCalendar()
    {
        var ahead = Calendar - Run;
        var leap = ahead - (followed ??= ahead);
        if (leap.Duration() <= Nap * speed)
            return;
        followed = ahead;
        woken = Elapsed.Ticks;
        if (leap > TimeSpan.Zero)
        {
            var all = plans.UnorderedItems.ToArray();
            plans.Clear();
            foreach (var (plan, (due, number)) in all)
                plans.Enqueue(plan, (plan.Date != null ? due - leap.Ticks : due, number));
        }
        Add(TimeSpan.MinValue / 2, new(() => Leapt(leap)));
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
            if (TakeDue() is { } due)
                act(due);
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
        while (NextDue <= Elapsed.Ticks)
        {
            var plan = plans.Dequeue();
            KnowNext();
            // The calendar is put right by a moment now and then, and some machines count the time in coarser steps.
            if (plan.Date - Now is not { } early || early <= TimeSpan.Zero || early > Nap * speed)
                return plan.Act;
            Add(Elapsed + early, plan);
        }
        return null;
    }

    /// <summary>What should have happened while the machine slept.</summary>
    internal Action? TakeMissed()
    {
        FollowCalendar();
        return NextDue <= woken ? TakeDue() : null;
    }

    /// <summary>The calendar goes on without the play, as while a machine sleeps, or is set back.</summary>
    internal void Sleep(TimeSpan span)
    {
        Interlocked.Add(ref slept, span.Ticks);
        FollowCalendar();
    }

    /// <summary>The real time until something may be due; null when only a plan or a move of the clock can bring something.</summary>
    internal TimeSpan? RealTimeUntilNext => UntilNext == TimeSpan.Zero ? TimeSpan.Zero : speed == 0 ? null : UntilNext is { } span && span / speed < Glance ? span / speed : Glance;

    /// <summary>How long somebody's line may take for something: without end while the clock stands.</summary>
    internal TimeSpan InLife(TimeSpan span) => speed == 0 ? Timeout.InfiniteTimeSpan : span;

    void MoveTo(TimeSpan moment) => Interlocked.Add(ref moved, Math.Max(0, (moment - Elapsed).Ticks));

    void KnowNext() => Interlocked.Exchange(ref next, plans.TryPeek(out _, out var first) ? first.Due : long.MaxValue);
}
