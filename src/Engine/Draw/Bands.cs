using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Draws a large part of the window on several threads, each a few bands of it. The drawing is recorded first, because nodes belong to the frame loop.</summary>
sealed class Bands
{
    const int Most = 30, LeastHeight = 64, MostHelpers = 3;

    readonly SKPictureRecorder recorder = new();
    readonly ManualResetEventSlim isDone = new(false, 0);
    readonly SKSurface?[] surfaces = new SKSurface?[Most];
    (nint Address, SKImageInfo Info) pixels;

    /// <summary>What is drawn from now on is shown by <see cref="Show"/>.</summary>
    public SKCanvas Record(SKRectI window) => recorder.BeginRecording(window);

    /// <summary>Draws what was recorded between two rows of a surface, straight into its pixels.</summary>
    public void Show(SKSurface surface, int top, int bottom)
    {
        Take(surface);
        using var picture = recorder.EndRecording();
        var count = Math.Clamp((bottom - top) / LeastHeight, 1, Most);
        isDone.Reset();
        var work = new Work(this, picture, top, bottom, count);
        for (var helpers = Math.Min(Math.Min(MostHelpers, Environment.ProcessorCount - 1), count - 1); helpers > 0; helpers--)
            ThreadPool.UnsafeQueueUserWorkItem(work, preferLocal: false);
        work.Execute();
        isDone.Wait();
    }

    /// <summary>Each band has a surface of its own over the same pixels.</summary>
    void Take(SKSurface surface)
    {
        using var map = surface.PeekPixels();
        if (pixels == (map.GetPixels(), map.Info))
            return;
        pixels = (map.GetPixels(), map.Info);
        for (var i = 0; i < Most; i++)
        {
            surfaces[i]?.Dispose();
            surfaces[i] = SKSurface.Create(map);
        }
    }

    /// <summary>Whoever has time takes the next band. A helper that comes too late finds none.</summary>
    sealed class Work(Bands bands, SKPicture picture, int top, int bottom, int count) : IThreadPoolWorkItem
    {
        int taken, done;

        public void Execute()
        {
            var begun = DrawingWork.Now;
            for (var band = Interlocked.Increment(ref taken) - 1; band < count; band = Interlocked.Increment(ref taken) - 1)
            {
                var canvas = bands.surfaces[band]!.Canvas;
                canvas.Save();
                canvas.ClipRect(new SKRect(0, Edge(band), bands.pixels.Info.Width, Edge(band + 1)));
                canvas.DrawPicture(picture);
                canvas.Restore();
                // Before the last one says so, or the frame would be over without it.
                DrawingWork.Count(DrawingWork.Since(begun));
                begun = DrawingWork.Now;
                if (Interlocked.Increment(ref done) == count)
                    bands.isDone.Set();
            }
        }

        int Edge(int band) => top + (bottom - top) * band / count;
    }
}
