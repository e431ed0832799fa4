
namespace Vorna.LocalServer;

/// <summary>
/// A client's way to this machine's server. It uses the one that runs, or starts it in this process; and when the process
/// that ran it ends, one of the other clients goes on with it at the same addresses.
/// </summary>
public sealed class ServerLink : IAsyncDisposable
{
    const int LongestSettings = 64 * 1024;
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);
    static readonly TimeSpan StartingPause = TimeSpan.FromMilliseconds(30);
    static readonly TimeSpan WatchPause = TimeSpan.FromMilliseconds(500);

    /// <summary>A server is silent for so many pauses before it is taken for hanging. On a busy machine they take longer, as its answer does.</summary>
    const int SilentPauses = 80;
    static readonly TimeSpan SilentPause = TimeSpan.FromMilliseconds(50);

    readonly CancellationTokenSource closing = new();
    readonly Task<ServerHost?> host;
    volatile DeploymentSettings settings;
    volatile int player;

    ServerLink(ServerHost own)
    {
        settings = own.Settings;
        host = Task.FromResult<ServerHost?>(own);
        Listen(own);
    }

    ServerLink(DeploymentSettings settings, ServerOptions options)
    {
        this.settings = settings;
        host = Follow(options);
    }

    /// <summary>What the client needs to reach the server. A server that comes back can have other ports.</summary>
    public DeploymentSettings Settings => settings;

    /// <summary>The server is somewhere else from now on. Comes on any thread.</summary>
    public event Action<DeploymentSettings>? Moved;

    /// <summary>A code for a phone or a mail box, whichever of the computer's clients runs the server. Comes on any thread.</summary>
    public event Action<string, string>? CodeSent;

    /// <summary>The server has ended, and only a newer version of the program can go on with it. Comes on any thread, once.</summary>
    public event Action? Outdated;

    /// <summary>True while the server runs in this process.</summary>
    public bool IsHost => host is { IsCompletedSuccessfully: true, Result: not null };

    /// <summary>Where the players' old database lies when it was found damaged as the server started in this process.</summary>
    public string? DamagedDatabase => IsHost ? host.Result!.DamagedDatabase : null;

    /// <summary>From when the copy is that took its place.</summary>
    public DateTime? DatabaseCopiedAt => IsHost ? host.Result!.DatabaseCopiedAt : null;

    /// <param name="announce">Hears early where the server will be, when it starts in this process.</param>
    public static async Task<ServerLink> OpenAsync(ServerOptions options, Action<DeploymentSettings>? announce = null)
    {
        using var patience = new CancellationTokenSource(Patience);
        for (; !patience.IsCancellationRequested; await Task.Delay(StartingPause))
        {
            if (ServerFolder.TryTake(options.DataFolder) is { } folder)
            {
                var host = await ServerHost.StartAsync(options, folder, announce);
                return new ServerLink(host);
            }
            if (ServerFolder.ReadRunning(options.DataFolder) is { } running && await Answers(running))
                return new ServerLink(running, options);
        }
        throw new TimeoutException("The server of another client does not come up");
    }

    /// <summary>False when the server is just ending. A window that hangs holds its place and answers nobody, which throws.</summary>
    static async Task<bool> Answers(DeploymentSettings server)
    {
        using var giveUp = new CancellationTokenSource();
        var answer = Ask(server.AccountUrl, giveUp.Token);
        for (var pause = 0; pause < SilentPauses && !answer.IsCompleted; pause++)
            await Task.WhenAny(answer, Task.Delay(SilentPause));
        if (!answer.IsCompleted)
            await giveUp.CancelAsync();
        try
        {
            _ = await answer;
            return true;
        }
        catch (HttpRequestException)
        {
            return false;
        }
        catch (OperationCanceledException silence)
        {
            throw new TimeoutException("The server of another client does not answer", silence);
        }
    }

    /// <summary>The settings for a friend's server, asked from its web address such as http://192.168.1.20:8080, also when it is given without http.</summary>
    public static Task<DeploymentSettings> AskAsync(string webAddress) => Ask(webAddress, default);

    static async Task<DeploymentSettings> Ask(string webAddress, CancellationToken giveUp)
    {
        if (!webAddress.Contains("://"))
            webAddress = "http://" + webAddress;
        using var http = new HttpClient { Timeout = Patience, MaxResponseContentBufferSize = LongestSettings };
        return DeploymentSettings.Parse(await http.GetStringAsync(new Uri(new Uri(webAddress), DeploymentEndpoint.Path), giveUp));
    }

    /// <summary>Who plays in this client.</summary>
    public void IsOf(int playerId)
    {
        player = playerId;
        if (IsHost)
            host.Result!.RunsWith(playerId);
    }

    /// <summary>Whether somebody plays on the server in this process; his game would end with it.</summary>
    public bool IsNeeded => IsHost && host.Result!.Play((RunningGames games) => games.IsAnybodyPlaying);

    public async ValueTask DisposeAsync()
    {
        await closing.CancelAsync();
        if (await host is { } own)
            await own.DisposeAsync();
        closing.Dispose();
    }

    /// <summary>Knows where the server is, until this client itself goes on with it.</summary>
    async Task<ServerHost?> Follow(ServerOptions options)
    {
        HashSet<string> heard = [.. ServerFolder.ReadMessages(options.DataFolder).Select(static message => message.Mark)];
        var isOutdated = false;
        while (!closing.IsCancellationRequested)
        {
            try
            {
                if (!isOutdated && ServerFolder.TryTake(options.DataFolder) is { } folder)
                {
                    var own = await ServerHost.StartAsync(options with { Ports = ServerPorts.Of(settings) }, folder);
                    Listen(own);
                    if (player != 0)
                        own.RunsWith(player);
                    MoveTo(own.Settings);
                    return own;
                }
            }
            catch (NewerDatabaseException)
            {
                isOutdated = true;
                Outdated?.Invoke();
            }
            catch (Exception failure)
            {
                Console.Error.WriteLine($"The server could not be taken over, which is tried again: {failure.Message}");
            }
            if (ServerFolder.ReadRunning(options.DataFolder) is { } running)
                MoveTo(running);
            foreach (var (mark, address, code) in ServerFolder.ReadMessages(options.DataFolder))
                if (heard.Add(mark))
                    TellCode(address, code);
            await Task.Delay(WatchPause, closing.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
        return null;
    }

    void Listen(ServerHost own) => own.Messages.CodeSent += TellCode;

    void TellCode(string address, string code) => CodeSent?.Invoke(address, code);

    void MoveTo(DeploymentSettings found)
    {
        if (found == settings)
            return;
        settings = found;
        Moved?.Invoke(found);
    }
}
