using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// What is drawn side by side, for whoever measures frames: how long processors worked at it, and how much of that was the frame's own thread.
/// So a frame can be reckoned for any number of cores, whoever had time to help. Nothing is counted without a clock.
/// </summary>
public static class DrawingWork
{
    static double all, own;
    static int frameThread;

    /// <summary>Milliseconds that the processor has worked for the thread that asks.</summary>
    public static Func<double>? Clock { get; set; }

    /// <summary>Milliseconds of all threads and of the frame's own since the last call, which comes from the frame's thread.</summary>
    public static (double All, double Own) Take()
    {
        frameThread = Environment.CurrentManagedThreadId;
        return (Interlocked.Exchange(ref all, 0), Interlocked.Exchange(ref own, 0));
    }

    /// <summary>While somebody listens, everything is drawn on the frame's thread, and he hears how long the processor worked at each thing, in milliseconds.</summary>
    public static Action<Graphic, double>? Told { get; set; }

    internal static void Draw(SKCanvas canvas, in DisplayList.Entry item)
    {
        var begun = Now;
        item.Graphic.Draw(canvas, item);
        Told!(item.Graphic, Now - begun);
    }

    internal static double Now => Clock?.Invoke() ?? 0;

    internal static Share Since(double begun) => new(Now - begun, Environment.CurrentManagedThreadId);

    internal static void Count(Share work)
    {
        if (Clock == null)
            return;
        Add(ref all, work.Milliseconds);
        if (work.Thread == frameThread)
            Add(ref own, work.Milliseconds);
    }

    static void Add(ref double sum, double more)
    {
        double known;
        do
            known = sum;
        while (Interlocked.CompareExchange(ref sum, known + more, known) != known);
    }

    internal readonly record struct Share(double Milliseconds, int Thread);
}
