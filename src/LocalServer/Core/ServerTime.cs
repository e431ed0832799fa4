namespace Vorna.LocalServer;

/// <summary>The clock of tables and matching. With a speed of 10 a game of ten minutes takes one.</summary>
sealed class ServerTime(double speed) : TimeProvider
{
    public override long TimestampFrequency => (long)(System.TimestampFrequency / speed);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        new Timer(System.CreateTimer(callback, state, Scaled(dueTime), Scaled(period)), this);

    TimeSpan Scaled(TimeSpan span) => span == Timeout.InfiniteTimeSpan ? span : span / speed;

    sealed class Timer(ITimer timer, ServerTime time) : ITimer
    {
        public bool Change(TimeSpan dueTime, TimeSpan period) => timer.Change(time.Scaled(dueTime), time.Scaled(period));

        public void Dispose() => timer.Dispose();

        public ValueTask DisposeAsync() => timer.DisposeAsync();
    }
}
