using System.Globalization;

namespace Vorna.Engine;

/// <summary>The running program: which run it is, which thread owns the game, and whether it is ending.</summary>
public static class App
{
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>Number of this run; all static state belongs to one run.</summary>
    internal static int Run { get; private set; } = 1;

    public static bool IsQuitting
    {
        get => state.Value.Quitting;
        internal set => state.Value.Quitting = value;
    }

    public static bool IsMainThread => Environment.CurrentManagedThreadId == state.Value.MainThread;

    /// <summary>Forgets every singleton, event and table. The calling thread owns the game from now on.</summary>
    public static void Restart()
    {
        // What still reads for the former run would find the files of this one.
        Workers.Await(TimeSpan.FromSeconds(10));
        Run++;
        state.Value.MainThread = Environment.CurrentManagedThreadId;
        WriteNumbersAlike();
        SynchronizationContext.SetSynchronizationContext(new FrameContext());
    }

    /// <summary>With a comma between thousands and a point before tenths, as our texts have them. All else stays as it is where the player lives.</summary>
    static void WriteNumbersAlike()
    {
        var region = (CultureInfo)CultureInfo.CurrentCulture.Clone();
        region.NumberFormat = NumberFormatInfo.InvariantInfo;
        CultureInfo.DefaultThreadCurrentCulture = region;
    }

    sealed class State
    {
        public bool Quitting;
        public int MainThread = Environment.CurrentManagedThreadId;
    }
}
