using System.Net;

namespace Vorna.LocalServer;

public sealed record ServerOptions
{
    /// <summary>Where accounts, keys and the running server's addresses are kept. One server at a time uses a folder.</summary>
    public string DataFolder { get; init; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Vorna", "server");

    /// <summary>Only this machine reaches the server, unless told otherwise.</summary>
    public IPAddress Listen { get; init; } = IPAddress.Loopback;

    /// <summary>The folder with the pictures that the server hands out.</summary>
    public string AssetsFolder { get; init; } = FindAssets();

    /// <summary>Wished ports, or else those of the last time, under which friends know the server. One that is taken is replaced by a free one, and so is 0.</summary>
    public ServerPorts? Ports { get; init; }

    /// <summary>The port that friends are told, or 0. The others stay as they were, so that whoever plays finds a server again that has been started anew.</summary>
    public int WebPort { get; init; }

    /// <summary>How much faster than in life the server's time goes. With 0 it stands until <see cref="ServerHost.Advance"/> moves it.</summary>
    public double Speed { get; init; } = 1;

    /// <summary>When tests, walks and benchmarks begin: they find the same events and the same evenings whenever they run.</summary>
    public static readonly DateTimeOffset Wednesday = new(2026, 6, 3, 12, 0, 0, TimeSpan.Zero);

    /// <summary>What time it is when the server starts; the machine's time, when nothing is said.</summary>
    public DateTimeOffset? Start { get; init; }

    /// <summary>What each account gets for the cashier in a week, in US cents. No real money is taken.</summary>
    public int PlayMoney { get; init; } = 100;

    /// <summary>Developers can say what their dice show.</summary>
    public bool ForcedDice { get; init; }

    /// <summary>Developers can say what the reels of the slot machine show.</summary>
    public bool ForcedReels { get; init; }

    /// <summary>Developers get a chest by asking for it.</summary>
    public bool GivesChests { get; init; }

    /// <summary>Developers get a red pack by writing "/redpack 800" in a room.</summary>
    public bool GivesRedPacks { get; init; }

    /// <summary>Whoever signs up has been shown everything already. For tests and walks that are about something else.</summary>
    public bool KnowsTheWay { get; init; }

    /// <summary>The house tells no news, and its people begin nothing by themselves in rooms; they come, answer and join in. For tests that are about something else.</summary>
    public bool QuietHouse { get; init; }

    /// <summary>For tests: some answers are late, drawn with this seed.</summary>
    public int? Late { get; init; }

    /// <summary>Where the log is written too.</summary>
    internal ConsoleLines? Console { get; init; }

    /// <summary>Beside the program, or in the repository in which it was built.</summary>
    static string FindAssets()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (folder.Parent != null && !Directory.Exists(Path.Combine(folder.FullName, "assets")))
            folder = folder.Parent;
        return Path.Combine(folder.FullName, "assets");
    }
}

public sealed record ServerPorts(int Hall, int Game, int Gateway, int Room, int Web)
{
    public static readonly ServerPorts Any = new(0, 0, 0, 0, 0);

    public static readonly ServerPorts Usual = Of(new DeploymentSettings());

    public static ServerPorts Of(DeploymentSettings settings) => new(
        PortOf(settings.HallSocket), PortOf(settings.GameSocket), PortOf(settings.GatewaySocket), PortOf(settings.RoomSocket),
        PortOf(settings.AccountUrl));

    static int PortOf(string address) => new Uri(address).Port;
}
