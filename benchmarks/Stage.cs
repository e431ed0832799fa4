using System.Diagnostics;
using System.Numerics;
using System.Runtime;
using SkiaSharp;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Benchmarks;

/// <summary>The client without a window: frames run and are drawn as in one, 1080x1920 pixels large unless the command line says otherwise.</summary>
sealed class Stage : IDisposable
{
    const int WarmUp = 120, Frames = 600, MostCosts = 40, SpeedInLife = 16;

    /// <summary>With VORNA_TIMES frames that take longer are told, with their begin and end as a profiler sees them.</summary>
    const double Slow = 8;

    static readonly bool tellsSlow = Environment.GetEnvironmentVariable("VORNA_TIMES") != null, tellsCosts = Environment.GetEnvironmentVariable("VORNA_COSTS") != null;
    /// <summary>Beneath a window few frames change anything that is seen, and only those are measured.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMinutes(2);

    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(Width, Width * 16 / 9, SKColorType.Bgra8888, SKAlphaType.Opaque));
    readonly Painter painter = new() { LetsComeLater = true };
    readonly PlayerFolder files = new();
    ServerHost? server;

    public Stage()
    {
        App.Restart();
        Clock.MoveByHand();
        Device.PersistentDataPath = Path.Combine(files.Path, "player");
        FirstScene.Build();
        Pictures.Prepare().Wait();
        Root.SizeDelta = new Vector2(1080, 1920);
    }

    public static int Width { get; set; } = 1080;

    public static Node Root => Scene.Current.Root;

    /// <summary>So much faster than the client's time the server's goes, and it goes with the frames: however long they take on a busy machine, no more happens in each.</summary>
    public int Pace { get; set; } = 5;

    /// <summary>Happens before each frame.</summary>
    public Action EachFrame { get; set; } = static () => { };

    /// <summary>Shows a template or a page of the gallery.</summary>
    public static Node Show(string name) => Gallery.Show(name, Root)!;

    /// <summary>What is measured has come to its end, perhaps earlier than usual.</summary>
    public Func<bool> IsOver { get; set; } = static () => false;

    /// <summary>A new player comes in, on a server of his own.</summary>
    /// <param name="wishes">What he chooses to play, as the toggles are named.</param>
    public Newcomer EnterGame(string to, params string[] wishes)
    {
        var newcomer = StartGame(to, wishes);
        Until(() => newcomer.IsThere);
        return newcomer;
    }

    /// <summary>The same without waiting for him: no frame has run yet.</summary>
    public Newcomer StartGame(string to, params string[] wishes)
    {
        var options = new ServerOptions { DataFolder = Path.Combine(files.Path, "server"), Start = ServerOptions.Wednesday, Speed = IsInLife ? SpeedInLife : 0, Ports = ServerPorts.Any, KnowsTheWay = true, ForcedReels = true };
        server = Task.Run(() => ServerHost.StartAsync(options)).Result;
        DeploymentSettings.Current = server.Settings;
        Scene.Find("GameMain")!.AddComponent<GameMain>();
        var newcomer = new Node("Newcomer", Root).AddComponent<Newcomer>();
        newcomer.Goal = to;
        if (wishes.Length > 0)
            newcomer.Wishes = wishes;
        return newcomer;
    }

    /// <summary>Does something on the server's side.</summary>
    public T Play<TService, T>(Func<TService, T> work) where TService : notnull => server!.Play(work);

    /// <summary>The server's time moves on, and what falls due has happened.</summary>
    public void Advance(TimeSpan span) => server!.Advance(span);

    public void Until(Func<bool> holds)
    {
        for (var end = DateTime.UtcNow.AddMinutes(5); !holds(); Thread.Sleep(1))
        {
            if (DateTime.UtcNow > end)
                throw new TimeoutException($"still in {UIManager.Inst.CurrentUI}");
            Frame();
        }
    }

    /// <summary>Frames take as long as they would, so that downloads and workers keep pace with them, and the server goes by the machine's clock.</summary>
    public bool IsInLife { get; init; }

    /// <summary>Lets time pass.</summary>
    public void Wait(double seconds) => Slowest(seconds);

    /// <summary>Lets time pass and says how long the slowest picture was in coming, by the clock.</summary>
    public double Slowest(double seconds)
    {
        var (slowest, unseen) = (TimeSpan.Zero, TimeSpan.Zero);
        for (var end = Clock.Time + seconds; Clock.Time < end;)
        {
            var begin = Stopwatch.GetTimestamp();
            var (_, isDrawn) = Frame();
            var time = Stopwatch.GetElapsedTime(begin);
            // A frame that shows nothing new is felt only when it keeps the next one waiting.
            if (isDrawn && time + unseen > slowest)
                slowest = time + unseen;
            unseen = isDrawn ? TimeSpan.Zero : time;
            if (IsInLife)
                Thread.Sleep(Math.Max(1, 8 - (int)time.TotalMilliseconds));
        }
        return Math.Round(slowest.TotalMilliseconds, 1);
    }

    /// <summary>Runs a frame and says how long it takes on four cores, whoever is busy now, and whether anything had to be drawn.</summary>
    public (double Milliseconds, bool IsDrawn) Frame()
    {
        const int Cores = 2;
        if (!IsInLife)
            server?.Advance(TimeSpan.FromSeconds(Pace / 60.0));
        DrawingWork.Clock = static () => Processor.Milliseconds;
        _ = DrawingWork.Take();
        var (begun, from, paused, compiled) = (Stopwatch.GetTimestamp(), Processor.Milliseconds, GC.GetTotalPauseDuration(), JitInfo.GetCompiledMethodCount(currentThread: true));
        Scene.Current.Step();
        var isDrawn = Draw();
        var (all, own) = DrawingWork.Take();
        var time = Processor.Milliseconds - from - own + all / Cores;
        time += Overtime(time);
        if (tellsSlow && time > Slow)
            Console.WriteLine(FormattableString.Invariant($"@ {begun / 1e9:0.000000} {Stopwatch.GetTimestamp() / 1e9:0.000000} {time:0.0} ms, {all:0.0} drawn side by side, {JitInfo.GetCompiledMethodCount(currentThread: true) - compiled} methods compiled, {(GC.GetTotalPauseDuration() - paused).TotalMilliseconds:0.0} of collections (the last of generation {GC.GetGCMemoryInfo(GCKind.Any).Generation}), frame {Clock.Frame} in {UIManager.Inst.CurrentUI}"));
        return (time, isDrawn);
    }

    /// <summary>As in the window, collections come after frames that were soon ready. What doesn't fit in before the next one keeps it waiting, and counts.</summary>
    static double Overtime(double time)
    {
        var (left, begun) = (Math.Max(0, 1000 / 60.0 - time), Processor.Milliseconds);
        SpareTime.Use(TimeSpan.FromMilliseconds(left));
        return Math.Max(0, Processor.Milliseconds - begun - left);
    }

    public bool Draw() => painter.HasChanges && painter.Draw(surface.Canvas, Root, Width / 1080f).Count > 0;

    /// <summary>Measures what is drawn, or how little it takes when nothing is.</summary>
    /// <param name="isResting">Nothing should move; the frames come 60 times a second, as in the window.</param>
    public Result Run(bool isResting = false)
    {
        for (var i = 0; i < WarmUp; i++)
            Next();
        // What opening has left behind is put away once, soon after it; that belongs to the opening, not to what is measured here.
        GC.Collect(1);

        if (tellsCosts)
            TellCosts(Next);
        var times = new List<double>(Frames);
        var drawn = 0;
        var memory = GC.GetAllocatedBytesForCurrentThread();
        var work = Processor.Milliseconds;
        var start = Stopwatch.GetTimestamp();
        while (times.Count < Frames)
        {
            if (Stopwatch.GetElapsedTime(start) > patience)
                throw new TimeoutException("hardly anything moves");
            var (time, isDrawn) = Next();
            if (times.Count > Frames / 2 && IsOver())
                break;
            drawn += isDrawn ? 1 : 0;
            if (isDrawn || isResting)
                times.Add(time);
            else
                Thread.Sleep(1); // The server lives in real time, and frames without a picture would run far ahead of it.
        }
        var core = (Processor.Milliseconds - work) / Stopwatch.GetElapsedTime(start).TotalMilliseconds * 100;
        memory = GC.GetAllocatedBytesForCurrentThread() - memory;
        times.Sort();
        return new Result(Math.Round(times[times.Count * 95 / 100], 2), Math.Round(times[^1], 2), Math.Round(memory / 1024.0 / times.Count, 2), drawn, Math.Round(core, 1));

        (double, bool) Next()
        {
            EachFrame();
            Thread.Sleep(isResting ? 16 : 0);
            return Frame();
        }
    }

    /// <summary>Percent of a core that all threads take together while the frames come as in the window. On a busy machine they come later, and so do their seconds.</summary>
    public double PartOfCore()
    {
        Pass(WarmUp);
        GC.Collect(1);
        var before = Environment.CpuUsage.TotalTime;
        Pass(Frames);
        return Math.Round((Environment.CpuUsage.TotalTime - before).TotalSeconds / (Frames / 60.0) * 100, 1);

        void Pass(int frames)
        {
            for (var i = 0; i < frames; i++, Thread.Sleep(16))
                Frame();
        }
    }

    /// <summary>What takes longest to draw, by the names of the nodes; how many times it is drawn in a frame, and milliseconds of it.</summary>
    static void TellCosts(Func<(double, bool)> next)
    {
        var costs = new Dictionary<string, (int Times, double Milliseconds)>();
        DrawingWork.Told = (graphic, time) =>
        {
            var name = string.Join('/', new[] { graphic.Node.Parent?.Parent?.Parent, graphic.Node.Parent?.Parent, graphic.Node.Parent, graphic.Node }.Select(static node => node?.Name)) + " " + graphic.GetType().Name;
            var known = costs.GetValueOrDefault(name);
            costs[name] = (known.Times + 1, known.Milliseconds + time);
        };
        var drawn = 0;
        for (var frame = 0; frame < Frames; frame++)
            drawn += next().Item2 ? 1 : 0;
        DrawingWork.Told = null;
        Console.WriteLine(FormattableString.Invariant($"{costs.Values.Sum(static cost => cost.Milliseconds) / drawn:0.00} ms in each of {drawn} drawn frames"));
        foreach (var (name, cost) in costs.OrderByDescending(static cost => cost.Value.Milliseconds).Take(MostCosts))
            Console.WriteLine(FormattableString.Invariant($"{cost.Milliseconds / drawn,8:0.000} ms {(double)cost.Times / drawn,7:0.0} times  {name}"));
    }

    public void Dispose()
    {
        Scene.Current.Quit();
        if (server != null)
            Task.Run(async () => await server.DisposeAsync()).Wait();
        surface.Dispose();
        files.Dispose();
    }

    /// <summary>Milliseconds that 95 of a hundred frames stay below, and the slowest one; KiB taken in each; frames drawn; percent of a core.</summary>
    public readonly record struct Result(double Usual, double Slowest, double Memory, int Drawn, double Core);
}
