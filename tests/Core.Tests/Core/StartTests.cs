using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using Vorna.Engine;

namespace Vorna.Tests;

public partial class StartTests
{
    readonly List<string> heard = [];

    public StartTests()
    {
        App.Restart();
        Clock.MoveByHand();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_client_starts_with_and_without_its_packaged_files(bool withFiles)
    {
        if (!withFiles)
            Templates.Root = Device.PersistentDataPath;
        var log = TestApp.ListenToLog();

        var main = FirstScene.Open();
        TestApp.Run(0.5);

        Assert.DoesNotContain(log, line => line.Type == LogType.Exception);
        Assert.Same(main, GameMain.m_inst);
        Assert.True(SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN));
        Assert.Equal(withFiles, GameConfigs.LogEnabled);
        Assert.NotEmpty(GameData.Inst.DeviceId);
        Assert.NotNull(main.GetComponent<HallManager>());
        Assert.Single(main.Node.GetComponents<SentiChecker>());
    }

    [Theory]
    [InlineData("de-DE")]
    [InlineData("fa-IR")]
    public void Numbers_are_written_alike_wherever_the_player_lives(string region)
    {
        var before = CultureInfo.DefaultThreadCurrentCulture;
        CultureInfo.DefaultThreadCurrentCulture = new CultureInfo(region);
        try
        {
            App.Restart();
            Assert.Equal("-2,000.5", $"{-2000.5:#,0.0}");
            Assert.Equal(region, CultureInfo.CurrentCulture.Name);
        }
        finally
        {
            CultureInfo.DefaultThreadCurrentCulture = before;
        }
    }

    [Fact]
    public void Without_a_display_the_program_says_so_in_a_sentence()
    {
        // There a display is never missing, and a box would tell what a console can't.
        if (OperatingSystem.IsWindows())
            return;
        var program = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Vorna.dll"), "gallery"]) { RedirectStandardError = true };
        program.Environment["SDL_VIDEODRIVER"] = "x11";
        program.Environment["DISPLAY"] = "";
        using var run = Process.Start(program)!;
        var words = run.StandardError.ReadToEnd();
        run.WaitForExit();
        Assert.Equal(1, run.ExitCode);
        Assert.StartsWith("There is no display", words);
        Assert.Single(words.Trim().Split('\n'));
    }

    [Fact]
    public void Whoever_starts_the_program_once_more_is_led_to_the_open_window()
    {
        if (OperatingSystem.IsWindows())
            return;
        var data = Path.GetFullPath(Device.PersistentDataPath);
        using var place = OwnWindow.Take(Path.Combine(data, "Vorna", "player"));
        var program = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Vorna.dll")]) { RedirectStandardOutput = true };
        program.Environment["XDG_DATA_HOME"] = data;
        program.Environment["DISPLAY"] = "";
        using var run = Process.Start(program)!;
        Assert.StartsWith("Vorna is open already", run.StandardOutput.ReadToEnd());
        run.WaitForExit();
        Assert.Equal(0, run.ExitCode);
    }

    [Fact]
    public void Where_nothing_can_be_written_the_program_says_that_and_not_that_it_is_open_already()
    {
        if (OperatingSystem.IsWindows())
            return;
        var data = Path.GetFullPath(Device.PersistentDataPath);
        var place = Path.Combine(Directory.CreateDirectory(Path.Combine(data, "Vorna", "player")).FullName, "window.lock");
        // Nobody can open a link that leads to itself.
        File.CreateSymbolicLink(place, place);
        var program = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Vorna.dll")]) { RedirectStandardError = true };
        program.Environment["XDG_DATA_HOME"] = data;
        program.Environment["DISPLAY"] = "";
        using var run = Process.Start(program)!;
        Assert.StartsWith("Vorna can't keep its files. ", run.StandardError.ReadToEnd());
        run.WaitForExit();
        Assert.Equal(1, run.ExitCode);
    }

    /// <summary>As on a full disk. Here a folder lies where the database writes first.</summary>
    [Fact]
    public void A_server_that_can_not_open_its_database_says_so_in_a_sentence()
    {
        if (OperatingSystem.IsWindows())
            return;
        var data = Path.GetFullPath(Device.PersistentDataPath);
        Directory.CreateDirectory(Path.Combine(data, "game.db-wal"));
        using var run = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Vorna.dll"), "server", "--data", data]) { RedirectStandardError = true })!;
        var words = run.StandardError.ReadToEnd();
        run.WaitForExit();
        Assert.Equal(1, run.ExitCode);
        Assert.StartsWith("Vorna can't keep its files. ", words);
        Assert.Single(words.Trim().Split('\n'));
    }

