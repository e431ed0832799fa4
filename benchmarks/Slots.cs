using Vorna.LocalServer;
using Vorna.LocalServer.Slots;

namespace Vorna.Benchmarks;

/// <summary>What the slot machine pays back: with the server's own code, by its own odds.</summary>
static class Slots
{
    const int Spins = 10_000_000, Workers = 4;

    /// <summary>So far what is stated may be off, of 100 coins.</summary>
    const double Tolerance = 0.5;

    [Measured("ten million spins of the slot machine")]
    static IEnumerable<Figure> PayBack()
    {
        var odds = DataFile.Read<SlotOdds>(new ServerOptions(), "Resources/Txts/slotOdds.json")!;
        foreach (var (stake, stated) in ((int, int)[])[(odds.High, odds.Back), (odds.Stakes[^1], odds.BackHigh)])
        {
            var back = Play(odds, stake);
            Console.WriteLine($"of 100 coins at {stake}: {back:0.00} come back, {stated} are stated");
            yield return new Figure($"off what is stated at {stake}", Math.Round(Math.Abs(back - stated), 2), Tolerance, "of 100 coins");
        }
    }

    static double Play(SlotOdds odds, int stake) => Enumerable.Range(1, Workers).AsParallel().Sum(seed =>
    {
        var game = new SlotGame(odds, new Random(seed));
        var paid = 0L;
        for (var spin = 0; spin < Spins / Workers; spin++)
            paid += game.Spin(stake).Pays;
        return (double)paid;
    }) / ((double)stake * Spins) * 100;
}
