using System.Diagnostics;
using ChessGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests.Ludo;

/// <summary>
/// How much of a core a thousand tables of computer players take at their normal pace, and how long they let others wait. By hand, on one core:
/// <c>taskset -c 0 dotnet run --project tests/LocalServer.Tests -- -class '*ManyTables*' -explicit only -showLiveOutput</c>
/// </summary>
public sealed class ManyTablesMeasurement(ITestOutputHelper output) : ServerTests
{
    const int Tables = 1000;
    static readonly TimeSpan Length = TimeSpan.FromSeconds(30);

    protected override ServerOptions Options => base.Options with { Speed = 1 };

    [Fact(Explicit = true)]
    public async Task A_thousand_tables_of_computer_players()
    {
        RoomType[] types = [RoomType.Normal, RoomType.Master, RoomType.Quick];
        var opened = host.Play((LudoTables tables) => Enumerable.Range(0, Tables).Select(number => tables.Open(new TableRequest(types[number % types.Length], TableMode.Public, 0,
            [.. Enumerable.Range(0, 2 + number % 3).Select(player => new TablePlayer(900_000_001 + player, "", "", 1, true))]))!).ToList());

        await Task.Delay(TimeSpan.FromSeconds(3), TestContext.Current.CancellationToken);
        var process = Process.GetCurrentProcess();
        var before = process.TotalProcessorTime;
        var allocated = GC.GetTotalAllocatedBytes();
        var waits = new List<double>();
        var watch = Stopwatch.StartNew();
        while (watch.Elapsed < Length)
        {
            await Task.Delay(20, TestContext.Current.CancellationToken);
            var begin = Stopwatch.GetTimestamp();
            host.Play((LudoTables _) => { });
            waits.Add(Stopwatch.GetElapsedTime(begin).TotalMilliseconds);
        }
        process.Refresh();
        var share = (process.TotalProcessorTime - before) / watch.Elapsed;
        waits.Sort();
        output.WriteLine($"{Tables} tables take {share:P1} of a core and {(GC.GetTotalAllocatedBytes() - allocated) / watch.Elapsed.TotalSeconds / 1e6:0.0} MB/s; {opened.Count(table => table.IsOver)} have ended. "
            + $"Others wait {waits[waits.Count / 2]:0.00} ms, at worst {waits[^1]:0.0} ms.");
        Assert.True(share < 0.8);
    }
}