    /// <summary>So most people end a server on Windows, which gives it five seconds.</summary>
    [Fact]
    public void Whoever_closes_the_console_ends_the_server_in_good_order()
    {
        var data = Path.GetFullPath(Device.PersistentDataPath);
        var place = Path.Combine(AppContext.BaseDirectory, "Vorna");
        string[] words = ["server", "--data", data];
        var program = OperatingSystem.IsWindows() ? new ProcessStartInfo(place, words) : new ProcessStartInfo("dotnet", [$"{place}.dll", .. words]);
        program.RedirectStandardOutput = true;
        using var run = Process.Start(program)!;
        while (run.StandardOutput.ReadLine()?.StartsWith("The server is ready", StringComparison.Ordinal) == false)
        {
        }
        CloseConsoleOf(run);
        if (!run.WaitForExit(TimeSpan.FromMinutes(1)))
            run.Kill();
        run.WaitForExit();
        Assert.Equal((0, false), (run.ExitCode, File.Exists(Path.Combine(data, "running.json"))));
    }

    static void CloseConsoleOf(Process program)
    {
        if (OperatingSystem.IsWindows())
        {
            const int closed = 2;
            var tell = NativeLibrary.GetExport(NativeLibrary.Load("kernel32.dll"), "CtrlRoutine");
            Assert.NotEqual(0, CreateRemoteThread(program.Handle, 0, 0, tell, closed, 0, 0));
            return;
        }
        using var console = Process.Start("kill", ["-HUP", $"{program.Id}"]);
        console.WaitForExit();
    }

    [LibraryImport("kernel32.dll")]
    private static partial nint CreateRemoteThread(nint process, nint attributes, nint stack, nint start, nint argument, uint flags, nint id);

    [Fact]
    public void No_other_user_of_the_computer_opens_the_folder_with_the_device_id()
    {
        if (OperatingSystem.IsWindows())
            return;
        var folder = Directory.CreateDirectory(Path.Combine(Device.PersistentDataPath, "player"), (UnixFileMode)0b111_101_101);
        Device.PersistentDataPath = folder.FullName;
        Assert.Equal((UnixFileMode)0b111_000_000, File.GetUnixFileMode(folder.FullName));
    }

    [Fact]
    public void It_ticks_once_on_each_second_of_the_server()
    {
        var clock = new HandClock(new DateTimeOffset(2024, 3, 5, 12, 0, 0, 250, TimeSpan.Zero));
        Device.Clock = clock;
        FirstScene.Open();
        EventManager.AddEvent(EventEnum.TIMEPASS, this, () => heard.Add("tick"));
        Run(0.1);
        // The start screen would ask a server for its time.
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIStart);
        Run(0.6);
        Assert.Empty(heard);
        Run(0.1);
        Assert.Single(heard);

        TimeHelper.SyncServerTime(TimeHelper.ServerMilliseconds + 500);
        Run(0.4);
        Assert.Single(heard);
        Run(3.1);
        Assert.Equal(5, heard.Count);

