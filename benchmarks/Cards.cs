using Vorna.LocalServer;
using Vorna.LocalServer.Cards;

namespace Vorna.Benchmarks;

/// <summary>What the card party pays back: with the server's own code, by its own odds.</summary>
static class Cards
{
    const int Rounds = 10_000_000, Workers = 4, Stake = 100;

    /// <summary>So far what is stated may be off, of 100 coins.</summary>
    const double Tolerance = 0.5;

    [Measured("ten million rounds of the card party")]
    static IEnumerable<Figure> PayBack()
    {
        var odds = StoreFile.Read<CardOdds>(new ServerOptions(), "odds.json", "Cards")!;
        var back = Enumerable.Range(1, Workers).AsParallel().Sum(seed => Play(odds, seed)) / (double)Rounds;
        Console.WriteLine($"of 100 coins on a field {back:0.00} come back, {odds.Back} are stated");
        yield return new Figure("off what is stated", Math.Round(Math.Abs(back - odds.Back), 2), Tolerance, "of 100 coins");
    }

    /// <summary>Each round stakes on another field.</summary>
    static long Play(CardOdds odds, int seed)
    {
        var deck = new CardDeck(new Random(seed));
        var hands = new CardHand[5];
        var paid = 0L;
        for (var round = 0; round < Rounds / Workers; round++)
        {
            deck.Deal(hands);
            paid += odds.PaysFor(Stake, hands[1 + round % 4], hands[0]);
        }
        return paid;
    }
}
