using System.Collections.Concurrent;
using System.Globalization;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>
/// The whole client without a window, against a real local server over real sockets. The test lets its frames run; calls that wait for the server
/// or the network block the test, never the frames. With a folder in VORNA_PICTURES it draws what the test saw.
/// The computer's clock goes with the frames, so that neither luck nor a busy machine decides. Nobody should stay in a room or a game while a test lets days pass:
/// the server plays all of them with him.
/// </summary>
public sealed class TestClient : IDisposable
{
    /// <summary>A server makes its keys at its first start, which takes long; those of tests share them.</summary>
    static readonly ConcurrentDictionary<string, string> keys = [];

    readonly string files = Path.Combine(Path.GetTempPath(), $"vorna-test-{Guid.NewGuid():N}");
    readonly bool isNew, isLively;
    readonly int? late;
    DateTimeOffset now;
    ServerHost? host;
    DeploymentSettings settings = new();

    /// <summary>What this run of the client has logged.</summary>
    public List<(LogType Type, string Text)> Entries { get; private set; } = [];

    /// <param name="kinds">What counts as a failure; exceptions, when nothing is named.</param>
    public void AssertNothingFailed(params LogType[] kinds)
    {
        (LogType Type, string Text)[] entries;
        lock (Entries)
            entries = [.. Entries];
        var failures = entries.Where(entry => kinds is [] ? entry.Type == LogType.Exception : kinds.Contains(entry.Type)).Select(entry => entry.Text).Distinct().ToArray();
        if (failures.Length > 0)
            Assert.Fail(string.Join("\n", failures));
    }

    /// <summary>A minute before the next day of the game: for tests of what is limited by the day.</summary>
    public static readonly DateTimeOffset LastMinute = GameDay.Of(ServerOptions.Wednesday).Next.Start - TimeSpan.FromMinutes(1);

    /// <summary>Midnight UTC has passed, and the day of the game hasn't: whoever takes the one for the other is found out.</summary>
    public static readonly DateTimeOffset Night = LastMinute - TimeSpan.FromHours(4);

    /// <param name="isNew">Players are shown what there is, as in life. All others have seen everything.</param>
    /// <param name="start">The server's time at first.</param>
    /// <param name="isLively">The house tells its news, and its people give, play and talk in rooms by themselves, as in life. Else no test meets them by luck.</param>
    /// <param name="late">Some answers come later than those to newer questions, drawn with this seed. VORNA_LATE gives one to every test.</param>
    public TestClient(bool isNew = false, DateTimeOffset? start = null, bool isLively = false, int? late = null)
    {
        (this.isNew, this.isLively, now) = (isNew, isLively, start ?? ServerOptions.Wednesday);
        this.late = late ?? (int.TryParse(Environment.GetEnvironmentVariable("VORNA_LATE"), CultureInfo.InvariantCulture, out var seed) ? seed : null);
        StartServer();
        Open("first");
    }