        void Run(double seconds)
        {
            for (var i = 0; i < seconds * 100 - 0.5; i++)
            {
                clock.Now += TimeSpan.FromMilliseconds(10);
                Scene.Current.Step(0.01);
            }
        }
    }

    [Fact]
    public void What_goes_with_the_tick_shows_no_second_twice()
    {
        var clock = new HandClock(new DateTimeOffset(2024, 3, 5, 12, 0, 0, 250, TimeSpan.Zero));
        Device.Clock = clock;
        FirstScene.Open();
        Run(0.1);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIStart);

        // The frame has begun a while before the answer with the time is taken.
        var begun = clock.Now;
        clock.Now += TimeSpan.FromMilliseconds(5);
        TimeHelper.SyncServerTime(TimeHelper.ServerMilliseconds);
        clock.Now = begun;
        var seen = new List<long>();
        EventManager.AddEvent(EventEnum.TIMEPASS, this, () => seen.Add(TimeHelper.ServerMilliseconds / 1000));
        Run(20);
        // It is asked for again and again, also just as a second begins.
        while (TimeHelper.ServerMilliseconds % 1000 > 20)
            Run(0.007);
        TimeHelper.SyncServerTime(TimeHelper.ServerMilliseconds);
        Run(3);
        Assert.Equal(Enumerable.Range(0, seen.Count).Select(second => seen[0] + second), seen);

        void Run(double seconds)
        {
            for (var end = Clock.Time + seconds; Clock.Time < end;)
            {
                clock.Now += TimeSpan.FromMilliseconds(7);
                Scene.Current.Step(0.007);
            }
        }
    }

    [Fact]
    public void Pauses_and_the_end_are_told_in_order()
    {
        FirstScene.Open();
        TestApp.Run(0.1);
        EventManager.Inst.onApplicationPause += () => heard.Add($"pause {GameMain.GamePause}");
        EventManager.Inst.onApplicationResume += seconds => heard.Add($"resume {seconds}");
        EventManager.AddEvent<bool>(EventEnum.ON_APP_PAUSE, this, paused => heard.Add($"paused {paused}"));
        EventManager.Inst.onAppQuit += () => heard.Add("quit");
        MonoContext.ApplicationQuit += () => heard.Add("context quit");

        Scene.Current.SetPaused(true);
        Clock.Advance(2.9);
        Scene.Current.SetPaused(false);
        PlayerPrefs.SetInt("kept", 1);
        Scene.Current.Quit();

        Assert.Equal(["pause True", "paused True", "resume 2", "paused False"], heard.Take(4));
        Assert.Equal(["context quit", "quit"], heard.Skip(4).Order());
        Assert.Contains("kept", File.ReadAllText(Path.Combine(Device.PersistentDataPath, "settings.json")));
    }

    [Fact]
    public void Who_fails_at_a_pause_or_in_a_frame_does_not_keep_the_others_from_hearing()
    {
        FirstScene.Open();
        TestApp.Run(0.1);
        EventManager.Inst.onApplicationPause += static () => throw new InvalidOperationException("on purpose");
        EventManager.AddEvent<bool>(EventEnum.ON_APP_PAUSE, this, paused => heard.Add($"paused {paused}"));
        MonoContext.UpdateEvent += static () => throw new InvalidOperationException("on purpose");
        MonoContext.UpdateEvent += () => heard.Add("frame");

        Scene.Current.SetPaused(true);
        Scene.Current.SetPaused(false);
        Scene.Current.Step();
        Assert.Equal(["paused True", "paused False", "frame"], heard);
    }

    [Fact]
    public void The_back_key_and_touches_on_windows_become_events()
    {
        FirstScene.Open();
        TestApp.Run(0.1);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIStart);
        EventManager.AddEvent(EventEnum.INPUT_ESC, this, () => heard.Add("back"));
        EventManager.AddEvent<string>(EventEnum.TOUCH_ANY_UI, this, tag => heard.Add($"touch {tag}"));
        var area = new Node("area", Scene.Current.Root) { SizeDelta = new Vector2(200, 200) };
        area.AddComponent<Image>();
        Scene.Current.Step();

        Keys.Press("Escape");
        Pointer.Tap(Vector2.Zero);
        Scene.Current.Step();
        Pointer.Tap(Vector2.Zero);
        Scene.Current.Step();
        Pointer.Tap(new Vector2(500, 900));
        Scene.Current.Step();
        Assert.Equal(["back", "touch "], heard);
    }

    [Fact]
    public void The_log_goes_into_a_file_without_heartbeats()
    {
        FirstScene.Open();
        Log.Info("something happened");
        Log.Info("HeartBeat sent");
        Debuger.LogException("bad luck");
        Scene.Current.Quit();

        var text = File.ReadAllText(Assert.Single(Directory.GetFiles(PersistPathFolder.LogFolder)));
        Assert.Contains("-[Log]something happened", text);
        Assert.Contains("-[Exception]bad luck==>", text);
        Assert.DoesNotContain("HeartBeat", text);
    }

    [Fact]
    public void A_log_that_cannot_be_written_for_a_whole_evening_keeps_the_newest_lines()
    {
        FirstScene.Open();
        var file = Assert.Single(Directory.GetFiles(PersistPathFolder.LogFolder));
        File.Delete(file);
        Directory.CreateDirectory(file);
        var (usual, complaints) = (Console.Error, new StringWriter());
        Console.SetError(TextWriter.Synchronized(complaints));
        for (var line = 0; line < 5000; line++)
            Log.Info("something happened");
        // At the first failure some of them can still have been on their way.
        for (var time = 0; time < 2; time++)
        {
            for (var before = complaints.GetStringBuilder().Length; complaints.GetStringBuilder().Length == before;)
                Log.Info("and something else");
        }
        Log.Info("the last one");
        Console.SetError(usual);
        Directory.Delete(file);
        Scene.Current.Quit();
        var lines = File.ReadAllLines(file);
        Assert.Contains(lines, static line => line.EndsWith("the last one", StringComparison.Ordinal));
        Assert.InRange(lines.Length, 1000, 1100);
    }
}
