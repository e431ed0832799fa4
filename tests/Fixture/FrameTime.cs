namespace Vorna.Tests;

/// <summary>The time of a server that goes on with the frames of its client: on a busy machine neither waits in vain for the other.</summary>
public sealed class FrameTime : TimeProvider
{
    readonly Lock access = new();
    readonly List<Timer> waiting = [];
    long now;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Interlocked.Read(ref now);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    public void Advance(double seconds)
    {
        Interlocked.Add(ref now, (long)(seconds * TimeSpan.TicksPerSecond));
        while (TakeDue() is { } due)
            due.Ring();
    }

    Timer? TakeDue()
    {
        lock (access)
        {
            var next = waiting.MinBy(timer => timer.Due);
            return next?.Due <= GetTimestamp() && waiting.Remove(next) ? next : null;
        }
    }

    /// <summary>Rings once; nobody here asks for a period.</summary>
    sealed class Timer(FrameTime time, TimerCallback callback, object? state) : ITimer
    {
        public long Due { get; private set; }

        public void Ring() => callback(state);

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (time.access)
            {
                time.waiting.Remove(this);
                Due = time.GetTimestamp() + dueTime.Ticks;
                if (dueTime != Timeout.InfiniteTimeSpan)
                    time.waiting.Add(this);
            }
            return true;
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
