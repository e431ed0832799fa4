using Microsoft.Extensions.Logging;
using Microsoft.Extensions.Logging.Abstractions;
using Vorna.Tests;

namespace Vorna.LocalServer.Tests;

[Collection(nameof(WiringTests))]
public sealed class PlayTests : ServerTests
{
    static readonly DateTimeOffset Evening = new(2030, 6, 30, 22, 0, 0, TimeSpan.Zero);

    protected override ServerOptions Options => folder.Options with { Speed = 0, Start = Evening };

    [Fact]
    public async Task What_fails_is_logged_and_costs_only_itself()
    {
        host.Play((ServerClock clock) => clock.After(TimeSpan.FromSeconds(1), () => throw new InvalidOperationException("a broken timer")));
        host.Play((ServerClock clock) => FailLater(clock));
        Assert.Throws<InvalidOperationException>(() => host.Play((ServerClock _) => throw new InvalidOperationException("a broken question")));
        host.Advance(TimeSpan.FromSeconds(2));

        using var client = await TestClient.Guest(host, "device A");
        await host.DisposeAsync();
        var log = await File.ReadAllTextAsync(Path.Combine(folder.Path, "server.log"), TestContext.Current.CancellationToken);
        Assert.Contains("a broken timer", log);
        Assert.Contains("a broken wait", log);
        Assert.Equal(2, WiringCheckAttribute.Take().Count);

        static async void FailLater(ServerClock clock)
        {
            await clock.Delay(TimeSpan.FromSeconds(1));
            throw new InvalidOperationException("a broken wait");
        }
    }

    /// <summary>On some systems nothing can be moved that somebody has open; here a folder stands in the way.</summary>
    [Fact]
    public void A_long_log_that_somebody_reads_goes_on()
    {
        var file = Path.Combine(folder.Path, "long.log");
        Directory.CreateDirectory(file + ".old");
        File.WriteAllBytes(file, new byte[5 << 20]);
        using (var log = new LogFile(file, console: null, new ServerClock()))
            for (var line = 1; line <= 4; line++)
                log.CreateLogger("test").LogWarning("line {Number}", line);
        Assert.Equal(4, File.ReadLines(file).Count(static line => line.Contains(": line ")));
    }

    [Fact]
    public async Task A_console_that_goes_to_a_full_disk_ends_nothing()
    {
        var told = new List<string?>();
        await LogTo(new OtherConsole(line =>
        {
            told.Add(line);
            throw new IOException("No space left on device");
        }));
        Assert.Equal(2, told.Count);
    }

    /// <summary>As on Windows while somebody marks text in it.</summary>
    [Fact]
    public async Task A_console_that_stands_still_keeps_nobody_waiting()
    {
        using var goesOn = new ManualResetEventSlim();
        var hasWaited = false;
        await LogTo(new OtherConsole(_ => hasWaited |= !goesOn.Wait(TimeSpan.FromSeconds(10))), goesOn.Set);
        Assert.False(hasWaited);
    }

    /// <param name="afterwards">Happens when everything has been logged, and the log is still open.</param>
    async Task LogTo(OtherConsole other, Action? afterwards = null)
    {
        var usual = Console.Out;
        Console.SetOut(other);
        try
        {
            await using var console = new ConsoleLines();
            using var log = new LogFile(Path.Combine(folder.Path, "other.log"), console, new ServerClock());
            log.CreateLogger("test").LogWarning("There is no room");
            log.CreateLogger("test").LogWarning("It goes on");
            afterwards?.Invoke();
        }
        finally
        {
            Console.SetOut(usual);
        }
        Assert.Contains("It goes on", await File.ReadAllTextAsync(Path.Combine(folder.Path, "other.log"), TestContext.Current.CancellationToken));
    }

    sealed class OtherConsole(Action<string?> write) : StringWriter
    {
        public override void WriteLine(string? value) => write(value);
    }

    [Fact]
    public async Task What_is_awaited_holds_nobody_up_and_goes_on_in_the_play()
    {
        using var slow = new ManualResetEventSlim();
        var threads = new List<int>();
        var work = host.Play((ServerClock _) => WaitFor(slow));
        Assert.Single(host.Play((ServerClock _) => threads.ToArray()));
        slow.Set();
        await work;
        Assert.Equal(threads[0], threads[1]);

        async Task WaitFor(ManualResetEventSlim end)
        {
            threads.Add(Environment.CurrentManagedThreadId);
            await Task.Run(end.Wait);
            threads.Add(Environment.CurrentManagedThreadId);
        }
    }

    [Fact]
    public async Task Whoever_asks_for_hundreds_of_things_at_once_keeps_nobody_else_waiting()
    {
        await using var play = new PlayThread(new ServerClock(0), NullLogger<PlayThread>.Instance);
        var done = new List<string>();
        var all = new List<Task>();
        foreach (var from in Enumerable.Repeat("10.0.0.1", 300).Append("10.0.0.2"))
            all.Add(play.Run(() => Note(from), from: from));
        play.Start();
        await Task.WhenAll(all);
        Assert.Equal(301, done.Count);
        Assert.InRange(done.IndexOf("10.0.0.2"), 1, 20);

        bool Note(string from)
        {
            done.Add(from);
            return true;
        }
    }

    /// <summary>Somebody has been told already that a search begins, and moves the clock before the server has planned who comes.</summary>
    [Fact]
    public async Task A_leap_begins_when_what_is_played_has_planned_what_follows()
    {
        using var told = new ManualResetEventSlim();
        var hasCome = false;
        // What the server does after its start is over, and nothing else is due.
        host.Advance(TimeSpan.FromMinutes(90));
        var search = Task.Run(() => host.Play((ServerClock clock) =>
        {
            told.Set();
            Thread.Sleep(100);
            clock.After(TimeSpan.FromSeconds(1), () => hasCome = true);
        }), TestContext.Current.CancellationToken);
        told.Wait(TestContext.Current.CancellationToken);
        host.Advance(TimeSpan.FromSeconds(2));
        await search;
        Assert.True(hasCome);
    }

    [Fact]
    public void The_clock_goes_on_only_when_it_is_moved_and_a_day_begins_at_five()
    {
        var moments = new List<DateTimeOffset>();
        host.Play((ServerClock clock) =>
        {
            clock.After(TimeSpan.FromHours(8), () => moments.Add(clock.Now));
            clock.After(TimeSpan.FromHours(3), () => clock.After(TimeSpan.FromHours(3), () => moments.Add(clock.Now)));
        });
        host.Advance(TimeSpan.FromHours(7) - TimeSpan.FromTicks(1));
        Assert.Equal(GameDay.On(2030, 6, 30), host.Play((ServerClock clock) => clock.Today));
        host.Advance(TimeSpan.FromHours(1));
        Assert.Equal(GameDay.On(2030, 7, 1), host.Play((ServerClock clock) => clock.Today));
        Assert.Equal(Evening.AddHours(7), GameDay.On(2030, 7, 1).Start);
        host.Advance(TimeSpan.FromHours(1));
        Assert.Equal([Evening.AddHours(6), Evening.AddHours(8)], moments);
    }
}
