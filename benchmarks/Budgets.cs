using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>What the game may take, and how it is measured: 720x1280 pixels, drawn on the processor.</summary>
static class Budgets
{
    public static readonly (string Name, double Budget, string Unit, Func<double> Measure)[] All =
    [
        ("hall with a bobbing die, p95 of a frame", 8, "ms", () => Hall().Slowest),
        ("hall, memory taken per frame", 1, "KiB", () => Hall(withNumber: false).Memory),
        ("board in play, p95 of a drawn frame", 8, "ms", Playing.Board),
        ("the hall opens, slowest frame", 50, "ms", Playing.Hall),
        ("memory in the hall after twelve games", 300, "MB", Playing.Memory),
        ("10,000 rows scrolling, p95 of a frame", 8, "ms", () => Rows().Slowest),
        ("nothing moves, drawn frames", 0, "", () => Still().DrawnFrames),
        ("nothing moves, part of a core", 3, "%", () => Still().Core),
        ("opening a template for the first time", 50, "ms", () => Opening(first: true)),
        ("opening it again", 10, "ms", () => Opening(first: false)),
        ("a burst of 1,000 messages, slowest frame", 8, "ms", Connections.Burst),
        ("login of a new guest to the hall", 300, "ms", Connections.Login),
        ("published program, start to the start screen", 1, "s", Start),
    ];

    static Stage.Result Hall(bool withNumber = true)
    {
        var stage = new Stage();
        Gallery.Show("Hall", stage.Root);
        var die = new Node("die", stage.Root) { SizeDelta = new Vector2(160) };
        die.AddComponent<Image>().Sprite = Pictures.Load("Textures/Look/dice-5");
        die.MoveTo(new Vector2(0, 60), 0.6f).With(Eases.InOutSine).Repeat(backAndForth: true);
        if (!withNumber)
            return stage.Run();
        var number = new Node("number", stage.Root) { SizeDelta = new Vector2(300, 60), AnchoredPosition = new Vector2(0, 700) }.AddComponent<Text>();
        number.Style = "number";
        Tweens.Value(0, 1_000_000, 60, value => number.Content = ((int)value / 1000 * 1000).ToString("N0", CultureInfo.InvariantCulture));
        return stage.Run();
    }

    static Stage.Result Rows()
    {
        var stage = new Stage();
        Gallery.Show("Lists", stage.Root);
        var view = stage.Root.FindBelow("rows")!.GetComponent<ScrollView>()!;
        return stage.Run(() => view.Velocity = new Vector2(0, 2500));
    }

    static Stage.Result Still()
    {
        var stage = new Stage();
        Gallery.Show("Components", stage.Root);
        return stage.Run(paced: true);
    }

    /// <summary>The slowest of all templates, its first frame included.</summary>
    static double Opening(bool first)
    {
        var slowest = (Time: 0.0, Path: "");
        var stage = new Stage();
        Gallery.Show("Components", stage.Root)!.DestroyNow();
        stage.Run();
        foreach (var path in Templates.All.Where(path => path.StartsWith("Blueprints/UI/")))
        {
            var time = Open();
            if (!first)
                time = Open();
            if (time > slowest.Time)
                slowest = (time, path);

            double Open()
            {
                var from = Stopwatch.GetTimestamp();
                var node = Templates.Create(path, stage.Root)!;
                stage.Frame();
                var passed = Stopwatch.GetElapsedTime(from).TotalMilliseconds;
                node.DestroyNow();
                stage.Frame();
                return passed;
            }
        }
        Console.WriteLine($"  slowest: {slowest.Path}");
        return Math.Round(slowest.Time, 1);
    }

    /// <summary>The published program, which says when its start screen was there.</summary>
    static double Start()
    {
        var times = new List<double>();
        for (var i = 0; i < 5; i++)
        {
            var said = Say("dotnet", [Path.Combine(AppContext.BaseDirectory, "Vorna.dll"), "play", "--profile", "benchmark", "--frames", "90"]);
            var line = said.Split('\n').First(line => line.StartsWith("start screen"));
            times.Add(double.Parse(line.Split(' ').First(word => double.TryParse(word, CultureInfo.InvariantCulture, out _)), CultureInfo.InvariantCulture));
        }
        times.Sort();
        return Math.Round(times[times.Count / 2], 2);
    }

    static string Say(string program, string[] words)
    {
        var start = new ProcessStartInfo(program, words) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (Environment.GetEnvironmentVariable("DISPLAY") == null)
            start.Environment["SDL_VIDEO_DRIVER"] = "dummy";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        using var process = Process.Start(start)!;
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginErrorReadLine();
        var said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return said;
    }
}
