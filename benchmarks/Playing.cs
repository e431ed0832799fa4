using System.Diagnostics;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Benchmarks;

/// <summary>Games on the board, by a newcomer, with the server in the same process.</summary>
static class Playing
{
    /// <summary>A frame in each millisecond: so much faster than in life.</summary>
    const int Speed = 16;

    /// <summary>An hour of play.</summary>
    const int Games = 12;

    /// <summary>So many frames the player looks at the hall after a game.</summary>
    const int RestFrames = 180;

    static readonly Lazy<(double Board, double Hall, double Memory)> game = new(Play);

    public static double Board() => game.Value.Board;

    /// <summary>The slowest frame while the hall opens for the first time.</summary>
    public static double Hall() => game.Value.Hall;

    /// <summary>What the process keeps in memory once the player is back in the hall after the last game.</summary>
    public static double Memory() => game.Value.Memory;

    static (double Board, double Hall, double Memory) Play()
    {
        using var folder = new PlayerFolder();
        var options = new ServerOptions { DataFolder = Path.Combine(folder.Path, "server"), Speed = Speed, Ports = ServerPorts.Any };
        var server = Task.Run(() => ServerHost.StartAsync(options)).Result;
        DeploymentSettings.Current = server.Settings;
        var stage = new Stage();
        DeploymentSettings.Current = server.Settings;
        Device.PersistentDataPath = Path.Combine(folder.Path, "player");
        Scene.Find("GameMain")!.AddComponent<GameMain>();
        var newcomer = new Node("Newcomer", stage.Root).AddComponent<Newcomer>();

        var times = new List<double>();
        var hall = 0.0;
        for (var games = 0; games < Games; games++)
        {
            newcomer.Seen.Clear();
            for (var end = DateTime.UtcNow.AddMinutes(3); !newcomer.IsHomeAgain; Thread.Sleep(1))
            {
                if (DateTime.UtcNow > end)
                    throw new TimeoutException($"the newcomer is at {newcomer.Current}");
                var from = Stopwatch.GetTimestamp();
                var isDrawn = stage.Frame();
                var time = Stopwatch.GetElapsedTime(from).TotalMilliseconds;
                if (isDrawn && newcomer.Current == "table")
                    times.Add(time);
                else if (newcomer.Seen is ["consent"])
                    hall = Math.Max(hall, time);
            }
            for (var i = 0; i < RestFrames; i++)
                stage.Frame();
        }
        times.Sort();
        var memory = Environment.WorkingSet / 1024.0 / 1024;
        Scene.Current.Quit();
        Task.Run(async () => await server.DisposeAsync()).Wait();
        return (Math.Round(times[times.Count * 95 / 100], 2), Math.Round(hall, 1), Math.Round(memory));
    }
}
