using System.Diagnostics;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>
/// One way, with a picture of each screen: in a window and on a server of its own, or with a profile as that player of the computer, as `play` opens the game. It fails
/// when something is waited for in vain, when anything throws or is wired wrongly, or when somebody who came along fails.
/// </summary>
sealed class Trip(Func<Walker, Task> way, string folder, Arguments arguments)
{
    public const int Failed = 1;

    /// <summary>How much faster than in life tables and matching are.</summary>
    const float Speed = 8;

    /// <summary>So long somebody waits for one thing; a whole game takes a minute or two, the road to a stop three.</summary>
    const double PatienceSeconds = 300;

    readonly string name = Ways.NameOf(way.Method);
    readonly HashSet<string> faults = [];
    readonly List<Task<int>> company = [];
    bool hasEnded;

    public int Run()
    {
        if (Launch.Profile.Length > 0)
            GoAtHome();
        else
            GoApart();
        Note(hasEnded ? null : "the window closed before the end of the way");
        foreach (var fault in faults)
            Console.Error.WriteLine($"{name}: {fault}");
        return faults.Count == 0 ? 0 : Failed;
    }

    void GoAtHome() => Game.Play(arguments, window =>
    {
        NoteFaults();
        _ = GoTo(window, null, () => CloseByHand(window));
    });

    /// <summary>On Windows a program can do what a click on the cross does.</summary>
    static void CloseByHand(GameWindow window)
    {
        if (!Process.GetCurrentProcess().CloseMainWindow())
            window.Close();
    }

    void GoApart()
    {
        var files = Directory.CreateTempSubdirectory("vorna-walk-").FullName;
        var options = new ServerOptions { DataFolder = Path.Combine(files, "server"), Start = ServerOptions.Wednesday, Speed = Ways.IsInRealTime(way) ? 1 : Speed, Ports = ServerPorts.Any, PlayMoney = 2_000, GivesChests = true, GivesRedPacks = true, ForcedReels = true, KnowsTheWay = !Ways.IsNew(way) };
        var server = arguments.Server == null ? Task.Run(() => ServerHost.StartAsync(options)).Result : null;
        server?.Messages.CodeSent += PhoneMessages.ShowCode;
        App.Restart();
        DeploymentSettings.Current = server?.Settings ?? Task.Run(() => ServerLink.AskAsync(arguments.Server!)).Result;
        Device.PersistentDataPath = Path.Combine(files, "player");
        NoteFaults();

        using (var window = arguments.OpenWindow())
        {
            FirstScene.Open();
            _ = GoTo(window, server, window.Close);
            window.Run();
        }
        Workers.Await(TimeSpan.FromSeconds(10));
        if (server != null)
            Task.Run(async () => await server.DisposeAsync()).Wait();
        Workers.CleanUp(files);
    }

    void NoteFaults()
    {
        Log.Written += (text, type, _) => Note(type == LogType.Exception ? text : null);
        Wiring.Found += Note;
    }

    async Task GoTo(GameWindow window, ServerHost? server, Action close)
    {
        // Windows of others open beside his.
        window.IsLeftAlone = true;
        var walker = new Node("Walker", Scene.Current.Root).AddComponent<Walker>();
        (walker.Server, walker.Speed, walker.Words) = (server, Speed, arguments.Rest);
        walker.onSeen.Add(screen => Save($"{walker.Seen.Count}-{screen}"));
        walker.onBrought.Add(friend => company.Add(Walk.Start(friend.Way, friend.Words, folder, arguments, DeploymentSettings.Current.AccountUrl, friend.Language)));

        var end = way(walker);
        while (!end.IsCompleted && walker.Waiting.Seconds < PatienceSeconds)
            await Task.WhenAny(end, Task.Delay(1000));
        if (!end.IsCompletedSuccessfully)
        {
            Save("stuck");
            Note(end.Exception?.ToString() ?? $"waited in vain for {walker.Waiting.What}");
        }
        if ((await Task.WhenAll(company)).Any(result => result != 0))
            Note("somebody who came along did not arrive");
        Console.WriteLine($"{name} took {Clock.RealTime:0} s and saw: {string.Join(", ", walker.Seen)}");
        hasEnded = true;
        close();
    }

    void Note(string? fault)
    {
        lock (faults)
            if (fault != null)
                faults.Add(fault);
    }

    void Save(string screen) => Painter.Save(Scene.Current.Root, Path.Combine(folder, $"{name}-{screen}.png"));
}
