using System.Diagnostics;
using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>A screen without a window: frames run and are drawn as in one.</summary>
sealed class Stage
{
    const int Width = 720, Height = 1280, WarmUp = 120, Frames = 600;

    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
    readonly Painter painter = new();

    public Stage()
    {
        App.Restart();
        Clock.MoveByHand();
        FirstScene.Build();
        Pictures.Prepare().Wait();
        Root.SizeDelta = new Vector2(1080, 1920);
    }

    public Node Root => Scene.Current.Root;

    /// <summary>Says whether anything had to be drawn.</summary>
    public bool Frame()
    {
        Scene.Current.Step();
        return painter.HasChanges && painter.Draw(surface.Canvas, Root, Width / 1080f).Count > 0;
    }

    /// <param name="before">Runs before each frame.</param>
    /// <param name="paced">Runs 60 frames a second, as the window does, and tells how much of a core that takes.</param>
    public Result Run(Action? before = null, bool paced = false)
    {
        for (var i = 0; i < WarmUp; i++)
        {
            before?.Invoke();
            Frame();
            if (paced)
                Thread.Sleep(16);
        }

        var times = new double[Frames];
        var drawn = 0;
        var memory = GC.GetTotalAllocatedBytes(true);
        var work = Process.GetCurrentProcess().TotalProcessorTime;
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++)
        {
            before?.Invoke();
            var from = Stopwatch.GetTimestamp();
            if (Frame())
                drawn++;
            times[i] = Stopwatch.GetElapsedTime(from).TotalMilliseconds;
            if (paced)
                Thread.Sleep(16);
        }
        var core = (Process.GetCurrentProcess().TotalProcessorTime - work) / Stopwatch.GetElapsedTime(start) * 100;
        memory = GC.GetTotalAllocatedBytes(true) - memory;
        Array.Sort(times);
        return new Result(Math.Round(times[Frames * 95 / 100], 2), Math.Round(memory / 1024.0 / Frames, 2), drawn, Math.Round(core, 1));
    }

    public readonly record struct Result(double Slowest, double Memory, int DrawnFrames, double Core);
}
