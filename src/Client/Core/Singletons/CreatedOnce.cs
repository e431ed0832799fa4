namespace Vorna;

/// <summary>
/// An object that is created and initialised once, at its first use. Its own initialisation already gets it;
/// other threads wait until that has ended. One whose initialisation failed stays.
/// </summary>
sealed class CreatedOnce<T>(Action<T> init) where T : class, new()
{
    readonly Lock gate = new();
    volatile T? ready;
    T? pending;

    public T Value
    {
        get
        {
            if (ready is { } value)
                return value;

            lock (gate)
            {
                if (pending != null)
                    return pending;
                pending = new T();
                try
                {
                    init(pending);
                }
                finally
                {
                    ready = pending;
                }
                return pending;
            }
        }
    }
}
