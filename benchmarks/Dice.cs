using Vorna.LocalServer;
using Vorna.LocalServer.PrizeDice;

namespace Vorna.Benchmarks;

/// <summary>What the dice pay back: with the server's own code, by its own odds.</summary>
static class Dice
{
    const int Throws = 10_000_000, Stake = 100;

    /// <summary>So far what is stated may be off, of 100 coins.</summary>
    const double Tolerance = 0.5;

    [Measured("ten million throws of the dice")]
    static IEnumerable<Figure> PayBack()
    {
        var odds = DataFile.Read<DiceOdds>(new ServerOptions(), "Dice/odds.json")!;
        var paid = new long[odds.Ranges.Count];
        var game = new DiceGame(odds, new Random(1))
        {
            Settle = (_, result) =>
            {
                for (var field = 1; field <= paid.Length; field++)
                    paid[field - 1] += odds.PaysFor(Stake, field, result.Sum);
            },
        };
        for (var round = 1; round <= Throws; round++)
            game.Play(game.BeginOf(round));
        foreach (var (field, sum) in paid.Index())
        {
            var back = (double)sum / Throws;
            yield return new Figure($"off what is stated for {odds.Ranges[field].Name}", Math.Round(Math.Abs(back - odds.Back), 2), Tolerance, "of 100 coins");
        }
    }
}
