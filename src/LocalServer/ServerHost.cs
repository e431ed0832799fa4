using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>The running game service: one process for the web services and all sockets.</summary>
public sealed class ServerHost : IAsyncDisposable
{
    const int MostStartAttempts = 5;

    static readonly IReadOnlyList<Type> Services = ServiceTypes.In([typeof(ServerHost).Assembly]);

    readonly WebApplication app;
    readonly ServerFolder folder;
    readonly PlayThread play;

    ServerHost(WebApplication app, ServerFolder folder, DeploymentSettings settings)
    {
        this.app = app;
        play = app.Services.GetRequiredService<PlayThread>();
        play.Start();
        this.folder = folder;
        Settings = settings;
    }

    /// <summary>What a client needs to reach this server.</summary>
    public DeploymentSettings Settings { get; }

    /// <summary>
    /// Does something where the server plays, between two of its steps, and returns when it is done. For whoever stands outside, such as a test:
    /// <c>host.Play((Accounts accounts) => accounts.BalanceOf(id))</c>.
    /// </summary>
    public T Play<TService, T>(Func<TService, T> work) where TService : notnull => play.Await(() => work(app.Services.GetRequiredService<TService>()));

    public void Play<TService>(Action<TService> work) where TService : notnull => Play((TService service) =>
    {
        work(service);
        return true;
    });

    /// <summary>Moves the server's time on. What falls due on the way has happened, each at its moment, when this returns.</summary>
    public void Advance(TimeSpan span) => play.Advance(span);

    /// <summary>Where the database of before lies when it was found damaged at the start.</summary>
    public string? DamagedDatabase => app.Services.GetRequiredService<Database>().Damaged;

    /// <summary>From when the copy is that took its place.</summary>
    public DateTime? DatabaseCopiedAt => app.Services.GetRequiredService<Database>().CopiedAt;

    /// <summary>The server runs in the client of this player.</summary>
    public void RunsWith(int player) => Play((Pots pots) => pots.RunsWith(player));

    /// <summary>What phones and mail boxes would get.</summary>
    public TextMessages Messages => app.Services.GetRequiredService<TextMessages>();

    /// <summary>Throws when another server uses the data folder.</summary>
    public static Task<ServerHost> StartAsync(ServerOptions options) =>
        StartAsync(options, ServerFolder.TryTake(options.DataFolder)
            ?? throw new InvalidOperationException($"Another server uses {options.DataFolder}"));

    /// <param name="announce">Hears early where the server will be, if nobody takes a port meanwhile.</param>
    internal static async Task<ServerHost> StartAsync(ServerOptions options, ServerFolder folder, Action<DeploymentSettings>? announce = null)
    {
        try
        {
            for (var attempt = 1; ; attempt++)
            {
                var ports = FreePorts(options.Listen, options.Ports ?? LastPorts(options, folder));
                var settings = SettingsOf(options, folder, ports);
                announce?.Invoke(settings);
                var (app, serve) = Build(options, folder, settings, ports);
                try
                {
                    // It has its port beside those of the web, and takes it when it is made.
                    app.Services.GetRequiredService<VoiceRelay>();
                    await app.StartAsync();
                    serve.SetResult(Furnish(app, ports));
                    folder.Publish(settings);
                }
                catch (Exception exception)
                {
                    await app.DisposeAsync();
                    if ((exception.InnerException is AddressInUseException || exception is SocketException { SocketErrorCode: SocketError.AddressAlreadyInUse }) && attempt < MostStartAttempts)
                        continue;
                    throw;
                }
                var host = new ServerHost(app, folder, settings);
                host.Messages.CodeSent += folder.Tell;
                return host;
            }
        }
        catch
        {
            folder.Dispose();
            throw;
        }
    }

    /// <summary>Runs the server alone until the process is told to end.</summary>
    public static async Task<int> RunAsync(ServerOptions options)
    {
        if (ServerFolder.TryTake(options.DataFolder) is not { } folder)
        {
            Console.Error.WriteLine($"A server already runs on {options.DataFolder}: the game is open, or another server is. Close it, start this one, and open the game again; it will play here.");
            return 1;
        }
        await using var console = new ConsoleLines();
        await using var host = await StartAsync(options with { Console = console }, folder);
        host.Messages.CodeSent += (address, code) => console.Add($"Message to {address}: the code is {code}");
        console.Add($"The server is ready. Play on it with --server {host.Settings.AccountUrl}");
        await host.WaitForSignal();
        return 0;
    }

