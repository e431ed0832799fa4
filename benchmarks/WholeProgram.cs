using System.Diagnostics;
using System.Globalization;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>What only a process of its own can tell: how long it takes to start, and how much memory it keeps.</summary>
static class WholeProgram
{
    /// <summary>An hour of play.</summary>
    const int Games = 12;

    /// <summary>So long the player looks at the hall after a game.</summary>
    const int RestFrames = 180;

    [Measured("an hour of games, server included", IsLong = true)]
    static IEnumerable<Figure> Memory() =>
    [
        new Figure("memory at 720x1280", Number("MB", "Benchmarks.dll", "games", "720"), 300, "MB"),
        new Figure("memory at 1080x1920", Number("MB", "Benchmarks.dll", "games", "1080"), 350, "MB"),
    ];

    [Measured("the hall in which nothing is done, server included", IsLong = true)]
    static IEnumerable<Figure> HallMemory() => [new Figure("memory at 720x1280", Number("MB at rest", "Benchmarks.dll", "rest"), 240, "MB")];

    /// <summary>The last of several rounds, each of which has a bit of everything.</summary>
    [Measured("a mixed evening, server included", IsLong = true)]
    static IEnumerable<Figure> EveningMemory() =>
    [
        new Figure("memory at 720x1280", Number("MB after round", "Benchmarks.dll", "evening", "720"), 300, "MB"),
        new Figure("memory at 1080x1920", Number("MB after round", "Benchmarks.dll", "evening", "1080"), 350, "MB"),
    ];

    /// <summary>Plays the games in this process and says what it keeps in memory once the player is back in the hall.</summary>
    public static int Play(int width)
    {
        Stage.Width = width;
        using var stage = new Stage();
        stage.EnterGame("hall").Node.Destroy();
        for (var games = 0; games < Games; games++)
        {
            var newcomer = new Node("Newcomer", Stage.Root).AddComponent<Newcomer>();
            stage.Until(() => newcomer.IsThere);
            newcomer.Node.Destroy();
            for (var i = 0; i < RestFrames; i++)
                stage.Frame();
            Console.WriteLine($"{Environment.WorkingSet >> 20} MB, of which {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20} MB are managed");
        }
        return 0;
    }

    /// <summary>Comes into the hall, touches nothing there, and says what the process keeps in memory.</summary>
    public static int Rest()
    {
        const double Untouched = 60;
        Stage.Width = 720;
        using var stage = new Stage { IsInLife = true };
        stage.EnterGame("hall").Node.Destroy();
        stage.Wait(Untouched);
        Console.WriteLine($"{Environment.WorkingSet >> 20} MB at rest, of which {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20} MB are managed");
        return 0;
    }

    /// <summary>The median of the times at which the published program shows its start screen.</summary>
    [Measured("the program starts", IsLong = true)]
    static IEnumerable<Figure> Start()
    {
        var times = Enumerable.Range(0, 5).Select(_ => Number("start screen after", "Vorna.dll", "play", "--profile", "benchmark", "--frames", "90")).Order().ToList();
        return [new Figure("start screen", times[times.Count / 2], 0.7, "s")];
    }

    /// <summary>The number in the last line with these words that a program says.</summary>
    static double Number(string words, string program, params string[] arguments) => Number(words, Lines(program, arguments));

    internal static double Number(string words, string[] lines) =>
        lines.Last(line => line.Contains(words)).Split(' ').Select(word => double.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : (double?)null).First(number => number != null)!.Value;

    /// <summary>What a program says while it runs to its end.</summary>
    internal static string[] Lines(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, program), .. arguments]) { RedirectStandardOutput = true, RedirectStandardError = true };
        if (Environment.GetEnvironmentVariable("DISPLAY") == null)
            start.Environment["SDL_VIDEO_DRIVER"] = "dummy";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        using var process = Process.Start(start)!;
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginErrorReadLine();
        var lines = process.StandardOutput.ReadToEnd().Split('\n');
        process.WaitForExit();
        return lines;
    }
}
