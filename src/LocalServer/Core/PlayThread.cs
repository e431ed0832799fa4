using System.Diagnostics;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>
/// The one thread on which the server plays. Handlers, endpoints, timers and tables run here one after another, so none of them needs a lock.
/// What takes long is awaited (<c>await Task.Run(() => …)</c>, a file, a picture): the play goes on meanwhile, and what stands after the await
/// runs here again. Nothing here may wait in any other way.
/// </summary>
sealed class PlayThread : SynchronizationContext, IAsyncDisposable
{
    static readonly TimeSpan TooLong = TimeSpan.FromMilliseconds(100);

    /// <summary>Longer than what a frame moves the clock on.</summary>
    static readonly TimeSpan Leap = TimeSpan.FromSeconds(1);

    /// <summary>So many steps for one address stand in the line. Whoever asks for hundreds of things at once waits for himself, and the others come before the rest.</summary>
    const int MostOfOne = 8;

    /// <summary>Whether a method goes on that has awaited something: others have played since its checks.</summary>
    [field: ThreadStatic]
    public static bool IsAfterAwait { get; private set; }

    readonly ServerClock clock;
    readonly ILogger log;
    readonly Queue<Step> waiting = new();
    readonly Dictionary<string, Crowd> crowds = [];
    readonly TaskCompletionSource ended = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly Thread thread;
    bool isStopping, isOver;

    public PlayThread(ServerClock clock, ILogger<PlayThread> log)
    {
        (this.clock, this.log) = (clock, log);
        thread = new Thread(Play) { IsBackground = true, Name = "Play" };
    }

    /// <summary>Until here everything has been made ready on another thread.</summary>
    public void Start() => thread.Start();

    /// <param name="About">What the log calls it: a name, or the method that runs.</param>
    /// <param name="From">The address that asks for it; null for the play itself.</param>
    readonly record struct Step(Action Act, object About, string? From = null);

    /// <summary>What one address asks for.</summary>
    sealed class Crowd
    {
        public int InLine { get; set; }
        public Queue<Step> Rest { get; } = new();
    }

    /// <summary>Ends when everything has been done that was not planned for later.</summary>
    public async ValueTask DisposeAsync()
    {
        lock (waiting)
        {
            isStopping = true;
            Monitor.Pulse(waiting);
        }
        if (thread.ThreadState.HasFlag(System.Threading.ThreadState.Unstarted))
            return;
        await ended.Task;
    }

    /// <summary>Does the work between two other steps of play. It is cancelled when the server has stopped.</summary>
    /// <param name="from">The network address of whoever asks for it.</param>
    public Task<T> Run<T>(Func<T> work, string? name = null, string? from = null)
    {
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        if (!TryAdd(new Step(Work, name ?? (object)work, from)))
            done.SetCanceled();
        return done.Task;

        void Work()
        {
            try
            {
                done.SetResult(work());
            }
            catch (Exception exception)
            {
                done.SetException(exception);
            }
        }
    }

    public Task Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    /// <summary>Begins the work between two other steps of play; after each await it goes on there.</summary>
    public async Task<T> Run<T>(Func<Task<T>> work, string? name = null, string? from = null) => await await Run<Task<T>>(work, name, from);

    /// <summary>For threads that have to wait, such as those of tests.</summary>
    public T Await<T>(Func<T> work) => Thread.CurrentThread == thread ? work() : Run(work).GetAwaiter().GetResult();

    /// <summary>
    /// Moves the clock on. What falls due on the way has happened, each at its moment, when this returns. A leap begins when the step that is played just now has planned what
    /// follows from it: whoever moves the clock may have heard of it already.
    /// </summary>
    public void Advance(TimeSpan span)
    {
        if (span >= Leap || !clock.TryAdvance(span))
            Run(() => clock.Advance(span, DoWithWhatFollows)).GetAwaiter().GetResult();
    }

    void DoWithWhatFollows(Action due)
    {
        Do(new Step(due, due));
        while (TryTake(out var next))
            Do(next);
    }

    public override void Post(SendOrPostCallback act, object? state) => TryAdd(new Step(() => GoOn(() => act(state)), state as Delegate ?? act));

    /// <summary>Lets methods go on that have awaited something.</summary>
    internal static void GoOn(Action act)
    {
        var before = IsAfterAwait;
        IsAfterAwait = true;
        try
        {
            act();
        }
        finally
        {
            IsAfterAwait = before;
        }
    }

    void Play()
    {
        SetSynchronizationContext(this);
        while (WaitForWork())
        {
            while (clock.TakeMissed() is { } missed)
                Do(new Step(missed, missed));
            if (TryTake(out var step))
                Do(step);
            if (clock.TakeDue() is { } due)
                Do(new Step(due, due));
        }
        while (TryTake(out var last))
            Do(last);
        ended.SetResult();
    }

    /// <summary>False when the server stops.</summary>
    bool WaitForWork()
    {
        lock (waiting)
        {
            while (waiting.Count == 0 && !isStopping && clock.RealTimeUntilNext is var pause && pause != TimeSpan.Zero)
                Monitor.Wait(waiting, pause is { } span ? (int)Math.Min(int.MaxValue, Math.Ceiling(span.TotalMilliseconds)) : Timeout.Infinite);
            return !isStopping;
        }
    }

    bool TryAdd(Step step)
    {
        lock (waiting)
        {
            if (isOver)
                return false;
            if (IsNext(step))
                waiting.Enqueue(step);
            Monitor.Pulse(waiting);
            return true;
        }
    }

    /// <summary>Otherwise it is kept until others of the same address are done.</summary>
    bool IsNext(Step step)
    {
        if (step.From is not { } from)
            return true;
        if (!crowds.TryGetValue(from, out var crowd))
            crowds[from] = crowd = new();
        if (crowd.InLine == MostOfOne)
        {
            crowd.Rest.Enqueue(step);
            return false;
        }
        crowd.InLine++;
        return true;
    }

    bool TryTake(out Step step)
    {
        lock (waiting)
        {
            isOver = isStopping && waiting.Count == 0;
            if (!waiting.TryDequeue(out step))
                return false;
            if (step.From is { } from && crowds[from] is var crowd)
            {
                if (crowd.Rest.TryDequeue(out var next))
                    waiting.Enqueue(next);
                else if (--crowd.InLine == 0)
                    crowds.Remove(from);
            }
            return true;
        }
    }

    /// <summary>Whatever fails costs only itself.</summary>
    void Do(Step step)
    {
        var begin = Stopwatch.GetTimestamp();
        try
        {
            step.Act();
        }
        catch (Exception exception)
        {
            log.LogFailure(exception, NameOf(step.About));
        }
        if (Stopwatch.GetElapsedTime(begin) is var length && length > TooLong)
            log.LogWarning("{Step} held the play up for {Length} ms", NameOf(step.About), (int)length.TotalMilliseconds);
    }

    static object NameOf(object about) => about is Delegate { Method: var method, Target: var target } ? $"{target?.GetType() ?? method.DeclaringType}.{method.Name}" : about;
}