    /// <summary>Starts the client afresh, as after closing the window. Each profile is a player of its own on this server.</summary>
    /// <param name="withStart">Whether the start screen stays and lets the player in; else the test does it.</param>
    /// <param name="before">What has happened to the device before this start.</param>
    public void Open(string profile, bool withStart = false, Action? before = null)
    {
        Close();
        App.Restart();
        TestApp.MoveClocks();
        Entries = TestApp.ListenToLog();
        DeploymentSettings.Current = settings;
        Device.PersistentDataPath = Path.Combine(files, profile);
        before?.Invoke();
        FirstScene.Open();
        TestApp.Run(0.1);
        // A network that a test has cut would be found again within three seconds.
        Intel.Inst.Enabled = false;
        if (!withStart)
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIStart);
    }

    public ServerHost Server => host!;

    /// <summary>Where the server keeps its files.</summary>
    public string ServerFolder => Path.Combine(files, "server");

    public string ServerLog
    {
        get
        {
            using var log = new StreamReader(new FileStream(Path.Combine(ServerFolder, "server.log"), FileMode.OpenOrCreate, FileAccess.Read, FileShare.ReadWrite));
            return log.ReadToEnd();
        }
    }

    /// <summary>A new player has tapped his way to his first table.</summary>
    public void GoToTable()
    {
        Open("player", withStart: true);
        var newcomer = new Node("Newcomer", Scene.Current.Root).AddComponent<Newcomer>();
        TestApp.Until(() => newcomer.Seen.Contains("table"), TestApp.GameSpeed);
        newcomer.Node.Destroy();
    }

    /// <summary>He is no guest any more: he may buy and give.</summary>
    public void LinkPhone()
    {
        LinkPhone(PlayerData.Inst.id);
        PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
        PlayerData.UpdatePlayerLoginType((int)LoginType.MOBILE);
    }

    public void LinkPhone(int player) =>
        Server.Play((Contacts contacts) => contacts.Link(new PhoneNumber("49", $"{612345 + player}"), player, new Contacts.Password([], [])));

    public long CoinsOf(int player) => Server.Play((Purse purse) => purse.BalanceOf(player).Coins);

    public static void Close()
    {
        if (!App.IsQuitting)
            Scene.Current.Quit();
        PlayerPrefs.Save();
    }

    /// <summary>The player closes the game, and the server's time goes on without him.</summary>
    public void StayAway(TimeSpan span)
    {
        Close();
        if (!SpinWait.SpinUntil(() => Server.Play((OnlinePlayers online) => !online.Ids.Any()), TimeSpan.FromSeconds(30)))
            throw new TimeoutException("the server still sees him");
        Server.Advance(span);
    }

    /// <summary>His line breaks, and the hall notices it before he is back: else he has never been away for it.</summary>
    public void LoseLine()
    {
        var player = PlayerData.Inst.id;
        EventManager.Inst.lostNet.Invoke();
        while (Server.Play((OnlinePlayers online) => online.Has(player)))
            Echo.Await();
    }

    /// <summary>Logs in with the stored login, or as a new guest, and waits for the hall.</summary>
    public static void LogIn()
    {
        Enter();
        TestApp.Until(() => PlayerData.Inst.IsLogined);
        // The cards of the games come a frame after the hall.
        Scene.Current.Step();
    }

    /// <summary>He has learned the board game and knows the hall, and is shown everything else.</summary>
    public static void LogInAfterFirstGame()
    {
        LogIn();
        GuidedGame.Finish();
        TestApp.Until(() => TutorialController.Inst.HaveInit);
        for (var hint = TutorialEnum.HintPlay; hint <= TutorialEnum.HintFriends; hint++)
            Learn(hint);
    }

    /// <summary>He knows this already. A lesson that has begun meanwhile is over too, since a slow machine gives it the time.</summary>
    public static void Learn(TutorialEnum lesson)
    {
        if (TutorialController.Inst.GetCurrentTutorialConfigId == lesson)
            TutorialController.Inst.Finish();
        else
            TutorialController.Inst.FinishTutorialDirectly(lesson);
    }

    /// <inheritdoc cref="TestApp.Settle"/>
    public static void Settle() => TestApp.Settle();

    /// <summary>Begins the login without the start screen.</summary>
    public static void Enter() => LoginHttpRequest.Inst.RequestGatewayUrl(EnterHall, EnterHall);

    static void EnterHall()
    {
        if (!PlayerData.HasLoginInfo)
        {
            GameMain.m_inst.LoginType = LoginType.GUEST;
            LoginHttpRequest.Inst.StartGuestLogin();
            return;
        }
        PlayerData.Inst.ParseData(PlayerData.GetUserInfo());
        HallNet.Inst.StartConnect();
    }

    public void StartServer()
    {
        var options = new ServerOptions { DataFolder = Path.Combine(files, "server"), Speed = 0, Start = now, PlayMoney = 2_000, GivesChests = true, GivesRedPacks = true, ForcedReels = true, KnowsTheWay = !isNew, Late = late, QuietHouse = !isLively, Ports = host == null ? OwnPorts.Next() : ServerPorts.Of(settings) };
        Directory.CreateDirectory(ServerFolder);
        foreach (var (name, key) in keys.Where(key => !File.Exists(Path.Combine(ServerFolder, key.Key))))
            File.WriteAllText(Path.Combine(ServerFolder, name), key);
        host = Task.Run(() => ServerHost.StartAsync(options)).GetAwaiter().GetResult();
        foreach (var file in Directory.GetFiles(ServerFolder, "*.key"))
            keys[Path.GetFileName(file)] = File.ReadAllText(file);
        settings = host.Settings;
        TestApp.Server = host;
    }

    public void ForgetPlayers()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(files, "server"), "game.db*"))
            File.Delete(file);
    }

    /// <summary>Its data stays, and so do its addresses.</summary>
    public void StopServer()
    {
        if (TestApp.Server == host)
            now = Server.Play((ServerClock clock) => clock.Now);
        TestApp.Server = null;
        Task.Run(async () => await host!.DisposeAsync()).GetAwaiter().GetResult();
    }

    /// <summary>It dies in the middle: whoever starts the next one finds what was on the disk at this moment, and nothing that a server says or does when it ends well.</summary>
    public void KillServer()
    {
        var left = Path.Combine(files, "left");
        Directory.CreateDirectory(left);
        string[] database = ["game.db", "game.db-wal"];
        Server.Play((Database _) =>
        {
            foreach (var file in database)
                File.Copy(Path.Combine(ServerFolder, file), Path.Combine(left, file), overwrite: true);
        });
        StopServer();
        ForgetPlayers();
        foreach (var file in database)
            File.Move(Path.Combine(left, file), Path.Combine(ServerFolder, file));
    }

    public void Dispose()
    {
        Close();
        StopServer();
        Workers.CleanUp(files);
    }
}