    public async ValueTask DisposeAsync()
    {
        await End(app, play);
        folder.Dispose();
    }

    /// <summary>First nobody comes in any more, then the play ends, and only then what it writes to is closed.</summary>
    static async Task End(WebApplication app, PlayThread play)
    {
        await app.StopAsync();
        await play.DisposeAsync();
        await app.DisposeAsync();
    }

    async Task WaitForSignal()
    {
        var ended = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var closeConsole = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        await ended.Task;

        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            ended.TrySetResult();
            // Once this returns Windows ends the program, and nothing would be put away.
            if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT)
                Thread.Sleep(Timeout.Infinite);
        }
    }

    /// <summary>Whoever comes before everything is ready waits for it.</summary>
    static (WebApplication App, TaskCompletionSource<RequestDelegate> Serve) Build(ServerOptions options, ServerFolder folder, DeploymentSettings settings, ServerPorts ports)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = options.DataFolder });
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => Listen(kestrel, options.Listen, ports));
        var clock = new ServerClock(options.Speed, options.Start);
        // Only what the services make themselves is closed with them, and a file that stays open can't be moved or deleted on Windows.
        builder.Services.AddSingleton<ILoggerProvider>(_ => new LogFile(Path.Combine(options.DataFolder, "server.log"), options.Console, clock));
        builder.Logging.AddFilter("Microsoft", LogLevel.Warning);
        builder.Services.AddSingleton<IHostLifetime, QuietLifetime>();
        builder.Services.Configure<HostOptions>(host => host.ShutdownTimeout = TimeSpan.FromSeconds(1));
        builder.Services.AddSingleton(options);
        builder.Services.AddSingleton(settings);
        builder.Services.AddSingleton(clock).AddSingleton<PlayThread>();
        builder.Services.AddSingleton(provider => new Database(Path.Combine(options.DataFolder, "game.db"), provider.GetRequiredService<ILogger<Database>>()));
        builder.Services.AddSingleton(_ => GoodsCatalogue.Load(options.AssetsFolder));
        builder.Services.AddSingleton(folder.Keys);
        builder.Services.AddSingleton<RequestCipher>().AddSingleton<Happenings>().AddSingleton<PageFacts>().AddSingleton<HandlerTable>().AddSingleton<RoomCalls>().AddSingleton<SocketServer>().AddSingleton<ApiRouter>()
            .AddSingleton<RoomApiRouter>();
        foreach (var service in Services)
            builder.Services.AddSingleton(service);
        var app = builder.Build();
        var serve = new TaskCompletionSource<RequestDelegate>(TaskCreationOptions.RunContinuationsAsynchronously);
        app.UseWebSockets();
        app.Run(async http => await (await serve.Task)(http));
        return (app, serve);
    }

    /// <summary>Only a server that has its ports looks at what the last one has left: it is told once.</summary>
    static RequestDelegate Furnish(WebApplication app, ServerPorts ports)
    {
        var happenings = app.Services.GetRequiredService<Happenings>();
        var handlers = app.Services.GetRequiredService<HandlerTable>();
        var router = app.Services.GetRequiredService<ApiRouter>();
        var (database, clock) = (app.Services.GetRequiredService<Database>(), app.Services.GetRequiredService<ServerClock>());
        LostYears.MakeUp(database, clock);
        var created = Services.Select(app.Services.GetRequiredService).ToArray();
        var rooms = app.Services.GetRequiredService<RoomApiRouter>();
        var facts = app.Services.GetRequiredService<PageFacts>();
        foreach (var service in created)
        {
            BeginsAttribute.Plan(service, clock);
            happenings.Add(service);
            handlers.Add(service);
            router.Add(service);
            rooms.Add(service);
            facts.Add(service);
        }
        clock.Leapt = by =>
        {
            LostYears.MakeUp(database, clock, by);
            happenings.Tell(new CalendarLeapt(by));
        };
        happenings.Tell(new ServerBegins());
        var sockets = app.Services.GetRequiredService<SocketServer>();
        var late = app.Services.GetRequiredService<LateAnswers>();
        var limit = new RequestLimit(clock);
        return http => http.Connection.LocalPort switch
        {
            var port when port == ports.Hall => sockets.Serve(http, SocketKind.Hall),
            var port when port == ports.Game => sockets.Serve(http, SocketKind.Game),
            var port when port == ports.Gateway => sockets.Serve(http, SocketKind.Gateway),
            var port when port == ports.Room => sockets.Serve(http, SocketKind.Room),
            _ when !limit.Allows(http.Connection.RemoteIpAddress) => Results.StatusCode(StatusCodes.Status429TooManyRequests).ExecuteAsync(http),
            _ when RoomApiRouter.Serves(http.Request.Path) => late.Send(http, rooms.Answer),
            _ => late.Send(http, router.Answer),
        };
    }

    static void Listen(KestrelServerOptions kestrel, IPAddress address, ServerPorts ports)
    {
        kestrel.AddServerHeader = false;
        kestrel.Limits.MaxRequestBodySize = 1024 * 1024;
        kestrel.Limits.RequestHeadersTimeout = TimeSpan.FromSeconds(10);
        var limit = new ConnectionLimit();
        foreach (var port in (int[])[ports.Hall, ports.Game, ports.Gateway, ports.Room, ports.Web])
            kestrel.Listen(address, port, listen => listen.Use(limit.Guard));
    }

    static DeploymentSettings SettingsOf(ServerOptions options, ServerFolder folder, ServerPorts ports)
    {
        var host = options.Listen.Equals(IPAddress.Any) ? OwnAddress() : options.Listen.ToString();
        return DeploymentSettings.Load(Path.Combine(options.DataFolder, "deployment.json"))
            .On(host, ports.Hall, ports.Game, ports.Gateway, ports.Room, ports.Web) with
        {
            RestPublicKey = ServerKeys.PublicText(folder.Keys.Rest),
            RoomPublicKey = ServerKeys.PublicText(folder.Keys.RoomApi),
        };
    }

    /// <summary>This machine's address in its network, under which friends reach it.</summary>
    static string OwnAddress() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(network => network is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
        .OrderByDescending(network => network.GetIPProperties().GatewayAddresses.Count)
        .SelectMany(network => network.GetIPProperties().UnicastAddresses)
        .Select(unicast => unicast.Address)
        .FirstOrDefault(address => address.AddressFamily == AddressFamily.InterNetwork)?.ToString() ?? IPAddress.Loopback.ToString();

    static ServerPorts LastPorts(ServerOptions options, ServerFolder folder) =>
        options.WebPort == 0 ? folder.LastPorts : folder.LastPorts with { Web = options.WebPort };

    static ServerPorts FreePorts(IPAddress address, ServerPorts wishes)
    {
        var held = new List<TcpListener>();
        // Windows lets two programs listen at one port under different addresses, and this computer would no longer reach the other one.
        var others = OperatingSystem.IsWindows() ? IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners() : [];
        try
        {
            var (hall, game, gateway, room, web) = wishes;
            return new(Free(hall), Free(game), Free(gateway), Free(room, alsoForVoices: true), Free(web));
        }
        finally
        {
            held.ForEach(listener => listener.Dispose());
        }

        int Free(int wished, bool alsoForVoices = false)
        {
            if (Array.Exists(others, other => other.Port == wished))
                return Free(0);
            var listener = new TcpListener(address, wished);
            try
            {
                listener.Start();
                held.Add(listener);
                if (alsoForVoices && wished != 0)
                    new UdpClient((IPEndPoint)listener.LocalEndpoint).Dispose();
            }
            catch (SocketException) when (wished != 0)
            {
                return Free(0);
            }
            return ((IPEndPoint)listener.LocalEndpoint).Port;
        }
    }

    /// <summary>Inside a client the host must not take the process's signals.</summary>
    sealed class QuietLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
