namespace Vorna.Engine;

/// <summary>
/// Static state that can be thrown away: <see cref="App.Restart"/> empties every holder at once, so that a test can run the whole client again.
/// </summary>
public sealed class AppStatic<T>(Func<T> create)
{
    readonly Lock gate = new();
    volatile int run;
    T value = default!;

    public T Value
    {
        get
        {
            if (run == App.Run)
                return value;

            lock (gate)
            {
                if (run == App.Run)
                    return value;
                value = create();
                run = App.Run;
                return value;
            }
        }
        set
        {
            lock (gate)
            {
                this.value = value;
                run = App.Run;
            }
        }
    }
}
