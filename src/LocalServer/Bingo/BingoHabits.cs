namespace Vorna.LocalServer.Bingo;

/// <summary>
/// How the server's own players play. They have the same balls as everybody and no helpers: they see some numbers late, take a moment to call, and at
/// times call too soon.
/// </summary>
static class BingoHabits
{
    const int FastestMark = 1000, SlowestMark = 4000;
    const int FastestCall = 600, SlowestCall = 3000;

    /// <summary>Of a hundred numbers so many are overlooked, and found a while later.</summary>
    const int Overlooked = 5, FoundAfter = 12_000;

    /// <summary>Of a hundred cards so many rest when their bingo comes, as their player has called too soon.</summary>
    const int TooSoon = 8, LongestRest = 10_000;

    /// <summary>When somebody calls bingo with a card.</summary>
    /// <param name="timeOf">When a number is called.</param>
    public static long CallOf(BingoCard card, Func<int, long> timeOf, Random chance) => CallOf([.. card.Cells.Select(static cell => cell.Click ? 0 : cell.Num)], timeOf, chance);

    /// <param name="numbers">Of the card's cells, down the columns; 0 for what is marked from the start.</param>
    /// <param name="timeOf">When a number is called.</param>
    public static long CallOf(int[] numbers, Func<int, long> timeOf, Random chance)
    {
        var marks = Array.ConvertAll(numbers, number => number == 0 ? 0 : MarkOf(number));
        var line = BingoCard.Lines.Min(line => line.Max(place => marks[place]));
        return line + chance.Next(FastestCall, SlowestCall) + (chance.Next(100) < TooSoon ? chance.Next(LongestRest) : 0);

        long MarkOf(int number) => timeOf(number) + chance.Next(FastestMark, SlowestMark) + (chance.Next(100) < Overlooked ? FoundAfter : 0);
    }
}
