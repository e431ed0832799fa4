using System.Diagnostics;
using ChessGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests.Ludo;

/// <summary>
/// How much of a core a thousand tables of computer players take at their normal pace. By hand, on one core:
/// <c>taskset -c 0 dotnet run --project tests/LocalServer.Tests -- -class '*ManyTables*' -explicit only -showLiveOutput</c>
/// </summary>
public sealed class ManyTablesMeasurement(ITestOutputHelper output)
{
    const int Tables = 1000;
    static readonly TimeSpan Length = TimeSpan.FromSeconds(30);

    [Fact(Explicit = true)]
    public async Task A_thousand_tables_of_computer_players()
    {
        using var folder = new TestFolder();
        using var database = new Database(Path.Combine(folder.Path, "game.db"));
        var purse = new Purse(database, TimeProvider.System);
        var tables = new LudoTables(new Pots(database, purse, new Accounts(database, TimeProvider.System)), purse);
        RoomType[] types = [RoomType.Normal, RoomType.Master, RoomType.Quick];
        var opened = Enumerable.Range(0, Tables).Select(number => tables.Open(new TableRequest(types[number % types.Length], TableMode.Public, 0,
            [.. Enumerable.Range(0, 2 + number % 3).Select(player => new TablePlayer(900_000_001 + player, "", "", 1, true))]))!).ToList();

        await Task.Delay(TimeSpan.FromSeconds(3), TestContext.Current.CancellationToken);
        var process = Process.GetCurrentProcess();
        var before = process.TotalProcessorTime;
        var allocated = GC.GetTotalAllocatedBytes();
        var watch = Stopwatch.StartNew();
        await Task.Delay(Length, TestContext.Current.CancellationToken);
        process.Refresh();
        var share = (process.TotalProcessorTime - before) / watch.Elapsed;
        output.WriteLine($"{Tables} tables take {share:P1} of a core and {(GC.GetTotalAllocatedBytes() - allocated) / watch.Elapsed.TotalSeconds / 1e6:0.0} MB/s; {opened.Count(table => table.IsOver)} have ended.");
        Assert.True(share < 0.8);
    }
}
