namespace Vorna.LocalServer.Ludo;

/// <summary>Wakes every table when its next step is due. One timer serves them all.</summary>
public sealed class TableClock : IAsyncDisposable
{
    readonly Lock access = new();
    readonly PriorityQueue<LudoTable, TimeSpan> waiting = new();
    readonly TimeProvider time;
    readonly ITimer timer;
    bool isStopped;

    public TableClock(TimeProvider time)
    {
        this.time = time;
        timer = time.CreateTimer(_ => WakeDueTables(), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }

    /// <summary>Ends when the last table that was being woken has done its step.</summary>
    public ValueTask DisposeAsync()
    {
        lock (access)
            isStopped = true;
        return timer.DisposeAsync();
    }

    public TimeSpan Now => time.GetElapsedTime(0);

    /// <summary>When the next table wants to be woken; null when none waits.</summary>
    public TimeSpan? NextWake
    {
        get
        {
            lock (access)
                return waiting.TryPeek(out _, out var due) ? due : null;
        }
    }

    public void Wake(LudoTable table, TimeSpan due)
    {
        lock (access)
        {
            waiting.Enqueue(table, due);
            if (waiting.Peek() == table)
                SetTimer();
        }
    }

    public void WakeDueTables()
    {
        while (TakeDueTable() is { } table)
            table.Wake();
    }

    LudoTable? TakeDueTable()
    {
        lock (access)
        {
            if (!isStopped && waiting.TryPeek(out var table, out var due) && due <= Now)
            {
                waiting.Dequeue();
                return table;
            }
            SetTimer();
            return null;
        }
    }

    void SetTimer()
    {
        if (!isStopped && waiting.TryPeek(out _, out var due))
            timer.Change(TimeSpan.FromMilliseconds(Math.Max(0, Math.Ceiling((due - Now).TotalMilliseconds))), Timeout.InfiniteTimeSpan);
    }
}
