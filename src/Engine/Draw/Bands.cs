using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Draws a large part of the window on several threads, each a few bands of it. The drawing is recorded first, because nodes belong to the frame loop.</summary>
sealed class Bands
{
    const int Most = 10, LeastHeight = 64, MostHelpers = 3;

    readonly SKPictureRecorder recorder = new();
    readonly SKSurface?[] surfaces = new SKSurface?[Most];
    (nint Address, SKImageInfo Info) pixels;

    readonly List<Stamp> stamps = [];
    int taken;

    /// <summary>Records what is being drawn now; null while everything is drawn at once.</summary>
    public static Bands? Recording { get; set; }

    /// <summary>The first of the window's pixels, and how many there are from one row to the next; nothing when they are of another kind than those of pictures.</summary>
    public (nint First, int Row) Window { get; private set; }

    /// <summary>Takes all pictures that are shown now; null while each is recorded by itself.</summary>
    public Stamp? Together { get; set; }

    /// <summary>One that nobody has used in this recording.</summary>
    public Stamp NextStamp()
    {
        if (taken == stamps.Count)
            stamps.Add(new Stamp(this));
        return stamps[taken++];
    }

    /// <summary>What is drawn from now on is shown by <see cref="Show"/>. Each band finds its part of it without going through all.</summary>
    public SKCanvas Record(SKRectI window) => recorder.BeginRecording(window, useRTree: true);

    /// <summary>Draws what was recorded between two rows of a surface, straight into its pixels.</summary>
    public void Show(SKSurface surface, int top, int bottom)
    {
        Take(surface);
        using var recording = recorder.EndRecordingAsDrawable();
        Share(new Drawing(this, recording, top, bottom, Math.Clamp((bottom - top) / LeastHeight, 1, Most)));
        while (taken > 0)
            stamps[--taken].Clear();
    }

    static void Share(Work work)
    {
        for (var helpers = Math.Min(Math.Min(MostHelpers, Environment.ProcessorCount - 1), work.Count - 1); helpers > 0; helpers--)
            ThreadPool.UnsafeQueueUserWorkItem(work, preferLocal: false);
        work.Execute();
        work.Wait();
    }

    /// <summary>Each band has a surface of its own over the same pixels.</summary>
    void Take(SKSurface surface)
    {
        using var map = surface.PeekPixels();
        if (pixels == (map.GetPixels(), map.Info))
            return;
        pixels = (map.GetPixels(), map.Info);
        Window = map.Info.ColorType == SKColorType.Bgra8888 ? (map.GetPixels(), map.RowBytes / sizeof(uint)) : default;
        for (var i = 0; i < Most; i++)
        {
            surfaces[i]?.Dispose();
            surfaces[i] = SKSurface.Create(map);
        }
    }

    /// <summary>Whoever has time takes the next part. A helper that comes too late finds none.</summary>
    abstract class Work(int count) : IThreadPoolWorkItem
    {
        readonly ManualResetEventSlim isDone = new(false);
        int taken, done;

        public int Count => count;

        protected abstract void Do(int part);

        public void Execute()
        {
            var begun = DrawingWork.Now;
            for (var part = Interlocked.Increment(ref taken) - 1; part < count; part = Interlocked.Increment(ref taken) - 1)
            {
                Do(part);
                // Before the last one says so, or the frame would be over without it.
                DrawingWork.Count(DrawingWork.Since(begun));
                begun = DrawingWork.Now;
                if (Interlocked.Increment(ref done) == count)
                    isDone.Set();
            }
        }

        public void Wait() => isDone.Wait();
    }

    sealed class Drawing(Bands bands, SKDrawable recording, int top, int bottom, int count) : Work(count)
    {
        protected override void Do(int part)
        {
            var canvas = bands.surfaces[part]!.Canvas;
            canvas.Save();
            canvas.ClipRect(new SKRect(0, Edge(part), bands.pixels.Info.Width, Edge(part + 1)));
            canvas.DrawDrawable(recording, SKMatrix.Identity);
            canvas.Restore();
        }

        int Edge(int band) => top + (bottom - top) * band / Count;
    }
}
