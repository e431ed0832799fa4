using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>The game in its window, with the server of this machine.</summary>
static class Game
{
    public static string FolderOf(string profile) => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Vorna",
        profile.Length > 0 ? $"player-{Path.GetFileName(profile)}" : "player");

    /// <summary>Keeps the first slash of a path in its place among Arabic words.</summary>
    const char LeftToRight = '\u200E';

    static string? friend;
    static ServerOptions options = null!;
    static ServerLink? link;
    static Task<DeploymentSettings> server = null!;

    /// <summary>Why this device doesn't know who plays on it, if so.</summary>
    static Task<string?> hindrance = null!;

    /// <summary>Known long before the server is ready.</summary>
    static readonly TaskCompletionSource<DeploymentSettings> announced = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>The server of this computer runs in this window.</summary>
    public static bool RunsServer => link is { IsHost: true };

    public static int Play(Arguments arguments) => Play(arguments, static _ => { });

    /// <param name="begun">Gets the window before its first frame.</param>
    public static int Play(Arguments arguments, Action<GameWindow> begun)
    {
        var folder = FolderOf(Launch.Profile);
        if (OwnWindow.Take(folder) is not { } place)
        {
            Console.WriteLine("Vorna is open already. Its window comes to the front.");
            return 0;
        }
        (friend, options) = (arguments.Server, arguments.ServerOptions);
        OpenServer();
        App.Restart();
        Device.PersistentDataPath = folder;
        hindrance = Task.Run(static () => OwnFiles.Await());
        try
        {
            _ = Templates.Prepare(UIDataMgr.UIStart.path);
            _ = Task.Run(static () => GameConfigs.Instance);
            using var window = arguments.OpenWindow();
            Start(ShowLogo(), arguments.Frames != null);
            begun(window);
            window.Run();
            PlayerPrefs.Save();
            return 0;
        }
        finally
        {
            place.Dispose();
            CloseServer();
        }
    }

    /// <summary>The server starts beside the window, unless a friend's is used.</summary>
    static void OpenServer() => server = Task.Run(static async () =>
    {
        if (friend != null)
            return await ServerLink.AskAsync(friend);
        link = await ServerLink.OpenAsync(options, static settings => announced.TrySetResult(settings));
        link.Moved += static settings => DeploymentSettings.Current = settings;
        link.CodeSent += PhoneMessages.ShowCode;
        link.Outdated += static () => Loom.QueueOnMainThread(static () => _ = Tell("server_failed", "server_older_text", options.DataFolder, "confirm"));
        return link.Settings;
    });

    /// <summary>What is to be seen until the client has started. The start screen takes over the logo from here.</summary>
    static Node ShowLogo()
    {
        var screen = new Node("Logo", Scene.Current.Root) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        screen.AddComponent<Image>().Fill = "#0B5A80";
        ShowPicture(screen);
        return screen;
    }

    /// <summary>It is read on a worker: the client starts meanwhile, and no frame waits for it.</summary>
    static async void ShowPicture(Node screen)
    {
        var logo = await Task.Run(static () =>
        {
            var read = Pictures.Load("Textures/Look/logo");
            _ = read?.Texture.Image;
            return read;
        });
        if (screen.IsDestroyed)
            return;
        var top = new Vector2(0.5f, 1);
        var picture = new Node("Picture", screen) { AnchorMin = top, AnchorMax = top, Pivot = top, AnchoredPosition = new Vector2(0, -592), SizeDelta = new Vector2(780, 268.5f) };
        picture.AddComponent<Image>().Sprite = logo;
    }

    static async void Start(Node logo, bool isMeasured)
    {
        var root = FirstScene.Build();
        while (await hindrance is { } text)
        {
            await Tell("server_failed", text, Device.PersistentDataPath, "try_again");
            hindrance = Task.Run(static () => OwnFiles.Await());
        }
        LanguageManager.Inst.Choose();
        var ready = new TaskCompletionSource<DeploymentSettings>(TaskCreationOptions.RunContinuationsAsynchronously);
        var startScreen = Task.CompletedTask;
        var beginsEarly = await Task.WhenAny(announced.Task, server) == announced.Task;
        if (beginsEarly)
        {
            DeploymentSettings.Current = await announced.Task;
            ServerStart.Await(DeploymentSettings.Current, ready.Task);
            startScreen = Begin(root, logo, isMeasured);
        }
        while (await ReachServer() is { } failure)
        {
            await startScreen;
            await AskToTryAgain(failure);
            OpenServer();
        }
        if (link is { DatabaseCopiedAt: not null } or { DamagedDatabase: not null })
            await startScreen;
        if (link?.DatabaseCopiedAt is { } time)
            await TellOfCopy(time);
        else if (link?.DamagedDatabase is { } file)
            await TellOfLoss(file);
        ready.SetResult(DeploymentSettings.Current);
        if (!beginsEarly)
            _ = Begin(root, logo, isMeasured);
    }

    /// <summary>Ends when the start screen is there.</summary>
    static Task Begin(Node root, Node logo, bool isMeasured)
    {
        var shown = new TaskCompletionSource();
        root.AddComponent<GameMain>();
        EventManager.AddEvent<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, root, static _ => Task.Run(static () => link?.IsOf(PlayerData.Inst.id)));
        RoutineManager.WaitForUntil(static () => UIManager.Inst.CurrentUI != null, () =>
        {
            logo.Destroy();
            if (isMeasured)
                Console.WriteLine(FormattableString.Invariant($"start screen after {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s"));
            shown.SetResult();
        });
        return shown.Task;
    }

    /// <summary>Gives the text that says why there is none to play on, if so.</summary>
    static async Task<string?> ReachServer()
    {
        try
        {
            var found = await server;
            if (!PlainConnections.IsAllowed(new Uri(found.AccountUrl)))
                return "friend_server_far_text";
            // The server can have moved since.
            DeploymentSettings.Current = link?.Settings ?? found;
            return null;
        }
        catch (Exception x)
        {
            Log.Exception(x, "game server");
            return friend != null ? "friend_server_failed_text" : x is NewerDatabaseException ? "server_older_text" : x is JsonException ? "server_damaged_text"
                : x is DiskFullException { IsHeld: true } || FinishedFile.IsHeld(x) ? "own_files_held_text" : "server_failed_text";
        }
    }

    static Task AskToTryAgain(string failure) => Tell("server_failed", failure, friend ?? options.DataFolder, "try_again");

    static Task TellOfCopy(DateTime time) => Tell("coins_copied", "coins_copied_text",
        time.ToLocalTime().ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture), "play_on");

    static Task TellOfLoss(string file) => Tell("coins_lost", "coins_lost_text", file, "start_anew");

    /// <summary>Ends when it has been read.</summary>
    static Task Tell(string title, string text, string detail, string button)
    {
        var answer = new TaskCompletionSource();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            TextTitle = title,
            TextValue = text,
            Params = [LeftToRight + detail],
            TextOK = button,
            MsgBoxType = MsgBoxType.OK,
            FuncOK = answer.SetResult,
            FuncClose = answer.SetResult,
        });
        return answer.Task;
    }

    static void CloseServer() => Task.Run(static async () =>
    {
        if (await Task.WhenAny(server, Task.Delay(TimeSpan.FromSeconds(5))) != server || link == null)
            return;
        await LetOthersFinish(link);
        await link.DisposeAsync();
    }).Wait();

    /// <summary>The games of other windows run in this process too.</summary>
    static async Task LetOthersFinish(ServerLink link)
    {
        // The own seat is empty as soon as the server has noticed.
        await Task.Delay(200);
        if (!link.IsNeeded)
            return;
        try
        {
            Console.WriteLine("Somebody else still plays on this computer. The server ends when that game does, or with Ctrl+C.");
        }
        catch (IOException)
        {
            // The console was closed, and the game with it.
        }
        while (link.IsNeeded)
            await Task.Delay(1000);
    }
}
